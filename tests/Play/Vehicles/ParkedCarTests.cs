/*
 * Checks how the parked cars along the streets turn from scenery into real vehicles when the
 * player comes near, and back when he goes. The places come from StandingCarHelper, and the
 * traffic manager tells whether a real vehicle stands there. One test looks at the menu camera
 * beside such a car, one at motorbikes among passers-by, and the long one goes up to a dozen cars
 * and away again.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The cars along the streets are scenery only from afar.</summary>
public sealed class ParkedCarTests : CityPlay
{
    [Fact]
    public void Beside_one_the_menu_still_shows_the_player()
    {
        var home = player.GetPlayerPosition();
        var car = game.World.Scenes.Find<StandingCarHelper>()!.cars.MinBy(car => Vector3.DistanceSquared(car.Position, home))!;
        // He stands 1.6 m to the left of the nearest car and is turned towards it, so that the car
        // is close in front of him when the menu opens.
        player.TeleportPlayer(car.Position + Vector3.Transform(new(-1.6f, 0.1f, 0.5f), car.Rotation), car.Rotation * Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Run(1.5f);
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        game.Show("menu beside a car");
        var (eye, chest) = (GlobalContext.Instance.GetBean<IUICameraManager>().GetCameraPosition(), player.GetPlayerPosition() + new Vector3(0, 1.2f, 0));
        // The line from the menu's camera to his chest must meet neither a vehicle nor a building,
        // or he would be hidden behind it.
        Assert.False(Physics.Ray(eye, Maths.Normalise(chest - eye), Vector3.Distance(eye, chest), out _, GameLayers.Vehicles | GameLayers.City));
    }

    /// <summary>A street of them, each with somebody's elbow against it.</summary>
    [Fact]
    public void No_passer_by_brings_a_parked_motorbike_down()
    {
        var (traffic, streets) = ((TrafficManager)game.Ask<ITrafficManager>(), game.Ask<IPedestrianManager>());
        Dictionary<int, IBaseNPCPresenter> people = [];
        ((PedestrianManager)streets).GetPresenters(people);
        var info = game.Ask<IDatabaseManager>().GetInfo<CarInfo>("Vehicle/Moto/Chopper");
        List<int> bikes = [];
        foreach (var walker in people.Values.Select(static one => one.GetTransform()))
        {
            // The bike stands 0.35 m to the right and 0.8 m ahead of the walker, so he brushes
            // against it as soon as he walks on.
            var (place, id) = (walker.ToWorld(new(0.35f, 0, 0.8f)), game.Ask<IRuntimeGeneratorID>().GetUniqueID());
            // The sphere begins 0.3 m above the ground (1.8 less 1.5), so the street itself
            // doesn't count as an obstacle. Walkers without room for a bike are passed over.
            if (!Physics.IsFree(Form.Sphere(place + Vector3.UnitY * 1.8f, 1.5f), GameLayers.City | GameLayers.Props | GameLayers.Vehicles)) continue;
            traffic.AddVehicleControl(VehicleStatus.Create(info, id, place, walker.Rotation, default));
            bikes.Add(id);
        }
        game.Run(8);
        // Below 0.9 a bike leans by more than about 26 degrees, which is further than a stand
        // would let it.
        var lying = traffic.Cars.Count(car => bikes.Contains(car.Id) && car.Transform.Up.Y < 0.9f);
        // At least six bikes have to be standing there, or a street without room would pass with
        // nothing tested.
        Assert.True(bikes.Count > 5 && lying == 0, $"{lying} of {bikes.Count} lie in the street.");
    }

    [Fact, Trait("Length", "Long")]
    public void Whoever_comes_near_a_parked_car_finds_a_real_one_and_leaves_it_as_it_was()
    {
        var traffic = game.Ask<ITrafficManager>();
        // The fixed seed picks the same cars on every run while the list stays the same, so a
        // failure can be repeated.
        var random = new RandomSource(3);
        List<string> wrong = [];
        var cars = game.World.Scenes.Find<StandingCarHelper>()!.cars;
        Assert.True(cars.Length > 5000, $"{cars.Length} cars");
        for (var i = 0; i < 12; i++)
        {
            var car = random.Pick(cars);
            var beside = car.Position + Vector3.Transform(new(-2.2f, 0.1f, 0), car.Rotation);
            player.TeleportPlayer(car.Position + Vector3.Transform(new(-14, 0.2f, 0), car.Rotation), Maths.LookRotation(beside - car.Position, Vector3.UnitY, Quaternion.Identity), isForceTeleport: true);
            game.Run(1.5f);
            if (i < 4) game.Show($"car {i} from afar");
            // He first waits 14 m away and only then steps up to 2.2 m, so the change to a real
            // car happens while he is close by.
            player.TeleportPlayer(beside, car.Rotation, isForceTeleport: true);
            game.Run(0.4f);
            if (i < 4) game.Show($"car {i} near");
            game.Run(2);
            List<int> near = [];
            traffic.GetIDsInSphereNonAlloc(car.Position, 1, near);
            if (near.Count == 0) wrong.Add($"{car.VehicleName} at {car.Position} is not there");
            else if (traffic.GetVehiclePositionAndRotation(near[0], out var place, out var turn)
                && (Vector3.Distance(place, car.Position) > 0.12f || Vector3.Dot(Vector3.Transform(Vector3.UnitZ, turn), Vector3.Transform(Vector3.UnitZ, car.Rotation)) < 0.99f))
                wrong.Add($"{car.VehicleName} at {car.Position} moved to {place}");
            player.TeleportPlayer(car.Position + new Vector3(60, 0.2f, 0), Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            // The list is used again for the second look, and no id from the first may be left in
            // it.
            near.Clear();
            traffic.GetIDsInSphereNonAlloc(car.Position, 1, near);
            if (near.Count > 0) wrong.Add($"{car.VehicleName} at {car.Position} stays real");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}
