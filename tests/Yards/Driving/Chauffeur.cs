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
        Car.SetAccel(MathF.Abs(Speed) >= Tuning.TopSpeed && MathF.Sign(Speed) == MathF.Sign(y) ? 0 : y, Speed > 0 && y < 0);
        Car.SetSteer(Steer);
        Car.SetRoll(leans ? Steer : 0, true);
        Car.SetPitch(0);
        Car.carPlayerActor_yAxis = y;
        Car.IsInPlayersHand = true;
        Car.FixedUpdateProcess(false);
        Stepped?.Invoke();
    }
}

/// <summary>A vehicle and nothing around it, ready to be driven.</summary>
internal static class Garage
{
    /// <summary>All vehicles that drive on the road by themselves.</summary>
    internal static readonly string[] All = [.. Tunings.Names];

    internal static Chauffeur Park(Scene scene, string id, Vector3 at, float heading = 0, DrivingTuning? tuning = null)
    {
        VehicleGlobalControlManager.WheelCastMaskStatic = GameLayers.City | GameLayers.Vehicles;
        VehicleGlobalControlManager.GroundMaskStatic = GameLayers.City;
        var design = Design.All.First(one => one.Id == id);
        return scene.Add(id, o =>
        {
            o.Layer = GameLayers.Vehicles;
            o.At(at).Turned(0, heading, 0);
            o.Add(new Body { Mass = (tuning ?? Tunings.Of(id)).Mass, MaxDepenetrationSpeed = 0.2f });
            var model = o.Add("Model");
            if (tuning is null) design.Live.Build(model);
            else Fit(model, design.Look, tuning);
            model.Get<DrivenModelHelper>()?.SetCollidersToComplexBody();
            o.Add(new Chauffeur { Car = model.Need<CarVehicleParent>(), Tuning = tuning ?? Tunings.Of(id) });
        }).Need<Chauffeur>();
    }

    /// <summary>Gives a vehicle other numbers, to try them out.</summary>
    private static void Fit(SceneObject o, Model look, DrivingTuning tuning)
    {
        var (lower, upper) = Outline.Of(look);
        foreach (var points in new[] { lower, upper })
            if (points.Length >= 4) o.Add("Body").Add(new ConvexCollider { Points = points, Surface = DrivingKit.Bodywork });
        o.AddDriving(o.Add(new MeshView { Shape = look.Shape }), look, tuning);
    }
}
