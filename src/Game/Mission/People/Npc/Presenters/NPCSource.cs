namespace Ostrel.Zelkor.Mission;

/// <summary>Marks a character's body. It rides on the hips while the character lies limp.</summary>
public sealed class NPCSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.NPC;

    /// <summary>From now on this is where the character is.</summary>
    public void SetTransform(Transform root) => Init(GetID(), root);
}
