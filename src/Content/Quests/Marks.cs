using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Signs and things that quests put into the city. Yellow signs mean that the player can do something there.</summary>
internal static class Marks
{
    /// <summary>The player catches a letter if he falls past it within this many metres.</summary>
    public const float LetterReach = 9;

    private const float HoopRadius = 5;

    private static readonly Colour sun = new(0xFFC83D);

    /// <summary>The colour of jump pads, and of signs on the way from there.</summary>
    private static readonly Colour way = new(0x5CF2FF);

    private static readonly Model diamond = Model.Make("quest diamond", static s =>
        s.Lathe(default, Vector3.UnitY, 4, Finish.Glow(0xFFC83D), (0, 0.01f), (0.42f, 0.34f), (0.84f, 0.01f)));

    private static readonly Model lamp = Model.Make("answering lamp",
        static s => s.Lathe(default, Vector3.UnitY, 10, Finish.Glow(0xFFE9B0), (-2, 0.1f), (-1.4f, 1.5f), (0, 2), (1.4f, 1.5f), (2, 0.1f)));

    private static readonly Model blanket = Model.Make("blanket", static s =>
    {
        s.Box(V(0, 1.7f, 0), V(3.6f, 3.7f, 3.6f), 0x2A3350);
        s.Box(V(0, 0.4f, 0), V(3.8f, 0.4f, 3.8f), 0xE2503A);
    });

    private static readonly Model doorway = Model.Make("doorway", static s =>
    {
        s.Box(V(0, 1.1f, 0), V(1.06f, 2.2f, 0.04f), 0x14161F);
        foreach (var side in (float[])[-1, 1]) s.Box(V(side * 0.58f, 1.12f, 0.02f), V(0.12f, 2.3f, 0.12f), 0xFFF6E6);
        s.Box(V(0, 2.26f, 0.02f), V(1.28f, 0.12f, 0.12f), 0xFFF6E6);
    });

    /// <summary>A front door with a letter box at the top and a label with the player's name.</summary>
    private static readonly Model door = Model.Make("front door", static s =>
    {
        s.Box(V(0, 1.1f, 0), V(1.02f, 2.16f, 0.06f), 0x2F7F9C);
        foreach (var y in (float[])[0.62f, 1.5f]) s.Box(V(0, y, 0.035f), V(0.7f, 0.62f, 0.02f), 0x24607A);
        s.Box(V(0, 2, 0.04f), V(0.34f, 0.07f, 0.02f), 0xD9A441);
        s.Lathe(V(-0.42f, 1.1f, 0.03f), Vector3.UnitZ, 10, 0xD9A441, (0, 0.03f), (0.05f, 0.03f), (0.06f, 0.055f), (0.11f, 0.05f), (0.12f, 0));
        s.Box(V(0.14f, 1.32f, 0.06f), V(0.3f, 0.2f, 0.01f), 0xFFC83D);
    });

    private static readonly Model telescope = Model.Make("telescope", static s =>
    {
        s.Tube(0x4A4E57, 0.12f, 6, V(-1.1f, -4, -0.8f), V(0, 0, 0));
        s.Tube(0x4A4E57, 0.12f, 6, V(1.1f, -4, -0.8f), V(0, 0, 0));
        s.Tube(0x4A4E57, 0.12f, 6, V(0, -4, 1.3f), V(0, 0, 0));
        s.Lathe(V(0, 0.35f, -1.8f), Vector3.UnitZ, 12, i => i == 3 ? Finish.Gloss(0x7FD6E8) : Finish.Gloss(0xD9A441),
            (0, 0.2f), (1.5f, 0.24f), (1.5f, 0.4f), (4, 0.55f), (4.02f, 0.01f));
    });

    /// <summary>The dark edge of the view through a telescope.</summary>
    public static readonly Model Eyepiece = Model.Make("eyepiece", static s =>
    {
        const int sides = 32;
        for (var i = 0; i < sides; i++)
        {
            var (a, b) = (Around(i), Around(i + 1));
            s.Facet([a * 0.36f, b * 0.36f, b * 3, a * 3], -Vector3.UnitZ, Finish.Dark);
        }

        static Vector3 Around(int i) => V(MathF.Cos(i * MathF.Tau / sides), MathF.Sin(i * MathF.Tau / sides), 0);
    });

