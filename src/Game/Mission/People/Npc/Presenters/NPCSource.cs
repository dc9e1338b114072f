namespace Ostrel.Zelkor.Mission;

/// <summary>Marks a character's body, so that queries find the character. While it lies limp, its position is that of its hips.</summary>
public sealed class NPCSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.NPC;

    /// <summary>Sets the transform that has the character's place.</summary>
    public void SetTransform(Transform root) => Init(GetID(), root);
}
