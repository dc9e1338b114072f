namespace Ostrel.Zelkor.Play;

public sealed class WorldsEdgeTests : PowerPlay
{
    [Fact]
    public void Whoever_flies_out_to_sea_is_told_once_and_in_time_to_turn()
    {
        var sectors = game.Ask<ISectorManager>();
        Board<IHelicopterPlayerActor>("Vehicle/Special/HelicopterShark");
        player.TeleportPlayer(new(-1250, 120, 330), Maths.LookRotation(-Vector3.UnitX), isForceTeleport: true);
        game.Hold(Keys.W);
        var (told, before, toldAt) = (0, 0, 0f);
        game.Until(() => Listen() && sectors.IsTeleportZone(At), within: 20, "The edge");
        Assert.True(told == 1 && Time.Now - toldAt > 3, $"He was told {told} times, {Time.Now - toldAt:0.0} s ago.");
        game.Until(() => Listen() && sectors.IsGameZone(At), within: 4, "The way back");
        for (var left = 5f; left > 0; left -= Clock.Step)
        {
            game.Frame();
            Listen();
        }
        Assert.Equal(1, told);

        bool Listen()
        {
            var now = game.World.Scenes.FindAll<InGameMessage>().Count(static news => news.messageText.Value.StartsWith("The world ends here", StringComparison.Ordinal));
            if (now > before) (told, toldAt) = (told + 1, Time.Now);
            before = now;
            return true;
        }
    }
}
