namespace Ostrel.Zelkor.Mission;

/// <summary>Remembers in which part of the city the player is, and keeps him inside its limits.</summary>
internal sealed class PlayerWhereabouts : ISubBean
{
    private const float SavePlayerSectoreIndexTime = 10;
    private const float TimeBetweenMessage = 1;
    private const float TeleportDelay = 1.5f;
    private const float TeleportBlackoutSpeed = 0.1f;
    private const float MessageIconSize = 65;

    /// <summary>Seconds before the player would cross the limit at which he is warned. He has time to read and to turn.</summary>
    private const float Notice = 5;

    /// <summary>Metres within which the ground is looked for when a player has fallen through it and is put back.</summary>
    private const float WayUp = 40;

    private const string EndZoneMessage = "Come back to game zone!";
    private const string SavedSector = PlayerManagerKeyContainer.LastPlayerSectorIndex;

    private readonly SlowUpdateProc slowUpdateProc, slowUpdateMapEnd;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private bool isInLocation, outGameArea, teleportStart, isLost;
    private float teleportStartTime;
    private int lastPlayerSector = -1;

    public PlayerWhereabouts()
    {
        slowUpdateProc = new SlowUpdateProc(UpdatePlayerLastPosition, SavePlayerSectoreIndexTime);
        slowUpdateMapEnd = new SlowUpdateProc(LookAfterHim, TimeBetweenMessage);
    }

    /// <summary>The place for a player who has fallen out of the world.</summary>
    public required Func<Transform?> SafePoint { get; init; }

    /// <summary>Metres. A player who is lower than this, and not in water, has fallen through the ground.</summary>
    public required float LowestGround { get; init; }

    /// <summary>The kind of walker who must be able to stand where the player is put back.</summary>
    public required NavKind Walker { get; init; }

    /// <summary>The middle of the part where the player was last seen in this location.</summary>
    public Vector3 LastSeenIn(string location)
    {
        lastPlayerSector = preferenceManager.LoadValue(SavedSector + location, -1);
        return sectorManager.GetSectorCenter(lastPlayerSector);
    }

    /// <summary>The player has been placed in the location.</summary>
    public void Begin() => isInLocation = true;

    /// <summary>Call it every physics step.</summary>
    public void Step()
    {
        CheckWorldLimit(playerManager.GetPlayerPosition());
        if (!isInLocation) return;
        slowUpdateMapEnd.ProceedOnFixedUpdate();
        slowUpdateProc.ProceedOnFixedUpdate();
    }

    private void CheckWorldLimit(Vector3 position)
    {
        outGameArea = !sectorManager.IsGameZone(position);
        if (!outGameArea)
        {
            teleportStart = false;
            return;
        }
        if (!teleportStart && sectorManager.IsTeleportZone(position))
        {
            commonGameUIController.MakeBlackout(TeleportDelay, "", TeleportBlackoutSpeed);
            (teleportStart, teleportStartTime) = (true, Time.Now);
        }
        if (!teleportStart || !sectorManager.OutOfWorldLimit(position) && Time.Now - teleportStartTime <= TeleportDelay) return;
        // A diver is put back at the surface.
        if (waterManager.GetWaterLevelWithSwimOffset(position, out var surface)) position.Y = MathF.Max(position.Y, surface);
        sectorManager.ClampPosByWorldLimit(position, SafePoint()?.Position ?? position, out var safePosition, out var safeRotation);
        playerManager.TeleportPlayer(safePosition, safeRotation, isForceTeleport: true);
        teleportStart = false;
    }

    private void LookAfterHim()
    {
        var position = playerManager.GetPlayerPosition();
        if (position.Y < LowestGround && !waterManager.IsInWater(position) && Navigation.Nearest(Walker, position, WayUp, out var ground))
            playerManager.TeleportPlayer(ground, Quaternion.Identity, isForceTeleport: true);
        if (outGameArea || !sectorManager.IsGameZone(position + playerManager.GetPlayerVelocity() with { Y = 0 } * Notice))
            commonGameUIController.CreateInGameLocalisationMessage(EndZoneMessage, MessageType.Chase, null, MessageIconSize);
    }

    private void UpdatePlayerLastPosition()
    {
        if (!currentActorProcessor.GetPlayerPosition(out var position)) return;
        var sector = sectorManager.GetSector(position, out var isOutside);
        if (isOutside)
        {
            if (!isLost)
                World.Current.Report(new ArgumentException($"Out of sector net: {currentActorProcessor.GetCurrentActor()} is at {position}"), playerManager);
            isLost = true;
            return;
        }
        isLost = false;
        if (sector == lastPlayerSector) return;
        lastPlayerSector = sector;
        preferenceManager.SaveValue(SavedSector + loadSceneManager.GetCurrentLocationName(), sector);
    }
}
