/*
 * Measures how far tanks and a boat tip when they set off and slow down. Each test takes a vehicle
 * from Rides, lets it settle and notes its pitch at rest, then changes the Z key and has Extreme
 * run frames and keep the furthest pitch. The differences from rest are written out and checked.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Heavy vehicles lean back when they set off, nod when they stop, and lean out of a bend.</summary>
public sealed class WeightShowsTests : Rides
{
    private const string Prefix = "Vehicle/Special/";

    [Theory]
    [InlineData("Tank"), InlineData("PoliceTank"), InlineData("PinkiTank")]
    public void Tanks_squat_and_nod(string name)
    {
        var ride = Take(Prefix + name, new(0, 0.1f, 2500), HowTo(name), 2);
        var rest = Pitch(ride);
        ride.Z = 1;
        // A raised nose makes the pitch smaller, so squatting is rest less the lowest pitch: 0.5
        // at rest and -1.5 at the lowest give 2 degrees.
        var squat = rest - Extreme(ride, 1.2f, MathF.Min);
        Run(7);
        ride.Z = -1;
        var nod = Extreme(ride, 3, MathF.Max) - rest;
        ride.Z = 0;
        Run(4);
        // From here on rest is the difference between the pitch before and after the drive, so
        // squat and nod have to be worked out above.
        rest -= Pitch(ride);
        Note("Weight", ride.Held.Info.GetName(), $"stands at {Pitch(ride):0.0} degrees, {ride.Place.Y:0.00} m; squats by {squat:0.0}, nods by {nod:0.0}");
        Assert.InRange(squat, 0.8f, 6);
        Assert.InRange(nod, 1.2f, 10);
        Assert.InRange(rest, -0.5f, 0.5f);
    }

    [Fact]
    public void The_bow_of_a_boat_rises_until_it_is_fast()
    {
        var ride = Take(Prefix + "LaunchShip", new(0, -0.3f, -300), HowTo("LaunchShip"), 4);
        // Turned to face -Z, out onto the lake; the shore is only 300 m away the other way.
        ride.Transform.Rotation = Maths.Euler(0, 180, 0);
        Run(2);
        var rest = Pitch(ride);
        ride.Z = 1;
        var rise = rest - Extreme(ride, 2.5f, MathF.Min);
        Run(6);
        var fast = rest - Pitch(ride);
        ride.Z = 0;
        var dip = Extreme(ride, 2, MathF.Max) - rest;
        Note("Weight", ride.Held.Info.GetName(), $"floats at {rest:0.0} degrees; its bow rises by {rise:0.0}, by {fast:0.0} at full speed, and dips by {dip:0.0}");
        Assert.InRange(rise, 3, 12);
        Assert.True(fast < rise);
    }

    /// <summary>
    /// Signed, so that 359 degrees counts as -1 and the lowest and highest can be compared across
    /// level.
    /// </summary>
    private static float Pitch(Ride ride) => Maths.DeltaAngle(0, ride.Transform.Euler.X);

    private float Extreme(Ride ride, float seconds, Func<float, float, float> which)
    {
        var found = Pitch(ride);
        for (var time = 0f; time < seconds; time += Clock.Step)
        {
            World.Frame();
            found = which(found, Pitch(ride));
        }
        return found;
    }
}
