namespace Ostrel.Zelkor.Mission;

/// <summary>The number of a seat. Its door and the person who sits there have the same one.</summary>
public enum SitPosition { Driver = 0, FirstPassenger = 1 }

/// <summary>A seat with its door. The door only moves while <see cref="AnimationProcess"/> is called in each physics step.</summary>
public sealed class VehicleSit : VehiclePart
{
    /// <summary>The numbers are stored in the vehicle's record.</summary>
    public enum DoorState { OPEN = 0, CLOSE = 1, OPENPROCESS = 2, CLOSEPROCESS = 3 }

    internal Transform? doorJoint;
    internal Transform openPosition = null!, sitPosition = null!;
    internal Transform? damageCheckSitPosition, handle;
    internal float damageCheckCylinderRadius, damageCheckCylinderHeight;
    internal float maxOpenAngle = 75, speedOpen = 3;
    internal Curve animationEasing = Curve.Linear((0, 0), (1, 1));

    /// <summary>Called with true when the door opens, and with false when it has fallen shut.</summary>
    internal Action<VehicleSit, bool>? swings;
    internal SitPosition sitPositionEnum = SitPosition.Driver;
    internal HumanoidIKFollowTargets humanoidIKFollowTargets = new();

    private DoorState currentState = DoorState.CLOSE;
    private float currentAnimationProgress;

    /// <summary>The parts that hands and feet hold on to.</summary>
    public HumanoidIKFollowTargets HumanoidIKFollowTargets => humanoidIKFollowTargets;

    private bool HasDoor => speedOpen > 0;

    /// <summary>Whether the door is fully open. A seat without a door is always open.</summary>
    public bool IsOpen() => GetCurrentDoorState() == DoorState.OPEN;

    public void Open(bool withAnimation)
    {
        if (!withAnimation) currentState = DoorState.OPEN;
        else if (currentState is DoorState.CLOSE or DoorState.CLOSEPROCESS)
        {
            currentState = DoorState.OPENPROCESS;
            if (HasDoor) swings?.Invoke(this, true);
        }
    }

    public void Close(bool withAnimation)
    {
        if (!withAnimation) currentState = DoorState.CLOSE;
        else if (currentState is DoorState.OPEN or DoorState.OPENPROCESS) currentState = DoorState.CLOSEPROCESS;
    }

    public DoorState GetCurrentDoorState() => HasDoor ? currentState : DoorState.OPEN;

    /// <summary>Sets the state that the door had before, without moving it yet.</summary>
    public void SetCurrentDoorState(DoorState state) => currentState = state;

    /// <inheritdoc cref="SetCurrentDoorState"/>
    public void SetCurrentAnimationProgress(float progress) => currentAnimationProgress = progress;

    /// <summary>0 is shut, 1 fully open.</summary>
    public float GetCurrentAnimationProgress() => currentAnimationProgress;

    /// <summary>Where somebody stands who uses the door.</summary>
    public Transform GetOpenPosition() => openPosition;

    public Transform GetSitPosition() => sitPosition;

    /// <summary>Where a hand takes hold of the door from outside.</summary>
    public Transform? GetHandle() => handle;

    /// <summary>The cylinder in which a shot hits the person on this seat.</summary>
    public Transform? GetDamageCheckSitPosition() => damageCheckSitPosition;

    public float GetDamageCheckCylinderRadius() => damageCheckCylinderRadius;
    public float GetDamageCheckCylinderHeight() => damageCheckCylinderHeight;
    public SitPosition GetSitPositionEnum() => sitPositionEnum;

    /// <summary>Switches that cylinder. It is on while somebody other than the player sits here.</summary>
    public void ToggleDamageCollider(bool value)
    {
        if (damageCheckSitPosition is { Object: var check } && check.IsActiveInHierarchy != value) check.IsActive = value;
    }

    public void AnimationProcess(float deltaTime)
    {
        switch (currentState)
        {
            case DoorState.OPEN:
                currentAnimationProgress = 1;
                break;
            case DoorState.CLOSE:
                currentAnimationProgress = 0;
                break;
            case DoorState.OPENPROCESS:
                currentAnimationProgress += speedOpen * deltaTime;
                if (currentAnimationProgress > 1) currentState = DoorState.OPEN;
                break;
            case DoorState.CLOSEPROCESS:
                currentAnimationProgress -= speedOpen * deltaTime;
                if (currentAnimationProgress >= 0) break;
                currentState = DoorState.CLOSE;
                if (HasDoor) swings?.Invoke(this, false);
                break;
        }
        RotateDoor();
    }

    public void RotateDoor()
    {
        if (doorJoint is null) return;
        var turn = Maths.Euler(0, animationEasing[currentAnimationProgress] * maxOpenAngle, 0);
        if (doorJoint.LocalRotation != turn) doorJoint.LocalRotation = turn;
    }
}
