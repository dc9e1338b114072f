namespace Ostrel.Zelkor.Content;

/// <summary>Lessons, which are shown over the game and over the menu.</summary>
[Share(SceneNames.Global)]
file sealed class Tutorial : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Tutorial", o =>
        {
            var view = new TutorialView();
            o.Add(new Canvas { Order = 50 }).Add(Lessons.Overlay(view));
            o.Add(view);
            o.Translate(outlivesScenes: true);
        });
        scene.AddBeans("Lessons", new TutorialManager { scenarios = [Lessons.FirstSteps], customScenarios = Lessons.Kicking });
    }
}
