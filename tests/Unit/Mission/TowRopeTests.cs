/*
 * Checks when TowRope.Pull reports that the rope has torn. The cow stays at the origin, and the
 * tests move only the position that the player manager gives.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class TowRopeTests
{
    private readonly TestWorld test = new();
    private readonly TowRope rope;
    private Vector3 player;

    public TowRopeTests()
    {
        var (body, cow) = (test.Add("Player").Transform, test.Add("Cow").Transform);
        var presenter = StandIn.Of<IPlayerPresenter>(("GetTransform", _ => body));
        rope = new(test.Add("Rope").Add(new LineView()), StandIn.Of<IPlayerManager>(("GetPlayerPosition", _ => player), ("GetCurrentPlayerPresenter", _ => presenter)),
            StandIn.Of<ISoundManager>(), StandIn.Of<IVFXManager>());
        rope.Tie(1, StandIn.Of<IAerostatMover>(("GetAttachPoint", given => (given[1], given[2]) = (cow, Vector3.Zero))), hasSound: false);
    }

    [Fact]
    public void It_tears_when_it_is_too_long_for_five_seconds_on_end_and_not_for_those_of_long_ago()
    {
        // Three stretches of 4.5 seconds make 13.5 in all, but 0.1 seconds at a short distance
        // starts the count anew each time.
        for (var i = 0; i < 3; i++)
        {
            player = new(20, 0, 0);
            Assert.True(HoldsFor(4.5f));
            player = default;
            Assert.True(HoldsFor(0.1f));
        }
        player = new(20, 0, 0);
        Assert.False(HoldsFor(5.5f));
    }

    private bool HoldsFor(float seconds)
    {
        var holds = true;
        for (; seconds > 0; seconds -= Clock.Step)
        {
            test.World.Frame();
            // The rope is pulled in every frame, even after it has torn, and one failure makes the
            // whole result false.
            holds &= rope.Pull();
        }
        return holds;
    }
}
