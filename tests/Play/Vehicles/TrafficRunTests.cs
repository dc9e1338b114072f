/*
 * Runs the game frame by frame at chosen places and notes each car that appears, vanishes, gets
 * stuck or leaves the road where it should not. Watch leads: it fills the lane grid with
 * DrawLanes, puts the player on foot or into a car at each place, and calls Look after every
 * frame. Look compares the cars of this frame with those in seen from the frame before, and writes
 * into faults. These are judged only at the end, so one run reports many. IsOnLane finds nothing
 * until DrawLanes has run.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The streets are looked at for a long time, all over the city, on foot and from a car.</summary>
public sealed class TrafficRunTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>Farther away a car is a few pixels, and nobody sees it come.</summary>
    private const float FarEnough = 135;

    /// <summary>
    /// Side of a square in the lane grid, in metres.
    /// </summary>
    private const float Cell = 20;

    /// <summary>The edge of the picture, as a share of its width. A car that leaves the picture there may be removed in the same step.</summary>
    private const float Edge = 0.01f;

    private readonly List<string> faults = [];
    /// <summary>
    /// Where each car that was not parked stood in the frame before. Emptied at every new place.
    /// </summary>
    private readonly Dictionary<int, Vector3> seen = [];
    /// <summary>
    /// The ids of this frame, parked cars included, so that one which has just parked does not
    /// count as vanished.
    /// </summary>
    private readonly HashSet<int> held = [];

    /// <summary>Every car there ever was, and since which frame it has been driving.</summary>
    private readonly Dictionary<int, int> known = [];
    /// <summary>
    /// Counts on through all places and is not set back, as known holds values of it.
    /// </summary>
    private int frame;
    /// <summary>
    /// For each square of the grid, the links that pass through it or near it.
    /// </summary>
    private readonly Dictionary<(int, int), List<(Vector3 From, Vector3 To)>> lanes = [];

    private TrafficManager Traffic => (TrafficManager)game.Ask<ITrafficManager>();

    [Fact, Trait("Length", "Long")]
    public void Half_a_minute_in_the_middle_of_the_city() => Watch([new(-230, 0, 150)], seconds: 30);

    /// <summary>Only one car fits between them.</summary>
    [Fact, Trait("Length", "Long")]
    public void Two_crossings_side_by_side_do_not_lock() => Watch([new(-85, 0, 791)], seconds: 120);

    /// <summary>
    /// Shares ten minutes out evenly: ten districts would get 60 s each. The plan's second axis
    /// runs against the world's Z, hence the minus.
    /// </summary>
    [Fact, Trait("Length", "Long")]
    public void Ten_minutes_in_all_districts() =>
        Watch([.. TownGrowth.Town.Streets.Districts.Select(static district => new Vector3(district.Plan.At.X, 0, -district.Plan.At.Y))],
            seconds: 600f / TownGrowth.Town.Streets.Districts.Count);

    /// <summary>
    /// Places with an even index are watched on foot and those with an odd one from a car, so a
    /// single place is watched on foot.
    /// </summary>
    private void Watch(Vector3[] places, float seconds)
    {
        DrawLanes();
        player.FreezeHp(true);
        var networks = TownGrowth.Town.Networks;
        var (most, sum, frames) = (0, 0L, 0);
        for (var i = 0; i < places.Length; i++)
        {
            var isDriving = i % 2 == 1;
            if (isDriving) GetIn(networks.Lanes[networks.NearestLane(places[i])]);
            else player.TeleportPlayer(networks.Foot[networks.NearestFoot(places[i])].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, isForceTeleport: true);
            game.Run(4);
            // Cars of the last place would otherwise all be reported as vanished. An empty seen
            // also tells Look that it has nothing to compare with.
            seen.Clear();
            var driver = new StreetDriver(game, i);
            if (isDriving) driver.Begin();
            for (var left = seconds; left > 0; left -= Clock.Step)
            {
                if (isDriving) driver.Steer();
                game.Frame();
                Look(seen.Count == 0);
                (most, sum, frames) = (Math.Max(most, Traffic.CountMoveCar), sum + Traffic.CountMoveCar, frames + 1);
            }
            driver.LetGo();
            output.WriteLine($"{places[i]:0} {(isDriving ? "driving" : "on foot")}: {Traffic.CountMoveCar} cars drive, {Traffic.CountParkingCar} stand");
        }
        output.WriteLine($"{frames * Clock.Step:0} s, {sum / (float)frames:0.0} driving cars on average, {most} at most, {faults.Count} faults");
        // This is the peak over the whole run, not the average written above.
        Assert.InRange(most, 5, game.Ask<IQualityManager>().GetMaxMovingCarCount());
        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(40)));
        Assert.Empty(game.Problems);
    }

    /// <summary>A car of his own, in the lane.</summary>
    private void GetIn(LanePoint lane)
    {
        player.TeleportPlayer(lane.Place + Vector3.UnitY * 0.3f, Quaternion.Identity, isForceTeleport: true);
        game.Run(2.5f);
        // Lane directions are flat: their Y is the world's Z.
        var turn = Maths.LookRotation(new(lane.Direction.X, 0, lane.Direction.Y));
        var status = VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko"), game.Ask<IRuntimeGeneratorID>().GetUniqueID(), lane.Place, turn, default);
        Traffic.AddVehicleControl(status);
        // Somebody may push him away from the door.
        for (var tries = 0; tries < 5 && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is not ICarPlayerActor; tries++)
        {
            // The car is asked for its place at each try, as it may have been moved. He is put 1.9
            // m to its left. A try takes about four seconds, so five of them some twenty.
            if (Traffic.GetVehiclePositionAndRotation(status.VehicleID, out var place, out turn))
                player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
            game.Run(1);
            game.Tap(Keys.F);
            game.Run(3);
        }
        Assert.True(game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, $"He cannot get into the car at {lane.Place}: {game.Ask<ICurrentActorProcessor>().GetCurrentActor()?.GetType().Name}.");
    }

    private void Look(bool isFirst)
    {
        held.Clear();
        frame++;
        foreach (var car in Traffic.Cars)
        {
            held.Add(car.Id);
            var place = car.Transform.Position;
            // True only the first time an id is met in the whole run. A car that comes back is not
            // new.
            var isNew = known.TryAdd(car.Id, frame);
            // Cars that come from the kerb, drive round a jam or have just backed out of one may wait a little.
            if (car.Parking || car.Joins || car.Detour is not null || car is { LastNode: null, Velocity: 0 } || !seen.ContainsKey(car.Id)) known[car.Id] = frame;
            // The cars of the scenery that become real when somebody is near stand where they stood.
            if (!isFirst && isNew && !car.Parking && IsInView(place)) faults.Add($"{car.Id} appears at {place:0}, {Vector3.Distance(place, player.GetPlayerPosition()):0} m away.");
            if (game.Ask<ISmartCarManager>().IsContainsParentId(car.Id)) faults.Add($"{car.Id} has two owners.");
            // The two checks below are only for cars that drive by themselves along the lanes.
            if (car.Parking || car.CurrentState != TrafficCar.State.Simple) continue;
            if (car.HeldUp > 60) faults.Add($"{car.Id} has been held up for {car.HeldUp:0} s at {place:0}.");
            // The excused cases above set the count back. One last excused in frame 1000 can be
            // blamed from frame 1181 on.
            if (frame - known[car.Id] > 180 && !IsOnLane(place)) faults.Add($"{car.Id} has left the road at {place:0}.");
        }
        foreach (var (id, place) in seen)
            if (!held.Contains(id) && IsInView(place) && !IsElsewhere(id)) faults.Add($"{id} vanishes at {place:0}, {Vector3.Distance(place, player.GetPlayerPosition()):0} m away.");
        // Only now, after the comparison, may this frame take the place of the last one.
        seen.Clear();
        foreach (var car in Traffic.Cars)
            if (!car.Parking) seen.Add(car.Id, car.Transform.Position);
    }

    /// <summary>Knocked about, or driven by the player.</summary>
    private bool IsElsewhere(int id) => game.Ask<ISmartCarManager>().IsContainsParentId(id) || player.IsCarIDPlayer(id);

    /// <summary>
    /// The point tested is 1.5 m above the car's place. It must be near enough, before the camera,
    /// inside the picture (X between 0.01 and 0.99) and not hidden by anything on the City layer.
    /// </summary>
    private bool IsInView(Vector3 place)
    {
        var camera = game.Ask<ICameraManager>();
        var roof = place + Vector3.UnitY * 1.5f;
        return Vector3.Distance(place, camera.GetGameCameraPosition()) < FarEnough && camera.WorldToViewportPoint(roof) is { X: > Edge and < 1 - Edge, Y: > 0 and < 1, Z: > 0 }
            && !Physics.Line(camera.GetGameCameraPosition(), roof, out _, GameLayers.City);
    }

    /// <summary>
    /// Looking in one square is enough, because DrawLanes enters each link with a margin of 4 m,
    /// more than the 3.2 m asked for here.
    /// </summary>
    private bool IsOnLane(Vector3 place)
    {
        if (!lanes.TryGetValue(CellOf(place), out var near)) return false;
        foreach (var (from, to) in near)
            if (Flat.Distance(place, place, from, to) < 3.2f) return true;
        return false;
    }

    private void DrawLanes()
    {
        var points = TownGrowth.Town.Networks.Lanes;
        foreach (var lane in points)
            foreach (var link in lane.Links)
            {
                // Enters the link in each square that its widened box touches. From X 18 to X 30
                // it becomes 14 to 34, so squares 0 and 1 both get it. A slanting link lands in
                // some squares it does not cross, which only costs a few more comparisons.
                var (from, to) = (lane.Place, points[link].Place);
                var (x1, z1) = CellOf(Vector3.Min(from, to) - new Vector3(4));
                var (x2, z2) = CellOf(Vector3.Max(from, to) + new Vector3(4));
                for (var x = x1; x <= x2; x++)
                    for (var z = z1; z <= z2; z++)
                    {
                        if (!lanes.TryGetValue((x, z), out var cell)) lanes[(x, z)] = cell = [];
                        cell.Add((from, to));
                    }
            }
    }

    /// <summary>
    /// Rounds down and not towards zero: X -5 belongs to square -1 and X 5 to square 0. A plain
    /// cast would put both into 0.
    /// </summary>
    private static (int, int) CellOf(Vector3 place) => ((int)MathF.Floor(place.X / Cell), (int)MathF.Floor(place.Z / Cell));
}
