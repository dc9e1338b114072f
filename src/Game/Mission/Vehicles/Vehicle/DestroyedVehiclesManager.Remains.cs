namespace Ostrel.Zelkor.Mission;

/// <summary>The burnt shells that stay in the street after an explosion. They disappear when nobody sees it.</summary>
public sealed partial class DestroyedVehiclesManager
{
    /// <summary>Metres from the player within which a shell stays even when he looks away.</summary>
    private const float AtHand = 40;

    /// <summary>Metres between player and shell at which the shell disappears at once, because he would be caught in it.</summary>
    private const float Caught = 1.1f;

    /// <summary>A shell that stays in view does not block the road for ever.</summary>
    private const float
        Longest = 12, // seconds until it begins to fade
        Fading = 1.5f; // seconds until it is gone

    private const int MostRemains = 10;

    /// <summary>Metres from the middle of a shell to its ends.</summary>
    private const float Reach = 3;

    /// <summary>The body that carries a shell. Without it, no shells stay.</summary>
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
