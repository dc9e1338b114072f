namespace Ostrel.Zelkor.Mission;

public abstract class SectorEvent : BaseEvent;

/// <summary>Sectors have come near.</summary>
public sealed class SectorActivateEvent : SectorEvent;

/// <summary>Sectors are far now. People and things there should be taken away.</summary>
public sealed class SectorDeactivateEvent : SectorEvent;

/// <summary>The list never changes; listeners may keep it.</summary>
public readonly record struct SectorEventParametrs(IReadOnlyList<int> ReadOnlySectors);
