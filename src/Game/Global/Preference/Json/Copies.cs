namespace Ostrel.Zelkor.Global;

/// <summary>The parts of one value that have been copied already, so that an object which occurs twice is copied once.</summary>
internal sealed class Copies
{
    private readonly Dictionary<object, object> made = new(ReferenceEqualityComparer.Instance);

    public object? Of(object? value)
    {
        if (value is null || SingleValue.Has(value.GetType())) return value;
        if (!made.TryGetValue(value, out var copy)) made[value] = copy = SavedType.Of(value.GetType()).Copy(value, this);
        return copy;
    }
}
