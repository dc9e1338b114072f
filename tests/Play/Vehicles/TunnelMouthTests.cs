/*
 * Drives a real car through the physics where a road is easily left: beside the cut, at the mouth
 * of the covered stretch, and at road ends near water. Each test calls TakeCar first, which puts
 * the player at the wheel, and then goes through its cases by teleporting, setting the rigid
 * body's speed, holding keys and letting the game run. A key stays down until it is let go, so a
 * pass releases what it pressed before the next begins. Places are worked out on the plan, as X
 * and Z in a Vector2, and get a height only at the end.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The road into the hill lies in a cut. A car that leaves the road beside it stands on the grass above.</summary>
public sealed class TunnelMouthTests : RiderPlay
{
    /// <summary>
    /// Single throws if no road or more than one has this level, so these tests rest on there being
    /// exactly one.
    /// </summary>
    private static readonly Road road = TownGrowth.Town.Streets.Roads.Single(static road => road.Level == Level.Under);

    [Fact]
    public void A_car_on_the_grass_beside_the_cut_gets_back_to_the_road_over_its_edge()
    {
        TakeCar();
        foreach (var isFirst in (bool[])[true, false])
            foreach (var side in (int[])[-1, 1])
                foreach (var (before, turn) in new[] { (8, 60), (20, 30), (35, 90) })
                {
                    // Both samples lie outside the covered stretch: with 8 they are at From - 8
                    // and at To + 8.
                    var (middle, direction, _) = road.At(isFirst ? road.Covered.From - before : road.Covered.To + before);
                    // The direction is reversed at the far end, so inwards points to the covered
                    // stretch at either end.
                    Vector2 centre = Compass.Turn(middle), inwards = Compass.Turn(isFirst ? direction : -direction), aside = Shapes.TurnRight(inwards) * side;
                    var from = centre + aside * 13;
                    // The ray falls from 40 down to -20, and its hit gives the height at which the
                    // car is set down.
                    Assert.True(Physics.Ray(new(from.X, 40, from.Y), -Vector3.UnitY, 60, out var grass, GameLayers.City));
                    // At 0 degrees he would drive along the road, at 90 straight across to its
                    // middle; 30 gives 0.87 inwards and 0.5 towards the middle.
                    var heading = inwards * MathF.Cos(turn * Maths.ToRadians) - aside * MathF.Sin(turn * Maths.ToRadians);
                    player.TeleportPlayer(grass.Point + Vector3.UnitY * 0.4f, Maths.LookRotation(new(heading.X, 0, heading.Y)), isForceTeleport: true, delay: 0);
                    // Speed left from the pass before would carry the car down; it has to manage
                    // from rest.
                    game.World.Scenes.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = default;
                    game.Hold(Keys.W);
                    // The dot product with aside measures only the distance across the road, so
                    // how far he has come along it does not matter.
                    Wait(() => At.Y < 0.6f && MathF.Abs(Vector2.Dot(new Vector2(At.X, At.Z) - centre, aside)) < road.Kind.Half, within: 5, $"Getting down from {grass.Point}");
                    game.LetGo(Keys.W);
                }
    }
    /// <summary>A car that misses the tunnel by its own width is led in, or gets free when it backs off with the wheels turned.</summary>
    [Fact]
    public void No_pillar_holds_whoever_comes_too_far_out()
    {
        TakeCar();
        player.FreezeHp(true);
        foreach (var side in (int[])[-1, 1])
            foreach (var beside in (float[])[7.5f, 8.5f, 9.5f])
            {
                var (middle, direction, _) = road.At(road.Covered.To);
                Vector2 centre = Compass.Turn(middle), inwards = Compass.Turn(-direction), aside = Shapes.TurnRight(inwards) * side;
                var from = centre - inwards * 40 + aside * 3;
                // The line drifts from 3 m off the middle to beside over 40 m; for 7.5 that is 4.5
                // m aside, a slant of about 6 degrees.
                var way = Vector2.Normalize(centre + aside * beside - from);
                var heading = new Vector3(way.X, 0, way.Y);
                player.TeleportPlayer(new(from.X, 0.3f, from.Y), Maths.LookRotation(heading), isForceTeleport: true, delay: 0);
                game.Run(0.2f);
                game.World.Scenes.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = heading * 24;
                game.Hold(Keys.W);
                game.Run(4);
                if (!IsInside())
                {
                    // The two sides get mirrored manoeuvres, A for side 1 and D for side -1.
                    var away = side > 0 ? Keys.A : Keys.D;
                    game.LetGo(Keys.W);
                    game.Hold(Keys.S);
                    game.Hold(away);
                    game.Run(1.2f);
                    game.LetGo(Keys.S);
                    game.LetGo(away);
                    game.Hold(Keys.W);
                    game.Run(2.5f);
                }
                game.LetGo(Keys.W);
                Assert.True(IsInside(), $"{beside * side} m from the middle he still stands at {At}.");

                // Counts metres past the mouth along the way in, so standing level with the mouth
                // is not enough.
                bool IsInside() => Vector2.Dot(new Vector2(At.X, At.Z) - centre, inwards) > 4;
            }
    }

    private void TakeCar()
    {
        var stand = At;
        game.ClearGround(stand, 30);
        // The offset is turned with the player, so the car stands two metres to his side and
        // parallel to him whichever way he faces.
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/SportCar2"), game.Ask<IRuntimeGeneratorID>().GetUniqueID(),
            stand + Vector3.Transform(new(2, 0.1f, 0), player.GetPlayerTransform().Rotation), player.GetPlayerTransform().Rotation, default));
        GetInto<ICarPlayerActor>("the car");
        game.Desert();
    }

    /// <summary>He comes along a main road that ends before the sea, or before the river, at full throttle, and brakes when it is too late.</summary>
    [Theory, InlineData(1050, 551, 1122, 560), InlineData(430, 812, 352, 815)]
    public void A_rail_holds_whoever_brakes_too_late_before_the_water(float fromX, float fromZ, float toX, float toZ)
    {
        TakeCar();
        player.FreezeHp(true);
        Vector3 end = new(toX, 0, toZ), way = Maths.Normalise(end - new Vector3(fromX, 0, fromZ));
        foreach (var steers in (Keys?[])[null, Keys.A, Keys.D])
        {
            player.TeleportPlayer(end - way * 40 + Vector3.UnitY * 0.3f, Maths.LookRotation(way), isForceTeleport: true, delay: 0);
            game.Run(1);
            game.ClearGround(end, 90);
            // More than one such car may be in the scene, so the one nearest to the player is
            // taken as his.
            game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, At))!.GetRigidBody().Velocity = way * 30;
            game.Hold(Keys.W);
            // The product turns negative once he has crossed the plane through the end of the
            // road; only then does he brake.
            game.Until(() => Vector3.Dot(end - At, way) < 0, within: 5, "The end of the road");
            game.LetGo(Keys.W);
            game.Hold(Keys.S);
            if (steers is { } key) game.Hold(key);
            // Checked at each frame for four seconds, so a car that breaks through and rolls back
            // is caught too.
            for (var left = 4f; left > 0; left -= Clock.Step)
            {
                game.Frame();
                // Metres beyond the outer edge of the pavement of the nearest road, negative while
                // on it: 12 m from a line with a half width of 5 and a pavement of 3 gives 4.
                var off = TownGrowth.Town.Streets.Roads.Min(one => Shapes.Nearest(one.Line, Compass.OnPlan(At)).Distance - one.Kind.Half - one.Kind.Pavement);
                // The 8 m limit holds only beyond the end of the road; a car that has turned back
                // before it passes wherever it is.
                Assert.True(off < 8 || Vector3.Dot(At - end, way) < 0, $"With {steers} he is through at {At}.");
            }
            Assert.True(player.IsPlayerCarDrive());
            game.LetGo(Keys.S);
            if (steers is { } held) game.LetGo(held);
        }
    }
}
