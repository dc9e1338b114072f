/*
 * Brings about one kind of challenge per test by repeating a deed, goes on until the challenge is
 * over, and checks that the player has more money than before. Meet runs that course, and each
 * test gives it a deed that places a target and deals with it. The count of deeds is shared: it
 * limits the attempts and also varies where and whom some deeds place.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The city's challenges can be met at once, and pay.</summary>
public sealed class DareTests : PowerPlay
{
    private readonly IChallengeManager dares;
    private int deeds;

    public DareTests()
    {
        dares = game.Ask<IChallengeManager>();
        player.FreezeHp(true);
        // Officers would only be in his way.
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true);
    }

    /// <summary>
    /// The count is raised before the deed runs, so it starts at 1 and the cars come at 13, 18, 8
    /// and 13 again, not on top of the last wreck.
    /// </summary>
    [Fact, Trait("Length", "Long")]
    public void Vehicles() => Meet<DestroyVehicleChallenge>(() => Beat(Car(8 + deeds % 3 * 5, 14), 2));

    [Fact, Trait("Length", "Long")]
    public void Office_clerks() => Meet<KillCertainNpcChallenge>(() => Beat(Person(deeds % 3 - 1, 4, deeds % 2 == 0 ? "NPC/SimpleMan1" : "NPC/SimpleMan2"), 1));

    [Fact, Trait("Length", "Long")]
    public void The_police() => Meet<KillNpcFactionChallenge>(() => Beat(Person(deeds % 3 - 1, 5, "NPC/Police1Weak"), 1));

    [Fact]
    public void Things_to_kick()
    {
        Equip("Kick", 0);
        Meet<KickObjectChallenge>(() =>
        {
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            Person(0, 1.5f);
            game.Run(0.4f);
            Tap(InputType.Ability1);
            game.Run(1.5f);
        });
    }

    [Fact, Trait("Length", "Long")]
    public void People_before_his_car() => RunOver<KnockDownNpcChallenge>("NPC/SimpleWoman1");

    [Fact, Trait("Length", "Long")]
    public void The_police_before_his_car() => RunOver<KillNpcFactionChallenge>("NPC/Police1Weak");

    private void RunOver<T>(string who) where T : Challenge
    {
        var car = Car(0, 0, "Vehicle/Car/Grundar");
        game.Run(1);
        player.TeleportPlayer(PlaceOf(car) + new Vector3(0, 0.1f, 2), Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        Until<ICarPlayerActor>(8, "The wheel");
        Meet<T>(() =>
        {
            // One car serves for all deeds. Each starts again from the field, turned by 90 degrees
            // so that he drives along X, the axis on which the person is placed.
            player.TeleportPlayer(Field, Maths.Euler(0, 90, 0), isForceTeleport: true);
            game.Hold(Keys.W);
            // The city has to come to life around him before anybody stands there.
            game.Run(0.5f);
            Person(At.X - Field.X + 28, 0, who);
            game.Run(2.7f);
            game.LetGo(Keys.W);
        });
    }

    [Fact, Trait("Length", "Long")]
    public void Walls_to_swing_from()
    {
        Equip("Rope", 0);
        var home = Spot.Before("Home", 8).Place;
        var corners = TownGrowth.Town.Networks.Foot.Select(static foot => foot.Place).Where(place => Vector3.Distance(place, home) < 250).ToArray();
        // The corner moves on by 7 before each look, wrapping round at the end of the list, also
        // when the last corner had no suitable wall.
        var (walls, corner) = (new List<Vector3>(), 0);
        Meet<RopeShootChallenge>(() =>
        {
            // Each wall is another one, as for somebody who swings through the streets.
            Vector3? wall = null;
            while (wall is null) wall = FindWall(corners[corner = (corner + 7) % corners.Length], walls);
            walls.Add(wall.Value);
            // The search stops at the corner from which the wall was seen, so he is put there and
            // has it in his line of aim.
            player.TeleportPlayer(corners[corner] + Vector3.UnitY * 0.1f, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.5f);
            Aim(wall.Value);
            Tap(InputType.Ability1);
            game.Run(0.6f);
        });
    }

    /// <summary>Something high enough to hang on, away from all that he had already.</summary>
    private static Vector3? FindWall(Vector3 from, List<Vector3> known)
    {
        // Looks in twelve directions, 25 degrees upwards from eye height. A point 7 above the
        // ground is 5.4 above the eye, which the ray reaches after about 12.8 of its 40, so nearer
        // walls are passed over. Null sends the caller to the next corner.
        for (var heading = 0; heading < 360; heading += 30)
            if (Physics.Ray(from + Vector3.UnitY * 1.6f, Vector3.Transform(Vector3.UnitZ, Maths.Euler(-25, heading, 0)), 40, out var hit, GameLayers.City)
                && hit.Point.Y > from.Y + 7 && known.TrueForAll(wall => Vector3.Distance(wall, hit.Point) > 20)) return hit.Point;
        return null;
    }

    /// <param name="deed">Does what the challenge asks for. This also brings the challenge about.</param>
    private void Meet<T>(Action deed) where T : Challenge
    {
        // The challenge comes by chance.
        while (!(dares.HasActiveChallenge(out var dare) && dare is T)) Do(40);
        game.Show($"{typeof(T).Name} 1");
        // Read once the challenge is running, so that money from the deeds that brought it about
        // can't pass for its reward.
        var money = game.Ask<IStorageManager>().Money;
        Do(60);
        game.Show($"{typeof(T).Name} 2");
        while (dares.HasActiveChallenge(out _)) Do(60);
        game.Run(0.7f);
        game.Show($"{typeof(T).Name} 3");
        // Time may stand still after the challenge. Enter is pressed up to three times to get it
        // running, and not at all if it runs already.
        for (var i = 0; i < 3 && Time.Scale == 0; i++) game.Tap(Keys.Enter, 0.6f);
        Assert.True(game.Ask<IStorageManager>().Money > money, $"{deeds} deeds were not enough, or not in time.");
        Assert.Empty(game.Problems);

        void Do(int most)
        {
            // The limit applies to all deeds so far, not to one stage: at most 39 to bring the
            // challenge about, and 59 by its end.
            Assert.True(++deeds < most, $"No end after {deeds} deeds");
            deed();
        }
    }

    private void Beat(int id, float seconds)
    {
        game.Run(0.3f);
        // The dialer finds the manager for this id, so the same blow serves for cars and people.
        // It names the player as the other side, because the deed has to count as his.
        dialer.Dial<IHitReceiverManager>(id).Hit(new()
        {
            OwnerId = id, OtherId = player.GetPlayerID(), Damage = 100_000, DamageType = DamageType.Blunt, HitPos = PlaceOf(id), HitDir = Vector3.UnitZ,
        });
        game.Run(seconds);
    }
}
