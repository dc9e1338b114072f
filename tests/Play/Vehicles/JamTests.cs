using System.Runtime.CompilerServices;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The player stands in everybody's way on a crossing, shunts to and fro there, and leaves again.</summary>
public sealed class JamTests(ITestOutputHelper output) : CityPlay
{
    private const float Near = 80, Blocked = 60, Left = 60;

    private static readonly LayerMask vehicles = GameLayers.Vehicles;

    private readonly Collider[] found = new Collider[64];
    private readonly Dictionary<(int, int), int> touching = [];
    private readonly HashSet<int> climbed = [], overturned = [], smart = [], pushed = [];
    private readonly List<int> ids = [];
    private readonly Dictionary<int, float> since = [], shoved = [];
    private readonly Dictionary<int, Vector3> places = [];

    private TrafficManager Traffic => (TrafficManager)game.Ask<ITrafficManager>();
    private SmartCarManager Smart => (SmartCarManager)game.Ask<ISmartCarManager>();

    [Theory, Trait("Length", "Long")]
    [InlineData(-478, 330, true), InlineData(-700, -380, true), InlineData(-230, 150, true), InlineData(-85, 791, true), InlineData(-520, -700, true), InlineData(700, 820, true)]
    [InlineData(110, 150, true), InlineData(620, -525, true), InlineData(-440, 400, true), InlineData(880, -530, true), InlineData(-905, 640, true)]
    [InlineData(-478, 330, false), InlineData(-700, -380, false), InlineData(-230, 150, false), InlineData(-85, 791, false), InlineData(-520, -700, false), InlineData(700, 820, false)]
    public void Nobody_drives_into_a_crossing_that_is_blocked(float x, float z, bool shunts)
    {
        player.FreezeHp(true);
        var crossing = FindCrossing(new(x, 0, z));
        var own = GetIn(crossing);
        var hands = new Hands(game);
        var (way, since) = (1, 0f);
        for (var left = Blocked; left > 0; left -= Clock.Step)
        {
            if (shunts)
            {
                since += Clock.Step;
                var away = Vector3.Dot(player.GetPlayerPosition() - crossing.Place, player.GetPlayerTransform().Forward);
                if (since > 2.2f || since > 0.7f && (away * way > 5)) (way, since) = (-way, 0);
                hands.Press(Keys.W, way > 0);
                hands.Press(Keys.S, way < 0);
                hands.Press(Keys.A, way > 0 && ((int)(left / 5) & 1) == 0);
                hands.Press(Keys.D, way > 0 && ((int)(left / 5) & 1) == 1);
            }
            game.Frame();
            Look(own, left);
        }
        hands.LetGo();
        var jam = Describe(crossing.Place, own);
        game.Show($"jam {x:0} {z:0} {shunts}");
        // He goes, on foot and for good.
        var (during, climbs, rolls) = (touching.Count, climbed.Count, overturned.Count);
        LeaveFor(crossing.Place);
        game.Run(Left);
        var after = Describe(crossing.Place, own);
        output.WriteLine($"RESULT {crossing.Place:0} {(shunts ? "shunting" : "standing")}: {during} pairs touched ({touching.Values.Sum() / 50f:0} s), {climbs} climbed, {rolls} overturned, {pushed.Count} ran into the player, {smart.Count} smart; at the end {jam}; a minute later {after}");
        Assert.True(during == 0 && climbs == 0 && rolls == 0, $"{during} {climbs} {rolls}");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void His_own_car_is_out_of_the_jam_once_he_has_left_it()
    {
        var (crossing, quests) = (FindCrossing(new(-478, 0, 330)), (QuestManager)game.Ask<IQuestManager>());
        game.Desert();
        Smart.IsEnabled = Traffic.IsEnabled = true;
        var turn = Maths.LookRotation(new(crossing.Direction.X, 0, crossing.Direction.Y));
        player.TeleportPlayer(crossing.Place + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
        game.Run(3);
        game.ClearGround(crossing.Place, 20);
        var id = Helper(quests).SpawnQuestCarAtPosition("Vehicle/Car/Kelvo", [], CarBehaviourType.None, crossing.Place + Vector3.UnitY * 0.1f, turn, VehicleGroup.Player);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => player.IsCarIDPlayer(id), within: 8, "Getting in");
        foreach (var (x, z) in ((float, float)[])[(2.6f, 0), (0, 5), (0, -5)])
            Smart.SpawnSmartCar("Vehicle/Car/Kelvo", [], crossing.Place + Vector3.Transform(new(x, 0.1f, z), turn), turn, -1);
        game.Run(4);
        Update(quests);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "Getting out");
        game.Until(() => Update(quests).GetQuestVehicleStatusById(id) is { } status && Vector3.Distance(status.CurrentPosition, crossing.Place) > 14, within: 12, "Setting it down");
        Assert.Empty(game.Problems);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "questVehicleHelper")]
    private static extern ref QuestVehicleHelper HelperField(QuestManager quests);

    private static QuestVehicleHelper Helper(QuestManager quests) => HelperField(quests);

    /// <summary>As a running quest does in every frame.</summary>
    private static QuestVehicleHelper Update(QuestManager quests)
    {
        Helper(quests).UpdateProcess();
        return Helper(quests);
    }

    private void LeaveFor(Vector3 place)
    {
        var (networks, turn) = (TownGrowth.Town.Networks, player.GetPlayerTransform().Rotation);
        var aside = networks.Foot.Where(foot => Vector3.Distance(foot.Place, place) is > 30 and < 60).MinBy(foot => Vector3.Distance(foot.Place, place))!;
        game.Tap(Keys.F);
        game.Run(4);
        player.TeleportPlayer(aside.Place + Vector3.UnitY * 0.3f, turn, isForceTeleport: true);
    }

    private string Describe(Vector3 crossing, int own)
    {
        var (standing, moving, held, sum) = (0, 0, 0, 0);
        foreach (var car in Traffic.Cars)
            if (!car.Parking && car.Id != own && Vector3.Distance(car.Transform.Position, crossing) < 60)
            {
                if (car.HeldUp > 20) held++;
                if (car.Velocity < 0.3f) standing++;
                else moving++;
            }
        Smart.GetIDsInSphereNonAlloc(crossing, 60, ids);
        foreach (var id in ids)
            if (id != own) sum++;
        return $"{moving} drive, {standing} stand, {held} held up for 20 s, {sum} smart";
    }

    private void Look(int own, float left)
    {
        places.Clear();
        foreach (var car in Traffic.Cars)
            if (!car.Parking) places[car.Id] = car.Transform.Position;
        Smart.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), Near, ids);
        foreach (var id in ids)
        {
            if (smart.Add(id)) since[id] = Time.Now;
            places[id] = default;
        }
        foreach (var id in places.Keys)
        {
            if (id == own || ((IVehicleManager?)(Traffic.IsContainsParentId(id) ? Traffic : Smart.IsContainsParentId(id) ? Smart : null)) is not { } owner) continue;
            var vehicle = (HeldVehicle)(owner == Traffic ? Traffic.Cars.First(car => car.Id == id) : Smart.GetCarById(id)!);
            var (root, size) = (vehicle.Transform, vehicle.Info.VehicleDimensions);
            if (Vector3.Distance(root.Position, player.GetPlayerPosition()) > Near) continue;
            if (root.Up.Y < 0.5f && overturned.Add(id)) output.WriteLine($"  {left:0} s left: {Name(id)} is overturned at {root.Position:0}");
            var count = Physics.Overlap(Form.Box(root.ToWorld(new(0, size.Y / 2 + 0.1f, 0)), size with { Y = size.Y * 0.8f }, root.Rotation), found, vehicles);
            for (var i = 0; i < count; i++)
            {
                var other = found[i];
                if (other.IsTrigger || other.Object.Root == root.Object || other.Object.Root.Get<IVehiclePresenter>() is not { } shown) continue;
                if (shown.ID == own)
                {
                    // Who drives into whom.
                    if (!shoved.ContainsKey(id) && player.GetPlayerVelocity().Length() < 0.5f && Speed(id) > 0.5f && pushed.Add(id)) output.WriteLine($"  {left:0} s left: {Name(id)} runs into the player");
                    shoved[id] = Time.Now;
                    continue;
                }
                // What the player has just shoved is his own doing.
                if (IsShoved(id) || IsShoved(shown.ID)) continue;
                var pair = (Math.Min(id, shown.ID), Math.Max(id, shown.ID));
                touching[pair] = touching.GetValueOrDefault(pair) + 1;
                if (touching[pair] == 1) output.WriteLine($"  {left:0} s left: {Name(id)} touches {Name(shown.ID)}");
                if (root.Position.Y - other.Object.Root.Transform.Position.Y > 0.6f && climbed.Add(id)) output.WriteLine($"  {left:0} s left: {Name(id)} stands on {Name(shown.ID)}");
            }
        }
    }

    private bool IsShoved(int id) => shoved.TryGetValue(id, out var at) && Time.Now - at < 4;

    private float Speed(int id) => Traffic.Cars.FirstOrDefault(car => car.Id == id) is { } car ? car.CurrentState == TrafficCar.State.Simple ? car.Velocity : car.Body!.Velocity.Length() : Smart.GetCarById(id)?.Body!.Velocity.Length() ?? 0;

    private float Age(int id) => since.TryGetValue(id, out var from) ? Time.Now - from : 0;

    private string Name(int id)
    {
        if (Traffic.Cars.FirstOrDefault(car => car.Id == id) is { } car) return $"{id} ({(car.Parking ? "parked" : "traffic")} {car.CurrentState} driver {car.HasLivingDriver} {car.Velocity:0.0} m/s held {car.HeldUp:0} squeeze {car.Squeezing:0})";
        return Smart.GetCarById(id) is { } mind ? $"{id} (smart {mind.BehaviourController.CurrentBehaviourType} {mind.BehaviourController.CurrentState?.Name} {mind.Body!.Velocity.Length():0.0} m/s free {mind.Autopilot.FreeWay:0.0} passing {mind.Autopilot.Passing} back {mind.Autopilot.IsBackingOff} seen as {Age(id):0.0} s)" : $"{id} (other)";
    }

    private static LanePoint FindCrossing(Vector3 place)
    {
        var lanes = TownGrowth.Town.Networks;
        // The middle of its crossing: where a real one has other ways beside it.
        return lanes.Lanes[lanes.NearestLane(place, lane => lane.Flags.HasFlag(LaneFlags.Junction)
            && lanes.Lanes.Count(other => other.Flags.HasFlag(LaneFlags.Junction) && Vector3.Distance(other.Place, lane.Place) < 8) > 7)];
    }

    /// <summary>A car of his own, in the middle.</summary>
    private int GetIn(LanePoint lane)
    {
        player.TeleportPlayer(lane.Place + Vector3.UnitY * 0.3f, Quaternion.Identity, isForceTeleport: true);
        game.Run(2.5f);
        var (turn, id) = (Maths.LookRotation(new(lane.Direction.X, 0, lane.Direction.Y)), 0);
        for (var tries = 0; tries < 5 && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is not ICarPlayerActor; tries++)
        {
            game.ClearGround(lane.Place, 9);
            player.TeleportPlayer(lane.Place + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
            id = Smart.SpawnSmartCar("Vehicle/Car/Kelvo", [], lane.Place + Vector3.UnitY * 0.1f, turn, -1);
            game.Run(0.5f);
            game.Tap(Keys.F);
            game.Run(4);
        }
        Assert.True(game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, $"He cannot get into the car at {lane.Place}.");
        return id;
    }
}
