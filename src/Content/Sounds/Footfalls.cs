namespace Ostrel.Zelkor.Content;

/// <summary>
/// The steps of somebody whom a <see cref="Walker"/> moves. The sound depends on the ground. It is
/// played with every step of the animation, after a jump, and at a fall into water.
/// </summary>
internal sealed class Footfalls : Behaviour, IBean
{
    private const float Running = 2.6f, Hard = 3.5f, PushOff = 1.5f, Shortest = 0.1f;

    /// <summary>The kinds of ground, in the order of <see cref="Matter"/>.</summary>
    private static readonly string[] grounds = ["concrete", "grass", "wood", "metal", "sand", "water"];

    private static readonly SoundClip[][] walks = Takes("walk"), runs = Takes("run"), lands = Takes("land");
    private static readonly SoundClip[] splashes = [.. Audio.Takes("water.splash.small")], bigSplashes = [.. Audio.Takes("water.splash.big")];

    [Inject] private IWaterManager waterManager = null!;

    private readonly RandomSource chance = new(3);
    private Walker? walker;
    private bool wasGrounded = true, wasWet = true;
    private float lastStep;

    /// <summary>All sounds of steps. They are prepared beforehand, so that no step is heard late.</summary>
    public static IEnumerable<SoundClip> All => walks.Concat(runs).Concat(lands).SelectMany(takes => takes).Concat(bigSplashes);

    protected override void OnEnable() => Need<Animator>().Happened += OnClipEvent;
    protected override void OnDisable() => Need<Animator>().Happened -= OnClipEvent;

    protected override void OnStep()
    {
        walker ??= Get<Walker>();
        var isGrounded = walker is { IsRunning: true, IsGrounded: true };
        if (isGrounded && !wasGrounded && walker!.LandingSpeed < -Hard) Play(lands, volume: Math.Min(1.4f, -walker.LandingSpeed / 7));
        if (!isGrounded && wasGrounded && walker is { IsRunning: true } && Need<Body>().Velocity.Y > PushOff) Play(runs, volume: 0.8f);
        wasGrounded = isGrounded || walker is not { IsRunning: true };

        var isWet = waterManager.IsInWater(Transform.Position);
        if (isWet && !wasWet && Need<Body>().Velocity.Y is < -2 and var fall) Play(fall < -6 ? bigSplashes : splashes, volume: 1);
        wasWet = isWet;
    }

    private void OnClipEvent(ClipEvent moment)
    {
        // While two ways of walking are blended, both report the same step.
        if (moment.Name != "Step" || walker is not { IsRunning: true, IsGrounded: true } || Time.Now - lastStep < Shortest) return;
        var speed = (Need<Body>().Velocity with { Y = 0 }).Length();
        if (speed > 0.3f) Play(speed > Running ? runs : walks, volume: 1);
    }

    private void Play(SoundClip[][] kind, float volume)
    {
        lastStep = Time.Now;
        Play(kind[(int)MatterBelow()], volume);
    }

    private void Play(SoundClip[] takes, float volume)
    {
        var sounds = World.Part<Sounds>();
        sounds.SetVolume(sounds.Play(chance.Pick(takes), Transform.Position, SoundSources.OfSteps), volume);
    }

    private Matter MatterBelow()
    {
        var at = Transform.Position;
        return waterManager.IsInWater(at) ? Matter.Water : walker!.Ground is { IsAlive: true } below ? Matters.Of(below, at) : Matter.Stone;
    }

    private static SoundClip[][] Takes(string gait) => Array.ConvertAll(grounds, ground => Audio.Takes($"step.{ground}.{gait}").ToArray());
}
