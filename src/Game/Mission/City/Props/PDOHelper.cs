namespace Ostrel.Zelkor.Mission;

/// <summary>Knows every prop of a location.</summary>
public sealed class PDOHelper : Component
{
    public PseudoDynamicObject[] PseudoDynObjects = [];
}
