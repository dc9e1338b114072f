namespace Ostrel.Zelkor.Mission;

/// <summary>Catch as many as you can on the way down.</summary>
public sealed class PickingPointsOnParachute : AbstractTask
{
    [SelectiveString("SoundTypes")] internal string pickingSound = "";

    /// <summary>How near counts as caught, in metres.</summary>
    internal float radiusPointDetect = 1;
    internal int scoreForItem;
    internal Transform[] itemsPositions = [];

    /// <summary>What hangs at each point.</summary>
    internal Template pointPrefab = null!;

    /// <summary>Below it, it is over.</summary>
    internal Transform finishPoint = null!;

    /// <summary>Metres that a parachute gets ahead for each that it sinks.</summary>
    private const float Glide = 2.6f;

    /// <summary>Degrees beside his way that still lie before him. What he is steering to may be further aside: he is in a turn.</summary>
    private const float Ahead = 60, AheadInTurn = 100;

    /// <summary>
    /// Seconds with nothing before him after which he has left the rest. After a mere look about he comes back, but with most of them he is not sent
    /// back.
    /// </summary>
    private const float Patience = 8, PatienceWithMost = 3;

    /// <summary>What he is to do when nothing is left to catch.</summary>
    internal string? landingErrandKey;

    private readonly List<SceneObject> points = [];
    private Transform? aim;
    private float lost;
    private bool isLanding;

    public override string? ErrandKey => isLanding ? landingErrandKey ?? errandKey : errandKey;

    public override (int Done, int All)? Count
    {
        get
        {
            // What he has not caught is not asked of him any more.
            if (isLanding) return null;
            var caught = 0;
            foreach (var point in itemsPositions)
                if (!point.Object.IsActive) caught++;
            return (caught, itemsPositions.Length);
        }
    }

    public override void UpdateProcess()
    {
        var player = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        Transform? ahead = null, nearest = null;
        var left = 0;
        foreach (var point in itemsPositions)
        {
            if (!point.Object.IsActive) continue;
            if (Vector3.Distance(player, point.Position) > radiusPointDetect)
            {
                left++;
                if (IsNearer(point, nearest)) nearest = point;
                // Not the highest: those near him have sunk along with him.
                if (IsNearer(point, ahead) && point.Position.Y > finishPoint.Position.Y && IsWithinReach(point.Position - player, Ahead)) ahead = point;
                continue;
            }
            point.Object.IsActive = false;
            QuestReferences.ScoreHelper.Score += scoreForItem;
            if (pickingSound != "") QuestReferences.SoundManager.Play(pickingSound, point.Position, 0);
        }
        if (aim is null || !aim.Object.IsActive || !IsWithinReach(aim.Position - player, AheadInTurn)) aim = ahead;
        lost = aim is null ? lost + Time.Delta : 0;
        // From then on he is told nothing else.
        isLanding |= nearest is null || lost > (left * 2 > itemsPositions.Length ? Patience : PatienceWithMost);
        if (isLanding) aim = null;
        var next = (isLanding ? finishPoint : aim ?? nearest!).Position;
        // It lies below him, where he would not look.
        QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(next);
        // While he steers, or only glides, he wants to see where that takes him, and in the end how far the ground is below it.
        var parachute = QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() as IParachutePlayerActor;
        var isLed = parachute is not { IsLed: false };
        if (isLanding || aim is not null && isLed) QuestReferences.CameraManagerInstance.GetCurrentMode().LookDownTo(isLed ? next : AlongHisWay(next));
        parachute?.Goal = next;
        parachute?.IsLanding = isLanding;
        if (player.Y >= finishPoint.Position.Y && !HasLandedAbove(player)) return;
        foreach (var one in points) one.Destroy();
        points.Clear();
        FinishTask();
    }

    private bool IsNearer(Transform point, Transform? other)
    {
        var player = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        return other is null || Vector3.DistanceSquared(player, point.Position) < Vector3.DistanceSquared(player, other.Position);
    }

    /// <summary>As far away and as far down as that, but straight before him.</summary>
    private Vector3 AlongHisWay(Vector3 place)
    {
        var body = QuestReferences.PlayerManagerInstance.GetPlayerTransform();
        var ahead = body.Position + Maths.Normalise(body.Forward with { Y = 0 }) * ((place - body.Position) with { Y = 0 }).Length();
        return ahead with { Y = place.Y };
    }

    /// <summary>He can still get there, and without turning round: what he has missed does not lead him astray.</summary>
    private bool IsWithinReach(Vector3 way, float ahead)
    {
        var flat = way with { Y = 0 };
        return way.Y < 0 && flat.Length() - radiusPointDetect < -way.Y * Glide
            && (flat.Length() < radiusPointDetect || Maths.Angle(flat, QuestReferences.PlayerManagerInstance.GetPlayerVelocity() with { Y = 0 }) < ahead);
    }

    /// <summary>On a roof, with nothing left below it to catch.</summary>
    private bool HasLandedAbove(Vector3 player)
    {
        foreach (var point in itemsPositions)
            if (point.Position.Y < player.Y) return false;
        return QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.IsOnGround() == true;
    }

    protected override void SetUpTask()
    {
        (aim, lost, isLanding) = (null, 0, false);
        foreach (var point in itemsPositions) points.Add(pointPrefab.Create(parent: point.Object));
    }

    protected override void OnCheck() => Require(pointPrefab is not null && finishPoint is not null && itemsPositions.Length > 0 && radiusPointDetect > 0);
}