    private static readonly Model chequers = Model.Make("chequers", static s =>
    {
        const int squares = 14;
        const float size = 1.7f;
        for (var i = 0; i < squares; i++)
            for (var row = 0; row < 3; row++)
            {
                var (x, colour) = ((i - (squares - 1) / 2f) * size, Finish.Glow((i + row) % 2 == 0 ? 0xFFF6E6u : 0x14161Fu));
                s.Box(V(x, 7 + row * size, 0), V(size, size, 0.2f), colour);
                if (row < 2) s.Box(V(x, 0.02f, (row - 0.5f) * size), V(size, 0.06f, size), colour);
            }
    });

    /// <summary>A dark board behind the arrows. Before a bright sky they would be hard to see.</summary>
    private static readonly Model board = Model.Make("corner board", static s => s.Box(V(0, 12, 4), V(0.3f, 16, 36), 0x14161F));

    private static readonly Model redBoard = Model.Make("red corner board", static s => s.Box(V(0, 12, 4), V(0.3f, 16, 36), 0xC8201A));

    /// <summary>The measures of the ramp, in metres.</summary>
    private const float
        RampLength = 4, // half of the length
        RampWidth = 3.4f, // half of the width
        RampHeight = 1.25f, // its height at the end
        RampSide = 1.6f; // the width of its slanted sides, because of which a car with only two wheels on the ramp does not roll over

    private static readonly Model ramp = Model.Make("loading ramp", static s =>
    {
        s.Slab(0, RampWidth * 2, 0xC98B4E, 0, P(-RampLength, 0), P(RampLength, RampHeight), P(RampLength, 0));
        foreach (var side in (float[])[-1, 1])
            s.Facet([V(side * RampWidth, 0, -RampLength), V(side * RampWidth, RampHeight, RampLength), V(side * (RampWidth + RampSide), 0, RampLength)],
                V(side, 1, 0), 0x8A5B34);
        for (var i = 0; i < 7; i++)
        {
            var share = (i + 0.5f) / 7;
            var at = V(RampWidth, RampHeight * share + 0.02f, RampLength * (share * 2 - 1));
            s.Beam(at with { X = -RampWidth }, at, 0.34f, 0.04f, i % 2 == 0 ? Finish.Glow(0xFFC83D) : new Finish(0x14161F));
        }
    });

    private static readonly Model letter = Model.Make("letter", static s =>
    {
        s.Box(default, V(0.34f, 0.22f, 0.02f), 0xFFF6E6);
        s.Beam(V(-0.16f, 0.1f, 0.013f), V(0, -0.02f, 0.013f), 0.012f, 0.012f, 0xE2503A);
        s.Beam(V(0.16f, 0.1f, 0.013f), V(0, -0.02f, 0.013f), 0.012f, 0.012f, 0xE2503A);
    });

    /// <summary>The mark where a quest begins.</summary>
    public static readonly Template Start = new("Quest start", static o =>
    {
        o.Layer = GameLayers.Effects;
        Light(o, sun, 9, 0.34f);
        Ring(o, sun, 1.1f);
        o.Add("Diamond", static sign => sign.At(0, 1.7f, 0).Add(new MeshView { Shape = diamond.Shape })).Add(new Floating());
    });

    /// <summary>The mark where the player has to go.</summary>
    public static readonly Template Goal = new("Quest goal", static o =>
    {
        o.Layer = GameLayers.Effects;
        Light(o, sun, 26, 0.9f);
        Ring(o, sun, 1.5f);
        Ring(o.Add("Over parked cars").At(0, 2.8f, 0), sun, 2.2f, 0.35f);
    });

    /// <summary>The mark of the goal after the next one. It can be seen from afar.</summary>
    public static readonly Template GoalAfter = new("Quest goal after the next", static o =>
    {
        o.Layer = GameLayers.Effects;
        Light(o, way, 18, 4);
        Ring(o.Add("Over the waves").At(0, 2.8f, 0), way, 5, 0.8f);
    });

    /// <summary>Arrows over a goal on the water. They point to the next goal.</summary>
    public static readonly Template Turn = new("Turn", static o =>
    {
        o.Layer = GameLayers.Effects;
        for (var i = 0; i < 3; i++) o.Add("Arrow").At(0, 5, 4 + i * 3).Turned(0, 0, 90).Add(Chevron());
    });

