/*
 * Fires weapons that hit at once along a ray, both single shots and lasting beams. Attack gathers
 * the hits of all muzzles in ResultsCache, lets the special properties add theirs, and then deals
 * the damage. For a continuous weapon UpdateAction redraws the beam between attacks, and EndBeam
 * stops its sound and tracers. A filled ResultsCache also means that a beam is burning, so whoever
 * clears it ends that state.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Guns and beams, which hit at once along a line. Bullets may bounce, jump on to the next target, or explode.</summary>
public partial class RangeWeaponTypeControl : WeaponTypeControl
{
    [Inject] private IExplosionManager explosionManager = null!;

    public override WeaponType GetWeaponType() => WeaponType.Range;

    public override void StopAttack()
    {
        base.StopAttack();
        EndBeam();
    }

    private protected override void Attack()
    {
        ResultsCache.Clear();
        // Taken once, so that the loop works on the same weapon and muzzles throughout.
        var (weapon, muzzles) = (RangeWeapon, Muzzles());
        // Declared outside the loop because the event below reports the values of the last muzzle.
        var (position, direction) = (Vector3.Zero, Vector3.Zero);
        for (var i = 0; i < muzzles.Count; i++)
        {
            var muzzle = muzzles[i];
            (position, direction) = (muzzle.Position, IsAimed ? GetCameraUseDirection(muzzle) : muzzle.Forward);
            // Each bullet overwrites the tracer's data, so the single effect emitted next shows
            // the last bullet of this muzzle.
            PerformMultyShot(muzzle, direction, weapon.BulletsCount, ShotUtils.MaxRayLength);
            VFXManager.EmitEffect(TracerParameter);
            ProcessShotSound(muzzle);
            MuzzleFireVFXParameter.Set(weapon.MuzzleFireType, muzzle);
            VFXManager.PlayEffect(MuzzleFireVFXParameter);
            muzzle.Object.FindUp<WeaponModelHelper>()?.Fire();
        }
        // After the loop, so that all direct bullets scatter by the same time since the previous
        // shot.
        LastShootTime = Time.Now;
        // Must come before the damage, which is dealt from the list that this call extends.
        PerformSpecialWeaponProperties();
        DamageTargets(true);
        if (SubShootVFXParameters is not null) VFXManager.EmitEffect(SubShootVFXParameters);
        EventController.RaiseEvent<PlayerShotEvent>(new(position + direction, 0));
        GameStatisticsManager.SendSimpleEvent(GameStatisticsType.ShootingFromGun, 1);
    }

    private protected override void UpdateAction()
    {
        if (!IsEquipped() || ResultsCache.Count == 0 || !RangeWeapon.Continuously) return;
        // Attacks come in physics steps and may be late by one, so the beam gets that much grace:
        // with a delay of 0.1 and a step of 0.02 seconds it ends after 0.12.
        if (TimeSinceLastShot() > ShotUtils.GetAttackDelay(RangeWeapon) + Clock.Step)
        {
            EndBeam();
            return;
        }
        // Between attacks the beam still follows the hand.
        var muzzles = Muzzles();
        for (var i = 0; i < muzzles.Count; i++)
        {
            // The muzzle's object id tells the beams of several muzzles apart. EndBeam sets the
            // same type and id to stop them.
            TracerParameter.Set(RangeWeapon.TracerType, muzzles[i].Object.Id);
            // The result is dropped on purpose of drawing only: it does not enter ResultsCache, so
            // these rays do no damage.
            PerformSingleShot(muzzles[i], IsAimed ? GetCameraUseDirection(muzzles[i]) : muzzles[i].Forward, RangeWeapon.MaxRange, true);
            VFXManager.EmitEffect(TracerParameter);
        }
    }

    private protected void PerformMultyShot(Transform muzzle, Vector3 direction, int bulletInShot, float maxRange)
    {
        TracerParameter.Set(TracerParameter.Type, muzzle.Object.Id);
        for (; bulletInShot > 0; bulletInShot--) ResultsCache.Add(PerformSingleShot(muzzle, direction, maxRange, true));
    }

    /// <summary>Sends one bullet and prepares its tracer.</summary>
    private protected ShotResult PerformSingleShot(Transform muzzle, Vector3 direction, float preshotDistance, bool useRaycastOffset)
    {
        var ray = ShotUtils.MakePreshotDirection(RangeWeapon, TimeSinceLastShot(), direction, preshotDistance);
        // The bullet starts outside the player's vehicle so as not to hit it, while the tracer
        // below is still drawn from the muzzle itself.
        var start = GetModificator().BoundsExitPoint(muzzle.Position, direction, preshotDistance);
        var shot = Send(start, ray, useRaycastOffset);
        var way = shot.HitPosition - muzzle.Position;
        var width = IsOverclocked() ? RangeWeapon.OverclockTracerWidth : RangeWeapon.TracerWidth;
        TracerParameter.Set(muzzle.Position, Maths.Normalise(way), way.Length(), muzzle, width);
        return shot;
    }

    /// <summary>A beam sounds for as long as it lasts, a gun once for each shot.</summary>
    private protected void ProcessShotSound(Transform muzzle)
    {
        // A beam plays one sound however many muzzles there are, because a noted id blocks the
        // next start. An id of −1 is not noted, so the next attack tries again.
        if (!RangeWeapon.Continuously) SoundManager.SetPitch(SoundManager.Play(RangeWeapon.ShootSound, muzzle.Position, 0), RangeWeapon.ShootPitch);
        else if (SoundsIds.Count == 0 && SoundManager.Play(RangeWeapon.ShootSound, muzzle, 0) is not -1 and var id) SoundsIds.Add(id);
    }

    private protected void StopSounds()
    {
        foreach (var id in SoundsIds) SoundManager.Stop(id);
        SoundsIds.Clear();
    }

    private void EndBeam()
    {
        // Stands before the checks, so that the sound ends even if the weapon is already gone.
        StopSounds();
        if (!IsEquipped() || !RangeWeapon.Continuously || ResultsCache.Count == 0) return;
        // Marks the beam as ended; a second call then stops at the check above, and UpdateAction
        // draws nothing until the next attack.
        ResultsCache.Clear();
        var muzzles = Muzzles();
        for (var i = 0; i < muzzles.Count; i++)
        {
            TracerParameter.Set(RangeWeapon.TracerType, muzzles[i].Object.Id);
            VFXManager.StopEffect(TracerParameter);
        }
    }
}
