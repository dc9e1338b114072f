/*
 * Keeps the number of acting characters near npcMaintainer.MaxActiveNpc. ProcessNPCStates sorts
 * them into seen and unseen, measures distances, then either parks the surplus or wakes waiting
 * ones, and finally marks some as excess. RemoveExcessNpc later deletes those marked or waiting,
 * under further conditions. The lists are reused from pass to pass, and the shared containers list
 * is reordered on the way, so its order means nothing elsewhere.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Limits the number of characters who act. The others stand and wait, and those far away disappear when nobody sees it.</summary>
public sealed partial class NPCManager
{
    private const float FreshTime = 2.5f, DistanceCheckGround = 0.5f, CheckGroundOffset = 0.1f;

    private static readonly Comparison<NPCContainer> byDistance = static (a, b) => a.Distance.CompareTo(b.Distance),
        byPriority = static (a, b) => PriorityOf(b).CompareTo(PriorityOf(a));

    [Inject] private ITransformerManager transformerManager = null!;

    private readonly List<NPCContainer> visibleSmartContainers = new(20), notVisibleSmartContainers = new(20), changedWaiting = [];

    /// <summary>
    /// With a StartPriority of 5, a teammate counts 50 upright and 5 when down; anyone else counts
    /// 5 and 0.
    /// </summary>
    private static int PriorityOf(NPCContainer container)
    {
        var isDown = container.CurrentState == NPCState.Ragdoll;
        var factor = container.BehaviourController.CurrentBehaviourType == NPCBehaviourType.Teammate ? isDown ? 1 : 10 : isDown ? 0 : 1;
        return container.Status.NPCInfo.StartPriority * factor;
    }

    private void ProcessNPCStates()
    {
        if (containers.Count == 0) return;
        changedWaiting.Clear();
        visibleSmartContainers.Clear();
        notVisibleSmartContainers.Clear();
        foreach (var container in containers)
        {
            if (container.IsReleased) continue;
            if (container.CurrentState == NPCState.Waiting && !PlaceWaitingNpcOnGround(container))
            {
                // Without ground beneath, it must act again in order to fall. It joins neither
                // list, so this pass does not count it.
                changedWaiting.Add(container);
                ChangeNPCState(container, NPCState.Smart);
            }
            else if (container.CurrentState == NPCState.Smart)
                (cameraManager.IsInCameraFrustrum(container.GetInstancePosition()) ? visibleSmartContainers : notVisibleSmartContainers).Add(container);
        }
        var smart = visibleSmartContainers.Count + notVisibleSmartContainers.Count;
        var maximum = npcMaintainer.MaxActiveNpc;
        // Must come before Park and MarkExcess, which sort by these distances.
        MeasureDistances();
        if (smart > maximum)
        {
            // Unseen characters go first. With 25 acting and a maximum of 20, five are asked for;
            // if only three can be parked, the second call asks for the other two.
            smart -= Park(notVisibleSmartContainers, smart - maximum);
            smart -= Park(visibleSmartContainers, smart - maximum);
        }
        else if (smart < maximum && containers.Count > smart) smart += Wake(maximum - smart);
        // Marking starts before the limit is reached: with 18 acting, a maximum of 20 and an
        // ExcessPercent of 0.25, 18 + 5 - 20 gives 3 marks.
        MarkExcess(smart + (int)(npcMaintainer.ExcessPercent * maximum) - maximum);
    }

    /// <summary>Lets the characters who are farthest away wait, if they stand on the ground. Returns how many do.</summary>
    private int Park(List<NPCContainer> acting, int count)
    {
        var parked = 0;
        acting.Sort(byDistance);
        for (var i = acting.Count - 1; i >= 0 && parked < count; i--)
        {
            var container = acting[i];
            // Anyone in the air or leaping aside is passed over, as waiting would stop him there,
            // so fewer than count may be parked.
            if (!container.Controller.OnGround || container.Controller.IsAsideJumpProgress || changedWaiting.Contains(container)) continue;
            ChangeNPCState(container, NPCState.Waiting);
            parked++;
        }
        return parked;
    }

    private int Wake(int count)
    {
        var woken = 0;
        containers.Sort(byPriority);
        for (var i = 0; i < containers.Count && woken < count; i++)
            if (containers[i].CurrentState == NPCState.Waiting && ChangeNPCState(containers[i], NPCState.Smart)) woken++;
        return woken;
    }

    /// <summary>Marks the farthest characters as excess, but never the nearest one.</summary>
    private void MarkExcess(int marks)
    {
        if (marks < 1) return;
        containers.Sort(byDistance);
        for (var i = containers.Count - 1; i >= 1 && marks >= 1; i--)
        {
            var controller = containers[i].Controller;
            // Only characters from the visible list can be marked; others passed on the way lose
            // their mark and use up none.
            controller.IsExcess = controller.IsSetuped && visibleSmartContainers.Contains(containers[i]);
            if (controller.IsExcess) marks--;
        }
    }

    private void MeasureDistances()
    {
        var player = playerManager.GetPlayerPosition();
        // Released characters get the greatest distance, so they sort to the far end.
        foreach (var container in containers)
            container.Distance = container.IsReleased ? float.MaxValue : Vector3.Distance(container.GetInstancePosition(), player);
    }

    private bool PlaceWaitingNpcOnGround(NPCContainer container)
    {
        var place = container.Presenter.GetTransform();
        // The ray starts 0.1 above the feet and is 0.5 long, so ground up to 0.4 below is found
        // and the character is set on it; a deeper drop returns false.
        if (!Physics.Ray(place.Position + Vector3.UnitY * CheckGroundOffset, -Vector3.UnitY, DistanceCheckGround, out var ground, groundLayerMask))
            return false;
        if (ground.Point != place.Position) place.Position = ground.Point;
        return true;
    }

    /// <summary>Removes excess characters whom nobody sees. Robot cars stay: they turn into cars and drive away.</summary>
    private void RemoveExcessNpc()
    {
        // Counting down keeps the index valid when RemoveNPC shortens the list.
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            var container = containers[i];
            // FreshTime here is the container's remaining time, not the constant above, and it
            // must have fallen below zero.
            if (container is { IsReleased: false, IsInView: false, RemovableInactiveSector: true, FreshTime: < 0 }
                && (container.Controller.IsExcess || container.CurrentState == NPCState.Waiting)
                && !transformerManager.IsTransformer(container.GetInstanceID())) RemoveNPC(container);
        }
    }
}
