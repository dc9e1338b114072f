/*
 * Turns copies of scenery pieces into objects that can be knocked over, broken or blown up.
 * AddStreetProps goes through StandingProp.All and passes one callback per entry to the scene; the
 * callback makes an inactive object for every copy of that piece in the scenery. The object gets a
 * PieceView that points back at its copy, then a PDOSource, and then whatever the entry's recipe
 * adds. A recipe adds colliders, then the component that decides when the prop gives way, and
 * last, if wanted, a Burst, which needs that component to exist.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>
/// What a piece of the scenery is once somebody runs into it. Recipes write measures for size 1; the object is scaled like
/// its piece.
/// </summary>
/// <param name="Moving">The same thing for when it moves.</param>
public sealed record StandingProp(Piece Piece, Shape Moving, Action<SceneObject, PDOPart> Build, bool IsTinted = false)
{
    /// <summary>In newton seconds.</summary>
    private const float PushOfBullet = 250;

    /// <summary>
    /// Shared by all props built with Simple, so a change here shows on each of them. A bullet
    /// raises dust without a sound, while a blunt blow is heard but shows nothing. Unlike Hits, it
    /// has no entry for DamageType.Collision.
    /// </summary>
    private static readonly PDOHitEffect[] marks =
    [
        new(DamageType.Bullet, VisualEffectType.HitDust, SoundType.None), new(DamageType.Energy, VisualEffectType.HitSparks, SoundType.None),
        new(DamageType.Blunt, VisualEffectType.None, SoundType.PlasticHit), new(DamageType.Slice, VisualEffectType.HitSparks, SoundType.MetalHit),
    ];

    private const string Pillar = "PDO/Pillar", TrashCan = "PDO/TrashCan", Fence = "PDO/Fence";

    /// <summary>Everything in the streets that gives way.</summary>
    public static readonly IReadOnlyList<StandingProp> All =
    [
        new(Piece.Lamp, Props.StreetLamp.Shape, (o, part) =>
        {
            // Covers the post alone: 5.5 tall, it is centred at 2.77 and reaches from 0.02 to
            // 5.52, while the sparks start 1.2 in front of it.
            Box(o, 0.24f, 5.5f, 0.24f);
            Simple(o, part, 160, 900, Pillar);
            Burst(o, new(0, 5.4f, 1.2f), VisualEffectType.ElectricSparks, SoundType.ElectricSpark, down: true);
        }),
        new(Piece.Signal, Props.TrafficLight.Shape, (o, part) =>
        {
            Box(o, 0.24f, 4.9f, 0.24f);
            Simple(o, part, 170, 900, Pillar);
            Burst(o, new(0, 2.7f, 0.2f), VisualEffectType.ElectricSparks, SoundType.ElectricSpark, down: true);
        }, IsTinted: true),
        new(Piece.Bench, Props.Bench.Shape, (o, part) =>
        {
            Box(o, 1.7f, 0.86f, 0.55f);
            Simple(o, part, 70, 450);
        }),
        new(Piece.Bin, Props.Bin.Shape, (o, part) =>
        {
            Drum(o, 0.29f, 0.94f);
            Simple(o, part, 25, 130, TrashCan);
            Burst(o, new(0, 0.9f, 0), VisualEffectType.Papers, SoundType.PlasticHit);
        }),
        new(Piece.Hydrant, Props.Hydrant.Shape, (o, part) =>
        {
            Drum(o, 0.18f, 0.78f);
            Simple(o, part, 110, 600);
            Burst(o, new(0, 0.05f, 0), VisualEffectType.WaterStream, SoundType.WaterStream);
        }),
        new(Piece.BusStop, Props.BusStop.Shape, (o, part) =>
        {
            // Written out because Box centres on the origin, and this wall stands 0.5 behind it.
            // The height follows the same rule: 2.5 / 2 + 0.02 = 1.27.
            o.Add(new BoxCollider { Size = new(3.1f, 2.5f, 0.3f), Center = new(0, 1.27f, -0.5f) });
            Simple(o, part, 320, 2500);
            Burst(o, new(0, 1.2f, 0), VisualEffectType.Garbage, SoundType.MetalHit);
        }),
        new(Piece.Crate, Props.Crate.Shape, (o, part) =>
        {
            Box(o, 0.98f, 0.98f, 0.98f);
            // Not Simple, as that gives endless health: a crate has 45 and can be broken.
            o.Add(new HittablePseudoDynamicObject
            {
                pdoParts = [part], bodyMass = 25, StayImpulse = 90, maxHP = 45, dynamicOnHit = true,
                hitEffects = [.. Hits(VisualEffectType.Garbage, SoundType.PlasticHit)],
            });
        }),
        new(Piece.Barrel, Props.Barrel.Shape, (o, part) =>
        {
            Drum(o, 0.3f, 0.92f);
            o.Add(new HittablePseudoDynamicObject
            {
                pdoParts = [part], bodyMass = 35, StayImpulse = 130, maxHP = 400, dynamicOnHit = true,
                hitEffects = [.. Hits(VisualEffectType.HitSparks, SoundType.HitMetalBarrel)],
            });
        }),
        new(Piece.RedBarrel, Props.ExplosiveBarrel.Shape, (o, part) =>
        {
            Drum(o, 0.3f, 0.92f);
            // The delay grows with the copy's index: 1.1 for index 0, 1.23 for index 1, up to 2.4
            // for index 10, and 1.1 again for index 11. The index comes from the PieceView inside
            // the part, which Add fills in before the recipe runs.
            o.Add(new ExplosivePseudoDynamicObject
            {
                pdoParts = [part], bodyMass = 45, StayImpulse = 130, maxHP = 12, explosionType = ExplosionType.RedBarrel,
                explosionDelay = 1.1f + part.Renderer.Piece.Index % 11 * 0.13f, // no two neighbours at once
                explosionCenterOffset = new(0, 0.5f, 0), onDelayEffect = VisualEffectType.RedBarrelCriticalState, onDelaySound = SoundType.MolotovBurning,
                hitEffects = [.. Hits(VisualEffectType.HitSparks, SoundType.HitMetalBarrel)],
            });
        }),
        new(Piece.Cone, Props.Cone.Shape, (o, part) =>
        {
            Drum(o, 0.15f, 0.68f);
            Simple(o, part, 4, 12);
        }),
        new(Piece.Barrier, Props.Barrier.Shape, (o, part) =>
        {
            Box(o, 1.7f, 1, 0.4f);
            Simple(o, part, 18, 70, Fence);
        }),
        new(Piece.Skip, Props.Skip.Shape, (o, part) =>
        {
            Box(o, 1.75f, 1.3f, 1.15f);
            Simple(o, part, 330, 1900);
            Burst(o, new(0, 1.3f, 0), VisualEffectType.Garbage, SoundType.MetalHit);
        }),
        new(Piece.PhoneBox, Props.PhoneBox.Shape, (o, part) =>
        {
            Box(o, 1, 2.45f, 1);
            Simple(o, part, 190, 1100);
            Burst(o, new(0, 2.2f, 0), VisualEffectType.ElectricSparks, SoundType.ElectricSpark);
        }),
        new(Piece.Vending, Props.Vending.Shape, (o, part) =>
        {
            Box(o, 1, 1.88f, 0.74f);
            Simple(o, part, 210, 1200);
            Burst(o, new(0, 0.6f, 0.4f), VisualEffectType.Garbage, SoundType.MetalHit);
        }),
        new(Piece.Kiosk, Props.Kiosk.Shape, (o, part) =>
        {
            Box(o, 2.3f, 2.5f, 1.5f);
            Simple(o, part, 260, 1700);
            Burst(o, new(0, 1.5f, 0), VisualEffectType.Papers, SoundType.PlasticHit);
        }),
        new(Piece.WoodFence, Props.WoodFence.Shape, (o, part) =>
        {
            Box(o, 2, 1, 0.12f);
            Simple(o, part, 16, 90, Fence);
        }),
        new(Piece.WireFence, Props.WireFence.Shape, (o, part) =>
        {
            Box(o, 2.5f, 2, 0.1f);
            Simple(o, part, 30, 160, Fence);
        }),
        new(Piece.Sunbeds, Movable(SmallPieces.Sunbeds()), (o, part) =>
        {
            // One collider for the post in the middle and one for each bed beside it. At x = 0 the
            // box is thin and 2.3 tall, otherwise low and 1.7 long; both keep the gap of 0.02
            // below.
            foreach (var x in (float[])[-0.95f, 0, 0.95f])
                o.Add(new BoxCollider { Size = x == 0 ? new(0.1f, 2.3f, 0.1f) : new(0.62f, 0.4f, 1.7f), Center = new(x, x == 0 ? 1.17f : 0.22f, 0) });
            Simple(o, part, 30, 130);
        }, IsTinted: true),
        Small(Piece.CafeTable, SmallPieces.CafeTable(), 14, 70, 0.85f, 0.76f, 0.4f),
        Small(Piece.MenuBoard, SmallPieces.MenuBoard(), 6, 25, 0.31f, 1.05f, 0.26f),
        Small(Piece.FruitStall, SmallPieces.FruitStall(), 45, 240, 0.9f, 1, 0.38f),
        Small(Piece.Letterbox, SmallPieces.Letterbox(), 90, 520, 0.25f, 1.3f, 0.25f),
        new(Piece.Bicycle, Bikes.Bicycle.Shape, (o, part) =>
        {
            Box(o, 0.4f, 0.95f, 1.6f);
            Simple(o, part, 13, 60);
        }, IsTinted: true),
        new(Piece.Parasol, Movable(Pieces.Parasol()), (o, part) =>
        {
            Drum(o, 0.5f, 2.3f);
            Simple(o, part, 20, 110);
        }, IsTinted: true),
    ];

    /// <param name="wide">And deep: half of what it takes.</param>
    private static StandingProp Small(Piece piece, Mesh mesh, int mass, float stays, float wide, float tall, float deep) =>
        new(piece, Movable(mesh), (o, part) =>
        {
            // Width and depth come in as halves but the height in full, so the café table with
            // 0.85, 0.76 and 0.4 gets a box of 1.7 by 0.76 by 0.8.
            Box(o, wide * 2, tall, deep * 2);
            Simple(o, part, mass, stays);
        }, IsTinted: true);

    /// <summary>The mesh of a piece for when it moves: what a copy's paint tinted becomes its first paint.</summary>
    private static Shape Movable(Mesh mesh)
    {
        var moving = new Mesh();
        // A top byte of 255 in the colour marks a tinted vertex, which gets skin 1 << 8 = 256; the
        // others get 0.
        moving.Add(mesh.Mirrored(), vertex => vertex with { Skin = vertex.Colour >> 24 == 255 ? 1u << 8 : 0 });
        return new Shape(moving, Finishes.OfMoving) { Values = [0xFFFFFF] };
    }

    /// <summary>Never breaks. Bullets leave their marks, and push over what is light.</summary>
    private static void Simple(SceneObject o, PDOPart part, int mass, float stays, string counts = "") => o.Add(new HittablePseudoDynamicObject
    {
        pdoParts = [part], bodyMass = mass, StayImpulse = stays, nameForAchievements = counts,
        maxHP = float.PositiveInfinity, dynamicOnHit = stays < PushOfBullet, hitEffects = marks,
    });

    /// <summary>Eight-sided, or it would never stop rolling.</summary>
    private static void Drum(SceneObject o, float radius, float height) => o.Add(new ConvexCollider
    {
        Points = [.. Mesh.Ring(new(0, 0.02f, 0), radius, radius, 8), .. Mesh.Ring(new(0, height, 0), radius, radius, 8)],
    });

    /// <summary>
    /// Stands on the origin with a gap of 0.02: a height of 1 puts the centre at 0.52 and the top
    /// at 1.02. A Drum starts at the same 0.02 but ends at exactly its height.
    /// </summary>
    private static void Box(SceneObject o, float wide, float tall, float deep) =>
        o.Add(new BoxCollider { Size = new(wide, tall, deep), Center = new(0, tall / 2 + 0.02f, 0) });

    /// <summary>
    /// One effect and sound for all five damage types listed. The query is lazy, so the recipes
    /// spread it into a collection.
    /// </summary>
    private static IEnumerable<PDOHitEffect> Hits(string effect, string sound) =>
        new[] { DamageType.Bullet, DamageType.Blunt, DamageType.Slice, DamageType.Collision,
            DamageType.Energy }.Select(type => new PDOHitEffect(type, effect, sound));

    /// <summary>Something that comes out where the prop stood when it gives way.</summary>
    private static void Burst(SceneObject o, Vector3 at, string effect, string sound, bool down = false) =>
        o.Need<PseudoDynamicObject>().onTurnDynamicEffects =
            [new(o.Add("Burst").At(at).Turned(down ? 90 : -90, 0, 0).Transform) { OnTurnDynamicVFXType = effect, OnTurnDynamicSound = sound }];
}

/// <summary>Gives the pieces of the scenery a body each.</summary>
public static class StreetProps
{
    public static void AddStreetProps(this Scene scene, Scenery scenery)
    {
        foreach (var prop in StandingProp.All) scene.AddPiece(() => Add(scene, scenery, prop));
    }

    private static void Add(Scene scene, Scenery scenery, StandingProp prop)
    {
        // A piece with no copies in the scenery makes no objects. The index i is how the view
        // finds its copy again, so it has to match the order in the scenery.
        for (var i = 0; i < scenery.Pieces[(int)prop.Piece].Length; i++)
        {
            var piece = scenery.PieceAt((int)prop.Piece, i);
            // The same view goes to the object and, inside the PDOPart, to the recipe, so both
            // speak of one copy.
            var view = new PieceView { Scenery = scenery, Piece = ((int)prop.Piece, i), Moving = prop.Moving, IsTinted = prop.IsTinted };
            scene.Add(prop.Piece.ToString(), o =>
            {
                (o.Layer, o.IsActive) = (GameLayers.Props, false);
                // Takes Scale.X for the whole object, which relies on pieces being scaled evenly.
                // The yaw is kept in radians and becomes degrees here.
                o.At(piece.Position).Turned(0, piece.Yaw * Maths.ToDegrees, 0).Scaled(piece.Scale.X);
                o.Add(view);
                o.Add(new PDOSource());
                prop.Build(o, new(view));
                // Has to come after the recipe, which adds the component asked for here and sets
                // its values. Only props that do not give way get an obstacle for navigation.
                if (o.Need<PseudoDynamicObject>() is { GivesWay: false } firm) firm.navMeshObstacle = o.Add(new NavObstacle());
            });
        }
    }
}
