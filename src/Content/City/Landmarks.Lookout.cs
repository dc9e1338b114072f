/*
 * Builds an observatory on a round terrace and spells a word in large letters on the slope.
 * Observatory lays out the terrace in its site's frame, mostly by stepping round a circle, and
 * then calls Letters. Letters takes no site: it finds the hilltop in the city plan, reads ground
 * heights from the terrain and draws the lines in strokes as beams, with solids along them. Both
 * reserve lots in the city's list.
 */
using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>The observatory on the hill, and the name of the city in letters that can be read from everywhere below.</summary>
public sealed partial class Landmarks
{
    /// <summary>The lines of which each letter consists. A letter is one wide and one high.</summary>
    private static readonly Dictionary<char, (float X, float Y)[][]> strokes = new()
    {
        ['M'] = [[(0, 0), (0, 1), (0.5f, 0.42f), (1, 1), (1, 0)]],
        ['A'] = [[(0, 0), (0.5f, 1), (1, 0)], [(0.2f, 0.36f), (0.8f, 0.36f)]],
        ['R'] = [[(0, 0), (0, 1), (0.75f, 1), (1, 0.86f), (1, 0.64f), (0.75f, 0.5f), (0, 0.5f)], [(0.5f, 0.5f), (1, 0)]],
        ['I'] = [[(0.5f, 0), (0.5f, 1)]],
        ['S'] = [[(1, 0.84f), (0.8f, 1), (0.2f, 1), (0, 0.86f), (0, 0.62f), (1, 0.4f), (1, 0.14f), (0.8f, 0), (0.2f, 0), (0, 0.16f)]],
        ['O'] = [[(0.25f, 0), (0, 0.25f), (0, 0.75f), (0.25f, 1), (0.75f, 1), (1, 0.75f), (1, 0.25f), (0.75f, 0), (0.25f, 0)]],
        ['L'] = [[(0, 1), (0, 0), (1, 0)]],
    };

    /// <summary>
    /// Positions on the circle use sine for x and cosine for z, so index 0 is at the front (+z) and
    /// a frame turned by the same angle faces outward.
    /// </summary>
    private void Observatory(Site s, int sign)
    {
        s.Add(Piece.Cylinder, 0, -4, 0, new Vector3(46, 4.4f, 46), 0xD9CCB8); // the terrace
        s.Solid(0, -4, 0, 32, 4.4f, 32);
        var paved = Clipper.Ellipse(new PointD(s.Flat(0, 0).X, s.Flat(0, 0).Y), 22.4, 22.4, 28);
        build.Area([paved], s.Height + 0.42f, 0xE0CDB0, Ground.Plaza);
        // Telescopes take places 3, 8, 13, 18 and 23 of 24, and the lamps below take 5, 10, 15 and
        // 20, so they never share one.
        for (var i = 3; i < 24; i += 5) // telescopes
        {
            var post = s.Turned(MathF.Sin(i * MathF.Tau / 24) * 21.2f, 0.4f, MathF.Cos(i * MathF.Tau / 24) * 21.2f, i * MathF.Tau / 24);
            post.Body(0, 0, 0, 0.16f, 1.25f, 0.16f, Iron, Facade.Plain);
            post.Detail(0, 1.25f, 0.1f, 0.26f, 0.26f, 0.8f, 0x2F9C95);
            post.Detail(0, 1.29f, 0.52f, 0.18f, 0.18f, 0.08f, Gold);
        }
        for (var i = 5; i < 24; i += 5)
        {
            // The extra half turn makes the lamp face the middle, so its light falls on the
            // terrace.
            var lamp = s.Turned(MathF.Sin(i * MathF.Tau / 24) * 21.6f, 0.4f, MathF.Cos(i * MathF.Tau / 24) * 21.6f, i * MathF.Tau / 24 + MathF.PI);
            lamp.Add(Piece.Lamp, 0, 0, 0, 0.8f);
            build.Light(lamp.Point(0, 0.06f, 1.4f), 16);
        }
        s.Add(Piece.Cylinder, 0, 0.4f, 0, new Vector3(17, 7, 17), Cream);
        s.Add(Piece.Dome, 0, 7.4f, 0, new Vector3(16.6f, 8.2f, 16.6f), 0x3E8F88);
        s.Detail(0, 9, 5.6f, 2.6f, 6, 5, 0x24304A);
        s.Solid(0, 0.4f, 0, 12, 7, 12);
        // Leaving out 23, 0 and 1 opens the railing at the front, on the side of the sign. The 24
        // panels of 6 slightly exceed the circle's 140.7, so neighbours meet without gaps.
        for (var i = 0; i < 24; i++)
        {
            var a = i * MathF.Tau / 24;
            if (i is 0 or 1 or 23) continue;
            s.Turned(MathF.Sin(a) * 22.4f, 0.4f, MathF.Cos(a) * 22.4f, a).Fence(0, 0, 0, 6, 1.1f, 0.08f, Iron, Pattern.Railing);
            if (i % 4 == 0) s.Turned(MathF.Sin(a) * 20, 0.4f, MathF.Cos(a) * 20, a).Add(Piece.Bench, 0, 0, 0);
        }
        s.Sign(0, 4.6f, 8.6f, 8, 2, sign);
        for (var i = 0; i < 16; i++) // a compass in the floor
        {
            // Rays at 0.44 lie just above the paving at 0.42. Every fourth is 4.4 long, those
            // halfway between are 3.1 and the rest 2.
            var ray = s.Turned(0, 0.44f, 14.2f, i * MathF.Tau / 16);
            var far = i % 4 == 0 ? 4.4f : i % 2 == 0 ? 3.1f : 2;
            foreach (var side in (int[])[-1, 1])
                build.Quad(Mesh.Rgb(side > 0 ? i % 4 == 0 ? 0xC9503Au : 0x2F7F86u : 0xF4EAD8u, Ground.Plain), ray.Point(0, 0, 0),
                    ray.Point(side * far * 0.12f, 0, far * 0.34f), ray.Point(0, 0, far));
        }
        foreach (var (x, z) in ((float, float)[])[(-13.5f, 6), (-16.4f, 1), (-15, -4.6f), (13.5f, 6), (16.4f, 1), (15, -4.6f)])
        {
            s.Add(Piece.Parasol, x, 0.42f, z, 1, x < 0 ? 0xE2503Au : 0xF2C14Eu);
            s.Add(Piece.Cylinder, x * 1.16f, 0.42f, z * 1.2f, new Vector3(1.5f, 0.62f, 1.5f), 0xD9CCB8);
            s.Add(Piece.Bush, x * 1.16f, 0.8f, z * 1.2f, 0.8f, 0xEE8572);
        }
        Letters("MARISOL", new(-86, 52));
        city.Occupied.Add(new Lot(s.Flat(0, 0), new(24), 0));
    }

