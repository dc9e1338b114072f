using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The health that a fight by hand costs a player who only holds the button.</summary>
public sealed class FistFightTests : CityPlay
{
    private readonly INPCManager people;
    private readonly Hands hands;
    private readonly ITestOutputHelper output;
    private readonly Spot square = Spot.At(-640, 414);
    private readonly Dictionary<int, IBaseNPCPresenter> all = [];

    public FistFightTests(ITestOutputHelper output)
    {
        (people, hands, this.output) = (game.Ask<INPCManager>(), new(game), output);
        game.SendEverybodyHome();
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true);
    }

    [Theory]
    [InlineData(0.05f, 0.4f, "NPC/Tutorial/QuestNPC")]
    [InlineData(0.2f, 0.8f, "NPC/DefaultNPC", "NPC/DefaultNPC", "NPC/DefaultNPC")]
    public void Attackers_cost_him_something_but_not_his_life(float least, float most, params string[] foes)
    {
        const int fights = 5; // Luck decides a single one.
        var cost = 0f;
        for (var i = 0; i < fights; i++) cost += Fight(foes) / fights;
        output.WriteLine($"{foes.Length} cost {cost:0%} of his health.");
        Assert.InRange(cost, least, most);
    }

    /// <summary>For many it is the second quest ever: the button alone costs about half his health, but nobody loses it.</summary>
    [Fact]
    public void The_buyers_of_bread_hit_back()
    {
        const int fights = 5;
        var (cost, local, quests) = (0f, new Local(game), (QuestManager)game.Ask<IQuestManager>());
        for (var i = 0; i < fights; i++)
        {
            player.HealPlayer(player.GetPlayerMaxHP());
            quests.PlayNow("RepeatableMelee/1");
            game.Until(() => !local.Read() && FindFoes().Count == 5, within: 30, "Five buyers of bread");
            cost += Beat() / fights;
            quests.FailCurrentQuest();
        }
        output.WriteLine($"They cost {cost:0%} of his health.");
        Assert.InRange(cost, 0.3f, 0.8f);
    }

    /// <summary>The share of his health that it costs him; more than one if he would have died of it.</summary>
    private float Fight(string[] foes)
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
        return Beat();
    }

    /// <summary>The same with those who fight him already.</summary>
    private float Beat()
    {
        var (full, before, lost, began) = (player.GetPlayerMaxHP(), player.GetPlayerHP(), 0f, Time.Now);
        game.Passed += Count;
        while (FindFoes() is { Count: > 0 } left && Time.Now - began < 90)
        {
            var foe = left.MinBy(Far);
            if (Far(foe) > 3) hands.Turn(people.GetTargetTransform(foe)!.Position);
            hands.Press(Keys.MouseLeft, Far(foe) < 4);
            hands.Press(Keys.W, Far(foe) > 2.4f);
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
