namespace Ostrel.Zelkor.Mission;

/// <summary>Where a weapon points, and what its shots do to what they meet.</summary>
public abstract partial class WeaponTypeControl
{
    private const float PlayerShootHitBfRadius = 2;

    /// <summary>Metres. An attacker who is so near fills the view, and the crosshair lies beyond him.</summary>
    private const float ArmsLength = 1.7f;

    private protected const float Chest = 1.15f;

    /// <summary>The cosine of how far from the middle somebody stands before the player, and right before him.</summary>
    private const float Before = 0.35f, RightBefore = 0.8f;

    /// <summary>Metres within which a shot from the hip finds who or what stands beside the crosshair, and the cosine of how far beside.</summary>
    private const float AtHand = 2.7f, Beside = 0.5f;

    /// <summary>Metres up to the door of a car, degrees between two looks for one, and how many of them there are to each side.</summary>
    private const float Door = 0.7f, LookAngle = 15;

    private const int LooksAside = 4;

    /// <summary>Metres within which nobody may be who fights the player, or else he means him.</summary>
    private const float Battle = 25;

    /// <summary>A dart that does no more damage than this may find bystanders.</summary>
    private const float Harmless = 1;

    /// <summary>Metres by which a muzzle can be past somebody before the player. Somebody further back stands beside him.</summary>
    private const float PastHim = 0.7f;

    /// <summary>Posts, poles and the like are no thicker than this, and so near they stand at the player's side.</summary>
    private const float Thin = 0.6f, AtHisSide = 6;

    /// <summary>Parts of his own vehicle that can lie in the line of sight.</summary>
    private const int HullParts = 6;
    private const float PastHull = 0.1f;

    /// <summary>He lifts the gun over an edge that is no higher than this above his feet, and no further than that beyond the muzzle.</summary>
    private const float HighestEdge = 1.7f, ToEdge = 1.3f;

    /// <summary>Seconds between two single shots that still mean the same one.</summary>
    private const float BetweenShots = 0.7f;

    /// <summary>Half as thick as a rocket, and a little.</summary>
    private const float Girth = 0.15f;

    private protected readonly List<ShotResult> ResultsCache = [];
    private protected readonly List<int> Nearby = [];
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

    private readonly Hit[] passed = new Hit[8];

    /// <summary>What the last shot has passed.</summary>
    private protected readonly List<Collider> Posts = [];

    /// <summary>Where the last shot began, if that was over an edge and not at the muzzle.</summary>
    private protected Vector3? OverEdge { get; private set; }

    /// <summary>How far from the muzzle the thing is that the last use was meant for.</summary>
    private protected float AimedDistance { get; private set; }

    /// <summary>Where the line of the crosshair passes the muzzle. None if the shot is meant for somebody else than it shows.</summary>
    private Vector3? besideMuzzle;

    /// <summary>From the muzzle to what the crosshair shows, or to who has got hold of the player.</summary>
    private protected Vector3 GetCameraUseDirection(Transform muzzle)
    {
        var (from, direction) = cameraManager.GetShootRay();
        from = GetModificator().BoundsExitPoint(from, direction, ShotUtils.MaxRayLength);
        var target = from + direction * ShotUtils.MaxRayLength;
        AimedDistance = ShotUtils.MaxRayLength;
        var meets = Physics.Ray(from, direction, ShotUtils.MaxRayLength, out var hit, config.GetShootLayerMask());
        // Looking steeply down from a helicopter one sees its hull before the street, and means the street.
        for (var i = 0; i < HullParts && meets && PlayerManager.IsCarIDPlayer(IdOf(hit)); i++)
            meets = Physics.Ray(hit.Point + direction * PastHull, direction, ShotUtils.MaxRayLength, out hit, config.GetShootLayerMask());
        var aimed = meets ? IdOf(hit) : -1;
        // What stands between the camera and the muzzle is not meant.
        var isBeyond = meets && Vector3.Distance(from, hit.Point) >= Vector3.Distance(from, muzzle.Position);
        besideMuzzle = isBeyond || !meets ? from + direction * Vector3.Dot(muzzle.Position - from, direction) : null;
        if (isBeyond)
        {
            target = hit.Point;
            AimedDistance = Vector3.Distance(target, muzzle.Position);
            if (aimed != -1 && meleeTargetManager.IsOpponent(aimed)) return GetModificator().ClampDirection(muzzle, Maths.Normalise(target - muzzle.Position));
        }
        if (GetModificator() is DefaultWeaponModificator && (FindAttacker(direction) ?? (isBeyond && aimed != -1 || !FindsBystanders ? null : FindBystander(direction, aimed))) is { } chest)
        {
            // The muzzle may be past him already; shots begin behind it.
            var way = chest - muzzle.Position;
            (AimedDistance, besideMuzzle) = (way.Length(), null);
            return Maths.Normalise(AimedDistance < PastHim && Vector3.Dot(way, direction) < 0 ? -way : way);
        }
        return GetModificator().ClampDirection(muzzle, Maths.Normalise(target - muzzle.Position));
    }

