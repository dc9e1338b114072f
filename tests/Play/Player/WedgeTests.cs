namespace Ostrel.Zelkor.Play;

/// <summary>Where houses stand so close that a limp body has no room to get up.</summary>
public sealed class WedgeTests : StickPlay
{
    /// <summary>In the last two gaps, a body hangs between the walls, high above the ground.</summary>
    private static readonly Vector3[] gaps = [new(405.7f, 6.2f, 70.5f), new(-667.6f, 6.2f, 690.7f), new(62.2f, 9.1f, 980.4f), new(456.8f, 14.7f, -254.3f)];

    [Fact]
    public void Whoever_falls_between_two_houses_gets_up_and_is_hardly_hurt()
    {
        const int tries = 4;
        game.Desert();
        foreach (var gap in gaps)
            for (var i = 0; i < tries; i++)
            {
                var way = Maths.Euler(0, i * 360f / tries + 20, 0);
                player.TeleportPlayer(gap, way, isForceTeleport: true);
                game.Frame();
                actors.GetCurrentActor()!.PlayerExplode(Vector3.Transform(Vector3.UnitX, way), DamageType.Simple, 3, ForceMode.VelocityChange);
                game.Frame();
                if (i == 0) game.Hold(Keys.W);
                game.Until(() => actors.GetCurrentActor() is not IRagdollPlayerActor, within: 10, $"Getting up at {gap}, try {i}");
                game.LetGo(Keys.W);
                Assert.InRange(player.GetPlayerMaxHP() - player.GetPlayerHP(), 0, 15.1f);
                player.HealPlayer(1000);
            }
    }
}
