namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The common part of all managers that own vehicles. It answers for the ids, and for hits, blasts, kicks, balloons and effects. A derived class says
/// which presenter shows a vehicle and what else is kept for it. Calls for ids that the manager does not own do nothing.
/// </summary>
public abstract partial class VehicleOwner<T> : Behaviour, IVehicleManager, IAerostatMover, IAerostatAttacherManager, IKickableManager,
    IRopeDraggableManager, ITelekinesisReactable, IMovingObjectHolder, IPostResolved where T : HeldVehicle
{
    [Inject] protected WireboxContext context = null!;
    [Inject] protected IPoolManager poolManager = null!;
    [Inject] protected IDatabaseManager databaseManager = null!;
    [Inject] protected IRuntimeGeneratorID idGenerator = null!;
    [Inject] protected IPlayerManager playerManager = null!;
    [Inject] protected ISectorManager sectorManager = null!;
    [Inject] protected IDestroyedVehiclesManager destroyedVehiclesManager = null!;
    [Inject] protected IPoliceManager policeManager = null!;
    [Inject] protected IExpManager expManager = null!;
    [Inject] protected IVFXManager vfxManager = null!;
    [Inject] protected ISoundManager soundManager = null!;
    [Inject] protected IAerostatManager aerostatManager = null!;
    [Inject] protected IStatusEffectManager statusEffectManager = null!;
    [Inject] protected IFakeShadowManager fakeShadowManager = null!;
    [Inject] protected IQuestManager questManager = null!;
    [Inject] protected IVehicleDeliveryManager deliveryManager = null!;
    [Inject] protected ITrafficManager trafficManager = null!;

    private readonly List<T> held = new(20);
    private readonly List<Vector3> tempVehiclePositions = [];

    /// <summary>
    /// The vehicles, in the order in which they came. Do not change the list. Go through it backwards if a vehicle may be given away meanwhile.
    /// </summary>
    protected List<T> Held => held;

    /// <summary>Shows the people in the vehicles. Null for managers whose vehicles are empty.</summary>
    protected VehicleCrew? Crew { get; set; }

    public virtual void PostResolved() => StatusHelpers = new VehicleStatusHelpers(context);

    public bool IsContainsParentId(int id) => Find(id) is not null;

    public bool GetChildrensIds(int id, out List<int>? ids)
    {
        ids = null;
        foreach (var occupant in Find(id)?.Status.NpcStatus ?? [])
            if (occupant is not null) (ids ??= []).Add(occupant.NPCID);
        return ids is not null;
    }

    public bool IsContainsChildId(int id) => FindOccupant(id, out _) is not null;
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => RuntimeIDUtils.GetIDsInSphereNonAlloc(held, center, radius, withIDs);

    public bool GetDistance(int id, Vector3 position, out float distance)
    {
        var found = Find(id);
        distance = found is null ? float.MaxValue : Vector3.Distance(position, found.Presenter.GetPosition());
        return found is not null;
    }

    public bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot)
    {
        var found = Find(id);
        (pos, rot) = found is null ? (Vector3.Zero, Quaternion.Identity) : (found.Presenter.GetPosition(), found.Presenter.GetRotation());
        return found is not null;
    }

    public VehicleInfo? GetVehicleInfo(int id) => Find(id)?.Info;
    public VehicleStatus? GetVehicleStatus(int id) => Find(id)?.Status;

    public void GetVehiclesPositionByName(string vehicleName, out List<Vector3> positions, int broken = int.MinValue)
    {
        positions = tempVehiclePositions;
        positions.Clear();
        foreach (var vehicle in held)
            if (vehicle.Info.GetName() == vehicleName && vehicle.Status.HealthShare * 100 > broken && IsListedByName(vehicle))
                positions.Add(vehicle.Presenter.GetPosition());
    }

    public virtual bool IsPlayerCanGetInVehicle(int id) =>
        Find(id) is { } found && VehicleUtils.PossibleGetInInteract(found.Presenter, playerManager.GetCurrentPlayerPresenter(), found.Status);

    public virtual int GetNpcCount()
    {
        var count = 0;
        foreach (var vehicle in held) count += CountFigures(vehicle);
        return count;
    }

    public EntityType GetTargetType() => EntityType.Vehicle;
    public virtual Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => Find(idObject)?.Body?.VelocityAt(worldPos) ?? Vector3.Zero;

    public virtual void AddVehicleControl(VehicleStatus vehStatus)
    {
        var presenter = Show(vehStatus, TemplateFor(vehStatus));
        vehStatus.RestoreData(presenter);
        var vehicle = Hold(vehStatus, presenter);
        held.Add(vehicle);
        Crew?.Restore(vehicle);
        if (vehStatus.AerostatController is { } balloon && vehicle.Body is { } body)
        {
            // The balloon stays the same, but it now lifts the body that this manager shows.
            balloon.Attach(body, balloon.GetAttachPoint());
            aerostatManager.RegisterAerostat(vehStatus.VehicleID, this);
        }
        // A vehicle that is led along the road cannot hang on a balloon.
        else LetGoOfBalloon(vehStatus);
        RefreshDamageEffect(vehicle);
        OnAdded(vehicle);
        statusEffectManager.ShowAgain(vehicle.Id);
    }

    public virtual VehicleStatus? RemoveVehicleControl(int id)
    {
        if (Find(id) is not { } vehicle) return null;
        OnRemoving(vehicle);
        held.Remove(vehicle);
        vehicle.Status.SaveData(vehicle.Presenter);
        Crew?.Release(vehicle);
        StopSounds(vehicle.Status);
        VehicleUtils.StopDamageEffect(vehicle.DamageVFXParameters, vfxManager);
        poolManager.ReturnToPool(vehicle.Presenter.GetRootGameObject());
        return vehicle.Status;
    }

    public bool ForcedRemoveObjectByID(int id)
    {
        if (Find(id) is null) return false;
        Discard(id);
        return true;
    }

    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (Find(idObject) is { } found)
            VehicleUtils.ClearAreaFromVehicle(worldPos, radius, found.Status, found.Presenter, this, questManager, deliveryManager, trafficManager);
    }

    /// <summary>The template of the presenter that shows a vehicle here.</summary>
    protected abstract Template TemplateFor(VehicleStatus status);

    protected abstract T Hold(VehicleStatus status, IVehiclePresenter presenter);

    /// <summary>Starts other things for a new vehicle, such as engine, beacon and behaviour.</summary>
    protected virtual void OnAdded(T vehicle) { }

    /// <summary>Called before anything of a vehicle is saved or taken away.</summary>
    protected virtual void OnRemoving(T vehicle) { }

    protected virtual bool IsListedByName(T vehicle) => true;

    protected internal T? Find(int id)
    {
        foreach (var vehicle in held)
            if (vehicle.Id == id) return vehicle;
        return null;
    }

    /// <summary>The vehicle in which a person sits, and his seat.</summary>
    protected T? FindOccupant(int npcId, out int seat)
    {
        foreach (var vehicle in held)
            for (seat = 0; seat < vehicle.Status.NpcStatus?.Count; seat++)
                if (vehicle.Status.NpcStatus[seat]?.NPCID == npcId) return vehicle;
        seat = -1;
        return null;
    }

    /// <summary>Takes a presenter from its pool and sets it up as the record says. It is not placed yet.</summary>
    protected IVehiclePresenter Show(VehicleStatus status, Template template)
    {
        var presenter = poolManager.GetFromPool<IVehiclePresenter>(template, status.LastWorldPosition, status.LastWorldRotation);
        presenter.Setup(context, status.Info.Model, status.CurrentVehiclePalette, status.Info.Mass, status.VehicleID, status.FreezeAmount);
        return presenter;
    }

    /// <summary>A random palette of those that the vehicle may have. Without any, it keeps the colours of its model.</summary>
    protected VehiclePalette DrawPalette(VehicleInfo info, RandomSource random) =>
        info.VehicleColors.Count == 0 ? default : databaseManager.GetInfo<VehicleColorsInfo>(random.Pick(info.VehicleColors)).Palette;

    /// <summary>Removes a vehicle for good, with its sounds, its fire and its balloon.</summary>
    protected void Discard(int id)
    {
        if (Find(id) is not { } vehicle) return;
        statusEffectManager.RemoveAllTargetStatusEffects(id);
        LetGoOfBalloon(vehicle.Status);
        RemoveVehicleControl(id)?.ResetSoundController();
    }

    protected void LetGoOfBalloon(VehicleStatus status)
    {
        if (status.AerostatController is { } balloon) aerostatManager.RemoveBallon(balloon.Ballon);
        status.AerostatController = null;
    }

    protected void RefreshDamageEffect(T vehicle) =>
        VehicleUtils.ProcessDamageEffect(vehicle.Status, vehicle.DamageVFXParameters, vfxManager, vehicle.Presenter.GetDamageParticlePoint());

    protected void DrawShadow(T vehicle) => fakeShadowManager.DrawShadow(vehicle.Id, new(vehicle.Transform), vehicle.Presenter.GetFakeShadowSettings());

    /// <summary>The number of people who are seen inside.</summary>
    protected static int CountFigures(T vehicle)
    {
        var count = 0;
        foreach (var sitting in vehicle.NPCSits ?? [])
            if (sitting is not null) count++;
        return count;
    }

    /// <summary>Keeps beacon and siren as they were with the last owner.</summary>
    protected void GoOnWithSiren(T vehicle, bool isOnDuty)
    {
        if (vehicle.Status is not CarStatus status) return;
        if (!isOnDuty && status.EmergencyLightsOn) status.EndEmergency();
        if (isOnDuty && status is { BeaconLightEnable: true, LastSirenSoundName: not "None" }
            && (status.SpecificProcessSoundID < 1 || !soundManager.IsPlaying(status.SpecificProcessSoundID)))
            status.SpecificProcessSoundID = soundManager.Play(status.LastSirenSoundName, vehicle.Transform, 0);
        vehicle.Presenter.SetEnableBeaconLight(status.BeaconLightEnable || status.EmergencyLightsOn);
        status.SoundSiren();
    }

    protected void StopSounds(VehicleStatus status)
    {
        if (status.EngineSoundID != VehicleStatus.NoSound) soundManager.Stop(status.EngineSoundID);
        if (status.SpecificProcessSoundID != VehicleStatus.NoSound) soundManager.Stop(status.SpecificProcessSoundID);
        status.EngineSoundID = status.SpecificProcessSoundID = VehicleStatus.NoSound;
    }
}
