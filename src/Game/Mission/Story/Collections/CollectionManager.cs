/*
 * Tracks two kinds of collections and pays for them. Pieces of a DroppableCollectionInfo are only
 * counted, with the number saved under the collection's name; pieces of other collections lie at
 * fixed places and are saved one by one. PostResolved reads the collections and restores the
 * completed ones, and a loaded scene then has its pieces laid out. Each collected piece goes to
 * the method for its kind, and both end in CollectionComplete, which pays and then looks for
 * completed sets.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lays out the pieces that the player has not found yet, counts those that people drop, and pays for complete collections. A piece is saved by its
/// number in the list of collection spawners, so new ones must go to the end of the list.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager), typeof(IStorageManager), typeof(IPickupManager))]
public sealed class CollectionManager : Behaviour, ICollectionManager
{
    /// <summary>
    /// Parts of the keys under which progress is saved. The first two are appended to a name, the
    /// last is put before a piece's number, as in CollectionContainers0. With other texts, progress
    /// saved earlier would no longer be found.
    /// </summary>
    private const string CollectionCompletePrefix = "CollectionComplete", CollectionSetCompletePrefix = "CollectionSetComplete",
        ContainerKey = "CollectionContainers";
    private const float IconSize = 65;

    /// <summary>
    /// The keys are compared with the collection's name. A collection without an entry here works
    /// as usual but sends no statistic.
    /// </summary>
    private static readonly Dictionary<string, GameStatisticsType> achievementTypes = new()
    {
        [AchievementTypes.PoliceDropCollection] = GameStatisticsType.DropCopCollection,
        [AchievementTypes.PoliceStarDropCollection] = GameStatisticsType.DropCopStarCollection,
        [AchievementTypes.Biceps] = GameStatisticsType.BicepsCollection,
        [AchievementTypes.Rope] = GameStatisticsType.RopeCollection,
        [AchievementTypes.Hook] = GameStatisticsType.HookCollection,
    };

    /// <summary>The reward for all pieces that lie in the city.</summary>
    internal CollectionRewardContainer specialRewardContainer = new();

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    /// <summary>
    /// Names of the completed collections, filled through Complete both on restoring and on
    /// completion. It ends the counting of droppable pieces and decides whether a set is complete.
    /// </summary>
    private readonly HashSet<string> completedCollections = [];
    private List<CollectionSetInfo> collectionSets = [];
    private List<CollectionInfo> collectionTypes = [];
    /// <summary>
    /// Null until a scene with at least one collection piece has loaded. Once it is filled, later
    /// scene loads lay out nothing more.
    /// </summary>
    private CollectionContainer[]? collectionContainers;

    public void PostResolved()
    {
        collectionTypes = databaseManager.GetAllInfoByType<CollectionInfo>();
        collectionSets = databaseManager.GetAllInfoByType<CollectionSetInfo>();
        loadSceneManager.AddListener<LoadSceneEvent>(LoadCollectionPickupFromHelper, EventContextType.Scene);
        pickupManager.AddListener<PickupCollectedEvent>(PickupCollectedHandler, EventContextType.Scene);
        // Restoring pays nothing, but Complete saves the keys in Opens again. A key added to a
        // collection's Opens later is therefore also set for players who had already completed it.
        foreach (var collection in collectionTypes)
            if (preferenceManager.LoadValue(collection.GetName() + CollectionCompletePrefix, false)) Complete(collection);
    }

    public int GetCollectionsTypeCount() => collectionTypes.Count;

    public void GetCollectionsCountsByType(CollectionInfo collection, out int total, out int pickedUp)
    {
        (total, pickedUp) = (0, 0);
        foreach (var piece in collectionContainers ?? [])
        {
            if (piece.CollectionInfo.GetName() != collection.GetName()) continue;
            total++;
            if (piece.IsCollected) pickedUp++;
        }
    }

    private void LoadCollectionPickupFromHelper(SceneEventParametrs parametrs)
    {
        if (collectionContainers is not null || parametrs.Scene?.Find<PickupSpawnerHelper>() is not { } helper) return;
        List<CollectionContainer> pieces = [];
        foreach (var spawner in helper.PickupSpawners)
        {
            if (databaseManager.GetInfo<PickupInfo>(spawner.PickupName) is not CollectionPickup pickup) continue;
            // The number counts collection pieces only. With spawners for some other pickup, piece
            // A and piece B, A gets 0 and B gets 1, so other pickups may be added anywhere without
            // shifting the saved numbers.
            var piece = new CollectionContainer(databaseManager.GetInfo<CollectionInfo>(pickup.CollectionName), pieces.Count);
            piece.IsCollected = preferenceManager.LoadValue(ContainerKey + piece.Index, false);
            // A piece found earlier gets no pickup and keeps Id -1, but it still joins the list.
            // Otherwise the totals would shrink and the numbers of the pieces after it would
            // shift.
            if (!piece.IsCollected)
                piece.Id = pickupManager.CreatePickupNonConsumable(spawner.PickupName, 1, spawner.Transform.Position, spawner.Transform.Rotation, false, false);
            pieces.Add(piece);
        }
        if (pieces.Count > 0) collectionContainers = [.. pieces];
    }

    private void PickupCollectedHandler(PickupEventParameters parameters)
    {
        if (parameters.info is not CollectionPickup pickup) return;
        var collection = databaseManager.GetInfo<CollectionInfo>(pickup.CollectionName);
        // Sent before the split, so droppable pieces are reported even when their collection is
        // already complete.
        if (achievementTypes.TryGetValue(collection.GetName(), out var statistic)) gameStatisticsManager.SendSimpleEvent(statistic, 1);
        if (collection is DroppableCollectionInfo droppable) PickupDroppableCollection(droppable);
        else PickupSimpleCollection(collection, parameters.Id);
    }

    private void PickupDroppableCollection(DroppableCollectionInfo collection)
    {
        if (completedCollections.Contains(collection.GetName())) return;
        var count = preferenceManager.LoadValue(collection.GetName(), 0) + 1;
        preferenceManager.SaveValue(collection.GetName(), count);
        ShowCount(collection, count, collection.CollectionCount);
        // Not a test for equality, because the saved count may already be past the goal. If 12
        // were saved and CollectionCount is now 10, the next piece gives 13 and completes the
        // collection.
        if (count >= collection.CollectionCount) CollectionComplete(collection);
    }

    private void PickupSimpleCollection(CollectionInfo collection, int id)
    {
        // A piece that somebody has dropped is not in the list of those that lie in the city.
        if (Array.Find(collectionContainers ?? [], piece => piece.Id == id) is not { IsCollected: false } found) return;
        // Must be set before the counting below, which has to include this piece: with 2 of 3
        // found earlier, the third gives 3/3 and completes the collection.
        found.IsCollected = true;
        preferenceManager.SaveValue(ContainerKey + found.Index, true);
        GetCollectionsCountsByType(collection, out var total, out var pickedUp);
        ShowCount(collection, pickedUp, total);
        if (pickedUp == total) CollectionComplete(collection);
        // True when the last missing piece in the city is found, provided that more than one
        // collection exists. A piece gets past the check above only once, so later pickups do not
        // pay this again.
        if (collectionTypes.Count > 1 && Array.TrueForAll(collectionContainers!, static piece => piece.IsCollected))
        {
            Give(specialRewardContainer.rewardExp, specialRewardContainer.rewards);
            Run(ShowSpecialReward(TilesOf(specialRewardContainer.rewards)));
        }
    }

    private void ShowCount(CollectionInfo collection, int count, int total)
    {
        // The first find is named, so that the player knows what to look for. Pieces that people drop come often, so they are named only once.
        if (count == 1 || collection is not DroppableCollectionInfo)
            commonGameUIController.CreateInGameLocalisationMessage($"~{collection.TitleKey}~", MessageType.Collect, null, IconSize);
        commonGameUIController.CreateInGameMessage($"{count}/{total}", MessageType.Collect, collection.Icon, IconSize);
    }

    private void CollectionComplete(CollectionInfo collection)
    {
        GiveReward(collection.GetRewardExp(), collection.GetRewards());
        preferenceManager.SaveValue(collection.GetName() + CollectionCompletePrefix, true);
        // Must come before the loop, since the sets are tested against completedCollections and
        // this collection may be the one they lacked.
        Complete(collection);
        foreach (var set in collectionSets)
        {
            var key = set.GetName() + CollectionSetCompletePrefix;
            // The saved key keeps a set from being paid twice. One collection can complete several
            // sets. A set without names counts as complete, because All is true for an empty list.
            if (preferenceManager.LoadValue(key, false) || !set.CollectionSetNames.All(completedCollections.Contains)) continue;
            GiveReward(set.CollectionRewardContainer.rewardExp, set.CollectionRewardContainer.rewards);
            preferenceManager.SaveValue(key, true);
        }
    }

    private void Complete(CollectionInfo collection)
    {
        completedCollections.Add(collection.GetName());
        foreach (var key in collection.Opens) preferenceManager.SaveValue(key, true);
    }

    private void GiveReward(int experience, IReadOnlyList<CollectionReward> rewards)
    {
        Give(experience, rewards);
        Show(TilesOf(rewards));
    }

    /// <summary>
    /// Only builds what the reward view shows and hands nothing over; that is the task of Give.
    /// </summary>
    private List<RewardItem> TilesOf(IReadOnlyList<CollectionReward> rewards)
    {
        var tiles = new List<RewardItem>();
        storageManager.GetUIRewardItems(rewards, tiles);
        return tiles;
    }

    /// <summary>
    /// Hands rewards over without opening the view, so that the city reward can be given at once
    /// and shown later. With 0 experience there is neither a gain nor a message.
    /// </summary>
    private void Give(int experience, IReadOnlyList<CollectionReward> rewards)
    {
        if (experience > 0)
        {
            expManager.AddExperience((float)experience);
            commonGameUIController.CreateInGameLocalisationMessage($"+{experience} ~EXP~", MessageType.Experience, null, IconSize);
        }
        foreach (var reward in rewards) storageManager.GiveReward(reward);
    }

    private void Show(List<RewardItem> tiles)
    {
        // The view is closed before it is opened again, for instance when a collection's reward is
        // followed at once by that of its set.
        if (gameRewardView.IsActive()) gameRewardView.Close();
        gameRewardView.Open(tiles);
    }

    /// <summary>Waits until the reward for the last collection has left the screen.</summary>
    private IEnumerator<Wait> ShowSpecialReward(List<RewardItem> tiles)
    {
        yield return Wait.Step;
        Show(tiles);
    }

    /// <summary>A piece that lies in the city.</summary>
    private sealed class CollectionContainer(CollectionInfo collection, int index)
    {
        /// <summary>
        /// Matches the Id reported when a pickup is collected. It stays -1 if no pickup was created
        /// for the piece.
        /// </summary>
        public int Id { get; set; } = -1;
        public CollectionInfo CollectionInfo => collection;
        public int Index => index;
        public bool IsCollected { get; set; }
    }
}
