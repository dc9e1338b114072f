namespace Ostrel.Zelkor.Content;

/// <summary>The sectors of Port Marisol, with its sea, and the limits of the world.</summary>
public static class CityGrid
{
    private const int Line = 114;
    internal const float Side = 30;
    private const float Half = Line * Side / 2;

    /// <summary>The lowest and the highest place of the game, in metres above the sea.</summary>
    private const float Lowest = -30, Highest = 700;

    public static readonly SectorManagerConfig Sectors = SectorManagerConfig.Over(
        new(new(-Half, Lowest, -Half), new(Half, Highest, Half)), Line, Side, gameZoneRadius: 1700, startTeleportRadius: 1705);
}
