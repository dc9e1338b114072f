/*
 * Compares the vehicles and people in the scenes with what the managers and the player claim to
 * hold. FindFaults has to be called again and again: suspects keeps the time at which a fault was
 * first seen, and only one that lasts is reported. Check judges a single object and relies on
 * shown, which is filled anew in each pass.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Goes through the books of the city: everybody and everything that can be seen belongs to exactly one manager.</summary>
internal sealed class Ledger
{
    private readonly Game game;
    private readonly IPlayerManager player;
    private readonly ICurrentActorProcessor actors;
    private readonly ICheckID[] owners;
    private readonly Dictionary<int, object> shown = [];
    private readonly Dictionary<string, float> suspects = [];

    public Ledger(Game game)
    {
        (this.game, player, actors) = (game, game.Ask<IPlayerManager>(), game.Ask<ICurrentActorProcessor>());
        owners =
        [
            game.Ask<IPedestrianManager>(), (ICheckID)game.Ask<INPCManager>(), (ICheckID)game.Ask<IBossManager>(), game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>(),
            game.Ask<ISpecialVehicleManager>(), game.Ask<ISmartHelicopterManager>(), (ICheckID)game.Ask<IDestroyedVehiclesManager>(),
            (ICheckID)game.Ask<IVehicleDeliveryManager>(),
        ];
    }

    /// <summary>Faults that have lasted longer than it takes to hand something over.</summary>
    public IEnumerable<string> FindFaults()
    {
        const float patience = 3;
        HashSet<string> now = [];
        shown.Clear();
        foreach (var one in game.World.Scenes.FindAll<IWithID>())
            if (one is IVehiclePresenter or IBaseNPCPresenter && Check(one) is { } fault) now.Add(fault);
        // A fault that is missing in one pass is forgotten, and its time starts afresh if it
        // returns.
        foreach (var fault in suspects.Keys.ToArray())
            if (!now.Contains(fault)) suspects.Remove(fault);
        // TryAdd keeps the first time: a fault seen at 10 s is not reported at 12 s, but at 13.5 s
        // it is.
        foreach (var fault in now) suspects.TryAdd(fault, Time.Now);
        return suspects.Where(one => Time.Now - one.Value > patience).Select(static one => one.Key);
    }

    private string? Check(IWithID one)
    {
        // The text is also the key in suspects, so a fault whose holders change counts as a new
        // one.
        var name = $"{one.GetType().Name} {one.ID} ({((Component)one).Object.Name})";
        if (!shown.TryAdd(one.ID, one)) return $"{name} is shown twice, also as {shown[one.ID].GetType().Name}";
        var holders = owners.Where(owner => owner.IsContainsParentId(one.ID) || owner.IsContainsChildId(one.ID)).Select(static owner => owner.GetType().Name).ToList();
        // The player is one holder among the others, so a car that he and a manager both claim is
        // a fault.
        if (player.IsCarIDPlayer(one.ID) || actors.GetCurrentActor() is ICheckID driver && driver.IsContainsChildId(one.ID)) holders.Add("the player");
        return holders.Count == 1 ? null : $"{name} belongs to {(holders.Count == 0 ? "nobody" : string.Join(" and ", holders))}";
    }
}
