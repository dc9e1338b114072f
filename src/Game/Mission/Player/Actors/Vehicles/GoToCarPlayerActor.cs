/*
 * Runs the approach to a vehicle as a state machine that moves at most one state per physics step.
 * Play takes the vehicle from its manager and prepares the body; then ProcessFixedUpdate drives
 * the states, while ProcessUpdate glides the body along the current passage once walking has
 * ended. The usual path is obstacle check, chase, door, sitting, control, with shortcuts for open
 * doors, tilted cars and teleporting. It ends either in Control, which hands status and presenter
 * to the car or helicopter actor, or in a return to the manager with the default or ragdoll actor
 * taking over. Stop clears the shared state.
 */
using static Ostrel.Zelkor.Mission.CheckObstaclesResult;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Takes the player from the ground beside a vehicle into the driver's seat: he walks to a door, opens it, throws out the driver, and gets in. If he
/// presses another key, he stays outside, and the vehicle goes back to its manager.
/// </summary>
public sealed partial class GoToCarPlayerActor : VehiclePlayerActor, IGoToCarPlayerActor
{
    /// <summary>
    /// Inactive is zero and has no case in HandleStateMachine, so a stopped actor does nothing
    /// there.
    /// </summary>
    private enum GoToCarActorState { Inactive = 0, Chase = 2, OpenDoor = 3, Sit = 4, Control = 5, TeleportInside = 7, CheckEnterObstacles = 8, PutUp = 9 }

    /// <summary>
    /// The dot threshold is a cosine: 0.7 is a lean of about 46 degrees. StepBack is in world
    /// units.
    /// </summary>
    private const float TeleportDotThreshold = 0.7f, InteractInputSensitivity = 10, StepBack = 0.1f;

    /// <summary>The player's hand at the door.</summary>
    private const float
        TakesHandle = 0.22f, // the share of the opening at which it takes the handle
        LetsGoOfHandle = 0.6f, // and the share at which it lets go
        ToFingers = 0.1f; // metres from the wrist to the fingers

    /// <summary>The least cosine at which a car counts as standing on its wheels.</summary>
    private const float StandsFirmly = 0.97f;

    /// <summary>
    /// Play subscribes to these and Stop unsubscribes from the same array, so the two stay in
    /// balance when an input is added here.
    /// </summary>
    private static readonly InputType[] interactInputs = [InputType.HorizontalMove, InputType.VerticalMove, InputType.Shoot, InputType.Fire2, InputType.Sprint];

    internal Template complexCarPresenterPrefab = null!, complexHelicopterPresenterPrefab = null!;

    /// <summary>The presenter for somebody who sits in a vehicle.</summary>
    internal Template npcPresenterPrefab = null!;

    /// <summary>The surface of the player's shoes.</summary>
    internal Surface playerPhysicMaterial = null!;

    /// <summary>The share of each movement that is done in a second.</summary>
    internal float sitProgressSpeed = 2, openDoorProgressSpeed = 1;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private ICarPlayerActor carPlayerActor = null!;
    [Inject] private IHelicopterPlayerActor helicopterPlayerActor = null!;

    /// <summary>
    /// Set in Take once a presenter is shown. StopAndReturnVehicle gives the status back to this
    /// manager.
    /// </summary>
    private IVehicleManager lastVehicleManager = null!;
    /// <summary>
    /// Null for a helicopter, so calls on it are conditional.
    /// </summary>
    private GoToCarDecorator? parking;
    /// <summary>
    /// Null unless the car had people in it when it was taken. It stays set after they have left;
    /// the car's NpcStatus tells whether anybody is still inside.
    /// </summary>
    private GoToCarWithNpcDecorator? crew;
    private GoToCarActorState currentState;
    private SeatPassage passage;
    /// <summary>
    /// The door's progress starts below zero, while the player steps up to it, and the opening
    /// itself runs from 0 to 1. Sitting runs from 0 to 1.
    /// </summary>
    private float openDoorProgress, sitProgress, beganWalking;
    /// <summary>
    /// The strongest input since Play began. It is not cleared when the key is released, so a short
    /// press during an animation still counts at the next check.
    /// </summary>
    private int interactInput, weaponLayerWeightIndex;
    /// <summary>
    /// True from PrepareBody until StopWalking. It decides whether the passage may move the body
    /// and whether the rotor is heard.
    /// </summary>
    private bool isCameraSetup, isOnTheGround;

    private VehicleSit[] Seats => vehiclePresenterInstance!.GetSeats();
    private VehicleSit Door => Seats[currentOpenDoor];
    private Transform VehicleRoot => vehiclePresenterInstance!.GetRootGameObject().Transform;
    private Animator Animator => playerPresenter!.GetAnimator();

