namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lets a body speak and listen while the game stands still: an unseen double acts, and the body takes over its pose.
/// Afterwards its own animations go on where they were.
/// </summary>
public sealed class DialogActor : Behaviour
{
    private const float Easing = 0.3f, SecondsPerLetter = 0.055f;

    internal Animator understudy = null!;

    private Pose pose = null!;
    private float weight, speaksFor;
    private string rest = "";

    public Animator? Body { get; private set; }

    /// <summary>Whether this person has no part in the current talk. His body then returns to its own animations.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>The point that this person looks at; null while he looks ahead.</summary>
    public Vector3? Gaze { get; set; }

    public Vector3 Eyes => Body!.PositionOf(HumanBone.Head) + new Vector3(0, 0.1f, 0);

    public void Enter(Animator body)
    {
        if (Body != body)
        {
            (Body, weight) = (body, 0);
            understudy.Skeleton = body.Skeleton;
            pose = new(body.Skeleton);
        }
        (IsLeaving, Gaze) = (false, null);
        Object.IsActive = true;
    }

    public void Leave() => IsLeaving = true;

    /// <param name="how">The animation state while the line is spoken.</param>
    /// <param name="then">The animation state after the line.</param>
    public void Speak(string line, string how, string then)
    {
        understudy.Play(how, Easing);
        (speaksFor, rest) = (0.5f + line.Length * SecondsPerLetter, then);
    }

    public void Listen(string how)
    {
        understudy.Play(how, Easing);
        speaksFor = 0;
    }

    protected override void OnCreate() => understudy.Solving += _ =>
    {
        if (Gaze is { } point) understudy.LookAt(point, 0.8f, 0.15f);
    };

    protected override void OnLateFrame()
    {
        var delta = Time.UnscaledDelta;
        weight = Maths.MoveTowards(weight, IsLeaving ? 0 : 1, delta / Easing);
        if (!Body.IsAlive || weight == 0 && IsLeaving)
        {
            Body = null;
            Object.IsActive = false;
            return;
        }
        if (speaksFor > 0 && (speaksFor -= delta) <= 0) understudy.Play(rest, Easing);
        var figure = Body!.Figure.Transform;
        Transform.Place(figure.Position, figure.Rotation);
        Transform.LocalScale = figure.Scale;
        understudy.Capture(pose);
        Body.Blend(pose, weight * weight * (3 - 2 * weight));
    }

    protected override void OnCheck() => Require(understudy is not null);
}
