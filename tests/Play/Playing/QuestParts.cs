using System.Runtime.CompilerServices;

namespace Ostrel.Zelkor.Play;

/// <summary>What quests have put into the city, and which of them are done. Nobody in the game may ask or change this.</summary>
internal static class QuestParts
{
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "questVehicleHelper")]
    public static extern ref QuestVehicleHelper Vehicles(this QuestManager quests);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "questNpcHelper")]
    public static extern ref QuestNpcHelper People(this QuestManager quests);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "questBossHelper")]
    public static extern ref QuestBossHelper Bosses(this QuestManager quests);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "finishedQuests")]
    public static extern ref HashSet<string> Finished(this QuestManager quests);
}
