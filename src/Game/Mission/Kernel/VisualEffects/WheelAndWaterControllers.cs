/*
 * Feeds the velocity of a car or boat into particle systems, using its length to look up curves
 * for lifetime, rate, size or speed. Tyre smoke is emitted with a position, velocity and lifetime
 * of its own. The two water effects run on instead: each Emit retunes the system and starts it
 * only if it is not playing, and Stop, inherited from SimplePSController, ends it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Smoke from a tyre that slides. It starts at the tyre and moves with the car.</summary>
public sealed class TireParentedEffectController : SimplePSController
{
    internal Curve lifetimeByVelocity = Curve.Constant(1);

    public override void Emit(VFXParameters parameters)
    {
        if (parameters is TireParentedVFXParameters tire)
            particles.Emit(tire.EmitPosition, tire.ParentVelocity, lifetimeByVelocity[tire.ParentVelocity.Length()]);
        else base.Emit(parameters);
    }
}

/// <summary>The white trail behind a boat. Behind a fast boat it is longer and wider.</summary>
public sealed class WaterTrailParentedEffectController : SimplePSController
{
    internal Curve lifetimeByVelocity = Curve.Constant(1);
    internal Curve rateOverDistanceByVelocity = Curve.Constant(1);
    internal Curve maxSizeByVelocity = Curve.Constant(1);

    public override void Emit(VFXParameters parameters)
    {
        // Without a boat's velocity there is nothing to look up, so the call is ignored; the spray
        // below falls back to a single particle instead.
        if (parameters is not BoatEffectsParentedVFXParameters boat) return;
        var speed = boat.ParentVelocity.Length();
        particles.Lifetime = new(lifetimeByVelocity[speed]);
        particles.RateByDistance = rateOverDistanceByVelocity[speed];
        particles.GrowsTo = maxSizeByVelocity[speed];
        if (!particles.IsPlaying) particles.Play();
    }

    public override void Play(VFXParameters parameters)
    {
        // Goes through Emit so that the curves' values are in place before the system starts.
        if (parameters is BoatEffectsParentedVFXParameters) Emit(parameters);
        else base.Play(parameters);
    }
}

/// <summary>The spray at a boat's bow.</summary>
public sealed class WaterAerosolParentedEffectController : SimplePSController
{
    internal Curve lifetimeByVelocity = Curve.Constant(1);
    internal Curve rateOverDistanceByVelocity = Curve.Constant(1);
    internal Curve startSizeByVelocity = Curve.Constant(1);
    internal Curve startSpeedByVelocity = Curve.Constant(1);

    public override void Emit(VFXParameters parameters)
    {
        if (parameters is not BoatEffectsParentedVFXParameters boat)
        {
            base.Emit(parameters);
            return;
        }
        var speed = boat.ParentVelocity.Length();
        particles.RateByDistance = rateOverDistanceByVelocity[speed];
        particles.Lifetime = new(lifetimeByVelocity[speed]);
        particles.Size = new(startSizeByVelocity[speed]);
        particles.Speed = new(startSpeedByVelocity[speed]);
        // A parent that is gone leaves the last rotation in place, while the other values are
        // still updated.
        if (boat.Parent.IsAlive) particles.Transform.LocalRotation = boat.Parent!.LocalRotation;
        if (!particles.IsPlaying) particles.Play();
    }

    public override void Play(VFXParameters parameters)
    {
        if (parameters is BoatEffectsParentedVFXParameters) Emit(parameters);
        else base.Play(parameters);
    }
}
