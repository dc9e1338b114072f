/*
 * Turns the placed copies of each kind of street thing into scene objects that start inactive.
 * Each kind is a scene piece of its own, and its AddBody supplies the colliders and the body.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Adds a collider for each street thing of the scenery.</summary>
public static class StreetProps
{
    public static void AddStreetProps(this Scene scene, Scenery scenery)
    {
        foreach (var thing in StreetThing.All) scene.AddPiece(() => Add(scene, scenery, thing));
    }

    private static void Add(Scene scene, Scenery scenery, StreetThing thing)
    {
        // Built once for the kind, before the loop, because each call makes the mesh anew.
        var moving = thing.Look.Moving();
        for (var i = 0; i < scenery.Pieces[(int)thing.Piece].Length; i++)
        {
            var piece = scenery.PieceAt((int)thing.Piece, i);
            if (StreetThing.IsGiant(piece)) continue;
            var view = new PieceView { Scenery = scenery, Piece = ((int)thing.Piece, i), Moving = moving, IsTinted = thing.Look.IsTinted };
            scene.Add(thing.Name, o =>
            {
                (o.Layer, o.IsActive) = (GameLayers.Props, false);
                // The scale must be set before AddBody, because Trunk reads it to work out mass
                // and hold.
                o.At(piece.Position).Turned(0, piece.Yaw * Maths.ToDegrees, 0).Transform.LocalScale = piece.Scale;
                o.Add(view);
                o.Add(new PDOSource());
                thing.AddBody(o, new(view));
                // Needs the body from AddBody. Only one that does not give way becomes an obstacle
                // for navigation.
                if (o.Need<PseudoDynamicObject>() is { GivesWay: false } firm) firm.navMeshObstacle = o.Add(new NavObstacle());
            });
        }
    }
}
