/*
 * Builds the display of a treadmill run and animates the points that fly to the sum. Make ties one
 * TreadmillView to the texts it fills. One AdditionFlight goes both to that view, as its animator,
 * and onto the additionText element, because it moves the element it sits on. Play restarts the
 * flight, and OnFrame then shifts, scales and fades the text until Length has passed.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The screen of a run on the treadmill.</summary>
[Screen(SceneNames.Mission)]
internal static class TreadmillScreen
{
    public static Element Make()
    {
        var view = new TreadmillView();
        var added = new AdditionFlight();
        view.additionAnimator = added;
        return Layers(
            LookPad(out _),
            Plate(Row(40,
                Row(12, Icon("clock", 40, Colours.Cream), Text("00:00", Letters.Large(48), Colours.Cream).Out(out view.timeText)),
                Row(12, Icon("runner", 40, Colours.Sun), Text("0", Letters.Large(48), Colours.Sun).Out(out view.totalCoinsText))), Ends.Both).At(0.5f, 0),
            Layers(
                Plate(Column(0, Fit.Middle, Text("", Letters.Title, Colours.Cream, Fit.Middle).Out(out view.currentCoinsText),
                    Note("The faster, the more each step counts.")), Ends.Both).At(0.5f, 0.5f),
                Text("", Letters.Poster, Colours.Sun, Fit.Middle).Out(out view.additionText).With(added).Opacity(0)
                    .At(0.5f, 0.5f)).Height(130).Width(700).At(0.5f, 0.14f),
            MoveStick().At(0.22f, 1),
            KeyPlate(
                Row(12, Key(Controls.CapOf(Keys.W), Cap.Loud), Text("Tap to run", Letters.Label, Colours.Cream)).Pad(16, 0),
                Offer("Step down", InputType.MiniGameEnd))).Pad(Space.Edge, 40).Named("Treadmill").With(view);
    }

    /// <summary>Makes new points fly to the sum. The more points, the larger the text.</summary>
    private sealed class AdditionFlight : Behaviour, IAdditionAnimator
    {
        private const float Length = 0.9f, Height = 150;

        /// <summary>
        /// Starts at Length, so that OnFrame does nothing before the first Play.
        /// </summary>
        private float age = Length, size;

        /// <summary>
        /// Resetting age also restarts a flight that is still under way. An effect with the value 2
        /// starts at the scale 1 + 0.25 * 2 = 1.5.
        /// </summary>
        public void Play(EffectAddition effect) => (age, size) = (0, 1 + 0.25f * (int)effect);

        protected override void OnFrame()
        {
            // Tested before age grows, so the frame that crosses Length is still drawn.
            if (age >= Length) return;
            age += Time.Delta;
            var share = Motion.Settle(age, Length);
            Transform.LocalScale = new(float.Lerp(size, 0.6f, share));
            Need<Element>().Opacity(1 - share).Nudge(0, Height * share);
        }
    }
}
