namespace Ostrel.Zelkor.Content;

/// <summary>A place for a street thing, at the wall beside a pavement. There is one about every thirty metres.</summary>
/// <param name="Style">Of the district.</param>
/// <param name="Luck">A number from 0 to 9 that is always the same for a place. It decides which kind of thing stands there.</param>
public readonly record struct StreetSpot(string Style, int Luck, RoadKind Road);

/// <summary>
/// A kind of thing in the streets that can be pushed or knocked over. Each kind is a class in this
/// folder, with its look, its body and its places. The classes are found by reflection.
/// </summary>
/// <param name="name">The name. If there is a <see cref="Content.Piece"/> of the same name, other code also adds copies to the city.</param>
public abstract class StreetThing(string name, StreetLook look)
{
    /// <summary>The push of a bullet, in newton seconds.</summary>
    private const float PushOfBullet = 250;

    private static readonly PDOHitEffect[] marks =
    [
        new(DamageType.Bullet, VisualEffectType.HitDust, SoundType.None), new(DamageType.Energy, VisualEffectType.HitSparks, SoundType.None),
        new(DamageType.Blunt, VisualEffectType.None, SoundType.PlasticHit), new(DamageType.Slice, VisualEffectType.HitSparks, SoundType.MetalHit),
    ];

    protected const string Pillar = "PDO/Pillar", TrashCan = "PDO/TrashCan", Fence = "PDO/Fence";

    protected static readonly uint[] Paints = [0x2F9C95, 0xE2503A, 0xF2C14E, 0x3E6C8F, 0xF4EDE1];

    /// <summary>By name.</summary>
    public static readonly IReadOnlyList<StreetThing> All = Find();

    public static StreetThing Named(string name) => All.First(thing => thing.Name == name);

    public string Name => name;
    public StreetLook Look => look;

    /// <summary>The number of its kind of piece.</summary>
    public Piece Piece { get; private set; }

    /// <summary>Whether the tree is the oldest of the city. No car or explosion moves it.</summary>
    public static bool IsGiant(in Instance piece) => piece.Scale.X > 3;

    /// <summary>Gives the piece its body. The measures are those of a piece of size 1, because the object has the scale of its piece.</summary>
    public abstract void AddBody(SceneObject o, PDOPart part);

    public virtual bool StandsAt(StreetSpot spot) => false;

    /// <summary>Puts one or several things of this kind at a place. The street is ahead, and the wall behind.</summary>
    public virtual void Place(Site site, Random random) => site.Add(Piece, 0, 0, 0);

    /// <summary>The look of a thing with many copies: a model, and a simpler one for far away.</summary>
    /// <param name="reach">The greatest distance in metres at which it is drawn.</param>
    protected static StreetLook Drawn(Func<Model> model, float reach, float farFrom, bool isTinted = false, bool throwsShadow = true) => new(
        () => new(reach, throwsShadow, (0, model().Standing(isTinted)), (farFrom, (model().Far ?? model()).Standing(isTinted))),
        () => model().Shape, isTinted);

    /// <summary>The look of a thing with a simple mesh. Its white parts have the colour of each copy.</summary>
    protected static StreetLook Shaped(Func<Mesh> mesh, float reach, params (float From, Func<Mesh> Mesh)[] farther) => new(
        () => new(reach, true, [(0, Standing(mesh())), .. farther.Select(static far => (far.From, Standing(far.Mesh())))]),
        () => Movable(mesh()), IsTinted: true);

    /// <summary>Adds a body that never breaks. Bullets leave marks on it, and push it over if it is light.</summary>
    /// <param name="stays">A push up to this strength, in newton seconds, does not move it.</param>
    protected static void Simple(SceneObject o, PDOPart part, int mass, float stays, string counts = "") => o.Add(new HittablePseudoDynamicObject
    {
        pdoParts = [part], bodyMass = mass, StayImpulse = stays, nameForAchievements = counts,
        maxHP = float.PositiveInfinity, dynamicOnHit = stays < PushOfBullet, hitEffects = marks,
    });

    /// <summary>Adds the body of a tree, which a car can knock down. Thin trees fall easily, and the giant one never falls.</summary>
    protected static void Trunk(SceneObject o, PDOPart part)
    {
        var thick = o.Transform.LocalScale.X * o.Transform.LocalScale.X;
        Box(o, 0.3f, 4.4f, 0.3f);
        Simple(o, part, (int)(150 * thick), 3500 * thick);
    }

    /// <summary>Adds a round body with eight sides. An exactly round one would never stop rolling.</summary>
    protected static void Drum(SceneObject o, float radius, float height) => o.Add(new ConvexCollider
    {
        Points = [.. Mesh.Ring(new(0, 0.02f, 0), radius, radius, 8), .. Mesh.Ring(new(0, height, 0), radius, radius, 8)],
    });

    protected static void Box(SceneObject o, float wide, float tall, float deep) =>
        o.Add(new BoxCollider { Size = new(wide, tall, deep), Center = new(0, tall / 2 + 0.02f, 0) });

    protected static PDOHitEffect[] Hits(string effect, string sound) =>
        [.. new[] { DamageType.Bullet, DamageType.Blunt, DamageType.Slice, DamageType.Collision, DamageType.Energy }
            .Select(type => new PDOHitEffect(type, effect, sound))];

    /// <summary>An effect at the place where the thing stood, when it is knocked over.</summary>
    protected static void Burst(SceneObject o, Vector3 at, string effect, string sound, bool down = false) =>
        o.Need<PseudoDynamicObject>().SetEffects(
            [new(o.Add("Burst").At(at).Turned(down ? 90 : -90, 0, 0).Transform) { OnTurnDynamicVFXType = effect, OnTurnDynamicSound = sound }]);

    private static Shape Standing(Mesh mesh) => new(mesh.Mirrored(), Finishes.OfStanding);

    /// <summary>The shape of a thing while it moves. Parts with the paint of the copy become parts with the first paint.</summary>
    protected static Shape Movable(Mesh mesh)
    {
        var moving = new Mesh();
        moving.Add(mesh.Mirrored(), vertex => vertex with { Skin = vertex.Colour >> 24 == 255 ? 1u << 8 : 0 });
        return new Shape(moving, Finishes.OfMoving) { Values = [0xFFFFFF] };
    }

    private static List<StreetThing> Find()
    {
        List<StreetThing> found = [.. typeof(StreetThing).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(StreetThing)) && !type.IsAbstract)
            .Select(static type => (StreetThing)Activator.CreateInstance(type)!).OrderBy(static thing => thing.Name, StringComparer.Ordinal)];
        var next = Piece.Count;
        foreach (var thing in found) thing.Piece = Enum.TryParse<Piece>(thing.Name, out var known) ? known : next++;
        return found;
    }
}

/// <summary>How a street thing is drawn: Standing as a piece of the scenery, Moving after it has been knocked over.</summary>
/// <param name="IsTinted">Whether each copy has a colour of its own.</param>
public sealed record StreetLook(Func<PieceKind> Standing, Func<Shape> Moving, bool IsTinted);
