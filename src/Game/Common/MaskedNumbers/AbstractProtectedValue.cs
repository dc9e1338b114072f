namespace Ostrel.Zelkor.Common;

/// <summary>A number that is masked in memory. Comparisons use its true value, and null counts as 0 beside another masked number.</summary>
public abstract class AbstractProtectedValue<T> : IComparable<AbstractProtectedValue<T>>, IComparable<T> where T : struct
{
    protected AbstractProtectedValue(T value)
    {
        // The key comes first, because drawing one loses the value. Both calls are virtual and run
        // before the body of a subclass's constructor, so overrides can't rely on anything set
        // there.
        InitKey();
        SetValue(value);
    }

    /// <summary>
    /// A boxed plain number fails the type test, so Equals(5) is false here even where == 5 is
    /// true.
    /// </summary>
    public override bool Equals(object? obj) => obj is AbstractProtectedValue<T> other && this == other;
    public abstract override int GetHashCode();

    public abstract void SetValue(T value);
    public abstract T GetValue();

    /// <summary>Draws a new key. The value is lost.</summary>
    protected abstract void InitKey();
    protected abstract int GetSize();

    /// <summary>Stands for an absent number.</summary>
    protected abstract AbstractProtectedValue<T> NullValue();

    /// <summary>
    /// A null argument is replaced by NullValue, so a masked 0 and null compare as equal.
    /// </summary>
    public virtual int CompareTo(AbstractProtectedValue<T>? other) => CompareTo((other ?? NullValue()).GetValue());
    public abstract int CompareTo(T other);

    /// <summary>
    /// Tests with "is not null" because == is overloaded and would call this method again. If only
    /// a is null, b is compared with its own null value and the sign is turned: for null and 5 that
    /// is -(1), so null is less.
    /// </summary>
    private static int Comparison(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) =>
        a is not null ? a.CompareTo(b) : b is not null ? -b.CompareTo(b.NullValue()) : 0;

    public static bool operator <(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) => Comparison(a, b) < 0;
    public static bool operator >(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) => Comparison(a, b) > 0;
    public static bool operator <=(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) => Comparison(a, b) <= 0;
    public static bool operator >=(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) => Comparison(a, b) >= 0;
    /// <summary>
    /// True for a masked 0 beside null, so use "is null" to find out whether there is an object.
    /// </summary>
    public static bool operator ==(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) => Comparison(a, b) == 0;
    public static bool operator !=(AbstractProtectedValue<T>? a, AbstractProtectedValue<T>? b) => Comparison(a, b) != 0;

    /// <summary>
    /// In the overloads with a plain number the masked operand must not be null, since CompareTo is
    /// called on it.
    /// </summary>
    public static bool operator <(AbstractProtectedValue<T> a, T b) => a.CompareTo(b) < 0;
    public static bool operator >(AbstractProtectedValue<T> a, T b) => a.CompareTo(b) > 0;
    public static bool operator <=(AbstractProtectedValue<T> a, T b) => a.CompareTo(b) <= 0;
    public static bool operator >=(AbstractProtectedValue<T> a, T b) => a.CompareTo(b) >= 0;
    public static bool operator ==(AbstractProtectedValue<T> a, T b) => a.CompareTo(b) == 0;
    public static bool operator !=(AbstractProtectedValue<T> a, T b) => a.CompareTo(b) != 0;

    /// <summary>
    /// CompareTo runs on the right operand, so the test is mirrored: for 3 &lt; masked 5,
    /// b.CompareTo(3) is above 0, which gives true.
    /// </summary>
    public static bool operator <(T a, AbstractProtectedValue<T> b) => b.CompareTo(a) > 0;
    public static bool operator >(T a, AbstractProtectedValue<T> b) => b.CompareTo(a) < 0;
    public static bool operator <=(T a, AbstractProtectedValue<T> b) => b.CompareTo(a) >= 0;
    public static bool operator >=(T a, AbstractProtectedValue<T> b) => b.CompareTo(a) <= 0;
    public static bool operator ==(T a, AbstractProtectedValue<T> b) => b.CompareTo(a) == 0;
    public static bool operator !=(T a, AbstractProtectedValue<T> b) => b.CompareTo(a) != 0;
}
