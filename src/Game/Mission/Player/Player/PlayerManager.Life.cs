/*
 * Takes the player from zero health to death and back into play. The vitals call OnHealthEnded,
 * which tries one life-saving item and otherwise runs Die. Die sets isDead and dieTime, darkens
 * the screen and slows time, and OnFrame calls Resurrect once resurrectTime has passed. Resurrect
 * has to release what Die took hold of, with the same owner (this) for the sound pause and the
 * time scale. respawnContext keeps how the player was last hit, which decides both the text and
 * the place of return.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player's death and his return.</summary>
public sealed partial class PlayerManager
{
    private const string LifeSavingItem = "Item/SmallMedkit";
    private const float BlackoutSpeed = 0.01f;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private IAdsManager adsManager = null!;

    private PlayerRespawnContext respawnContext = null!;
    private bool isDead, isBeingSaved;
    private float dieTime;

    public bool IsAlive() => !isDead;

    public void CallDie()
    {
        respawnContext.RecordPlayerHit(0, DamageType.Simple);
        vitals.ChangeArmor(-maxArmor);
        // ChangeHP reaches OnHealthEnded before it returns, so Die has already run when PlayerHit
        // is called below. With frozen health above 0 it takes nothing, and Die does not run.
        vitals.ChangeHP(-vitals.MaxHP, isImminentDeath: true);
        currentActorProcessor.PlayerHit(vitals.MaxHP, DamageType.Simple, Vector3.Zero, Vector3.Zero);
    }

    public void Resurrect()
    {
        if (remoteConfigManager.GetBoolValue(RemoteConfigParameterName.EnableFSAfterDeath) && adsManager.IsInterstitialReady()) adsManager.ShowInterstitial();
        isDead = false;
        lastHit.Time = float.MinValue;
        vitals.Revive();
        currentActorProcessor.PlayerResurrect();
        if (currentPresenter.GetRigidbody() is { } body) body.Velocity = Vector3.Zero;
        // The nearest point is measured from the player's position, so it is chosen once, before
        // he is moved.
        if (respawnContext.ActualRespawnPoint is { } point)
        {
            currentPresenter.GetTransform().Place(BesideVehicles(point.Position), point.Rotation);
            // Tells the player where he has woken up.
            commonGameUIController.CreateInGameLocalisationMessage(point.Object.Name, MessageType.Undefined, null, 0);
        }
        // The player stands there at once, and does not get up from the pose in which he lay.
        currentPresenter.GetAnimator().Advance(0);
        timeScaleManager.Resume(this);
        blackoutPanelView.Close();
        commonGameView.Open();
        soundManager.SetPause(this, false);
        battlefieldManager.ResetAllBattlefields();
        npcManager.RemoveAllNotQuestActorNPC();
        sectorManager.UpdateActiveSectorsNow();
        questManager.GetActionReceiver().PlayerResurrect();
        Events.RaiseEvent<PlayerRessurectEvent>(default);
    }

    private void OnHealthEnded(bool isImminentDeath)
    {
        // Medkits cannot heal the player now, so they must not be used again and again.
        if (isDead || isBeingSaved) return;
        if (!isImminentDeath)
        {
            // If the item changes health and still leaves it at 0, this method is called again
            // from inside. The flag stops that inner call from using a second item or starting
            // Die, and finally clears it on every way out.
            isBeingSaved = true;
            try
            {
                // A used item counts only if health is above 0 afterwards; otherwise he dies all
                // the same.
                if (inventoryManager.UseExtraUsable(LifeSavingItem) && vitals.HP > 0) return;
            }
            finally { isBeingSaved = false; }
        }
        Die();
    }

    /// <summary>The text on the black screen. An arrested player reads what for.</summary>
    private string LastWord()
    {
        var word = localizationManager.Translate(respawnContext.IsBusted ? bustedMessageKey : deadMessageKey);
        return respawnContext.IsBusted && policeManager.Charge is { } charge ? $"{word}\n{localizationManager.Translate(charge)}" : word;
    }

    private void Die()
    {
        gameplayTrackingManager.TrackEvent(TrackingId.PlayerDied, 1);
        vitals.SilenceWarnings();
        soundManager.Play(SoundType.PlayerDeath, 0);
        soundManager.Play(SoundType.QuestFail, 0);
        (isDead, dieTime) = (true, Time.Now);
        // IsAlive is false from here on, so whoever is called or told below already finds a dead
        // player.
        currentActorProcessor.PlayerDie();
        questManager.GetActionReceiver().PlayerWasDie();
        commonGameView.Close();
        blackoutPanelView.MakeScreenDark(resurrectTime, LastWord(), BlackoutSpeed);
        soundManager.SetPause(this, true);
        timeScaleManager.ReduceTimeScale(this);
        Events.RaiseEvent<PlayerDieEvent>(default);
    }
}
