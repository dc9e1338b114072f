namespace Ostrel.Zelkor.Content;

/// <summary>The big wheel on the pier. It turns, and the player can step into a cabin and ride along.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class BigWheel : IShare
{
    /// <summary>Radius of the wheel and height of its hub, in metres. They bring the lowest cabin down to one step above the pier.</summary>
    private const float Radius = 21, Hub = 23.42f;
    private const int Cabins = 20, Sides = 8;

    /// <summary>Near the pier, the wall of a cabin sinks by this many metres, so that people can step in and out.</summary>
    private const float Sunk = 0.5f;

    private static readonly uint white = Mesh.Rgb(0xFFF6E6), red = Mesh.Rgb(0xE2503A);
    private static readonly uint[] colours = [0xE2503A, 0xF2C14E, 0x2F9C95, 0xEE8572, 0x3E8FA8];

    private static readonly Shape legs = new(Legs(), Material.Plain), rimNear = new(Rim(fine: true), Material.Plain), rimFar =
        new(Rim(fine: false), Material.Plain), cabin = new(Cabin(), Material.Plain), tub = new(Tub(), Material.Plain), bulbs = new(Bulbs(), Material.Shining);

    public void AddTo(Scene scene)
    {
        foreach (var spot in TownGrowth.Town.Spawns.Where(spawn => spawn.Kind == "wheel"))
            scene.Add("Big wheel", o =>
            {
                o.At(spot.Place).Turned(0, spot.Yaw * Maths.ToDegrees, 0);
                o.Add(new MeshView { Shape = legs });
                o.Add(new SoundSource { Clip = Audio.Effect("wheel.turn"), Style = new() { Group = Mixer.City, Near = 16, Far = 110, Loops = true },
                    PlaysAtOnce = true });
                var rim = o.Add("Rim").At(0, Hub, 0);
                rim.Add("Bulbs").Add(new MeshView { Shape = bulbs, ThrowsShadow = false });
                var far = o.Add("Far").At(0, Hub, 0);
                o.Add(new Turning
                {
                    Rim = rim.Transform, Seen = o.Add(new DoubleRenderLod
                    {
                        cullingOffset = new(0, Hub, 0), cullingRadius = Radius + 4,
                        nearLod = rim.Add(new MeshView { Shape = rimNear }),
                        farLod = far.Add(new MeshView { Shape = rimFar }),
                    }),
                    Cabins = [.. Enumerable.Range(0, Cabins).Select(i =>
                    {
                        var one = o.Add("Cabin");
                        one.Add(new MeshView { Shape = cabin }).Paint(colours[i % colours.Length]);
                        one.Add(new Body { IsKinematic = true });
                        one.Add(new BoxCollider { Size = new(1.8f, 0.2f, 1.8f), Center = new(0, -2.3f, 0) });
                        // The roof is narrow. A player who jumps in and hits it with his head then falls onto the floor of the cabin.
                        one.Add(new BoxCollider { Size = new(0.9f, 0.2f, 0.9f), Center = new(0, 0.32f, 0) });
                        return one.Transform;
                    })],
                    Tubs = [.. Enumerable.Range(0, Cabins).Select(i =>
                    {
                        var one = o.Add("Tub");
                        one.Add(new MeshView { Shape = tub }).Paint(colours[i % colours.Length]);
                        one.Add(new Body { IsKinematic = true });
                        for (var side = 0; side < Sides; side++) one.Add(new ConvexCollider { Points = Wall(side) });
                        return one.Transform;
                    })],
                });
            });
    }

    private static Vector3 On(int i, float radius, float z) => new(MathF.Sin(i * MathF.Tau / Cabins) * radius, MathF.Cos(i * MathF.Tau / Cabins) * radius, z);

    /// <summary>A wall as high as a knee. A player can leave the cabin only by jumping.</summary>
    private static Vector3[] Wall(int side)
    {
        var points = new Vector3[8];
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((side + (i & 1)) * MathF.Tau / Sides);
            var (radius, high) = ((i & 2) == 0 ? 1 : 1.15f, (i & 4) == 0 ? -2.4f : -1.72f);
            points[i] = new(sin * radius, high, cos * radius);
        }
        return points;
    }

    /// <summary>The lamps of the wheel, which can be seen from far away.</summary>
    private static Mesh Bulbs()
    {
        var mesh = new Mesh();
        for (var i = 0; i < Cabins * 3; i++)
            foreach (var z in (float[])[-1.8f, 1.8f])
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / (Cabins * 3));
                var place = new Vector3(sin * Radius, cos * Radius, z);
                mesh.Box(place - new Vector3(0.2f), place + new Vector3(0.2f), Mesh.Rgb(i % 3 == 0 ? 0xFFC83Du : i % 3 == 1 ? 0xFFF0C8u : 0xFF8A5Au, 255));
            }
        return mesh;
    }

    private static Mesh Rim(bool fine)
    {
        var mesh = new Mesh();
        foreach (var z in (float[])[-1.5f, 1.5f])
            for (var i = 0; i < Cabins; i++)
            {
                mesh.Beam(On(i, Radius, z), On(i + 1, Radius, z), 0.45f, i % 2 == 0 ? red : white);
                if (fine) mesh.Beam(On(i, 0, z), On(i, Radius, z), 0.18f, white);
                if (fine) mesh.Beam(On(i, Radius * 0.6f, z), On(i + 1, Radius * 0.6f, z), 0.2f, white);
                if (fine && z < 0) mesh.Beam(On(i, Radius, z), On(i, Radius, -z), 0.16f, red);
            }
        mesh.Beam(new(0, 0, -2.2f), new(0, 0, 2.2f), 1.6f, red);
        return mesh;
    }

    private static Mesh Legs()
    {
        var mesh = new Mesh();
        foreach (var z in (float[])[-1, 1])
            foreach (var x in (float[])[-9, 9]) mesh.Beam(new(x, 0, z * 3.4f), new(0, Hub, z * 2), 0.8f, red);
        return mesh;
    }

    /// <summary>A cabin: a round floor under a parasol. The origin is the point that it hangs from.</summary>
    private static Mesh Cabin()
    {
        var mesh = new Mesh();
        uint paint = Mesh.Rgb(0xFFFFFF, 255), floor = Mesh.Rgb(0xC99A62);
        mesh.Loft([Mesh.Ring(new(0, -2.39f, 0), 0.89f, 0.89f, 10), Mesh.Ring(new(0, -2.18f, 0), 0.97f, 0.97f, 10)], (_, side) => side < 0 ? floor : paint);
        mesh.Loft([Mesh.Ring(new(0, -0.1f, 0), 1.3f, 1.3f, 10), Mesh.Ring(new(0, 0.35f, 0), 0.1f, 0.1f, 10)], (_, side) => side % 2 == 0 ? paint : white);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.PI / 2);
            mesh.Beam(new(sin * 0.92f, -2.2f, cos * 0.92f), new(sin * 1.05f, 0, cos * 1.05f), 0.07f, white);
        }
        return mesh;
    }

    private static Mesh Tub()
    {
        var mesh = new Mesh();
        var paint = Mesh.Rgb(0xFFFFFF, 255);
        Vector3[] foot = Mesh.Ring(new(0, -2.4f, 0), 0.9f, 0.9f, 10), brim = Mesh.Ring(new(0, -1.75f, 0), 1.15f, 1.15f, 10),
            edge = Mesh.Ring(new(0, -1.7f, 0), 1.05f, 1.05f, 10);
        for (var i = 0; i < foot.Length; i++)
        {
            var next = (i + 1) % foot.Length;
            mesh.Face([foot[i], foot[next], brim[next], brim[i]], new(0, -2, 0), paint);
            mesh.Face([brim[i], brim[next], edge[next], edge[i]], new(0, -3, 0), white);
            mesh.Face([edge[i], edge[next], foot[next], foot[i]], (foot[i] + foot[next]) * 2, white); // can also be seen from inside
        }
        return mesh;
    }

    /// <summary>Turns the wheel while somebody can see it, and keeps the cabins upright.</summary>
    private sealed class Turning : Behaviour
    {
        internal required Transform Rim;
        internal required Transform[] Cabins, Tubs;
        internal required CustomLod Seen;

        private float angle;

        protected override void OnEnable() => Turn();

        protected override void OnStep()
        {
            if (!Seen.NearActive) return;
            angle = Maths.Repeat(angle + Time.Delta * 3, 360);
            Turn();
        }

        private void Turn()
        {
            Rim.LocalEuler = new(0, 0, -angle);
            for (var i = 0; i < Cabins.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(angle * Maths.ToRadians + i * MathF.Tau / Cabins.Length);
                var place = new Vector3(sin * Radius, Hub + cos * Radius, 0);
                Cabins[i].LocalPosition = place;
                var above = place.Y - (Hub - Radius);
                Tubs[i].LocalPosition = place - new Vector3(0, Maths.Clamp(2 * Sunk - above, 0, Sunk), 0);
            }
        }
    }
}
