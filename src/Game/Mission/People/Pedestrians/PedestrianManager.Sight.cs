namespace Ostrel.Zelkor.Mission;

/// <summary>Finds places where the player will meet people, and places where he does not see them appear or disappear.</summary>
public sealed partial class PedestrianManager
{
    private const float HeadHeight = 1.7f;

    /// <summary>A place counts as hidden only if the ground beside it is hidden too, and if it stays hidden for a moment.</summary>
    private const float
        Elbowroom = 1.5f, // metres to each side that must be hidden too, because a mere post is not enough
        Glimpse = 0.8f; // seconds that the player walks on, after which the place must still be hidden

    /// <summary>The cosine of an angle to the direction of view. Places at larger angles count as hidden, even if the player begins to turn there.</summary>
    private const float CornerOfTheEye = 0.35f;

    /// <summary>Metres outside the area of people at which somebody counts as left behind.</summary>
    private const float Lag = 6;

    /// <summary>A few people also appear in a ring that begins at <see cref="farEnough"/>, so that streets are not empty at their far end.</summary>
    private const float
        OpenRing = 20, // the width of the ring, in metres
        RoomInOpenRing = 7; // metres between two people in the ring, at least

    /// <summary>Metres by which the area of people is moved ahead of a fast driver, at most.</summary>
    private const float FarthestAhead = 55;

    /// <summary>The middle of the area of people, a little before the player.</summary>
    private Vector3 middle;

    private void LookAround()
    {
        var way = playerManager.GetPlayerVelocity() with { Y = 0 } * foresight;
        if (way.Length() > FarthestAhead) way = Maths.Normalise(way) * FarthestAhead;
        middle = playerManager.GetPlayerPosition() + way + Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 }) * lookAhead;
    }

    private bool IsAround(Vector3 place, float more = 0) =>
        Vector3.DistanceSquared(place with { Y = 0 }, middle with { Y = 0 }) < (spawnNPCRange.maxValue + more) * (spawnNPCRange.maxValue + more);

    /// <summary>
    /// Whether people are needed there: in the area around the player, and farther away where he sees it, so that a long street is not empty at its end.
    /// </summary>
    private bool Matters(Vector3 place) =>
        IsAround(place) || farEnough > 0 && Vector3.DistanceSquared(place, playerManager.GetPlayerPosition()) is var far && far > farEnough * farEnough
            && far < (farEnough + OpenRing) * (farEnough + OpenRing) && IsInPicture(place);

    private bool IsInPicture(Vector3 place) => cameraManager.IsInCameraFrustrum(place + Vector3.UnitY * HeadHeight);

    /// <summary>Whether the player would see somebody there if he looked that way.</summary>
    private bool IsInStreet(Vector3 place) =>
        IsAround(place) && IsOpen(playerManager.GetPlayerPosition() + Vector3.UnitY * HeadHeight, place);

    /// <summary>Whether somebody can appear there without being noticed: out of sight or far away.</summary>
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

    /// <summary>Whether a place is behind the player or behind houses, and stays so for a moment.</summary>
    private bool IsHidden(Vector3 place)
    {
        var way = place - cameraManager.GetGameCameraPosition();
        if (Vector3.Dot(Maths.Normalise(way), cameraManager.GetGameCameraForward()) < CornerOfTheEye) return true;
        var aside = Maths.Normalise(Vector3.Cross(way, Vector3.UnitY)) * Elbowroom;
        // The player's own view counts as well, because the camera swings round him when he turns.
        var head = playerManager.GetPlayerPosition() + Vector3.UnitY * HeadHeight;
        return !IsOpenTo(place) && !IsOpenTo(place + aside) && !IsOpenTo(place - aside) && !IsOpen(head, place)
            && !IsOpen(head + playerManager.GetPlayerVelocity() * Glimpse, place);
    }

    private bool IsOpenTo(Vector3 place) => IsOpen(cameraManager.GetGameCameraPosition(), place);
    private bool IsOpen(Vector3 eye, Vector3 place) => !Physics.Line(eye, place + Vector3.UnitY * HeadHeight, out _, new(sightLayer));
}
