/*
 * Holds the driving values of the cars as one table from vehicle name to DrivingTuning, private to
 * Tunings, so other code gets at them only through that class. Each entry is written out in full
 * and copies nothing from another, so a change to Van leaves VanTV and VanOstrelburger as they
 * are. The compiler demands the required values, but an optional one that is left out silently
 * takes its default from DrivingTuning: no SlideAt means 2 for both axles, no FootBrake means
 * 0.25, and no SlideHelp means no help.
 */
namespace Ostrel.Zelkor.Content;

public static partial class Tunings
{
    /// <summary>
    /// Gears run from reverse (negative) through neutral (0) to forward ratios that fall, so their
    /// order carries meaning. SteerAt starts at (0, 1), with rising speeds and falling shares:
    /// Brisko at 11 m/s keeps 0.334 of 35.8 degrees, about 12. Those speeds are in m/s but TopSpeed
    /// is in km/h; 140 km/h is about 39 m/s. A single number for Push, Grip, Brake or SlideAt
    /// counts for both axles. Cars with slide help also set SlideTurn and a rear SlideAt below 2,
    /// so keep the three together. A name entered twice raises no error; the later entry replaces
    /// the earlier.
    /// </summary>
    private static readonly Dictionary<string, DrivingTuning> cars = new()
    {
        ["Vehicle/Car/Brisko"] = new()
        {
            Mass = 950, CentreOfMass = new(0.72f, 0.09f), Travel = 0.2f, Spring = 5.5f, Damping = 0.5f, Sway = 0.35f,
            Driven = Driven.Front, Power = 0.1485f, Gears = [-4.9f, 0, 2.51f, 1.65f, 1.18f, 0.8f],
            Push = new(3.73f, 2.7f), Grip = new(2.12f, 2.46f), Brake = 0.117f,
            Steering = 35.8f, SteerRate = 0.12f, SteerAt = [(0, 1), (6, 0.723f), (11, 0.334f), (17, 0.158f), (25, 0.079f), (39, 0.037f)],
            TopSpeed = 140, Sound = CarSoundType.Engine_i4_German, Jump = 0.25f,
        },
        ["Vehicle/Car/Brisko2"] = new()
        {
            Mass = 980, CentreOfMass = new(0.66f, 0.09f), Travel = 0.16f, Spring = 6.2f, Damping = 0.6f, Sway = 0.4f,
            Driven = Driven.Front, Power = 0.1631f, Gears = [-4.9f, 0, 2.28f, 1.5f, 1.07f, 0.73f],
            Push = new(4.22f, 2.74f), Grip = new(2.55f, 2.74f), Brake = new(0.102f, 0.153f), SlideAt = new(2, 1.25f),
            Steering = 35, SteerRate = 0.14f, SteerAt = [(0, 1), (6, 0.785f), (11, 0.395f), (17, 0.186f), (25, 0.093f), (39, 0.044f)],
            SlideHelp = 6, SlideTurn = 0.38f, TopSpeed = 165, Sound = CarSoundType.Engine_i4_German, Jump = 0.25f,
        },
        ["Vehicle/Car/Kelvo"] = new()
        {
            Mass = 1400, CentreOfMass = new(0.78f, 0.08f), Travel = 0.2f, Spring = 5.5f, Damping = 0.5f, Sway = 0.38f,
            Driven = Driven.Front, Power = 0.1406f, Gears = [-5.1f, 0, 2.06f, 1.35f, 0.97f, 0.66f],
            Push = new(3.83f, 2.44f), Grip = new(2.07f, 2.4f), Brake = 0.12f,
            Steering = 31.8f, SteerRate = 0.11f, SteerAt = [(0, 1), (6, 0.822f), (11, 0.433f), (17, 0.204f), (25, 0.102f), (39, 0.048f)],
            TopSpeed = 160, Sound = CarSoundType.Engine_i4_German, Jump = 0.25f,
        },
        ["Vehicle/Car/Kelvo2"] = new()
        {
            Mass = 1500, CentreOfMass = new(0.72f, 0.01f), Travel = 0.17f, Spring = 5.8f, Damping = 0.6f, Sway = 0.42f,
            Driven = Driven.Rear, Power = 0.1753f, Gears = [-5.2f, 0, 2.42f, 1.61f, 1.17f, 0.85f, 0.61f],
            Push = new(2.63f, 4.15f), Grip = new(2.44f, 2.57f), Brake = new(0.222f, 0.089f), SlideAt = new(2, 1.16f),
            Steering = 42, SteerRate = 0.125f, SteerAt = [(0, 1), (6, 0.648f), (11, 0.315f), (17, 0.158f), (25, 0.082f), (40, 0.036f), (62, 0.018f)],
            SlideHelp = 8, SlideTurn = 0.44f, TopSpeed = 190, Sound = CarSoundType.Engine_i6_German, Jump = 0.18f,
        },
        ["Vehicle/Car/Tessaro"] = new()
        {
            Mass = 1800, CentreOfMass = new(0.98f, 0.04f), Travel = 0.26f, Spring = 4.6f, Damping = 0.32f, Sway = 0.3f,
            Driven = Driven.Rear, Power = 0.1384f, Gears = [-5.3f, 0, 1.94f, 1.27f, 0.91f, 0.62f],
            Push = new(2.15f, 4.12f), Grip = new(2.04f, 2.32f), Brake = 0.123f,
            Steering = 40.2f, SteerRate = 0.095f, SteerAt = [(0, 1), (6, 0.789f), (11, 0.399f), (17, 0.188f), (25, 0.094f), (39, 0.044f)],
            TopSpeed = 185, Sound = CarSoundType.Engine_i6_German, Jump = 0.25f,
        },
        ["Vehicle/Car/Pellando"] = new()
        {
            Mass = 1100, CentreOfMass = new(0.8f, 0.03f), Travel = 0.22f, Spring = 5, Damping = 0.4f, Sway = 0.5f,
            Driven = Driven.Rear, Power = 0.1562f, Gears = [-5.1f, 0, 3.34f, 2.22f, 1.61f, 1.17f, 0.84f],
            Push = new(2.41f, 3.29f), Grip = new(2.02f, 2.06f), Brake = new(0.208f, 0.083f), SlideAt = new(2, 1.08f),
            Steering = 48, SteerRate = 0.11f, SteerAt = [(0, 1), (6, 0.555f), (11, 0.231f), (17, 0.116f), (25, 0.06f), (40, 0.027f), (62, 0.013f)],
            SlideHelp = 7, SlideTurn = 0.4f, TopSpeed = 145, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.18f,
        },
        ["Vehicle/Car/Ruvello"] = new()
        {
            Mass = 1600, CentreOfMass = new(0.74f, 0.06f), Travel = 0.19f, Spring = 5.4f, Damping = 0.45f, Sway = 0.5f,
            Driven = Driven.Rear, Power = 0.1694f, Gears = [-5.4f, 0, 3.19f, 2.13f, 1.54f, 1.12f, 0.8f],
            Push = new(2.07f, 4.59f), Grip = new(2.15f, 2.21f), Brake = new(0.191f, 0.076f), SlideAt = new(2, 1.08f),
            Steering = 36.5f, SteerRate = 0.11f, SteerAt = [(0, 1), (6, 0.673f), (11, 0.34f), (17, 0.17f), (25, 0.089f), (40, 0.039f), (62, 0.019f)],
            SlideHelp = 9, SlideTurn = 0.44f, TopSpeed = 200, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.18f,
        },
        ["Vehicle/Car/Grundar"] = new()
        {
            Mass = 2200, CentreOfMass = new(1.02f, 0.03f), Travel = 0.3f, Spring = 5, Damping = 0.42f, Sway = 0.25f,
            Driven = Driven.All, Power = 0.0492f, Gears = [-6.1f, 0, 3.72f, 2.44f, 1.75f, 1.25f],
            Push = 2.92f, Grip = new(1.86f, 2.07f), Brake = 0.134f, FootBrake = 0.22f,
            Steering = 31, SteerRate = 0.1f, SteerAt = [(0, 1), (6, 0.759f), (11, 0.376f), (17, 0.165f), (25, 0.082f), (34, 0.047f)],
            TopSpeed = 150, Sound = CarSoundType.Engine_i6_German, Jump = 0.2f,
        },
        ["Vehicle/Car/Pickup"] = new()
        {
            Mass = 1900, CentreOfMass = new(0.95f, -0.04f), Travel = 0.3f, Spring = 5, Damping = 0.38f, Sway = 0.35f,
            Driven = Driven.Rear, Power = 0.1027f, Gears = [-6.3f, 0, 5.27f, 3.51f, 2.54f, 1.85f, 1.33f],
            Push = new(1.72f, 3.73f), Grip = new(1.83f, 1.87f), Brake = new(0.261f, 0.105f), SlideAt = new(2, 1.3f),
            Steering = 44.4f, SteerRate = 0.1f, SteerAt = [(0, 1), (6, 0.582f), (11, 0.254f), (17, 0.127f), (25, 0.066f), (40, 0.029f), (62, 0.014f)],
            SlideHelp = 8, SlideTurn = 0.28f, TopSpeed = 145, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.18f,
        },
        ["Vehicle/Car/BeachCar"] = new()
        {
            Mass = 800, CentreOfMass = new(0.72f, 0.01f), Travel = 0.26f, Spring = 6.5f, Damping = 0.28f, Sway = 0.35f,
            Driven = Driven.Rear, Power = 0.1321f, Gears = [-5.3f, 0, 5.35f, 3.57f, 2.58f, 1.88f, 1.35f],
            Push = new(2.01f, 3.96f), Grip = new(1.88f, 1.94f), Brake = new(0.234f, 0.093f), SlideAt = new(2, 1.3f),
            Steering = 48, SteerRate = 0.13f, SteerAt = [(0, 1), (6, 0.477f), (11, 0.171f), (17, 0.085f), (25, 0.044f), (40, 0.02f), (62, 0.01f)],
            SlideHelp = 8, SlideTurn = 0.4f, TopSpeed = 120, Sound = CarSoundType.Engine_i4_German, Jump = 0.35f,
        },
        ["Vehicle/Car/Taxi"] = new()
        {
            Mass = 1500, CentreOfMass = new(0.84f, 0.08f), Travel = 0.23f, Spring = 5, Damping = 0.42f, Sway = 0.25f,
            Driven = Driven.Front, Power = 0.1439f, Gears = [-5.1f, 0, 2.28f, 1.5f, 1.07f, 0.73f],
            Push = new(3.96f, 2.31f), Grip = new(2.07f, 2.4f), Brake = 0.12f,
            Steering = 36.3f, SteerRate = 0.115f, SteerAt = [(0, 1), (6, 0.77f), (11, 0.379f), (17, 0.179f), (25, 0.09f), (39, 0.042f)],
            TopSpeed = 165, Sound = CarSoundType.Engine_i4_German, Jump = 0.25f,
        },
        ["Vehicle/Car/Van"] = new()
        {
            Mass = 2300, CentreOfMass = new(0.98f, 0.09f), Travel = 0.26f, Spring = 5, Damping = 0.4f, Sway = 0.7f,
            Driven = Driven.Rear, Power = 0.1557f, Gears = [-5.4f, 0, 3.14f, 2.06f, 1.48f, 1.06f],
            Push = new(2.73f, 2.72f), Grip = new(1.51f, 1.76f), Brake = 0.124f, FootBrake = 0.22f,
            Steering = 36.6f, SteerRate = 0.108f, SteerAt = [(0, 1), (6, 0.726f), (11, 0.359f), (17, 0.156f), (25, 0.078f), (34, 0.045f)],
            TopSpeed = 120, Sound = CarSoundType.Engine_Variant2, Jump = 0.2f,
        },
        ["Vehicle/Car/VanOstrelburger"] = new()
        {
            Mass = 2400, CentreOfMass = new(1.02f, 0.09f), Travel = 0.26f, Spring = 5, Damping = 0.4f, Sway = 0.75f,
            Driven = Driven.Rear, Power = 0.1369f, Gears = [-5.4f, 0, 3.3f, 2.17f, 1.56f, 1.11f],
            Push = new(2.37f, 3.09f), Grip = new(1.51f, 1.76f), Brake = 0.124f, FootBrake = 0.22f,
            Steering = 35, SteerRate = 0.11f, SteerAt = [(0, 1), (6, 0.742f), (11, 0.376f), (17, 0.164f), (25, 0.082f), (34, 0.047f)],
            TopSpeed = 125, Sound = CarSoundType.Engine_Variant2, Jump = 0.2f,
        },
        ["Vehicle/Car/VanTV"] = new()
        {
            Mass = 2500, CentreOfMass = new(1.18f, 0.09f), Travel = 0.26f, Spring = 5, Damping = 0.4f, Sway = 0.7f,
            Driven = Driven.Rear, Power = 0.1472f, Gears = [-5.4f, 0, 3.07f, 2.02f, 1.45f, 1.03f],
            Push = new(2.44f, 2.89f), Grip = new(1.41f, 1.64f), Brake = 0.124f, FootBrake = 0.22f,
            Steering = 37.9f, SteerRate = 0.102f, SteerAt = [(0, 1), (6, 0.689f), (11, 0.323f), (17, 0.141f), (25, 0.071f), (34, 0.04f)],
            TopSpeed = 125, Sound = CarSoundType.Engine_Variant2, Jump = 0.2f,
        },
        ["Vehicle/Car/Ambulance"] = new()
        {
            Mass = 2600, CentreOfMass = new(0.88f, 0.09f), Travel = 0.26f, Spring = 5, Damping = 0.4f, Sway = 0.45f,
            Driven = Driven.Rear, Power = 0.1261f, Gears = [-5.4f, 0, 2.98f, 1.96f, 1.4f, 1],
            Push = new(2.14f, 3.83f), Grip = new(1.79f, 2.03f), Brake = 0.125f, FootBrake = 0.22f,
            Steering = 32.5f, SteerRate = 0.1f, SteerAt = [(0, 1), (6, 0.77f), (11, 0.41f), (17, 0.179f), (25, 0.09f), (34, 0.051f)],
            TopSpeed = 150, Sound = CarSoundType.Engine_i6_German, Jump = 0.2f,
        },
        ["Vehicle/Car/SportCar1"] = new()
        {
            Mass = 1150, CentreOfMass = new(0.52f, 0.03f), Travel = 0.14f, Spring = 6.5f, Damping = 0.6f, Sway = 0.4f,
            Driven = Driven.Rear, Power = 0.1777f, Gears = [-4.8f, 0, 2.57f, 1.71f, 1.24f, 0.9f, 0.65f],
            Push = new(2.36f, 5.24f), Grip = new(3.15f, 3.39f), Brake = new(0.231f, 0.093f), SlideAt = new(2, 1.3f),
            Steering = 29.3f, SteerRate = 0.16f, SteerAt = [(0, 1), (6, 0.821f), (11, 0.505f), (17, 0.253f), (25, 0.132f), (40, 0.058f), (62, 0.028f)],
            SlideHelp = 9, SlideTurn = 0.45f, TopSpeed = 210, Sound = CarSoundType.Engine_i6_German_Free, Jump = 0.15f,
        },
        ["Vehicle/Car/SportCar2"] = new()
        {
            Mass = 1350, CentreOfMass = new(0.58f, 0.04f), Travel = 0.14f, Spring = 6.5f, Damping = 0.6f, Sway = 0.45f,
            Driven = Driven.Rear, Power = 0.1801f, Gears = [-5.2f, 0, 2.72f, 1.81f, 1.31f, 0.96f, 0.68f],
            Push = new(2.59f, 5.77f), Grip = new(3.03f, 3.13f), Brake = new(0.211f, 0.084f), SlideAt = new(2, 1.11f),
            Steering = 30.2f, SteerRate = 0.15f, SteerAt = [(0, 1), (6, 0.838f), (11, 0.527f), (17, 0.263f), (25, 0.137f), (40, 0.06f), (62, 0.03f)],
            SlideHelp = 8, SlideTurn = 0.52f, TopSpeed = 225, Sound = CarSoundType.Engine_v8_Italian_q614, Jump = 0.15f,
        },
        ["Vehicle/Car/SportCar3"] = new()
        {
            Mass = 1500, CentreOfMass = new(0.55f, 0.02f), Travel = 0.14f, Spring = 6.5f, Damping = 0.6f, Sway = 0.35f,
            Driven = Driven.All, Power = 0.2441f, Gears = [-5.3f, 0, 2.73f, 1.82f, 1.32f, 0.96f, 0.69f],
            Push = 3.92f, Grip = new(3.19f, 3.62f), Brake = 0.126f,
            Steering = 26.6f, SteerRate = 0.145f, SteerAt = [(0, 1), (6, 0.88f), (11, 0.62f), (17, 0.34f), (25, 0.177f), (40, 0.078f), (62, 0.038f)],
            TopSpeed = 235, Sound = CarSoundType.Engine_Variant1, Jump = 0.15f,
        },
        ["Vehicle/Car/SportCar4"] = new()
        {
            Mass = 1300, CentreOfMass = new(0.48f, 0.07f), Travel = 0.11f, Spring = 8, Damping = 0.65f, Sway = 0.5f,
            Driven = Driven.Rear, Power = 0.2011f, Gears = [-5.3f, 0, 2.55f, 1.7f, 1.23f, 0.9f, 0.64f],
            Push = new(3.46f, 7.69f), Grip = new(3.62f, 3.73f), Brake = new(0.144f, 0.058f), SlideAt = new(2, 1.13f),
            Steering = 28.3f, SteerRate = 0.18f, SteerAt = [(0, 1), (6, 0.88f), (11, 0.697f), (17, 0.349f), (25, 0.182f), (40, 0.08f), (62, 0.039f)],
            SlideHelp = 7, SlideTurn = 0.62f, TopSpeed = 250, Sound = CarSoundType.Engine_v8_Italian_q614, Jump = 0.15f,
        },
        ["Vehicle/Car/MonsterTruck"] = new()
        {
            Mass = 4500, CentreOfMass = new(1.28f, 0), Travel = 0.6f, Spring = 5.5f, Damping = 0.25f, Sway = 0.12f,
            Driven = Driven.All, Power = 0.0842f, Gears = [-12.3f, 0, 10.14f, 6.66f, 4.78f, 3.42f],
            Push = 2.51f, Grip = new(1.68f, 1.86f), Brake = 0.32f, FootBrake = 0.22f,
            Steering = 26.1f, SteerRate = 0.13f, SteerAt = [(0, 1), (6, 0.8f), (11, 0.54f), (17, 0.26f), (25, 0.13f), (34, 0.074f)],
            TopSpeed = 110, Sound = CarSoundType.Engine_v8_Classic, Jump = 0.3f,
        },
    };
}
