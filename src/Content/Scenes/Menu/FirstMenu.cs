using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Menu)]
file sealed class FirstMenu : IShare
{
    public void AddTo(Scene scene) => scene.Add("First menu", o =>
    {
        var canvas = o.Add(new Canvas());
        canvas.Add(Panel(Column(16,
            Heading("Port Marisol"),
            Button("Play", "Enter", () => scene.World.Scenes.Load(SceneNames.Mission)),
            Button("Quit", "Esc", scene.World.Part<App>().Quit))).Width(480).At(0.5f, 0.5f));
    });
}
