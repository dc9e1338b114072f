namespace Ostrel.Zelkor.Mission;

/// <summary>The line that the hand has to follow, on the screen of a cash machine. Points count from below and the left.</summary>
public interface IATMHackingView : IView
{
    float Width { get; }
    float Height { get; }

    void SetTime(int seconds);
    void CreateGraphicScheme(ReadOnlySpan<Vector2> points, float width);
    void ClearGraphicScheme();
    Vector3 GetHandlePosition();
    void SetStartHandlePosition(Vector3 position);

    /// <summary>The handle goes back to the start and has to be taken up again.</summary>
    void ResetPosition();
}

/// <summary>Checks whether the hand follows the line. While the view is open, the game stands still.</summary>
public interface IATMHackingUIController : IUIController
{
    /// <summary>How far from the line the hand may stray.</summary>
    void SetCriticalDistance(float value);
    void SetScheme(Vector2[] points);

    /// <summary>Whether the hand has kept to the line since it was last asked.</summary>
    bool CheckDistance();

    /// <summary>Whether the hand has reached the end of the line.</summary>
    bool CheckDestination();
    void SetTime(float seconds);
    void ResetScheme();
}
