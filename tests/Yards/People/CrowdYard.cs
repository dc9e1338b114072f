/*
 * Builds the floor and the managers that people need, and gives the yards derived from it short
 * ways to place and shoot them. Build adds the shared managers, those of the derived class and
 * then the people's own, and looks up People and Dialer, which are null before that. Place returns
 * the id by which Shoot and Ward find a person again. Everywhere answers as one sector that is
 * always active, so no sector border disturbs a test.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A floor for people, with everything that can happen to them.</summary>
public abstract class CrowdYard : Yard
{
    protected override CollisionRules Rules => GameLayers.Rules;

    protected INPCManager People { get; private set; } = null!;
    protected IUniversalDialer Dialer { get; private set; } = null!;
    /// <summary>
    /// It finds people only once Build has put it into the scene among the managers.
    /// </summary>
    internal Ward Ward { get; } = new();

    protected override void Build(Scene scene)
    {
        AddFloor(scene, 0x8A8F94).Layer = GameLayers.City;
        // Managers is read here, once. Derived classes create and keep their own managers in that
        // property, so a second read would give them others than those in the scene.
        scene.AddBeans("World", [new PoolManager(), new RuntimeGeneratorID(), new UniversalDialer(), new ModuleManager(), new FractionManager(), new GlobalFactManager(), new FactManager(), Databases.Filled, new Everywhere(), Ward, .. Managers]);
        scene.AddBeans("People", NpcBeans.All);
        (People, Dialer) = (scene.Find<NPCManager>(inactive: true)!, scene.Find<UniversalDialer>(inactive: true)!);
    }

    /// <summary>More managers.</summary>
    protected virtual IEnumerable<Behaviour> Managers => [];

    /// <summary>
    /// People stand on the floor at height 0 and, unless told otherwise, look towards negative Z.
    /// The id returned is the only handle the tests keep.
    /// </summary>
    protected int Place(string type, float x, float z, float turned = 180) => People.SpawnSmartNPC(type, new(x, 0, z), Maths.Euler(0, turned, 0));

    protected void Shoot(int id, float damage, float knock = 0, DamageType type = DamageType.Bullet)
    {
        // The hit lands one unit above the feet. Whoever is shot must still be there, or there is
        // no position to read.
        var at = People.GetTargetTransform(id)!.Position + Vector3.UnitY;
        // The owner is the one who is hit. The other side is -1, so the shot comes from nobody.
        Dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = damage, EquilibriumDamage = knock, DamageType = type, HitPos = at, HitDir = Vector3.UnitZ });
    }
}

/// <summary>Knows how everybody is.</summary>
internal sealed class Ward : SmartNpcModule
{
    public NPCStatus StatusOf(int id) => Of(id).Status;
    /// <summary>
    /// An unknown id throws with its number, so a test that asks after somebody already removed
    /// stops here instead of reading an empty state.
    /// </summary>
    public INpcContainer Of(int id) => TryGetNpcContainer(id, out var container) ? container : throw new ArgumentException($"{id} is not here.");
}

/// <summary>A world that is awake in all its parts.</summary>
internal sealed class Everywhere : Behaviour, ISectorManager
{
    public bool IsInActiveSector(Vector3 pos) => true;
    public int GetSector(Vector3 pos) => 0;
    public int GetSectorCount() => 1;
    public int RandomPrioritySector() => 0;
    /// <summary>
    /// The sector is added to whatever the list holds; clearing it is left to the caller.
    /// </summary>
    public void GetActiveSectors(List<int> listForFill) => listForFill.Add(0);
    public void NonAllocCalculateSectorsAround(Vector3 position, float boxHalfSize, List<int> resultIndex) => resultIndex.Add(0);
    /// <summary>
    /// The world is centred on the origin whether or not a player is there.
    /// </summary>
    public Vector3 TargetPosition() => default;
    public Vector3 GetSectorCenter(int sectorId) => default;
    public void AddAdditionalTrackTransform(Transform trackTransform, float radius) { }
    public void RemoveAdditionalTrackTransform(Transform trackTransform, float radius) { }
    public void UpdateActiveSectorsNow() { }
    public bool IsGameZone(Vector3 playerPos) => true;
    public bool IsTeleportZone(Vector3 playerPos) => false;
    public bool OutOfWorldLimit(Vector3 playerPos) => false;
    public Vector3 ClampPosByWorldLimit(Vector3 pos) => pos;
    /// <summary>
    /// Listeners are dropped, since the one sector never changes and there is nothing to report.
    /// </summary>
    public void AddListener<TA>(Action<SectorEventParametrs> action, EventContextType eventContextType) where TA : SectorEvent { }
    public void RemoveListener<TR>(Action<SectorEventParametrs> action, EventContextType eventContextType) where TR : SectorEvent { }

    public bool IsInActiveSector(Vector3 pos, out bool outOfSector)
    {
        outOfSector = false;
        return true;
    }

    public int GetSector(Vector3 pos, out bool outOfSector)
    {
        outOfSector = false;
        return 0;
    }

    /// <summary>
    /// The position comes back as it was given, and the safe point is not used.
    /// </summary>
    public void ClampPosByWorldLimit(Vector3 playerPos, Vector3 safePoint, out Vector3 newPosition, out Quaternion newRotation) =>
        (newPosition, newRotation) = (playerPos, Quaternion.Identity);
}
