namespace Ostrel.Zelkor.Play;

/// <summary>Drives the player's car through the streets with his own keys, as fast as the corners allow.</summary>
internal sealed class StreetDriver(Game game, int seed)
{
    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly Networks networks = TownGrowth.Town.Networks;
    private readonly List<int> way = [];
    private readonly RandomSource random = new(seed);
    private readonly Hands hands = new(game);
    private readonly Lookout lookout = new(game);
    private float backing, waited, passing;

    /// <summary>In m/s, where the street is straight.</summary>
    public float Top { get; set; } = 16;

    /// <summary>Whether he brakes for others, and drives slowly round those who stand.</summary>
    public bool GivesWay { get; set; }

    /// <summary>Metres to the next one on his way, if he looks out for others.</summary>
    public float Room { get; private set; }

    /// <summary>From where he is now, into any street.</summary>
    public void Begin()
    {
        way.Clear();
        way.Add(networks.NearestLane(player.GetPlayerPosition()));
    }

    public void LetGo() => hands.LetGo();

    /// <summary>Looks ahead along the lane, and presses whole keys as a hand does.</summary>
    public void Steer()
    {
        var (place, velocity) = (player.GetPlayerPosition(), player.GetPlayerVelocity());
        var forward = velocity.Length() > 1 ? Maths.Normalise(velocity) : player.GetPlayerTransform().Forward;
        while (way.Count < 8) way.Add(random.Pick(networks.Lanes[way[^1]].Links));
        while (Vector3.Distance(networks.Lanes[way[0]].Place, place) < 5 + velocity.Length() * 0.35f
            || Vector3.Dot(networks.Lanes[way[0]].Place - place, networks.Lanes[way[1]].Place - networks.Lanes[way[0]].Place) < 0)
        {
            way.RemoveAt(0);
            way.Add(random.Pick(networks.Lanes[way[^1]].Links));
        }
        Vector3 aim = networks.Lanes[way[0]].Place, then = networks.Lanes[way[1]].Place;
        var (aside, room) = GivesWay ? lookout.Pass(place, Maths.Normalise((aim - place) with { Y = 0 }), velocity.Length(), stays: passing <= 0) : (0, 100);
        Room = room;
        (passing, waited) = (passing - Clock.Step, room < 12 && velocity.Length() < 1 ? waited + Clock.Step : 0);
        if (waited > 1.5f) (waited, passing) = (0, 5);
        var across = Vector3.Cross(Vector3.UnitY, Maths.Normalise((aim - place) with { Y = 0 })) * aside;
        (aim, then) = (aim + across, then + across);
        var wanted = Maths.SignedAngle(forward with { Y = 0 }, aim - place with { Y = aim.Y }, Vector3.UnitY);
        var bend = MathF.Max(MathF.Abs(wanted), MathF.Abs(Maths.SignedAngle(aim - place, then - aim, Vector3.UnitY)));
        var most = MathF.Min(MathF.Max(5, Top - bend * 0.16f), passing > 0 ? 4 : MathF.Max(0, (room - 7) * 0.8f));
        // Against a wall or somebody: back, with the wheels turned the other way.
        backing = backing > 0 ? backing - Clock.Step : velocity.Length() < 0.4f ? backing - Clock.Step : 0;
        if (backing < (room is > 5 and < 20 ? -4 : -1.5f)) backing = 1.6f; // behind others he waits a little
        if (backing > 0)
        {
            hands.Press(Keys.W, false);
            hands.Press(Keys.S, true);
            hands.Press(Keys.A, wanted > 3);
            hands.Press(Keys.D, wanted < -3);
            return;
        }
        hands.Press(Keys.A, wanted < -3);
        hands.Press(Keys.D, wanted > 3);
        hands.Press(Keys.W, velocity.Length() < most);
        hands.Press(Keys.S, velocity.Length() > most + (room < 100 ? 1 : 3));
    }
}
