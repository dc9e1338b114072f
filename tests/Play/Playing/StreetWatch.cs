using System.Runtime.CompilerServices;

namespace Ostrel.Zelkor.Play;

/// <summary>Notices what goes wrong among the cars around the player. What he, a blast or a jump pad has thrown does not count, nor what falls over it, and neither does panic.</summary>
internal sealed class StreetWatch(Game game)
{
    /// <summary>Metres around the player, and seconds for which a car is where he has pushed it.</summary>
    private const float Near = 80, Shoved = 5;

    /// <summary>Metres above him to which no road leads.</summary>
    private const float OnRoofs = 8;

    /// <summary>Metres a second at which two that meet have not just brushed each other.</summary>
    private const float Hard = 2;

    /// <summary>Steps between two looks.</summary>
    private const int Every = 3;

    private static readonly LayerMask vehicles = GameLayers.Vehicles, debris = vehicles | GameLayers.Props;

    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly Collider[] found = new Collider[64], inOther = new Collider[64];
    private readonly HashSet<(int, int)> touched = [];
    private readonly HashSet<int> climbed = [], overturned = [];
    private readonly Dictionary<int, float> shoved = [];
    private readonly Dictionary<int, (Vector3 Place, Vector3 Way, float At)> lastSeen = [];
    private readonly List<int> ids = [];
    private readonly Dictionary<int, float> waits = [];
    private int frames;

    private TrafficManager Traffic { get; } = (TrafficManager)game.Ask<ITrafficManager>();
    private SmartCarManager Smart { get; } = (SmartCarManager)game.Ask<ISmartCarManager>();

    /// <summary>Seconds after which a driver should have found a way out.</summary>
    public float LongWait { get; set; } = 30;

    /// <summary>Not one of the traffic: what the player has brought.</summary>
    public int Own { get; set; } = -1;

    /// <summary>Where somebody is in the way, if the look is at that. Accidents farther from there have other reasons.</summary>
    public Vector3? Cause { get; set; }

    public int Touched => touched.Count;
    public int Climbed => climbed.Count;
    public int Overturned => overturned.Count;

    /// <summary>What happened, a line each.</summary>
    public List<string> Notes { get; } = [];

