namespace Ostrel.Zelkor.Mission;

/// <summary>Leads through a conversation: the game stands still, and the camera looks at the speaker.</summary>
public sealed class DialogUIController : BaseUIController, IDialogUIController, ITimeScaleChanger
{
    /// <summary>Metres around the player within which a rope may hang on his hand.</summary>
    private const float ArmsLength = 1.6f;

    /// <summary>What the camera looks at.</summary>
    internal Transform dummyCameraFollowTarget = null!;

    internal DialogStage stage = null!;
    internal DialogDirector director = null!;

    [Inject] private IDialogView dialogView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private CompleteDialog? currentDialog;
    private int currentReplicaIndex;
    private Action? currentCallback;
    private ICameraBehaviour? lastCameraBehaviour;
    private string lastCameraConfig = "";
    private Transform? lastCameraTarget;

    /// <summary>The player's body, while he stands on his own feet.</summary>
    private Animator? player;
    private (Vector3 Position, Quaternion Rotation) lastView;
    private readonly List<LineView> ropes = [];

    public bool IsTalking => currentDialog is not null;

    public void ShowDialog(CompleteDialog dialog, Action? actionAfterFinish)
    {
        (currentDialog, currentReplicaIndex, currentCallback) = (dialog, 0, actionAfterFinish);
        lastCameraBehaviour = cameraManager.GetCurrentMode();
        (lastCameraConfig, lastCameraTarget) = (lastCameraBehaviour.GetCurrentConfig(), cameraManager.GetFollowTarget());
        lastView = (cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation());
        cameraManager.SetMode(CameraBehaviourNames.DialogCameraName);
        cameraManager.SetFollowTarget(dummyCameraFollowTarget, false);
        timeScaleManager.Pause(this);
        commonGameView.Close();
        // Sparks, blood and bullets of a moment ago would hang in the air for as long as they talk.
        foreach (var flying in World.Scenes.FindAll<ParticleView>())
            if (flying.Burst > 0 || flying.Rate == 0) flying.Clear();
        Gather(dialog);
        HideRopes();
        ShowReplica(dialog, dialog.Replics[0]);
    }

    public void OnContinueClick()
    {
        if (currentDialog is not { } dialog) return;
        if (++currentReplicaIndex < dialog.Replics.Count) ShowReplica(dialog, dialog.Replics[currentReplicaIndex]);
        else End();
    }

    public void OnExitClick() => End();

    public void BreakOff()
    {
        if (currentDialog is null) return;
        (currentDialog, currentReplicaIndex, currentCallback) = (null, 0, null);
        dialogView.Close();
        commonGameView.Open();
        timeScaleManager.Resume(this);
        RestoreCamera();
        stage.Leave();
        director.ShowAll();
        foreach (var rope in ropes)
            if (rope.IsAlive) rope.IsEnabled = true;
        ropes.Clear();
        if (player is not null) playerManager.GetCurrentPlayerPresenter().ShowWeapon(true);
        player = null;
    }

    /// <summary>A hit during a talk closes its view. The player could not go on if it did not open again.</summary>
    protected override void OnFrame() => dialogView.GoOn();

    protected override void OnCheck() => Require(dummyCameraFollowTarget is not null && stage is not null && director is not null);

    private void End()
    {
        var callback = currentCallback;
        BreakOff();
        // The callback may begin the next conversation, so this one ends first.
        callback?.Invoke();
    }

    private void ShowReplica(CompleteDialog dialog, DialogReplica replica)
    {
        var (name, line) = dialog.UseLocalizasion
            ? (localizationManager.Translate(replica.SpeakerNameKey), localizationManager.Translate(replica.ReplicaKey))
            : (replica.SpeakerName, replica.Replica);
        dialogView.ShowReplica(name, line);

        var isThere = FindSpeaker(replica, out var point, out var direction);
        dummyCameraFollowTarget.Place(point, Maths.LookRotation(direction, Vector3.UnitY, dummyCameraFollowTarget.Rotation));
        dialogView.TogglePhoneIcon(!isThere);
        var speaker = isThere ? FindBody(replica) : null;
        var listener = replica.SpeakerType == SpeakerType.Player ? FindPartner(dialog) : player;
        if (!isThere || replica.SpeakerType == SpeakerType.Player && listener is null) stage.Call(line, player, isSpeaking: isThere);
        else stage.Talk(line, speaker, listener);
        director.Frame(dummyCameraFollowTarget, isThere ? speaker : player, isThere ? listener : null, isClosest: isThere);
    }

