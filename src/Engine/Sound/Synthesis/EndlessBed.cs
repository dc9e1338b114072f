/*
 * Mixes an endless stereo stream from overlapping pieces of a few takes. Read plays one piece and,
 * near its end, blends in the next, which then takes its place while Choose picks a successor.
 * Takes are calculated in the background, and the first one stands in for those not yet ready.
 */
namespace Ostrel.Engine;

/// <summary>A background sound that does not repeat. It fades between random pieces of several takes.</summary>
public sealed class EndlessBed : ISoundStream
{
    /// <summary>
    /// All are counted in frames. Shortest has to be at least twice Fade, because a piece spends
    /// one fade coming and another going.
    /// </summary>
    private const int Arrival = Sounds.Rate / 2, Fade = 3 * Sounds.Rate, Shortest = 7 * Sounds.Rate, Longest = 16 * Sounds.Rate;

    /// <summary>
    /// Gives each bed another seed, so that two beds do not choose the same pieces.
    /// </summary>
    private static int opened;

    private readonly RandomSource chance = new(Interlocked.Increment(ref opened));
    private readonly Task<SoundData>[] takes;
    private Piece playing, next;
    private int age;

    /// <param name="take">Calculates a take with two channels. It may be called on any thread.</param>
    public EndlessBed(Func<int, SoundData> take, int count)
    {
        // Calculated at once on the caller's thread, so that Choose has a finished take from the
        // start.
        var first = take(0);
        takes = [Task.FromResult(first), .. Enumerable.Range(1, count - 1).Select(i => Task.Run(() => take(i)))];
        playing = Choose();
        next = Choose();
    }

    public bool Ended => false;

    public void Read(Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += 2)
        {
            // The next piece has already played its first frames during the fade and simply goes
            // on from there.
            if (playing.Left == 0) (playing, next) = (next, Choose());
            var (left, right) = playing.Next();
            if (playing.Left < Fade)
            {
                // For noise, sine and cosine keep the loudness constant during the fade.
                var (comes, goes) = MathF.SinCos((Fade - playing.Left) * (MathF.PI / 2 / Fade));
                var (otherLeft, otherRight) = next.Next();
                (left, right) = (left * goes + otherLeft * comes, right * goes + otherRight * comes);
            }
            if (age < Arrival)
            {
                var loudness = (float)age++ / Arrival;
                (left, right) = (left * loudness, right * loudness);
            }
            (stereo[i], stereo[i + 1]) = (left, right);
        }
    }

    private Piece Choose()
    {
        var take = takes[chance.Range(0, takes.Length)];
        // Asking for the result of an unfinished take would block the sound, and a failed one
        // would throw.
        var samples = (take.IsCompletedSuccessfully ? take : takes[0]).Result.Samples;
        // Doubling the frame number gives an even index, so left and right are not swapped.
        return new(samples, chance.Range(0, samples.Length / 2) * 2, chance.Range(Shortest, Longest));
    }

    /// <summary>
    /// A struct that changes as it plays, so it must be advanced in its field and not in a copy.
    /// </summary>
    private struct Piece(short[] samples, int at, int left)
    {
        public int Left { get; private set; } = left;

        public (float Left, float Right) Next()
        {
            Left--;
            var heard = (samples[at] / 32768f, samples[at + 1] / 32768f);
            at += 2;
            // A piece that reaches the end of its take goes on at the beginning.
            if (at >= samples.Length) at = 0;
            return heard;
        }
    }
}
