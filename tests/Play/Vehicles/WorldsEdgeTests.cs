/*
 * Flies a helicopter straight out to sea and checks that the warning comes more than 3 s before
 * the teleport zone is reached, and that no new one appears in the 5 s after he is back in the
 * game zone. Listen counts the warnings as they appear, so it has to run with every check of a
 * condition.
 */
namespace Ostrel.Zelkor.Play;

public sealed class WorldsEdgeTests : PowerPlay
{
    [Fact]
    public void Whoever_flies_out_to_sea_is_told_in_time_to_turn_and_not_on_the_way_back()
    {
        var sectors = game.Ask<ISectorManager>();
        Board<IHelicopterPlayerActor>("Vehicle/Special/HelicopterShark");
        player.TeleportPlayer(new(-1250, 120, 330), Maths.LookRotation(-Vector3.UnitX), isForceTeleport: true);
        game.Hold(Keys.W);
        // Infinity means not yet told: the time since then is minus infinity, so a missing warning
        // fails the test too.
        var (told, before, firstTold) = (0, 0, float.PositiveInfinity);
        game.Until(() => Listen() && sectors.IsTeleportZone(At), within: 20, "The edge");
        Assert.True(Time.Now - firstTold > 3, $"He was first told {Time.Now - firstTold:0.0} s ago.");
        game.Until(() => Listen() && sectors.IsGameZone(At), within: 4, "The way back");
        told = 0;
        for (var left = 5f; left > 0; left -= Clock.Step)
        {
            game.Frame();
            Listen();
        }
        Assert.Equal(0, told);

        bool Listen()
        {
            var now = game.World.Scenes.FindAll<InGameMessage>().Count(static news => news.messageText.Value.StartsWith("The world ends here", StringComparison.Ordinal));
            // Only a rise in the number on show counts, so a warning that stays on the screen is
            // counted once.
            if (now > before) (told, firstTold) = (told + 1, MathF.Min(firstTold, Time.Now));
            before = now;
            // True in every case, so that it can stand before && in the conditions above.
            return true;
        }
    }
}
