namespace Ostrel.Zelkor.Mission;

/// <summary>Covers the whole screen in black, with a message in the middle.</summary>
public interface IBlackoutPanelView : IView
{
    /// <summary>Darkens the screen, and clears it again. A new call begins anew.</summary>
    /// <param name="duration">Seconds of game time until it clears.</param>
    /// <param name="message">A second line of it is the reason, in smaller letters.</param>
    /// <param name="speed">The share of the fade that is made in a sixtieth of a second.</param>
    void MakeScreenDark(float duration, string message, float speed);
}
