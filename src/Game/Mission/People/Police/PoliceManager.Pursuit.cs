using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The pursuit. Other managers create the police units: they ask here whether the next car or person that appears should belong to the police.
/// </summary>
public sealed partial class PoliceManager
{
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private ISmartHelicopterManager smartHelicopterManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private INPCManager npcManager = null!;

    internal int maxGhostCops = 10;
    internal float spawnGhostCopsDelay = 5, minDistanceBetweenGhostSpawn = 50, moveSpeedGhost = 2;

    /// <summary>Things that must not be where a police car becomes real.</summary>
    internal LayerMask solidLayer;

    private readonly RandomSource random = new(777);
    private GhostPoliceCars ghosts = null!;
    private Func<bool> hasRoom = null!;
    private CopSpawnSetInfo[] spawnSetByStarsArray = [];
    private float nextSpawnGhostCopsTime = float.MinValue, helicopterSpawnTime = float.MinValue,
        tankSpawnTime = float.MinValue, transformerSpawnTime = float.MinValue;
    private int nextActivateManager;

    private enum Unit { Patrol, Officer, Tank, Helicopter, Robot }

    private CopSpawnSetInfo CurrentSet => spawnSetByStarsArray[CurrentCriminalStars()];

    public bool NeedSpawnPoliceCar([NotNullWhen(true)] out CarForSpawn? car) => (car = Next(Unit.Patrol, CurrentSet, CurrentSet.SpawnCars)) is not null;
    public bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? tank) => (tank = Next(Unit.Tank, CurrentSet, CurrentSet.SpawnTanks)) is not null;
    public bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? helicopter) =>
        (helicopter = Next(Unit.Helicopter, CurrentSet, CurrentSet.SpawnHelicopters)) is not null;
    public bool NeedSpawnPoliceTransformer(out string transformerName) =>
        (transformerName = Next(Unit.Robot, CurrentSet, CurrentSet.SpawnTransformers) ?? "") != "";

    public bool NeedSpawnPolicePedestrian(out string pedestrianId) =>
        (pedestrianId = Next(Unit.Officer, CurrentSet, CurrentSet.SpawnPedestrians) ?? "") != "";

    /// <summary>A police unit of this kind, if the next one that appears should be one; else null.</summary>
    private T? Next<T>(Unit unit, CopSpawnSetInfo set, IReadOnlyList<T> ready)
        where T : class => ready.Count > 0 && IsTurnOf(unit, set) ? random.Pick(ready) : null;

    /// <summary>
    /// Whether a police unit should appear. Patrols and officers appear by chance, heavy units at intervals. Each question begins a new interval, even if the
    /// answer is no.
    /// </summary>
    private bool IsTurnOf(Unit unit, CopSpawnSetInfo set) => unit switch
    {
        Unit.Patrol or Unit.Officer => CurrentSmartNpcCount() < set.SmartCopMaxCount && random.Next() <= set.SpawnCopChance,
        Unit.Tank => IsDue(ref tankSpawnTime, set.TankSpawnDelay) && Count(smartCarManager, PolicemanType.Tank) < set.TanksMaxCount,
        Unit.Robot => IsDue(ref transformerSpawnTime, set.TransformersSpawnDelay) && Count(transformerManager, null) < set.TransformersMaxCount,
        _ => helicopterSpawnTime <= Time.Now && !IsSkyFull(set),
    };

    private bool IsSkyFull(CopSpawnSetInfo set)
    {
        if (Count(smartHelicopterManager, PolicemanType.Helicopter) < set.HelicoptersMaxCount) return false;
        OnPoliceHelicopterSpawn();
        return true;
    }

    public void OnPoliceHelicopterSpawn() => helicopterSpawnTime = Time.Now + CurrentSet.HelicopterSpawnDelay;

    /// <summary>Begins a new interval when a heavy unit was destroyed, so that it is not replaced at once.</summary>
    void IFactReceiver.ReceiveEvent(DestroyedVehiclesManagerContainer fact)
    {
        if (fact.Fraction is not (Kindred.Police or Kindred.Army)) return;
        switch (fact.Prototype)
        {
            case VehiclePrototype.Tank: tankSpawnTime = Time.Now + CurrentSet.TankSpawnDelay; break;
            case VehiclePrototype.Heli: OnPoliceHelicopterSpawn(); break;
            case VehiclePrototype.Transformer: transformerSpawnTime = Time.Now + CurrentSet.TransformersSpawnDelay; break;
        }
    }

    private void PreparePursuit()
    {
        spawnSetByStarsArray = CopSpawnSetInfo.ByStars(databaseManager.GetAllInfoByType<CopSpawnSetInfo>(), MaxCriminalStars());
        ghosts = new(roadManager, sectorManager, mapManager, idGenerator, random, solidLayer);
        hasRoom = () => CurrentSmartNpcCount() < CurrentSet.SmartCopMaxCount;
    }

    private void Pursue(CopSpawnSetInfo set)
    {
        if (Time.Now > nextCopsActivationTime && hasRoom())
        {
            nextCopsActivationTime = Time.Now + sendCopsActivationDelay;
            ActivateCops();
        }
        if (ghosts.Count < maxGhostCops && set.SpawnCars.Count > 0 && IsDue(ref nextSpawnGhostCopsTime, spawnGhostCopsDelay))
            ghosts.CreateNewGhost(set.SpawnCars, qualityManager.GetMaxNpcInCar().Random(), minDistanceBetweenGhostSpawn);
    }

    /// <summary>Sends an officer who is within the search. Each call asks the next manager that owns officers.</summary>
    private void ActivateCops()
    {
        var holder = policemansHolders[nextActivateManager];
        nextActivateManager = (nextActivateManager + 1) % policemansHolders.Length;
        holder.GetAlivePolicemansPositions(copsTemp);
        foreach (var cop in copsTemp)
            if (Vector3.Distance(cop.IdPosition.pos, searchCriminalPosition) < searchPlayerRadius && holder.MakePolicemanActive(cop.IdPosition.ID)) return;
    }

    private void DrawNearCopsMapCircles()
    {
        foreach (var holder in policemansHolders)
        {
            holder.GetAlivePolicemansPositions(copsTemp);
            foreach (var (place, kind) in copsTemp)
            {
                if (kind is not (PolicemanType.Car or PolicemanType.Helicopter or PolicemanType.Tank)) continue;
                mapManager.SetMapIconCircle(place.ID, place.pos, nearCopsRadius, searchPlayerColor);
                if (kind == PolicemanType.Car) mapManager.SetMapIcon(place.ID, MapIconType.PoliceCar, place.pos, place.Rot);
            }
        }
    }

    /// <summary>The number of officers after the player, on foot and in cars.</summary>
    private int CurrentSmartNpcCount() =>
        Count(smartCarManager, PolicemanType.Npc) + Count(smartCarManager, PolicemanType.NpcInVehicle) + Count(npcManager.GetModule<IPolicemanHolder>(), null);

    /// <param name="kind">Null counts all kinds.</param>
    /// <param name="radius">Metres around the place. Without it all count, wherever they are.</param>
    private int Count(IPolicemanHolder? holder, PolicemanType? kind, Vector3 place = default, float radius = float.PositiveInfinity)
    {
        if (holder is null) return 0;
        holder.GetAlivePolicemansPositions(copsTemp);
        var count = 0;
        foreach (var cop in copsTemp)
            if ((kind is null || cop.Entity == kind) && Vector3.Distance(cop.IdPosition.pos, place) < radius) count++;
        return count;
    }
}
