using static Ostrel.Zelkor.Mission.DialogShot;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Places the camera in a conversation. It knows places for it, the best picture first, and takes the first one from which all
/// who belong in the picture are seen. If there is none, it takes the one from which most of them is.
/// </summary>
public sealed class DialogDirector : Behaviour
{
    /// <summary>In metres. People farther apart are shown one by one, and so are those who stand too close.</summary>
    private const float NearestTalk = 1.3f, LongestTalk = 4.5f;

    /// <summary>Up to so high a step still leads to somebody.</summary>
    private const float Step = 0.5f;

    /// <summary>Metres between the edges of the picture: of a speaker alone, and of somebody who phones.</summary>
    private const float Close = 1.05f, OnThePhone = 1.4f;

    /// <summary>Metres from the camera to somebody alone.</summary>
    private const float Near = 2.3f;

    /// <summary>Metres that the view sinks for each metre ahead, to see a vehicle beside others, and over their roofs.</summary>
    private const float Level = 0.08f, OverRoofs = 0.45f;

    /// <summary>From the way a speaker looks to the camera, if he is shown alone: from before him, and from behind.</summary>
    private static readonly float[] before = [26, 48, 75], behind = [110, 150];

    /// <summary>Round a vehicle.</summary>
    private static readonly float[] around = [-35, 35, -65, 65, -110, 110, -150, 150];

    /// <summary>How far who phones turns for the camera.</summary>
    private static readonly float[] turns = [0, 45, -45, 90, -90, 135, -135, 180];

    /// <summary>Round whom one walks up to, and how far from him one stops, in metres. Who stands behind a desk is talked to from before it.</summary>
    private static readonly float[] waysUp = [0, 30, -30, 60, -60], talks = [GoodTalk, 2.5f, 3.2f];

    /// <summary>What hides a face, and of that, people and what stands about in the street.</summary>
    internal LayerMask obstacles, people, things;

    internal DialogStage stage = null!;

    private readonly List<DialogShot> shots = [];
    private DialogExtras extras = null!;
    private DialogSight sight = null!;
    private Animator? player;

    /// <summary>What the player sits in, stands on or hangs from, if it is not his own feet.</summary>
    private SceneObject? seat;

    /// <summary>On which hand of the player the camera stays: 1 is the right one.</summary>
    private float side = 1;

    /// <param name="player">Nobody if he is not on his feet.</param>
    /// <param name="seat">What he belongs to, which is then seen as a whole.</param>
    /// <param name="other">Whom he talks to, if anybody is there.</param>
    public void Begin(Animator? player, SceneObject seat, Animator? other)
    {
        // Who is alone stands on the right of the picture and looks to the left, where his words are.
        (this.player, this.seat, side) = (player, seat, other is null ? -1 : 1);
        if (player is null) return;
        sight.Show(player.Object.Root, other?.Object.Root);
        if (other is null) TurnToLens(player);
        else if (CountHidden(1) > CountHidden(-1)) side = -1;

        int CountHidden(float hand) => sight.CountHidden(OverShoulder(player, other, hand), player, other) + sight.CountHidden(OverShoulder(other, player, -hand), other, player);
    }

