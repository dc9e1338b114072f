/*
 * Fires at targets at several distances and follows each projectile to see how near it comes to
 * the point under the crosshair. One theory shoots on foot at a person, the other from a vehicle
 * at a car; Take and GetIn prepare the player, and Shoot does the aiming, the firing and the
 * measuring for both. Shoot adds what went wrong to missed instead of failing, and the theories
 * check that list after their last distance, so one run reports them all.
 */
using System.Runtime.InteropServices;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Missiles fly to the point that the crosshair showed, near or far, and explode only there.</summary>
public sealed class ArrivalTests(ITestOutputHelper output) : PowerPlay
{
    private static readonly float[] distances = [30, 15, 8, 3];

    /// <summary>
    /// xUnit makes a new instance for each case, so the list starts empty.
    /// </summary>
    private readonly List<string> missed = [];

    /// <param name="farthest">Metres to which it reaches if he does not aim higher.</param>
    [Theory]
    [InlineData("Weapon/Heavy/RPG", 30)]
    [InlineData("Weapon/Heavy/G4", 15)]
    [InlineData("Weapon/Pistol/AerostatGun", 30)]
    [InlineData("Weapon/Grenade/Usual", 15)]
    [InlineData("Weapon/Grenade/Molotov", 15)]
    public void What_flies_hits_what_the_crosshair_showed(string weapon, float farthest)
    {
        player.FreezeHp(true);
        // A farthest of 15 leaves 15, 8 and 3 m.
        foreach (var distance in distances.Where(distance => distance <= farthest))
        {
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            Take(weapon);
            ReadNews();
            var id = Person(0, distance);
            game.Run(0.2f);
            Shoot(id, $"{weapon}, {distance} m", Keys.MouseLeft);
            game.Run(1);
            people.ForcedRemoveObjectByID(id);
            // A burst close by can throw him down, and the next round needs him on his feet to
            // take up the weapon.
            Until<IDefaultPlayerActor>(12, "Getting up");
        }
        Assert.True(missed.Count == 0, string.Join("\n", missed));
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData("Vehicle/Special/HelicopterShark", Keys.MouseLeft)]
    [InlineData("Vehicle/Special/HelicopterShark", Keys.G)]
    [InlineData("Vehicle/Special/Aircraft", Keys.MouseLeft)]
    [InlineData("Vehicle/Special/Tank", Keys.MouseLeft)]
    [InlineData("Vehicle/Special/MechBD100", Keys.MouseLeft)]
    [InlineData("Vehicle/Car/Brisko", Keys.MouseLeft)]
    public void So_it_does_from_whatever_one_sits_in(string vehicle, Keys trigger)
    {
        player.FreezeHp(true);
        Take("Weapon/Pistol/AerostatGun");
        GetIn(vehicle);
        foreach (var distance in distances)
        {
            // Eight metres are added, so the 3 m round puts the car 11 m ahead. Only the level
            // part of his view counts, which keeps the car on the ground when the vehicle is
            // tilted.
            var id = PlaceCar(At with { Y = 0.3f } + Maths.Normalise(player.GetPlayerTransform().Forward with { Y = 0 }) * (distance + 8));
            game.Run(0.5f);
            Shoot(id, $"{vehicle} {trigger}, {distance} m", trigger);
            game.Run(6); // a wreck that flies about would be in the way of the next shot
            game.ClearGround(At, 80);
        }
        Assert.True(missed.Count == 0, string.Join("\n", missed));
        Assert.Empty(game.Problems);
    }

    private int PlaceCar(Vector3 place)
    {
        var cars = game.Ask<ISmartCarManager>();
        var id = cars.SpawnSmartCar("Vehicle/Car/Brisko", [], place, Maths.Euler(0, 180, 0), -1);
        cars.SetCarBehaviour(id, CarBehaviourType.QuestCar);
        return id;
    }

