namespace Ostrel.Zelkor.Mission;

public sealed class VehicleEntrance : Behaviour, IVehicleEntrance
{
    /// <summary>Metres from the player's body to the bodywork, within which he can get into a vehicle.</summary>
    private const float
        Reach = 2.4f, // any that he stands beside
        SeenReach = 3.4f, // one that he looks at
        OwnReach = 3.5f, // his own, which may have rolled on
        QuestReach = 4.5f, // one that a quest wants, or any while he flees from flames
        StraightReach = 4.5f, // one that stands straight before him
        RunReach = 6; // one that he runs or has run to, or any while the police are after him; then the key does not mean the skateboard

    /// <summary>The player gets into tall machines from farther away.</summary>
    private const float
        Usual = 2.5f, // metres of height up to which nothing changes
        Giant = 2.5f; // metres that are added at most

    /// <summary>The cosine of the angle within which the player looks at a vehicle.</summary>
    private const float InView = 0.8f;

    /// <summary>Metres between the player's line of sight or run and the bodywork.</summary>
    private const float
        Hits = 0.3f, // within which he would run into it
        Passes = 0.9f; // from which on he would run past it

    private const float
        Runs = 2.5f, // metres a second from which on the player runs to a place
        Means = 0.4f; // seconds for which he still wants to get there after he has let go of the key

    /// <summary>Metres a second. The player does not run after a faster car from far away.</summary>
    private const float Stands = 1.5f;

    /// <summary>Seconds for which a vehicle that was within reach still stops for the player, if he could run to it.</summary>
    private const float Called = 1;

    /// <summary>Metres within which the player stands right at a vehicle.</summary>
    private const float AtHand = 1;

    /// <summary>Metres by which a vehicle may be farther away than another and is still chosen.</summary>
    private const float
        Errand = 12, // one that the quest wants
        FellOff = 11.5f, // one that he has just fallen off: he does not want the one that he hit
        OwnErrand = 9, // one that the quest wants and that he came in
        Before = 7.5f, // one that he stands at, and looks at or runs to
        Chase = 5, // one that he runs straight at
        Glance = 4, // one that he looks straight at
        Regard = 3; // one that he looks towards, and not away from

    /// <summary>
    /// Metres from the vehicle that a quest wants him to take. Within them, he can take another vehicle only if he stands right before that one.
    /// </summary>
    private const float ErrandRadius = 25;

    /// <summary>
    /// Metres that are added to the distance of a burning vehicle, so that it is chosen last, and only if the player looks at it.
    /// </summary>
    private const float Flames = 30;

    private const float ChestHeight = 1;

    /// <summary>Seconds after the player has left a burning vehicle, or has fallen off one, in which he wants another.</summary>
    private const float Fright = 5;

    /// <summary>The layers of things that the player would have to run round.</summary>
    internal LayerMask obstacles;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private ITankPlayerActor tankPlayerActor = null!;
    [Inject] private IHelicopterPlayerActor helicopterPlayerActor = null!;
    [Inject] private IAircraftPlayerActor aircraftPlayerActor = null!;
    [Inject] private IMechPlayerActor mechPlayerActor = null!;
    [Inject] private IShipPlayerActor shipPlayerActor = null!;

    private readonly List<Neighbour> near = [];

    /// <summary>The vehicle that the player last sat in.</summary>
    private int own = -1;
    private float leftAt = float.NegativeInfinity, fellAt = float.NegativeInfinity;

    /// <summary>Whether the player got out of that vehicle on purpose, and did not fall off.</summary>
    private bool hasLeft;

    /// <summary>The vehicle that the key was last offered for.</summary>
    private int offered = -1;

    /// <summary>The time until which the key still means that vehicle.</summary>
    private float offeredUntil;

    private float ranAt = float.NegativeInfinity;

    /// <summary>The direction in which the player runs, or did a moment ago.</summary>
    private Vector3 heading;

    public void Touch(Collider collider, CollisionSensorType sensorType)
    {
        if (sensorType != CollisionSensorType.Near || collider.Object.Get<ISourceWithID>() is not { } source
            || source.GetSourceOwnerType() != SourceOwnerType.Vehicle) return;
        Leave(collider, sensorType);
        near.Add(new(collider, source, collider.Transform.Position, 0));
    }

