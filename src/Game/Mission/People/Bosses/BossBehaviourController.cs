/*
 * Turns a boss's behaviour graph into orders for its body. ProcessUpdate runs the graph, whose
 * actions pass orders to the BaseBossController and whose decisions query that controller or the
 * player manager held by BossWorld. The actions and decisions keep nothing but their constructor
 * arguments; progress, cooldowns and timers live in the body controller. That controller needs
 * Init and SetPresenter before the graph runs, since the orders use its weapons, animator and
 * transform.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Runs the behaviour graph of one boss.</summary>
public sealed class BossBehaviourController : StateGraphRunner<BossBehaviourController>
{
    private readonly BaseBossController bossController;
    private bool isOver;

    public BossBehaviourController(BossWorld world, BaseBossController bossController, StateGraph<BossBehaviourController>? graph)
    {
        (World, this.bossController) = (world, bossController);
        Begin(graph);
    }

    /// <summary>The managers for actions and decisions.</summary>
    public BossWorld World { get; }

    protected override bool CanGoOn => !isOver;

    public BaseBossController GetBossController() => bossController;
    public void ProcessUpdate() => RunGraph();

    public void DeInit()
    {
        // Nothing sets this flag back, so CanGoOn stays false and another run needs a new
        // controller.
        isOver = true;
        Begin(null);
    }

    protected override void OnStateEntered() { }
}

/// <summary>The managers that the behaviour of bosses needs.</summary>
public sealed class BossWorld : ISubBean
{
    [Inject] internal IPlayerManager playerManager = null!;
    [Inject] internal ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>
    /// Looked up on each read, so an order goes to whoever is the current player at that moment.
    /// </summary>
    internal Transform Target => playerManager.GetCurrentPlayerPresenter().GetTransform();
}

/// <summary>Uses a weapon on the player, as soon as it can.</summary>
public sealed class AttackPlayerAction(int weaponIndex) : StateAction<BossBehaviourController>
{
    /// <summary>
    /// A refused order is not queued, so the graph must repeat it until the attack begins. Once it
    /// has begun, the shot follows the target's transform, but keeps the offset read here.
    /// </summary>
    public override void DoAction(BossBehaviourController controller) =>
        controller.GetBossController().StartUseWeapon(controller.World.Target, controller.World.currentActorProcessor.GetNPCTargetOffset(), weaponIndex);
}

public sealed class SpecialMoveAction(int specialMoveIndex) : StateAction<BossBehaviourController>
{
    /// <summary>
    /// The order is also lost during the last move's own cooldown. With three moves, index 5
    /// performs the one at index 2.
    /// </summary>
    public override void DoAction(BossBehaviourController controller) =>
        controller.GetBossController().PerformSpecialMove(controller.World.Target, specialMoveIndex);
}

public sealed class SetMovementPointToPlayerAction : StateAction<BossBehaviourController>
{
    /// <summary>
    /// This sets only the goal; walking also needs StartStopMovementAction(true). A walking boss
    /// measures from the last point it accepted, so small steps add up: 0.3 m is ignored, but 0.2 m
    /// more in the same direction makes 0.5 m and passes the 0.4 m threshold.
    /// </summary>
    public override void DoAction(BossBehaviourController controller) =>
        controller.GetBossController().SetMovementPoint(controller.World.playerManager.GetPlayerPosition());
}

/// <param name="start">Whether the boss may walk; otherwise it stands.</param>
public sealed class StartStopMovementAction(bool start) : StateAction<BossBehaviourController>
{
    public override void DoAction(BossBehaviourController controller) => controller.GetBossController().AllowMovement(start);
}

public sealed class ChangeSpeedAction(float speed) : StateAction<BossBehaviourController>
{
    public override void DoAction(BossBehaviourController controller) => controller.GetBossController().ChangeSpeed(speed);
}

/// <param name="healthProcent">The share of full health. Exactly this share counts both as lower and as greater.</param>
public sealed class HealthDecision(float healthProcent, bool isGreater = false) : StateDecision<BossBehaviourController>
{
    public override bool GetDecision(BossBehaviourController controller)
    {
        var status = controller.GetBossController().GetBossStatus();
        // A fraction of one, so half health is 0.5 and not 50.
        var ratio = status.CurrentHP / status.BossInfo.MaxHealth;
        return isGreater ? ratio >= healthProcent : ratio <= healthProcent;
    }
}

/// <param name="targetRange">In metres. Exactly this distance counts both as nearer and as farther.</param>
public sealed class RangeToPlayerDecision(float targetRange, bool isGreater = false) : StateDecision<BossBehaviourController>
{
    public override bool GetDecision(BossBehaviourController controller)
    {
        // Height counts too: a player 3 m away and 4 m up is at 5 m.
        var distance = Vector3.Distance(controller.World.playerManager.GetPlayerPosition(), controller.GetBossController().GetBossPosition());
        return isGreater ? distance >= targetRange : distance <= targetRange;
    }
}

public sealed class OutOfShotsDecision(int weaponIndex) : StateDecision<BossBehaviourController>
{
    /// <summary>
    /// An unavailable weapon that still has a round in it gives false.
    /// </summary>
    public override bool GetDecision(BossBehaviourController controller) => controller.GetBossController().IsOutOfShots(weaponIndex);
}

public sealed class SeesPlayerDecision : StateDecision<BossBehaviourController>
{
    public override bool GetDecision(BossBehaviourController controller) =>
        controller.GetBossController().Sees(controller.World.Target, controller.World.currentActorProcessor.GetNPCTargetOffset());
}

public sealed class IsHeldUpDecision : StateDecision<BossBehaviourController>
{
    /// <summary>
    /// For a walking boss this also becomes true about a second after it arrives, if it is still
    /// allowed to walk. Forbidding movement restarts that second.
    /// </summary>
    public override bool GetDecision(BossBehaviourController controller) => controller.GetBossController().IsHeldUp;
}

/// <summary>The boss has just ended a special move.</summary>
public sealed class HasMovedDecision : StateDecision<BossBehaviourController>
{
    /// <summary>
    /// True for half a second after the move, so the graph must ask within that time. Ordinary
    /// attacks do not set it off.
    /// </summary>
    public override bool GetDecision(BossBehaviourController controller) => controller.GetBossController().OnActionGCD;
}

/// <summary>The player has just been knocked down.</summary>
public sealed class PlayerIsDownDecision : StateDecision<BossBehaviourController>
{
    public override bool GetDecision(BossBehaviourController controller) => controller.World.playerManager.IsHelpless;
}
