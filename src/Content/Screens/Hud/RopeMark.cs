using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// A sign beside the crosshair that tells whether the rope would pull the player up or only hold him. It is hidden if the rope reaches nothing.
/// </summary>
[Screen(SceneNames.Mission)]
internal static class RopeMark
{
    private static readonly Vector2 beside = new(38, -30);

    public static Element Make()
    {
        var (up, hold) = (Icon("leap", 24, Colours.Ink).Pad(4).On(Colours.Sun, Space.Corner).Free().Show(false),
            Icon("rope", 24, Colours.Cream).Pad(4).On(Colours.Plate, Space.Corner).Free().Show(false));
        up.AnchoredPosition = hold.AnchoredPosition = beside;
        return Layers(up, hold).Named("Rope mark").With(new Watch { Up = up, Hold = hold }).UnlessCovered(belongsToHud: true);
    }

    /// <summary>Whether the rope would hold at the point at which the player aims. It does not hold in water.</summary>
    public static bool HasHold(IRopeFlyActor rope, IWaterManager water)
    {
        var aim = rope.GetCurrentShootInfo();
        return aim.GotObject && (aim.TargetID >= 0 || !water.IsInWater(aim.RopeRayHitPosition));
    }

    private sealed class Watch : Behaviour, IBean
    {
        internal required Element Up, Hold;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private IRopeFlyActor rope = null!;
        [Inject] private ISlotsManager slotsManager = null!;
        [Inject] private IWaterManager waterManager = null!;

        protected override void OnFrame()
        {
            var holds = HasRope() && actors.GetCurrentActor() is IAvailableToRopeShootActor thrower
                && thrower.IsCanStartRopeShoot() && HasHold(rope, waterManager);
            var leadsUp = holds && rope.LeadsUp();
            Up.Show(leadsUp);
            Hold.Show(holds && !leadsUp);
        }

        private bool HasRope()
        {
            for (var slot = 0; slot < AbilityManager.UsedInputs.Length; slot++)
                if (slotsManager.GetAbilityInSlot(slot)?.GetName() == AbilityNames.RopeAbility) return true;
            return false;
        }
    }
}
