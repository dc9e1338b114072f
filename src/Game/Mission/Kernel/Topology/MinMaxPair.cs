namespace Ostrel.Zelkor.Mission;

/// <summary>A range, such as the time window of a blow.</summary>
public readonly record struct MinMaxPair(float Min, float Max)
{
    public float Clamp(float value) => Maths.Clamp(value, Min, Max);

    /// <summary>A random value of the range, ends included.</summary>
    public float RandomValue => World.Current.Random.Range(Min, Max);
}
