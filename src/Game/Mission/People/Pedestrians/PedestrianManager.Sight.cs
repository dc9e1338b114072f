namespace Ostrel.Zelkor.Mission;

/// <summary>Where the player will meet somebody, and where he sees nobody come or go.</summary>
public sealed partial class PedestrianManager
{
    private const float HeadHeight = 1.7f;

    /// <summary>No post hides anybody, and the player is round a corner before one has looked twice.</summary>
    private const float Elbowroom = 1.5f, Glimpse = 0.8f;

    /// <summary>What lies so far aside, as the cosine of the angle, the player does not see even if he turns round now.</summary>
    private const float CornerOfTheEye = 0.35f;

    /// <summary>Metres that people may fall behind before others take their places.</summary>
    private const float Lag = 6;

    /// <summary>Where there is a free view, so many metres more count, for a few who have so much room.</summary>
    private const float OpenRing = 20, RoomInOpenRing = 7;

    /// <summary>However fast somebody drives, he does not see people farther ahead.</summary>
    private const float FarthestAhead = 55;

    /// <summary>The middle of all who matter: a little before the player.</summary>
    private Vector3 middle;

    /// <summary>Metres around the player within which a fight is his, and seconds between two looks.</summary>
    private const float FightRange = 10, TroubleTime = 0.5f;

    /// <summary>Metres to a fight within which people take to their heels.</summary>
    private const float InTheWay = 3;

    private readonly List<int> near = new(64);
    private float nextTroubleTime;

    public Vector3? Trouble { get; private set; }

    private void LookForTrouble()
    {
        if (Time.Now < nextTroubleTime) return;
        (nextTroubleTime, Trouble) = (Time.Now + TroubleTime, null);
        var player = playerManager.GetPlayerPosition();
        npcManager.GetIDsInSphereNonAlloc(player, FightRange, near);
        foreach (var id in near)
            if (npcManager.IsFightingPlayer(id) || npcManager.WillFightPlayerAgain(id)) Trouble = player;
            else if (!npcManager.IsNPCAlive(id) && npcManager.GetTargetTransform(id) is { } lying) body = (lying.Position, Time.Now);
        if (Trouble is null) return;
        foreach (var pedestrian in managedPedestrians)
            if ((!pedestrian.IsGuard || pedestrian.IsPassingTime) && !LooksAway(pedestrian) && Vector3.DistanceSquared(pedestrian.GetInstancePosition(), player) < InTheWay * InTheWay && !alarmed.Contains(pedestrian.GetInstanceID()))
                alarmed.Enqueue(pedestrian.GetInstanceID());
    }

    private void LookAround()
    {
        var way = playerManager.GetPlayerVelocity() with { Y = 0 } * foresight;
        if (way.Length() > FarthestAhead) way = Maths.Normalise(way) * FarthestAhead;
        middle = playerManager.GetPlayerPosition() + way + Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 }) * lookAhead;
    }

    private bool IsAround(Vector3 place, float more = 0) =>
        Vector3.DistanceSquared(place with { Y = 0 }, middle with { Y = 0 }) < (spawnNPCRange.maxValue + more) * (spawnNPCRange.maxValue + more);

    /// <summary>All around; and farther away all that is in the picture, so that a long street does not end in a desert.</summary>
    private bool Matters(Vector3 place) =>
        IsAround(place) || farEnough > 0 && Vector3.DistanceSquared(place, playerManager.GetPlayerPosition()) is var far && far > farEnough * farEnough
            && far < (farEnough + OpenRing) * (farEnough + OpenRing) && IsInPicture(place);

    private bool IsInPicture(Vector3 place) => cameraManager.IsInCameraFrustrum(place + Vector3.UnitY * HeadHeight);

    /// <summary>The player would see somebody here, whichever way he looks now.</summary>
    private bool IsInStreet(Vector3 place) =>
        IsAround(place) && IsOpen(playerManager.GetPlayerPosition() + Vector3.UnitY * HeadHeight, place);

    /// <summary>People come from where nobody looks, or from afar.</summary>
    private bool IsDiscreet(Vector3 place)
    {
        var distance = Vector3.Distance(playerManager.GetPlayerPosition(), place);
        if (distance < spawnNPCRange.minValue) return false;
        if (farEnough <= 0) return true;
        if (HasJustArrived) return IsAround(place);
        return distance < farEnough ? IsHidden(place) : IsAround(place) || IsOpenTo(place) && RoomAround(place) > RoomInOpenRing;
    }

    private bool IsLeftBehind(Vector3 place) => !IsAround(place, Lag)
        && (farEnough <= 0 || HasJustArrived || Vector3.Distance(playerManager.GetPlayerPosition(), place) > farEnough + OpenRing || IsHidden(place));

    /// <summary>Behind the player or behind houses, and for more than a step.</summary>
    private bool IsHidden(Vector3 place)
    {
        var way = place - cameraManager.GetGameCameraPosition();
        if (Vector3.Dot(Maths.Normalise(way), cameraManager.GetGameCameraForward()) < CornerOfTheEye) return true;
        var aside = Maths.Normalise(Vector3.Cross(way, Vector3.UnitY)) * Elbowroom;
        // The camera swings round the player when he turns.
        var head = playerManager.GetPlayerPosition() + Vector3.UnitY * HeadHeight;
        return !IsOpenTo(place) && !IsOpenTo(place + aside) && !IsOpenTo(place - aside) && !IsOpen(head, place) && !IsOpen(head + playerManager.GetPlayerVelocity() * Glimpse, place);
    }

    private bool IsOpenTo(Vector3 place) => IsOpen(cameraManager.GetGameCameraPosition(), place);
    private bool IsOpen(Vector3 eye, Vector3 place) => !Physics.Line(eye, place + Vector3.UnitY * HeadHeight, out _, new(sightLayer));
}
