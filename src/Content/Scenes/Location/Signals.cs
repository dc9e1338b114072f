namespace Ostrel.Zelkor.Content;

/// <summary>The junctions with traffic lights: their lamps, and the barriers that hold back drivers and people.</summary>
[Share(SceneNames.PortMarisol, Order = 1)]
file sealed class Signals : IShare
{
    /// <summary>Metres from the middle of a waiting car to the barrier ahead.</summary>
    private const float Ahead = 1.2f;

    /// <summary>The barrier for people stands in the road, this many metres from the kerb.</summary>
    private const float OffKerb = 0.9f;

    public void AddTo(Scene scene)
    {
        var networks = TownGrowth.Town.Networks;
        var posts = PostsOf(scene, networks);
        scene.Add("Crossings", container => container.Add(new StreetIntersectionContainer
        {
            Intersections = [.. networks.Signals.Select((plan, number) => AddCrossing(container, networks, plan, number, posts))],
        }));
    }

    /// <summary>The posts with lamps, grouped by the signal that they show. That is the signal of the nearest point where cars stop.</summary>
    private static ILookup<int, PieceView> PostsOf(Scene scene, Networks networks)
    {
        var stops = networks.Lanes.Where(static point => point.Signal >= 0).ToList();
        return scene.Roots.ToArray().Select(static o => o.Get<PieceView>()).Where(static view => view?.Piece.Kind == (int)Piece.Signal)
            .ToLookup(view => stops.MinBy(stop => Vector3.DistanceSquared(stop.Place, view!.Transform.Position))!.Signal, static view => view!);
    }

    private static StreetIntersection AddCrossing(SceneObject container, Networks networks, SignalPlan plan, int number, ILookup<int, PieceView> posts)
    {
        var crossing = new StreetIntersection();
        container.Add("Crossing", o =>
        {
            o.At(plan.Place.X, 0, plan.Place.Y);
            // A group of roads without cars gets no green. The others would wait for nothing.
            for (var group = 0; group < 2; group++)
                if (plan.StopPoints[group].Length > 0) crossing.lines.Add(AddLine(o, networks, plan, group, posts[number * 2 + group]));
            crossing.trafficLights = [.. posts[number * 2].Concat(posts[number * 2 + 1]).Select(static post => post.Need<PseudoDynamicObject>())];
            if (crossing.lines.Count < 2) crossing.intersection = StreetIntersection.IntersectionType.Single;
            o.Add(crossing);
        });
        return crossing;
    }

    private static StreetSignalLine AddLine(SceneObject crossing, Networks networks, SignalPlan plan, int group, IEnumerable<PieceView> posts)
    {
        var line = new StreetSignalLine();
        crossing.Add("Line", o =>
        {
            o.At(-plan.Place.X, 0, -plan.Place.Y);
            foreach (var stop in plan.StopPoints[group])
            {
                var (place, way) = (networks.Lanes[stop].Place, networks.Lanes[stop].Direction);
                line.carsColliders.Add(Barrier(o, GameLayers.CarBarriers, place + new Vector3(way.X, 0, way.Y) * Ahead, way, 2.4f));
            }
            foreach (var end in plan.Crossings[1 - group].Where(end => networks.Foot[end].Crossing >= 0))
            {
                var (here, there) = (networks.Foot[end].Place, networks.Foot[networks.Foot[end].Crossing].Place);
                var way = Vector2.Normalize(new(there.X - here.X, there.Z - here.Z));
                line.pedestriansColliders.Add(Barrier(o, GameLayers.PeopleBarriers, here + new Vector3(way.X, 0, way.Y) * OffKerb, way, 3));
                line.pedestriansColliders.Add(Barrier(o, GameLayers.PeopleBarriers, there - new Vector3(way.X, 0, way.Y) * OffKerb, way, 3));
            }
            foreach (var post in posts)
                line.carLights.Add(o.Add("Head").Add(new StreetSignalLights { redLight = Lamp(o, post, 0xFF0000), greenLight = Lamp(o, post, 0x00FF00) }));
            o.Add(line);
        });
        return line;
    }

    private static BoxCollider Barrier(SceneObject line, Layer layer, Vector3 place, Vector2 way, float width)
    {
        var barrier = new BoxCollider { Size = new(width, 1.6f, 0.4f) };
        line.Add("Barrier", o =>
        {
            o.Layer = layer;
            o.At(place + Vector3.UnitY).Turned(0, MathF.Atan2(way.X, way.Y) * Maths.ToDegrees, 0).Add(barrier);
        });
        return barrier;
    }

    /// <summary>A lamp. It is dark at first, and paints its post when it is switched on.</summary>
    private static SceneObject Lamp(SceneObject line, PieceView post, uint colour) => line.Add("Lamp", o =>
    {
        o.IsActive = false;
        o.Add(new PostLamp(post, colour));
    });

    /// <summary>Switches a lamp by painting its post.</summary>
    private sealed class PostLamp(PieceView post, uint colour) : Behaviour
    {
        private static readonly uint dark = Mesh.Rgb(0, 255);

        private readonly uint lit = Mesh.Rgb(colour, 255);

        private ref Instance Look => ref post.Scenery.Pieces[post.Piece.Kind][post.Piece.Index];

        protected override void OnEnable() => Look.Paint = lit;

        protected override void OnDisable()
        {
            if (Look.Paint == lit) Look.Paint = dark;
        }
    }
}
