using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The way to skip a cut scene. Everything else on the screen is hidden during the scene.</summary>
[Screen(SceneNames.Mission)]
internal static class SkipScreen
{
    public static Element Make()
    {
        var view = new CutsceneView { skipButton = new Button { Key = "Space", TakesFocus = false } };
        return Layers(Hint("Space", "Skip").Pad(22, 14).On(Colours.Plate).With(view.skipButton).Enter(0).At(0.97f, 0.96f)).Named("Cut scene").With(view);
    }
}
