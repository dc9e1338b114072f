/*
 * Probes with sphere sweeps up, ahead and down from the water's surface, then checks that a
 * standing body fits at the point found. Init must come before the first search.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Looks for a place before the swimmer that he can climb on to, with room to stand: a ledge, a deck, or the edge of a quay.</summary>
public sealed class WaterExitPointFinder
{
    private const float MaxHeightOverWaterExit = 1, QuayHeight = 3.1f, ForwardOffset = 1, GroundCastRadius = 0.25f, CorrectionExitOffset = 0.2f;
    private const float CheckExitCastHeight = 1.5f, CorrectionOffsetStandCapsule = 0.3f;

    private LayerMask mask;
    private Transform humanTransform = null!;

    public void Init(Transform human, LayerMask layers) => (humanTransform, mask) = (human, layers);

    /// <summary>
    /// The low search goes first, and a quay is tried only if it fails. exitPoint counts only when
    /// the result is true.
    /// </summary>
    public bool CheckExitOverWater(float waterHeight, out Vector3 exitPoint) =>
        Find(waterHeight, MaxHeightOverWaterExit, out exitPoint) || Find(waterHeight, QuayHeight, out exitPoint);

    private bool Find(float waterHeight, float highest, out Vector3 exitPoint)
    {
        var forward = Maths.Normalise(humanTransform.Forward with { Y = 0 });
        var water = exitPoint = humanTransform.Position with { Y = waterHeight };
        var above = water + Vector3.UnitY * highest;
        if (Cast(water, Vector3.UnitY, highest, out _) || Cast(above, forward, ForwardOffset, out _)) return false;
        // For a height of 1, the sphere's underside sinks from 1 m above the water to the surface,
        // so only ledges between the two are found.
        if (!Cast(above + forward * ForwardOffset + Vector3.UnitY * GroundCastRadius, -Vector3.UnitY, highest, out var ledge)) return false;
        exitPoint = ledge.Point + forward * CorrectionExitOffset;
        // The capsule's underside is 0.3 - 0.25 = 0.05 m above the ledge, so level ground does not
        // itself block the room.
        var room = Form.Capsule(exitPoint + Vector3.UnitY * CorrectionOffsetStandCapsule, exitPoint + Vector3.UnitY * CheckExitCastHeight, GroundCastRadius);
        return Physics.IsFree(room, mask);
    }

    private bool Cast(Vector3 from, Vector3 way, float far, out Hit hit) => Physics.Sweep(Form.Sphere(from, GroundCastRadius), way, far, out hit, mask);
}
