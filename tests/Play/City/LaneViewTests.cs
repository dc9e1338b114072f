namespace Ostrel.Zelkor.Play;

/// <summary>In narrow lanes of the city.</summary>
public sealed class LaneViewTests : StickPlay
{
    private static readonly QueryFilter walls = new(GameLayers.City) { PastCloth = true };

    /// <summary>Where the camera could look out of the house beside him: a place, and the direction of the view in degrees.</summary>
    private static readonly (float X, float Z, float Heading)[] looks =
    [
        (-344.2f, 370.4f, 240), (-700.9f, -382, 270), (641.3f, 486.7f, 240), (1059.6f, -169.5f, 180), (-253.9f, 65.1f, 30), (910.7f, -142.8f, 0),
        (720.8f, 29.7f, 30), (-300.3f, 629.1f, 330), (423.8f, -506.6f, 150), (982.3f, 55.8f, 180),
    ];

    [Fact]
    public void He_sees_no_street_that_is_behind_a_house()
    {
        game.Desert();
        game.Ask<IStorageManager>().ChangeItemCount("Weapon/Pistol/G71", 1, false);
        game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
        game.Run(1);
        for (var i = 0; i < 8 && player.GetCurrentWeaponName() != "Weapon/Pistol/G71"; i++) game.Tap(Keys.X, 1.2f);
        List<string> bad = [];
        foreach (var (x, z, heading) in looks)
        {
            player.TeleportPlayer(new(x, 0.25f, z), Maths.Euler(0, heading, 0), isForceTeleport: true);
            game.Run(0.5f);
            Face(At + Vector3.Transform(Vector3.UnitZ * 30, Maths.Euler(0, heading, 0)));
            game.Run(1);
            game.Show($"{x} {z}");
            var wrong = 0;
            for (var angle = -40; angle <= 40; angle += 8)
                if (IsWrong(Maths.Normalise(Vector3.Transform(camera.GetGameCameraForward() with { Y = 0 }, Maths.Euler(0, angle, 0))))) wrong++;
            if (wrong >= 4) bad.Add($"{x} {z} to {heading}: {wrong} of 11");
        }
        Assert.Empty(bad);
    }

    /// <summary>The walls are parts of houses: a porch, the pillar beside a shop window. The view comes from inside them, because it has no other room.</summary>
    [Fact]
    public void With_a_narrow_wall_right_behind_him_he_stays_in_the_picture()
    {
        game.Desert();
        List<string> bad = [];
        foreach (var (x, z, heading) in ((float, float, float)[])[(698.7f, 87.8f, 278), (842.1f, -57.3f, 15), (1016.5f, 205.9f, 255), (1032.2f, 465, 180),
            (-302.8f, 630.5f, 278), (230.7f, -316, 353), (189.1f, -731.9f, 180), (271.5f, -559.1f, 173), (273.9f, -566.3f, 353), (-531.4f, -453.9f, 133)])
        {
            player.TeleportPlayer(new(x, 0.3f, z), Maths.Euler(0, heading, 0), isForceTeleport: true);
            game.Run(0.5f);
            Face(At + Vector3.Transform(Vector3.UnitZ * 30, Maths.Euler(0, heading, 0)));
            game.Hold(Keys.S);
            game.Run(1.5f);
            Look("backs up");
            game.LetGo(Keys.S);
            game.Run(1.5f);
            Look("stands");

            void Look(string how)
            {
                game.Show($"{x} {z} {how}");
                var far = Vector3.Distance(camera.GetGameCameraPosition(), At + Vector3.UnitY * 1.5f);
                if (far < 1.5f) bad.Add($"{x} {z} {how}: {far:0.0} m");
            }
        }
        Assert.Empty(bad);
    }

    /// <summary>He stands at the posts of an awning, at each end of the counter where his first quest ends.</summary>
    [Theory]
    [InlineData(-2, 270)]
    [InlineData(2, 90)]
    public void A_thin_post_behind_him_does_not_press_the_camera_against_his_head(float aside, float turned)
    {
        game.Desert();
        var spot = Cast.CounterFour.Moved(1.5f, aside);
        player.TeleportPlayer(spot.Place, Maths.Euler(0, spot.Facing + turned, 0), isForceTeleport: true);
        game.Run(0.5f);
        Face(At + Vector3.Transform(Vector3.UnitZ * 30, Maths.Euler(0, spot.Facing + turned, 0)));
        game.Run(1);
        game.Show($"post {aside}");
        Assert.InRange(Vector3.Distance(camera.GetGameCameraPosition(), At + Vector3.UnitY * 1.5f), 2.5f, 5);
    }

    /// <summary>Whether a look from within a house comes out where the player himself could not see.</summary>
    private bool IsWrong(Vector3 way)
    {
        var lens = camera.GetGameCameraPosition();
        if (Physics.IsFree(Form.Sphere(lens, 0.05f), walls)) return false;
        for (var far = 0.2f; far < 20; far += 0.3f)
        {
            if (!Physics.IsFree(Form.Sphere(lens + way * far, 0.03f), walls)) continue;
            var end = lens + way * (far + 0.15f);
            return Physics.Line(end, At + Vector3.UnitY * 1.5f, out _, walls) && Physics.Line(end, At + Vector3.UnitY, out _, walls);
        }
        return false;
    }
}
