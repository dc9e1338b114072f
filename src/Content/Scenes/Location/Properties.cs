namespace Ostrel.Zelkor.Content;

/// <summary>The four buildings for sale. A board stands at the door until somebody moves in; then the lanterns are lit for him.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Properties : IShare
{
    private static readonly uint gold = Mesh.Rgb(0xF2C14E), dark = Mesh.Rgb(0x2B3040), coral = Mesh.Rgb(0xE2503A), cream = Mesh.Rgb(0xF6E7C8), green = Mesh.Rgb(0x4E8A4A), clay = Mesh.Rgb(0xB5643C);
    private static readonly Shape step = new(Step(), Material.Plain), board = new(Board(), Material.Plain), flames = new(Flames(), Material.Shining);

    public void AddTo(Scene scene) => scene.Add("Properties", o => o.Add(new PropertyHelper
    {
        propertyList = [.. Sheet.Read("Properties").Select(row => Add(o, row))],
    }));

    private static Property Add(SceneObject o, SheetRow row)
    {
        var door = Spot.Before(row["place"], 2.2f);
        var property = new Property
        {
            id = row["id"], propertyTitleKey = row["id"], descriptionKey = row["id"] + "/About", previewSprite = Icons.Find(row["icon"]),
            price = row.Whole("price"), income = row.Whole("pays"), period = row.Number("hours"),
        };
        o.Add(row["place"], house =>
        {
            door.Put(house).Add(property);
            house.Add(new MeshView { Shape = step, ThrowsShadow = false });
            property.entranceTransform = house.Add("Entrance").At(0, 0.05f, 0.3f).Transform;
            var (sale, home) = (house.Add("For sale"), house.Add("At home"));
            sale.Add(new MeshView { Shape = board });
            home.Add(new MeshView { Shape = flames, ThrowsShadow = false });
            home.Add("Light").At(0, 1.6f, 0).Add(new LightView { Range = 7, Flicker = 0.08f });
            house.Add(new Welcome { Entrance = property.entranceTransform, ForSale = sale, AtHome = home });
        });
        return property;
    }

    /// <summary>A mat, a lantern on each side, and flowers.</summary>
    private static Mesh Step()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.75f, 0, -0.85f), new(0.75f, 0.02f, 0.05f), coral);
        mesh.Box(new(-0.65f, 0.02f, -0.75f), new(0.65f, 0.025f, -0.05f), cream);
        var random = new Random(4);
        foreach (var side in (int[])[-1, 1])
        {
            mesh.Beam(new(side * 1.25f, 0, -0.5f), new(side * 1.25f, 1.5f, -0.5f), 0.08f, dark);
            mesh.Box(new(side * 1.25f - 0.15f, 1.5f, -0.65f), new(side * 1.25f + 0.15f, 1.55f, -0.35f), dark);
            mesh.Loft([Mesh.Ring(new(side * 1.25f, 1.85f, -0.5f), 0.22f, 0.22f, 4), Mesh.Ring(new(side * 1.25f, 2.02f, -0.5f), 0.02f, 0.02f, 4)], static (_, _) => dark);
            foreach (var x in (float[])[-0.14f, 0.14f])
                foreach (var z in (float[])[-0.14f, 0.14f]) mesh.Beam(new(side * 1.25f + x, 1.55f, z - 0.5f), new(side * 1.25f + x, 1.85f, z - 0.5f), 0.03f, dark);
            mesh.Loft([Mesh.Ring(new(side * 1.25f, 0, 0.1f), 0.22f, 0.22f, 9), Mesh.Ring(new(side * 1.25f, 0.42f, 0.1f), 0.3f, 0.3f, 9)], static (_, _) => clay);
            mesh.Blob(new(side * 1.25f, 0.58f, 0.1f), new(0.34f, 0.24f, 0.34f), 3, 7, green, green, random);
            for (var i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                var at = new Vector3(side * 1.25f + sin * 0.22f, 0.74f + i % 3 * 0.05f, 0.1f + cos * 0.22f);
                mesh.Box(at - new Vector3(0.045f), at + new Vector3(0.045f), i % 2 == 0 ? gold : coral);
            }
        }
        return mesh;
    }

    /// <summary>On a post by the way: a house and a coin, which everybody can read.</summary>
    private static Mesh Board()
    {
        var mesh = new Mesh();
        mesh.Beam(new(2.1f, 0, 0.3f), new(2.1f, 2.1f, 0.3f), 0.1f, dark);
        mesh.Beam(new(2.1f, 2.05f, 0.3f), new(3.05f, 2.05f, 0.3f), 0.08f, dark);
        mesh.Box(new(2.2f, 1.2f, 0.27f), new(3, 1.95f, 0.33f), cream);
        foreach (var side in (int[])[-1, 1])
        {
            var z = 0.3f + side * 0.035f;
            var inside = new Vector3(2.6f, 1.5f, 0.3f);
            mesh.Face([new(2.32f, 1.3f, z), new(2.64f, 1.3f, z), new(2.64f, 1.58f, z), new(2.32f, 1.58f, z)], inside, coral);
            mesh.Face([new(2.26f, 1.58f, z), new(2.7f, 1.58f, z), new(2.48f, 1.82f, z)], inside, dark);
            mesh.Face([.. Enumerable.Range(0, 10).Select(i => new Vector3(2.82f + MathF.Sin(i * MathF.Tau / 10) * 0.11f, 1.45f + MathF.Cos(i * MathF.Tau / 10) * 0.11f, z))], inside, gold);
        }
        return mesh;
    }

    private static Mesh Flames()
    {
        var mesh = new Mesh();
        foreach (var side in (int[])[-1, 1]) mesh.Box(new(side * 1.25f - 0.11f, 1.57f, -0.61f), new(side * 1.25f + 0.11f, 1.83f, -0.39f), Mesh.Rgb(0xFFD98A));
        return mesh;
    }

    private sealed class Welcome : Behaviour
    {
        internal required Transform Entrance;
        internal required SceneObject ForSale, AtHome;

        private IPropertyManager? properties;
        private float next;

        protected override void OnFrame()
        {
            if (Time.Now < next) return;
            next = Time.Now + 1;
            properties ??= World.Scenes.Find<IPropertyManager>();
            AtHome.IsActive = properties?.PropertyEntrancesCoords.Contains(Entrance.Position) == true;
            ForSale.IsActive = !AtHome.IsActive;
        }
    }
}
