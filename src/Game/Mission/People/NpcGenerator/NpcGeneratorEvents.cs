namespace Ostrel.Zelkor.Mission;

public abstract class NpcGeneratorEvent : BaseEvent;

/// <summary>Everybody in the plan has come.</summary>
public sealed class NpcGeneratorIsCompleted : NpcGeneratorEvent;

/// <summary>None of those who came is left.</summary>
public sealed class AllNpcAreOver : NpcGeneratorEvent;

public readonly record struct NpcGeneratorEventParameters;
