/*
 * Drives a car along house fronts in the real town and checks that they neither stop it nor let it
 * climb. RoadsIn picks long roads by the style of their district, and Beside gives a spot near the
 * houses on one side, with the directions along the road and to the wall. Both tests take the
 * wheel once and then move that same car from front to front, setting its velocity by hand.
 */
namespace Ostrel.Zelkor.Play;

public sealed class HouseFrontTests : CityPlay
{
    /// <summary>Here and there a house stands across the way. All others he slides along.</summary>
    [Fact]
    public void Whoever_scrapes_along_hotels_keeps_his_speed()
    {
        player.FreezeHp(true);
        Body? car = null;
        List<Vector3> stops = [];
        foreach (var (road, side) in RoadsIn("deco").Take(10).SelectMany(static road => new[] { (road, -1), (road, 1) }))
        {
            var (place, ahead, toHouses) = Beside(road, side, 1.7f);
            // Adding 0.12 of the way to the houses turns him about 7 degrees towards them, so that
            // he scrapes along.
            var way = Maths.LookRotation(ahead + toHouses * 0.12f);
            car ??= TakeWheel("Vehicle/Car/Pellando", place, way);
            car.Velocity = car.AngularVelocity = default;
            car.Transform.Place(place, way);
            game.Run(1.5f);
            game.ClearGround(place, 60);
            // Put back a second time, because it may have moved while the surroundings settled and
            // the ground was cleared.
            car.Transform.Place(place, way);
            car.Velocity = car.Transform.Forward * 14;
            game.Hold(Keys.W);
            game.Run(2.5f);
            game.LetGo(Keys.W);
            // Below half of the 14 m/s he started with, the front counts as having stopped him.
            if (car.Velocity.Length() < 7) stops.Add(car.Transform.Position);
        }
        Assert.True(stops.Count <= 2, $"{stops.Count} of 20 fronts stop him: {string.Join(", ", stops)}");
    }

    /// <summary>As after a leap off a kerb: on its side, with its wheels against the house.</summary>
    [Fact]
    public void A_car_that_leans_against_a_house_never_drives_up_its_front()
    {
        player.FreezeHp(true);
        Body? car = null;
        List<Vector3> climbs = [];
        foreach (var (road, side) in RoadsIn("tower").Take(3).Concat(RoadsIn("deco").Take(3)).SelectMany(static road => new[] { (road, -1), (road, 1) }))
        {
            var (start, ahead, wall) = Beside(road, side, 2.5f);
            // Finds the real front, from 4 m up. Where no house stands within 12 m, this side is
            // skipped.
            if (!Physics.Ray(start + Vector3.UnitY * 4, wall, 12, out var front, GameLayers.City)) continue;
            var (place, way) = ((front.Point - wall * 1.3f) with { Y = start.Y + 0.5f }, Maths.LookRotation(ahead + wall * 0.1f));
            car ??= TakeWheel("Vehicle/Car/Pellando", start, way);
            car.Transform.Place(start, way);
            game.Run(0.7f);
            game.ClearGround(place, 60);
            var roll = Maths.Euler(0, 0, 60);
            // Rolls it by 60 degrees to whichever side turns its roof away from the wall, so that
            // the wheels face the house on both sides of the road.
            car.Transform.Place(place, way * (Vector3.Dot(Vector3.Transform(Vector3.UnitY, way * roll), wall) < 0 ? roll : Quaternion.Conjugate(roll)));
            (car.Velocity, car.AngularVelocity) = (Vector3.Transform(Vector3.UnitZ, way) * 14, default);
            game.Hold(Keys.W);
            var highest = place;
            for (var time = 0f; time < 2.5f; time += 0.1f)
            {
                game.Run(0.1f);
                // A leap over something that stands there carries him away from the house.
                if (car.Transform.Position.Y > highest.Y && !Physics.IsFree(Form.Sphere(car.Transform.Position, 1.5f), new(GameLayers.City))) highest = car.Transform.Position;
            }
            game.LetGo(Keys.W);
            // The height counts from where it was put, which is already half a metre above the
            // start.
            if (highest.Y > place.Y + 1.1f) climbs.Add(highest);
        }
        Assert.True(climbs.Count == 0, $"It climbs {climbs.Count} fronts: {string.Join(", ", climbs)}");
    }

    /// <summary>
    /// The district is the one at the middle of the road, so a long road that crosses into another
    /// one counts for that middle alone.
    /// </summary>
    private static IEnumerable<Road> RoadsIn(string style) => TownGrowth.Town.Streets.Roads
        .Where(road => road is { Level: Level.Ground, Kind.HasPavement: true, Length: > 90 } && TownGrowth.Town.DistrictAt(road.At(road.Length / 2).Place)?.Style == style);

    /// <summary>So many metres from the houses, along the road, and to them.</summary>
    private static (Vector3 Place, Vector3 Ahead, Vector3 ToHouses) Beside(Road road, int side, float off)
    {
        // Starts at 30 percent of the road's length. The direction comes from a second point 5 m
        // further on.
        var (middle, right) = StreetScenery.Across(road, road.Length * 0.3f);
        var ahead = Maths.Normalise(Compass.Turn(StreetScenery.Across(road, road.Length * 0.3f + 5).Place - middle));
        // From the middle of the road out to the far edge of the pavement, less the distance asked
        // for. With a half width of 5, a pavement of 3 and 1.7 off, that is 6.3 m. A side of -1
        // mirrors both the place and the direction to the houses.
        return (Compass.Turn(middle + right * side * (road.Kind.Half + road.Kind.Pavement - off)) + Vector3.UnitY * 0.25f, ahead, Compass.Turn(right * side));
    }
}
