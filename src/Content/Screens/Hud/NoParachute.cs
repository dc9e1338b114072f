using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Warns whoever comes near a jump pad with nothing on his back that opens.</summary>
[Screen(SceneNames.Mission)]
internal static class NoParachute
{
    public static readonly string[] Kinds = ["Item/Parachute/Infantry", "Item/Parachute/Controllable", "Item/Parachute/Glider", "Item/Parachute/Jetpack"];

    public static Element Make() => Layers(
        Plate(Row(16, Icon("parachute", 28, Colours.Coral), Text("You have no parachute with you.", Letters.Label, Colours.Cream)), Ends.Both)
            .At(0.5f, 0.7f).Show(false).Out(out var plate)).Named("No parachute").With(new Watch { Plate = plate });

    private sealed class Watch : Behaviour, IBean
    {
        /// <summary>Metres.</summary>
        private const float Near = 12;

        /// <summary>Seconds between two looks, for which it is said, and until it is said again.</summary>
        private const float Look = 0.3f, Said = 4, Silence = 60;

        internal required Element Plate;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private IMapManager mapManager = null!;
        [Inject] private ISlotsManager slotsManager = null!;
        [Inject] private IStorageManager storageManager = null!;

        private float lastLook, lastSaid = float.NegativeInfinity;

        protected override void OnFrame()
        {
            Plate.Show(Time.Now - lastSaid < Said);
            if (Time.Now - lastLook < Look || Time.Now - lastSaid < Silence) return;
            lastLook = Time.Now;
            if (actors.GetCurrentActor() is IDefaultPlayerActor && actors.GetPlayerPosition(out var player) && IsPadNear(player) && !HasOne()) lastSaid = Time.Now;
        }

        private bool HasOne()
        {
            foreach (var kind in Kinds)
                if (slotsManager.IsItemEquipped(kind) && storageManager.GetItemCount(kind) > 0) return true;
            return false;
        }

        private bool IsPadNear(Vector3 player)
        {
            foreach (var mark in mapManager.Marks)
                if (mark.Type == MapIconType.JumpPad && Vector3.DistanceSquared(mark.Position, player) < Near * Near) return true;
            return false;
        }
    }
}
