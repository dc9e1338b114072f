using System.Text;

namespace Ostrel.Zelkor.Mission;

/// <summary>Be the first to drive past all way points. Rivals drive the same way.</summary>
public sealed class RaceTask : AbstractTask
{
    private const string GoTag = "GO";
    private const string PlayerName = "Player";
    private const string ThrownOutKey = "Get back in, or take another. Just not one of theirs.";
    private const string AstrayKey = "That's not the way. Back to the yellow mark.";
    private const string AboveKey = "The race goes on below you. Back to the yellow mark.";
    private const string OnFootKey = "You got out. They drove on.", DrownedKey = "First place goes to the water.";
    private const int CountFrom = 3;

    /// <summary>Seconds that a new place must last before it is told: side by side it changes with every metre.</summary>
    private const float Settled = 0.8f;

    /// <summary>Metres of the road ahead that are shown, so that nobody meets a corner unprepared.</summary>
    private const float Preview = 140;

    /// <summary>Metres from his next point at which the player sees it.</summary>
    private const float Beside = 60;

    /// <summary>A new place is told while he drives.</summary>
    private const float PlaceSize = 0.4f;

    /// <summary>
    /// However well he drives, somebody stays in his mirror: whoever drops so many metres further behind than his place there is set down
    /// in it, as long as nobody sees it. The first of them has his so many metres behind the player, and each other one as many behind the one before.
    /// </summary>
    private const float Dropped = 40, InMirror = 60;

    /// <summary>A rival who was no nearer than this, in metres, still drives to that point: he would get lost between houses.</summary>
    private const float KeepsToRoad = 20;

    /// <summary>
    /// Metres from a point within which it counts although he has cut its corner, or was carried out of it, and drives on. From farther off he has to
    /// go back, and is told so.
    /// </summary>
    private const float Cut = 70;

    /// <summary>Metres above the road from which on one is over the roof of a tunnel, and in which a roof is looked for.</summary>
    private const float AboveRoof = 6, HighestRoof = 60;

    /// <summary>How near counts as past, in metres.</summary>
    internal float reachPointDistance = 3;
    internal Racer[] racers = [];

    /// <summary>What the rivals do until they set off.</summary>
    internal CarBehaviourType carBehaviourType = CarBehaviourType.QuestChaseCar;

    /// <summary>The last is the finish.</summary>
    internal Transform[] wayPoints = [];

    /// <summary>The way of the player and of all other boats, if it is a race on the water. Cars keep to the road.</summary>
    internal Transform[] playerWayPoints = [];
    internal float clearAreaRadius = 2;

    /// <summary>What tunnels are built of.</summary>
    internal LayerMask roofLayerMask;

    /// <summary>Stands at the player's next way point.</summary>
    internal Template reachPointPrefab = null!;

    /// <summary>On the water no road shows how it goes on: this stands at the point after the next.</summary>
    internal Template? pointAfterPrefab;

    /// <summary>Points the way on: on the water at the next point, and on the road at the next corner.</summary>
    internal Template? turnPrefab;

    /// <summary>Takes its place at a corner while the player is too fast for it.</summary>
    internal Template? brakePrefab;

    /// <summary>Hangs over the line at which a race ends.</summary>
    internal Template finishPrefab = null!;

    /// <summary>Those who race, the nearest to the finish first. The player joins them at the start.</summary>
    private readonly List<SpeedRacer> racersRuntime = [];

    /// <summary>Those who have arrived, in their order.</summary>
    private readonly List<SpeedRacer> totalRacers = [];

    private SpeedRacer player = null!;
    private RaceSigns? signs;
    private readonly RivalPace pace = new();
    private bool countdown, isRaceActive, tableResultsShowed, isAstray, isAbove;
    private float currentTime, placeSince;
    private int timerCountdown, playerPlace, toldPlace;
    private (int From, int To) shownWay;
    private DateTime raceTime;

    /// <summary>The way that the player still has before him.</summary>
    internal IEnumerable<Transform> Ahead => player.Course.Points.Skip(player.CurrentPointIndex);

    /// <summary>The racers, and the way that each still has before him, in metres.</summary>
    internal IEnumerable<(string Name, float Left)> Rests => racersRuntime.Select(static racer => (racer.DriverName, racer.DistanceToFinish));

    public override bool WaitsForDriver => !IsPlayerDriving;

