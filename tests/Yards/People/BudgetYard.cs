using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>Who acts, who waits and who goes when there are too many.</summary>
public sealed class BudgetYard : CrowdYard
{
    private bool nobodyLooks, hasVideo;
    private float mateHealth;
    /// <summary>
    /// What would happen if the player said yes. It is only kept, so the test decides when to
    /// answer.
    /// </summary>
    private Action? question;

    protected override void Build(Scene scene)
    {
        StandIn.Of<ICameraManager>(("IsInCameraFrustrum", _ => !nobodyLooks));
        StandIn.Of<IQualityManager>(("GetMaxActiveNpcCount", _ => 10));
        StandIn.Of<IQuestManager>(("ChangeTeammateHP", given => mateHealth = (float)given[0]!));
        StandIn.Of<IAdsManager>(("IsRewardReady", _ => hasVideo), ("RunRewardAds", Watch));
        StandIn.Of<IYesNoView>(("OpenWithStandardConfig", given => question = (Action?)given[1]));
        base.Build(scene);

        static object? Watch(object?[] given)
        {
            ((Action<AdsResult>)given[0]!)(AdsResult.Finished);
            return null;
        }
    }

    [Fact]
    public void The_nearest_act_and_the_others_wait_until_nobody_looks()
    {
        // They stand in a row from 2 to 40, so the order of the ids is also that of their distance
        // from the origin.
        int[] ids = [.. Enumerable.Range(1, 20).Select(i => Place("NPC/QuestActors/Ola", 0, i * 2))];
        Assert.Equal(20, ids.Count(id => Ward.Of(id).CurrentState == NPCState.Smart));
        Run(2.2f);
        Assert.Equal(ids[..10], ids.Where(id => Ward.Of(id).CurrentState == NPCState.Smart));
        Assert.Equal(ids[10..], ids.Where(id => Ward.Of(id).CurrentState == NPCState.Waiting));

        // There is room again. Among people of the same type, the first one acts first.
        foreach (var id in ids[..3]) People.ForcedRemoveObjectByID(id);
        Run(1.1f);
        // Three of the ten places became free, and three of those who waited must have taken them.
        Assert.Equal(10, ids[3..].Count(id => Ward.Of(id).CurrentState == NPCState.Smart));

        Run(1.5f);
        // Seven are still waiting, but they are in view and so must not vanish.
        Assert.Equal(17, People.GetNpcCount());
        nobodyLooks = true;
        Run(0.1f);
        Assert.Equal(8, People.GetNpcCount()); // Seven waited, and the farthest was marked before and after.
    }

    [Fact]
    public void A_mate_is_healed_defended_and_offered_another_chance()
    {
        var id = Place("NPC/BlackGangster1Teammate", 0, 5);
        var status = Ward.StatusOf(id);
        People.AddTargetForTeammate(12);
        // Naming the same attacker twice must leave him in the list once.
        People.AddTargetForTeammate(12);
        Assert.Equal([12], status.Attackers);
        status.CurrentHP = 100;
        People.RefreshTeammateHealth(0.5f);
        // Half of the full 300 is added to 100, which makes 250, and the same number is passed on
        // for show. The next half would make 400 and is cut to 300.
        Assert.Equal((250, 250f), (status.CurrentHP, mateHealth));
        People.RefreshTeammateHealth(0.5f);
        Assert.Equal(300, status.CurrentHP);
        Assert.Same(Ward.Of(id).Presenter.GetTransform(), People.GetTeammateTransform());

        hasVideo = true;
        Shoot(id, 1000);
        World.Frame();
        // With a video to offer, a deadly shot leaves him at 1 and raises the question. A yes
        // brings him to 150, half of his full health.
        Assert.Equal((1, false, true), (status.CurrentHP, status.IsDead, question is not null));
        question!();
        Assert.Equal(150, status.CurrentHP);

        hasVideo = false;
        Shoot(id, 1000);
        World.Frame();
        Assert.True(status.IsDead);
        Assert.Null(People.GetTeammateTransform());
    }

    [Fact]
    public void A_mate_makes_way_and_a_stray_shot_is_no_war_with_the_police()
    {
        var (mate, cop) = (Place("NPC/BlackGangster1Teammate", 0, 1), Place("NPC/Police1Normal", 0, 9));
        Ward.StatusOf(cop).AttackedByID(mate);
        Ward.StatusOf(mate).AttackedByID(cop);
        Run(2);
        // He was placed at a distance of 1 from the origin and must have moved off by himself.
        Assert.True(People.GetTeammateTransform()!.Position.Length() > 1.6f, $"He stands in the way at {People.GetTeammateTransform()!.Position}.");
        // Each was told that the other had attacked him, and still neither may take anybody as his
        // target.
        Assert.Null(People.GetBestTargetTransformForNPC(cop));
        Assert.Null(People.GetBestTargetTransformForNPC(mate));
    }
}
