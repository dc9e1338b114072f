namespace Ostrel.Zelkor.Global;

/// <summary>The screen that covers every switch of scenes.</summary>
public interface ILoadingUIController : IBean
{
    void OpenLoading();

    /// <summary>Called when the player stands in the new location. The screen goes a moment later.</summary>
    void CloseLoading();

    /// <summary>Tells the player that loading has failed. The message takes the place of the hint.</summary>
    void ShowFailure();
}

public interface ILoadingView : IView
{
    void SetHint(string? hint);
    void SetLoadingPercent(float percent);
    void SetContent(Picture? background, Picture? itemPicture, string? itemName, string? itemDescription);
    void SetupSlider(float min, float max);

    /// <summary>Whether the scene is drawn, although nobody can see it yet.</summary>
    void DrawBehind(bool isDrawn);
}
