/*
 * Watches the state of the BaseFlock on its object in each frame and voices it with cries near the
 * middle of the flock. One countdown spaces the cries, and only a change from Idle to Run cuts it
 * short.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Plays the cries of a flock of gulls: few while it rests, many when it takes off, and some while it circles.</summary>
internal sealed class FlockVoice : Behaviour
{
    private static readonly SoundStyle style = new() { Group = Mixer.City, Near = 14, Far = 200, Spread = 0.08f };
    private static readonly SoundClip[] cries = [.. Audio.Takes("bird.gull")], wings = [.. Audio.Takes("bird.wings")];

    private readonly RandomSource chance = new(11);
    private BaseFlock? flock;
    private FlockState before = FlockState.ReadyForSpawn;
    private float wait;

    protected override void OnFrame()
    {
        flock ??= Need<BaseFlock>();
        var state = flock.CurrentState;
        // The countdown stands still here, and a flock that goes straight from this state to Run
        // gets no burst of wings.
        if (state == FlockState.ReadyForSpawn)
        {
            before = state;
            return;
        }
        if (state == FlockState.Run && before == FlockState.Idle)
        {
            for (var i = 0; i < 3; i++) Sound(wings);
            Sound(cries);
            // Replaces whatever is left of a resting pause, up to 20 seconds, so a second cry soon
            // follows the first.
            wait = 0.7f;
        }
        before = state;
        wait -= Time.Delta;
        if (wait > 0) return;
        Sound(cries);
        wait = state == FlockState.Run ? chance.Range(2f, 6) : chance.Range(7f, 20);
    }

    private void Sound(SoundClip[] takes) => World.Part<Sounds>().Play(chance.Pick(takes), flock!.FlockWorldCenter() + chance.InSphere() * 3, style);
}
