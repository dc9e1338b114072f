namespace Ostrel.Zelkor.Mission;

/// <summary>What a wreck leaves in the street when it is nobody's any more: a burnt shell that goes when nobody looks.</summary>
public sealed partial class DestroyedVehiclesManager
{
    /// <summary>Nearer than this, in metres, it lies there behind his back as well, until it has been in the way for so many seconds.</summary>
    private const float AtHand = 40, LiesFor = 30;

    /// <summary>Whoever is so near its middle is caught in it or lies below.</summary>
    private const float Caught = 1.1f;

    private const int MostRemains = 10;

    /// <summary>Metres from its middle to what sticks out.</summary>
    private const float Reach = 3;

    /// <summary>The body that carries the shell. Without it nothing is left.</summary>
    internal Template? remainsPrefab;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly List<(Body Body, VehicleModelHelper Shell, float Until)> remains = [];

    private void LeaveRemains(IDestroyedVehiclePresenter wreck)
    {
        if (remainsPrefab is null || (wreck as VehiclePresenter)?.GiveModel() is not { } shell) return;
        var (burnt, body) = (wreck.GetRigidBody(), poolManager.GetFromPool<Body>(remainsPrefab, wreck.GetPosition(), wreck.GetRotation()));
        shell.Object.SetParent(body.Object);
        (body.Mass, body.Velocity, body.AngularVelocity) = (burnt.Mass, burnt.Velocity, burnt.AngularVelocity);
        remains.Add((body, shell, Time.Now + LiesFor));
    }

    private void ClearAway()
    {
        for (var i = remains.Count - 1; i >= 0; i--)
        {
            var (body, shell, until) = remains[i];
            var place = body.Transform.Position;
            var away = Vector3.Distance(place, playerManager.GetPlayerPosition());
            var isDue = away < Caught || (Time.Now > until || away > AtHand) && !IsSeen(body.Transform);
            if (!isDue && sectorManager.IsInActiveSector(place) && (i > 0 || remains.Count <= MostRemains)) continue;
            remains.RemoveAt(i);
            shell.ResetDetachParts();
            poolManager.ReturnToPool(shell);
            poolManager.ReturnToPool(body);
        }
    }

    private bool IsSeen(Transform shell)
    {
        for (var end = -1; end <= 1; end++)
            if (cameraManager.IsInCameraFrustrum(shell.Position + shell.Forward * (end * Reach))) return true;
        return false;
    }
}
