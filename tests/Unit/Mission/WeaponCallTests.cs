namespace Ostrel.Zelkor.Tests;

/// <summary>Somebody phones once a day and lends the player a weapon. Between two calls he may close the game, and his clock may be wrong.</summary>
public sealed class WeaponCallTests
{
    private const string Trial = "Trial";

    private readonly ShellWorld shell = new();
    private readonly QuestReferencesContainer references;
    /// <summary>
    /// GetItems hands back two lists through its arguments, so the handler fills the array: one
    /// weapon in the first list, none in the second.
    /// </summary>
    private readonly IOffersManager offers = StandIn.Of<IOffersManager>(("GetItems", found =>
    {
        (found[0], found[1]) = (new List<ShopItemInfo> { new RangeWeaponInfo() }, new List<ShopItemInfo>());
        return null;
    }));
    private DateTime began = new(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc);
    private bool isConfirmed = true;
    private int zone, calls;

    public WeaponCallTests() => references = new()
    {
        PlayerManagerInstance = StandIn.Of<IPlayerManager>(), StorageManagerInstance = StandIn.Of<IStorageManager>(),
        PreferenceManagerInstance = StandIn.Of<IPreferenceManager>(
            ("LoadValue", given => shell.Saved.GetValueOrDefault((string)given[0]!) ?? given[1]),
            ("SaveValue", given => shell.Saved[(string)given[0]!] = given[1]!)),
    };

    private DateTime Now => began.AddSeconds(shell.World.Clock.Now);

    /// <summary>The second time he is in the city before anybody has confirmed the time.</summary>
    [Theory, InlineData(-8), InlineData(0), InlineData(9)]
    public void The_next_call_is_due_after_a_day_in_every_time_zone(int hours)
    {
        zone = hours;
        Start().Try();
        (began, isConfirmed) = (began.AddHours(23).AddMinutes(40), false);
        Start();
        // 23 h 40 min have passed outside the game. These 19 minutes make 23 h 59 min, just short
        // of a day, and the next 12 make 24 h 11 min.
        shell.World.Run(19 * 60);
        Assert.Equal(0, calls);
        shell.World.Run(12 * 60);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void A_clock_that_once_was_a_year_ahead_delays_it_by_a_day_at_most()
    {
        began = began.AddYears(1);
        Start().Try();
        began = began.AddYears(-1);
        Start();
        // What was saved now lies a year ahead, yet the call must come within 24 h 22 min of this
        // start.
        shell.World.Run(11 * 60);
        Assert.Equal(0, calls);
        began = began.AddDays(1);
        Start();
        shell.World.Run(11 * 60);
        Assert.Equal(1, calls);
    }

    private Caller Start()
    {
        // The caller of the previous start has to go, or its calls would be counted too.
        shell.World.Scenes.Find<Caller>()?.Object.Destroy();
        var phone = StandIn.Of<IPlayerPhoneManager>(("AddIncomingCall", _ => ++calls));
        // Only the local time is shifted by the zone; the other two stay in UTC, so mixing them up
        // would show as hours of error.
        var time = StandIn.Of<ITimeManager>(("GetCurrentDateTime", _ => DateTime.SpecifyKind(Now.AddHours(zone), DateTimeKind.Local)),
            ("GetCurrentUTCUnixMilliseconds", _ => (Now - DateTime.UnixEpoch).TotalMilliseconds), ("GetServerTime", given =>
            {
                given[0] = isConfirmed ? Now : default;
                return isConfirmed;
            }));
        var caller = new Caller { offer = new(references, phone, time, offers, hours: 24, new() { minValue = 0.5f, maxValue = 0.7f }, questAction: null, delay: 5) };
        shell.Test.Add("Caller").Add(caller);
        return caller;
    }

    private sealed class Caller : Behaviour
    {
        internal QuestWeaponOfferController offer = null!;

        public void Try()
        {
            offer.SetQuestID(Trial);
            Assert.True(offer.CompleteQuest(Trial, success: true));
        }

        protected override void OnFrame() => offer.UpdateProcess();
    }
}
