namespace Ostrel.Zelkor.Content;

/// <summary>
/// The hall of Casino Tramonto, high above the sea, where nobody looks in. Whoever steps up to a game plays it, and behind
/// the curtain lies the street.
/// </summary>
[Share(SceneNames.CasinoHall)]
file sealed class CasinoHall : IShare
{
    private const float HalfWidth = 13, HalfDepth = 9, Height = 5.4f;

    private static readonly Vector3 place = new(-1500, 420, 0);
    private static readonly uint gold = Mesh.Rgb(0xF2C14E), red = Mesh.Rgb(0xB3202A), dark = Mesh.Rgb(0x6E1A26), cream = Mesh.Rgb(0xF6E3BE), teal = Mesh.Rgb(0x1F6A70), wood = Mesh.Rgb(0x7A4630);
    private static readonly Shape room = new(Room(), Material.Plain), lamps = new(Lamps(), Material.Shining);
    private static readonly Shape slots = new(Slots(), Material.Plain), screens = new(Screens(), Material.Shining);
    private static readonly Shape table = new(Table(2.1f, 1.3f), Material.Plain), round = new(Table(1.5f, 1.5f), Material.Plain), wheel = new(Wheel(), Material.Shining), mark = new(Mark(), Material.Shining);

    public void AddTo(Scene scene)
    {
        scene.Add("Casino hall", o =>
        {
            o.Layer = GameLayers.City;
            o.At(place).Add(new MeshView { Shape = room, ThrowsShadow = false });
            o.Add("Lamps").Add(new MeshView { Shape = lamps, ThrowsShadow = false });
            foreach (var x in (float[])[-8, 0, 8]) o.Add("Light").At(x, 4, 0).Add(new LightView { Colour = new(1, 0.8f, 0.55f), Range = 14, Brightness = 1.2f });
            Wall(new(0, -0.5f, 0), new(HalfWidth * 2, 1, HalfDepth * 2));
            Wall(new(0, Height + 0.5f, 0), new(HalfWidth * 2, 1, HalfDepth * 2));
            foreach (var side in (int[])[-1, 1])
            {
                Wall(new(side * (HalfWidth + 0.5f), Height / 2, 0), new(1, Height, HalfDepth * 2));
                Wall(new(0, Height / 2, side * (HalfDepth + 0.5f)), new(HalfWidth * 2, Height, 1));
            }
            Game("Slot machines", slots, new(-HalfWidth + 1, 0, 0), 90, new(1.6f, 2, 8), GambleType.SlotMachine, 1.5f).Add("Screens").Add(new MeshView { Shape = screens });
            Game("Black jack", table, new(3.4f, 0, -4.6f), 0, new(4.2f, 1, 2.6f), GambleType.BlackJack, 2.3f);
            Game("Video poker", round, new(8.6f, 0, 1.2f), -90, new(3, 1, 3), GambleType.Poker, 2.4f);
            Game("Wheel of fortune", wheel, new(-4.4f, 2.6f, -HalfDepth + 0.3f), 0, default, GambleType.WheelOfFortune, 1.6f, -2.6f);
            o.Add("Way out", door =>
            {
                door.Layer = GameLayers.Zones;
                door.At(0, 0, HalfDepth - 0.4f).Add(new BoxCollider { Size = new(3, 2.4f, 0.8f), Center = new(0, 1.2f, 0), IsTrigger = true });
                door.Add(new CasinoDoor { Mode = GameModeType.GlobalGame });
            });
            o.Add(new Doorman { Place = place + new Vector3(0, 0.1f, HalfDepth - 3.5f) });

            void Wall(Vector3 middle, Vector3 size) => o.Add(new BoxCollider { Center = middle, Size = size });

            SceneObject Game(string name, Shape shape, Vector3 at, float turned, Vector3 size, GambleType type, float ahead, float floor = 0)
            {
                var game = o.Add(name).At(at.X, at.Y, at.Z).Turned(0, turned, 0);
                game.Layer = GameLayers.City;
                game.Add(new MeshView { Shape = shape, ThrowsShadow = false });
                if (size != default) game.Add(new BoxCollider { Size = turned == 0 ? size : size with { X = size.Z, Z = size.X }, Center = new(0, size.Y / 2, 0) });
                game.Add("Place", spot =>
                {
                    spot.Layer = GameLayers.Zones;
                    spot.At(0, floor, ahead).Add(new MeshView { Shape = mark, ThrowsShadow = false });
                    spot.Add(new BoxCollider { Size = new(1.3f, 2, 1.3f), Center = new(0, 1, 0), IsTrigger = true });
                    spot.Add(new GamePlace { Type = type });
                });
                return game;
            }
        });
    }

    private static Mesh Room()
    {
        var mesh = new Mesh();
        mesh.Box(new(-HalfWidth, -0.2f, -HalfDepth), new(HalfWidth, 0, HalfDepth), dark);
        for (var i = 0; i < 12; i++)
            for (var j = i % 2; j < 8; j += 2)
                mesh.Box(new(-12 + i * 2, 0, -8 + j * 2), new(-10 + i * 2, 0.01f, -6 + j * 2), red);
        mesh.Box(new(-HalfWidth, Height, -HalfDepth), new(HalfWidth, Height + 0.2f, HalfDepth), cream);
        foreach (var side in (int[])[-1, 1])
        {
            Panel(new(side * HalfWidth, 0, -HalfDepth), new(side * (HalfWidth + 0.2f), Height, HalfDepth));
            Panel(new(-HalfWidth, 0, side * HalfDepth), new(HalfWidth, Height, side * (HalfDepth + 0.2f)));
            for (var i = 0; i < 5; i++)
            {
                var x = -12 + i * 6;
                mesh.Box(new(x - 0.3f, 0, side * (HalfDepth - 0.15f) - 0.15f), new(x + 0.3f, Height, side * (HalfDepth - 0.15f) + 0.15f), gold);
            }
        }
        // The curtain to the street.
        for (var i = 0; i < 12; i++) mesh.Box(new(-1.8f + i * 0.3f, 0, HalfDepth - 0.3f - i % 2 * 0.12f), new(-1.5f + i * 0.3f, 3.2f, HalfDepth - 0.1f), i % 2 == 0 ? red : dark);
        mesh.Box(new(-2.1f, 3.2f, HalfDepth - 0.5f), new(2.1f, 3.6f, HalfDepth), gold);
        return mesh;

        void Panel(Vector3 one, Vector3 other)
        {
            var (low, high) = (Vector3.Min(one, other), Vector3.Max(one, other));
            mesh.Box(low, high with { Y = 1.2f }, wood);
            mesh.Box(low with { Y = 1.2f }, high, teal);
        }
    }

    private static Mesh Lamps()
    {
        var mesh = new Mesh();
        for (var x = -8; x <= 8; x += 8)
        {
            for (var i = 0; i < 10; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
                var at = new Vector3(x + sin * 1.3f, Height - 0.9f, cos * 1.3f);
                mesh.Box(at - new Vector3(0.1f), at + new Vector3(0.1f), Mesh.Rgb(0xFFE9A8));
            }
            mesh.Loft([Mesh.Ring(new(x, Height - 0.25f, 0), 1.4f, 1.4f, 14), Mesh.Ring(new(x, Height - 0.05f, 0), 1.7f, 1.7f, 14)], static (_, _) => Mesh.Rgb(0xFFD27A));
        }
        return mesh;
    }

    /// <summary>Five in a row, looking along Z.</summary>
    private static Mesh Slots()
    {
        var mesh = new Mesh();
        for (var i = -2; i <= 2; i++)
        {
            var x = i * 1.5f;
            mesh.Box(new(x - 0.55f, 0, -0.5f), new(x + 0.55f, 1, 0.45f), i % 2 == 0 ? red : teal);
            mesh.Box(new(x - 0.5f, 1, -0.5f), new(x + 0.5f, 2.1f, 0.15f), gold);
            mesh.Beam(new(x + 0.66f, 1, 0), new(x + 0.66f, 1.7f, 0.1f), 0.07f, cream);
            mesh.Box(new(x + 0.57f, 1.66f, 0), new(x + 0.75f, 1.84f, 0.18f), red);
        }
        return mesh;
    }

    private static Mesh Screens()
    {
        var mesh = new Mesh();
        uint[] signs = [0xE58A00, 0xD8432B, 0x2F9BD3, 0xF0B400];
        for (var i = -2; i <= 2; i++)
            for (var reel = -1; reel <= 1; reel++)
            {
                var middle = new Vector3(i * 1.5f + reel * 0.3f, 1.55f, 0.16f);
                mesh.Box(middle - new Vector3(0.13f, 0.28f, 0.02f), middle + new Vector3(0.13f, 0.28f, 0.01f), Mesh.Rgb(0xFFF6E6));
                mesh.Box(middle - new Vector3(0.07f, 0.07f, 0), middle + new Vector3(0.07f, 0.07f, 0.03f), Mesh.Rgb(signs[(i + 2 + (reel + 1) * 3) % 4]));
            }
        return mesh;
    }

    private static Mesh Table(float x, float z)
    {
        var mesh = new Mesh();
        mesh.Loft([Mesh.Ring(new(0, 0, 0), 0.5f, 0.5f, 10), Mesh.Ring(new(0, 0.8f, 0), 0.35f, 0.35f, 10)], static (_, _) => wood);
        mesh.Loft([Mesh.Ring(new(0, 0.8f, 0), x, z, 18), Mesh.Ring(new(0, 0.95f, 0), x, z, 18)], static (_, _) => wood);
        mesh.Loft([Mesh.Ring(new(0, 0.95f, 0), x - 0.15f, z - 0.15f, 18), Mesh.Ring(new(0, 0.965f, 0), x - 0.15f, z - 0.15f, 18)], static (_, _) => teal);
        for (var i = 0; i < 5; i++) mesh.Box(new(-0.75f + i * 0.32f, 0.965f, 0.3f), new(-0.5f + i * 0.32f, 0.975f, 0.65f), cream);
        for (var i = 0; i < 4; i++) mesh.Loft([Mesh.Ring(new(-0.4f + i * 0.28f, 0.965f, -0.3f), 0.09f, 0.09f, 8), Mesh.Ring(new(-0.4f + i * 0.28f, 1 + i * 0.04f, -0.3f), 0.09f, 0.09f, 8)], (_, _) => i % 2 == 0 ? red : gold);
        return mesh;
    }

    /// <summary>It hangs on the wall behind it and looks along Z.</summary>
    private static Mesh Wheel()
    {
        const int Fields = 20;
        var mesh = new Mesh();
        for (var i = 0; i < Fields; i++)
            mesh.Face([On(i, 1.7f), On(i + 1, 1.7f), new(0, 0, 0.12f)], new(0, 0, -1), i % 2 == 0 ? teal : i % 4 == 1 ? red : gold);
        for (var i = 0; i < Fields; i++) mesh.Beam(On(i, 1.75f), On(i + 1, 1.75f), 0.12f, Mesh.Rgb(0xFFC83D));
        mesh.Box(new(-0.2f, -0.2f, 0.1f), new(0.2f, 0.2f, 0.25f), Mesh.Rgb(0xFFC83D));
        return mesh;

        static Vector3 On(int i, float radius) => new(MathF.Sin(i * MathF.Tau / Fields) * radius, MathF.Cos(i * MathF.Tau / Fields) * radius, 0.12f);
    }

    private static Mesh Mark()
    {
        var mesh = new Mesh();
        for (var i = 0; i < 24; i += 2) mesh.Beam(On(i), On(i + 1), 0.07f, Mesh.Rgb(0xFFC83D));
        return mesh;

        static Vector3 On(int i) => new(MathF.Sin(i * MathF.Tau / 24) * 0.6f, 0.03f, MathF.Cos(i * MathF.Tau / 24) * 0.6f);
    }
}

