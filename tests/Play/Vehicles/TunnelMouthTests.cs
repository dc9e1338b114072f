namespace Ostrel.Zelkor.Play;

/// <summary>The road into the hill is cut in, and whoever comes off it beside the cut stands on the grass above.</summary>
public sealed class TunnelMouthTests : RiderPlay
{
    [Fact]
    public void A_car_on_the_grass_beside_the_cut_gets_back_to_the_road_over_its_edge()
    {
        var stand = At;
        game.ClearGround(stand, 30);
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/SportCar2"), game.Ask<IRuntimeGeneratorID>().GetUniqueID(),
            stand + Vector3.Transform(new(2, 0.1f, 0), player.GetPlayerTransform().Rotation), player.GetPlayerTransform().Rotation, default));
        GetInto<ICarPlayerActor>("the car");
        game.Desert();
        var road = TownGrowth.Town.Streets.Roads.Single(static road => road.Level == Level.Under);
        foreach (var isFirst in (bool[])[true, false])
            foreach (var side in (int[])[-1, 1])
                foreach (var (before, turn) in new[] { (8, 60), (20, 30), (35, 90) })
                {
                    var (middle, direction, _) = road.At(isFirst ? road.Covered.From - before : road.Covered.To + before);
                    Vector2 centre = Compass.Turn(middle), inwards = Compass.Turn(isFirst ? direction : -direction), aside = Shapes.TurnRight(inwards) * side;
                    var from = centre + aside * 13;
                    Assert.True(Physics.Ray(new(from.X, 40, from.Y), -Vector3.UnitY, 60, out var grass, GameLayers.City));
                    var heading = inwards * MathF.Cos(turn * Maths.ToRadians) - aside * MathF.Sin(turn * Maths.ToRadians);
                    player.TeleportPlayer(grass.Point + Vector3.UnitY * 0.4f, Maths.LookRotation(new(heading.X, 0, heading.Y)), isForceTeleport: true, delay: 0);
                    game.World.Scenes.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = default;
                    game.Hold(Keys.W);
                    Wait(() => At.Y < 0.6f && MathF.Abs(Vector2.Dot(new Vector2(At.X, At.Z) - centre, aside)) < road.Kind.Half, within: 5, $"Getting down from {grass.Point}");
                    game.LetGo(Keys.W);
                }
    }
}
