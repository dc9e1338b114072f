namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Removes the people from the car that the player takes. The driver is thrown out when the player has opened the door, and the passenger
/// leaves by the other one. The crime is reported once.
/// </summary>
public sealed class GoToCarWithNpcDecorator : ISubBean
{
    private const float EjectNPCProgressSpeed = 1;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private WireboxContext context = null!;

    private VehicleCrew seats = null!;
    private HeldVehicle car = null!;
    private float ejectProgress;

    private List<NPCStatus?> People => car.Status.NpcStatus ?? [];

    /// <summary>Shows the people in their seats, with the engine running.</summary>
    /// <param name="figure">The pooled presenter of a person who sits.</param>
    public void Play(CarStatus status, IVehiclePresenter presenter, Template figure)
    {
        (car, seats) = (new(status, presenter), new(context, figure));
        if (status is { CarSoundController: null, Info: CarInfo info }) status.EngineSoundID = soundManager.Play(info.TrafficEngineSound, car.Transform, 0);
        seats.Restore(car);
    }

    public List<int> GetIds() => [.. People.OfType<NPCStatus>().Select(static person => person.NPCID)];
    public bool Contains(int id) => People.Exists(person => person?.NPCID == id);

    /// <summary>One physics step of throwing the people out. When all are out, the car's record has no crew any more.</summary>
    public void EjectNpc(int openDoor, Animator playerAnimator)
    {
        if (ejectProgress < 1)
        {
            if (ejectProgress == 0) EjectProcess(openDoor, playerAnimator);
            ejectProgress += Time.Delta * EjectNPCProgressSpeed;
            return;
        }
        ejectProgress = 0;
        playerAnimator.Set(VehicleUtils.PlayerEjectHash, false);
        var isReported = false;
        for (var seat = 0; seat < People.Count; seat++)
        {
            if (FigureAt(seat) is not { } figure || People[seat] is not { } person) continue;
            var door = car.Presenter.GetSeats()[seat];
            if (seat != openDoor && door.IsOpen())
            {
                door.Close(withAnimation: true);
                if (!person.IsDead) StandWhereHeStepped(figure, door.GetOpenPosition().Position.Y);
            }
            person.AttackedByID(playerManager.GetPlayerID());
            PutOut(seat, figure, person);
            if (seat == openDoor || person.IsDead)
            {
                person.NPCDieTime = Time.Now;
                npcManager.DropNPCToRagdoll(person.NPCID, OrderExecute.Now, default);
            }
            if (!isReported) Report(person);
            isReported = true;
        }
        car.Status.NpcStatus = null;
    }

    /// <summary>Puts the people on the ground beside their doors at once.</summary>
    /// <param name="isCrime">Whether the player throws them out. They may also leave a wreck.</param>
    public void TeleportInside(bool isCrime = true)
    {
        var isReported = false;
        for (var seat = 0; seat < People.Count; seat++)
        {
            if (FigureAt(seat) is not { } figure || People[seat] is not { } person) continue;
            var place = car.Presenter.GetSeats()[seat].GetOpenPosition();
            figure.GetModel().Transform.Place(place.Position, place.Rotation);
            PutOut(seat, figure, person);
            if (person.IsDead) person.NPCDieTime = Time.Now;
            else if (isCrime && !isReported)
            {
                isReported = true;
                Report(person);
            }
            npcManager.DropNPCToRagdoll(person.NPCID, OrderExecute.Now, default);
        }
        car.Status.NpcStatus = null;
    }

    /// <summary>Shows an effect on the people inside.</summary>
    public void UpdateFreezeDecorator(StatusEffectStuff stuff, VehicleStatusHelpers helpers)
    {
        for (var seat = 0; seat < People.Count; seat++)
            if (People[seat] is { } person && person.NPCID == stuff.TargetID) helpers.Update(stuff, FigureAt(seat), person);
    }

    /// <summary>Takes back the presenters of the people. The car's record keeps the people.</summary>
    public void ReturnToOwner() => seats.Release(car);

    private INPCPresenter? FigureAt(int seat) => seat < car.NPCSits?.Length ? car.NPCSits[seat]?.TransportNpcPresenter : null;

    private void EjectProcess(int openDoor, Animator playerAnimator)
    {
        var isPulled = false;
        for (var seat = 0; seat < People.Count; seat++)
        {
            if (FigureAt(seat) is not { } figure || People[seat] is not { } person) continue;
            isPulled |= seat == openDoor;
            if (seat != openDoor) car.Presenter.GetSeats()[seat].Open(withAnimation: true);
            var animator = figure.GetAnimator();
            animator.Fire(person.IsDead ? VehicleUtils.NpcDeadExitHash : seat == openDoor ? VehicleUtils.NpcDeadHash : VehicleUtils.NpcExitHash);
            animator.Set(VehicleUtils.NpcMirrorAnimatorHash, seat != 0);
        }
        playerAnimator.Set(VehicleUtils.PlayerMirrorAnimatorHash, isPulled && openDoor == 1);
        playerAnimator.Set(VehicleUtils.PlayerEjectHash, isPulled);
    }

    /// <summary>The clip has moved the hips out of the car. Puts the person's own place below them.</summary>
    private static void StandWhereHeStepped(INPCPresenter figure, float ground)
    {
        if (figure.GetModelHelper().GetBoneTransform(HumanBone.Hips) is not { } hips) return;
        figure.GetModel().Transform.Place(hips.Position with { Y = ground }, Maths.Euler(0, hips.Euler.Y, 0));
    }

    private void PutOut(int seat, INPCPresenter figure, NPCStatus person)
    {
        var model = figure.GetModel();
        figure.GetModelHelper().SaveBonesCache();
        seats.Vacate(car, seat);
        model.IsActive = true;
        npcManager.TakeControllAboveNPC(model, person);
    }

    private void Report(NPCStatus person) => policeManager.PlayerCreateCriminal(Criminal.EjectNPCFromVehicle, person.NPCID, car.Presenter.GetPosition());
}
