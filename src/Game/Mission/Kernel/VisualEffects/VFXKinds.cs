/*
 * Defines effects that differ in the record they need and in how their object gets its place.
 * PlacedVFX descendants set the transform from the record, parented ones attach the object when it
 * is created, and BaseUIVFX does both. BaseVFX finds or creates the object and plays it; the
 * overrides of CreateVFXInstance step in whenever one is taken from the pool.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Places the effect as its record says, before it is shown.</summary>
public abstract class PlacedVFX<T> : BaseVFX where T : VFXParameters
{
    public override void EmitEffect(VFXParameters parameters)
    {
        // Comes before the base call, so that the effect does not start at the place of its last
        // use.
        Place(parameters);
        base.EmitEffect(parameters);
    }

    public override void PlayEffect(VFXParameters parameters)
    {
        Place(parameters);
        base.PlayEffect(parameters);
    }

    /// <summary>
    /// Called with the transform of the effect's object, both for a new object and for one that is
    /// used again.
    /// </summary>
    protected abstract void Place(Transform transform, T parameters);

    /// <summary>
    /// The record is checked before an object is fetched. Without the test of instantiate, this
    /// call would take one object from the pool and the base call a second.
    /// </summary>
    protected void Place(VFXParameters parameters)
    {
        var known = WrongVFXParametersException.Need<T>(parameters, this);
        // An effect that takes a new object each time is placed when that object is made.
        if (!instantiate) Place(GetInstanceInfo(parameters).RendererController.Transform, known);
    }

    /// <summary>
    /// Also runs when a destroyed object is replaced, so a fresh object from the pool never keeps
    /// the place of its former use.
    /// </summary>
    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var info = base.CreateVFXInstance(parameters);
        Place(info.RendererController.Transform, WrongVFXParametersException.Need<T>(parameters, this));
        return info;
    }
}

public sealed class SimplePointEffect : PlacedVFX<SimplePointVFXParameters>
{
    protected override void Place(Transform transform, SimplePointVFXParameters parameters) => transform.Position = parameters.Position;
}

public sealed class SizedExplosionEffect : PlacedVFX<SizedExplosionParametrs>
{
    protected override void Place(Transform transform, SizedExplosionParametrs parameters) => transform.Position = parameters.Position;
}

public sealed class VoidZoneEffect : PlacedVFX<VoidZoneEffectParametrs>
{
    protected override void Place(Transform transform, VoidZoneEffectParametrs parameters) => transform.Position = parameters.Position;
}

public sealed class SimpleDirectedEffect : PlacedVFX<SimpleDirectedVFXParameters>
{
    /// <summary>Added to the direction, so that an effect without one still faces some way.</summary>
    private static readonly Vector3 Nudge = new(0.00001f);

    /// <summary>
    /// A zero direction becomes (0.00001, 0.00001, 0.00001), which still has a length; a direction
    /// of length 1 is hardly turned.
    /// </summary>
    protected override void Place(Transform transform, SimpleDirectedVFXParameters parameters) =>
        transform.Place(parameters.Position, Maths.LookRotation(parameters.Direction + Nudge));
}

public sealed class ShotTracerVFX : PlacedVFX<ShotTracerVFXParameters>
{
    /// <summary>
    /// Skips the placing step of PlacedVFX: a new tracer is placed while GetInstanceInfo creates
    /// it, but one that is still held under its number is played where it is. EmitEffect places it
    /// every time.
    /// </summary>
    public override void PlayEffect(VFXParameters parameters)
    {
        InstanceInfo = GetInstanceInfo(parameters);
        InstanceInfo.RendererController.Play(parameters);
        InstanceInfo.StartTime = Time.Now;
    }

    protected override void Place(Transform transform, ShotTracerVFXParameters parameters) =>
        transform.Place(parameters.Position, Maths.LookRotation(parameters.Direction));
}

/// <summary>Goes with the object that the record names.</summary>
public sealed class SimpleParentedEffect : BaseVFX
{
    /// <summary>
    /// The type check comes first, so a wrong record throws before anything leaves the pool.
    /// </summary>
    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var known = WrongVFXParametersException.Need<ParentedVFXParameters>(parameters, this);
        var info = base.CreateVFXInstance(parameters);
        // Done only at creation: later calls that find the living object do not read Parent or
        // Offset again.
        Attach(info, known.Parent, known.Offset);
        return info;
    }
}

/// <summary>
/// Attaches like SimpleParentedEffect, but takes the offset from PosOffset. Nothing else of the
/// record is read here; the whole record goes on to the renderer controller when the effect is
/// emitted or played.
/// </summary>
public sealed class SizedBoxEffect : BaseVFX
{
    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var known = WrongVFXParametersException.Need<SizedBoxEffectParametrs>(parameters, this);
        var info = base.CreateVFXInstance(parameters);
        Attach(info, known.Parent, known.PosOffset);
        return info;
    }
}

/// <summary>Shows in front of the menu's camera, where an element of the screen is.</summary>
public sealed class BaseUIVFX : BaseVFX
{
    public override void PlayEffect(VFXParameters parameters)
    {
        var known = WrongVFXParametersException.Need<BaseUIVFXParameters>(parameters, this);
        // Attaching happens only at creation, so the position is written at each play, in case
        // WorldPosition has changed since.
        GetInstanceInfo(parameters).RendererController.Transform.Position = known.WorldPosition;
        base.PlayEffect(parameters);
    }

    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var known = WrongVFXParametersException.Need<BaseUIVFXParameters>(parameters, this);
        var info = base.CreateVFXInstance(parameters);
        Attach(info, known.TargetRect.Transform, Vector3.Zero);
        // Written after Attach, so that WorldPosition overrides whatever place the attaching gave.
        info.RendererController.Transform.Position = known.WorldPosition;
        return info;
    }
}
