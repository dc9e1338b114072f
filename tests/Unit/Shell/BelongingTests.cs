namespace Ostrel.Zelkor.Tests.Owning;

// The small game that tests the container has houses of its own.
using IPropertyManager = Ostrel.Zelkor.Mission.IPropertyManager;
using Property = Ostrel.Zelkor.Mission.Property;
using PropertyManager = Ostrel.Zelkor.Mission.PropertyManager;

/// <summary>Houses and collections over simulated days. The program may be torn away after any step.</summary>
public sealed class BelongingTests
{
    /// <summary>
    /// These fit the order in which Restart adds the two houses: its id counter begins at 0 in each
    /// run and counts up before it answers.
    /// </summary>
    private const int Farm = 1, College = 2;

    private readonly KeyValueStore store = new();
    private readonly Dictionary<int, MapIconType> marks = [];
    private readonly List<int> laidOut = [];
    private readonly List<string> messages = [];
    private DateTime now = new(2026, 3, 2, 9, 0, 0);
    private Action<PickupEventParameters>? collected;
    private Action<SceneEventParametrs>? loaded;

    [Fact]
    public void A_house_costs_its_price_once_and_pays_once_for_each_period()
    {
        // 6000 is exactly the price of the farm, while the college costs 15000 and has to be
        // refused.
        var (houses, wallet) = Start(6000);
        Assert.False(houses.BuyProperty(College));
        Assert.True(houses.BuyProperty(Farm));
        Assert.Throws<InvalidOperationException>(() => houses.BuyProperty(Farm));
        // Torn away before anything was saved, the player has his money and no house.
        (houses, wallet) = Start();
        Assert.Equal((6000, 0), (wallet.Money, houses.PropertyEntrancesCoords.Count));
        Assert.True(houses.BuyProperty(Farm));
        Assert.Equal(0, houses.GetAllIncomes()); // which saves
        (houses, wallet) = Start();
        Assert.Equal((0, 1), (wallet.Money, houses.PropertyEntrancesCoords.Count));

        var earned = 0;
        // The farm pays 300 for a period of one hour, and the next period begins when the income
        // is fetched. After 45 minutes nothing is due, after 90 it pays, and so on: each second
        // step pays, 30 times in 60 steps.
        for (var step = 0; step < 60; step++)
        {
            now = now.AddMinutes(45);
            (houses, wallet) = Start();
            var paid = houses.GetAllIncomes();
            Assert.Equal(0, houses.GetAllIncomes());
            Assert.Equal(step % 2 == 1 ? 300 : 0, paid);
            earned += paid;
            (houses, wallet) = Start();
            Assert.Equal(earned, wallet.Money);
        }

        // A video makes the income due at once, once a day, also if the player quits right after it.
        Assert.True(houses.AbleToWatchAds());
        // The last step has just fetched the income, so only this call can make it due. The
        // restart right after it shows that the call is saved without any further step.
        houses.RushPropertyIncomeTimer();
        (houses, wallet) = Start();
        Assert.Equal((MapIconType.PropertyWithRevenue, MapIconType.Property), (marks[Farm], marks[College]));
        Assert.Equal((300, false), (houses.GetAllIncomes(), houses.AbleToWatchAds()));

        // A clock that once was far ahead costs what it has paid, not years.
        now = now.AddYears(5);
        houses.RushPropertyIncomeTimer();
        Assert.Equal((300, false), (houses.GetAllIncomes(), houses.AbleToWatchAds()));
        // Back in the present, the income fetched five years ahead counts as already paid. The
        // first hour therefore brings nothing, and only the second brings 300.
        now = now.AddYears(-5);
        Assert.Equal((0, true), (houses.GetAllIncomes(), houses.AbleToWatchAds()));
        now = now.AddHours(1);
        Assert.Equal(0, houses.GetAllIncomes());
        now = now.AddHours(1);
        Assert.Equal(300, houses.GetAllIncomes());
    }

