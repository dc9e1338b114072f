using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>A page that asks questions: Enter asks whether you are sure, R tells something that can only be taken note of.</summary>
[Yard("Dialog")]
public sealed class DialogYard : Yard
{
    private readonly List<string> done = [];
    private Canvas canvas = null!;
    private YesNoView dialog = null!;
    private DontDieManager lastChance = null!;
    private ArchetypeInfo? somebodyElse;

    private Input Devices => World.Part<Input>();

    protected override void Build(Scene scene)
    {
        canvas = new Canvas();
        scene.AddBeans("Screen", o =>
        {
            o.Add(canvas);
            o.Add(new PanelManager());
            canvas.Add(Ui.Layers(Ui.Panel(Ui.Column(16,
                Ui.Button("Sell the car", "Enter", Ask),
                Ui.Button("Read the note", "R", Inform)).Width(420)).At(0.5f, 0.1f)));
            canvas.Add(QuestionDialog.Make());
            dialog = o.Find<YesNoView>(inactive: true)!;
            dialog.Object.IsActive = false;
        });
        StandIn.Of<IPlayerManager>(("get_IsArchetype", _ => somebodyElse is not null), ("get_CurrentArchetype", _ => somebodyElse));
        StandIn.Of<ISlotsManager>(("UnequipItem", _ => somebodyElse = null));
        // Every switch that is asked for reads as true, whatever its name.
        StandIn.Of<IRemoteConfigManager>(("GetBoolValue", static _ => true));
        StandIn.Of<IAdsManager>(("IsRewardReady", static _ => true));
        scene.AddBeans("Managers", new BackButtonManager(), new LocalizationManager { files = GameTexts.Find, standardFont = Letters.Plain.Font },
            new TimeScaleManager(), new ArchetypeRulesManager(), lastChance = new DontDieManager());
    }

    [Fact]
    public void Each_answer_runs_once_and_the_back_key_means_no()
    {
        Tap(Keys.Enter);
        Assert.Equal("Sell the yellow taxi? Yes Enter No Esc", Read());
        Tap(Keys.Enter);
        Tap(Keys.Enter); // asks again
        Tap(Keys.Escape);
        Tap(Keys.Escape);
        // The second Escape found the dialog closed and added nothing. This Enter asks a third
        // time, Right moves the choice to No, and the last Enter gives the second "kept".
        Tap(Keys.Enter);
        Tap(Keys.Right);
        Tap(Keys.Enter);
        Assert.Equal(["sold", "kept", "kept"], done);
        Assert.False(dialog.IsActive());
    }

    [Fact]
    public void A_notice_has_one_answer_and_a_slip_in_a_text_keeps_nobody_from_giving_it()
    {
        Tap(Keys.R);
        Assert.Equal("3 parcels, 1,200 in all Fine Enter", Read());
        Tap(Keys.Escape);
        Assert.False(dialog.IsActive());
        // The text asks for argument 7 while only argument 0 is given, which string.Format would
        // refuse with an exception. The raw text has to appear instead, and its button must still
        // work.
        dialog.OpenWithSpecificConfig(ConfigCreator.CreateConfig("Fine", () => done.Add("fine"), true, "{7} parcels", [3]));
        World.Frame();
        Assert.Equal("{7} parcels Fine Enter", Read());
        var button = canvas.Object.FindAll<Button>().Find(button => button.Object.FindAll<Text>().Exists(text => text.Value == "Fine"))!;
        Devices.MoveMouse((button.Element.Pixels.Min + button.Element.Pixels.Max) / 2);
        Tap(Keys.MouseLeft);
        Assert.Equal(["fine"], done);
    }

    [Theory]
    [InlineData(Keys.Enter)]
    [InlineData(Keys.Escape)]
    public void Whoever_may_not_be_somebody_else_here_goes_on_as_himself(Keys answer)
    {
        // Setting the field is enough to bring up the question in the next frame and stop the
        // time. Enter and Escape both end in the same state: himself again, with time running.
        somebodyElse = new();
        World.Frame();
        Assert.Equal((true, 0f), (dialog.IsActive(), Time.Scale));
        Tap(answer);
        Assert.Equal((false, null, 1f), (dialog.IsActive(), somebodyElse, Time.Scale));
    }

    [Fact]
    public void A_question_is_not_lost_to_the_next()
    {
        Run(11); // It is not asked before.
        Ask();
        // The sale is still being asked about, so the last chance is refused rather than put in
        // its place. Once that is answered, the same call is accepted, and Escape runs its
        // callback as the second entry.
        Assert.False(lastChance.TrySavePlayer(static () => { }));
        Tap(Keys.Enter);
        Assert.Equal(["sold"], done);
        Assert.True(lastChance.TrySavePlayer(() => done.Add("dead")));
        Tap(Keys.Escape);
        Assert.Equal((2, 1f), (done.Count, Time.Scale));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_protects_whoever_says_no(bool isVehicle)
    {
        Run(11);
        // The callback notes the protection at the very moment it runs, so "hit" shows that it was
        // already off then, not only afterwards.
        Assert.True(lastChance.TrySavePlayer(() => done.Add(lastChance.IsGodMode() ? "safe" : "hit"), isVehicle));
        Tap(Keys.Escape);
        Assert.Equal(["hit"], done);
        Assert.False(lastChance.IsGodMode());
    }

    [Fact]
    public void Whoever_has_declined_is_asked_again_ten_seconds_later()
    {
        Run(11);
        // The first refusal comes at about 0 seconds. The next try, 6 seconds later, is turned
        // down, and the one at about 12 seconds is past the ten and is asked again.
        foreach (var isAsked in (bool[])[true, false, true])
        {
            Assert.Equal(isAsked, lastChance.TrySavePlayer(static () => { }));
            if (isAsked) Tap(Keys.Escape);
            Run(6);
        }
    }

    private void Ask() => dialog.OpenWithStandardConfig("Sell the yellow taxi?", () => done.Add("sold"), () => done.Add("kept"));

    private void Inform() => dialog.OpenWithSpecificConfig(ConfigCreator.CreateConfig("Fine", null, true, "{0} parcels, {1:N0} in all", [3, 1200]));

    /// <summary>
    /// The key hints are texts too, so they appear in the result behind their buttons, as in "Fine
    /// Enter". Empty texts are dropped so that they leave no double spaces.
    /// </summary>
    private string Read() => string.Join(' ', dialog.Object.FindAll<Text>().Select(text => text.Value).Where(text => text != ""));
}
