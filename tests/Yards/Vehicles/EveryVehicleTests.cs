/*
 * Puts the player into cars, motorbikes and bicycles from the database, and out again, once per
 * plight and side. The test gathers the ids and clears the yard after each vehicle; Try does one
 * whole round and returns the first fault as text, or null. Faults are collected and reported
 * together, so one bad vehicle does not hide the others.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>All that the player can sit in, in every plight: one driver, nobody else in the seat, one owner afterwards, and the player on free ground.</summary>
public sealed class EveryVehicleTests : RideYard
{
    private const float Roll = 180;

    [Theory, Trait("Length", "Long")]
    [InlineData("parked", -1), InlineData("parked", 1)]
    [InlineData("occupied", -1), InlineData("occupied", 1)]
    [InlineData("beside a wall", -1), InlineData("beside a wall", 1)]
    [InlineData("on a slope", -1), InlineData("on a slope", 1)]
    [InlineData("on its roof", -1)]
    [InlineData("at 3 m/s", -1), InlineData("at 10 m/s", -1), InlineData("at 25 m/s", -1)]
    public void Is_entered_and_left(string plight, float side)
    {
        var faults = new List<string>();
        var ids = SceneContext.Instance.GetBean<IDatabaseManager>().GetAllInfoByType<VehicleInfo>()
            .Where(static info => info.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle).Select(static info => info.GetName()).ToArray();
        if (plight == "on a slope") Scene.Add("Slope", static o => o.At(0, -0.05f, 0).Turned(14, 0, 0).Add(new BoxCollider { Size = new(16, 0.1f, 40) }));
        // One wall serves the whole test: Try switches it off at its start and on only for the
        // plight that needs it.
        var wall = Scene.Add("Wall", static o => o.Add(new BoxCollider { Size = new(0.3f, 3, 9) }));
        wall.IsActive = false;
        foreach (var id in ids)
        {
            if (Try(id, plight, side, wall) is { } fault) faults.Add($"{id}: {fault}");
            // After a fault he may still be sitting inside, and the next round needs him on his
            // feet.
            if (Actor is IPlayerActorWithVehicle held) held.LeaveVehicle();
            Within(6, () => Actor is IDefaultPlayerActor);
            // Goes through a copy, because the removal changes the list.
            foreach (var left in Owner.All.ToArray()) Owner.ForcedRemoveObjectByID(left.Id);
            var people = new Dictionary<int, IBaseNPCPresenter>();
            People.GetPresenters(people);
            foreach (var person in people.Keys) People.ForcedRemoveObjectByID(person);
        }
        // The lower bound keeps the test from passing on a database that yields few vehicles or
        // none.
        Assert.True(ids.Length > 20 && faults.Count == 0, $"{faults.Count} of {ids.Length}\n{string.Join("\n", faults)}");
    }

    private string? Try(string id, string plight, float side, SceneObject wall)
    {
        wall.IsActive = false;
        var vehicle = Start(id, plight == "occupied" ? [Driver, Driver] : []);
        var size = vehicle.Info.VehicleDimensions;
        if (plight == "on a slope") vehicle.Presenter.GetRootGameObject().Transform.Place(new(0, 0.3f, 0), Maths.Euler(14, 0, 0));
        // Upside down it hangs below its root, so the root is raised by the height and a little
        // more.
        if (plight == "on its roof") vehicle.Presenter.GetRootGameObject().Transform.Place(new(0, size.Y + 0.2f, 0), Maths.Euler(0, 0, Roll));
        if (plight == "beside a wall")
        {
            // On the other side of him, too near for a door. What has only one way in is shut in then.
            if (side > 0 && vehicle.Info.Prototype != VehiclePrototype.Car) return null;
            // The wall is 0.3 m thick, so its face is 0.3 m from the flank. For a width of 2 m its
            // centre is 1.45 m from the middle.
            wall.Transform.Position = new(-side * (size.X / 2 + 0.45f), 1.5f, 0);
            wall.IsActive = true;
        }
        Player.TeleportPlayer(new(side * (size.X / 2 + 1), plight == "on a slope" ? 0.4f : 0.05f, 0.3f), Quaternion.Identity);
        Run(1);
        Tap();
        if (!Within(12, () => Actor is ICarPlayerActor)) return $"he does not get in, {Actor.GetType().Name}";
        Run(0.4f);
        // While he drives, the keeper must have let go of the vehicle; otherwise it would be there
        // twice.
        if (Owner.All.Count > 0 || !Actor.IsCarIDPlayer(vehicle.Id)) return "it has two owners";
        if (vehicle.Status.NpcStatus?.Exists(static person => person is not null) == true) return "somebody is still in there";
        if (plight.EndsWith("m/s", StringComparison.Ordinal))
        {
            // The number is the second word of the plight: "at 25 m/s" gives 25.
            Scene.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = new(0, 0, float.Parse(plight.Split(' ')[1]));
            Run(0.06f);
        }
        Tap();
        if (!Within(10, () => Actor is IDefaultPlayerActor)) return $"he does not get out, {Actor.GetType().Name}";
        Run(0.3f);
        if (Owner.All.Count != 1 || !Owner.IsContainsParentId(vehicle.Id)) return $"{Owner.All.Count} vehicles are left";
        if (Body.Object.Parent is not null) return "he hangs on it";
        // The slope falls 20 m times sin 14, about 4.8 m, to its lower end, so -6 still counts as
        // being on it.
        if (Body.Position.Y < (plight == "on a slope" ? -6 : -0.2f)) return $"he is below the ground: {Body.Position}";
        if (Physics.Overlap(Form.Sphere(Body.Position + Vector3.UnitY, 0.05f), new Collider[4], GameLayers.City | GameLayers.Vehicles | GameLayers.WithoutWheels) > 0) return $"he stands in something: {Body.Position}";
        return null;
    }

    private void Tap()
    {
        Press(InputType.Interact);
        Run(0.06f);
        Press(InputType.Interact, 0);
    }

    /// <summary>
    /// Looks before each step of 0.1 s and once more at the end, and returns the answer instead of
    /// failing, so that Try can name the fault.
    /// </summary>
    private bool Within(float seconds, Func<bool> holds)
    {
        for (; seconds > 0 && !holds(); seconds -= 0.1f) Run(0.1f);
        return holds();
    }
}