    [Fact]
    public void Forty_hours_bring_forty_incomes_however_often_the_clock_is_set()
    {
        var (houses, wallet) = Start(6000);
        Assert.True(houses.BuyProperty(Farm));
        // Each trip to the next day pays one income of 300, so ten trips bring 3000. Some trips
        // restart the program while the clock is ahead, so the debt must be in the store too.
        for (var trip = 0; trip < 10; trip++)
        {
            now = now.AddDays(1);
            houses.GetAllIncomes();
            if (trip % 3 == 0) (houses, wallet) = Start();
            now = now.AddDays(-1);
            Assert.Equal(0, houses.GetAllIncomes());
        }
        Assert.Equal(3000, wallet.Money);
        // The ten incomes from the trips are taken off these 40 hours: 3000 and 30 more payments
        // of 300 make 12000, the same as 40 honest hours.
        for (var hour = 0; hour < 40; hour++)
        {
            now = now.AddHours(1);
            houses.GetAllIncomes();
        }
        Assert.Equal(12000, wallet.Money);
    }

    [Fact]
    public void The_wheel_turns_once_a_day_however_often_the_clock_is_set()
    {
        var turns = 0;
        for (var day = 0; day < 12; day++)
        {
            // Each visit moves the clock, tries the wheel in a new run and moves the clock back.
            // The last day is 11 and the farthest visit is two days later, so dates 0 to 13 are
            // seen, 14 at most.
            foreach (var ahead in (int[])[0, 1, 0, 2, 0])
            {
                now = now.AddDays(ahead);
                var test = new TestWorld();
                StandIn.Of<ITimeManager>(("GetCurrentDateTime", _ => now));
                var wheel = new SavedRun(store, test, Databases.Filled, new SlotsManager(), new StorageManager(), new WheelOfFortuneManager { database = DeedRecords.Wheel }).Bean<IWheelOfFortuneManager>();
                if (wheel.StartWheel()) turns++;
                wheel.GetReward(doubleReward: false);
                Assert.False(wheel.StartWheel());
                now = now.AddDays(-ahead);
            }
            now = now.AddDays(1);
        }
        // Two days ahead is as far as he ever came.
        Assert.InRange(turns, 12, 14);
    }

    [Fact]
    public void Each_piece_is_found_once_for_ever_and_the_last_one_pays()
    {
        var gems = 0;
        for (var piece = 0; piece < 3; piece++)
        {
            var run = Restart();
            var manager = run.Bean<ICollectionManager>();
            Assert.Equal(3 - piece, laidOut.Count);
            var info = run.Bean<IDatabaseManager>().GetInfo<PickupInfo>("Pickup/Collection/Rope");
            // The same pickup is reported twice, but the count below may rise by only one.
            for (var twice = 0; twice < 2; twice++) collected!(new(laidOut[0], info));
            manager.GetCollectionsCountsByType(run.Bean<IDatabaseManager>().GetInfo<CollectionInfo>("Collection/Rope"), out var total, out var found);
            Assert.Equal((3, piece + 1, $"{piece + 1}/3"), (total, found, messages.First(static message => message.Contains('/'))));
            run.World.Run(0.1f);
            gems = run.Bean<IStorageManager>().Gems;
            Assert.Equal(piece == 2, run.Preferences.LoadValue("Arena/Helmet/Chemical", false)); // The shop sells it from now on.
            // Without this save the next restart would lay out the found piece again.
            run.Preferences.EmergencySave();
        }
        // The collection, and everything that lies in this city.
        Assert.Equal(40 + 7, gems);
        var last = Restart();
        Assert.Empty(laidOut);
        Assert.Equal(gems, last.Bean<IStorageManager>().Gems);
    }

