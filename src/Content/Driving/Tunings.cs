namespace Ostrel.Zelkor.Content;

/// <summary>How each vehicle on wheels drives, by its content id.</summary>
public static class Tunings
{
    private static readonly DrivingTuning small = new()
    {
        Mass = 950, CentreOfMass = new(0.72f, 0.06f), Travel = 0.20f, Spring = 5.5f,
        Driven = Driven.Front, Power = 0.1385f, Gears = [-5, 0, 3.2f, 2.1f, 1.5f, 1.02f],
        Push = new(3.2f, 1.7f), Grip = new(2.1f, 2.45f), Brake = 0.25f,
        Steering = 35, SteerRate = 0.12f, SteerAt = [(0, 1), (6, 0.75f), (11, 0.36f), (17, 0.17f), (25, 0.085f), (39, 0.04f)],
        TopSpeed = 140, Sound = CarSoundType.Engine_i4_German, Jump = 0.25f,
    };

    private static readonly DrivingTuning sports = new()
    {
        Mass = 1350, CentreOfMass = new(0.58f, 0.02f), Travel = 0.14f, Spring = 6.5f, Damping = 0.6f,
        Driven = Driven.Rear, Power = 0.203f, Gears = [-5, 0, 2.7f, 1.8f, 1.3f, 0.95f, 0.68f],
        Push = new(2.5f, 5.2f), Grip = new(3.1f, 3.2f), SlideAt = new(2, 1.15f), Brake = new(0.25f, 0.10f),
        Steering = 34, SteerRate = 0.15f, SteerAt = [(0, 1), (6, 0.8f), (11, 0.48f), (17, 0.24f), (25, 0.125f), (40, 0.055f), (62, 0.027f)],
        SlideHelp = 8, SlideTurn = 0.45f, TopSpeed = 225, Sound = CarSoundType.Engine_v8_Italian_q614, Jump = 0.1f,
    };

    private static readonly DrivingTuning van = new()
    {
        Mass = 2300, CentreOfMass = new(0.95f, 0), Travel = 0.26f, Spring = 5, Damping = 0.4f,
        Driven = Driven.Rear, Power = 0.148f, Gears = [-5, 0, 3.5f, 2.3f, 1.65f, 1.18f],
        Push = new(1.7f, 2.4f), Grip = new(1.6f, 1.85f), Brake = 0.22f, FootBrake = 0.22f,
        Steering = 38, SteerRate = 0.09f, SteerAt = [(0, 1), (6, 0.7f), (11, 0.32f), (17, 0.14f), (25, 0.07f), (34, 0.04f)],
        TopSpeed = 120, Sound = CarSoundType.Engine_Variant2, Jump = 0.2f,
    };

    private static readonly DrivingTuning motorbike = new()
    {
        Mass = 210, CentreOfMass = new(0.60f, 0.02f), Travel = 0.16f, Spring = 12,
        Driven = Driven.Rear, Power = 0.152f, Gears = [-5, 0, 2.7f, 1.8f, 1.35f, 1.05f, 0.78f], ShiftDelay = 5,
        Push = new(5.5f, 10.5f), Grip = new(5.2f, 5.5f), Brake = new(0.18f, 0.06f),
        Steering = 32, SteerRate = 0.14f, SteerAt = [(0, 1), (6, 0.5f), (11, 0.22f), (17, 0.10f), (25, 0.05f), (40, 0.022f), (55, 0.012f)],
        SlideHelp = 8, SlideTurn = 0.12f, SlideHelpFrom = 2, Downforce = 2, Lean = 0.37f,
        TopSpeed = 190, Sound = CarSoundType.Engine_Variant1, Jump = 0.15f,
    };

    private static readonly Dictionary<string, DrivingTuning> all = new()
    {
        ["Vehicle/Car/Brisko"] = small,
        ["Vehicle/Car/SportCar2"] = sports,
        ["Vehicle/Car/Van"] = van,
        ["Vehicle/Moto/Sport"] = motorbike,
    };

    public static IReadOnlyDictionary<string, DrivingTuning> All => all;

    /// <summary>By content id. Whatever has none of its own yet drives like the small car.</summary>
    public static DrivingTuning Of(string vehicle) => OnTracks.Of(vehicle) ?? all.GetValueOrDefault(vehicle, small);
}
