/*
 * Saves an object through reflection on its fields. The constructor gathers the members once, and
 * writing, reading, copying and visiting then walk the same array. Values are read from and stored
 * in the fields directly, so the accessors of properties do not run.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Ostrel.Zelkor.Global;

/// <summary>A class or structure, member by member. What a save lacks keeps the value of a new object.</summary>
internal sealed class SavedRecord : SavedType
{
    /// <summary>
    /// The name is that of the public field or property; the field is where its value lies.
    /// </summary>
    private readonly (string Name, FieldInfo Field)[] members;
    private readonly bool canConstruct;

    public SavedRecord(Type type) : base(type)
    {
        members = [.. Members(type)];
        canConstruct = type.IsValueType || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null;
    }

    public override bool IsObject => true;

    public override void Write(JsonWriter writer, object value)
    {
        writer.Raw("{");
        for (var i = 0; i < members.Length; i++)
        {
            if (i > 0) writer.Raw(",");
            writer.Name(members[i].Name);
            writer.Value(members[i].Field.GetValue(value), members[i].Field.FieldType);
        }
        writer.Raw("}");
    }

    public override object Read(JsonReader reader, JsonNode node)
    {
        if (node.Kind != JsonKind.Object) throw new FormatException($"A {Type.Name} was expected.");
        var made = New();
        // The loop follows the type's members and not the JSON, so names that the type no longer
        // has are ignored. The object stays boxed, which lets SetValue change a structure in
        // place.
        foreach (var (name, field) in members)
            if (node[name] is { } member) field.SetValue(made, reader.Value(member, field.FieldType));
        return made;
    }

    public override object Copy(object value, Copies copies)
    {
        var copy = New();
        foreach (var (_, field) in members) field.SetValue(copy, copies.Of(field.GetValue(value)));
        return copy;
    }

    public override void Visit(object value, Action<object?> visit)
    {
        // Fields declared with a single type can hold nothing shared, and skipping them saves the
        // reflection call.
        foreach (var (_, field) in members)
            if (!SingleValue.Has(field.FieldType)) visit(field.GetValue(value));
    }

    /// <summary>
    /// Without a parameterless constructor no constructor or initializer runs, so members that a
    /// save lacks stay zero or null.
    /// </summary>
    private object New() => canConstruct ? Activator.CreateInstance(Type, nonPublic: true)! : RuntimeHelpers.GetUninitializedObject(Type);

    private static IEnumerable<(string, FieldInfo)> Members(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Reflection does not return a base class's private fields for a derived type, so each
        // level is asked for its own.
        for (var part = type; part is not null && part != typeof(object); part = part.BaseType)
        {
            foreach (var field in part.GetFields(own))
                if (field.IsPublic) yield return (field.Name, field);
            foreach (var property in part.GetProperties(own))
                if (property is { GetMethod.IsPublic: true, SetMethod: not null } && part.GetField($"<{property.Name}>k__BackingField", own) is { } field)
                    yield return (property.Name, field);
        }
    }
}
