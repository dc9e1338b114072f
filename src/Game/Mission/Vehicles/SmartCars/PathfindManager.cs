/*
 * Answers path requests by polling: CreatePathRequest puts a request in the dictionary and the
 * queue, OnFrame takes it through a search, and GetPointsFromPathRequest hands out the corners
 * once it is complete. The dictionary finds a request by car id, while the queue and the work list
 * hold the same object, so RemovePathRequest marks it WasDelete and they drop it at its turn. A
 * fixed stock of NavPath objects limits the searches, and PostResolved must fill it before a
 * search can start.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class PathfindManager : Behaviour, IPathfindManager, IPostResolved
{
    private const float SearchRadius = 10;

    /// <summary>Metres. If the goal is nearer than this, or the roads do not lead this near to it, a car takes the shortest path over any ground.</summary>
    private const float OffRoad = 45;

    internal int updateRequestEveryoneFrame = 3;
    internal float requestLifetime = 5;

    /// <summary>The number of paths that are searched at once.</summary>
    internal int agents = 3;

    internal NavKind car = null!;

    /// <summary>The areas where cars belong. Paths stay in them if that leads near enough to the goal.</summary>
    internal NavAreas roads;

    private readonly Dictionary<int, PathRequest> pathRequests = new(10);
    private readonly List<PathRequest> pathRequestsInWork = new(10);
    private readonly Queue<PathRequest> pathRequestsQueue = new();
    private readonly Queue<NavPath> freeAgentsQueue = new();

    private float Now => World.Clock.SinceSceneLoad;

    public void PostResolved()
    {
        pathRequests.Clear();
        pathRequestsInWork.Clear();
        pathRequestsQueue.Clear();
        freeAgentsQueue.Clear();
        for (var i = 0; i < agents; i++) freeAgentsQueue.Enqueue(new NavPath());
    }

    public bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, RequestAgent agent)
    {
        if (RemovePathRequest(id)) return false;
        var request = new PathRequest(from, toPoint) { RemoveTime = Now + requestLifetime };
        pathRequests[id] = request;
        pathRequestsQueue.Enqueue(request);
        return true;
    }

    public bool GetPointsFromPathRequest(int id, List<Vector3> points)
    {
        if (!pathRequests.TryGetValue(id, out var request)) return false;
        if (!request.GetStatusFlag(PathRequestStatus.IsComplete))
        {
            // Asking keeps an unfinished request alive: with a lifetime of 5, asking at second 12
            // keeps it until 17. Once it is complete, asking no longer prolongs it.
            request.RemoveTime = Now + requestLifetime;
            return false;
        }
        // The old points go only now, so a false answer leaves the caller's list as it was.
        points.Clear();
        points.AddRange(request.Points);
        return true;
    }

    public bool RemovePathRequest(int id)
    {
        if (!pathRequests.Remove(id, out var request)) return false;
        request.SetStatusFlag(PathRequestStatus.WasDelete, true);
        // Agent is null while the request waits in the queue; the flag alone then makes StartNext
        // skip it.
        request.Agent?.IsUnwanted = true;
        return true;
    }

    protected override void OnFrame()
    {
        if (World.Clock.Frame % updateRequestEveryoneFrame != 0) return;
        // Goes backwards because GoOn removes the entry at the index that it is given.
        for (var i = pathRequestsInWork.Count - 1; i >= 0; i--) GoOn(pathRequestsInWork[i], i);
        StartNext();
        ForgetOne();
    }

    protected override void OnCheck()
    {
        Require(car is not null);
        Require(agents > 0 && updateRequestEveryoneFrame > 0);
    }

    /// <summary>Works on one request. When a request is done, the next call frees its search for another one.</summary>
    private void GoOn(PathRequest request, int at)
    {
        if (request.GetStatusOrFlags(PathRequestStatus.WasDelete | PathRequestStatus.IsComplete | PathRequestStatus.IsBroken))
        {
            // A search that still runs cannot be used for another request.
            if (request.Agent is { IsPending: true }) return;
            pathRequestsInWork.RemoveAt(at);
            if (request.Agent is { } agent) freeAgentsQueue.Enqueue(agent);
            request.Agent = null;
        }
        else if (!request.Agent!.IsPending)
        {
            // The first search may have kept to the roads. If it found no corners, or ended more
            // than 45 m from the goal, the same NavPath searches again from the same start.
            // MayLeaveRoad is then true, so whatever comes back is accepted.
            if (!request.MayLeaveRoad && (request.Agent.Corners.Count == 0 || Vector3.Distance(request.Agent.Corners[^1], request.TargetPoint) > OffRoad))
            {
                request.MayLeaveRoad = true;
                Navigation.Find(request.Agent, car, request.Agent.From, request.TargetPoint);
                return;
            }
            // Copied, because the NavPath will serve another request.
            request.Points.AddRange(request.Agent.Corners);
            request.SetStatusFlag(PathRequestStatus.IsRunning, false);
            request.SetStatusFlag(PathRequestStatus.IsComplete, true);
        }
    }

    private void StartNext()
    {
        // The free search is checked first, so that no request leaves the queue without one. A
        // deleted request uses up this turn.
        if (freeAgentsQueue.Count == 0 || !pathRequestsQueue.TryDequeue(out var request) || request.GetStatusFlag(PathRequestStatus.WasDelete)) return;
        if (!Navigation.Nearest(car, request.from, SearchRadius, out var start))
        {
            request.SetStatusFlag(PathRequestStatus.IsBroken, true);
            return;
        }
        request.Agent = freeAgentsQueue.Dequeue();
        request.SetStatusFlag(PathRequestStatus.IsRunning, true);
        // With a start 30 m from the goal the first search may use all areas, and there is no
        // second one.
        request.MayLeaveRoad = Vector3.Distance(start, request.TargetPoint) < OffRoad;
        Navigation.Find(request.Agent, car, start, request.TargetPoint, request.MayLeaveRoad ? NavAreas.All : roads);
        pathRequestsInWork.Add(request);
    }

    private void ForgetOne()
    {
        foreach (var (id, request) in pathRequests)
        {
            if (Now <= request.RemoveTime || request.GetStatusFlag(PathRequestStatus.IsRunning)) continue;
            pathRequests.Remove(id);
            // Ends the enumeration with the removal, so one call forgets one request at most.
            return;
        }
    }
}
