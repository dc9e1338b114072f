namespace Ostrel.Zelkor.Play;

public sealed class FellingTests : CityPlay
{
    /// <summary>The thickest of each kind in the park, as far as nothing else stands in the way there.</summary>
    [Fact]
    public void A_heavy_truck_fells_every_tree_and_is_none_the_worse()
    {
        var things = TownGrowth.Town.Data.Scenery.Pieces;
        var standing = things.Skip((int)Piece.Tree).SelectMany(static kind => kind).Select(static one => one.Position).ToList();
        var trees = Array.ConvertAll([Piece.Tree, Piece.Pine, Piece.Poplar], (Piece kind) => things[(int)kind]
            .Where(one => !StreetThing.IsGiant(one) && Vector3.Distance(one.Position, new(-250, 0, -400)) < 160 && IsFree(one.Position)).MaxBy(static one => one.Scale.X).Position);
        player.TeleportPlayer(trees[0] + new Vector3(-3, 0.1f, -14), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/MonsterTruck"),
            game.Ask<IRuntimeGeneratorID>().GetUniqueID(), trees[0] + new Vector3(0, 0.1f, -14), Quaternion.Identity, default));
        game.Run(0.3f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
        var truck = (DriverPlayerActor)game.Ask<ICurrentActorProcessor>().GetCurrentActor()!;
        var body = game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, player.GetPlayerPosition()))!.GetRigidBody();
        foreach (var tree in trees)
        {
            body.Velocity = body.AngularVelocity = default;
            body.Transform.Place(tree + new Vector3(0, 0.1f, -14), Quaternion.Identity);
            game.Run(2);
            body.Velocity = new(0, 0, 15);
            game.Hold(Keys.W);
            game.Run(1.6f);
            game.LetGo(Keys.W);
            game.Show($"felled {Array.IndexOf(trees, tree)}");
            var past = body.Transform.Position.Z - tree.Z;
            Assert.True(past > 4 && truck.GetVehicleHP() > truck.GetVehicleMaxHP() * 0.98f, $"{past:0.0} m past the tree at {tree}, {truck.GetVehicleHP()} of {truck.GetVehicleMaxHP()} left.");
        }

        bool IsFree(Vector3 place) => standing.TrueForAll(one => one == place || MathF.Abs(one.X - place.X) > 2.5f || one.Z < place.Z - 17 || one.Z > place.Z + 12)
            && !TownGrowth.Town.Data.Solids.Any(solid => solid.High > 0.3f && new[] { -14, -7, 6 }.Any(z => solid.Lot.Grown(2).Contains(new(place.X, place.Z + z))));
    }
}