    [Fact]
    public void What_the_police_drop_completes_a_collection_too()
    {
        // The 20th piece pays 25 gems. Two more are collected to show that it pays only once.
        for (var piece = 1; piece <= 22; piece++)
        {
            var run = Restart();
            collected!(new(7, run.Bean<IDatabaseManager>().GetInfo<PickupInfo>("Pickup/Collection/PoliceDropCollection")));
            Assert.Equal(piece >= 20 ? 25 : 0, run.Bean<IStorageManager>().Gems);
            run.Preferences.EmergencySave();
        }
    }

    /// <summary>
    /// Without an amount the wallet keeps what the store has.
    /// </summary>
    private (IPropertyManager Houses, IStorageManager Wallet) Start(int? money = null)
    {
        var run = Restart();
        if (money is { } given) run.Bean<IStorageManager>().SetItemCount(SelectiveStringTagsContainer.DefaultCurrency, given, true);
        return (run.Bean<IPropertyManager>(), run.Bean<IStorageManager>());
    }

    private SavedRun Restart()
    {
        marks.Clear();
        laidOut.Clear();
        messages.Clear();
        var (test, id) = (new TestWorld(), 0);
        StandIn.Of<ITimeManager>(("GetCurrentDateTime", _ => now), ("GetServerTime", time =>
        {
            if (time.Length == 1) time[0] = now;
            return true;
        }));
        StandIn.Of<IGameStatisticsManager>();
        StandIn.Of<IRuntimeGeneratorID>(("GetUniqueID", _ => ++id));
        StandIn.Of<ILoadSceneManager>(("GetCurrentLocationName", _ => "Here"), ("AddListener", given =>
        {
            loaded += (Action<SceneEventParametrs>)given[0]!;
            return null;
        }));
        StandIn.Of<IMapManager>(("SetMapIcon", given => marks[(int)given[0]!] = (MapIconType)given[1]!));
        StandIn.Of<ICommonGameUIController>(("CreateInGameMessage", given =>
        {
            messages.Add((string)given[0]!);
            return null;
        }));
        // Pickups and unique ids share one counter, so no number is given twice within a run.
        StandIn.Of<IPickupManager>(("CreatePickupNonConsumable", given =>
        {
            laidOut.Add(++id);
            return id;
        }), ("AddListener", given =>
        {
            collected = (Action<PickupEventParameters>)given[0]!;
            return null;
        }));
        // Listeners are added to this delegate, not put in place of each other. Without clearing
        // it, managers of earlier runs would also hear the scene event below.
        loaded = null;
        var run = new SavedRun(store, test, Databases.Filled, new SlotsManager(), new StorageManager(), new PropertyManager(),
            new CollectionManager { specialRewardContainer = new() { rewards = [new() { RewardName = SelectiveStringTagsContainer.Gems, Count = 7 }] } });
        Assert.Empty(run.Problems);
        // The houses and spawners must be in the scene before the event is raised. The money
        // spawner among the ropes must not show up in the list of laid out pieces, which the
        // collection test expects to hold three.
        run.World.Scenes.Active.Add("Here", o =>
        {
            o.Add(new PropertyHelper { propertyList = [House(o, "Property/Farm", 6000, 300, 1), House(o, "Property/College", 15000, 900, 4)] });
            o.Add(new PickupSpawnerHelper { PickupSpawners = [Piece(o), new PickupSpawner { PickupName = "Pickup/Currency/Money" }, Piece(o), Piece(o)] });
        });
        loaded!(new(run.World.Scenes.Active, new SceneContainer { SceneName = "Here", SceneType = SceneType.Location }, SceneLoadMode.Additive));
        run.World.Run(0.1f);
        return run;
    }

    private static PickupSpawner Piece(SceneObject o) => o.Add("Rope").Add(new PickupSpawner { PickupName = "Pickup/Collection/Rope" });

    private static Property House(SceneObject o, string id, int price, int income, float period) =>
        o.Add(id).Add(new Property { id = id, price = price, income = income, period = period, entranceTransform = o.Transform });
}
