using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>What finds the player while he does nothing in particular: dares and telephone calls.</summary>
[Yard("Roaming")]
public sealed class RoamingYard : Yard
{
    /// <summary>
    /// Field initializers run before the base constructor, so the dares already exist when Build
    /// sets up the fights and hands all four to the manager. The tests count on a target of 3 here
    /// and 2 for fights: the upper bound is not reached.
    /// </summary>
    private readonly DestroyVehicleChallenge wrecks = Dare<DestroyVehicleChallenge>(3, 4);
    private readonly KickObjectChallenge kicks = Dare<KickObjectChallenge>(3, 4);
    private readonly RopeShootChallenge swings = Dare<RopeShootChallenge>(3, 4);
    private readonly KillNpcFactionChallenge fights = Dare<KillNpcFactionChallenge>(2, 3);
    private readonly List<int> paid = [];
    private readonly List<string> calls = [];
    private ChallengeManager dares = null!;
    private PlayerPhoneManager phone = null!;
    private string told = "";
    private bool hasQuest;
    private string? screen;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        fights.targetNpcFactionType = FractionType.Police;
        // The patterns put target, number left, minutes and seconds into one string, so "3, 2
        // left, 1:35" checks them all at once. Only fights also name a faction.
        StandIn.Of<ILocalizationManager>(("Translate", call => call[0] is "Police" ? "Police" : call[0] is "KillNpcFactionMessage" ? "{0} of {1}, {2} left, {3}:{4:00}" : "{0}, {1} left, {2}:{3:00}"));
        StandIn.Of<IPlayerManager>(("GetPlayerID", _ => 7));
        StandIn.Of<IRewardManager>(("GiveInPassing", call => { paid.Add((int)call[0]!); return null; }));
        StandIn.Of<IQuestManager>(("HasQuest", _ => hasQuest));
        // Holds the name of whoever is ringing, and null while the panel is closed.
        StandIn.Of<ICommonGameView>(("OpenPhonePanel", call => screen = (string)call[1]!), ("ClosePhonePanel", _ => screen = null));
        dares = scene.AddBeans("Challenges", new ChallengeManager { challengeCollections = [wrecks, kicks, swings, fights] }).Need<ChallengeManager>();
        phone = scene.AddBeans("Phone", new PlayerPhoneManager()).Need<PlayerPhoneManager>();
    }

    public RoamingYard()
    {
        dares.AddListener<ChallengeStartEvent>(info => told = info.InfoMessage, EventContextType.Scene);
        dares.AddListener<ChallengeChangeEvent>(info => told = info.InfoMessage, EventContextType.Scene);
        dares.AddListener<ChallengeFinishEvent>(info => told = $"end: {info.InfoMessage}", EventContextType.Scene);
        Run(0.2f);
    }

    [Fact]
    public void No_dare_begins_in_a_quest()
    {
        hasQuest = true;
        Assert.Equal("", After(() => Wreck()));
        hasQuest = false;
        Assert.Equal("3, 2 left, 1:35", After(() => Wreck()));
    }

    [Fact]
    public void What_began_it_counts_and_whoever_is_quick_earns_more()
    {
        // The wreck that starts the dare is also its first, so 2 of 3 are left, with 95 seconds to
        // go. Thirty seconds later 1:05 remains.
        Assert.Equal("3, 2 left, 1:35", After(() => Wreck()));
        Run(30);
        Assert.Equal("3, 1 left, 1:05", After(() => Wreck()));
        Assert.StartsWith("end: 3, 0 left", After(() => Wreck()));
        After(() => Wreck());
        Assert.Single(paid); // it rests
        Run(31);
        // All three at once leave nearly the whole time over, which has to pay more than the first
        // round with its wait of 30 seconds.
        After(() => { Wreck(); Wreck(); Wreck(); });
        Assert.Equal(2, paid.Count);
        Assert.True(paid[1] > paid[0] && paid[0] > 0, string.Join(" ", paid));
        Run(31);
        Wreck();
        // One second more than the 95 allowed. A dare that runs out still reaches the reward
        // service, with a payment of 0.
        Run(96);
        Assert.Equal((3, 0), (paid.Count, paid[^1]));
    }

    [Fact]
    public void Only_the_players_own_fights_count_also_with_passengers()
    {
        // The second number is the killer's id and the player's is 7. A policeman killed by 8 and
        // a clerk killed by 7 must not even start a dare.
        After(() => dares.ReceiveEvent(new DeadNPCContainer(1, 8, "NPC/Cop", FractionType.Police)));
        After(() => dares.ReceiveEvent(new DeadNPCContainer(1, 7, "NPC/Clerk", FractionType.Civilian)));
        Assert.Equal("", told);
        Assert.Equal("2 of Police, 1 left, 1:35", After(() => dares.ReceiveEvent(new DeadNPCContainer(1, 7, "NPC/Cop", FractionType.Police))));
        Assert.StartsWith("end", After(() => dares.ReceiveEvent(new KillPassengerContainer(2, "NPC/Cop", true, 7, FractionType.Police))));
    }

    [Fact]
    public void Nothing_is_kicked_twice_and_no_rope_goes_to_the_same_place_again()
    {
        Assert.Equal("3, 2 left, 1:35", After(() => dares.ReceiveEvent(new KickObjectContainer(1))));
        After(() => dares.ReceiveEvent(new KickObjectContainer(1)));
        After(() => dares.ReceiveEvent(new KickObjectContainer(-1)));
        Assert.StartsWith("3, 2 left", told);
        // Object 1 counts again once object 2 has come between, so only a repeat straight after is
        // refused. An id of -1 does not count.
        Assert.StartsWith("end", After(() => { dares.ReceiveEvent(new KickObjectContainer(2)); dares.ReceiveEvent(new KickObjectContainer(1)); }));

        Run(1);
        // The same target 9 units on is the same place, 11 units on is a new one. Another target
        // counts even at the very spot of the last.
        Assert.Equal("3, 2 left, 1:35", Rope(5, 0));
        Assert.StartsWith("3, 2 left", Rope(5, 9));
        Assert.StartsWith("3, 1 left", Rope(5, 11));
        Assert.StartsWith("end", Rope(6, 11));

        string Rope(int target, float x) => After(() => dares.ReceiveEvent(new RopeShootTargetContainer(target, new(x, 0, 0))));
    }

    [Fact]
    public void To_and_fro_across_a_yard_counts_and_the_same_hold_again_does_not()
    {
        dares.challengeCollections = [Challenges.Swings()];
        dares.PostResolved();
        // He is dared by one pull in three.
        for (var pull = 0; told == ""; pull++) Pull(pull * 20);
        var left = Left();
        // Each place is compared with all that have counted, not only the last: 1001 is refused
        // for being 1 from 1000, although 1008 came between. 1004 counts, being 4 away from both.
        // The pulls that began the dare lie far from these.
        foreach (var (x, counts) in ((float, bool)[])[(1000, true), (1002, false), (1008, true), (1001, false), (1004, true)])
        {
            Pull(x);
            Assert.Equal(counts ? --left : left, Left());
        }

        void Pull(float x) => After(() => dares.ReceiveEvent(new RopeShootTargetContainer(-1, new(x, 5, 0))));
        // Takes the number left out of the message: "3, 2 left, 1:35" gives 2.
        int Left() => int.Parse(told.Split(", ")[1].Split(' ')[0]);
    }

    [Fact]
    public void One_call_after_the_other_and_none_during_a_quest()
    {
        // The newest call rings first, but the wait begun for Jo runs on: Ola rings after 5
        // seconds, not after her own 2. Jo comes last, 5 seconds after Simon is refused.
        Call("Jo", 5);
        Call("Ola", 2);
        Run(4.9f);
        Assert.Null(screen);
        Run(0.2f);
        Assert.Equal("Ola", screen);
        Call("Simon", 1);
        phone.PickupPhone();
        Assert.Null(screen);
        Run(1.1f);
        Assert.Equal("Simon", screen);
        hasQuest = true;
        // The quest closes the panel on Simon without refusing him; he rings again once it is
        // over.
        Run(60);
        Assert.Null(screen);
        hasQuest = false;
        Run(1.1f);
        Assert.Equal("Simon", screen);
        phone.CancelIncomingCall();
        Run(5.1f);
        Assert.Equal("Jo", screen);
        Run(20.1f);
        Assert.Null(screen);
        // Jo rang out by himself, so there is nothing left to pick up and neither of his actions
        // has run.
        phone.PickupPhone();
        Assert.Equal(["Ola", "not Simon"], calls);

        void Call(string who, float after) => phone.AddIncomingCall(new(() => calls.Add(who), () => calls.Add($"not {who}"), null, who, after));
    }

    private void Wreck() => dares.ReceiveEvent(new VehicleDestroyedContainer(false));

    private string After(Action deed)
    {
        deed();
        // Gives the manager a few frames to react. If it reports nothing, the previous message
        // comes back, which is how tests see that a deed did not count.
        Run(0.12f);
        return told;
    }

    private static T Dare<T>(int least, int most) where T : CountablePeriodicChallenge, new() => new()
    {
        // With a probability of 1 the first fitting event starts the dare. The time curve is flat,
        // so it is 95 seconds whatever the target.
        startProbability = 1, minTargetCount = least, maxTargetCount = most,
        durationForTargetCurve = Curve.Linear((0, 95), (1, 95)), rewardFactorCurve = Curve.Linear((0, 0), (2, 2)), rewardGenerator = new() { ExperienceCurve = Curve.Linear((0, 10), (2, 110)) },
    };
}
