/*
 * Builds the meshes of the casino once, as static fields, so that objects can share them. Each
 * Make method puts together boxes, beams, lofts and flat faces from plain numbers around its own
 * origin. A shape has one material, so what shines is kept in a mesh of its own: Lamps goes with
 * Room, and Reels with Slots. Both meshes of such a pair are drawn from the same origin, so a part
 * that moves in one has to move in the other.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The furniture of the casino. Its front looks along Z.</summary>
internal static class CasinoFurniture
{
    /// <summary>
    /// Measured from the middle of the floor, which lies at height 0. CasinoHall takes its
    /// colliders and its exit from the same numbers, so that what is seen and what is solid agree.
    /// The fixed rows of numbers below, such as those of the pillars and the carpet, do not follow
    /// a change here.
    /// </summary>
    public const float HalfWidth = 10, HalfDepth = 7.5f, Height = 4.8f;

    /// <summary>
    /// Static fields are set in the order of the text. The colours have to stay above the shapes,
    /// because the Make methods read them while the shapes are being built, and would otherwise
    /// find 0.
    /// </summary>
    private static readonly uint gold = Mesh.Rgb(0xC99A3A), red = Mesh.Rgb(0x8E2430), wine = Mesh.Rgb(0x431A26),
        deepWine = Mesh.Rgb(0x37141F), cream = Mesh.Rgb(0xE9D9B8),
        teal = Mesh.Rgb(0x1E4A52), felt = Mesh.Rgb(0x1F5A64), wood = Mesh.Rgb(0x5A3226), darkWood = Mesh.Rgb(0x3A2019),
        bulb = Mesh.Rgb(0xFFC878), brass = Mesh.Rgb(0x8F6426), neon = Mesh.Rgb(0xFF8A5C);

    public static readonly Shape Room = new(MakeRoom(), Material.Plain), Lamps = new(MakeLamps(), Material.Shining);
    public static readonly Shape Slots = new(MakeSlots(), Material.Plain), Reels = new(MakeReels(), Material.Shining);
    public static readonly Shape LongTable = new(MakeTable(2, 1.1f), Material.Plain), RoundTable = new(MakeTable(1.35f, 1.35f), Material.Plain);
    public static readonly Shape Wheel = new(MakeWheel(), Material.Plain), Ring = new(MakeRing(), Material.Shining);

    private static Mesh MakeRoom()
    {
        var mesh = new Mesh();
        mesh.Box(new(-HalfWidth, -0.2f, -HalfDepth), new(HalfWidth, 0, HalfDepth), wine);
        // The middles are 2 apart and the tips reach out 0.98, so neighbours almost touch. The
        // small height above the floor keeps the faces from flickering in one plane with it.
        for (var i = 0; i < 10; i++)
            for (var j = 0; j < 8; j++)
                Diamond(new(-9 + i * 2, 0.008f, -7 + j * 2), 0.98f, deepWine);
        // These middles lie between four large diamonds each, for example (-8, -6) between those
        // at -9 and -7 across and at -7 and -5 in depth.
        for (var i = 0; i < 9; i++)
            for (var j = 0; j < 7; j++)
                Diamond(new(-8 + i * 2, 0.012f, -6 + j * 2), 0.16f, gold);
        mesh.Box(new(-HalfWidth, Height, -HalfDepth), new(HalfWidth, Height + 0.2f, HalfDepth), darkWood);
        // Fifteen panels hang 0.04 below the ceiling. Each is 3.2 wide in steps of 4, and 4 deep
        // in steps of 5, so dark strips of 0.8 and 1 show between them.
        for (var i = 0; i < 5; i++)
            for (var j = 0; j < 3; j++)
                mesh.Box(new(-9.6f + i * 4, Height - 0.04f, -7 + j * 5), new(-6.4f + i * 4, Height, -3 + j * 5), cream);
        foreach (var side in (int[])[-1, 1])
        {
            Panel(new(side * HalfWidth, 0, -HalfDepth), new(side * (HalfWidth + 0.2f), Height, HalfDepth));
            Panel(new(-HalfWidth, 0, side * HalfDepth), new(HalfWidth, Height, side * (HalfDepth + 0.2f)));
            // With its middle 0.12 before the wall and a half width of 0.2, a pillar reaches 0.08
            // into the wall, which leaves no gap behind it.
            foreach (var x in (float[])[-9.6f, -6.9f, -2.3f, 2.3f, 6.9f, 9.6f]) Pillar(new(x, 0, side * (HalfDepth - 0.12f)));
            foreach (var z in (float[])[-5, 5]) Pillar(new(side * (HalfWidth - 0.12f), 0, z));
        }
        // Fourteen folds of 0.3 hang between x = -2.1 and 2.1. Every second one stands 0.12
        // further into the hall and is darker, which makes the cloth look pleated.
        for (var i = 0; i < 14; i++)
            mesh.Box(new(-2.1f + i * 0.3f, 0, HalfDepth - 0.3f - i % 2 * 0.12f), new(-1.8f + i * 0.3f, 3, HalfDepth - 0.1f), i % 2 == 0 ? red : wine);
        mesh.Box(new(-2.3f, 3, HalfDepth - 0.5f), new(2.3f, 3.35f, HalfDepth), gold);
        return mesh;

        // The second argument of Face is a point behind the face. Here it is below the floor, so
        // the diamond looks up.
        void Diamond(Vector3 middle, float size, uint colour) =>
            mesh.Face([middle + new Vector3(size, 0, 0), middle + new Vector3(0, 0, size), middle - new Vector3(size, 0, 0), middle - new Vector3(0, 0, size)],
                new(0, -1, 0), colour);

        void Panel(Vector3 one, Vector3 other)
        {
            // With side = -1 the corners arrive in the wrong order, for example x = -10 before
            // -10.2. Sorting them lets one method build all four walls.
            var (low, high) = (Vector3.Min(one, other), Vector3.Max(one, other));
            // It widens the gold strips by 0.03 to each side but not in height, so they stand out
            // from the wood and the teal instead of sharing a plane with them.
            var rail = new Vector3(0.03f, 0, 0.03f);
            mesh.Box(low, high with { Y = 1.1f }, wood);
            mesh.Box(low with { Y = 1.1f } - rail, high with { Y = 1.17f } + rail, gold);
            mesh.Box(low with { Y = 1.17f }, high, teal);
            mesh.Box(low with { Y = Height - 0.25f } - rail, high with { Y = Height } + rail, gold);
        }

        void Pillar(Vector3 foot)
        {
            mesh.Box(foot - new Vector3(0.2f, 0, 0.2f), foot + new Vector3(0.2f, Height, 0.2f), wood);
            mesh.Box(foot - new Vector3(0.24f, 0, 0.24f), foot + new Vector3(0.24f, 0.3f, 0.24f), gold);
            mesh.Box(foot + new Vector3(-0.24f, Height - 0.5f, -0.24f), foot + new Vector3(0.24f, Height, 0.24f), gold);
        }
    }

    /// <summary>Two chandeliers, and a light on every pillar.</summary>
    private static Mesh MakeLamps()
    {
        var mesh = new Mesh();
        foreach (var x in (float[])[-5.5f, 5.5f])
        {
            mesh.Beam(new(x, Height, 0), new(x, Height - 1, 0), 0.05f, brass);
            // Twelve beams form a hoop with a radius of 1.05. On(12) is a full turn and meets
            // On(0), which closes it. Every third point also has a rod up to the stem, four in
            // all.
            for (var i = 0; i < 12; i++)
            {
                var (at, next) = (On(i), On(i + 1));
                mesh.Beam(at, next, 0.06f, brass);
                if (i % 3 == 0) mesh.Beam(at, new(x, Height - 0.45f, 0), 0.03f, brass);
                mesh.Loft([Mesh.Ring(at + new Vector3(0, 0.02f, 0), 0.05f, 0.05f, 6), Mesh.Ring(at + new Vector3(0, 0.14f, 0), 0.09f, 0.09f, 6),
                    Mesh.Ring(at + new Vector3(0, 0.24f, 0), 0.03f, 0.03f, 6)], static (_, _) => bulb);
            }

            Vector3 On(int i) => new(x + MathF.Sin(i * MathF.Tau / 12) * 1.05f, Height - 1, MathF.Cos(i * MathF.Tau / 12) * 1.05f);
        }
        foreach (var side in (int[])[-1, 1])
        {
            // A pillar's front is 0.32 from the wall, and the upper rim of a light comes to 0.29,
            // so the light touches its pillar. The pillars in the corners, at 9.6, have none.
            foreach (var x in (float[])[-6.9f, -2.3f, 2.3f, 6.9f]) Light(new(x, 2.6f, side * (HalfDepth - 0.42f)));
            foreach (var z in (float[])[-5, 5]) Light(new(side * (HalfWidth - 0.42f), 2.6f, z));
        }
        // Signs for the games hang over the long table and over the round one.
        Spade(new(4.6f, 3.1f, -HalfDepth + 0.05f), Vector3.UnitX);
        // The second argument is the direction along the wall in which the sign spreads: Z on this
        // side wall, X on the back wall.
        Club(new(HalfWidth - 0.05f, 3.1f, 2), Vector3.UnitZ);
        // The sign over the curtain at the exit.
        const string wayOut = "EXIT";
        const float dot = 0.1f;
        for (var i = 0; i < wayOut.Length; i++)
            foreach (var (column, row, across, high) in DotLetters.Strokes(wayOut[i]))
            {
                // A letter takes four columns, so the word is 16 wide and begins 8 to the left.
                // The half column centres it, as the last column is a gap. Rows count from the
                // top, hence 5 - row - high: a stroke in row 0 that is 1 high begins at 3.5 + 4 *
                // 0.1 = 3.9.
                var corner = new Vector3((i * 4 + column - wayOut.Length * 2 + 0.5f) * dot, 3.5f + (5 - row - high) * dot, HalfDepth - 0.5f);
                mesh.Box(corner, corner + new Vector3(across * dot, high * dot, 0.05f), bulb);
            }
        return mesh;

        void Light(Vector3 at) => mesh.Loft([Mesh.Ring(at, 0.06f, 0.06f, 8), Mesh.Ring(at + new Vector3(0, 0.3f, 0), 0.13f, 0.13f, 8)], static (_, _) => bulb);

        void Spade(Vector3 middle, Vector3 right)
        {
            // The outline of a spade is not convex, so it is made of two convex pieces. They
            // overlap in one plane, which does not show because they have the same colour.
            Fan(middle, right,
                [new(0, 0.75f), new(0.5f, 0.1f), new(0.5f, -0.12f), new(0.3f, -0.25f), new(-0.3f, -0.25f), new(-0.5f, -0.12f), new(-0.5f, 0.1f)]);
            Fan(middle, right, [new(0.05f, -0.2f), new(0.22f, -0.6f), new(-0.22f, -0.6f), new(-0.05f, -0.2f)]);
        }

        void Club(Vector3 middle, Vector3 right)
        {
            // Each leaf is a polygon with twelve corners around its own middle, and the stem below
            // reaches up between the three.
            foreach (var leaf in (Vector2[])[new(0, 0.38f), new(0.29f, -0.08f), new(-0.29f, -0.08f)])
                Fan(middle, right,
                    [.. Enumerable.Range(0, 12).Select(i => leaf + 0.27f * new Vector2(MathF.Sin(i * MathF.Tau / 12), MathF.Cos(i * MathF.Tau / 12)))]);
            Fan(middle, right, [new(0.05f, 0), new(0.22f, -0.6f), new(-0.22f, -0.6f), new(-0.05f, 0)]);
        }

        // A flat neon shape that faces the middle of the hall.
        void Fan(Vector3 middle, Vector3 right, Vector2[] points) =>
            mesh.Face(Array.ConvertAll(points, point => middle + right * point.X + Vector3.UnitY * point.Y), middle * 2 - new Vector3(0, middle.Y, 0), neon);
    }

    /// <summary>Five slot machines side by side.</summary>
    private static Mesh MakeSlots()
    {
        var mesh = new Mesh();
        for (var i = -2; i <= 2; i++)
        {
            var x = i * 1.5f;
            // For i = -1 the remainder is -1, not 1, so the test has to be for 0. It makes the
            // machines at -2, 0 and 2 red.
            mesh.Box(new(x - 0.5f, 0, -0.5f), new(x + 0.5f, 0.95f, 0.4f), i % 2 == 0 ? red : teal);
            mesh.Box(new(x - 0.54f, 0.95f, -0.5f), new(x + 0.54f, 1.02f, 0.5f), gold);
            mesh.Box(new(x - 0.5f, 1.02f, -0.5f), new(x + 0.5f, 1.95f, 0.1f), darkWood);
            // The loop has a single variable i, which the lambda reads when it is called. Loft
            // therefore has to ask for the colours before the loop moves on.
            mesh.Loft([Mesh.Ring(new(x, 1.95f, -0.2f), 0.5f, 0.3f, 12), Mesh.Ring(new(x, 2.15f, -0.2f), 0.3f, 0.18f, 12)], (_, _) => i % 2 == 0 ? red : teal);
            mesh.Beam(new(x + 0.58f, 1.05f, 0), new(x + 0.58f, 1.6f, 0.1f), 0.05f, cream);
            mesh.Box(new(x + 0.51f, 1.56f, 0.02f), new(x + 0.65f, 1.7f, 0.16f), red);
        }
        return mesh;
    }

    private static Mesh MakeReels()
    {
        var mesh = new Mesh();
        uint[] signs = [0xC97A10, 0xB83A28, 0x2F7FB0, 0xC09A10];
        for (var i = -2; i <= 2; i++)
        {
            // The same step as in MakeSlots, so that each set of reels lies on its machine. The
            // cabinet ends at z = 0.1, and everything here comes out a little further.
            var x = i * 1.5f;
            mesh.Box(new(x - 0.45f, 1.78f, 0.09f), new(x + 0.45f, 1.88f, 0.12f), neon);
            for (var reel = -1; reel <= 1; reel++)
            {
                var middle = new Vector3(x + reel * 0.29f, 1.42f, 0.11f);
                mesh.Box(middle - new Vector3(0.125f, 0.26f, 0.02f), middle + new Vector3(0.125f, 0.26f, 0.01f), Mesh.Rgb(0xD8CDB8));
                for (var sign = -1; sign <= 1; sign++)
                    mesh.Box(middle + new Vector3(-0.06f, sign * 0.17f - 0.06f, 0), middle + new Vector3(0.06f, sign * 0.17f + 0.06f, 0.02f),
                        Mesh.Rgb(signs[(i + 2 + (reel + 1) * 3 + sign + 1) % 4]));
            }
        }
        return mesh;
    }

    /// <summary>
    /// The arguments are half sizes, so LongTable is 4 by 2.2, like its collider in the hall.
    /// Cards, box and chips have fixed places, so a smaller table must still have felt below them.
    /// </summary>
    private static Mesh MakeTable(float x, float z)
    {
        var mesh = new Mesh();
        mesh.Loft([Mesh.Ring(default, 0.6f, 0.6f, 10), Mesh.Ring(new(0, 0.12f, 0), 0.5f, 0.5f, 10), Mesh.Ring(new(0, 0.2f, 0), 0.2f, 0.2f, 10),
            Mesh.Ring(new(0, 0.8f, 0), 0.3f, 0.3f, 10)], static (_, _) => darkWood);
        mesh.Loft([Mesh.Ring(new(0, 0.8f, 0), x, z, 24), Mesh.Ring(new(0, 0.97f, 0), x, z, 24)], static (_, _) => wood);
        mesh.Loft([Mesh.Ring(new(0, 0.97f, 0), x - 0.16f, z - 0.16f, 24), Mesh.Ring(new(0, 0.975f, 0), x - 0.16f, z - 0.16f, 24)], static (_, _) => felt);
        // The cards lie on the side of positive Z, where the player's ring is. The croupier stands
        // on the other side.
        for (var i = 0; i < 5; i++) mesh.Box(new(-0.62f + i * 0.26f, 0.975f, 0.35f), new(-0.42f + i * 0.26f, 0.982f, 0.63f), cream);
        mesh.Box(new(0.6f, 0.975f, -0.5f), new(0.85f, 1.1f, -0.2f), darkWood); // the box for the cards
        for (var i = 0; i < 4; i++)
            mesh.Loft([Mesh.Ring(new(-0.55f + i * 0.2f, 0.975f, -0.25f), 0.07f, 0.07f, 10),
                Mesh.Ring(new(-0.55f + i * 0.2f, 1.01f + i * 0.03f, -0.25f), 0.07f, 0.07f, 10)], (_, _) => i % 2 == 0 ? red : gold);
        return mesh;
    }

    /// <summary>The wheel of fortune, which hangs on a wall.</summary>
    private static Mesh MakeWheel()
    {
        const int Fields = 20;
        var mesh = new Mesh();
        for (var i = 0; i < Fields; i++)
        {
            // The colours run felt, red, felt, cream. As 20 is a multiple of 4, the pattern also
            // fits where the last field meets the first.
            mesh.Face([On(i, 1.5f), On(i + 1, 1.5f), new(0, 0, 0.12f)], new(0, 0, -1), i % 2 == 0 ? felt : i % 4 == 1 ? red : cream);
            mesh.Beam(On(i, 1.55f), On(i + 1, 1.55f), 0.14f, gold);
        }
        mesh.Box(new(-0.16f, -0.16f, 0.1f), new(0.16f, 0.16f, 0.25f), gold);
        // The pointer hangs in front of the rim, with its tip at 1.4 over the fields. It is part
        // of this mesh, so it would turn along with the wheel.
        mesh.Face([new(-0.14f, 1.85f, 0.25f), new(0.14f, 1.85f, 0.25f), new(0, 1.4f, 0.25f)], new(0, 0, -1), cream);
        return mesh;

        static Vector3 On(int i, float radius) => new(MathF.Sin(i * MathF.Tau / Fields) * radius, MathF.Cos(i * MathF.Tau / Fields) * radius, 0.12f);
    }

    private static Mesh MakeRing()
    {
        var mesh = new Mesh();
        for (var i = 0; i < 24; i++) mesh.Beam(On(i), On(i + 1), 0.05f, neon);
        return mesh;

        // The radius of 0.55 keeps the ring just inside the trigger of 1.2 by 1.2 that CasinoHall
        // puts around it.
        static Vector3 On(int i) => new(MathF.Sin(i * MathF.Tau / 24) * 0.55f, 0.03f, MathF.Cos(i * MathF.Tau / 24) * 0.55f);
    }
}
