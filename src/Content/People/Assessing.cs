using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>How the Assessor walks, shoots and strikes. It takes its time before every blow.</summary>
internal static class Assessing
{
    private static readonly FloatParameter velocity = new(BossAnimationsContainer.VelocityAnimationStateName),
        actionSpeed = new(BossAnimationsContainer.ActionSpeedAnimationStateName),
        moveSpeed = new("SpecialMoveSpeed");
    private static readonly BoolParameter dies = new(BossAnimationsContainer.DieAnimationStateName);
    private static readonly TriggerParameter acts = new(BossAnimationsContainer.DoActionAnimationStateName),
        moves = new("PerformSpecialMove"), reckons = new(Reckoning);

    private static readonly Stance stand = Stance.Stand with
    {
        Hips = new(0, -0.06f, 0), Back = new(8, 0, 0), Head = new(-6, 0, 0), Left = new(0.46f, -0.42f, 0.06f, 24, 0, 10),
        Right = new(0.46f, -0.42f, 0.06f, 24, 0, 10),
        LeftLeg = new(0.10f, 0, 0.03f, 0, 12), RightLeg = new(0.10f, 0, -0.03f, 0, 12),
    };

    private static readonly Stance reach = stand with
    {
        Hips = new(0, -0.08f, 0), HipsTurn = new(0, -16, 0), Back = new(4, 16, 0), Right = new(0.33f, 0.02f, 0.54f, 10, 0, 0, 1),
        Left = new(0.48f, -0.36f, -0.06f, 24, 0, 20),
    };

    private static readonly Stance high = reach with { Back = new(-6, 10, 0), Right = new(0.40f, 0.36f, 0.20f, 10, 0, 0) };

    private static readonly Stance up = stand with
    {
        Hips = new(0, 0.0f, -0.02f), HipsTurn = new(-8, 0, 0), Back = new(-16, 0, 0), Head = new(20, 0, 0),
        Left = new(0.26f, 0.46f, 0.02f, 10, 0, 60), Right = new(0.26f, 0.46f, 0.02f, 10, 0, 60),
    };

    private static readonly Stance down = stand with
    {
        Hips = new(0, -0.44f, -0.10f), HipsTurn = new(40, 0, 0), Back = new(44, 0, 0), Head = new(-50, 0, 0),
        Left = new(0.16f, -0.30f, 0.44f, 10, 0, 30), Right = new(0.16f, -0.30f, 0.44f, 10, 0, 30),
        LeftLeg = new(0.16f, 0, 0.14f, 0, 16, 12), RightLeg = new(0.16f, 0, -0.14f, 20, 16, 12),
    };

    private static readonly Stance knees = stand with
    {
        Hips = new(0, -0.46f, 0.06f), HipsTurn = new(10, 0, 0), Back = new(20, 0, 6), Head = new(30, 0, 0),
        Left = new(0.40f, -0.52f, 0.02f, 10, 0, 10), Right = new(0.40f, -0.52f, 0.02f, 10, 0, 10),
        LeftLeg = new(0.10f, 0.02f, -0.40f, 70, 8, 8, 1), RightLeg = new(0.10f, 0.02f, -0.40f, 70, 8, 8, 1),
    };

    /// <summary>On one knee, with the chin on one hand.</summary>
    private static readonly Stance thinks = stand with
    {
        Hips = new(0, -0.42f, 0), HipsTurn = new(6, 0, 0), Back = new(30, 0, 0), Head = new(16, 0, 0),
        Right = new(0.08f, 0.14f, 0.30f, 30, 0, 60), Left = new(0.20f, -0.36f, 0.34f, 24, 0, 20),
        LeftLeg = new(0.14f, 0, 0.26f, 0, 10), RightLeg = new(0.10f, 0.02f, -0.40f, 70, 8, 8, 1),
    };

    private static readonly Stance flat = stand with
    {
        Hips = new(0, -0.76f, 0.10f), HipsTurn = new(84, 0, 4), Back = new(4, 0, 0), Head = new(-10, 20, 0),
        Left = new(0.52f, 0.12f, 0.06f, 60, 0, 60), Right = new(0.50f, -0.10f, 0.06f, 60, 0, 60),
        LeftLeg = new(0.10f, 0.02f, -0.78f, 60, 10, 0, 1), RightLeg = new(0.12f, 0.02f, -0.76f, 60, 14, 0, 1),
    };

    private static readonly AnimationClip wait = Of("assess: wait", 4, true, time => stand with
    {
        Hips = stand.Hips + new Vector3(0, 0.012f * Wave(time, 2), 0), Head = new(-6, 24 * Wave(time, 4), 0),
        Right = stand.Right with { Up = -0.42f + 0.02f * Wave(time, 2) },
    });

