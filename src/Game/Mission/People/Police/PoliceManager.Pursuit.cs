using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The pursuit. Police units are made by those who fill the streets and the sky; here they ask whether the next one should be
/// one of the police.
/// </summary>
public sealed partial class PoliceManager
{
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private ISmartHelicopterManager smartHelicopterManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private INPCManager npcManager = null!;

    internal int maxGhostCops = 10;
    internal float spawnGhostCopsDelay = 5, minDistanceBetweenGhostSpawn = 50, moveSpeedGhost = 2;

    /// <summary>How far from the search reinforcements are called, and how often they think again at a crossing for the way that leads there.</summary>
    internal float ghostCallRadius = float.PositiveInfinity;
    internal int ghostEagerness;

    /// <summary>As near as this an officer knows the face of whoever is wanted, and the car that he flees in, in metres.</summary>
    internal float recogniseRadius, recogniseCarRadius;

    /// <summary>How much faster than a car that flees patrols drive in the streets beyond, and how fast at most, in m/s.</summary>
    private const float CatchingUp = 12, FastestPatrol = 35;

    /// <summary>While they know where he drives, as many of them as he has stars are as near as this, in metres. From three on others head him off, and it is one again, and one more with each star beyond.</summary>
    private const float CloseBehind = 65;

    /// <summary>How often a car that appears before somebody who flees at the wheel is one of the police, if there are any for him.</summary>
    internal float roadblockChance;

    /// <summary>Faster than this, in m/s, a car leaves behind whoever is on foot.</summary>
    private const float Outrunning = 9;

    /// <summary>What may stand where a police car comes to life.</summary>
    internal LayerMask solidLayer;

    private readonly RandomSource random = new(777);
    private GhostPoliceCars ghosts = null!;
    private Func<Vector3, bool> mayComeToLife = null!;
    private CopSpawnSetInfo[] spawnSetByStarsArray = [];
    private float nextSpawnGhostCopsTime = float.MinValue, helicopterSpawnTime = float.MinValue, tankSpawnTime = float.MinValue, transformerSpawnTime = float.MinValue;
    private int nextActivateManager, calledFor;

    private enum Unit { Patrol, Pursuer, Officer, Tank, Helicopter, Robot }

    private CopSpawnSetInfo CurrentSet => spawnSetByStarsArray[CurrentCriminalStars()];

