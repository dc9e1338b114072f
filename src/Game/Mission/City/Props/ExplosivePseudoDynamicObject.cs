/*
 * Hit in the base class calls OnPDODestroy once the health is gone. That explodes at once, or
 * lights a fuse that OnFrame watches until Explode makes the blast and hides the prop. ResetPDO
 * puts out a burning fuse.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A prop that blows up when it breaks, at once or after its fuse has burnt down.</summary>
public sealed class ExplosivePseudoDynamicObject : HittablePseudoDynamicObject
{
    internal ExplosionType explosionType;

    /// <summary>The middle of the blast, in the prop's own axes.</summary>
    internal Vector3 explosionCenterOffset;

    /// <summary>How long the fuse burns, in seconds.</summary>
    internal float explosionDelay;

    internal string onDelayEffect = VisualEffectType.None, onDelaySound = SoundType.None;

    private readonly ParentedVFXParameters parameters = new();
    /// <summary>
    /// Negative while no fuse burns.
    /// </summary>
    private float startExplosionTime = -1;
    private int delaySoundID = -1;

    public override PDOType GetPDOType() => PDOType.Explosive;

    protected internal override void ResetPDO()
    {
        // Without this, a prop put back while its fuse burns would still explode.
        startExplosionTime = -1;
        Services.VFXManager.StopEffect(parameters);
        if (delaySoundID != -1) Services.SoundManager.Stop(delaySoundID);
        delaySoundID = -1;
        base.ResetPDO();
    }

    protected override void OnPDODestroy()
    {
        if (explosionDelay == 0)
        {
            Explode();
            return;
        }
        startExplosionTime = Time.Now;
        parameters.Set(onDelayEffect, Transform);
        Services.VFXManager.PlayEffect(parameters);
        delaySoundID = Services.SoundManager.Play(onDelaySound, Transform, 0);
    }

    protected override void OnFrame()
    {
        // With a delay of 3, a fuse lit at 10 goes off in the first frame at 13 or later.
        if (startExplosionTime < 0 || Time.Now - startExplosionTime < explosionDelay) return;
        startExplosionTime = -1;
        Explode();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(explosionDelay >= 0);
    }

    private void Explode()
    {
        // Hits during the fuse still change LastHitID, so the last hitter is named as the
        // initiator.
        Services.ExplosionManager.InitExplosion(LastHitID, explosionType, Transform.ToWorld(explosionCenterOffset));
        Vanish();
    }
}
