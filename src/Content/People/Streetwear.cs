/*
 * Draws clothes as meshes: a Garment pairs a name and a Slot with a builder that adds shapes to a
 * SkinMesh, fitted to a Figure. A body builder starts with Top or Open, then adds collars, panels
 * and patches with a larger lift, so that they lie outside the cloth below. Plain numbers serve as
 * the garment's colours, and a Dye gives one of them a shade. Coat tails and the apron also set
 * mesh.Swing for their tube and clear it at once, because later shapes go into the same mesh.
 */
using static Ostrel.Zelkor.Content.Clothes;

namespace Ostrel.Zelkor.Content;

/// <summary>Clothes for the people of the city: for work, leisure and the beach.</summary>
public static class Streetwear
{
    /// <summary>
    /// Bare legs under the briefs, the turned-up trousers and the long skirt run down to this
    /// height, so a change here moves the lower end of all three.
    /// </summary>
    private const float Calf = Figure.Ankle - 0.03f;

    /// <summary>
    /// Binds a shape wholly to the head bone, so hats and headphones turn with the head without
    /// bending. Static fields are set in textual order, so keep this above the garments whose
    /// builders read it.
    /// </summary>
    private static readonly Weights head = new(Bone.Head);

    // ---- body
    public static readonly Garment PoloShirt = new("polo shirt", Slot.Body, (mesh, body) =>
    {
        // The sleeve is 0.19 long and changes to colour 1 past 0.17, which leaves a cuff of 0.02.
        Top(mesh, body, 0.925f, 0.014f, 0.19f, 0.016f, (_, _) => 0, (t, _) => t > 0.17f ? 1 : 0);
        Collar(mesh, body, 0.013f, 0.034f, 0.026f, 1);
        // The strip below the collar needs a lift above the shirt's 0.014, or the cloth would
        // cover it.
        body.Patch(mesh, 1, 0.019f, false, (-0.014f, 1.30f), (0.014f, 1.30f), (0.014f, 1.44f), (-0.014f, 1.44f));
    }, Sleeves.Short);

    /// <summary>A loose shirt with large flowers.</summary>
    public static readonly Garment FlowerShirt = new("flower shirt", Slot.Body, (mesh, body) =>
    {
        // Only every third column (0, 3, 6 and so on) is coloured between 0.06 and 0.14 along the
        // sleeve, which gives separate spots instead of a ring.
        Top(mesh, body, 0.885f, 0.026f, 0.22f, 0.026f, (_, _) => 0, (t, column) => t is > 0.06f and < 0.14f && column % 3 == 0 ? 1 : 0);
        Collar(mesh, body, 0.024f, 0.036f, 0.040f, new Dye(0, 1.08f), open: true);
        // The same six flowers go on the front and the back. Their lift of 0.032 keeps them
        // outside the shirt, which stands off by 0.026.
        foreach (var back in (bool[])[false, true])
            foreach (var (x, y, size, paint) in ((float, float, float, int)[])[(0.085f, 1.33f, 0.034f, 1), (-0.095f, 1.26f, 0.040f, 1),
                (0.040f, 1.17f, 0.036f, 2), (-0.050f, 1.07f, 0.038f, 1), (0.095f, 1.03f, 0.034f, 1), (-0.100f, 0.95f, 0.030f, 2)])
                Flower(mesh, body, paint, 0.032f, back, x, y, size);
    }, Sleeves.Short);

    public static readonly Garment Pullover = new("pullover", Slot.Body, (mesh, body) =>
    {
        // Stripes come from the height: at 1.23 all columns get colour 1, at 1.30 only the even
        // ones, and below 0.945 the waistband is a darker colour 0. Both stripe ranges leave out
        // 1.27 itself, so that height keeps the plain colour.
        Top(mesh, body, 0.90f, 0.026f, 0.475f, 0.022f, (y, column) => y < 0.945f ? new Dye(0, 0.82f)
            : y is > 1.20f and < 1.27f ? 1 : y is > 1.27f and < 1.36f && column % 2 == 0 ? 1 : 0,
            (t, _) => t > 0.44f ? new Dye(0, 0.82f) : t is > 0.04f and < 0.13f ? 1 : 0);
        Collar(mesh, body, 0.022f, 0.030f, 0.022f, new Dye(0, 0.86f));
    }, Sleeves.Long);

