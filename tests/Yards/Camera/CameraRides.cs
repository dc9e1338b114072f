/*
 * Rides one course through the city with the game's camera rig at 30, 60 and 144 frames a second
 * and compares where the camera was. Walk draws the course over the footpaths; Ride moves a walker
 * along it, turns the view by input events and records the camera's place at shared moments. At
 * and Gaze give place and direction from the time alone, so that differences between the rides
 * come from the camera and not from the course.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Runs through the narrowest lanes of the city at several frame rates, looking around all the way.</summary>
public sealed class CameraRides
{
    private const float Seconds = 30, Speed = 4;

    /// <summary>Seconds that it may take to leave the house in which it waited.</summary>
    private const float ComesOut = 1;

    /// <summary>Seconds after which all frame rates have a frame at the same time. There they are compared.</summary>
    private const float Meeting = 1 / 6f;

    [Theory]
    [InlineData(-780, -520)]
    [InlineData(-860, -420)]
    public void Every_frame_rate_gives_the_same_way_and_none_opens_a_wall(float x, float z)
    {
        var feet = TownGrowth.Town.Networks;
        var course = Walk(feet, feet.NearestFoot(new(x, 0, z)));
        var ways = new[] { 30, 60, 144 }.Select(frames => Ride(course, frames)).ToArray();
        for (var i = (int)(ComesOut / Meeting); i < ways[0].Count; i++)
        {
            // The ride at 60 is the measure for the other two. Entry i belongs to the same moment
            // in all three lists, as Ride records at shared times.
            Assert.True(Vector3.Distance(ways[0][i], ways[1][i]) < 0.05f, $"After {i * Meeting:0.0} s: {ways[0][i]} at 30 frames a second, {ways[1][i]} at 60.");
            Assert.True(Vector3.Distance(ways[2][i], ways[1][i]) < 0.05f, $"After {i * Meeting:0.0} s: {ways[2][i]} at 144 frames a second, {ways[1][i]} at 60.");
        }
    }

    private static List<Vector3> Ride(List<Vector3> course, int frames)
    {
        var world = new World(new WorldOptions { Seed = 1 }).Equip(GameLayers.Rules);
        var problems = new List<Exception>();
        world.Reported += (problem, _) => problems.Add(problem);
        CameraManager cameras = null!;
        IInputManager inputs = null!;
        world.Scenes.Define("Ride", scene => scene.AddContext(new SceneContext { IsTestContext = true }), scene =>
        {
            scene.AddCity(TownGrowth.Town);
            scene.AddBeans("Options", new ShortMemory());
            inputs = scene.AddBeans("Inputs", new InputManager()).Need<InputManager>();
            cameras = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        });
        var scene = world.Scenes.Load("Ride");
        world.Scenes.Finish();
        var walker = scene.Add("Walker", o => o.At(course[0]));
        cameras.SetFollowTarget(walker.Transform, false);

        var delta = 1f / frames;
        // Two seconds of standing still let the camera settle before it is measured.
        for (var frame = 0; frame < 2 * frames; frame++) world.Frame(delta);
        var way = new List<Vector3>();
        for (var frame = 1; frame <= Seconds * frames; frame++)
        {
            var time = frame * delta;
            walker.Transform.Position = At(course, time * Speed);
            // Input is a share of the fastest turn: the degrees of this frame, made degrees a
            // second by the division by delta. The turns add up to Gaze(time), because Gaze(0) is
            // zero.
            var turn = (Gaze(time) - Gaze(time - delta)) / delta / Controls.FastestTurn;
            inputs.RaiseInputEvent(InputType.Horizontal, -turn.X);
            inputs.RaiseInputEvent(InputType.Vertical, turn.Y);
            world.Frame(delta);

            var view = cameras.GetGameCameraTransform();
            Assert.True(MathF.Abs(Maths.DeltaAngle(Gaze(time).X, view.Euler.Y)) < 0.5f, $"It looks to {view.Euler.Y} instead of {Gaze(time).X}.");
            cameras.GetNearClipPlaneSize(out var halfWidth, out var halfHeight);
            var nearPlane = Form.Box(view.Position + view.Forward * cameras.GameCamera.Near, new(2 * halfWidth, 2 * halfHeight, 0.01f), view.Rotation);
            // He has waited there, seen from inside the house behind him.
            if (time > ComesOut) Assert.True(Physics.IsFree(nearPlane, GameLayers.City), $"A wall is open after {time:0.00} s at {frames} frames a second.");
            // A sixth of a second is 5, 10 or 24 frames. The small margin allows for rounding.
            if (frame % (frames * Meeting) < 0.01f) way.Add(view.Position);
        }
        world.Close();
        Assert.Empty(problems);
        return way;
    }

    /// <summary>Heading and pitch that the hand asks for.</summary>
    private static Vector2 Gaze(float time) => new(60 * MathF.Sin(time * 0.7f) + 30 * MathF.Sin(time * 1.9f) + 25 * time, 20 * MathF.Sin(time * 0.5f));

    private static List<Vector3> Walk(Networks feet, int at)
    {
        var random = new RandomSource(5);
        var course = new List<Vector3> { feet.Foot[at].Place };
        // 120 metres are walked in 30 seconds; 5 more keep him from reaching the end. No link is
        // -1, so at the start none is left out.
        for (float length = 0, before = -1; length < Seconds * Speed + 5;)
        {
            // He does not turn round unless the way ends, and then he goes back by the first link.
            // A place without links would throw.
            var links = feet.Foot[at].Links.Where(link => link != before).ToArray();
            (before, at) = (at, links.Length > 0 ? random.Pick(links) : feet.Foot[at].Links[0]);
            // The length must grow before the place is added, or it would measure the distance
            // from the place to itself.
            length += Vector3.Distance(course[^1], feet.Foot[at].Place);
            course.Add(feet.Foot[at].Place);
        }
        return course;
    }

    private static Vector3 At(List<Vector3> course, float metres)
    {
        for (var i = 1; i < course.Count; i++)
        {
            // With stretches of 10 and 20 metres, 15 metres leave 5 for the second one, a quarter
            // of it.
            var length = Vector3.Distance(course[i - 1], course[i]);
            if (metres <= length) return Vector3.Lerp(course[i - 1], course[i], metres / length);
            metres -= length;
        }
        return course[^1];
    }
}
