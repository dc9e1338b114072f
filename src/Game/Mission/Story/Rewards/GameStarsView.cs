/*
 * Draws the score and stars that the controller sends and keeps no progress of its own; the length
 * of starsObjects limits how many stars the controller can light.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class GameStarsView : BaseView, IGameStarsView
{
    internal Text scoreText = null!;

    /// <summary>The lit stars, from the left.</summary>
    internal Element[] starsObjects = [];
    internal Button closeButton = null!;

    [Inject] private IGameStarsUIController controller = null!;

    public int StarCount => starsObjects.Length;

    public override IUIController GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        closeButton.Clicked += Close;
    }

    public void ShowResult(int score) => scoreText.Write($"{score}");

    public void SetActiveResultStar(int starNumber, bool value)
    {
        if (starNumber >= 0 && starNumber < StarCount) starsObjects[starNumber].Show(value);
    }

    /// <summary>
    /// Stars are not required: with an empty array StarCount is 0, and the controller limits its
    /// target to 0.
    /// </summary>
    protected override void OnCheck() => Require(scoreText is not null && closeButton is not null);
}
