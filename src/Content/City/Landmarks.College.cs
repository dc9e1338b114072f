/*
 * Builds a college from simple pieces placed in the frame of the site it is given, with +z as the
 * front. The one method works from the main block to wings, porch, tower and forecourt. Heights
 * count from the site's base, so parts that rest on one another, such as columns, beam and gable,
 * have to be changed together.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The college.</summary>
public sealed partial class Landmarks
{
    private void College(Site s, int sign)
    {
        const uint brick = 0xB4573F, slate = 0x55626C;
        s.Body(0, 0, -6, 48, 3 * Storey + 0.9f, 14, brick, Facade.Punched);
        foreach (var x in (float[])[-20, 20])
        {
            s.Body(x, 0, -1, 12, 3 * Storey + 0.9f, 22, brick, Facade.Punched);
            s.Add(Piece.Gable, x, 3 * Storey + 0.9f, -1, new Vector3(23, 4, 13), slate, MathF.PI / 2);
        }
        s.Add(Piece.Gable, 0, 3 * Storey + 0.9f, -6, new Vector3(28, 4, 15), slate);
        s.Body(0, 0, 0.6f, 18, 0.9f, 9, 0xD9CCB8, Facade.Plain); // the porch
        // Steps rise toward the back, 0.2, 0.42, 0.64 and 0.86 high, ending just under the porch
        // floor at 0.9. Their depth of 0.5 exceeds the spacing of 0.45, so no gap opens between
        // them.
        for (var i = 0; i < 4; i++) s.Body(0, 0, 6.2f - i * 0.45f, 18, 0.2f + i * 0.22f, 0.5f, 0xE6DCCB, Facade.Plain);
        for (var i = 0; i < 6; i++)
        {
            s.Add(Piece.Cylinder, i * 3.2f - 8, 0.9f, 4, new Vector3(0.9f, 6.4f, 0.9f), Cream);
            s.Solid(i * 3.2f - 8, 0.9f, 4, 0.7f, 6.4f, 0.7f);
            s.Detail(i * 3.2f - 8, 7.1f, 4, 1.2f, 0.25f, 1.2f, Cream);
        }
        s.Body(0, 7.3f, 2.4f, 18.4f, 1, 4.6f, Cream, Facade.Plain);
        s.Add(Piece.Gable, 0, 8.3f, 2.4f, new Vector3(5, 3, 18.8f), slate, MathF.PI / 2);
        s.Sign(0, 7.42f, 4.74f, 3, 0.75f, sign);
        s.Body(0, 3 * Storey, -6, 6, 11, 6, brick, Facade.Plain); // the clock tower
        foreach (var turn in (float[])[0, 1.571f, 3.142f, 4.712f])
        {
            var side = s.Turned(0, 3 * Storey, -6, turn);
            side.Detail(0, 6.4f, 3.04f, 2.8f, 2.8f, 0.1f, Cream);
            side.Detail(0, 7.7f, 3.12f, 0.16f, 1.1f, 0.06f, Iron);
            side.Detail(0.35f, 7.7f, 3.12f, 0.7f, 0.14f, 0.06f, Iron);
        }
        s.Detail(0, 3 * Storey + 10.7f, -6, 6.8f, 0.5f, 6.8f, Cream);
        // The pyramid starts at 11.2, exactly where the cornice (10.7 plus 0.5) ends.
        s.Add(Piece.Pyramid, 0, 3 * Storey + 11.2f, -6, new Vector3(6.2f, 6, 6.2f), 0x2F7F86);
        foreach (var x in (float[])[-12, 12])
        {
            s.Add(Piece.Tree, x, 0, 9, 1.1f, 0xC9A23E);
            s.Add(Piece.Bench, x * 0.7f, 0, 8.6f);
        }
        s.Detail(0, 0, 9, 50, 0.04f, 3.4f, 0xE2CFAE);
    }
}
