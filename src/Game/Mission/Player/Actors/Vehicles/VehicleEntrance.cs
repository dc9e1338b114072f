namespace Ostrel.Zelkor.Mission;

public sealed class VehicleEntrance : Behaviour, IVehicleEntrance
{
    /// <summary>In metres from the body to the bodywork.</summary>
    private const float
        Reach = 2.4f, // to any that he stands beside
        SeenReach = 3.4f, // he looks at it
        OwnReach = 3.5f, // his own may have rolled on
        QuestReach = 4.5f, // a quest wants it, or he flees from flames
        StraightReach = 4.5f, // it stands straight before him
        RunReach = 6; // he runs there already, or the police are after him: then he means no board

    /// <summary>Metres up to which a vehicle is no giant, and how many more of them count: to what towers above him he climbs from further off.</summary>
    private const float Usual = 2.5f, Giant = 2.5f;

    /// <summary>The cosine of the angle within which he looks at one.</summary>
    private const float InView = 0.8f;

    /// <summary>Metres by which he would just run into one, and by which he would run past it.</summary>
    private const float Hits = 0.3f, Passes = 0.9f;

    /// <summary>In m/s: he runs somewhere, and still means to get there so many seconds after he has let go of the key.</summary>
    private const float Runs = 2.5f, Means = 0.4f;

    /// <summary>In m/s. A faster car is not run after from far.</summary>
    private const float Stands = 1.5f;

    /// <summary>Seconds for which whoever was within reach still stops for him, if he is no farther off than he would run to one.</summary>
    private const float Called = 1;

    /// <summary>In metres: nearer than this, he stands at it.</summary>
    private const float AtHand = 1;

    /// <summary>The metres by which one may be farther off than another, and he means it all the same.</summary>
    private const float
        Errand = 12, // the quest wants it
        FellOff = 11.5f, // he has just fallen off it, and does not want to get into what he fell against
        OwnErrand = 9, // the quest wants it, and he came in it
        Before = 7.5f, // he stands at it, and looks or runs there
        Chase = 5, // he runs straight at it
        Glance = 4, // he looks straight at it
        Regard = 3; // he looks at it and not away from it

    /// <summary>In metres: so near to the one that he is to get into, he means no other unless he stands right before it.</summary>
    private const float ErrandRadius = 25;

    /// <summary>More metres than all of these: what burns is the last that he gets into, and only if he looks at it.</summary>
    private const float Flames = 30;

    private const float ChestHeight = 1;

    /// <summary>In seconds.</summary>
    private const float Fright = 5;

    /// <summary>What he would have to run round.</summary>
    internal LayerMask obstacles;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private ITroubleManager troubleManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private ITankPlayerActor tankPlayerActor = null!;
    [Inject] private IHelicopterPlayerActor helicopterPlayerActor = null!;
    [Inject] private IAircraftPlayerActor aircraftPlayerActor = null!;
    [Inject] private IMechPlayerActor mechPlayerActor = null!;
    [Inject] private IShipPlayerActor shipPlayerActor = null!;

    private readonly List<Neighbour> near = [];

    /// <summary>The one that he last sat in.</summary>
    private int own = -1;
    private float leftAt = float.NegativeInfinity, fellAt = float.NegativeInfinity;

    /// <summary>He got out of it by himself, and did not fall off.</summary>
    private bool hasLeft;

    /// <summary>What the key was last offered for, within reach, and until when it still means that.</summary>
    private int offered = -1;
    private float offeredUntil;

    private int shunned = -1;
    private float shunnedUntil, ranAt = float.NegativeInfinity;

    /// <summary>Where he runs, or did a moment ago.</summary>
    private Vector3 heading;

