namespace Ostrel.Zelkor.Mission;

/// <summary>One way of moving the camera. The camera manager runs one mode at a time, and asks it for every next posture.</summary>
public interface ICameraBehaviour
{
    /// <summary>The view glides to this mode's posture within this time, in seconds. A mode with a usual place returns to it.</summary>
    void StartInterpolation(float interpolationDuration) { }

    /// <summary>The posture to show after <paramref name="deltaTime"/> seconds.</summary>
    /// <param name="input">Positive x turns the view to the left, positive y down. The player's sensitivity has been applied already.</param>
    /// <param name="useRawInput">Whether the input is an exact speed in radians per second, divided by the speed multiplier.</param>
    CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput);

    /// <summary>The name in <see cref="CameraBehaviourNames"/>.</summary>
    string GetName();

    /// <summary>The configuration in force; empty for modes without any.</summary>
    string GetCurrentConfig();

    void Init(CameraBehaviourReferences references);
    void OnActivate(Transform target);
    void OnDeactivate() { }
    void SetNewTarget(Transform target);
    void SetTargetBounds(Vector3 center, Vector3 bounds) { }

    /// <param name="onActivate">Whether the mode starts with this configuration. It then applies at once, and not gradually.</param>
    void SetConfig(string configName, bool onActivate);

    float GetSpeedMultiplier();
    bool IsNeedAimAssist() => false;
    bool IsModeForPlayer() => true;

    /// <summary>Whether the camera moves on while the game is paused.</summary>
    bool IgnoresPause() => false;
    UpdateLoop GetLoop() => UpdateLoop.PerFrame;
    Vector3 GetTargetCenter() => Vector3.Zero;
    Vector3 GetTargetBounds() => Vector3.Zero;

    /// <summary>True if the bounds must be handed over again after coming back to this mode.</summary>
    bool NeedResetTargetBounds() => false;

    /// <summary>The field of view in degrees, from the lower to the upper edge of the picture.</summary>
    float GetFieldOfView(Transform target, float usual) => usual;

    /// <summary>Puts the camera at its resting place behind the target, as after a teleport.</summary>
    void ResetCameraToDefaultPosition() { }

    /// <summary>Turns the view down to the place towards which the player falls. Call it every frame.</summary>
    void LookDownTo(Vector3 place) { }

    /// <summary>Keeps the view where the player has turned it, because he shoots there. Call it every frame.</summary>
    void StayOnTarget() { }
}

/// <summary>A mode whose field of view follows the speed of its target.</summary>
public interface IFOVControlled
{
    CameraFovControllerSettings GetCameraFovControllerSettings();
}

/// <summary>When a mode is moved.</summary>
public enum UpdateLoop
{
    PerFrame = 0,
    PerPhysicsStep = 1,
}

/// <summary>What every mode receives once.</summary>
public readonly record struct CameraBehaviourReferences(ICameraManager CameraManager, ICameraDummy CameraDummy, IInputManager InputManager)
{
    internal FightView? Fight { get; init; }
    internal LayerMask Posts { get; init; }
    internal QueryFilter Walls { get; init; }
}

/// <summary>Where the camera stands and where it looks.</summary>
public sealed class CameraPosture(Vector3 position, Quaternion rotation)
{
    public Vector3 position = position;
    public Quaternion rotation = rotation;

    public CameraPosture(CameraPosture other) : this(other.position, other.rotation) { }

    public void Set(CameraPosture other) => Set(other.position, other.rotation);

    public void Set(Vector3 position, Quaternion rotation) => (this.position, this.rotation) = (position, rotation);

    public static CameraPosture Lerp(CameraPosture start, CameraPosture end, float positionLerpSpeed, float rotationLerpSpeed, float deltaTime) =>
        new(Maths.Lerp(start.position, end.position, positionLerpSpeed * deltaTime),
            Quaternion.Lerp(start.rotation, end.rotation, Math.Clamp(rotationLerpSpeed * deltaTime, 0, 1)));
}