    /// <summary>Sends one bullet. The muzzle is lower than the eye: a post beside the player that the crosshair is not on does not catch it.</summary>
    private protected ShotResult Send(Vector3 from, Vector3 ray, bool useRaycastOffset)
    {
        Posts.Clear();
        OverEdge = null;
        var (mask, reach) = (config.GetShootLayerMask(), MathF.Min(AtHisSide, AimedDistance - Thin));
        if (!IsAimed || reach <= 0 || GetModificator() is not DefaultWeaponModificator) return ShotUtils.MakePreshot(GetModificator(), from, ray, mask, useRaycastOffset);
        var way = Maths.Normalise(ray);
        if ((OverEdge = FindWayOverEdge(from, way)) is { } above)
            return ShotUtils.MakePreshot(GetModificator(), above, Maths.Normalise(from + way * AimedDistance - above) * ray.Length(), mask, useRaycastOffset: false);
        if (useRaycastOffset) (from, reach) = (from + way * ShotUtils.RayCastOffsetZ, reach - ShotUtils.RayCastOffsetZ);
        var count = Physics.SweepAll(Form.Sphere(from, Girth), way, reach, passed, mask);
        for (var i = 0; i < count && IsPost(passed[i]); i++) Posts.Add(passed[i].Collider);
        // A ray does not meet what it begins in.
        for (var i = 0; i < Posts.Count && Physics.Ray(from, way, reach, out var hit, mask) && Posts.Contains(hit.Collider); i++) from = hit.Point + way * 0.01f;
        return ShotUtils.MakePreshot(GetModificator(), from, ray, mask, useRaycastOffset: false);
    }

    /// <summary>At a low wall one sees over it while the muzzle is still below its edge. From here the shot flies to what he sees.</summary>
    private Vector3? FindWayOverEdge(Vector3 muzzle, Vector3 way)
    {
        if (modificator is not null || besideMuzzle is not { } above) return null;
        var (mask, start) = (config.GetShootLayerMask(), muzzle + way * ShotUtils.RayCastOffsetZ);
        if (!Physics.Sweep(Form.Sphere(start, Girth), way, ToEdge - ShotUtils.RayCastOffsetZ, out var edge, mask) || IdOf(edge) != -1 || Vector3.Distance(edge.Point, muzzle + way * AimedDistance) < Thin) return null;
        var (top, ahead) = (edge.Point with { Y = PlayerManager.GetPlayerPosition().Y + HighestEdge }, Maths.Normalise(way with { Y = 0 }));
        return Physics.Line(top - ahead * Girth, top + ahead * Thin, out _, mask) ? null : above;
    }

    private static int IdOf(in Hit hit) => hit.Root.Get<IWithID>()?.ID ?? -1;

    private static bool IsPost(in Hit hit)
    {
        var size = hit.Collider.Bounds.Size;
        return MathF.Max(size.X, size.Z) < Thin && hit.Collider.Get<Hittable>() is null && hit.Root.Get<IBaseNPCPresenter>() is null;
    }

    public virtual Vector3? GetAttacker() => isEquipped && IsAimed && muzzles.Count > 0 && GetModificator() is DefaultWeaponModificator
        && !meleeTargetManager.IsOpponent(cameraManager.GetCameraFocus(0).HittedId) ? FindAttacker(cameraManager.GetGameCameraForward()) : null;

    public bool IsBlocked()
    {
        if (!isEquipped || !IsAimed || muzzles.Count == 0 || GetModificator() is not DefaultWeaponModificator || GetWeaponType() is not (WeaponType.Range or WeaponType.Projectile)
            || !shootParametrs.TakesAim && !IsNeedShot() && TimeSinceLastShot() > BetweenShots) return false;
        var (muzzle, focus) = (muzzles[0], cameraManager.GetCameraFocus(0));
        var way = (focus.GotObject ? focus.RayHit.Point : cameraManager.GetGameCameraPosition() + cameraManager.GetGameCameraForward() * ShotUtils.MaxRayLength) - muzzle.Position;
        var (ahead, reach) = (Maths.Normalise(way), MathF.Min(AtHisSide, way.Length() - Thin));
        // Mostly the way is free, and one ray tells it.
        if (reach <= 0 || !Physics.Ray(muzzle.Position + ahead * ShotUtils.RayCastOffsetZ, ahead, reach - ShotUtils.RayCastOffsetZ, out _, config.GetShootLayerMask())) return false;
        var shot = Send(muzzle.Position, GetCameraUseDirection(muzzle) * ShotUtils.MaxRayLength, useRaycastOffset: true);
        return !shot.Missed && Vector3.Distance(muzzle.Position, shot.HitPosition) <= MathF.Min(AtHisSide, AimedDistance - Thin)
            && (shot.ShootedHittableID == -1 || shot.ShootedHittableID != focus.HittedId && !meleeTargetManager.IsOpponent(shot.ShootedHittableID));
    }

