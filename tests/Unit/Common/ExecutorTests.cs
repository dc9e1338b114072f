/*
 * Checks the order in which the two executors do their work, what an unloaded scene takes with it,
 * and that a failing action is reported without stopping the next. The main thread's executor and
 * the deterministic worker are driven frame by frame. The real worker thread is held and released
 * by two semaphores, so that its order is certain too.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class ExecutorTests
{
    [Fact]
    public void The_main_thread_takes_five_actions_a_frame_and_scene_work_first()
    {
        var world = new CommonWorld(new MainThreadExecutor());
        var (executor, done) = (world.Bean<IMainThreadExecutor>(), new List<string>());
        for (var i = 1; i <= 3; i++)
        {
            // The actions run after the loop, when i is already 4, so each needs its own copy.
            var name = i;
            executor.RunGlobal(() => done.Add($"g{name}"));
            executor.Run(() => done.Add($"s{name}"));
        }
        executor.Run(null);
        world.World.Frame();
        // Five places: three for the scene's actions and two for global ones. The null action
        // takes none, or g2 would have to wait.
        Assert.Equal("s1 s2 s3 g1 g2", Take());
        world.World.Frame();
        Assert.Equal("g3", Take());

        executor.Run(() => done.Add("gone"));
        executor.RunGlobal(() => throw new InvalidOperationException());
        executor.RunGlobal(() => done.Add("kept"));
        world.UnloadScene();
        world.World.Frame();
        // The scene's action went with the scene. The failing global one is logged, and the one
        // behind it still runs in the same frame.
        Assert.Equal("kept", Take());
        Assert.Single(world.Crashes);

        var here = Environment.CurrentManagedThreadId;
        var other = new Thread(() => executor.Run(() => done.Add($"{Environment.CurrentManagedThreadId == here}")));
        other.Start();
        // The action is surely queued before the next frame, and that frame must run it on the
        // test's own thread.
        other.Join();
        world.World.Frame();
        Assert.Equal("True", Take());

        string Take()
        {
            var all = string.Join(' ', done);
            done.Clear();
            return all;
        }
    }

    [Fact]
    public void The_worker_serves_global_tasks_first_and_forgets_those_of_an_unloaded_scene()
    {
        var world = new CommonWorld(scene => scene.AddBeans("Beans", new ExternalThreadExecuter()), deterministic: false);
        var executor = world.Bean<IExternalThreadExecuter>();
        var done = new List<string>();
        using var begun = new SemaphoreSlim(0);
        using var goOn = new SemaphoreSlim(0);
        // Holds the worker until goOn is released, so that everything below piles up in the
        // queues. Its info has to notice the unloading that happens meanwhile.
        executor.Run(info =>
        {
            var before = info.IsSceneChanged();
            begun.Release();
            goOn.Wait();
            done.Add($"A{before}{info.IsSceneChanged()}");
        }, EventContextType.Scene);
        // Without this wait the scene might be unloaded before the first task had begun, and the
        // task would be dropped.
        begun.Wait();
        executor.Run(_ => done.Add("B"), EventContextType.Scene);
        executor.Run(_ => throw new InvalidOperationException(), EventContextType.Global);
        executor.Run(_ => done.Add("C"), EventContextType.Global);
        world.UnloadScene();
        executor.Run(_ => done.Add("D"), EventContextType.Scene);
        executor.Run(_ => done.Add("E"), EventContextType.Global);
        // Scene tasks come last and in turn, so this signal means that all the others are done and
        // the list can be read.
        executor.Run(_ => begun.Release(), EventContextType.Scene);
        goOn.Release();
        Assert.True(begun.Wait(TimeSpan.FromSeconds(10)));
        // B was queued before the unloading and is dropped. D came after it and stays, but E
        // overtakes it as a global task.
        Assert.Equal("AFalseTrue C E D", string.Join(' ', done));
        Assert.Single(world.Crashes);
    }

    [Fact]
    public void Where_runs_must_be_equal_the_work_is_done_in_turn()
    {
        var world = new CommonWorld(new ExternalThreadExecuter());
        var (executor, done) = (world.Bean<IExternalThreadExecuter>(), new List<string>());
        executor.Run(_ => done.Add("scene"), EventContextType.Scene);
        executor.Run(_ => done.Add("global"), EventContextType.Global);
        // In a deterministic world Run only queues: nothing happens before the next frame.
        Assert.Empty(done);
        world.World.Frame();
        Assert.Equal(["global", "scene"], done);
    }
}
