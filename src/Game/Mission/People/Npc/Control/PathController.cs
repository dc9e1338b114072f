namespace Ostrel.Zelkor.Mission;

/// <summary>Finds paths for characters. It takes one new request in each frame, and works on a few at a time.</summary>
internal sealed class PathController
{
    private const float GroundDistance = 10;

    /// <summary>
    /// Metres from the end of a path to a target that counts as reached: it may stand on a car. If it swims, the end lies at the quay.
    /// </summary>
    private const float AtTarget = 1.5f;

    private readonly List<PathRequest> pathRequests = new(20), requestsInWork = new(20);
    private readonly Stack<NavPath> freePaths = new();
    private NavKind kind = null!;

    /// <param name="paths">The number of paths that are searched at once.</param>
    public void Init(NavKind walker, int paths)
    {
        kind = walker;
        while (freePaths.Count < paths) freePaths.Push(new NavPath());
    }

    /// <summary>Asks for a path. The request replaces the character's last one, unless that is being worked on already.</summary>
    public void AsyncGetPathToTarget(NPCController controller, Vector3 targetPoint)
    {
        RemoveRequest(controller);
        pathRequests.Add(new(controller, targetPoint, null));
    }

    public void RemoveRequest(NPCController controller)
    {
        for (var i = pathRequests.Count - 1; i >= 0; i--)
            if (pathRequests[i].NPCController == controller) pathRequests.RemoveAt(i);
    }

    /// <summary>Call it every frame.</summary>
    public void ProcessPathRequests()
    {
        for (var i = requestsInWork.Count - 1; i >= 0; i--)
        {
            var (controller, target, path) = requestsInWork[i];
            if (path!.IsPending) continue;
            requestsInWork.RemoveAt(i);
            freePaths.Push(path);
            if (controller.IsSetuped && path.Corners.Count > 0)
                controller.PathCalculated(path.Corners, path.Status == PathStatus.Complete && ((path.Corners[^1] - target) with { Y = 0 }).Length() < AtTarget);
        }
        if (pathRequests.Count == 0 || freePaths.Count == 0) return;
        var next = pathRequests[0];
        pathRequests.RemoveAt(0);
        if (!next.NPCController.IsSetuped || !Navigation.Nearest(kind, next.NPCController.GetNPCPosition(), GroundDistance, out var from)) return;
        var free = freePaths.Pop();
        Navigation.Find(free, kind, from, next.TargetPoint);
        requestsInWork.Add(next with { Path = free });
    }

    private readonly record struct PathRequest(NPCController NPCController, Vector3 TargetPoint, NavPath? Path);
}
