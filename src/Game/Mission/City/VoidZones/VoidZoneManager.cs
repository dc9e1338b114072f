/*
 * Hurts whatever stands in harmful ground, both in zones made during play and in those placed in
 * the location. Each zone becomes a VoidZoneContainer that gets its shape, is shown, and is then
 * kept in voidZonesContainers or, for the location's own, in staticVoidZones. OnStep drives
 * slowUpdateProc, whose ProcessNext takes turns through both collections, and ProcessVoidZone
 * passes damage and status effects to the victims. PostResolved must come before the first step,
 * since it creates slowUpdateProc. Only zones made during play end after their LifeTime.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ISectorManager), typeof(ILoadSceneManager), typeof(IVFXManager), typeof(IDatabaseManager))]
public sealed class VoidZoneManager : HelperManager<StaticVoidZone>, IVoidZoneManager
{
    /// <summary>
    /// Time between two calls of ProcessNext, not between two looks at the same zone. With four
    /// zones made during play, each gets its turn about every 4 × 0.235 = 0.94 s, so a shorter
    /// TicPeriod does not make it hurt more often.
    /// </summary>
    private const float SlowUpdatePeriod = 0.235f;
    private const float HeightCheckMultiplier = 4;

    /// <summary>Metres by which the ground may lie above the given place.</summary>
    private const float Step = 1;

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private readonly List<VoidZoneContainer> voidZonesContainers = [];
    private readonly Dictionary<StaticVoidZone, VoidZoneContainer> staticVoidZones = [];
    /// <summary>
    /// Shared by all checks. Only the first entries, up to the count that Overlap returns, belong
    /// to the current zone.
    /// </summary>
    private readonly Collider[] overlapResults = new Collider[20];
    private SlowUpdateProc slowUpdateProc = null!;
    /// <summary>
    /// The static index is raised before it is used, so it starts at −1 to reach object 0 first.
    /// The other index is raised after use.
    /// </summary>
    private int currentProcessedZoneIndex, currentProcessedStaticZoneIndex = -1, lastEffect;

    internal LayerMask
        overlapLayerMask, // the things that can be hurt
        collisionLayerMask; // the ground

    public override void PostResolved()
    {
        base.PostResolved();
        slowUpdateProc = new SlowUpdateProc(ProcessNext, SlowUpdatePeriod);
    }

    public void CreateVoidZone(int initiatorID, string voidZoneName, ITopology topology)
    {
        // Make gives null for an unnamed zone or a shape that is neither box nor sphere, and then
        // nothing is stored.
        if (Make(initiatorID, voidZoneName, topology) is { } zone) voidZonesContainers.Add(zone);
    }

    public void CreateRoundVoidZone(int initiatorID, string voidZoneName, Vector3 point, float radius) =>
        AddRound(initiatorID, Find(voidZoneName), point, radius);

    public void CreateBoxVoidZone(int initiatorID, string voidZoneName, Vector3 point, Quaternion rotation, Vector3 size)
    {
        if (Find(voidZoneName) is not { } parameters) return;
        var zone = new VoidZoneContainer(initiatorID, parameters, point, EffectOf(parameters));
        zone.MakeBox(rotation, size);
        Show(zone);
        voidZonesContainers.Add(zone);
    }

    public void CreateMultyEffectVoidZone(int initiatorID, string voidZoneName, Vector3 point, float radius)
    {
        if (Find(voidZoneName) is not { } parameters || !TryFindGround(point, HeightCheckMultiplier, out var ground)) return;
        // This one zone does all the damage. The scattered patches below are effects only and get
        // no container.
        AddRound(initiatorID, parameters, ground, radius);
        for (var i = 0; i < parameters.EffectsCount; i++)
        {
            var spot = World.Random.InCircle() * radius;
            // Searches from the height of the given point, not of the ground found above. A spot
            // without ground, such as one past a ledge, is left out.
            if (!TryFindGround(point + new Vector3(spot.X, 0, spot.Y), HeightCheckMultiplier - Step, out var place)) continue;
            var effect = EffectOf(parameters);
            effect.Set(place, parameters.EffectsRadius);
            vfxManager.PlayEffect(effect);
        }
    }

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    protected override void UpdateSectorContainersHandler()
    {
        staticVoidZones.Clear();
        // The location's zones have no initiator, hence −1. A zone for which Make gives null gets
        // no entry, so ProcessNext has to look it up with TryGetValue.
        foreach (var placed in AllObjects)
            if (Make(-1, placed.GetVoidZoneName(), placed) is { } zone) staticVoidZones[placed] = zone;
    }

    private IVoidZoneInfo? Find(string voidZoneName) =>
        string.IsNullOrEmpty(voidZoneName) ? null : databaseManager.GetInfo<IVoidZoneInfo>(voidZoneName);

    /// <summary>Each zone counts as an effect of its own, so that two fires burn side by side.</summary>
    private VoidZoneEffectParametrs EffectOf(IVoidZoneInfo parameters)
    {
        var effect = new VoidZoneEffectParametrs();
        // Counts down, so the first effect gets −1 and the next −2, and no two share a number.
        effect.Set(parameters.EffectType, --lastEffect);
        return effect;
    }

    private bool TryFindGround(Vector3 point, float depth, out Vector3 ground)
    {
        // The ray starts one Step higher to find ground slightly above the point. For a point at
        // height 10 and a depth of 4 it runs from 11 down to 6. The ground is meaningful only if
        // the result is true.
        var isThere = Physics.Ray(point + new Vector3(0, Step, 0), -Vector3.UnitY, Step + depth, out var hit, collisionLayerMask);
        ground = hit.Point;
        return isThere;
    }

    private void AddRound(int initiatorID, IVoidZoneInfo? parameters, Vector3 point, float radius)
    {
        if (parameters is null) return;
        var zone = new VoidZoneContainer(initiatorID, parameters, point, EffectOf(parameters));
        zone.MakeRound(radius);
        Show(zone);
        voidZonesContainers.Add(zone);
    }

    private VoidZoneContainer? Make(int initiatorID, string voidZoneName, ITopology topology)
    {
        if (Find(voidZoneName) is not { } parameters) return null;
        VoidZoneContainer zone;
        switch (topology)
        {
            case IBox box:
                zone = new(initiatorID, parameters, Vector3.Transform(box.Center, box.LocalToWorldMatrix), EffectOf(parameters));
                // The rotation is passed separately, so only the scale is taken from the matrix. A
                // box of size (1, 1, 1) on an object scaled by (10, 1, 4) becomes 10 × 1 × 4.
                zone.MakeBox(box.Rotation, box.Size * ScaleOf(box.LocalToWorldMatrix));
                break;
            case ISphere sphere:
                zone = new(initiatorID, parameters, Vector3.Transform(sphere.Center, sphere.LocalToWorldMatrix), EffectOf(parameters));
                zone.MakeRound(sphere.Radius);
                break;
            default:
                return null;
        }
        Show(zone);
        return zone;
    }

    /// <summary>
    /// The first three rows are the object's axes in the world. Rotation does not change their
    /// length, so each length is the scale along that axis, without its sign.
    /// </summary>
    private static Vector3 ScaleOf(in Matrix4x4 matrix) => new(
        new Vector3(matrix.M11, matrix.M12, matrix.M13).Length(), new Vector3(matrix.M21, matrix.M22, matrix.M23).Length(),
        new Vector3(matrix.M31, matrix.M32, matrix.M33).Length());

    /// <summary>
    /// Needs a zone that already has its shape, because the effect is played with the place and
    /// size set by MakeRound or MakeBox.
    /// </summary>
    private void Show(VoidZoneContainer zone)
    {
        vfxManager.PlayEffect(zone.EffectParametrs);
        soundManager.Play(zone.Parameters.SoundType, zone.Point, 0);
    }

    /// <summary>Looks at one zone that was made during play and at one of the location's. The next call looks at the next ones.</summary>
    private void ProcessNext()
    {
        if (voidZonesContainers.Count > 0)
        {
            // Wraps the index after the last zone and also keeps it in range when the list has
            // shrunk.
            currentProcessedZoneIndex %= voidZonesContainers.Count;
            var zone = voidZonesContainers[currentProcessedZoneIndex++];
            ProcessVoidZone(zone);
            // Checked after the zone has done its work, so even a very short-lived zone gets one
            // look. An expired zone stays until its turn comes.
            if (Time.Now - zone.CreateTime >= zone.Parameters.LifeTime)
            {
                vfxManager.StopEffect(zone.EffectParametrs);
                voidZonesContainers.Remove(zone);
            }
        }
        if (ActiveObjects.Count == 0) return;
        // Skips objects that are not activated, for one lap at most, and stops at the first active
        // one, so a call handles no more than one static zone.
        for (var tries = 0; tries < AllObjects.Count; tries++)
        {
            currentProcessedStaticZoneIndex = (currentProcessedStaticZoneIndex + 1) % AllObjects.Count;
            var placed = AllObjects[currentProcessedStaticZoneIndex];
            if (!ObjectIsActivated(placed)) continue;
            if (staticVoidZones.TryGetValue(placed, out var zone)) ProcessVoidZone(zone);
            return;
        }
    }

    private void ProcessVoidZone(VoidZoneContainer zone)
    {
        var found = Physics.Overlap(zone.Form, overlapResults, overlapLayerMask);
        for (var i = 0; i < found; i++)
        {
            var collider = overlapResults[i];
            // The entity is looked for on the topmost object, so a hit on any part of a body
            // counts for the whole. Colliders without an ID, such as scenery, are passed over.
            if (!collider.IsAlive || collider.Object.Root.Get<IWithID>() is not { } entity) continue;
            var id = entity.ID;
            // Times are kept per zone, so two overlapping zones both hurt. As the time is stored
            // at the first hit, a body with several colliders is hurt once per look if TicPeriod
            // is above 0.
            if (zone.HittedObjects.TryGetValue(id, out var last) && Time.Now - last < zone.Parameters.TicPeriod) continue;
            zone.HittedObjects[id] = Time.Now;
            var closest = collider.ClosestPoint(zone.Point);
            // The dialer leads from the ID to the manager that owns the victim, so this class need
            // not know what kind of thing it hurts.
            universalDialer.Dial<IVoidZoneReactable>(id).HitByVoidZone(id, zone.InitiatorID, zone.Parameters.DamagePerTic, zone.Parameters.DamageType, closest);
            if (zone.Parameters.StatusEffectType != StatusEffectType.None)
                statusEffectManager.AddStatus(zone.Parameters.StatusEffectType, id, zone.InitiatorID, closest);
        }
    }
}
