using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tells whoever drowns what helps.</summary>
[Screen(SceneNames.Mission)]
internal static class OutOfAir
{
    public static Element Make() => Layers(
        Plate(Row(16, Icon("breath", 32, Colours.Coral), Text("Out of air! Swim up.", Letters.Label, Colours.Cream), Key("Space", Cap.Loud)), Ends.Both)
            .At(0.5f, 0.62f).Show(false).Out(out var plate)).Named("Out of air").With(new Watch { Plate = plate });

    private sealed class Watch : Behaviour, IBean
    {
        internal required Element Plate;

        [Inject] private IPlayerManager playerManager = null!;

        protected override void OnFrame() => Plate.Show(playerManager.IsAlive() && playerManager.IsDrowning);
    }
}
