namespace Ostrel.Zelkor.Common;

/// <summary>Names the class that a record wants made, such as an ability or a boss: <c>controller = typeof(BigBoss)</c>.</summary>
public readonly record struct ClassTypeReference(Type Type)
{
    public static implicit operator Type(ClassTypeReference reference) => reference.Type;
    public static implicit operator ClassTypeReference(Type type) => new(type);
}