    public static readonly Garment Blouse = new("blouse", Slot.Body, (mesh, body) =>
    {
        Top(mesh, body, 0.965f, 0.018f, 0.36f, 0.016f, (_, _) => 0, (t, _) => t > 0.32f ? 1 : 0);
        // Puffs the upper sleeve with half a sine wave: the cloth stands off by 0.020 at 0.05 and
        // at 0.20, and by 0.042 halfway at 0.125. Both ends stay above the 0.016 of the sleeve
        // below.
        body.Arms(mesh, 0.05f, 0.20f, t => 0.020f + 0.022f * MathF.Sin((t - 0.05f) / 0.15f * MathF.PI),
            (_, column) => new Dye(0, column % 2 == 0 ? 1 : 0.93f), hem: false);
        Collar(mesh, body, 0.015f, 0.024f, 0.040f, 1);
        // Four square buttons, each 0.02 wide, 0.10 apart from top to bottom.
        foreach (var y in (float[])[1.38f, 1.28f, 1.18f, 1.08f])
            body.Patch(mesh, 1, 0.024f, false, (-0.010f, y - 0.010f), (0.010f, y - 0.010f), (0.010f, y + 0.010f), (-0.010f, y + 0.010f));
    }, Sleeves.Short);

    /// <summary>A long open cardigan over a shirt in colour 1.</summary>
    public static readonly Garment Cardigan = new("cardigan", Slot.Body, (mesh, body) =>
    {
        Open(mesh, body, 0.93f, 0.024f, 0.020f, 0.475f, 0.060f);
        // The tails start at 0.95, a little above the 0.93 where the upper part ends, so the two
        // overlap. The gap continues the open front downwards.
        Tails(mesh, body, 0.72f, 0.018f, gap: true, 0);
        foreach (var x in (float[])[-0.10f, 0.10f]) Pocket(mesh, body, x, 1.00f, 0.036f, new Dye(0, 0.84f));
    }, Sleeves.Long);

    /// <summary>A closed coat with a belt, down to the knees.</summary>
    public static readonly Garment Coat = new("coat", Slot.Body, (mesh, body) =>
    {
        // The belt is only paint, colour 1 between 1.01 and 1.07. There is no hem, because the
        // tails carry the coat on from here.
        Top(mesh, body, 0.93f, 0.034f, 0.480f, 0.028f, (y, _) => y is > 1.01f and < 1.07f ? 1 : 0, (t, _) => t > 0.43f ? new Dye(0, 0.84f) : 0, hem: false);
        Tails(mesh, body, 0.50f, 0.030f, gap: false, 0);
        Collar(mesh, body, 0.034f, 0.062f, 0.064f, new Dye(0, 0.88f), open: true);
        // One lapel for each side: x mirrors the corners, which also reverses the direction in
        // which they run.
        foreach (var x in (float[])[-1, 1])
            body.Patch(mesh, new Dye(0, 0.86f), 0.043f, false, (x * 0.004f, 1.24f), (x * 0.085f, 1.37f), (x * 0.070f, 1.45f), (x * 0.010f, 1.45f));
        // Two rows of two buttons. They need a lift above the coat's 0.034 to show.
        foreach (var y in (float[])[1.20f, 1.12f])
            foreach (var x in (float[])[-0.05f, 0.05f])
                body.Patch(mesh, 1, 0.042f, false, (x - 0.011f, y - 0.011f), (x + 0.011f, y - 0.011f), (x + 0.011f, y + 0.011f), (x - 0.011f, y + 0.011f));
    }, Sleeves.Long);

    /// <summary>A waistcoat over a shirt in colour 1, with a tie in colour 2.</summary>
    public static readonly Garment Waistcoat = new("waistcoat", Slot.Body, (mesh, body) =>
    {
        Top(mesh, body, 0.965f, 0.012f, 0.475f, 0.014f, (_, _) => 1, (t, _) => t > 0.45f ? new Dye(1, 0.9f) : 1);
        // The waistcoat lies at 0.022 over the shirt at 0.012. Columns 0 to 5 keep the plain
        // colour and the higher ones are darker.
        body.Trunk(mesh, 0.94f, 1.40f, _ => 0.022f, (_, column) => column > 5 ? new Dye(0, 0.84f) : 0, frontGap: 0.012f);
        Collar(mesh, body, 0.012f, 0.035f, 0.026f, new Dye(1, 1.05f));
        // The neckline is not cut out. A triangle in the shirt's colour lies over the waistcoat,
        // at 0.030 against 0.022, and its tip at 1.26 sets how deep the opening looks.
        body.Patch(mesh, 1, 0.030f, false, (-0.050f, 1.47f), (0.050f, 1.47f), (0, 1.26f));
        Tie(mesh, body, 2, over: 0.008f);
    }, Sleeves.Long);

