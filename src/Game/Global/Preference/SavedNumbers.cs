namespace Ostrel.Zelkor.Global;

/// <summary>
/// The one key of all masked numbers that are saved. The save does not hold it: after loading such a number, give it this key with <c>SetKey</c>.
/// </summary>
public static class SavedNumbers
{
    private const uint StaticKey = 0x5C3A96E1;

    public static XorKey Key { get; } = new(32, StaticKey);
}
