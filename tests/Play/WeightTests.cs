namespace Ostrel.Zelkor.Play;

/// <summary>A fast corner on the runway, with the player's own keys: one sees that a car weighs something.</summary>
public sealed class WeightTests : CityPlay
{
    private static readonly Vector3 start = new(-560, 0.2f, -1214);
    private static readonly Quaternion ahead = Maths.Euler(0, 90, 0);

    [Theory, Trait("Length", "Long")]
    [InlineData("Ruvello", 0.5f), InlineData("Van", 1.5f)]
    public void A_car_leans_out_of_a_corner(string name, float leansAtLeast)
    {
        player.FreezeHp(true);
        player.TeleportPlayer(start + Vector3.Transform(new(-1.9f, 0.1f, 0), ahead), ahead, isForceTeleport: true);
        game.Run(1);
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>($"Vehicle/Car/{name}"),
            game.Ask<IRuntimeGeneratorID>().GetUniqueID(), start + Vector3.UnitY * 0.1f, ahead, new(new(0xE2503Au), new(0xF4EDE1u))));
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
        game.Run(1.5f);

        game.Hold(Keys.W);
        game.Run(4);
        game.Hold(Keys.D);
        var leans = 0f;
        for (var i = 0; i < 6; i++)
        {
            game.Run(0.25f);
            game.Show($"{name} corner {i}");
            leans = MathF.Max(leans, MathF.Abs(Maths.DeltaAngle(0, player.GetPlayerTransform().Object.Root.Transform.Euler.Z)));
        }
        Assert.True(leans > leansAtLeast, $"It leans by {leans:0.0} degrees.");
        Assert.Empty(game.Problems);
    }
}
