/*
 * Runs the exit as a state machine: Play sets it up, and ProcessUpdate works through one case of
 * HandleStates per call. CheckExitObstacles picks the driver's door, the passenger's door or a
 * direct placement at a free point. A door path opens the door, waits in TimedTransition, starts
 * the animation and goes on to StepOut or JumpOut. The exit then finishes through CompleteActor or
 * RagdollActor, which both return the vehicle by StopAndRemoveCar before the next actor plays. The
 * body moves beside the states: a state sets passage, and ProcessUpdate advances it. Whatever
 * needs the seats or the obstacle checker has to run before StopAndRemoveCar.
 */
using static Ostrel.Zelkor.Mission.CheckObstaclesResult;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Takes the player out of a vehicle: by a door that can be opened, with a leap if the vehicle is fast, and to any free place if it lies on its side or
/// is shut in. Then the vehicle goes back to the manager for its kind.
/// </summary>
public sealed class GetOutFromCarPlayerActor : VehiclePlayerActor, IGetOutFromCarPlayerActor
{
    private enum GetOutFromCarActorState
    {
        Inactive = 0,
        CheckExitObstacles = 1,
        OpenDriverDoor = 2,
        GetOutDriverDoor = 3,
        EndDriverGetOut = 4,
        EndDriverJumpOut = 5,
        OpenPassengerDoor = 6,
        GetOutPassengerDoor = 7,
        EndPassangerGetOut = 8,
        EndPassangerJumpOut = 9,
        ExtremalExit = 10,
        Stand = 11,
        Ragdoll = 12,
        ExtremalRagdoll = 13,
        /// <summary>
        /// One waiting state serves several steps; nextState holds where it leads and
        /// transitionTime how long it still lasts.
        /// </summary>
        TimedTransition = 666,
    }

    private const float TeleportDotThreshold = 0.7f, IKWeightSmoothTime = 0.25f, StartExitAnimationAfterOpenDoorDelay = 0.5f;

    /// <summary>
    /// On foot the camera looks over the player's right shoulder. Beside the left door of a high vehicle it would stand in the vehicle, so the view turns past
    /// it.
    /// </summary>
    private const float
        HighSide = 1.9f, // metres from which on a vehicle is high
        PastVehicle = 18; // degrees

    /// <summary>The layers of things that can block a door.</summary>
    internal LayerMask exitObstacleLayers;

    /// <summary>Seconds.</summary>
    internal float
        timeWaitBeforeStanding = 2, // from the seat to the feet on the ground
        timeWaitBeforeRagdoll = 1; // from a leap to the fall

    /// <summary>Metres a second. From a faster vehicle the player leaps; a slower one is braked.</summary>
    internal float jumpOutSpeedThreshold = 5;

    /// <summary>Metres a second. The body flies no faster than this, however fast the vehicle was.</summary>
    internal float maxSpeedForRagdoll = 5;

    private readonly VehicleExitObstacleChecker vehicleExitObstacleChecker = new();
    private HumanoidInVehicleIKController? vehicleIkController;
    private GetOutFromCarActorState currentState, nextState;
    private SeatPassage passage;
    /// <summary>
    /// A jumpEndTime below 0 means that the leap has not begun; otherwise it is a moment on the
    /// clock of Time.Now. transitionTime counts down in seconds, and turning is in degrees a
    /// second.
    /// </summary>
    private float jumpEndTime = -1, transitionTime, turning;

    private VehicleParent Vehicle => vehiclePresenterInstance!.GetVehicleParent();
    private VehicleSit[] Seats => vehiclePresenterInstance!.GetSeats();
    /// <summary>
    /// Read afresh at each use, so the choice between leaping and stepping out falls after the door
    /// has opened, not when the player asks to leave. At exactly the threshold he steps out.
    /// </summary>
    private bool IsFast => vehiclePresenterInstance!.GetRigidBody().Velocity.Length() > jumpOutSpeedThreshold;

    public override void PostResolved()
    {
        base.PostResolved();
        // The checker gets its layers here, so exitObstacleLayers has to be set before this call.
        vehicleExitObstacleChecker.SetLayerMask(exitObstacleLayers);
    }

    public override void Play() => throw new NotSupportedException("The player can only get out of a given vehicle.");

