namespace Ostrel.Zelkor.Mission;

public abstract class NpcGeneratorEvent : BaseEvent;

/// <summary>All characters of the plan have appeared.</summary>
public sealed class NpcGeneratorIsCompleted : NpcGeneratorEvent;

/// <summary>All characters of the wave are gone.</summary>
public sealed class AllNpcAreOver : NpcGeneratorEvent;

public readonly record struct NpcGeneratorEventParameters;
