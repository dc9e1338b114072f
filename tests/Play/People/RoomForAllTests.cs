/*
 * These tests read the people of the streets from PedestrianManager at a fixed hour and measure
 * distances, colours and seats. LookAround visits several places and counts over many looks, so
 * that its limits are shares of what was seen and a rare slip is allowed. The other tests change
 * something near people, such as a van, the player or the benches, and watch what they do. All of
 * them fill the one dictionary, people, so whatever must outlast the next GetPresenters has to be
 * copied out first.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>People in the streets have room, and a look of their own.</summary>
public sealed class RoomForAllTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>Metres between the middles of two people: nearer than this they stand in each other.</summary>
    private const float InEachOther = 0.45f;

    /// <summary>
    /// Two people farther apart than this many metres are not compared for their looks.
    /// </summary>
    private const float Neighbours = 25;

    /// <summary>
    /// The order matters: the short test takes only the first four.
    /// </summary>
    private static readonly (float X, float Z)[] places = [(-620, -420), (-850, 248), (-600, -520), (-500, -60), (-795, 140), (-881, 492), (500, 60), (-890, 935), (-150, 10), (594, -772)];

    private readonly Dictionary<int, IBaseNPCPresenter> people = [];

    [Fact]
    public void Nobody_stands_in_anybody_and_no_two_look_alike() => LookAround(12.5f, count: 4);

    [Theory, Trait("Length", "Long"), InlineData(9.5f), InlineData(18.75f), InlineData(22.5f)]
    public void Nor_at_any_hour_in_ten_places(float hour) => LookAround(hour, places.Length);

    /// <summary>Vans stand across the way of those who are walking there.</summary>
    [Fact]
    public void Nobody_walks_into_a_parked_car()
    {
        var (streets, characters, ways) = ((PedestrianManager)game.Ask<IPedestrianManager>(), game.Ask<INPCManager>(), TownGrowth.Town.Networks);
        var cars = (SmartCarManager)game.Ask<ISmartCarManager>();
        game.World.Scenes.Find<SkyView>()!.Hour = 12.5f;
        player.TeleportPlayer(ways.Foot[ways.NearestFoot(new(-620, 0, -420))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, true);
        Dictionary<int, Transform> vans = [];
        HashSet<int> against = [];
        for (var look = 0; look < 100; look++)
        {
            streets.GetPresenters(people);
            // Positions are copied as values, because the dictionary is filled again after the run
            // and the transforms move on.
            var before = people.ToDictionary(static one => one.Key, static one => one.Value.GetTransform().Position);
            game.Run(0.2f);
            streets.GetPresenters(people);
            foreach (var (id, one) in people)
            {
                var place = one.GetTransform().Position;
                if (vans.TryGetValue(id, out var van))
                {
                    var beside = van.ToLocal(place);
                    // In the van's own axes this is a box 1.8 m wide and 4.4 m long. The set
                    // counts a person once, however long he stays in it.
                    if (MathF.Abs(beside.X) < 0.9f && MathF.Abs(beside.Z) < 2.2f) against.Add(id);
                    continue;
                }
                // Somebody new has no earlier place, so his way is zero and he is passed over
                // below.
                var way = before.TryGetValue(id, out var last) ? place - last : default;
                var ahead = place + Maths.Normalise(way) * 4.5f;
                // A way of 0.15 m in 0.2 s means at least 0.75 m/s, so only those who really walk
                // get a van. None comes after look 60, which leaves the last walker 39 looks, or
                // 7.8 s, to reach his. The sphere's lowest point is 0.2 m above the place ahead,
                // so level ground does not count as an obstacle.
                if (look > 60 || way.Length() < 0.15f || streets.IsGuard(id) || !Physics.IsFree(Form.Sphere(ahead + Vector3.UnitY * 1.8f, 1.6f))) continue;
                // The quarter turn lays the van's long side across the way.
                vans[id] = cars.GetCarById(cars.SpawnSmartCar("Vehicle/Car/Van", [], ahead + Vector3.UnitY * 0.1f, Maths.LookRotation(way) * Maths.Euler(0, 90, 0), -1))!.Transform;
            }
            // A person who touches a van acts on his own from then on.
            against.UnionWith(vans.Keys.Where(characters.IsContainsParentId));
        }
        output.WriteLine($"{vans.Count} had a van in their way, {against.Count} walked into it");
        // The division is in whole numbers: of 20 vans, 3 may be walked into. At least six vans
        // are needed, or the test has seen too little.
        Assert.True(vans.Count > 5 && against.Count <= vans.Count / 6, $"{against.Count} of {vans.Count} walked into one.");
    }

    [Fact]
    public void Who_stands_makes_room_for_the_player_and_goes_back()
    {
        var (streets, ways) = ((PedestrianManager)game.Ask<IPedestrianManager>(), TownGrowth.Town.Networks);
        game.World.Scenes.Find<SkyView>()!.Hour = 12.5f;
        player.TeleportPlayer(ways.Foot[ways.NearestFoot(new(-620, 0, -420))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, true);
        game.Run(6);
        var roads = game.Ask<IRoadManager>();
        // Those who sit or lie at these points are left out by Standing.
        var seats = Enumerable.Range(0, roads.GetCountRoadPoints(RoadMapType.Pedestrian)).Select(i => roads.GetRoadPoint(i, RoadMapType.Pedestrian)!)
            .Where(static point => point.AnimationSet is "Guest" or "Talker at table" or "Sunbather").Select(static point => point.Point).ToList();
        var (asked, tested) = (new HashSet<int>(), 0);
        for (var i = 0; i < 12; i++)
        {
            // At each new place the player finds other people.
            var (id, post) = Standing().FirstOrDefault(one => asked.Add(one.Key));
            // The search above marks each person it looks at as asked. When nobody new is left it
            // gives the default pair, whose id is 0.
            if (id == 0) continue;
            // The player lands about 0.36 m from the post, well inside the 0.85 m that must be
            // free afterwards.
            player.TeleportPlayer(post + new Vector3(0.35f, 0.05f, 0.1f), Quaternion.Identity, true);
            game.Run(2);
            // Whoever has left his post or gone out of reach is skipped without a verdict; the
            // count after the loop makes sure that enough remain.
            if (!Standing().TryGetValue(id, out var aside)) continue;
            var room = Vector3.Distance(aside, player.GetPlayerPosition());
            player.TeleportPlayer(post + new Vector3(4, 0.05f, 0), Quaternion.Identity, true);
            game.Run(3);
            if (!Standing().TryGetValue(id, out var back)) continue;
            output.WriteLine($"{post:F1}: {room:F2} m of room, {Vector3.Distance(post, aside):F2} m aside, then {Vector3.Distance(post, back):F2} m from his post");
            // He may have stood a little aside for a neighbour who has gone since.
            Assert.True(room > 0.85f && Vector3.Distance(post, back) < 0.15f, "He makes room, and comes back.");
            tested++;
        }
        Assert.True(tested > 4, $"{tested} stood there long enough.");

        // Gives the present place of everybody at a post within 25 m of the player, seats
        // excepted. It measures from where the player is now, so the answer changes with each
        // teleport.
        Dictionary<int, Vector3> Standing()
        {
            streets.GetPresenters(people);
            return people.Where(one => streets.IsGuard(one.Key)).Select(static one => (one.Key, Place: one.Value.GetTransform().Position))
                .Where(one => Vector3.Distance(one.Place, player.GetPlayerPosition()) < 25 && !seats.Exists(seat => Vector3.Distance(seat, one.Place) < 0.3f)).ToDictionary();
        }
    }

    private void LookAround(float hour, int count)
    {
        var ways = TownGrowth.Town.Networks;
        player.FreezeHp(true);
        var (moments, tight, inPlayer, pairs, alike) = (0, 0, 0, 0, 0);
        foreach (var (x, z) in places[..count])
        {
            game.World.Scenes.Find<SkyView>()!.Hour = hour;
            player.TeleportPlayer(ways.Foot[ways.NearestFoot(new(x, 0, z))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, true);
            game.Run(5);
            // The totals run on over all places; this copy lets the line for one place show only
            // its own share.
            var before = (tight, inPlayer, alike);
            for (var i = 0; i < 20; i++)
            {
                game.Run(0.5f);
                foreach (var (one, other) in Pairs())
                {
                    var distance = Apart(one, other);
                    if (distance < InEachOther) tight++;
                    // Looks are compared in the first of the 20 looks only, so a pair that stays
                    // together counts once for each place, while closeness counts every time.
                    if (i > 0 || distance > Neighbours || IsInUniform(one) || IsInUniform(other)) continue;
                    pairs++;
                    if (IsTwin(one, other)) alike++;
                }
                // This relies on Pairs having just filled the dictionary for this look.
                foreach (var one in people.Values)
                    if (Vector3.Distance(one.GetTransform().Position, player.GetPlayerPosition()) < 0.6f) inPlayer++;
                moments += people.Count;
            }
            output.WriteLine($"{x}, {z} at {hour}: {people.Count} people, {tight - before.tight} times two in each other, {inPlayer - before.inPlayer} times one in the player, {alike - before.alike} pairs alike");
            game.Show($"{x} {z} at {hour}");
        }
        var result = $"{moments} moments of people: {tight} times two in each other, {inPlayer} times one in the player; {alike} of {pairs} pairs alike";
        output.WriteLine(result);
        // Whole-number division again: 2000 moments allow 3 times in each other and 1 time in the
        // player, and 500 pairs allow 4 alike. Below 1000 moments or 100 pairs a limit is 0, which
        // no count can be under, so empty streets fail too.
        Assert.True(tight < moments / 500 && inPlayer < moments / 1000 && alike < pairs / 100, result);
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// The inner index stays below the outer one, so each pair comes once and nobody is paired with
    /// himself: 4 people give 6 pairs. The dictionary is filled when the loop over the result
    /// begins, not at the call.
    /// </summary>
    private IEnumerable<(IBaseNPCPresenter, IBaseNPCPresenter)> Pairs()
    {
        game.Ask<IPedestrianManager>().GetPresenters(people);
        var all = people.Values.ToArray();
        for (var i = 0; i < all.Length; i++)
            for (var j = 0; j < i; j++) yield return (all[i], all[j]);
    }

    private static float Apart(IBaseNPCPresenter one, IBaseNPCPresenter other) => Vector3.Distance(one.GetTransform().Position, other.GetTransform().Position);

    /// <summary>
    /// Somebody for whom no side is found counts as not in uniform.
    /// </summary>
    private bool IsInUniform(IBaseNPCPresenter one) => ((PedestrianManager)game.Ask<IPedestrianManager>()).TryGetEntityFraction(((NPCPresenter)one).ID, out var side) && side != FractionType.Civilian;

    /// <summary>Whether two people look alike from across the street: head, top and legs. Yellow boots are a uniform and do not count.</summary>
    private static bool IsTwin(IBaseNPCPresenter one, IBaseNPCPresenter other)
    {
        uint[] mine = Look(one), theirs = Look(other);
        return !IsClose(mine[4], 0xF2C02E) && IsClose(mine[1], theirs[1]) && IsClose(mine[2], theirs[2]) && IsClose(mine[3], theirs[3]);

        static uint[] Look(IBaseNPCPresenter who) => who.GetModel().Get<SkinView>()!.Far!.Colours;

        // Compares the three low bytes as a distance in space and ignores the top one. Differences
        // of 30, 30 and 20 give 2200, under 2500, and are close; three of 30 give 2700 and are
        // not.
        static bool IsClose(uint a, uint b)
        {
            // Each byte becomes an int before the subtraction, since a uint could not go below
            // zero.
            int Apart(int shift) => (int)(a >> shift & 255) - (int)(b >> shift & 255);
            return Apart(0) * Apart(0) + Apart(8) * Apart(8) + Apart(16) * Apart(16) < 50 * 50;
        }
    }

    /// <summary>Somebody has driven through the benches of a square.</summary>
    [Fact]
    public void Nobody_sits_where_no_bench_is_any_more()
    {
        var benches = TownGrowth.Town.Data.Scenery.Pieces[(int)Piece.Bench].Select(static one => one.Position).ToList();
        // The square is the bench with the most benches within 30 m of it.
        var square = benches.MaxBy(place => benches.Count(other => Vector3.Distance(place, other) < 30));
        // Without sitters at the start, the zeros below would prove nothing.
        Assert.True(Sitting() > 0);
        // The benches are lifted 60 m, out of everybody's reach. The list above keeps their old
        // places, which Seated goes on asking about.
        foreach (var prop in game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<PseudoDynamicObject>(inactive: true))
            if (prop.Object.Name == nameof(Piece.Bench) && Vector3.Distance(prop.Transform.Position, square) < 60) prop.Transform.Position += Vector3.UnitY * 60;
        game.Run(1);
        Assert.Equal(0, Seated()); // whoever sat there has got up
        Assert.Equal(0, Sitting());
        Assert.Empty(game.Problems);

        // Leaves for a place 400 m off and comes back, so the count also covers people who settle
        // after his return.
        int Sitting()
        {
            player.TeleportPlayer(square + new Vector3(400, 1, 0), Quaternion.Identity, true);
            game.Run(5);
            player.TeleportPlayer(square + new Vector3(0, 0.2f, 3), Quaternion.Identity, true);
            game.Run(20);
            return Seated();
        }

        int Seated()
        {
            ((PedestrianManager)game.Ask<IPedestrianManager>()).GetPresenters(people);
            // Only people within 40 m are counted, while benches were lifted up to 60 m away, so
            // nobody on a bench beyond that gets in.
            return people.Values.Count(one => Vector3.Distance(one.GetTransform().Position, square) < 40 && benches.Exists(bench => Vector3.Distance(bench, one.GetTransform().Position) < 0.6f));
        }
    }
}
