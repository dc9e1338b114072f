/*
 * Checks that a player who is put down on a spot taken by a car ends up next to it, both on waking
 * up after death and on an ordinary teleport. The test clears the ground at the hospital, parks a
 * car on the exact point, and then sends him there in the two ways. After each one the local
 * function StandsBeside watches him for a while and then judges his speed, his distance and the
 * car.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Where the player appears when he was not there a moment before.</summary>
public sealed class PutDownTests : CityPlay
{
    [Fact]
    public void Whoever_wakes_up_or_is_taken_where_a_car_stands_appears_beside_it()
    {
        var place = game.World.Scenes.Find<MapPlacesHelper>()!.GetMapPlacePoint(PlaceType.Hospital);
        player.TeleportPlayer(place.Position, place.Rotation, isForceTeleport: true);
        game.Run(1);
        // The ground is cleared before the car is added, or the car would be cleared away with the
        // rest.
        game.ClearGround(place.Position, 12);
        // He dies high above, so that nothing of him lies where the car is put down.
        player.TeleportPlayer(place.Position + Vector3.UnitY * 60, place.Rotation, isForceTeleport: true);
        var car = AddVehicle("Vehicle/Car/Brisko", place.Position + Vector3.UnitY * 0.1f, place.Rotation);
        player.CallDie();
        game.Until(player.IsAlive, within: 20, "Waking up");
        StandsBeside("He wakes up");
        // Unlike the moves above, this one does not ask for a forced teleport.
        player.TeleportPlayer(place.Position, place.Rotation);
        StandsBeside("He is taken there");
        Assert.Empty(game.Problems);

        void StandsBeside(string how)
        {
            var fastest = 0f;
            for (var frame = 0; frame < 75; frame++)
            {
                game.Frame();
                // The peak over 75 frames is kept, so a short shove out of the car shows even if
                // he is at rest again by the end.
                fastest = MathF.Max(fastest, player.GetPlayerVelocity().Length());
            }
            game.Show(how);
            var away = Vector3.Distance(player.GetPlayerPosition(), place.Position);
            // Over 0.5 m away means he is not on the point itself, under 5 m that he is still near
            // it.
            Assert.True(fastest < 6 && away is > 0.5f and < 5, $"{how}: {away} m away, at up to {fastest} m/s");
            var isThere = game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(car, out var stands, out _);
            Assert.True(isThere && Vector3.Distance(stands, place.Position) < 1, $"{how}: the car is gone");
        }
    }
}
