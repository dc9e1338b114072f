namespace Ostrel.Zelkor.Content;

/// <summary>
/// Adds colliders to things that nothing can push away: boulders, boats, airliners, parked cars, and the posts that keep cars off stairs and jetties.
/// </summary>
public static class StandingBodies
{
    /// <summary>Radius and height of round pieces of size 1.</summary>
    private static readonly (Piece Piece, float Radius, float Height)[] round = [(Piece.Post, 0.2f, 0.7f), (Piece.Rock, 0.45f, 0.9f)];

    /// <summary>Stones under water have a collider this many times larger, so that a diver does not get into them.</summary>
    private const float Swum = 1.4f;

    private static readonly (Piece Piece, Vector3 Size, float Low)[] vehicles = [(Piece.Airliner, new(3, 3.2f, 22), 1.55f),
        (Piece.Airliner, new(20, 0.4f, 3.4f), 2.3f),
        .. new (Piece Piece, Model Model)[]
    {
        (Piece.Lorry, Lorry.Sculpture),
        (Piece.Boat, Boats.Speedboat), (Piece.FishingBoat, Boats.Fishing), (Piece.Plane, Aircraft.Propeller),
    }.Concat(StandingCars.Kinds.Select(static kind => (kind.Piece, Model: kind.Design.Look))).Select(one => (one.Piece, one.Model.Body, 0f))];

    private static readonly Vector3[] gable = [new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f),
        new(-0.5f, 1, 0), new(0.5f, 1, 0)];
    private static readonly Vector3[] pyramid = [.. gable[..4], Vector3.UnitY];
    private static readonly Vector3[] drum = [.. Mesh.Ring(default, 0.5f, 0.5f, 10), .. Mesh.Ring(Vector3.UnitY, 0.5f, 0.5f, 10)];
    private static readonly Vector3[] dome = [.. new[] { 0, 0.5f, 1,
        1.4f }.SelectMany(a => Mesh.Ring(new(0, MathF.Sin(a), 0), MathF.Cos(a) / 2, MathF.Cos(a) / 2, 8))];

    /// <summary>The colour of round hedges.</summary>
    private static readonly uint shapedHedge = Mesh.Rgb(Areas.Hedge, 255);

    /// <summary>Adds colliders to roofs, tanks and domes, so that the player can stand on them.</summary>
    public static void AddRoofs(this Scene scene, Scenery scenery)
    {
        foreach (var (piece, points) in new[] { (Piece.Gable, gable), (Piece.Pyramid, pyramid), (Piece.Cylinder, drum), (Piece.Dome, dome) })
            // Low and small pieces, such as flower beds, need no collider.
            foreach (var few in scenery.Pieces[(int)piece].Where(one => one.Scale.Y > 0.4f && one.Scale.X > 0.3f).Chunk(40))
                scene.AddPiece(() => scene.AddFirm("Roofs", o =>
                {
                    foreach (var one in few)
                        o.Add("Roof").At(one.Position).Turned(0, one.Yaw * Maths.ToDegrees, 0).Add(new ConvexCollider
                        {
                            Points = Array.ConvertAll(points, point => point * one.Scale),
                            HoldsUpTo = one.Paint == shapedHedge ? CityScene.HedgeHolds : float.PositiveInfinity,
                        });
                }));
    }

    /// <summary>Obstacles for the navigation mesh. Wire fences are obstacles only for people, because cars can break through.</summary>
    public static IEnumerable<NavBlock> BlocksIn(Town town, bool forCars)
    {
        var sizes = round.Select(one => (one.Piece, Size: new Vector3(one.Radius * 2, one.Height, one.Radius * 2), Low: 0f))
            .Concat(vehicles).Append((Piece.Bollard, new(0.4f, 0.7f, 0.4f), 0));
        if (!forCars) sizes = sizes.Append((Piece.WireFence, new(2.5f, 2, 0.1f), 0));
        return sizes.SelectMany(one => PiecesOf(town.Data.Scenery, one.Piece).Select(piece => new NavBlock(
            new Lot(new(piece.Position.X, piece.Position.Z), new Vector2(one.Size.X, one.Size.Z) * piece.Scale.X / 2, piece.Yaw).Corners,
            piece.Position.Y + one.Low * piece.Scale.Y, piece.Position.Y + (one.Low + one.Size.Y) * piece.Scale.Y)));
    }

    /// <summary>Adds one object with colliders for each sector, at the centre of the sector.</summary>
    public static void AddStandingBodies(this Scene scene, Town town, SectorManagerConfig grid)
    {
        var scenery = town.Data.Scenery;
        var bodies = new Dictionary<int, List<Action<SceneObject>>>();
        foreach (var (piece, radius, height) in round)
            foreach (var one in PiecesOf(scenery, piece))
            {
                var more = one.Position.Y < Town.SeaFloor + 1 ? Swum : 1;
                Add(one, o => o.Add(new CapsuleCollider { Radius = radius * one.Scale.X * more, Height = height * one.Scale.Y * more,
                    Center = one.Position - o.Transform.Position + new Vector3(0, height * one.Scale.Y / 2, 0) }));
            }
        var cars = StandingCars.In(town.Data).Concat(StandingCars.LorriesIn(town.Data)).ToDictionary(static car => car.Position);
        foreach (var (piece, size, low) in vehicles)
            foreach (var one in PiecesOf(scenery, piece))
                Add(one, o =>
                {
                    var body = o.Add("Vehicle").At(one.Position - o.Transform.Position).Turned(0, one.Yaw * Maths.ToDegrees, 0)
                        .Add(new BoxCollider { Size = size * one.Scale, Center = new(0, (low + size.Y / 2) * one.Scale.Y, 0) });
                    if (cars.TryGetValue(one.Position, out var car)) car.Body = body;
                    if (car is not { Remains: null }) body.Object.Add(new WithoutKey());
                });
        scene.Add("Parked cars", o => o.Add(new StandingCarHelper
        {
            cars = [.. cars.Values.Where(static car => car.Remains is null)], locked = [.. cars.Values.Where(static car => car.Remains is not null)],
        }));
        foreach (var (sector, parts) in bodies)
            scene.AddPiece(() => scene.AddFirm($"Standing {sector}", o =>
            {
                o.Layer = GameLayers.Props;
                o.At(grid.GetSectorCenter(sector));
                foreach (var part in parts) part(o);
            }));

        void Add(Instance one, Action<SceneObject> part)
        {
            var sector = grid.GetSector(one.Position, out _, out _, out _);
            if (!bodies.TryGetValue(sector, out var list)) bodies[sector] = list = [];
            list.Add(part);
        }
    }

    /// <summary>All of a kind in their own size: another game may hide some of them just now.</summary>
    private static IEnumerable<Instance> PiecesOf(Scenery scenery, Piece kind) =>
        Enumerable.Range(0, scenery.Pieces[(int)kind].Length).Select(i => scenery.PieceAt((int)kind, i));
}
