/*
 * Builds the houses for sale from the rows of the sheet "Properties" and hands the list to
 * PropertyHelper. For each row Add creates the property with its entrance, rose arch, sale board
 * and lantern light. Welcome then asks the property manager once a second whether the entrance is
 * among the bought ones, and shows either the board or the light. The entrance position is the
 * link between the two, so it must stay the same on both sides.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The four buildings for sale. A board stands at the door until the player has bought the house. Then its lanterns are lit.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Properties : IShare
{
    /// <summary>
    /// These colours have to stay above the shapes, because static fields are initialised in the
    /// order of the text and the mesh methods read them.
    /// </summary>
    private static readonly uint gold = Mesh.Rgb(0xF2C14E), dark = Mesh.Rgb(0x2B3040), coral = Mesh.Rgb(0xE2503A),
        cream = Mesh.Rgb(0xF6E7C8), green = Mesh.Rgb(0x4E8A4A), stone = Mesh.Rgb(0xA9A39A);
    private static readonly Shape step = new(Step(), Material.Fading), board = new(Board(), Material.Fading), flames = new(Flames(), Material.Shining);

    /// <summary>
    /// Add is called while the list is being filled, so each row builds its objects once and the
    /// list keeps the order of the sheet.
    /// </summary>
    public void AddTo(Scene scene) => scene.Add("Properties", o => o.Add(new PropertyHelper
    {
        propertyList = [.. Sheet.Read("Properties").Select(row => Add(scene, o, row))],
    }));

    private static Property Add(Scene scene, SceneObject o, SheetRow row)
    {
        var door = Spot.Before(row["place"], 2.2f);
        // The id also serves as the key of the title, and with "/About" behind it as the key of
        // the description.
        var property = new Property
        {
            id = row["id"], propertyTitleKey = row["id"], descriptionKey = row["id"] + "/About", previewSprite = Icons.Find(row["icon"]),
            price = row.Whole("price"), income = row.Whole("pays"), period = row.Number("hours"),
        };
        o.Add(row["place"], house =>
        {
            door.Put(house).Add(property);
            // The posts of the arch have bodies of their own. Otherwise the camera could stand behind the roses.
            foreach (var side in (int[])[-1, 1]) house.Add(new BoxCollider { Size = new(0.3f, 2, 0.7f), Center = new(side * 1.25f, 1, -0.5f) });
            // Welcome looks for exactly this position among the bought entrances, so moving it
            // later would make the house count as unsold.
            property.entranceTransform = house.Add("Entrance").At(0, 0.05f, 0.3f).Transform;
            var home = house.Add("At home");
            // The arch is an object of its own, so that it can be hidden when it is right before the camera.
            scene.Add("Roses", arch =>
            {
                // Arch and board belong to the scene and not to the house, so each needs door.Put
                // of its own to stand at the same door.
                arch.Layer = GameLayers.Ornaments;
                door.Put(arch).Add(new MeshView { Shape = step, ThrowsShadow = false });
                // This box encloses the whole arch but is only a trigger. The boxes of the posts
                // on the house are what stops a body.
                arch.Add(new BoxCollider { Size = new(3, 2.8f, 1), Center = new(0, 1.4f, -0.4f), IsTrigger = true });
            });
            var sale = scene.Add("For sale", sign =>
            {
                sign.Layer = GameLayers.Ornaments;
                door.Put(sign).Add(new MeshView { Shape = board });
                // The box is centred at 2.55 because the mesh of the board is itself drawn that
                // far beside the door.
                sign.Add(new BoxCollider { Size = new(1.2f, 2.2f, 0.3f), Center = new(2.55f, 1.1f, 0.3f), IsTrigger = true });
            });
            home.Add(new MeshView { Shape = flames, ThrowsShadow = false });
            home.Add("Light").At(0, 1.6f, 0).Add(new LightView { Range = 7, Flicker = 0.08f });
            // Welcome sits on the house, which it does not switch, and not on one of the two
            // objects that it turns on and off.
            house.Add(new Welcome { Entrance = property.entranceTransform, ForSale = sale, AtHome = home });
        });
        return property;
    }

    /// <summary>An arch of roses over the entrance, with a lantern on each side.</summary>
    private static Mesh Step()
    {
        const int Pieces = 12;
        var mesh = new Mesh();
        var random = new Random(4);
        foreach (var z in (float[])[-0.75f, -0.25f])
        {
            foreach (var side in (int[])[-1, 1]) mesh.Beam(new(side * 1.25f, 0, z), new(side * 1.25f, 1.75f, z), 0.09f, cream);
            for (var i = 0; i < Pieces; i++) mesh.Beam(On(i, z), On(i + 1, z), 0.09f, cream);
        }
        // Thirteen cross bars, one more than the pieces, so that both ends of the arch get one.
        for (var i = 0; i <= Pieces; i++)
        {
            mesh.Beam(On(i, -0.75f), On(i, -0.25f), 0.05f, cream);
            mesh.Blob(On(i, -0.5f), new(0.2f, 0.16f, 0.34f), 3, 6, green, green, random);
            for (var rose = 0; rose < 3; rose++)
            {
                // The factor 1.02 and the lift of 0.1 push the roses out of the leaves. Of the
                // three in a row just one is gold, and its place shifts from row to row: first for
                // i = 0, last for i = 1, middle for i = 2.
                var at = On(i, -0.5f) * 1.02f + new Vector3(0, 0.1f, (rose - 1) * 0.24f);
                mesh.Box(at - new Vector3(0.05f), at + new Vector3(0.05f), (i + rose) % 3 == 0 ? gold : coral);
            }
        }
        foreach (var side in (int[])[-1, 1])
        {
            for (var i = 0; i < 4; i++) mesh.Blob(new(side * 1.25f, 0.2f + i * 0.42f, -0.5f), new(0.17f, 0.24f, 0.32f), 3, 6, green, green, random);
            // Flames repeats this position in numbers of its own, so a lantern that is moved here
            // has to be moved there too.
            var lamp = new Vector3(side * 1.05f, 1.5f, -0.16f);
            mesh.Beam(new(side * 1.25f, 1.72f, -0.2f), lamp + new Vector3(0, 0.22f, 0), 0.035f, dark);
            mesh.Box(lamp - new Vector3(0.11f, 0.02f, 0.11f), lamp + new Vector3(0.11f, 0, 0.11f), dark);
            mesh.Loft([Mesh.Ring(lamp + new Vector3(0, 0.2f, 0), 0.16f, 0.16f, 4), Mesh.Ring(lamp + new Vector3(0, 0.3f, 0), 0.02f, 0.02f, 4)],
                static (_, _) => dark);
            foreach (var x in (float[])[-0.09f, 0.09f])
                foreach (var z in (float[])[-0.09f, 0.09f]) mesh.Beam(lamp + new Vector3(x, 0, z), lamp + new Vector3(x, 0.2f, z), 0.02f, dark);
        }
        // Three flat stones lead through the arch at depths 0.5, -0.25 and -1, stepping between
        // -0.08 and 0.08 to the side.
        for (var i = 0; i < 3; i++) mesh.Loft([Mesh.Ring(new(i % 2 * 0.16f - 0.08f, 0, 0.5f - i * 0.75f), 0.42f, 0.28f, 7),
            Mesh.Ring(new(i % 2 * 0.16f - 0.08f, 0.03f, 0.5f - i * 0.75f), 0.38f, 0.25f, 7)], static (_, _) => stone);
        return mesh;

        // Half an ellipse from post to post: i = 0 gives (-1.25, 1.75), i = 6 the top at (0, 2.6)
        // and i = 12 gives (1.25, 1.75).
        static Vector3 On(int i, float z) => new(-MathF.Cos(i * MathF.PI / Pieces) * 1.25f, 1.75f + MathF.Sin(i * MathF.PI / Pieces) * 0.85f, z);
    }

    /// <summary>The board of a house for sale. It shows a house and a coin.</summary>
    private static Mesh Board()
    {
        var mesh = new Mesh();
        mesh.Beam(new(2.1f, 0, 0.3f), new(2.1f, 2.1f, 0.3f), 0.1f, dark);
        mesh.Beam(new(2.1f, 2.05f, 0.3f), new(3.05f, 2.05f, 0.3f), 0.08f, dark);
        mesh.Box(new(2.2f, 1.2f, 0.27f), new(3, 1.95f, 0.33f), cream);
        foreach (var side in (int[])[-1, 1])
        {
            // The pictures lie 0.005 before the two surfaces of the board, at 0.265 and 0.335. In
            // the same plane as the board they would flicker.
            var z = 0.3f + side * 0.035f;
            var inside = new Vector3(2.6f, 1.5f, 0.3f);
            mesh.Face([new(2.32f, 1.3f, z), new(2.64f, 1.3f, z), new(2.64f, 1.58f, z), new(2.32f, 1.58f, z)], inside, coral);
            mesh.Face([new(2.26f, 1.58f, z), new(2.7f, 1.58f, z), new(2.48f, 1.82f, z)], inside, dark);
            // The coin is a flat face with ten corners on a circle of radius 0.11.
            mesh.Face([.. Enumerable.Range(0, 10)
                .Select(i => new Vector3(2.82f + MathF.Sin(i * MathF.Tau / 10) * 0.11f, 1.45f + MathF.Cos(i * MathF.Tau / 10) * 0.11f, z))], inside, gold);
        }
        return mesh;
    }

    private static Mesh Flames()
    {
        var mesh = new Mesh();
        // Each flame is centred on its lantern and stays within the four bars, which stand 0.09
        // from the middle and end at 1.7.
        foreach (var side in (int[])[-1, 1]) mesh.Box(new(side * 1.05f - 0.07f, 1.51f, -0.23f), new(side * 1.05f + 0.07f, 1.68f, -0.09f), Mesh.Rgb(0xFFD98A));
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
            // The check runs once a second, so a purchase can take up to that long to show.
            if (Time.Now < next) return;
            next = Time.Now + 1;
            // While no manager is found, the search is repeated at each check.
            properties ??= World.Scenes.Find<IPropertyManager>();
            // Without a manager the comparison with true gives false, so the house is shown as for
            // sale.
            AtHome.IsActive = properties?.PropertyEntrancesCoords.Contains(Entrance.Position) == true;
            ForSale.IsActive = !AtHome.IsActive;
        }
    }
}
