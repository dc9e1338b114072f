/*
 * Gathers stateless helpers for bit patterns, ranges, collections, random picks and number texts.
 * The collection helpers change the very collection they are given, and Set and ForEach return it
 * so that calls can be chained. Random, RandomPointOnCircleEdge, the shortened numbers and
 * ApplicationQuit reach into World.Current, so they need a running world; the two Range methods
 * draw from the generator that the caller passes.
 */
using System.Collections;
using System.Globalization;

namespace Ostrel.Zelkor.Common;

public static class OstrelUtils
{
    /// <summary>
    /// Keeps the 32 bits and reads them as a floating-point number, so 0x3F800000 becomes 1 and not
    /// 1065353216.
    /// </summary>
    public static float BitwiseToFloat(uint bits) => BitConverter.UInt32BitsToSingle(bits);
    public static uint BitwiseToUint(float value) => BitConverter.SingleToUInt32Bits(value);
    /// <summary>
    /// Keeps the bits, so -1 becomes 4294967295 and BitwiseToInt turns it back. Unchecked stops the
    /// cast from throwing where overflow checks are on.
    /// </summary>
    public static uint BitwiseToUint(int value) => unchecked((uint)value);
    public static int BitwiseToInt(uint bits) => unchecked((int)bits);

    /// <summary>A random number from the first limit up to the second one, which itself is never drawn.</summary>
    public static int Range(RandomSource generator, int from, int to) => generator.Range(from, to);
    public static float Range(RandomSource generator, float from, float to) => generator.Range(from, to);

    /// <summary>
    /// Both ends count as inside. A NaN argument fails the comparisons and is outside every range.
    /// </summary>
    public static bool IsInRange(float arg, float from, float to) => from <= arg && arg <= to;
    public static bool IsIn01Range(float arg) => IsInRange(arg, 0, 1);
    public static bool IsFinite(float value) => float.IsFinite(value);
    public static bool IsEmpty(this ICollection collection) => collection.Count == 0;

    /// <summary>
    /// Every slot gets the same value, so with a reference type all slots share one object. A
    /// negative length makes the list's constructor throw.
    /// </summary>
    public static List<T> GetListWithDefaultValues<T>(T defVal, int listLength)
    {
        var list = new List<T>(listLength);
        for (var i = 0; i < listLength; i++) list.Add(defVal);
        return list;
    }

    /// <summary>Adds the element unless it is there already.</summary>
    public static ICollection<T> Set<T>(this ICollection<T> collection, T element)
    {
        if (!collection.Contains(element)) collection.Add(element);
        return collection;
    }

    /// <summary>Sets the value. Null removes the key.</summary>
    public static IDictionary<TKey, TValue> Set<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, TValue? value)
    {
        // A plain value type is never null, so its default, such as 0, is stored and does not
        // remove the key.
        if (value is null) map.Remove(key);
        else map[key] = value;
        return map;
    }

    /// <summary>The value, or the type's default when the key is absent.</summary>
    public static TValue? Get<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) => map.TryGetValue(key, out var value) ? value : default;

    /// <summary>
    /// Appends in the collection's own order and keeps duplicates, unlike the overload for sets.
    /// </summary>
    public static void AddAll<T>(this List<T> list, ICollection<T> collection) =>
        list.AddRange(collection ?? throw new ArgumentNullException(null, "Collection is null"));

    public static void AddAll<T>(this ISet<T> set, IEnumerable<T> elements) =>
        set.UnionWith(elements ?? throw new ArgumentNullException(null, "Collection is null"));

    /// <summary>Adds what is missing; present keys keep their values.</summary>
    public static void AddAll<TKey, TValue>(this IDictionary<TKey, TValue> map, IDictionary<TKey, TValue> other)
    {
        foreach (var (key, value) in other ?? throw new ArgumentNullException(null, "Collection is null")) map.TryAdd(key, value);
    }

    /// <summary>
    /// Runs the action at once, not lazily. The same sequence is returned, so a lazy query is
    /// evaluated again when the caller enumerates the result.
    /// </summary>
    public static IEnumerable<T> ForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        foreach (var element in sequence) action(element);
        return sequence;
    }

    public static IEnumerable<T> ForEach<T>(this IEnumerable<T> sequence, Action<T, int> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        var index = 0;
        foreach (var element in sequence) action(element, index++);
        return sequence;
    }

    public static Array ForEach<T>(this Array array, Action<T> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        // The cast unboxes each element, so T must fit the array's element type: an int array
        // visited as long throws InvalidCastException.
        foreach (var element in array) action((T)element!);
        return array;
    }

    /// <summary>Any element, or the type's default when there is none.</summary>
    public static T? Random<T>(this IEnumerable<T> enumerable)
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        // A sequence without indexed access is copied first, which enumerates it once; a list is
        // used as it is.
        var list = enumerable as IReadOnlyList<T> ?? [.. enumerable];
        return list.Count == 0 ? default : World.Current.Random.Pick(list);
    }

    /// <summary>
    /// Looks from left to right and gives null when no value is left. Unlike with the ?? operator,
    /// the arguments have all been evaluated before the call.
    /// </summary>
    public static T? FirstNotNull<T>(params ReadOnlySpan<T?> values) where T : class
    {
        foreach (var value in values)
            if (value is not null) return value;
        return null;
    }

    /// <summary>A random point on a level circle.</summary>
    public static Vector3 RandomPointOnCircleEdge(float radius)
    {
        var point = Maths.Normalise(World.Current.Random.InCircle()) * radius;
        // The flat point's Y becomes Z. The circle lies around the origin, so a caller adds its
        // own centre.
        return new(point.X, 0, point.Y);
    }

    /// <summary>
    /// Only spaces are taken out: "0A FF" gives 10 and 255. An odd number of digits or any other
    /// character throws FormatException.
    /// </summary>
    public static byte[] HexStringToByteArray(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    /// <summary>A short amount: 9999, 12.34K, 123.5M. Most languages write a comma in it.</summary>
    public static string FormatNumber(int num) => num switch
    {
        >= 100_000_000 => Short(num / 1e6, "0.#M"),
        >= 1_000_000 => Short(num / 1e6, "0.##M"),
        >= 100_000 => Short(num / 1e3, "0.#K"),
        >= 10_000 => Short(num / 1e3, "0.##K"),
        _ => num.ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>Ends the game as if its window had been closed.</summary>
    public static void ApplicationQuit() => World.Current.Part<App>().Quit();

    /// <summary>
    /// K and M are plain letters in the format, and each # drops a trailing zero: 10000 gives 10K,
    /// and 99999 is rounded to 100K.
    /// </summary>
    private static string Short(double value, string format) => value.ToString(format, PlayersNumbers.Format);
}
