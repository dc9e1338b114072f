using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The name of the game while it starts, and the question that has to be answered once.</summary>
[Share(SceneNames.Consent)]
file sealed class Gate : IShare
{
    public void AddTo(Scene scene)
    {
        scene.Add("Curtain", AddCurtain);
        scene.Add("Gate", AddGate);
    }

    private static void AddCurtain(SceneObject o)
    {
        var curtain = new Curtain();
        o.Add(new Canvas { Order = -2, HidesScene = true }).Add(Layers(
            Dusk.Ground(),
            Column(0, Room(), Row(0, Room(), Text(GameTexts.First("GameTitle"), Letters.Poster, Colours.Cream, Fit.Middle), Room()), Room()).Pad(0, 0, 0, 340),
            Low(Failure(curtain))));
        o.Add(curtain);
    }

    /// <summary>In the middle, near the lower edge.</summary>
    private static Element Low(Element panel) => Column(0, Room(), Row(0, Room(), panel, Room()), Gap(64));

    private static Element Failure(Curtain curtain) => Panel(Column(16,
        Heading(GameTexts.First("StartFailed")),
        Text("", Letters.Plain, Colours.Quiet).Out(out curtain.Reason),
        Gap(8),
        Button(GameTexts.First("ConsentClose"), "Esc", () => World.Current.Part<App>().Quit()))).Width(720).Show(false).Out(out curtain.Failure);

    private static void AddGate(SceneObject o)
    {
        var policy = PrivacyPage.Write(World.Current.PartIfPresent<UserFolders>());
        var gate = new PrivacyPolicyManager { mainSceneName = SceneNames.Menu, policyLink = policy };
        o.Add(new Canvas()).Add(Layers(Low(Question(gate).Out(out gate.consentScreen)), Policy().Show(false).Out(out gate.policyText)));
        o.Add(gate);
    }

    private static Element Policy()
    {
        Element page = null!;
        return Layers(QuestionDialog.Veil(), Panel(Column(20,
            Scroll(Column(20, [.. PrivacyPage.Parts.Select(static part => Column(2, Text(part.Heading, Letters.Label, Colours.Sun), Text(part.Text)))])).Height(640),
            Button(GameTexts.First("ConsentBack"), "Esc", () => page.Show(false)))).Width(900).At(0.5f, 0.5f)).Out(out page);
    }

    private static Element Question(PrivacyPolicyManager gate) => Panel(Column(16,
        Heading(GameTexts.First("ConsentTitle")),
        Text(GameTexts.First("ConsentText"), Letters.Plain, Colours.Quiet),
        Gap(8),
        Button(GameTexts.First("ConsentAccept"), "Enter", gate.AcceptButtonClicked),
        Row(16,
            Button(GameTexts.First("ConsentRead"), "P", gate.ShowPrivatePolicyClicked).Grow(),
            Button(GameTexts.First("ConsentClose"), "Esc", gate.CloseButtonClicked).Grow()))).Width(720);

    /// <summary>Stays until the menu is up, so that no black window lies between. If the menu cannot come, it says why.</summary>
    private sealed class Curtain : Behaviour
    {
        internal Element Failure = null!;
        internal Text Reason = null!;

        private Exception? problem;

        protected override void OnCreate() => World.Reported += Remember;
        protected override void OnStart() => Object.KeepAcrossLoads();
        protected override void OnDestroy() => World.Reported -= Remember;

        protected override void OnFrame()
        {
            var context = World.Scenes.Find<SceneContext>();
            if (context is { IsReady: true })
            {
                Object.Destroy();
                return;
            }
            // Either nothing is there to go on, or all has been loaded and still nothing works.
            var scene = context is null ? World.Scenes.Active : World.Scenes.Find(SceneNames.Global);
            if (scene is not { IsLoaded: true } || context is null && !scene.HasProblem) return;
            if (Failure.Object.IsActive) return;
            Reason.Value = problem?.Message ?? "";
            Failure.Show();
        }

        private void Remember(Exception reported, object? about) => problem ??= reported;
    }
}
