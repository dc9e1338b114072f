namespace Ostrel.Zelkor.Mission;

/// <summary>Common steps of all who own a vehicle: the player's actors and the managers of the city.</summary>
public static partial class VehicleUtils
{
    private const float CameraRayLenght = 400;
    private const int MaxGetUniqueNPCAttempts = 10;

    /// <summary>The change of speed by a kick in m/s, whatever the mass.</summary>
    private const float MinVelocity = 10, MaxVelocity = 20;

    /// <summary>Seconds in which frost puts smoke and fire out.</summary>
    private const float FadeOutDamageTime = 3;

    /// <summary>When a heavy vehicle crushes a car.</summary>
    private const float
        Crushing = 8, // times as heavy as the car
        CrushingSpeed = 7, // m/s at which one blow is enough
        Nudge = 1; // m/s below which it only pushes

    /// <summary>In m/s. A slower vehicle stands: whoever meets it has run into it, and was not struck by its driver.</summary>
    public const float Rolling = 0.5f;

    /// <summary>The layer of colliders that wheels roll through.</summary>
    public static readonly Layer IgnoreWheelControllerLayer = new(12, "IgnoreWheelController");

    /// <summary>Gives the player the vehicle's guns, and shows the buttons for them.</summary>
    public static void SetupGuns(IInventoryManager inventory, IDatabaseManager database, IVehicleView view, IVehiclePresenter presenter, VehicleInfo info)
    {
        var main = info.MainGunAvailable ? GunOf(info.MainGunWeaponName) : null;
        var second = info.SecondGunAvailable ? GunOf(info.SecondGunWeaponName) : null;
        view.MainShootButtonToggle(main is not null);
        if (main is not null)
        {
            view.SetMainShootButtonIcon(main.VehicleShootButtonIcon);
            inventory.EquipVehicleWeapon(info.MainGunWeaponName, presenter.GetMainGunsFireTransforms(), ShotSlot.Shoot, info.MainGunAimed);
        }
        view.SecondShootButtonToggle(second is not null);
        if (second is not null)
        {
            view.SetSecondShootButtonIcon(second.VehicleShootButtonIcon);
            inventory.EquipVehicleWeapon(info.SecondGunWeaponName, presenter.GetSecondGunsFireTransforms(), ShotSlot.Fire, info.SecondGunAimed);
        }
        view.CrossHairToggle(main is not null || second is not null);

        WeaponInfo? GunOf(string name) => database.TryGetInfo<WeaponInfo>(name, out var gun) ? gun : null;
    }

    /// <summary>Turns all guns in the direction of the view.</summary>
    public static void SetAimGuns(ICameraManager camera, IVehiclePresenter presenter, float delta) => AimAt(FarPoint(camera), presenter, delta);

    /// <summary>Turns all guns to the thing that the player looks at.</summary>
    public static void SetAimGunsFocus(ICameraManager camera, IVehiclePresenter presenter, float delta)
    {
        var focus = camera.GetCameraFocus(-1);
        AimAt(focus.GotObject ? focus.RayHit.Point : FarPoint(camera), presenter, delta);
    }

    /// <summary>Shows dents, smoke or fire, according to the vehicle's health. While nothing changes, the call is cheap.</summary>
    /// <param name="parameters">The owner keeps one for each vehicle.</param>
    public static void ProcessDamageEffect(VehicleStatus status, ParentedVFXParameters parameters, IVFXManager vfxManager, Transform particlePoint)
    {
        var health = status.HealthShare;
        particlePoint.Object.FindUp<VehicleModelHelper>()?.SetWear(1 - Maths.Clamp01(health));
        if (status.Info.DamageEffectParametrs is not { } effects) return;
        if (status.FreezeAmount > 0) health += (1 - health) * MathF.Min(FadeOutDamageTime, Time.Now - status.LastFreezeChange) / FadeOutDamageTime;
        var effect = effects.GetEffectForHP(health);
        if (parameters.Type == effect) return;
        if (parameters.Type != VisualEffectType.None) vfxManager.StopEffect(parameters);
        parameters.Set(effect, particlePoint);
        if (effect != VisualEffectType.None) vfxManager.PlayEffect(parameters);
    }

