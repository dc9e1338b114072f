namespace Ostrel.Zelkor.Mission;

/// <summary>Takes the first weapon of a type. The character must have one.</summary>
public sealed class ChangeWeaponAction(WeaponType needWeapon) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().ChangeWeapon(needWeapon);
}

/// <summary>Goes to somebody. Without a target the character stays.</summary>
/// <param name="moveInput">0.4 walks, 1 runs, more sprints, unless the character aims.</param>
public sealed class ChaseAction(AttackTargetType targetType, float moveInput = 1) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        npc.ForwardInputWithoutAim = moveInput;
        var whom = Whom.Of(controller, targetType);
        npc.SetMovementPoint(whom.Id == -1 ? npc.GetNPCPosition() : whom.Position);
    }
}

/// <summary>Shows the character on the map, with its own mark or another one.</summary>
public sealed class DrawMapIcon(MapIconType? mapIcon = null) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) =>
        controller.GetNPCController().CurrentMapIcon = mapIcon ?? controller.World.npcManager.GetMapIconTypeForNPC(controller.ID);
}

/// <summary>Explodes where it stands.</summary>
public sealed class ExplodeAction(ExplosionType explosionType = ExplosionType.ZombieExplosion, float randomRange = 0.5f) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var random = World.Current.Random;
        var aside = new Vector3(random.Range(-randomRange, randomRange), 1, random.Range(-randomRange, randomRange));
        controller.World.explosionManager.InitExplosion(controller.ID, explosionType, controller.GetNPCController().GetNPCPosition() + aside);
    }
}

/// <summary>Dies, without anybody being to blame.</summary>
public sealed class DieAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.World.universalDialer.Dial<IHitReceiverManager>(controller.ID).Hit(new()
    {
        OwnerId = controller.ID, OtherId = -1, Damage = float.MaxValue, DamageType = DamageType.Fire,
        HitPos = controller.GetNPCController().GetNPCPosition(), HitDir = Vector3.UnitY,
    });
}

/// <summary>Leaps to one side, once. Use it in a state that lasts one frame.</summary>
public sealed class LeapAsideAction : StateAction<NPCBehaviourController>
{
    private static readonly Action nothing = static () => { };

    // The leap of a fighter, whatever side the character is on, because it holds a gun.
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().JumpAside(FractionType.Gangster, nothing);
}

/// <summary>Stops fighting. From now on the character only runs away.</summary>
public sealed class GiveUpAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.World.npcManager.SetNPCBehaviour(controller.ID, NPCBehaviourType.Running);
}

/// <summary>Ends the quarrel with the player.</summary>
public sealed class ForgiveAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.World.npcManager.ForgivePlayer(controller.ID);
}

/// <summary>Holds its arms over its head, as long as the state lasts.</summary>
public sealed class ShowFearAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().ShowFear(true);
}

/// <summary>As long as the state lasts, blows hurt the character but do not stop it.</summary>
public sealed class BraceAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().Brace();
}

/// <summary>Draws an arm far back, as long as the state lasts, for a heavy blow.</summary>
public sealed class DrawBackAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().DrawBack(true);
}

/// <summary>After a blow into the air the character reels, and stands there with its arms down. Use it in a state that waits.</summary>
public sealed class CatchBreathAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        // In the first frame of the state the time is not set yet.
        if (controller.WaitTimeFloat < 0) npc.Daze();
        npc.CatchBreath();
    }
}

/// <summary>Strikes by hand, again and again.</summary>
/// <param name="isHeavy">A heavy blow, for which it has drawn back its arm before.</param>
public sealed class MeleeFight(bool isHeavy = false) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().MeleeFight(isHeavy);
}

/// <summary>A direction to run, as seen by the character at the beginning.</summary>
public enum Direction
{
    Back = 0,
    Forward = 1,
    Right = 2,
    Left = 3,
}

/// <summary>Runs a long way in a direction, and then again from there.</summary>
public sealed class RunAwayAction(Direction direction, float moveInput = 1) : StateAction<NPCBehaviourController>
{
    private const float RunPointDistance = 100, MinDistanceForNewWaypoint = 5;

    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        npc.ForwardInputWithoutAim = moveInput;
        if (controller.CacheVector != Vector3.Zero)
        {
            if (npc.LastWaypointReached || Vector3.Distance(npc.GetNPCPosition(), controller.CacheVector) < MinDistanceForNewWaypoint)
                controller.CacheVector = Vector3.Zero;
            return;
        }
        var way = Vector3.Transform(direction switch
        {
            Direction.Forward => Vector3.UnitZ,
            Direction.Right => Vector3.UnitX,
            Direction.Left => -Vector3.UnitX,
            _ => -Vector3.UnitZ,
        }, npc.GetNPCRotation());
        controller.CacheVector = npc.GetNPCPosition() + RunPointDistance * way;
        npc.SetMovementPoint(controller.CacheVector);
    }
}

