using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Hands for the player until the heads-up display offers them.</summary>
[Share(SceneNames.Mission)]
file sealed class FirstControls : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("First controls", o => o.Add(new Canvas()).Add(Layers(
        LookPad(out _),
        Row(0, [.. Enum.GetValues<InputType>().Where(type => Controls.KeyOf(type) is not Keys.None).Select(KeyOnly)]).At(0, 1))));
}
