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

    /// <summary>Metres from the search within which police cars are called from other parts of the city.</summary>
    internal float ghostCallRadius = float.PositiveInfinity;

    /// <summary>The number of extra tries in which such a car looks for a street that leads to the search, at each crossing.</summary>
    internal int ghostEagerness;

    /// <summary>Metres within which an officer recognises a wanted player.</summary>
    internal float
        recogniseRadius, // by his face
        recogniseCarRadius; // by the car in which he flees

    /// <summary>The speed of police cars outside the active sectors while the player flees in a car, in m/s.</summary>
    private const float
        CatchingUp = 12, // they are faster than the player by this much
        FastestPatrol = 35; // they are never faster than this

    /// <summary>
    /// Metres around the player's car within which pursuers are counted. There are as many as he has stars. From three stars on, other police cars block
    /// his way, so there is only one pursuer again, and one more with each further star.
    /// </summary>
    private const float CloseBehind = 65;

    /// <summary>The chance that a new car before a player who flees in a car belongs to the police, if there are any for his stars.</summary>
    internal float roadblockChance;

    /// <summary>In m/s. Officers on foot do not follow a faster car.</summary>
    private const float Outrunning = 9;

    /// <summary>Things that must not be where a police car becomes real.</summary>
    internal LayerMask solidLayer;

    private readonly RandomSource random = new(777);
    private GhostPoliceCars ghosts = null!;
    private Func<Vector3, bool> mayComeToLife = null!;
    private CopSpawnSetInfo[] spawnSetByStarsArray = [];
    private float nextSpawnGhostCopsTime = float.MinValue, helicopterSpawnTime = float.MinValue,
        tankSpawnTime = float.MinValue, transformerSpawnTime = float.MinValue;
    private int nextActivateManager, calledFor;

    private enum Unit { Patrol, Pursuer, Officer, Tank, Helicopter, Robot }

    private CopSpawnSetInfo CurrentSet => spawnSetByStarsArray[CurrentCriminalStars()];

    public bool NeedSpawnPoliceCar([NotNullWhen(true)] out CarForSpawn? car) => (car = Next(Unit.Patrol, CurrentSet, CurrentSet.SpawnCars)) is not null;
    public bool NeedSpawnPursuer([NotNullWhen(true)] out CarForSpawn? car) => (car = Next(Unit.Pursuer, CurrentSet, CurrentSet.SpawnCars)) is not null;
    public bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? tank) => (tank = Next(Unit.Tank, CurrentSet, CurrentSet.SpawnTanks)) is not null;
    public bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? helicopter) =>
        (helicopter = Next(Unit.Helicopter, CurrentSet, CurrentSet.SpawnHelicopters)) is not null;
    public bool NeedSpawnPoliceTransformer(out string transformerName) =>
        (transformerName = Next(Unit.Robot, CurrentSet, CurrentSet.SpawnTransformers) ?? "") != "";

    public bool NeedSpawnPolicePedestrian(out string pedestrianId)
    {
        // Outside the search there are no more officers than on other days.
        var set = PlayerInSearchRadius() ? CurrentSet : spawnSetByStarsArray[0];
        return (pedestrianId = Next(Unit.Officer, set, set.SpawnPedestrians) ?? "") != "";
    }

    /// <summary>A police unit of this kind, if the next one that appears should be one; else null.</summary>
    private T? Next<T>(Unit unit, CopSpawnSetInfo set, IReadOnlyList<T> ready)
        where T : class => ready.Count > 0 && IsTurnOf(unit, set) ? random.Pick(ready) : null;

    /// <summary>
    /// Whether a police unit should appear. Patrols and officers appear by chance, heavy units at intervals. Each question begins a new interval, even if the
    /// answer is no.
    /// </summary>
    private bool IsTurnOf(Unit unit, CopSpawnSetInfo set) => unit switch
    {
        Unit.Patrol => SendsCars(set) && CountCars() < set.SmartCopMaxCount && IsCopsTurn(set, ChanceOfPatrol(set)),
        Unit.Pursuer => trail.LeadsToCar && set.Stars > 0
            && Count(smartCarManager, PolicemanType.Car, playerManager.GetPlayerPosition(), CloseBehind) < (Zeal > 0 ? Zeal : CurrentCriminalStars()),
        // No officers appear while the police ignore everything.
        Unit.Officer => !LooksAway && IsCopsTurn(set, set.SpawnCopChance),
        Unit.Tank => HasPassed(ref tankSpawnTime, set.TankSpawnDelay) && Count(smartCarManager, PolicemanType.Tank) < set.TanksMaxCount,
        Unit.Robot => HasPassed(ref transformerSpawnTime, set.TransformersSpawnDelay) && Count(transformerManager, null) < set.TransformersMaxCount,
        _ => helicopterSpawnTime <= Time.Now && !HasSwumAway && !IsSkyFull(set),
    };

    private float ChanceOfPatrol(CopSpawnSetInfo set)
    {
        if (PlayerInSearchRadius()) return set.Stars > 0 && IsCarDescribed ? MathF.Max(set.SpawnCopChance, roadblockChance) : set.SpawnCopChance;
        // Outside the search there are no more patrols than on other days, and after small crimes none.
        return set.Stars > 0 && Zeal == 0 ? 0 : MathF.Min(set.SpawnCopChance, spawnSetByStarsArray[0].SpawnCopChance);
    }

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

    /// <summary>Whether cars are sent. For a single star officers on foot are enough, unless the player drives.</summary>
    private bool SendsCars(CopSpawnSetInfo set) => set.SpawnCars.Count > 0 && (set.Stars != 1 || playerManager.IsPlayerCarDrive());

    private void PreparePursuit()
    {
        spawnSetByStarsArray = CopSpawnSetInfo.ByStars(databaseManager.GetAllInfoByType<CopSpawnSetInfo>(), MaxCriminalStars());
        ghosts = new(roadManager, sectorManager, mapManager, idGenerator, random, solidLayer);
        // Outside the search, only cars that are near it become real. The player must not meet those that were called from farther away.
        mayComeToLife = place => CurrentSmartNpcCount() < CurrentSet.SmartCopMaxCount && (PlayerInSearchRadius()
            || Vector3.Distance(place, searchCriminalPosition) < (playerManager.IsPlayerCarDrive() ? SearchRadius : ghostCallRadius));
    }

    private void Pursue(CopSpawnSetInfo set)
    {
        // With a new star, the cars on their way are replaced by those for the higher number.
        if (set.Stars > calledFor)
        {
            ghosts.RemoveAllGhost();
            // The next helicopter does not wait longer than usual for the new number of stars.
            if (set.HelicoptersMaxCount > 0) helicopterSpawnTime = MathF.Min(helicopterSpawnTime, Time.Now + set.HelicopterSpawnDelay);
        }
        calledFor = set.Stars;
        if (Time.Now > nextCopsActivationTime && CurrentSmartNpcCount() < set.SmartCopMaxCount)
        {
            // Officers are sent more often after a driver, because he is soon out of reach.
            nextCopsActivationTime = Time.Now + sendCopsActivationDelay * (playerManager.IsPlayerCarDrive() ? 0.4f : 1);
            ActivateCops();
        }
        ghosts.CallBack(searchCriminalPosition, ghostCallRadius * 1.5f);
        if (Time.Now > nextSpawnGhostCopsTime && ghosts.Count < Math.Min(maxGhostCops, set.SmartCopMaxCount) && SendsCars(set))
        {
            nextSpawnGhostCopsTime = Time.Now + spawnGhostCopsDelay;
            var crew = qualityManager.GetMaxNpcInCar();
            ghosts.CreateNewGhost(set.SpawnCars, crew.Random(), minDistanceBetweenGhostSpawn, (searchCriminalPosition, ghostCallRadius));
        }
    }

    /// <summary>
    /// Moves the police cars outside the active sectors. While they know the player's car they are faster than it, and take the right way at crossings.
    /// </summary>
    private void MoveGhosts()
    {
        var isDescribed = IsCarDescribed;
        var speed = isDescribed ? MathF.Max(moveSpeedGhost, MathF.Min(playerManager.GetPlayerVelocity().Length() + CatchingUp, FastestPatrol)) : moveSpeedGhost;
        ghosts.MoveGhost(speed * Time.Delta, searchCriminalPosition, isDescribed ? ghostEagerness * 3 : ghostEagerness,
            nearCopsRadius, searchPlayerColor, smartCarManager, mayComeToLife);
    }

    /// <summary>Sends an officer who is near the search, or who recognises the player. Each call asks the next manager that owns officers.</summary>
    private void ActivateCops()
    {
        var holder = policemansHolders[nextActivateManager];
        nextActivateManager = (nextActivateManager + 1) % policemansHolders.Length;
        // Officers on foot do not run after a fast car. They would only take the places of others who can follow it.
        if (!holder.IsMotorised && playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() > Outrunning) return;
        holder.GetAlivePolicemansPositions(copsTemp);
        foreach (var cop in copsTemp)
            if ((Vector3.Distance(cop.IdPosition.pos, searchCriminalPosition) < SearchRadius || IsRecognised(cop.IdPosition.pos))
                && holder.MakePolicemanActive(cop.IdPosition.ID)) return;
    }

    /// <summary>Sends an officer on foot who sees the player's face, even if enough others are after him.</summary>
    private void MeetFaceToFace(Vector3 player)
    {
        foreach (var holder in policemansHolders)
        {
            if (holder.IsMotorised) continue;
            holder.GetAlivePolicemansPositions(copsTemp);
            foreach (var ((id, place, rotation), _) in copsTemp)
                if ((Vector3.Dot(Vector3.Transform(Vector3.UnitZ, rotation), player - place) > 0 && IsRecognised(place)
                    || Vector3.Distance(place, player) < AtHand) && holder.MakePolicemanActive(id)) return;
        }
    }

    private bool IsRecognised(Vector3 from)
    {
        var player = playerManager.GetPlayerPosition();
        return Vector3.Distance(from, player) < (IsCarDescribed ? recogniseCarRadius : recogniseRadius) && IsInView(from, player);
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

    private bool IsCopsTurn(CopSpawnSetInfo set, float chance) => CurrentSmartNpcCount() < set.SmartCopMaxCount && random.Next() <= chance;

    /// <summary>The number of officers after the player, on foot and in cars.</summary>
    private int CurrentSmartNpcCount() =>
        Count(smartCarManager, PolicemanType.Npc) + Count(smartCarManager, PolicemanType.NpcInVehicle) + Count(npcManager.GetModule<IPolicemanHolder>(), null);

    /// <summary>The number of police cars in the streets, whether they are after the player or not.</summary>
    private int CountCars()
    {
        var count = 0;
        foreach (var holder in policemansHolders)
            if (holder.IsMotorised) count += Count(holder, PolicemanType.Car);
        return count;
    }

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

    private static bool HasPassed(ref float time, float delay)
    {
        if (time > Time.Now) return false;
        time = Time.Now + delay;
        return true;
    }
}
