namespace Ostrel.Zelkor.Mission;

/// <summary>Where a weapon points, and what its shots do to what they meet.</summary>
public abstract partial class WeaponTypeControl
{
    private const float PlayerShootHitBfRadius = 2;

    /// <summary>Metres within which a balloon dart that is fired from the hip finds a vehicle beside the player.</summary>
    private const float AtHand = 2.7f;

    /// <summary>Rays look for a vehicle beside the player.</summary>
    private const float
        Door = 0.7f, // metres from the ground to a ray: the height of a car's door
        LookAngle = 15; // degrees between two rays

    /// <summary>The number of these rays to each side.</summary>
    private const int LooksAside = 4;

    /// <summary>The most damage of a balloon dart, which lifts its target into the air. It may also be meant for vehicles.</summary>
    private const float Harmless = 1;

    /// <summary>Metres by which the muzzle can reach beyond a person who stands right before the player.</summary>
    private const float PastHim = 0.7f;

    /// <summary>The greatest width of posts, poles and the like, in metres.</summary>
    private const float Thin = 0.6f;

    /// <summary>Metres from the muzzle within which walls and vehicles are cover. They stop a shot even if the crosshair is past them.</summary>
    private const float Cover = 2.5f;

    /// <summary>Seconds that the crosshair needs to reach the person for whom the shot is meant. Until then no shot goes to him.</summary>
    private const float UntilShown = 0.1f;

    /// <summary>The most parts of the player's own vehicle that can lie in the line of sight.</summary>
    private const int HullParts = 6;

    /// <summary>Metres beyond such a part at which the search for a target goes on.</summary>
    private const float PastHull = 0.1f;

    /// <summary>Metres from the player's feet to the highest edge over which he can lift the gun.</summary>
    private const float HighestEdge = 1.7f;

    /// <summary>Seconds after a single shot in which the player is expected to shoot again.</summary>
    private const float BetweenShots = 0.7f;

    /// <summary>Metres from the middle of a rocket to its side, and a little more.</summary>
    private const float Girth = 0.15f;

    private protected readonly List<ShotResult> ResultsCache = [];
    private protected readonly ShotTracerVFXParameters TracerParameter = new();
    private protected readonly ParentedVFXParameters MuzzleFireVFXParameter = new();
    private protected readonly SimpleDirectedVFXParameters HitParameters = new();

    /// <summary>Spent cartridges and the like.</summary>
    private protected ParentedVFXParameters? SubShootVFXParameters;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IShootParametrs shootParametrs = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;
    [Inject] private protected IVehicleManager[] VehicleManagers = null!;
    [Inject] private protected IGameStatisticsManager GameStatisticsManager = null!;

    /// <summary>Where the last shot began, if that was on the line of the crosshair and not at the muzzle.</summary>
    private protected Vector3? BesideMuzzle { get; private set; }

    /// <summary>Metres from the muzzle to the target of the last shot.</summary>
    private float aimedDistance;

    /// <summary>The point where the line of the crosshair passes the muzzle. Null if the shot is meant for somebody beside the crosshair.</summary>
    private Vector3? lineOfSight;

    private CloseRange? closeRange;

    /// <summary>The person or vehicle at close range for which the next shot is meant, and the point to hit; −1 for none.</summary>
    private (int Id, Vector3 Place) meant = (-1, default);
    private float meantSince;

    public virtual (int Id, Vector3 Place) GetMeant() => meant.Id == cameraManager.GetCameraFocus(0).HittedId ? (-1, default) : meant;

    private void ChooseTarget()
    {
        var before = meant.Id;
        meant = isEquipped && IsAimed && muzzles.Count > 0 && GetModificator() is DefaultWeaponModificator ? FindMeant() : (-1, default);
        if (meant.Id != before) meantSince = Time.Now;
    }

