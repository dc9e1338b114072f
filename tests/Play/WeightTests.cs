namespace Ostrel.Zelkor.Play;

/// <summary>A fast corner, a jump and a crash on a wide road, with the player's own keys: one sees and feels that a car weighs something.</summary>
public sealed class WeightTests : CityPlay
{
    [Theory, Trait("Length", "Long")]
    [InlineData("Ruvello", 0.5f), InlineData("Van", 1.5f), InlineData("Brisko", 1)]
    public void A_car_leans_out_of_a_corner_sinks_in_as_it_lands_and_crumples_at_a_wall(string name, float leansAtLeast)
    {
        player.FreezeHp(true);
        var lanes = TownGrowth.Town.Networks.Lanes;
        var start = lanes.Where(lane => Vector3.Distance(lane.Place, player.GetPlayerPosition()) < 700).MaxBy(lane => StraightFrom(lane, lanes))!;
        var ahead = Maths.LookRotation(new(start.Direction.X, 0, start.Direction.Y));
        GetIn($"Vehicle/Car/{name}", start.Place, ahead);

        Begin();
        game.Run(4);
        game.Hold(Keys.D);
        var leans = 0f;
        for (var i = 0; i < 6; i++)
        {
            game.Run(0.25f);
            game.Show($"{name} corner {i}");
            leans = MathF.Max(leans, MathF.Abs(Maths.DeltaAngle(0, Car.Euler.Z)));
        }
        game.LetGo(Keys.D);
        Assert.True(leans > leansAtLeast, $"It leans by {leans:0.0} degrees.");

        Begin();
        game.Run(4.5f);
        var (ground, highest) = (player.GetPlayerPosition().Y, 0f);
        game.Hold(Keys.Space);
        for (var i = 0; i < 8; i++)
        {
            game.Run(0.14f);
            game.LetGo(Keys.Space);
            game.Show($"{name} jump {i}");
            highest = MathF.Max(highest, player.GetPlayerPosition().Y - ground);
        }
        game.Run(1);
        Assert.True(highest > 0.3f && Car.Up.Y > 0.9f, $"It jumps {highest:0.0} m high.");

        // Into the houses on the right.
        Begin(turned: 70);
        var (fastest, shown) = (0f, 0);
        for (var frame = 0; frame < 600 && shown < 6; frame++)
        {
            game.Frame();
            var speed = player.GetPlayerVelocity().Length();
            fastest = MathF.Max(fastest, speed);
            if (shown == 0 ? speed < fastest * 0.75f && fastest > 5 : frame % 7 == 0) game.Show($"{name} crash {shown++}");
        }
        game.LetGo(Keys.W);
        Assert.True(shown == 6, $"It never hits anything at {fastest:0} m/s.");
        Assert.Empty(game.Problems);

        void Begin(float turned = 0)
        {
            game.LetGo(Keys.W);
            player.TeleportPlayer(start.Place + Vector3.UnitY * 0.3f, ahead * Maths.Euler(0, turned, 0), isForceTeleport: true);
            game.Run(1.5f);
            game.Hold(Keys.W);
        }
    }

    private Transform Car => player.GetPlayerTransform().Object.Root.Transform;

    private void GetIn(string vehicle, Vector3 place, Quaternion turn)
    {
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(1);
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(vehicle),
            game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.UnitY * 0.1f, turn, new(new(0xE2503Au), new(0xF4EDE1u))));
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
    }

    private static float StraightFrom(LanePoint lane, IReadOnlyList<LanePoint> lanes)
    {
        var (from, way) = (lane, lane.Direction);
        for (var i = 0; i < 20 && from.Links.Count > 0 && Vector2.Dot(lanes[from.Links[0]].Direction, way) > 0.995f && MathF.Abs(lanes[from.Links[0]].Place.Y - lane.Place.Y) < 0.3f; i++) from = lanes[from.Links[0]];
        return Vector3.Distance(lane.Place, from.Place);
    }
}
