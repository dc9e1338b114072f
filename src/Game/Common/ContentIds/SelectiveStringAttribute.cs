namespace Ostrel.Zelkor.Common;

/// <summary>
/// This field of a record holds a content id, or a list of them, from one of these categories of <see
/// cref="SelectiveStringTagsContainer"/>. A test checks that the field is filled in with such ids.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SelectiveStringAttribute(params string[] validTagsContainerName) : Attribute
{
    public string[] ValidTagsContainerName { get; } = validTagsContainerName;
}
