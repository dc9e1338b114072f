/*
 * Watches undisturbed traffic on coast roads and fails if a vehicle turns over or ends up on top
 * of another. The three small classes only choose the frame rate, and the test they inherit does
 * the work. It puts the player on the pavement at three places, lets the game run, and twice a
 * second looks at the ordinary cars and the smart ones near him. Sets of ids make sure that a car
 * is counted and reported once, however long its trouble lasts.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Nobody does anything to the traffic here, on a machine as slow as they come.</summary>
public sealed class QuietRoadTests15(ITestOutputHelper output) : QuietRoad(output, 15);
public sealed class QuietRoadTests30(ITestOutputHelper output) : QuietRoad(output, 30);
public sealed class QuietRoadTests60(ITestOutputHelper output) : QuietRoad(output, 60);

public abstract class QuietRoad(ITestOutputHelper output, int rate) : CityPlay(rate)
{
    private const float Minutes = 6;

    private static readonly LayerMask vehicles = GameLayers.Vehicles;

    [Fact, Trait("Length", "Long")]
    public void Left_alone_no_car_turns_over_or_climbs_on_another()
    {
        var (traffic, smart, found) = ((TrafficManager)game.Ask<ITrafficManager>(), (SmartCarManager)game.Ask<ISmartCarManager>(), new Collider[32]);
        HashSet<int> over = [], climbed = [], touched = [], minds = [];
        List<int> ids = [];
        player.FreezeHp(true);
        var roads = TownGrowth.Town.Streets.Roads.Where(static road => road.Kind.Name == "coast" && road.Length > 60).ToArray();
        for (var i = 0; i < 3; i++)
        {
            // The roads are cut into three equal parts and the middle of each is taken: of 12
            // roads these are 2, 6 and 10. The point 30 along the road exists because only roads
            // longer than 60 are chosen.
            var middle = Compass.Turn(roads[(i * 2 + 1) * roads.Length / 6].At(30).Place);
            var networks = TownGrowth.Town.Networks;
            player.TeleportPlayer(networks.Foot[networks.NearestFoot(new(middle.X, 0, middle.Y))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, isForceTeleport: true);
            // Six minutes are shared among three places, so each gets 6 * 20 = 120 s.
            for (var left = Minutes * 20; left > 0; left -= 0.5f)
            {
                game.Run(0.5f);
                smart.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 300, ids);
                foreach (var id in ids) if (minds.Add(id)) output.WriteLine($"{i} {left:0}: {id} is smart {smart.GetCarById(id)!.BehaviourController.CurrentBehaviourType} at {smart.GetCarById(id)!.Transform.Position:0}");
                foreach (var car in traffic.Cars.Select(static car => (HeldVehicle)car).Concat(ids.Select(id => (HeldVehicle)smart.GetCarById(id)!)))
                {
                    var (root, size) = (car.Transform, car.Info.VehicleDimensions);
                    // Below 0.5 the car leans by more than 60 degrees, which no slope or bend
                    // explains.
                    if (root.Up.Y < 0.5f && over.Add(car.Id)) output.WriteLine($"{i} {left:0}: {car.Id} overturned at {root.Position:0}");
                    // The box is lifted a little and takes only 80 % of the height, so it finds
                    // bodies beside the car rather than what lies under its wheels.
                    var count = Physics.Overlap(Form.Box(root.ToWorld(new(0, size.Y / 2 + 0.1f, 0)), size with { Y = size.Y * 0.8f }, root.Rotation), found, vehicles);
                    // The array is used again for each car, so only the first entries belong to
                    // this look.
                    foreach (var other in found.AsSpan(0, count))
                        if (!other.IsTrigger && other.Object.Root != root.Object && other.Object.Root.Get<IVehiclePresenter>() is { } shown)
                        {
                            if (touched.Add(car.Id)) output.WriteLine($"{i} {left:0}: {car.Id} {car.Info.GetName()} touches {shown.ID} at {root.Position:0}");
                            // Cars that touch side by side stand about level. A root more than 0.6
                            // m above the other's means that this one has climbed up.
                            if (root.Position.Y - other.Object.Root.Transform.Position.Y > 0.6f && climbed.Add(car.Id)) output.WriteLine($"{i} {left:0}: {car.Id} stands on {shown.ID}");
                        }
                }
            }
        }
        output.WriteLine($"QUIET {GetType().Name}, {Minutes:0} min: {over.Count} overturned, {climbed.Count} on others, {touched.Count} touched, {minds.Count} minds");
        // Touches are only reported. Overturned and climbed cars alone decide the result.
        Assert.Equal((0, 0), (over.Count, climbed.Count));
    }
}
