using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You steal cars and bring them back to Jo's hall. Each time the quest is played, another one is missing.</summary>
internal static class ReturnToSender
{
    /// <summary>The percentage of its health above which a car is in one piece.</summary>
    private const int Whole = 35;

    private static Spot Hall => Spot.Road(657, 752);

    /// <summary>Removes the car, so that the player cannot bring the same one twice.</summary>
    private static readonly Template IntoTheHall = new("Into the hall", static o => o.Add(new TakesIn()));

    public static readonly Story Story = new("Vehicle/FindVehicle_1", "Return to Sender",
        "Everything in Jo's hall has an owner. Some of it is still driving about.")
    {
        Start = static () => Spot.At(680, 758),
        After = ["Vehicle/VehicleSpying_1"],
        IsRepeatable = true,
        Steps = static () =>
        [
            Talk(Jo.Says("One is missing. It goes about the city as if it belonged to nobody."),
                You.Says("I steal it?"), Jo.Says("You tell it that it was missed.")),
            // One car of each kind is put into the city, so that the player is sure to find it.
            Bring("Car/VanOstrelburger", Spot.Kerb(560, 640), mayBeLost: true),
            Bring("Car/Ambulance", Spot.Kerb(800, 600), mayBeLost: true),
            Bring("Car/Taxi", Spot.Kerb(680, 560), mayBeLost: true),
            PoliceForget(),
            Find(("Car/VanOstrelburger", "burger van"), ("Car/Ambulance", "ambulance"), ("Car/Taxi", "taxi"))
                .Errand("Find the car that is missing, and take it: {0}."),
            DriveTo(Hall, least: Whole).Errand("Bring it to Jo's hall in one piece."),
            GetOutAt(Hall).Errand("Get out. Right here is fine."),
            PoliceForget(),
            Wait(0.5f),
            Put(IntoTheHall, Hall),
            Wait(1.5f), // the player may have jumped out and still be rolling
            Talk(Jo.Says("Thank you. That was the last one."), You.Says("So nothing is missing now?"), Jo.Says("One is.")),
        ],
        Pays = [Pay(350, 90), Pay(220, 45)],
        Raises = 3,
    };

    private sealed class TakesIn : Behaviour
    {
        private const float ArmsLength = 6;

        private (IVehicleManager? Owner, int Id) brought;

        protected override void OnEnable()
        {
            var scene = SceneContext.Instance;
            var (player, ids) = (scene.GetBean<IPlayerManager>(), new List<int>());
            var (here, nearest, found) = (player.GetPlayerPosition(), ArmsLength, (Owner: (IVehicleManager?)null, Id: -1));
            foreach (var owner in (IVehicleManager[])[scene.GetBean<ISmartCarManager>(), scene.GetBean<ITrafficManager>()])
            {
                ids.Clear();
                owner.GetIDsInSphereNonAlloc(here, ArmsLength, ids);
                foreach (var id in ids)
                    if (owner.GetVehiclePositionAndRotation(id, out var place, out _) && Vector3.Distance(place, here) is var distance && distance < nearest)
                        (nearest, found) = (distance, (owner, id));
            }
            brought = found;
        }

        /// <summary>The car disappears during the talk, while the camera shows Jo.</summary>
        protected override void OnFrame()
        {
            if (brought.Owner is null || !SceneContext.Instance.GetBean<IDialogUIController>().IsTalking) return;
            brought.Owner.ForcedRemoveObjectByID(brought.Id);
            brought = default;
        }
    }
}