    public bool NeedSpawnPoliceCar([NotNullWhen(true)] out CarForSpawn? car) => (car = Next(Unit.Patrol, CurrentSet, CurrentSet.SpawnCars)) is not null;
    public bool NeedSpawnPursuer([NotNullWhen(true)] out CarForSpawn? car) => (car = Next(Unit.Pursuer, CurrentSet, CurrentSet.SpawnCars)) is not null;
    public bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? tank) => (tank = Next(Unit.Tank, CurrentSet, CurrentSet.SpawnTanks)) is not null;
    public bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? helicopter) => (helicopter = Next(Unit.Helicopter, CurrentSet, CurrentSet.SpawnHelicopters)) is not null;
    public bool NeedSpawnPoliceTransformer(out string transformerName) => (transformerName = Next(Unit.Robot, CurrentSet, CurrentSet.SpawnTransformers) ?? "") != "";

    public bool NeedSpawnPolicePedestrian(out string pedestrianId)
    {
        // Where he has got away to, no more officers walk about than on other days.
        var set = PlayerInSearchRadius() ? CurrentSet : spawnSetByStarsArray[0];
        return (pedestrianId = Next(Unit.Officer, set, set.SpawnPedestrians) ?? "") != "";
    }

    /// <summary>One of the police, if the next one of this kind who appears should be.</summary>
    private T? Next<T>(Unit unit, CopSpawnSetInfo set, IReadOnlyList<T> ready) where T : class => ready.Count > 0 && IsTurnOf(unit, set) ? random.Pick(ready) : null;

    /// <summary>Whoever drives or walks about comes by chance. The heavy ones come one after the other, and the next one waits its turn also after a "no".</summary>
    private bool IsTurnOf(Unit unit, CopSpawnSetInfo set) => unit switch
    {
        Unit.Patrol => SendsCars(set) && CountCars() < set.SmartCopMaxCount && IsCopsTurn(set, ChanceOfPatrol(set)),
        Unit.Pursuer => trail.LeadsToCar && set.Stars > 0
            && Count(smartCarManager, PolicemanType.Car, playerManager.GetPlayerPosition(), CloseBehind) < (Zeal > 0 ? Zeal : CurrentCriminalStars()),
        // An officer who looks away is better elsewhere.
        Unit.Officer => !LooksAway && IsCopsTurn(set, set.SpawnCopChance),
        Unit.Tank => HasPassed(ref tankSpawnTime, set.TankSpawnDelay) && Count(smartCarManager, PolicemanType.Tank) < set.TanksMaxCount,
        Unit.Robot => HasPassed(ref transformerSpawnTime, set.TransformersSpawnDelay) && Count(transformerManager, null) < set.TransformersMaxCount,
        _ => helicopterSpawnTime <= Time.Now && !HasSwumAway && !IsSkyFull(set),
    };

    private float ChanceOfPatrol(CopSpawnSetInfo set)
    {
        if (PlayerInSearchRadius()) return set.Stars > 0 && IsCarDescribed ? MathF.Max(set.SpawnCopChance, roadblockChance) : set.SpawnCopChance;
        // Where he has got away to, no more patrols drive about than on other days, and for a trifle none.
        return set.Stars > 0 && Zeal == 0 ? 0 : MathF.Min(set.SpawnCopChance, spawnSetByStarsArray[0].SpawnCopChance);
    }

    private bool IsSkyFull(CopSpawnSetInfo set)
    {
        if (Count(smartHelicopterManager, PolicemanType.Helicopter) < set.HelicoptersMaxCount) return false;
        OnPoliceHelicopterSpawn();
        return true;
    }

    public void OnPoliceHelicopterSpawn() => helicopterSpawnTime = Time.Now + CurrentSet.HelicopterSpawnDelay;

    /// <summary>What was shot down is not replaced at once.</summary>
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

    /// <summary>For one star officers on foot are enough, unless he drives.</summary>
    private bool SendsCars(CopSpawnSetInfo set) => set.SpawnCars.Count > 0 && (set.Stars != 1 || playerManager.IsPlayerCarDrive());

    private void PreparePursuit()
    {
        spawnSetByStarsArray = CopSpawnSetInfo.ByStars(databaseManager.GetAllInfoByType<CopSpawnSetInfo>(), MaxCriminalStars());
        ghosts = new(roadManager, sectorManager, mapManager, idGenerator, random, solidLayer);
        // After he has got away he must not meet those who were called to where he was before, or from the other end of the city.
        mayComeToLife = place => CurrentSmartNpcCount() < CurrentSet.SmartCopMaxCount && (PlayerInSearchRadius() || Vector3.Distance(place, searchCriminalPosition) < (playerManager.IsPlayerCarDrive() ? SearchRadius : ghostCallRadius));
    }

    private void Pursue(CopSpawnSetInfo set)
    {
        // Those on the way to a smaller matter are called back, and the right ones are sent.
        if (set.Stars > calledFor)
        {
            ghosts.RemoveAllGhost();
            // The next helicopter does not wait as long as for a smaller matter.
            if (set.HelicoptersMaxCount > 0) helicopterSpawnTime = MathF.Min(helicopterSpawnTime, Time.Now + set.HelicopterSpawnDelay);
        }
        calledFor = set.Stars;
        if (Time.Now > nextCopsActivationTime && CurrentSmartNpcCount() < set.SmartCopMaxCount)
        {
            // A driver is gone before each of them has had his turn, so they come sooner.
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

    /// <summary>A driver is caught up with, and not by those who take every other corner.</summary>
    private void MoveGhosts()
    {
        var isDescribed = IsCarDescribed;
        var speed = isDescribed ? MathF.Max(moveSpeedGhost, MathF.Min(playerManager.GetPlayerVelocity().Length() + CatchingUp, FastestPatrol)) : moveSpeedGhost;
        ghosts.MoveGhost(speed * Time.Delta, searchCriminalPosition, isDescribed ? ghostEagerness * 3 : ghostEagerness, nearCopsRadius, searchPlayerColor, smartCarManager, mayComeToLife);
    }

    /// <summary>Sends one policeman who is already about, or before whom the player lingers. His holders take turns.</summary>
    private void ActivateCops()
    {
        var holder = policemansHolders[nextActivateManager];
        nextActivateManager = (nextActivateManager + 1) % policemansHolders.Length;
        // On foot they do not run after a car: they would only take the place of those who can follow it.
        if (!holder.IsMotorised && playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() > Outrunning) return;
        holder.GetAlivePolicemansPositions(copsTemp);
        foreach (var cop in copsTemp)
            if ((Vector3.Distance(cop.IdPosition.pos, searchCriminalPosition) < SearchRadius || IsRecognised(cop.IdPosition.pos)) && holder.MakePolicemanActive(cop.IdPosition.ID)) return;
    }

    /// <summary>Somebody whom the others have lost is followed by the officer who looks him in the face, even if enough are after him.</summary>
    private void MeetFaceToFace(Vector3 player)
    {
        foreach (var holder in policemansHolders)
        {
            if (holder.IsMotorised) continue;
            holder.GetAlivePolicemansPositions(copsTemp);
            foreach (var ((id, place, rotation), _) in copsTemp)
                if ((Vector3.Dot(Vector3.Transform(Vector3.UnitZ, rotation), player - place) > 0 && IsRecognised(place) || Vector3.Distance(place, player) < AtHand) && holder.MakePolicemanActive(id)) return;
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

    /// <summary>Policemen after the player, on foot and in cars.</summary>
    private int CurrentSmartNpcCount() =>
        Count(smartCarManager, PolicemanType.Npc) + Count(smartCarManager, PolicemanType.NpcInVehicle) + Count(npcManager.GetModule<IPolicemanHolder>(), null);

    /// <summary>Police cars in the streets, whatever they are about.</summary>
    private int CountCars()
    {
        var count = 0;
        foreach (var holder in policemansHolders)
            if (holder.IsMotorised) count += Count(holder, PolicemanType.Car);
        return count;
    }

    /// <param name="kind">None counts all of them.</param>
    /// <param name="radius">Around a place; without it they count wherever they are.</param>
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
