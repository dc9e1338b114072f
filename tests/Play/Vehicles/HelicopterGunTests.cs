/*
 * Fires a rocket from a helicopter at a police car in the street and checks that the car is
 * wrecked within five seconds. The player boards, climbs for the given time and steers the aim
 * onto the car for 1.5 s. Then he fires, either hovering or still flying forward. The distances
 * run from 24 to 130 m.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>From above a street one fires at what stands in it.</summary>
public sealed class HelicopterGunTests(ITestOutputHelper output) : PowerPlay
{
    [Theory, InlineData(24, 7, false), InlineData(45, 7, false), InlineData(110, 7, false), InlineData(130, 7, true)]
    public void A_rocket_hits_what_the_ring_is_on(float away, float climbs, bool flies)
    {
        player.FreezeHp(true);
        Board<IHelicopterPlayerActor>("Vehicle/Special/HelicopterShark");
        game.Hold(Keys.Space);
        game.Run(climbs);
        game.LetGo(Keys.Space);
        var car = Car(away, 0, "Vehicle/Car/Police/GrundarWithLights");
        game.Run(1);
        Aim(PlaceOf(car) + Vector3.UnitY * 0.5f);
        if (flies) game.Hold(Keys.W);
        for (var left = 1.5f; left > 0; left -= Clock.Step)
        {
            LeadTo(PlaceOf(car) + Vector3.UnitY * 0.8f, 8);
            game.Frame();
        }
        // Lets go of the aim, so that a hovering shot goes where the ring has come to rest.
        if (!flies) Press(InputType.Horizontal, 0);
        if (!flies) Press(InputType.Vertical, 0);
        var (from, sight) = camera.GetShootRay();
        output.WriteLine($"He is {At.Y:0} m up, goes {player.GetPlayerVelocity():0.0}, the ring rests on {camera.GetCameraFocus(-1).HittedId} ({car}) at {camera.GetCameraFocus(-1).RayHit.Point:0.0}, the car is at {PlaceOf(car):0.0}.");
        game.Show($"Ring {away} {climbs}");
        var spot = default(Vector3?);
        game.Hold(Keys.G);
        for (var time = 0f; time < 5 && !IsWrecked(); time += Clock.Step)
        {
            game.Frame();
            // Notes the rocket's place in each frame while it is active, so the last value is
            // where it was seen last.
            foreach (var rocket in game.World.Scenes.FindAll<Projectile>()) if (rocket.Object.IsActiveInHierarchy) spot = rocket.Transform.Position;
            // The trigger is held until a rocket shows up. In flight the aim has to follow the car
            // until then, because the helicopter moves on.
            if (spot is not null) game.LetGo(Keys.G);
            else if (flies) LeadTo(PlaceOf(car) + Vector3.UnitY * 0.8f, 8);
        }
        output.WriteLine($"It came down at {spot:0.0}.");
        Assert.True(IsWrecked(), "It is not hit.");

        // The wreck is a presenter of its own, which bears the ID of the car.
        bool IsWrecked() => game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Exists(one => one.ID == car);
    }
}
