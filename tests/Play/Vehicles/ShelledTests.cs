/*
 * Checks what a tank does to parked vehicles and obstacles, what a shell costs it, and how its
 * camera and steering follow the player's view. Most tests call TakeTank, which makes the player
 * unhurt by hits and seats him, then move him to a chosen spot, act with keys or aim, and measure
 * the outcome. The test that measures damage boards the tank without that protection, since it
 * needs the loss to show.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Parked vehicles are no safer from a tank than moving ones.</summary>
public sealed class ShelledTests : PowerPlay
{
    [Theory, InlineData("lorry"), InlineData("car"), InlineData("helicopter")]
    public void Two_tank_shells_make_a_wreck_of_what_is_parked(string kind)
    {
        // The shooting distance. Half of it is also how far from the target's old place a wreck
        // may lie and still count.
        const float away = 20;
        TakeTank();
        // The side points from the target to where the tank will stand, so the tank has to face
        // the opposite way.
        var (target, side) = Find();
        player.TeleportPlayer(target + side * away + Vector3.UnitY * 0.4f, Maths.LookRotation(-side), isForceTeleport: true);
        game.Run(2);
        Aim(target + Vector3.UnitY);
        game.Run(1.5f);
        game.Show($"{kind} before");
        // Ends early if the first shell was enough. A second one is allowed but not required.
        for (var shot = 1; shot <= 2 && !IsWrecked(); shot++)
        {
            game.Hold(Keys.MouseLeft);
            // The button stays down until a shell is in the air and is then let go, so that one
            // round of the loop stands for one shot.
            game.Until(() => game.World.Scenes.FindAll<Projectile>().Count > 0, within: 4, "A shot");
            game.LetGo(Keys.MouseLeft);
            game.Run(0.8f);
            game.Show($"{kind} after {shot}");
        }
        Assert.True(IsWrecked(), $"The {kind} stands.");
        Assert.Empty(game.Problems);

        bool IsWrecked() => game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Exists(one => Vector3.Distance(one.GetPosition(), target) < away / 2);

        (Vector3 Place, Vector3 Side) Find()
        {
            switch (kind)
            {
                case "lorry":
                    var lorry = TownGrowth.Town.Data.Scenery.Pieces[(int)Piece.Lorry].MinBy(static one => Vector3.Distance(one.Position, Fort));
                    return (lorry.Position, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, lorry.Yaw * Maths.ToDegrees, 0)));
                case "car":
                    // Takes the first car with free space on its right. The box is centred 20 / 2
                    // + 3 = 13 m out, between the car and the tank's place. First throws if there
                    // is no such car.
                    return game.World.Scenes.Find<StandingCarHelper>()!.cars.Select(static car => (car.Position, Vector3.Transform(Vector3.UnitX, car.Rotation)))
                        .First(static one => Physics.IsFree(Form.Box(one.Position + one.Item2 * (away / 2 + 3) + Vector3.UnitY * 2, new(away, 2, away), Quaternion.Identity), GameLayers.City | GameLayers.Props));
                default:
                    return (PlaceOf(Special(60, 6, "Vehicle/Special/HelicopterShark")), -Vector3.UnitX);
            }
        }
    }

    [Theory, InlineData(Piece.Sandbags), InlineData(Piece.Hedgehog), InlineData(Piece.FieldGun), InlineData(Piece.CrashBarrier)]
    public void It_rolls_over_what_stops_a_car(Piece kind)
    {
        TakeTank();
        // Tries each piece from eight directions, 45 degrees apart, and takes the first with room
        // 7 m before it and 7 m behind it.
        var (place, ahead) = TownGrowth.Town.Data.Scenery.Pieces[(int)kind].SelectMany(static one => Enumerable.Range(0, 8).Select(i => (one.Position, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, i * 45, 0)))))
            .First(static one => IsOpen(one.Position - one.Item2 * 7) && IsOpen(one.Position + one.Item2 * 7));
        player.TeleportPlayer(place - ahead * 5 + Vector3.UnitY * 0.4f, Maths.LookRotation(ahead), isForceTeleport: true);
        game.Run(2);
        game.Show($"{kind} before");
        game.Hold(Keys.W);
        game.Run(4);
        game.LetGo(Keys.W);
        game.Show($"{kind} after");
        // How far he is beyond the piece, counted along his heading only. He starts at about -5,
        // so more than 4 takes some 9 m of driving across it, and sliding sideways does not help.
        var past = Vector3.Dot(At - place, ahead);
        Assert.True(past > 4, $"{past:0.0} m past it.");

        static bool IsOpen(Vector3 place) => Physics.IsFree(Form.Box(place + Vector3.UnitY * 2, new(9, 3, 9), Quaternion.Identity), GameLayers.City | GameLayers.Props);
    }

    /// <summary>It is fast and solid, but it is no vehicle that has run into him.</summary>
    [Fact]
    public void A_shell_costs_his_tank_what_the_gun_does_and_no_crash_besides()
    {
        game.SendEverybodyHome();
        // Not TakeTank, which would freeze the hit points that are compared below.
        Board<ITankPlayerActor>("Vehicle/Special/Tank");
        game.Run(2);
        var (tank, police) = ((IPlayerActorWithVehicle)actors.GetCurrentActor()!, game.Ask<IPoliceManager>());
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        // Adds just what is missing to 150: with 40 points already there it adds 110.
        police.ChangeCriminalPoints(150 - police.CurrentCriminalPoints());
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Special/PoliceTank", ["NPC/PoliceSwat1"], At + new Vector3(0, 0.3f, 30), Maths.Euler(0, 180, 0), -1);
        var before = tank.GetVehicleHP();
        game.Until(() => tank.GetVehicleHP() < before, within: 20, "A hit");
        // The wait ends at the first loss, so this is one shell. Crash damage on top would exceed
        // the gun's figure.
        Assert.Equal(game.Ask<IDatabaseManager>().GetInfo<WeaponInfo>("Weapon/Vehicle/PoliceTankMainGun").Damage, before - tank.GetVehicleHP(), 1f);
    }

    [Fact]
    public void Its_own_back_never_hides_what_it_aims_up_at()
    {
        TakeTank();
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        // 240 up over 300 ahead is a view about 39 degrees above level.
        Aim(At + new Vector3(0, 240, 300));
        game.Run(1.5f);
        var eye = camera.GetGameCameraTransform();
        Assert.False(Physics.Ray(eye.Position, eye.Forward, 20, out var hit), $"{hit.Collider?.Object.Name} is in the way.");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void It_drives_where_he_looks_only_if_his_options_say_so(bool followsView)
    {
        GlobalContext.Instance.GetBean<IPreferenceManager>().SaveValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, followsView);
        TakeTank();
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        // The tank faces along Z and he looks along X, so the axis on which it moves tells which
        // of the two it obeys.
        Face(At + Vector3.UnitX * 300);
        game.Hold(Keys.W);
        game.Run(4);
        game.LetGo(Keys.W);
        var way = At - Field;
        Assert.True(followsView ? way.X > 5 : way.Z > 5 && MathF.Abs(way.X) < 2, $"It drove {way:0.0}.");
    }

    private void TakeTank()
    {
        player.FreezeHp(true);
        Board<ITankPlayerActor>("Vehicle/Special/Tank");
    }

    /// <summary>
    /// The first spawn spot of the kind "tank". The lorry nearest to it is the one shot at.
    /// </summary>
    private static Vector3 Fort => TownGrowth.Town.Spawns.First(static spot => spot.Kind == "tank").Place;
}
