namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Places the camera in a conversation: over the shoulder of whoever is talked to, always from the same side of both, and
/// where nothing hides the speaker's face.
/// </summary>
public sealed class DialogDirector : Behaviour
{
    /// <summary>Metres between two who talk. Those farther apart are shown one by one, and so are those who stand too close.</summary>
    private const float
        NearestTalk = 1.3f,
        LongestTalk = 4.5f,
        GoodTalk = 1.8f;

    /// <summary>Up to so high a step still leads to somebody.</summary>
    private const float Step = 0.5f;

    /// <summary>Metres from a seat to the corners of most vehicles.</summary>
    private const float VehicleSize = 3;

    /// <summary>Metres from a seat within which only the driver himself is.</summary>
    private const float SeatSize = 0.8f;

    /// <summary>Metres around the middle between lens and speaker in which a passer-by would fill half of the picture.</summary>
    private const float Foreground = 1.1f;

    /// <summary>Metres from the eyes to above the hair, and how far a taller listener may push the speaker's face down.</summary>
    private const float Crown = 0.15f, MostRise = 0.4f;

    /// <summary>Metres that the camera needs around it.</summary>
    private const float Room = 0.2f;

    /// <summary>Metres from the middle of a face to its side.</summary>
    private const float HalfFace = 0.2f;

    /// <summary>Metres in which nothing may stand.</summary>
    private const float
        RoomForLens = 0.9f, // around the lens
        RoomForLook = 0.3f, // around its way to a face
        RoomForBody = 0.45f; // around a body

    /// <summary>From the way a speaker looks to the camera, if he is shown alone, and how far who phones turns for it.</summary>
    private static readonly float[] angles = [26, 48, 75], waysUp = [0, 30, -30, 60, -60], around = [-35, 35, -65, 65, -110, 110, -150, 150], turns = [0, 45, -45, 90, -90, 135, -135, 180];

    /// <summary>In metres. Somebody behind a desk is talked to from before it.</summary>
    private static readonly float[] talks = [GoodTalk, 2.5f, 3.2f];

    /// <summary>What hides a face.</summary>
    internal LayerMask obstacles;

    /// <summary>Those who may stand at the door of a vehicle, before the one who talks in it.</summary>
    internal LayerMask people;

    /// <summary>What stands about in the street.</summary>
    internal LayerMask things;

    internal DialogStage stage = null!;

    private readonly List<ObjectView> hidden = [], found = [];
    private readonly Hit[] hits = new Hit[16];
    private readonly Collider[] touched = new Collider[16];
    private Animator? player;

    /// <summary>On which hand of the player the camera stays: 1 is the right one.</summary>
    private float side = 1;

    /// <param name="other">The one he talks to, if anybody is there.</param>
    public void Begin(Animator? player, Animator? other)
    {
        // Alone, he stands on the right of the picture and looks to the left, where his words are.
        (this.player, side) = (player, other is null ? -1 : 1);
        if (player is null) return;
        if (other is null)
        {
            TurnToLens(player);
            return;
        }
        var right = CountFree();
        side = -1;
        if (CountFree() <= right) side = 1;

        int CountFree() => (IsFree(OverShoulder(player, other), player, other) ? 1 : 0) + (IsFree(OverShoulder(other, player), other, player) ? 1 : 0);
    }

    /// <summary>On the phone he does not face a wall: then there would be no place from which to see his face.</summary>
    private void TurnToLens(Animator caller)
    {
        var (feet, ahead) = (caller.Transform.Position, caller.Transform.Forward);
        foreach (var turn in turns)
        {
            var way = Vector3.Transform(ahead, Maths.Euler(0, turn, 0));
            if (!FindFace(feet, way, caller, 1.4f, mayBeWatched: true, out _)) continue;
            if (turn != 0) caller.Transform.Forward = way;
            return;
        }
    }

