/*
 * Supplies the float side of XorProtected: conversion to and from raw bits, comparison, hashing
 * and arithmetic. The operators read the true values, calculate, and return a new object, so +=
 * leaves other holders of the old object with the old number.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>A masked number that keeps every bit. Sums take the key of their first masked operand.</summary>
public sealed class ProtectedFloat(float value, XorKey? key = null) : XorProtected<float>(value, key)
{
    private const int Size = 32;
    /// <summary>
    /// Shared by the comparisons with null, so it must keep the value 0.
    /// </summary>
    private static readonly ProtectedFloat NullValueInstance = new();

    public ProtectedFloat() : this(0) { }

    /// <summary>The same for both zeros.</summary>
    public override int GetHashCode() => GetValue() is var value && value == 0 ? 0 : OstrelUtils.BitwiseToInt(ValueToUInt(value));

    /// <summary>NaN is neither less nor more than any other number.</summary>
    public override int CompareTo(float other) => GetValue() is var value && value < other ? -1 : value > other ? 1 : 0;

    protected override int GetSize() => Size;
    protected override AbstractProtectedValue<float> NullValue() => NullValueInstance;
    /// <summary>
    /// Takes the bit pattern, not the rounded number: 1.0 becomes 0x3F800000, so fractions survive
    /// the trip.
    /// </summary>
    protected override uint ValueToUInt(float value) => OstrelUtils.BitwiseToUint(value);
    protected override float UIntToValue(uint bits) => OstrelUtils.BitwiseToFloat(bits);

    /// <summary>
    /// The key is a's, or b's if a is null. If both are null, the result is a new 0 and no key is
    /// passed on.
    /// </summary>
    public static ProtectedFloat operator +(ProtectedFloat? a, ProtectedFloat? b) => new(Value(a) + Value(b), (a ?? b)?.GetKey());
    public static ProtectedFloat operator +(ProtectedFloat? a, float b) => new(Value(a) + b, a?.GetKey());
    public static ProtectedFloat operator +(float a, ProtectedFloat? b) => new(a + Value(b), b?.GetKey());
    /// <summary>
    /// A null on the left counts as 0, so null - 2.5 gives -2.5 under b's key.
    /// </summary>
    public static ProtectedFloat operator -(ProtectedFloat? a, ProtectedFloat? b) => new(Value(a) - Value(b), (a ?? b)?.GetKey());
    public static ProtectedFloat operator -(ProtectedFloat? a, float b) => new(Value(a) - b, a?.GetKey());
    public static ProtectedFloat operator -(float a, ProtectedFloat? b) => new(a - Value(b), b?.GetKey());

    private static float Value(ProtectedFloat? number) => number?.GetValue() ?? 0;
}
