/*
 * Turns taps and the camera's focus into corrections of the look input. ClickedOnScreen stores the
 * tapped character and point, and GetCorrectedInput turns towards that point for half a second.
 * ProcessCameraFocus records the direction to the character in focus, and GetCorrectedInput adds
 * its change as horizontal input. A zero vector means that a direction is not recorded yet.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Helps players on a touch screen to aim at characters. A tap turns the view to the character that was tapped. A character under the crosshair slows
/// the view down, and takes it along when it walks.
/// </summary>
internal sealed class AimAssistController(ICameraManager cameraManager, INPCManager npcManager, IPedestrianManager pedestrianManager, CameraView gameCamera)
    : IAimAssistManager
{
    private const float MaxAngleDiffForAssist = 2;
    private const float LookToTapPointPeriod = 0.5f;
    private const float LockedInputShare = 0.4f;
    private const float TurningInput = 0.1f;

    private bool isTargetLocked;
    private int lockTargetID;
    private Vector3 dirToLockTarget;
    private Vector3 lastDirToLockTarget;
    private int tapTargetID = -1;
    private Vector3 tapPoint;
    private float tapTime;

    public void ClickedOnScreen(Vector3 screenPoint)
    {
        // A running turn is not interrupted. Further taps are ignored until GetCorrectedInput
        // clears the target after its half second.
        if (tapTargetID != -1) return;
        var tapped = cameraManager.CastCameraRayByScreenPoint(screenPoint);
        if (tapped.HittedId == -1 || !npcManager.IsContainsParentId(tapped.HittedId) && !pedestrianManager.IsContainsParentId(tapped.HittedId)) return;
        (tapTargetID, tapPoint, tapTime) = (tapped.HittedId, tapped.RayHit.Point, Time.Now);
    }

    /// <summary>Call it once in each physics step, after the focus was found.</summary>
    public void ProcessCameraFocus()
    {
        var focus = cameraManager.GetCameraFocus(-1);
        var id = focus.HittedId;
        if (id == -1 || Time.SinceSceneLoad - focus.Time > Time.Delta || !IsEligible(id))
        {
            BreakLocking();
            return;
        }
        var direction = Maths.Normalise(focus.ObjectCollider!.Transform.Position - gameCamera.Transform.Position);
        if (id != lockTargetID) BreakLocking();
        else if (dirToLockTarget != Vector3.Zero) lastDirToLockTarget = direction;
        lockTargetID = id;
        // The first step on a target only sets the starting direction; drift can be measured from
        // the second step on.
        if (dirToLockTarget == Vector3.Zero) (dirToLockTarget, lastDirToLockTarget) = (direction, Vector3.Zero);
        isTargetLocked = true;
    }

    /// <summary>The look input with the help added.</summary>
    /// <param name="needUseRawInput">Whether the result is an exact speed, which the mode's curves must not change.</param>
    public Vector2 GetCorrectedInput(Vector2 input, float deltaTime, out bool needUseRawInput)
    {
        needUseRawInput = false;
        // Converts degrees to look input: with a multiplier of 2 and 0.02 s, one degree becomes
        // 0.01745 / 0.04, about 0.44.
        var toInput = Maths.ToRadians / (cameraManager.GetSpeedMultiplier() * deltaTime);
        var camera = gameCamera.Transform;
        if (Time.Now - tapTime > LookToTapPointPeriod) tapTargetID = -1;
        else if (tapTargetID != -1)
        {
            needUseRawInput = true;
            // The share is taken of the angle still left, not of the whole turn: at 0.25 s the
            // view goes about halfway from where it points now.
            var look = Maths.Lerp(camera.Forward, Maths.Normalise(tapPoint - camera.Position), (Time.Now - tapTime) / LookToTapPointPeriod);
            input = new(AngleAbout(camera.Up, look, camera.Forward) * toInput, -AngleAbout(camera.Right, look, camera.Forward) * toInput);
        }
        if (!isTargetLocked) return input;

        input.X *= LockedInputShare;
        if (lastDirToLockTarget == Vector3.Zero) return input;
        var drift = Maths.SignedAngle(dirToLockTarget, lastDirToLockTarget, -camera.Up);
        if (drift == 0 || MathF.Abs(drift) > MaxAngleDiffForAssist) return input;
        // Compared after the slowdown, so a raw input above 0.25 counts as turning. Clearing the
        // direction makes the next step start afresh, and the drift up to then is not added later.
        if (MathF.Abs(input.X) > TurningInput)
        {
            dirToLockTarget = Vector3.Zero;
            return input;
        }
        // Uses the drift up, so that several frames within one physics step don't add it twice.
        dirToLockTarget = lastDirToLockTarget;
        needUseRawInput = true;
        input.X += drift * toInput;
        return input;
    }

    public void BreakLocking() => (isTargetLocked, lockTargetID, dirToLockTarget, lastDirToLockTarget) = (false, -1, Vector3.Zero, Vector3.Zero);

    /// <summary>
    /// While a tap turns the view, other pedestrians can't lock it on the way; characters of
    /// npcManager still can.
    /// </summary>
    private bool IsEligible(int id) =>
        npcManager.IsContainsParentId(id) || pedestrianManager.IsContainsParentId(id) && (tapTargetID == -1 || tapTargetID == id);

    /// <summary>
    /// Removes the part along the axis from both directions, so that sideways and upward angles are
    /// measured separately.
    /// </summary>
    private static float AngleAbout(Vector3 axis, Vector3 from, Vector3 to) =>
        Maths.SignedAngle(from - axis * Vector3.Dot(from, axis), to - axis * Vector3.Dot(to, axis), axis);
}