    /// <summary>An apron in colour 1 over a shirt with rolled sleeves.</summary>
    public static readonly Garment Apron = new("apron", Slot.Body, (mesh, body) =>
    {
        Top(mesh, body, 0.925f, 0.014f, 0.27f, 0.018f, (_, _) => 0, (t, _) => t > 0.23f ? new Dye(0, 0.88f) : 0);
        Collar(mesh, body, 0.013f, 0.030f, 0.024f, new Dye(0, 1.05f));
        body.Patch(mesh, 1, 0.026f, false, (-0.125f, 1.00f), (0.125f, 1.00f), (0.090f, 1.36f), (-0.090f, 1.36f));
        // The straps start at 1.35, just below the upper edge of the bib at 1.36, and within its
        // width there, so no gap opens between them.
        foreach (var x in (float[])[-1, 1])
            body.Patch(mesh, 1, 0.025f, false, (x * 0.068f, 1.35f), (x * 0.090f, 1.35f), (x * 0.070f, 1.455f), (x * 0.050f, 1.455f));
        body.Trunk(mesh, 0.985f, 1.020f, _ => 0.028f, (_, _) => new Dye(1, 0.82f));
        // The swing grows with the distance below 1.02: 0.012 at the first ring, at height 1.00,
        // and 0.264 at the lowest, at 0.58. It has to be set before the tube is added.
        mesh.Swing = at => (1.02f - at.Y) * 0.6f;
        // The tube goes round the whole body, but the hole function drops column 0 and those above
        // 4, so only columns 1 to 4 remain as the apron's front.
        mesh.Tube([body.Ring(1.00f, 0.030f), body.Ring(0.90f, 0.036f), body.SkirtRing(0.74f, 0.215f, 0.160f, 0.150f),
            body.SkirtRing(0.58f, 0.220f, 0.172f, 0.150f)],
            (_, column) => new Dye(1, column is 2 or 3 ? 1 : 0.94f), hole: (_, column) => column is 0 or > 4);
        mesh.Swing = null;
        // The pocket is added after the swing is cleared, and its lift of 0.040 is above the 0.036
        // of the ring at 0.90.
        body.Patch(mesh, new Dye(1, 0.84f), 0.040f, false, (-0.07f, 0.92f), (0.07f, 0.92f), (0.07f, 0.97f), (-0.07f, 0.97f));
    }, Sleeves.Short);

    /// <summary>The upper half of dungarees in colour 1. The wearer also needs trousers of the same colour.</summary>
    public static readonly Garment Bib = new("bib", Slot.Body, (mesh, body) =>
    {
        Top(mesh, body, 0.965f, 0.013f, 0.20f, 0.016f, (_, _) => 0, (t, _) => t > 0.18f ? new Dye(0, 0.88f) : 0);
        body.Trunk(mesh, 0.93f, 1.10f, _ => 0.022f, (_, _) => 1);
        // Both panels start at 1.09, inside the band that ends at 1.10. The back one stops at
        // 1.20, the front one at 1.33.
        foreach (var back in (bool[])[false, true])
            body.Patch(mesh, 1, 0.024f, back, (-0.115f, 1.09f), (0.115f, 1.09f), (0.085f, back ? 1.20f : 1.33f), (-0.085f, back ? 1.20f : 1.33f));
        body.Patch(mesh, new Dye(1, 0.82f), 0.029f, false, (-0.05f, 1.20f), (0.05f, 1.20f), (0.05f, 1.27f), (-0.05f, 1.27f));
        Straps(mesh, body, new Dye(1, 0.92f), 0.022f);
    }, Sleeves.Short);

