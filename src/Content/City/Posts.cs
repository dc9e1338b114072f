/*
 * Turns the town's furniture, its spawns and the doors of some named places into points at which
 * people appear. In joins three generators: Furniture for seats and stalls, Spots for people in
 * the streets and at the water, and Guards for doors, bridges and soldiers. All of them build
 * their points with Post. Variety comes from running counters and from positions instead of random
 * numbers, so the same town, with its pieces and spawns in the same order, gets the same people.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The places of people who stand, sit or lie: guards, sellers and people at leisure.</summary>
internal static class Posts
{
    private const float Near = 110;

    /// <summary>The animations of people who stand alone, one after the other. With null, the person chooses.</summary>
    private static readonly string?[] alone = ["PhoneMen", null, "SmokeMen", "PhoneWomen", "Shopper", null, "SmokeWomen"];

    private static readonly List<string> sellers = ["NPC/FatMan1", "NPC/SimpleWoman1", "NPC/OldWoman1"],
        bathers = ["NPC/Bather1", "NPC/Bather2", "NPC/Bather1", "NPC/Bather2", "NPC/BodyBuilder1"],
        swimmers = ["NPC/Bather1", "NPC/Bather2"], fishmongers = ["NPC/FatMan1"], salvors = ["NPC/UrbanMan1", "NPC/UrbanMan2", "NPC/UrbanMan3"],
        pensioners = ["NPC/OldMan1", "NPC/OldMan1", "NPC/OldWoman1"];

    /// <summary>Names of places, and the guards who stand before their doors.</summary>
    private static readonly (string Name, string[] Guards)[] guarded =
    [
        ("City Police", ["NPC/Police1Weak", "NPC/Police2Weak"]), ("Rust Kings", ["NPC/BlackGangster1", "NPC/BlackGangster3"]),
    ];

    /// <summary>
    /// The generators run to their end here, so each point is made once, however often the caller
    /// goes through the result.
    /// </summary>
    public static IEnumerable<RoadPoint> In(Town town) => [.. Furniture(town), .. Spots(town), .. Guards(town)];

    /// <summary>
    /// The yaw is in radians, with 0 looking along +Z and a quarter turn along +X; the rotation
    /// takes degrees. Every post is marked as a guard, bathers and guests included.
    /// </summary>
    private static RoadPoint Post(Vector3 place, float yaw, string? pastime = null, List<string>? who = null) => new()
    {
        Parking = false, IsGuard = true, Point = place, Rotation = Maths.Euler(0, yaw * Maths.ToDegrees, 0),
        AnimationSet = pastime, NPCsTypes = who,
    };

    /// <summary>A place beside a thing, given in its own axes.</summary>
    private static Vector3 Beside(in Instance thing, float x, float z) =>
        thing.Position + Vector3.Transform(new(x, 0, z), Maths.Euler(0, thing.Yaw * Maths.ToDegrees, 0));

    private static IEnumerable<RoadPoint> Furniture(Town town)
    {
        var pieces = town.Data.Scenery.Pieces;
        // Runs on from one kind of furniture to the next. The remainder decides who is there, and
        // 0 leaves the piece empty.
        var number = 0;
        // Five sunbeds in a row get five people: nobody, one at the right, two, one at the right,
        // one at the left.
        foreach (var beds in pieces[(int)Piece.Sunbeds])
            if (number++ % 5 is var lot and not 0)
                foreach (var x in lot == 2 ? (float[])[-0.95f, 0.95f] : lot % 2 == 0 ? [-0.95f] : [0.95f])
                    yield return Post(Beside(beds, x, -0.1f), beds.Yaw, "Sunbather", bathers);
        // Four tables in a row have no guests, two, two and one. Each person is turned by a
        // quarter towards the table: the one at -0.82 looks along the table's +X.
        foreach (var table in pieces[(int)Piece.CafeTable].Concat(pieces[(int)Piece.Parasol]))
            if (number++ % 4 is var lot and not 0)
                foreach (var side in lot == 3 ? (float[])[-1] : [-1, 1])
                    yield return Post(Beside(table, side * 0.82f, 0), table.Yaw - side * MathF.PI / 2, side < 0 ? "Guest" : "Talker at table");
        foreach (var bench in pieces[(int)Piece.Bench])
            if (number++ % 3 is var lot and not 0)
                foreach (var x in lot == 1 ? (float[])[0.42f] : [-0.42f, 0.42f])
                {
                    // The counter has already moved on, but stays the same for both seats, so a
                    // pair is either both pensioners or neither.
                    var seat = Post(Beside(bench, x, 0.05f), bench.Yaw, x < 0 ? "Talker at table" : "Guest", number % 2 == 0 ? pensioners : null);
                    seat.IsSeat = true;
                    yield return seat;
                }
        // The seller stands behind the stall and looks the same way as it, across the goods.
        foreach (var stall in pieces[(int)Piece.FruitStall]) yield return Post(Beside(stall, 0, -0.85f), stall.Yaw, "Seller", sellers);
    }

    private static IEnumerable<RoadPoint> Spots(Town town)
    {
        var number = 0;
        // Kinds without a case yield nothing here; "bridge" and "soldier" are taken up by Guards.
        // The counter is shared by the kinds that use it, so a new spawn can change the people
        // after it.
        foreach (var (kind, place, yaw) in town.Spawns)
            switch (kind)
            {
                case "fishmonger": yield return Post(place, yaw, "Seller", number++ % 3 == 0 ? sellers : fishmongers); break;
                case "vendor": yield return Post(place, yaw, "Seller", sellers); break;
                case "gathering":
                    // Null when the place lies in no district or in another one, which leaves the
                    // choice of people open.
                    var who = town.DistrictAt(Compass.OnPlan(place))?.Plan.Name == "East Quay" ? salvors : null;
                    // The remainders 0 to 6 give groups of 1, 2, 2, 1, 2, 3 and 2.
                    var count = (number++ % 7) switch { 0 or 3 => 1, 5 => 3, _ => 2 };
                    if (count == 1) yield return Alone(place, yaw, who);
                    for (var i = 0; i < count && count > 1; i++)
                    {
                        // Spreads the group evenly on a circle around the place, each facing its
                        // middle. Two people stand to the left and right, 0.96 metres apart; three
                        // stand 120 degrees from each other. The counter picks the one who talks.
                        var angle = yaw + MathF.PI / 2 + i * MathF.Tau / count;
                        yield return Post(place + new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * (count == 2 ? 0.48f : 0.6f),
                            angle + MathF.PI, i == number % count ? "Talker" : "Listener", who);
                    }
                    break;
                case "wall":
                    // The direction along the wall, at right angles to the view. Two people stand
                    // on it and turn about 77 degrees towards each other, so that they still lean
                    // a little outwards. One talks, and the counter decides which.
                    var along = new Vector3(MathF.Cos(yaw), 0, -MathF.Sin(yaw)) * 0.48f;
                    if (number++ % 5 is 0 or 3)
                        foreach (var side in (int[])[-1, 1])
                            yield return Post(place + along * side, yaw - side * 1.35f, side < 0 == number % 2 > 0 ? "Talker" : "Listener");
                    else yield return Alone(place, yaw);
                    break;
                case "swimmer": yield return Post(place with { Y = place.Y - 1.42f }, yaw, "Swimmer", swimmers); break;
                case "bather": yield return Post(place, yaw, number++ % 2 == 0 ? "Listener" : null, bathers); break;
            }
    }

    /// <summary>A point for one person, turned a little at random, so that not everybody looks straight across the street.</summary>
    private static RoadPoint Alone(Vector3 place, float yaw, List<string>? who = null)
    {
        // Derived from the place, so a person doesn't change between runs. At X 10 and Z 20 it is
        // 170: 170 % 9 = 8 turns him by +0.8 radians, the most there is, and 170 % 7 = 2 picks
        // "SmokeMen". The absolute value keeps the index from being negative.
        var number = (int)MathF.Abs(place.X * 3 + place.Z * 7);
        return Post(place, yaw + number % 9 * 0.2f - 0.8f, who is null ? alone[number % alone.Length] : null, who);
    }

    private static IEnumerable<RoadPoint> Guards(Town town)
    {
        foreach (var (name, guards) in guarded)
        {
            // A name in the table must exist in the town, or First throws.
            var place = town.Places.First(place => place.Name == name);
            // Points from the middle of the lot out through the door. The lot is flat, so its Y is
            // the Z of the world; using the door's height keeps the direction level.
            var away = Maths.Normalise(place.Door - new Vector3(place.Lot.Centre.X, place.Door.Y, place.Lot.Centre.Y));
            // Puts the guards 2.2 metres to either side of the door and 0.6 in front of it. The
            // offsets are centred for two guards; a third would stand at 6.6.
            for (var i = 0; i < guards.Length; i++)
                yield return Guard(place.Door + new Vector3(away.Z, 0, -away.X) * (i * 4.4f - 2.2f) + away * 0.6f, MathF.Atan2(away.X, away.Z), guards[i]);
        }
        foreach (var spot in town.Spawns.Where(static spot => spot.Kind == "bridge")) yield return Guard(spot.Place, spot.Yaw, "NPC/Police1Weak");
        var soldiers = 0;
        var sentries = town.Spawns.Where(static spot => spot.Kind == "soldier").ToList();
        // The soldier with the rocket launcher stands at the end of the line, where he has room to shoot.
        var pride = sentries.MinBy(static spot => spot.Place.X);
        // The counter advances only for ordinary soldiers, so that their three types follow one
        // another without a gap around the one with the launcher.
        foreach (var spot in sentries)
            yield return Guard(spot.Place, spot.Yaw, spot == pride ? "NPC/SoldierWithLauncher" : $"NPC/Soldier{soldiers++ % 3 + 1}");

        static RoadPoint Guard(Vector3 place, float yaw, string who)
        {
            // A list with one entry fixes who appears. Unlike the other posts, guards also get a
            // high priority within the distance Near.
            var post = Post(place, yaw, null, [who]);
            (post.Priority, post.PriorityDistance) = (SpawnPriority.High, Near);
            return post;
        }
    }
}
