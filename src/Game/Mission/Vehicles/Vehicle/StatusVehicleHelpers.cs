namespace Ostrel.Zelkor.Mission;

/// <summary>Shows one kind of lasting effect on a vehicle.</summary>
public abstract class BaseStatusVehicleHelper<TStuff, TPresenter> : ISubBean where TStuff : StatusEffectStuff where TPresenter : IVehiclePresenter
{
    public abstract void UpdateStatusEffect(TStuff stuff, TPresenter presenter, VehicleStatus status);
    public abstract void RemoveStatusEffect(TStuff stuff, TPresenter presenter, VehicleStatus status);
}

/// <summary>Shows one kind of lasting effect on somebody who sits in a vehicle.</summary>
public abstract class BaseStatusVehicleNpcHelper<TStuff, TPresenter> where TStuff : StatusEffectStuff where TPresenter : INPCPresenter
{
    public abstract void UpdateStatusEffect(TStuff stuff, TPresenter? presenter, NPCStatus status);
    public abstract void RemoveStatusEffect(TStuff stuff, TPresenter? presenter, NPCStatus status);
}

/// <summary>Shows a fire on a vehicle. It stays at the place where it broke out, also when another presenter takes over.</summary>
public sealed class BurningStatusVehicleHelper : BaseStatusVehicleHelper<BurningStatusEffectStuff, IVehiclePresenter>
{
    [Inject] private IVFXManager vfxManager = null!;

    public override void UpdateStatusEffect(BurningStatusEffectStuff stuff, IVehiclePresenter presenter, VehicleStatus status)
    {
        var root = presenter.GetRootGameObject().Transform;
        if (stuff.StateEffectParameters?.Parent == root) return;
        // The place is kept in the vehicle's space, because the vehicle may have driven on since.
        var offset = stuff.StateEffectParameters?.Offset ?? root.ToLocal(stuff.EffectPos);
        if (stuff.StateEffectParameters is { } old) vfxManager.StopEffect(old);
        stuff.StateEffectParameters ??= new();
        stuff.StateEffectParameters.Set(stuff.BurningVXF, root, offset);
        vfxManager.PlayEffect(stuff.StateEffectParameters);
    }

    public override void RemoveStatusEffect(BurningStatusEffectStuff stuff, IVehiclePresenter presenter, VehicleStatus status)
    {
        if (stuff.StateEffectParameters is { } fire) vfxManager.StopEffect(fire);
    }
}

/// <summary>Makes a vehicle hop. All hop alike, whatever their weight.</summary>
public sealed class DanceStatusVehicleHelper : BaseStatusVehicleHelper<DanceStatusEffectStuff, IPhysicsVehiclePresenter>
{
    public override void UpdateStatusEffect(DanceStatusEffectStuff stuff, IPhysicsVehiclePresenter presenter, VehicleStatus status)
    {
        // The call may come twice at a change of owner, so the speed is set and not added.
        var body = presenter.GetRigidBody();
        body.Velocity = body.Velocity with { Y = MathF.Max(body.Velocity.Y, stuff.HopSpeed) };
    }

    public override void RemoveStatusEffect(DanceStatusEffectStuff stuff, IPhysicsVehiclePresenter presenter, VehicleStatus status) { }
}

/// <summary>Covers a vehicle with frost, and slows its beacon and siren down.</summary>
public sealed class FrozenStatusVehicleHelper : BaseStatusVehicleHelper<FreezeStatusEffectStuff, IVehiclePresenter>
{
    [Inject] private ISoundManager soundManager = null!;

    public override void UpdateStatusEffect(FreezeStatusEffectStuff stuff, IVehiclePresenter presenter, VehicleStatus status) =>
        Freeze(stuff.FreezeAmount, presenter, status);
    public override void RemoveStatusEffect(FreezeStatusEffectStuff stuff, IVehiclePresenter presenter, VehicleStatus status) => Freeze(0, presenter, status);

    private void Freeze(float amount, IVehiclePresenter presenter, VehicleStatus status)
    {
        status.FreezeAmount = amount;
        presenter.SetFrozen(amount);
        presenter.SetBeaconSpeedRatio(1 - amount);
        soundManager.SetPitch(status.SpecificProcessSoundID, 1 - amount);
        if (status is CarStatus { CarSoundController: { } voice }) soundManager.SetPitch(voice.GetBeaconLightId(), 1 - amount);
    }
}

public sealed class FrozenStatusVehicleNpcHelper : BaseStatusVehicleNpcHelper<FreezeStatusEffectStuff, INPCPresenter>
{
    public override void UpdateStatusEffect(FreezeStatusEffectStuff stuff, INPCPresenter? presenter, NPCStatus status) =>
        Freeze(stuff.FreezeAmount, presenter, status);
    public override void RemoveStatusEffect(FreezeStatusEffectStuff stuff, INPCPresenter? presenter, NPCStatus status) => Freeze(0, presenter, status);

    private static void Freeze(float amount, INPCPresenter? presenter, NPCStatus status)
    {
        status.FreezeAmount = amount;
        presenter?.SetFrozen(amount);
    }
}

/// <summary>All of these helpers together, for the owners of vehicles.</summary>
public sealed class VehicleStatusHelpers(WireboxContext context)
{
    private readonly BurningStatusVehicleHelper burning = context.InjectDependenciesTo(new BurningStatusVehicleHelper());
    private readonly FrozenStatusVehicleHelper frozen = context.InjectDependenciesTo(new FrozenStatusVehicleHelper());
    private readonly DanceStatusVehicleHelper dance = context.InjectDependenciesTo(new DanceStatusVehicleHelper());
    private readonly FrozenStatusVehicleNpcHelper frozenNpc = new();

    /// <summary>Effects that mean nothing to vehicles are ignored.</summary>
    public void Update(StatusEffectStuff stuff, IVehiclePresenter presenter, VehicleStatus status)
    {
        switch (stuff)
        {
            case BurningStatusEffectStuff fire: burning.UpdateStatusEffect(fire, presenter, status); break;
            case FreezeStatusEffectStuff frost: frozen.UpdateStatusEffect(frost, presenter, status); break;
            case DanceStatusEffectStuff music when presenter is IPhysicsVehiclePresenter moving: dance.UpdateStatusEffect(music, moving, status); break;
        }
    }

    public void Remove(StatusEffectStuff stuff, IVehiclePresenter presenter, VehicleStatus status)
    {
        switch (stuff)
        {
            case BurningStatusEffectStuff fire: burning.RemoveStatusEffect(fire, presenter, status); break;
            case FreezeStatusEffectStuff frost: frozen.RemoveStatusEffect(frost, presenter, status); break;
        }
    }

    /// <summary>Shows an effect on somebody who sits inside. Only frost has one.</summary>
    public void Update(StatusEffectStuff stuff, INPCPresenter? presenter, NPCStatus status)
    {
        if (stuff is FreezeStatusEffectStuff frost) frozenNpc.UpdateStatusEffect(frost, presenter, status);
    }

    public void Remove(StatusEffectStuff stuff, INPCPresenter? presenter, NPCStatus status)
    {
        if (stuff is FreezeStatusEffectStuff frost) frozenNpc.RemoveStatusEffect(frost, presenter, status);
    }
}
