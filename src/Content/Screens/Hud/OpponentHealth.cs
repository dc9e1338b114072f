using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>A bar with the health of the opponent whom the player has just hit.</summary>
internal static class OpponentHealth
{
    public static Element Make() =>
        Layers(Bar(1, Colours.Coral, 14).Width(130).Out(out Bar bar).Pad(4).On(Colours.Plate, 11).Free().Show(false).Out(out var place))
            .Named("Opponent").With(new Watch { Bar = bar, Place = place });

    private sealed class Watch : Behaviour, IFactReceiver
    {
        /// <summary>Seconds for which the bar is shown.</summary>
        private const float
            Stays = 5, // after a hit
            StaysEmpty = 0.9f; // after the hit that beats him

        /// <summary>Metres from the head to the bar.</summary>
        private const float Above = 0.42f;

        internal required Bar Bar;
        internal required Element Place;

        [Inject] private INPCManager people = null!;
        [Inject] private ICameraManager cameraManager = null!;

        private int opponent = -1;
        private float until;
        private Transform? body, head;

        void IFactReceiver.ReceiveEvent(HitNPCContainer fact)
        {
            if (!fact.IsPlayerKill || fact.PlayerVehicleKill || fact.CurrentHP <= 0 && fact.OwnerID == opponent && Bar.Value <= 0) return;
            // The bar starts anew for another opponent. Otherwise it would show the health that the previous one has lost.
            if (fact.OwnerID != opponent) Place.Show(false);
            (opponent, until) = (fact.OwnerID, Time.Now + (fact.CurrentHP > 0 ? Stays : StaysEmpty));
            (Bar.Max, Bar.Value) = (fact.MaximumHP, MathF.Max(0, fact.CurrentHP));
        }

        protected override void OnLateFrame()
        {
            if (opponent == -1) return;
            var now = Time.Now < until ? people.GetTargetTransform(opponent) : null;
            if (now is null) opponent = -1;
            // A person who falls gets another body, so the head has to be found again.
            else if (now != body || head is not { IsAlive: true }) head = now.Object.Root.Find("Head")?.Transform;
            body = now;
            var place = (head ?? now)?.Position + Vector3.UnitY * Above;
            var isSeen = now is not null && cameraManager.IsInCameraFrustrum(place!.Value);
            Place.Show(isSeen);
            if (isSeen) Place.Transform.Position = cameraManager.WorldToScreenPoint(place!.Value) with { Z = 0 };
        }
    }
}
