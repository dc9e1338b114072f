namespace Ostrel.Zelkor.Mission;

/// <summary>Knows how near the player's pursuers are.</summary>
public interface ITroubleManager : IBean
{
    /// <summary>Whether the police search around the player, or he is wanted and somebody near has just fought him.</summary>
    bool IsHunted { get; }
}

public sealed class TroubleManager : Behaviour, ITroubleManager
{
    /// <summary>Seconds between two looks around.</summary>
    private const float Look = 0.5f;

    /// <summary>Seconds after a fight for which the player still counts as hunted outside the search.</summary>
    private const float Heels = 5;

    /// <summary>Metres within which somebody who fights the player is near.</summary>
    private const float Fight = 40;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private readonly List<int> near = [];
    private float lastLook = float.NegativeInfinity, lastFight = float.NegativeInfinity;

    public bool IsHunted => policeManager.CurrentCriminalStars() > 0 && (policeManager.PlayerInSearchRadius() || Time.Now - lastFight < Heels);

    protected override void OnFrame()
    {
        if (Time.Now - lastLook < Look) return;
        lastLook = Time.Now;
        if (npcManager.IsPlayerInFight(playerManager.GetPlayerPosition(), Fight, near, out _)) lastFight = Time.Now;
    }
}
