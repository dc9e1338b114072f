namespace Ostrel.Zelkor.Content;

/// <summary>The jets of the fountains. Each is an object of its own, so that it can be hidden when it is right before the camera.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Fountains : IShare
{
    private const int Jets = 12;

    private static readonly Shape jet = new(Jet(), Material.Fading);

    public void AddTo(Scene scene)
    {
        foreach (var fountain in TownGrowth.Town.Fountains)
            for (var i = 0; i < Jets; i++)
                scene.Add("Jet", o =>
                {
                    o.Layer = GameLayers.Ornaments;
                    o.At(fountain).Turned(0, i * 360f / Jets, 0).Add(new MeshView { Shape = jet });
                    o.Add(new BoxCollider { Size = new(1.2f, 3, 3.8f), Center = new(0, 2, 4.4f), IsTrigger = true });
                });
    }

    /// <summary>The water that falls from the upper bowl into the basin.</summary>
    private static Mesh Jet()
    {
        const int pieces = 6;
        var mesh = new Mesh();
        uint water = Mesh.Rgb(0xD8F2F4), foam = Mesh.Rgb(0xFFFFFF);
        for (var i = 0; i < pieces; i++) mesh.Beam(At(i), At(i + 1), 0.16f - 0.012f * i, i == pieces - 1 ? foam : water);
        var end = At(pieces);
        mesh.Face([.. Mesh.Ring(end with { Y = 0.54f }, 0.5f, 0.5f, 7)], end - new Vector3(0, 9, 0), foam);
        return mesh;

        static Vector3 At(int i) => (float)i / pieces is var along ? new(0, 3.2f + 2.2f * along - 4.9f * along * along, 2.6f + along * 3.6f) : default;
    }
}