    /// <summary>Letters on stilts on a slope. They face away from the top of the hill.</summary>
    /// <param name="from">The middle of the word, relative to this landmark.</param>
    private void Letters(string word, Vector2 from)
    {
        const float wide = 6.6f, tall = 9.5f, gap = 3.2f, thick = 1.15f;
        // Throws if the plan has no observatory, since First finds no match.
        var top = city.Plan.All("landmark").First(item => item.Text("type") == "observatory").At;
        // The offset also sets the direction the letters face, so it must not be zero: normalizing
        // it would give NaN.
        Vector2 middle = top + from, ahead = Vector2.Normalize(from), along = -Shapes.TurnRight(ahead);
        city.Occupied.Add(new Lot(middle, new(word.Length * (wide + gap) / 2, 4), Shapes.Yaw(ahead)));
        // The vista reaches from 4 behind the letters to 44 before them.
        city.Vistas.Add(new Lot(middle + ahead * 20, new(word.Length * (wide + gap) / 2 + 4, 24), Shapes.Yaw(ahead)));
        for (var i = 0; i < word.Length; i++)
        {
            // Centres the word: with seven letters, the first is at -29.4 and the fourth at 0.
            var place = middle + along * (i - (word.Length - 1) / 2f) * (wide + gap);
            var ground = city.Terrain.Height(place);
            // Each letter follows the ground under it, and odd ones stand 0.5 higher, so the word
            // looks uneven on purpose-built stilts.
            var s = build.At(place, Shapes.Yaw(ahead), ground + 1.2f + 0.5f * (i % 2));
            var (mesh, white, timber) = (build.GroundAt(place), Mesh.Rgb(0xFBF6EA, Ground.Plain), Mesh.Rgb(0x8A6A4C, Ground.Plain));
            // The lookup throws for a character that strokes doesn't hold, so a new word may need
            // new entries first.
            foreach (var line in strokes[word[i]])
                for (var k = 1; k < line.Length; k++)
                {
                    Vector3 At((float X, float Y) corner) => s.Point((corner.X - 0.5f) * wide, corner.Y * tall, 0);
                    // Lengthens the beam by 0.41 at both ends so that lines overlap where they
                    // meet. Two equal points in a row would give NaN here.
                    Vector3 a = At(line[k - 1]), b = At(line[k]), way = Vector3.Normalize(b - a) * thick * 0.36f;
                    mesh.Beam(a - way, b + way, thick, white);
                    // A solid is an upright box and can't follow a slanting line, so a chain of
                    // small ones does, at most 1.3 apart. A leg of the M is 9.5 long, which gives
                    // 8 pieces and 9 boxes.
                    var pieces = (int)MathF.Ceiling(Vector3.Distance(a, b) / 1.3f);
                    for (var piece = 0; piece <= pieces; piece++)
                        if (Vector3.Lerp(a, b, (float)piece / pieces) is var at)
                            build.Solids.Add(new Solid(new Lot(new(at.X, at.Z), new(thick / 2), s.Yaw), at.Y - thick / 2, at.Y + thick / 2));
                }
            foreach (var x in (float[])[-0.4f, 0.4f])
            {
                // The stilts start 4 below the letter, whose foot is at most 1.7 above the ground,
                // so they still reach into a falling slope.
                mesh.Beam(s.Point(x * wide, -4, -0.3f), s.Point(x * wide, tall * 0.8f, -0.8f), 0.26f, timber);
                mesh.Beam(s.Point(x * wide, -4, -5), s.Point(x * wide, tall * 0.7f, -0.8f), 0.26f, timber);
            }
            // Terrain height is absolute, so the letter's own height is taken off to get a local
            // one, 0.2 above the slope.
            build.Light(s.Point(0, 0.2f - s.Height + city.Terrain.Height(s.Flat(0, 3)), 3), 15);
        }
    }
}
