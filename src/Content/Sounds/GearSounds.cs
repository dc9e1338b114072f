/*
 * Builds the sounds of gear, fire and interface out of noise, tones and filters, and enters them
 * in a SoundBank by name. Add hands the bank one recipe for each sound, either as a single sound
 * or as a loop, and the recipe gets a SoundKit that supplies the raw signals and the random draws.
 * Layers are scaled and summed, with knocks, clicks and wobble borrowed from GunSounds and
 * BodySounds. Flame, Beat and Call hold the recipes that are shared or too long to stand in line.
 * Loops pass 0 as the length of a layer where single sounds pass seconds.
 */
using static System.Math;

namespace Ostrel.Zelkor.Content;

/// <summary>Fire, sparks, cloth in the wind, the player's heart, voices on the police radio.</summary>
public static class GearSounds
{
    public static void Add(SoundBank bank)
    {
        bank.Once("gun.silenced.shot", 5, -24, k =>
            k.Noise(0.09).LowPass(1100).Decay(0.05) * 1.4 + GunSounds.Clack(k, 2300, 0.05) * 0.35 + BodySounds.Thud(k, 140, 0.05) * 0.5);
        bank.Loop("gun.frost.fire", 3, -18, k => k.Noise().BandPass(3200, 0.6).Gain(GunSounds.Wobble(k, 17, 0.5)) * 0.6
            + k.Scatter(0, 22, () => k.Struck(0.2, k.Between(2600, 5200), 0.12, 0.6, SoundKit.Glass)) * 0.12);

        // Scatter takes a function and not a finished signal, so each crackle can draw its own
        // band and decay.
        bank.Loop("fire.burn", 6, -27, k => k.Pink().LowPass(420).Gain(GunSounds.Wobble(k, 5, 0.5)) * 0.9
            + k.Scatter(0, 26, () => k.Noise(0.02).BandPass(k.Between(900, 3800), 1.5).Decay(k.Between(0.004, 0.02))) * 0.9);
        // The fire of a petrol bomb. The sound lasts as long as the ground burns.
        bank.Once("fire.patch", 3, -22, k =>
            (k.Pink(8.5).LowPass(t => 380 + 1800 * Exp(-t * 5)).Gain(GunSounds.Wobble(k, 5, 0.5)) * 0.9
                + k.Scatter(8.5, 24, () => k.Noise(0.02).BandPass(k.Between(900, 3800), 1.5).Decay(k.Between(0.004, 0.02))) * 0.9)
                .Shape((0, 0), (0.08, 1), (1.2, 0.6), (6.5, 0.5), (8.5, 0)));
        // The centre of the band falls from 2400 Hz towards 900 as the first burst settles. The
        // layers last 7.5 seconds and the envelope reaches zero at 7.5, so these numbers must
        // change together.
        bank.Once("water.jet", 3, -21, k => (k.Noise(7.5).BandPass(t => 900 + 1500 * Exp(-t * 3), 0.5) + k.Pink(7.5).LowPass(500) * 0.6
            + k.Scatter(7.5, 40, () => BodySounds.Bubble(k, k.Between(350, 1200))) * 0.2).Shape((0, 0), (0.03, 1), (1.6, 0.7), (6.4, 0.6), (7.5, 0)));
        // Chests hum softly.
        bank.Loop("chest.glow", 4, -33, k => (k.Sine(0, 440) + k.Sine(0, 660) * 0.6 + k.Sine(0, 880.5) * 0.3).Gain(t => 0.55 + 0.45 * Sin(Tau * t / 2))
            + k.Scatter(0, 2.5, () => k.Sine(0.4, k.Pick(1760, 2640, 1320.0)).Attack(0.01).Decay(0.35), 0.8) * 0.25);
        // The last function drops from 1 to about 0.12 within the 0.35 seconds, so the crackle
        // dies away.
        bank.Once("spark", 5, -25, k =>
            k.Scatter(0.35, 60, () => k.Noise(0.012).HighPass(2500).Decay(0.006), 0.8, t => Exp(-t * 6))
            + k.Tone(0.2, SoundKit.Wave.Saw, 100).BandPass(1800, 1).Decay(0.12) * 0.3);
        // The tone climbs from 95 Hz to 329 Hz in its 0.45 seconds.
        bank.Once("jump.pad", 3, -21, k => k.Sine(0.45, t => 95 + 520 * t).Attack(0.004).Decay(0.4) + BodySounds.Whoosh(k, 0.5, 350, 2600) * 0.9);
        // The filter closes from 2900 Hz to about 825 Hz in the first tenth of a second, which
        // makes the opening a clap. The scattered puffs of cloth outlast it and thin out until 0.7
        // seconds.
        bank.Once("parachute.open", 3, -22, k =>
            k.Pink(0.5).LowPass(t => 300 + 2600 * Exp(-t * 16)).Attack(0.03).Decay(0.4) * 1.3
            + BodySounds.Thud(k, 70, 0.2) * 0.6
            + k.Scatter(0.7, 24, () => k.Noise(0.05).BandPass(700, 0.6).Attack(0.01).Decay(0.05), 0.4, t => Exp(-t * 3)) * 0.7);
        bank.Loop("jetpack.burn", 3, -20, k => Flame(k, 0));
        // The filter starts at 7900 Hz and sinks to about 1100 Hz, so the ignition is bright and
        // then settles into the roar.
        bank.Once("jetpack.start", 3, -19, k =>
            Flame(k, 0.5).LowPass(t => 900 + 7000 * Exp(-t * 7)).FadeOut(0.4) + BodySounds.Thud(k, 68, 0.16) * 0.9 + GunSounds.Clack(k, 1900, 0.02) * 0.3);
        // Here the filter sinks much further, from 5250 Hz to about 285 Hz, and the click comes
        // 0.3 seconds in, when the flame is nearly gone.
        bank.Once("jetpack.stop", 3, -22, k =>
            Flame(k, 0.45).LowPass(t => 250 + 5000 * Exp(-t * 11)).FadeOut(0.4) + (GunSounds.Clack(k, 1300, 0.03) * 0.25).Delay(0.3));
        // The launcher clicks, then the tone of the wire rises.
        bank.Once("rope.shot", 4, -22, k =>
            GunSounds.Clack(k, 2300, 0.03) * 0.6 + BodySounds.Thud(k, 150, 0.04) * 0.5
            + (k.Noise(0.32).BandPass(t => 900 + 5000 * t, 14).Attack(0.02).FadeOut(0.07) * 3).Delay(0.02));
        // The hook grips, and the wire creaks as it pulls.
        bank.Once("rope.pull", 4, -23, k =>
        {
            // Drawn once, outside the functions below, because pitch, filter and envelope of one
            // creak must agree on the same values.
            double pitch = k.Near(74, 0.12), length = k.Between(0.6, 0.85);
            // The pitch ends at 1.7 times its start, for example 74 Hz rises to about 126 Hz,
            // whatever the length.
            var groan = k.Tone(length, SoundKit.Wave.Saw, t => pitch * (1 + 0.7 * t / length))
                .Gain(GunSounds.Wobble(k, 24, 0.7)).BandPass(t => 700 + 500 * t, 3);
            // The arch is applied before the delay, so its time counts from the start of the creak
            // and not from the thud.
            return BodySounds.Thud(k, 120, 0.08) + GunSounds.Clack(k, 1150, 0.05) * 0.5 + (groan.Gain(t => SoundKit.Arch(t, length)) * 0.6).Delay(0.07);
        });
        // The filter falls from 9900 Hz to about 1350 Hz within 0.05 seconds, which leaves a sharp
        // crack with hardly any tail.
        bank.Once("balloon.burst", 5, -19, k => k.Noise(0.12).LowPass(t => 900 + 9000 * Exp(-t * 60)).Decay(0.06).Drive(4)
            + BodySounds.Thud(k, 210, 0.05) * 0.5 + (k.Pink(0.3).BandPass(2600, 0.8).Attack(0.02).Decay(0.16) * 0.12).Delay(0.03));
        // Four small rotors of slightly different pitch.
        bank.Loop("drone.hum", 2, -36, k => (k.Sine(0, 196) + k.Sine(0, 199) + k.Sine(0, 392.5) * 0.5 + k.Sine(0, 590) * 0.3)
            .Gain(GunSounds.Wobble(k, 6, 0.2)) * 0.5
            + k.Noise().BandPass(2100, 0.7).Gain(GunSounds.Wobble(k, 28, 0.4)) * 0.2);
        bank.Loop("bicycle.chain", 1, -34, k => k.Scatter(0, 18, () => GunSounds.Clack(k, k.Near(3100, 0.1), 0.015), 0.1) * 0.5);

        // Small hard wheels, which knock at the joints of the pavement.
        bank.Loop("board.roll", 2, -27, k =>
            k.Pink().BandPass(210, 0.7).Gain(GunSounds.Wobble(k, 9, 0.35)) * 1.2
            + k.Noise().BandPass(1700, 0.5).Gain(GunSounds.Wobble(k, 31, 0.5)) * 0.10
            + k.Scatter(0, 3, () => BodySounds.Thud(k, 150, 0.04) + GunSounds.Clack(k, k.Near(900, 0.2), 0.02) * 0.5, 0.2) * 0.5);
        bank.Once("board.push", 4, -27, k => k.Pink(0.22).BandPass(k.Near(900, 0.15), 0.6).Attack(0.03).Decay(0.14) + BodySounds.Thud(k, 110, 0.06) * 0.5);
        // Two knocks 35 milliseconds apart, each with a pitch of its own, so that the wheels do
        // not seem to land all at once.
        bank.Once("board.land", 4, -25, k =>
            BodySounds.Thud(k, k.Near(125, 0.1), 0.1)
            + GunSounds.Clack(k, k.Near(1300, 0.15), 0.05) * 0.6
            + (GunSounds.Clack(k, k.Near(1100, 0.15), 0.04) * 0.4).Delay(0.035));
        bank.Once("camera.shutter", 2, -24, k => GunSounds.Clack(k, 3600, 0.018) * 0.7 + (GunSounds.Clack(k, 2500, 0.03) * 0.8).Delay(0.07));

        // The two beats of the heart, and a pause.
        bank.Loop("body.heart", 0.9, -22, k => k.Round(k.Silence(k.LoopSeconds).Add(Beat(k, 58), 1, 0.02).Add(Beat(k, 50), 0.7, 0.26).Data[..k.Period]));
        bank.Once("ui.hit", 3, -30, k => k.Noise(0.012).BandPass(3400, 2).Decay(0.01) + k.Sine(0.05, 1760).Decay(0.03) * 0.5);
        // The second tone enters 0.05 seconds after the first and lies about a fifth above it. It
        // has the 1760 Hz of the plain hit, so the two sounds are related.
        bank.Once("ui.hit.critical", 3, -26, k =>
            k.Noise(0.015).BandPass(3000, 2).Decay(0.012)
            + k.Sine(0.09, 1174.66).Decay(0.06) * 0.6
            + k.Sine(0.12, 1760).Decay(0.08).Delay(0.05) * 0.6);

        bank.Once("radio.call", 8, -24, Call);
    }