    /// <summary>Finds a place from which one talks to somebody without shouting. False if there is none, or one stands there already.</summary>
    public bool FindPlace(Animator body, Animator other, out Vector3 place)
    {
        var (from, to) = (body.Transform.Position, other.Transform.Position);
        place = from;
        var way = (from - to) with { Y = 0 };
        if (way.Length() is > NearestTalk and < GoodTalk + 0.5f || way.Length() < 0.1f) return false;
        sight.Show(body.Object.Root, other.Object.Root);
        foreach (var angle in waysUp)
        foreach (var distance in talks)
        {
            place = to + Vector3.Transform(Vector3.Normalize(way), Maths.Euler(0, angle, 0)) * distance;
            if (!Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 1 + Step, out var ground, obstacles) || ground.Point.Y > to.Y + Step) continue;
            place = ground.Point;
            // One talks across a desk, but does not step over it, nor onto somebody's feet.
            Vector3 chest = new(0, 1.2f, 0), hip = new(0, 0.8f, 0);
            if (Physics.IsFree(Form.Sphere(place + chest, 0.2f), people)
                && sight.HasRoom(place + chest) && sight.IsFree(place + chest, to + chest) && sight.HasRoom(place + hip) && sight.IsFree(place + hip, from + hip)) return true;
        }
        return false;
    }

    /// <summary>Turns what the camera follows towards the place from which the speaker is seen best.</summary>
    /// <param name="target">Stands where he stands and looks where he looks.</param>
    /// <param name="speaker">None if he sits in a vehicle, which is then seen as a whole.</param>
    /// <param name="isClosest">Shown alone, he fills the picture.</param>
    public void Frame(Transform target, Animator? speaker, Animator? listener, bool isClosest)
    {
        var isClose = speaker is not null && listener is not null && Vector3.Distance(speaker.Transform.Position, listener.Transform.Position) is > NearestTalk and < LongestTalk;
        shots.Clear();
        if (speaker is null) AddVehicle(target);
        else
        {
            if (isClose) AddBoth(speaker, listener!);
            AddAlone(speaker, target, isClosest ? Close : OnThePhone, lacks: isClose ? DialogSight.Face : 0);
        }
        sight.Show(speaker?.Object.Root ?? seat, listener?.Object.Root);
        var shot = Choose(speaker, isClose ? listener : null, out _);
        ShowAll();
        extras.StepAside(shot.Lens, target.Position, speaker, listener, player);
        shot.Aim(target);
    }

    /// <summary>Whoever was in the way is there again.</summary>
    public void ShowAll() => extras.ComeBack();

    protected override void OnCheck() => Require(stage is not null);

    protected override void OnCreate()
    {
        extras = new(people, things, stage);
        sight = new(obstacles, extras.IsPasser);
    }

    protected override void OnLateFrame() => extras.StayAway();

    /// <summary>Nobody has to look at a wall while he phones: then there would be no place from which to see his face.</summary>
    private void TurnToLens(Animator caller)
    {
        var (ahead, least) = (caller.Transform.Forward, int.MaxValue);
        foreach (var turn in turns)
        {
            var way = Vector3.Transform(ahead, Maths.Euler(0, turn, 0));
            shots.Clear();
            AddFace(caller, caller.Transform.Position, way, OnThePhone);
            var shot = Choose(caller, null, out var hidden);
            // From beside him one sees little but an ear and the phone.
            if (!sight.HasView(shot) || Vector3.Dot(shot.Lens - shot.Feet, way) < Near / 2) hidden++;
            if (hidden >= least) continue;
            least = hidden;
            if (turn != 0) caller.Transform.Forward = way;
            if (hidden == 0) return;
        }
    }

    /// <summary>The first place from which nothing is hidden, or else the one from which least is.</summary>
    private DialogShot Choose(Animator? speaker, Animator? listener, out int hidden)
    {
        (var best, hidden) = (shots[^1], int.MaxValue);
        foreach (var shot in shots)
        {
            var count = sight.CountHidden(shot, speaker, listener);
            if (count >= hidden) continue;
            (best, hidden) = (shot, count);
            if (hidden == 0) break;
        }
        return best;
    }

    private void AddVehicle(Transform target)
    {
        foreach (var drop in (ReadOnlySpan<float>)[Level, OverRoofs])
            foreach (var angle in around) shots.Add(Alone(target.Position, target.Forward, 6.5f, 3.4f, 0.9f, angle, drop: drop));
        shots.Add(Alone(target.Position, target.Forward, 4, 3, 0.9f, around[0]));
    }

    /// <summary>Over the shoulder of whoever listens, or past both of them. Always from the same side of both, if that can be.</summary>
    private void AddBoth(Animator speaker, Animator listener)
    {
        foreach (var hand in (ReadOnlySpan<float>)[HandOf(speaker), -HandOf(speaker)])
        {
            shots.Add(OverShoulder(speaker, listener, hand));
            shots.Add(OverShoulder(speaker, listener, hand, back: 0.9f));
            shots.Add(Beside(speaker, listener, hand));
        }
    }

    private void AddAlone(Animator speaker, Transform target, float height, int lacks)
    {
        var (feet, ahead, eyes, hand) = (target.Position, target.Forward, EyesOf(speaker) - target.Position.Y, HandOf(speaker));
        AddFace(speaker, feet, ahead, height, lacks);
        // Whoever has a wall before him is rather seen from behind than not at all.
        foreach (var angle in behind)
            foreach (var sign in (ReadOnlySpan<float>)[hand, -hand]) shots.Add(Alone(feet, ahead, Near, height, eyes - 0.15f * height, sign * angle, lacks + DialogSight.Face));
        shots.Add(Alone(feet, ahead, 1.2f, 0.9f, eyes - 0.1f, hand * before[0], lacks));
    }

    /// <summary>Somebody alone, from before him.</summary>
    private void AddFace(Animator speaker, Vector3 feet, Vector3 ahead, float height, int lacks = 0)
    {
        var (middle, hand) = (EyesOf(speaker) - feet.Y - 0.15f * height, HandOf(speaker));
        foreach (var sign in (ReadOnlySpan<float>)[hand, -hand])
            foreach (var angle in before) shots.Add(Alone(feet, ahead, Near, height, middle, sign * angle, lacks));
    }

    /// <summary>To whoever looks the other way, the same side is the other hand.</summary>
    private float HandOf(Animator speaker) => speaker == player ? side : -side;
}
