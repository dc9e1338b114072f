namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The camera looks past cars, so it may stand in one. What it stands in fades for as long as it does: nobody beside a car
/// wants to see himself through its seats.
/// </summary>
internal sealed class RoomForTheEye
{
    private const float Radius = 0.4f, FadeTime = 0.15f;

    /// <summary>People are gone at once instead of opening pixel by pixel, and at least so long: nobody flickers at the edge.</summary>
    private const float TimeAway = 0.4f;

    /// <summary>Whoever is nearer than this would fill the picture's edge with his head.</summary>
    private const float RoomForHeads = 0.9f;

    private const float Head = 1.6f;

    /// <summary>Metres before him within which a car stays: he may stand beside it.</summary>
    private const float RoomBesideHim = 1.3f;

    /// <summary>Metres from the trunk of a felled tree to the end of its crown, and before a vehicle within which things stay.</summary>
    private const float Crown = 3.5f, RoomBehindVehicle = 1.5f;

    /// <summary>Vans and lorries between the lens and a vehicle go too. The metres before its middle in which they stay, and how far they may reach into the view.</summary>
    private const float RoomForOthers = 3, Slim = 0.2f;

    /// <summary>Whoever drives may be caught in a felled tree, so as much of it stays to be seen, unless the lens is in it.</summary>
    private const float Veil = 0.35f;

    /// <summary>At so many places on the way to the vehicle one looks for what hides it.</summary>
    private const int LooksOnTheWay = 6;

    private readonly Collider[] around = new Collider[24];
    private readonly List<Thing> things = [], spare = [];
    private readonly List<ObjectView> seen = [];

    /// <param name="place">The middle of the nearest plane.</param>
    /// <param name="own">What the camera follows, which has a way of its own to fade.</param>
    /// <param name="ornaments">Triggers that mean the whole of what they belong to.</param>
    /// <param name="people">Those of them who stand between the two, or right at the lens, go as a whole.</param>
    /// <param name="opponent">Whom one fights one wants to see, unless he stands right before the lens and nobody else can be seen.</param>
    /// <param name="loose">Things of these that have given way and lie between the two.</param>
    public void Process(Vector3 place, SceneObject own, LayerMask layers, LayerMask ornaments, float deltaTime, LayerMask people = default, SceneObject? opponent = null, bool isFight = false, LayerMask loose = default)
    {
        foreach (var thing in things) thing.IsMet = false;
        if (people != default)
        {
            var chest = own.Transform.Position + new Vector3(0, 1.2f, 0);
            var way = chest - place;
            var between = Physics.Overlap(Form.Capsule(place, chest - Maths.Normalise(way) * 0.75f, 0.25f), around, people);
            foreach (var collider in around.AsSpan(0, between))
            {
                var root = collider.Object.Root;
                if (root == own.Root || root == opponent && !FillsPicture(root, place)) continue;
                if (Vector3.Dot(root.Transform.Position - own.Transform.Position, way) < 0) Meet(root, isPerson: true);
            }
            var close = Physics.Overlap(Form.Sphere(place, RoomForHeads), around, people);
            foreach (var collider in around.AsSpan(0, close))
                if (collider.Object.Root != own.Root && collider.Object.Root != opponent) Meet(collider.Object.Root, isPerson: true);
        }
        // In a fight a parked car must not fill the foreground either.
        var towards = own.Transform.Position + new Vector3(0, 1.2f, 0) - place;
        var clear = towards.Length() - RoomBesideHim;
        var (atLens, onTheWay) = (Form.Sphere(place, Radius), clear > 0 ? Form.Capsule(place, place + Maths.Normalise(towards) * clear, Radius) : Form.Sphere(place, Radius));
        MeetAll(isFight ? onTheWay : atLens, layers, own);
        if (loose != default && towards.Length() is > RoomForOthers and var far) MeetAll(Form.Capsule(place, place + towards * (1 - RoomForOthers / far), Slim), layers, own);
        // On foot one looks over cars, but not over vans.
        if (people != default && clear > 0) MeetAll(Form.Capsule(place, own.Transform.Position + new Vector3(0, Head, 0) - Maths.Normalise(towards) * RoomBesideHim / 2, Slim / 4), layers, own);
        MeetAll(onTheWay, new(ornaments, triggers: true), own);
        if (loose != default && own.Transform.Position + Vector3.UnitY - place is var ahead && ahead.Length() is > RoomBehindVehicle and var length)
        {
            var end = place + ahead * (1 - RoomBehindVehicle / length);
            var found = Physics.Overlap(Form.Capsule(place, end, Crown), around, loose);
            foreach (var collider in around.AsSpan(0, found))
                if (collider.Body is not null && Hides(collider.Object.Root, place, end)) Meet(collider.Object.Root, left: Hides(collider.Object.Root, place, place) ? 0 : Veil);
        }
        for (var i = things.Count - 1; i >= 0; i--)
        {
            if (!things[i].Fade(deltaTime)) continue;
            spare.Add(things[i]);
            things.RemoveAt(i);
        }
        Array.Clear(around);
    }

