/*
 * Holds the facts from which challenges count progress, one list for each kind of fact.
 * ChallengeManager adds facts as they are reported, lets the challenges read them through the
 * read-only interface, and then empties the lists together. While a challenge runs this happens
 * every frame, otherwise at each look for a new one. The two managers travel along because
 * challenges need them to recognise the player's own kills and to translate their text.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>What has happened since the challenges were last checked. The same lists are filled again and again.</summary>
public interface IChallengeContext
{
    IReadOnlyList<DeadNPCContainer> DeadNpcContainers { get; }
    IReadOnlyList<TrafficManagerContainer> TrafficManagerContainers { get; }
    IReadOnlyList<VehicleDestroyedContainer> VehicleDestroyedContainers { get; }
    IReadOnlyList<KillPassengerContainer> KillPassengerContainers { get; }
    IReadOnlyList<KickObjectContainer> KickObjectContainers { get; }
    IReadOnlyList<RopeShootTargetContainer> RopeShootTargetContainers { get; }
    IReadOnlyList<KnockDownContainer> KnockDownContainers { get; }
    IPlayerManager PlayerManager { get; }
    ILocalizationManager LocalizationManager { get; }
}

internal sealed class ChallengeContext(IPlayerManager playerManager, ILocalizationManager localizationManager) : IChallengeContext
{
    private readonly List<DeadNPCContainer> deadNpcs = [];
    private readonly List<TrafficManagerContainer> trafficCars = [];
    private readonly List<VehicleDestroyedContainer> vehicles = [];
    private readonly List<KillPassengerContainer> passengers = [];
    private readonly List<KickObjectContainer> kicks = [];
    private readonly List<RopeShootTargetContainer> ropeShots = [];
    private readonly List<KnockDownContainer> knockDowns = [];

    /// <summary>
    /// These properties hand out the live lists, not copies. A challenge that needs a fact after
    /// the check must store it itself, as RopeShootChallenge does with its targets, because
    /// ClearAll empties the very list that it has read.
    /// </summary>
    public IReadOnlyList<DeadNPCContainer> DeadNpcContainers => deadNpcs;
    public IReadOnlyList<TrafficManagerContainer> TrafficManagerContainers => trafficCars;
    public IReadOnlyList<VehicleDestroyedContainer> VehicleDestroyedContainers => vehicles;
    public IReadOnlyList<KillPassengerContainer> KillPassengerContainers => passengers;
    public IReadOnlyList<KickObjectContainer> KickObjectContainers => kicks;
    public IReadOnlyList<RopeShootTargetContainer> RopeShootTargetContainers => ropeShots;
    public IReadOnlyList<KnockDownContainer> KnockDownContainers => knockDowns;
    public IPlayerManager PlayerManager => playerManager;
    public ILocalizationManager LocalizationManager => localizationManager;

    public void Add(DeadNPCContainer fact) => deadNpcs.Add(fact);
    public void Add(TrafficManagerContainer fact) => trafficCars.Add(fact);
    public void Add(VehicleDestroyedContainer fact) => vehicles.Add(fact);
    public void Add(KillPassengerContainer fact) => passengers.Add(fact);
    public void Add(KickObjectContainer fact) => kicks.Add(fact);
    public void Add(RopeShootTargetContainer fact) => ropeShots.Add(fact);
    public void Add(KnockDownContainer fact) => knockDowns.Add(fact);

    /// <summary>
    /// Must run after the challenges have read the lists, and must cover each list. A wreck left in
    /// its list would be counted again at the next check, so one vehicle could pass for two.
    /// </summary>
    public void ClearAll()
    {
        deadNpcs.Clear();
        trafficCars.Clear();
        vehicles.Clear();
        passengers.Clear();
        kicks.Clear();
        ropeShots.Clear();
        knockDowns.Clear();
    }
}
