using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The speaker's name and words, at the foot of the screen.</summary>
[Screen(SceneNames.Mission)]
internal static class TalkScreen
{
    public static Element Make()
    {
        var view = new DialogView { continueButton = new() { TakesFocus = false }, exitButton = Press("Esc") };
        var ear = new Ear();
        return Layers(
            Element.New("Next").With(view.continueButton).With(new ButtonClickSound { sound = SoundType.MenuTabSelect }),
            // A click anywhere shows the next words. So does the key E, with which the player may just have begun the talk.
            Element.New("Everywhere").Block().With(Also("E")).On(static (pen, place) =>
                pen.Gradient(place with { Top = place.Bottom - 460 }, Colours.Ink.Share(0), Colours.Ink.Share(0.94f))),
            Element.New("Leap").With(Also("Space")),
            Column(8,
                Layers(
                    Text("", Letters.Title, Colours.Cream).Out(out view.actorText).Out(out view.actorPanel),
                    Row(16, Icon("phone", 44, Colours.Sun), Text("", Letters.Title, Colours.Cream).Out(out view.callerText))
                        .Out(out view.phoneImage)).Height(72),
                Text("", Letters.Speech, Colours.Cream).Out(out view.dialogText).Height(92),
                Row(32, Hint("Enter", "Go on").With(Also("Enter", isForPlaying: false)),
                    Hint("Esc", "Skip").With(view.exitButton),
                    Note("On the phone").Out(out view.phoneSpeechImage))).Pad(0, 0, 0, 44).At(0.5f, 1).Out(out var words))
            .Named("Talk").With(view).With(ear).Sized(size => words.Width(MathF.Min(size.X - 144, 1660)));

        Button Also(string key, bool isForPlaying = true)
        {
            var button = Press(key);
            button.Clicked += () =>
            {
                if (ear.Listens(isForPlaying)) view.continueButton.Click();
            };
            return button;
        }
    }

    private static Button Press(string key) => new() { Key = key, TakesFocus = false };

    /// <summary>
    /// Ignores keys that were not meant for the talk. A player who is still shooting or jumping
    /// when somebody begins to speak would otherwise skip the first words.
    /// </summary>
    private sealed class Ear : Behaviour
    {
        /// <summary>Seconds after the first words until a key counts.</summary>
        private const float
            Glance = 0.3f, // keys that are also used for playing
            Blink = 0.1f; // all other keys

        /// <summary>After an ignored key, the player must press none for this many seconds before keys count again.</summary>
        private const float Rest = 0.6f;

        private float begin, pressed;

        /// <summary>Whether a key that has just been pressed counts.</summary>
        public bool Listens(bool isForPlaying)
        {
            var now = Time.UnscaledNow;
            if (now >= begin + (isForPlaying ? Glance : Blink) && now >= MathF.Min(pressed, begin + Rest) + Rest) return true;
            pressed = now;
            return false;
        }

        protected override void OnEnable() => (begin, pressed) = (Time.UnscaledNow, float.NegativeInfinity);
    }
}
