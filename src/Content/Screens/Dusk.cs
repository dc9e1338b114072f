namespace Ostrel.Zelkor.Content;

/// <summary>Port Marisol against the last light, for pages without a scene behind them.</summary>
internal static class Dusk
{
    private static readonly Colour high = new(0x171D36), low = new(0x4A3A66), glow = new(0xC4645A), far = new(0x2B2850), near = new(0x14182B);

    public static Element Ground() => Element.New("Dusk").Block().On(Paint);

    private static void Paint(Pen pen, Area place)
    {
        var horizon = place.Top + place.Height * 0.78f;
        pen.Gradient(place with { Bottom = place.Top + place.Height * 0.45f }, high, low);
        pen.Gradient(place with { Top = place.Top + place.Height * 0.45f, Bottom = horizon }, low, glow);
        pen.Gradient(place with { Top = horizon }, glow, low);
        Row(pen, place, horizon, far, 0.30f, 46, 5);
        Row(pen, place, horizon + place.Height * 0.03f, near, 0.22f, 74, 11);
        pen.Gradient(place with { Top = horizon + place.Height * 0.03f }, near, Colours.Ink);
    }

    /// <summary>Houses side by side, always the same, some with a light in the window.</summary>
    private static void Row(Pen pen, Area place, float ground, Colour colour, float highest, float width, int seed)
    {
        var random = new RandomSource(seed);
        for (var x = place.Left - width / 2; x < place.Right; x += width * random.Range(0.75f, 1.3f))
        {
            // The centre stands in the middle and has the towers.
            var middle = 1 - MathF.Abs((x - place.Left) / place.Width - 0.58f) * 1.5f;
            var tall = place.Height * highest * random.Range(0.25f, 1) * MathF.Max(0.25f, middle);
            var house = new Area(x, ground - tall, x + width * random.Range(0.8f, 1.25f), ground + place.Height * 0.05f);
            pen.Plate(house, colour, 0);
            for (var window = random.Range(0, 5); window > 0; window--)
            {
                var at = new Vector2(random.Range(house.Left + 6, house.Right - 10), random.Range(house.Top + 8, ground));
                pen.Plate(new(at.X, at.Y, at.X + 4, at.Y + 6), Colours.Sun.Share(random.Range(0.25f, 0.7f)), 0);
            }
        }
    }
}
