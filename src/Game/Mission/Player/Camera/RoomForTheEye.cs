namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Makes things fade that stand in the camera's way, such as cars. The camera may then stand in them or behind them. A thing fades as a whole, so
/// that nobody sees the player through the seats of a car.
/// </summary>
/// <param name="ornaments">The layers of triggers around things that are only drawn.</param>
/// <param name="props">Trees, posts and the like.</param>
internal sealed class RoomForTheEye(LayerMask vehicles, LayerMask people, LayerMask ornaments, LayerMask props)
{
    private const float Radius = 0.4f, FadeTime = 0.15f;

    /// <summary>
    /// People who stand in the way disappear at once and do not fade. They stay hidden for at least this many seconds, so that they do not flicker.
    /// </summary>
    private const float TimeAway = 0.4f;

    /// <summary>Metres from the lens within which a head would fill the edge of the picture.</summary>
    private const float RoomForHeads = 0.9f;

    private const float Head = 1.6f;

    /// <summary>When the player's own head hides the view.</summary>
    private const float
        AtHisHead = 0.5f, // metres from the lens to the middle of his head at most
        Hair = 0.2f, // metres from that middle to the side
        FreeView = 15; // degrees around the middle of the view that must be free of it

    /// <summary>Metres before the player within which a car does not fade, because he may stand beside it.</summary>
    private const float RoomBesideHim = 1.3f;

    /// <summary>Metres.</summary>
    private const float
        Crown = 3.5f, // from the trunk of a felled tree to the end of its crown
        RoomBehindVehicle = 1.5f; // behind the player's vehicle, within which things do not fade

    /// <summary>Metres.</summary>
    private const float
        RoomForOthers = 3, // from the middle of the player's vehicle, within which others do not fade
        Slim = 0.2f; // from the line of sight, within which they are in the way

    /// <summary>How opaque a felled tree stays that hides the player's car, unless the lens is inside it.</summary>
    private const float Veil = 0.35f;

    /// <summary>The number of points on the line of sight to the vehicle at which a tree may hide it.</summary>
    private const int LooksOnTheWay = 6;

    private readonly Collider[] around = new Collider[24];
    private readonly List<Thing> things = [], spare = [];
    private readonly List<ObjectView> seen = [];
    private Vector3 lens;
    private SceneObject followed = null!;

    private Vector3 Chest => followed.Transform.Position + new Vector3(0, 1.2f, 0);

    /// <summary>The line of sight up to the player, without its last part, where a car may stand beside him.</summary>
    private Form OnTheWay => Chest - lens is var way && way.Length() - RoomBesideHim is > 0 and var clear
        ? Form.Capsule(lens, lens + Maths.Normalise(way) * clear, Radius) : Form.Sphere(lens, Radius);

    /// <param name="place">The middle of the nearest plane.</param>
    /// <param name="ahead">Where the camera looks.</param>
    /// <param name="target">What the camera follows.</param>
    public void Process(Vector3 place, Vector3 ahead, SceneObject target, ICameraBehaviour? view, FightView fight, float deltaTime)
    {
        (lens, followed) = (place, target);
        foreach (var thing in things) thing.IsMet = false;
        if (view is ThirdPersonCameraBehaviour) LookPastPeople(fight.IsGiant ? null : fight.Opponent?.Object.Root);
        if (view is ThirdPersonCameraBehaviour && HidesView(ahead)) Meet(followed.Root);
        MeetAll(Form.Sphere(lens, Radius), vehicles);
        if (view is ThirdPersonCameraBehaviour) LookPastParkedCars(isFight: fight.Opponent is not null);
        if (view is VehicleCameraBehaviour) LookAlongRoad();
        MeetAll(OnTheWay, new(ornaments, triggers: true));
        for (var i = things.Count - 1; i >= 0; i--)
        {
            if (!things[i].Fade(deltaTime)) continue;
            spare.Add(things[i]);
            things.RemoveAt(i);
        }
        Array.Clear(around);
    }

