/*
 * Throws the player's ragdoll across a floor and checks that he is limp a second later, then
 * stands up near where he lay. Build lays the floor and adds the player; the test swaps in the
 * ragdoll presenter and hands its animator, transform and model to a Sleeper. The Sleeper is no
 * part of the scene, so a Nurse that is passes every frame and late frame on to it. Between runs
 * the test reads the Sleeper's state.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The player's body alone: dressed, thrown down, and on its feet again.</summary>
[Yard("Player body")]
public sealed class PlayerBodyYard : Yard
{
    private PlayerManager player = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("Pool", new PoolManager());
        scene.AddBeans("Bodies", new SkinnedMeshCombiner(), new UniversalDialer(), new WardrobeCatalogue());
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
    }

    [Fact]
    public void Somebody_who_falls_gets_up_where_he_lies()
    {
        Run(0.5f);
        var body = player.ChangePlayerPresenter<RagdollPlayerPresenter>();
        var getsUp = new Sleeper(body, player.GetGroundedLayerMask());
        Scene.Add("Sleeper", o => o.Add(new Nurse { Patient = getsUp }));
        foreach (var limb in body.GetModelHelper()!.Rigidbodies) limb.Velocity = new(0, 2, 3);
        Run(1);
        Assert.Equal(RagdollState.Ragdoll, getsUp.CurrentState);
        // Taken while he is still limp, because standing up moves the hips.
        var fellTo = getsUp.GetBoneTransform(HumanBone.Hips).Position;
        RunUntil(() => getsUp.HasStoodUp, within: 8);
        var head = body.GetAnimator().PositionOf(HumanBone.Head);
        Assert.InRange(head.Y, 1.4f, 1.8f);
        // Both heights are set to zero, so the standing head and the fallen hips are compared
        // along the ground only.
        Assert.InRange(Vector3.Distance(head with { Y = 0 }, fellTo with { Y = 0 }), 0, 1.5f);
    }

    private sealed class Sleeper(IPlayerPresenter body, LayerMask ground)
        : BaseRagdollController(body.GetAnimator(), body.GetTransform(), body.GetModelHelper()!, ground)
    {
        public bool HasStoodUp { get; private set; }

        protected override bool AdditionalStandUpCondition() => true;
        protected override void OnFailWakeupAttempt() { }
        protected override void EndStandUp() => HasStoodUp = true;
    }

    private sealed class Nurse : Behaviour
    {
        internal required BaseRagdollController Patient;

        protected override void OnFrame() => Patient.ProcessUpdate();
        protected override void OnLateFrame() => Patient.ProcessLateUpdate();
    }
}
