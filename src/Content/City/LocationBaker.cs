/*
 * Walks all objects of a scene once and hands what it finds to helper components, which are added
 * to the scene as one new object. Bake runs Sort on every root; Sort calls itself for the children
 * and puts components into lists, or through File into dictionaries keyed by sector number.
 * FindProblems reads the same collections, so it finds something only after Bake. Nothing here
 * empties them, so a baker serves one location: a second Bake would hand over the first one's
 * things again. WallMap answers whether a point lies in one of the collected boxes.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Marks a thing that stands still, so that it is drawn together with others of its kind.</summary>
internal sealed class StandsStill : Component
{
    /// <summary>Whether the thing is shown only when the player is near.</summary>
    internal bool IsDetail;
}

/// <summary>Collects everything that stands in a location, by sectors, for the managers. It also finds faults in the location.</summary>
public sealed class LocationBaker(SectorManagerConfig grid)
{
    /// <summary>The most props in one sector. If there were more, they would appear too late.</summary>
    internal const int MostPropsInSector = 16;

    /// <summary>Metres that people may stray from their path.</summary>
    private const float ReachOfWalkers = 2;

    private readonly List<PseudoDynamicObject> props = [];
    private readonly List<SimpleJumper> jumpers = [];
    private readonly List<Collider> solids = [];
    /// <summary>
    /// Objects marked with StandsStill, divided by its IsDetail: details go to the helper's sector
    /// objects, the others to its global ones.
    /// </summary>
    private readonly List<SceneObject> details = [], standing = [];
    private readonly List<CustomLod> lods = [];
    /// <summary>
    /// The key of these four dictionaries is the sector number that the grid gives for a thing's
    /// position.
    /// </summary>
    private readonly Dictionary<int, List<SpatialObject>> spatialObjects = [];
    private readonly Dictionary<int, List<FlockSpawn>> flockPlaces = [];
    private readonly Dictionary<int, List<StaticVoidZone>> voidZones = [];
    private readonly Dictionary<int, List<CameraBounds>> cameraBounds = [];

    public void Bake(Scene scene)
    {
        foreach (var root in scene.Roots) Sort(root, isFree: false);
        // Numbers are given after sorting and before the helpers are made. Things with a number of
        // their own keep it, so a computed one may coincide with it; FindProblems reports such
        // twins.
        foreach (var named in spatialObjects.Values.SelectMany(list => list))
            if (named.SpatialObjectId == SpatialObject.NonInitializedId) named.gameObjectId = NumberOf(named);
        var helpers = scene.Add("Helpers", o =>
        {
            o.Add(new PDOHelper { PseudoDynObjects = [.. props] });
            o.Add(new JumperHelper { jumpers = [.. jumpers] });
            // Passes the list itself, where the other helpers get new collections. It must not be
            // changed after this.
            o.Add(new StaticCollidersHelper { colliders = solids });
            o.Add(new SemiStaticBatchingHelper { SectorStaticObjects = [.. details], StaticGlobal = [.. standing] });
            o.Add(new CustomLodHelper { Entities = [.. lods] });
            o.Add(new SpatialObjectHelper { sectorContainers = BySector(spatialObjects) });
            o.Add(new SpawnFlockHelper { sectorContainers = BySector(flockPlaces) });
            o.Add(new VoidZoneHelper { sectorContainers = BySector(voidZones) });
            o.Add(new CameraBoundsHelper { sectorContainers = BySector(cameraBounds) });
        });
        helpers.SiblingIndex = 0; // first, because the managers search from the top
    }

    /// <summary>The faults of the location, each with its place.</summary>
    /// <param name="ways">The paths on which people walk.</param>
    public List<string> FindProblems(Networks ways)
    {
        var problems = new List<string>();
        // Holds the boxes among the solids; colliders of other shapes are left out, so the tests
        // below don't notice them.
        var walls = new WallMap(solids);
        var bySector = new Dictionary<int, int>();
        foreach (var prop in props)
        {
            var place = prop.Transform.Position;
            // A prop outside is still counted, under whatever number the grid returns for it.
            var sector = grid.GetSector(place, out _, out _, out var isOutside);
            if (isOutside) Complain(prop, "stands outside the sectors and would never be seen");
            if (prop.Get<Collider>() is null) Complain(prop, "has no collider");
            // Tested half a metre up, because a prop's own position may be level with the floor it
            // stands on.
            if (walls.Has(place + Vector3.UnitY * 0.5f)) Complain(prop, "stands in a wall");
            bySector[sector] = bySector.GetValueOrDefault(sector) + 1;
        }
        // Sixteen props in a sector pass; the seventeenth brings one complaint for the whole
        // sector.
        foreach (var (sector, count) in bySector)
            if (count > MostPropsInSector) problems.Add($"{count} props in the sector around {Written(grid.GetSectorCenter(sector))}: they would appear late.");
        foreach (var jumper in jumpers)
        {
            var place = jumper.Transform.Position;
            // Tests points 2, 4, 6, 8 and 10 metres along the direction of the throw. The first
            // hit ends the loop, so that a jumper is reported once.
            for (var height = 2f; height < 12; height += 2)
                if (walls.Has(place + Maths.Normalise(jumper.Force) * height))
                {
                    Complain(jumper, "throws against a wall");
                    break;
                }
            // Links hold indices into the same list of points, so each link gives one stretch of
            // path to compare with the jumper.
            if (ways.Foot.Exists(point => point.Links.Exists(next => IsBeside(place, point.Place, ways.Foot[next].Place))))
                Complain(jumper, "throws everybody who walks by");
        }
        foreach (var zone in voidZones.Values.SelectMany(list => list))
        {
            if (!VoidZoneRecords.All.entities.Exists(kind => kind.voidZoneName == zone.GetVoidZoneName()))
                Complain(zone, $"holds \"{zone.GetVoidZoneName()}\", which does not exist");
            if (ways.Foot.Exists(point => zone.ContainsWorldPoint(point.Place))) Complain(zone, "hurts everybody who walks by");
        }
        foreach (var flock in flockPlaces.Values.SelectMany(list => list))
            if (flock.Anchors.Count == 0 || flock.SpawnPositions.Count == 0) Complain(flock, "has nobody, or nowhere to go");
        // One complaint for each shared number, naming the first and the last thing. If three
        // things have the number 7, the second isn't mentioned.
        foreach (var twins in spatialObjects.Values.SelectMany(list => list).GroupBy(one => one.SpatialObjectId).Where(group => group.Count() > 1))
            Complain(twins.First(), $"shares its number {twins.Key} with {twins.Last().Object.Name}");
        return problems;

        void Complain(Component one, string what) => problems.Add($"{one.Object.Name} at {Written(one.Transform.Position)} {what}.");
        static string Written(Vector3 place) => FormattableString.Invariant($"{place.X:F0}, {place.Y:F0}, {place.Z:F0}");
    }

    /// <summary>Whether a place is in reach of somebody who walks from one point to the next.</summary>
    private static bool IsBeside(Vector3 place, Vector3 from, Vector3 to)
    {
        // Height is left out here and below, so a path that passes over or under the place counts
        // as beside it.
        var way = (to - from) with { Y = 0 };
        // The share of the way at which the walker is nearest to the place, kept between the two
        // points. The lower bound avoids a division by zero when both points coincide. From (0, 0,
        // 0) to (10, 0, 0), a place at (4, 5, 1.5) gives 40 / 100 = 0.4; the nearest point is (4,
        // 0, 0), 1.5 metres away and so in reach.
        var share = Maths.Clamp01(Vector3.Dot(place - from, way) / MathF.Max(way.LengthSquared(), 0.01f));
        return ((from + way * share - place) with { Y = 0 }).Length() < ReachOfWalkers;
    }

    /// <param name="isFree">Whether one of the object's parents can move.</param>
    private void Sort(SceneObject o, bool isFree)
    {
        // From here on the flag includes the object itself, and the children inherit it. It keeps
        // colliders that can move out of the static solids.
        isFree |= o.Get<Body>() is not null || o.Get<PseudoDynamicObject>() is not null;
        foreach (var component in o.Components)
            switch (component)
            {
                case PseudoDynamicObject prop: props.Add(prop); break;
                case SimpleJumper jumper: jumpers.Add(jumper); break;
                // A collider that fails one of these conditions matches no later case and is
                // passed over.
                case Collider { IsTrigger: false } solid when !isFree && o.Layer == GameLayers.City: solids.Add(solid); break;
                // Stores the object, not the component, because the batching helper takes objects.
                case StandsStill still: (still.IsDetail ? details : standing).Add(o); break;
                case CustomLod lod: lods.Add(lod); break;
                case SpatialObject named: File(spatialObjects, named); break;
                case FlockSpawn place: File(flockPlaces, place); break;
                case StaticVoidZone zone: File(voidZones, zone); break;
                case CameraBounds bounds: File(cameraBounds, bounds); break;
            }
        foreach (var child in o.Children) Sort(child, isFree);
    }

    private void File<T>(Dictionary<int, List<T>> bySector, T one) where T : Component
    {
        var sector = grid.GetSector(one.Transform.Position, out _, out _, out _);
        if (!bySector.TryGetValue(sector, out var list)) bySector[sector] = list = [];
        list.Add(one);
    }

    /// <summary>
    /// Only sectors that hold something get a container.
    /// </summary>
    private static SectorContainer[] BySector<T>(Dictionary<int, List<T>> bySector) where T : Component =>
        [.. bySector.Select(pair => new SectorContainer(pair.Key, [.. pair.Value]))];

    /// <summary>A number that identifies a thing. It only changes with the thing's name or position.</summary>
    private static int NumberOf(SpatialObject one)
    {
        var place = one.Transform.Position;
        // An FNV-1a hash, taken over characters instead of bytes. It gives the same number in
        // every run, which string.GetHashCode doesn't.
        var hash = 2166136261u;
        // Positions are rounded to whole metres, so a shift from 3.1 to 3.4 keeps the number. Two
        // things of the same name within the same rounded metre get the same one.
        foreach (var letter in $"{one.Object.Name} {(int)MathF.Round(place.X)} {(int)MathF.Round(place.Y)} {(int)MathF.Round(place.Z)}")
            hash = (hash ^ letter) * 16777619;
        // Clears the highest bit, so that the number is never negative.
        return (int)(hash & int.MaxValue);
    }

    /// <summary>Finds the solid boxes near a place quickly.</summary>
    private sealed class WallMap
    {
        private const float Cell = 30;
        private readonly Dictionary<(int, int), List<BoxCollider>> cells = [];

        public WallMap(IEnumerable<Collider> solids)
        {
            foreach (var box in solids.OfType<BoxCollider>())
            {
                // A box is entered in every cell that its bounds touch, so Has needs to look in
                // one cell only. Bounds from 25 to 65 along X fill the cells 0, 1 and 2. Height
                // has no part in the key.
                var (low, high) = (box.Bounds.Min, box.Bounds.Max);
                for (var x = Index(low.X); x <= Index(high.X); x++)
                    for (var z = Index(low.Z); z <= Index(high.Z); z++)
                    {
                        if (!cells.TryGetValue((x, z), out var list)) cells[(x, z)] = list = [];
                        list.Add(box);
                    }
            }
        }

        public bool Has(Vector3 place)
        {
            if (!cells.TryGetValue((Index(place.X), Index(place.Z)), out var near)) return false;
            foreach (var box in near)
            {
                // Measured in the box's own axes, so a turned box is tested by its true shape and
                // not by its wider bounds. A point exactly on a face is outside.
                var inside = Vector3.Abs(box.Transform.ToLocal(place) - box.Center);
                if (inside.X < box.Size.X / 2 && inside.Y < box.Size.Y / 2 && inside.Z < box.Size.Z / 2) return true;
            }
            return false;
        }

        /// <summary>
        /// Rounds down, so that cells are equally wide on both sides of zero: -10 belongs to cell
        /// -1, where a plain cast would put it into cell 0.
        /// </summary>
        private static int Index(float value) => (int)MathF.Floor(value / Cell);
    }
}
