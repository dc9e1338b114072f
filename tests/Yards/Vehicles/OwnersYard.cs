/*
 * Plays a thousand random turns in which three keepers, each showing vehicles through a different
 * presenter, damage, destroy and hand over up to a dozen vehicles. The dictionary of statuses is
 * the expected state: after a turn's action it is cleared of the dead and compared with what the
 * keepers hold. Pooled presenters and effects are shared by the keepers, so leftovers of one owner
 * would show up at another. At the end the keepers are emptied and no effect may remain outside
 * the pool.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A street of owners who take vehicles from each other all the time.</summary>
public class OwnersYard : Yard
{
    private static readonly string[] names = ["Vehicle/Car/Brisko", "Vehicle/Car/Van", "Vehicle/Car/Police/Police", "Vehicle/Moto/Sport", "Vehicle/Car/SportCar2"];
    /// <summary>
    /// One keeper is built from each entry, so a handover between different owners also changes the
    /// kind of presenter.
    /// </summary>
    private static readonly Func<VehicleStatus, Template>[] ways = [static _ => Presenters.LedCar, static _ => Presenters.LooseCar, static _ => Presenters.DrivenCar];

    private Keeper[] owners = [];
    private DestroyedVehiclesManager wrecks = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new RuntimeGeneratorID(),
            new VFXManager { effects = [.. Effects.All().Where(static effect => effect.Type.StartsWith("Damaged/Vehicle/"))] });
        scene.AddBeans("Records", new DatabaseManager { vehicleDatabase = VehicleRecords.All, vehicleColorsDatabase = SmallRecords.VehicleColours });
        owners = [.. ways.Select((way, i) => scene.AddBeans($"Owner {i}", new Keeper { show = way }).Need<Keeper>())];
        wrecks = scene.AddBeans("Wrecks", new DestroyedVehiclesManager { destroyedVehiclePresenter = Presenters.Wreck }).Need<DestroyedVehiclesManager>();
    }

    [Fact]
    public void However_often_a_vehicle_changes_hands_it_has_one_owner_and_keeps_what_was_done_to_it()
    {
        // The fixed seed gives the same picks on each run, so a failure can be repeated.
        var random = new RandomSource(7);
        var known = new Dictionary<int, VehicleStatus>();
        var smoked = 0;
        for (var turn = 0; turn < 1000; turn++)
        {
            var (from, to) = (random.Pick(owners), random.Pick(owners));
            // Refills after losses. The count gives x from -33 for the first to 33 for the
            // twelfth, and the turn gives z from 0 to 48, so new vehicles are spread out.
            if (known.Count < 12)
            {
                var made = from.Put(random.Pick(names), new(known.Count * 6 - 33, 0.05f, turn % 7 * 8));
                known.Add(made.Id, made.Status);
            }
            // The picked keeper may hold nothing, and then there is nothing to act on this turn.
            if (from.All.Count == 0) continue;
            var vehicle = random.Pick(from.All);
            var (id, health) = (vehicle.Id, vehicle.Status.CurrentHealth);
            switch (random.Range(0, 8))
            {
                case 0:
                    from.Hit(new() { OwnerId = id, OtherId = -1, Damage = health * 0.3f, HitPos = vehicle.Transform.Position });
                    // From a health of 100 the hit takes 30 and leaves 70, with half a point of
                    // tolerance.
                    Assert.Equal(health * 0.7f, vehicle.Status.CurrentHealth, 0.5f);
                    break;
                // On other turns a 1 falls through to the handover below, which keeps destruction
                // rarer than damage.
                case 1 when turn % 5 == 0:
                    from.Hit(new() { OwnerId = id, OtherId = -1, Damage = 99999 });
                    Assert.True(known.Remove(id, out var dead) && dead.IsDead && wrecks.IsContainsParentId(id));
                    break;
                default:
                    // Read before the removal, because the old vehicle's transform can't be relied
                    // on once its keeper has let go of it.
                    var place = vehicle.Transform.Position;
                    // The status alone travels between keepers and carries health and place. Both
                    // may be the same keeper, and then the vehicle leaves and comes back.
                    var status = from.RemoveVehicleControl(id)!;
                    Assert.False(from.IsContainsParentId(id));
                    to.AddVehicleControl(status);
                    var now = to.All.First(one => one.Id == id);
                    Assert.Equal(health, now.Status.CurrentHealth);
                    Assert.True(Vector3.Distance(place, now.Transform.Position) < 0.01f, "It jumped.");
                    break;
            }
            // Frames pass only on each tenth turn, so several handovers must also hold together
            // within one frame.
            if (turn % 10 == 0) World.Frame();

            // A blast may take others along.
            foreach (var (one, status) in known)
                if (status.IsDead) known.Remove(one);
            Assert.All(known.Keys, one => Assert.Single(owners, owner => owner.IsContainsParentId(one)));
            var held = owners.SelectMany(static owner => owner.All).ToArray();
            Assert.Equal(known.Count, held.Length);
            // Two vehicles sharing one presenter would mean that the pool gave it out twice.
            Assert.Equal(held.Length, held.Select(static one => one.Presenter).Distinct().Count());
            // Every visible vehicle belongs to an owner, and those in the pool neither smoke nor burn.
            Assert.Equal(held.Length, Scene.FindAll<VehicleModelHelper>().Count(static model => model is DrivenModelHelper));
            Assert.All(Smoke(), smoke => Assert.Contains(smoke.Object.FindUp<VehiclePresenter>(), held.Select(static one => one.Presenter)));
            smoked += Smoke().Count();
        }
        // Without any smoke during the run, the checks on it above would have passed without
        // testing anything.
        Assert.True(smoked > 0);
        foreach (var owner in owners)
            while (owner.All.Count > 0) owner.RemoveVehicleControl(owner.All[0].Id);
        Assert.Empty(Smoke());
    }

    /// <summary>All smoke and fire that is not in its pool, seen or not.</summary>
    private IEnumerable<BaseVFXRendererController> Smoke()
    {
        // An effect counts as in use when the pool can name the prefab it came from. Inactive ones
        // are searched too, so a hidden leftover is found.
        var pool = Scene.Find<PoolManager>()!;
        return Scene.FindAll<BaseVFXRendererController>(inactive: true).Where(effect => pool.PrefabOf(effect.Object) is not null);
    }
}
