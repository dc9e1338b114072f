/*
 * Lets the player quarrel with people in the street and checks who fights, who gives up and what
 * it costs him. Place clears the ground, spawns people before him and insults each with a light
 * hit, and Fight then works the controls until the test's own condition holds or a minute is over.
 * Some tests use neither and go through a quest, or spawn and insult by themselves. Insult needs a
 * body to hit, so it has to follow the spawning.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Trouble in the street: the guilty fight, the others run, and the street is calm again.</summary>
public sealed class StreetFightTests : StickPlay
{
    /// <summary>
    /// The fight ends when the neighbour is gone or has begun to run. Being gone is asked first,
    /// because looking him up afterwards relies on his being there.
    /// </summary>
    [Fact]
    public void A_beaten_neighbour_runs_away()
    {
        // In a full street others would strike back, too.
        game.SendEverybodyHome();
        var (people, neighbour) = (game.Ask<INPCManager>(), Place("NPC/DefaultNPC", ahead: 7)[0]);
        game.Film("fists", every: 0.4f);
        Fight([neighbour], withGun: false, until: () => !people.IsContainsParentId(neighbour) || ((NPCManager)people).Find(neighbour)!.BehaviourController.CurrentBehaviourType == NPCBehaviourType.Running);
        Assert.True(player.GetPlayerHP() > 40, "A neighbour is no match for anybody.");
        game.Run(3);
    }

    [Fact]
    public void Whoever_does_not_strike_back_is_soon_left_alone()
    {
        game.SendEverybodyHome();
        var (people, neighbour) = (game.Ask<INPCManager>(), Place("NPC/DefaultNPC", ahead: 5)[0]);
        game.Run(1);
        // Makes sure that there is a quarrel at all, or the wait below would be over at once.
        Assert.True(people.IsFightingPlayer(neighbour));
        // Either he is gone, or he neither fights now nor means to begin again. The player touches
        // no control meanwhile.
        game.Until(() => !people.IsContainsParentId(neighbour) || !people.IsFightingPlayer(neighbour) && !people.WillFightPlayerAgain(neighbour), within: 14, "He lets it go");
        var health = player.GetPlayerHP();
        game.Run(8);
        // Health may have risen in the eight seconds, but must not have fallen.
        Assert.True(health > 50 && player.GetPlayerHP() >= health, $"He had {health:0} health left, and has {player.GetPlayerHP():0} now.");
    }

    /// <summary>Five at once, and only the button that strikes: somebody soon has had enough, and the view stays about where the hand has left it.</summary>
    [Fact]
    public void A_brawl_is_fought_one_after_the_other()
    {
        var (people, quests, camera) = (game.Ask<INPCManager>(), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ICameraManager>());
        quests.PlayNow("RepeatableMelee/1");
        // Afterwards Enter is tapped through the talk until opponents appear. The limit of 60 on
        // the game's time keeps a talk that never ends from hanging the test.
        game.Run(2);
        while (Opponents() == 0 && Time.Now < 60) game.Tap(Keys.Enter);
        // The talk's picture gives way to the square.
        game.Run(0.5f);
        game.Hold(Keys.W);
        game.Run(1.4f);
        game.LetGo(Keys.W);
        // Direction and number are taken after the walk, so only what happens during the blows
        // counts. Y is set to 0 so that tilting the view is not taken for turning.
        var (chosen, all, farthest) = (camera.GetGameCameraForward() with { Y = 0 }, Opponents(), 0f);
        // 24 blows, one about every half second. The largest turn on the way is kept, so a view
        // that swings off and comes back is noticed too.
        for (var i = 0; i < 24; i++)
        {
            game.Tap(Keys.MouseLeft);
            game.Run(0.45f);
            farthest = MathF.Max(farthest, Maths.Angle(chosen, camera.GetGameCameraForward() with { Y = 0 }));
        }
        Assert.True(all == 5 && Opponents() < 5 && farthest < 80, $"Of {all} opponents {Opponents()} are left, and the view has turned by {farthest:0} degrees.");

        int Opponents()
        {
            // A new dictionary for each count, so nobody from an earlier one can be left in it.
            var present = new Dictionary<int, IBaseNPCPresenter>();
            people.GetPresenters(present);
            return present.Keys.Count(id => people.IsFightingPlayer(id) || people.WillFightPlayerAgain(id));
        }
    }

    /// <summary>One of the people there may help. The others look on, and the police use their fists as the player does.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData("sunset"), InlineData("old-town"), InlineData("centre")]
    public void Who_starts_a_brawl_in_a_full_street_has_time_to_run(string place)
    {
        var ways = TownGrowth.Town.Networks;
        var view = CityView.All.First(one => one.Name.StartsWith(place)).InStreet(ways);
        player.TeleportPlayer(ways.Foot[ways.NearestFoot(view.Eye)].Place + Vector3.UnitY * 0.3f, Maths.LookRotation((view.Target - view.Eye) with { Y = 0 }), true);
        game.Run(12);
        var left = 8f;
        // Counts down in the game's own steps, so the length of the fight does not depend on how
        // fast the test runs.
        game.Passed += () => left -= Clock.Step;
        Fight(Place("NPC/DefaultNPC", ahead: 5), withGun: false, until: () => left < 0);
        Assert.True(player.GetPlayerHP() > 20, $"After eight seconds he has {player.GetPlayerHP():0} health left.");
    }

    [Fact]
    public void A_shoot_out_is_won()
    {
        game.SendEverybodyHome();
        var people = game.Ask<INPCManager>();
        // The second stands 3 m to the side of the first. They are far enough away that the gun
        // decides, and the player's health is not frozen here.
        var gang = Place("NPC/BlackGangster1", ahead: 17, count: 2);
        game.Film("shots", every: 0.4f);
        Fight(gang, withGun: true, until: () => !gang.Exists(people.IsNPCAlive));
        Assert.True(player.GetPlayerHP() > 0);
    }

    [Fact]
    public void Gangsters_fight_the_player_and_passers_by_flee()
    {
        // Unlike most tests here, this one sends nobody home, for it is about passers-by too.
        game.Run(12);
        var people = game.Ask<INPCManager>();
        // The player only stands there for eight seconds, with nobody steering him.
        player.FreezeHp(true);
        var here = player.GetPlayerPosition();
        var gang = new List<int>();
        game.ClearGround(here + player.GetPlayerTransform().Forward * 9, 15); // otherwise cars would run over the people who appear there
        foreach (var (i, type) in ((string[])["NPC/BlackGangster1", "NPC/BlackGangster2", "NPC/BlackGangster3"]).Index())
        {
            Assert.True(Navigation.Nearest(CityScene.Walker, here + player.GetPlayerTransform().Forward * 9 + new Vector3(i * 2, 0, 0), 8, out var place));
            gang.Add(people.SpawnSmartNPC(type, place, Quaternion.Identity));
            Insult(gang[^1]);
        }
        for (var i = 0; i < 16; i++)
        {
            game.Run(0.5f);
            game.Show($"fight-{i:00}");
        }
        // All three must have lived through the eight seconds, so that it is the hits of 1000
        // which end the fight.
        Assert.True(gang.TrueForAll(people.IsNPCAlive));
        foreach (var id in gang) Insult(id, 1000);
        game.Run(0.5f);
        game.Show("fight-over-1");
        game.Run(1.5f);
        game.Show("fight-over-2");
        Assert.DoesNotContain(gang, people.IsNPCAlive);
        game.Run(5);
        // Being dead and being removed are two things: two seconds after the hits nobody is alive,
        // and five seconds later the manager must no longer know them.
        Assert.DoesNotContain(gang, people.IsContainsParentId);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems.Distinct().Take(3)));
    }

    /// <summary>Some who have just been insulted, in front of the player.</summary>
    private List<int> Place(string type, float ahead, int count = 1)
    {
        // Let the player settle before his position and direction are read.
        game.Run(2);
        var (people, here, body) = (game.Ask<INPCManager>(), player.GetPlayerPosition(), player.GetPlayerTransform());
        var placed = new List<int>();
        game.ClearGround(here + body.Forward * ahead, 15);
        for (var i = 0; i < count; i++)
        {
            // The nearest walkable place within 8 m, so the real distance can differ from the one
            // asked for.
            Assert.True(Navigation.Nearest(CityScene.Walker, here + body.Forward * ahead + body.Right * (3 * i), 8, out var place));
            placed.Add(people.SpawnSmartNPC(type, place, Maths.LookRotation(here - place)));
            Insult(placed[^1]);
        }
        return placed;
    }

    /// <summary>Plays as somebody does who knows the keys, and little more.</summary>
    private void Fight(List<int> enemies, bool withGun, Func<bool> until)
    {
        var people = game.Ask<INPCManager>();
        var inventory = game.Ask<IInventoryManager>();
        if (withGun) inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.WeaponType == WeaponType.Range));
        game.Until(() =>
        {
            // Takes the first in the list who is still all right, not the nearest, so he stays
            // with one until that one is done. Find gives 0 when there is none.
            var target = enemies.Find(people.IsNPCAllRight);
            if (target == 0 || people.GetTargetTransform(target) is not { } body)
            {
                Press(InputType.Shoot, 0);
                return until();
            }
            var away = Vector3.Distance(body.Position, At);
            LeadTo(body.Position + 1.2f * Vector3.UnitY, haste: 6);
            // With fists he walks up to 1.8 m and strikes from 2.4 m, so at 2 m he does both. With
            // a gun he stands and keeps firing.
            Press(InputType.VerticalMove, !withGun && away > 1.8f ? 1 : 0);
            Press(InputType.Shoot, withGun || away < 2.4f ? 1 : 0);
            return until();
        }, within: 60, "The end of the fight");
        // Controls stay as they were last pressed, and the tests let the game run on after the
        // fight.
        foreach (var control in (InputType[])[InputType.Shoot, InputType.VerticalMove, InputType.Horizontal, InputType.Vertical]) Press(control, 0);
    }

    private void Insult(int id, float damage = 1)
    {
        // The body must exist. Its position gives the point of the hit, 1 m up, and the direction
        // away from the player.
        var body = game.Ask<INPCManager>().GetTargetTransform(id)!;
        game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new()
        {
            OwnerId = id, OtherId = player.GetPlayerID(), Damage = damage, DamageType = DamageType.Bullet, HitPos = body.Position + Vector3.UnitY, HitDir = Maths.Normalise(body.Position - At),
        });
    }
}
