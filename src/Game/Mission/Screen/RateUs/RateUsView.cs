/*
 * Lets the player pick a number of stars and sends him on by it: many stars lead to the
 * controller's RateUsOnButtonClick, few open the comment panel, whose text goes to SendComment.
 * The view looks after the stars and the panel; what an answer does is left to the controller.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class RateUsView : BaseView, IRateUsView, IBackButtonListener
{
    private const int MinimumMarketRate = 4;

    internal Pictogram[] rateStars = [];
    internal TextInput commentField = null!;
    internal Element commentPanel = null!;
    internal Colour activeColor, nonActiveColor;

    [Inject] private IRateUsUIController controller = null!;

    private int rate;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open()
    {
        if (IsOpened) return;
        SetStars(rateStars.Length);
        SetCommentPanelStatus(false);
        base.Open();
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        if (commentPanel.Object.IsActive) CloseCommentPanel();
        else RememberLater();
    }

    internal void SetStars(int stars)
    {
        rate = stars;
        // The parameter is a count, not an index: 3 lights the indexes 0, 1 and 2.
        for (var i = 0; i < rateStars.Length; i++) rateStars[i].Colour = i < stars ? activeColor : nonActiveColor;
    }

    internal void Rate()
    {
        if (rate < MinimumMarketRate) SetCommentPanelStatus(true);
        else controller.RateUsOnButtonClick();
    }

    internal void NoThanks() => controller.NoThanksOnButtonClick();
    internal void RememberLater() => controller.RememberLaterOnButtonClick();

    internal void SendComment()
    {
        var comment = commentField.Value.Trim();
        // A text of nothing but white space is not sent, and the panel stays open.
        if (comment == "") return;
        // This empties the field, so the text has to be read before.
        CloseCommentPanel();
        controller.SendComment(comment);
    }

    internal void CloseCommentPanel()
    {
        SetCommentPanelStatus(false);
        commentField.Value = "";
    }

    protected override void OnCheck() => Require(rateStars.Length > 0 && commentField is not null && commentPanel is not null);

    private void SetCommentPanelStatus(bool isOpen)
    {
        commentPanel.Show(isOpen);
        if (isOpen) commentField.TakeFocus();
    }
}
