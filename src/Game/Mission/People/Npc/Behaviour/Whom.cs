namespace Ostrel.Zelkor.Mission;

/// <summary>The person whom an action or a decision is about.</summary>
public enum AttackTargetType
{
    None = 0,
    Player = 1,
    ClosestEnemy = 2,
    PlayerOrTeammate = 3,
}

/// <summary>Somebody to walk to, to aim at or to strike.</summary>
/// <param name="Id">−1 for nobody.</param>
internal readonly record struct Whom(int Id, Transform? Place, Vector3 Position, Vector3 AimOffset)
{
    public static readonly Whom Nobody = new(-1, null, Vector3.Zero, Vector3.Zero);

    public static Whom Of(NPCBehaviourController controller, AttackTargetType type)
    {
        var world = controller.World;
        return type switch
        {
            AttackTargetType.None => Nobody,
            AttackTargetType.Player => Player(world),
            AttackTargetType.ClosestEnemy => BestEnemy(controller),
            // The player's team-mate, if he is as near as the player.
            AttackTargetType.PlayerOrTeammate => world.npcManager.GetTeammateTransform() is { } mate
                && Vector3.DistanceSquared(Here(controller), world.playerManager.GetPlayerPosition()) >= Vector3.DistanceSquared(Here(controller),
                    mate.Position)
                    ? new(mate.Object.IdOf(), mate, mate.Position, Vector3.Zero) : Player(world),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
    }

    private static Vector3 Here(NPCBehaviourController controller) => controller.GetNPCController().GetNPCPosition();

    private static Whom Player(NpcWorld world) => new(world.playerManager.GetPlayerID(), world.playerManager.GetCurrentPlayerPresenter().GetTransform(),
        world.playerManager.GetPlayerPosition(), world.currentActorProcessor.GetNPCTargetOffset());

    private static Whom BestEnemy(NPCBehaviourController controller)
    {
        var target = controller.World.npcManager.GetBestTargetForNPC(controller.ID);
        if (target.Transform is null) return Nobody;
        // A player in a vehicle has the vehicle's place.
        return target.Fraction == FractionType.Player ? Player(controller.World) with { AimOffset = target.ShootOffset }
            : new(target.ID, target.Transform, target.Transform.Position, target.ShootOffset);
    }
}
