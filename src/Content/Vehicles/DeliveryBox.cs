/*
 * Makes the template of the delivery crate from three meshes: one crate and two parachutes that
 * differ in colour. The meshes are built once and shared by the crates made from the template.
 * VehicleDeliveryBox receives the crate and the four parachutes as objects, and no positions are
 * set for them here.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The crate in which ordered vehicles are delivered, on four parachutes. It is stretched to their size.</summary>
internal static class DeliveryBox
{
    private const float CanopyHeight = 2.6f, CanopyRadius = 1.25f;

    /// <summary>
    /// These fields stand above Template because static fields are set in the order of the text,
    /// and its builder uses them.
    /// </summary>
    private static readonly Shape crate = new(Crate(), Material.Plain), bright = new(Canopy(0xF2683C), Material.Plain),
        pale = new(Canopy(0x2F9C95), Material.Plain);

    public static readonly Template Template = new("Delivery box", o =>
    {
        o.Layer = GameLayers.Effects;
        var box = o.Add("Crate");
        box.Add(new MeshView { Shape = crate });
        o.Add(new VehicleDeliveryBox
        {
            boxObject = box,
            parachuteObjects = [.. Enumerable.Range(0, 4)
                .Select(i => o.Add("Parachute", canopy => canopy.Add(new MeshView { Shape = i % 2 == 0 ? bright : pale })))],
        });
    });

    /// <summary>A crate of size 1, with its middle at the origin.</summary>
    private static Mesh Crate()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.49f), new(0.49f), Mesh.Rgb(0x9E8A5E));
        foreach (var (x, z) in ((float, float)[])[(-0.47f, -0.47f), (0.47f, -0.47f), (-0.47f, 0.47f), (0.47f, 0.47f)])
            mesh.Box(new(x - 0.03f, -0.5f, z - 0.03f), new(x + 0.03f, 0.5f, z + 0.03f), Mesh.Rgb(0x5F4B2E));
        // The planks reach 0.497, between the walls at 0.49 and the posts at 0.50, so no two
        // upright faces share a plane and flicker.
        foreach (var y in (float[])[-0.47f, 0, 0.47f]) mesh.Box(new(-0.497f, y - 0.04f, -0.497f), new(0.497f, y + 0.04f, 0.497f), Mesh.Rgb(0x6E5836));
        return mesh;
    }

    private static Mesh Canopy(uint colour)
    {
        // The number of sides must be even, or two panels of the same colour would meet where the
        // ring closes.
        const int sides = 10;
        var mesh = new Mesh();
        mesh.Loft([.. new[] { (0f, 1f), (0.35f, 0.94f), (0.65f, 0.7f), (0.8f, 0.35f), (0.84f, 0.04f) }
            .Select(static band => Mesh.Ring(new(0, CanopyHeight + band.Item1, 0), CanopyRadius * band.Item2, CanopyRadius * band.Item2, sides))],
            (_, side) => Mesh.Rgb(side % 2 == 0 ? colour : 0xFBF3E4));
        foreach (var rim in Mesh.Ring(new(0, CanopyHeight, 0), CanopyRadius, CanopyRadius, 5)) mesh.Beam(default, rim, 0.02f, Mesh.Rgb(0x2A2B31));
        return mesh;
    }
}
