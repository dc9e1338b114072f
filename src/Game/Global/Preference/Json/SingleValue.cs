/*
 * Writes and reads the values that have no parts of their own. Has is also the test by which the
 * other classes skip copying, visiting and numbering, which works because these values cannot
 * change. Convert is the common way back from text, and also serves map keys and tagged values of
 * a differing type.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>A number, text, date or enumeration.</summary>
internal sealed class SingleValue(Type type) : SavedType(type)
{
    /// <summary>
    /// A type added here must be immutable, and must suit both Write and Convert.
    /// </summary>
    public static readonly HashSet<Type> Types =
    [
        typeof(bool), typeof(byte), typeof(sbyte), typeof(short), typeof(ushort), typeof(int), typeof(uint), typeof(long), typeof(ulong),
        typeof(float), typeof(double), typeof(string), typeof(DateTime),
    ];

    /// <summary>
    /// A nullable type such as int? does not count, so callers unwrap it or look at the boxed
    /// value.
    /// </summary>
    public static bool Has(Type type) => type.IsEnum || Types.Contains(type);

    public override void Write(JsonWriter writer, object value)
    {
        switch (value)
        {
            case bool truth: writer.Raw(truth ? "true" : "false"); break;
            case string text: writer.Quoted(text); break;
            // Must come before the default case, which would write the name without quotes.
            // Combined flags turn from "A, B" into "A,B", which Enum.Parse reads as well.
            case Enum choice: writer.Quoted(choice.ToString().Replace(", ", ",")); break;
            // The "o" format keeps the ticks and the kind of time, and RoundtripKind restores
            // both.
            case DateTime time: writer.Quoted(time.ToString("o", CultureInfo.InvariantCulture)); break;
            // A float of 3 is written as 3.0, because the reader makes an int of an untyped 3.
            case float or double: writer.Raw(WithPoint(((IFormattable)value).ToString(null, CultureInfo.InvariantCulture))); break;
            default: writer.Raw(((IFormattable)value).ToString(null, CultureInfo.InvariantCulture)); break;
        }
    }

    public override object Read(JsonReader reader, JsonNode node) => node.Kind switch
    {
        JsonKind.True => Convert(true, Type),
        JsonKind.False => Convert(false, Type),
        JsonKind.Text or JsonKind.Number => Convert(node.Text, Type),
        _ => throw new FormatException($"A {Type.Name} was expected."),
    };

    public static object Convert(object value, Type type)
    {
        try
        {
            // Digits arrive as text too, and Enum.Parse takes them for the number of a choice.
            if (type.IsEnum) return value is string name ? Enum.Parse(type, name) : Enum.ToObject(type, value);
            if (type == typeof(DateTime) && value is string date) return DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
            return System.Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }
        catch (Exception problem) when (problem is ArgumentException or InvalidCastException or OverflowException)
        {
            // Gives callers one exception to expect. A 300 for a byte overflows and ends here,
            // while a FormatException passes through as it is.
            throw new FormatException($"{value} is no {type.Name}.", problem);
        }
    }

    /// <summary>Adds a point to the digits, so that a float stays one even if its type gets lost.</summary>
    private static string WithPoint(string digits) => digits.AsSpan().ContainsAny(".EN∞y") ? digits : digits + ".0";
}
