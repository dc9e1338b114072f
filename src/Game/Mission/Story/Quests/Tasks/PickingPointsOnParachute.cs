namespace Ostrel.Zelkor.Mission;

/// <summary>Catch points in the air on the way down.</summary>
public sealed class PickingPointsOnParachute : AbstractTask
{
    [SelectiveString("SoundTypes")] internal string pickingSound = "";

    /// <summary>Metres from a point within which the player catches it.</summary>
    internal float radiusPointDetect = 1;
    internal int scoreForItem;
    internal Transform[] itemsPositions = [];

    /// <summary>The thing that hangs at each point.</summary>
    internal Template pointPrefab = null!;

    /// <summary>The task is over when the player is below this height.</summary>
    internal Transform finishPoint = null!;

    /// <summary>Metres that a parachute glides for each metre that it sinks.</summary>
    private const float Glide = 3.4f;

    /// <summary>Degrees to the side of the player's course.</summary>
    private const float
        Ahead = 60, // within which a point counts as before him
        AheadInTurn = 100; // the same for the point that he is steering to

    /// <summary>Seconds without a point before the player, after which the task ends.</summary>
    private const float
        Patience = 8, // while most points are left: he may only have looked around
        PatienceWithMost = 3; // when he has caught most of them

    /// <summary>What the player has to do when no point is left for him.</summary>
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
            // The player need not catch the other points any more.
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
                // The nearest, not the highest: near points have sunk to the player's height.
                if (IsNearer(point, ahead) && point.Position.Y > finishPoint.Position.Y && IsWithinReach(point.Position - player, Ahead)) ahead = point;
                continue;
            }
            point.Object.IsActive = false;
            QuestReferences.ScoreHelper.Score += scoreForItem;
            if (pickingSound != "") QuestReferences.SoundManager.Play(pickingSound, point.Position, 0);
        }
        // He is not led to and fro between two, but a letter right before him comes first.
        if (aim is null || !aim.Object.IsActive || !IsWithinReach(aim.Position - player, AheadInTurn)
            || ahead is not null && Vector3.Distance(player, ahead.Position) < Vector3.Distance(player, aim.Position) / 2) aim = ahead;
        lost = aim is null ? lost + Time.Delta : 0;
        // From now on the player is only led to the ground.
        isLanding |= nearest is null || lost > (left * 2 > itemsPositions.Length ? Patience : PatienceWithMost);
        if (isLanding) aim = null;
        var next = (isLanding ? finishPoint : aim ?? nearest!).Position;
        // The point lies below the player, where he does not look, so it gets a mark.
        QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(next);
        // The camera looks down to where the parachute is going. When it glides straight on or the player steers, that is not always the next point.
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

    /// <summary>A place as far away and as far down as this one, but straight before the player.</summary>
    private Vector3 AlongHisWay(Vector3 place)
    {
        var body = QuestReferences.PlayerManagerInstance.GetPlayerTransform();
        var ahead = body.Position + Maths.Normalise(body.Forward with { Y = 0 }) * ((place - body.Position) with { Y = 0 }).Length();
        return ahead with { Y = place.Y };
    }

    /// <summary>Whether the player can reach a place without turning round.</summary>
    private bool IsWithinReach(Vector3 way, float ahead)
    {
        var flat = way with { Y = 0 };
        return way.Y < 0 && flat.Length() - radiusPointDetect < -way.Y * Glide
            && (flat.Length() < radiusPointDetect || Maths.Angle(flat, QuestReferences.PlayerManagerInstance.GetPlayerVelocity() with { Y = 0 }) < ahead);
    }

    /// <summary>Whether the player stands on a roof, and no point is left below him.</summary>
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
