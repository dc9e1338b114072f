/*
 * Takes a character from walking to driving off in a car. PutNpcInCar sets the state and creates
 * the boarding controller, and ProcessBoarding then advances it until the character sits or the
 * attempt fails.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Characters who get into a parked car.</summary>
public sealed partial class NPCManager
{
    [Inject] private ITrafficManager trafficManager = null!;

    public void PutNpcInCar(int idNpc, int idVehicle)
    {
        if (Find(idNpc) is not { } container) return;
        // A vehicle unknown to the traffic cannot be boarded, so the character is handed over to
        // the pedestrians instead.
        if (!trafficManager.IsContainsParentId(idVehicle))
        {
            if (TryRemoveNPCControl(idNpc, out var status, out var model)) pedestrianManager.AddPedestrianControl(status, model);
            return;
        }
        ChangeNPCState(container, NPCState.SitsInCar);
        container.PutInCarController = context.InjectDependenciesTo<NPCPutInCarController>();
        container.PutInCarController.Init(container, idVehicle);
    }

    public void AbortPutInCar(int idVehicle)
    {
        foreach (var container in containers)
            if (container.PutInCarController?.VehicleID == idVehicle)
            {
                AbortPutInCar(container);
                return;
            }
    }

    /// <summary>Stops a character who is getting into a car. The character always blames the player for this.</summary>
    private void AbortPutInCar(NPCContainer container)
    {
        // The controller can outlast the boarding state, so the state decides whether there is
        // anything to stop.
        if (container.CurrentState != NPCState.SitsInCar) return;
        container.Status.AttackedByID(playerManager.GetPlayerID());
        ChangeNPCState(container, NPCState.Smart);
    }

    private void ProcessBoarding(NPCContainer container)
    {
        var boarding = container.PutInCarController!;
        // False means failure; true without sits means still on the way. Once seated, the
        // character must leave this manager before the car takes over its status and model.
        if (!boarding.ProcessUpdate(out var sits)) AbortPutInCar(container);
        else if (sits && TryRemoveNPCControl(container.GetInstanceID(), out var status, out var model)) boarding.DriveOff(status, model);
    }
}
