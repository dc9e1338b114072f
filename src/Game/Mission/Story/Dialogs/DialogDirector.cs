using static Ostrel.Zelkor.Mission.DialogShot;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Places the camera in a conversation. It tries a list of pictures, the best one first, and takes the first in which nothing is hidden.
/// If there is none, it takes the picture in which the least is hidden.
/// </summary>
public sealed class DialogDirector : Behaviour
{
    /// <summary>Metres between two people who are shown in one picture. If they stand closer together or farther apart, each is shown alone.</summary>
    private const float NearestTalk = 1.3f, LongestTalk = 4.5f;

    /// <summary>The greatest difference in height between the feet of two people who talk, in metres.</summary>
    private const float Step = 0.5f;

    /// <summary>Metres between the upper and lower edge of the picture, when one person is shown alone.</summary>
    private const float
        Close = 1.05f, // he speaks
        OnThePhone = 1.4f; // he listens to his phone

    /// <summary>Metres from the camera to a person who is shown alone.</summary>
    private const float Near = 2.3f;

    /// <summary>Metres by which the line of sight to a vehicle falls on each metre.</summary>
    private const float
        Level = 0.08f, // the camera looks past other vehicles
        OverRoofs = 0.45f; // the camera looks over the roofs of other vehicles

    /// <summary>Degrees between the direction in which a person looks and the direction to the camera, when he is shown alone.</summary>
    private static readonly float[]
        before = [26, 48, 75], // the camera sees his face
        behind = [110, 150]; // the camera sees his back

    /// <summary>Degrees between the direction in which a vehicle stands and the direction to the camera.</summary>
    private static readonly float[] around = [-35, 35, -65, 65, -110, 110, -150, 150];

    /// <summary>Degrees by which a caller may be turned so that the camera sees his face.</summary>
    private static readonly float[] turns = [0, 45, -45, 90, -90, 135, -135, 180];

    /// <summary>Where the player may stand to talk to somebody. The first free position is taken.</summary>
    private static readonly float[]
        waysUp = [0, 30, -30, 60, -60], // degrees round the other person, from the side on which the player is
        talks = [GoodTalk, 2.5f, 3.2f]; // metres from the other person; the longer ones reach across a desk

    internal LayerMask
        obstacles, // everything that can hide a face
        people, // passers-by, who can be made invisible
        things; // what stands about in the street, and can be made invisible

    internal DialogStage stage = null!;

    private readonly List<DialogShot> shots = [];
    private DialogExtras extras = null!;
    private DialogSight sight = null!;
    private Animator? player;

    /// <summary>What carries the player while he is not on his feet, for example a vehicle.</summary>
    private SceneObject? seat;

    /// <summary>The side of the player on which the camera stays: 1 is his right, -1 his left.</summary>
    private float side = 1;

    /// <param name="player">The player's body; null while he is not on his feet.</param>
    /// <param name="seat">What carries him then, for example a vehicle. It is shown as a whole.</param>
    /// <param name="other">The person whom he talks to; null if he phones.</param>
    public void Begin(Animator? player, SceneObject seat, Animator? other)
    {
        // A player who phones is alone. He stands on the right of the picture and looks to the left, where the text is.
        (this.player, this.seat, side) = (player, seat, other is null ? -1 : 1);
        if (player is null) return;
        sight.Show(player.Object.Root, other?.Object.Root);
        if (other is null) TurnToLens(player);
        else if (CountHidden(1) > CountHidden(-1)) side = -1;

        int CountHidden(float hand) =>
            sight.CountHidden(OverShoulder(player, other, hand), player, other) + sight.CountHidden(OverShoulder(other, player, -hand), other, player);
    }

    /// <summary>Finds a place from which one person can talk to another without shouting. False if there is none, or if he already stands well.</summary>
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
            // A desk may stand between the two, but the player must not be moved over it, nor into a third person.
            Vector3 chest = new(0, 1.2f, 0), hip = new(0, 0.8f, 0);
            if (Physics.IsFree(Form.Sphere(place + chest, 0.2f), people)
                && sight.HasRoom(place + chest) && sight.IsFree(place + chest, to + chest) && sight.HasRoom(place + hip)
                && sight.IsFree(place + hip, from + hip)) return true;
        }
        return false;
    }

    /// <summary>Chooses the best picture of the speaker, and makes the camera take it.</summary>
    /// <param name="target">What the camera follows. It stands where the speaker stands, and looks where he looks.</param>
    /// <param name="speaker">Null if he sits in a vehicle, which is then shown as a whole.</param>
    /// <param name="isClosest">Whether a speaker who is shown alone fills the picture.</param>
    public void Frame(Transform target, Animator? speaker, Animator? listener, bool isClosest)
    {
        var isClose = speaker is not null && listener is not null
            && Vector3.Distance(speaker.Transform.Position, listener.Transform.Position) is > NearestTalk and < LongestTalk;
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

    /// <summary>Shows everybody and everything again that was made invisible for the camera.</summary>
    public void ShowAll() => extras.ComeBack();

    protected override void OnCheck() => Require(stage is not null);

    protected override void OnCreate()
    {
        extras = new(people, things, stage);
        sight = new(obstacles, extras.IsPasser);
    }

    protected override void OnLateFrame() => extras.StayAway();

    /// <summary>Turns a caller until the camera can see his face. If he looked at a wall, there would be no room for the camera.</summary>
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

    /// <summary>The first picture in which nothing is hidden, or else the one in which the least is hidden.</summary>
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

    /// <summary>Adds pictures over the listener's shoulder, and of both people from the side. The camera changes to the other side only if it must.</summary>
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
        // A speaker who stands before a wall can only be seen from behind.
        foreach (var angle in behind)
            foreach (var sign in (ReadOnlySpan<float>)[hand, -hand])
                shots.Add(Alone(feet, ahead, Near, height, eyes - 0.15f * height, sign * angle, lacks + DialogSight.Face));
        shots.Add(Alone(feet, ahead, 1.2f, 0.9f, eyes - 0.1f, hand * before[0], lacks));
    }

    /// <summary>Adds pictures of one person from the front.</summary>
    private void AddFace(Animator speaker, Vector3 feet, Vector3 ahead, float height, int lacks = 0)
    {
        var (middle, hand) = (EyesOf(speaker) - feet.Y - 0.15f * height, HandOf(speaker));
        foreach (var sign in (ReadOnlySpan<float>)[hand, -hand])
            foreach (var angle in before) shots.Add(Alone(feet, ahead, Near, height, middle, sign * angle, lacks));
    }

    /// <summary>The side of a speaker on which the camera stays: 1 is his right. For the two people it differs, because they face each other.</summary>
    private float HandOf(Animator speaker) => speaker == player ? side : -side;
}
