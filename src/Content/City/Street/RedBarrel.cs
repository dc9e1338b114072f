namespace Ostrel.Zelkor.Content;

/// <summary>A barrel that explodes a moment after it was hit.</summary>
file sealed class RedBarrel() : StreetThing("RedBarrel", Drawn(static () => Props.ExplosiveBarrel, reach: 130, farFrom: 25))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.3f, 0.92f);
        o.Add(new ExplosivePseudoDynamicObject
        {
            pdoParts = [part], bodyMass = 45, StayImpulse = 130, maxHP = 12, explosionType = ExplosionType.RedBarrel,
            explosionDelay = 1.1f + part.Renderer.Piece.Index % 11 * 0.13f, // barrels side by side explode one after the other
            explosionCenterOffset = new(0, 0.5f, 0), onDelayEffect = VisualEffectType.RedBarrelCriticalState, onDelaySound = SoundType.MolotovBurning,
            hitEffects = Hits(VisualEffectType.HitSparks, SoundType.HitMetalBarrel),
        });
    }
}
