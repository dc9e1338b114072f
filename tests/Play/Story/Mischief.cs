/*
 * Hurts, shoots at and moves vehicles and people in a running game, each addressed by an integer
 * id. Harm and Put first ask whether the id is the player's car, then look for a vehicle manager
 * that holds it, and Harm takes a place, and Put its last resort, from the NPC and boss managers.
 * FarFrom and RoofNear fit Put's where argument, which turns a present position into a new one.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Does to vehicles and people what bad luck may do to them.</summary>
internal sealed class Mischief(Game game)
{
    public static readonly Vector3 Sea = new(-1100, -1.5f, -225);

    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly SmartCarManager drivers = (SmartCarManager)game.Ask<ISmartCarManager>();
    private readonly IVehicleManager[] owners = [game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>(), game.Ask<ISpecialVehicleManager>()];

    /// <summary>
    /// The first manager that claims the id wins; null means that none does, as for a person on
    /// foot.
    /// </summary>
    public IVehicleManager? FindOwner(int id) => Array.Find(owners, owner => owner.IsContainsParentId(id));

    /// <summary>Streets on two sides of the city. He may be near one of them.</summary>
    public static Vector3 FarFrom(Vector3 here) =>
        Vector3.Distance(here, Spot.Road(-655, 405).Place) > 300 ? Spot.Road(-655, 405).Place : Spot.Road(500, 0).Place;

    public static Vector3 RoofNear(Vector3 here)
    {
        // Rings run from 15 to 199 units out, with 13 rays each. A ray drops from height 90 to -5,
        // and only a hit between 8 and 40 counts as a roof, which leaves out streets and tall
        // towers.
        for (var radius = 15f; radius < 200; radius += 8)
            for (var turn = 0f; turn < MathF.Tau; turn += 0.5f)
                if (new Vector3(here.X + MathF.Sin(turn) * radius, 90, here.Z + MathF.Cos(turn) * radius) is var above
                    && Physics.Ray(above, -Vector3.UnitY, 95, out var hit, new(GameLayers.City)) && hit.Point.Y is > 8 and < 40) return hit.Point + Vector3.UnitY * 0.5f;
        throw new InvalidOperationException($"There is no roof near {here}.");
    }

    /// <param name="share">Of its whole health.</param>
    /// <returns>Whether there was anybody or anything.</returns>
    public bool Harm(IEnumerable<int> all, float share)
    {
        // Copied once, so a lazy query is not run again while the hits change the game.
        List<int> ids = [.. all];
        foreach (var id in ids)
        {
            var his = player.IsCarIDPlayer(id) ? (IPlayerActorWithVehicle)game.Ask<ICurrentActorProcessor>().GetCurrentActor()! : null;
            // A vehicle with 1000 health and a share of 0.5 takes 500. Without a known maximum,
            // 1e6 is used, so even 0.01 deals 10000.
            var health = his?.GetVehicleMaxHP() ?? FindOwner(id)?.GetVehicleStatus(id)?.MaxHealth() ?? 1e6f;
            var place = FindPerson(id)?.Position ?? new(0, -99, 0);
            var hit = new HitParams { OwnerId = id, OtherId = -1, Damage = health * share, DamageType = DamageType.Fire, HitPos = place };
            if (his is IHitReceiverManager seat) seat.Hit(hit);
            else game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id)?.Hit(hit);
        }
        return ids.Count > 0;
    }

    /// <returns>Whether somebody sat at a wheel.</returns>
    public bool ShootDrivers(IEnumerable<int> cars)
    {
        var count = 0;
        // Cars with no NPC, a dead first one or no seat position are passed over and not counted.
        foreach (var id in cars.ToList())
            if (drivers.Find(id) is { Status.NpcStatus: [{ IsDead: false }, ..] } car
                && car.Presenter.GetSeats()[0].GetDamageCheckSitPosition() is { } seat)
            {
                count++;
                drivers.Hit(new()
                {
                    OwnerId = id, OtherId = -1, Damage = 1e6f, DamageType = DamageType.Bullet, HitPos = seat.Position, HitDir = Vector3.UnitX,
                });
            }
        return count > 0;
    }

    /// <returns>Whether there was anybody or anything.</returns>
    public bool Put(IEnumerable<int> all, Func<Vector3, Vector3> where, bool isOnItsRoof = false)
    {
        List<int> ids = [.. all];
        // Multiplied on the right, so the vehicle turns about its own axis.
        var roll = isOnItsRoof ? Maths.Euler(0, 0, 180) : Quaternion.Identity;
        foreach (var id in ids)
        {
            // Read before the vehicle is removed, because it is set again after the return; null
            // for anything that drivers does not hold.
            var does = drivers.Find(id)?.BehaviourController.CurrentBehaviourType;
            if (player.IsCarIDPlayer(id))
            {
                var seat = player.GetPlayerTransform().Object.Root.Transform;
                player.TeleportPlayer(where(seat.Position), seat.Rotation * roll, isForceTeleport: true);
            }
            else if (FindOwner(id) is { } owner && owner.RemoveVehicleControl(id) is { } vehicle)
            {
                (vehicle.LastWorldPosition, vehicle.LastWorldRotation) = (where(vehicle.LastWorldPosition), vehicle.LastWorldRotation * roll);
                (vehicle.LastVelocity, vehicle.LastAngularVelocity) = (default, default);
                // Position and speeds are changed between removal and return, so the owner takes
                // the vehicle back at the new place and at rest.
                owner.AddVehicleControl(vehicle);
                // Otherwise its driver would flee.
                if (does is { } same) drivers.SetCarBehaviour(id, same);
            }
            else if (FindPerson(id) is { } person) person.Object.Root.Transform.Position = where(person.Position);
        }
        return ids.Count > 0;
    }

    private Transform? FindPerson(int id) => game.Ask<INPCManager>().GetTargetTransform(id) ?? game.Ask<IBossManager>().GetTargetTransform(id);
}
