namespace Ostrel.Zelkor.Content;

/// <summary>
/// What a piece of the scenery is once somebody runs into it. Recipes write measures for size 1; the object is scaled like
/// its piece.
/// </summary>
/// <param name="Moving">The same thing for when it moves.</param>
public sealed record StandingProp(Piece Piece, Model Moving, Action<SceneObject, PropOrigin> Build, bool IsTinted = false)
{
    /// <summary>Everything in the streets that gives way.</summary>
    public static readonly IReadOnlyList<StandingProp> All =
    [
        new(Piece.Lamp, Props.StreetLamp, (o, from) =>
        {
            o.Add(new CapsuleCollider { Radius = 0.13f, Height = 5.5f, Center = new(0, 2.8f, 0) });
            o.Add(from.Prop<PseudoDynamicObject>(mass: 160, stays: 900, "PDO/Pillar"));
            Burst(o, new(0, 5.4f, 1.2f), VisualEffectType.ElectricSparks, SoundType.ElectricSpark, down: true);
        }),
        new(Piece.Signal, Props.TrafficLight, (o, from) =>
        {
            o.Add(new CapsuleCollider { Radius = 0.13f, Height = 4.9f, Center = new(0, 2.5f, 0) });
            o.Add(from.Prop<PseudoDynamicObject>(mass: 170, stays: 900, "PDO/Pillar"));
            Burst(o, new(0, 2.7f, 0.2f), VisualEffectType.ElectricSparks, SoundType.ElectricSpark, down: true);
        }, IsTinted: true),
        new(Piece.Bench, Props.Bench, (o, from) =>
        {
            o.Add(new BoxCollider { Size = new(1.7f, 0.86f, 0.55f), Center = new(0, 0.46f, -0.05f) });
            o.Add(from.Prop<PseudoDynamicObject>(mass: 70, stays: 450));
        }),
        new(Piece.Bin, Props.Bin, (o, from) =>
        {
            o.Add(new CapsuleCollider { Radius = 0.29f, Height = 0.94f, Center = new(0, 0.5f, 0) });
            o.Add(from.Prop<PseudoDynamicObject>(mass: 25, stays: 130, "PDO/TrashCan"));
            Burst(o, new(0, 0.9f, 0), VisualEffectType.Papers, SoundType.PlasticHit);
        }),
        new(Piece.Hydrant, Props.Hydrant, (o, from) =>
        {
            o.Add(new CapsuleCollider { Radius = 0.18f, Height = 0.78f, Center = new(0, 0.42f, 0) });
            o.Add(from.Prop<PseudoDynamicObject>(mass: 110, stays: 600));
            Burst(o, new(0, 0.05f, 0), VisualEffectType.WaterStream, SoundType.WaterStream);
        }),
        new(Piece.BusStop, Props.BusStop, (o, from) =>
        {
            o.Add(new BoxCollider { Size = new(3.1f, 2.5f, 0.3f), Center = new(0, 1.27f, -0.5f) });
            o.Add(from.Prop<PseudoDynamicObject>(mass: 320, stays: 2500));
            Burst(o, new(0, 1.2f, 0), VisualEffectType.Garbage, SoundType.MetalHit);
        }),
    ];

    /// <summary>Something that comes out where the prop stood when it gives way.</summary>
    private static void Burst(SceneObject o, Vector3 at, string effect, string sound, bool down = false) =>
        o.Need<PseudoDynamicObject>().onTurnDynamicEffects =
            [new(o.Add("Burst").At(at).Turned(down ? 90 : -90, 0, 0).Transform) { OnTurnDynamicVFXType = effect, OnTurnDynamicSound = sound }];
}

/// <summary>The piece of the scenery that a prop is made from.</summary>
public sealed record PropOrigin(PieceView View)
{
    public T Prop<T>(int mass, float stays, string counts = "") where T : PseudoDynamicObject, new() =>
        new() { bodyMass = mass, StayImpulse = stays, nameForAchievements = counts, pdoParts = [new(View)] };
}

/// <summary>Gives the pieces of the scenery a body each.</summary>
public static class StreetProps
{
    public static void AddStreetProps(this Scene scene, Town town)
    {
        var scenery = town.Data.Scenery;
        foreach (var prop in StandingProp.All)
            for (var i = 0; i < scenery.Pieces[(int)prop.Piece].Length; i++)
            {
                var piece = scenery.Pieces[(int)prop.Piece][i];
                var view = new PieceView { Scenery = scenery, Piece = ((int)prop.Piece, i), Moving = prop.Moving.Shape, IsTinted = prop.IsTinted };
                scene.Add(prop.Piece.ToString(), o =>
                {
                    (o.Layer, o.IsActive) = (GameLayers.Props, false);
                    o.At(piece.Position).Turned(0, piece.Yaw * Maths.ToDegrees, 0).Scaled(piece.Scale.X);
                    o.Add(view);
                    prop.Build(o, new(view));
                    o.Add(new PDOSource());
                });
            }
    }
}
