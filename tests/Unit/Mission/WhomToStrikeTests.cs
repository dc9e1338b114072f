/*
 * Checks whom PlayerFightController picks as the target of a fist. A Fight builds a crowd from a
 * line of text and plays one strike per call of Strike, which returns the target's place in that
 * line, counted from 0, or -1 for nobody. The same controller lives through all strikes of a
 * Fight, so the later ones also depend on whom he struck before.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>A fist goes to whom the player points at, else to whom he struck last, else to the nearest before him.</summary>
public sealed class WhomToStrikeTests
{
    /// <param name="around">Who stands there, as metres to his right and ahead of him: an opponent, a stranger or a friend. The first one is meant.</param>
    /// <param name="points">The hand has just turned the view there.</param>
    [Theory]
    [InlineData("right before him, though another is nearer", "stranger 0 1.8, stranger -0.9 0.9", true)]
    [InlineData("under the crosshair, which lies beside his shoulder", "stranger 0.84 2.2, stranger -0.7 1.5", true)]
    [InlineData("beside him, when nobody is before him", "stranger 2 0.5, stranger 3.2 0.5", true)]
    [InlineData("a friend, if he strikes right at him", "friend 0 1.5", true)]
    [InlineData("his opponent and not a stranger between them", "opponent 0.5 1.7, stranger 0 1", true)]
    [InlineData("his opponent at arm's length behind him", "opponent 0 -1.5, opponent 0.5 3.5", false)]
    [InlineData("the opponent at whom he points", "opponent 0 2.2, opponent -1.5 0.3", true)]
    [InlineData("the nearest opponent, when he points at none", "opponent -1.5 0.3, opponent 0 2.2", false)]
    [InlineData("the nearest opponent and not the one behind whom he points at", "opponent -1.5 0.3, opponent 0 3.5", true)]
    [InlineData("a stranger at arm's length before him, when his opponents are far aside", "stranger 0 1.2, opponent -4 0.5", true)]
    public void He_strikes(string whom, string around, bool points)
    {
        // The one meant is written first, so number 0 is right. In the first case he stands 1.8 m
        // ahead, while the other, at -0.9 and 0.9, is only about 1.3 m away: pointing outweighs
        // distance.
        var fight = new Fight(around);
        Assert.True(fight.Strike(points) == 0, $"He strikes number {fight.Target}, and not {whom}.");
    }

    [Theory]
    [InlineData("a friend beside him", "friend 2 0.5")]
    [InlineData("a stranger two steps aside", "stranger 3.2 0.5")]
    [InlineData("an opponent out of sight and reach", "opponent 0 -4")]
    public void He_does_not_strike(string whom, string around)
    {
        // He points ahead in each case, and there is nobody else to fall back on, so the only
        // right answer is -1.
        var fight = new Fight(around);
        Assert.True(fight.Strike(points: true) == -1, $"He strikes {whom}.");
    }

    [Fact]
    public void He_goes_on_striking_the_same_one_until_he_points_at_another()
    {
        var fight = new Fight("opponent 0 1.5, opponent 1.2 1.2");
        Assert.Equal(0, fight.Strike(points: true));
        // Number 1 is now about 1.1 m away and number 0 still 1.5 m. Being nearer is not enough to
        // take over while he does not point.
        fight.Move(1, new(-0.4f, 0, 1));
        Assert.Equal(0, fight.Strike(points: false));
        // Number 0 now stands almost beside him, and number 1 is the one ahead. The old target
        // still holds for a strike without pointing and is lost with the first that points.
        fight.Move(0, new(1.5f, 0, 0.2f));
        Assert.Equal(0, fight.Strike(points: false));
        Assert.Equal(1, fight.Strike(points: true));
    }

    [Fact]
    public void Right_after_a_fight_nobody_else_is_meant()
    {
        var fight = new Fight("opponent 0 1.5, stranger 0.2 1.2");
        Assert.Equal(0, fight.Strike(points: true));
        // The opponent is out of reach at 50 m, and only one frame passes before the next strike.
        // The stranger 1.2 m ahead would be a fair target at another time, but must not be hit by
        // a blow left over from the fight.
        fight.Move(0, new(0, 0, 50));
        Assert.Equal(-1, fight.Strike(points: true));
    }

    private sealed class Fight
    {
        private readonly TestWorld test = new();
        private readonly Crowd crowd;
        private readonly PlayerFightController fists;

        public Fight(string around)
        {
            crowd = new(around);
            fists = new(crowd.Manager, StandIn.Of<IUniversalDialer>(), StandIn.Of<ISoundManager>(), StandIn.Of<IStatsManager>());
            var body = test.Add("Player");
            fists.Init(null, body.Transform, body.Add(new Animator()), 100, null);
            fists.SetMeleeFightMoveInfos([new()]);
        }

        public int Target => fists.Target;

        public void Move(int who, Vector3 place) => crowd.Move(who, place);

        /// <summary>He looks ahead, over his right shoulder.</summary>
        public int Strike(bool points)
        {
            test.World.Frame();
            fists.Release();
            // The view starts 0.84 m to his right, so somebody at 0.84 and 2.2 is exactly under
            // the crosshair, though not straight before his body. It is set before MoveProcess, so
            // that the target read afterwards belongs to this view.
            fists.SetLookDirection(Vector3.UnitZ, new(0.84f, 0, 0), points);
            fists.MoveProcess();
            return Target;
        }
    }
}
