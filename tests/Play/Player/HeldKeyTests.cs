/*
 * Checks that keys which stay down through falls, lack of breath, death and changes of equipment
 * go on working, or stay quiet where they should. The tests hold real keys and compare movement,
 * speed or the number of shots before and after the interruption. Go brings the player into the
 * wanted kind of movement, and HoldTrigger arms him, counts his shots in a shared field and leaves
 * the button down for the caller.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Few players let go of their keys just because the game would like them to.</summary>
public sealed class HeldKeyTests : PowerPlay
{
    /// <summary>
    /// Raised by the listener from HoldTrigger; the tests set it back to zero to count just what is
    /// fired after an interruption.
    /// </summary>
    private int shots;

    public HeldKeyTests()
    {
        game.Desert();
        // Along the runway there is nothing in his way.
        Face(Field + Vector3.UnitX * 100);
    }

    [Fact]
    public void Whatever_he_holds_he_gets_up_soon()
    {
        // Health is frozen so that the repeated blasts cannot kill him and end the test with a
        // death instead of a fall.
        player.FreezeHp(true);
        // The empty set comes first, to show that he gets up without any key as well.
        foreach (var held in (Keys[][])[[], [Keys.A], [Keys.S, Keys.D], [Keys.W, Keys.A], [Keys.W, Keys.D]])
        {
            actors.GetCurrentActor()!.PlayerExplode(new(0.4f, 0.5f, 0.8f), DamageType.Simple, 12, ForceMode.VelocityChange);
            Until<IRagdollPlayerActor>(within: 0.5f, "The fall");
            // The keys go down once he already lies, and stay down until he stands.
            foreach (var key in held) game.Hold(key);
            Until<IDefaultPlayerActor>(within: 5, $"Getting up with {string.Join('+', held)}");
            foreach (var key in held) game.LetGo(key);
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.5f);
        }
    }

    /// <summary>A sprint leads ahead; on foot he turns round for it.</summary>
    [Theory, InlineData("on foot"), InlineData("in the air"), InlineData("in the water"), InlineData("up a wall")]
    public void Whoever_sprints_goes_where_the_other_keys_lead(string where)
    {
        // Faults are collected so that one failing key does not hide the others.
        List<string> faults = [];
        foreach (var (key, way) in ((Keys, Vector3)[])[(Keys.W, Vector3.UnitZ), (Keys.S, -Vector3.UnitZ), (Keys.D, Vector3.UnitX), (Keys.A, -Vector3.UnitX)])
        {
            Go(where);
            // The camera's direction without its height, since the keys lead relative to the view
            // and not to the world.
            var view = Maths.LookRotation(camera.GetGameCameraForward() with { Y = 0 }, Vector3.UnitY, Quaternion.Identity);
            // On a wall, forward and back mean up and down: W has Z 1 and wants (0, 1, 0), S wants
            // (0, -1, 0). D and A have an X and are turned with the view, as all four are
            // elsewhere.
            var (from, wanted) = (At, where == "up a wall" && way.X == 0 ? Vector3.UnitY * way.Z : Vector3.Transform(way, view));
            game.Hold(Keys.LeftShift);
            game.Hold(key);
            game.Run(0.8f);
            game.LetGo(key);
            game.LetGo(Keys.LeftShift);
            // He must cover at least 0.8 metres, or the direction would mean little, and stay
            // within 30 degrees of the wanted way.
            if (Vector3.Distance(from, At) < 0.8f || Maths.Angle(At - from, wanted) > 30) faults.Add($"{key}: {At - from} instead of {wanted}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Out of breath, he gets it back and sprints on.</summary>
    [Theory]
    [InlineData("on foot", 6.5f)]
    [InlineData("in the air", 25)]
    [InlineData("in the water", 2.5f)]
    [InlineData("up a wall", 6)]
    public void Whoever_keeps_the_key_for_sprinting_down_sprints_again(string where, float fast)
    {
        Go(where);
        game.Hold(Keys.W);
        game.Hold(Keys.LeftShift);
        game.Until(IsFast, within: 3, "The sprint");
        // Takes away more breath than he should have, with both keys still down; from here the
        // test presses nothing.
        player.AddStamina(-500);
        game.Until(() => !IsFast(), within: 3, "The end of his breath");
        game.Until(IsFast, within: 8, "The next sprint");
        // A second later he must still be fast, so a short burst is not enough.
        game.Run(1);
        Assert.True(IsFast());

        bool IsFast() => player.GetPlayerVelocity().Length() > fast;
    }

    /// <summary>
    /// Prepares the named way of moving. On foot nothing is done, and he starts from where he
    /// stands.
    /// </summary>
    private void Go(string where)
    {
        if (where == "in the air")
        {
            player.TeleportPlayer(Field + Vector3.UnitY, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.3f);
            // When this is called for the next key he may be flying already; equipping and
            // pressing the key again could end the flight.
            if (actors.GetCurrentActor() is IFlyPlayerActor) return;
            Equip(AbilityNames.FlyAbility, 0);
            game.Run(0.5f);
            game.Tap(Keys.Digit1);
            Until<IFlyPlayerActor>(within: 2, "Taking off");
            game.Tap(Keys.Space, 1);
        }
        else if (where == "in the water")
        {
            player.TeleportPlayer(new(290, -2, 1000), Quaternion.Identity, isForceTeleport: true);
            Until<ISwimmingPlayerActor>(within: 8, "Swimming");
            game.Run(1); // he comes up first
        }
        else if (where == "up a wall")
        {
            Equip(AbilityNames.WallClimbAbility, 0);
            // The ray finds the wall of the tower, and he is put half a metre in front of it, near
            // enough for the climb to start by itself.
            Assert.True(Physics.Ray(new(-208, 30, 0), Vector3.UnitZ, 64, out var tower, GameLayers.City));
            player.TeleportPlayer(tower.Point - Vector3.UnitZ * 0.5f, Quaternion.Identity, isForceTeleport: true);
            Until<IWallClimbPlayerActor>(within: 2, "The wall");
        }
    }

    [Theory, InlineData("a fall"), InlineData("a find")]
    public void Whoever_keeps_the_trigger_down_fires_on_after(string pause)
    {
        player.FreezeHp(true);
        HoldTrigger();
        switch (pause)
        {
            case "a fall":
                actors.GetCurrentActor()!.PlayerExplode(new(0.4f, 0.5f, 0.8f), DamageType.Simple, 12, ForceMode.VelocityChange);
                Until<IRagdollPlayerActor>(within: 0.5f, "The fall");
                Until<IDefaultPlayerActor>(within: 5, "Getting up");
                break;
            case "a find": game.Ask<ISlotsManager>().EquipItem("Item/Parachute/Controllable"); break;
        }
        // Proves that the gun fired at all. The count then starts again, so that earlier shots
        // cannot hide a gun that has gone silent.
        Assert.True(shots > 10);
        shots = 0;
        game.Run(4);
        Assert.True(shots > 10, $"{shots} shots after {pause}");
    }

    /// <summary>Otherwise he would shoot at the door of the hospital, or at the officers who have arrested him.</summary>
    [Fact]
    public void Whoever_dies_with_his_finger_on_the_trigger_wakes_up_in_peace()
    {
        HoldTrigger();
        player.CallDie();
        game.Until(player.IsAlive, within: 20, "Waking up");
        // Shots fired before his death do not count; from his waking on there must be none, and no
        // stars, although the button is still down.
        shots = 0;
        game.Run(2);
        Assert.Equal((0, 0), (shots, game.Ask<IPoliceManager>().CurrentCriminalStars()));
    }

    /// <summary>Fires for some seconds, and does not let go.</summary>
    private void HoldTrigger()
    {
        const string gun = "Weapon/SMG/AS2";
        var (storage, inventory) = (game.Ask<IStorageManager>(), game.Ask<IInventoryManager>());
        storage.SetItemCount(gun, 1, false);
        game.Ask<ISlotsManager>().EquipItem(gun);
        // The ammunition is looked up through the weapon in his hand, so the gun has to be
        // equipped first.
        storage.SetItemCount(((RangeWeaponInfo)inventory.GetCurrentWeaponInfo()!).AmmoType, 100, false);
        game.Ask<IPlayerWeaponManager>().AddListener<PlayerShotEvent>(_ => shots++, EventContextType.Scene);
        game.Hold(Keys.MouseLeft);
        game.Run(5);
    }

    [Fact]
    public void The_board_jumps_at_each_tap_and_brakes()
    {
        const string board = "Clothes/SkateBoard/Default";
        game.Ask<IStorageManager>().ChangeItemCount(board, 1, false);
        if (!game.Ask<ISlotsManager>().IsItemEquipped(board)) game.Ask<ISlotsManager>().EquipItem(board);
        game.Run(0.5f);
        game.Tap(Keys.F);
        Until<ISkateBoardPlayerActor>(within: 2, "The board");
        game.Hold(Keys.W);
        game.Run(3);
        for (var tap = 0; tap < 6; tap++)
        {
            game.Tap(Keys.Space);
            // Read directly after the tap, with W still down: the jump must have begun by then.
            Assert.False(actors.GetCurrentActor()!.IsOnGround(), $"Tap {tap} is lost.");
            game.Run(2.13f);
        }
        game.LetGo(Keys.W);
        // His heading before the brake. Within 20 degrees of it at the end means that S slowed him
        // down and did not turn him round.
        var ahead = player.GetPlayerTransform().Forward;
        Assert.True(player.GetPlayerVelocity().Length() > 6);
        game.Hold(Keys.S);
        game.Until(() => player.GetPlayerVelocity().Length() < 0.2f, within: 2.5f, "Standing still");
        Assert.InRange(Maths.Angle(ahead, player.GetPlayerTransform().Forward), 0, 20);
        Assert.IsAssignableFrom<ISkateBoardPlayerActor>(actors.GetCurrentActor());
    }
}