    /// <summary>Hides ropes that hang on the player's hand. He has turned round for the talk, so they would run through his body.</summary>
    private void HideRopes()
    {
        foreach (var rope in World.Scenes.FindAll<LineView>())
        {
            if (!rope.IsEnabled || rope.IsLocal
                || !rope.Points.Exists(point => Vector3.Distance(point, playerManager.GetPlayerPosition() + Vector3.UnitY) < ArmsLength)) continue;
            rope.IsEnabled = false;
            ropes.Add(rope);
        }
    }

    /// <summary>Turns everybody who is present towards the player, and the player towards the first person whom he talks to.</summary>
    private void Gather(CompleteDialog dialog)
    {
        player = null;
        if (currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor or IGoToCarPlayerActor { IsWalking: true })
        {
            var presenter = playerManager.GetCurrentPlayerPresenter();
            presenter.ShowWeapon(false);
            stage.Enter(player = presenter.GetAnimator());
        }
        var first = FindPartner(dialog);
        if (player is not null && first is not null)
        {
            if (director.FindPlace(player, first, out var place))
            {
                lastView.Position += place - player.Transform.Position;
                playerManager.TeleportPlayer(place, player.Transform.Rotation);
            }
            Face(player.Transform, first.Transform.Position);
        }
        foreach (var replica in dialog.Replics)
        {
            if (FindOther(replica) is not { } body) continue;
            Face(body.Transform, playerManager.GetPlayerPosition());
            stage.Enter(body);
        }
        director.Begin(player, playerManager.GetPlayerTransform().Object.Root, first);

        static void Face(Transform one, Vector3 other)
        {
            if ((other - one.Position) with { Y = 0 } is var way && way.LengthSquared() > 0.01f) one.Forward = way;
        }
    }

    /// <summary>The person whom the player talks to: the one who spoke last, or else the one who speaks next.</summary>
    private Animator? FindPartner(CompleteDialog dialog)
    {
        for (var i = currentReplicaIndex; i >= 0; i--)
            if (FindOther(dialog.Replics[i]) is { } last) return last;
        for (var i = currentReplicaIndex + 1; i < dialog.Replics.Count; i++)
            if (FindOther(dialog.Replics[i]) is { } next) return next;
        return null;
    }

    /// <summary>The body of the speaker; null if he phones, or is the player himself.</summary>
    private Animator? FindOther(DialogReplica replica) => replica.SpeakerType != SpeakerType.Player && IsWithinReach(replica) ? FindBody(replica) : null;

    private Animator? FindBody(DialogReplica replica) => replica.SpeakerType switch
    {
        SpeakerType.Player => player,
        SpeakerType.StaticPoint => questManager.FindPersonAt(replica.SpeakerPosition),
        SpeakerType.QuestActor => questManager.GetQuestActorBody(replica.QuestActorIndex),
        _ => null,
    };

    /// <summary>Finds where the speaker is. False if he is too far away and phones: then the camera shows the player.</summary>
    private bool FindSpeaker(DialogReplica replica, out Vector3 point, out Vector3 direction)
    {
        var isThere = IsWithinReach(replica);
        if (isThere && FindOther(replica)?.Transform is { } body) (point, direction) = (body.Position, body.Forward);
        else if (isThere && replica.SpeakerType == SpeakerType.StaticPoint) (point, direction) = (replica.SpeakerPosition, replica.SpeakerDirection);
        else (point, direction) = (playerManager.GetPlayerPosition(), playerManager.GetCurrentPlayerPresenter().GetTransform().Forward);
        return isThere;
    }

    private bool IsWithinReach(DialogReplica replica) => replica.SpeakerType switch
    {
        SpeakerType.Player => true,
        SpeakerType.StaticPoint => IsNear(replica.SpeakerPosition, replica),
        SpeakerType.QuestActor => IsNear(questManager.GetQuestActorPosition(replica.QuestActorIndex), replica)
            && questManager.IsQuestActorAllRight(replica.QuestActorIndex),
        _ => false,
    };

    private bool IsNear(Vector3 place, DialogReplica replica) => Vector3.Distance(place, playerManager.GetPlayerPosition()) <= replica.PhoneActivationDistance;

    private void RestoreCamera()
    {
        if (lastCameraBehaviour is not { } mode) return;
        lastCameraBehaviour = null;
        cameraManager.GetGameCameraTransform().Place(lastView.Position, lastView.Rotation);
        cameraManager.SetMode(mode.GetName(), lastCameraConfig);
        if (mode.NeedResetTargetBounds()) cameraManager.SetFollowTargetBounds(mode.GetTargetCenter(), mode.GetTargetBounds());
        if (lastCameraTarget is not { IsAlive: true } target) return;
        cameraManager.SetFollowTarget(target, false);
        // The player may have been turned for the talk. The camera must be behind him again, and not before his face.
        cameraManager.GetCurrentMode().ResetCameraToDefaultPosition();
    }
}
