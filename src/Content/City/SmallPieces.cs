/*
 * Builds the meshes of small props from measurements written in the code, with Y pointing up and
 * the ground at 0. Solid parts are lofts between outlines, boxes, beams and blobs, while thin
 * leaves are single faces laid down once for each side. No method keeps state, so they can be
 * called in any order. Those that need irregular shapes start their own Random with a fixed seed,
 * so a prop looks the same at each call, but one more draw changes whatever is drawn after it.
 */
using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

/// <summary>Small things for streets, meadows and the sea floor. Their front looks along +Z.</summary>
internal static class SmallPieces
{
    private const byte Tint = 255;

    /// <summary>A round table with two chairs.</summary>
    public static Mesh CafeTable()
    {
        var mesh = new Mesh();
        uint iron = Rgb(0x39424A), top = Rgb(0xF4EAD8), seat = Rgb(0xFFFFFF, Tint);
        mesh.Loft([Ring(new(0, 0.72f, 0), 0.38f, 0.38f, 10), Ring(new(0, 0.76f, 0), 0.38f, 0.38f, 10)], (_, _) => top);
        // The stem starts at 0.03, inside the foot that ends at 0.04, so no gap shows between
        // them.
        mesh.Loft([Ring(new(0, 0.03f, 0), 0.035f, 0.035f, 5), Ring(new(0, 0.72f, 0), 0.035f, 0.035f, 5)], (_, _) => iron);
        mesh.Loft([Ring(Vector3.Zero, 0.22f, 0.22f, 8), Ring(new(0, 0.04f, 0), 0.18f, 0.18f, 8)], (_, _) => iron);
        mesh.Loft([Ring(new(0.1f, 0.76f, 0.08f), 0.05f, 0.05f, 6), Ring(new(0.1f, 0.85f, 0.08f), 0.06f, 0.06f, 6)], (_, _) => Rgb(0xFFF6E6)); // a cup
        mesh.Loft([Ring(new(-0.12f, 0.76f, -0.06f), 0.05f, 0.05f, 5), Ring(new(-0.12f, 0.94f, -0.06f), 0.03f, 0.03f, 5)], (_, _) => Rgb(0x2F7F86));
        foreach (var side in (float[])[-1, 1])
        {
            var x = side * 0.82f;
            mesh.Box(new(x - 0.2f, 0.44f, -0.2f), new(x + 0.2f, 0.49f, 0.2f), seat);
            mesh.Box(new(x + side * 0.17f - 0.02f, 0.62f, -0.19f), new(x + side * 0.17f + 0.02f, 0.88f, 0.19f), seat);
            foreach (var z in (float[])[-0.17f, 0.17f])
            {
                mesh.Beam(new(x - side * 0.17f, 0, z), new(x - side * 0.16f, 0.45f, z), 0.03f, iron);
                // The outer legs run on past the seat to 0.88 and carry the backrest; the inner
                // ones end in the seat at 0.45.
                mesh.Beam(new(x + side * 0.2f, 0, z), new(x + side * 0.17f, 0.88f, z), 0.03f, iron);
            }
        }
        return mesh;
    }

    /// <summary>A sunshade between two loungers.</summary>
    public static Mesh Sunbeds()
    {
        var mesh = Pieces.Parasol(table: false);
        // A lounger reaches 0.31 to each side, so at 0.95 its inner edge is 0.64 from the pole of
        // the sunshade. Only positions change, because a plain shift leaves directions as they
        // are.
        foreach (var x in (float[])[-0.95f, 0.95f])
            mesh.Add(Lounger(), vertex => vertex with { Position = vertex.Position + new Vector3(x, 0, 0.1f) });
        return mesh;
    }