/// <summary>Says where guests come in.</summary>
internal sealed class Doorman : Behaviour
{
    internal required Vector3 Place;

    protected override void OnCreate() => World.Scenes.Find<IGameModeManager>()?.PushOverrideSpawnPosition(Place, Maths.Euler(0, 180, 0));
}

/// <summary>Opens a game for whoever steps up to it.</summary>
internal sealed class GamePlace : Behaviour, ITriggerListener
{
    internal required GambleType Type;

    void ITriggerListener.OnTriggerEnter(Contact contact)
    {
        if (contact.OtherRoot.Get<IPlayerPresenter>() is not null) World.Scenes.Find<ICommonGameUIController>()?.OpenGambles(Type);
    }
}

/// <summary>Leads from the street into the casino and back. Whoever is on a quest stays on it.</summary>
internal sealed class CasinoDoor : Behaviour, ITriggerListener
{
    internal required string Mode;

    void ITriggerListener.OnTriggerEnter(Contact contact)
    {
        if (contact.OtherRoot.Get<IPlayerPresenter>() is null || World.Scenes.Find<IQuestManager>()?.HasQuest() == true
            || World.Scenes.Find<IGameModeManager>() is not { } modes || modes.CurrentGameMode() == Mode) return;
        if (Mode != GameModeType.Casino)
        {
            var street = Spot.Before("Casino Tramonto", 4);
            modes.PushOverrideSpawnPosition(street.Place, Maths.Euler(0, street.Facing, 0));
        }
        modes.RunGameMode(Mode);
    }
}
