/*
 * Plays one route through the first minutes with keys and mouse. Each leg starts where the one
 * before has ended, so their order matters. Walk steers towards a point that is looked up once,
 * game.Until waits for the state that ends a leg, and the type of the current actor tells
 * standing, falling and gliding apart.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What lies before the player's door leads him on: parachutes, the pad across the street, a roof, and the way down.</summary>
public sealed class FirstMinutesTests : CityPlay
{
    private readonly ICurrentActorProcessor actors;

    public FirstMinutesTests()
    {
        actors = game.Ask<ICurrentActorProcessor>();
    }

    [Fact]
    public void From_the_door_over_the_roofs_to_the_ground()
    {
        var parachute = Nearest<PickupObject>(one => one.Object.Name.Contains("Parachute"));
        Walk(parachute, () => game.Ask<ISlotsManager>().IsItemEquipped("Item/Parachute/Controllable"), within: 8, "Finding the parachutes");
        game.Show("parachutes");
        Walk(Nearest<SimpleJumper>(static _ => true), () => player.GetPlayerPosition().Y > 6, within: 20, "Being thrown");
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor actor && actor.IsOnGround(), 8, "Landing");
        game.Show("roof");
        Assert.True(player.GetPlayerPosition().Y > 8, $"The pad throws down to {player.GetPlayerPosition()}.");
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());

        // W stays down from the roof to the ground, through the fall and the glide.
        game.Hold(Keys.W);
        game.Until(() => actors.GetCurrentActor() is IFreeFallPlayerActor, 15, "Stepping off the roof");
        game.Tap(Keys.Space);
        game.Until(() => actors.GetCurrentActor() is IParachutePlayerActor, 2, "The parachute");
        game.Show("glide");
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor actor && actor.IsOnGround(), 60, "The way down");
        game.LetGo(Keys.W);
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// With nothing that fits, MinBy gives null and reading Transform throws, so the test fails
    /// here.
    /// </summary>
    private Vector3 Nearest<T>(Func<T, bool> fits) where T : Component =>
        game.World.Scenes.FindAll<T>().Where(fits).MinBy(one => Vector3.Distance(one.Transform.Position, player.GetPlayerPosition()))!.Transform.Position;

    /// <summary>Turns the view there with the mouse and holds W.</summary>
    private void Walk(Vector3 to, Func<bool> until, float within, string what)
    {
        var camera = game.Ask<ICameraManager>();
        game.Hold(Keys.W);
        game.Until(() =>
        {
            // Both heights are set to zero, so only the heading counts and the view is not turned
            // up or down.
            var (ahead, way) = (camera.GetGameCameraForward() with { Y = 0 }, (to - player.GetPlayerPosition()) with { Y = 0 });
            // The angle is cut to 30 either way and doubled: 90 gives a mouse movement of 60, 10
            // gives 20, so he turns in bounded steps.
            game.World.Part<Input>().Look(new(Maths.Clamp(Maths.SignedAngle(ahead, way, Vector3.UnitY), -30, 30) * 2, 0));
            return until();
        }, within, what);
        game.LetGo(Keys.W);
    }
}
