namespace Ostrel.Zelkor.Mission;

/// <summary>Knows when the player is too busy to be spoken to. Offers and questions wait until that is over.</summary>
public interface ITroubleManager : IBean
{
    /// <summary>Whether there was a shot or an explosion near the player a moment ago.</summary>
    /// <param name="rest">Seconds of peace after which the answer is no.</param>
    bool HearsShots(float rest = 0);

    /// <summary>Whether there was a shot or an explosion near the player a moment ago, or somebody near fights him.</summary>
    bool IsUnderFire(float rest = 0);

    /// <summary>Whether the police search around the player, or he is wanted and somebody near has just fought him.</summary>
    bool IsHunted { get; }

    /// <summary>Whether the player sits in a vehicle that burns or sinks.</summary>
    bool IsInWreck { get; }
}

public sealed class TroubleManager : Behaviour, ITroubleManager
{
    /// <summary>Seconds.</summary>
    private const float
        Look = 0.5f, // between two looks around
        Echo = 2; // for which a shot counts

    /// <summary>Seconds after a fight for which the player still counts as hunted outside the search.</summary>
    private const float Heels = 5;

    /// <summary>Metres within which somebody who fights the player is near.</summary>
    private const float Fight = 40;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private readonly List<int> near = [];
    private float lastLook = float.NegativeInfinity, lastFight = float.NegativeInfinity;

    public bool IsHunted => policeManager.CurrentCriminalStars() > 0 && (policeManager.PlayerInSearchRadius() || Time.Now - lastFight < Heels);

    public bool IsInWreck => currentActorProcessor.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true }
        || currentActorProcessor.IsCurrentActorHasVehicle(out var driver) && driver.IsVehicleInited()
        && driver.GetVehicleHP() <= driver.GetVehicleMaxHP() * VehicleStatus.Aflame;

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

    /// <summary>Looks around all the time; otherwise the length of the peace would be unknown.</summary>
    protected override void OnFrame() => LookAround();

    private void LookAround()
    {
        if (Time.Now - lastLook < Look) return;
        lastLook = Time.Now;
        if (npcManager.IsPlayerInFight(playerManager.GetPlayerPosition(), Fight, near, out _)) lastFight = Time.Now;
    }
}
