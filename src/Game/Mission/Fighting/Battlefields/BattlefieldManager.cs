/*
 * Groups sources of violence whose balls touch into battlefields, and tells the reacters who is
 * inside. RegisterSource adds or moves a source, finds a battlefield for it and recalculates that
 * one, which may swallow its neighbours. SlowUpdate, driven by the physics step, drops sources
 * that were not renewed in time and then serves one battlefield. A source's link and the member
 * list of its battlefield must change together, and a battlefield is removed when its last member
 * leaves.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class BattlefieldManager : Behaviour, IBattlefieldManager, IPostResolved
{
    private const float SourceLifeTime = 1, SlowUpdatePeriod = 0.25f;

    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IBattlefieldReact[] battlefieldReacters = null!;

    private readonly List<Source> sources = new(10);
    private readonly List<Battlefield> battlefields = new(4);
    private readonly List<int> tempIDs = [];
    private SlowUpdateProc slowUpdateProc = null!;
    private int currentProcessedBfIndex;

    public void PostResolved() => slowUpdateProc = new SlowUpdateProc(SlowUpdate, SlowUpdatePeriod);

    public void RegisterSource(int creatorID, BfSourceType sourceType, Vector3 point, float radius)
    {
        // A lasting kind finds its earlier source again and moves it. A hit or a blast skips the
        // search, so two blasts by one person stand side by side until each runs out.
        var source = IsKeptOnce(sourceType) ? Find(creatorID, sourceType) : null;
        if (source is null) sources.Add(source = new(creatorID, sourceType));
        source.Area = new(point, radius);
        source.LastUpdateTime = Time.Now;

        var battlefield = GetBattlefieldForSource(source);
        if (source.BattlefieldLink != battlefield)
        {
            RemoveSourceFromBattlefield(source);
            // When the source left its old battlefield, the old one may have merged with the new one.
            if (!battlefields.Contains(battlefield)) battlefield = GetBattlefieldForSource(source);
            source.BattlefieldLink = battlefield;
            battlefield.MemberSources.Add(source);
        }
        // Needed even when the source stayed where it was, because its ball may have moved or
        // grown and may now touch other battlefields.
        RecalculateBattlefield(battlefield);
    }

    public void GetBattlefieldMembers(int battlefieldID, List<BattlefieldMemberInfo> members)
    {
        var battlefield = battlefields.Find(one => one.ID == battlefieldID)
            ?? throw new ArgumentException($"Not found battlefield with id '{battlefieldID}'.", nameof(battlefieldID));
        foreach (var source in battlefield.MemberSources)
            members.Add(new(source.CreatorID, source.SourceType, source.Area.Center, source.Area.Radius));
    }

    public void ResetAllBattlefields()
    {
        sources.Clear();
        battlefields.Clear();
    }

    public int GetBattlefieldsCount() => battlefields.Count;

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    /// <summary>
    /// Whether a person has only one source of this kind, which lasts as long as he goes on. Hits and blasts are different: each of them is
    /// a new source.
    /// </summary>
    private static bool IsKeptOnce(BfSourceType type) => type is not (BfSourceType.PlayerShootHit or BfSourceType.Explosion);

    private Source? Find(int creatorID, BfSourceType type)
    {
        foreach (var source in sources)
            if (source.SourceType == type && source.CreatorID == creatorID) return source;
        return null;
    }

    private Battlefield GetBattlefieldForSource(Source source)
    {
        foreach (var battlefield in battlefields)
        {
            // The source's old ball must not hold it in its own battlefield, so only the other
            // members count. A lone source is measured against the battlefield's last area
            // instead: with a radius of 5, a move of 8 metres keeps the battlefield and its id,
            // while a move of 12 founds a new one.
            var area = source.BattlefieldLink == battlefield ? battlefield.AreaWithout(source) : battlefield.Area;
            if (area.Touches(source.Area)) return battlefield;
        }
        // The new battlefield has no members yet. RegisterSource adds the source to it.
        var founded = new Battlefield(runtimeGeneratorID.GetUniqueID(), source.Area);
        battlefields.Add(founded);
        return founded;
    }

    /// <summary>Updates the area, and takes in other battlefields that it touches.</summary>
    private void RecalculateBattlefield(Battlefield battlefield)
    {
        var area = battlefield.AreaWithout(null);
        // Runs backwards because swallowed battlefields are removed on the way. The area grows
        // with each of them, so the next ones are tested against the larger ball.
        for (var i = battlefields.Count - 1; i >= 0; i--)
        {
            var other = battlefields[i];
            if (other == battlefield || !other.Area.Touches(area)) continue;
            area = area.Around(other.Area);
            // The links must follow the members, or a later removal would look for the source in a
            // battlefield that no longer exists.
            foreach (var source in other.MemberSources) source.BattlefieldLink = battlefield;
            battlefield.MemberSources.AddRange(other.MemberSources);
            battlefields.RemoveAt(i);
        }
        battlefield.Area = area;
    }

    private void RemoveSourceFromBattlefield(Source source)
    {
        if (source.BattlefieldLink is not { } battlefield) return;
        source.BattlefieldLink = null;
        battlefield.MemberSources.Remove(source);
        if (battlefield.MemberSources.Count == 0) battlefields.Remove(battlefield);
        else RecalculateBattlefield(battlefield);
    }

    /// <summary>Tells people about one battlefield at each call, so that many of them cost no more than one.</summary>
    private void SlowUpdate()
    {
        for (var i = sources.Count - 1; i >= 0; i--)
        {
            // A source whose age is exactly the lifetime still counts.
            if (Time.Now - sources[i].LastUpdateTime <= SourceLifeTime) continue;
            RemoveSourceFromBattlefield(sources[i]);
            sources.RemoveAt(i);
        }
        if (battlefields.Count == 0) return;
        // Brings the index back into range when battlefields have gone: index 3 with two left
        // becomes 1. With four battlefields, each has its turn at every fourth call.
        currentProcessedBfIndex %= battlefields.Count;
        ProcessBattlefield(battlefields[currentProcessedBfIndex]);
        currentProcessedBfIndex++;
    }

    private void ProcessBattlefield(Battlefield battlefield)
    {
        // The ball is copied once, so everyone hears of the same one even if a reaction changes
        // the battlefield.
        var (center, radius) = battlefield.Area;
        foreach (var reacter in battlefieldReacters)
        {
            // One list serves all reacters and is not cleared here, so each of them must clear it
            // before adding ids.
            reacter.GetIDsInSphereNonAlloc(center, radius, tempIDs);
            foreach (var id in tempIDs) reacter.IDInBattlefield(id, battlefield.ID, battlefield.ContainsMemberWithID(id), center, radius);
        }
    }
}