    /// <summary>
    /// Takes over a vehicle that the driving actor has let go. From here on this actor has to pass
    /// it on, by StopAndRemoveCar or, after the last hit, by LeaveWreck. The controller may be
    /// null, for a driver without hand and foot control. The state fields are reset because the
    /// same actor plays again for later exits.
    /// </summary>
    public void Play(VehicleStatus status, IPhysicsVehiclePresenter vehiclePresenterInstance, HumanoidInVehicleIKController? controller)
    {
        Begin();
        playerPresenter = playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>();
        Hold(status, vehiclePresenterInstance);
        CarryBody();
        vehicleIkController = controller;
        controller?.StopIkControl(IKWeightSmoothTime);
        vehicleExitObstacleChecker.SetVehicleParams(vehiclePresenterInstance, status.Info.VehicleDimensions);
        if (status is CarStatus car) vehiclePresenterInstance.SetEnableBeaconLight(car.BeaconLightEnable);
        (jumpEndTime, currentState, passage, turning) = (-1, GetOutFromCarActorState.CheckExitObstacles, default, 0);
    }

    public override void ProcessUpdate()
    {
        base.ProcessUpdate();
        // Advanced before the states, so a passage that a state sets begins to move the body at
        // the next update.
        passage.Advance(Body, Time.Delta);
        // A camera of another type is left as it is.
        if (turning > 0) (cameraManager.GetCurrentMode() as VehicleCameraBehaviour)?.Turn(turning * Time.Delta);
        HandleStates();
    }

    /// <summary>Brakes a slow vehicle. A fast one rolls on.</summary>
    public override void ProcessFixedUpdate()
    {
        if (!HasVehicle) return;
        if (Vehicle is CarVehicleParent car)
        {
            // The brake is set anew at each step, so a car that rolls too fast at first is braked
            // as soon as it falls below the threshold.
            if (car.VelocityMagnitude < jumpOutSpeedThreshold) car.SetAccel(0, parking: true);
            car.SetSteer(0);
            car.FixedUpdateProcess(false);
        }
        else if (Vehicle is HelicopterVehicleParent helicopter) helicopter.FixedUpdateProcess();
    }

    /// <summary>
    /// Still passed on after StopIkControl, which is given a smoothing time instead of ending the
    /// control at once.
    /// </summary>
    public override void ProcessPlayerAnimatorIK(int layerIndex) => vehicleIkController?.ProcessPlayerAnimatorIK(layerIndex);
    public override Vector3 GetPlayerVelocity() => vehiclePresenterInstance?.GetRigidBody().Velocity ?? default;
    public override bool IsOnGround() => true;

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        if (isStopped) return false;
        // The exit is cut short first, because the default actor does the teleporting and has to
        // be playing for it.
        CompleteActor();
        return !defaultActor.IsStopped() && defaultActor.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public override void OnQuestRestart()
    {
        // ExtremalExit and Stand are left alone: they finish by themselves within the next
        // updates, at a free point or where the player already stands.
        if (!isStopped && currentState is not (GetOutFromCarActorState.Inactive or GetOutFromCarActorState.ExtremalExit or GetOutFromCarActorState.Stand))
            LeaveVehicle();
    }

