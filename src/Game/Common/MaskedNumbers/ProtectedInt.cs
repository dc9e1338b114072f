/*
 * The whole-number counterpart of ProtectedFloat, which hands XorProtected the bits of an int.
 * Arithmetic reads the true values and returns a new object, leaving the operands as they were.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>A masked whole number. Sums wrap around at the limits and take the key of their first masked operand.</summary>
public sealed class ProtectedInt(int value, XorKey? key = null) : XorProtected<int>(value, key)
{
    private const int Size = 32;
    private static readonly ProtectedInt NullValueInstance = new();

    public ProtectedInt() : this(0) { }

    /// <summary>
    /// Equal numbers hash alike whatever their keys. SetValue changes the hash, so don't call it on
    /// a number that is a dictionary key.
    /// </summary>
    public override int GetHashCode() => GetValue();
    /// <summary>
    /// Doesn't subtract, which could overflow for values far apart.
    /// </summary>
    public override int CompareTo(int other) => GetValue().CompareTo(other);

    protected override int GetSize() => Size;
    protected override AbstractProtectedValue<int> NullValue() => NullValueInstance;
    /// <summary>
    /// Negative numbers keep their bits: -1 becomes 4294967295 and comes back as -1.
    /// </summary>
    protected override uint ValueToUInt(int value) => OstrelUtils.BitwiseToUint(value);
    protected override int UIntToValue(uint bits) => OstrelUtils.BitwiseToInt(bits);

    /// <summary>
    /// The unchecked keeps the wrapping even in a build that checks overflow: int.MaxValue + 1
    /// gives int.MinValue.
    /// </summary>
    public static ProtectedInt operator +(ProtectedInt? a, ProtectedInt? b) => new(unchecked(Value(a) + Value(b)), (a ?? b)?.GetKey());
    public static ProtectedInt operator +(ProtectedInt? a, int b) => new(unchecked(Value(a) + b), a?.GetKey());
    public static ProtectedInt operator +(int a, ProtectedInt? b) => new(unchecked(a + Value(b)), b?.GetKey());
    public static ProtectedInt operator -(ProtectedInt? a, ProtectedInt? b) => new(unchecked(Value(a) - Value(b)), (a ?? b)?.GetKey());
    public static ProtectedInt operator -(ProtectedInt? a, int b) => new(unchecked(Value(a) - b), a?.GetKey());
    public static ProtectedInt operator -(int a, ProtectedInt? b) => new(unchecked(a - Value(b)), b?.GetKey());

    private static int Value(ProtectedInt? number) => number?.GetValue() ?? 0;
}
