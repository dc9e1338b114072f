using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The name of the game while it starts, and the question that has to be answered once.</summary>
[Share(SceneNames.Consent)]
file sealed class Gate : IShare
{
    public void AddTo(Scene scene)
    {
        scene.Add("Curtain", o =>
        {
            o.Add(new Canvas { Order = -2, HidesScene = true }).Add(Layers(
                Dusk.Ground(),
                Column(0, Room(), Row(0, Room(), Text(GameTexts.First("GameTitle"), Letters.Poster, Colours.Cream, Fit.Middle), Room()), Room()).Pad(0, 0, 0, 260)));
            o.Add(new Curtain());
        });
        scene.Add("Gate", AddGate);
    }

    private static void AddGate(SceneObject o)
    {
        var gate = new PrivacyPolicyManager { mainSceneName = SceneNames.Menu, policyLink = PrivacyPage.Write(World.Current.PartIfPresent<UserFolders>()) };
        var canvas = o.Add(new Canvas());
        canvas.Add(Column(0, Room(), Row(0, Room(), Question(gate).Out(out gate.consentScreen), Room()), Gap(64)));
        o.Add(gate);
    }

    private static Element Question(PrivacyPolicyManager gate) => Panel(Column(16,
        Heading(GameTexts.First("ConsentTitle")),
        Text(GameTexts.First("ConsentText"), Letters.Plain, Colours.Quiet),
        Gap(8),
        Button(GameTexts.First("ConsentAccept"), "Enter", gate.AcceptButtonClicked),
        Row(16,
            Button(GameTexts.First("ConsentRead"), "P", gate.ShowPrivatePolicyClicked).Grow().Show(gate.policyLink != ""),
            Button(GameTexts.First("ConsentClose"), "Esc", gate.CloseButtonClicked).Grow()))).Width(720);

    /// <summary>Stays until the menu is up, so that no black window lies between.</summary>
    private sealed class Curtain : Behaviour
    {
        protected override void OnStart() => Object.KeepAcrossLoads();

        protected override void OnFrame()
        {
            if (World.Scenes.Find<SceneContext>() is { IsReady: true }) Object.Destroy();
        }
    }
}
