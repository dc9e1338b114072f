using System.Globalization;

namespace Ostrel.Zelkor.Common;

/// <summary>How the player's language writes numbers, for code that has no translator at hand.</summary>
public sealed class PlayersNumbers
{
    private NumberFormatInfo format = NumberFormatInfo.InvariantInfo;

    public static NumberFormatInfo Format
    {
        get => World.Current.Single<PlayersNumbers>().format;
        set => World.Current.Single<PlayersNumbers>().format = value;
    }
}