    public override void PostResolved()
    {
        base.PostResolved();
        vehicleExitObstacleChecker.SetLayerMask(enterObstacleLayers);
        walk = new() { Obstacles = collisionLayerMask, TurnSpeed = AdditionalPlayerRotateSpeed, StopDistance = stopChasegDistance };
    }

    public override void Play() => throw new NotSupportedException("The player can only go to a given vehicle.");

    /// <summary>
    /// Ignored while an approach is already running. If the vehicle cannot be taken, the default
    /// actor gets the player back.
    /// </summary>
    public void Play(int vehicleId)
    {
        if (!isStopped) return;
        if (!Take(vehicleId))
        {
            defaultActor.Play();
            return;
        }
        Begin();
        PrepareBody();
        foreach (var input in interactInputs) inputManager.SubscribeToInputEvent(input, InteractInput, false);
        defaultUIController.ChangeInteractButtonType(InteractButtonType.Car);
        defaultUIController.ToggleInteractButton(true);
        vehicleExitObstacleChecker.SetVehicleParams(vehiclePresenterInstance!, vehicleInfo!.VehicleDimensions);
        (currentState, isCameraSetup, interactInput, openDoorProgress, sitProgress, beganWalking) = (GoToCarActorState.CheckEnterObstacles,
            false, 0, 0, 0, Time.Now);
        // Despite its name, this call puts the people on the ground beside their doors. With the
        // crew gone, the later states skip the ejection.
        if (vehicleInfo.TeleportInVehicle) crew?.TeleportInside();
    }

    public void SitDownIn(int vehicleId)
    {
        Play(vehicleId);
        // Play may have failed and started the default actor instead; there is then no vehicle to
        // sit in.
        if (isStopped) return;
        StopWalking();
        CarryBody();
        currentState = GoToCarActorState.TeleportInside;
    }

    public override void ProcessUpdate()
    {
        base.ProcessUpdate();
        if (!isOnTheGround) passage.Advance(Body, Time.Delta);
    }

