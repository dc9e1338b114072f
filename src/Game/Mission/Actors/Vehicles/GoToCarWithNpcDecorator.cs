/*
 * Shows the crew of a car as seated models and moves them out of it, either step by step through
 * animations or all at once. Of binds the car, Play builds one seated body per crew member, and
 * then EjectNpc is called in each physics step, or TeleportInside once, until the crew is handed
 * to the NPC manager. The crew in the car's record and npcInVehicle share the seat number as
 * index, so both are dropped together at the end. ReturnToOwner clears only the models and leaves
 * the record alone.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Who sits in the car that the player walks to. He is seen there, and thrown out when the player has opened the door; his
/// passenger leaves by the other one. The police hear of it once.
/// </summary>
public sealed class GoToCarWithNpcDecorator : ISubBean
{
    private const float EjectNPCProgressSpeed = 1;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private WireboxContext context = null!;

    private readonly FrozenStatusVehicleNpcHelper frozenStatusVehicleNpcHelper = new();
    private CarStatus carStatus = null!;
    private ICarPresenter carPresenter = null!;
    private Template npcPresenterPrefab = null!;
    /// <summary>
    /// Indexed by seat like the crew in the record; null where nobody sits or the model has been
    /// taken out.
    /// </summary>
    private SitNPC?[] npcInVehicle = [];
    /// <summary>
    /// Runs from 0 to 1 while the exit animations play, and goes back to 0 when the crew is handed
    /// over.
    /// </summary>
    private float ejectProgress;

    private Transform Car => carPresenter.GetRootGameObject().Transform;

    /// <summary>
    /// Call it before Play: the fields it sets start as null and are read without a check.
    /// </summary>
    public GoToCarWithNpcDecorator Of(CarStatus status, ICarPresenter presenter, Template seatedPrefab)
    {
        (carStatus, carPresenter, npcPresenterPrefab) = (status, presenter, seatedPrefab);
        return this;
    }

    /// <summary>Seats them, with the engine running.</summary>
    public void Play()
    {
        // A car without a crew gets neither models nor the engine sound.
        if (carStatus.NpcStatus is not { } crew) return;
        if (carStatus.Info is CarInfo info) carStatus.EngineSoundID = soundManager.Play(info.TrafficEngineSound, Car, 0);
        // Empty seats keep their place: a crew of [A, null] gives [seated A, null], so a seat
        // number means the same in both.
        npcInVehicle = new SitNPC?[crew.Count];
        for (var seat = 0; seat < crew.Count; seat++)
            if (crew[seat] is { } status) npcInVehicle[seat] = Seat((SitPosition)seat, status);
    }

    /// <summary>
    /// Null means the car has no crew; an empty list means it has one whose seats are all vacant.
    /// </summary>
    public List<int>? GetIds()
    {
        if (carStatus.NpcStatus is not { } crew) return null;
        var ids = new List<int>();
        foreach (var status in crew)
            if (status is not null) ids.Add(status.NPCID);
        return ids;
    }

    public bool Contains(int id)
    {
        foreach (var status in carStatus.NpcStatus ?? [])
            if (status?.NPCID == id) return true;
        return false;
    }

    /// <summary>One physics step of throwing them out. The record has no crew once it is done.</summary>
    public void EjectNpc(int openDoor, Animator playerAnimator)
    {
        // At a speed of 1 this branch lasts about one second, some 50 calls with steps of 0.02 s.
        // The call after that does the handover below.
        if (ejectProgress < 1)
        {
            EjectProcess(openDoor, playerAnimator);
            ejectProgress += Time.Delta * EjectNPCProgressSpeed;
            return;
        }
        ejectProgress = 0;
        playerAnimator.Set(VehicleUtils.PlayerEjectHash, false);
        var isReported = false;
        for (var seat = 0; seat < npcInVehicle.Length; seat++)
        {
            if (npcInVehicle[seat] is not { } sitting || carStatus.NpcStatus![seat] is not { } status) continue;
            var door = carPresenter.GetSeats()[seat];
            // Only the doors that EjectProcess opened for the others are shut here; the one the
            // player opened is left as it is.
            if (seat != openDoor && door.IsOpen())
            {
                door.Close(withAnimation: true);
                // Has to happen before TakeModel, which gives the presenter back to the pool.
                if (!status.IsDead) StandWhereHeStepped(sitting.TransportNpcPresenter);
            }
            var model = TakeModel(seat);
            status.AttackedByID(playerManager.GetPlayerID());
            npcManager.TakeControllAboveNPC(model, status);
            // Whoever was pulled out by the player falls, and so do the dead. A living passenger
            // from another door stays on his feet under the NPC manager.
            if (seat == openDoor || status.IsDead)
            {
                status.NPCDieTime = Time.Now;
                npcManager.DropNPCToRagdoll(status.NPCID, OrderExecute.Now, default);
            }
            // The first occupied seat is the one reported, whether he is alive or dead.
            if (!isReported) Report(status);
            isReported = true;
        }
        Forget();
    }

    /// <summary>Puts them out beside their doors at once, where they fall.</summary>
    public void TeleportInside()
    {
        if (carStatus.NpcStatus is null) return;
        var isReported = false;
        for (var seat = 0; seat < npcInVehicle.Length; seat++)
        {
            if (npcInVehicle[seat] is not { } sitting || carStatus.NpcStatus[seat] is not { } status) continue;
            // Placing comes before TakeModel, because the presenter is no longer ours afterwards.
            var place = carPresenter.GetSeats()[seat].GetOpenPosition();
            sitting.TransportNpcPresenter.GetTransform().Place(place.Position, place.Rotation);
            npcManager.TakeControllAboveNPC(TakeModel(seat), status);
            // Unlike in EjectNpc, a dead one is not reported here: the report goes to the first
            // living one, and a car full of dead causes none.
            if (status.IsDead) status.NPCDieTime = Time.Now;
            else if (!isReported)
            {
                isReported = true;
                Report(status);
            }
            npcManager.DropNPCToRagdoll(status.NPCID, OrderExecute.Now, default);
        }
        Forget();
    }

    /// <summary>An effect on somebody inside: only frost shows there.</summary>
    public void UpdateFreezeDecorator(StatusEffectStuff stuff)
    {
        // Other effects are ignored. The frost goes only to the seat whose NPCID equals the
        // effect's target.
        if (stuff is not FreezeStatusEffectStuff freeze) return;
        for (var seat = 0; seat < npcInVehicle.Length; seat++)
            if (npcInVehicle[seat] is { } sitting && carStatus.NpcStatus![seat] is { } status && status.NPCID == stuff.TargetID)
                frozenStatusVehicleNpcHelper.UpdateStatusEffect(freeze, sitting.TransportNpcPresenter, status);
    }

    /// <summary>Takes them out of sight; the record still has them.</summary>
    public void ReturnToOwner()
    {
        // Body and model go back to the pool separately, TakeModel returning the first and this
        // line the second. As the crew stays in the record, Play can seat them again.
        for (var seat = 0; seat < npcInVehicle.Length; seat++)
            if (npcInVehicle[seat] is not null) poolManager.ReturnToPool(TakeModel(seat));
        npcInVehicle = [];
    }

    /// <summary>
    /// Parented to the car so that he moves with it. The car needs a seat entry for each occupied
    /// crew index.
    /// </summary>
    private SitNPC Seat(SitPosition position, NPCStatus status)
    {
        var presenter = poolManager.GetFromPool<TransportNPCPresenter>(npcPresenterPrefab);
        presenter.GetRootGameObject().SetParent(Car.Object);
        var place = carPresenter.GetSeats()[(int)position].GetSitPosition();
        // The dead wear the model that belongs to the damage type of their last hit.
        var look = status.IsDead ? status.NPCInfo.GetSpecialModel(status.LastHit.DamageType) : status.NPCInfo.Model;
        presenter.Setup(context, poolManager.GetFromPool(look, place.Position, place.Rotation), status.NPCInfo.AnimatorAvatar, status.NPCID, status.FreezeAmount);
        var animator = presenter.GetAnimator();
        animator.Set(VehicleUtils.NpcSitHash, 0f);
        if (status.IsDead)
        {
            animator.Fire(VehicleUtils.NpcDeadInCarHash);
            animator.RootMotion = true;
        }
        return new(position, presenter);
    }

    /// <summary>
    /// Runs again in every step of the ejection, so triggers, doors and flags are set repeatedly
    /// until the progress is full.
    /// </summary>
    private void EjectProcess(int openDoor, Animator playerAnimator)
    {
        var isPulled = false;
        for (var seat = 0; seat < npcInVehicle.Length; seat++)
        {
            if (npcInVehicle[seat] is not { } sitting || carStatus.NpcStatus![seat] is not { } status) continue;
            var animator = sitting.TransportNpcPresenter.GetAnimator();
            // Stays false when nobody sits at the player's door. With openDoor 1 and only seat 0
            // taken, the passenger still leaves by his own door but the player plays no pulling
            // movement.
            isPulled |= seat == openDoor;
            if (seat != openDoor) carPresenter.GetSeats()[seat].Open(withAnimation: true);
            // Three cases: the dead get NpcDeadExitHash, a living one at the player's door gets
            // NpcDeadHash as he will end as a ragdoll, and the other living ones get NpcExitHash.
            animator.Fire(status.IsDead ? VehicleUtils.NpcDeadExitHash : seat == openDoor ? VehicleUtils.NpcDeadHash : VehicleUtils.NpcExitHash);
            animator.Set(VehicleUtils.NpcMirrorAnimatorHash, seat != 0);
        }
        playerAnimator.Set(VehicleUtils.PlayerMirrorAnimatorHash, isPulled && openDoor == 1);
        playerAnimator.Set(VehicleUtils.PlayerEjectHash, isPulled);
    }

    /// <summary>The movement has brought the hips out of the car; now the feet are below them.</summary>
    private static void StandWhereHeStepped(TransportNPCPresenter presenter)
    {
        presenter.GetModelHelper().GetBoneTransform(HumanBone.Hips).Deconstruct(out var at, out var turn);
        var transform = presenter.GetTransform();
        // Only the height of the presenter is kept: hips at (2, 1.1, 0) over a presenter at height
        // 0.1 put it at (2, 0.1, 0).
        transform.Place(at with { Y = transform.Position.Y }, turn);
    }

    /// <summary>The model without the body that seated it.</summary>
    private SceneObject TakeModel(int seat)
    {
        // The seat must be taken. The model is fetched, its bones saved and its parent cleared
        // before DeInit, so that it does not go to the pool with the presenter. The caller then
        // owns it and must pass it on.
        var presenter = npcInVehicle[seat]!.TransportNpcPresenter;
        var model = presenter.GetModel();
        presenter.GetModelHelper().SaveBonesCache();
        model.SetParent(null);
        presenter.DeInit();
        poolManager.ReturnToPool(presenter.GetRootGameObject());
        npcInVehicle[seat] = null;
        return model;
    }

    private void Report(NPCStatus status) => policeManager.PlayerCreateCriminal(Criminal.EjectNPCFromVehicle, status.NPCID, carPresenter.GetPosition());

    /// <summary>
    /// The null crew is how others see that the ejection is over. Emptying the array with it keeps
    /// the seat loops from indexing a crew that is gone.
    /// </summary>
    private void Forget() => (carStatus.NpcStatus, npcInVehicle) = (null, []);
}
