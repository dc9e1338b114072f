/*
 * Checks how sources of violence gather into battlefields, part, run out and are reported to
 * people nearby. Shoot registers a source as a ball on the x axis, and stage.Run lets time pass so
 * that sources age and neighbours are told. Registering again with the same person and type moves
 * the earlier source. Neighbours plays the people around a fight and records what it is told.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class BattlefieldTests
{
    private readonly BattlefieldManager battles = new();
    private readonly Neighbours neighbours = new();
    private readonly MissionStage stage;

    public BattlefieldTests() => stage = new(battles, neighbours, new RuntimeGeneratorID());

    /// <summary>
    /// The radius is 1, so two single shots touch when they are at most 2 apart.
    /// </summary>
    private void Shoot(int who, float x, BfSourceType type = BfSourceType.NPCShoot) => battles.RegisterSource(who, type, new(x, 0, 0), 1);

    [Fact]
    public void Violence_that_touches_is_one_battlefield_and_whoever_moves_on_takes_his_part_along()
    {
        foreach (var (who, x) in ((int, float)[])[(0, 0), (1, 5), (2, -5)]) Shoot(who, x);
        Assert.Equal(3, battles.GetBattlefieldsCount());
        // Person 1 moves from 5 to 1.5 and now touches person 0, so three become two.
        Shoot(1, 1.5f);
        Assert.Equal(2, battles.GetBattlefieldsCount());
        // Another type is another source: the one at -5 stays and a third battlefield appears at
        // -10.
        Shoot(2, -10, BfSourceType.PlayerShootHit);
        Assert.Equal(3, battles.GetBattlefieldsCount());
        Shoot(3, -2);
        // Reaches from -4.5 to -2.5 and so bridges the source at -5 and the group on its right.
        // Only the one at -10 stays apart.
        Shoot(4, -3.5f);
        Assert.Equal(2, battles.GetBattlefieldsCount());
        stage.Run(2);
        Assert.Equal(0, battles.GetBattlefieldsCount());
    }

    [Fact]
    public void Whoever_leaves_a_battlefield_for_one_that_it_takes_in_stays_in_it()
    {
        Shoot(0, 0);
        Shoot(1, 10);
        battles.RegisterSource(2, BfSourceType.NPCShoot, new(5, 6.5f, 0), 1);
        // Spans 1 to 9 on the x axis and so joins the sources at 0 and 10. The ball around these
        // has its centre at x = 5 and a radius of 6.
        battles.RegisterSource(3, BfSourceType.NPCShoot, new(5, 0, 0), 4);
        // At 8.3 he is out of reach of that ball (6 + 1 = 7) but only 1.8 from person 2. The ball
        // around these two begins at 5.5, inside the large one, so all end as one.
        battles.RegisterSource(3, BfSourceType.NPCShoot, new(5, 8.3f, 0), 1);
        Assert.Equal(1, battles.GetBattlefieldsCount());
    }

    [Fact]
    public void Everyone_inside_is_told_in_turn_and_learns_who_fights()
    {
        Shoot(0, 0);
        Shoot(8, 1);
        for (var i = 0; i < 5; i++)
        {
            stage.Run(0.2f);
            // Shots are repeated because sources run out with time.
            Shoot(0, 0);
            Shoot(8, 1);
        }
        Assert.Equal([(7, false), (8, true)], neighbours.Told.Distinct());
        Assert.Equal([0, 8], neighbours.Members.Distinct().Order());
        // The split cuts off the parameter name that .NET appends to the message.
        Assert.Equal("Not found battlefield with id '99'.", Assert.Throws<ArgumentException>(() => battles.GetBattlefieldMembers(99, [])).Message.Split(" (")[0]);
    }

    /// <summary>
    /// In the first two cases one ball holds the other and is itself the answer. Otherwise the
    /// result spans both outer ends: -1 to 11 gives centre 5 and radius 6. The order of the two
    /// must not matter.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 3, 0, 3)]
    [InlineData(0, 5, 1, 1, 0, 5)]
    [InlineData(0, 1, 10, 1, 5, 6)]
    [InlineData(4, 2, 0, 1, 2.5f, 3.5f)]
    public void The_ball_around_two_is_the_smallest_that_holds_both(float x1, float r1, float x2, float r2, float x, float r)
    {
        Ball one = new(new(x1, 0, 0), r1), other = new(new(x2, 0, 0), r2);
        Assert.Equal(new Ball(new(x, 0, 0), r), one.Around(other));
        Assert.Equal(new Ball(new(x, 0, 0), r), other.Around(one));
    }

    /// <summary>Two people near the fight.</summary>
    private sealed class Neighbours : Behaviour, IBattlefieldReact
    {
        [Inject] private IBattlefieldManager battles = null!;

        public List<(int Id, bool Fights)> Told { get; } = [];
        public List<int> Members { get; } = [];

        public bool IsContainsParentId(int id) => id is 7 or 8;
        /// <summary>
        /// Sets the list to null and returns false: nobody here has children.
        /// </summary>
        public bool GetChildrensIds(int id, out List<int>? ids) => (ids = null) is not null;
        public bool IsContainsChildId(int id) => false;

        /// <summary>
        /// Whatever the sphere, 7 and 8 are in it. The list is the caller's, so it is emptied
        /// before it is filled.
        /// </summary>
        public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        {
            withIDs.Clear();
            withIDs.AddRange([7, 8]);
        }

        /// <summary>
        /// Asks for the members from inside the call, so the battlefield must already be readable
        /// while it tells people.
        /// </summary>
        public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
        {
            Told.Add((objID, idIsMemberBf));
            var members = new List<BattlefieldMemberInfo>();
            battles.GetBattlefieldMembers(bfID, members);
            Members.AddRange(members.Select(member => member.MemberID));
        }
    }
}
