namespace Ostrel.Zelkor.Yards;

/// <summary>
/// What a vehicle can do, measured on an endless plain as a new player would drive it. Speeds are in km/h, times in seconds,
/// distances in metres and angles in degrees.
/// </summary>
internal sealed record Trial(string Id)
{
    public float To50 { get; private set; } = float.NaN;
    public float To100 { get; private set; } = float.NaN;
    public float TopSpeed { get; private set; }

    /// <summary>The distance to a stop from 100 km/h, or from 50 if it does not get that fast.</summary>
    public float Brake { get; private set; } = float.NaN;

    /// <summary>The radius of the smallest circle.</summary>
    public float Smallest { get; private set; }

    public float RadiusAt50 { get; private set; }

    /// <summary>The sideways acceleration in a circle at 50 km/h, as a share of gravity.</summary>
    public float Hold { get; private set; }

    /// <summary>For each speed, the largest angle of its slide and the seconds until the slide has ended: " 60:12/0.8".</summary>
    public string Slides { get; private set; } = "";

    /// <summary>The largest angle of all these slides.</summary>
    public float Slide { get; private set; }

    /// <summary>The longest time until one of these slides has ended.</summary>
    public float BackAfter { get; private set; }

    public float Lean { get; private set; }

    /// <summary>The angle by which the nose rises when it pulls away.</summary>
    public float Squat { get; private set; }

    /// <summary>The angle by which the nose sinks when it brakes.</summary>
    public float Dive { get; private set; }

    public float Reverse { get; private set; }

    /// <summary>The distance that it has moved to the side one second after a tap of the key.</summary>
    public float Dodge { get; private set; }

    /// <summary>The time from pressing the key until the nose has turned by two degrees.</summary>
    public float Answer { get; private set; }

    /// <summary>The share of the time under full throttle in which the tyres smoke. The first two seconds do not count.</summary>
    public float Smokes { get; private set; }

    /// <summary>The share of the same time in which the tyres screech.</summary>
    public float Cries { get; private set; }

    public int Shifts { get; private set; }

    /// <summary>The time for a lap on the course of the yard.</summary>
    public float Lap { get; init; }

    /// <summary>The time for the course through the alleys of the old town.</summary>
    public float OldTown { get; init; }

    /// <summary>Its way, ten times a second, when the player steers fully from 60 km/h for 1.8 seconds and then lets go.</summary>
    public List<(Vector2 Place, float Heading)> Path { get; } = [];

    public static Trial Of(string id)
    {
        using var plain = new Plain(id);
        return plain.Measure();
    }

    /// <summary>The angle by which the vehicle turns when a steering key is held for a moment, without throttle.</summary>
    /// <param name="speed">The speed at the beginning.</param>
    /// <param name="held">Seconds for which the key is held.</param>
    public static float Turn(string id, float speed, float held)
    {
        using var plain = new Plain(id);
        return plain.Turn(speed, held);
    }

    /// <summary>A right-angled corner from 60 km/h with full throttle. After that, another car hits its tail from the side at 5 m/s.</summary>
    public static CornerResult Corner(string id)
    {
        using var plain = new Plain(id);
        return plain.TakeCorner();
    }

    /// <summary>A right-angled corner in which the player brakes and steers at the same time. At its end he lets go of the steering and accelerates.</summary>
    /// <param name="speed">The speed at the beginning.</param>
    /// <param name="braked">Seconds for which he brakes before he begins to steer.</param>
    public static BendResult Bend(string id, float speed, float braked)
    {
        using var plain = new Plain(id);
        return plain.BrakeIntoBend(speed, braked);
    }

    /// <param name="Room">The distance that the vehicle still moves ahead until its way has turned by a right angle.</param>
    /// <param name="Slide">The largest angle of its slide in the corner.</param>
    /// <param name="Turned">The angle by which the other car turns it.</param>
    public readonly record struct CornerResult(float Room, float Slide, float Turned);

    /// <param name="Room">The distance that the vehicle moves ahead from the beginning of the corner until one second after its end.</param>
    /// <param name="Slide">The largest angle of its slide.</param>
    /// <param name="Speed">The speed at the end of the corner.</param>
    /// <param name="Turned">The angle by which it has turned one second later.</param>
    public readonly record struct BendResult(float Room, float Slide, float Speed, float Turned);

