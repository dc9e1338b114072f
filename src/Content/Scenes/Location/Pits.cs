/*
 * Places a pool with a rim of stones, a harmful zone, a light and fumes for each "pit" of the town
 * plan. The name of the pit chooses the look and is also the name of the zone. Surface and Rim
 * build the meshes from seeded random numbers, so a pit looks the same in each run, and Fumes
 * starts the particles when its object is enabled.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Pits with molten slag or acid, behind a low wall of stones.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Pits : IShare
{
    private const float RimHeight = 0.26f, Level = 0.13f;

    private static readonly uint[] slag = [0xFF8A1E, 0xF2641A, 0xD8420F, 0x5E2418, 0x8A2E12], acid = [0x9BE23A, 0x86CC2A, 0xB4F04A, 0x6EB41E];

    public void AddTo(Scene scene)
    {
        foreach (var pit in TownGrowth.Town.Plan.All("pit"))
        {
            // A name other than Lava gets the colours, light and particles of acid.
            var (radius, isLava) = (pit.Number("radius"), pit.Name == VoidZoneType.Lava);
            // The extra 0.5 leaves room for the rim, whose outer side lies at radius + 0.44.
            var place = TownGrowth.Ground.FreeNear(pit.At.X, -pit.At.Y, radius + 0.5f) ?? throw pit.Wrong("finds no room near its place");
            scene.Add($"Pit of {pit.Name}", o =>
            {
                o.Layer = GameLayers.City;
                o.At(place).Add(new MeshView { Shape = Surface(radius, isLava ? slag : acid) });
                // Rim does more than return a shape: it also adds the colliders of the stones to
                // the pit itself.
                o.Add("Rim").Add(new MeshView { Shape = Rim(o, radius) });
                // The zone is a square that just fits the round pool. A radius of 2 gives sides of
                // 2.84, with the corners about 2.01 from the middle, so it does not reach past the
                // stones.
                o.Add(new VoidZoneBox { voidZoneName = pit.Name, size = new(radius * 1.42f, 0.9f, radius * 1.42f), center = new(0, Level, 0) });
                o.Add("Fumes", fumes =>
                {
                    fumes.Layer = GameLayers.Effects;
                    fumes.At(0, Level, 0).Add(new StandsStill { IsDetail = true });
                    fumes.Add("Light").At(0, 1.6f, 0).Add(new LightView { Colour = isLava ? new(1, 0.45f, 0.12f) : new(0.5f, 1, 0.15f),
                        Range = radius * 4, Brightness = isLava ? 2.4f : 0.9f, Flicker = 0.15f });
                    var area = new Vector3(radius * 1.2f, 0, radius * 1.2f);
                    fumes.Add(new Fumes
                    {
                        Particles = isLava
                            ? [Rising(Recipes.Burning(34, 0.8f, area)), Rising(Recipes.Smoking(4, 1.1f, 2.4f, 0x453C42, 0x8C848A, area))]
                            : [Rising(Effects.Bubbling(20, 0.34f, 0xB4F04A, area)), Rising(Recipes.Smoking(3, 0.9f, 1.8f, 0x9BE23A, 0x7EAA3A, area, 0.4f))],
                    });

                    ParticleView Rising(ParticleView particles) => fumes.Add("Particles").Add(particles);
                });
            });
        }
    }

    /// <summary>
    /// Builds a disc of 5 rings with 14 points each and joins neighbouring rings with triangles,
    /// each in a random colour of the palette.
    /// </summary>
    private static Shape Surface(float radius, uint[] colours)
    {
        const int sides = 14, rings = 5;
        // The seed is the radius in hundredths, so pits of equal radius share the same bumps.
        // Heights are drawn before colours, and another order of draws would change the look.
        var (mesh, random) = (new Mesh(), new Random((int)(radius * 100)));
        var points = new Vector3[rings + 1, sides];
        for (var ring = 0; ring <= rings; ring++)
            for (var side = 0; side < sides; side++)
            {
                // Each ring is turned half a side further than the one inside it, which staggers
                // the triangles.
                var (sin, cos) = MathF.SinCos((side + ring * 0.5f) * MathF.Tau / sides);
                points[ring, side] = new Vector3(sin, 0, cos) * radius * ring / rings + new Vector3(0, Level + random.NextSingle() * 0.05f, 0);
            }
        for (var ring = 0; ring < rings; ring++)
            for (var side = 0; side < sides; side++)
            {
                // The remainder closes the ring: after side 13 comes side 0.
                var next = (side + 1) % sides;
                // On ring 0 the points all lie on the middle axis, so this triangle would have no
                // width seen from above. Only the other one is needed there.
                if (ring > 0) mesh.Face([points[ring, side], points[ring + 1, side], points[ring, next]], -Vector3.UnitY, Colour());
                mesh.Face([points[ring, next], points[ring + 1, side], points[ring + 1, next]], -Vector3.UnitY, Colour());
            }
        return new Shape(mesh, Material.Shining);

        uint Colour() => Mesh.Rgb(colours[random.Next(colours.Length)]);
    }

    private static Shape Rim(SceneObject o, float radius)
    {
        const int stones = 12;
        var (mesh, random) = (new Mesh(), new Random(5));
        for (var i = 0; i < stones; i++)
        {
            var turn = i * MathF.Tau / stones;
            var (sin, cos) = MathF.SinCos(turn);
            // The stones stand just outside the pool and overlap a little, so the wall has no
            // gaps. With radius 2 they are 1.18 wide and about 1.14 apart. Unlike X and Z, half.Y
            // is the full height, from 0.26 to 0.34.
            var (middle, half) = (new Vector3(sin, 0, cos) * (radius + 0.18f),
                new Vector3(radius * 0.265f + 0.06f, RimHeight + random.NextSingle() * 0.08f, 0.26f));
            var grey = Mesh.Rgb(random.Next(2) == 0 ? 0x8E867Eu : 0x7A726Cu);
            // Gives the four corners of a stone at height y, along the rim and outwards from the
            // pit. A share below 1 narrows the stone towards the top.
            Vector3[] Corners(float y, float share) =>
                [.. new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) }.Select(corner => middle + new Vector3(cos, 0, -sin) * corner.Item1 * half.X * share
                    + new Vector3(sin, 0, cos) * corner.Item2 * half.Z * share + new Vector3(0, y, 0))];
            mesh.Loft([Corners(0, 1), Corners(half.Y, 0.86f)], (_, _) => grey);
            // The collider is turned like the stone in the mesh, but keeps the plain RimHeight
            // without the random part.
            o.Add("Stone").At(middle.X, 0, middle.Z).Turned(0, turn * Maths.ToDegrees, 0)
                .Add(new BoxCollider { Size = new(half.X * 2, RimHeight, half.Z * 2), Center = new(0, RimHeight / 2, 0) });
        }
        return new Shape(mesh, Material.Plain);
    }

    /// <summary>Shows fumes above a pit while somebody is near.</summary>
    private sealed class Fumes : Behaviour
    {
        internal required ParticleView[] Particles;

        /// <summary>
        /// Starts the particles anew each time the object is enabled.
        /// </summary>
        protected override void OnEnable()
        {
            foreach (var one in Particles) one.Play();
        }
    }
}
