using static Ostrel.Zelkor.Content.Clips;

namespace Ostrel.Zelkor.Content;

/// <summary>How the left hand holds a gun: where the fingers point, where the thumb is, and how far the hand closes.</summary>
internal readonly record struct Grasp(Vector3 Fingers, Vector3 Thumb, Vector3 Aside = default, float Closed = 1)
{
    /// <summary>Both hands together on the grip.</summary>
    public static readonly Grasp Together = new(new(0.80f, -0.15f, 0.60f), new(0, 1, 0.35f), new(-0.030f, 0.004f, 0.030f));

    /// <summary>From below, with the palm up.</summary>
    public static readonly Grasp Below = new(new(0.50f, 0.22f, 0.84f), new(-0.86f, 0, 0.50f), new(0, -0.006f, 0), 0.5f);

    /// <summary>Around an upright handle.</summary>
    public static readonly Grasp Upright = new(new(0.60f, 0, 0.80f), Vector3.UnitY);

    /// <summary>Around a handle on top of the gun.</summary>
    public static readonly Grasp Above = new(new(0.95f, 0, 0.30f), new(0.30f, 0, -0.95f));
}

/// <summary>A way of holding a gun. Positions are those of the grip, in metres for a person of standard size: x right, y up, z ahead.</summary>
/// <param name="Bone">The gun turns about this bone as the player aims up and down.</param>
/// <param name="Aimed">Position of the grip while somebody aims, relative to that bone.</param>
/// <param name="Carried">Position of the grip while nobody aims, relative to the breastbone.</param>
/// <param name="CarriedTurn">The rotation while nobody aims, in degrees. Positive x points the gun down, y to the right; z tilts it to the left.</param>
/// <param name="Chest">Degrees by which the chest turns to the right, which brings the left arm forward.</param>
/// <param name="Kick">Metres by which a shot pushes the hands back.</param>
internal sealed record GunStyle(HumanBone Bone, Vector3 Aimed, Vector3 Carried, Vector3 CarriedTurn, float Chest, float Kick, Grasp Left)
{
    public static readonly GunStyle
        Pistol = new(HumanBone.Neck, new(0.115f, 0.115f, 0.450f), new(0.050f, -0.270f, 0.330f), new(50, -12, 0), 0, 0.055f, Grasp.Together),
        Short = new(HumanBone.Neck, new(0.120f, -0.010f, 0.360f), new(0.120f, -0.250f, 0.230f), new(34, -38, 0), 20, 0.025f, Grasp.Upright),
        Long = new(HumanBone.Neck, new(0.110f, -0.030f, 0.320f), new(0.135f, -0.250f, 0.190f), new(28, -48, 0), 32, 0.045f, Grasp.Below),
        Hip = new(HumanBone.Spine, new(0.190f, 0.070f, 0.160f), new(0.200f, -0.330f, 0.130f), new(22, -30, 0), 18, 0.030f, Grasp.Above),
        Shoulder = new(HumanBone.Neck, new(0.175f, -0.035f, 0.260f), new(0.200f, -0.150f, 0.240f), new(-40, 10, 0), 16, 0.080f, Grasp.Upright);
}

/// <summary>
/// How people hold one model of a gun: the points on it that the hands follow, and the clips that move the arms while the hands do not follow them.
/// </summary>
internal sealed class GunHold
{
    /// <summary>
    /// From the right wrist to the middle of the closed hand, while the fingers point ahead and the thumb up. The left hand is mirrored.
    /// </summary>
    private static readonly Vector3 Palm = new(-0.03f, 0, 0.085f);

    /// <summary>The position of the left hand if it holds the gun together with the right one.</summary>
    private static readonly Vector3 AtGrip = new(0, -0.045f, 0.005f);

    private static readonly Vector3 Breastbone = new(0, 1.385f, 0), Belt = new(-0.200f, -0.400f, 0.080f);
    private static readonly Dictionary<string, GunHold> all = [];

    private readonly GunStyle style;
    private readonly string model;
    private readonly Vector3 leftWrist;
    private readonly Quaternion leftTurn;

    private GunHold(string model, GunStyle style, Vector3 leftGrip)
    {
        (this.model, this.style) = (model, style);
        leftTurn = Maths.LookRotation(style.Left.Fingers, style.Left.Thumb, Quaternion.Identity);
        leftWrist = leftGrip + style.Left.Aside - Vector3.Transform(Palm with { X = -Palm.X }, leftTurn);
        Points = new($"Hands on {model}", AddPoints);
        Overrides = new(OnFoot.Controller)
        {
            ["WeaponReady"] = Ready(),
            ["WeaponRun"] = Run(),
            ["WeaponAim"] = Aim(),
            ["WeaponHold"] = Aim(),
            ["WeaponHoldLeft"] = Aim(-OnFoot.AsideAngle),
            ["WeaponHoldRight"] = Aim(OnFoot.AsideAngle),
            ["WeaponShoot"] = Shoot(),
            ["WeaponShootLeft"] = Shoot(-OnFoot.AsideAngle),
            ["WeaponShootRight"] = Shoot(OnFoot.AsideAngle),
            ["WeaponReload"] = Reload(),
        };
    }

