/*
 * Builds the tunings of three tanks from one base record, heavy, which the two lighter tanks copy
 * with changes, and looks them up by vehicle name.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>How tanks drive: they push through anything and turn on the spot, and the small ones wag.</summary>
internal static class OnTracks
{
    private static readonly DrivingTuning heavy = new()
    {
        Mass = 38000, CentreOfMass = new(0.85f, 0), Travel = 0.24f, Spring = 2.8f, Damping = 0.5f,
        Driven = Driven.All, Power = 0.9f, Gears = [-3.4f, 0, 3.4f],
        Push = 0.75f, Grip = 0.7f, Brake = 0.2f, FootBrake = 0.25f, Downforce = 0,
        Steering = 0, SteerRate = 0.1f, SteerAt = [(0, 1)], Tracks = 58,
        TopSpeed = 55, Sound = CarSoundType.Engine_Variant2,
    };

    /// <summary>
    /// Static fields are set in the order they stand, so heavy must stay above this table;
    /// otherwise the copies made from it would fail on null.
    /// </summary>
    private static readonly Dictionary<string, DrivingTuning> all = new()
    {
        ["Vehicle/Special/Tank"] = heavy,
        ["Vehicle/Special/PoliceTank"] = heavy with { Mass = 24000, Gears = [-3, 0, 2.9f], Push = 0.9f, Tracks = 70, TopSpeed = 65 },
        ["Vehicle/Special/PinkiTank"] = heavy with { Mass = 20000, Gears = [-2.4f, 0, 1.9f], Push = 1.1f, Tracks = 95, TopSpeed = 75, CentreOfMass = new(0.7f, 0), Spring = 3.2f, Damping = 0.3f, Sound = CarSoundType.Engine_v8_Classic },
    };

    /// <summary>
    /// Gives null for a name outside the table; the case of the letters counts.
    /// </summary>
    public static DrivingTuning? Of(string vehicle) => all.GetValueOrDefault(vehicle);
}
