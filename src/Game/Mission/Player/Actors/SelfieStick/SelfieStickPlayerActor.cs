/*
 * Holds the player in place for selfies, from Play, which takes over body, keys and camera, to
 * Stop, which lets go of them. Each frame applies the mouse and counts down to the selfie camera
 * and its view, while the physics step applies the keys; both turn the body through Turn. The
 * selfie button starts the TakePicture routine, which pauses the game, saves the picture and
 * leaves the outcome in news for Stop to announce. The selfie stick key, a hit or a teleport hands
 * over to the default actor, and a hard knock makes the player fall limp.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player stands still, turns before the camera on his selfie stick and takes pictures. The game pauses for each picture.</summary>
public sealed class SelfieStickPlayerActor : SteeredPlayerActor, ISelfieStickPlayerActor, ITimeScaleChanger
{
    /// <summary>
    /// A contact whose normal has a height of 0.9 or more, so within about 26 degrees of straight
    /// up, counts as ground and not as a knock.
    /// </summary>
    private const float DotResultForIgnoreCollision = 0.9f, IconSize = 65;

    /// <summary>Real seconds that the game stands still for a picture.</summary>
    private const float ScreenTime = 0.75f;

    private static readonly ForceCheckParametrs forceCheckParametrs = new() { BigMassForceMultipler = 3, MinVelocityMagForBigMassMultipler = 2 };

    internal AnimatorController animatorController = null!;

    /// <summary>How fast the player turns, in degrees a second.</summary>
    internal float
        rotateSpeed, // by the keys
        lookSpeed; // by the mouse

    /// <summary>Seconds until the camera looks at the player.</summary>
    internal float activateDelay = 0.25f;

    internal float rotateSmoothFadeSpeed = 5;

    [Inject] private ISelfieStickUIController selfieStickUIController = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    private Walker walker = null!;
    private Routine? screening;
    /// <summary>
    /// Despite its name, rotateAngle holds the strength of the key input, which ProcessFixedUpdate
    /// multiplies by rotateSpeed.
    /// </summary>
    private float activateTimer, rotateAngle, lookInput;
    private bool activated;
    /// <summary>
    /// The key of the message about the latest picture. It stays null if none was taken or nothing
    /// is drawn.
    /// </summary>
    private string? news;

    private bool IsScreening => screening is { IsRunning: true };

    public override void Play()
    {
        Begin();
        commonGameUIController.CloseView();
        var presenter = TakeBody(animatorController);
        walker = presenter.GetRigidbody()!.StandOn(playerManager.GetGroundedLayerMask(), presenter.GetMainCollider());
        TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.SelfieStick, SelfieStickInput, false);
        inputManager.SubscribeToInputEvent(InputType.DoSelfie, DoSelfie, false);
        inputManager.SubscribeToInputEvent(InputType.Horizontal, UpdateLookInput, false);
        (activated, activateTimer, rotateAngle, lookInput, news) = (false, activateDelay, 0, 0, null);
    }

    public override void ProcessUpdate()
    {
        // The mouse turns the player at once, the keys do so gently.
        Turn(-lookInput * lookSpeed);
        if (activated) return;
        activateTimer -= Time.Delta;
        if (activateTimer > 0) return;
        activated = true;
        cameraManager.SetMode(CameraBehaviourNames.SelfieStickCameraName);
        // During a picture the view stays closed. TakePicture opens it at its end, because
        // activated is set by then.
        if (!IsScreening) selfieStickUIController.OpenView();
    }

    public override void ProcessFixedUpdate()
    {
        // A held key counts in full at once, and after its release the turn fades. With steps of
        // 0.02 seconds and a fade speed of 5, a tenth goes at each step: 1, 0.9, 0.81.
        rotateAngle = keyInput.X != 0 ? keyInput.X : Maths.Lerp(rotateAngle, 0, Time.Delta * rotateSmoothFadeSpeed);
        Turn(rotateAngle * rotateSpeed);
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (isStopped || collision.Point.Normal.Y >= DotResultForIgnoreCollision) return;
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, BodyTransform.Forward, forceCheckParametrs, out var relativeSpeed)) return;
        playerManager.Hit(new HitParams
        {
            OwnerId = ownerID,
            OtherId = otherID,
            Damage = relativeSpeed,
            DamageType = DamageType.Collision,
            HitPos = collision.Point.Point,
            HitDir = Maths.Normalise(collision.Velocity),
        });
        FallLimp();
    }

    public override bool IsOnGround() => true;
    public override Vector3 GetPlayerVelocity() => default;

    /// <summary>
    /// The hit is passed on after the handover, so that the default actor deals with it and not
    /// this one, which is ending.
    /// </summary>
    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (isStopped) return;
        HandOver(defaultActor);
        defaultActor.PlayerHit(damage, damageType, hitPos, hitDir);
    }

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        HandOver(defaultActor);
        return defaultActor.TeleportPlayer(position, rotation, isForceTeleport);
    }

    protected override void OnCheck() => Require(animatorController is not null && rotateSpeed > 0 && lookSpeed > 0);

    protected override void Stop()
    {
        LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.SelfieStick, SelfieStickInput);
        inputManager.UnsubscribeFromInputEvent(InputType.DoSelfie, DoSelfie);
        inputManager.UnsubscribeFromInputEvent(InputType.Horizontal, UpdateLookInput);
        // If the player is hit during a picture, the game must go on.
        if (IsScreening) timeScaleManager.Resume(this);
        // This comes after the check of IsScreening, which asks whether the routine still runs.
        // The routine cannot resume the game itself once it is stopped.
        screening?.Stop();
        walker.IsEnabled = false;
        selfieStickUIController.CloseView();
        commonGameUIController.OpenView();
        // The message waits until now because the common view, closed since Play, has only just
        // been opened again.
        if (news is not null) commonGameUIController.CreateInGameLocalisationMessage(news, MessageType.Item, null, IconSize);
        base.Stop();
    }

    /// <summary>
    /// Pitch and roll are set to zero, so the body stays upright. At 90 degrees a second, a step of
    /// 0.02 seconds turns it by 1.8 degrees.
    /// </summary>
    private void Turn(float speed) => BodyTransform.Rotation = Maths.Euler(0, BodyTransform.Euler.Y + speed * Time.Delta, 0);

    /// <summary>Movements to the right are negative.</summary>
    private void UpdateLookInput(float value) => lookInput = value;

    private void SelfieStickInput(float value)
    {
        if (value >= 1 && !isStopped) HandOver(defaultActor);
    }

    /// <summary>
    /// A press during a picture is ignored, so pauses and resumes stay in pairs.
    /// </summary>
    private void DoSelfie(float value)
    {
        if (value >= 1 && !isStopped && !IsScreening) screening = Run(TakePicture());
    }

    private IEnumerator<Wait> TakePicture()
    {
        timeScaleManager.Pause(this);
        selfieStickUIController.CloseView();
        // The view is closed before this wait, so the finished frame is drawn without it. Only
        // then may the picture be captured.
        yield return Wait.FrameEnd;
        soundManager.Play("Selfie/Shutter", 0);
        Save();
        // Real seconds are needed, as game time stands still during the pause.
        yield return Wait.RealSeconds(ScreenTime);
        timeScaleManager.Resume(this);
        if (activated) selfieStickUIController.OpenView();
    }

    private void Save()
    {
        try
        {
            news = ScreenshotHelper.CaptureScreenshot(World) is null ? null : "Selfie/Saved";
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // If the disc is full, only the picture is lost, and the player is told so.
            news = "Selfie/NotSaved";
        }
    }
}
