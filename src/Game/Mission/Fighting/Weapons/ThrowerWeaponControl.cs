/*
 * Fires a stream as a run of quick attacks, each of which deals damage and then adds a status
 * effect. The base class calls Attack once its checks pass; the bullets' results go through
 * ResultsCache, which DamageTargets reads before AddEffectOnTargets does. A separate pass round
 * the player adds the same status by distance alone. One looping-style sound spans the attacks,
 * and UpdateAction stops it once they cease.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A short stream that hits everything along its line and leaves those it touches burning, frozen or dancing.</summary>
public sealed class ThrowerWeaponControl : RangeWeaponTypeControl
{
    private readonly Collider[] potentialTargetsBuffer = new Collider[100];

    [Inject] private IStatusEffectManager statusEffectManager = null!;

    public override WeaponType GetWeaponType() => WeaponType.Thrower;

    private protected override void Attack()
    {
        ResultsCache.Clear();
        var (weapon, muzzles) = (RangeWeapon, Muzzles());
        var (position, direction) = (Vector3.Zero, Vector3.Zero);
        ImposeEffectStatusByDistance();
        for (var i = 0; i < muzzles.Count; i++)
        {
            var muzzle = muzzles[i];
            (position, direction) = (muzzle.Position, GetCameraUseDirection(muzzle));
            PerformMultyShot(muzzle, direction, weapon.BulletsCount, weapon.MaxRange);
            VFXManager.EmitEffect(TracerParameter);
            // SoundsIds holds the stream's sound, so further muzzles and attacks start no second
            // one. A result of −1 isn't stored, and the next muzzle tries again.
            if (SoundsIds.Count == 0 && SoundManager.Play(weapon.ShootSound, muzzle, 0) is not -1 and var sound) SoundsIds.Add(sound);
            MuzzleFireVFXParameter.Set(weapon.MuzzleFireType, muzzle);
            VFXManager.PlayEffect(MuzzleFireVFXParameter);
        }
        LastShootTime = Time.Now;
        DamageTargets(false);
        // Takes the local weapon, because a hit in DamageTargets may unequip it and set
        // RangeWeapon to null.
        AddEffectOnTargets(weapon);
        if (SubShootVFXParameters is not null) VFXManager.EmitEffect(SubShootVFXParameters);
        EventController.RaiseEvent<PlayerShotEvent>(new(position + direction, 0));
    }

    /// <summary>Ends the sound of a stream that has stopped, also when the tank is empty and the trigger is still held.</summary>
    private protected override void UpdateAction()
    {
        // Two attack delays and a step bridge the normal gap between attacks: at a FireRate of 10
        // and a step of 0.02, the sound ends after 0.22 seconds.
        if (IsEquipped() && SoundsIds.Count > 0 && TimeSinceLastShot() > 2 * ShotUtils.GetAttackDelay(RangeWeapon) + Clock.Step) StopSounds();
    }

    private void ImposeEffectStatusByDistance()
    {
        var radius = RangeWeapon.OverlayEffectByDistance;
        if (radius <= 0) return;
        // One attack handles at most 100 colliders, the buffer's size.
        var count = Physics.Overlap(Form.Sphere(PlayerManager.GetPlayerPosition(), radius), potentialTargetsBuffer,
            new(GetConfig().GetThrowerLayerMask(), triggers: true));
        foreach (var collider in potentialTargetsBuffer.AsSpan(0, count))
            if (collider.Get<ISourceWithID>() is { } source)
                statusEffectManager.AddStatus(RangeWeapon.StatusEffectType, source.GetID(), PlayerManager.GetPlayerID(), source.GetMainObjectPosition());
        // Drops the references, so that the buffer doesn't keep colliders alive between attacks.
        Array.Clear(potentialTargetsBuffer, 0, count);
    }

    /// <summary>
    /// Misses and things without an id carry −1 and get no status.
    /// </summary>
    private void AddEffectOnTargets(IRangeWeapon weapon)
    {
        // A hit may take the weapon out of the hand, and that empties the list.
        for (var i = 0; i < ResultsCache.Count; i++)
            if (ResultsCache[i] is { ShootedHittableID: not -1 and var target } shot)
                statusEffectManager.AddStatus(weapon.StatusEffectType, target, PlayerManager.GetPlayerID(), shot.HitPosition);
    }
}
