namespace Ostrel.Zelkor.Mission;

/// <summary>Takes a view gently behind somebody who has walked on for a while without a look around.</summary>
internal struct ViewBehind
{
    /// <summary>
    /// In degrees. The further a walker goes aside from the view, the slower it turns after him, and not at all when he comes
    /// towards it: his keys mean ways across the view, so it would lead him in circles.
    /// </summary>
    private const float GoesAlong = 60, ComesTowards = 150;

    /// <summary>Seconds for which whoever goes aside may only mean to get past something.</summary>
    private const float StepAside = 0.8f;

    /// <summary>Seconds for which he has gone another way than straight ahead or back.</summary>
    private float turnedFor;

    /// <summary>Seconds for which he has walked since somebody turned the view.</summary>
    public float Walked { get; private set; }

    public void BeginAnew() => Walked = 0;
    public void Walk(float deltaTime) => Walked += deltaTime;

    /// <summary>Every frame, whoever turns the view.</summary>
    public void Watch(bool goesAside, float deltaTime) => turnedFor = goesAside ? turnedFor + deltaTime : 0;

    /// <param name="direction">Where it looks when it is there.</param>
    /// <param name="speed">Per second.</param>
    /// <param name="since">Seconds for which it has done so: it begins gently, within the first.</param>
    public readonly void Turn(ref DummyStats view, Vector3 direction, Vector3 up, float speed, float since, float deltaTime)
    {
        var goal = Maths.LookRotation(direction, up, view.ReqRotation);
        var aside = Maths.Angle(Vector3.Transform(Vector3.UnitZ, view.ReqRotation), direction);
        speed = speed * Maths.Clamp01(since) * Maths.InverseLerp(ComesTowards, GoesAlong, aside);
        var heading = view.RotationY * Maths.ToDegrees;
        CameraUtils.TurnTowards(ref view, goal, Maths.PerFrame(speed / 60, deltaTime));
        // What he runs into turns him, but not the view, and neither does a step aside round it.
        view.RotationY = Maths.LerpAngle(heading, view.RotationY * Maths.ToDegrees, turnedFor - StepAside) * Maths.ToRadians;
        view.ReqRotation = CameraUtils.GetRotation(ref view.RotationX, ref view.RotationY);
    }
}
