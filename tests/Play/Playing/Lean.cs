namespace Ostrel.Zelkor.Play;

/// <summary>How little memory it needs is asked of the game as players get it.</summary>
internal static class Lean
{
#if DEBUG
    public const string? Elsewhere = "dotnet test -c Release";
#else
    public const string? Elsewhere = null;
#endif
}
