using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// How values of one type are saved. Only numbers, texts, dates, enumerations, lists, sets, maps and what is marked
/// <see cref="SavedAttribute"/> have one, so a save can never bring any other type to life.
/// </summary>
internal abstract class SavedType(Type type)
{
    private const int LongestTag = 500;

    private static readonly ConcurrentDictionary<Type, SavedType> byType = [];
    private static readonly ConcurrentDictionary<string, Type> byTag = [];

    /// <summary>Types that are saved under other names than their own.</summary>
    private static readonly Dictionary<Type, string> oldNames = new()
    {
        [typeof(ProtectedInt)] = "Ostrel.Zelkor.Common.ProtectedValue.ProtectedInt",
        [typeof(ProtectedFloat)] = "Ostrel.Zelkor.Common.ProtectedValue.ProtectedFloat",
    };

    static SavedType()
    {
        foreach (var type in oldNames.Keys) Of(type);
        foreach (var type in SingleValue.Types) Of(type);
    }

    public Type Type { get; } = type;

    /// <summary>The name of the type in a save.</summary>
    public string Tag { get; } = TagOf(type);

    /// <summary>Whether its JSON is an object, which can hold the type's tag itself.</summary>
    public virtual bool IsObject => false;

    /// <exception cref="NotSupportedException">Such values cannot be saved.</exception>
    public static SavedType Of(Type type) => byType.GetOrAdd(type, static type =>
    {
        var made = Make(type);
        byTag[made.Tag] = type;
        return made;
    });

    public static bool TryFind(string tag, [NotNullWhen(true)] out SavedType? found)
    {
        found = null;
        if (tag.Length > LongestTag) return false;
        try
        {
            if (Find(tag) is { } type) found = Of(type);
        }
        catch (Exception problem) when (problem is NotSupportedException or ArgumentException) { }
        return found is not null;
    }

    public abstract void Write(JsonWriter writer, object value);

    /// <exception cref="FormatException">The JSON describes a value of another kind.</exception>
    public abstract object Read(JsonReader reader, JsonNode node);

    /// <summary>An independent copy, so that another thread can write the value while the game goes on changing it.</summary>
    public static object? CopyOf(object? value) => value is null || SingleValue.Has(value.GetType()) ? value : new Copies().Of(value);

    /// <summary>Copies the value if it can change, and everything in it through <paramref name="copies"/>.</summary>
    public virtual object Copy(object value, Copies copies) => value;

    /// <summary>Calls this for everything that the value holds.</summary>
    public virtual void Visit(object value, Action<object?> visit) { }

    private static SavedType Make(Type type)
    {
        if (type.IsEnum && type.Assembly != typeof(SavedType).Assembly)
            throw new NotSupportedException($"{type} is none of the game's own, and no later run would know it.");
        if (SingleValue.Has(type)) return new SingleValue(type);
        if (type.IsSZArray) return MakeGeneric(typeof(SavedArray<>), type.GetElementType()!);
        if (type.IsGenericType)
        {
            var arguments = type.GetGenericArguments();
            var basis = type.GetGenericTypeDefinition();
            if (basis == typeof(List<>)) return MakeGeneric(typeof(SavedList<>), arguments);
            if (basis == typeof(HashSet<>)) return MakeGeneric(typeof(SavedSet<>), arguments);
            if (basis == typeof(Dictionary<,>)) return MakeGeneric(typeof(SavedMap<,>), arguments);
        }
        if (oldNames.ContainsKey(type) || type.IsDefined(typeof(SavedAttribute), inherit: false)) return new SavedRecord(type);
        throw new NotSupportedException($"{type} cannot be saved. Mark it [Saved] if it should.");
    }

    private static SavedType MakeGeneric(Type basis, params Type[] arguments)
    {
        // An element type that cannot be saved is reported here already, not when a value is written.
        foreach (var type in arguments)
            if (type != typeof(object) && !type.IsAbstract) Of(Nullable.GetUnderlyingType(type) ?? type);
        return (SavedType)Activator.CreateInstance(basis.MakeGenericType(arguments))!;
    }

    private static string TagOf(Type type)
    {
        if (oldNames.TryGetValue(type, out var name)) return name;
        if (type.IsSZArray) return TagOf(type.GetElementType()!) + "[]";
        if (!type.IsGenericType) return type.FullName!;
        return $"{type.GetGenericTypeDefinition().FullName}[{string.Join(",", type.GetGenericArguments().Select(TagOf))}]";
    }

    private static Type? Find(string tag)
    {
        if (byTag.TryGetValue(tag, out var known)) return known;
        if (tag.EndsWith("[]")) return Find(tag[..^2])?.MakeArrayType();
        if (!tag.EndsWith(']')) return typeof(SavedType).Assembly.GetType(tag);

        var open = tag.IndexOf('[');
        var basis = tag[..open] switch
        {
            "System.Collections.Generic.List`1" => typeof(List<>),
            "System.Collections.Generic.HashSet`1" => typeof(HashSet<>),
            "System.Collections.Generic.Dictionary`2" => typeof(Dictionary<,>),
            "System.Nullable`1" => typeof(Nullable<>),
            _ => null,
        };
        var arguments = Arguments(tag[(open + 1)..^1]).Select(Find).ToArray();
        return basis is null || arguments.Contains(null) || basis.GetGenericArguments().Length != arguments.Length
            ? null : basis.MakeGenericType(arguments!);
    }

    private static IEnumerable<string> Arguments(string list)
    {
        for (int start = 0, depth = 0, i = 0; i <= list.Length; i++)
        {
            var letter = i < list.Length ? list[i] : ',';
            if (letter == '[') depth++;
            if (letter == ']') depth--;
            if (letter != ',' || depth > 0) continue;
            yield return list[start..i];
            start = i + 1;
        }
    }
}
