namespace Ostrel.Zelkor.Mission;

/// <summary>Turns the view gently behind a player who has walked for a while without looking around.</summary>
internal struct ViewBehind
{
    /// <summary>
    /// Degrees between the player's direction and the view. The view must turn slowly if he goes aside, and not at all if he comes towards
    /// it: his keys mean directions in the view, so it would lead him in circles.
    /// </summary>
    private const float
        GoesAlong = 60, // up to which it turns at full speed
        ComesTowards = 150; // from which on it does not turn

    /// <summary>Seconds in which a player who goes aside may only be walking round something.</summary>
    private const float StepAside = 0.8f;

    /// <summary>Seconds for which the player has not gone straight ahead or back.</summary>
    private float turnedFor;

    /// <summary>Seconds for which the player has walked since he last turned the view.</summary>
    public float Walked { get; private set; }

    public void BeginAnew() => Walked = 0;
    public void Walk(float deltaTime) => Walked += deltaTime;

    /// <summary>Call it every frame, whatever turns the view.</summary>
    public void Watch(bool goesAside, float deltaTime) => turnedFor = goesAside ? turnedFor + deltaTime : 0;

    /// <param name="direction">The direction of the view at the end of the turn.</param>
    /// <param name="speed">How fast it turns, per second.</param>
    /// <param name="since">Seconds since the turn began. It is gentle in the first one.</param>
    public readonly void Turn(ref DummyStats view, Vector3 direction, Vector3 up, float speed, float since, float deltaTime)
    {
        var goal = Maths.LookRotation(direction, up, view.ReqRotation);
        var aside = Maths.Angle(Vector3.Transform(Vector3.UnitZ, view.ReqRotation), direction);
        speed = speed * Maths.Clamp01(since) * Maths.InverseLerp(ComesTowards, GoesAlong, aside);
        var heading = view.RotationY * Maths.ToDegrees;
        CameraUtils.TurnTowards(ref view, goal, Maths.PerFrame(speed / 60, deltaTime));
        // An obstacle that turns the player does not turn the view, and neither does a step aside round it.
        view.RotationY = Maths.LerpAngle(heading, view.RotationY * Maths.ToDegrees, turnedFor - StepAside) * Maths.ToRadians;
        view.ReqRotation = CameraUtils.GetRotation(ref view.RotationX, ref view.RotationY);
    }
}
