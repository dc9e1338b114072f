namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class ExplosionManager : Behaviour, IExplosionManager
{
    private const string IgnoreForceTag = "IgnoreExplosionForce";
    private const float AdditionalRangeCoefForBf = 1.5f;

    /// <summary>The view shakes if the blast is nearer than this many times its range.</summary>
    private const float FeltRange = 4;

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [InjectIfPresent] private IStandingCarManager? standingCars = null;

    private readonly SizedExplosionParametrs vfxParametrs = new();
    private readonly Stack<Blast> spare = new([new Blast()]);

    internal ExplosionParametrs[] explosionParametrs = [];

    /// <summary>The layers that a blast hurts or moves.</summary>
    internal LayerMask explosionLayerMask;

    /// <summary>The layers that shelter others from a blast.</summary>
    internal LayerMask checkHidingLayerMask;

    /// <summary>The layer to which ignored colliders are moved during a blast. It is in neither of the masks.</summary>
    internal Layer ignoredLayer;

    public void InitExplosion(int initiatorId, ExplosionType explosionType, Vector3 point, Collider[]? ignoredColliders = null)
    {
        var kind = GetExplosionByType(explosionType);
        if (explosionType is ExplosionType.Rocket) standingCars?.MeetBlast(initiatorId, point, kind.Range);
        // A blast without damage and force is only seen and heard.
        if (kind.Range > 0 && (kind.MaxDamage != 0 || kind.MaxForce != 0))
        {
            // Things that explode in this blast start another one before it is over, so each blast has lists of its own.
            var blast = spare.Count > 0 ? spare.Pop() : new Blast();
            blast.Hide(ignoredColliders, ignoredLayer);
            try { Strike(blast, initiatorId, kind, point); }
            finally
            {
                blast.Clear();
                spare.Push(blast);
            }
        }
        vfxParametrs.Set(kind.EffectType);
        vfxParametrs.Set(point, kind.Range);
        vfxManager.EmitEffect(vfxParametrs);
        soundManager.Play(kind.SoundType, point, 0);
        battlefieldManager.RegisterSource(initiatorId, BfSourceType.Explosion, point, kind.Range * AdditionalRangeCoefForBf);
        if (kind.MaxDamage > 0 && Vector3.Distance(cameraManager.GetGameCameraPosition(), point) < kind.Range * FeltRange)
            cameraManager.StartCameraEffect(CameraEffect.Hit);
    }

    protected override void OnCheck() => Require(!explosionLayerMask.Has(ignoredLayer) && !checkHidingLayerMask.Has(ignoredLayer));

    private ExplosionParametrs GetExplosionByType(ExplosionType type)
    {
        foreach (var kind in explosionParametrs)
            if (kind.Type == type) return kind;
        throw new ArgumentException($"Not found explosion parametrs for type '{type}'.");
    }

    private void Strike(Blast blast, int initiatorId, in ExplosionParametrs kind, Vector3 point)
    {
        var found = Physics.Overlap(Form.Sphere(point, kind.Range), blast.Colliders, explosionLayerMask);
        var strength = initiatorId != -1 && initiatorId == playerManager.GetPlayerID() ? 1 + statsManager.GetStatValue(StatTypes.HeavyDamage) : 1;
        for (var i = 0; i < found; i++)
        {
            var collider = blast.Colliders[i];
            if (!collider.IsAlive || !collider.Object.IsActiveInHierarchy) continue; // a blast that this one has set off may have removed it
            var closest = collider is MeshCollider ? Vector3.Clamp(point, collider.Bounds.Min, collider.Bounds.Max) : collider.ClosestPoint(point);
            if (IsTargetHided(point, closest, collider)) continue;

            var way = closest - point;
            if (way.LengthSquared() < 0.0001f) way += new Vector3(World.Random.Range(-0.01f, 0.01f), 0.01f, World.Random.Range(-0.01f, 0.01f));
            var distance = way.Length();
            var share = 1 - distance / kind.Range;
            way /= distance;

            if (collider.Object.Root.Get<IWithID>() is { } entity)
            {
                if (!blast.Ids.Add(entity.ID)) continue;
                universalDialer.Dial<IExplodableManager>(entity.ID)
                    .Explode(entity.ID, initiatorId, closest, way, kind.MaxDamage * share * strength, kind.DmgType, kind.MaxForce * share, kind.ApplyForceMode);
            }
            else if (collider.Object.Tag != IgnoreForceTag) collider.Body?.AddForce(way * kind.MaxForce * share, kind.ApplyForceMode);
        }
    }

    private bool IsTargetHided(Vector3 point, Vector3 closest, Collider target) =>
        Physics.Line(point, closest, out var hit, checkHidingLayerMask) && hit.Collider != target;

    /// <summary>The lists that one blast works with.</summary>
    private sealed class Blast
    {
        private readonly List<(Collider Collider, Layer CachedLayer)> hidden = new(10);

        public Collider[] Colliders { get; } = new Collider[50];
        public HashSet<int> Ids { get; } = new(10);

        public void Hide(Collider[]? colliders, Layer layer)
        {
            foreach (var collider in colliders ?? [])
            {
                hidden.Add((collider, collider.Object.Layer));
                collider.Object.Layer = layer;
            }
        }

        public void Clear()
        {
            // Goes backwards, because several colliders may sit on one object, and the first of them knows the object's true layer.
            for (var i = hidden.Count - 1; i >= 0; i--) hidden[i].Collider.Object.Layer = hidden[i].CachedLayer;
            hidden.Clear();
            Ids.Clear();
            Array.Clear(Colliders);
        }
    }
}