/// <summary>
/// Runs away from the player. If he looks in the character's direction, it runs to the side, so that it does not get between him and his target.
/// </summary>
public sealed class FleeAction : StateAction<NPCBehaviourController>
{
    private const float Far = 70, MinDistanceForNewWaypoint = 5;

    /// <summary>When the character runs to the side.</summary>
    private const float
        InRange = 35, // metres from the player, at most
        LineOfFire = 40; // degrees to each side of where he looks

    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        npc.ForwardInputWithoutAim = 1;
        if (npc.IsAsideJumpProgress)
        {
            // The character must not turn during a leap, or it would land where it began. So it chooses a new direction afterwards.
            controller.CacheVector = Vector3.Zero;
            return;
        }
        var here = npc.GetNPCPosition();
        if (controller.CacheVector != Vector3.Zero && !npc.LastWaypointReached && Vector3.Distance(here, controller.CacheVector) > MinDistanceForNewWaypoint)
            return;
        var from = (here - controller.World.playerManager.GetPlayerPosition()) with { Y = 0 };
        var (away, sight) = (Maths.Normalise(from), Maths.Normalise(controller.World.cameraManager.GetGameCameraForward() with { Y = 0 }));
        if (from.Length() < InRange && Maths.Angle(away, sight) < LineOfFire)
        {
            var right = Vector3.Cross(Vector3.UnitY, sight);
            away = Maths.Normalise(right * (Vector3.Dot(right, away) < 0 ? -1 : 1) + away * 0.3f);
        }
        controller.CacheVector = here + Far * (away == Vector3.Zero ? Vector3.UnitZ : away);
        npc.SetMovementPoint(controller.CacheVector);
    }
}

/// <summary>Goes away from somebody, also when he moves.</summary>
public sealed class KeepAwayAction(AttackTargetType targetType, float moveInput = 1) : StateAction<NPCBehaviourController>
{
    private const float Steps = 8;

    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        npc.ForwardInputWithoutAim = moveInput;
        if (controller.CacheVector != Vector3.Zero && !npc.LastWaypointReached) return;
        var here = npc.GetNPCPosition();
        controller.CacheVector = here + Steps * Maths.Normalise((here - Whom.Of(controller, targetType).Position) with { Y = 0 });
        npc.SetMovementPoint(controller.CacheVector);
    }
}

/// <summary>Goes straight to its own place around somebody. It does not look for a path, so it must be near already.</summary>
/// <param name="radius">Metres that it keeps from him. It keeps a little more where others stand.</param>
public sealed class KeepPlaceAction(AttackTargetType targetType, float radius, float moveInput = 1) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        npc.ForwardInputWithoutAim = moveInput;
        var whom = Whom.Of(controller, targetType);
        npc.StepTo(whom.Id == -1 ? npc.GetNPCPosition() : controller.World.PlaceAround(whom, controller.ID, npc.GetNPCPosition(), radius));
    }
}

/// <summary>Shouts at its target.</summary>
public sealed class CallOutAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.World.npcManager.CallOut(controller.ID);
}

/// <summary>Steps right up to somebody.</summary>
public sealed class StepUpAction(AttackTargetType targetType, float moveInput = 1) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        npc.ForwardInputWithoutAim = moveInput;
        var whom = Whom.Of(controller, targetType);
        npc.StepTo(whom.Id == -1 ? npc.GetNPCPosition() : whom.Position);
    }
}

/// <summary>Stands still, but steps back from somebody who comes too near.</summary>
/// <param name="room">Metres that it wants free.</param>
public sealed class GiveGroundAction(AttackTargetType targetType, float room) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var (npc, whom) = (controller.GetNPCController(), Whom.Of(controller, targetType));
        var (here, away) = (npc.GetNPCPosition(), (npc.GetNPCPosition() - whom.Position) with { Y = 0 });
        npc.ForwardInputWithoutAim = 1;
        if (whom.Id == -1 || away.Length() >= room) npc.SetMovementPoint(Vector3.Zero);
        else npc.StepTo(here + Maths.Normalise(away));
    }
}

/// <summary>Chooses the target for blows.</summary>
public sealed class SetMeleeFightAction(AttackTargetType targetType) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var whom = Whom.Of(controller, targetType);
        controller.GetNPCController().SetMeleeTarget(whom.Id, whom.Position);
    }
}

/// <summary>Chooses the target for shots. Without one the character lowers its gun.</summary>
public sealed class SetShootTargetAction(AttackTargetType targetType) : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller)
    {
        var whom = Whom.Of(controller, targetType);
        controller.GetNPCController().SetShootTarget(whom.Place, whom.AimOffset);
    }
}

/// <summary>Shoots as fast as the weapon allows, and reloads it.</summary>
public sealed class ShootAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().ShootInTarget();
}

public sealed class StopMoveAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().SetMovementPoint(Vector3.Zero);
}

/// <summary>Turns into a car.</summary>
public sealed class TransformationAction : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.World.transformerManager.BeginTransformationToVehicle(controller.ID);
}
