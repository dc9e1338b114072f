/*
 * Answers which side a character is on. The police module sorts ids into two lists as characters
 * are added and removed, and looks up their containers only when positions are asked for; the
 * fraction module keeps nothing and reads the container each time.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lists the police officers among the characters that act on their own. They have all seen the player.</summary>
public sealed class SmartNpcPolicemanHolder : SmartNpcModule, IPolicemanHolder
{
    [Inject] private ITransformerManager transformerManager = null!;

    private readonly List<int> policeNpcIds = [], policeTransformerIds = [];

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        positions.Clear();
        Add(policeNpcIds, PolicemanType.Npc, positions);
        Add(policeTransformerIds, PolicemanType.Transformer, positions);
    }

    public bool MakePolicemanActive(int ID) => false;
    /// <summary>
    /// Dead officers still count here until they are removed; only the position list leaves them
    /// out.
    /// </summary>
    public bool IsIDPoliceman(int ID) => policeNpcIds.Contains(ID) || policeTransformerIds.Contains(ID);

    protected override void AddEntityHandler(INpcContainer container)
    {
        if (container.Status.NPCInfo.Fraction != FractionType.Police) return;
        var id = container.GetInstanceID();
        (transformerManager.IsTransformer(id) ? policeTransformerIds : policeNpcIds).Add(id);
    }

    protected override void RemoveEntityHandler(INpcContainer container)
    {
        // Removing an absent id does nothing, so both lists are tried without asking again which
        // one held it.
        policeNpcIds.Remove(container.GetInstanceID());
        policeTransformerIds.Remove(container.GetInstanceID());
    }

    /// <summary>Adds the living ones.</summary>
    private void Add(List<int> ids, PolicemanType type, List<Policeman> positions)
    {
        foreach (var id in ids)
            if (TryGetNpcContainer(id, out var container) && !container.Status.IsDead)
                positions.Add(new(new(id, container.Presenter.GetTransform().Position, Quaternion.Identity), type));
    }
}

public sealed class SmartNpcFractionContainer : SmartNpcModule, IFractionEntityContainer
{
    public bool TryGetEntityFraction(int id, out FractionType fractionType)
    {
        var isHere = TryGetNpcContainer(id, out var container);
        // An unknown id yields the default fraction, which may look like a real one, so callers
        // must check the returned bool.
        fractionType = container?.Status.NPCInfo.Fraction ?? default;
        return isHere;
    }
}