    /// <summary>Whether nothing of it is to be seen at the moment.</summary>
    public bool IsAway(SceneObject root)
    {
        foreach (var thing in things)
            if (thing.Root == root) return thing is { IsMet: true, Left: 0 };
        return false;
    }

    private void MeetAll(in Form form, in QueryFilter filter, SceneObject own)
    {
        var count = Physics.Overlap(form, around, filter);
        foreach (var collider in around.AsSpan(0, count))
            if (collider.Object.Root != own.Root) Meet(collider.Object.Root);
    }

    private bool Hides(SceneObject root, Vector3 from, Vector3 to)
    {
        root.FindAll(seen);
        foreach (var view in seen)
            for (var i = 0; i <= LooksOnTheWay; i++)
                if (view.Bounds.Has(Vector3.Lerp(from, to, (float)i / LooksOnTheWay))) return true;
        return false;
    }

    private static bool FillsPicture(SceneObject one, Vector3 lens) => Vector3.Distance(one.Transform.Position with { Y = lens.Y }, lens) < RoomForHeads;

    /// <param name="left">The share of it that can still be seen.</param>
    private void Meet(SceneObject root, bool isPerson = false, float left = 0)
    {
        foreach (var thing in things)
        {
            if (thing.Root != root) continue;
            thing.Left = thing.IsMet ? MathF.Min(thing.Left, left) : left;
            thing.IsMet = true;
            return;
        }
        var met = spare.Count > 0 ? spare[^1] : new();
        spare.Remove(met);
        met.Begin(root, isPerson);
        met.Left = left;
        things.Add(met);
    }

    private sealed class Thing
    {
        private readonly List<ObjectView> views = [];
        private float opacity, away;
        private bool isPerson;

        public SceneObject? Root { get; private set; }
        public bool IsMet { get; set; }
        public float Left { get; set; }

        public void Begin(SceneObject root, bool isPerson)
        {
            (Root, opacity, IsMet, this.isPerson) = (root, 1, true, isPerson);
            root.FindAll(views);
        }

        /// <summary>True when it is whole again.</summary>
        public bool Fade(float deltaTime)
        {
            away = IsMet ? TimeAway : away - deltaTime;
            // Whatever is taken away comes back whole.
            opacity = !Root!.IsAlive || !Root.IsActiveInHierarchy ? 1
                : isPerson ? away > 0 ? 0 : 1
                : Maths.MoveTowards(opacity, IsMet ? Left : 1, deltaTime / FadeTime);
            foreach (var view in views)
                if (view.IsAlive) view.Opacity = opacity;
            if (opacity < 1) return false;
            views.Clear();
            Root = null;
            return true;
        }
    }
}
