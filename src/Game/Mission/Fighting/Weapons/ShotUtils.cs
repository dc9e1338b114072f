namespace Ostrel.Zelkor.Mission;

/// <summary>What everything that shoots has in common: how a shot scatters, what it meets, and how much it hurts.</summary>
public static class ShotUtils
{
    public const float MaxRayLength = 400, BoundsExitOffset = 0.1f, HeadshotDamageMultipler = 2;

    /// <summary>Shots begin a metre behind the muzzle, so that nobody is too close to be hit.</summary>
    public const float RayCastOffsetZ = -1;

    public static float GetAttackDelay(IRangeWeapon weapon) => 1 / weapon.FireRate;
    public static float GetRechargeTime(IRangeWeapon weapon) => 1 / weapon.ReloadSpeed;
    public static float TimeSinceLastShot(float lastShotTime) => MathF.Max(Time.Now - lastShotTime, 0);

    /// <summary>How far a shot strays to the side, in metres for each metre of its flight. It strays most right after another shot.</summary>
    public static float GetScatterValue(IRangeWeapon weapon, float timeSinceLastShot)
    {
        var (start, recovery) = (weapon.StartScatter, weapon.ScatterRecoveryTime);
        if (Maths.AreClose(recovery, 0) || timeSinceLastShot > recovery) return start;
        var kick = weapon.Stability > 0 ? 1 / weapon.Stability : 0;
        return start + (kick + start) * MathF.Pow(0.1f, timeSinceLastShot / recovery);
    }

    public static Vector3 GetScatterVector(float scatter, Vector3 direction)
    {
        var random = World.Current.Random;
        var (aside, upwards) = (random.Range(-scatter, scatter), random.Range(-scatter, scatter));
        return Maths.Normalise(Vector3.Cross(direction, Vector3.UnitX)) * aside + Maths.Normalise(Vector3.Cross(direction, Vector3.UnitY)) * upwards;
    }

    /// <summary>The ray of one bullet, scatter included. Its length is the distance.</summary>
    public static Vector3 MakePreshotDirection(IRangeWeapon weapon, float timeSinceLastShot, Vector3 direction, float distance)
    {
        direction = Maths.Normalise(direction);
        return (direction + GetScatterVector(GetScatterValue(weapon, timeSinceLastShot), direction)) * distance;
    }

    /// <summary>Sends one bullet along the whole ray.</summary>
    public static ShotResult MakePreshot(IWeaponModificator? modificator, Vector3 from, Vector3 ray, LayerMask layerMask, bool useRaycastOffset)
    {
        var length = ray.Length();
        var start = modificator?.BoundsExitPoint(from, ray, length) ?? from;
        if (useRaycastOffset && modificator is DefaultWeaponModificator) start += Maths.Normalise(ray) * RayCastOffsetZ;
        if (!Physics.Ray(start, ray, length, out var hit, layerMask))
            return new() { ShootedHittableID = -1, HitPosition = from + ray, ShootDirection = ray, SurfaceNormal = ray, RayLength = length, Missed = true };
        return new()
        {
            ShootedHittable = hit.Collider.Get<Hittable>(),
            ShootedHittableID = hit.Root.Get<IWithID>()?.ID ?? -1,
            HitPosition = hit.Point,
            ShootDirection = ray,
            SurfaceNormal = hit.Normal,
            RayLength = hit.Distance,
        };
    }

    /// <summary>
    /// The point where a ray leaves a box, plus a little, or the ray's start if it misses the box. The box is given in the space of the
    /// frame.
    /// </summary>
    public static Vector3 BoundsExitPoint(Bounds box, Transform frame, Vector3 rayStart, Vector3 rayDirection, float rayDistance)
    {
        var direction = Maths.Normalise(frame.DirectionToLocal(rayDirection));
        var end = frame.ToLocal(rayStart) + direction * rayDistance;
        return Enters(box, end, -direction, out var distance) ? frame.ToWorld(end - direction * (distance - BoundsExitOffset)) : rayStart;
    }

    /// <summary>The damage of one bullet.</summary>
    /// <param name="heat">The weapon's heat, 0 to 1.</param>
    public static float CalculateDamage(IRangeWeapon weapon, Hittable? hittable, float shotRange, float heat)
    {
        var damage = weapon.Damage / weapon.BulletsCount * GetRangeDamageMultipler(shotRange, weapon.MaxRange, weapon.RangeModifier);
        if (hittable is not null) damage *= GetBodyPartDamageMultipler(hittable.GetBodyPartType());
        return heat >= weapon.OverclockBorder ? damage * (1 + weapon.OverclockDamage) : damage;
    }

    public static float GetRangeDamageMultipler(float currentRange, float weaponMaxRange, float rangeModifier) =>
        currentRange < weaponMaxRange ? 1 : MathF.Pow(rangeModifier, currentRange / weaponMaxRange);

    public static float GetBodyPartDamageMultipler(BodyPartType bodyPartType) => bodyPartType switch
    {
        BodyPartType.Body => 1,
        BodyPartType.Head => HeadshotDamageMultipler,
        _ => throw new ArgumentOutOfRangeException(nameof(bodyPartType)),
    };

    /// <summary>Whether a shot into a vehicle also goes through the person on this seat, who counts as an upright cylinder.</summary>
    public static bool CheckBodyAtPositionHitted(Vector3 hitPoint, Vector3 hitDirection, Transform seat, float radius, float height, out Vector3 hitPosition)
    {
        hitPosition = Vector3.Zero;
        var direction = Maths.Normalise(hitDirection);
        if (Vector3.Dot(direction, Maths.Normalise(hitPoint - seat.Position)) > 0) return false;
        var (from, way) = (seat.ToLocal(hitPoint), seat.DirectionToLocal(direction));
        var (a, b, c) = (way.X * way.X + way.Z * way.Z, 2 * (from.X * way.X + from.Z * way.Z), from.X * from.X + from.Z * from.Z - radius * radius);
        var discriminant = b * b - 4 * a * c;
        if (discriminant < 0 || a == 0) return false;
        var root = MathF.Sqrt(discriminant);
        var (entry, exit) = (from + way * ((-b - root) / (2 * a)), from + way * ((-b + root) / (2 * a)));
        if ((exit.Y < 0 || exit.Y > height) && (entry.Y < 0 || entry.Y > height)) return false;
        hitPosition = seat.ToWorld(entry);
        return true;
    }

    /// <summary>Keeps a shot in front of its muzzle; the angles are in radians.</summary>
    public static Vector3 GetClampDirection(Transform muzzle, Vector3 direction, float horizontalAngle, float verticalAngle)
    {
        var local = muzzle.DirectionToLocal(direction);
        var (aside, upwards) = (MathF.Cos(horizontalAngle), MathF.Sin(verticalAngle));
        return muzzle.DirectionToWorld(new(
            Maths.Clamp(local.X, -aside, aside),
            Maths.Clamp(local.Y, -upwards, upwards),
            Maths.Clamp(local.Z, MathF.Cos(MathF.Max(horizontalAngle, verticalAngle)), 1)));
    }

    private static bool Enters(Bounds box, Vector3 from, Vector3 direction, out float distance)
    {
        var last = float.PositiveInfinity;
        distance = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-7f)
            {
                if (from[axis] < box.Min[axis] || from[axis] > box.Max[axis]) return false;
                continue;
            }
            var (one, other) = ((box.Min[axis] - from[axis]) / direction[axis], (box.Max[axis] - from[axis]) / direction[axis]);
            distance = MathF.Max(distance, MathF.Min(one, other));
            last = MathF.Min(last, MathF.Max(one, other));
        }
        return distance <= last;
    }
}
