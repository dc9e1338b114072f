/*
 * Replaces the weapon clips of the on-foot controller with poses and throws of an empty or loaded
 * hand. Keeps turns a stance into a breathing loop, and Throw plays a fixed swing up to 0.38,
 * followed by the keys its caller adds, which therefore need later times. The stances build on
 * each other, with Carried as the base, so a change there spreads to the rest.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements of throwing with the right hand.</summary>
internal static class ThrowingArm
{
    private static readonly Stance Carried = Stance.Stand with
    {
        Hips = default, Back = new(3, -4, 0), Head = new(-2, 4, 0), Right = new(0.150f, -0.260f, 0.240f, 16, 0, 20), Mood = new(0, -0.1f, 0, -0.2f),
    };

    /// <summary>Holds the thing in front of the chest.</summary>
    private static readonly Stance Ready = Carried with
    {
        Back = new(4, -18, 0), Head = new(0, 18, 0), Right = new(0.130f, -0.020f, 0.260f, 20, 0, 30),
        Left = new(0.100f, -0.100f, 0.360f, 14, 0, 50), Mood = new(0.1f, -0.3f, 0, -0.6f),
    };

    /// <summary>
    /// The arm is drawn back. A throw starts in this stance at time 0, with no key before it.
    /// </summary>
    private static readonly Stance Cocked = Carried with
    {
        Back = new(-6, -34, -6), Head = new(2, 32, 4), Right = new(0.300f, 0.240f, -0.060f, 30, 0, 40),
        Left = new(0.020f, 0.040f, 0.470f, 10, 0, 60), Mood = new(0.1f, -0.3f, 0, -0.6f),
    };

    private static readonly Stance Released = Carried with
    {
        Back = new(14, 24, 4), Head = new(-6, -20, 0), Right = new(0.060f, 0.300f, 0.420f, 20, 0, 0),
        Left = new(0.220f, -0.260f, -0.040f, 14, 0, 20), Mood = new(0, -0.3f, 0.5f, -0.4f),
    };

    /// <summary>
    /// Keeps the left hand and the mood of Released, while trunk, head and right hand swing on.
    /// </summary>
    private static readonly Stance Followed = Released with { Back = new(24, 34, 4), Head = new(-14, -28, 0),
        Right = new(-0.130f, -0.260f, 0.360f, 20, 0, 10) };

    /// <summary>Takes the next thing to throw from the belt.</summary>
    private static readonly Stance AtBelt = Carried with { Back = new(8, -12, 0), Head = new(10, 6, 0), Right = new(0.170f, -0.430f, -0.080f, 30, 0, 20) };

    /// <summary>
    /// Built once, from stances that are read at once, so it has to stay below them in the text.
    /// The keys name the clips to replace.
    /// </summary>
    public static OverrideController Overrides { get; } = new(OnFoot.Controller)
    {
        ["WeaponReady"] = Keeps("ready", Carried),
        ["WeaponRun"] = Keeps("run",
            Carried with { Back = new(7, -8, 0), Right = new(0.200f, -0.200f, 0.210f, 22, 0, 20), Left = new(0.210f, -0.250f, 0.160f, 22, 0, 20) }),
        ["WeaponAim"] = Keeps("aim", Ready),
        ["WeaponHold"] = Keeps("hold", Ready),
        ["WeaponHoldLeft"] = Keeps("hold left", Ready),
        ["WeaponHoldRight"] = Keeps("hold right", Ready),
        ["WeaponShoot"] = Throw("throw", (0.6f, Carried)),
        ["WeaponShootLeft"] = Throw("throw left", (0.6f, Carried)),
        ["WeaponShootRight"] = Throw("throw right", (0.6f, Carried)),
        // The hand is empty after every throw, so this clip also throws before it takes the next thing.
        ["WeaponReload"] = Throw("throw and take", (0.52f, AtBelt), (0.62f, AtBelt), (0.8f, Ready)),
    };

    /// <summary>
    /// Makes a new object on each read, so a change to one result does not reach the next reader.
    /// </summary>
    public static WeaponIKSettings Settings => new() { IKParent = HumanBone.Neck, RotationLimiter = new() { YLimit = 85 } };

    /// <summary>
    /// The wave lasts as long as the clip, 3, so the loop closes without a jump.
    /// </summary>
    private static AnimationClip Keeps(string name, Stance stance) =>
        Of($"throwing: {name}", 3, true, time => stance with { Back = stance.Back + new Vector3(0.8f * Wave(time, 3), 0, 0) }).With("Fists", Closed);

    /// <summary>A throw. The swing is quick, because the thing leaves the hand at once.</summary>
    private static AnimationClip Throw(string name, params ReadOnlySpan<(float, Stance)> then) =>
        Keys($"throwing: {name}", false, [(0, Cocked), (0.06f, Cocked), (0.15f, Released), (0.27f, Followed), (0.38f, Followed), .. then]).With("Fists", Open);
}
