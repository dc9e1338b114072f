namespace Ostrel.Zelkor.Global;

public abstract class StorageEvent : BaseEvent;

/// <summary>The player owns more or fewer of a thing.</summary>
public sealed class StorageChangeCountEvent : StorageEvent;

public readonly record struct StorageEventParametrs(string ItemId, int OldValue, int NewValue);
