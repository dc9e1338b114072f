/*
 * Writes the numbers of a run into text elements, starts the flight of the coins, and turns the
 * back button into the input that ends the mini-game.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class TreadmillView : BaseView, ITreadmillView, IBackButtonListener
{
    private const string MultiplyColor = "FF0000FF";

    /// <summary><see cref="additionText"/> shows the coins of a stretch while they fly to the total.</summary>
    internal Text timeText = null!, currentCoinsText = null!, totalCoinsText = null!, additionText = null!;
    internal IAdditionAnimator additionAnimator = null!;

    [Inject] private ITreadmillUIController controller = null!;
    [Inject] private IInputManager inputManager = null!;

    public override IUIController GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public void ShowInfo(int time, int totalCoins, int currentCoins, int multiply)
    {
        // 125 seconds give 02:05. Minutes are not wrapped into hours, so 3600 gives 60:00.
        timeText.Write($"{time / 60:D2}:{time % 60:D2}");
        currentCoinsText.Write($"{currentCoins} <color=#{MultiplyColor}>x{multiply}</color>");
        totalCoinsText.Write($"{totalCoins}");
    }

    public void ShowAddition(EffectAddition effectAddition)
    {
        // Copies the text as ShowInfo last wrote it, colour tag and multiplier included. The
        // controller calls ShowInfo only in its frame step, so coins set just before this call are
        // not in it yet.
        additionText.Value = currentCoinsText.Value;
        additionAnimator.Play(effectAddition);
    }

    /// <summary>Leaves the treadmill.</summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        // True and then false make one full press, so the input is not left held down.
        inputManager.RaiseLogicalInputEvent(InputType.MiniGameEnd, true);
        inputManager.RaiseLogicalInputEvent(InputType.MiniGameEnd, false);
    }

    protected override void OnCheck() =>
        Require(timeText is not null && currentCoinsText is not null && totalCoinsText is not null && additionText is not null && additionAnimator is not null);
}

/// <summary>Plays the movement of the coins that are added.</summary>
public interface IAdditionAnimator
{
    void Play(EffectAddition effect);
}