    /// <summary>Whoever was thrown out, or has no car any more, is still in the race. Whoever opens the door himself is not.</summary>
    public override string? ErrandKey => !isRaceActive || tableResultsShowed ? errandKey
        : !QuestReferences.CurrentActorProcessorInstance.IsCurrentActorHasVehicle() ? ThrownOutKey : isAbove ? AboveKey : isAstray ? AstrayKey : errandKey;

    public override void UpdateProcess()
    {
        if (countdown && (currentTime -= Time.Delta) < timerCountdown) CountDown(timerCountdown--);
        if (!FollowRivals())
        {
            Lose();
            return;
        }
        if (QuestReferences.PlayerHelper.HasDrowned)
        {
            Lose(DrownedKey);
            return;
        }
        FollowPlayer();
        if (!isRaceActive) return;
        racersRuntime.Sort(static (a, b) => a.DistanceToFinish.CompareTo(b.DistanceToFinish));
        ShowPlace();
        ShowTime();
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (IsRival(vehicleID)) Lose();
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (IsRival(idCar)) Lose();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos) => Lose(OnFootKey);
    public override void QuestFail() => ClearTask();

    protected override void SetUpTask()
    {
        ClearTask();
        totalRacers.Clear();
        (countdown, tableResultsShowed, isAstray, isAbove) = (true, false, false, false);
        (currentTime, timerCountdown, playerPlace, toldPlace, shownWay) = (CountFrom, CountFrom, 0, 0, (-1, -1));
        var course = new RaceCourse(wayPoints);
        var river = playerWayPoints.Length > 0 ? new RaceCourse(playerWayPoints) : course;
        player = new(PlayerName, river);
        foreach (var racer in racers)
        {
            var place = racer.SpawnPosition;
            QuestReferences.SpawnCleaner.Clear(place.Position, clearAreaRadius);
            var id = QuestReferences.VehicleHelper.SpawnQuestCarAtPosition(racer.VehicleName, racer.NpcNames, carBehaviourType, place.Position, place.Rotation,
                VehicleGroup.Enemy, [.. wayPoints.Select(static point => point.Position)], racer.SpeedLimit);
            var isBoat = QuestReferences.SpecialVehicleManagerInstance.IsSpecialVehicle(racer.VehicleName);
            var rival = new SpeedRacer(racer.DriverName, isBoat ? river : course) { SpawnedEnemyCarId = id, Speed = racer.SpeedLimit, IsBoat = isBoat };
            rival.RedArrow.Show(QuestReferences, QuestReferences.RedArrowPrefab, place.Position);
            racersRuntime.Add(rival);
        }
        pace.Begin(racersRuntime);
        signs = new(QuestReferences, player.Course);
        signs.Put(reachPointPrefab, pointAfterPrefab, turnPrefab, brakePrefab, finishPrefab, reachPointDistance);
    }

    protected override void OnCheck() => Require(reachPointPrefab is not null && finishPrefab is not null && wayPoints.Length > 0 && reachPointDistance > 0);

    private void CountDown(int count)
    {
        if (count == 3) QuestReferences.PlayerHelper.IsCarAccelerationAllowed = false;
        // They need a moment to get going.
        if (count == 2)
            foreach (var rival in racersRuntime) QuestReferences.SmartCarManagerInstance.SetCarBehaviour(rival.SpawnedEnemyCarId, CarBehaviourType.QuestWayPointsCar);
        var text = count > 0 ? $"{count}" : QuestReferences.LocalizationManager.Translate(GoTag);
        QuestReferences.RaceResultsUiControllerInstance.Announce(text);
        QuestReferences.SoundManager.Play(count > 0 ? SoundType.MenuTabSelect : SoundType.Jumper, 0);
        if (count > 0) return;
        QuestReferences.PlayerHelper.IsCarAccelerationAllowed = true;
        countdown = false;
        racersRuntime.Add(player);
        raceTime = default;
        isRaceActive = true;
        QuestReferences.RaceResultsUiControllerInstance.DisplayRaceTime(raceTime);
        QuestReferences.RaceResultsUiControllerInstance.ActivateRaceView(true);
    }

