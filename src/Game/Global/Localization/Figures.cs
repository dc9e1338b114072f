/*
 * Formats numbers and percentages for the manager's current language. English gets the invariant
 * point, the others a decimal comma with dots between groups, and Percent then places the sign as
 * that language sets it.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>Numbers as the player's language writes them.</summary>
public static class Figures
{
    private static readonly NumberFormatInfo point = NumberFormatInfo.InvariantInfo;
    private static readonly NumberFormatInfo comma = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "." };

    public static NumberFormatInfo NumbersOf(this ILocalizationManager words) => words.GetCurrentLanguageType() is LanguageType.En ? point : comma;

    /// <summary>A share of 1 in percent. The format may ask for its sign ("+0;-0").</summary>
    public static string Percent(this ILocalizationManager words, float share, string format = "0")
    {
        // Rounds to a whole percent before formatting, with halves going to the even number: 0.125
        // becomes 12.5 and then 12.
        var number = MathF.Round(share * 100).ToString(format, words.NumbersOf());
        // Turkish puts the percent sign before the digits but after a plus or minus, so "+5"
        // becomes "+%5".
        return words.GetCurrentLanguageType() switch
        {
            LanguageType.En or LanguageType.It or LanguageType.Nl or LanguageType.Pt => $"{number}%",
            LanguageType.Tr => number[0] is '+' or '-' ? $"{number[0]}%{number[1..]}" : $"%{number}",
            _ => $"{number}\u00A0%",
        };
    }
}
