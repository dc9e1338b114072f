namespace Ostrel.Zelkor.Common;

/// <summary>Plays the highlight of a tip, and hides the tip's animated part when it is over.</summary>
public interface ITipAnimator
{
    bool NeedAnimate { set; }
}

/// <summary>A small hint: armed at the start, fired once when its moment comes, and gone afterwards.</summary>
public sealed class BaseTip : Behaviour
{
    internal Element animationElement = null!;
    internal ITipAnimator animator = null!;

    /// <summary>One of <see cref="TipType"/>.</summary>
    internal string tipName = "";

    private bool shouldActivate;

    public bool IsShown => animationElement.Object.IsActiveInHierarchy;

    public string GetTipName() => tipName;

    /// <summary>Arms the tip, or hides it for good if it has been used up.</summary>
    public void Init(bool needShow)
    {
        if (!needShow)
        {
            Object.IsActive = false;
            return;
        }
        shouldActivate = true;
        animationElement.Show(false);
    }

    /// <summary>Shows the tip and plays its highlight.</summary>
    public void ActivateAnimationElement()
    {
        animationElement.Show();
        animator.NeedAnimate = true;
        shouldActivate = false;
    }

    public void CloseTip()
    {
        shouldActivate = false;
        animationElement.Show(false);
    }

    public void OnClick() => Object.IsActive = false;

    protected override void OnCheck() => Require(animationElement is not null && animator is not null && tipName != "");

    protected override void OnFrame()
    {
        if (shouldActivate) return;
        if (animationElement.Object.IsActiveInHierarchy) animator.NeedAnimate = true;
        else Object.IsActive = false;
    }
}
