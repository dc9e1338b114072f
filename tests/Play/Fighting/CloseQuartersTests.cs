/*
 * Checks whom a shot or a blow reaches when somebody stands close to the player, and, beside that,
 * gas on a car roof and loading. Most tests go the same way: tap X until the right kind of weapon
 * is in hand, place a person, read CurrentHP, strike or fire, and read it again. Where the person
 * must outlast the blows he gets 10000 health, and where he must stay put he is Frozen. The health
 * before has to be read after it was set and ahead of the shot, or the comparison means nothing.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A gun is worth something also when somebody has got hold of whoever holds it.</summary>
public sealed class CloseQuartersTests : PowerPlay
{
    /// <param name="x">Metres to his right.</param>
    /// <param name="z">Metres before him.</param>
    [Theory]
    [InlineData(-0.5f, 2.5f), InlineData(1.2f, -0.1f)]
    public void Who_beats_the_player_is_shot_without_being_aimed_at(float x, float z)
    {
        while (game.Ask<IInventoryManager>().GetCurrentWeaponInfo() is not RangeWeaponInfo) game.Tap(Keys.X, 0.6f);
        player.FreezeHp(true);
        // Whoever takes aim looks where he wants to, not where somebody comes from.
        Press(InputType.Aim, z < 0 ? 1 : 0);
        var brawler = Person(x, z, "NPC/Tutorial/QuestNPC2");
        // The first shot waits until the brawler is within 1.5 m, so that the test is about close
        // quarters and not about his approach.
        game.Until(() => Vector3.Distance(PlaceOf(brawler), player.GetPlayerPosition()) < 1.5f, within: 8, "The brawler");
        game.Run(0.5f);
        game.Show("brawler");
        var shots = 0;
        while (shots < 9 && people.IsContainsParentId(brawler) && dialer.Dial<IHitReceiverManager>(brawler).IsHitTargetLivelyAndNotDead(brawler, default, default))
        {
            shots++;
            game.Tap(Keys.MouseLeft, 0.5f);
            // The eye rests in the middle, also while he strikes somebody beside him.
            Assert.InRange(Vector2.Distance(((DefaultView)game.Ask<IDefaultView>()).crosshair.AnchorMin, new(0.5f)), 0, 0.16f);
        }
        game.Show("shot");
        // Nine shots mean that the brawler may have outlasted them all, none that he was gone
        // before the first. Both fail.
        Assert.InRange(shots, 1, 8);
    }

    /// <summary>The paths of others end beside it.</summary>
    [Fact]
    public void Gas_reaches_him_on_the_roof_of_a_car()
    {
        game.SendEverybodyHome();
        AddVehicle("Vehicle/Car/Kelvo2", Field + new Vector3(0, 0.2f, 8), Maths.Euler(0, 90, 0));
        game.Run(2.5f);
        // Dropped from above the car, which stands at the same 8 m. The check on his height makes
        // sure that he has stayed on the roof and not slid to the ground.
        player.TeleportPlayer(Field + new Vector3(0, 4, 8), Quaternion.Identity, isForceTeleport: true);
        game.Run(1.5f);
        Assert.True(At.Y > Field.Y + 1, $"He stands at {At}.");
        Person(0, 18, "Zombie/Man3");
        // FreezeHp is left out in this test, because the loss of 30% of his health is what it
        // waits for.
        game.Until(() => player.GetPlayerHP() < player.GetPlayerMaxHP() * 0.7f, within: 20, "The gas");
    }

    [Fact]
    public void Who_has_fired_his_last_round_strikes_with_the_gun()
    {
        var inventory = game.Ask<IInventoryManager>();
        while (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo) game.Tap(Keys.X, 0.6f);
        player.FreezeHp(true);
        var brawler = Person(-0.5f, 2.5f, "NPC/Tutorial/QuestNPC2");
        game.Until(() => Vector3.Distance(PlaceOf(brawler), player.GetPlayerPosition()) < 1.5f, within: 8, "The brawler");
        // Takes out whatever is loaded, so the next press of the trigger finds nothing to fire.
        inventory.DecreaseAmmo(inventory.GetLoadedAmmo());
        var body = ((NPCManager)people).Find(brawler)!;
        var before = body.Status.CurrentHP;
        game.Film("butt", 0.1f);
        Press(InputType.Shoot);
        game.Until(() => body.Status.CurrentHP < before, within: 2, "The blow");
        // Still empty after the blow: the health was lost to the gun as a club and not to a round
        // loaded in the meantime.
        Assert.Equal(0, inventory.GetLoadedAmmo());
        game.Run(0.5f);
        Press(InputType.Shoot, 0);
        game.StopFilm();
        // No key for loading is tapped, so the new clip has to come by itself once the trigger is
        // released.
        game.Until(() => inventory.GetLoadedAmmo() > 0, within: 6, "The next clip");
    }

    /// <summary>Over the shoulder the crosshair lies beside whoever stands right before him.</summary>
    /// <param name="does">One who strikes without having been touched, or one who only stands there.</param>
    [Theory]
    [InlineData(NPCBehaviourType.QwestNPC1, -0.4f, 0.6f, true), InlineData(NPCBehaviourType.QwestNPC1, 0.4f, 0.9f, true)]
    [InlineData(NPCBehaviourType.Frozen, -0.4f, 0.9f, false), InlineData(NPCBehaviourType.Frozen, -0.4f, 2.5f, false), InlineData(NPCBehaviourType.Frozen, 0, 6, false)]
    public void Beside_the_crosshair_a_shot_finds_only_an_attacker_at_arms_length(NPCBehaviourType does, float x, float z, bool isFound)
    {
        while (game.Ask<IInventoryManager>().GetCurrentWeaponInfo() is not RangeWeaponInfo) game.Tap(Keys.X, 0.6f);
        player.FreezeHp(true);
        Press(InputType.Aim);
        game.Run(0.5f);
        var man = Person(x, z, "NPC/UrbanMan3");
        people.SetNPCBehaviour(man, does);
        people.SetNPCCurrentHP(man, 10000);
        game.Run(0.3f);
        var (hits, body) = (0, ((NPCManager)people).Find(man)!);
        body.Status.CurrentEqulibriumPoints = body.Status.NPCInfo.MaxEquilibrium; // Otherwise the first shot would fell him.
        for (var shot = 0; shot < 3; shot++)
        {
            // Read anew for each shot, so that a shot adds one hit at most and earlier wounds do
            // not count again.
            var before = body.Status.CurrentHP;
            game.Tap(Keys.MouseLeft, 0.4f);
            if (body.Status.CurrentHP < before) hits++;
        }
        game.Show($"{does} {x} {z}");
        // Of three shots at an attacker one may miss; for a bystander a single hit is too many.
        Assert.InRange(hits, isFound ? 2 : 0, isFound ? 3 : 0);
    }

    /// <summary>A shot goes where the crosshair is.</summary>
    /// <param name="angle">Degrees that he stands beside the view.</param>
    [Theory]
    [InlineData(true, 1.2f, 50, false), InlineData(true, 2.5f, -25, false), InlineData(false, 2.5f, 80, true), InlineData(false, 3.5f, 50, false)]
    public void Only_fists_find_a_bystander_beside_the_crosshair(bool withGun, float far, float angle, bool isHit)
    {
        while (game.Ask<IInventoryManager>().GetCurrentWeaponInfo() is RangeWeaponInfo != withGun) game.Tap(Keys.X, 0.6f);
        // Turns angle and distance into metres to the right and ahead: 50 degrees at 1.2 m give
        // 0.92 and 0.77. The loop above has gone on until holding a gun agrees with withGun.
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, angle, 0)) * far;
        var man = Person(way.X, way.Z, "NPC/UrbanMan3");
        people.SetNPCBehaviour(man, NPCBehaviourType.Frozen);
        people.SetNPCCurrentHP(man, 10000);
        game.Run(0.3f);
        var body = ((NPCManager)people).Find(man)!;
        var before = body.Status.CurrentHP;
        game.Tap(Keys.MouseLeft);
        // Leaves a blow time to land before the health is compared.
        game.Run(0.8f);
        Assert.Equal(isHit, body.Status.CurrentHP < before);
    }

    [Theory]
    [InlineData(false, 1.2f, 50), InlineData(false, 2.5f, -25), InlineData(true, 0.9f, -20)]
    public void Into_the_sky_he_hits_nobody(bool aims, float far, float angle)
    {
        while (game.Ask<IInventoryManager>().GetCurrentWeaponInfo() is not RangeWeaponInfo) game.Tap(Keys.X, 0.6f);
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, angle, 0)) * far;
        var man = Person(way.X, way.Z, "NPC/UrbanMan3");
        people.SetNPCBehaviour(man, NPCBehaviourType.Frozen);
        people.SetNPCCurrentHP(man, 10000);
        Press(InputType.Aim, aims ? 1 : 0);
        // 40 m up at 60 m ahead is about 34 degrees above the level, far over the head of the man
        // beside him.
        Aim(At + new Vector3(0, 40, 60));
        game.Run(0.3f);
        var body = ((NPCManager)people).Find(man)!;
        var before = body.Status.CurrentHP;
        for (var shot = 0; shot < 3; shot++) game.Tap(Keys.MouseLeft, 0.4f);
        // Equal to the point: not one of the three shots may even graze him.
        Assert.Equal(before, body.Status.CurrentHP);
    }

    /// <summary>Nobody attacks him. One stands where he looks, right before him or under the crosshair beside his head, and another one nearer to his left.</summary>
    [Fact]
    public void Fists_go_to_whom_he_looks_at_and_not_to_who_is_nearer()
    {
        while (game.Ask<IInventoryManager>().GetCurrentWeaponInfo() is RangeWeaponInfo) game.Tap(Keys.X, 0.6f);
        List<string> wrong = [];
        // The first pair is where the meant one stands, the second where the other does. In the
        // first row they are 1.8 m and about 1.27 m away, so a choice by distance alone would take
        // the wrong one.
        foreach (var (x, z, left, ahead) in ((float, float, float, float)[])
            [(0, 1.8f, -0.9f, 0.9f), (0.3f, 2.9f, -0.7f, 1.4f), (0.84f, 1.3f, -0.6f, 1.2f), (0.84f, 2.2f, -0.7f, 1.5f), (0.84f, 3.4f, -0.8f, 1.5f), (0.2f, 4.2f, -1.6f, 1), (0.84f, 4.4f, -1.2f, 0.2f)])
            foreach (var walks in (bool[])[false, true])
            {
                // Back to the same spot each time, since walking and striking move him and the
                // places of both men are meant from there.
                player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
                game.Run(0.5f);
                var (other, meant) = (Man(left, ahead), Man(x, z));
                game.Run(0.3f);
                // Whoever walks towards him means the same one.
                if (walks) game.Hold(Keys.W);
                game.Tap(Keys.MouseLeft, 0.3f);
                if (walks) game.LetGo(Keys.W);
                game.Run(0.9f);
                // The other one must stay unhurt in all rounds. That the meant one is hit is asked
                // only when he stands and z is below 3.5: at 3.4 m it must land, at 4.2 m a blow
                // into the air will do.
                if (other.Status.CurrentHP < 10000) wrong.Add($"{x} {z} {(walks ? "walking" : "standing")}: the other one");
                else if (!walks && z < 3.5f && meant.Status.CurrentHP == 10000) wrong.Add($"{x} {z}: nobody");
                // Both go, so that the next pair starts alone and with full health.
                foreach (var man in (NPCContainer[])[meant, other]) dialer.Dial<IForcedRemove>(man.GetInstanceID()).ForcedRemoveObjectByID(man.GetInstanceID());
            }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));

        NPCContainer Man(float x, float z)
        {
            var man = Person(x, z, "NPC/UrbanMan3");
            people.SetNPCBehaviour(man, NPCBehaviourType.Frozen);
            people.SetNPCCurrentHP(man, 10000);
            return ((NPCManager)people).Find(man)!;
        }
    }

    [Fact]
    public void Who_wants_to_load_while_he_lies_does_so_when_he_stands()
    {
        var inventory = game.Ask<IInventoryManager>();
        while (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo) game.Tap(Keys.X, 0.6f);
        player.FreezeHp(true);
        // Makes room for a round, as a full gun would have nothing to load. The number kept next
        // is the one after this, so any loading shows as more.
        inventory.DecreaseAmmo(1);
        var loaded = inventory.GetLoadedAmmo();
        // A damage of 1 with a push of 300: it is meant to throw him down, not to hurt him.
        player.Explode(player.GetPlayerID(), -1, At, Vector3.UnitY, 300, DamageType.Simple, 1, ForceMode.Impulse);
        Until<IRagdollPlayerActor>(within: 1, "The fall");
        game.Run(0.5f);
        game.Tap(Keys.R);
        // The key alone must not load while he lies. R is not tapped again, so the loading awaited
        // at the end can only come from this one wish, kept until he stands.
        Assert.Equal(loaded, inventory.GetLoadedAmmo());
        Until<IDefaultPlayerActor>(within: 6, "Getting up");
        game.Until(() => inventory.GetLoadedAmmo() > loaded, within: 4, "Loading");
    }
}