    private static Mesh Lounger()
    {
        var mesh = new Mesh();
        uint wood = Rgb(0xC99A62), cushion = Rgb(0xFFFFFF, Tint), stripe = Rgb(0xFFF6E6);
        foreach (var x in (float[])[-0.28f, 0.28f])
        {
            mesh.Beam(new(x, 0.28f, -0.55f), new(x, 0.28f, 1.0f), 0.06f, wood);
            foreach (var z in (float[])[-0.4f, 0.9f]) mesh.Beam(new(x, 0, z), new(x, 0.28f, z), 0.06f, wood);
        }
        // Each cushion is 0.33 deep and the next starts 0.34 further on, which leaves a joint of
        // 0.01. The fourth ends at 1.0, flush with the rails.
        for (var i = 0; i < 4; i++) mesh.Box(new(-0.31f, 0.3f, -0.35f + i * 0.34f), new(0.31f, 0.38f, -0.02f + i * 0.34f), i % 2 == 0 ? cushion : stripe);
        // The raised back: the upper outline lies 0.48 higher and about 0.5 further back, a slope
        // of roughly 44 degrees. Both outlines list their corners in the same order, so that the
        // sides do not twist.
        mesh.Loft([[new(-0.31f, 0.3f, -0.36f), new(0.31f, 0.3f, -0.36f), new(0.31f, 0.38f, -0.32f), new(-0.31f, 0.38f, -0.32f)],
            [new(-0.31f, 0.78f, -0.86f), new(0.31f, 0.78f, -0.86f), new(0.31f, 0.84f, -0.8f), new(-0.31f, 0.84f, -0.8f)]], (_, _) => cushion);
        return mesh;
    }

    /// <summary>A board on the pavement with the menu of a restaurant.</summary>
    public static Mesh MenuBoard()
    {
        var mesh = new Mesh();
        uint frame = Rgb(0x9A6B48), slate = Rgb(0x2B3236), chalk = Rgb(0xF4EAD8), pink = Rgb(0xFFFFFF, Tint);
        foreach (var side in (float[])[-1, 1])
        {
            // Turns a point of the board into one of two leaning halves, 0.26 from the middle at
            // the ground and 0.05 at the top. Side flips both X and Z, which is a half turn and
            // not a mirror image, so both halves read alike. Lift moves a layer outwards, so that
            // slate and writing do not flicker in the surface below.
            Vector3 At(float x, float y, float lift = 0) => new(x * side, y, side * (0.26f - 0.2f * y + lift));
            mesh.Face([At(-0.31f, 0), At(0.31f, 0), At(0.31f, 1.05f), At(-0.31f, 1.05f)], new(0, 0.5f, 0), frame);
            mesh.Face([At(-0.26f, 0.12f, 0.01f), At(0.26f, 0.12f, 0.01f), At(0.26f, 0.98f, 0.01f), At(-0.26f, 0.98f, 0.01f)], new(0, 0.5f, 0), slate);
            foreach (var (y, from, to, colour) in ((float, float, float, uint)[])[(0.84f, -0.18f, 0.18f, pink),
                (0.68f, -0.2f, 0.1f, chalk), (0.56f, -0.2f, 0.16f, chalk), (0.44f, -0.2f, 0.04f, chalk), (0.26f, -0.06f, 0.2f, pink)])
                mesh.Face([At(from, y - 0.025f, 0.02f), At(to, y - 0.025f, 0.02f), At(to, y + 0.025f, 0.02f), At(from, y + 0.025f, 0.02f)],
                    new(0, 0.5f, 0), colour);
        }
        return mesh;
    }

    /// <summary>Boxes of fruit on a sloping rack.</summary>
    public static Mesh FruitStall()
    {
        var mesh = new Mesh();
        var random = new Random(4);
        uint wood = Rgb(0xA87848), dark = Rgb(0x7C5238);
        foreach (var x in (float[])[-0.88f, 0.88f])
        {
            mesh.Beam(new(x, 0, -0.3f), new(x, 1.0f, -0.3f), 0.06f, dark);
            mesh.Beam(new(x, 0, 0.34f), new(x, 0.62f, 0.34f), 0.06f, dark);
        }
        uint[] fruit = [0xF08A2C, 0xD8352A, 0xF2C94E, 0x7FA83A, 0x8E4162, 0xE8B84A];
        for (var row = 0; row < 2; row++)
            for (var column = 0; column < 3; column++)
            {
                // The back row stands at 0.9 and the front row 0.26 lower. Boxes are 0.34 deep, as
                // is the step between rows, so they meet at z = 0.03.
                float x = column * 0.6f - 0.6f, y = 0.9f - row * 0.26f, z = -0.14f + row * 0.34f;
                mesh.Box(new(x - 0.28f, y - 0.12f, z - 0.17f), new(x + 0.28f, y, z + 0.17f), wood);
                // One colour for each of the six boxes, so another row or column needs more
                // entries. Shade is half plus a quarter of each channel, and the masks drop bits
                // that slide in from the channel above: 0xF08A2C becomes 0xB46721.
                uint ripe = fruit[row * 3 + column], shade = (ripe >> 1 & 0x7F7F7F) + (ripe >> 2 & 0x3F3F3F);
                for (var i = 0; i < 6; i++)
                    mesh.Blob(new(x + (i % 3 - 1) * 0.17f, y + 0.05f, z + (i / 3 - 0.5f) * 0.16f), new(0.088f), 2, 5, Rgb(shade), Rgb(ripe), random);
            }
        return mesh;
    }

