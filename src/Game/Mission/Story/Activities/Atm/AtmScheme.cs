namespace Ostrel.Zelkor.Mission;

/// <summary>Draws a new line for every attempt.</summary>
public abstract class AtmScheme
{
    /// <summary>The points of the line on a panel of this size, from below and the left.</summary>
    public abstract Vector2[] CalculateScheme(float width, float height, RandomSource random);
}

/// <summary>A fixed line. It is mirrored at random, and its points are moved a little.</summary>
public sealed class SimpleAtmScheme : AtmScheme
{
    /// <summary>The size of the panel that the points are meant for.</summary>
    internal Vector2 defaultSize = Vector2.One;

    /// <summary>How far a point may move to the right and up.</summary>
    internal Vector2 noise;
    internal Vector2[] elements = [];

    public override Vector2[] CalculateScheme(float width, float height, RandomSource random)
    {
        var (isUpsideDown, isMirrored) = (random.Next() > 0.5f, random.Next() > 0.5f);
        var scale = new Vector2(width, height) / defaultSize;
        var points = new Vector2[elements.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var x = (isMirrored ? defaultSize.X - elements[i].X : elements[i].X) + random.Next() * noise.X;
            var y = (isUpsideDown ? defaultSize.Y - elements[i].Y : elements[i].Y) + random.Next() * noise.Y;
            points[i] = new Vector2(x, y) * scale;
        }
        return points;
    }
}

/// <param name="Probability">A weight. A line with twice the weight of another comes twice as often.</param>
public readonly record struct ProbableScheme(AtmScheme Scheme, float Probability);

/// <summary>Draws one of several schemes.</summary>
public sealed class ComplexAtmScheme : AtmScheme
{
    internal ProbableScheme[] probableSchemes = [];

    public override Vector2[] CalculateScheme(float width, float height, RandomSource random)
    {
        if (probableSchemes.Length == 0) return [];
        var draw = random.Next() * probableSchemes.Sum(static scheme => scheme.Probability);
        foreach (var (scheme, probability) in probableSchemes)
            if ((draw -= probability) < 0) return scheme.CalculateScheme(width, height, random);
        return probableSchemes[^1].Scheme.CalculateScheme(width, height, random);
    }
}
