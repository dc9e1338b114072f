namespace Ostrel.Zelkor.Yards;

/// <summary>Holds a vehicle as the player does: the same keys, limits and rules, without a player.</summary>
internal sealed class Chauffeur : Behaviour
{
    internal required CarVehicleParent Car;
    internal required DrivingTuning Tuning;

    /// <summary>A new player's throttle; 0.9 with all skills.</summary>
    internal float Throttle = 0.5f;

    /// <summary>The keys: −1, 0 or 1.</summary>
    internal float Steer, Pedal;

    /// <summary>Told after each step of the driving layer.</summary>
    internal Action? Stepped;

    internal Body Body => field ??= Need<Body>();

    /// <summary>In km/h, negative backwards.</summary>
    internal float Speed => Vector3.Dot(Body.Velocity, Transform.Forward) * 3.6f;

    /// <summary>The angle between where it points and where it goes.</summary>
    internal float Slide => Car.VelocityMagnitude < 2 ? 0 : MathF.Atan2(Car.localVelocity.X, MathF.Abs(Car.localVelocity.Z)) * Maths.ToDegrees;

    internal float Heading => Transform.Euler.Y;

    protected override void OnStart() => Car.SetupVehicle(Body);

    protected override void OnStep()
    {
        var y = Maths.Clamp(Pedal, -Throttle, Throttle);
        var isTwoWheeler = Tuning.Lean > 0;
        var leans = !isTwoWheeler || Car.groundedWheels > 0 && !Car.reversing;
        Car.SetAccel(MathF.Abs(Speed) >= Tuning.TopSpeed && MathF.Sign(Speed) == MathF.Sign(y) ? 0 : y, Vector3.Dot(Body.Velocity, Transform.Forward) > 0 && y < 0);
        Car.SetSteer(Steer);
        Car.SetRoll(leans ? Steer : 0, true);
        Car.SetPitch(0);
        Car.carPlayerActor_yAxis = y;
        Car.FixedUpdateProcess(false);
        Stepped?.Invoke();
    }
}

/// <summary>A vehicle and nothing around it, ready to be driven.</summary>
internal static class Garage
{
    private static readonly Dictionary<string, Model> looks = new()
    {
        ["Vehicle/Car/Brisko"] = Cars.Compact, ["Vehicle/Car/SportCar2"] = Cars.Sports, ["Vehicle/Car/Van"] = Cars.Van, ["Vehicle/Moto/Sport"] = Bikes.Sport,
    };

    internal static Chauffeur Park(Scene scene, string id, Vector3 at, float heading = 0, DrivingTuning? tuning = null)
    {
        tuning ??= Tunings.Of(id);
        VehicleGlobalControlManager.WheelCastMaskStatic = GameLayers.City | GameLayers.Vehicles;
        VehicleGlobalControlManager.GroundMaskStatic = GameLayers.City;
        return scene.Add(id, o =>
        {
            o.Layer = GameLayers.Vehicles;
            o.At(at).Turned(0, heading, 0);
            o.Add(new Body { Mass = tuning.Mass, MaxDepenetrationSpeed = 0.2f });
            o.Add("Model", model =>
            {
                var look = looks.GetValueOrDefault(id, Cars.Compact);
                var view = model.Add(new MeshView { Shape = look.Shape });
                var size = look.Body;
                model.Add("Hull").Add(new BoxCollider { Surface = DrivingKit.Bodywork, Size = new(size.X, size.Y * 0.45f, size.Z), Center = new(0, 0.26f + size.Y * 0.225f, 0) });
                model.Add("Cabin").Add(new BoxCollider { Surface = DrivingKit.Bodywork, Size = new(size.X * 0.7f, size.Y * 0.4f, size.Z * 0.5f), Center = new(0, size.Y * 0.78f, -size.Z * 0.05f) });
                o.Add(new Chauffeur { Car = model.AddDriving(view, look, tuning), Tuning = tuning });
            });
        }).Need<Chauffeur>();
    }
}
