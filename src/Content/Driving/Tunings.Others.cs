namespace Ostrel.Zelkor.Content;

public static partial class Tunings
{
    /// <summary>Police cars, two-wheelers, heavy vehicles, and those that can also do something else than drive.</summary>
    private static readonly Dictionary<string, DrivingTuning> others = new()
    {
        ["Vehicle/Tutorial/Car/QuestCarVantrel"] = new()
        {
            Mass = 1500, CentreOfMass = new(0.74f, 0.04f), Travel = 0.2f, Spring = 5.2f, Damping = 0.5f, Sway = 0.4f,
            Driven = Driven.Rear, Power = 0.1412f, Gears = [-5.3f, 0, 3.78f, 2.52f, 1.82f, 1.33f, 0.95f],
            Push = new(1.95f, 4.33f), Grip = new(2.14f, 2.49f), Brake = new(0.241f, 0.096f),
            Steering = 44, SteerRate = 0.12f, SteerAt = [(0, 1), (6, 0.632f), (11, 0.3f), (17, 0.15f), (25, 0.078f), (40, 0.034f), (62, 0.017f)],
            TopSpeed = 170, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.18f,
        },
        ["Vehicle/Car/Police/Police"] = new()
        {
            Mass = 1600, CentreOfMass = new(0.72f, 0.01f), Travel = 0.18f, Spring = 5.8f, Damping = 0.6f, Sway = 0.4f,
            Driven = Driven.Rear, Power = 0.1604f, Gears = [-5.1f, 0, 2.43f, 1.62f, 1.17f, 0.85f, 0.61f],
            Push = new(2.5f, 4.46f), Grip = new(2.42f, 2.75f), Brake = new(0.226f, 0.09f),
            Steering = 39.2f, SteerRate = 0.13f, SteerAt = [(0, 1), (6, 0.682f), (11, 0.349f), (17, 0.175f), (25, 0.091f), (40, 0.04f), (62, 0.02f)],
            TopSpeed = 190, Sound = CarSoundType.Engine_i6_German, Jump = 0.18f,
        },
        ["Vehicle/Car/Police/Police2"] = new()
        {
            Mass = 1700, CentreOfMass = new(0.68f, 0.06f), Travel = 0.17f, Spring = 6, Damping = 0.6f, Sway = 0.45f,
            Driven = Driven.Rear, Power = 0.1618f, Gears = [-5.4f, 0, 2.75f, 1.84f, 1.33f, 0.97f, 0.69f],
            Push = new(2.29f, 5.09f), Grip = new(2.62f, 2.72f), Brake = new(0.214f, 0.086f), SlideAt = new(2, 1.12f),
            Steering = 35.6f, SteerRate = 0.13f, SteerAt = [(0, 1), (6, 0.756f), (11, 0.428f), (17, 0.214f), (25, 0.111f), (40, 0.049f), (62, 0.024f)],
            SlideHelp = 8, SlideTurn = 0.47f, TopSpeed = 215, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.15f,
        },
        ["Vehicle/Car/Police/GrundarWithLights"] = new()
        {
            Mass = 2400, CentreOfMass = new(0.95f, 0.03f), Travel = 0.28f, Spring = 5.2f, Damping = 0.45f, Sway = 0.3f,
            Driven = Driven.All, Power = 0.0847f, Gears = [-6.1f, 0, 3.28f, 2.16f, 1.55f, 1.11f],
            Push = 3.06f, Grip = new(2.07f, 2.29f), Brake = 0.134f, FootBrake = 0.22f,
            Steering = 30.7f, SteerRate = 0.105f, SteerAt = [(0, 1), (6, 0.77f), (11, 0.421f), (17, 0.184f), (25, 0.092f), (34, 0.053f)],
            TopSpeed = 170, Sound = CarSoundType.Engine_i6_German, Jump = 0.2f,
        },
        ["Vehicle/Moto/Sport"] = new()
        {
            Mass = 210, CentreOfMass = new(0.6f, 0.02f), Travel = 0.16f, Spring = 12, Damping = 0.5f,
            Driven = Driven.Rear, Power = 0.0926f, Gears = [-4.7f, 0, 2.6f, 1.74f, 1.3f, 1.01f, 0.75f], ShiftDelay = 5,
            Push = new(7.2f, 13.84f), Grip = new(5.19f, 5.49f), Brake = new(0.1f, 0.033f),
            Steering = 25.4f, SteerRate = 0.14f, SteerAt = [(0, 1), (6, 0.548f), (11, 0.264f), (17, 0.12f), (25, 0.06f), (40, 0.026f), (55, 0.014f)],
            SlideHelp = 8, SlideTurn = 0.12f, SlideHelpFrom = 2, Downforce = 2, Lean = 0.37f, Wheelie = 0.3f,
            TopSpeed = 190, Sound = CarSoundType.Engine_Variant1, Jump = 0.15f,
        },
        ["Vehicle/Moto/Chopper"] = new()
        {
            Mass = 320, CentreOfMass = new(0.52f, 0.27f), Travel = 0.18f, Spring = 11, Damping = 0.4f,
            Driven = Driven.Rear, Power = 0.0824f, Gears = [-4.7f, 0, 3.33f, 2.22f, 1.66f, 1.29f, 0.96f], ShiftDelay = 5,
            Push = new(4.98f, 9.58f), Grip = new(4.73f, 5), Brake = new(0.164f, 0.055f),
            Steering = 18.7f, SteerRate = 0.095f, SteerAt = [(0, 1), (6, 0.55f), (11, 0.411f), (17, 0.187f), (25, 0.093f), (40, 0.041f), (55, 0.022f)],
            SlideHelp = 8, SlideTurn = 0.12f, SlideHelpFrom = 2, Downforce = 2, Lean = 0.3f, Wheelie = 0.15f,
            TopSpeed = 150, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.15f,
        },
        ["Vehicle/Moto/MountainMotorcycle"] = new()
        {
            Mass = 130, CentreOfMass = new(0.62f, 0.06f), Travel = 0.32f, Spring = 10, Damping = 0.4f,
            Driven = Driven.Rear, Power = 0.0823f, Gears = [-5, 0, 4.24f, 2.82f, 2.12f, 1.65f, 1.22f], ShiftDelay = 5,
            Push = new(5.19f, 9.99f), Grip = new(5.49f, 5.81f), Brake = new(0.173f, 0.058f), SlideAt = new(2, 1.3f),
            Steering = 32.8f, SteerRate = 0.15f, SteerAt = [(0, 1), (6, 0.502f), (11, 0.222f), (17, 0.101f), (25, 0.05f), (40, 0.022f), (55, 0.012f)],
            SlideHelp = 8, SlideTurn = 0.12f, SlideHelpFrom = 2, Downforce = 2, Lean = 0.34f, Wheelie = 0.4f,
            TopSpeed = 125, Sound = CarSoundType.Engine_Variant1, Jump = 0.4f,
        },
        ["Vehicle/Special/TruckRamp"] = new()
        {
            Mass = 7000, CentreOfMass = new(1.1f, -0.78f), Travel = 0.26f, Spring = 3.33f, Damping = 0.4f, Sway = 0.6f,
            Driven = Driven.Rear, Power = 0.078f, Gears = [-7.1f, 0, 6.82f, 4.48f, 3.22f, 2.3f],
            Push = new(1.43f, 2), Grip = new(0.95f, 0.68f), Brake = 0.069f, FootBrake = 0.22f,
            Steering = 37, SteerRate = 0.07f, SteerAt = [(0, 1), (6, 0.77f), (11, 0.459f), (17, 0.201f), (25, 0.1f), (34, 0.057f)],
            TopSpeed = 95, Sound = CarSoundType.Engine_Variant2, Jump = 0,
        },
        ["Transformer/TransformerCivilian Vehicle"] = new()
        {
            Mass = 2000, CentreOfMass = new(0.66f, 0.01f), Travel = 0.14f, Spring = 6.5f, Damping = 0.6f, Sway = 0.4f,
            Driven = Driven.Rear, Power = 0.1662f, Gears = [-5.3f, 0, 3.57f, 2.38f, 1.72f, 1.26f, 0.9f],
            Push = new(2.25f, 4.99f), Grip = new(2.42f, 2.75f), Brake = new(0.208f, 0.083f),
            Steering = 34.6f, SteerRate = 0.14f, SteerAt = [(0, 1), (6, 0.736f), (11, 0.406f), (17, 0.203f), (25, 0.106f), (40, 0.047f), (62, 0.023f)],
            TopSpeed = 180, Sound = CarSoundType.Engine_i6_German_Free, Jump = 0.18f,
        },
        ["Transformer/TransformerPolice Vehicle"] = new()
        {
            Mass = 2200, CentreOfMass = new(0.66f, 0.01f), Travel = 0.14f, Spring = 6.5f, Damping = 0.6f, Sway = 0.4f,
            Driven = Driven.Rear, Power = 0.1782f, Gears = [-5.3f, 0, 3.29f, 2.2f, 1.59f, 1.16f, 0.83f],
            Push = new(2.36f, 5.24f), Grip = new(2.55f, 2.9f), Brake = new(0.2f, 0.08f),
            Steering = 33.7f, SteerRate = 0.14f, SteerAt = [(0, 1), (6, 0.765f), (11, 0.439f), (17, 0.22f), (25, 0.114f), (40, 0.05f), (62, 0.025f)],
            TopSpeed = 195, Sound = CarSoundType.Engine_i6_German_Free, Jump = 0.18f,
        },
        ["Vehicle/Moto/Bicycle"] = new()
        {
            Mass = 15, CentreOfMass = new(0.62f, 0.04f), Travel = 0.08f, Spring = 12, Damping = 0.5f, Propulsion = Propulsion.Pedals,
            Power = 0.35f, Gears = [-2, -1, 0, 1, 2], Push = new(3, 5), Grip = new(4.6f, 5), Brake = new(0.2f, 0.08f),
            Steering = 30, SteerRate = 0.14f, SteerAt = [(0, 1), (4, 0.7f), (6, 0.4f), (11, 0.16f), (17, 0.08f)],
            Lean = 0.25f, Wheelie = 0.3f, TopSpeed = 35, Sound = CarSoundType.Bicycle, Jump = 0.5f,
        },
        ["Vehicle/Special/Tank"] = new()
        {
            Mass = 38000, CentreOfMass = new(1.6f, -0.2f), Travel = 0.34f, Spring = 2.9f, Damping = 0.35f, Propulsion = Propulsion.Tracks,
            Driven = Driven.All, Power = 0.46f, Gears = [-3.1f, 0, 3.1f], Push = 1.21f, Grip = 0.7f, Brake = 0.23f, FootBrake = 0.23f,
            Steering = 0, SteerRate = 0.1f, SteerAt = [(0, 1)], SlideHelp = 14, SlideTurn = 0.9f,
            TopSpeed = 55, Sound = CarSoundType.Engine_Variant2,
        },
        ["Vehicle/Special/PoliceTank"] = new()
        {
            Mass = 24000, CentreOfMass = new(1.6f, -0.2f), Travel = 0.34f, Spring = 2.9f, Damping = 0.35f, Propulsion = Propulsion.Tracks,
            Driven = Driven.All, Power = 0.56f, Gears = [-2.6f, 0, 2.6f], Push = 1.25f, Grip = 0.75f, Brake = 0.18f, FootBrake = 0.18f,
            Steering = 0, SteerRate = 0.1f, SteerAt = [(0, 1)], SlideHelp = 15, SlideTurn = 1.05f,
            TopSpeed = 65, Sound = CarSoundType.Engine_Variant2,
        },
        ["Vehicle/Special/PinkiTank"] = new()
        {
            Mass = 20000, CentreOfMass = new(0.9f, -0.15f), Travel = 0.28f, Spring = 2.9f, Damping = 0.4f, Propulsion = Propulsion.Tracks,
            Driven = Driven.All, Power = 0.68f, Gears = [-1.7f, 0, 1.7f], Push = 1.55f, Grip = 0.8f, Brake = 0.14f, FootBrake = 0.14f,
            Steering = 0, SteerRate = 0.1f, SteerAt = [(0, 1)], SlideHelp = 16, SlideTurn = 1.5f,
            TopSpeed = 75, Sound = CarSoundType.Engine_v8_Classic,
        },
    };
}
