namespace Ostrel.Zelkor.Mission;

/// <summary>Looks for a ledge in front of a swimmer that is low enough to climb, with room to stand on it.</summary>
public sealed class WaterExitPointFinder
{
    private const float MaxHeightOverWaterExit = 1, ForwardOffset = 1, GroundCastRadius = 0.25f, CorrectionExitOffset = 0.2f;
    private const float CheckExitCastHeight = 1.5f, CorrectionOffsetStandCapsule = 0.3f;

    private LayerMask mask;
    private Transform humanTransform = null!;

    public void Init(Transform human, LayerMask layers) => (humanTransform, mask) = (human, layers);

    public bool CheckExitOverWater(float waterHeight, out Vector3 exitPoint)
    {
        var forward = Maths.Normalise(humanTransform.Forward with { Y = 0 });
        var water = exitPoint = humanTransform.Position with { Y = waterHeight };
        var above = water + Vector3.UnitY * MaxHeightOverWaterExit;
        if (Cast(water, Vector3.UnitY, out _) || Cast(above, forward, out _)) return false;
        if (!Cast(above + forward * ForwardOffset + Vector3.UnitY * GroundCastRadius, -Vector3.UnitY, out var ledge)) return false;
        exitPoint = ledge.Point + forward * CorrectionExitOffset;
        var room = Form.Capsule(exitPoint + Vector3.UnitY * CorrectionOffsetStandCapsule, exitPoint + Vector3.UnitY * CheckExitCastHeight, GroundCastRadius);
        return Physics.IsFree(room, mask);
    }

    private bool Cast(Vector3 from, Vector3 way, out Hit hit) => Physics.Sweep(Form.Sphere(from, GroundCastRadius), way, 1, out hit, mask);
}
