using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tells whoever drowns what helps.</summary>
[Screen(SceneNames.Mission)]
internal static class OutOfAir
{
    public static Element Make() => Layers(
        Advice("Out of air! Swim up.", "Space").Out(out var swims),
        Advice("Out of air! Get out.", "F").Out(out var sits)).Named("Out of air").With(new Watch { Swims = swims, Sits = sits });

    private static Element Advice(string words, string key) =>
        Plate(Row(16, Icon("breath", 32, Colours.Coral), Text(words, Letters.Label, Colours.Cream), Key(key, Cap.Loud)), Ends.Both).At(0.5f, 0.62f).Show(false);

    private sealed class Watch : Behaviour, IBean
    {
        internal required Element Swims, Sits;

        [Inject] private IPlayerManager playerManager = null!;

        protected override void OnFrame()
        {
            var (drowns, isInside) = (playerManager.IsAlive() && playerManager.IsDrowning, playerManager.IsPlayerCarDrive());
            Swims.Show(drowns && !isInside);
            Sits.Show(drowns && isInside);
        }
    }
}
