/*
 * The player draws a helicopter at sea, dives until he is unseen, and is moved out of the search
 * circle to the surface, where his stars must run out before he is inside a circle again.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Five stars, and nothing but water to hide in.</summary>
public sealed class SeaEscapeTests : StickPlay
{
    /// <summary>He comes up beyond their circle while a helicopter is still near.</summary>
    [Fact]
    public void Whoever_has_dived_out_of_the_circle_is_not_found_on_the_empty_sea()
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        player.TeleportPlayer(new(-1080, 0, 318), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        // Passing the gap to 1000 sets the total, whatever the crime itself has cost.
        police.ChangeCriminalPoints(1000 - police.CurrentCriminalPoints());
        game.Until(police.IsPlayerChasedFromAir, within: 60, "A helicopter");
        game.Hold(Keys.C);
        game.Until(() => !police.IsPlayerSeen(), within: 15, "Diving");
        game.LetGo(Keys.C);
        player.TeleportPlayer(At with { X = At.X - 125, Y = 0 }, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        Assert.False(police.PlayerInSearchRadius());
        // Waiting also ends when he is back in the circle, so a failure shows at once as stars
        // that are left.
        game.Until(() => police.CurrentCriminalStars() == 0 || police.PlayerInSearchRadius(), within: 40, "An end");
        Assert.Equal(0, police.CurrentCriminalStars());
    }
}
