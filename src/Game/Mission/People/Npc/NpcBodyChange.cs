namespace Ostrel.Zelkor.Mission;

/// <summary>The kinds of body that a character can have.</summary>
internal enum NpcBody { None, Dummy, Smart, Ragdoll }

/// <summary>What happens to a character's body when its state changes.</summary>
/// <param name="Body">The new body; none if it keeps its present one.</param>
/// <param name="StandsUp">The body gets the model of a standing character again.</param>
/// <param name="Falls">The body gets the limp model, and the last blow throws it.</param>
internal readonly record struct NpcBodyChange(NpcBody Body, bool StandsUp = false, bool Falls = false)
{
    /// <summary>The change between two states. A character that hangs from a balloon keeps its body, which is limp by then.</summary>
    public static NpcBodyChange Between(NPCState old, NPCState next)
    {
        var (has, needs) = (BodyIn(old), next == NPCState.Aerostat ? NpcBody.None : BodyIn(next));
        if (needs == NpcBody.None || needs == has) return default;
        return new(needs, StandsUp: has == NpcBody.Ragdoll, Falls: needs == NpcBody.Ragdoll && has != NpcBody.None);
    }

    private static NpcBody BodyIn(NPCState state) => state switch
    {
        NPCState.Waiting => NpcBody.Dummy,
        NPCState.Smart or NPCState.SitsInCar => NpcBody.Smart,
        NPCState.Ragdoll or NPCState.Aerostat => NpcBody.Ragdoll,
        _ => NpcBody.None,
    };
}
