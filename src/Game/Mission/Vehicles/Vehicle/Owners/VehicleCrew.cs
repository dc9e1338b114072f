namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the people of a vehicle in its seats, and takes them away again. The vehicle's record keeps who they are.</summary>
/// <param name="figure">The pooled presenter of somebody who sits.</param>
public sealed class VehicleCrew(WireboxContext context, Template figure)
{
    private readonly IPoolManager poolManager = context.GetBean<IPoolManager>();
    private readonly IDatabaseManager databaseManager = context.GetBean<IDatabaseManager>();
    private readonly IRuntimeGeneratorID idGenerator = context.GetBean<IRuntimeGeneratorID>();

    /// <summary>
    /// Makes the pool of figures large enough from the beginning. By itself it would stop growing before there are enough for everybody who sits in a
    /// car.
    /// </summary>
    public void Prepare(int most) => poolManager.InitPoolingPrefab(figure, most);

    /// <summary>Makes new people for a record, the driver first. Null without names.</summary>
    public List<NPCStatus?>? Hire(IReadOnlyList<string> npcNames)
    {
        if (npcNames.Count == 0) return null;
        var hired = new List<NPCStatus?>(npcNames.Count);
        foreach (var name in npcNames) hired.Add(NPCStatus.Of(databaseManager.GetInfo<NPCInfo>(name), idGenerator.GetUniqueID()));
        return hired;
    }

    /// <summary>Shows everybody whom the vehicle's record names.</summary>
    public void Restore(HeldVehicle vehicle)
    {
        if (vehicle.Status.NpcStatus is not { } people) return;
        var seats = vehicle.Presenter.GetSeats();
        vehicle.NPCSits = new SitNPC?[Math.Min(people.Count, seats.Length)];
        for (var i = 0; i < vehicle.NPCSits.Length; i++)
            if (people[i] is { } person) vehicle.NPCSits[i] = Seat(vehicle, seats[i], person);
    }

    /// <summary>Takes away the figures of the people inside. The record keeps the people.</summary>
    public void Release(HeldVehicle vehicle)
    {
        for (var i = 0; i < vehicle.NPCSits?.Length; i++)
        {
            if (vehicle.NPCSits[i] is not { } sitting) continue;
            // When the player has taken the car, the record holds only him, but others may still sit inside.
            if (vehicle.Status.NpcStatus is { } people && i < people.Count && people[i] is { IsDead: false } person)
                person.KeepLook(sitting.TransportNpcPresenter.GetModel());
            Release(vehicle, sitting);
        }
        vehicle.NPCSits = null;
    }

    /// <summary>Empties a seat, also in the record, when somebody leaves it alive and keeps his model.</summary>
    public void Vacate(HeldVehicle vehicle, int seat)
    {
        if (vehicle.NPCSits?[seat] is not { } sitting) return;
        vehicle.Presenter.GetSeats()[seat].ToggleDamageCollider(false);
        PutAway(sitting);
        vehicle.NPCSits[seat] = null;
        if (vehicle.Status.NpcStatus is { } people) people[seat] = null;
    }

    /// <summary>Shows that somebody has died in his seat. He stays there.</summary>
    public static void Die(SitNPC sitting, NPCStatus person)
    {
        sitting.TransportNpcPresenter.ApplyDieTriggerOnAnimator();
        if (person.NPCInfo.GetSpecialModel(person.LastHit.DamageType) is { } model)
            sitting.TransportNpcPresenter.ChangePresenterModel(model, person.FreezeAmount);
    }

    /// <summary>The seat of the living person whom a shot into the vehicle goes through, or −1.</summary>
    public static int FindHit(HeldVehicle vehicle, in HitParams hit)
    {
        if (hit.DamageType == DamageType.Collision || vehicle.Info.InvulnerableNPC) return -1;
        if (vehicle.Status.NpcStatus is not { } people || vehicle.NPCSits is not { } sits || sits.Length < people.Count) return -1;
        var (nearest, found) = (float.MaxValue, -1);
        for (var i = 0; i < people.Count; i++)
        {
            if (people[i] is not { IsDead: false, EjectProgress: < 0 } || sits[i] is not { } sitting) continue;
            var distance = Vector3.Distance(sitting.TransportNpcPresenter.GetTransform().Position, hit.HitPos);
            if (distance < nearest) (nearest, found) = (distance, i);
        }
        if (found < 0) return -1;
        var seat = vehicle.Presenter.GetSeats()[found];
        return seat.GetDamageCheckSitPosition() is { } place && ShotUtils.CheckBodyAtPositionHitted(
            hit.HitPos, hit.HitDir, place, seat.GetDamageCheckCylinderRadius(), seat.GetDamageCheckCylinderHeight(), out _) ? found : -1;
    }

    private SitNPC Seat(HeldVehicle vehicle, VehicleSit seat, NPCStatus person)
    {
        seat.ToggleDamageCollider(true);
        var place = seat.GetSitPosition();
        var presenter = poolManager.GetFromPool<TransportNPCPresenter>(figure);
        presenter.GetRootGameObject().SetParent(vehicle.Presenter.GetRootGameObject(), keepWorldPose: false);
        var info = person.NPCInfo;
        var model = poolManager.GetFromPool(
            (person.IsDead ? info.GetSpecialModel(person.LastHit.DamageType) : info.ModelPrefab)
                ?? throw new InvalidOperationException($"{info.GetName()} has no model."),
            place.Position, place.Rotation);
        if (!person.IsDead) person.ShowLook(model);
        presenter.Setup(context, model, info.AnimatorAvatar, person.NPCID, person.FreezeAmount);
        var animator = presenter.GetAnimator();
        animator.Controller = vehicle.Info.GetInCarNPCAnimator(info.GetName());
        var drives = seat.GetSitPositionEnum() == SitPosition.Driver;
        animator.Set(VehicleUtils.NpcSitHash, drives ? 1f : 0f);
        if (drives) presenter.Hold(seat.HumanoidIKFollowTargets);
        if (vehicle.Info.HidePlayerModelInVehicle) model.IsActive = false;
        else if (person.IsDead) presenter.SetDeadStateInstant();
        // He is shown as if he had sat there all the time.
        animator.Advance(0);
        return new(seat.GetSitPositionEnum(), presenter);
    }

    private void Release(HeldVehicle vehicle, SitNPC sitting)
    {
        vehicle.Presenter.GetSeats()[(int)sitting.SitPosition].ToggleDamageCollider(false);
        var model = sitting.TransportNpcPresenter.GetModel();
        model.IsActive = true;
        PutAway(sitting);
        poolManager.ReturnToPool(model);
    }

    private void PutAway(SitNPC sitting)
    {
        var root = sitting.TransportNpcPresenter.GetRootGameObject();
        // The model is not returned with the figure, because somebody may still use it.
        sitting.TransportNpcPresenter.GetModel().SetParent(null);
        sitting.TransportNpcPresenter.DeInit();
        poolManager.ReturnToPool(root);
    }
}