    private sealed class Plain : IDisposable
    {
        private readonly World world = new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules);
        private readonly Scene scene;
        private readonly string id;
        private Chauffeur car = null!;

        public Plain(string id)
        {
            this.id = id;
            world.Scenes.Define("Plain", scene => scene.Add("Ground", o => o.At(0, -5, 0).Add(new BoxCollider { Size = new(12000, 10, 12000) })));
            scene = world.Scenes.Load("Plain");
            world.Scenes.Finish();
        }

        public void Dispose() => world.Close();

        /// <summary>A fresh car that has settled on its springs.</summary>
        private void Fresh()
        {
            if (car is not null) car.Object.Destroy();
            car = Garage.Park(scene, id, new(0, 0.1f, 0));
            Run(1.5f);
        }

        private void Run(float seconds)
        {
            for (var i = 0; i < seconds / Clock.Step; i++) world.Frame();
        }

        private float Until(Func<bool> holds, float within = 60)
        {
            for (var time = 0f; time < within; time += Clock.Step)
            {
                if (holds()) return time;
                world.Frame();
            }
            return float.NaN;
        }

        private bool Reach(float speed)
        {
            Fresh();
            car.Pedal = 1;
            var reached = !float.IsNaN(Until(() => car.Speed >= speed));
            return reached;
        }

        public float Turn(float speed, float held)
        {
            Reach(speed);
            (car.Pedal, car.Steer) = (0, 1);
            var heading = car.Heading;
            Run(held);
            car.Steer = 0;
            Run(0.5f);
            return Maths.DeltaAngle(heading, car.Heading);
        }

        public BendResult BrakeIntoBend(float speed, float braked)
        {
            if (!Reach(speed)) return new(Room: float.NaN, 0, 0, 0);
            car.Pedal = -1;
            Run(braked);
            var (from, slide) = (car.Transform.Position.Z, 0f);
            (car.Steer, car.Stepped) = (1, () => slide = MathF.Max(slide, MathF.Abs(car.Slide)));
            Until(() => car.Heading is > 80 and < 180 || car.Speed < 3, 6);
            var pace = car.Speed;
            (car.Steer, car.Pedal) = (0, 1);
            Run(1);
            return new(Room: car.Transform.Position.Z - from, slide, pace, Turned: car.Heading);
        }