    /// <summary>Finds a place from which one talks to somebody without shouting. False if there is none, or one stands there already.</summary>
    public bool FindPlace(Animator body, Animator other, out Vector3 place)
    {
        var (from, to) = (body.Transform.Position, other.Transform.Position);
        place = from;
        var way = (from - to) with { Y = 0 };
        if (way.Length() is > NearestTalk and < GoodTalk + 0.5f || way.Length() < 0.1f) return false;
        foreach (var angle in waysUp)
        foreach (var distance in talks)
        {
            place = to + Vector3.Transform(Vector3.Normalize(way), Maths.Euler(0, angle, 0)) * distance;
            if (!Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 1 + Step, out var ground, obstacles) || ground.Point.Y > to.Y + Step) continue;
            place = ground.Point;
            // One talks across a desk, but does not step over it.
            Vector3 chest = new(0, 1.2f, 0), hip = new(0, 0.8f, 0);
            if (IsOpen(place + chest, to + chest, body, other) && IsOpen(place + hip, from + hip, body, other)) return true;
        }
        return false;
    }

    /// <summary>Turns what the camera follows towards the place from which the speaker is seen best.</summary>
    /// <param name="target">Stands where he stands and looks where he looks.</param>
    /// <param name="speaker">None if he sits in a vehicle, which is then seen as a whole.</param>
    /// <param name="isClosest">Shown alone, he fills the picture.</param>
    public void Frame(Transform target, Animator? speaker, Animator? listener, bool isClosest)
    {
        var shot = FindFree(target, speaker, listener, isClosest);
        ShowAll();
        MakeRoom(shot.From with { Y = target.Position.Y + shot.Middle.Y + 0.2f }, target.Position, speaker, listener);
        var way = (shot.From - target.Position) with { Y = 0 };
        var distance = MathF.Sqrt(way.LengthSquared() - shot.Middle.X * shot.Middle.X);
        target.Forward = Vector3.Transform(way, Maths.Euler(0, MathF.Atan2(shot.Middle.X, distance) * Maths.ToDegrees, 0));
        var framing = target.Object.Get<DialogFraming>()!;
        (framing.Distance, framing.Height, framing.Middle) = (distance, shot.Height, shot.Middle);
    }

    /// <summary>Those who were in the way are there again.</summary>
    public void ShowAll()
    {
        foreach (var view in hidden)
            if (view.IsAlive) view.Opacity = 1;
        hidden.Clear();
    }

    protected override void OnCheck() => Require(stage is not null);

    /// <summary>The camera on foot has views of its own about who is to be seen, until the last of them has faded in.</summary>
    protected override void OnLateFrame()
    {
        foreach (var view in hidden)
            if (view.IsAlive) view.Opacity = 0;
    }

    /// <summary>Time stands still, so whoever passes by just then would stay in the picture, or in one of the two, for as long as they talk.</summary>
    private void MakeRoom(Vector3 lens, Vector3 seat, Animator? speaker, Animator? listener)
    {
        Clear(Form.Sphere(lens, RoomForLens));
        // A vehicle is seen from far off, so whoever stands before it hides more of it than one who leans on its door.
        if (speaker is null) Clear(Form.Capsule(lens, Maths.MoveTowards(seat with { Y = lens.Y }, lens, SeatSize + Foreground), Foreground));
        foreach (var body in (ReadOnlySpan<Animator?>)[speaker, listener, player])
        {
            if (body is null) continue;
            var (feet, eyes) = (body.Transform.Position, body.Transform.Position with { Y = EyesOf(body) });
            Clear(Form.Capsule(feet + new Vector3(0, RoomForBody, 0), eyes, RoomForBody));
            if (body != speaker) continue;
            Clear(Form.Capsule(lens, eyes, RoomForLook));
            // Nearer than he is, half of a stranger would fill the edge of the picture.
            Clear(Form.Capsule(lens, Maths.MoveTowards(eyes, lens, 2 * Foreground), Foreground));
        }
        foreach (var thing in touched.AsSpan(0, Physics.Overlap(Form.Sphere(lens, LongestTalk), touched, things)))
        {
            Find(thing.Object.Root);
            if (found.Exists(view => view.Bounds.Has(lens))) Hide();
        }

        void Clear(Form form)
        {
            foreach (var near in touched.AsSpan(0, Physics.Overlap(form, touched, people)))
            {
                // People in a vehicle belong to it.
                if (near.Object.Root is var root && (root.Get<Animator>() is not { } passer || stage.Has(passer))) continue;
                Find(root);
                Hide();
            }
        }

        void Find(SceneObject root)
        {
            found.Clear();
            root.FindAll(found);
        }

        void Hide()
        {
            foreach (var view in found)
                if (view.Opacity > 0) hidden.Add(view);
            OnLateFrame();
        }
    }

    /// <summary>After getting out of a car, or falling, he stands in a moment.</summary>
    private static float EyesOf(Animator body)
    {
        var height = 0.1f;
        for (var bone = (int)HumanBone.Head; bone >= 0; bone = body.Skeleton.ParentOf(bone)) height += body.Skeleton.Joints[bone].Y;
        return body.Figure.Transform.ToWorld(new(0, height, 0)).Y;
    }

    private Shot FindFree(Transform target, Animator? speaker, Animator? listener, bool isClosest)
    {
        if (speaker is null)
        {
            foreach (var angle in around)
                if (Alone(target.Position, target.Forward, 6.5f, 3.4f, 0.9f, angle) is var whole && IsVehicleFree(whole, target.Position)) return whole;
            return Alone(target.Position, target.Forward, 4, 3, 0.9f, around[0]);
        }
        var isClose = listener is not null && Vector3.Distance(speaker.Transform.Position, listener.Transform.Position) is > NearestTalk and < LongestTalk;
        if (isClose)
            foreach (var back in (ReadOnlySpan<float>)[1.5f, 0.9f])
                if (OverShoulder(speaker, listener!, back) is var both && IsFree(both, speaker, listener)) return both;
        var (eyes, height) = (EyesOf(speaker) - target.Position.Y, isClosest ? 1.05f : 1.4f);
        // Rather with nobody else before the lens.
        foreach (var mayBeWatched in (ReadOnlySpan<bool>)[false, true])
            if (FindFace(target.Position, target.Forward, speaker, height, mayBeWatched, out var face)) return face;
        // With a wall before him he is rather seen from behind than not at all.
        foreach (var angle in around)
            if (MathF.Abs(angle) > angles[^1] && Alone(target.Position, target.Forward, 2.3f, height, eyes - 0.15f * height, angle) is var shot && IsFree(shot, speaker, null)) return shot;
        return Alone(target.Position, target.Forward, 1.2f, 0.9f, eyes - 0.1f, HandOf(speaker) * angles[0]);
    }

    /// <summary>Somebody alone, from before him.</summary>
    private bool FindFace(Vector3 feet, Vector3 ahead, Animator speaker, float height, bool mayBeWatched, out Shot shot)
    {
        var (middle, hand) = (EyesOf(speaker) - feet.Y - 0.15f * height, HandOf(speaker));
        foreach (var sign in (ReadOnlySpan<float>)[hand, -hand])
            foreach (var angle in angles)
            {
                shot = Alone(feet, ahead, 2.3f, height, middle, sign * angle);
                if (IsFree(shot, speaker, null) && (mayBeWatched || IsUnwatched(shot, speaker))) return true;
            }
        shot = default;
        return false;
    }

    /// <summary>To whoever looks the other way, the same side is the other hand.</summary>
    private float HandOf(Animator speaker) => speaker == player ? side : -side;

    /// <param name="back">Metres behind the listener. From farther away he takes less of the picture.</param>
    private Shot OverShoulder(Animator speaker, Animator listener, float back = 1.5f)
    {
        var (from, to, hand) = (speaker.Transform.Position, listener.Transform.Position, HandOf(speaker));
        var way = (to - from) with { Y = 0 };
        // From close by his back would hide half of the other's face.
        var aside = 0.35f + 0.33f * back + MathF.Max(0, GoodTalk - way.Length());
        var height = 1.45f;
        var (middle, upperEdge) = (EyesOf(speaker) - 0.22f, height / 2 * back / (way.Length() + back));
        // The listener's head stays in the picture.
        middle += Maths.Clamp(EyesOf(listener) + Crown - upperEdge - middle, 0, MostRise);
        way = Maths.Normalise(way);
        return new(to + way * back + Vector3.Cross(Vector3.UnitY, way) * (hand * aside), height, new(hand * 0.22f, middle - from.Y));
    }

    /// <summary>He looks a little past the camera, and has room there.</summary>
    private static Shot Alone(Vector3 feet, Vector3 ahead, float distance, float height, float middle, float angle) =>
        new(feet + Vector3.Transform(ahead, Maths.Euler(0, angle, 0)) * distance, height, new(MathF.Sign(angle) * height * 0.2f, middle));

    private bool IsFree(Shot shot, Animator speaker, Animator? listener)
    {
        var (from, face) = (shot.From with { Y = speaker.Transform.Position.Y + shot.Middle.Y + 0.25f }, speaker.Transform.Position with { Y = EyesOf(speaker) });
        // A thin post before it, or beside the way, hides half of it.
        var half = Vector3.Cross(Vector3.UnitY, Maths.Normalise((face - from) with { Y = 0 })) * HalfFace;
        return IsOpen(from, face, speaker, listener) && IsOpen(from, face - half, speaker, listener) && IsOpen(from, face + half, speaker, listener)
            && IsOpen(from, face - new Vector3(0, 0.75f, 0), speaker, listener)
            && (listener is null || listener.Transform.Position with { Y = EyesOf(listener) } is var head && IsOpen(from, head, speaker, listener) && IsOpen(from, head - half, speaker, listener) && IsOpen(from, head + half, speaker, listener));
    }

    private bool IsUnwatched(Shot shot, Animator speaker)
    {
        var middle = Vector3.Lerp(shot.From, speaker.Transform.Position, 0.5f) with { Y = EyesOf(speaker) - 0.3f };
        foreach (var near in touched.AsSpan(0, Physics.Overlap(Form.Sphere(middle, Foreground), touched, people)))
            if (near.Object.Root != speaker.Object.Root) return false;
        return true;
    }

    /// <summary>What is hit last is the vehicle itself.</summary>
    private bool IsVehicleFree(Shot shot, Vector3 seat)
    {
        var (from, to) = (shot.From + new Vector3(0, 1.4f, 0), seat + new Vector3(0, 0.9f, 0));
        var way = to - from;
        return Physics.IsFree(Form.Sphere(from, Room), obstacles) && !Physics.Ray(from, Vector3.Normalize(way), way.Length() - VehicleSize, out _, obstacles)
            && !Physics.Ray(from, Vector3.Normalize(way), way.Length() - SeatSize, out _, people);
    }

    /// <summary>Whether there is room at a place, and nothing between it and another but these two.</summary>
    private bool IsOpen(Vector3 from, Vector3 to, Animator one, Animator? other)
    {
        foreach (var near in touched.AsSpan(0, Physics.Overlap(Form.Sphere(from, Room), touched, obstacles)))
            if (Hides(near.Object.Root)) return false;
        foreach (var hit in hits.AsSpan(0, Physics.RayAll(from, Maths.Normalise(to - from), Vector3.Distance(from, to), hits, obstacles)))
            if (Hides(hit.Root)) return false;
        return true;

        bool Hides(SceneObject root) => root != one.Object.Root && root != other?.Object.Root;
    }

    /// <param name="From">Where the camera stands; its height follows from the rest.</param>
    /// <param name="Height">Metres of the speaker between the edges of the picture.</param>
    /// <param name="Middle">Metres from his feet to the middle of the picture, to the right and up.</param>
    private readonly record struct Shot(Vector3 From, float Height, Vector2 Middle);
}
