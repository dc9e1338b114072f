using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>What can go wrong in "Fine Afternoons", "High Sea" and "Free Sample" is put right.</summary>
public sealed class AfternoonsTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>A shy salesman phones a player who has just woken up, and lends him a weapon.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Free_Sample_comes_by_phone()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        AnswerTheCall(local, quests);
        var (money, lent) = (game.Ask<IStorageManager>().Money, quests.GetQuestInfo().WeaponName);
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), quests.CurrentQuest!.GetStartPointTransform().Position), 0, 15);
        game.Passed += Look;
        Assert.True(local.PlayOn("WeaponOffer/Quest1", minutes: 6), string.Join(' ', local.Done));
        game.Passed -= Look;
        Assert.True(game.Ask<IStorageManager>().Money > money);
        var (npcs, near) = ((NPCManager)game.Ask<INPCManager>(), new Dictionary<int, IBaseNPCPresenter>());
        npcs.GetPresenters(near);
        Assert.DoesNotContain(near.Keys, id => npcs.Find(id)!.Status.NPCInfo.Fraction == FractionType.Gangster && npcs.IsFightingPlayer(id));
        Assert.DoesNotContain(game.Problems, static problem => !problem.StartsWith("https", StringComparison.Ordinal));

        void Look()
        {
            if (quests.CurrentQuest?.CurrentTask is KillNPCFactionTask) Assert.Equal(lent, game.Ask<IInventoryManager>().GetCurrentWeaponInfo()?.GetName());
        }
    }

    /// <summary>Answers the call, which comes after the player has woken up.</summary>
    private void AnswerTheCall(Local local, QuestManager quests)
    {
        player.CallDie();
        game.Until(() =>
        {
            game.Tap(Keys.Y);
            return quests.HasQuest();
        }, within: 60, "The call");
        while (local.Read()) { }
    }

    /// <summary>A player who answers at the wheel does not have to drive through the whole town.</summary>
    [Fact]
    public void Free_Sample_takes_a_driver_out_of_his_car()
    {
        var (quests, road) = (game.Ask<IQuestManager>(), Spot.Road(-170, 150));
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true); // nobody is phoned while he is hunted for the car
        player.TeleportPlayer(road.Moved(0, -2.2f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Taxi", [], road.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, road.Facing, 0), -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 10, "The wheel");
        // Nobody calls him meanwhile.
        var isCalled = false;
        game.Ask<IPlayerPhoneManager>().AddIncomingCall(new(() => isCalled = true, null, null, "", 0.5f));
        for (var i = 0; i < 10; i++)
        {
            game.Run(0.2f);
            game.Tap(Keys.Y);
        }
        Assert.False(isCalled);
        quests.PlayNow("WeaponOffer/Quest1");
        player.TeleportPlayer(road.Place, Quaternion.Identity, isForceTeleport: true);
        while (new Local(game).Read()) { }
        game.Run(1);
        Assert.True(quests.HasQuest() && !player.IsPlayerCarDrive());
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), Spot.Before("Ferro Arms", 9).Place), 0, 6);
    }

    [Fact]
    public void Gangsters_count_if_he_has_beaten_them()
    {
        var (local, quests, npcs, dialer) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (NPCManager)game.Ask<INPCManager>(), game.Ask<IUniversalDialer>());
        AnswerTheCall(local, quests);
        player.FreezeHp(true);
        game.Until(() =>
        {
            if (quests.CurrentQuest!.CurrentTask is MoveToTask way) player.TeleportPlayer(way.Transform.Position, Quaternion.Identity, isForceTeleport: true);
            return quests.CurrentQuest.CurrentTask is KillNPCFactionTask;
        }, within: 10, "The gangsters");
        game.Run(0.5f);
        Dictionary<int, IBaseNPCPresenter> around = [];
        npcs.GetPresenters(around);
        var (gang, before) = (around.Keys.Where(id => npcs.Find(id)!.Status.NPCInfo.Fraction == FractionType.Gangster).ToList(), quests.CurrentQuest!.CurrentTask!.Count!.Value.Done);
        foreach (var (id, by) in gang.Zip((int[])[-1, player.GetPlayerID()]))
            dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = by, Damage = 1e9f, DamageType = DamageType.Fire, HitPos = npcs.Find(id)!.GetInstancePosition() });
        game.Run(0.5f);
        Assert.Equal((before + 1, 5), quests.CurrentQuest!.CurrentTask!.Count);
    }

    /// <summary>The quest is won at the door of the casino, and does not wait for the player when he comes out.</summary>
    [Fact]
    public void High_Sea_ends_at_the_machines()
    {
        var (quests, modes) = (game.Ask<IQuestManager>(), GlobalContext.Instance.GetBean<IGameModeManager>());
        var storage = GlobalContext.Instance.GetBean<IStorageManager>();
        quests.PlayNow("Casino/Enter");
        var money = storage.Money;
        var (page, paid) = ((GameRewardView)game.Ask<IGameRewardView>(), "");
        game.Until(() =>
        {
            if (page.IsAlive && page.IsActive())
            {
                game.Run(1);
                game.Show("High Sea paid");
                paid = page.deedText.Value;
            }
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            return game.World.Scenes.Find(SceneNames.CasinoHall) is { IsLoaded: true };
        }, within: 40, "The casino");
        Assert.Equal("High Sea", paid);
        game.Run(3);
        game.Show("High Sea inside");
        Assert.Equal((1, GameModeType.Casino, money + 100), (Time.Scale, modes.CurrentGameMode(), storage.Money));
        game.Hold(Keys.S);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 40, "The street");
        game.LetGo(Keys.S);
        game.Run(3);
        game.Show("High Sea outside");
        quests = game.Ask<IQuestManager>();
        Assert.Equal((1, false, true), (Time.Scale, quests.HasQuest(), quests.IsQuestFinished("Casino/Enter")));
        Assert.Empty(game.Problems);
    }

    /// <summary>A slow player loses. One who knows the way wins, though perhaps not at once.</summary>
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("Race/1", 10, 13)]
    [InlineData("Race/2", 12, 15)]
    public void A_race_is_won_by_who_has_learnt_it(string race, float first, float second)
    {
        var local = new Local(game);
        List<bool> tries = [];
        foreach (var pace in (ReadOnlySpan<float>)[first, second, 24, 27, 27])
        {
            local.Pace = pace;
            tries.Add(local.Play(race, minutes: 6));
            output.WriteLine($"{pace} m/s: {(tries[^1] ? "won" : "lost")}, {Tell(local.Race)}. {string.Join(' ', local.Done)}");
            if (tries[^1]) break;
        }
        Assert.True(tries.Count > 2 && tries[^1], string.Join(' ', tries));
        // The streets were closed for it.
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        game.Until(() =>
        {
            // What he has won is shown as soon as the boat lies still.
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            return traffic.CountMoveCar > 5;
        }, within: 60, "The traffic");
    }

    [Theory]
    [Trait("Length", "Long")]
    [InlineData(22)]
    [InlineData(27)]
    [InlineData(30)]
    public void Whoever_drives_a_race_well_wins(float pace)
    {
        var local = new Local(game) { Pace = pace };
        Assert.True(local.Play("Race/1", minutes: 6), Tell(local.Race));
    }

    /// <summary>Races are not too easy, but one mistake does not lose them.</summary>
    [Theory]
    [Trait("Length", "Long")]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void Whoever_crashes_once_can_still_win_and_not_whoever_does_it_again_and_again(int times, bool wins)
    {
        var local = new Local(game) { Crashes = ((float[])[12, 28, 46])[..times] };
        Assert.True(local.Play("Race/1", minutes: 6) == wins, Tell(local.Race));
    }

    /// <summary>How it ended for the player, in seconds from the best rival, and how often the order changed on the way.</summary>
    private static string Tell(List<(string Name, float Left)[]> race)
    {
        const int moment = 10;
        if (race.Count <= moment) return "hardly begun";
        var (end, before) = (race[^1], race[^(moment + 1)]);
        var rival = end.Where(static one => one.Name != "Player").MinBy(static one => one.Left);
        // Drivers who have arrived have nothing left to drive.
        var first = race.FindIndex(static second => second.Any(static one => one.Name != "Player" && one.Left == 0));
        var pace = (before.First(one => one.Name == rival.Name).Left - rival.Left) / moment;
        var passed = race.Zip(race.Skip(1)).Count(static pair => pair.First.Length == pair.Second.Length && !pair.First.Select(static one => one.Name).SequenceEqual(pair.Second.Select(static one => one.Name)));
        return $"{(first >= 0 ? $"{race.Count - first} s behind the first" : $"{(rival.Left - end.First(static one => one.Name == "Player").Left) / MathF.Max(1, pace):0.0} s before {rival.Name}")}, {passed} changes of place";
    }

    /// <summary>This quest pays nothing but the kick.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_buys_the_kick_gets_his_door_open()
    {
        var (local, storage) = (new Local(game), game.Ask<IStorageManager>());
        var money = storage.Money;
        Assert.True(local.Play("Tutorial/BuyKickAbilityQuest", minutes: 3), string.Join(' ', local.Done));
        Assert.Equal((true, money), (game.Ask<ISlotsManager>().IsItemEquipped(AbilityNames.KickAbility), storage.Money));
        Assert.Empty(game.Problems);
    }

    /// <summary>He is next when the counter closes, but he has won all the same.</summary>
    [Fact]
    public void Who_kicks_everybody_out_of_the_queue_has_won()
    {
        var (local, storage, slots) = (new Local(game), game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        Assert.False(local.Play("Tutorial/KickNPCQuest", minutes: 1));
        game.Run(0.2f);
        Assert.Contains(game.World.Scenes.FindAll<InGameMessage>(), static news => news.messageText.Value == "You own a kick, and left it in the shop.");
        storage.SetItemCount(AbilityNames.KickAbility, 1, false);
        slots.EquipAbilityInSlot(AbilityNames.KickAbility, 0);
        var (money, health, npcs, near) = (storage.Money, player.GetPlayerHP(), (NPCManager)game.Ask<INPCManager>(), new Dictionary<int, IBaseNPCPresenter>());
        game.Passed += Look;
        Assert.True(local.Play("Tutorial/KickNPCQuest", minutes: 2), string.Join(' ', local.Done));
        game.Passed -= Look;
        Assert.True(game.Ask<IQuestManager>().IsQuestFinished("Tutorial/KickNPCQuest"));
        Assert.InRange(storage.Money, money + 100, money + 300); // Some of them drop a little.
        Assert.Empty(game.Problems);

        // Those whom he kicks away do not hurt him. A passer-by who was in the way may kick back.
        void Look()
        {
            if (player.GetPlayerHP() < health)
            {
                near.Clear();
                npcs.GetPresenters(near);
                Assert.Contains(near.Keys, id => npcs.IsFightingPlayer(id) && npcs.Find(id)!.AssignedBehaviour != NPCBehaviourType.Frozen);
            }
            health = player.GetPlayerHP();
        }
    }
}
