using System.Text.RegularExpressions;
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
            Column(0, Room(), Row(0, Room(), Text("GameTitle", Letters.Poster, Colours.Cream, Fit.Middle), Room()), Room()).Pad(0, 0, 0, 340),
            Low(Failure(curtain))));
        o.Add(curtain);
    }

    /// <summary>Puts a panel into the middle, near the lower edge.</summary>
    private static Element Low(Element panel) => Column(0, Room(), Row(0, Room(), panel, Room()), Gap(64));

    private static Element Failure(Curtain curtain) => Panel(Column(16,
        Heading("StartFailed"),
        Text("", Letters.Plain, Colours.Quiet).Out(out curtain.Reason),
        Gap(8),
        Button("ConsentClose", "Esc", () => World.Current.Part<App>().Quit()))).Width(720).Show(false).Out(out curtain.Failure);

    private static void AddGate(SceneObject o)
    {
        var (gate, languages) = (new PrivacyPolicyManager { mainSceneName = SceneNames.Menu }, new DropDown());
        o.Add(new Canvas())
            .Add(Layers(Low(Question(gate, languages, out var accept).Out(out gate.consentScreen)), Policy().Show(false).Out(out gate.policyText)));
        o.Add(new Greeting { Gate = gate, Languages = languages, Accept = accept });
        o.Add(gate);
    }

    private static Element Policy()
    {
        Element page = null!;
        return Layers(QuestionDialog.Veil(), Panel(Column(20,
            Scroll(Column(20, [.. PrivacyPage.Parts.Select(static part => Column(2, Text(part.Heading, Letters.Label, Colours.Sun), Text(part.Text)))]))
                .Height(660),
            Button("ConsentBack", "Esc", () => page.Show(false)))).Width(900).At(0.5f, 0.5f)).Out(out page);
    }

    private static Element Question(PrivacyPolicyManager gate, DropDown languages, out Element accept) => Panel(Column(16,
        Heading("ConsentTitle"),
        Text("ConsentText", Letters.Plain, Colours.Quiet),
        Choose("Language", languages),
        Button("ConsentAccept", "Enter", gate.AcceptButtonClicked).Out(out accept),
        Row(16,
            Button("ConsentRead", "P", gate.ShowPrivatePolicyClicked).Grow(),
            Button("ConsentClose", "Esc", gate.CloseButtonClicked).Grow()))).Width(720).With(new Welcome());

    /// <summary>
    /// Plays the menu's theme and the clicks of buttons while the question is asked. If the question has been
    /// answered before, the theme begins when the player's own volumes have been loaded.
    /// </summary>
    private sealed class Welcome : Behaviour
    {
        protected override void OnStart()
        {
            var sounds = World.Part<Sounds>();
            sounds.SetDecibels(Mixer.Music, Decibels.FromVolume(SoundManager.FirstMusicVolume));
            sounds.SetDecibels(Mixer.Sound, Decibels.FromVolume(SoundManager.FirstSoundVolume));
            sounds.Play(Overture.Theme, SoundSources.OfThemes);
            foreach (var button in Object.FindAll<Button>(inactive: true)) button.Clicked += () =>
                sounds.Play(Audio.Effect("ui.choose"), SoundSources.OfInterface);
        }
    }

    /// <summary>
    /// Shows the texts of this screen in the system's language, if the game has it, until the player chooses another. The game then uses the same language.
    /// </summary>
    private sealed class Greeting : Behaviour
    {
        internal required PrivacyPolicyManager Gate;
        internal required DropDown Languages;

        /// <summary>The element that gets the focus when a language has been chosen.</summary>
        internal required Element Accept;

        private readonly LanguageType[] all = [.. GameTexts.Languages];
        private (Text Text, string Key)[] said = [];

        private KeyValueStore Store => World.Part<KeyValueStore>();

        protected override void OnCreate()
        {
            said = [.. Object.Scene.FindAll<Text>(inactive: true).Where(static text => text.Value.Any(char.IsLetter))
                .Select(static text => (text, text.Value))];
            Languages.Options = [.. all.Select(LocalizationManager.NameOf)];
            var first = Enum.TryParse<LanguageType>(Store.GetText(OptionsKeysContainer.FirstLanguage), out var chosen) ? chosen
                : World.Part<App>().Languages.Select(Spoken).FirstOrDefault(static language => language is not LanguageType.None, LanguageType.En);
            Languages.Chosen = Math.Max(0, Array.IndexOf(all, first));
            Languages.Changed += chosen =>
            {
                Say(all[chosen]);
                Accept.Object.Need<Button>().TakeFocus();
            };
            Say(all[Languages.Chosen]);
        }

        private LanguageType Spoken(string name) =>
            all.FirstOrDefault(language => name.Equals($"{language}", StringComparison.OrdinalIgnoreCase), LanguageType.None);

        private void Say(LanguageType language)
        {
            var (texts, folders) = (GameTexts.In(language), World.PartIfPresent<UserFolders>());
            texts["PrivacyFolder"] = folders?.Data ?? "";
            foreach (var (text, key) in said) text.Value = Translate(key);
            Gate.policyLink = PrivacyPage.Write(folders, Translate);
            Store.Set(OptionsKeysContainer.FirstLanguage, $"{language}");

            string Translate(string text) => texts.GetValueOrDefault(text) ?? Regex.Replace(text, "~(.+?)~", key => texts[key.Groups[1].Value]);
        }
    }

    /// <summary>Covers the window until the menu is there, so that it is never black. If the menu cannot be loaded, it says why.</summary>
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
            // The menu is missing because a scene could not be loaded, or because something failed after that.
            var scene = context is null ? World.Scenes.Active : World.Scenes.Find(SceneNames.Global);
            if (scene is not { IsLoaded: true } || context is null && !scene.HasProblem) return;
            if (Failure.Object.IsActive) return;
            Reason.Value = problem?.Message ?? "";
            Failure.Show();
        }

        private void Remember(Exception reported, object? about) => problem ??= reported;
    }
}