        public Trial Measure()
        {
            var trial = new Trial(id);
            Fresh();
            car.Pedal = 1;
            var (gear, shifts) = (0, 0);
            var (steps, smoke, cry) = (0, 0, 0);
            car.Stepped = () =>
            {
                trial.Squat = MathF.Max(trial.Squat, -Pitch());
                if (car.Car.GetCurrentGear() != gear) (gear, shifts) = (car.Car.GetCurrentGear(), shifts + 1);
                if (++steps < 100) return;
                if (car.Car.WheelsForUpdate.Any(static wheel => MathF.Abs(wheel.forwardSlip) > 0.1f)) smoke++;
                if (car.Car.GetWheelScreechAmount() > 0.05f) cry++;
            };
            trial.To50 = Until(() => car.Speed >= 50, 30);
            if (!float.IsNaN(trial.To50)) trial.To100 = trial.To50 + Until(() => car.Speed >= 100, 30);
            Run(25);
            trial.TopSpeed = car.Speed;
            trial.Shifts = shifts;
            (trial.Smokes, trial.Cries) = ((float)smoke / steps, (float)cry / steps);

            var fast = float.IsNaN(trial.To100) ? 50 : 100;
            if (Reach(fast))
            {
                var from = car.Transform.Position;
                car.Pedal = -1;
                car.Stepped = () => trial.Dive = MathF.Max(trial.Dive, Pitch());
                Until(() => car.Speed <= 1, 20);
                car.Stepped = null;
                trial.Brake = Vector3.Distance(from, car.Transform.Position);
                Run(6);
                trial.Reverse = -car.Speed;
            }

            trial.Smallest = Circle(12, 8).Radius;
            (trial.RadiusAt50, trial.Hold, trial.Lean) = Circle(50, 4);
            foreach (var speed in (float[])[40, 60, 80, 100, 130])
            {
                if (speed > trial.TopSpeed - 8 || !Reach(speed)) continue;
                var most = 0f;
                var (from, step) = (car.Transform.Position, 0);
                car.Stepped = () =>
                {
                    most = MathF.Max(most, MathF.Abs(car.Slide));
                    if (speed == 60 && step++ % 5 == 0) trial.Path.Add((new(car.Transform.Position.X - from.X, car.Transform.Position.Z - from.Z), car.Heading));
                };
                car.Steer = 1;
                Run(1.8f);
                car.Steer = 0;
                var back = Until(() => MathF.Abs(car.Slide) < 2, 6);
                Run(0.5f);
                if (most > trial.Slide) trial.Slide = most;
                trial.Slides += FormattableString.Invariant($" {speed}:{most:0}/{back:0.0}");
                trial.BackAfter = float.IsNaN(back) ? back : MathF.Max(trial.BackAfter, back);
            }

            if (Reach(MathF.Min(60, trial.TopSpeed * 0.8f)))
            {
                var (place, aside, heading) = (car.Transform.Position, car.Transform.Right, car.Heading);
                car.Steer = 1;
                trial.Answer = Until(() => MathF.Abs(Maths.DeltaAngle(heading, car.Heading)) > 2, 3);
                car.Steer = 0;
                Reach(MathF.Min(60, trial.TopSpeed * 0.8f));
                (place, aside) = (car.Transform.Position, car.Transform.Right);
                car.Steer = 1;
                Run(0.2f);
                car.Steer = 0;
                Run(1);
                trial.Dodge = Vector3.Dot(car.Transform.Position - place, aside);
            }
            return trial;
        }

        public CornerResult TakeCorner()
        {
            if (!Reach(60)) return new(Room: float.NaN, 0, 0);
            var (from, slide) = (car.Transform.Position.Z, 0f);
            car.Steer = 1;
            Until(() =>
            {
                slide = MathF.Max(slide, MathF.Abs(car.Slide));
                return car.Body.Velocity.Z <= 0;
            }, 6);
            var room = car.Transform.Position.Z - from;

            Reach(60);
            var (body, turned) = (car.Body, 0f);
            const float Other = 1500, Speed = 5;
            var size = car.Car.BoxOfInertia!.Value;
            var (arm, inertia) = (size.Z / 2, body.Mass * (size.X * size.X + size.Z * size.Z) / 12);
            body.AddForceAt(car.Transform.Right * (Speed / (1 / Other + 1 / body.Mass + arm * arm / inertia)), car.Transform.ToWorld(new(0, car.Car.CenterOfMassOffset.Y, -arm)), ForceMode.Impulse);
            car.Stepped = () => turned = MathF.Max(turned, MathF.Abs(Maths.DeltaAngle(0, car.Heading)));
            Run(2);
            return new(room, slide, turned);
        }

        /// <summary>A circle with full steering at a constant speed.</summary>
        private (float Radius, float Hold, float Lean) Circle(float speed, float seconds)
        {
            if (!Reach(speed)) return default;
            car.Steer = 1;
            car.Stepped = () => car.Pedal = car.Speed < speed ? 1 : 0.02f;
            Run(seconds - 1);
            var (turned, way, lean, heading) = (0f, 0f, 0f, car.Heading);
            for (var i = 0; i < 50; i++)
            {
                var place = car.Transform.Position;
                world.Frame();
                way += Vector3.Distance(place, car.Transform.Position);
                turned += MathF.Abs(Maths.DeltaAngle(heading, car.Heading));
                heading = car.Heading;
                lean = MathF.Max(lean, MathF.Abs(Maths.DeltaAngle(0, car.Transform.Euler.Z)));
            }
            var radius = way / (turned * Maths.ToRadians);
            return (radius, way * way / radius / 9.81f, lean);
        }

        private float Pitch() => Maths.DeltaAngle(0, car.Transform.Euler.X);
    }
}
