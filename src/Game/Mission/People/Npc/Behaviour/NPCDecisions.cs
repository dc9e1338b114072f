namespace Ostrel.Zelkor.Mission;

/// <summary>There is room to become a car.</summary>
public sealed class CanTransformation : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.transformerManager.CanTransformationToVehicle(controller.ID);
}

/// <summary>Mind the name: true for everything except guns whose shots hit at once.</summary>
public sealed class CurrentWeaponIsRange : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().CurrentWeaponIsRanged;
}

/// <summary>It has been beaten, and is no fighter by trade.</summary>
public sealed class HasHadEnoughDecision(float share) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.HasHadEnough(controller.ID, share);
}

/// <summary>After so many blows in a row it does not take any more.</summary>
public sealed class HasHadItsFillDecision(int blows) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().HasHadItsFill(blows);
}

/// <summary>Its blow has come, whether or not it has struck anybody.</summary>
public sealed class HasSwungDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().HasSwung;
}

/// <summary>Its last blow has struck somebody.</summary>
public sealed class HasStruckDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().HasStruck;
}

/// <summary>It has not been struck for so many seconds, and has its hands free for a gun.</summary>
public sealed class HasHandsFreeDecision(float seconds) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().SinceLastBlow > seconds;
}

/// <summary>It is angry at the player, who lets it be.</summary>
public sealed class MayForgiveDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.MayForgivePlayer(controller.ID);
}

public sealed class HaveTargetDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.GetBestTargetTransformForNPC(controller.ID) is not null;
}

/// <summary>There is somebody to fight, and it knows where. An officer does not when none of the police sees the player.</summary>
public sealed class HaveTrackDecision : StateDecision<NPCBehaviourController>
{
    /// <summary>Metres. So near to an officer there is no hiding.</summary>
    private const float AtHand = 5;

    public override bool GetDecision(NPCBehaviourController controller)
    {
        var (npcs, police) = (controller.World.npcManager, controller.World.policeManager);
        return npcs.GetBestTargetTransformForNPC(controller.ID) is not null
            && (police.IsPlayerSeen() || !npcs.IsPolicemanAfterPlayer(controller.ID)
                || Vector3.Distance(controller.GetNPCController().GetNPCPosition(), controller.World.playerManager.GetPlayerPosition()) < AtHand);
    }
}

/// <summary>It is an officer who has lost the player, but not yet been where somebody saw him last.</summary>
public sealed class HaveTrailDecision : StateDecision<NPCBehaviourController>
{
    /// <summary>Metres between which it is worth the way.</summary>
    private const float There = 3, TooFar = 50;

    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.IsPolicemanAfterPlayer(controller.ID)
        && Vector3.Distance(controller.GetNPCController().GetNPCPosition(), controller.World.policeManager.PlaceLastSeen) is > There and < TooFar;
}

public sealed class HaveWeaponTypeDecision(WeaponType weaponType) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().IsHaveWeaponWithType(weaponType);
}

/// <summary>There are too many of them, and it is the one to go.</summary>
public sealed class IsExcessDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().IsExcess;
}

public sealed class IsNPCAliveDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.npcManager.IsNPCAlive(controller.ID);
}

/// <summary>Enough others defend whom the target attacked: it has nothing to do with it, and looks on.</summary>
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

/// <summary>It reloads.</summary>
public sealed class IsRechargeStateDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().IsRechargeState;
}

/// <summary>Everybody may, but the police draw on the player only when he has done worse than so many stars, or has shot one of them.</summary>
public sealed class MayShootDecision(int harmlessStars) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) =>
        controller.World.policeManager.CurrentCriminalStars() > harmlessStars || controller.World.npcManager.HavePoliceBeenShot || !controller.World.npcManager.IsPolicemanAfterPlayer(controller.ID);
}

public sealed class PlayerInVehicleDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.currentActorProcessor.IsCurrentActorHasVehicle();
}

/// <summary>It is an officer after the player, who has just shot one.</summary>
public sealed class PoliceUnderFireDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) =>
        controller.World.npcManager.HavePoliceBeenShot && controller.World.npcManager.IsPolicemanAfterPlayer(controller.ID);
}

public sealed class PoliceStarsGraterThanDecision(int policeStars) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.policeManager.CurrentCriminalStars() > policeStars;
}

/// <summary>Draws anew each time: ask it in a state that lasts one frame.</summary>
public sealed class RandomDecision(RangedFloat minMaxRandom) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => minMaxRandom.InRange(World.Current.Random.Next());
}

/// <summary>Whether somebody is near, or far. No target counts as near, so ask first whether there is one.</summary>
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

/// <summary>It has just been shot, and wants out of the line of fire. For so many seconds it does not take fright again.</summary>
public sealed class TakesFrightDecision(float rest) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.GetNPCController().TakesFright(rest);
}

/// <summary>The one it fights has just been knocked down.</summary>
public sealed class SparesDecision(AttackTargetType targetType) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.IsSpared(Whom.Of(controller, targetType));
}

/// <summary>The one it fights has stayed on one spot for so long.</summary>
public sealed class StandsStillDecision(AttackTargetType targetType, float seconds) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) => controller.World.IsStanding(Whom.Of(controller, targetType), seconds);
}

/// <summary>It is its turn to strike: of those around one target only so many do so at a time, and of officers no more than the player has stars.</summary>
/// <param name="unseen">From where the player does not see it, it only comes when fewer than so many do already.</param>
/// <param name="isAlone">No one else comes as long as its turn lasts.</param>
/// <param name="growsWithStars">Of officers after the player as many come as he has stars, if that is more, and only one while he reels.</param>
/// <param name="rooted">One more comes upon somebody who has stayed on one spot for so many seconds.</param>
public sealed class TakeTurnDecision(AttackTargetType targetType, int most, float seconds, int unseen = int.MaxValue, bool isAlone = false, bool growsWithStars = false, float rooted = float.PositiveInfinity)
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
            atOnce = !growsWithStars ? Math.Clamp(stars, 1, most) : controller.World.IsReeling ? 1 : Math.Max(most, stars);
        }
        if (controller.World.IsStanding(whom, rooted)) atOnce++;
        if (atOnce > unseen && controller.World.IsUnseen(whom, controller.GetNPCController().GetNPCPosition())) atOnce = unseen;
        return controller.World.TakeTurn(controller.ID, whom, atOnce, seconds, isAlone);
    }
}

public sealed class TargetInVehicleDecision : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller) =>
        controller.World.npcManager.GetBestTargetForNPC(controller.ID).TargetState == NPCTargetState.InVehicle;
}

/// <summary>Nothing stands between it and whom it aims at, or whom it would rather fight.</summary>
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

/// <summary>Whether it sees whom it aims at; then it also shoots.</summary>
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

/// <summary>The state has lasted this long, counted from the first question.</summary>
public sealed class WaitTimeDecision(float waitTime = 2) : StateDecision<NPCBehaviourController>
{
    public override bool GetDecision(NPCBehaviourController controller)
    {
        if (controller.WaitTimeFloat < 0) controller.WaitTimeFloat = Time.Now;
        return Time.Now - controller.WaitTimeFloat > waitTime;
    }
}
