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

/// <summary>Strikes by hand, again and again.</summary>
public sealed class MeleeFight : StateAction<NPCBehaviourController>
{
    public override void DoAction(NPCBehaviourController controller) => controller.GetNPCController().MeleeFight();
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