    /// <summary>Ends smoke and fire, before the presenter goes back to its pool.</summary>
    public static void StopDamageEffect(ParentedVFXParameters parameters, IVFXManager vfxManager)
    {
        if (parameters.Type == VisualEffectType.None) return;
        vfxManager.StopEffect(parameters);
        parameters.Set(VisualEffectType.None);
    }

    /// <summary>The health that a knock takes from a vehicle: as much as it changes the vehicle's speed in m/s. Much heavier vehicles crush a car.</summary>
    public static float GetBlow(Contact collision, VehicleInfo info, float mass)
    {
        var change = collision.Impulse.Length() / mass;
        if (info.Prototype != VehiclePrototype.Car || collision.OtherBody is not { } other || other.Mass < mass * Crushing) return change;
        // The closing speed alone may be too low, because the bow of the heavy vehicle often lifts the car first.
        var speed = MathF.Max(collision.ClosingSpeed, other.Velocity.Length());
        return MathF.Max(change, info.DefaultHealth * MathF.Max(0, speed - Nudge) / CrushingSpeed);
    }

    /// <summary>Whether a vehicle moved when something touched it.</summary>
    public static bool HasRolled(Body? vehicle) => vehicle?.VelocityBefore.Length() > Rolling;

    /// <summary>A person who stands or walks calmly has no body, so that physics treat him as a wall. He must not throw anybody out.</summary>
    private static bool IsCalmPerson(Contact collision) => collision.OtherBody is null && collision.OtherRoot.Get<INPCPresenter>() is not null;

    /// <summary>Whether a knock throws out the people inside.</summary>
    public static bool NeedDropToRagdoll(Contact collision, VehicleInfo info, IVehiclePresenter presenter)
    {
        if (IsCalmPerson(collision)) return false;
        var impulse = collision.Impulse.Length();
        return info.DropRagdollImpulseThreshold > 0 && impulse > info.DropRagdollImpulseThreshold
            || info.DropRagdollWithTagImpulseThreshold > 0 && impulse > info.DropRagdollWithTagImpulseThreshold
                && collision.Points.Length > 0 && presenter.IsDropRagdollCollider(collision.Own);
    }

    /// <summary>Lets everybody fall out of the vehicle. Its seats and its record are empty then, and the manager of characters owns the people.</summary>
    public static void DropAllNPCToRagdollInVehicle(
        ref SitNPC?[]? sits, VehicleStatus status, IVehiclePresenter presenter, INPCManager npcManager, IPoolManager poolManager)
    {
        if (sits is null) return;
        for (var i = 0; i < sits.Length; i++)
        {
            if (sits[i] is not { TransportNpcPresenter: var figure } || status.NpcStatus?[i] is not { } person) continue;
            presenter.GetSeats()[i].ToggleDamageCollider(false);
            var model = figure.GetModel();
            figure.GetModelHelper().SaveBonesCache();
            model.SetParent(null);
            model.IsActive = true;
            figure.DeInit();
            poolManager.ReturnToPool(figure.GetRootGameObject());
            person.NPCDieTime = Time.Now;
            npcManager.TakeControllAboveNPC(model, person);
            npcManager.DropNPCToRagdoll(person.NPCID, OrderExecute.Now, Vector3.Zero);
            sits[i] = null;
        }
        sits = null;
        status.NpcStatus = null;
    }

    /// <summary>Whether the vehicle stands so that the player can get in.</summary>
    public static bool PossibleGetInInteract(IVehiclePresenter presenter, IPlayerPresenter player, VehicleStatus status)
    {
        if (status.AerostatController is not null || status.PlayerCantUse()) return false;
        var upright = Maths.Clamp(Vector3.Dot(presenter.GetRootGameObject().Transform.Up, player.GetTransform().Up), -1, 1);
        return status.Info.InteractDotRange.InRange(upright) && !IsSomebodyBeingThrownOut(status);
    }

