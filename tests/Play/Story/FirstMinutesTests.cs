/*
 * Follows the way from the player's door to the beach and checks that it leads there by itself:
 * the pickup equips the parachute, the pad throws high enough, and the hoops guide the glide. Walk
 * and LookTo steer with the mouse and W, and LookTo works out the turn anew at each poll, because
 * the player moves all the time. The steps depend on each other, since without the parachute from
 * the first the glide cannot begin. At the end the money, his health and the nearest approach to
 * the last hoop tell whether the trail works.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What lies before the player's door leads him on: parachutes, the pad across the street, the view, and a trail of money down to the beach.</summary>
public sealed class FirstMinutesTests : CityPlay
{
    private readonly ICurrentActorProcessor actors;

    public FirstMinutesTests()
    {
        actors = game.Ask<ICurrentActorProcessor>();
    }

    [Fact]
    public void From_the_door_over_the_roofs_to_the_beach()
    {
        var money = game.Ask<IStorageManager>().GetItemCount("Currency/Money");
        var parachute = Nearest<PickupObject>(one => one.Object.Name.Contains("Parachute"));
        Walk(parachute, () => game.Ask<ISlotsManager>().IsItemEquipped("Item/Parachute/Controllable"), within: 8, "Finding the parachutes");
        game.Show("parachutes");
        Walk(Nearest<SimpleJumper>(static _ => true), () => player.GetPlayerPosition().Y > 6, within: 20, "Being thrown");
        // Golden hoops show where the money hangs. On the way up there is time to look there.
        var hoops = game.World.Scenes.FindAll<LineView>().Where(static one => one.Object.Name == "Hoop").Select(static one => one.Transform.Position).ToList();
        // Hoops less than 20 away on the map are passed over, as he is nearly above or below them
        // and their direction would swing about. The nearest of the others changes as he flies, so
        // it is looked up at each call.
        Vector3 Next() => hoops.Where(place => Flat(place) > 20).MinBy(Flat);
        // An angle is always below 360: LookTo is called here for the turn that it makes. The wait
        // really ends when he begins to sink.
        game.Until(() => LookTo(Next()) < 360 && player.GetPlayerVelocity().Y < 0, 8, "The top");
        Assert.True(player.GetPlayerPosition().Y > 50, $"The pad throws up to {player.GetPlayerPosition()}.");
        game.Show("view");
        game.Until(() => MathF.Abs(LookTo(Next())) < 1, 2, "Looking there");
        game.Tap(Keys.Space);
        game.Until(() => actors.GetCurrentActor() is IParachutePlayerActor, 2, "The parachute");
        game.Run(4);
        game.Show("glide");
        // The lowest hoop is taken as the end of the trail.
        var (last, nearest) = (hoops.MinBy(static place => place.Y), float.MaxValue);
        game.Until(() =>
        {
            // The smallest distance over the whole glide counts, not the one at landing, so he may
            // sail past the last hoop and still pass.
            nearest = MathF.Min(nearest, Flat(last));
            return actors.GetCurrentActor() is not IParachutePlayerActor;
        }, 60, "The way down");
        game.Run(1);
        game.Show("beach");
        Assert.True(nearest < 40, $"The glide ends at {player.GetPlayerPosition()}, and does not lead to the last hoop.");
        Assert.True(game.Ask<IStorageManager>().GetItemCount("Currency/Money") > money, "He missed all the money on the way.");
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// Gives the position and not the component, so it stays usable after the thing has been picked
    /// up. If nothing fits, MinBy yields null and the test fails here.
    /// </summary>
    private Vector3 Nearest<T>(Func<T, bool> fits) where T : Component =>
        game.World.Scenes.FindAll<T>().Where(fits).MinBy(one => Vector3.Distance(one.Transform.Position, player.GetPlayerPosition()))!.Transform.Position;

    /// <summary>Turns the view there with the mouse and holds W.</summary>
    private void Walk(Vector3 to, Func<bool> until, float within, string what)
    {
        game.Hold(Keys.W);
        game.Until(() =>
        {
            LookTo(to);
            return until();
        }, within, what);
        game.LetGo(Keys.W);
    }

    /// <summary>
    /// The distance on the map, without the height, so that something far below him can still be
    /// near.
    /// </summary>
    private float Flat(Vector3 place) => ((place - player.GetPlayerPosition()) with { Y = 0 }).Length();

    /// <returns>The degrees by which he still looks past it.</returns>
    private float LookTo(Vector3 place)
    {
        var off = Maths.SignedAngle(game.Ask<ICameraManager>().GetGameCameraForward() with { Y = 0 }, (place - player.GetPlayerPosition()) with { Y = 0 }, Vector3.UnitY);
        // The mouse moves by twice the angle, held to 30 degrees: 50 degrees past it gives 60, and
        // 10 gives 20. Far off he turns at a steady rate, and he slows down as he gets there.
        game.World.Part<Input>().Look(new(Maths.Clamp(off, -30, 30) * 2, 0));
        return off;
    }
}
