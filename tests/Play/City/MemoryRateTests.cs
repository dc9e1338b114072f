/*
 * Counts the bytes that the game's frames allocate while somebody strolls, drives or stands with a
 * quest. Measure plays 2000 frames and returns the mean bytes a frame and the share of frames that
 * allocated at all, and the tests hold one or both below a limit. Each test plays for a while
 * before the run that it judges, so that things made only once weigh less.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Frames must use hardly any new memory, because the game stops for a moment whenever memory is cleaned up.</summary>
public sealed class MemoryRateTests(ITestOutputHelper output) : CityPlay
{
    [Fact(Skip = Lean.Elsewhere)]
    public void Who_strolls_through_streets_he_knows_needs_hardly_any_memory()
    {
        var stroller = new Stroller(game);
        // Each round overwrites these, so only the third one is judged.
        var (rate, greedy) = (0L, 0f);
        // The first round meets people and things that nobody has made yet.
        for (var round = 0; round < 3; round++)
        {
            stroller.Begin(new(300, 0, -300));
            (rate, greedy) = Measure(stroller.Go);
        }
        Assert.True(rate < 1500 && greedy < 0.2f, $"{rate} bytes a frame; {greedy:P0} of the frames ask for memory.");
    }

    [Fact]
    public void Who_drives_needs_little()
    {
        var home = player.GetPlayerPosition();
        var car = game.World.Scenes.Find<StandingCarHelper>()!.cars.Where(static car => car.VehicleName == "Vehicle/Car/Brisko").MinBy(car => Vector3.DistanceSquared(car.Position, home))!;
        player.TeleportPlayer(car.Position + Vector3.Transform(new(-1.9f, 0.1f, 0), car.Rotation), car.Rotation, isForceTeleport: true);
        game.Run(2);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
        var driver = new StreetDriver(game, 4) { Top = 20 };
        driver.Begin();
        // The figures of this first run are dropped: it only warms up the drive that the next line
        // measures.
        Measure(driver.Steer);
        var (rate, _) = Measure(driver.Steer);
        Assert.True(rate < 8000, $"{rate} bytes a frame.");
    }

    /// <summary>He stands still and reads what he has to do, with marks over five opponents.</summary>
    [Fact]
    public void Who_has_a_quest_needs_no_more_than_others()
    {
        game.Desert();
        player.FreezeHp(true);
        ((QuestManager)game.Ask<IQuestManager>()).PlayNow("RepeatableMelee/1");
        new Skipper(game).Read();
        game.Run(5);
        var (_, greedy) = Measure(static () => { });
        Assert.True(greedy < 0.2f, $"{greedy:P0} of the frames ask for memory.");
    }

    private (long Rate, float Greedy) Measure(Action act)
    {
        const int frames = 2000;
        var (bytes, greedy) = (0L, 0);
        for (var i = 0; i < frames; i++)
        {
            act();
            // Read after act, so what the test's own steering allocates is not counted. The
            // counter covers this thread alone.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.World.Frame();
            var asked = GC.GetAllocatedBytesForCurrentThread() - before;
            bytes += asked;
            if (asked > 0) greedy++;
        }
        output.WriteLine($"{bytes / frames} bytes a frame, {greedy * 100 / frames} % of the frames.");
        // The mean is cut to whole bytes. The cast comes before the division, or the share would
        // be 0 for anything below all frames: 500 of 2000 gives 0.25, too much for a limit of 0.2.
        return (bytes / frames, (float)greedy / frames);
    }
}