    /// <summary>Once a frame.</summary>
    public void Look()
    {
        if (frames++ % Every != 0) return;
        foreach (var car in Traffic.Cars)
        {
            Look(car);
            TimeWait(car);
        }
        Smart.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), Near, ids);
        foreach (var id in ids) Look(Smart.GetCarById(id)!);
    }

    /// <summary>Drivers who stood near the player for too long, and not at a red light.</summary>
    public Dictionary<int, string> HeldUp { get; } = [];

    /// <summary>Notes an explosion. Cars this near to it are thrown about, so their crashes do not count.</summary>
    public void Blast(Vector3 place, float radius)
    {
        Smart.GetIDsInSphereNonAlloc(place, radius, ids);
        ids.AddRange(Traffic.Cars.Where(car => Vector3.Distance(car.Transform.Position, place) < radius).Select(static car => car.Id));
        foreach (var id in ids) shoved[id] = Time.Now;
    }

    /// <summary>Starts all waiting times again.</summary>
    public void ForgetWaits()
    {
        waits.Clear();
        HeldUp.Clear();
    }

    private void Look(HeldVehicle vehicle)
    {
        var (id, root, size) = (vehicle.Id, vehicle.Transform, vehicle.Info.VehicleDimensions);
        lastSeen[id] = (root.Position, lastSeen.TryGetValue(id, out var before) ? (root.Position - before.Place) / MathF.Max(Time.Now - before.At, Clock.Step) : default, Time.Now);
        if (id == Own || Vector3.Distance(root.Position, player.GetPlayerPosition()) > Near || Cause is { } cause && Vector3.Distance(root.Position, cause) > Near) return;
        // Whoever flees from a fire or from shots minds nobody.
        if (vehicle is CarContainer { BehaviourController: { CurrentBehaviourType: CarBehaviourType.CowardCar, CurrentState.Name: "Run" or "Drive off" } }) shoved[id] = Time.Now;
        // Whoever gets up beneath a motorcycle that lost its rider throws it off.
        if (size.X <= 1 && vehicle is TrafficCar { HasLivingDriver: false }) shoved[id] = Time.Now;
        // What he has tipped over may take its time to fall.
        if (root.Up.Y < 0.9f && IsShoved(id) || root.Position.Y > player.GetPlayerPosition().Y + OnRoofs) shoved[id] = Time.Now;
        // A two-wheeler without its rider lies on its side.
        if (root.Up.Y < 0.5f && size.X > 1 && !IsShoved(id) && overturned.Add(id)) Note($"{Describe(vehicle)} is overturned");
        if (vehicle is not TrafficCar { CurrentState: TrafficCar.State.Simple } && HasDebris(vehicle)) shoved[id] = Time.Now;
        foreach (var collider in found.AsSpan(0, Overlap(vehicle, found)))
        {
            var other = collider.Object.Root;
            if (collider.IsTrigger || other == root.Object || other.Get<IVehiclePresenter>() is not { } shown) continue;
            if (shown.ID == Own || player.IsCarIDPlayer(shown.ID) || shown is IDestroyedVehiclePresenter) shoved[id] = Time.Now;
            else if (IsShoved(shown.ID)) shoved[id] = MathF.Max(shoved.GetValueOrDefault(id), shoved[shown.ID]);
            if (IsShoved(id)) continue;
            if (Vector3.Dot(lastSeen[id].Way - lastSeen.GetValueOrDefault(shown.ID).Way, Maths.Normalise(other.Transform.Position - root.Position)) > Hard && (Find(shown.ID) is not { } met || Reaches(met, root.Object)) && touched.Add((Math.Min(id, shown.ID), Math.Max(id, shown.ID)))) Note($"{Describe(vehicle)} hits {Describe(Find(shown.ID))} at {root.ToLocal(other.Transform.Position):0.0}, turned {Maths.Angle(root.Rotation, other.Transform.Rotation):0}");
            if (Foot(root, size) - other.Transform.Position.Y > 0.6f && climbed.Add(id)) Note($"{Describe(vehicle)} stands on {Describe(Find(shown.ID))}");
        }
    }

    /// <summary>Where its lowest corner is: what lies on its back has its wheels in the air.</summary>
    private static float Foot(Transform root, Vector3 size) =>
        root.ToWorld(new(0, size.Y / 2, 0)).Y - Vector3.Dot(size, Vector3.Abs(new(root.Right.Y, root.Up.Y, root.Forward.Y))) / 2;

    private static int Overlap(HeldVehicle vehicle, Collider[] found)
    {
        var (root, size) = (vehicle.Transform, vehicle.Info.VehicleDimensions);
        return Physics.Overlap(Form.Box(root.ToWorld(new(0, size.Y / 2 + 0.1f, 0)), size * new Vector3(0.94f, 0.8f, 0.94f), root.Rotation), found, vehicles);
    }

    /// <summary>Whether parts of a wreck or a felled tree lie where it is.</summary>
    private bool HasDebris(HeldVehicle vehicle)
    {
        var (root, size) = (vehicle.Transform, vehicle.Info.VehicleDimensions);
        var count = Physics.Overlap(Form.Box(root.ToWorld(new(0, size.Y / 2, 0)), size + new Vector3(0.6f, 0, 1.2f), root.Rotation), found, debris);
        return Array.Exists(found[..count], static one => one is { IsTrigger: false, Body.IsKinematic: false } && one.Object.Root.Get<IVehiclePresenter>() is null);
    }

    /// <summary>A bonnet is narrower than the box round the whole car, whose corner alone touches nobody.</summary>
    private bool Reaches(HeldVehicle vehicle, SceneObject other) =>
        Array.Exists(inOther[..Overlap(vehicle, inOther)], collider => !collider.IsTrigger && collider.Object.Root == other);

    private void TimeWait(TrafficCar car)
    {
        // A car without a driver is not waiting.
        if (car.Parking || !car.HasLivingDriver || car.Id == Own || car.HeldUp == 0 || Vector3.Distance(car.Transform.Position, player.GetPlayerPosition()) > Near) waits.Remove(car.Id);
        else if (!IsInRowAtRed(car))
        {
            var seconds = waits[car.Id] = waits.GetValueOrDefault(car.Id) + Every * Clock.Step;
            // A driver who is just leaving the jam has found a way out.
            if (seconds > LongWait && car is not { Detour: not null, Velocity: > 0 }) HeldUp[car.Id] = $"{Describe(car)}{(car.IsBehindOther || car.IsBarred || car.Before is not null ? $" for {(player.IsCarIDPlayer(car.BarredBy) ? "the player" : Describe(car.Before ?? FindBefore(car)))}" : "")} waits {seconds:0} s{(game.Ask<ICameraManager>().IsInCameraFrustrum(car.Transform.Position) ? ", in view" : "")}, {Vector3.Distance(car.Transform.Position, player.GetPlayerPosition()):0} m away";
        }
    }

    /// <summary>First at a red light, or behind others who wait there.</summary>
    public bool IsInRowAtRed(TrafficCar car)
    {
        var (first, driver) = (car, Driver(Traffic));
        for (var i = 0; i < 16 && first.Before is { } before; i++) first = before;
        return driver.IsAtRed(first);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "driver")]
    private static extern ref TrafficDriver Driver(TrafficManager traffic);

    private bool IsShoved(int id) => shoved.TryGetValue(id, out var at) && Time.Now - at < Shoved;

    private HeldVehicle? FindBefore(TrafficCar car)
    {
        if (car.IsBarred) return Find(car.BarredBy);
        Smart.GetIDsInSphereNonAlloc(car.Transform.Position, 12, ids);
        return Traffic.Cars.Where(other => other.Parking || other.CurrentState == TrafficCar.State.Physics).Select(static other => (HeldVehicle)other).Concat(ids.Select(id => Smart.GetCarById(id)!))
            .Where(other => car.Transform.ToLocal(other.Transform.Position).Z > 0).MinBy(other => Vector3.Distance(car.Transform.ToWorld(new(0, 0, 4)), other.Transform.Position));
    }

    private HeldVehicle? Find(int id) => (HeldVehicle?)Traffic.Cars.Find(car => car.Id == id) ?? Smart.GetCarById(id);

    private void Note(string what) => Notes.Add($"{Time.Now:0.0}: {what}");

    private static string Describe(HeldVehicle? vehicle) => vehicle switch
    {
        TrafficCar car => $"{car.Info.GetName()[12..]} {car.Id} at {car.Transform.Position:0} ({(car.Parking ? "parked" : car.CurrentState)} {car.Velocity:0.0} m/s{(car.HeldUp > 0 ? $" held {car.HeldUp:0}" : "")}{(car.Squeezing > 0 ? " squeezing" : "")}{(car.Detour is null ? "" : " on a detour")}{(car.Joins ? " joining" : "")}{(car.HasRightOfWay ? " over" : "")}{(car.IsBarred ? " barred" : "")}{(car.Before is { } before ? $" behind {before.Id}" : car.IsBehindOther ? " behind other" : "")})",
        CarContainer car => $"{car.Info.GetName()[12..]} {car.Id} at {car.Transform.Position:0} ({car.BehaviourController.CurrentBehaviourType} {car.BehaviourController.CurrentState?.Name} {car.Body!.Velocity.Length():0.0} m/s free {car.Autopilot.FreeWay:0.0})",
        _ => "something else",
    };
}
