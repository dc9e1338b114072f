/*
 * Input events only store the latest steering values, which GetShift turns into an offset, while
 * Bank takes its tilt from the target's own roll. Both ease on from what their last call left.
 * Init must run before OnActivate, which needs the input manager.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The camera behind a player who hangs from a parachute. When he steers, it moves a little to the same side, and tilts half as far as he does.
/// </summary>
public sealed class ParachuteCameraBehaviour : FreeFallCameraBehaviour
{
    /// <summary>
    /// Divided by 60 this gives a share of 0.05, three times the 1/60 in GetShift, so the tilt
    /// catches up sooner than the shift.
    /// </summary>
    private const float BankSpeed = 3;

    private IInputManager inputManager = null!;
    private Vector2 actorMoveInput;
    private Vector3 oldOffset;
    private float bank;

    public override string GetName() => CameraBehaviourNames.ParachuteCameraName;

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        inputManager = references.InputManager;
    }

    /// <summary>
    /// Clears what the last activation left before the handlers can write, because a stored input
    /// holds until the next event replaces it.
    /// </summary>
    public override void OnActivate(Transform target)
    {
        base.OnActivate(target);
        (actorMoveInput, oldOffset, bank) = (default, default, 0);
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, UpdateXInput, false);
        inputManager.SubscribeToInputEvent(InputType.Vertical, UpdateYInput, false);
    }

    public override void OnDeactivate()
    {
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, UpdateXInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Vertical, UpdateYInput);
    }

    private protected override Vector3 GetShift(float deltaTime)
    {
        var shift = CurrentConfig.CameraOffsetBounds * new Vector3(actorMoveInput, 0);
        return oldOffset = Maths.Lerp(oldOffset, shift, Maths.PerFrame(1 / 60f, deltaTime));
    }

    private protected override Quaternion Bank(Quaternion rotation, float deltaTime)
    {
        // LerpAngle goes the short way round: a roll of 350 degrees gives 355, a slight tilt,
        // where a plain Lerp would give 175.
        var roll = Maths.LerpAngle(Maths.ToEuler(TargetTransform.Rotation).Z, 0, 0.5f);
        bank = Maths.LerpAngle(bank, roll, Maths.PerFrame(BankSpeed / 60, deltaTime));
        return CameraUtils.WithRoll(rotation, bank);
    }

    private protected override float GetTurnSpeed() => RotationSpeed;

    private void UpdateXInput(float value) => actorMoveInput.X = value;
    /// <summary>
    /// The sign is flipped, so an input of 1 shifts towards negative Y.
    /// </summary>
    private void UpdateYInput(float value) => actorMoveInput.Y = -value;
}
