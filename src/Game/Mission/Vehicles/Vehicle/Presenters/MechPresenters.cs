/*
 * Shows walking machines in layers: the base presenter ties the vehicle to its body, MechPresenter
 * adds the leg animator, and ComplexMechPresenter switches to the complex colliders. Each Setup
 * calls its base first, since it works on the model found there, and DeInit undoes the layers in
 * the opposite order. OnStep in MechPresenter carries the door state of the first seat over to the
 * animator.
 */
using static Ostrel.Zelkor.Mission.VehicleSit;

namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a walking machine that stands about.</summary>
public class DummyPhysicsMechPresenter : VehiclePresenter, IDummyPhysicsMechPresenter
{
    internal Body presenterBody = null!;

    protected MechModelHelper? MechModelInstance { get; private set; }

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        var mech = MechModelInstance = ModelAs<MechModelHelper>();
        mech.Vehicle.SetupVehicle(presenterBody);
        mech.SetCollidersToSimpleBody();
    }

    public override void DeInit()
    {
        MechModelInstance?.Vehicle.SetupVehicle(null);
        MechModelInstance = null;
        base.DeInit();
    }

    public override VehicleParent GetVehicleParent() => GetMechVehicle();
    public MechVehicleParent GetMechVehicle() => MechModelInstance!.Vehicle;
    public Body GetRigidBody() => presenterBody;

    protected override void SetupGuns() => Shown.SetupGuns(presenterBody);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(presenterBody is not null);
    }
}

/// <summary>
/// Lets the machine walk on its animated legs. Its hatch is the switch of the engine: closing it starts the engine, and opening it stops it. So the hatch
/// is never put into its end position at once.
/// </summary>
public abstract class MechPresenter : DummyPhysicsMechPresenter
{
    internal Animator legsAnimator = null!;

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        MechModelInstance!.Vehicle.LegsAnimator = legsAnimator;
        // The animator is not part of the pooled model, so it has to be pointed at each new one
        // before Restart.
        legsAnimator.Figure = MechModelInstance.Object;
        legsAnimator.Restart();
    }

    public override void DeInit()
    {
        // Has to run before base.DeInit, which clears MechModelInstance. The animator is pointed
        // back at its own object, so it holds no model that is already in the pool.
        if (MechModelInstance is { } mech)
        {
            mech.Vehicle.LegsAnimator = null;
            legsAnimator.Figure = legsAnimator.Object;
        }
        base.DeInit();
    }

    protected override void OnStep()
    {
        // The first seat counts as the hatch; with no model or no seats there is nothing to read.
        if (MechModelInstance?.Seats is not [var hatch, ..]) return;
        // Only a moving door changes the flag: in any state but CLOSEPROCESS and OPENPROCESS it
        // keeps its last value.
        if (hatch.GetCurrentDoorState() == DoorState.CLOSEPROCESS) legsAnimator.Set(VehicleUtils.MechEngineStartHashId, true);
        if (hatch.GetCurrentDoorState() == DoorState.OPENPROCESS) legsAnimator.Set(VehicleUtils.MechEngineStartHashId, false);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(legsAnimator is not null);
    }
}

public sealed class ComplexMechPresenter : MechPresenter, IComplexMechPresenter
{
    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        // Comes after base.Setup, which has already chosen the simple colliders; the other way
        // round, those would be set last.
        MechModelInstance!.SetCollidersToComplexBody();
    }
}
