using SkiaSharp;

namespace Ostrel.Zelkor.Content;

/// <summary>Port Marisol against the last light, for pages without a scene behind them.</summary>
internal static class Dusk
{
    private const int Width = 1600, Height = 900;
    private const float Horizon = Height * 0.78f;

    private static readonly SKColor high = new(0xFF171D36), low = new(0xFF4A3A66), glow = new(0xFFC4645A), far = new(0xFF2B2850),
        near = new(0xFF14182B), ink = new(0xFF151A2D), lamp = new(0xFFFFC83D);

    private static readonly Picture picture = Picture.Draw(Width, Height, Paint);

    public static Element Ground() => Element.New("Dusk").Block().On(static (pen, place) => pen.Picture(picture, place, towards: new(0.58f, 0.8f)));

    private static void Paint(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        using (paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Horizon), [high, low, glow], [0, 0.58f, 1], SKShaderTileMode.Clamp))
            canvas.DrawPaint(paint);
        paint.Shader = null;
        DrawHouses(canvas, paint, Horizon, far, Height * 0.30f, 46, 5);
        DrawHouses(canvas, paint, Horizon + 27, near, Height * 0.22f, 74, 11);
        using (paint.Shader = SKShader.CreateLinearGradient(new(0, Horizon), new(0, Height), [near, ink], SKShaderTileMode.Clamp))
            canvas.DrawRect(0, Horizon + 27, Width, Height, paint);
    }

    /// <summary>Houses side by side, always the same, some with a light in the window.</summary>
    private static void DrawHouses(SKCanvas canvas, SKPaint paint, float ground, SKColor colour, float highest, float width, int seed)
    {
        var random = new RandomSource(seed);
        for (var x = -width / 2; x < Width; x += width * random.Range(0.75f, 1.3f))
        {
            // The centre stands in the middle and has the towers.
            var middle = 1 - MathF.Abs(x / Width - 0.58f) * 1.5f;
            var house = SKRect.Create(x, ground - highest * random.Range(0.25f, 1) * MathF.Max(0.25f, middle), width * random.Range(0.8f, 1.25f), Height);
            paint.Color = colour;
            canvas.DrawRect(house, paint);
            for (var window = random.Range(0, 5); window > 0; window--)
            {
                paint.Color = lamp.WithAlpha((byte)random.Range(60, 180));
                canvas.DrawRect(random.Range(house.Left + 6, house.Right - 10), random.Range(house.Top + 8, ground), 4, 6, paint);
            }
        }
    }
}