    public override void ProcessFixedUpdate()
    {
        if (vehiclePresenterInstance?.GetVehicleParent() is HelicopterVehicleParent helicopter)
        {
            helicopter.FixedUpdateProcess();
            // Only while he walks: Chase stops the engine sound and clears its id, and another
            // call here would start a new one.
            if (isOnTheGround) SoundRotor(helicopter);
        }
        HandleStateMachine();
        // The state step above may have handed over or returned the vehicle, so the check comes
        // after it.
        if (!isStopped) parking?.ProcessFixedUpdate();
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex != 0 || currentState != GoToCarActorState.OpenDoor || Door.GetHandle() is not { } handle) return;
        // The weight rises, holds and falls with the opening: 0 at progress 0, 0.5 at 0.11, at
        // least 1 from 0.22 to 0.38, 0.5 at 0.49 and 0 at 0.6. Before the opening starts the
        // progress is negative, so the hand does not reach.
        var weight = MathF.Min(openDoorProgress, LetsGoOfHandle - openDoorProgress) / TakesHandle;
        // The player stands behind the door, so he uses the hand on the side of its hinge.
        if (weight > 0) Animator.Reach(currentOpenDoor == 0 ? Limb.LeftHand : Limb.RightHand, handle.Position - Body.Forward * ToFingers, weight);
    }

    public VehicleInfo? Vehicle => vehicleInfo;
    public bool IsWalking => currentState is GoToCarActorState.CheckEnterObstacles or GoToCarActorState.Chase;
    public override bool IsPlayerVehicleDrive() => currentState == GoToCarActorState.Control;
    public override bool IsOnGround() => true;

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) =>
        ShowHit(damageType, hitPos, hitDir, onlyBullets: true);

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        // Gives the vehicle back first, which also starts the default actor that then does the
        // teleport.
        LeaveVehicle();
        return defaultActor.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public override void OnQuestRestart() => LeaveVehicle();

    /// <summary>Breaks off. The player stands beside the vehicle.</summary>
    public override void LeaveVehicle()
    {
        if (isStopped) return;
        StopAndReturnVehicle();
        defaultActor.Play();
    }

    public override void PlayerDie()
    {
        if (isStopped) return;
        StopAndReturnVehicle();
        ragdollPlayerActor.Play();
    }

    /// <summary>Until the player sits in the vehicle, hits on it are not hits on him. A hit destroys it if it leaves no more health than it took.</summary>
    public override void Hit(HitParams hitParams)
    {
        if (!IsLastHit(hitParams, hitParams.Damage)) return;
        // The player and the crew are placed by the vehicle's root and doors, so both are moved
        // out before the wreck is left.
        ResetPlayerState();
        crew?.TeleportInside(isCrime: false);
        parking?.Release();
        LeaveWreck();
    }

    // ---- who asks for the crew ----

    public override bool GetChildrensIds(int id, out List<int>? ids)
    {
        // Once the crew has been thrown out the list is empty but not null, so the result is still
        // true until Stop.
        ids = IsContainsParentId(id) ? crew?.GetIds() : null;
        return ids is not null;
    }

    public override bool IsContainsChildId(int id) => !isStopped && crew?.Contains(id) == true;

    public override void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        // An effect aimed at some other id than the vehicle's goes to the crew, which applies it
        // only to the person with that id.
        if (HasVehicle && stuff.TargetID != vehicleStatus.VehicleID) crew?.UpdateFreezeDecorator(stuff, StatusHelpers);
        else base.UpdateStatusEffect(stuff);
    }

    protected override void OnCheck()
    {
        Require(complexCarPresenterPrefab is not null && complexHelicopterPresenterPrefab is not null);
        Require(npcPresenterPrefab is not null && playerPhysicMaterial is not null);
    }

    protected override void Stop()
    {
        // Comes first because it still needs the walk and the player's animator, before the base
        // class stops.
        StopWalking();
        foreach (var input in interactInputs) inputManager.UnsubscribeFromInputEvent(input, InteractInput);
        defaultUIController.ToggleInteractButton(false);
        vehicleExitObstacleChecker.ResetVehicleParams();
        (currentState, parking, crew, passage, isOnTheGround) = (GoToCarActorState.Inactive, null, null, default, false);
        base.Stop();
    }

    /// <summary>Takes the vehicle from its manager. If the player cannot get in, returns false and changes nothing.</summary>
    private bool Take(int vehicleId)
    {
        if (Array.Find(vehicleManagers, owner => owner.IsContainsParentId(vehicleId)) is not { } owner
            || owner.RemoveVehicleControl(vehicleId) is not { } status) return false;
        // A tank, a mech or a helicopter with people in it gives null here, and the status then
        // goes straight back to its owner.
        var presenter = status switch
        {
            TankStatus or MechStatus => null,
            CarStatus => Show<IComplexCarPresenter>(status, complexCarPresenterPrefab),
            HelicopterStatus { NpcStatus: null } => (IPhysicsVehiclePresenter)Show<IComplexHelicopterPresenter>(status, complexHelicopterPresenterPrefab),
            _ => null,
        };
        if (presenter is null)
        {
            owner.AddVehicleControl(status);
            return false;
        }
        lastVehicleManager = owner;
        Hold(status, presenter);
        // A helicopter is finished here, with neither parking nor crew.
        if (status is not CarStatus car || presenter is not ICarPresenter shown) return true;
        shown.GetCarVehicle().SetupVehicle(presenter.GetRigidBody());
        car.CarSoundController?.SetTarget(VehicleRoot);
        presenter.SetEnableBeaconLight(car.BeaconLightEnable);
        car.SoundSiren();
        parking = new(shown.GetCarVehicle(), presenter.GetRigidBody(), vehicleInfo!.Prototype != VehiclePrototype.Car);
        if (car.NpcStatus is null) return true;
        crew = context.InjectDependenciesTo<GoToCarWithNpcDecorator>();
        crew.Play(car, shown, npcPresenterPrefab);
        return true;
    }

    private void PrepareBody()
    {
        var presenter = (ComplexPlayerPresenter)TakeBody(vehicleInfo!.GotoVehiclePlayerAnimator!);
        presenter.GetMainCollider().Surface = playerPhysicMaterial;
        weaponLayerWeightIndex = Animator.FindLayer(VehicleUtils.PlayerWeaponLayerName);
        // The weapon layer stays off while he walks. OpenDoor turns it on for the hand movement
        // and Sit turns it off again.
        Animator.SetWeight(weaponLayerWeightIndex, 0);
        walk.Begin(presenter, playerManager.GetGroundedLayerMask());
        isOnTheGround = true;
    }

    private void HandleStateMachine()
    {
        switch (currentState)
        {
            case GoToCarActorState.CheckEnterObstacles:
                CheckEnterObstacles();
                break;
            case GoToCarActorState.Chase:
                Chase();
                break;
            case GoToCarActorState.PutUp:
                PutUp();
                break;
            case GoToCarActorState.OpenDoor:
                OpenDoor();
                break;
            case GoToCarActorState.Sit:
                Sit();
                break;
            case GoToCarActorState.TeleportInside:
                // Skips the door and sitting animations. Control follows in the next step and
                // moves him on to the driver's seat.
                crew?.TeleportInside();
                SetupCamera();
                Body.Place(Door.GetSitPosition().Position, Door.GetSitPosition().Rotation);
                currentState = GoToCarActorState.Control;
                break;
            case GoToCarActorState.Control:
                Control();
                break;
        }
    }

    private void Chase()
    {
        if (interactInput > 0)
        {
            LeaveVehicle();
            return;
        }
        if (IsSaddled)
        {
            GoToSaddle();
            return;
        }
        var upright = Vector3.Dot(VehicleRoot.Up, Body.Up);
        SelectOpenPosition(out var obstacles);
        // The pattern groups both obstacle results before the upright test. An obstructed car that
        // leans by more than about 14 degrees is not given up, as its doors may come free when it
        // rolls back.
        if (obstacles is ExistNoBody or NoSitPosition && upright >= StandsFirmly)
        {
            LeaveVehicle();
            return;
        }
        // If the car lies on its side, the player waits at the door until it has rolled back on to its wheels.
        if (!MoveToDoor() || parking?.Chase(upright) == true) return;

        // Walking must end before the engine is silenced, or the rotor sound would be started
        // again in the next step.
        StopWalking();
        CarryBody();
        StopEngine();
        if (upright < TeleportDotThreshold)
        {
            currentState = GoToCarActorState.TeleportInside;
            return;
        }
        if (isOppositeDoor || Door.IsOpen())
        {
            if (!isOppositeDoor) passage = new(Body, vehiclePresenterInstance!, Door.GetOpenPosition(), TurnToDoorTime);
            currentState = GoToCarActorState.Sit;
            return;
        }
        // The player stops where the door has room to swing.
        var steps = MathF.Max(TurnToDoorTime, Vector3.Distance(Body.Position, Door.GetOpenPosition().Position) / StepSpeed);
        passage = new(Body, vehiclePresenterInstance!, Door.GetOpenPosition(), steps, SeatPassage.ClearOfDoor);
        Animator.Set(VehicleUtils.PlayerForwardHash, SlowestPace);
        // Sets the delay so that progress reaches 0 just as the passage ends: 0.5 seconds at speed
        // 2 gives -1, which takes 0.5 seconds to climb to 0.
        openDoorProgress = -steps * openDoorProgressSpeed;
        currentState = GoToCarActorState.OpenDoor;
    }

    private void OpenDoor()
    {
        if (openDoorProgress < 1 && !vehicleInfo!.TeleportInVehicle)
        {
            var before = openDoorProgress;
            openDoorProgress += Time.Delta * openDoorProgressSpeed;
            // Compares the values before and after the step, so this runs once, in the step that
            // crosses zero, for example from -0.01 to 0.01.
            if (before < 0 && openDoorProgress >= 0)
            {
                Animator.Set(VehicleUtils.PlayerForwardHash, 0f);
                Animator.Set(VehicleUtils.PlayerSitMirrorHash, currentOpenDoor != 0);
                Animator.Fire(VehicleUtils.PlayerItemUseHash);
                Animator.SetWeight(weaponLayerWeightIndex, 1);
            }
            if (before < TakesHandle && openDoorProgress >= TakesHandle) Door.Open(withAnimation: true);
        }
        else if (interactInput > 0) LeaveVehicle();
        else
        {
            // With a driver inside, the player first moves beside the seat to pull him out.
            if (vehicleStatus!.NpcStatus is not null)
                passage = new(Body, vehiclePresenterInstance!, Door.GetOpenPosition(), TurnToDoorTime, SeatPassage.BesideSeat);
            currentState = GoToCarActorState.Sit;
        }
    }

    private void Sit()
    {
        SetupCamera();
        // Repeats in each step until the ejection clears NpcStatus; only then does sitting begin.
        // People in a frozen vehicle are put out at once, without the animation.
        if (vehicleStatus!.NpcStatus is not null && crew is not null)
        {
            Animator.SetWeight(weaponLayerWeightIndex, 0);
            if (vehicleStatus.FreezeAmount > 0) crew.TeleportInside();
            else crew.EjectNpc(currentOpenDoor, Animator);
            return;
        }
        if (sitProgress == 0)
        {
            // The last chance to break off. Once sitProgress is above zero, input is no longer
            // read.
            if (interactInput > 0)
            {
                LeaveVehicle();
                return;
            }
            Animator.SetWeight(weaponLayerWeightIndex, 0);
            Animator.Set(VehicleUtils.PlayerSitMirrorHash, IsSaddled || isOppositeDoor ? VehicleRoot.ToLocal(Body.Position).X > 0 : currentOpenDoor != 0);
            Animator.Set(VehicleUtils.PlayerSitHash, true);
            // Lasts as long as sitProgress needs to reach 1: 0.5 seconds at speed 2.
            passage = new(Body, vehiclePresenterInstance!, Seats[0].GetSitPosition(), 1 / sitProgressSpeed);
        }
        sitProgress += Time.Delta * sitProgressSpeed;
        if (sitProgress >= 1 || vehicleInfo!.TeleportInVehicle) currentState = GoToCarActorState.Control;
    }

    /// <summary>The player takes the driver's seat, whichever door he used.</summary>
    private void Control()
    {
        // Has no effect if the crew has already left.
        crew?.TeleportInside();
        foreach (var seat in Seats) seat.Close(withAnimation: true);
        Seats[0].ToggleDamageCollider(true);
        Body.Place(Seats[0].GetSitPosition().Position, Seats[0].GetSitPosition().Rotation);
        StopEngine();
        parking?.Release();
        // Status and presenter are taken out before Stop, and Stop runs before the next actor's
        // Play, so the inputs are released before the vehicle has a new driver.
        var (status, presenter) = LetGo();
        Stop();
        switch (status)
        {
            case HelicopterStatus helicopter:
                helicopterPlayerActor.Play(helicopter, (IComplexHelicopterPresenter)presenter);
                break;
            case CarStatus car:
                carPlayerActor.Play(car, (IComplexCarPresenter)presenter);
                break;
        }
    }

    private void SetupCamera()
    {
        if (isCameraSetup) return;
        isCameraSetup = true;
        var hasGun = vehicleStatus is HelicopterStatus;
        cameraManager.SetMode(hasGun ? CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName : CameraBehaviourNames.ThirdPersonCarCameraName,
            vehicleInfo!.GetName());
        // The centre lies at half the height: a vehicle 1.5 high gets an offset of 0.75.
        if (!hasGun) cameraManager.SetFollowTargetBounds(Vector3.UnitY * (vehicleInfo.VehicleDimensions.Y / 2), vehicleInfo.VehicleDimensions);
        cameraManager.SetFollowTarget(VehicleRoot, true);
    }

    private void SoundRotor(HelicopterVehicleParent helicopter)
    {
        if (vehicleStatus!.EngineSoundID == VehicleStatus.NoSound)
            vehicleStatus.EngineSoundID = HelicopterUtils.PlayBladeSound(soundManager, ((HelicopterInfo)vehicleInfo!).BladeSound, VehicleRoot);
        else HelicopterUtils.SoundProcess(soundManager, vehicleStatus.EngineSoundID, helicopter.EngineForce);
    }

    private void StopEngine()
    {
        soundManager.Stop(vehicleStatus!.EngineSoundID);
        vehicleStatus.EngineSoundID = VehicleStatus.NoSound;
    }

    private void StopWalking()
    {
        // Several paths call this, Stop among them, so a second call must not end the walk twice.
        if (!isOnTheGround) return;
        isOnTheGround = false;
        walk.End();
        Animator.Set(VehicleUtils.PlayerForwardHash, 0f);
        Animator.Set(VehicleUtils.PlayerSideHash, 0f);
    }

    /// <summary>Puts the player back on his feet, a little away from the vehicle.</summary>
    private void ResetPlayerState()
    {
        StopWalking();
        PutDownBody();
        // The height is dropped before normalising, so he moves level. An offset of (3, 1, 4)
        // becomes (0.6, 0, 0.8) and moves him by (0.06, 0, 0.08).
        Body.Position += Maths.Normalise((Body.Position - VehicleRoot.Position) with { Y = 0 }) * StepBack;
    }

    private void StopAndReturnVehicle()
    {
        ResetPlayerState();
        crew?.ReturnToOwner();
        // People still in the record mean the car goes back occupied, so its doors are closed.
        if (vehicleStatus!.NpcStatus is not null)
            foreach (var seat in Seats) seat.Close(withAnimation: true);
        StopEngine();
        parking?.Release();
        var status = PutAway();
        Stop();
        // Comes last, when this actor has let go of the vehicle and cleared its state.
        lastVehicleManager.AddVehicleControl(status);
    }

    /// <summary>
    /// The cast drops the fraction, so a slight touch is ignored: 0.05 gives 0, while -0.35 gives
    /// 3. A later, weaker value never lowers the result.
    /// </summary>
    private void InteractInput(float value) => interactInput = Math.Max(interactInput, (int)MathF.Abs(value * InteractInputSensitivity));
}