    /// <summary>A bright safety vest with stripes in colour 2 over a shirt in colour 1.</summary>
    public static readonly Garment WorkVest = new("work vest", Slot.Body, (mesh, body) =>
    {
        Top(mesh, body, 0.925f, 0.013f, 0.475f, 0.016f, (_, _) => 1, (t, _) => t > 0.44f ? new Dye(1, 0.86f) : 1);
        // Above 1.40 the vest lies closer, at 0.016 instead of 0.032. The two stripes at 0.036
        // stay just outside it, and as they have no front gap they run across the opening.
        body.Trunk(mesh, 0.90f, 1.445f, y => y > 1.40f ? 0.016f : 0.032f, (_, _) => 0, frontGap: 0.010f);
        body.Trunk(mesh, 1.04f, 1.085f, _ => 0.036f, (_, _) => 2, hem: false);
        body.Trunk(mesh, 1.17f, 1.215f, _ => 0.036f, (_, _) => 2, hem: false);
    }, Sleeves.Long);

    /// <summary>A dress with thin straps and a wide skirt with dots.</summary>
    public static readonly Garment SummerDress = new("summer dress", Slot.Body, (mesh, body) =>
    {
        // One shape makes both bodice and bare shoulders: above 1.35 and on the arms it is painted
        // as skin. The band below 1.065 marks the waist, where the skirt starts at 1.03.
        Top(mesh, body, 1.03f, 0.010f, 0.04f, 0.006f, (y, _) => y > 1.35f ? SkinMesh.Skin : y < 1.065f ? 1 : 0, (_, _) => SkinMesh.Skin, hem: false);
        // Four straps, left and right on both sides. They start at 1.33, below the painted edge at
        // 1.35, so they join the cloth.
        foreach (var back in (bool[])[false, true])
            foreach (var x in (float[])[-1, 1])
                body.Patch(mesh, 0, 0.013f, back, (x * 0.055f, 1.33f), (x * 0.075f, 1.33f), (x * 0.085f, 1.452f), (x * 0.067f, 1.452f));
        // The dots move by one column for each 1/11 of height: at 0.80 the term is 8 and columns 0
        // and 4 match, at 0.90 it is 9 and columns 3 and 7 match. Below 0.64 the whole hem is
        // colour 1.
        Skirt(mesh, body, 1.03f, 0.60f, 0.012f, 0.270f, (y, column) => y < 0.64f || (column + (int)(y * 11)) % 4 == 0 ? 1 : 0);
    }) { HasSkirt = true };

    /// <summary>A dress down to the ankles.</summary>
    public static readonly Garment LongDress = new("long dress", Slot.Body, (mesh, body) =>
    {
        Top(mesh, body, 1.03f, 0.012f, 0.12f, 0.020f, (y, _) => y < 1.065f ? 1 : 0, (_, _) => new Dye(0, 0.94f), hem: false);
        // "and" binds tighter than "or", so colour 1 goes to the hem below 0.24 and to a stripe
        // between 0.50 and 0.55.
        Skirt(mesh, body, 1.03f, 0.20f, 0.012f, 0.255f, (y, _) => y is < 0.24f or > 0.50f and < 0.55f ? 1 : 0);
    }) { HasSkirt = true };

    /// <summary>Nothing but skin.</summary>
    public static readonly Garment BareChest = new("bare chest", Slot.Body,
        (mesh, body) => Top(mesh, body, 0.95f, 0.002f, 0.03f, 0.002f, (_, _) => 0, (_, _) => 0));

    public static readonly Garment Swimsuit = new("swimsuit", Slot.Body, (mesh, body) =>
    {
        // The shoulders are the same shape painted as skin. Columns 2 and 3 get colour 1 below
        // 1.27 as a panel.
        Top(mesh, body, 0.925f, 0.006f, 0.03f, 0.004f, (y, column) => y > 1.35f ? SkinMesh.Skin : column is 2 or 3 && y < 1.27f ? 1 : 0,
            (_, _) => SkinMesh.Skin);
        foreach (var back in (bool[])[false, true])
            foreach (var x in (float[])[-1, 1])
                body.Patch(mesh, 0, 0.010f, back, (x * 0.050f, 1.33f), (x * 0.078f, 1.33f), (x * 0.088f, 1.452f), (x * 0.064f, 1.452f));
    });

