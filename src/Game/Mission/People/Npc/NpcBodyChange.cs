namespace Ostrel.Zelkor.Mission;

/// <summary>The kinds of body that a character has one after the other.</summary>
internal enum NpcBody { None, Dummy, Smart, Ragdoll }

/// <summary>What happens to the body when a character goes over into another state.</summary>
/// <param name="Body">The new body, or none when it keeps the one it has.</param>
/// <param name="StandsUp">It takes the model of somebody on his feet again.</param>
/// <param name="Falls">It takes the limp model, and the last blow throws it.</param>
internal readonly record struct NpcBodyChange(NpcBody Body, bool StandsUp = false, bool Falls = false)
{
    /// <summary>All states and ways between them. A balloon lifts whatever body there is, which by then is limp.</summary>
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
