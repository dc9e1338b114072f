using System.Text;

namespace Ostrel.Zelkor.Mission;

/// <summary>Be the first to drive past all way points. The rivals have the same course.</summary>
public sealed class RaceTask : AbstractTask
{
    private const string GoTag = "GO";
    private const string PlayerName = "Player";
    private const string SeatLostKey = "Get back in, or take another. Just not one of theirs.";
    private const string AstrayKey = "That's not the way. Back to the yellow mark.";
    private const string OnFootKey = "You got out. They drove on.";
    private const string RivalOutKey = "One of them is out of the race. Now nobody can win it.", RivalsCarKey = "You can't win in a rival's car.";
    private const int CountFrom = 3;

    /// <summary>Seconds that a new place must last before it is announced. When cars drive side by side, it changes all the time.</summary>
    private const float Settled = 0.8f;

    /// <summary>Metres of the road ahead that the map shows, so that the player can prepare for the corners.</summary>
    private const float Preview = 140;

    /// <summary>Metres from his next point within which the player is shown the road after it.</summary>
    private const float Beside = 60;

    /// <summary>The size in which a new place is announced while the player drives.</summary>
    private const float PlaceSize = 0.4f;

    /// <summary>Metres from a point within which a rival has to pass. If he could take a wider turn, he would get lost between the houses.</summary>
    private const float KeepsToRoad = 20;

    /// <summary>Metres from his next point beyond which a player is told to go back to it.</summary>
    private const float Astray = 70;

    /// <summary>Metres from a point within which a racer has passed it.</summary>
    internal float reachPointDistance = 3;
    internal Racer[] racers = [];

    /// <summary>The behaviour of the rivals until the start.</summary>
    internal CarBehaviourType carBehaviourType = CarBehaviourType.QuestChaseCar;

    /// <summary>The course for cars. Its last point is the finish.</summary>
    internal Transform[] wayPoints = [];

    /// <summary>The course for boats, including the player's. Empty for races on the road.</summary>
    internal Transform[] playerWayPoints = [];
    internal float clearAreaRadius = 2;

    /// <summary>The sign at the player's next point.</summary>
    internal Template reachPointPrefab = null!;

    /// <summary>The sign at the point after the next one. Needed on the water, where there is no road to see.</summary>
    internal Template? pointAfterPrefab;

    /// <summary>Points to the next part of the course: on the water it stands at the next point, on the road at the next corner.</summary>
    internal Template? turnPrefab;

    /// <summary>Takes the place of that sign while the player is too fast for the corner.</summary>
    internal Template? brakePrefab;

    /// <summary>The sign over the finish.</summary>
    internal Template finishPrefab = null!;

    /// <summary>All racers, the nearest to the finish first. The player is added at the start.</summary>
    private readonly List<SpeedRacer> racersRuntime = [];

    /// <summary>The racers who have arrived, in their order.</summary>
    private readonly List<SpeedRacer> totalRacers = [];

    private SpeedRacer player = null!;
    private RaceSigns? signs;
    private bool countdown, isRaceActive, tableResultsShowed, isAstray;
    private float currentTime, placeSince;
    private int timerCountdown, playerPlace, toldPlace;
    private (int From, int To) shownWay;
    private DateTime raceTime;

    /// <summary>The points that the player still has to pass.</summary>
    internal IEnumerable<Transform> Ahead => player.Course.Points.Skip(player.CurrentPointIndex);

    /// <summary>The racers and their distances to the finish, in metres.</summary>
    internal IEnumerable<(string Name, float Left)> Rests => racersRuntime.Select(static racer => (racer.DriverName, racer.DistanceToFinish));

    public override bool WaitsForDriver => !IsPlayerDriving;

    /// <summary>A player who has lost his seat or his car is still in the race. One who gets out by himself has lost.</summary>
    public override string? ErrandKey => !isRaceActive || tableResultsShowed ? errandKey
        : !QuestReferences.CurrentActorProcessorInstance.IsCurrentActorHasVehicle() ? SeatLostKey : isAstray ? AstrayKey : errandKey;