    // ---- legs
    public static readonly Garment Briefs = new("briefs", Slot.Legs,
        (mesh, body) => Trousers(mesh, body, Calf, y => y > 0.84f ? 0.006f : 0, (y, _) => y > 0.84f ? 0 : SkinMesh.Skin)),
        Leggings = new("leggings", Slot.Legs, (mesh, body) => Trousers(mesh, body, 0.16f, _ => 0.004f, (_, column) => column == 0 ? 1 : 0)),
        WideTrousers = new("wide trousers", Slot.Legs, (mesh, body) => Trousers(mesh, body, 0.075f,
            y => y > 0.7f ? 0.012f : 0.012f + 0.050f * (0.7f - y), (_, column) => new Dye(0, column % 2 == 0 ? 1 : 0.93f))),
        TurnedUp = new("turned-up trousers", Slot.Legs, (mesh, body) =>
        {
            Trousers(mesh, body, 0.20f, y => y > 0.6f ? 0.012f : 0.018f, (y, _) => y < 0.24f ? 1 : 0);
            // The skin starts at 0.24, inside the trousers that end at 0.20, so no gap shows at
            // the turn-up.
            body.Legs(mesh, 0.24f, Calf, _ => 0, (_, _) => SkinMesh.Skin, hem: false);
        }),
        LongSkirt = new("long skirt", Slot.Legs, (mesh, body) =>
        {
            Skirt(mesh, body, 1.01f, 0.34f, 0.008f, 0.225f, (y, _) => y is < 0.40f or > 0.975f ? 1 : 0);
            // Bare legs start at 0.45, hidden by a skirt that reaches down to 0.34. A shorter
            // skirt needs a higher start.
            body.Legs(mesh, 0.45f, Calf, _ => 0, (_, _) => SkinMesh.Skin, hem: false);
        }) { HasSkirt = true };

    // ---- on the head
    public static readonly Garment SunHat = new("sun hat", Slot.Hat, (mesh, _) => Brimmed(mesh, 0.245f, 0.026f)),
        StrawHat = new("straw hat", Slot.Hat, (mesh, _) => Brimmed(mesh, 0.178f, 0.008f)),
        FlatCap = new("flat cap", Slot.Hat, (mesh, _) =>
        {
            // Where the direction points up by more than 0.5, the shell lies closer, at 0.012,
            // because the rod below forms the flat top.
            Head.Shell(mesh, new(1.728f, 1.722f, 1.712f, 1.704f, 1.700f, 1.698f, 1.696f), away => away.Y > 0.5f ? 0.012f : 0.026f,
                (_, column) => new Dye(0, column % 2 == 0 ? 1 : 0.92f), 4);
            mesh.Rod(head, 10, 0, (new(0, 1.768f, 0.015f), 0.128f, 0.150f), (new(0, 1.800f, 0.018f), 0.124f, 0.148f),
                (new(0, 1.822f, -0.004f), 0.070f, 0.085f));
            Peak(mesh, 0.062f, 1.730f, 0.022f, new Dye(0, 0.82f));
        }),
        Headscarf = new("headscarf", Slot.Hat, (mesh, body) =>
        {
            // The pattern moves one column for each fifth of a level, so the spots run diagonally.
            Head.Shell(mesh, new(1.738f, 1.722f, 1.640f, 1.560f, 1.520f, 1.500f, 1.490f), _ => 0.020f,
                (level, column) => (column + (int)(level * 5)) % 4 == 0 ? 1 : 0, 6, woman: body.IsWoman);
            // The knot hangs half on the neck and half on the head, so it follows a turn of the
            // head only in part.
            mesh.Rod(new(Bone.Neck, Bone.Head, 0.5f), 6, 0, (new(0, 1.512f, 0.070f), 0.030f, 0.018f),
                (new(0.012f, 1.470f, 0.092f), 0.040f, 0.014f), (new(0.020f, 1.430f, 0.104f), 0.010f, 0.008f));
        }),
        HardHat = new("hard hat", Slot.Hat, (mesh, _) =>
        {
            // Columns 2 and 3 and columns 8 and 9 form two stripes, six columns apart.
            Head.Shell(mesh, new(1.732f, 1.726f, 1.716f, 1.708f, 1.704f, 1.702f, 1.700f), _ => 0.036f, (_, column) => column is 2 or 3 or 8 or 9 ? 1 : 0, 4);
            mesh.Rod(head, 12, 0, (new(0, 1.712f, 0.008f), 0.150f, 0.166f), (new(0, 1.726f, 0.006f), 0.140f, 0.152f));
        }),
        Headphones = new("headphones", Slot.Glasses, (mesh, _) =>
        {
            foreach (var x in (float[])[-1, 1])
                mesh.Rod(head, 8, 1, (new(x * 0.104f, 1.655f, -0.006f), 0.040f, 0.040f), (new(x * 0.140f, 1.655f, -0.006f), 0.036f, 0.036f));
            // The band goes from one ear over the head to the other. Its ends, at x 0.130 and
            // height 1.670, lie inside the ear pieces, which hides the joint.
            mesh.Rod(head, 5, 0, (new(-0.130f, 1.670f, -0.006f), 0.012f, 0.010f), (new(-0.118f, 1.800f, -0.006f), 0.012f, 0.010f),
                (new(0, 1.862f, -0.006f), 0.014f, 0.010f),
                (new(0.118f, 1.800f, -0.006f), 0.012f, 0.010f), (new(0.130f, 1.670f, -0.006f), 0.012f, 0.010f));
        });

