namespace Ostrel.Zelkor.Mission;

/// <summary>Asks the player how he likes the game. He can refuse for good.</summary>
public interface IRateUsView : IView;

public interface IRateUsUIController : IUIController
{
    void RateUsOnButtonClick();
    void NoThanksOnButtonClick();
    void RememberLaterOnButtonClick();
    void SendComment(string comment);
}
