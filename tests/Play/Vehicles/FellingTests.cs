/*
 * Runs vehicles into trees and posts and checks who gets past. Both tests first search the town's
 * scenery for obstacles with a clear approach, through IsFree or IsOpen, so that nothing else
 * stops the vehicle. They then set the body's velocity directly, and measure how far it has come
 * beyond the obstacle.
 */
namespace Ostrel.Zelkor.Play;

public sealed class FellingTests : CityPlay
{
    /// <summary>The thickest of each kind in the park, as far as nothing else stands in the way there. None costs more than another crash at that speed.</summary>
    [Fact]
    public void A_heavy_truck_fells_every_tree_and_drives_on()
    {
        var things = TownGrowth.Town.Data.Scenery.Pieces;
        // Pieces is indexed by the number of the kind, so Skip leaves out the kinds numbered
        // before Tree.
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
            // Stops all movement before the truck is moved, or it would carry its speed and spin
            // from the last tree to the next.
            body.Velocity = body.AngularVelocity = default;
            body.Transform.Place(tree + new Vector3(0, 0.1f, -14), Quaternion.Identity);
            game.Run(2);
            var before = truck.GetVehicleHP();
            // At 15 m/s the 1.6 seconds would cover 24 m, which is 10 m beyond a tree that stands
            // 14 m ahead. The 4 m asked for leave room for what the blow costs.
            body.Velocity = new(0, 0, 15);
            game.Hold(Keys.W);
            game.Run(1.6f);
            game.LetGo(Keys.W);
            game.Show($"felled {Array.IndexOf(trees, tree)}");
            var past = body.Transform.Position.Z - tree.Z;
            Assert.True(past > 4 && before - truck.GetVehicleHP() < 100, $"{past:0.0} m past the tree at {tree}, {truck.GetVehicleHP()} of {before} left.");
        }

        // Free means that nothing stands within 2.5 m to either side, from 17 m before the tree to
        // 12 m behind it. Solids higher than 0.3 m are tested at three points of that way.
        bool IsFree(Vector3 place) => standing.TrueForAll(one => one == place || MathF.Abs(one.X - place.X) > 2.5f || one.Z < place.Z - 17 || one.Z > place.Z + 12)
            && !TownGrowth.Town.Data.Solids.Any(solid => solid.High > 0.3f && new[] { -14, -7, 6 }.Any(z => solid.Lot.Grown(2).Contains(new(place.X, place.Z + z))));
    }

    /// <summary>Posts keep slow vehicles off the pavement. Fast ones knock them over.</summary>
    [Theory, InlineData(1.5f, false), InlineData(14, true)]
    public void A_post_at_the_kerb_holds_only_who_is_slow(float speed, bool getsPast)
    {
        player.FreezeHp(true);
        var (town, things) = (TownGrowth.Town, StreetThing.All.SelectMany(static thing => TownGrowth.Town.Data.Scenery.Pieces[(int)thing.Piece]).Select(static one => one.Position).ToList());
        // Each post is tried in eight headings, 45 degrees apart, and the first open one is taken.
        // First throws if there is none.
        var (post, turn) = town.Data.Scenery.Pieces[(int)Piece.Bollard].Where(static one => one.Position.Y is > 0 and < 0.5f)
            .SelectMany(static one => Enumerable.Range(0, 8).Select(i => (one.Position, Maths.Euler(0, i * 45, 0)))).First(IsOpen);
        var ahead = Vector3.Transform(Vector3.UnitZ, turn);
        var start = post - ahead * 7 + Vector3.UnitY * 0.1f;
        player.TeleportPlayer(start, turn, isForceTeleport: true);
        game.Run(1);
        game.Desert();
        var body = TakeWheel("Vehicle/Car/Kelvo", start, turn);
        for (var time = 0f; time < (getsPast ? 1 : 4); time += Clock.Step)
        {
            // The slow car is pushed in each frame, so it keeps pressing against the post. The
            // fast one gets a single push and has to get past on its own momentum.
            if (!getsPast || time == 0) body.Velocity = ahead * speed;
            game.Frame();
        }
        // The distance along the heading is negative before the post and positive beyond it.
        Assert.Equal(getsPast, Vector3.Dot(body.Transform.Position - post, ahead) > 0);

        bool IsOpen((Vector3 Place, Quaternion Turn) one)
        {
            var (right, forward) = (Vector3.Transform(Vector3.UnitX, one.Turn), Vector3.Transform(Vector3.UnitZ, one.Turn));
            // The way must be clear for 1.3 m to either side, from 11 m before the post to 7 m
            // behind it. Solids are tested every 2 m from 10 m before to 4 m behind, as Range(-5,
            // 8) runs from -5 to 2.
            return things.TrueForAll(thing => thing == one.Place || MathF.Abs(Vector3.Dot(thing - one.Place, right)) > 1.3f || Vector3.Dot(thing - one.Place, forward) is < -11 or > 7)
                && !town.Data.Solids.Any(solid => solid.High > 0.3f && solid.Low < 2 && Enumerable.Range(-5, 8).Any(i => solid.Lot.Grown(1.5f).Contains(new(one.Place.X + forward.X * i * 2, one.Place.Z + forward.Z * i * 2))));
        }
    }
}
