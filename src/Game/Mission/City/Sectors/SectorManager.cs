namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ICameraManager))]
public sealed class SectorManager : Announcer<SectorEvent, SectorEventParametrs>, ISectorManager, IPostResolved
{
    private const float VelocityMinSpeed = 0.1f, MaxVelocity = 20, ab = 1 / MathF.PI;

    /// <summary>
    /// Metres in a single step. A player who has moved farther was put elsewhere: the sectors are updated at once, and as if he had been standing there.
    /// </summary>
    private const float Jump = 20;

    /// <summary>The size of the active area around the target, in square metres. It is the same at every speed.</summary>
    internal float activeArea = 30000;

    /// <summary>Metres around the target in which everything is always active, even behind a fast target.</summary>
    internal float playerConstAreaRadius = 70;

    internal float sectorUpdateTime = 2, sectorUpdateTimeSpeedFactor = 0.2f;
    internal SectorManagerConfig config = null!;

    [Inject] private ICameraManager cameraManager = null!;

    private readonly List<(Transform Transform, float Radius)> additionalTrackedTransforms = [];
    private ActiveSectors activeSectors = new(), nextSectors = new();
    private SlowUpdateProc sectorUpdateProc = null!;
    private RandomSource random = null!;
    private StretchedArea area;
    private Vector3 lastTargetPosition, lastStep;
    private int targetSector;
    private bool forceUpdate, isLost;

    public void PostResolved()
    {
        // An OverrideSectorConfig is calculated from another grid when one of its values is first read. GetSector does not start that, but this call does.
        config.GetSectorCenter(0);
        random = new RandomSource(World.Random.Range(0, int.MaxValue));
        forceUpdate = true;
        lastTargetPosition = TargetPosition();
        sectorUpdateProc = new SlowUpdateProc(UpdateSectors, 1);
        targetSector = config.GetSector(lastTargetPosition, out _, out _, out var isOutside);
        if (isOutside) ReportLost("PostResolved");
    }

    public bool IsInActiveSector(Vector3 pos, out bool outOfSector) => activeSectors.Has(GetSector(pos, out outOfSector));
    public bool IsInActiveSector(Vector3 pos) => activeSectors.Has(GetSector(pos));
    public int GetSector(Vector3 pos, out bool outOfSector) => config.GetSector(pos, out _, out _, out outOfSector);
    public int GetSector(Vector3 pos) => config.GetSector(pos, out _, out _, out _);
    public int GetSectorCount() => config.SectorCount;

    public int RandomPrioritySector() =>
        activeSectors.At(random.Range(0, activeSectors.TotalWeight)) is >= 0 and var sector ? sector : targetSector;

    public void GetActiveSectors(List<int> listForFill) => activeSectors.CopyTo(listForFill);

    public void NonAllocCalculateSectorsAround(Vector3 position, float boxHalfSize, List<int> resultIndex)
    {
        var half = new Vector3(boxHalfSize, 0, boxHalfSize);
        config.GetSector(position - half, out var x1, out var z1, out _);
        config.GetSector(position + half, out var x2, out var z2, out _);
        for (var x = x1; x <= x2; x++)
            for (var z = z1; z <= z2; z++) resultIndex.Add(config.SectorByCoords(x, z));
    }

    /// <summary>The position of the target that the camera follows. If there is none, that of the last one.</summary>
    public Vector3 TargetPosition() => cameraManager.GetFollowTarget() is { IsAlive: true } target ? target.Position : lastTargetPosition;

    public Vector3 GetSectorCenter(int sectorId) => config.GetSectorCenter(sectorId);

    public void AddAdditionalTrackTransform(Transform trackTransform, float radius)
    {
        if (additionalTrackedTransforms.Exists(tracked => tracked.Transform == trackTransform))
            throw new ArgumentException($"{trackTransform.Object.Name} is tracked already.", nameof(trackTransform));
        additionalTrackedTransforms.Add((trackTransform, radius));
        forceUpdate = true;
    }

    public void RemoveAdditionalTrackTransform(Transform trackTransform, float radius)
    {
        additionalTrackedTransforms.RemoveAll(tracked => tracked.Transform == trackTransform);
        forceUpdate = true;
    }

    public void UpdateActiveSectorsNow() => sectorUpdateProc.CallTick(resetTimer: true);

    public bool IsGameZone(Vector3 playerPos) => config.IsGameZone(playerPos);
    public bool IsTeleportZone(Vector3 playerPos) => config.IsTeleportZone(playerPos);
    public bool OutOfWorldLimit(Vector3 playerPos) => config.OutOfWorldLimit(playerPos);
    public Vector3 ClampPosByWorldLimit(Vector3 pos) => config.ClampPosByWorldLimit(pos);

    public void ClampPosByWorldLimit(Vector3 playerPos, Vector3 safePoint, out Vector3 newPosition, out Quaternion newRotation) =>
        config.ClampPosByWorldLimit(playerPos, safePoint, out newPosition, out newRotation);

    protected override void OnCheck()
    {
        Require(config is not null);
        Require(activeArea > 0 && playerConstAreaRadius >= 0 && sectorUpdateTime > 0 && sectorUpdateTimeSpeedFactor >= 0);
    }

