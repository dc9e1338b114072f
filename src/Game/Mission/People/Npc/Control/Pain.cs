namespace Ostrel.Zelkor.Mission;

/// <summary>Where and how it hurts. Animations go by these numbers.</summary>
public enum Pain
{
    RightShoulder = 0,
    LeftShoulder = 1,
    Belly = 2,
    Head = 3,
    Leg = 4,

    /// <summary>From behind, anywhere above the legs.</summary>
    Back = 5,

    /// <summary>All over: electricity and the like.</summary>
    Shock = 6,

    /// <summary>In the throat: gas and acid.</summary>
    Breath = 7,

    /// <summary>On the clothes.</summary>
    Fire = 8,
}

internal static class Pains
{
    /// <summary>What a hit does to a body that stands here.</summary>
    public static Pain Of(in HitParams hit, Transform body) => hit.DamageType switch
    {
        DamageType.Energy or DamageType.EyeLaser => Pain.Shock,
        DamageType.Acid => Pain.Breath,
        DamageType.Fire => Pain.Fire,
        _ => At(body.ToLocal(hit.HitPos), body.DirectionToLocal(hit.HitDir)),
    };

    private static Pain At(Vector3 place, Vector3 way) => (place.Y, way.Z) switch
    {
        ( < 0.85f, _) => Pain.Leg,
        (_, > 0.5f) => Pain.Back,
        ( > 1.48f, _) => Pain.Head,
        ( < 1.18f, _) => Pain.Belly,
        _ => place.X > 0 ? Pain.RightShoulder : Pain.LeftShoulder,
    };
}
