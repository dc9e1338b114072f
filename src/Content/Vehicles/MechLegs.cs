namespace Ostrel.Zelkor.Content;

/// <summary>
/// The walk of the mech. The animation also moves the mech itself, so that its feet do not slide on the ground. While the engine is off, the mech squats.
/// </summary>
internal static class MechLegs
{
    private const float Squat = -0.42f;

    private static readonly string[] sides = ["left", "right"];
    private static readonly string[] jointed = ["hips", "thigh left", "shin left", "foot left", "thigh right", "shin right", "foot right"];

    private static readonly FloatParameter Turn = new(VehicleUtils.MechAnimationTurnParamName), Ahead = new(VehicleUtils.MechAnimationForwardParamName);
    private static readonly BoolParameter IsOn = new(VehicleUtils.MechEngineStartAnimatorParam);

    private static readonly Skeleton skeleton = new([.. jointed.Select(name =>
    {
        var part = War.Mech.Parts[War.Mech.Find(name)];
        return new RestBone(name, part.Parent > 0 && name != "hips" ? War.Mech.Parts[part.Parent].Name : "", part.Pivot, Moves: name == "hips");
    })]);

    private static readonly Leg[] legs = [.. sides.Select(static side => new Leg(side))];

    private static readonly AnimatorController walk = new("Mech", controller =>
    {
        var layer = controller.Layer("Legs");
        layer.State("Off", new AnimationClip("squat", skeleton, 1, true, static (_, pose) => Stand(pose, Squat))).To("On", IsOn, fade: 0.9f);
        layer.State("On", Blend.By(Turn, (-1, Paces(-62)), (0, Paces(0)), (1, Paces(62)))).To("Off", !IsOn, fade: 1.1f);
    });

    /// <summary>Adds the animator of the legs. The presenter connects it with the legs of its model.</summary>
    public static Animator Add(SceneObject o)
    {
        var animator = o.Add(new Animator { Skeleton = skeleton, Controller = walk, Pace = AnimatorPace.Step, RootMotion = true });
        o.Add(new Tread());
        return animator;
    }

    /// <summary>Plays the sounds of the mech's steps.</summary>
    private sealed class Tread : Behaviour
    {
        /// <summary>The least number of seconds between the sounds of two steps. While two paces are blended, both report the same step.</summary>
        private const float Shortest = 0.25f;

        private static readonly SoundStyle far = SoundSources.OfHits with { Near = 12, Far = 260 };
        private static readonly SoundClip[] steps = [.. Audio.Takes("mech.step")], servos = [.. Audio.Takes("mech.servo")];

        private readonly RandomSource chance = new(17);
        private float last;

        protected override void OnEnable() => Need<Animator>().Happened += OnMoment;
        protected override void OnDisable() => Need<Animator>().Happened -= OnMoment;

        private void OnMoment(ClipEvent moment)
        {
            if (moment.Name != "Step" || Time.Now - last < Shortest) return;
            last = Time.Now;
            World.Part<Engine.Sounds>().Play(chance.Pick(steps), Transform.Position, far);
            World.Part<Engine.Sounds>().Play(chance.Pick(servos), Transform.Position, far);
        }
    }

    /// <summary>Makes an object for each part of the legs. The animator moves them.</summary>
    public static void Prepare(SceneObject o, Joints joints)
    {
        foreach (var name in jointed) joints.Of(name);
        o.Add(new Riding { Hips = joints.Of("hips"), Torso = joints.Of("torso"), Legs = [.. jointed.Select(joints.Of)] });
    }

    /// <summary>Blends four paces by the speed: backwards, standing, walking and running.</summary>
    private static Engine.Motion Paces(float turning) => Blend.By(Ahead,
        (-6, Stride(-2.4f, turning * 0.7f, 1.3f)),
        (0, turning == 0 ? new AnimationClip("stand", skeleton, 3, true, static (time, pose) => Stand(pose, -0.06f + 0.02f * MathF.Sin(time / 3 * MathF.Tau)))
            : Stride(0, turning, 1.1f)),
        (3, Stride(4, turning, 1.05f)),
        (6, Stride(6.1f, turning * 0.8f, 0.86f)));

    /// <param name="speed">The speed in m/s.</param>
    /// <param name="turning">How fast the mech turns, in degrees a second. Positive values turn it to the right.</param>
    /// <param name="seconds">The time for one step of each foot.</param>
    private static AnimationClip Stride(float speed, float turning, float seconds)
    {
        const float grounded = 0.56f;
        return new AnimationClip(FormattableString.Invariant($"{speed} m/s, {turning} degrees"), skeleton, seconds, true, (time, pose) =>
        {
            var phase = time / seconds;
            // The hips sink with each step, and move to the side of the foot that stands.
            var hips = new Vector3(0.10f * MathF.Sin(phase * MathF.Tau), -0.14f + 0.07f * MathF.Cos((phase * 2 + 0.1f) * MathF.Tau), speed * 0.012f);
            pose.Move("hips", hips.X, hips.Y, hips.Z);
            for (var i = 0; i < 2; i++)
            {
                var at = (phase + i * 0.5f) % 1;
                var isDown = at < grounded;
                // On the ground, the foot moves from half a step ahead to half a step behind; then it returns through the air.
                var along = isDown ? 0.5f - at / grounded : Maths.SmoothStep(-0.5f, 0.5f, (at - grounded) / (1 - grounded));
                var lift = isDown ? 0 : MathF.Sin((at - grounded) / (1 - grounded) * MathF.PI);
                var yaw = turning * seconds * grounded * along;
                var sole = Vector3.Transform(legs[i].Sole, Maths.Euler(0, yaw, 0))
                    + new Vector3(0, lift * (0.30f + MathF.Abs(speed) * 0.035f), speed * seconds * grounded * along);
                legs[i].Put(pose, sole - hips, yaw, isDown ? 0 : lift * 16 * (speed < 0 ? -1 : 1));
            }
        }).Moving(new(0, 0, speed), turning).Event(seconds * 0.02f, "Step").Event(seconds * 0.52f, "Step");
    }

