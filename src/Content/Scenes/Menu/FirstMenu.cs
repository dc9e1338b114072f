/*
 * Shows the first panel of the menu, where Play continues the game through Door and Quit closes
 * the app.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Menu)]
file sealed class FirstMenu : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("First menu", o =>
    {
        var door = o.Add(new Door());
        var canvas = o.Add(new Canvas());
        canvas.Add(Row(0, Room(), Panel(Column(16,
            Heading("Port Marisol"),
            Button("Play", "Enter", door.Open),
            Button("Quit", "Esc", scene.World.Part<App>().Quit))).Width(480), Room()));
    });

    private sealed class Door : Behaviour, IBean
    {
        /// <summary>
        /// Filled by injection, so Door has to be a bean and is added inside AddBeans.
        /// </summary>
        [Inject] private IGameModeManager gameModeManager = null!;

        public void Open() => gameModeManager.ContinueGame();
    }
}
