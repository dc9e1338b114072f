namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The mission screen's heads-up display. Screens that cover it close it and open it again here. The rules of the game use
/// <see cref="ICommonGameUIController"/> instead.
/// </summary>
public interface ICommonGameView : IView
{
    /// <summary>Whether the player is at a wheel, fights or flees. Offers that can wait are shown later.</summary>
    bool HasHandsFull { get; }

    /// <summary>Whether the player drives fast, fights or flees. Messages that can wait are shown later.</summary>
    bool IsPlayerBusy { get; }

    /// <summary>Whether the player drives too fast to read anything long.</summary>
    bool MustPlayerWatchRoad { get; }

    void SetSelectorSprites(Icon?[] sprites);
    int GetSelectorItemsCount();
    void SetDefaultMarkDistanceText(string text);
    void SetDefaultMarkPosition(Vector3 screenPos);
    void SetDefaultMarkTurn(TurnSide turn);
    void ClearDefaultMark();
    void CreateInGameMessage(string msg, MessageType messageType, Icon? icon, float iconSize);
    void TakeBackMessages(MessageType type);

    /// <summary>Shows the words very large for a second.</summary>
    void Announce(string words, float size);
    void ShowLevelUpButton(bool state);
    void ToggleFreeGemsButton(bool state);
    void TogglePoliceBribeButton(bool state);

    /// <summary>Plays the hint of this name, if there is one.</summary>
    void ActivateTip(string type);
    BaseTip[] GetTips();
    void EmitUIBlood();

    /// <summary>Shows the side of the picture from which the player was hurt.</summary>
    void PointToHarm(Vector3 way);
    void ShowQuestTimer(bool state);
    void SetQuestTimer(float seconds);

    /// <summary>Lets the icon of a reward fly from its tile to where the reward is found.</summary>
    void RewardVisualize(Icon? image, Element fromTransform, bool isWeaponReward);
    void SetTargetMark(TargetMarkObject mark);
    void SetShopButtonAnimationState(bool state);
    void SetAmmoOfferButtonState(bool state);
    void SetAmmoOfferPrice(int price, Icon? currency);
    void ToggleQuestZoneWarning(bool state);
    void SetQuestZoneTimer(float time);

    /// <exception cref="InvalidOperationException">No button is bound to this input.</exception>
    int GetAbilityButtonIndex(InputType inputType);
    void ChangeAbilityButtonSprite(int index, Icon? sprite);
    void ToggleAbilityButton(int index, bool state);

    void OpenShopOnEquippedWeapon();
    void OpenBrawlScorePanel(bool open, int timeToAggressive);
    void SetBrawlSliderValue(float value);
    void ChangeBrawlScore(int score, int timeToAggressive, int currentRecord);
    void ShowBrawlMessage(string message);
    void SetDiscountItems(int count);
    void SetBossHealthSlider(bool state, float value, float maxValue);

    /// <summary>Shows an incoming call, also without a picture or a name.</summary>
    void OpenPhonePanel(Icon? icon, string? name);
    void ClosePhonePanel();
    bool IsPhonePanelOpened();

    void SetAirEffectAlpha(float alpha);
    void SetAirEffectAnimationDelay(float delay);

    /// <summary>Opens the shop at a thing that the player wanted to use but does not have.</summary>
    void OpenShopOnCurrentItem(string itemName);
    void ShowTeammateHP(bool state);
    void SetTeammateHP(float value, float maxValue);
    void SetQuestDistanceViewSlider(VehicleDistanceSliderConfig? config);
    void BuyMaxRelevantAmmo();
    void ActivateRacePanel(bool state);
    void DisplayPlayerPlace(string place);
    void DisplayRaceTime(string time);

    /// <summary>Pauses the game and opens the menu.</summary>
    void OnPause();
    bool MousePositionIsClear();
}
