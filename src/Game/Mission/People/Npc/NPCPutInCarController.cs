namespace Ostrel.Zelkor.Mission;

/// <summary>The stages of getting into a parked car.</summary>
public enum GoToCarState { Inactive = 0, Chase = 1, OpenDoor = 2, Enter = 3, Control = 4 }

/// <summary>Brings a character to the driver's seat of a parked car: to the door, into the car, and away with it.</summary>
internal sealed class NPCPutInCarController : ISubBean
{
    private const float OpenDoorTime = 1, EnterTime = 1.1f;
    private const int DriversDoor = 0, PassengersDoor = 1;

    /// <summary>Metres from the door to the seat.</summary>
    private const float SeatWay = 0.65f;

    /// <summary>Seconds for the last step to the door.</summary>
    private const float StepTime = 0.35f;

    private static readonly int prepareToSit = Animator.Hash(VehicleUtils.PrepareToSitAnimationStateName),
        openDoor = Animator.Hash("openDoor"), enter = Animator.Hash("enter");

    [Inject] private ITrafficManager trafficManager = null!;

    private NPCContainer character = null!;
    private AnimatorController? npcRunTimeAnimator;
    private GoToCarState state;
    private float timer, atDoor;
    private Vector3 from, beside, seat;
    private Quaternion turned, facing;

    public int VehicleID { get; private set; }

    private SmartNPCPresenter Body => (SmartNPCPresenter)character.Presenter;

    public void Init(NPCContainer npc, int vehicleId)
    {
        (character, VehicleID, state) = (npc, vehicleId, GoToCarState.Chase);
        trafficManager.PrepareCarForBoarding(vehicleId, npc.Status.NPCInfo.GetName(), out npcRunTimeAnimator);
    }

    /// <summary>Call it every frame. False when the car is gone, and the character has to give up.</summary>
    public bool ProcessUpdate(out bool sits)
    {
        sits = false;
        if (!trafficManager.IsContainsParentId(VehicleID) || !trafficManager.GetCarDoorOpenParameters(VehicleID, DriversDoor, out var door, out var doorTurn))
            return false;
        timer += Time.Delta;
        atDoor += Time.Delta;
        switch (state)
        {
            case GoToCarState.Chase when !character.Controller.IsNear(door):
                character.Controller.SetMovementPoint(door);
                break;
            case GoToCarState.Chase:
                StandAtDoor(door, doorTurn);
                if (trafficManager.GetCarDoorState(VehicleID, DriversDoor)) Go(GoToCarState.Enter, enter);
                else
                {
                    trafficManager.SetCarDoorState(VehicleID, DriversDoor, true);
                    Go(GoToCarState.OpenDoor, openDoor);
                }
                break;
            case GoToCarState.OpenDoor when timer >= OpenDoorTime:
                Go(GoToCarState.Enter, enter);
                break;
            case GoToCarState.Enter:
                SwitchColliders(false);
                sits = timer >= EnterTime;
                break;
        }
        if (state > GoToCarState.Chase) MoveBody();
        return true;
    }

    /// <summary>Hands the character over as the driver. His walking body is not needed any more.</summary>
    public void DriveOff(NPCStatus status, SceneObject model)
    {
        state = GoToCarState.Control;
        trafficManager.SetCarDoorState(VehicleID, DriversDoor, false);
        trafficManager.SetCarDoorState(VehicleID, PassengersDoor, false);
        trafficManager.SetNpcAsDriver(VehicleID, status, model);
    }

    /// <summary>Stops getting in, even if the character already sits in the car. He can move his body again, and others may take the car.</summary>
    public void End()
    {
        if (state is GoToCarState.OpenDoor or GoToCarState.Enter)
        {
            SwitchColliders(true);
            Body.GetRigidbody().IsKinematic = false;
        }
        if (state != GoToCarState.Control) trafficManager.FreeCarOfBoarding(VehicleID);
        state = GoToCarState.Inactive;
    }

    private void StandAtDoor(Vector3 door, Quaternion rotation)
    {
        trafficManager.BoardingInCar(VehicleID);
        character.Controller.SetPresenter(null);
        Body.GetRigidbody().IsKinematic = true;
        (from, turned, beside, facing, seat, atDoor) = (Body.Transform.Position, Body.Transform.Rotation, door, rotation, door, 0);
        if (trafficManager.GetVehiclePositionAndRotation(VehicleID, out var car, out _)) seat += Maths.Normalise((car - door) with { Y = 0 }) * SeatWay;
        if (npcRunTimeAnimator is not null) Body.GetAnimator().Controller = npcRunTimeAnimator;
        Body.GetAnimator().Fire(prepareToSit);
    }

    private void MoveBody()
    {
        var (step, inside) = (Maths.SmoothStep(0, 1, atDoor / StepTime), state == GoToCarState.Enter ? Maths.SmoothStep(0, 1, timer / EnterTime) : 0);
        Body.Transform.Place(Vector3.Lerp(Vector3.Lerp(from, beside, step), seat, inside), Quaternion.Slerp(turned, facing, step));
    }

    private void Go(GoToCarState next, int trigger)
    {
        (state, timer) = (next, 0);
        Body.GetAnimator().Fire(trigger);
    }

    private void SwitchColliders(bool value)
    {
        foreach (var collider in Body.GetModelHelper().Colliders)
            if (collider.IsEnabled != value) collider.IsEnabled = value;
    }
}
