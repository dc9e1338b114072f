/*
 * Wedges a car between a wall, a post and parked cars, and checks that the player can shunt it
 * free with the keys alone. FindPlaces picks the tight spots from the town's data, and the test
 * sets the same car into one after another. Before each try Park restores the row that earlier
 * tries have pushed apart. Spots he can't leave are gathered and named together at the end.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The car stands across the pavement, between a house, a tree or a lamp and a row of parked cars.</summary>
public sealed class PinnedTests : CityPlay
{
    private const int Places = 20;

    private readonly Town town = TownGrowth.Town;

    /// <summary>The player tries it ahead, then back, and turns the wheels if that is not enough.</summary>
    [Theory, InlineData("Car/Taxi"), InlineData("Car/SportCar2")]
    public void Whoever_shunts_gets_out(string vehicle)
    {
        player.FreezeHp(true);
        var places = FindPlaces();
        var body = TakeWheel($"Vehicle/{vehicle}", places[0].Place, places[0].Turn);
        List<string> stuck = [];
        foreach (var (place, turn) in places)
        {
            Park(place, except: body);
            // The car still has its speed from the last place, and without this it would carry it
            // into the new one.
            body.Velocity = body.AngularVelocity = default;
            body.Transform.Place(place, turn);
            game.Run(1);
            // The start is measured after a second of settling, so that dropping onto the ground
            // doesn't count as getting away.
            var (from, isFree) = (body.Transform.Position, false);
            // Each pair of keys gets up to 2 s, about 12 s in all. The start stays the same
            // throughout, so small gains from several tries add up to the 2 m he needs.
            foreach (var keys in (Keys[][])[[Keys.W], [Keys.S], [Keys.W, Keys.A], [Keys.S, Keys.D], [Keys.W, Keys.D], [Keys.S, Keys.A]])
            {
                foreach (var key in keys) game.Hold(key);
                for (var time = 0f; time < 2 && !isFree; time += Clock.Step)
                {
                    game.Frame();
                    isFree = Vector3.Distance(body.Transform.Position, from) > 2;
                }
                foreach (var key in keys) game.LetGo(key);
                if (isFree) break;
            }
            if (!isFree) stuck.Add($"{place:0.0} {Vector3.Transform(Vector3.UnitZ, turn):0.0}");
        }
        Assert.True(places.Count >= Places && stuck.Count == 0, string.Join('\n', stuck));
    }

    /// <summary>Puts those back that were pushed away before, or he would be pinned by a heap of cars in the end.</summary>
    private void Park(Vector3 place, Body except)
    {
        // Bodies over 400 kg within 20 m are taken for cars. The circle is wider than the 12 m in
        // which places are filled, because a car may have been pushed out of it.
        var cars = game.World.Scenes.FindAll<Body>().Where(car => car != except && car.Mass > 400 && Vector3.Distance(car.Transform.Position, place) < 20).ToList();
        foreach (var parked in game.World.Scenes.Find<StandingCarHelper>()!.cars.Where(one => Vector3.Distance(one.Position, place) < 12))
            if (cars.MinBy(car => Vector3.Distance(car.Transform.Position, parked.Position)) is { } nearest && Vector3.Distance(nearest.Transform.Position, parked.Position) < 5)
            {
                nearest.Velocity = nearest.AngularVelocity = default;
                nearest.Transform.Place(parked.Position, parked.Rotation);
                // A car that has been put back is out of the choice, or it could be moved on to
                // the next place and leave this one empty.
                cars.Remove(nearest);
            }
    }

    private List<(Vector3 Place, Quaternion Turn)> FindPlaces()
    {
        var parked = game.World.Scenes.Find<StandingCarHelper>()!.cars;
        var posts = new[] { Piece.Tree, Piece.Pine, Piece.Poplar, Piece.Palm, Piece.Lamp }.SelectMany(kind => town.Data.Scenery.Pieces[(int)kind]).Select(static one => one.Position).ToArray();
        List<(Vector3, Quaternion)> found = [];
        foreach (var car in parked)
        {
            var (right, along) = (Vector3.Transform(Vector3.UnitX, car.Rotation), Vector3.Transform(Vector3.UnitZ, car.Rotation));
            // A neighbour within 7 m makes it a row. A single car would leave him a way round.
            if (!parked.Any(other => other != car && Vector3.Distance(other.Position, car.Position) < 7)) continue;
            foreach (var aside in (Vector3[])[-right, right])
            {
                var place = car.Position + aside * 3.4f + Vector3.UnitY * 0.35f;
                // There has to be a wall 3.2 m further from the parked car, and a post 1.2 to 3.5
                // m along the row from the middle. A post at 2 m hems him in, while one at 1 m
                // would stand in the car itself.
                if (!IsWall(place + aside * 3.2f, 0.2f) || !posts.Any(post => MathF.Abs(Vector3.Dot(post - place, along)) is > 1.2f and < 3.5f && MathF.Abs(Vector3.Dot(post - place, aside)) < 2.5f)) continue;
                foreach (var askew in (float[])[90, 60, 120, -90, -60, -120])
                {
                    var turn = car.Rotation * Maths.Euler(0, askew, 0);
                    // Three points along the car, at its middle and 1.8 m to either end, must keep
                    // 0.9 m from walls, or it would start inside one.
                    if (!new[] { -1.8f, 0, 1.8f }.Any(z => IsWall(place + Vector3.Transform(Vector3.UnitZ, turn) * z, 0.9f))) found.Add((place, turn));
                }
            }
            // This is asked only after both sides and all angles of a car, so the list may grow
            // past 20.
            if (found.Count >= Places) break;
        }
        return found;
    }

    /// <summary>
    /// Only what reaches above 0.5 and begins below 1.5 can stop a car. A low kerb or a roof that
    /// starts at 2 doesn't count.
    /// </summary>
    private bool IsWall(Vector3 place, float grown) => town.Data.Solids.Any(solid => solid.High > 0.5f && solid.Low < 1.5f && solid.Lot.Grown(grown).Contains(new(place.X, place.Z)));
}