    // ---- around the shoulders, and carried
    public static readonly Garment Shawl = new("shawl", Slot.Cloak, (mesh, body) =>
    {
        // A short Top serves as the shawl. Its edge in colour 1 is 0.05 high on the trunk and 0.04
        // on the arms.
        Top(mesh, body, 1.22f, 0.040f, 0.17f, 0.036f, (y, column) => y < 1.27f ? 1 : new Dye(0, column % 2 == 0 ? 1 : 0.92f), (t, _) => t > 0.13f ? 1 : 0);
        Collar(mesh, body, 0.036f, 0.020f, 0.045f, new Dye(0, 0.9f));
    }),
    Towel = new("towel", Slot.Cloak, (mesh, body) =>
    {
        foreach (var x in (float[])[-1, 1])
            foreach (var back in (bool[])[false, true])
            {
                body.Patch(mesh, 0, 0.026f, back, (x * 0.052f, 1.19f), (x * 0.125f, 1.19f), (x * 0.115f, 1.45f), (x * 0.052f, 1.45f));
                // The stripe needs the extra 0.004 of lift to show on the towel.
                body.Patch(mesh, 1, 0.030f, back, (x * 0.052f, 1.22f), (x * 0.124f, 1.22f), (x * 0.123f, 1.26f), (x * 0.052f, 1.26f));
            }
        Collar(mesh, body, 0.030f, 0.040f, 0.055f, 0);
    }),
    ShoulderBag = new("shoulder bag", Slot.Backpack, (mesh, body) =>
    {
        // Front and back use the same corners, so the two halves of the strap match at the
        // shoulder and at the hip.
        foreach (var back in (bool[])[false, true])
            body.Patch(mesh, 1, 0.043f, back, (-0.105f, 1.40f), (-0.075f, 1.42f), (0.150f, 1.00f), (0.150f, 0.95f));
        mesh.Block(new(Bone.Hips), 0, new(0.215f, 0.90f, 0.01f), new(0.075f, 0.20f, 0.27f));
        // The flap is as thick as the bag but sits 0.007 further out, and the clasp further still,
        // so each shows in front of the one before.
        mesh.Block(new(Bone.Hips), new Dye(0, 0.85f), new(0.222f, 0.945f, 0.01f), new(0.075f, 0.115f, 0.28f));
        mesh.Block(new(Bone.Hips), 1, new(0.262f, 0.90f, 0.01f), new(0.010f, 0.030f, 0.040f));
    }),
    Camera = new("camera", Slot.Backpack, (mesh, body) =>
    {
        foreach (var x in (float[])[-1, 1])
            body.Patch(mesh, 1, 0.034f, false, (x * 0.030f, 1.20f), (x * 0.044f, 1.20f), (x * 0.078f, 1.45f), (x * 0.064f, 1.45f));
        // The camera's place is taken from the trunk's surface, so it fits the figure. The lens
        // starts 0.020 in front of this point, just inside the case, whose half depth is 0.0225.
        var at = body.OnTrunk(0, 1.17f, 0.065f).At;
        mesh.Block(new(Bone.Chest), 0, at, new(0.115f, 0.075f, 0.045f));
        mesh.Rod(new(Bone.Chest), 8, 1, (at + new Vector3(0, 0, 0.020f), 0.030f, 0.030f), (at + new Vector3(0, 0, 0.065f), 0.028f, 0.028f));
    }),
    // The bag is in the left hand, because the right one may hold a telephone.
    Handbag = new("handbag", Slot.Held,
        (mesh, _) => InHand(mesh, 0, (new(0, -0.115f, 0.055f), new(0.016f, 0.09f, 0.012f), 1), (new(0, -0.115f, -0.055f), new(0.016f, 0.09f, 0.012f), 1),
        (new(0, -0.245f, 0), new(0.085f, 0.175f, 0.235f), 0), (new(0, -0.185f, 0), new(0.092f, 0.060f, 0.240f), 1)));

