namespace Ostrel.Zelkor.Mission;

/// <summary>Turns the view to a place that the player should see, as soon as he neither looks around nor steers.</summary>
internal struct Glance
{
    private const float
        TurnSpeed = 5, // how fast the view turns, per second
        Seen = 8; // degrees from the middle of the picture within which the place counts as seen

    /// <summary>Degrees. While a key is held, a place within this angle counts as seen, because the player's direction would turn with the view.</summary>
    private const float InPicture = 22;

    /// <summary>
    /// Seconds without a key before the view turns to something that is no threat. After a shorter pause the player may just run on.
    /// </summary>
    private const float LooksAround = 0.7f;

    /// <summary>Seconds without look input before the view turns. A player who looks around lifts the mouse now and then.</summary>
    private const float HandRests = 0.35f;

    private Vector3? goal;
    private float patience, sinceKey, untouched;

    public void Begin(Vector3 place, bool isThreat) => (goal, patience, sinceKey, untouched) = (place, isThreat ? -1 : LooksAround, 0, 0);

    public void End() => goal = null;

    /// <summary>Call it every frame, whatever turns the view.</summary>
    public void Wait(bool isKeyHeld, float deltaTime) => (sinceKey, untouched) = (isKeyHeld ? 0 : sinceKey + deltaTime, untouched + deltaTime);

    /// <returns>Whether it turns the view now.</returns>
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