    /// <summary>Adds the living policemen inside, and then their vehicle.</summary>
    public static void FillPolicemansPositionsFromVehicle(List<Policeman> positions, IVehiclePresenter presenter, VehicleStatus status)
    {
        if (status.NpcStatus is null || status.IsDead) return;
        var (place, turn) = (presenter.GetPosition(), presenter.GetRotation());
        var before = positions.Count;
        foreach (var occupant in status.NpcStatus)
            if (occupant is { IsDead: false, NPCInfo.Fraction: FractionType.Police })
                positions.Add(new(new(occupant.NPCID, place, Quaternion.Identity), PolicemanType.NpcInVehicle));
        if (positions.Count == before) return;
        positions.Add(new(new(status.VehicleID, place, turn), status.Info.Prototype switch
        {
            VehiclePrototype.Tank => PolicemanType.Tank,
            VehiclePrototype.Heli => PolicemanType.Helicopter,
            VehiclePrototype.Aircraft => PolicemanType.Aircraft,
            VehiclePrototype.Transformer => PolicemanType.Transformer,
            _ => PolicemanType.Car,
        }));
    }

    /// <summary>Random names for the people in a new car. Neighbours are different if possible.</summary>
    public static string[] RandomNpcNamesFromVehicleSpawn(CarForSpawn car, RangedInt count)
    {
        if (car.NPCName.Length == 0) return [];
        var names = new string[Math.Max(0, count.Random())];
        var last = -1;
        for (var i = 0; i < names.Length; i++)
        {
            var drawn = World.Current.Random.Range(0, car.NPCName.Length);
            for (var attempt = 0; drawn == last && car.NPCName.Length > 1 && attempt < MaxGetUniqueNPCAttempts; attempt++)
                drawn = World.Current.Random.Range(0, car.NPCName.Length);
            names[i] = car.NPCName[last = drawn];
        }
        return names;
    }

    public static void KickVehicle(Body body, float force, Vector3 kickPos, Vector3 kickDir) =>
        body.AddForceAt(kickDir * Maths.Clamp(force / body.Mass, MinVelocity, MaxVelocity), kickPos, ForceMode.VelocityChange);

    /// <summary>Removes the vehicle from a place, or moves it aside if a quest or the player needs it.</summary>
    public static void ClearAreaFromVehicle(
        Vector3 center, float radius, VehicleStatus status, IVehiclePresenter presenter, IVehicleManager owner,
        IQuestManager quests, IVehicleDeliveryManager deliveries, ITrafficManager traffic)
    {
        if (!quests.IsIDQuestVehicle(status.VehicleID) && !deliveries.IsDeliveredVehicle(status.VehicleID))
        {
            owner.ForcedRemoveObjectByID(status.VehicleID);
            return;
        }
        var size = status.Info.VehicleDimensions;
        // Boats stay in the water.
        presenter.SetPosition((status is ShipStatus ? null : traffic.FindFreeRoadPoint(center)?.Point)
            ?? center + OstrelUtils.RandomPointOnCircleEdge(MathF.Max(size.X, MathF.Max(size.Y, size.Z)) / 2 + radius));
    }

    private static Vector3 FarPoint(ICameraManager camera)
    {
        var (from, direction) = camera.GetShootRay();
        return from + direction * CameraRayLenght;
    }

    private static void AimAt(Vector3 point, IVehiclePresenter presenter, float delta)
    {
        presenter.MainGunsAimProcess(point, delta);
        presenter.SecondGunsAimProcess(point, delta);
    }

    private static bool IsSomebodyBeingThrownOut(VehicleStatus status)
    {
        const float Over = 2;
        if (status.NpcStatus is null) return false;
        foreach (var occupant in status.NpcStatus)
            if (occupant is { EjectProgress: not -1 and < Over }) return true;
        return false;
    }
}