    /// <summary>The lower part of a coat, which moves with the legs.</summary>
    private static void Tails(SkinMesh mesh, Figure body, float bottom, float ease, bool gap, Dye paint)
    {
        // The third height is halfway between 0.86 and the bottom: 0.68 for the coat, 0.79 for the
        // cardigan. The bottom has to be below 0.86, or the rings would no longer descend.
        float[] heights = [0.95f, 0.86f, (0.86f + bottom) / 2, bottom];
        // Above 0.90 the formula would turn negative, so it is held at 0.001. At the coat's lower
        // edge, 0.50, it gives 0.28.
        mesh.Swing = at => MathF.Max(0.001f, (0.90f - at.Y) * 0.7f);
        // The first ring follows the trunk, the others are skirt rings that widen with each step.
        // The paint's own shade is replaced, not multiplied, so a shaded Dye passed in loses its
        // shade.
        mesh.Tube([.. heights.Select((y, i) => i == 0 ? body.Ring(y, ease + 0.006f)
            : body.SkirtRing(y, 0.192f + ease * 0.5f + i * 0.012f, 0.130f + ease * 0.5f + i * 0.016f, 0.150f + ease * 0.5f + i * 0.014f))],
            (band, column) => paint with { Shade = (column % 2 == 0 ? 1 : 0.94f) * (band == 2 ? 0.96f : 1) }, hole: (_, column) =>
                gap && column is 2 or 3 && gap);
        mesh.Swing = null;
    }

    private static void Flower(SkinMesh mesh, Figure body, Dye paint, float lift, bool back, float x, float y, float size)
    {
        // Each corner is the one before turned by 90 degrees, which gives a slightly tilted
        // square. The heart is a smaller, darker diamond, 0.003 higher so that it shows.
        body.Patch(mesh, paint, lift, back, (x - size, y - size * 0.35f), (x + size * 0.35f, y - size),
            (x + size, y + size * 0.35f), (x - size * 0.35f, y + size));
        body.Patch(mesh, paint with { Shade = 0.72f }, lift + 0.003f, back, (x - size * 0.3f, y),
            (x, y - size * 0.3f), (x + size * 0.3f, y), (x, y + size * 0.3f));
    }

    /// <summary>
    /// The droop lowers only the outer edge: 1.690 for the sun hat, 1.708 for the straw hat. The
    /// next ring is 0.8 of the brim and has to stay wider than the crown's 0.122; the straw hat's
    /// is 0.142.
    /// </summary>
    private static void Brimmed(SkinMesh mesh, float brim, float droop)
    {
        mesh.Rod(head, 12, 0, (new(0, 1.716f - droop, 0), brim, brim * 1.04f), (new(0, 1.730f, 0), brim * 0.8f, brim * 0.84f),
            (new(0, 1.742f, 0), 0.122f, 0.132f), (new(0, 1.820f, 0), 0.112f, 0.122f),
            (new(0, 1.848f, 0), 0.060f, 0.066f));
        // The ribbon is a little wider than the crown at the same height, otherwise it would
        // vanish inside it.
        mesh.Rod(head, 12, 1, (new(0, 1.740f, 0), 0.129f, 0.139f), (new(0, 1.772f, 0), 0.124f, 0.134f));
    }
}
