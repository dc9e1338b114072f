namespace Ostrel.Zelkor.Mission;

/// <summary>Find a vehicle of one of these models anywhere in the city, and get in.</summary>
public sealed class GetIntoCarTask : AbstractTask
{
    private const float TimeBetweenMassages = 10;
    private const string MessagePrefix = "FindCar";

    /// <summary>The id of the first mark. No entity has such an id.</summary>
    private const int FirstMark = int.MinValue;

    /// <summary>The models, one of which is drawn every time.</summary>
    [SelectiveString("Vehicle")] internal string[] VehiclesToChoseList = [];

    /// <summary>What kind of vehicle each of these models is. Nobody knows an ambulance by its name.</summary>
    internal string[] kinds = [];
    [SelectiveString("TargetMarkNames")] internal string targetMarkName = TargetMarkType.DeliveredVehicle;

    /// <summary>Percent of its health. A vehicle that has no more than this does not count.</summary>
    internal int percentHPCarFail;

    /// <summary>Whether the player may steal the vehicle. If the police hunt him already, they mind that, too.</summary>
    internal bool isNoCrime;

    /// <summary>Metres that the marked vehicle may move between two looks and still count as the same one.</summary>
    private const float Drive = 25;

    /// <summary>Metres. A model that stands this near to the player is not asked for.</summary>
    private const float AtTheDoor = 90;

    private const string WreckedKey = "That one is no longer in one piece. Find another.";

    private VehicleInfo? vehicle;
    private (int Id, int Percent) health;

    /// <summary>The broken vehicle in which the player sits.</summary>
    private int? refused;

    internal string Wanted => vehicle!.GetName();

    private string Kind => QuestReferences.LocalizationManager.Translate(kinds[Array.IndexOf(VehiclesToChoseList, Wanted)]);

    /// <summary>The place of the nearest vehicle of that model.</summary>
    internal Vector3? Nearest { get; private set; }

    private float warningTimerCounter = TimeBetweenMassages;
    private Vector3? end;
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
        QuestReferences.VehicleHelper.GetVehiclePositionsByName(Wanted, percentHPCarFail, out var places);
        // The vehicle into which the player is just getting is in no list.
        if (places.Count == 0 && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is not IGoToCarPlayerActor)
            QuestReferences.VehicleHelper.BringAnother(Wanted, AtTheDoor);
        LeadTo(places);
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
        if (carName != Wanted) return;
        if (health.Id == idCar && health.Percent <= percentHPCarFail)
        {
            Refuse();
            return;
        }
        Accept();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos) => refused = null;

    /// <summary>Also comes right before the player gets into a vehicle. One that he repairs at the wheel is in one piece again.</summary>
    public override void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP)
    {
        health = (ownerID, GetPercent(currentHP, maxHP));
        if (ownerID == refused && health.Percent > percentHPCarFail) Accept();
    }

    public override void QuestFail() => EndWay();

    /// <summary>If the player lost the vehicle and comes back to this task, he looks for the same model.</summary>
    protected override void SetUpTask()
    {
        if (isNoCrime && QuestReferences.PoliceManagerInstance.CurrentCriminalStars() == 0) QuestReferences.PoliceHelper.ChangeFreezeCriminalPoints(true);
        if (vehicle is not null && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive()) Refuse();
        vehicle ??= QuestReferences.Database.GetInfo<VehicleInfo>(Draw());
    }

    private void Accept()
    {
        refused = null;
        EndWay();
        if (isNoCrime) QuestReferences.PoliceHelper.ChangeFreezeCriminalPoints(false);
        FinishTask();
    }

    private void Refuse()
    {
        if (QuestReferences.CurrentActorProcessorInstance.IsCurrentActorHasVehicle(out var driver) && driver.TryGetVehicleId(out var id)) refused = id;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(WreckedKey, MessageType.SitInCar, vehicle!.Icon, MessageIconSize);
    }

    /// <summary>Draws a model. Models that stand near the player are left out if possible: there would be nothing to find.</summary>
    private string Draw()
    {
        var first = World.Random.Range(0, VehiclesToChoseList.Length);
        for (var i = 0; i < VehiclesToChoseList.Length; i++)
            if (VehiclesToChoseList[(first + i) % VehiclesToChoseList.Length] is var name && !IsNear(name)) return name;
        return VehiclesToChoseList[first];
    }

    private bool IsNear(string name)
    {
        QuestReferences.VehicleHelper.GetVehiclePositionsByName(name, percentHPCarFail, out var places);
        foreach (var place in places)
            if (Vector3.Distance(place, QuestReferences.PlayerManagerInstance.GetPlayerPosition()) < AtTheDoor) return true;
        return false;
    }

    protected override void OnCheck() => Require(VehiclesToChoseList.Length > 0 && kinds.Length == VehiclesToChoseList.Length);

    /// <summary>Shows the way to the nearest vehicle, and keeps to that vehicle until another is much nearer.</summary>
    private void LeadTo(IReadOnlyList<Vector3> places)
    {
        var (player, nearest, isStillThere) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), (Vector3?)null, false);
        for (var i = 0; i < places.Count; i++)
        {
            isStillThere |= end is { } old && Vector3.Distance(places[i], old) < Drive;
            if (nearest is not { } best || Vector3.DistanceSquared(places[i], player) < Vector3.DistanceSquared(best, player)) nearest = places[i];
        }
        Nearest = nearest;
        if (nearest is not { } place) EndWay();
        else if (!isStillThere || Vector3.Distance(place, player) < Vector3.Distance(end!.Value, player) / 2)
            QuestReferences.GpsManagerInstance.SetNewDestination((end = place).Value, GpsLineType.QuestMark);
    }

    private void EndWay()
    {
        if (end is null) return;
        end = null;
        QuestReferences.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
    }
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
        if (ids.Count > 0) TurnTo(QuestReferences.VehicleHelper.GetQuestVehicleStatusById(ids[0])!.CurrentPosition);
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
