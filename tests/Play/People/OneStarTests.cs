namespace Ostrel.Zelkor.Play;

/// <summary>With one star the police are slow, but not asleep.</summary>
public sealed class OneStarTests : PowerPlay
{
    private readonly IPoliceManager police;

    public OneStarTests()
    {
        police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
    }

    /// <summary>The player stands right before an officer, also outside the area in which they search.</summary>
    [Theory]
    [InlineData(9, 0, true)]
    [InlineData(9, 2, true)]
    [InlineData(25, 0, false)]
    [InlineData(9, 0, true, true)]
    public void An_officer_knows_whom_he_stands_before(float metres, int others, bool isKnown, bool sitsInCar = false)
    {
        game.SendEverybodyHome();
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At + new Vector3(400, 0, 0));
        if (sitsInCar)
        {
            game.Run(16); // until people no longer point out the car that he drives
            game.ClearGround(At, 9);
            game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo2", [], At + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity, -1);
            game.Run(0.5f);
            game.Tap(Keys.F);
            game.Until(player.IsPlayerCarDrive, within: 8, "Getting in");
        }
        // These are as many as are sent for one star. They stand far away, as if they searched elsewhere.
        for (var i = 0; i < others; i++) people.SetNPCBehaviour(Person(i * 2, -70, "NPC/Police1Weak"), NPCBehaviourType.Frozen);
        game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/Police1Weak", At + new Vector3(0, 0, metres), Maths.Euler(0, 180, 0));
        var (seen, second) = (0, 0);
        for (; second < 8 && seen == 0; second++)
        {
            game.Run(1);
            if (police.IsPlayerChasedOnFoot()) seen = second + 1;
        }
        Assert.InRange(seen, isKnown ? 1 : 0, isKnown ? 2 : 0);
    }

    /// <summary>The player must not read that they have lost him while their bullets hit him.</summary>
    [Theory]
    [InlineData("NPC/Police1Weak", true), InlineData("NPC/UrbanMan1", false)]
    public void Whoever_of_them_hits_him_knows_where_he_is(string who, bool isKnown)
    {
        game.SendEverybodyHome();
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At + new Vector3(400, 0, 0));
        var shooter = Person(0, -70, who);
        people.SetNPCBehaviour(shooter, NPCBehaviourType.Frozen);
        game.Run(2);
        Assert.False(police.IsPlayerSeen());
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = shooter, Damage = 1, DamageType = DamageType.Bullet, HitPos = At, HitDir = Vector3.UnitZ });
        game.Run(0.2f);
        Assert.Equal((isKnown, isKnown), (police.IsPlayerSeen(), police.IsPlayerChasedOnFoot()));
    }

    /// <summary>He takes a parked car, and an officer nearby looks that way, or another.</summary>
    [Theory]
    [InlineData(14, 180, 1)]
    [InlineData(14, 0, 0)]
    [InlineData(30, 180, 0)]
    public void An_officer_minds_what_happens_before_his_eyes(float metres, float facing, int stars)
    {
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.SendEverybodyHome();
        game.ClearGround(Field, 90);
        game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/Police1Weak", Field + new Vector3(0, 0, metres), Maths.Euler(0, facing, 0));
        AddVehicle("Vehicle/Car/Kelvo2", Field + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity);
        game.Run(0.5f);
        game.Tap(Keys.F);
        Until<ICarPlayerActor>(8, "The driver's seat");
        Assert.Equal(stars, police.CurrentCriminalStars());
    }

    [Fact]
    public void Nobody_in_a_police_car_looks_through_walls()
    {
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        var wall = game.World.Scenes.Find(SceneNames.Mission)!.Add("Wall", wall =>
        {
            (wall.Layer, wall.Transform.Position) = (GameLayers.City, Field + new Vector3(0, 2, 12));
            wall.Add(new BoxCollider { Size = new(80, 8, 1) });
        });
        game.ClearGround(Field, 90);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Weak"], Field + new Vector3(0, 0.2f, 30), Maths.Euler(0, 180, 0), -1);
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, Field);
        game.Run(1.2f);
        Assert.False(police.IsPlayerSeen());
        wall.Destroy();
        game.Until(police.IsPlayerSeen, within: 2, "Being seen");
    }

    [Fact]
    public void Officers_shut_their_eyes_for_their_siesta()
    {
        var streets = game.Ask<IPedestrianManager>();
        Dictionary<int, IBaseNPCPresenter> all = [];
        game.World.Scenes.Find<SkyView>()!.Hour = 14.2f;
        var officer = streets.SpawnGuardNPCOnPoint("NPC/Police1Weak", At + new Vector3(0, 0, 6), Maths.Euler(0, 180, 0));
        police.ToggleFreezeCriminalPoints(true);
        game.Run(1.5f);
        Assert.InRange(Eyes(), 0.9f, 1);
        police.ToggleFreezeCriminalPoints(false);
        game.Run(1.5f);
        Assert.InRange(Eyes(), 0, 0.1f);

        float Eyes()
        {
            streets.GetPresenters(all);
            return all[officer].GetAnimator()!.Value(Human.Face).X;
        }
    }

    /// <summary>Others who walk past a brawl take to their heels.</summary>
    [Fact]
    public void No_brawl_wakes_officers_from_their_siesta()
    {
        var streets = game.Ask<IPedestrianManager>();
        game.World.Scenes.Find<SkyView>()!.Hour = 14.2f;
        police.ToggleFreezeCriminalPoints(true);
        var (officer, walker) = (PassBy(1.5f, "NPC/Police1Weak"), PassBy(-1.5f, "NPC/DefaultNPC"));
        people.SetNPCBehaviour(Person(0, 2, "NPC/UrbanMan1"), NPCBehaviourType.ChaseAndAttackPlayer);
        game.Until(() => streets.GetTargetTransform(walker) is null, within: 5, "Running away");
        game.Run(1);
        Assert.NotNull(streets.GetTargetTransform(officer));

        int PassBy(float x, string who)
        {
            var id = Person(x, 0, who);
            Assert.True(people.TryRemoveNPCControl(id, out var status, out var model));
            streets.AddPedestrianControl(status, model);
            return id;
        }
    }

    [Fact]
    public void Whoever_hits_an_officer_in_a_quest_hears_once_why_nothing_happens()
    {
        police.ToggleFreezeCriminalPoints(true);
        var officer = Person(0, 5, "NPC/Police1Weak");
        game.Run(1);
        police.PlayerCreateCriminal(Criminal.KnockNPCOnCar, -1, At);
        Assert.Equal(0, CountExcuses());
        police.PlayerCreateCriminal(Criminal.MeleeHitNPC, officer, At);
        game.Run(0.5f);
        game.Show("an excuse");
        Assert.Equal((1, 0), (CountExcuses(), police.CurrentCriminalStars()));
        game.Run(10);
        police.PlayerCreateCriminal(Criminal.MeleeHitNPC, officer, At);
        game.Run(0.5f);
        Assert.Equal(0, CountExcuses());

        int CountExcuses() => game.World.Scenes.FindAll<InGameMessage>().Count(static news => news.messageText.Value.StartsWith("Police:", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_kicks_cars_and_officers_about_is_soon_wanted_for_more()
    {
        Equip("Kick", 0);
        Kick(() => Car(0, 2.4f));
        Assert.Equal(0, police.CurrentCriminalStars());
        Kick(() => Car(0, 2.4f));
        Kick(() => game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Weak"], Field + new Vector3(0, 0.2f, 2.4f), Maths.Euler(0, 90, 0), -1));
        Assert.Equal(1, police.CurrentCriminalStars());
        Kick(() => Person(0, 1.5f, "NPC/Police1Weak"));
        Assert.Equal(2, police.CurrentCriminalStars());
        Assert.Empty(game.Problems);

        void Kick(Func<int> place)
        {
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.5f);
            place();
            game.Run(0.4f);
            Tap(InputType.Ability1);
            game.Run(2);
        }
    }
}
