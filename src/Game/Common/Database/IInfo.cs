namespace Ostrel.Zelkor.Common;

/// <summary>An authored record. Records are shared and never change during play.</summary>
public interface IInfo
{
    /// <summary>The record's content id, unique among all records of the game.</summary>
    string GetName();
}
