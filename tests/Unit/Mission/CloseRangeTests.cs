namespace Ostrel.Zelkor.Tests;

/// <summary>Whom a gun means at close range, where the player looks past people.</summary>
public sealed class CloseRangeTests
{
    private const int Nobody = -1;

    /// <param name="upwards">Degrees by which he looks up.</param>
    /// <param name="seen">Who is under the crosshair.</param>
    [Theory]
    [InlineData("opponent -0.5 1.2", 0, Nobody, 0)]
    [InlineData("stranger 0 0.8, opponent 1.2 0", 0, 0, 1)]
    [InlineData("opponent 0 1.2, opponent 0 2.5", 0, 1, 1)]
    [InlineData("opponent 0 1.2", 30, Nobody, Nobody)]
    [InlineData("opponent 0 0.6", 20, Nobody, Nobody)]
    [InlineData("stranger 0.4 0.9", 0, Nobody, Nobody)]
    [InlineData("stranger 0 2.5", 0, 0, 0)]
    public void It_means(string around, float upwards, int seen, int expected)
    {
        _ = new TestWorld();
        var sight = Vector3.Transform(Vector3.UnitZ, Maths.Euler(-upwards, 0, 0));
        var camera = StandIn.Of<ICameraManager>(
            ("GetCameraFocus", _ => new CameraRayResult(seen != Nobody, 0, null, default, seen)),
            ("GetGameCameraForward", _ => sight),
            ("GetShootRay", _ => (new Vector3(0.8f, 1.8f, 0) - sight * 3, sight)));
        Assert.Equal(expected, new CloseRange(new Crowd(around).Manager, camera).Find(default));
    }
}
