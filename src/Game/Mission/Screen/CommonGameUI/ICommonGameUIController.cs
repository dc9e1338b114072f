namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The one way onto the mission screen: messages, marks, timers, bars, ability buttons. Nothing here fails for ordinary
/// input, whether the screen is open or not.
/// </summary>
public interface ICommonGameUIController : IUIController
{
    void RepaintScrollableSelector();
    void ScrollableSelectorSwitch(bool toRight);

    /// <summary>Shows the mark of the default target at a point in screen pixels, until <see cref="ClearMark"/>.</summary>
    void SetMarkPosition(Vector3 screenPoint, int distance);

    /// <summary>Whether that mark says where to turn.</summary>
    void SetMarkTurn(TurnSide turn);

    void ClearMark();

    /// <summary>Queues a floating message. With many waiting it may be dropped.</summary>
    void CreateInGameMessage(string msg, MessageType messageType, Icon? icon, float iconSize);

    /// <summary>The same with a key of the texts.</summary>
    void CreateInGameLocalisationMessage(string msgTag, MessageType messageType, Icon? icon, float iconSize);

    void EmitUIBlood();

    /// <summary>Shows the side from which the player was hurt.</summary>
    /// <param name="way">From the player to what has hurt him, of any length.</param>
    void PointToHarm(Vector3 way);

    bool CanOpenWeaponSelectors();

    /// <summary>Shows this mark while it is one of the nearest. It follows the place that its container holds.</summary>
    void AddTargetMark(TargetMarkContainer markContainer);
    void RemoveTargetMark(TargetMarkContainer markContainer);

    /// <summary>Seconds left to return to the quest's zone; −1 hides the warning.</summary>
    void SetQuestZoneTimer(float time);

    /// <summary>Only for the inputs that <see cref="IAbilityManager"/> lists, as is <see cref="ChangeAbilityButtonSprite"/>.</summary>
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

    /// <summary>Selects an item in the shop, which is open already, unless the player owns one.</summary>
    void OpenShopOnBuyItem(string itemName);

    /// <summary>Keeps the wind of fast flight on the screen; call it every frame with the speed in metres per second.</summary>
    void RefreshAirEffect(float playerVelocity);

    void EnableTeammateHpPanel(bool value);
    void SetTeammateHP(float value, float maxValue);

    /// <summary>Without a value the slider disappears.</summary>
    void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value);

    /// <summary>
    /// Fades to black with a message, for so many seconds of game time; <paramref name="speed"/> is the share of the way
    /// covered in a sixtieth of a second.
    /// </summary>
    void MakeBlackout(float duration, string message, float speed);

    void BuyMaxNeededAmmo();
    void OpenGambles(GambleType type);
    bool MousePositionIsClear();
}
