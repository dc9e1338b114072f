/*
 * Works out the extra hits of an attack once its direct hits are in ResultsCache.
 * PerformSpecialWeaponProperties runs a ricochet and a chain for each direct hit; both send their
 * shots through GoOn, which collects them in further. These are then added to ResultsCache, so
 * that the caller damages them together with the direct hits, and explosive bullets go off at all
 * of them. The lists are shared between calls, so the methods must not be nested.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>What modified bullets do after the first hit.</summary>
public partial class RangeWeaponTypeControl
{
    private const float UnderTheSkin = 0.02f;

    /// <summary>
    /// Kept apart from ResultsCache, which is being enumerated while these shots are made and must
    /// not change then.
    /// </summary>
    private readonly List<ShotResult> further = [];
    private readonly Dictionary<int, Hittable> potentialTargets = [];
    private readonly List<int> targetsInChain = [], nearestValidTargets = [];
    /// <summary>
    /// Reused for each search, with room for 100 colliders.
    /// </summary>
    private readonly Collider[] potentialTargetsBuffer = new Collider[100];
    private int targetID = -1;

    /// <summary>Lets bullets bounce, or jump on to other targets. These hits belong to the same attack, and do not lead to further ones.</summary>
    private protected void PerformSpecialWeaponProperties()
    {
        further.Clear();
        foreach (var shot in ResultsCache)
        {
            PerformRikoshet(RangeWeapon.RicochetCount, shot);
            PerformChainShot(RangeWeapon.ChainShotCount, shot);
        }
        ResultsCache.AddRange(further);
        PerformExplosionBullets();
    }

    /// <summary>
    /// A count of 2 gives at most two more shots, each starting where the last one hit. A bullet
    /// going (1, −1, 0) that meets a floor with the normal (0, 1, 0) goes on along (1, 1, 0). The
    /// first miss ends the series.
    /// </summary>
    private protected void PerformRikoshet(int rikoshetsToDo, ShotResult previousShotResult)
    {
        for (; rikoshetsToDo > 0 && !previousShotResult.Missed; rikoshetsToDo--)
        {
            var reflection = Vector3.Reflect(previousShotResult.ShootDirection, previousShotResult.SurfaceNormal);
            previousShotResult = GoOn(previousShotResult.HitPosition, reflection, GetConfig().GetRicochetDistance());
        }
    }

    private protected void PerformChainShot(int shotsToDo, ShotResult previousShotResult)
    {
        for (; shotsToDo > 0 && !previousShotResult.Missed; shotsToDo--)
        {
            var (point, id) = (previousShotResult.HitPosition, previousShotResult.ShootedHittableID);
            // Whoever was hit is left out for the rest of this chain. A wall has the id −1 and is
            // not noted, but the chain may still jump on from it.
            if (id != -1 && !targetsInChain.Contains(id)) targetsInChain.Add(id);
            GetPotentialTargets(point, RangeWeapon.ChainShotRange, potentialTargets);
            PickValidTargets(potentialTargets, nearestValidTargets, targetsInChain);
            // Picks at random among all valid targets in range, not the closest one.
            targetID = nearestValidTargets.Count == 0 ? -1 : World.Current.Random.Pick(nearestValidTargets);
            if (targetID == -1) break;
            // The next shot begins inside the one who was hit, or it would hit him again.
            if (id != -1) point -= previousShotResult.SurfaceNormal * UnderTheSkin;
            // The shot may meet something else on the way. The next jump then starts there, and
            // the intended target stays available because only those really hit are noted.
            previousShotResult = GoOn(point, potentialTargets[targetID].RandomHitPosition() - point, ShotUtils.MaxRayLength);
        }
        // Each bullet has a chain of its own, so the next one may hit the same people again.
        targetsInChain.Clear();
    }

    /// <summary>A single draw decides for all bullets of the attack.</summary>
    private protected void PerformExplosionBullets()
    {
        if (!CheckExplosiveBullet()) return;
        // Read before the first blast, after which the weapon may be gone.
        var (player, type) = (PlayerManager.GetPlayerID(), RangeWeapon.ExplosiveBulletType);
        // A blast may take the weapon out of the hand, and that empties the list.
        for (var i = 0; i < ResultsCache.Count; i++)
            if (ResultsCache[i] is { Missed: false } shot) explosionManager.InitExplosion(player, type, shot.HitPosition);
    }

    /// <summary>
    /// With a chance of 25 a draw below 25 passes; with 0 none does.
    /// </summary>
    private protected bool CheckExplosiveBullet() => World.Current.Random.Range(0, 100) < RangeWeapon.ExplosiveBulletChance;

    /// <summary>
    /// Someone with several colliders in the sphere is entered once, with the first Hittable found.
    /// Colliders without a Hittable, or whose root has no id, are left out.
    /// </summary>
    private protected void GetPotentialTargets(Vector3 point, float radius, Dictionary<int, Hittable> targetsMap)
    {
        targetsMap.Clear();
        var count = Physics.Overlap(Form.Sphere(point, radius), potentialTargetsBuffer, GetConfig().GetShootLayerMask());
        foreach (var collider in potentialTargetsBuffer.AsSpan(0, count))
            if (collider.Get<Hittable>() is { } hittable && collider.Object.Root.Get<IWithID>() is { } entity) targetsMap.TryAdd(entity.ID, hittable);
    }

    private protected static void PickValidTargets(Dictionary<int, Hittable> posibleTargets, List<int> validTargets, List<int> exceptIDs)
    {
        validTargets.Clear();
        foreach (var id in posibleTargets.Keys)
            if (!exceptIDs.Contains(id)) validTargets.Add(id);
    }

    private ShotResult GoOn(Vector3 from, Vector3 direction, float distance)
    {
        // The attack has already set LastShootTime, so the scatter here is that of a moment right
        // after a shot.
        var ray = ShotUtils.MakePreshotDirection(RangeWeapon, TimeSinceLastShot(), direction, distance);
        var shot = ShotUtils.MakePreshot(GetModificator(), from, ray, GetConfig().GetShootLayerMask(), false);
        // Misses are collected too, so readers of the results must check Missed.
        further.Add(shot);
        return shot;
    }
}
