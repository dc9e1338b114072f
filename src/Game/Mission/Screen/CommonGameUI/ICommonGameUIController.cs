namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows everything on the mission screen: messages, marks, timers, bars and ability buttons. Nothing here fails for ordinary input,
/// whether the screen is open or not.
/// </summary>
public interface ICommonGameUIController : IUIController
{
    void RepaintScrollableSelector();
    void ScrollableSelectorSwitch(bool toRight);

    /// <summary>Shows the mark of the default target at a point in screen pixels, until <see cref="ClearMark"/>.</summary>
    void SetMarkPosition(Vector3 screenPoint, int distance);

    /// <summary>Lets that mark show to which side the player has to turn.</summary>
    void SetMarkTurn(TurnSide turn);

    void ClearMark();

    /// <summary>Queues a floating message. With many waiting it may be dropped.</summary>
    void CreateInGameMessage(string msg, MessageType messageType, Icon? icon, float iconSize);

    /// <summary>The same with a key of the texts.</summary>
    void CreateInGameLocalisationMessage(string msgTag, MessageType messageType, Icon? icon, float iconSize);

    /// <summary>Removes the messages of this type, because they are no longer true.</summary>
    void TakeBackMessages(MessageType type);

    void EmitUIBlood();

    /// <summary>Shows the side from which the player was hurt.</summary>
    /// <param name="way">The direction from the player to what has hurt him. Its length does not matter.</param>
    void PointToHarm(Vector3 way);

    bool CanOpenWeaponSelectors();

    /// <summary>Shows this mark while it is one of the nearest. It follows the place that its container holds.</summary>
    void AddTargetMark(TargetMarkContainer markContainer);
    void RemoveTargetMark(TargetMarkContainer markContainer);

    /// <summary>Seconds left to return to the quest's zone; −1 hides the warning.</summary>
    void SetQuestZoneTimer(float time);

    /// <summary>Shows or hides the button of an ability. This and the next call work only for inputs that <see cref="IAbilityManager"/> lists.</summary>
    void ToggleAbilityButtons(InputType inputType, bool state);
    void ChangeAbilityButtonSprite(InputType inputType, Icon? sprite);

    void OpenBribeDialog();
    void OpenShopOnEquippedWeapon();
    void ChangeBrawlScore(int value);
    void EnableBrawlPanel(bool value);
    void ShowBrawlMessage(string message);
    void SetShootButtonState(bool state);
    void SetBossHealthSlider(bool state, float value, float maxValue);
    void OpenView();
    void CloseView();

    /// <summary>Selects an item in the open shop, unless the player owns one.</summary>
    void OpenShopOnBuyItem(string itemName);

    /// <summary>Keeps the wind of fast flight on the screen; call it every frame with the speed in metres per second.</summary>
    void RefreshAirEffect(float playerVelocity);

    void EnableTeammateHpPanel(bool value);
    void SetTeammateHP(float value, float maxValue);

    /// <summary>Without a value the slider disappears.</summary>
    void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value);

    /// <summary>Fades to black with a message, and clears the screen again.</summary>
    /// <param name="duration">Seconds of game time until it clears.</param>
    /// <param name="speed">The share of the fade that is made in a sixtieth of a second.</param>
    void MakeBlackout(float duration, string message, float speed);

    void BuyMaxNeededAmmo();
    void OpenGambles(GambleType type);
    bool MousePositionIsClear();
}
