using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The poses of a long fall. The belly points to the ground, and the body steers.</summary>
public static class Falling
{
    private static readonly TriggerParameter Start = new(PlayerAnimationsContainer.StartFreeFallAnimation);
    private static readonly FloatParameter Side = new("XInput"), Ahead = new("YInput");

    private static readonly Stance Flat = new()
    {
        HipsTurn = new(78, 0, 0), Back = new(-20, 0, 0), Head = new(-34, 0, 0), Mood = new(0.2f, 0.2f, 0.5f, 0.8f),
        Left = new(0.52f, 0.10f, 0.16f, 30, -8, 60), Right = new(0.52f, 0.10f, 0.16f, 30, -8, 60),
        LeftLeg = new(0.20f, 0.80f, -0.52f, 40, 10, 6, 1), RightLeg = new(0.20f, 0.80f, -0.52f, 40, 10, 6, 1),
    };

    /// <summary>A steep dive: head first, arms back.</summary>
    private static readonly Stance Arrow = Flat with
    {
        HipsTurn = new(104, 0, 0), Back = new(-6, 0, 0), Head = new(-40, 0, 0), Mood = new(0.4f, 0.6f, 0.3f, 0.2f),
        Left = new(0.36f, -0.42f, -0.14f, 8, 0, 30), Right = new(0.36f, -0.42f, -0.14f, 8, 0, 30),
        LeftLeg = new(0.02f, 1.06f, -0.80f, 62, 4, 0, 1), RightLeg = new(0.02f, 1.06f, -0.80f, 62, 4, 0, 1),
    };

    /// <summary>Slowing down: the chest is raised against the wind.</summary>
    private static readonly Stance Brake = Flat with
    {
        HipsTurn = new(44, 0, 0), Back = new(-16, 0, 0), Head = new(-10, 0, 0), Mood = new(0.3f, -0.3f, 0.7f, 1),
        Left = new(0.56f, 0.22f, 0.12f, 20, -10, 70), Right = new(0.56f, 0.22f, 0.12f, 20, -10, 70),
        LeftLeg = new(0.26f, 0.30f, -0.20f, 10, 14, 10, 1), RightLeg = new(0.26f, 0.30f, -0.20f, 10, 14, 10, 1),
    };

    private static readonly Stance ToTheLeft = Flat with
    {
        HipsTurn = new(76, 0, 34), Back = new(-18, 10, 14), Head = new(-30, 24, 0),
        Left = new(0.40f, -0.10f, 0.20f, 30, -8, 60), Right = new(0.58f, 0.20f, 0.06f, 30, -8, 60), RightLeg = new(0.24f, 0.96f, -0.46f, 40, 10, 6, 1),
    };

    private static readonly AnimationClip Left = Windy("falling: left", ToTheLeft);

    public static readonly AnimatorController Controller = new("Free fall", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Lose the ground", Fall).To("Glide", Start, fade: 0.6f);
        body.State("Glide", Blend.By(Side, Ahead, (0, 0, Windy("falling: flat", Flat)), (0, 1, Windy("falling: arrow", Arrow, 0.4f)),
            (0, -1, Windy("falling: brake", Brake, 1.4f)),
            (-1, 0, Left), (1, 0, Left.Mirrored("falling: right"))));
    });

    /// <summary>A pose that trembles in the wind, with two rhythms, so that the repetition is not noticed.</summary>
    private static AnimationClip Windy(string name, Stance pose, float wind = 1) => Of(name, 1.2f, true, time =>
    {
        float fast = Wave(time, 0.15f) * wind, slow = Wave(time, 0.4f) * wind, sway = Wave(time, 1.2f) * wind;
        return pose with
        {
            HipsTurn = pose.HipsTurn + new Vector3(2.5f * slow, 0, 4 * sway), Back = pose.Back + new Vector3(1.5f * slow, 2 * sway, 0),
            Left = pose.Left with { Up = pose.Left.Up + 0.030f * slow + 0.010f * fast, Ahead = pose.Left.Ahead + 0.012f * fast },
            Right = pose.Right with { Up = pose.Right.Up - 0.030f * slow + 0.010f * fast, Ahead = pose.Right.Ahead - 0.012f * fast },
            LeftLeg = pose.LeftLeg with { Up = pose.LeftLeg.Up + 0.040f * sway + 0.012f * fast },
            RightLeg = pose.RightLeg with { Up = pose.RightLeg.Up - 0.040f * sway - 0.012f * fast },
        };
    }).With("Fists", Open);
}