    private static readonly AnimationClip stomp = Gait("assess: stomp", new(0, 0, 1.28f), 1.25f,
        new(Planted: 0.62f, Lift: 0.11f, Bounce: 0.030f, Sink: 0.060f, Lean: 8, HeelOff: 24, Twist: 10, Sway: 0.05f),
        new(0.44f, -0.36f, 0.24f, 24, 0, 20), new(0.46f, -0.40f, -0.16f, 24, 0, 20));

    private static readonly AnimationClip charge = Gait("assess: charge", new(0, 0, 2.8f), 0.78f,
        new(Planted: 0.42f, Lift: 0.24f, Bounce: 0.045f, Sink: 0.080f, Lean: 20, HeelOff: 40, Twist: 14, Sway: 0.03f, Flight: true),
        new(0.40f, -0.14f, 0.36f, 24, 0, 20), new(0.44f, -0.34f, -0.24f, 24, 0, 20), Closed);

    /// <summary>
    /// It raises its arm, lowers it to the target, and then fires. The shot comes when the share <see cref="Fired"/> of the clip has passed.
    /// </summary>
    public static readonly AnimationClip Shot = Keys("assess: shot", false, (0, high), (0.18f, high), (ShotTime - 0.12f, reach), (ShotTime, reach),
        (ShotTime + 0.07f, reach with { Back = new(-6, 20, 0), Right = new(0.33f, 0.20f, 0.44f, 10, 0, 0, 1) }), (0.95f, reach));

    private const float ShotTime = 0.5f;
    public const float Fired = ShotTime / 0.95f;

    /// <summary>It bows, to fire something from its back.</summary>
    public static readonly AnimationClip Bow = Keys("assess: bow", false, (0, stand), (0.5f, stand with { Back = new(40, 0, 0), Head = new(-44, 0, 0) }),
        (0.75f, stand with { Back = new(40, 0, 0), Head = new(-44, 0, 0) }),
        (0.85f, stand with { Back = new(18, 0, 0), Head = new(-20, 0, 0) }), (1.2f, stand));

    /// <summary>It raises its arms and strikes the ground. The fists hit it when the share <see cref="Struck"/> of the clip has passed.</summary>
    public static readonly AnimationClip Slam = Keys("assess: slam", false, (0, stand), (0.45f, up),
        (1.4f, up with { Back = new(-20, 0, 0) }), (1.55f, up with { Back = new(-6, 0, 0) }),
        (SlamTime, down), (2.2f, down), (SlamEnd, stand)).With("Fists", Closed);

    private const float SlamTime = 1.7f, SlamEnd = 3;
    public const float Struck = SlamTime / SlamEnd;

    /// <summary>The name of the animator's state in which the Assessor kneels and thinks.</summary>
    public const string Reckoning = "Reckoning";

    /// <summary>It kneels and thinks. Its revolver is loaded a little before it gets up.</summary>
    public static readonly AnimationClip Reckon = Of("assess: reckon", ReckonTime, false, time => Stance.Mix(stand, thinks with
    {
        Head = thinks.Head + new Vector3(6 * Wave(time, 0.5f), 0, 0), Left = thinks.Left with { Up = thinks.Left.Up + 0.02f * Wave(time, 0.25f) },
    }, Maths.SmoothStep(0, 1, MathF.Min(time, ReckonTime - time) / 0.5f)));

    private const float ReckonTime = 5.4f;

    public static AnimatorController Controller => field ??= new("Assessor", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Move", Blend.By(velocity, (0, wait), (3.2f, stomp), (7, charge)));
        body.State("Special move", Slam.As("SpecialMove"), "SpecialMoveState", speedBy: moveSpeed).To("Move");
        body.State("Reckon", Reckon.As(Reckoning), Reckoning, speedBy: moveSpeed).To("Move");
        body.State("Dead", Keys("assess: die", false, (0, stand), (0.5f, knees), (1.3f, knees), (1.9f, flat),
            (2.0f, flat with { Hips = flat.Hips + new Vector3(0, 0.04f, 0) }), (2.15f, flat)));
        body.Any.To("Dead", dies, fade: 0.2f).To("Special move", moves, fade: 0.15f).To("Reckon", reckons, fade: 0.15f);
        var arms = c.Layer("Action Layer", Human.UpperBody);
        arms.State("Free");
        arms.State("Act", Shot.As(BossAnimationsContainer.ActionAnimationClipName), BossAnimationsContainer.ActionStateParameter, speedBy: actionSpeed)
            .To("Free", fade: 0.25f);
        arms.Any.To("Free", dies, fade: 0.1f).To("Act", acts, fade: 0.12f);
    });
}