    public void Leave(Collider collider, CollisionSensorType sensorType)
    {
        if (sensorType != CollisionSensorType.Near) return;
        for (var i = near.Count - 1; i >= 0; i--)
            if (near[i].Collider == collider) near.RemoveAt(i);
    }

    public bool TryFindVehicle(out int id, int except = -1)
    {
        id = -1;
        if (near.Count == 0) return false;
        currentActorProcessor.GetPlayerPosition(out var player);
        var (least, drivesOff) = (float.MaxValue, false);
        var isHunted = policeManager.CurrentCriminalStars() > 0 && policeManager.PlayerInSearchRadius();
        var (runs, isExpected) = (Time.Now < ranAt + Means, questManager.GetPlaceToGetIn() is { } place && Vector3.Distance(place, player) < ErrandRadius);
        foreach (var one in near)
        {
            // If the player was taken elsewhere, the list may still hold this vehicle. Its body may belong to another one by now.
            if (!one.Collider.IsAlive || !one.Collider.Object.IsActiveInHierarchy) continue;
            var vehicle = one.Source.GetID();
            if (vehicle == except) continue;
            var (isWanted, isAflame, lies) = (IsWanted(vehicle), IsAflame(vehicle), Look(one.Collider, player, runs));
            if (isAflame && !lies.IsSeen || isExpected && !isWanted && !lies.IsBefore) continue;
            var isFar = lies.Distance > GetReach(vehicle, isWanted, lies.IsSeen) + Maths.Clamp(one.Collider.Bounds.Size.Y - Usual, 0, Giant);
            var isCalled = isFar && vehicle == offered && Time.Now < offeredUntil && lies.Distance < RunReach;
            var stands = one.Speed < Stands;
            // A player who stops keeps the offer that he saw while he ran.
            var straightReach = stands && (runs || vehicle == offered) ? RunReach : StraightReach;
            if (isFar && !isCalled && !(isHunted && stands ? IsFree(lies, RunReach) : IsWalkedTo(vehicle, lies, straightReach))) continue;
            var cost = lies.Distance - GetClaim(vehicle, isWanted, lies, runs);
            // A player who does not run prefers vehicles right beside him.
            if (isFar && !runs) cost += Regard / 2;
            if (isAflame) cost += Flames;
            if (cost >= least || !vehicleManagers.LetPlayerIn(vehicle)) continue;
            (least, id, drivesOff) = (cost, vehicle, isCalled);
        }
        if (id >= 0 && !drivesOff) (offered, offeredUntil) = (id, Time.Now + Called);
        return id >= 0;
    }

