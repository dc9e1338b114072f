using static Ostrel.Zelkor.Common.StateWords<Ostrel.Zelkor.Mission.NPCBehaviourController>;

namespace Ostrel.Zelkor.Content;

/// <summary>What each kind of character does by itself.</summary>
internal static class NpcBehaviours
{
    private static readonly StateGraph<NPCBehaviourController> still = new("Still") { { "Stand", Do() } };

    public static NPCBehaviour[] All => [.. Enum.GetValues<NPCBehaviourType>().Select(type => new NPCBehaviour(type, still))];
}
