namespace Ostrel.Zelkor.Yards;

/// <summary>Each vehicle is what it is meant to be, and no other.</summary>
public sealed class VehicleTrialTests
{
    /// <summary>
    /// Seconds to 100 km/h (to 50 where it says so), metres to stop from there, the smallest radius, the top speed in km/h,
    /// and the largest angle of a slide that comes back by itself.
    /// </summary>
    private const string Meant = """
        Vehicle/Car/Brisko                          12    39  4.5  140   4
        Vehicle/Car/Brisko2                         8.5   36  4.5  165  10
        Vehicle/Car/Kelvo                           11    40  5.5  160   4
        Vehicle/Car/Kelvo2                          7.5   37  5.5  190  14
        Vehicle/Car/Tessaro                         9     40  6    185   4
        Vehicle/Car/Pellando                        12    44  5    145  20
        Vehicle/Car/Ruvello                         6     42  6.5  200  25
        Vehicle/Car/Grundar                         11    43  6    150   5
        Vehicle/Car/Pickup                          12    46  6.5  145  12
        Vehicle/Car/BeachCar                        10    42  4.5  120  12
        Vehicle/Car/Taxi                            10    40  5    165   5
        Vehicle/Car/Van                             17    46  7.9  120   3
        Vehicle/Car/VanOstrelburger                 15    46  7.9  125   3
        Vehicle/Car/VanTV                           16    47  7.9  125   3
        Vehicle/Car/Ambulance                       11    42  7.5  150   4
        Vehicle/Car/SportCar1                       5.5   33  5.5  210  12
        Vehicle/Car/SportCar2                       4.8   32  6    225  20
        Vehicle/Car/SportCar3                       4     32  6.5  235  15
        Vehicle/Car/SportCar4                       3.6   30  6.5  250  25
        Vehicle/Tutorial/Car/QuestCarVantrel        8     40  5.5  170   4
        Vehicle/Car/MonsterTruck                    9     50  8    110   8
        Vehicle/Car/Police/Police                   7.5   36  5.5  190   4
        Vehicle/Car/Police/Police2                  5.8   36  6    215  15
        Vehicle/Car/Police/GrundarWithLights        9     41  6    170   6
        Vehicle/Moto/Sport                          4     36  5.6  190   8
        Vehicle/Moto/Chopper                        6.5   42  8    150   8
        Vehicle/Moto/MountainMotorcycle             6     40  4.5  125   8
        Vehicle/Special/TruckRamp                   50:9  60  11    95   4
        Transformer/TransformerCivilian_Vehicle     6     37  6    180   5
        Transformer/TransformerPolice_Vehicle       5.5   36  6    195   5
        """;

    [Fact]
    public void Each_drives_as_it_is_meant_to_and_none_like_another()
    {
        var meant = Meant.Split('\n').Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToArray();
        var trials = new Trial[meant.Length];
        Parallel.For(0, meant.Length, new ParallelOptions { MaxDegreeOfParallelism = 3 }, i => trials[i] = Trial.Of(meant[i][0].Replace('_', ' ')));
        List<string> wrong = [];
        for (var i = 0; i < meant.Length; i++)
        {
            var (trial, line) = (trials[i], meant[i]);
            var slow = line[1].StartsWith("50:", StringComparison.Ordinal);
            Check(trial, slow ? "to 50" : "to 100", slow ? trial.To50 : trial.To100, Number(slow ? line[1][3..] : line[1]), 0.1f);
            Check(trial, "to stop", trial.Brake, Number(line[2]), 0.1f);
            Check(trial, "smallest radius", trial.Smallest, Number(line[3]), 0.1f);
            Check(trial, "at most", trial.TopSpeed, Number(line[4]), 0.06f);
            if (trial.Slide > Number(line[5]) || float.IsNaN(trial.BackAfter)) wrong.Add($"{trial.Id} slides by {trial.Slide:0}: {trial.Slides}");
            for (var j = 0; j < i; j++)
                if (IsLike(trial, trials[j])) wrong.Add($"{trial.Id} is {trials[j].Id} all over again");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Check(Trial trial, string what, float measured, float goal, float margin)
        {
            if (!(MathF.Abs(measured - goal) <= goal * margin)) wrong.Add($"{trial.Id} takes {measured:0.0} instead of {goal} {what}");
        }
    }

    [Theory]
    [InlineData("Tank", 6, 14, 55), InlineData("PoliceTank", 5, 13, 65), InlineData("PinkiTank", 4, 12, 75)]
    public void Tanks_start_and_stop_as_they_are_meant_to(string name, float to50, float brake, float top)
    {
        var trial = Trial.Of($"Vehicle/Special/{name}");
        Assert.True(MathF.Abs(trial.To50 - to50) < to50 * 0.15f && MathF.Abs(trial.Brake - brake) < brake * 0.2f && MathF.Abs(trial.TopSpeed - top) < top * 0.06f,
            $"{name}: {trial.To50:0.0} s to 50, {trial.Brake:0.0} m to stop, {trial.TopSpeed:0} km/h.");
    }

    private static bool IsLike(Trial one, Trial other) => Same(one.To100, other.To100) && Same(one.TopSpeed, other.TopSpeed) && Same(one.Brake, other.Brake)
        && Same(one.Smallest, other.Smallest) && Same(one.Hold, other.Hold) && Same(one.Lean, other.Lean);

    private static bool Same(float a, float b) => MathF.Abs(a - b) < 0.03f * MathF.Max(a, b);
    private static float Number(string text) => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Keys are read in frames, and the car moves in steps: who has a slow machine must not be slower on the road.</summary>
    [Fact]
    public void A_lap_takes_the_same_time_at_30_60_and_144_frames_a_second()
    {
        float[] times = [LapAt(1 / 30f), LapAt(1 / 60f), LapAt(1 / 144f)];
        Assert.True(times.Max() < times.Min() * 1.01f, $"Laps took {string.Join(", ", times)} s.");
    }

    private static float LapAt(float frame)
    {
        var world = new World(new WorldOptions { Seed = 1 }).Equip(GameLayers.Rules);
        try
        {
            world.Scenes.Define("Course", Course.Build);
            var scene = world.Scenes.Load("Course");
            world.Scenes.Finish();
            var car = Garage.Park(scene, "Vehicle/Car/Brisko2", new(0, 0.1f, -15));
            var (turned, last, start) = (0f, 0f, 0f);
            var middle = new Vector3(31, 0, 70);
            while (turned < 360 * 2)
            {
                Assert.True(world.Clock.Now < 200, "It lost its way.");
                Lap.Follow(car, Course.Round);
                world.Frame(frame);
                var bearing = Maths.SignedAngle(-Vector3.UnitZ, car.Transform.Position - middle with { Y = car.Transform.Position.Y }, Vector3.UnitY);
                turned += Maths.DeltaAngle(last, bearing);
                last = bearing;
                if (turned < 360) start = world.Clock.Now;
            }
            return world.Clock.Now - start;
        }
        finally
        {
            world.Close();
        }
    }
}