    /// <summary>The roar and crackle of a flame.</summary>
    private static Signal Flame(SoundKit k, double seconds) =>
        k.Pink(seconds).BandPass(260, 0.4).Gain(GunSounds.Wobble(k, 9, 0.2)) * 2
        + k.Noise(seconds).BandPass(1500, 0.5) * 0.2
        + k.Scatter(seconds, 60, () => k.Noise(0.008).HighPass(800).Decay(0.006)) * 0.3;

    /// <summary>
    /// The pitch starts at 1.8 times the given one and drops quickly: 58 Hz begins near 104 Hz and
    /// is at about 64 Hz after 0.05 seconds. This drop gives the beat its thump.
    /// </summary>
    private static Signal Beat(SoundKit k, double hertz) => k.Sine(0.2, t => hertz * (1 + 0.8 * Exp(-t * 40))).Attack(0.006).Decay(0.13);

    /// <summary>A message on the police radio: a click, a few syllables and a short noise at the end.</summary>
    private static Signal Call(SoundKit k)
    {
        // One speaker and one length for the whole message. Speech begins at 0.16 seconds, which
        // leaves the opening click alone.
        double pitch = k.Pick(104.0, 118, 132, 190, 208), length = k.Between(1.6, 3.4), at = 0.16;
        // The extra half second leaves room for a syllable that begins just before the end and for
        // the closing noise.
        var said = k.Silence(length + 0.5);
        while (at < length)
        {
            // Voices of 190 and 208 Hz get the factor 1.14, the three lower ones 1. The pitch
            // wavers a little from syllable to syllable.
            said.Add(CitySounds.Syllable(k, pitch * k.Near(1, 0.1), pitch > 160 ? 1.14 : 1), k.Between(0.6, 1), at);
            // At least 0.15 seconds are added, so the loop ends: a message of 3.4 seconds has at
            // most 22 syllables. About one step in seven is 0.25 seconds longer, like a gap
            // between words.
            at += k.Between(0.15, 0.24) + (k.Between(0, 1) < 0.14 ? 0.25 : 0);
        }
        var hiss = k.Noise(length + 0.12).BandPass(1900, 0.7) * 0.05;
        var close = k.Noise(0.14).BandPass(1500, 0.6).Decay(0.12) * 0.4;
        // Only the speech is distorted, because the hiss is added after Drive. The two filters
        // come last, so that speech, hiss and clicks all pass through the same narrow band, as
        // from one small loudspeaker.
        return (said.Drive(3) + hiss).Add(close, 1, length).Add(GunSounds.Clack(k, 1500, 0.02), 0.3, 0).HighPass(420).BandPass(1250, 0.55);
    }
}
