namespace Ostrel.Zelkor.Mission;

/// <summary>Knows when the player has no ear for anybody. Offers and questions wait until it is over.</summary>
public interface ITroubleManager : IBean
{
    /// <summary>Something was fired or blew up near him a moment ago.</summary>
    /// <param name="rest">Seconds of peace after which it is over.</param>
    bool HearsShots(float rest = 0);

    /// <summary>The same, or somebody near fights him.</summary>
    bool IsUnderFire(float rest = 0);

    /// <summary>The police are after him, and a moment ago they saw him or somebody near fought him.</summary>
    bool IsHunted { get; }

    /// <summary>He sits in a vehicle that burns or sinks.</summary>
    bool IsInWreck { get; }
}

public sealed class TroubleManager : Behaviour, ITroubleManager
{
    /// <summary>Seconds between two looks around, and for which a shot still rings in the ears.</summary>
    private const float Look = 0.5f, Echo = 2;

    /// <summary>Seconds after which those who have lost sight of him are no longer at his heels.</summary>
    private const float Heels = 5;

    /// <summary>Metres.</summary>
    private const float Fight = 40;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private readonly List<int> near = [];
    private float lastLook = float.NegativeInfinity, lastFight = float.NegativeInfinity, lastSeen = float.NegativeInfinity;

    public bool IsHunted => policeManager.CurrentCriminalStars() > 0 && (policeManager.IsPlayerSeen() || Time.Now - MathF.Max(lastSeen, lastFight) < Heels);

    public bool IsInWreck => currentActorProcessor.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true }
        || currentActorProcessor.IsCurrentActorHasVehicle(out var driver) && driver.IsVehicleInited() && driver.GetVehicleHP() <= driver.GetVehicleMaxHP() * VehicleStatus.Aflame;

    public bool HearsShots(float rest)
    {
        var (place, time) = battlefieldManager.LastShooting;
        return Time.Now - time <= MathF.Max(rest, Echo) && Vector3.Distance(place, playerManager.GetPlayerPosition()) < Fight;
    }

    public bool IsUnderFire(float rest)
    {
        LookAround();
        return Time.Now - lastFight <= MathF.Max(rest, Look) || HearsShots(rest);
    }

    /// <summary>Only who looks all the time can tell for how long there has been peace.</summary>
    protected override void OnFrame() => LookAround();

    private void LookAround()
    {
        if (Time.Now - lastLook < Look) return;
        lastLook = Time.Now;
        if (npcManager.IsPlayerInFight(playerManager.GetPlayerPosition(), Fight, near, out _)) lastFight = Time.Now;
        if (policeManager.IsPlayerSeen()) lastSeen = Time.Now;
    }
}
