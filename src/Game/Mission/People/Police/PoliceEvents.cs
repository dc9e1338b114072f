namespace Ostrel.Zelkor.Mission;

public abstract class PoliceEvent : BaseEvent;

/// <summary>The number of stars has changed, or was reset.</summary>
public sealed class PoliceStarsChangeEvent : PoliceEvent;

/// <summary>The player has entered or left the area that the police search.</summary>
public sealed class PolicePlayerInSearchRadiusEvent : PoliceEvent;

/// <summary>Each event sets only the value that it is about.</summary>
public readonly record struct PoliceEventParametrs(int CurrentStars, bool PlayerInSearchRadius);