    /// <summary>The chest of the nearest one at arm's length before the player, or beside him and in the picture.</summary>
    private Vector3? FindAttacker(Vector3 direction)
    {
        var (player, ahead) = (PlayerManager.GetPlayerPosition(), Maths.Normalise(direction with { Y = 0 }));
        var (nearest, chest) = (ArmsLength, (Vector3?)null);
        meleeTargetManager.GetTargetsInRange(player, ArmsLength, Nearby);
        foreach (var id in Nearby)
        {
            if (!meleeTargetManager.IsOpponent(id)) continue;
            var place = meleeTargetManager.GetTargetPosition(id);
            var way = (place - player) with { Y = 0 };
            place.Y += Chest;
            if (way.Length() >= nearest || Vector3.Dot(Maths.Normalise(way), ahead) < Before && !cameraManager.IsInCameraFrustrum(place)) continue;
            (nearest, chest) = (way.Length(), place);
        }
        return chest;
    }

    /// <summary>
    /// The chest of whoever else stands right before the player: over the shoulder one looks past him, but the gun is at his throat.
    /// A bullet finds him, a rocket had better not. From the hip, and with nobody to fight, it also finds who or what stands beside.
    /// </summary>
    /// <param name="aimed">The one whom the crosshair is on, though the muzzle is past him.</param>
    private Vector3? FindBystander(Vector3 direction, int aimed)
    {
        var (player, ahead) = (PlayerManager.GetPlayerPosition(), Maths.Normalise(direction with { Y = 0 }));
        var isFromHip = !shootParametrs.TakesAim && !meleeTargetManager.HasOpponentNear(player, Battle, Nearby);
        var (nearest, chest) = (float.PositiveInfinity, (Vector3?)null);
        meleeTargetManager.GetTargetsInRange(player, isFromHip ? AtHand : ArmsLength, Nearby);
        foreach (var id in Nearby)
        {
            var place = meleeTargetManager.GetTargetPosition(id);
            var way = (place - player) with { Y = 0 };
            if (way.Length() >= nearest || Vector3.Dot(Maths.Normalise(way), ahead) <= (id == aimed ? Before : isFromHip ? Beside : RightBefore) || meleeTargetManager.IsFriend(id)) continue;
            (nearest, chest) = (way.Length(), place + Vector3.UnitY * Chest);
        }
        return chest ?? (isFromHip ? FindVehicle(player + Vector3.UnitY * Door, ahead) : null);
    }

    private bool FindsBystanders => GetWeaponType() == WeaponType.Range || GetWeaponType() == WeaponType.Projectile && RangeWeapon.Damage <= Harmless;

    /// <summary>The door or wing of a vehicle at his side, the one that the crosshair misses least.</summary>
    private Vector3? FindVehicle(Vector3 from, Vector3 ahead)
    {
        for (var i = 0; i <= 2 * LooksAside; i++)
        {
            var way = Vector3.Transform(ahead, Maths.Euler(0, (i + 1) / 2 * (i % 2 == 0 ? LookAngle : -LookAngle), 0));
            if (Physics.Ray(from, way, AtHand, out var hit, config.GetShootLayerMask()) && hit.Root.Get<IWithID>() is { } one && VehicleManagers.InfoOf(one.ID) is not null) return hit.Point + way * Girth;
        }
        return null;
    }

    /// <summary>Tells police and passers-by.</summary>
    private protected virtual void MakeCriminal()
    {
        var position = PlayerManager.GetPlayerPosition();
        for (var i = 0; i < muzzles.Count; i++) policeManager.PlayerCreateCriminal(Criminal.RangeHitEmpty, -1, position);
        battlefieldManager.RegisterSource(PlayerManager.GetPlayerID(), BfSourceType.PlayerShoot, position,
            Maths.AreClose(RangeWeapon.AlarmRange, 0) ? PlayerShootHitBfRadius : RangeWeapon.AlarmRange);
    }

    /// <summary>Hands every hit of the attack to whoever owns what was hit.</summary>
    private protected void DamageTargets(bool needSoundHit)
    {
        // A hit may end with another weapon in the hand.
        var weapon = RangeWeapon;
        for (var i = 0; i < ResultsCache.Count; i++)
        {
            var shot = ResultsCache[i];
            if (shot.Missed) continue;
            if (shot.ShootedHittableID == -1) ShowHit(weapon, shot);
            else if (HitTarget(weapon, shot, needSoundHit)) needSoundHit = false; // Eight pellets tell it once.
            if (shot.ShootedHittable?.GetBodyPartType() == BodyPartType.Head) GameStatisticsManager.SendSimpleEvent(GameStatisticsType.Headshot, 1);
        }
    }

    private void ShowHit(IRangeWeapon weapon, in ShotResult shot)
    {
        HitParameters.Set(shootParametrs.GetEnvironmentEffect(weapon.DmgType));
        HitParameters.Set(shot.HitPosition, -Maths.Normalise(shot.ShootDirection));
        VFXManager.PlayEffect(HitParameters);
    }

    /// <summary>True if it was somebody who still lived.</summary>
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