    private Lie Look(Collider vehicle, Vector3 player, bool runs)
    {
        var (chest, sight) = (player + Vector3.UnitY * ChestHeight, Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 }));
        var nearest = vehicle.ClosestPoint(chest);
        // For a vehicle on its side, the distance is measured from the player's feet.
        var distance = Vector3.Distance(nearest, player with { Y = Maths.Clamp(nearest.Y, player.Y, chest.Y) });
        var straight = LiesOn(sight, chest, vehicle);
        if (runs) straight = MathF.Max(straight, LiesOn(heading, chest, vehicle));
        // The middle of the vehicle may be far from the door that the player looks at, so the nearest point counts.
        return new(chest, nearest, distance, Towards(vehicle.Transform.Position), straight,
            distance < AtHand && (runs ? straight > 0.5f : Towards(nearest) > InView));

        float Towards(Vector3 place) => Vector3.Dot(sight, Maths.Normalise((place - player) with { Y = 0 }));
    }

    /// <summary>Metres within which the player can get in. While he flees from flames, they are more.</summary>
    private float GetReach(int vehicle, bool isWanted, bool isSeen) =>
        isWanted || Time.Now < leftAt + Fright && IsAflame(own) ? QuestReach : vehicle == own ? OwnReach : isSeen ? SeenReach : Reach;

    private float GetClaim(int vehicle, bool isWanted, Lie lies, bool runs)
    {
        var isOwn = vehicle == own;
        return Regard / 2 * lies.Ahead + lies.Straight * (runs ? Chase : Glance)
            + (isWanted && !isOwn ? Errand : lies.IsBefore ? Before : isWanted ? OwnErrand : 0)
            + (isOwn && Time.Now < fellAt + Fright ? FellOff : 0);
    }

    /// <summary>1 if somebody who goes in this direction would run into the vehicle, 0 if he would pass it.</summary>
    private static float LiesOn(Vector3 way, Vector3 from, Collider vehicle)
    {
        // Two steps are enough to find the nearest point of this line to a box.
        var at = from + way * Along(vehicle.Transform.Position);
        at = from + way * Along(vehicle.ClosestPoint(at));
        return 1 - Maths.InverseLerp(Hits, Passes, ((vehicle.ClosestPoint(at) - at) with { Y = 0 }).Length());

        float Along(Vector3 place) => Maths.Clamp(Vector3.Dot(place - from, way), 0, RunReach);
    }

    /// <summary>Whether the player walks to this vehicle, with nothing in between. All other kinds are entered from where he stands.</summary>
    private bool IsWalkedTo(int id, Lie lies, float reach) => lies.Straight >= 0.5f
        && vehicleManagers.InfoOf(id)?.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle or VehiclePrototype.Heli
        && IsFree(lies, reach);

    private bool IsFree(Lie lies, float reach) => lies.Distance <= reach && !Physics.Line(lies.Chest, lies.Nearest, out _, obstacles);

    /// <summary>Whether the quest has brought this vehicle, or looks for one of its model.</summary>
    private bool IsWanted(int id) => questManager.IsIDQuestVehicle(id) || questManager.GetWantedVehicle() is { } wanted
        && vehicleManagers.InfoOf(id)?.GetName() == wanted;

    private bool IsAflame(int id)
    {
        foreach (var owner in vehicleManagers)
            if (owner.GetVehicleStatus(id) is { } status) return status.HealthShare <= VehicleStatus.Aflame;
        return false;
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < near.Count; i++)
            if (near[i] is { Collider.IsAlive: true } one && one.Collider.Transform.Position is var place)
                near[i] = one with { Place = place, Speed = Vector3.Distance(place, one.Place) / Time.Delta };
        var actor = currentActorProcessor.GetCurrentActor();
        if (actor is IDefaultPlayerActor && actor.GetPlayerVelocity() with { Y = 0 } is var run && run.Length() > Runs)
            (heading, ranAt) = (Maths.Normalise(run), Time.Now);
        if (actor is IRagdollPlayerActor && !hasLeft && Time.Now < leftAt + Fright) fellAt = Time.Now;
        if (actor is not IPlayerActorWithVehicle rider || !rider.TryGetVehicleId(out var id)) return;
        (own, leftAt, fellAt, hasLeft) = (id, Time.Now, float.NegativeInfinity, actor is IGetOutFromCarPlayerActor);
    }

    public bool Wakes(int id)
    {
        if (specialVehicleManager.IsContainsParentId(id) || !transformerManager.IsTransformer(id)) return false;
        transformerManager.MakeSmart(id);
        return true;
    }

    public IVehicleIdPlayerActor GetActor(int id, bool isAtDoor) => !specialVehicleManager.IsContainsParentId(id)
        // The police have tanks, too.
        ? vehicleManagers.InfoOf(id) is TankInfo ? tankPlayerActor : goToCarPlayerActor
        : specialVehicleManager.GetSpecialVehicleStatus(id) switch
        {
            TankStatus => tankPlayerActor,
            AircraftStatus => aircraftPlayerActor,
            MechStatus => mechPlayerActor,
            ShipStatus => shipPlayerActor,
            HelicopterStatus when isAtDoor => helicopterPlayerActor,
            _ => goToCarPlayerActor,
        };

    public bool IsShip(int id) => specialVehicleManager.IsContainsParentId(id) && specialVehicleManager.GetSpecialVehicleStatus(id) is ShipStatus;

    public bool IsOwn(int id) => id == own;

    /// <summary>Where a vehicle is, relative to the player.</summary>
    /// <param name="Nearest">The point of its bodywork that is nearest to his chest.</param>
    /// <param name="Ahead">The cosine of the angle between his direction of sight and the direction to its middle.</param>
    /// <param name="Straight">1 if he would run into it in the direction in which he looks or runs, 0 if he would pass it.</param>
    /// <param name="IsBefore">Whether he stands at it, and looks or runs there.</param>
    private readonly record struct Lie(Vector3 Chest, Vector3 Nearest, float Distance, float Ahead, float Straight, bool IsBefore)
    {
        public bool IsSeen => Ahead > InView;
    }

    /// <summary>A vehicle within reach. Its id is asked when it is needed: a body may belong to another vehicle by then.</summary>
    private readonly record struct Neighbour(Collider Collider, ISourceWithID Source, Vector3 Place, float Speed);
}
