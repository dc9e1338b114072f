namespace Ostrel.Zelkor.Mission;

/// <summary>Knows every jump pad of a location.</summary>
public sealed class JumperHelper : Component
{
    internal SimpleJumper[] jumpers = [];

    public IReadOnlyList<SimpleJumper> GetJumpers() => jumpers;
}
