namespace Ostrel.Zelkor.Mission;

/// <summary>Turns a view to what is to be seen, as soon as hand and keys leave it the time.</summary>
internal struct Glance
{
    /// <summary>How fast it turns, per second, and how near to the middle that has to be, in degrees.</summary>
    private const float TurnSpeed = 5, Seen = 8;

    /// <summary>Degrees. With a key held, the view turns only until a threat is in the picture, for his way turns with it.</summary>
    private const float InPicture = 22;

    /// <summary>
    /// Seconds without a key before it turns to what can wait. After setting off he has seen something himself, and a key let go for a moment is no
    /// rest.
    /// </summary>
    private const float LooksAround = 0.7f;

    /// <summary>
    /// Seconds for which the hand must leave the view alone before it turns to anything. In a look around one lifts the mouse in between, and the
    /// hand has the last word.
    /// </summary>
    private const float HandRests = 0.35f;

    private Vector3? goal;
    private float patience, sinceKey, untouched;

    public void Begin(Vector3 place, bool isThreat) => (goal, patience, sinceKey, untouched) = (place, isThreat ? -1 : LooksAround, 0, 0);

    public void End() => goal = null;

    /// <summary>Every frame, whoever turns the view.</summary>
    public void Wait(bool isKeyHeld, float deltaTime) => (sinceKey, untouched) = (isKeyHeld ? 0 : sinceKey + deltaTime, untouched + deltaTime);

    /// <returns>Whether it holds the view.</returns>
    public bool Turn(ref DummyStats view, Vector3 from, bool isFight, float deltaTime)
    {
        if (goal is not { } place || untouched <= HandRests || sinceKey <= patience) return false;
        var way = (place - from) with { Y = 0 };
        var ahead = Vector3.Transform(Vector3.UnitZ, view.ReqRotation) with { Y = 0 };
        if (isFight || way.Length() < 1 || Maths.Angle(ahead, way) < (sinceKey > 0 ? Seen : InPicture)) goal = null;
        else CameraUtils.TurnTowards(ref view, Maths.LookRotation(way), Maths.PerFrame(TurnSpeed / 60, deltaTime));
        return true;
    }
}