    public void Touch(Collider collider, CollisionSensorType sensorType)
    {
        if (sensorType != CollisionSensorType.Near || collider.Object.Get<ISourceWithID>() is not { } source || source.GetSourceOwnerType() != SourceOwnerType.Vehicle) return;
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
        var isHunted = troubleManager.IsHunted;
        var (runs, isExpected) = (Time.Now < ranAt + Means, questManager.GetPlaceToGetIn() is { } place && Vector3.Distance(place, player) < ErrandRadius);
        foreach (var one in near)
        {
            // If he was taken elsewhere he never left it by himself, and its body may show another one by now.
            if (!one.Collider.IsAlive || !one.Collider.Object.IsActiveInHierarchy) continue;
            var vehicle = one.Source.GetID();
            if (vehicle == except || vehicle == shunned && Time.Now < shunnedUntil) continue;
            var (isWanted, isAflame, lies) = (IsWanted(vehicle), IsAflame(vehicle), Look(one.Collider, player, runs));
            if (isAflame && !lies.IsSeen || isExpected && !isWanted && !lies.IsBefore) continue;
            var isFar = lies.Distance > GetReach(vehicle, isWanted, lies.IsSeen) + Maths.Clamp(one.Collider.Bounds.Size.Y - Usual, 0, Giant);
            var isCalled = isFar && vehicle == offered && Time.Now < offeredUntil && lies.Distance < RunReach;
            var stands = one.Speed < Stands;
            if (isFar && !isCalled && !(isHunted && stands ? IsFree(lies, RunReach) : IsWalkedTo(vehicle, lies, runs && stands ? RunReach : StraightReach))) continue;
            var cost = lies.Distance - GetClaim(vehicle, isWanted, lies, runs);
            // Standing about, he means what stands beside him first.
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
        // What lies on its side is as near as his feet are to it.
        var distance = Vector3.Distance(nearest, player with { Y = Maths.Clamp(nearest.Y, player.Y, chest.Y) });
        var straight = LiesOn(sight, chest, vehicle);
        if (runs) straight = MathF.Max(straight, LiesOn(heading, chest, vehicle));
        // Its middle may lie far aside of the door that he looks at.
        return new(chest, nearest, distance, Towards(vehicle.Transform.Position), straight, distance < AtHand && (runs ? straight > 0.5f : Towards(nearest) > InView));

        float Towards(Vector3 place) => Vector3.Dot(sight, Maths.Normalise((place - player) with { Y = 0 }));
    }

    /// <summary>Fleeing from flames he runs to the next one.</summary>
    private float GetReach(int vehicle, bool isWanted, bool isSeen) =>
        isWanted || Time.Now < leftAt + Fright && IsAflame(own) ? QuestReach : vehicle == own ? OwnReach : isSeen ? SeenReach : Reach;

    private float GetClaim(int vehicle, bool isWanted, Lie lies, bool runs)
    {
        var isOwn = vehicle == own;
        return Regard / 2 * lies.Ahead + lies.Straight * (runs ? Chase : Glance) + (isWanted && !isOwn ? Errand : lies.IsBefore ? Before : isWanted ? OwnErrand : 0)
            + (isOwn && Time.Now < fellAt + Fright ? FellOff : 0);
    }

    /// <summary>1 if whoever goes this way would run into it, 0 if he would pass it.</summary>
    private static float LiesOn(Vector3 way, Vector3 from, Collider vehicle)
    {
        // Two steps are enough to find where he comes nearest to a box.
        var at = from + way * Along(vehicle.Transform.Position);
        at = from + way * Along(vehicle.ClosestPoint(at));
        return 1 - Maths.InverseLerp(Hits, Passes, ((vehicle.ClosestPoint(at) - at) with { Y = 0 }).Length());

        float Along(Vector3 place) => Maths.Clamp(Vector3.Dot(place - from, way), 0, RunReach);
    }

    /// <summary>He goes there, with nothing in between. Into all other kinds he gets from where he stands.</summary>
    private bool IsWalkedTo(int id, Lie lies, float reach) => lies.Straight >= 0.5f
        && vehicleManagers.InfoOf(id)?.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle or VehiclePrototype.Heli
        && IsFree(lies, reach);

    private bool IsFree(Lie lies, float reach) => lies.Distance <= reach && !Physics.Line(lies.Chest, lies.Nearest, out _, obstacles);

    /// <summary>The quest has brought it, or looks for one like it.</summary>
    private bool IsWanted(int id) => questManager.IsIDQuestVehicle(id) || questManager.GetWantedVehicle() is { } wanted && vehicleManagers.InfoOf(id)?.GetName() == wanted;

    private bool IsAflame(int id)
    {
        foreach (var owner in vehicleManagers)
            if (owner.GetVehicleStatus(id) is { } status) return status.HealthShare <= VehicleStatus.Aflame;
        return false;
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < near.Count; i++)
            if (near[i] is { Collider.IsAlive: true } one && one.Collider.Transform.Position is var place) near[i] = one with { Place = place, Speed = Vector3.Distance(place, one.Place) / Time.Delta };
        var actor = currentActorProcessor.GetCurrentActor();
        if (actor is IDefaultPlayerActor && actor.GetPlayerVelocity() with { Y = 0 } is var run && run.Length() > Runs) (heading, ranAt) = (Maths.Normalise(run), Time.Now);
        if (actor is IRagdollPlayerActor && !hasLeft && Time.Now < leftAt + Fright) fellAt = Time.Now;
        if (actor is not IPlayerActorWithVehicle rider || !rider.TryGetVehicleId(out var id)) return;
        (own, leftAt, fellAt, hasLeft) = (id, Time.Now, float.NegativeInfinity, actor is IGetOutFromCarPlayerActor);
    }

    public void Shun(int id) => (shunned, shunnedUntil) = (id, Time.Now + Fright);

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

    /// <summary>How a vehicle lies to him.</summary>
    /// <param name="Nearest">Of its bodywork, from his chest.</param>
    /// <param name="Ahead">The cosine between where he looks and its middle.</param>
    /// <param name="Straight">1 if whoever goes where he looks or runs would run into it, 0 if he would pass it.</param>
    /// <param name="IsBefore">He stands at it, and looks there or runs there.</param>
    private readonly record struct Lie(Vector3 Chest, Vector3 Nearest, float Distance, float Ahead, float Straight, bool IsBefore)
    {
        public bool IsSeen => Ahead > InView;
    }

    /// <summary>A vehicle within reach. Its id is asked when it is needed: a body may belong to another vehicle by then.</summary>
    private readonly record struct Neighbour(Collider Collider, ISourceWithID Source, Vector3 Place, float Speed);
}
