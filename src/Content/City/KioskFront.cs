namespace Ostrel.Zelkor.Content;

/// <summary>The open side of a kiosk: warm light on full shelves, a counter, and the seller.</summary>
internal static class KioskFront
{
    private static readonly uint[] wares = [0xE2503A, 0xF2C14E, 0x2F9C95, 0xFFF1DC, 0xEE8FA8];

    /// <param name="front">The distance from the middle of the kiosk to the front of its walls.</param>
    /// <param name="half">Half the distance between the outer sides of the walls.</param>
    public static void Add(Town city, Site s, float front, float wide, float half)
    {
        s.Detail(0, 0.95f, front - 0.02f, wide, 1.2f, 0.08f, 0x8A5A34, Facade.Lamp);
        for (var shelf = 0; shelf < 2; shelf++)
        {
            s.Detail(0, 1.28f + shelf * 0.4f, front + 0.08f, wide - 0.1f, 0.04f, 0.2f, 0x4A2F20);
            for (var i = 0; i < 9; i++)
                s.Detail((i - 4) * wide / 9.6f, 1.32f + shelf * 0.4f, front + 0.08f, 0.14f + 0.05f * (i % 3),
                    0.15f + 0.045f * ((i * 5 + shelf) % 4), 0.13f, wares[(i * 3 + shelf) % 5]);
        }
        s.Detail(0, 0.85f, front + 0.25f, wide + 0.3f, 0.1f, 0.6f, 0xC99A62);
        s.Detail(0, 2.1f, front + 0.08f, wide, 0.07f, 0.12f, 0xFFD08A, Facade.Lamp);
        s.Town.Spill(s.Point(0, 0.05f, front + 1.6f), 8);
        city.Spawns.Add(new Spawn("vendor", s.Point(half + 0.85f, 0, front + 0.1f), s.Yaw));
    }
}