    public Template Points { get; }
    public OverrideController Overrides { get; }

    public WeaponIKSettings Settings => new()
    {
        IKParent = style.Bone,
        IKPointsPrefab = Points,
        IKRecoilShift = style.Kick,
        ScatterIKWeightCurve = Curve.Ease((0, 0.85f), (0.02f, 1), (0.24f, 0)),
        RotationLimiter = new() { YLimit = 85 },
    };

    public static GunHold Of(string model)
    {
        lock (all)
        {
            if (!all.TryGetValue(model, out var hold))
            {
                var (style, left) = StyleOf(model);
                all[model] = hold = new(model, style, left - GripOf(model));
            }
            return hold;
        }
    }

    /// <summary>The point of a model that the right hand holds.</summary>
    public static Vector3 GripOf(string model) => model == "rotary gun" ? new(0, -0.005f, -0.235f) : default;

    /// <summary>
    /// Degrees by which the weapon points below the direction of the fingers. The value is negative for blades and clubs, which point above it.
    /// </summary>
    public static float TiltOf(string model) => model switch
    {
        "katana" or "hammer" or "baguette" or "cane" or "hockey stick" or "machete" or "pickaxe" => -58,
        "knife" or "selfie stick" => -40,
        _ => 0,
    };

    private static (GunStyle Style, Vector3 Left) StyleOf(string model) => model switch
    {
        "machine pistol" => (GunStyle.Short, new(0, -0.030f, 0.150f)),
        "drum gun" => (GunStyle.Short, new(0, -0.025f, 0.240f)),
        "heavy pistol" => (GunStyle.Pistol with { Kick = 0.07f }, AtGrip),
        "revolver" => (GunStyle.Pistol with { Kick = 0.095f }, AtGrip),
        "double barrel" => (GunStyle.Long with { Kick = 0.11f }, new(0, 0.018f, 0.190f)),
        "pump shotgun" => (GunStyle.Long with { Kick = 0.10f }, new(0, 0.010f, 0.310f)),
        "assault rifle" or "field rifle" => (GunStyle.Long, new(0, 0.020f, 0.235f)),
        "sniper rifle" => (GunStyle.Long with { Kick = 0.12f }, new(0, 0.012f, 0.240f)),
        "energy beam" => (GunStyle.Long with { Kick = 0.01f }, new(0, 0.010f, 0.200f)),
        "flame thrower" => (GunStyle.Long with { Kick = 0.004f }, new(0, 0.035f, 0.260f)),
        "grenade launcher" => (GunStyle.Long with { Kick = 0.08f, Left = Grasp.Upright }, new(0, 0.015f, 0.265f)),
        "machine gun" => (GunStyle.Hip, new(0, 0.165f, 0.185f)),
        "rotary gun" => (GunStyle.Hip, new(0, 0.185f, 0.130f)),
        "rocket launcher" => (GunStyle.Shoulder, new(0, 0.020f, 0.245f)),
        "telekinetic glove" => (GunStyle.Pistol with { Kick = 0 }, AtGrip),
        _ => (GunStyle.Pistol, AtGrip),
    };

    private void AddPoints(SceneObject o)
    {
        var pivot = o.Add("Pivot");
        var left = pivot.Add("Left hand").At(style.Aimed + leftWrist);
        left.Transform.LocalRotation = leftTurn;
        o.Add(new WeaponIKPoints
        {
            WeaponPivot = pivot.Transform,
            RightHandPoint = pivot.Add("Right hand").At(style.Aimed - Palm).Transform,
            RightElbowPoint = pivot.Add("Right elbow").At(style.Aimed + new Vector3(0.35f, -0.60f, -0.35f)).Transform,
            LeftHandPoint = left.Transform,
        });
    }

    private AnimationClip Ready() => Hold("ready", 3, true, time => Stance.Stand with
    {
        Hips = default, Back = new(4 + 0.8f * Wave(time, 3), -style.Chest * 0.5f, 0), Head = new(-2, style.Chest * 0.5f, 0), Mood = new(0, 0, 0, -0.2f),
    }, _ => (style.Carried, Maths.Euler(style.CarriedTurn)));

    /// <summary>With every step the gun swings from one side to the other.</summary>
    private AnimationClip Run() => Hold("run", Clips.Run.Seconds, true, time => Stance.Stand with
    {
        Hips = default, Back = new(6, 8 * Swing(time) - style.Chest * 0.5f, 3 * Swing(time)),
        Head = new(-6, style.Chest * 0.5f - 7 * Swing(time), -2 * Swing(time)), Mood = new(0, -0.1f, 0.2f, -0.2f),
    }, time => (style.Carried + new Vector3(0.022f * Swing(time), 0.016f * Wave(time, Clips.Run.Seconds / 2), 0),
        Maths.Euler(style.CarriedTurn + new Vector3(3 * Wave(time, Clips.Run.Seconds / 2), 4 * Swing(time), 3 * Swing(time)))));

