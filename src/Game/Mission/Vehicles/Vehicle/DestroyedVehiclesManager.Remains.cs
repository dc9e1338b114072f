namespace Ostrel.Zelkor.Mission;

/// <summary>What a wreck leaves in the street when it is nobody's any more: a burnt shell that nobody sees vanish.</summary>
public sealed partial class DestroyedVehiclesManager
{
    /// <summary>Nearer than this, in metres, it lies there behind his back as well.</summary>
    private const float AtHand = 40;

    /// <summary>Metres from its middle within which somebody is caught in it or lies below.</summary>
    private const float Caught = 1.1f;

    /// <summary>Others wait for it: after so many seconds it fades away before his eyes, in so many more.</summary>
    private const float Longest = 12, Fading = 1.5f;

    private const int MostRemains = 10;

    /// <summary>Metres from its middle to what sticks out.</summary>
    private const float Reach = 3;

    /// <summary>The body that carries the shell. Without it nothing is left.</summary>
    internal Template? remainsPrefab;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly List<(Body Body, VehicleModelHelper Shell, float Since)> remains = [];
    private readonly List<ObjectView> fading = [];

    private void LeaveRemains(IDestroyedVehiclePresenter wreck)
    {
        if (remainsPrefab is null || (wreck as VehiclePresenter)?.GiveModel() is not { } shell) return;
        var (burnt, body) = (wreck.GetRigidBody(), poolManager.GetFromPool<Body>(remainsPrefab, wreck.GetPosition(), wreck.GetRotation()));
        shell.Object.SetParent(body.Object);
        (body.Mass, body.Velocity, body.AngularVelocity) = (burnt.Mass, burnt.Velocity, burnt.AngularVelocity);
        remains.Add((body, shell, Time.Now));
    }

    private void ClearAway()
    {
        for (var i = remains.Count - 1; i >= 0; i--)
        {
            var (body, shell, since) = remains[i];
            var place = body.Transform.Position;
            var away = Vector3.Distance(place, playerManager.GetPlayerPosition());
            var faded = (Time.Now - since - Longest) / Fading;
            if (faded > 0) Show(shell, 1 - faded);
            var isDue = faded >= 1 || away < Caught || away > AtHand && !IsSeen(body.Transform);
            if (!isDue && sectorManager.IsInActiveSector(place) && (i > 0 || remains.Count <= MostRemains)) continue;
            remains.RemoveAt(i);
            Show(shell, 1);
            shell.ResetDetachParts();
            poolManager.ReturnToPool(shell);
            poolManager.ReturnToPool(body);
        }
    }

    private void Show(VehicleModelHelper shell, float opacity)
    {
        shell.Object.FindAll(fading);
        foreach (var view in fading) view.Opacity = opacity;
        fading.Clear();
    }

    private bool IsSeen(Transform shell)
    {
        for (var end = -1; end <= 1; end++)
            if (cameraManager.IsInCameraFrustrum(shell.Position + shell.Forward * (end * Reach))) return true;
        return false;
    }
}