    /// <summary>False if one of them is gone.</summary>
    private bool FollowRivals()
    {
        pace.Watch(QuestReferences.PlayerManagerInstance.GetPlayerVelocity().Length());
        foreach (var rival in racersRuntime)
        {
            if (rival == player) continue;
            if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(rival.SpawnedEnemyCarId) is not { } status) return false;
            var isAtFinish = Vector3.Distance(rival.Course.Finish, status.CurrentPosition) <= reachPointDistance;
            Follow(rival, status.CurrentPosition, canPass: true);
            status.PassWayPoints(MathF.Min(reachPointDistance, KeepsToRoad));
            if (isAtFinish) Arrive(rival);
            if (isRaceActive)
            {
                if (!rival.IsBoat) KeepInMirror(rival);
                pace.Urge(rival, GetPlaceOfRivals(rival), player);
            }
            if (!rival.IsBoat) QuestReferences.SmartCarManagerInstance.SetSpeedLimit(rival.SpawnedEnemyCarId, rival.Pace);
            else if (!countdown)
                QuestReferences.SpecialVehicleManagerInstance.Sail(rival.SpawnedEnemyCarId, rival.Course.Points[rival.CurrentPointIndex].Position, rival.IsFinished ? 0 : rival.Pace);
            rival.RedArrow.Follow(status.CurrentPosition);
        }
        return true;
    }

    /// <summary>1 for the first of them.</summary>
    private int GetPlaceOfRivals(SpeedRacer rival)
    {
        var place = 1;
        foreach (var other in racersRuntime)
            if (other != player && other.DistanceToFinish < rival.DistanceToFinish) place++;
        return place;
    }

    private void KeepInMirror(SpeedRacer rival)
    {
        var (course, left) = (rival.Course, player.DistanceToFinish + InMirror * GetPlaceOfRivals(rival));
        if (rival.IsFinished || rival.DistanceToFinish < left + Dropped) return;
        var at = player.CurrentPointIndex;
        while (at > 0 && course.GetRest(at) < left) at--;
        var speed = MathF.Max(rival.Speed, QuestReferences.PlayerManagerInstance.GetPlayerVelocity().Length());
        if (at > 0 && QuestReferences.VehicleHelper.BringBack(rival.SpawnedEnemyCarId, course.Points, at, speed)) rival.CurrentPointIndex = at + 1;
    }

    private void FollowPlayer()
    {
        var place = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        isAbove = LeadToMouth(place);
        var next = player.Course.Points[player.CurrentPointIndex].Position;
        signs?.MoveTo(player.CurrentPointIndex);
        if (playerWayPoints.Length > 0) signs?.ShowPointAfter(player.CurrentPointIndex);
        QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(next);
        Follow(player, place, canPass: !isAbove && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive());
        if (playerWayPoints.Length == 0)
        {
            ShowRoad(place);
            signs?.ShowCorner(player.CurrentPointIndex, place, passes: Cut);
            signs?.WarnOfCorner(place, PlaceSize);
            CallBack(place);
        }
        if (player.CurrentPointIndex < player.Course.Last || Vector3.Distance(player.Course.Finish, place) > reachPointDistance) return;
        Arrive(player);
        if (tableResultsShowed) return;
        tableResultsShowed = true;
        ShowTableResults();
    }

    /// <summary>Driving over a tunnel in place of through it, he sees the mark before it, and not somewhere below the ground.</summary>
    private bool LeadToMouth(Vector3 place)
    {
        var (points, at) = (player.Course.Points, player.CurrentPointIndex);
        if (place.Y < points[at].Position.Y + AboveRoof) return false;
        var isUnderRoof = IsUnderRoof(at);
        if (!isUnderRoof && (at == player.Course.Last || !IsUnderRoof(at + 1))) return false;
        while (at > 0 && IsUnderRoof(at)) at--;
        player.CurrentPointIndex = at;
        return true;

        // From above: a hill has no inside.
        bool IsUnderRoof(int index) => Physics.Line(points[index].Position + Vector3.UnitY * HighestRoof, points[index].Position + Vector3.UnitY, out _, new(roofLayerMask));
    }

    /// <summary>
    /// If he has missed a point, or has left the road beside it, he is led straight back to it. From further away the streets lead there.
    /// </summary>
    private void ShowRoad(Vector3 place)
    {
        var (course, at) = (player.Course, player.CurrentPointIndex);
        var isNear = Vector3.Distance(course.Points[at].Position, place) < Beside;
        var to = at;
        while (isNear && to < course.Last && course.GetRest(at) - course.GetRest(to) < Preview) to++;
        if ((at, to) == shownWay) return;
        shownWay = (at, to);
        QuestReferences.GpsManagerInstance.SetWay(course.Points[at..(to + 1)].Select(static point => point.Position), GpsLineType.QuestMark);
    }

    private void CallBack(Vector3 place)
    {
        var before = isAstray;
        // The first point lies farther off from the start.
        isAstray = isAbove || player.CurrentPointIndex > 0 && Vector3.Distance(player.Course.Points[player.CurrentPointIndex].Position, place) > (before ? Beside : Cut);
        if (isAstray && !before) Tell(isAbove ? AboveKey : AstrayKey);
    }

    private void Follow(SpeedRacer racer, Vector3 place, bool canPass)
    {
        var distance = Vector3.Distance(place, racer.Course.Points[racer.CurrentPointIndex].Position);
        if (!racer.IsFinished) racer.DistanceToFinish = racer.Course.GetRest(racer.CurrentPointIndex) + distance;
        if (!canPass || racer.CurrentPointIndex == racer.Course.Last) return;
        if (distance <= reachPointDistance || distance <= Cut && Vector3.Distance(place, racer.Course.Points[racer.CurrentPointIndex + 1].Position) < distance) racer.CurrentPointIndex++;
    }

    private void Arrive(SpeedRacer racer)
    {
        if (racer.IsFinished) return;
        (racer.IsFinished, racer.DistanceToFinish) = (true, 0);
        totalRacers.Add(racer);
    }

    private void ShowPlace()
    {
        var place = racersRuntime.IndexOf(player) + 1;
        if (place != playerPlace)
        {
            (playerPlace, placeSince) = (place, Time.Now);
            QuestReferences.RaceResultsUiControllerInstance.DisplayPlayerPlace(place, racersRuntime.Count);
        }
        if (place == toldPlace || signs is { IsTooFast: true } || Time.Now - placeSince < Settled) return;
        // On the line nobody has earned his place yet.
        if (toldPlace > 0) QuestReferences.RaceResultsUiControllerInstance.Announce($"{place}/{racersRuntime.Count}", PlaceSize);
        toldPlace = place;
    }

    private void ShowTime()
    {
        var before = raceTime.Second;
        raceTime = raceTime.AddSeconds(Time.Delta);
        if (raceTime.Second != before) QuestReferences.RaceResultsUiControllerInstance.DisplayRaceTime(raceTime);
    }

    private void ShowTableResults()
    {
        // Those who are still on the way follow those who have arrived, the nearest to the finish first, whatever way they have left.
        foreach (var racer in racersRuntime)
            if (!racer.IsFinished) racer.DistanceToFinish = Vector3.Distance(racer.Course.Finish, QuestReferences.VehicleHelper.GetQuestVehicleStatusById(racer.SpawnedEnemyCarId)!.CurrentPosition);
        totalRacers.AddRange(racersRuntime.Where(static racer => !racer.IsFinished).OrderBy(static racer => racer.DistanceToFinish));
        var table = new StringBuilder();
        for (var i = 0; i < totalRacers.Count; i++)
            table.Append(i + 1).Append("     ").Append(QuestReferences.LocalizationManager.Translate(totalRacers[i].DriverName)).Append('\n');
        var hasWon = totalRacers[0] == player;
        QuestReferences.RaceResultsUiControllerInstance.ShowResults(table.ToString(), () =>
        {
            if (!hasWon)
            {
                Lose();
                return;
            }
            ClearTask();
            FinishTask();
        });
    }

    private bool IsRival(int id) => racersRuntime.Exists(racer => racer != player && racer.SpawnedEnemyCarId == id);

    /// <param name="why">If he has not seen it in the table he is told.</param>
    private void Lose(string? why = null)
    {
        ClearTask();
        if (why is not null) Tell(why);
        QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    private void ClearTask()
    {
        QuestReferences.RaceResultsUiControllerInstance.ActivateRaceView(false);
        foreach (var racer in racersRuntime)
        {
            // Cars drive off by themselves.
            if (racer.IsBoat) QuestReferences.VehicleHelper.RemoveCarById(racer.SpawnedEnemyCarId);
            if (racer != player) QuestReferences.VehicleHelper.RemoveVehicleFromQuest(racer.SpawnedEnemyCarId);
            racer.RedArrow.Hide(QuestReferences);
        }
        racersRuntime.Clear();
        signs?.Clear();
        signs = null;
        isRaceActive = false;
        QuestReferences.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
    }
}
