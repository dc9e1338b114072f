namespace Ostrel.Zelkor.Mission;

/// <summary>Takes a happy player to the game's page, and lets the others write to the makers.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class RateUsUIController : BaseUIController, IRateUsUIController, ITimeScaleChanger
{
    /// <summary>The greatest length of a comment, because mail programs do not take longer ones.</summary>
    private const int LongestComment = 1500;

    /// <summary>The game's page. Only addresses of the web are opened.</summary>
    internal string storeAddress = "";
    internal string OstrelMail = "", productName = "";

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRateUsView view = null!;

    public override void OnOpen()
    {
        base.OnOpen();
        timeScaleManager.Pause(this);
    }

    public override void OnClose()
    {
        base.OnClose();
        timeScaleManager.Resume(this);
    }

    public void RateUsOnButtonClick()
    {
        if (Uri.TryCreate(storeAddress, UriKind.Absolute, out var page) && page.Scheme == Uri.UriSchemeHttps) World.Part<App>().Show(page.AbsoluteUri);
        Answer(askAgain: false);
    }

    public void NoThanksOnButtonClick() => Answer(askAgain: false);
    public void RememberLaterOnButtonClick() => Answer(askAgain: true);

    public void SendComment(string comment)
    {
        if (OstrelMail != "") World.Part<App>().Show(MailOf(comment).AbsoluteUri);
        Answer(askAgain: false);
    }

    internal Uri MailOf(string comment)
    {
        var text = comment.Length > LongestComment ? comment[..LongestComment] : comment;
        return new($"mailto:{OstrelMail}?subject={Uri.EscapeDataString(productName)}&body={Uri.EscapeDataString(text)}");
    }

    private void Answer(bool askAgain)
    {
        preferenceManager.SaveValue(RateKeyContainer.NeedShowRateUs, askAgain);
        view.Close();
    }
}