    /// <summary>A sign over a corner that shows the direction of the turn. Fast drivers see it early enough to brake.</summary>
    public static readonly Template Corner = new("Corner", static o =>
    {
        o.Layer = GameLayers.Effects;
        Board(o, 1);
    });

    /// <summary>The same sign in red, for drivers who are too fast for the corner.</summary>
    public static readonly Template CornerTooFast = new("Corner, too fast", static o =>
    {
        o.Layer = GameLayers.Effects;
        Board(o, 1, isRed: true);
    });

    /// <summary>The end of a race: a chequered banner over the whole road, and a line below it.</summary>
    public static readonly Template FinishLine = new("Finish line", static o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(new MeshView { Shape = chequers.Shape });
    });

    /// <summary>A hoop in the air that shows flying players where to go next. It has the colour of the jump pads.</summary>
    public static readonly Template Hoop = new("Hoop", static o =>
    {
        o.Layer = GameLayers.Effects;
        Ring(o.Add("Upright").Turned(90, 0, 0), way, HoopRadius, 0.7f);
    });

    /// <summary>Marks a place where the player can do something.</summary>
    public static readonly Template Activity = new("Activity", static o =>
    {
        o.Layer = GameLayers.Effects;
        Ring(o, sun, 0.45f);
    });

    /// <summary>An arrow on the road, for drivers who are too fast to look at a map.</summary>
    public static readonly Template RoadArrow = new("Road arrow", static o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(Chevron());
    });

    /// <summary>A sign over a corner in town, higher than the buses.</summary>
    public static readonly Template RoadSign = new("Road sign", static o =>
    {
        o.Layer = GameLayers.Effects;
        Board(o.Add("Over buses").At(0, 3.6f, -1.2f), 0.3f);
    });

    /// <summary>A ramp that stands in the road. A fast car jumps off it, a slow one just drives over it.</summary>
    public static readonly Template Ramp = new("Loading ramp", static o =>
    {
        o.Draw(ramp);
        o.Add(new ConvexCollider
        {
            Points =
            [
                .. new[] { -1f, 1f }.SelectMany(static side => new[]
                {
                    V(side * RampWidth, 0, -RampLength), V(side * RampWidth, RampHeight, RampLength), V(side * (RampWidth + RampSide), 0, RampLength),
                }),
            ],
        });
    });

    /// <summary>The red road sign, for drivers who are too fast for the corner.</summary>
    public static readonly Template RoadSignTooFast = new("Road sign, too fast", static o =>
    {
        o.Layer = GameLayers.Effects;
        Board(o.Add("Over buses").At(0, 3.6f, -1.2f), 0.45f, isRed: true);
    });

    /// <summary>A lamp that sends an answer across the water. Its beam points ahead.</summary>
    public static readonly Template Answer = new("Answering light", static o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add("Lamp").Add(new MeshView { Shape = lamp.Shape }).Object.Add(new LightView { Colour = new(1, 0.8f, 0.4f), Range = 60, Brightness = 6 });
        o.Add("Beam").Add(new LineView
        {
            IsLocal = true, Shines = true, StartWidth = 3, EndWidth = 15, StartColour = new Colour(0xFFE9B0, 0.8f), EndColour = new Colour(0xFFE9B0, 0),
            Points = { V(0, 0, 1), V(0, 0, 140) },
        });
    });

    /// <summary>A blanket over the lamp of the lighthouse, because the lamp cannot be switched off.</summary>
    public static readonly Template Blanket = new("Blanket", static o => o.Draw(blanket));

    /// <summary>The player's own front door.</summary>
    public static readonly Template FrontDoor = new("Front door", static o => HangDoor(o));

    /// <summary>The same door a moment later, when it has been kicked in.</summary>
    public static readonly Template OpenDoor = new("Open door", static o => o.Add(new Kicked { leaf = HangDoor(o) }));

    /// <summary>Sets the time of day to an hour. If it is already between that hour and the latest one, nothing changes.</summary>
    public static Template Hour(string name, float hour, float latest) => new(name, o => o.Add(new OtherHour { hour = hour, latest = latest }));

    /// <summary>Something that drives or flies away while the player watches.</summary>
    public static Template Leaving(string name, Model model, float speed, float climb = 0, float way = 300) => new(name, o =>
    {
        o.Draw(model);
        o.Add(new Departure { speed = speed, climb = climb, way = way });
    });

    public static readonly Template Telescope = new("Telescope", static o => o.Draw(telescope));

    /// <summary>A letter from the post plane, which falls slowly.</summary>
    public static readonly Template Letter = new("Letter", static o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add("Envelope", static envelope => envelope.Scaled(8).Add(new MeshView { Shape = letter.Shape })).Add(new Floating());
        o.Add(new SinksAlong());
        Ring(o, sun, LetterReach, 0.7f);
        Light(o, sun, 75, 0.9f); // a beam upwards, because players on a parachute look ahead and not down
    });

    /// <summary>An arrow over a car that the player has to take.</summary>
    public static readonly Template GreenArrow = Arrow("Green arrow", 0x5CE08A);

    /// <summary>An arrow with a beam over the car of an enemy, which can be seen from far away.</summary>
    public static readonly Template RedArrow = Arrow("Red arrow", 0xFF6F52, beam: 45);

    private static Template Arrow(string name, uint colour, float beam = 0)
    {
        var model = Model.Make(name, s => s.Lathe(default, Vector3.UnitY, 4, Finish.Glow(colour), (0, 0.01f), (0.6f, 0.5f), (0.6f, 0.2f), (1.2f, 0.2f)));
        return new(name, o =>
        {
            o.Layer = GameLayers.Effects;
            o.Add("Arrow", arrow => arrow.At(0, 2.8f, 0).Add(new MeshView { Shape = model.Shape })).Add(new Floating());
            if (beam > 0) Light(o.Add("Beam").At(0, 4.2f, 0), new(colour), beam, 0.6f);
        });
    }

    private static Transform HangDoor(SceneObject o)
    {
        // The doorway is dark, so that the door can disappear in it.
        o.Add("Doorway").At(0, 0, 0.06f).Add(new MeshView { Shape = doorway.Shape });
        return o.Add("Leaf").At(0, 0, 0.12f).Add(new MeshView { Shape = door.Shape }).Transform;
    }

    private static void Board(SceneObject o, float size, bool isRed = false)
    {
        o.Add("Board").Scaled(size).Add(new MeshView { Shape = (isRed ? redBoard : board).Shape });
        // The arrows hang on both sides of the board, because a road may turn to either side.
        foreach (var side in (int[])[-1, 1])
            for (var i = 0; i < 3; i++) o.Add("Arrow").At(side * (0.4f + 1.1f * size), 12 * size, (i * 11 - 5) * size).Turned(0, 0, 90).Add(Chevron(3.6f * size,
                isRed ? new(0xFFF6E6) : way));
    }

    private static LineView Chevron(float size = 1) => Chevron(size, way);

    private static LineView Chevron(float size, Colour colour) => new()
    {
        IsLocal = true, Shines = true, StartWidth = 0.8f * size, EndWidth = 0.8f * size, StartColour = colour.Share(0.9f), EndColour = colour.Share(0.9f),
        Points = { V(-1.7f, 0.3f, -1.8f) * size, V(0, 0.3f, 0.6f) * size, V(1.7f, 0.3f, -1.8f) * size },
    };

    internal static void Light(SceneObject o, Colour colour, float height, float width) => o.Add("Light").Add(new LineView
    {
        IsLocal = true, Shines = true, StartWidth = width, EndWidth = width,
        Points = { default, V(0, height / 3, 0), V(0, height, 0) },
        StartColour = colour.Share(0.75f), EndColour = colour.Share(0),
    });

    internal static void Ring(SceneObject o, Colour colour, float radius, float width = 0.14f)
    {
        var ring = new LineView { IsLocal = true, Shines = true, StartWidth = width, EndWidth = width,
            StartColour = colour.Share(0.9f), EndColour = colour.Share(0.9f) };
        for (var i = 0; i <= 24; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
            ring.Points.Add(V(sin * radius, 0.12f, cos * radius));
        }
        o.Add("Ring").Add(ring);
    }

    /// <summary>Turns a sign, and lifts and lowers it a little. Near the camera the sign shrinks. Otherwise the player could not see past it.</summary>
    private sealed class Floating : Behaviour
    {
        /// <summary>Distances from the camera, in metres.</summary>
        private const float
            Gone = 1.5f, // nearer than this, the sign is invisible
            Whole = 4; // from this distance on it has its full size

        private CameraManager? camera;
        private float height;
        private Vector3 size;

        protected override void OnStart() => (height, size, camera) = (Transform.LocalPosition.Y, Transform.LocalScale, World.Scenes.Find<CameraManager>());

        protected override void OnFrame()
        {
            if (camera is not null)
                Transform.LocalScale = size * Maths.Clamp01((Vector3.Distance(camera.GetGameCameraPosition(), Transform.Position) - Gone) / (Whole - Gone));
            Transform.LocalEuler = new(0, Time.Now * 80 % 360, 0);
            Transform.LocalPosition = new(0, height + MathF.Sin(Time.Now * 2.4f) * 0.1f, 0);
        }
    }

    /// <summary>Lets a letter sink as fast as the player beside it. So he only has to steer towards it.</summary>
    private sealed class SinksAlong : Behaviour
    {
        private const float
            Near = 110, // the letter only does so within this many metres of the player
            Fastest = 16, // its greatest speed, in metres a second
            Lowest = 22; // it stops at this height above the sea, in metres
        /// <summary>A letter that is near but behind the player flies to him. Otherwise he could circle round it without reaching it.</summary>
        private const float
            Wake = 15, // the greatest distance in metres
            Drawn = 9; // its speed in metres a second

        private IPlayerManager? player;

        protected override void OnStart() => player = World.Scenes.Find<IPlayerManager>();

        protected override void OnFrame()
        {
            if (player is null || Object.Parent?.Transform is not { } point) return;
            var (way, velocity) = (point.Position - player.GetPlayerPosition(), player.GetPlayerVelocity());
            var (flat, speed) = (way with { Y = 0 }, velocity with { Y = 0 });
            if (velocity.Y > -1 || speed.Length() < 2 || flat.Length() > Near) return;
            if (way.Length() < Wake && Vector3.Dot(flat, speed) < flat.Length() * speed.Length() / 4)
            {
                point.Position = Maths.MoveTowards(point.Position, player.GetPlayerPosition(), Drawn * Time.Delta);
                return;
            }
            if (Vector3.Dot(flat, speed) < 0) return;
            var meeting = MathF.Max(Lowest, player.GetPlayerPosition().Y + velocity.Y * flat.Length() / speed.Length());
            point.Position = point.Position with { Y = Maths.MoveTowards(point.Position.Y, meeting, Fastest * Time.Delta) };
        }
    }

    private sealed class OtherHour : Behaviour
    {
        internal float hour, latest;

        protected override void OnEnable()
        {
            if (World.Scenes.Find<SkyView>() is { } sky && Maths.Repeat(sky.Hour - hour, 24) > Maths.Repeat(latest - hour, 24)) sky.Hour = hour;
        }
    }

    /// <summary>A kicked door. It flies inwards, turns and disappears.</summary>
    private sealed class Kicked : Behaviour
    {
        private const float Flight = 0.45f;

        internal Transform leaf = null!;

        private float since;

        protected override void OnEnable()
        {
            since = 0;
            leaf.Object.IsActive = true;
        }

        protected override void OnFrame()
        {
            since += Time.Delta;
            var share = since / Flight;
            leaf.Object.IsActive = share < 1;
            leaf.LocalScale = new(1 - 0.7f * Maths.Clamp01(share));
            leaf.LocalPosition = new(0, 0.9f * Maths.Clamp01(share), 0.12f);
            leaf.LocalEuler = new(0, 0, share * 140);
        }
    }

    /// <summary>
    /// Moves something away, also in cut scenes, which stop the game's time. When the quest begins again, the thing is back at its start.
    /// </summary>
    private sealed class Departure : Behaviour
    {
        internal float speed, climb, way;

        private float gone;

        protected override void OnFrame() => Go(speed * (Object.Parent?.Get<CutScene>() is null ? Time.Delta : Time.WatchedDelta));

        protected override void OnDisable() => Go(-gone);

        private void Go(float metres)
        {
            Transform.Position += (Transform.Forward + Vector3.UnitY * climb) * metres;
            if ((gone += metres) > way) Object.IsActive = false;
        }
    }
}