    private static float Swing(float time) => Wave(time, Clips.Run.Seconds);

    /// <param name="aside">Degrees to the right of the direction of the hips.</param>
    private AnimationClip Aim(float aside = 0) => Hold($"aim {aside}", 3, true, time => Aiming(time, 0, aside), _ => AimedAt(0, aside));

    private AnimationClip Shoot(float aside = 0) =>
        Hold($"shoot {aside}", 0.3f, false, time => Aiming(0, Recoil(time), aside), time => AimedAt(Recoil(time), aside));

    /// <summary>The right hand raises the muzzle, while the left one fetches ammunition from the belt.</summary>
    private AnimationClip Reload()
    {
        var (aimed, tipped) = (AimedAt(0).At, style.Carried + new Vector3(-0.03f, 0.10f, 0.03f));
        return Hold("reload", 1.4f, false, time => Aiming(time, 0) with { Head = new(16 * Tip(time), 10, 0) },
            time => (Vector3.Lerp(aimed, tipped, Tip(time)), Quaternion.Slerp(Quaternion.Identity, Maths.Euler(-12, -26, 24), Tip(time))),
            time => Between(time, 0.20f, 0.42f, 0.66f, 0.90f));

        static float Tip(float time) => Between(time, 0, 0.22f, 1.16f, 1.4f);
    }

    /// <summary>A value that rises from 0 to 1 and falls again, at the given times.</summary>
    private static float Between(float time, float begins, float up, float down, float ends) =>
        Maths.SmoothStep(0, 1, (time - begins) / (up - begins)) * Maths.SmoothStep(1, 0, (time - down) / (ends - down));

    private static float Recoil(float time) => time < 0.03f ? time / 0.03f : MathF.Exp(-(time - 0.03f) * 16);

    private Stance Aiming(float time, float kick, float aside = 0) => Clips.RifleAim with
    {
        Back = new(7 + 0.7f * Wave(time, 3) - 3 * kick, 34 - style.Chest - aside, 0), Head = new(2, style.Chest, -6),
    };

    private (Vector3 At, Quaternion Turn) AimedAt(float kick, float aside = 0)
    {
        var bone = Vector3.Zero;
        for (var i = (int)style.Bone; i >= 0; i = Human.Skeleton.ParentOf(i)) bone += Human.Skeleton.Joints[i];
        var around = Maths.Euler(0, aside, 0);
        return (Vector3.Transform(bone - Breastbone + style.Aimed - new Vector3(0, 0, style.Kick * kick), around), around * Maths.Euler(-5 * kick, 0, 0));
    }

    /// <summary>A clip with both hands on the gun. The position of the gun does not depend on how the back bends.</summary>
    /// <param name="away">The position of the left hand: 0 at the gun, 1 at the belt.</param>
    private AnimationClip Hold(string name, float seconds, bool loops, Func<float, Stance> body,
        Func<float, (Vector3 At, Quaternion Turn)> gun, Func<float, float>? away = null) =>
        Stances.Of($"{model}: {name}", seconds, loops, time =>
        {
            var ((at, turn), stance) = (gun(time), body(time));
            var toChest = Quaternion.Conjugate(Maths.Euler(stance.HipsTurn.X + stance.Back.X, -stance.HipsTurn.Y - stance.Back.Y, 0));
            var right = Vector3.Transform(at - Vector3.Transform(Palm, turn), toChest);
            var left = Vector3.Transform(at + Vector3.Transform(leftWrist, turn), toChest);
            if (away is not null) left = Vector3.Lerp(left, Belt, away(time));
            return stance with { Right = new(right.X, right.Y, right.Z, 14), Left = new(-left.X, left.Y, left.Z, 14) };
        }, (time, pose) =>
        {
            var (_, turn) = gun(time);
            Turn(pose, HumanBone.RightHand, turn, 1);
            Turn(pose, HumanBone.LeftHand, turn * leftTurn, 1 - (away?.Invoke(time) ?? 0));
        }).With("Fists", new(style.Left.Closed, 1, 0, 0));

    private static void Turn(Pose pose, HumanBone hand, Quaternion goal, float weight)
    {
        var arm = Quaternion.Identity;
        for (var bone = Human.Skeleton.ParentOf((int)hand); bone >= 0; bone = Human.Skeleton.ParentOf(bone)) arm = pose.Turns[bone] * arm;
        var wanted = Quaternion.Conjugate(arm) * goal * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2);
        pose.Turn((int)hand, Quaternion.Slerp(pose.Turns[(int)hand], wanted, weight));
    }
}