    public override void UpdateProcess()
    {
        if (countdown && (currentTime -= Time.Delta) < timerCountdown) CountDown(timerCountdown--);
        if (!FollowRivals())
        {
            Lose(RivalOutKey);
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
        if (IsRival(vehicleID)) Lose(RivalOutKey);
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (IsRival(idCar)) Lose(RivalsCarKey);
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos) => Lose(OnFootKey);
    public override void QuestFail() => ClearTask();

    protected override void SetUpTask()
    {
        ClearTask();
        totalRacers.Clear();
        (countdown, tableResultsShowed, isAstray) = (true, false, false);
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
        signs = new(QuestReferences, player.Course);
        signs.Put(reachPointPrefab, pointAfterPrefab, turnPrefab, brakePrefab, finishPrefab, reachPointDistance);
    }

    protected override void OnCheck() => Require(reachPointPrefab is not null && finishPrefab is not null && wayPoints.Length > 0 && reachPointDistance > 0);

    private void CountDown(int count)
    {
        if (count == 3) QuestReferences.PlayerHelper.IsCarAccelerationAllowed = false;
        // The rivals set off a little earlier, because they need a moment to get going.
        if (count == 2)
            foreach (var rival in racersRuntime)
                QuestReferences.SmartCarManagerInstance.SetCarBehaviour(rival.SpawnedEnemyCarId, CarBehaviourType.QuestWayPointsCar);
        var text = count > 0 ? $"{count}" : QuestReferences.LocalizationManager.Translate(GoTag);
        QuestReferences.RaceResultsUiControllerInstance.Announce(text);
        if (count > 0) RaceSigns.Beep(QuestReferences.SoundManager);
        else QuestReferences.SoundManager.Play(SoundType.Jumper, 0);
        if (count > 0) return;
        QuestReferences.PlayerHelper.IsCarAccelerationAllowed = true;
        countdown = false;
        racersRuntime.Add(player);
        raceTime = default;
        isRaceActive = true;
        QuestReferences.RaceResultsUiControllerInstance.DisplayRaceTime(raceTime);
        QuestReferences.RaceResultsUiControllerInstance.ActivateRaceView(true);
    }

    /// <summary>False if a rival is gone.</summary>
    private bool FollowRivals()
    {
        foreach (var rival in racersRuntime)
        {
            if (rival == player) continue;
            if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(rival.SpawnedEnemyCarId) is not { } status) return false;
            var isAtFinish = Vector3.Distance(rival.Course.Finish, status.CurrentPosition) <= reachPointDistance;
            Follow(rival, status.CurrentPosition, canPass: true);
            status.PassWayPoints(MathF.Min(reachPointDistance, KeepsToRoad));
            if (isAtFinish) Arrive(rival);
            if (rival.IsBoat && !countdown)
                QuestReferences.SpecialVehicleManagerInstance.Sail(rival.SpawnedEnemyCarId,
                    rival.Course.Points[rival.CurrentPointIndex].Position, rival.IsFinished ? 0 : rival.Speed);
            rival.RedArrow.Follow(status.CurrentPosition);
        }
        return true;
    }

    private void FollowPlayer()
    {
        var place = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        var next = player.Course.Points[player.CurrentPointIndex].Position;
        signs?.MoveTo(player.CurrentPointIndex);
        if (playerWayPoints.Length > 0) signs?.ShowPointAfter(player.CurrentPointIndex);
        QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(next);
        Follow(player, place, canPass: QuestReferences.PlayerManagerInstance.IsPlayerCarDrive());
        if (playerWayPoints.Length == 0)
        {
            ShowRoad(place);
            signs?.ShowCorner(player.CurrentPointIndex, place, passes: reachPointDistance);
            signs?.WarnOfCorner(place, PlaceSize);
            CallBack(place);
        }
        if (player.CurrentPointIndex < player.Course.Last || Vector3.Distance(player.Course.Finish, place) > reachPointDistance) return;
        Arrive(player);
        if (tableResultsShowed) return;
        tableResultsShowed = true;
        ShowTableResults();
    }

    /// <summary>
    /// Shows the road ahead if the player is near his next point. Otherwise the map leads him straight to that point, or along
    /// the streets from farther away.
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
        // The start lies farther away from the first point, so that one does not count.
        isAstray = player.CurrentPointIndex > 0
            && Vector3.Distance(player.Course.Points[player.CurrentPointIndex].Position, place) > (before ? Beside : Astray);
        if (isAstray && !before) Tell(AstrayKey);
    }

    private void Follow(SpeedRacer racer, Vector3 place, bool canPass)
    {
        var distance = Vector3.Distance(place, racer.Course.Points[racer.CurrentPointIndex].Position);
        if (!racer.IsFinished) racer.DistanceToFinish = racer.Course.GetRest(racer.CurrentPointIndex) + distance;
        if (canPass && racer.CurrentPointIndex < racer.Course.Last && distance <= reachPointDistance) racer.CurrentPointIndex++;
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
        // The order at the start is not announced.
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
        // Racers who are still on the way come after those who have arrived. They are sorted by their straight distance to the finish.
        foreach (var racer in racersRuntime)
            if (!racer.IsFinished) racer.DistanceToFinish = Vector3.Distance(racer.Course.Finish,
                QuestReferences.VehicleHelper.GetQuestVehicleStatusById(racer.SpawnedEnemyCarId)!.CurrentPosition);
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

    /// <param name="why">The reason, which the player is told if the table does not show it.</param>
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
            // Cars drive away by themselves.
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
