/*
 * Runs one conversation at a time from its first replica to its last. ShowDialog stores the
 * camera's state, switches to the dialog camera, pauses time and shows the first replica; each
 * click on continue shows the next, and the click after the last one ends the talk. Each end goes
 * through BreakOff, which undoes these steps, but only OnExitClick then runs the callback. For
 * each replica FindSpeaker decides whether the camera shows the speaker or, for a phone call, the
 * player.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Leads through a conversation: the game stands still, and the camera looks at whoever speaks.</summary>
public sealed class DialogUIController : BaseUIController, IDialogUIController, ITimeScaleChanger
{
    /// <summary>What the camera looks at.</summary>
    internal Transform dummyCameraFollowTarget = null!;

    /// <summary>How far beside the line between two speakers the camera stands, in degrees. It stays on one side of it.</summary>
    internal float aside;

    [Inject] private IDialogView dialogView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private CompleteDialog? currentDialog;
    private int currentReplicaIndex;
    private Action? currentCallback;
    /// <summary>
    /// Doubles as the sign that a camera state is stored; RestoreCamera does nothing while it is
    /// null.
    /// </summary>
    private ICameraBehaviour? lastCameraBehaviour;
    private string lastCameraConfig = "";
    private Transform? lastCameraTarget;
    private (Vector3 Position, Quaternion Rotation) lastView;

    public void ShowDialog(CompleteDialog dialog, Action? actionAfterFinish)
    {
        (currentDialog, currentReplicaIndex, currentCallback) = (dialog, 0, actionAfterFinish);
        // Mode, config, target and view have to be read before the two calls below replace them.
        lastCameraBehaviour = cameraManager.GetCurrentMode();
        (lastCameraConfig, lastCameraTarget) = (lastCameraBehaviour.GetCurrentConfig(), cameraManager.GetFollowTarget());
        lastView = (cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation());
        cameraManager.SetMode(CameraBehaviourNames.DialogCameraName);
        cameraManager.SetFollowTarget(dummyCameraFollowTarget, false);
        timeScaleManager.Pause(this);
        commonGameView.Close();
        // Comes before the first replica, since the camera is placed by the directions in which
        // the speakers then face.
        LookAtEachOther(dialog);
        // Needs at least one replica; DialogView.OpenWithDialog deals with empty dialogs before it
        // calls this.
        ShowReplica(dialog, dialog.Replics[0]);
    }

    public void OnContinueClick()
    {
        if (currentDialog is not { } dialog) return;
        if (++currentReplicaIndex < dialog.Replics.Count) ShowReplica(dialog, dialog.Replics[currentReplicaIndex]);
        else OnExitClick();
    }

    public void OnExitClick()
    {
        // Kept in a local, because BreakOff clears the field. The callback runs last, when time
        // and camera are already restored, so a conversation that it starts is not torn down by
        // this one.
        var callback = currentCallback;
        BreakOff();
        // It may begin the next conversation.
        callback?.Invoke();
    }

    public void BreakOff()
    {
        // A second call finds no dialog and returns, so time and camera are restored once per
        // conversation. The fields are cleared before the calls below for the same reason.
        if (currentDialog is null) return;
        (currentDialog, currentReplicaIndex, currentCallback) = (null, 0, null);
        dialogView.Close();
        commonGameView.Open();
        timeScaleManager.Resume(this);
        RestoreCamera();
    }

    protected override void OnCheck() => Require(dummyCameraFollowTarget is not null);

    private void ShowReplica(CompleteDialog dialog, DialogReplica replica)
    {
        if (dialog.UseLocalizasion)
            dialogView.ShowReplica(localizationManager.Translate(replica.SpeakerNameKey), localizationManager.Translate(replica.ReplicaKey));
        else dialogView.ShowReplica(replica.SpeakerName, replica.Replica);

        var isThere = FindSpeaker(replica, out var point, out var direction);
        // The opposite signs keep the camera on one side. With aside at 30, a speaker who faces 0
        // degrees gives 30 and a player who faces him at 180 gives 150, both in the same half
        // circle.
        var side = Maths.AngleAxis(replica.SpeakerType == SpeakerType.Player ? -aside : aside, Vector3.UnitY);
        dummyCameraFollowTarget.Place(point, side * Maths.LookRotation(direction, Vector3.UnitY, dummyCameraFollowTarget.Rotation));
        // Has to follow ShowReplica, because the view decides here from the new name whether the
        // name panel stays, and hides it during a phone call.
        dialogView.TogglePhoneIcon(!isThere);
    }

    /// <summary>The player turns to the first who is there.</summary>
    private void LookAtEachOther(CompleteDialog dialog)
    {
        // At the wheel nobody is turned, the quest actor included.
        if (playerManager.IsPlayerCarDrive()) return;
        var player = playerManager.GetCurrentPlayerPresenter().GetTransform();
        foreach (var replica in dialog.Replics)
        {
            // Passes over the player's own replicas and speakers who only phone.
            if (replica.SpeakerType == SpeakerType.Player || !FindSpeaker(replica, out var point, out _)) continue;
            // Height is dropped so that the player turns without tilting. Within 0.1 of the
            // speaker (0.01 squared) there is no usable direction, and he keeps his own.
            if ((point - player.Position) with { Y = 0 } is var way && way.LengthSquared() > 0.01f) player.Forward = way;
            if (replica.SpeakerType == SpeakerType.QuestActor) questManager.TurnQuestActor(replica.QuestActorIndex, player.Position);
            return;
        }
    }

    /// <summary>Whoever is out of reach phones: then the player is seen.</summary>
    private bool FindSpeaker(DialogReplica replica, out Vector3 point, out Vector3 direction)
    {
        var player = playerManager.GetPlayerPosition();
        switch (replica.SpeakerType)
        {
            // A point 8 away with a PhoneActivationDistance of 5 fails this test and falls to the
            // default case: the player is shown and false is returned, which brings up the phone
            // icon.
            case SpeakerType.StaticPoint when Vector3.Distance(replica.SpeakerPosition, player) <= replica.PhoneActivationDistance:
                (point, direction) = (replica.SpeakerPosition, replica.SpeakerDirection);
                return true;
            case SpeakerType.QuestActor when IsWithinReach(replica, player):
                point = questManager.GetQuestActorPosition(replica.QuestActorIndex);
                direction = Vector3.Transform(Vector3.UnitZ, questManager.GetQuestActorRotation(replica.QuestActorIndex));
                return true;
            default:
                (point, direction) = (player, playerManager.GetCurrentPlayerPresenter().GetTransform().Forward);
                // For the player himself the same position and direction count as a speaker who is
                // present.
                return replica.SpeakerType == SpeakerType.Player;
        }
    }

    private bool IsWithinReach(DialogReplica replica, Vector3 player) =>
        Vector3.Distance(questManager.GetQuestActorPosition(replica.QuestActorIndex), player) <= replica.PhoneActivationDistance
        && questManager.IsQuestActorAllRight(replica.QuestActorIndex);

    private void RestoreCamera()
    {
        if (lastCameraBehaviour is not { } mode) return;
        lastCameraBehaviour = null;
        // The player looks where he looked before.
        cameraManager.GetGameCameraTransform().Place(lastView.Position, lastView.Rotation);
        cameraManager.SetMode(mode.GetName(), lastCameraConfig);
        if (mode.NeedResetTargetBounds()) cameraManager.SetFollowTargetBounds(mode.GetTargetCenter(), mode.GetTargetBounds());
        // The old target may have been destroyed during the conversation; then no target is set
        // here.
        if (lastCameraTarget is { IsAlive: true } target) cameraManager.SetFollowTarget(target, false);
    }
}