    /// <summary>Whether the thing is completely hidden at the moment.</summary>
    public bool IsAway(SceneObject root)
    {
        foreach (var thing in things)
            if (thing.Root == root) return thing is { IsMet: true, Left: 0 };
        return false;
    }

    /// <summary>Whether the player's own head hides the view, because walls leave the lens no other place. He then fades.</summary>
    private bool HidesView(Vector3 ahead)
    {
        var way = followed.Transform.Position + new Vector3(0, Head, 0) - lens;
        return way.Length() is < AtHisHead and var far && Maths.Angle(way, ahead) - MathF.Asin(MathF.Min(1, Hair / far)) * Maths.ToDegrees < FreeView;
    }

    /// <summary>Hides people who stand between the lens and the player, or right before the lens.</summary>
    /// <param name="opponent">This person stays visible, unless he stands right before the lens and hides everybody else.</param>
    private void LookPastPeople(SceneObject? opponent)
    {
        var way = Chest - lens;
        foreach (var collider in Find(Form.Capsule(lens, Chest - Maths.Normalise(way) * 0.75f, 0.25f), people))
        {
            var root = collider.Object.Root;
            if (root == followed.Root || root == opponent && !FillsPicture(root)) continue;
            if (Vector3.Dot(root.Transform.Position - followed.Transform.Position, way) < 0) Meet(root, isPerson: true);
        }
        foreach (var collider in Find(Form.Sphere(lens, RoomForHeads), people))
            if (collider.Object.Root != followed.Root && collider.Object.Root != opponent) Meet(collider.Object.Root, isPerson: true);
    }

    /// <summary>Makes cars fade that hide the player. In a fight, cars in the foreground fade as well.</summary>
    private void LookPastParkedCars(bool isFight)
    {
        if (isFight) MeetAll(OnTheWay, vehicles);
        var way = Chest - lens;
        if (way.Length() > RoomBesideHim)
            MeetAll(Form.Capsule(lens, followed.Transform.Position + new Vector3(0, Head, 0) - Maths.Normalise(way) * RoomBesideHim / 2, Slim / 4), vehicles);
    }

    /// <summary>Makes other vehicles fade that hide the player's own, and trees that it has felled.</summary>
    private void LookAlongRoad()
    {
        var way = Chest - lens;
        if (way.Length() is > RoomForOthers and var far) MeetAll(Form.Capsule(lens, lens + way * (1 - RoomForOthers / far), Slim), vehicles);
        way = followed.Transform.Position + Vector3.UnitY - lens;
        if (way.Length() is not (> RoomBehindVehicle and var length)) return;
        var end = lens + way * (1 - RoomBehindVehicle / length);
        foreach (var collider in Find(Form.Capsule(lens, end, Crown), props))
            if (collider.Body is not null && Hides(collider.Object.Root, lens, end))
                Meet(collider.Object.Root, left: Hides(collider.Object.Root, lens, lens) ? 0 : Veil);
    }

    private Span<Collider> Find(in Form form, in QueryFilter filter) => around.AsSpan(0, Physics.Overlap(form, around, filter));

    private void MeetAll(in Form form, in QueryFilter filter)
    {
        foreach (var collider in Find(form, filter))
            if (collider.Object.Root != followed.Root) Meet(collider.Object.Root);
    }

    private bool Hides(SceneObject root, Vector3 from, Vector3 to)
    {
        seen.Clear();
        root.FindAll(seen);
        foreach (var view in seen)
            for (var i = 0; i <= LooksOnTheWay; i++)
                if (view.Bounds.Has(Vector3.Lerp(from, to, (float)i / LooksOnTheWay))) return true;
        return false;
    }

    private bool FillsPicture(SceneObject one) => Vector3.Distance(one.Transform.Position with { Y = lens.Y }, lens) < RoomForHeads;

    /// <param name="left">How opaque the thing stays, from 0 to 1.</param>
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

        /// <summary>Fades the thing or brings it back. True when it is fully visible again.</summary>
        public bool Fade(float deltaTime)
        {
            away = IsMet ? TimeAway : away - deltaTime;
            // A thing that goes back to its pool must be fully visible.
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