    public override void LeaveVehicle()
    {
        if (isStopped) return;
        // Comes before CompleteActor, which resets the checker and puts away the vehicle that this
        // placement needs.
        StandAtFreePoint();
        CompleteActor();
    }

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) =>
        ShowHit(damageType, hitPos, hitDir, onlyBullets: true);
    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    /// <summary>Even if the player dies, the vehicle goes back to its owner.</summary>
    public override void PlayerDie()
    {
        if (isStopped) return;
        // Unlike CompleteActor and RagdollActor, this way out reports no exit to the quest.
        StopAndRemoveCar();
        ragdollPlayerActor.Play();
    }

    public override void Hit(HitParams hitParams)
    {
        if (!IsLastHit(hitParams)) return;
        // Closes the doors and puts the body down first, while the seats can still be reached.
        StandComplete();
        LeaveWreck();
    }

    protected override void Stop()
    {
        // HandleStates has no case for Inactive, so a stopped actor does nothing there.
        currentState = GetOutFromCarActorState.Inactive;
        vehicleExitObstacleChecker.ResetVehicleParams();
        base.Stop();
    }

    private void HandleStates()
    {
        switch (currentState)
        {
            case GetOutFromCarActorState.CheckExitObstacles:
                CheckExitObstacles();
                break;
            case GetOutFromCarActorState.OpenDriverDoor:
                OpenDoor(0, GetOutFromCarActorState.GetOutDriverDoor);
                break;
            case GetOutFromCarActorState.GetOutDriverDoor:
                // A tank's driver climbs out in the normal way even at speed.
                if (IsFast && GetVehiclePrototype() != VehiclePrototype.Tank) StartExit(jumps: true, mirrored: false, GetOutFromCarActorState.EndDriverJumpOut);
                else StartExit(jumps: false, mirrored: false, GetOutFromCarActorState.EndDriverGetOut);
                break;
            case GetOutFromCarActorState.EndDriverGetOut:
                StepOut(0);
                break;
            case GetOutFromCarActorState.EndDriverJumpOut:
                JumpOut(0);
                break;
            case GetOutFromCarActorState.OpenPassengerDoor:
                // The player slides over to the passenger's seat in the same half second in which
                // that door opens.
                passage = new(Body, vehiclePresenterInstance!, Seats[1].GetSitPosition(), StartExitAnimationAfterOpenDoorDelay);
                OpenDoor(1, GetOutFromCarActorState.GetOutPassengerDoor);
                break;
            case GetOutFromCarActorState.GetOutPassengerDoor:
                if (IsFast) StartExit(jumps: true, mirrored: true, GetOutFromCarActorState.EndPassangerJumpOut);
                else StartExit(jumps: false, mirrored: true, GetOutFromCarActorState.EndPassangerGetOut);
                break;
            case GetOutFromCarActorState.EndPassangerGetOut:
                StepOut(1);
                break;
            case GetOutFromCarActorState.EndPassangerJumpOut:
                JumpOut(1);
                break;
            case GetOutFromCarActorState.ExtremalExit:
                StandAtFreePoint();
                currentState = GetOutFromCarActorState.Stand;
                break;
            case GetOutFromCarActorState.Stand:
                CompleteActor();
                break;
            case GetOutFromCarActorState.Ragdoll:
                RagdollActor();
                break;
            case GetOutFromCarActorState.ExtremalRagdoll:
                StandAtFreePoint();
                currentState = GetOutFromCarActorState.Ragdoll;
                break;
            case GetOutFromCarActorState.TimedTransition:
                transitionTime -= Time.Delta;
                // The next state runs at the following update, not in this one.
                if (transitionTime <= 0) currentState = nextState;
                break;
        }
    }

    private void CheckExitObstacles()
    {
        // Up.Y is 1 for an upright vehicle and 0 for one on its side; 0.7 is a tilt of about 46
        // degrees. Beyond that the doors are not even checked. Otherwise the driver's door goes
        // first, and the passenger's is checked only if that one is not clear.
        currentState = vehiclePresenterInstance!.GetRootGameObject().Transform.Up.Y < TeleportDotThreshold ? GetOutFromCarActorState.ExtremalExit
            : vehicleExitObstacleChecker.CheckDriverExit() == Clear ? GetOutFromCarActorState.OpenDriverDoor
            : vehicleExitObstacleChecker.CheckPassengerExit() == Clear ? GetOutFromCarActorState.OpenPassengerDoor
            : GetOutFromCarActorState.ExtremalExit;
    }

    private void OpenDoor(int seat, GetOutFromCarActorState next)
    {
        Seats[seat].Open(withAnimation: true);
        SetTimedTransition(StartExitAnimationAfterOpenDoorDelay, next);
    }

    private void StartExit(bool jumps, bool mirrored, GetOutFromCarActorState next)
    {
        var animator = playerPresenter!.GetAnimator();
        // Both doors share the same animations; the passenger's side plays them mirrored.
        animator.Fire(jumps ? VehicleUtils.PlayerJumpOutHash : VehicleUtils.PlayerGetOutHash);
        animator.Set(jumps ? VehicleUtils.PlayerJumpOutMirror : VehicleUtils.PlayerGetOutMirror, mirrored);
        currentState = next;
    }

    private void StepOut(int seat)
    {
        // For such a vehicle there is no walk and no wait: the player is put at the door's open
        // position and the exit ends in this same call.
        if (vehicleInfo!.TeleportInVehicle)
        {
            Body.Place(Seats[seat].GetOpenPosition().Position, Seats[seat].GetOpenPosition().Rotation);
            CompleteActor();
            return;
        }
        // The player moves clear of the door, which falls shut behind him.
        passage = new(Body, vehiclePresenterInstance!, Seats[seat].GetOpenPosition(), timeWaitBeforeStanding,
            GetVehiclePrototype() == VehiclePrototype.Car ? SeatPassage.ClearOfDoor : default);
        // Spread over the whole walk: 18 degrees in 2 seconds make 9 degrees a second. Only the
        // driver's side of a vehicle higher than 1.9 metres needs it.
        turning = seat == 0 && vehicleInfo.VehicleDimensions.Y > HighSide ? PastVehicle / timeWaitBeforeStanding : 0;
        SetTimedTransition(timeWaitBeforeStanding, GetOutFromCarActorState.Stand);
    }

    /// <summary>The player hangs in the door for a moment. If something comes too close, he is thrown out at another place.</summary>
    private void JumpOut(int seat)
    {
        // The first call only starts the clock and the passage; later calls watch for the end or
        // an obstacle.
        if (jumpEndTime < 0)
        {
            jumpEndTime = Time.Now + timeWaitBeforeRagdoll;
            passage = new(Body, vehiclePresenterInstance!, Seats[seat].GetOpenPosition(), timeWaitBeforeRagdoll);
            return;
        }
        if (jumpEndTime < Time.Now)
        {
            currentState = GetOutFromCarActorState.Ragdoll;
            return;
        }
        if ((seat == 0 ? vehicleExitObstacleChecker.CheckDriverExit() : vehicleExitObstacleChecker.CheckPassengerExit()) == Clear) return;
        // The other door opens at once, without animation. A vehicle with one seat has no other
        // door, hence the check.
        if (Seats.Length > 1) Seats[1 - seat].Open(withAnimation: false);
        currentState = GetOutFromCarActorState.ExtremalRagdoll;
    }

    private void SetTimedTransition(float seconds, GetOutFromCarActorState next) =>
        (transitionTime, nextState, currentState) = (seconds, next, GetOutFromCarActorState.TimedTransition);

    private void StandAtFreePoint()
    {
        // Drops a passage that is still under way, which would otherwise go on moving the body
        // away from the free point.
        passage = default;
        Body.Place(vehicleExitObstacleChecker.GetFreeAroundExitPoint(), vehiclePresenterInstance!.GetRotation());
    }

    private void CompleteActor()
    {
        // Keeps the vehicle from being given back twice.
        if (isStopped) return;
        var position = StopAndRemoveCar();
        defaultActor.Play(interpolate: true);
        questManager.GetActionReceiver().PlayerGetOutVehicleQuestAction(position);
    }

    /// <summary>In the air the player does not go limp, because he may have a parachute.</summary>
    private void RagdollActor()
    {
        if (IsHighUp)
        {
            CompleteActor();
            return;
        }
        // Read before StopAndRemoveCar, because the velocity is that of the vehicle.
        var velocity = GetPlayerVelocity();
        var position = StopAndRemoveCar();
        // Keeps the direction and caps the speed. With a limit of 5, a velocity of 20 is scaled by
        // 0.25 to 5, while 3 stays 3. The 0.001 prevents a division by zero when the vehicle
        // stands still.
        ragdollPlayerActor.Play(defaultActor, velocity * MathF.Min(1, maxSpeedForRagdoll / MathF.Max(velocity.Length(), 0.001f)));
        questManager.GetActionReceiver().PlayerGetOutVehicleQuestAction(position);
    }

    /// <summary>Gives the vehicle back to its owner. Returns the place where it stood.</summary>
    private Vector3 StopAndRemoveCar()
    {
        // The order matters: position and seats are read from the vehicle while it is held,
        // PutAway then yields its status, and the owner gets that status only after this actor has
        // stopped.
        var position = vehiclePresenterInstance!.GetPosition();
        StandComplete();
        var status = PutAway();
        Stop();
        OwnerOf(status).AddVehicleControl(status);
        return position;
    }

    private void StandComplete()
    {
        passage = default;
        // Closes all seats, since a leap that was blocked can have opened both doors.
        foreach (var seat in Seats) seat.Close(withAnimation: true);
        PutDownBody();
    }
}
