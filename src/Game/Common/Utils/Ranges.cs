namespace Ostrel.Zelkor.Common;

/// <summary>An authored range to draw from.</summary>
public readonly record struct RangedFloat(float minValue, float maxValue)
{
    public float Random() => Random(World.Current.Random);
    public float Random(RandomSource generator) => generator.Range(minValue, maxValue);
    public bool InRange(float value) =>
        (value > minValue || Maths.AreClose(value, minValue)) && (value < maxValue || Maths.AreClose(value, maxValue));
}

/// <summary>An authored range of whole numbers. Drawing leaves the upper end out.</summary>
public readonly record struct RangedInt(int MinValue, int MaxValue)
{
    public int Random() => Random(World.Current.Random);
    public int Random(RandomSource generator) => generator.Range(MinValue, MaxValue);
    public bool InRange(float value) => MinValue <= value && value <= MaxValue;
}
