/*
 * Plays two scenarios in the city with the rope, wall climbing and impact landing that the
 * constructor equips. The first is a single chain: rope to a house front, climb, sprint up to the
 * roof, then a drop from high above the street. Its steps build on each other, since keys stay
 * pressed until they are set to 0 and each wait expects the state the step before leads to. The
 * second puts him straight onto a wall and restarts the quest on his current actor once a frame.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Up by rope and wall without touching the stairs, and down again harder than one came.</summary>
public sealed class PowerTests : StickPlay
{
    public PowerTests()
    {
        Equip("Rope", 0);
        Equip("WallClimbing", 3);
        Equip("ImpactLanding", 4);
    }

    [Fact]
    public void Up_a_house_by_rope_and_wall_and_down_with_a_blast()
    {
        // A house across the street, some storeys up.
        var street = new Vector3(-212, 0, 120);
        player.TeleportPlayer(street, Maths.Euler(0, 180, 0), true);
        game.Run(1);
        Aim(At + new Vector3(0, 34, -40));
        game.Run(0.5f);
        Show("aim");
        Press(InputType.Ability1);
        Until<IRopeFlyActor>(within: 2, "The shot");
        game.Run(0.5f);
        Show("rope");
        game.Run(0.8f);
        Show("pulled");
        Press(InputType.Ability1, 0);
        Press(InputType.VerticalMove);
        Until<IWallClimbPlayerActor>(within: 6, "The wall");
        // Taken at the moment he catches the wall. The 1.3 s of climbing and sprinting that follow
        // must bring him more than 3 m above it.
        var low = At.Y;
        game.Run(0.6f);
        Show("climb");
        Press(InputType.Sprint);
        game.Run(0.7f);
        Show("run");
        Assert.True(At.Y > low + 3, $"From {low} to {At}");
        Until<IDefaultPlayerActor>(within: 30, "The roof");
        game.Run(0.5f);
        Press(InputType.Sprint, 0);
        Press(InputType.VerticalMove, 0);
        Show("roof");
        // The ray starts 1 m above his position and is 2 m long, so a surface down to 1 m beneath
        // him counts as a roof.
        Assert.True(Physics.Ray(At + Vector3.UnitY, -Vector3.UnitY, 2, out _, GameLayers.City), $"Nothing to stand on at {At}");

        // From high above the street, without a parachute.
        var health = player.GetPlayerHP();
        player.TeleportPlayer(street + Vector3.UnitY * 60, Maths.Euler(0, 180, 0), true);
        Until<IFreeFallPlayerActor>(within: 6, "The fall");
        Until<IImpactLandingPlayerActor>(within: 8, "The last metres");
        Show("last metres");
        game.Run(0.34f);
        Show("strike");
        Until<IDefaultPlayerActor>(within: 2, "Getting up");
        Assert.Equal(health, player.GetPlayerHP());
        Assert.Empty(game.Problems);
    }

    /// <summary>It takes him off the wall, again and again until he is at its beginning.</summary>
    [Fact]
    public void A_quest_that_begins_again_does_not_lift_him_off_the_wall()
    {
        Assert.True(Physics.Ray(new(-208, 30, 0), Vector3.UnitZ, 64, out var tower, GameLayers.City));
        // Half a metre short of the point the ray struck, and with no rotation, so that he faces
        // along Z as the ray did.
        player.TeleportPlayer(tower.Point - Vector3.UnitZ * 0.5f, Quaternion.Identity, isForceTeleport: true);
        Until<IWallClimbPlayerActor>(within: 2, "The wall");
        var height = At.Y;
        for (var frame = 0; frame < 100; frame++)
        {
            actors.GetCurrentActor()!.OnQuestRestart();
            game.Frame();
            // Sliding down is allowed as far as 0; a rise of more than 1 m fails the test.
            Assert.InRange(At.Y, 0, height + 1);
        }
    }
}
