namespace Ostrel.Zelkor.Mission;

/// <summary>Find a vehicle of one of these models anywhere in the city, and get in.</summary>
public sealed class GetIntoCarTask : AbstractTask
{
    private const float TimeBetweenMassages = 10;
    private const string MessagePrefix = "FindCar";

    /// <summary>Metres from the player at which another vehicle is brought if there is none in the city.</summary>
    private const float Away = 90;

    /// <summary>The id of the first mark. No entity has such an id.</summary>
    private const int FirstMark = int.MinValue;

    /// <summary>The models, one of which is drawn every time.</summary>
    [SelectiveString("Vehicle")] internal string[] VehiclesToChoseList = [];

    /// <summary>What kind of vehicle each of these models is. Nobody knows an ambulance by its name.</summary>
    internal string[] kinds = [];
    [SelectiveString("TargetMarkNames")] internal string targetMarkName = TargetMarkType.DeliveredVehicle;

    private VehicleInfo? vehicle;

    internal string Wanted => vehicle!.GetName();

    private string Kind => QuestReferences.LocalizationManager.Translate(kinds[Array.IndexOf(VehiclesToChoseList, Wanted)]);

    /// <summary>The place of the nearest vehicle of that model.</summary>
    internal Vector3? Nearest { get; private set; }

    private float warningTimerCounter = TimeBetweenMassages;
    private string errand = "", namedErrand = "";

    /// <summary>The errand, with the kind of vehicle if the text has a gap for it.</summary>
    internal string Name(string text)
    {
        if (vehicle is not null && text != errand)
            (errand, namedErrand) = (text, string.Format(text, Kind));
        return namedErrand;
    }

    public override void UpdateProcess()
    {
        QuestReferences.VehicleHelper.GetVehiclePositionsByName(Wanted, out var places);
        // The vehicle into which the player is just getting is in no list.
        if (places.Count == 0 && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is not IGoToCarPlayerActor)
            QuestReferences.VehicleHelper.BringAnother(Wanted, Away);
        var player = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        Nearest = places.Count > 0 ? places.MinBy(place => Vector3.DistanceSquared(place, player)) : null;
        for (var i = 0; i < places.Count; i++)
            QuestReferences.TargetMarkManagerInstance.SetTarget(targetMarkName, FirstMark + i, places[i], Vector3.UnitY);
        if (warningTimerCounter < TimeBetweenMassages)
        {
            warningTimerCounter += Time.Delta;
            return;
        }
        warningTimerCounter = 0;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameMessage($"{QuestReferences.LocalizationManager.Translate(MessagePrefix)} {Kind}",
            MessageType.SitInCar, vehicle!.Icon, MessageIconSize);
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (carName == Wanted) FinishTask();
    }

    protected override void SetUpTask() =>
        (vehicle, errand) = (QuestReferences.Database.GetInfo<VehicleInfo>(VehiclesToChoseList[World.Random.Range(0, VehiclesToChoseList.Length)]), "");

    protected override void OnCheck() => Require(VehiclesToChoseList.Length > 0 && kinds.Length == VehiclesToChoseList.Length);
}

/// <summary>Get into a vehicle that the quest has brought.</summary>
public sealed class GetIntoSpawnedCarTask : AbstractTask
{
    internal VehicleGroup vehicleGroup = VehicleGroup.Player;

    /// <summary>Whether a lesson waits for the player to get in.</summary>
    internal bool isLesson;

    private readonly List<int> ids = [];

    public override bool WaitsForDriver => true;

    public override void UpdateProcess()
    {
        if (QuestReferences.PlayerManagerInstance.IsPlayerCarDrive() && ids.Exists(QuestReferences.PlayerManagerInstance.IsCarIDPlayer))
        {
            // The player sat in it before he was asked to.
            Arrive();
            return;
        }
        foreach (var id in ids) QuestReferences.VehicleHelper.PullOutOfWater(id);
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (ids.Contains(idCar)) Arrive();
    }

    protected override void SetUpTask()
    {
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(vehicleGroup, ids);
        // A player who goes on where he had lost starts in the vehicle.
        if (HeadStart > 0 && ids.Count > 0 && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is IAvailableToDriveActor walker)
            walker.SitDownIn(ids[0]);
    }

    private void Arrive()
    {
        if (isLesson) QuestReferences.TutorialManagerInstance.SideRelease();
        isLesson = false;
        FinishTask();
    }
}

/// <summary>An arrow above a vehicle.</summary>
internal sealed class Arrow
{
    private SceneObject? shown;

    public bool IsShown => shown.IsAlive;

    public void Show(QuestReferencesContainer references, Template template, Vector3 place)
    {
        Hide(references);
        shown = references.PoolManagerInstance.GetFromPool(template, place, Quaternion.Identity);
    }

    public void Follow(Vector3 place) => shown?.Transform.Position = place;

    public void Hide(QuestReferencesContainer references)
    {
        if (shown.IsAlive) references.PoolManagerInstance.ReturnToPool(shown);
        shown = null;
    }
}