    public static Mesh Letterbox()
    {
        var mesh = new Mesh();
        uint red = Rgb(0xD8452F), dark = Rgb(0x39424A), cream = Rgb(0xFFF6E6);
        mesh.Loft([Ring(Vector3.Zero, 0.27f, 0.27f, 10), Ring(new(0, 0.14f, 0), 0.25f, 0.25f, 10)], (_, _) => dark);
        mesh.Loft([Ring(new(0, 0.14f, 0), 0.23f, 0.23f, 10), Ring(new(0, 1.16f, 0), 0.23f, 0.23f, 10),
            Ring(new(0, 1.2f, 0), 0.28f, 0.28f, 10), Ring(new(0, 1.3f, 0), 0.2f, 0.2f, 10), Ring(new(0, 1.34f, 0), 0.05f, 0.05f, 10)], (_, _) => red);
        // Slot and label start at 0.2, inside the ten-sided body, whose flat sides come as near as
        // 0.219 to the middle, and stick out at the front.
        mesh.Box(new(-0.12f, 0.98f, 0.2f), new(0.12f, 1.03f, 0.245f), dark);
        mesh.Box(new(-0.1f, 0.72f, 0.2f), new(0.1f, 0.88f, 0.238f), cream);
        return mesh;
    }

    public static Mesh Bollard()
    {
        var mesh = new Mesh();
        uint iron = Rgb(0x2E363C), band = Rgb(0xE8B84A);
        // Levels count from the lowest outline, so a new ring below 0.5 would shift the coloured
        // band. The foot is 0.4 across and the top is at 0.7, the figures that
        // StandingBodies.BlocksIn uses for Piece.Bollard.
        mesh.Loft([Ring(Vector3.Zero, 0.2f, 0.2f, 8), Ring(new(0, 0.12f, 0), 0.16f, 0.16f, 8), Ring(new(0, 0.5f, 0), 0.13f, 0.13f, 8),
            Ring(new(0, 0.58f, 0), 0.22f, 0.22f, 8), Ring(new(0, 0.7f, 0), 0.18f, 0.18f, 8)], (level, _) => level == 2 ? band : iron);
        return mesh;
    }

    /// <summary>A tuft of long grass, with or without flowers.</summary>
    public static Mesh Tuft(bool blooms)
    {
        var mesh = new Mesh();
        var random = new Random(blooms ? 3 : 5);
        for (var i = 0; i < 24; i++)
        {
            // A turn of 2.4 radians, close to the golden angle, keeps blades from lining up, and
            // the square root spreads them evenly over the area instead of crowding the middle.
            float angle = i * 2.4f, apart = 0.12f * MathF.Sqrt(i) + 0.1f * random.NextSingle(), tall = 0.16f + 0.22f * random.NextSingle();
            Vector3 foot = new(MathF.Cos(angle) * apart, 0, MathF.Sin(angle) * apart),
                lean = new(MathF.Cos(angle) * 0.12f, tall, MathF.Sin(angle) * 0.12f), side = new Vector3(-MathF.Sin(angle), 0, MathF.Cos(angle)) * 0.028f;
            // The second argument of Face is a point behind it, so one on each side makes the flat
            // blade visible from both.
            foreach (var behind in (float[])[-9, 9])
                mesh.Face([foot - side, foot + side, foot + lean], foot + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * behind,
                    Rgb(i % 2 == 0 ? 0x9AB06Au : 0xC8D08Cu, Tint));
            // Every second blade carries a flower, 12 of 24, and the two colours get six each. No
            // number is drawn here, so flowers do not alter the blades.
            if (blooms && i % 2 == 0)
                mesh.Loft([Ring(foot + lean, 0.03f, 0.03f, 5), Ring(foot + lean + new Vector3(0, 0.05f, 0), 0.065f, 0.065f, 5)],
                    (_, _) => Rgb(i % 4 == 0 ? 0xF4EFE4u : 0xF2B8C6u));
        }
        return mesh;
    }

