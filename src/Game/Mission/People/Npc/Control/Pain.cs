namespace Ostrel.Zelkor.Mission;

/// <summary>Where a hit hurts, and how. The animations use these numbers.</summary>
public enum Pain
{
    RightShoulder = 0,
    LeftShoulder = 1,
    Belly = 2,
    Head = 3,
    Leg = 4,

    /// <summary>A hit from behind, anywhere above the legs.</summary>
    Back = 5,

    /// <summary>Pain all over, as from electricity.</summary>
    Shock = 6,

    /// <summary>Pain in the throat, from gas and acid.</summary>
    Breath = 7,

    /// <summary>Burning clothes.</summary>
    Fire = 8,
}

internal static class Pains
{
    /// <summary>The pain that a hit causes.</summary>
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
