namespace Ostrel.Zelkor.Mission;

public sealed class VehicleEntrance : Behaviour, IVehicleEntrance
{
    /// <summary>Metres from the body to the bodywork. He walks a little further to one that he looks at, to his own, which may have rolled on, and to what a quest wants.</summary>
    private const float Reach = 2.4f, SeenReach = 3.4f, OwnReach = 3.5f, QuestReach = 4.5f;

    /// <summary>The cosine of the angle within which he looks at one.</summary>
    private const float InView = 0.8f;

    /// <summary>The metres by which a vehicle may be farther off if he looks at it and not away from it, and as what a quest wants. Nearer than the last, he stands at it.</summary>
    private const float Regard = 3, Errand = 1.5f, AtHand = 1;

    /// <summary>More metres than all of these: what burns is the last that he gets into, and only if he looks at it.</summary>
    private const float Flames = 30;

    private const float ChestHeight = 1;

    /// <summary>In seconds.</summary>
    private const float Fright = 5;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private ITankPlayerActor tankPlayerActor = null!;
    [Inject] private IHelicopterPlayerActor helicopterPlayerActor = null!;
    [Inject] private IAircraftPlayerActor aircraftPlayerActor = null!;
    [Inject] private IMechPlayerActor mechPlayerActor = null!;
    [Inject] private IShipPlayerActor shipPlayerActor = null!;

    /// <summary>Ids are asked when they are needed: a body may belong to another vehicle by then.</summary>
    private readonly List<(Collider Collider, ISourceWithID Source)> near = [];

    /// <summary>The one that he last sat in.</summary>
    private int own = -1;
    private float leftAt = float.NegativeInfinity, fellAt = float.NegativeInfinity;

    /// <summary>He got out of it by himself, and did not fall off.</summary>
    private bool hasLeft;

    private int shunned = -1;
    private float shunnedUntil;

    public void Touch(Collider collider, CollisionSensorType sensorType)
    {
        if (sensorType != CollisionSensorType.Near || collider.Object.Get<ISourceWithID>() is not { } source || source.GetSourceOwnerType() != SourceOwnerType.Vehicle) return;
        Leave(collider, sensorType);
        near.Add((collider, source));
    }

    public void Leave(Collider collider, CollisionSensorType sensorType)
    {
        if (sensorType != CollisionSensorType.Near) return;
        for (var i = near.Count - 1; i >= 0; i--)
            if (near[i].Collider == collider) near.RemoveAt(i);
    }

    public bool TryFindVehicle(out int id)
    {
        id = -1;
        if (near.Count == 0) return false;
        currentActorProcessor.GetPlayerPosition(out var player);
        var chest = player + Vector3.UnitY * ChestHeight;
        var sight = Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 });
        var least = float.MaxValue;
        // Whoever has fled from flames runs to the next one.
        var flees = Time.Now < leftAt + Fright && IsAflame(own);
        foreach (var (collider, source) in near)
        {
            // Whoever was taken elsewhere never left it by himself, and its body may show another one by now.
            if (!collider.IsAlive || !collider.Object.IsActiveInHierarchy) continue;
            var vehicle = source.GetID();
            if (vehicle == shunned && Time.Now < shunnedUntil) continue;
            var (isWanted, isOwn, isAflame) = (IsWanted(vehicle), vehicle == own, IsAflame(vehicle));
            // What lies on its side is as near as his feet are to it.
            var nearest = collider.ClosestPoint(chest);
            var distance = Vector3.Distance(nearest, player with { Y = Maths.Clamp(nearest.Y, player.Y, chest.Y) });
            var ahead = Vector3.Dot(sight, Maths.Normalise((collider.Transform.Position - player) with { Y = 0 }));
            var isSeen = ahead > InView;
            if (isAflame && !isSeen || distance > (isWanted || flees ? QuestReach : isOwn ? OwnReach : isSeen ? SeenReach : Reach)) continue;
            var cost = distance - Regard / 2 * ahead;
            // What the quest wants comes first, unless he stands at another and looks at that.
            if (isWanted && !isOwn) cost -= QuestReach + Regard + Errand;
            else if (distance < AtHand && isSeen) cost -= QuestReach + Regard;
            else if (isWanted) cost -= QuestReach + Errand;
            // Whoever falls off wants to get on again, and not into what he fell against.
            if (isOwn && Time.Now < fellAt + Fright) cost -= QuestReach + Regard;
            if (isAflame) cost += Flames;
            if (cost >= least || !vehicleManagers.LetPlayerIn(vehicle)) continue;
            (least, id) = (cost, vehicle);
        }
        return id >= 0;
    }

    /// <summary>The quest has brought it, or looks for one like it.</summary>
    private bool IsWanted(int id)
    {
        if (questManager.IsIDQuestVehicle(id)) return true;
        if (questManager.GetWantedVehicle() is not { } wanted) return false;
        foreach (var owner in vehicleManagers)
            if (owner.GetVehicleInfo(id)?.GetName() == wanted) return true;
        return false;
    }

    private bool IsAflame(int id)
    {
        foreach (var owner in vehicleManagers)
            if (owner.GetVehicleStatus(id) is { } status) return status.HealthShare <= VehicleStatus.Aflame;
        return false;
    }

    protected override void OnFrame()
    {
        var actor = currentActorProcessor.GetCurrentActor();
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
        ? Array.Exists(vehicleManagers, owner => owner.GetVehicleInfo(id) is TankInfo) ? tankPlayerActor : goToCarPlayerActor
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
}
