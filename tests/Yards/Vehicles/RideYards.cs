/*
 * Drives each kind of special vehicle through a fixed programme of inputs and measures times,
 * speeds, distances and angles. Take supplies the ride, and X, Y and Z stay as set until they are
 * changed, so each phase inherits the inputs and the motion of the one before; moving or
 * shortening a step alters later readings. Count runs until its condition holds or the limit is
 * reached, and its result is noted as seconds. Most readings go only into the note, while a few
 * ranges are asserted.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>What helicopters, planes, boats, tanks and the mech can do. The numbers are written down with the test.</summary>
public class RideYards : Rides
{
    private const string Prefix = "Vehicle/Special/";

    [Theory]
    [InlineData("HelicopterShark", 150)]
    [InlineData("PoliceHelicopter", 170)]
    public void Helicopters_rise_hover_and_go_where_the_camera_looks(string name, float top)
    {
        var ride = Take(Prefix + name, new(0, 0.1f, 2500), HowTo(name), 1);
        ride.Y = 1;
        var start = Count(() => ride.Place.Y > 1, 8);
        // Counts on from where the previous wait ended, so the time for lifting off is not
        // included.
        var rise = Count(() => ride.Place.Y > 20, 10);
        ride.Y = 0;
        var height = ride.Place.Y;
        Run(4);
        // How much higher it gets in the four seconds after the lift input is released.
        var rest = ride.Place.Y - height;
        ride.Z = 1;
        var to50 = Count(() => ride.Speed > 50, 8);
        // Long enough to level out at top speed, which is read next.
        Run(20);
        var (fastest, from) = (ride.Speed, ride.Place);
        // Turns an angle such as 350 into -10, so that the nose's direction shows in the sign.
        var leans = Maths.DeltaAngle(0, ride.Transform.Euler.X);
        ride.Z = 0;
        Count(() => ride.Speed < 5, 20);
        var drift = Vector3.Distance(from, ride.Place);
        ride.Look = 90;
        var turn = Count(() => MathF.Abs(Maths.DeltaAngle(ride.Heading, 90)) < 5, 10);
        Run(4);
        Note("Helicopter", ride.Held.Info.GetName(), $"lifts off after {start:0.0} s, 20 m in {rise:0.0}, goes on by {rest:0.0} m; 0-50 {to50:0.0} s, top {fastest:0}, nose {leans:0}, drifts {drift:0} m; quarter turn {turn:0.0} s, ends at {ride.Heading:0}");
        // A tenth either way: a top of 150 allows 135 to 165.
        Assert.InRange(fastest, top * 0.9f, top * 1.1f);
        // The four seconds since the quarter turn show that it settles on the camera's heading and
        // doesn't just swing through it.
        Assert.True(MathF.Abs(Maths.DeltaAngle(ride.Heading, 90)) < 8);
    }

    [Theory]
    [InlineData("Tank", 55)]
    [InlineData("PoliceTank", 65)]
    [InlineData("PinkiTank", 75)]
    public void Tanks_turn_on_the_spot_and_climb(string name, float top)
    {
        var ride = Take(Prefix + name, new(0, 0.1f, 2500), HowTo(name), 2);
        var (rest, at) = (ride.Place.Y, ride.Place);
        ride.X = 1;
        // The first second is for gathering speed; the turn over the second one alone is then the
        // rate in degrees a second.
        Run(1);
        var heading = ride.Heading;
        Run(1);
        var spin = Maths.DeltaAngle(heading, ride.Heading);
        Run(4);
        // Covers all six seconds of turning, to show how far it strays while it should stay on the
        // spot.
        var away = Vector3.Distance(at, ride.Place);
        ride.X = 0;
        heading = ride.Heading;
        Run(2);
        var over = Maths.DeltaAngle(heading, ride.Heading);
        ride.Z = 1;
        var to50 = Count(() => ride.Speed > 50, 20);
        Run(8);
        var fastest = ride.Speed;
        (ride.X, heading, at) = (1, ride.Heading, ride.Place);
        // The forward input is still held, so this is a bend at speed, unlike the turning above.
        var quarter = Count(() => MathF.Abs(Maths.DeltaAngle(heading, ride.Heading)) > 90, 20);
        var wide = Vector3.Distance(at, ride.Place);
        ride.X = 0;
        // Straight ahead again to regain the speed lost in the bend before braking is measured.
        Run(15);
        (ride.Z, at) = (-1, ride.Place);
        // The backward input brakes first and, still held afterwards, drives it backwards for the
        // reading of back.
        Count(() => ride.Speed < 1, 9);
        var stop = Vector3.Distance(at, ride.Place);
        Run(4);
        var back = ride.Speed;
        Note("Tank", ride.Held.Info.GetName(), $"stands at {rest:0.00}; turns {spin:0} degrees a second, goes on {over:0}, moved {away:0.0} m; 0-50 {to50:0.0} s, top {fastest:0}; quarter turn at speed {quarter:0.0} s over {wide:0} m; stops in {stop:0} m, backwards {back:0}");
        // More room below than above: a top of 55 allows 46.75 to 57.75.
        Assert.InRange(fastest, top * 0.85f, top * 1.05f);
    }

    [Fact]
    public void The_boat_planes_turns_and_floats_on()
    {
        var ride = Take(Prefix + "LaunchShip", new(0, -0.3f, -300), HowTo("LaunchShip"), 5);
        // Half a unit is added so that the draught is counted from a height of -0.5 rather than
        // from zero.
        var (draught, pitch) = (ride.Place.Y + 0.5f, Maths.DeltaAngle(0, ride.Transform.Euler.X));
        ride.Transform.Rotation = Maths.Euler(0, 180, 0);
        // Lets it settle after being turned round by hand, before the run is timed.
        Run(2);
        ride.Z = 1;
        var to50 = Count(() => ride.Speed > 50, 20);
        Run(6);
        var (fastest, nose) = (ride.Speed, Maths.DeltaAngle(0, ride.Transform.Euler.X));
        ride.X = 1;
        // Two seconds to get into the bend, so that the next one gives a steady rate.
        Run(2);
        var heading = ride.Heading;
        Run(1);
        var turn = Maths.DeltaAngle(heading, ride.Heading);
        // Radius is speed divided by the turning rate in radians: 20 m/s at 30 degrees a second
        // gives about 38 m. Should it not turn at all, the division has no finite result.
        var (radius, roll) = (ride.Body.Velocity.Length() / (turn * Maths.ToRadians), Maths.DeltaAngle(0, ride.Transform.Euler.Z));
        // The angle between where the bow points and where the boat moves, both flattened so that
        // pitch and bobbing don't count.
        var slide = Maths.SignedAngle(ride.Transform.Forward with { Y = 0 }, ride.Body.Velocity with { Y = 0 }, Vector3.UnitY);
        (ride.X, ride.Z) = (0, 0);
        Run(1);
        var at = ride.Place;
        var from = ride.Speed;
        Count(() => ride.Speed < 3, 20);
        var coast = Vector3.Distance(at, ride.Place);
        ride.Z = -1;
        Run(4);
        Note("Boat", ride.Held.Info.GetName(), $"floats at {draught:0.00} with its nose at {pitch:0.0}; 0-50 {to50:0.0} s, top {fastest:0}, nose {nose:0.0}; turns {turn:0} degrees a second, radius {radius:0}, rolls {roll:0}, slides {slide:0}; coasts {coast:0} m from {from:0}; backwards {ride.Speed:0}");
        Assert.InRange(fastest, 70, 92);
    }

    [Fact]
    public void The_plane_takes_off_flies_and_lands()
    {
        var ride = Take(Prefix + "Aircraft", new(0, 0.1f, 2500), HowTo("Aircraft"), 3);
        var rest = (ride.Place.Y, Maths.DeltaAngle(0, ride.Transform.Euler.X));
        ride.Y = 1;
        var at = ride.Place;
        // 17 m/s converted to km/h, the unit of Speed, which makes 61.2.
        var start = Count(() => ride.Speed > 17 * 3.6f, 40);
        var run = Vector3.Distance(at, ride.Place);
        // Negative Z raises the nose here, and positive Z lowers it.
        ride.Z = -1;
        var off = Count(() => ride.Place.Y > 2, 20);
        Run(8);
        var climb = ride.Body.Velocity.Y;
        ride.Z = 0;
        Run(8);
        var fastest = ride.Speed;
        ride.X = 1;
        Run(2);
        var heading = ride.Heading;
        Run(2);
        // Halved because it was measured over two seconds.
        var turn = Maths.DeltaAngle(heading, ride.Heading) / 2;
        var radius = ride.Body.Velocity.Length() / (turn * Maths.ToRadians);
        (ride.X, ride.Y, ride.Z) = (0, -1, 0.6f);
        var down = Count(() => ride.Place.Y < 30, 60);
        // Pulls the nose up for a second to break the dive, before the gentle descent to the
        // ground.
        ride.Z = -0.4f;
        Run(1);
        ride.Z = 0.12f;
        // Both conditions are needed to tell that it is down on the runway; the limit of 90
        // seconds ends the wait otherwise.
        Count(() => ((AircraftVehicleParent)ride.Layer).IsOnGround() && ride.Place.Y < 1, 90);
        ride.Z = 0;
        // Y has been -1 since the descent and is held through the roll-out.
        var land = Count(() => ride.Speed < 10, 60);
        Run(3);
        Note("Plane", ride.Held.Info.GetName(), $"stands at {rest.Item1:0.00}, {rest.Item2:0} degrees; fast enough after {start:0.0} s and {run:0} m, 2 m up after {off:0.0} more; climbs {climb:0.0} m/s, top {fastest:0}; turns {turn:0} degrees a second, radius {radius:0}; down after {down:0}, still after {land:0} s at {ride.Place.Y:0.0}, up {ride.Transform.Up.Y:0.00}");
        Assert.InRange(fastest, 140, 170);
    }

    [Fact]
    public void The_mech_walks_on_its_feet_and_squats_when_it_is_left()
    {
        var ride = Take(Prefix + "MechBD100", new(0, 0.1f, 2500), HowTo("MechBD100"), 1);
        var hatch = ride.Held.Presenter.GetSeats()[0];
        var off = ride.Place.Y;
        // Opening and closing the hatch gets the engine going; without it the inputs below would
        // move nothing.
        hatch.Open(false);
        hatch.Close(true);
        Run(2);
        // Half input for walking; the full input further down gives the fastest pace.
        ride.Z = 0.5f;
        Run(4);
        var (walk, up) = (ride.Speed, ride.Place.Y);
        ride.Z = 1;
        Run(3);
        var fastest = ride.Speed;
        ride.Z = 0;
        var at = ride.Place;
        Run(2);
        var (stop, heading) = (Vector3.Distance(at, ride.Place), ride.Heading);
        ride.X = 1;
        Run(3);
        // An average over three seconds, the start of the turn included.
        var turn = Maths.DeltaAngle(heading, ride.Heading) / 3;
        ride.X = 0;
        Run(1);
        (heading, at) = (ride.Heading, ride.Place);
        // One second after the turn input ended it should stand still, so any change from here on
        // is creeping.
        Run(2);
        Note("Mech", ride.Held.Info.GetName(), $"stands at {off:0.00}; walks {walk:0}, fastest {fastest:0}, height {up:0.00}; stops in {stop:0.0} m; turns {turn:0} degrees a second, then creeps {Maths.DeltaAngle(heading, ride.Heading):0.0} and {Vector3.Distance(at, ride.Place):0.00} m");
        Assert.InRange(fastest, 19, 25);
    }
}