    private void GetIn(string vehicle)
    {
        // He waits 30 m aside, so that the vehicle does not appear on top of him.
        player.TeleportPlayer(Field - new Vector3(30, 0, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        if (vehicle.Contains("Special")) Assert.True(game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle(vehicle, Field, Quaternion.Identity, out _));
        else game.Ask<ISmartCarManager>().SpawnSmartCar(vehicle, [], Field, Quaternion.Identity, -1);
        game.Run(1);
        // Places to try for the door: two on the left, one in front and one behind, each time
        // facing the vehicle. The first that gets him in ends the loop; the check after it catches
        // the case that none did.
        foreach (var door in (Vector3[])[new(-1.9f, 0, 0), new(-3.2f, 0, 0), new(0, 0, 2.4f), new(0, 0, -5)])
        {
            if (actors.GetCurrentActor() is not IDefaultPlayerActor) break;
            player.TeleportPlayer(Field + door, Maths.LookRotation(-door), isForceTeleport: true);
            game.Run(1);
            game.Tap(Keys.F);
            game.Run(4);
        }
        Assert.False(actors.GetCurrentActor() is IDefaultPlayerActor, $"He does not get into the {vehicle}.");
    }

    /// <summary>Leads the crosshair to the target and fires once. If the target moves on, the missile must arrive where it was.</summary>
    private void Shoot(int id, string what, Keys trigger)
    {
        var place = PlaceOf(id);
        // Leads for at least 102 frames, even if the crosshair finds the target sooner, and for
        // 400 at most. He fires in either case.
        for (var frame = 0; frame < 400; frame++)
        {
            LeadTo(Follow(), 12);
            game.Frame();
            if (frame > 100 && camera.GetCameraFocus(-1).HittedId == id) break;
        }
        // The points under the crosshair in the latest frame and in the one before. A missile seen
        // after a frame may have been sent to either, so the nearer one counts below.
        var (aimed, before, flying) = (Vector3.Zero, Vector3.Zero, new List<Projectile>());
        game.Hold(trigger);
        // Holds the trigger until a projectile is active, for 60 frames at most. None by then
        // means a weapon without missiles. With nothing under the crosshair, a point 400 m along
        // the shot stands in.
        for (var frame = 0; frame < 60 && flying.Count == 0; frame++)
        {
            LeadTo(Follow(), 12);
            (before, aimed) = (aimed, camera.GetCameraFocus(-1) is { GotObject: true } focus ? focus.RayHit.Point : camera.GetShootRay().Item1 + camera.GetShootRay().Item2 * 400);
            game.Frame();
            flying = game.World.Scenes.FindAll<Projectile>().FindAll(static one => one.Object.IsActive);
        }
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
        game.LetGo(trigger);
        // Off is the nearest it ever came to the point, End and FromTarget are the last distances
        // measured. In the loop below RemoveAll is never negative; it stands in the condition only
        // to drop the missiles that have arrived.
        var ways = flying.ConvertAll(static one => (One: one, Off: float.MaxValue, End: float.MaxValue, FromTarget: float.MaxValue));
        // Missiles that have arrived are back in their pool.
        for (var steps = 0; steps < 500 && flying.RemoveAll(static one => !one.Object.IsActive) >= 0 && flying.Count > 0; steps++)
        {
            // The entries are value tuples, so they can be changed in place only through a ref
            // into the list, which must not grow or shrink meanwhile.
            foreach (ref var way in CollectionsMarshal.AsSpan(ways))
            {
                // Keeps the last values from the flight, as the position of a missile back in the
                // pool says nothing about the burst.
                if (!way.One.Object.IsActive) continue;
                var at = way.One.Transform.Position;
                way.End = MathF.Min(Vector3.Distance(at, aimed), Vector3.Distance(at, before));
                way.Off = MathF.Min(way.Off, way.End);
                way.FromTarget = Vector3.Distance(at, Follow());
            }
            game.Frame();
        }
        // Bullets are there at once.
        var health = people.IsContainsParentId(id) ? 1 : HealthOf(id);
        // The first of a salvo may clear the way for the others, which then fly on.
        var strays = ways.Count(static way => way.Off > 1.5f && way.FromTarget > 3.5f);
        var result = $"{what}: {(ways.Count == 0 ? "bullets" : string.Join(", ", ways.Select(static way => $"{way.Off:0.0} m off the crosshair's point, burst {way.End:0.0} m from there and {way.FromTarget:0.0} m from the target's middle")))}, health left {health:0%}";
        output.WriteLine(result);
        // A target at 90% or less counts as hit, whatever the missiles did. A person who is still
        // there has 1 whatever his wounds, so for him the flight decides: no missile at all, or
        // one that strayed from both the point and the target, is a miss.
        if (health > 0.9f && (ways.Count == 0 || strays > 0)) missed.Add(result);

        // Also stores what it finds, so once the target is gone its last place is still returned.
        // Anything but a person is aimed at half a metre higher.
        Vector3 Follow() => place = dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id)?.Position + Vector3.UnitY * (people.IsContainsParentId(id) ? 0 : 0.5f) ?? place;
    }

    /// <summary>A wreck has none.</summary>
    private float HealthOf(int id)
    {
        foreach (var owner in (IVehicleManager[])[game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>()])
            if (owner.IsContainsParentId(id)) return owner.RemoveVehicleControl(id)!.HealthShare;
        // Nobody knows the id any more: the target is gone, which Shoot takes for a hit.
        return 0;
    }

    private void Take(string weapon)
    {
        var (storage, inventory) = (game.Ask<IStorageManager>(), game.Ask<IInventoryManager>());
        storage.SetItemCount(weapon, 1, false);
        storage.SetItemCount(game.Ask<IDatabaseManager>().GetInfo<RangeWeaponInfo>(weapon).AmmoType, 9, false);
        if (inventory.GetCurrentWeaponInfo()?.GetName() != weapon) game.Ask<ISlotsManager>().EquipItem(weapon);
        game.Run(0.2f);
        if (inventory.CanReload()) inventory.StartReloading();
        // Without this wait the trigger could meet an empty or half loaded weapon, and the round
        // would count as a miss.
        game.Until(() => !inventory.WeaponIsReloading() && inventory.GetLoadedAmmo() > 0, within: 8, "Loading");
        game.Run(0.6f);
    }
}
