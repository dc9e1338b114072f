/*
 * Puts free flocks on resting places near the player and takes back those that have left the
 * active sectors. SpawnFlock runs at intervals through spawnFlockCheck, while every flock is
 * updated in each frame. A flock and its place are bound by Spawn and parted by Release, after
 * which both can be chosen again.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class FlockManager : HelperManager<FlockSpawn>, IFlockManager
{
    /// <summary>All flocks of the game. Free ones are used again.</summary>
    internal BaseFlock[] flocks = [];

    internal float spawnFlockTime = 1;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQualityManager qualityManager = null!;

    private SlowUpdateProc spawnFlockCheck = null!;

    public override void PostResolved()
    {
        base.PostResolved();
        spawnFlockCheck = new SlowUpdateProc(SpawnFlock, spawnFlockTime);
    }

    protected override void OnCheck() => Require(spawnFlockTime > 0);

    protected override void OnFrame()
    {
        spawnFlockCheck.ProceedOnFixedUpdate();
        var (position, velocity) = (playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity());
        foreach (var flock in flocks)
        {
            flock.UpdateProcess(position, velocity);
            // Checked after the update, so that the centre is the one of this frame. Free flocks
            // are left out, as they have no place to be judged by.
            if (flock.CurrentState != FlockState.ReadyForSpawn && !sectorManager.IsInActiveSector(flock.FlockWorldCenter())) flock.Release();
        }
    }

    /// <summary>Places one flock at most, so that they don't all appear at once.</summary>
    private void SpawnFlock()
    {
        if (!qualityManager.IsAnimalsSpawnEnabled()) return;
        for (var i = 0; i < ActiveObjects.Count; i++)
        {
            var place = ActiveObjects[i];
            // A place is passed over if it is taken, if the flock would pop up in view, or if no
            // flock of its kind is free. The search goes on, so a lack of fish doesn't hold up
            // birds.
            if (place.Occupied || !place.SpawnInFrustrum && cameraManager.IsInCameraFrustrum(place.SpawnWorldCenter)
                || FreeFlock(place.FlockPrototype) is not { } flock) continue;
            flock.Spawn(place);
            return;
        }
    }

    private BaseFlock? FreeFlock(FlockPrototype prototype)
    {
        foreach (var flock in flocks)
            if (flock.CurrentState == FlockState.ReadyForSpawn && flock.Prototype == prototype) return flock;
        return null;
    }
}
