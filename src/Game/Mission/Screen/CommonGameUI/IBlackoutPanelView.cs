namespace Ostrel.Zelkor.Mission;

/// <summary>Covers the whole screen in black, with a message in the middle.</summary>
public interface IBlackoutPanelView : IView
{
    /// <summary>
    /// Darkens, and clears again after so many seconds of game time. <paramref name="speed"/> is the share of the way
    /// covered in a sixtieth of a second. A new call begins anew.
    /// </summary>
    void MakeScreenDark(float duration, string message, float speed);
}