    private static void Stand(Pose pose, float height)
    {
        pose.Move("hips", 0, height, 0);
        foreach (var leg in legs) leg.Put(pose, leg.Sole - new Vector3(0, height, 0), 0, 0);
    }

    /// <summary>Bends thigh, shin and foot so that the sole reaches a given place.</summary>
    private sealed class Leg
    {
        private readonly string thigh, shin, foot;
        private readonly Vector3 hip, upper, lower;
        private readonly float aside;

        public Leg(string side)
        {
            (thigh, shin, foot) = ($"thigh {side}", $"shin {side}", $"foot {side}");
            Vector3 knee = Pivot(shin), ankle = Pivot(foot);
            hip = Pivot(thigh);
            (upper, lower, aside) = (knee - hip, ankle - knee, ankle.X - hip.X);
            (Sole, Ankle) = (new(ankle.X, 0, ankle.Z), ankle.Y);
        }

        /// <summary>The point of the ground below the ankle, before any movement.</summary>
        public Vector3 Sole { get; }

        private float Ankle { get; }

        /// <param name="sole">The wanted position of the sole, relative to the hips' movement.</param>
        public void Put(Pose pose, Vector3 sole, float yaw, float toes)
        {
            var way = sole + new Vector3(0, Ankle, 0) - hip;
            // First the leg is tilted to the side, then it bends in its own plane.
            var down = MathF.Sqrt(MathF.Max(0.01f, way.X * way.X + way.Y * way.Y - aside * aside));
            var lean = (MathF.Atan2(way.X, -way.Y) - MathF.Atan2(aside, down)) * Maths.ToDegrees;
            float a = Length(upper), b = Length(lower), far = Maths.Clamp(MathF.Sqrt(down * down + way.Z * way.Z), MathF.Abs(a - b) + 0.05f, (a + b) * 0.995f);
            var knee = MathF.Acos(Maths.Clamp((a * a + far * far - b * b) / (2 * a * far), -1, 1));
            var thighTo = MathF.Atan2(way.Z, down) + knee;
            var ankle = new Vector2(MathF.Sin(MathF.Atan2(way.Z, down)), -MathF.Cos(MathF.Atan2(way.Z, down))) * far;
            var bent = ankle - new Vector2(MathF.Sin(thighTo), -MathF.Cos(thighTo)) * a;
            var shinTo = MathF.Atan2(bent.X, -bent.Y);
            float thighTurn = (Angle(upper) - thighTo) * Maths.ToDegrees, shinTurn = (Angle(lower) - shinTo) * Maths.ToDegrees;

            var thighs = Maths.Euler(0, 0, lean) * Maths.Euler(thighTurn, 0, 0);
            var shins = Maths.Euler(shinTurn - thighTurn, 0, 0);
            pose.Turn(skeleton.Need(thigh), thighs);
            pose.Turn(skeleton.Need(shin), shins);
            pose.Turn(skeleton.Need(foot), Quaternion.Conjugate(thighs * shins) * Maths.Euler(toes, yaw, 0));
        }

        private static Vector3 Pivot(string part) => War.Mech.Parts[War.Mech.Find(part)].Pivot;
        private static float Length(Vector3 bone) => MathF.Sqrt(bone.Y * bone.Y + bone.Z * bone.Z);
        private static float Angle(Vector3 bone) => MathF.Atan2(bone.Z, -bone.Y);
    }

    /// <summary>Moves the torso with the hips. When the model goes back to its pool, it gets its first pose back.</summary>
    private sealed class Riding : Behaviour
    {
        private Vector3 hipsRest, torsoRest;
        private (Vector3, Quaternion)[] rest = [];

        public required Transform Hips { get; init; }
        public required Transform Torso { get; init; }
        public required Transform[] Legs { get; init; }

        protected override void OnEnable()
        {
            if (rest.Length > 0) return;
            (hipsRest, torsoRest) = (Hips.LocalPosition, Torso.LocalPosition);
            rest = [.. Legs.Select(static leg => (leg.LocalPosition, leg.LocalRotation))];
        }

        protected override void OnLateFrame() => Torso.LocalPosition = torsoRest + Hips.LocalPosition - hipsRest;

        protected override void OnDisable()
        {
            for (var i = 0; i < rest.Length; i++) (Legs[i].LocalPosition, Legs[i].LocalRotation) = rest[i];
            Torso.LocalPosition = torsoRest;
        }
    }
}
