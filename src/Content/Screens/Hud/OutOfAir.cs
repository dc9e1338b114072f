using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tells a drowning player how to get air, and a driver that his engine is under water.</summary>
[Screen(SceneNames.Mission)]
internal static class OutOfAir
{
    public static Element Make() => Layers(
        Advice("Out of air! Swim up.", $"Hold {Controls.CapOf(Keys.Space)}").Out(out var swims),
        Advice("Out of air! Get out.", Controls.CapOf(InputType.Interact)).Out(out var sits),
        Advice("The engine has drowned. Get out.", Controls.CapOf(InputType.Interact)).Out(out var drives)).Named("Out of air")
            .With(new Watch { Swims = swims, Sits = sits, Drives = drives }).UnlessCovered(belongsToHud: true);

    private static Element Advice(string words, string key) =>
        Plate(Row(16, Icon("breath", 32, Colours.Coral), Text(words, Letters.Label, Colours.Cream), Key(key, Cap.Loud)), Ends.Both).At(0.5f, 0.62f).Show(false);

    private sealed class Watch : Behaviour, IBean
    {
        /// <summary>A car whose engine stops under water may still roll out by itself. The message waits this many seconds.</summary>
        private const float Ford = 1;

        private const float Seconds = 3;

        internal required Element Swims, Sits, Drives;

        [Inject] private IPlayerManager playerManager = null!;
        [Inject] private ICurrentActorProcessor actors = null!;

        private float drowned, toldUntil;

        protected override void OnFrame()
        {
            var (drowns, isInside) = (playerManager.IsAlive() && playerManager.IsDrowning, playerManager.IsPlayerCarDrive());
            Swims.Show(drowns && !isInside);
            Sits.Show(drowns && isInside);

            drowned = playerManager.IsAlive() && actors.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true } ? drowned + Time.Delta : 0;
            var keys = World.Part<Input>();
            if (drowned > Ford && (keys.IsHeld(Keys.W) || keys.IsHeld(Keys.S) || keys.IsHeld(Keys.Up) || keys.IsHeld(Keys.Down)))
                toldUntil = Time.Now + Seconds;
            Drives.Show(drowned > 0 && !drowns && Time.Now < toldUntil);
        }
    }
}
