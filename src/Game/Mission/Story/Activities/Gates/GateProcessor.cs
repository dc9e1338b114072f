/*
 * Splits the conditions for a gate in two. ObjectIsValidated looks at the game mode and at the
 * quest that opens the gate, while ObjectCanBeActivated looks at the present state of the player.
 * Passing through starts the gate's game mode, and a failed attempt only shows a message.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the player through gates in the open city, unless he has a quest or is hunted by the police.</summary>
public sealed class GateProcessor : AdditionalActivityProcessor<GateObject>
{
    private const float MessageIconSize = 65;

    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    protected override bool ObjectIsValidated(GateObject activityObject) => gameModeManager.CurrentGameMode() == GameModeType.GlobalGame
        && (activityObject.opensAfter == "" || questManager.IsQuestFinished(activityObject.opensAfter));

    /// <summary>
    /// Besides quests and police stars, driving a car or being dead also keeps the player out.
    /// </summary>
    protected override bool ObjectCanBeActivated(GateObject activityObject) =>
        !questManager.HasQuest() && policeManager.CurrentCriminalStars() == 0 && !playerManager.IsPlayerCarDrive() && playerManager.IsAlive();

    protected override void ObjectHasBeenActivated(GateObject activityObject)
    {
        // Set before the mode is started, so that the arrival point is already known when it
        // begins.
        gameModeManager.PushOverrideSpawnPosition(activityObject.arrival.Position, activityObject.arrival.Rotation);
        gameModeManager.RunGameMode(activityObject.modeType);
    }

    protected override void FailedActivationAttempt(GateObject activityObject) =>
        commonGameUIController.CreateInGameLocalisationMessage("Gate/Closed", MessageType.Item, activityObject.OfferDescription.Icon, MessageIconSize);
}
