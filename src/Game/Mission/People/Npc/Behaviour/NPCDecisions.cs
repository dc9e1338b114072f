namespace Ostrel.Zelkor.Mission;

/// <summary>The robot has room to become a car.</summary>
public sealed class CanTransformation : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.transformerManager.CanTransformationToVehicle(controller.ID);
}

/// <summary>The name is misleading: true for all weapons except guns whose shots hit at once.</summary>
public sealed class CurrentWeaponIsRange : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().CurrentWeaponIsRanged;
}

/// <summary>The character is a civilian who has lost so much health that he wants no more.</summary>
public sealed class HasHadEnoughDecision(float share) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.HasHadEnough(controller.ID, share);
}

/// <summary>Nobody has struck the character for this time, so it can draw a gun.</summary>
public sealed class HasHandsFreeDecision(float seconds) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().SinceLastBlow > seconds;
}

/// <summary>The character is angry at the player, but he has left it alone for a while.</summary>
public sealed class MayForgiveDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.MayForgivePlayer(controller.ID);
}

public sealed class HaveTargetDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.GetBestTargetTransformForNPC(controller.ID) is not null;
}

public sealed class HaveWeaponTypeDecision(WeaponType weaponType) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().IsHaveWeaponWithType(weaponType);
}

/// <summary>There are too many characters, and this one has to leave.</summary>
public sealed class IsExcessDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().IsExcess;
}

public sealed class IsNPCAliveDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.IsNPCAlive(controller.ID);
}

/// <summary>Enough others fight the target already, and it has done nothing to this character, who only watches.</summary>
public sealed class OnlyWatchesDecision(int helpers, float seconds) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.IsBystander(controller.ID)
        && !controller.World.MixIn(controller.ID, Whom.Of(controller, AttackTargetType.ClosestEnemy).Id, helpers, seconds);
}

/// <summary>Somebody fires a gun nearby, or something blows up.</summary>
public sealed class HearsShotsDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.HasHeardShots(controller.ID);
}

/// <summary>The character reloads.</summary>
public sealed class IsRechargeStateDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().IsRechargeState;
}

/// <summary>The character may shoot. Police officers may not shoot at a player with few stars.</summary>
/// <param name="harmlessStars">The greatest number of stars at which officers do not shoot at him.</param>
public sealed class MayShootDecision(int harmlessStars) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) =>
        controller.World.policeManager.CurrentCriminalStars() > harmlessStars || !controller.World.npcManager.IsPolicemanAfterPlayer(controller.ID);
}

public sealed class PlayerInVehicleDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.currentActorProcessor.IsCurrentActorHasVehicle();
}

public sealed class PoliceStarsGraterThanDecision(int policeStars) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.policeManager.CurrentCriminalStars() > policeStars;
}

/// <summary>A new random draw for each question. Use it in a state that lasts one frame.</summary>
public sealed class RandomDecision(RangedFloat minMaxRandom) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => minMaxRandom.InRange(World.Current.Random.Next());
}

/// <summary>Whether somebody is near, or far. Without a target the answer is near, so ask first whether there is one.</summary>
public sealed class RangeToTargetDecision(RangeToTargetDecision.TargetType targetType, float targetRange, bool isGreater = false, bool excludeYCoord = false)
    : StateDecision<NPCBehaviourController>
{
    public enum TargetType
    {
        Player = 0,
        BestTarget = 1,
        SelectedShootTarget = 2,
        PlayerOrTeammate = 3,
    }

    public override bool GetDecision(NPCBehaviourController controller)
    {
        var (here, there) = (controller.GetNPCController().GetNPCPosition(), targetType switch
        {
            TargetType.Player => controller.World.playerManager.GetPlayerPosition(),
            TargetType.BestTarget => Whom.Of(controller, AttackTargetType.ClosestEnemy).Position,
            TargetType.SelectedShootTarget => controller.GetNPCController().GetShootTarget()?.Position ?? Vector3.Zero,
            TargetType.PlayerOrTeammate => Whom.Of(controller, AttackTargetType.PlayerOrTeammate).Position,
            _ => Vector3.Zero,
        });
        var way = there == Vector3.Zero ? Vector3.Zero : there - here;
        if (excludeYCoord) way.Y = 0;
        return isGreater ? way.Length() > targetRange : way.Length() <= targetRange;
    }
}

/// <summary>The player is the target, and in a vehicle of this kind.</summary>
public sealed class TargetInConcreteVehicleTypeDecision(VehiclePrototype checkedType) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) =>
        controller.World.npcManager.GetBestTargetForNPC(controller.ID).Fraction == FractionType.Player
        && controller.World.currentActorProcessor.GetCurrentActor() is IPlayerActorWithVehicle actor && actor.GetVehiclePrototype() == checkedType;
}

/// <summary>The target has just been knocked down, and is left alone for a moment.</summary>
public sealed class SparesDecision(AttackTargetType targetType) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.IsSpared(Whom.Of(controller, targetType));
}

/// <summary>It is the character's turn to strike. Only a few strike at once, and no more police officers than the player has stars.</summary>
/// <param name="unseen">The most who may strike at once if the player does not see this character.</param>
/// <param name="growsWithStars">More police officers strike at once if the player has more stars.</param>
public sealed class TakeTurnDecision(AttackTargetType targetType, int most, float seconds, int unseen = int.MaxValue, bool growsWithStars = false)
    : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller)
    {
        var whom = Whom.Of(controller, targetType);
        if (controller.World.IsSpared(whom)) return false;
        var atOnce = most;
        if (controller.World.npcManager.IsPolicemanAfterPlayer(controller.ID))
        {
            var stars = controller.World.policeManager.CurrentCriminalStars();
            atOnce = growsWithStars ? Math.Max(most, stars) : Math.Clamp(stars, 1, most);
        }
        if (atOnce > unseen && controller.World.IsUnseen(whom, controller.GetNPCController().GetNPCPosition())) atOnce = unseen;
        return controller.World.TakeTurn(controller.ID, whom, atOnce, seconds);
    }
}

public sealed class TargetInVehicleDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) =>
        controller.World.npcManager.GetBestTargetForNPC(controller.ID).TargetState == NPCTargetState.InVehicle;
}

/// <summary>Nothing stands between the character and its target. The target is the one that it aims at, or the one that it would rather fight.</summary>
public sealed class TargetInVisionDecision(TargetInVisionDecision.TargetType targetType) : StateDecision<NPCBehaviourController>
{
    public enum TargetType
    {
        ShootTarget = 0,
        BestTarget = 1,
    }

    public override bool GetDecision(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        if (targetType == TargetType.ShootTarget) return npc.IsShootTargetInVision();
        return npc.IsTargetInVision(controller.World.npcManager.GetBestTargetTransformForNPC(controller.ID, out var offset), offset);
    }
}

/// <summary>Whether the character sees the one that it aims at. If so, it also shoots.</summary>
public sealed class VisionCheckAndShootDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller)
    {
        var npc = controller.GetNPCController();
        if (!npc.IsShootTargetInVision()) return false;
        npc.ShootInTarget();
        return true;
    }
}

/// <summary>The state has lasted for this time, counted from the first question.</summary>
public sealed class WaitTimeDecision(float waitTime = 2) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller)
    {
        if (controller.WaitTimeFloat < 0) controller.WaitTimeFloat = Time.Now;
        return Time.Now - controller.WaitTimeFloat > waitTime;
    }
}
