namespace Ostrel.Zelkor.Mission;

/// <summary>The sensors around a body.</summary>
public enum CollisionSensorType
{
    Front = 0,
    Right = 1,
    Left = 2,
    Near = 3,
    Main = 4,
}
