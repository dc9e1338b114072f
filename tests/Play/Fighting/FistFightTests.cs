namespace Ostrel.Zelkor.Play;

/// <summary>The health that a fight by hand costs a player who only holds the button, and one who also dodges heavy blows.</summary>
public sealed class FistFightTests : CityPlay
{
    private readonly INPCManager people;
    private readonly Hands hands;
    private readonly Spot square = Spot.At(-640, 414);
    private readonly Dictionary<int, IBaseNPCPresenter> all = [];

    public FistFightTests()
    {
        (people, hands) = (game.Ask<INPCManager>(), new(game));
        game.SendEverybodyHome();
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true);
    }

    /// <summary>On ten days three attackers cost 34 to 57 % of his health, or 25 to 40 % if he watches. The limits leave room for other days.</summary>
    [Theory]
    [InlineData(0.15f, 0.5f, 0.1f, "NPC/Tutorial/QuestNPC")]
    [InlineData(0.25f, 2, 0.45f, "NPC/DefaultNPC", "NPC/DefaultNPC", "NPC/DefaultNPC")]
    public void Whoever_watches_wins(float least, float most, float watching, params string[] foes)
    {
        const int fights = 5; // Luck decides a single one.
        var (held, watched) = (0f, 0f);
        for (var i = 0; i < fights; i++)
        {
            held += Fight(foes, watches: false) / fights;
            watched += Fight(foes, watches: true) / fights;
        }
        Assert.True(held >= least && held <= most && watched <= watching && watched < held, $"Holding the button costs {held:0%} of his health, watching them {watched:0%}.");
    }

    /// <summary>For many it is the second quest ever: the button alone costs about half his health, but nobody loses it.</summary>
    [Fact]
    public void The_buyers_of_bread_hit_back()
    {
        const int fights = 5;
        var (held, watched, local, quests) = (0f, 0f, new Local(game), (QuestManager)game.Ask<IQuestManager>());
        for (var i = 0; i < fights; i++)
        {
            held += Play(watches: false) / fights;
            watched += Play(watches: true) / fights;
        }
        // On ten days watching costs 28 to 45 %. The limit leaves room for other days.
        Assert.True(held is > 0.42f and < 0.8f && watched < 0.55f && watched < held, $"Holding the button costs {held:0%} of his health, watching them {watched:0%}.");

        float Play(bool watches)
        {
            player.HealPlayer(player.GetPlayerMaxHP());
            quests.PlayNow("RepeatableMelee/1");
            game.Until(() => !local.Read() && FindFoes().Count == 5, within: 30, "Five buyers of bread");
            var cost = Beat(watches);
            quests.FailCurrentQuest();
            return cost;
        }
    }

    [Fact]
    public void Nobody_draws_back_who_has_just_been_taken_away()
    {
        player.TeleportPlayer(square.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, square.Facing, 0), true);
        player.FreezeHp(true);
        game.Run(1);
        var foe = people.SpawnSmartNPC("NPC/DefaultNPC", square.Moved(4).Place, Quaternion.Identity);
        people.SetNPCBehaviour(foe, NPCBehaviourType.ChaseAndAttackPlayer);
        game.Until(() => people.GetWhoDrawsBack() == foe, within: 40, "A heavy blow");
        game.Ask<IUniversalDialer>().Dial<IForcedRemove>(foe).ForcedRemoveObjectByID(foe);
        Assert.Equal(-1, people.GetWhoDrawsBack());
    }

    /// <summary>A man whom a quest sends away, or who gives up, is a passer-by again after some seconds. Then something else startles him.</summary>
    [Fact]
    public void Nobody_who_has_fled_comes_back_to_fight()
    {
        player.TeleportPlayer(square.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, square.Facing, 0), true);
        game.Run(1);
        var (dialer, passersBy) = (game.Ask<IUniversalDialer>(), game.Ask<IPedestrianManager>());
        var foe = people.SpawnSmartNPC("NPC/Boxer1", square.Moved(4).Place, Quaternion.Identity);
        Hit(by: player.GetPlayerID());
        people.SetNPCBehaviour(foe, NPCBehaviourType.Running);
        game.Until(() => passersBy.IsContainsParentId(foe), within: 15, "A passer-by");
        Hit(by: -1);
        for (var i = 0; i < 100; i++)
        {
            game.Frame();
            Assert.False(people.IsFightingPlayer(foe));
        }

        void Hit(int by)
        {
            dialer.Dial<IHitReceiverManager>(foe).Hit(new() { OwnerId = foe, OtherId = by, Damage = 1, HitDir = Vector3.UnitZ });
            game.Run(0.1f);
            Assert.True(people.IsContainsParentId(foe));
        }
    }

    /// <summary>The share of his health that it costs him; more than one if he would have died of it.</summary>
    private float Fight(string[] foes, bool watches)
    {
        var full = player.GetPlayerMaxHP();
        player.TeleportPlayer(square.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, square.Facing, 0), true);
        player.HealPlayer(full);
        game.ClearGround(square.Place, 25);
        game.Run(1.5f);
        foreach (var (i, foe) in foes.Index())
        {
            Assert.True(Navigation.Nearest(CityScene.Walker, square.Moved(5 + i, i * 2 - 2).Place, 8, out var place));
            people.SetNPCBehaviour(people.SpawnSmartNPC(foe, place, Maths.LookRotation(square.Place - place)), NPCBehaviourType.ChaseAndAttackPlayer);
        }
        return Beat(watches);
    }

    /// <summary>The same with those who fight him already.</summary>
    private float Beat(bool watches)
    {
        var (full, before, lost, began) = (player.GetPlayerMaxHP(), player.GetPlayerHP(), 0f, Time.Now);
        game.Passed += Count;
        while (FindFoes() is { Count: > 0 } left && Time.Now - began < 90)
        {
            var foe = left.MinBy(Far);
            var isThreat = watches && people.GetWhoDrawsBack() is not -1 and var threat && Far(threat) < 3.2f;
            if (Far(foe) > 3) hands.Turn(people.GetTargetTransform(foe)!.Position);
            hands.Press(Keys.MouseLeft, Far(foe) < 4 && !isThreat);
            hands.Press(Keys.W, Far(foe) > 2.4f && !isThreat);
            hands.Press(Keys.S, isThreat);
            game.Frame();
        }
        game.Passed -= Count;
        hands.LetGo();
        return lost / full;

        float Far(int id) => people.GetTargetTransform(id) is { } body ? Vector3.Distance(body.Position, player.GetPlayerPosition()) : 99;

        void Count()
        {
            var now = player.GetPlayerHP();
            lost += MathF.Max(before - now, 0);
            // The player is healed in time, so that all blows are counted.
            if (now < full * 0.6f) player.HealPlayer(full);
            before = player.GetPlayerHP();
        }
    }

    private List<int> FindFoes()
    {
        people.GetPresenters(all);
        return [.. all.Keys.Where(id => people.IsFightingPlayer(id) || people.WillFightPlayerAgain(id))];
    }
}