    /// <summary>A boulder, for the shore and the sea floor.</summary>
    public static Mesh Rock()
    {
        var mesh = new Mesh();
        // The centre is at 0.28 and the half height 0.6, so the boulder reaches about 0.3 into the
        // ground and leaves no gap on uneven terrain. Its top near 0.88 fits the height of 0.9 for
        // Piece.Rock in StandingBodies.
        mesh.Blob(new(0, 0.28f, 0), new(0.8f, 0.6f, 0.62f), 4, 6, Rgb(0xB8AFA0, Tint), Rgb(0xF4EEE2, Tint), new Random(12));
        mesh.Blob(new(0.62f, 0.1f, 0.3f), new(0.36f, 0.3f, 0.4f), 3, 5, Rgb(0xA8A092, Tint), Rgb(0xE8E0D2, Tint), new Random(8));
        return mesh;
    }

    /// <summary>Upright seaweed.</summary>
    public static Mesh Kelp()
    {
        var mesh = new Mesh();
        var random = new Random(2);
        for (var i = 0; i < 7; i++)
        {
            float angle = i * 2.4f, bend = random.NextSingle() * 6, tall = 1.6f + 2.2f * random.NextSingle();
            // The factor i % 3 puts the stalks at 0, 0.35 or 0.7 from the middle; numbers 0, 3 and
            // 6 share the middle and differ by bend and height.
            Vector3 foot = new(MathF.Cos(angle) * 0.35f * (i % 3), 0, MathF.Sin(angle) * 0.35f * (i % 3)),
                wide = new Vector3(MathF.Cos(bend), 0, MathF.Sin(bend)) * 0.09f;
            // The middle line of a stalk, from share 0 at the bottom to 1 at the tip. Bend shifts
            // both waves, so each stalk sways differently.
            Vector3 At(float share) => foot + new Vector3(MathF.Sin(share * 4 + bend) * 0.22f, share * tall, MathF.Cos(share * 3 + bend) * 0.18f);
            for (var piece = 0; piece < 4; piece++)
            {
                // A piece ends where the next begins, so the ribbon has no gaps. Across is at
                // right angles to its width and, as the point behind each face, is used on both
                // sides.
                Vector3 a = At(piece / 4f), b = At((piece + 1) / 4f), across = new Vector3(-wide.Z, 0, wide.X) * 99;
                // The last piece narrows to a tenth of the width and forms the tip.
                var end = piece == 3 ? 0.1f : 1;
                foreach (var behind in (float[])[-1, 1])
                    mesh.Face([a - wide, a + wide, b + wide * end, b - wide * end], (a + b) / 2 + across * behind,
                        Rgb(piece % 2 == 0 ? 0xA8B060u : 0xC8C878u, Tint));
            }
        }
        return mesh;
    }

    /// <summary>Corals in warm colours.</summary>
    public static Mesh Coral()
    {
        var mesh = new Mesh();
        var random = new Random(9);
        for (var i = 0; i < 9; i++)
        {
            float angle = i * 2.4f, lean = 0.15f + 0.4f * random.NextSingle(), tall = 0.4f + 0.6f * random.NextSingle();
            // The stem leans outwards and forks at 0.6 of tall. The branches add 0.5 and 0.4, so
            // with tall = 0.5 the fork is at 0.3 and the ends are at 0.55 and 0.5.
            Vector3 foot = new(MathF.Cos(angle) * 0.14f, 0, MathF.Sin(angle) * 0.14f),
                knee = foot + new Vector3(MathF.Cos(angle) * lean, tall * 0.6f, MathF.Sin(angle) * lean);
            mesh.Beam(foot, knee, 0.13f, Rgb(0xD8D0C0, Tint));
            mesh.Beam(knee, knee + new Vector3(MathF.Cos(angle + 0.8f) * 0.2f, tall * 0.5f, MathF.Sin(angle + 0.8f) * 0.2f), 0.09f, Rgb(0xFFF6E6, Tint));
            mesh.Beam(knee, knee + new Vector3(MathF.Cos(angle - 0.9f) * 0.2f, tall * 0.4f, MathF.Sin(angle - 0.9f) * 0.2f), 0.08f, Rgb(0xFFF6E6, Tint));
        }
        return mesh;
    }
}
