/*
 * Builds the screen for points and stars around a GameStarsView, which receives the score, the
 * button and three bright stars. The score starts at 0 and the stars start hidden.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The stars that the player has got for a quest with points.</summary>
[Screen(SceneNames.Mission)]
internal static class StarsScreen
{
    public static Element Make()
    {
        var view = new GameStarsView { starsObjects = new Element[3] };
        return Layers(
            Evening.Ground(),
            Column(0, Fit.Middle,
                Text("Points", Letters.Label, Colours.Sun).Enter(0),
                Text("0", Letters.Poster, Colours.Cream, Fit.Middle).Out(out view.scoreText).Enter(1),
                Gap(24),
                Row(64, Star(0), Star(1), Star(2)).Enter(2),
                Gap(48),
                Button("Continue", "Enter").Width(300).Out(out view.closeButton).Enter(5)).At(0.5f, 0.45f)).Named("Stars").With(view);

        // The number is the star's index in starsObjects, so it must stay within 0 to 2. The faint
        // star below remains when the bright one is hidden.
        Element Star(int number) => Layers(
            Icon("star", 132, Colours.Cream.Share(0.16f)),
            Icon("star", 132, Colours.Sun).Out(out view.starsObjects[number]).Enter(0).Show(false));
    }
}