    protected override void OnStep()
    {
        var target = TargetPosition();
        if (HasJumped(target)) sectorUpdateProc.CallTick(resetTimer: true);
        lastStep = target;
        sectorUpdateProc.ProceedOnFixedUpdate();
    }

    private bool HasJumped(Vector3 target) => Vector3.Distance(target, lastStep) > Jump;

    private void UpdateSectors()
    {
        var target = TargetPosition();
        if (HasJumped(target)) (lastTargetPosition, forceUpdate) = (target, true);
        var elapsed = sectorUpdateProc.DeltaTime;
        var velocity = elapsed > 0 ? (target - lastTargetPosition) with { Y = 0 } / elapsed : Vector3.Zero;
        lastTargetPosition = target;
        sectorUpdateProc.UpdateTime = sectorUpdateTime / (velocity.Length() * sectorUpdateTimeSpeedFactor + 1);
        if (!forceUpdate && velocity.Length() < VelocityMinSpeed) return;

        var sector = config.GetSector(target, out var column, out var row, out var isOutside);
        if (isOutside)
        {
            // Outside the grid the active sectors stay as they are until the target comes back.
            ReportLost("SlowProcUpdate");
            return;
        }
        (forceUpdate, isLost, targetSector) = (false, false, sector);
        area = new StretchedArea(target, velocity, Maths.Clamp01(velocity.Length() / MaxVelocity), activeArea, playerConstAreaRadius);
        nextSectors.Clear();
        AddAroundTarget(column, row);
        foreach (var (transform, radius) in additionalTrackedTransforms)
            if (transform.IsAlive) AddAround(transform.Position, radius);
        Announce();
    }

    private void AddAroundTarget(int column, int row)
    {
        var reach = (int)MathF.Ceiling(2 * area.Longest / config.SectorSize);
        for (var x = column - reach; x <= column + reach; x++)
            for (var z = row - reach; z <= row + reach; z++)
                if (config.SectorByCoords(x, z) is >= 0 and var sector && area.PriorityOf(config.GetSectorCenter(sector)) is > 0 and var weight)
                    nextSectors.Set(sector, weight);
    }

    private void AddAround(Vector3 center, float radius)
    {
        config.GetSector(center, out var column, out var row, out _);
        var reach = (int)MathF.Ceiling(2 * radius / config.SectorSize);
        for (var x = column - reach; x <= column + reach; x++)
            for (var z = row - reach; z <= row + reach; z++)
                if (config.SectorByCoords(x, z) is >= 0 and var sector && Vector3.Distance(center, config.GetSectorCenter(sector)) <= radius)
                    nextSectors.Set(sector, 1);
    }

    private void Announce()
    {
        var (activated, deactivated) = (nextSectors.Without(activeSectors), activeSectors.Without(nextSectors));
        (activeSectors, nextSectors) = (nextSectors, activeSectors);
        if (activated.Count > 0) Events.RaiseEvent<SectorActivateEvent>(new(activated));
        if (deactivated.Count > 0) Events.RaiseEvent<SectorDeactivateEvent>(new(deactivated));
    }

    private void ReportLost(string operation)
    {
        if (isLost) return;
        isLost = true;
        var target = cameraManager.GetFollowTarget();
        World.Report(new ArgumentException(target.IsAlive
            ? $"Out of sector net ({Object.Name} - {operation}() - target : {target!.Object.Name} - pos : {target.Position})"
            : $"Out of sector net ({Object.Name} - {operation}() - target : null)"), this);
    }

    /// <summary>
    /// The area in which sectors are active: a circle around the target, and an ellipse that reaches ahead of it. The faster the target, the longer and
    /// narrower the ellipse. Its area stays the same.
    /// </summary>
    private readonly struct StretchedArea
    {
        private readonly Vector3 target;
        private readonly Vector2 ahead;
        private readonly float a, b, c, constRadius;

        public StretchedArea(Vector3 target, Vector3 velocity, float speedShare, float size, float constRadius)
        {
            (this.target, this.constRadius) = (target, constRadius);
            ahead = Maths.Normalise(new Vector2(velocity.X, velocity.Z));
            if (ahead == Vector2.Zero) ahead = Vector2.UnitX;
            a = MathF.Sqrt(size) * (speedShare * speedShare * speedShare / 5 + MathF.Sqrt(ab));
            b = size / (MathF.PI * a);
            c = MathF.Sqrt(MathF.Abs(a * a - b * b));
        }

        public float Longest => MathF.Max(a, constRadius);

        /// <summary>
        /// The weight of a sector for <see cref="RandomPrioritySector"/>, or 0 outside the area. It grows with the distance from the front of the
        /// ellipse, so that new cars mostly appear behind the player or far ahead of him.
        /// </summary>
        public float PriorityOf(Vector3 point)
        {
            var offset = point - target;
            var along = offset.X * ahead.X + offset.Z * ahead.Y;
            var across = offset.Z * ahead.X - offset.X * ahead.Y;
            var isInside = (along - c) * (along - c) / (a * a) + across * across / (b * b) < 1 || along * along + across * across < constRadius * constRadius;
            return isInside ? new Vector3(along - 2 * c, offset.Y, across).Length() / a : 0;
        }
    }
}
