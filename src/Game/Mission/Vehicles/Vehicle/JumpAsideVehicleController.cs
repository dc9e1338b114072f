namespace Ostrel.Zelkor.Mission;

/// <summary>Makes people who are in the way of the player's car leap aside. Nobody leaps twice within a few seconds.</summary>
public sealed class JumpAsideVehicleController
{
    /// <summary>People leap aside if the car would reach them within this many seconds.</summary>
    private const float PredictionTime = 0.7f;

    private const float TimeClearJumpedPedestrians = 5, VelocityThreshold = 0.5f;

    private readonly Collider[] colliders = new Collider[100];
    private readonly List<int> jumpedIds = [], warned = [];
    private readonly SlowUpdateProc slowUpdateProc;

    private IUniversalDialer universalDialer = null!;
    private Body vehicleRigidbody = null!;
    private Transform vehiclePresenterTransform = null!;
    private LayerMask sourceLayer;
    private Vector3 halfVehicleDimensions;
    private int vehicleId;

    public JumpAsideVehicleController() => slowUpdateProc = new(ClearJumpedIds, TimeClearJumpedPedestrians);

    /// <summary>The layers by which people are found.</summary>
    public void SetLayerMask(LayerMask mask) => sourceLayer = mask;

    public void Setup(IUniversalDialer dialer, VehicleStatus status, Body body, Transform presenter)
    {
        ClearJumpedIds();
        (universalDialer, vehicleRigidbody, vehiclePresenterTransform) = (dialer, body, presenter);
        (vehicleId, halfVehicleDimensions) = (status.VehicleID, status.Info.VehicleDimensions / 2);
    }

    /// <summary>Call it every frame while somebody drives.</summary>
    public void ProcessUpdate()
    {
        warned.Clear();
        var velocity = vehicleRigidbody.Velocity;
        var centre = vehiclePresenterTransform.ToWorld(new(0, halfVehicleDimensions.Y, 0)) + velocity * PredictionTime;
        var filter = new QueryFilter(sourceLayer, triggers: true);
        var count = Physics.Overlap(Form.Box(centre, halfVehicleDimensions * 2, vehiclePresenterTransform.Rotation), colliders, filter);
        for (var i = 0; i < count; i++)
        {
            if (colliders[i].Get<ISourceWithID>() is not { } source || source.GetSourceOwnerType() != SourceOwnerType.NPC) continue;
            var id = source.GetID();
            if (id == vehicleId || jumpedIds.Contains(id)) continue;
            jumpedIds.Add(id);
            warned.Add(id);
        }
        if (velocity.Length() > VelocityThreshold)
            foreach (var id in warned) universalDialer.Dial<IEvadeCarCollision>(id).JumpAside(id);
        slowUpdateProc.ProceedOnFixedUpdate(Time.Delta);
    }

    public void ClearJumpedIds() => jumpedIds.Clear();
}