    private (int, Vector3) FindMeant()
    {
        closeRange ??= new(meleeTargetManager, cameraManager);
        var (player, isBalloon) = (PlayerManager.GetPlayerPosition(), GetWeaponType() == WeaponType.Projectile && RangeWeapon.Damage <= Harmless);
        // A rocket at arm's length would hurt the player most.
        if (!isBalloon && GetWeaponType() is WeaponType.Projectile or WeaponType.Grenade) return (-1, default);
        var id = closeRange.Find(player);
        if (id != -1) return (id, closeRange.GetBody(id));
        var ahead = Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 });
        return isBalloon && !shootParametrs.TakesAim && cameraManager.GetCameraFocus(0).HittedId == -1 && closeRange.Passes(player + ahead * AtHand)
            ? FindDoor(player + Vector3.UnitY * Door, ahead) : (-1, default);
    }

    /// <summary>The direction from the muzzle to the target.</summary>
    private protected Vector3 GetCameraUseDirection(Transform muzzle)
    {
        var (eye, direction) = cameraManager.GetShootRay();
        // Things between the camera and the muzzle are no targets.
        var beside = eye + direction * MathF.Max(0, Vector3.Dot(muzzle.Position - eye, direction));
        var from = GetModificator().BoundsExitPoint(beside, direction, ShotUtils.MaxRayLength);
        var meets = Physics.Ray(from, direction, ShotUtils.MaxRayLength, out var hit, config.GetShootLayerMask());
        // A pilot who looks steeply down has the hull of his helicopter in the line of sight, but aims at the street behind it.
        for (var i = 0; i < HullParts && meets && PlayerManager.IsCarIDPlayer(IdOf(hit)); i++)
            meets = Physics.Ray(hit.Point + direction * PastHull, direction, ShotUtils.MaxRayLength, out hit, config.GetShootLayerMask());
        if (meant.Id != -1 && Time.Now - meantSince >= UntilShown && !(meets && meant.Id == IdOf(hit)))
        {
            // The muzzle may already be beyond this person. The shot must still go forwards: it begins behind the muzzle, and hits him.
            var way = meant.Place - muzzle.Position;
            (aimedDistance, lineOfSight) = (way.Length(), null);
            return Maths.Normalise(aimedDistance < PastHim && Vector3.Dot(way, direction) < 0 ? -way : way);
        }
        var target = meets ? hit.Point : from + direction * ShotUtils.MaxRayLength;
        (aimedDistance, lineOfSight) = (Vector3.Distance(target, muzzle.Position), from);
        return GetModificator().ClampDirection(muzzle, Maths.Normalise(target - muzzle.Position));
    }

    /// <summary>
    /// Sends one bullet. The muzzle is beside the camera and lower, so something may stand before the muzzle that the crosshair is past.
    /// It stops the shot only if it is cover.
    /// </summary>
    private protected ShotResult Send(Vector3 from, Vector3 ray, bool useRaycastOffset)
    {
        var (mask, way) = (config.GetShootLayerMask(), Maths.Normalise(ray));
        BesideMuzzle = IsAimed && lineOfSight is { } line && IsLookedPast(from, way) ? line : null;
        return BesideMuzzle is { } start
            ? ShotUtils.MakePreshot(GetModificator(), start, Maths.Normalise(from + way * aimedDistance - start) * ray.Length(), mask, useRaycastOffset: false)
            // Behind the muzzle of a tank's gun is the tank itself.
            : ShotUtils.MakePreshot(GetModificator(), from, ray, mask, useRaycastOffset && !PlayerManager.IsPlayerCarDrive());
    }

    /// <summary>Whether a shot passes what stands before the muzzle: a post, a bystander, or a wall over which the player lifts the gun.</summary>
    private bool IsLookedPast(Vector3 muzzle, Vector3 way)
    {
        // A gun at the window of the player's car is close to its hull.
        var (mask, offset) = (config.GetShootLayerMask(), modificator is null ? ShotUtils.RayCastOffsetZ : Thin);
        if (!Physics.Sweep(Form.Sphere(muzzle + way * offset, Girth), way, aimedDistance - offset, out var met, mask)) return false;
        // The stream of a thrower hits everybody whom it touches.
        if (met.Root.Get<IBaseNPCPresenter>() is not null) return GetWeaponType() != WeaponType.Thrower && !meleeTargetManager.IsOpponent(IdOf(met));
        var size = met.Collider.Bounds.Size;
        if (met.Distance + offset > Cover || MathF.Max(size.X, size.Z) < Thin) return true;
        var (top, ahead) = (met.Point with { Y = PlayerManager.GetPlayerPosition().Y + HighestEdge }, Maths.Normalise(way with { Y = 0 }));
        return IdOf(met) == -1 && !Physics.Line(top - ahead * Girth, top + ahead * Thin, out _, mask);
    }

    private static int IdOf(in Hit hit) => hit.Root.Get<IWithID>()?.ID ?? -1;

    public bool IsBlocked()
    {
        if (!isEquipped || !IsAimed || muzzles.Count == 0 || GetModificator() is not DefaultWeaponModificator
            || GetWeaponType() is not (WeaponType.Range or WeaponType.Projectile)
            || !shootParametrs.TakesAim && !IsNeedShot() && TimeSinceLastShot() > BetweenShots) return false;
        var (muzzle, focus) = (muzzles[0], cameraManager.GetCameraFocus(0));
        var way = (focus.GotObject ? focus.RayHit.Point : cameraManager.GetGameCameraPosition() + cameraManager.GetGameCameraForward() * ShotUtils.MaxRayLength)
            - muzzle.Position;
        var (ahead, reach) = (Maths.Normalise(way), MathF.Min(Cover, way.Length() - Thin));
        // Usually nothing is in the way, and one ray is enough to know that.
        if (reach <= 0 || !Physics.Ray(muzzle.Position + ahead * ShotUtils.RayCastOffsetZ, ahead,
            reach - ShotUtils.RayCastOffsetZ, out _, config.GetShootLayerMask())) return false;
        var shot = Send(muzzle.Position, GetCameraUseDirection(muzzle) * ShotUtils.MaxRayLength, useRaycastOffset: true);
        return !shot.Missed && Vector3.Distance(muzzle.Position, shot.HitPosition) <= MathF.Min(Cover, aimedDistance - Thin)
            && (shot.ShootedHittableID == -1 || shot.ShootedHittableID != focus.HittedId);
    }

    /// <summary>Finds the door or wing of a vehicle beside the player. If there are several, it is the one nearest to the crosshair.</summary>
    private (int, Vector3) FindDoor(Vector3 from, Vector3 ahead)
    {
        for (var i = 0; i <= 2 * LooksAside; i++)
        {
            var way = Vector3.Transform(ahead, Maths.Euler(0, (i + 1) / 2 * (i % 2 == 0 ? LookAngle : -LookAngle), 0));
            if (Physics.Ray(from, way, AtHand, out var hit, config.GetShootLayerMask()) && hit.Root.Get<IWithID>() is { } one
                && VehicleManagers.InfoOf(one.ID) is not null) return (one.ID, hit.Point + way * Girth);
        }
        return (-1, default);
    }

    /// <summary>Tells the police and passers-by that the player has shot.</summary>
    private protected virtual void MakeCriminal()
    {
        var position = PlayerManager.GetPlayerPosition();
        for (var i = 0; i < muzzles.Count; i++) policeManager.PlayerCreateCriminal(Criminal.RangeHitEmpty, -1, position);
        battlefieldManager.RegisterSource(PlayerManager.GetPlayerID(), BfSourceType.PlayerShoot, position,
            Maths.AreClose(RangeWeapon.AlarmRange, 0) ? PlayerShootHitBfRadius : RangeWeapon.AlarmRange);
    }

    /// <summary>Tells every person or thing that the attack has hit.</summary>
    private protected void DamageTargets(bool needSoundHit)
    {
        // A hit may end with another weapon in the hand.
        var (weapon, isHeadshot) = (RangeWeapon, false);
        for (var i = 0; i < ResultsCache.Count; i++)
        {
            var shot = ResultsCache[i];
            if (shot.Missed) continue;
            if (shot.ShootedHittableID == -1) ShowHit(weapon, shot);
            else if (HitTarget(weapon, shot, needSoundHit)) needSoundHit = false; // All pellets of a shot together make one sound.
            isHeadshot |= shot.ShootedHittable?.GetBodyPartType() == BodyPartType.Head;
        }
        // All pellets of a shot together are one, and a stream is none.
        if (isHeadshot && GetWeaponType() != WeaponType.Thrower) GameStatisticsManager.SendSimpleEvent(GameStatisticsType.Headshot, 1);
    }

    private void ShowHit(IRangeWeapon weapon, in ShotResult shot)
    {
        HitParameters.Set(shootParametrs.GetEnvironmentEffect(weapon.DmgType));
        HitParameters.Set(shot.HitPosition, -Maths.Normalise(shot.ShootDirection));
        VFXManager.PlayEffect(HitParameters);
    }

    /// <summary>True if the target was somebody alive.</summary>
    private bool HitTarget(IRangeWeapon weapon, in ShotResult shot, bool needSoundHit)
    {
        var isCritical = World.Current.Random.Range(0, 100) < weapon.CritChance;
        var receiver = universalDialer.Dial<IHitReceiverManager>(shot.ShootedHittableID);
        receiver.Hit(new()
        {
            OwnerId = shot.ShootedHittableID,
            OtherId = PlayerManager.GetPlayerID(),
            Damage = ShotUtils.CalculateDamage(weapon, shot.ShootedHittable, shot.RayLength, heat) * (isCritical ? weapon.CritRate : 1),
            EquilibriumDamage = weapon.EquilibriumDamage,
            DamageType = weapon.DmgType,
            HitPos = shot.HitPosition,
            HitDir = shot.ShootDirection,
        });
        if (!receiver.IsHitTargetLivelyAndNotDead(shot.ShootedHittableID, shot.HitPosition, shot.ShootDirection)) return false;
        DefaultUIController.ActivateHitMark(isCritical);
        if (needSoundHit) SoundManager.Play(isCritical ? "Hit/CriticalHitMark" : "Hit/HitMark", 0);
        return true;
    }

    private void TakeEffects(IRangeWeapon gun, IPlayerPresenter presenter)
    {
        TracerParameter.Set(gun.TracerType);
        TracerParameter.Continuously = gun.Continuously;
        MuzzleFireVFXParameter.Set(gun.MuzzleFireType);
        SubShootVFXParameters = null;
        if (presenter.GetSubShootVFXPoint() is not { } point || gun.SubShootVFXType == VisualEffectType.None) return;
        SubShootVFXParameters = new();
        SubShootVFXParameters.Set(gun.SubShootVFXType, point);
    }

    private void DropEffects()
    {
        ResultsCache.Clear();
        TracerParameter.Set(VisualEffectType.None);
        MuzzleFireVFXParameter.Set(VisualEffectType.None);
        SubShootVFXParameters = null;
    }
}
