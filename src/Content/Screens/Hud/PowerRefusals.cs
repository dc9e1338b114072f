using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tells the player why a power did not work: the rope reaches nothing, he is too tired, or he has no jetpack.</summary>
[Screen(SceneNames.Mission)]
internal static class PowerRefusals
{
    public static Element Make() => Layers(
        Reason("rope", "The rope reaches nothing there.").Out(out var hold),
        Reason("runner", "Too tired for the rope.").Out(out var breath),
        Reason("rope", "No hand free for the rope.").Out(out var hand),
        Reason("rope", "The rope isn't back yet.").Out(out var back),
        Reason("rope", "The rope has no room to pull.").Out(out var room),
        Reason("runner", "Too tired for a kick.").Out(out var strength),
        Reason("kick", "Your leg isn't back yet.").Out(out var leg),
        Reason("jetpack", "No jetpack on your back. One lies by the beach.").Out(out var pack),
        Reason("jetpack", "Put your jetpack on in the shop, under Gear.").Out(out var own)).Named("Power refusals").With(new Watch { Hold = hold,
            Breath = breath, Hand = hand, Back = back, Room = room, Strength = strength, Leg = leg, Pack = pack, Own = own }).UnlessCovered(belongsToHud: true);

    private static Element Reason(string icon, string words) =>
        Plate(Row(16, Icon(icon, 28, Colours.Sun), Text(words, Letters.Label, Colours.Cream)), Ends.Both).At(0.5f, 0.62f).Show(false);

    private sealed class Watch : Behaviour, IFactReceiver
    {
        private const float Seconds = 1.5f;

        /// <summary>If the player has moved by fewer metres than this, the rope has not pulled him.</summary>
        private const float Hop = 1.5f;

        internal required Element Hold, Breath, Hand, Back, Room, Strength, Leg, Pack, Own;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private IPlayerManager playerManager = null!;
        [Inject] private IRopeFlyActor rope = null!;
        [Inject] private ISlotsManager slotsManager = null!;
        [Inject] private ISoundManager soundManager = null!;
        [Inject] private IStatsManager statsManager = null!;
        [Inject] private IStorageManager storageManager = null!;
        [Inject] private IWaterManager waterManager = null!;

        private Element? shown;
        private Vector3? thrownFrom;
        private float shownUntil, thrownAt = float.NegativeInfinity, kickedAt = float.NegativeInfinity;
        private bool isTired, wasPulled;

        /// <summary>The rope works again, so an old message is removed.</summary>
        public void ReceiveEvent(RopeShootTargetContainer fact) =>
            (thrownAt, thrownFrom, shown) = (Time.Now, fact.TargetId < 0 ? playerManager.GetPlayerPosition() : null, null);

        /// <summary>Reads the keys itself, because the button of a power that cannot be used is hidden.</summary>
        protected override void OnFrame()
        {
            if (Time.Delta > 0 && (GetEnd() ?? GetReason(GetPressed())) is { } reason)
            {
                if (Time.Now >= shownUntil) soundManager.PlayOneShotUI("UI/Refusal");
                (shown, shownUntil) = (reason, Time.Now + Seconds);
            }
            // This value is for the next throw. During the present one the player's strength may already be used up.
            isTired = !playerManager.IsEnoughStaminaForAction(StaminaActionType.Rope);
            foreach (var plate in (ReadOnlySpan<Element>)[Hold, Breath, Hand, Back, Room, Strength, Leg, Pack, Own])
                plate.Show(plate == shown && Time.Now < shownUntil);
        }

        private Element? GetReason(string? power) => (power, actors.GetCurrentActor()) switch
        {
            // A throw that has just begun needs no message.
            (AbilityNames.RopeAbility, IAvailableToRopeShootActor) when Time.Now > thrownAt && Time.Now < thrownAt + RopeAbilityController.ShootRopeCooldown =>
                Back,
            (AbilityNames.RopeAbility, IAvailableToRopeShootActor thrower) =>
                !thrower.IsCanStartRopeShoot() ? Hand : !RopeMark.HasHold(rope, waterManager) ? Hold : isTired ? Breath : null,
            (AbilityNames.KickAbility, IDefaultPlayerActor walker) when walker.IsOnGround() => Kick(),
            (AbilityNames.JetpackAbility, IAvailableToFlyActor) when statsManager.GetStatValue(StatTypes.AbilityJetpack) <= 0 =>
                storageManager.IsItemBought(UsableType.Jetpack) ? Own : Pack,
            _ => null,
        };

        private Element? Kick()
        {
            if (Time.Now < kickedAt + KickAbilityController.KickCooldown) return Leg;
            if (!playerManager.IsEnoughStaminaForAction(StaminaActionType.Kick)) return Strength;
            kickedAt = Time.Now;
            return null;
        }

        /// <summary>The reason why the rope held but did not move the player.</summary>
        private Element? GetEnd()
        {
            var (before, actor) = (wasPulled, actors.GetCurrentActor());
            wasPulled = actor is IRopeFlyActor;
            return before && actor is IDefaultPlayerActor && thrownFrom is { } from
                && Vector3.Distance(from, playerManager.GetPlayerPosition()) < Hop ? Room : null;
        }

        private string? GetPressed()
        {
            var keys = World.Part<Input>();
            for (var slot = 0; slot < AbilityManager.UsedInputs.Length; slot++)
                if (keys.IsPressed(Controls.KeyOf(AbilityManager.UsedInputs[slot]))) return slotsManager.GetAbilityInSlot(slot)?.GetName();
            return null;
        }
    }
}
