namespace Ostrel.Zelkor.Yards;

/// <summary>Each vehicle is what it is meant to be, and no other.</summary>
public sealed class VehicleTrialTests
{
    [Fact]
    public void Each_drives_as_it_is_meant_to_and_none_like_another()
    {
        var goals = Goal.All;
        var trials = new Trial[goals.Length];
        Parallel.For(0, goals.Length, new ParallelOptions { MaxDegreeOfParallelism = 3 }, i => trials[i] = Trial.Of(goals[i].Id));
        List<string> wrong = [];
        for (var i = 0; i < goals.Length; i++)
        {
            wrong.AddRange(goals[i].Misses(trials[i]));
            for (var j = 0; j < i; j++)
                if (IsLike(trials[i], trials[j])) wrong.Add($"{trials[i].Id} is {trials[j].Id} all over again");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Theory]
    [InlineData("Tank", 6, 14, 55), InlineData("PoliceTank", 5, 13, 65), InlineData("PinkiTank", 4, 12, 75)]
    public void Tanks_start_and_stop_as_they_are_meant_to(string name, float to50, float brake, float top)
    {
        var trial = Trial.Of($"Vehicle/Special/{name}");
        Assert.True(MathF.Abs(trial.To50 - to50) < to50 * 0.15f && MathF.Abs(trial.Brake - brake) < brake * 0.2f && MathF.Abs(trial.TopSpeed - top) < top * 0.06f,
            $"{name}: {trial.To50:0.0} s to 50, {trial.Brake:0.0} m to stop, {trial.TopSpeed:0} km/h.");
    }

    /// <summary>From 60 km/h with the throttle held, into a street across: most streets have room for that, lorries and bikes need a wide one.</summary>
    [Fact]
    public void Each_gets_round_a_corner_at_full_throttle_and_is_not_turned_round_by_a_touch()
    {
        List<string> wrong = [];
        foreach (var goal in Goal.All)
        {
            var (room, slide, after) = Trial.Corner(goal.Id);
            if (!(room < (goal.Id.Contains("Car/") && !goal.Id.Contains("Van") ? 29 : 35)) || slide > 25) wrong.Add($"{goal.Id} needs {room:0} m for a corner, and slides by {slide:0}");
            if (after > 15) wrong.Add($"{goal.Id} is turned by {after:0} when somebody touches its tail");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>At 72, 100 and 126 km/h, with the keys pressed all the way: at once, and after a moment of braking.</summary>
    [Theory, InlineData("Car/Taxi"), InlineData("Car/Van"), InlineData("Car/SportCar2"), InlineData("Moto/Sport")]
    public void Whoever_brakes_into_a_corner_gets_round_it_on_his_line(string name)
    {
        List<string> wrong = [];
        foreach (var speed in (float[])[20, 28, name == "Car/Van" ? 31 : 35])
            foreach (var braked in (float[])[0, 0.4f])
            {
                var (room, slide, pace, turned) = Trial.Bend($"Vehicle/{name}", speed * 3.6f, braked);
                // Hardly more than it takes to stop.
                if (!(room < speed * speed / 34 + 9) || slide > 15 || pace < 15 || turned is < 80 or > 100)
                    wrong.Add(FormattableString.Invariant($"From {speed} m/s, {braked} s braked before, it needs {room:0} m, slides by {slide:0}, is at {pace:0} km/h and turned by {turned:0}."));
            }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>In a narrow street, at 25 km/h, and on wider ones.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Brisko", 0.15f, 1, 6), InlineData("Vehicle/Car/SportCar2", 0.15f, 1, 6), InlineData("Vehicle/Car/Brisko", 0.8f, 30, 70), InlineData("Vehicle/Car/SportCar2", 0.8f, 30, 70)]
    [InlineData("Vehicle/Car/SportCar2", 0.1f, 1, 3.4f, 54), InlineData("Vehicle/Car/SportCar2", 0.1f, 1.2f, 2.3f, 90), InlineData("Vehicle/Car/SportCar2", 0.1f, 1, 2, 126), InlineData("Vehicle/Car/SportCar2", 0.8f, 55, 65, 54)]
    public void A_tap_of_the_key_corrects_and_a_held_one_turns_the_corner(string id, float held, float least, float most, float speed = 25) =>
        Assert.InRange(Trial.Turn(id, speed, held), least, most);

    /// <summary>A key that is held a little longer must turn the car only a little more.</summary>
    [Theory, InlineData("Vehicle/Car/Taxi"), InlineData("Vehicle/Car/Van"), InlineData("Vehicle/Car/SportCar2"), InlineData("Vehicle/Moto/Sport")]
    public void The_longer_he_steers_the_more_it_turns(string id)
    {
        float[] held = [0.11f, 0.21f, 0.31f, 0.41f, 0.61f];
        foreach (var speed in (float[])[54, 80])
        {
            var turned = held.Select(time => Trial.Turn(id, speed, time)).ToArray();
            Assert.InRange(turned[0], 1.2f, 5);
            for (var i = 1; i < held.Length; i++)
            {
                var growth = turned[i] / turned[i - 1] / (held[i] / held[i - 1]);
                Assert.True(growth is > 0.85f and < 1.35f, $"At {speed} km/h it turns by {turned[i - 1]:0.0} degrees in {held[i - 1]} s and by {turned[i]:0.0} in {held[i]} s.");
            }
        }
    }

    private static bool IsLike(Trial one, Trial other) => Same(one.To100, other.To100) && Same(one.TopSpeed, other.TopSpeed) && Same(one.Brake, other.Brake)
        && Same(one.Smallest, other.Smallest) && Same(one.Hold, other.Hold) && Same(one.Lean, other.Lean);

    private static bool Same(float a, float b) => MathF.Abs(a - b) < 0.03f * MathF.Max(a, b);

    /// <summary>Keys are read in frames, and the car moves in steps: who has a slow machine must not be slower on the road.</summary>
    [Fact]
    public void A_lap_takes_the_same_time_at_30_60_and_144_frames_a_second()
    {
        float[] times = [Lap.TimeOf("Vehicle/Car/Brisko2", Track.Yard, 1 / 30f), Lap.TimeOf("Vehicle/Car/Brisko2", Track.Yard, 1 / 60f), Lap.TimeOf("Vehicle/Car/Brisko2", Track.Yard, 1 / 144f)];
        Assert.True(times.Max() < times.Min() * 1.01f, $"Laps took {string.Join(", ", times)} s.");
    }
}
