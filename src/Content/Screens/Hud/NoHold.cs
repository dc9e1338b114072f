using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tells whoever throws the rope at the sky why it stays in his hand.</summary>
[Screen(SceneNames.Mission)]
internal static class NoHold
{
    public static Element Make() => Layers(
        Plate(Row(16, Icon("rope", 28, Colours.Sun), Text("The rope reaches nothing there.", Letters.Label, Colours.Cream)), Ends.Both)
            .At(0.5f, 0.62f).Show(false).Out(out var plate)).Named("No hold").With(new Watch { Plate = plate });

    private sealed class Watch : Behaviour, IBean
    {
        private const float Seconds = 1.5f;

        private static readonly InputType[] slots = [InputType.Ability1, InputType.Ability2, InputType.Ability3];

        internal required Element Plate;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private IRopeFlyActor rope = null!;
        [Inject] private ISlotsManager slotsManager = null!;
        [Inject] private ISoundManager soundManager = null!;
        [Inject] private IWaterManager waterManager = null!;

        private readonly Dictionary<AbilityInfo, int> powers = [];
        private float shownUntil;

        /// <summary>The power's own button is away then, and does not hear its key.</summary>
        protected override void OnFrame()
        {
            if (Time.Delta > 0 && IsThrown() && actors.GetCurrentActor() is IAvailableToRopeShootActor thrower && thrower.IsCanStartRopeShoot() && !HasHold())
            {
                if (Time.Now >= shownUntil) soundManager.PlayOneShotUI("UI/Refusal");
                shownUntil = Time.Now + Seconds;
            }
            Plate.Show(Time.Now < shownUntil);
        }

        private bool IsThrown()
        {
            var (keys, slot) = (World.Part<Input>(), 0);
            while (slot < slots.Length && !keys.IsPressed(Controls.KeyOf(slots[slot]))) slot++;
            if (slot == slots.Length) return false;
            powers.Clear();
            slotsManager.GetAllEqippedAbilities(powers);
            foreach (var (power, at) in powers)
                if (at == slot) return power.GetName() == AbilityNames.RopeAbility;
            return false;
        }

        private bool HasHold()
        {
            var aim = rope.GetCurrentShootInfo();
            return aim.GotObject && (aim.TargetID >= 0 || !waterManager.IsInWater(aim.RopeRayHitPosition));
        }
    }
}
