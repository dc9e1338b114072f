namespace Ostrel.Zelkor.Global;

/// <summary>
/// Values of this class or structure can be saved: its public fields, and its properties that store what they are given.
/// Renaming it or a member makes earlier saves of it unreadable.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class SavedAttribute : Attribute;
