/*
 * Checks the object pool through a template whose copies count how often they were initialised and
 * ended. The tests take copies, return them at once or after a delay, and watch which object comes
 * back, who is told and when the pool refuses. xUnit builds the class anew for each test, so each
 * starts with a world and a pool of its own.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class PoolTests
{
    private readonly Template spark = new("Spark", o => o.Add(new Spark()));
    private readonly CommonWorld world = new(new PoolManager());
    private readonly IPoolManager pool;

    public PoolTests() => pool = world.Bean<IPoolManager>();

    [Fact]
    public void Copies_come_alive_and_go_back_to_be_used_again()
    {
        var taken = new SceneObject[20];
        for (var i = 0; i < taken.Length; i++)
            taken[i] = i % 2 == 0 ? pool.GetFromPool(spark) : pool.GetFromPool<Spark>(spark, new(i, 0, 0), Quaternion.Identity).Object;
        Assert.Equal(20, taken.Distinct().Count(one => one is { IsActiveInHierarchy: true, Parent: null }));
        Assert.Equal(19, taken[19].Transform.Position.X);
        Assert.Same(spark, pool.PrefabOf(taken[0]));

        var told = new List<string>();
        pool.AddBeforeReturnEvent(taken[0], _ => told.Add("first"));
        pool.AddBeforeReturnEvent(taken[0], obj => told.Add($"second {obj.IsActive}"));
        Assert.True(pool.ReturnToPool(taken[0]));
        // Callbacks run last added first, and the object is still active while they run.
        Assert.Equal(["second True", "first"], told);
        Assert.Equal((1, 1), (taken[0].Need<Spark>().Inits, taken[0].Need<Spark>().DeInits));
        Assert.Null(pool.PrefabOf(taken[0]));
        // Returning something that is already back still answers true; only strangers and null
        // give false.
        Assert.True(pool.ReturnToPool(taken[0]));
        Assert.False(pool.ReturnToPool(world.Test.Add("Stranger")));
        Assert.False(pool.ReturnToPool((SceneObject?)null));
        Assert.Same(taken[0], pool.GetFromPool(spark));
        pool.ReturnToPool(taken[0]);
        // The callbacks went with the first return, so a second return of the same object adds
        // nothing to the two entries.
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void Who_asks_again_when_it_goes_back_is_not_told_twice()
    {
        var (taken, told) = (pool.GetFromPool(spark), 0);
        pool.AddBeforeReturnEvent(taken, _ => told += 10);
        pool.AddBeforeReturnEvent(taken, Again);
        pool.ReturnToPool(taken);
        // Again runs first, adds 1 and registers itself anew; the other then adds 10. A total of
        // 12 or more would mean the new registration was called in the same return.
        Assert.Equal(11, told);
        pool.ReturnToPool(pool.GetFromPool(spark));
        Assert.Equal(11, told);

        void Again(SceneObject obj)
        {
            told++;
            pool.AddBeforeReturnEvent(obj, Again);
        }
    }

    [Fact]
    public void A_late_return_does_not_reach_the_next_use()
    {
        var taken = pool.GetFromPool(spark);
        pool.ReturnToPoolWithDelay(taken, 1);
        world.World.Run(0.5f);
        pool.ReturnToPool(taken);
        Assert.Same(taken, pool.GetFromPool(spark));
        // The first return was due at 1 second, this one is due at 1.5. The check at 1.4 proves
        // the old order was dropped, the one at 1.6 that the new one is carried out.
        pool.ReturnToPoolWithDelay(taken.Need<Spark>(), 1);
        world.World.Run(0.9f);
        Assert.True(taken.IsActive);
        world.World.Run(0.2f);
        Assert.False(taken.IsActive);
    }

    [Fact]
    public void A_pool_that_ran_dry_is_filled_and_a_full_one_fails_until_something_comes_back_or_dies()
    {
        pool.GetFromPool(spark);
        pool.GetFromPool(spark);
        world.World.Run(2);
        Assert.Equal(3, Parked());
        // With the two taken above this makes 200, the most this pool allows at once, so the next
        // request must throw.
        var all = Enumerable.Range(0, 198).Select(_ => pool.GetFromPool(spark)).ToArray();
        Assert.StartsWith("No such pool named Spark and quality ", Assert.ThrowsAny<Exception>(() => pool.GetFromPool(spark)).Message);
        // A destroyed copy frees its place just as a returned one does.
        all[5].Destroy();
        Assert.NotNull(pool.GetFromPool(spark));

        int Parked() => world.Bean<PoolManager>().Object.Find("Spark_Pool")!.Children.Count;
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 5)]
    [InlineData(2, 10)]
    public void Lower_quality_makes_fewer_ahead_of_need(int level, int made)
    {
        var other = new CommonWorld(scene =>
        {
            StandIn.Of<IQualityManager>(("GetConfigsCount", _ => 3), ("GetCurrentConfigIndex", _ => level));
            scene.AddBeans("Pool", new PoolManager { preinitConfig = [new(spark, 10)] });
        });
        // Nothing was taken yet, so the children are just those made in advance: of the 10 asked
        // for, the middle level makes 5 and the lowest 2.
        Assert.Equal(made, other.Bean<PoolManager>().Object.Find("Spark_Pool")!.Children.Count);
    }

    [Fact]
    public void Taking_and_returning_allocates_nothing()
    {
        TestWorld.AssertNoGarbage(() =>
        {
            var taken = pool.GetFromPool(spark);
            pool.ReturnToPool(taken);
        });
    }

    /// <summary>
    /// The assertions inside fix the order for the pool: Init comes while the behaviour is running,
    /// DeInit once it has stopped. They apply in whichever test takes or returns a spark.
    /// </summary>
    private sealed class Spark : Behaviour, IInitable
    {
        public int Inits { get; private set; }
        public int DeInits { get; private set; }

        public void Init()
        {
            Assert.True(IsRunning);
            Inits++;
        }

        public void DeInit()
        {
            Assert.False(IsRunning);
            DeInits++;
        }
    }
}
