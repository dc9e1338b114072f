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
    private const string BrakeKey = "Brake!";
    private const string OnFootKey = "You got out. They drove on.", DrownedKey = "First place goes to the water.";
    private const int CountFrom = 3;

    /// <summary>Seconds that a new place must last before it is told: side by side it changes with every metre.</summary>
    private const float Settled = 0.8f;

    /// <summary>Metres of the road ahead that are shown, so that nobody meets a corner unprepared.</summary>
    private const float Preview = 140;

    /// <summary>A road that turns by so many degrees within so many metres before and behind a point has a corner there.</summary>
    private const float Sharp = 40, Bend = 25;

    /// <summary>Seconds from one beep to the next while he is too fast.</summary>
    private const float Beeps = 0.35f;

    /// <summary>So near to his next point, in metres, the player sees it.</summary>
    private const float Beside = 60;

    /// <summary>A new place is told while he drives.</summary>
    private const float PlaceSize = 0.4f;
    private const float MessageIconSize = 65;

    /// <summary>
    /// They race the player, whoever he is: each of them wants to be so many metres ahead of him, fewer with every bend, until his share of
    /// the way is done. The slowest gives in first, and the fastest at the last share. From then on the first of them keeps so many metres
    /// behind the player, and each other one as many behind the one before. For each metre too few he drives so many m/s faster than the
    /// player has lately, up to this share of his usual speed.
    /// </summary>
    private const float Lead = 90, LastGivesIn = 0.8f, OnHisTail = 18, Closing = 0.4f, Spurt = 0.55f;

    /// <summary>
    /// Behind him nobody is slower than usual, so that he passes whoever brakes badly. Ahead of him they ease off by this share at most, and
    /// never far below what the player can do: nobody waits for whoever has crashed. They forget in so many seconds how fast he was.
    /// </summary>
    private const float Ease = 0.3f, OfHisBest = 0.85f, Memory = 40;

    /// <summary>It comes so many seconds later, so that nobody is seen to chase or to wait.</summary>
    private const float SecondsToChange = 1.5f;

    /// <summary>
    /// However well he drives, somebody stays in his mirror: whoever drops so many metres further behind than his place there is set down
    /// in it, as long as nobody sees it. The first of them has his so many metres behind the player, and each other one as many behind the one before.
    /// </summary>
    private const float Dropped = 40, InMirror = 60, AboveRoad = 0.2f;

    /// <summary>Boats have no bends to lose time in. From so many metres on they are faster or slower by these shares.</summary>
    private const float Far = 45, SpurtOfBoats = 0.1f, EaseOfBoats = 0.12f;

    /// <summary>A rival who was no nearer than this, in metres, still drives to that point: he would get lost between houses.</summary>
    private const float KeepsToRoad = 20;

    /// <summary>So near, in metres, a point counts for whoever has cut its corner, or was carried out of it, and drives on. From farther off he has to go back, and is told so.</summary>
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

    private readonly CornerPace atCorner = new();

    private SpeedRacer player = null!;
    private SceneObject? reachPoint, pointAfter, turn, brake, finish;
    private bool countdown, isRaceActive, tableResultsShowed, isAstray, isAbove;
    private float currentTime, placeSince, pace, best;
    private int timerCountdown, playerPlace, toldPlace;
    private (int From, int To) shownWay;
    private int cornerFrom, corner;
    private float? cornerTurn;
    private float beep;
    private DateTime raceTime;

    /// <summary>The way that the player still has before him.</summary>
    internal IEnumerable<Transform> Ahead => player.Course.Points.Skip(player.CurrentPointIndex);

    /// <summary>Who races, and the way that he still has before him, in metres.</summary>
    internal IEnumerable<(string Name, float Left)> Rests => racersRuntime.Select(static racer => (racer.DriverName, racer.DistanceToFinish));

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
        atCorner.Forget();
        (currentTime, timerCountdown, playerPlace, toldPlace, shownWay, cornerFrom, corner) = (CountFrom, CountFrom, 0, 0, (-1, -1), -1, -1);
        var course = new Course(wayPoints);
        var river = playerWayPoints.Length > 0 ? new Course(playerWayPoints) : course;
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
        // Until the player has shown what he can do, he is taken for as good as they are.
        best = racersRuntime.Max(static rival => rival.Speed);
        foreach (var rival in racersRuntime) rival.GivesIn = LastGivesIn * racersRuntime.Count(other => other.Speed <= rival.Speed) / racersRuntime.Count;
        reachPoint = QuestReferences.PoolManagerInstance.GetFromPool(reachPointPrefab, player.Course.Points[0].Position, Quaternion.Identity);
        var line = player.Course.GetLine(reachPointDistance);
        finish = QuestReferences.PoolManagerInstance.GetFromPool(finishPrefab, line, Maths.LookRotation((player.Course.Finish - line) with { Y = 0 }));
        if (pointAfterPrefab is not null) pointAfter = QuestReferences.PoolManagerInstance.GetFromPool(pointAfterPrefab, player.Course.Points[0].Position, Quaternion.Identity);
        if (turnPrefab is not null) turn = QuestReferences.PoolManagerInstance.GetFromPool(turnPrefab, player.Course.Points[0].Position, Quaternion.Identity);
        if (brakePrefab is not null) brake = QuestReferences.PoolManagerInstance.GetFromPool(brakePrefab, player.Course.Points[0].Position, Quaternion.Identity);
        brake?.IsActive = false;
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
        pace += (QuestReferences.PlayerManagerInstance.GetPlayerVelocity().Length() - pace) * Time.Delta / SecondsToChange;
        best = MathF.Max(pace, best - best * Time.Delta / Memory);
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
                if (!rival.IsBoat) KeepInMirror(rival, status);
                rival.Zeal += (GetZeal(rival) - rival.Zeal) * Time.Delta / SecondsToChange;
            }
            var speed = rival.Speed * (1 + rival.Zeal);
            if (!rival.IsBoat) QuestReferences.SmartCarManagerInstance.SetSpeedLimit(rival.SpawnedEnemyCarId, speed);
            else if (!countdown)
                QuestReferences.SpecialVehicleManagerInstance.Sail(rival.SpawnedEnemyCarId, rival.Course.Points[rival.CurrentPointIndex].Position, rival.IsFinished ? 0 : speed);
            rival.RedArrow.Follow(status.CurrentPosition);
        }
        return true;
    }

    private float GetZeal(SpeedRacer rival)
    {
        var lead = player.DistanceToFinish - rival.DistanceToFinish;
        if (rival.IsBoat) return lead > 0 ? MathF.Max(-1, -lead / Far) * EaseOfBoats : MathF.Min(1, -lead / Far) * SpurtOfBoats;
        var left = rival.GivesIn - (1 - player.DistanceToFinish / player.Course.GetRest(0));
        var wanted = left > 0 ? Lead * left : -OnHisTail * GetPlaceOfRivals(rival);
        var least = lead > 0 ? MathF.Max(-Ease, MathF.Min(0, best * OfHisBest / rival.Speed - 1)) : 0;
        return Maths.Clamp(((lead > 0 ? best : pace) + (wanted - lead) * Closing) / rival.Speed - 1, least, Spurt);
    }

    /// <summary>1 for the first of them.</summary>
    private int GetPlaceOfRivals(SpeedRacer rival)
    {
        var place = 1;
        foreach (var other in racersRuntime)
            if (other != player && other.DistanceToFinish < rival.DistanceToFinish) place++;
        return place;
    }

    private void KeepInMirror(SpeedRacer rival, QuestVehicleStatus status)
    {
        var (course, left) = (rival.Course, player.DistanceToFinish + InMirror * GetPlaceOfRivals(rival));
        if (rival.IsFinished || rival.DistanceToFinish < left + Dropped) return;
        var at = player.CurrentPointIndex;
        while (at > 0 && course.GetRest(at) < left) at--;
        var (from, way) = (course.Points[at].Position, course.Along(at, Bend));
        var camera = QuestReferences.CameraManagerInstance;
        if (at == 0 || camera.IsInCameraFrustrum(status.CurrentPosition) || camera.IsInCameraFrustrum(from)) return;
        rival.CurrentPointIndex = at + 1;
        while (status.QuestWayPoints is { Count: > 1 } points && points.Count > course.Points.Length - at - 1) points.RemoveAt(0);
        QuestReferences.SpawnCleaner.Clear(from, clearAreaRadius);
        QuestReferences.SmartCarManagerInstance.SetDown(rival.SpawnedEnemyCarId, from + Vector3.UnitY * AboveRoad,
            Maths.Normalise(way) * MathF.Max(rival.Speed, QuestReferences.PlayerManagerInstance.GetPlayerVelocity().Length()));
    }

    private void FollowPlayer()
    {
        var place = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        isAbove = LeadToMouth(place);
        var next = player.Course.Points[player.CurrentPointIndex].Position;
        reachPoint?.Transform.Position = next;
        if (playerWayPoints.Length > 0) ShowPointAfter(next);
        QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(next);
        Follow(player, place, canPass: !isAbove && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive());
        if (playerWayPoints.Length == 0)
        {
            ShowRoad(place);
            ShowCorner(place);
            WarnOfCorner(place);
            CallBack(place);
        }
        if (player.CurrentPointIndex < player.Course.Last || Vector3.Distance(player.Course.Finish, place) > reachPointDistance) return;
        Arrive(player);
        if (tableResultsShowed) return;
        tableResultsShowed = true;
        ShowTableResults();
    }

    /// <summary>Whoever drives over a tunnel in place of through it sees the mark before it, and not somewhere below the ground.</summary>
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

    private void ShowPointAfter(Vector3 next)
    {
        var hasOne = player.CurrentPointIndex < player.Course.Last;
        pointAfter?.IsActive = hasOne;
        turn?.IsActive = hasOne;
        if (!hasOne) return;
        var after = player.Course.Points[player.CurrentPointIndex + 1].Position;
        pointAfter?.Transform.Position = after;
        turn?.Transform.Position = next;
        turn?.Transform.Rotation = Maths.LookRotation(after - next);
    }

    private void ShowCorner(Vector3 place)
    {
        var (course, at) = (player.Course, player.CurrentPointIndex);
        // A point counts from afar, and he is not round the corner yet.
        if (at == cornerFrom || at > corner && IsBefore(corner)) return;
        cornerFrom = at;
        while (at < course.Last && course.TurnAt(at, Bend) < Sharp) at++;
        // Where it turns most.
        while (at < course.Last && course.TurnAt(at + 1, Bend) > course.TurnAt(at, Bend)) at++;
        corner = at;
        cornerTurn = at < course.Last ? course.TurnAt(at, Bend) : null;
        turn?.IsActive = at < course.Last;
        foreach (var board in (ReadOnlySpan<SceneObject?>)[turn, brake])
        {
            board?.Transform.Position = course.Points[at].Position;
            if (at < course.Last) board?.Transform.Rotation = Maths.LookRotation(course.Along(at, Bend));
        }

        bool IsBefore(int index) => index > 0 && course.Points[index].Position - place is var way && way.Length() < Cut
            && Vector3.Dot(way, Maths.Normalise(-course.Along(index, -Bend))) > CornerPace.TurnsIn;
    }

    private void WarnOfCorner(Vector3 place)
    {
        if (turn is null || brake is null) return;
        var wasTooFast = atCorner.IsTooFast;
        if (cornerTurn is { } degrees) atCorner.Look(QuestReferences.PlayerManagerInstance.GetPlayerVelocity(), turn.Transform.Position - place, degrees);
        else atCorner.Forget();
        brake.IsActive = atCorner.IsTooFast;
        turn.IsActive = !atCorner.IsTooFast && cornerTurn is not null;
        if (!atCorner.IsTooFast) return;
        if (!wasTooFast)
        {
            beep = 0;
            QuestReferences.RaceResultsUiControllerInstance.Announce(QuestReferences.LocalizationManager.Translate(BrakeKey), PlaceSize);
        }
        if ((beep -= Time.Delta) > 0) return;
        beep = Beeps;
        QuestReferences.SoundManager.Play(SoundType.MenuTabSelect, 0);
    }

    /// <summary>Whoever has missed a point, or has left the road beside it, is led straight back to it. From further away the streets lead there.</summary>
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
        if (isAstray && !before) QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(isAbove ? AboveKey : AstrayKey, MessageType.Chase, null, MessageIconSize);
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
        if (place == toldPlace || atCorner.IsTooFast || Time.Now - placeSince < Settled) return;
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

    /// <param name="why">Whoever has not seen it in the table is told.</param>
    private void Lose(string? why = null)
    {
        ClearTask();
        if (why is not null) QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(why, MessageType.Chase, null, MessageIconSize);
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
        foreach (var mark in (SceneObject?[])[reachPoint, pointAfter, turn, brake, finish])
            if (mark.IsAlive) QuestReferences.PoolManagerInstance.ReturnToPool(mark);
        reachPoint = pointAfter = turn = brake = finish = null;
        isRaceActive = false;
        QuestReferences.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
    }

    private sealed class Course
    {
        private readonly float[] rests;

        public Course(Transform[] points)
        {
            (Points, rests) = (points, new float[points.Length]);
            for (var i = Last - 1; i >= 0; i--) rests[i] = rests[i + 1] + Vector3.Distance(points[i].Position, points[i + 1].Position);
        }

        public Transform[] Points { get; }
        public int Last => Points.Length - 1;
        public Vector3 Finish => Points[Last].Position;

        /// <summary>From this point along the way to the finish.</summary>
        public float GetRest(int index) => rests[index];

        /// <summary>Where whoever comes along the way is so near to the finish, in metres, that he has arrived.</summary>
        public Vector3 GetLine(float reach)
        {
            var at = Last;
            while (at > 0 && Vector3.Distance(Points[at].Position, Finish) < reach) at--;
            return Finish + Maths.Normalise(Points[at].Position - Finish) * reach;
        }

        /// <summary>The way that it goes within so many metres from a point, or has come from there if they are negative.</summary>
        public Vector3 Along(int index, float metres)
        {
            var (to, step) = (index, MathF.Sign(metres));
            while (to + step >= 0 && to + step <= Last && MathF.Abs(rests[to] - rests[index]) < MathF.Abs(metres)) to += step;
            return (Points[to].Position - Points[index].Position) with { Y = 0 };
        }

        /// <summary>In degrees.</summary>
        public float TurnAt(int index, float metres) => Maths.Angle(-Along(index, -metres), Along(index, metres));
    }

    private sealed class SpeedRacer(string driverName, Course course)
    {
        public string DriverName => driverName;
        public Course Course => course;
        public float DistanceToFinish;
        public int SpawnedEnemyCarId = -1;

        /// <summary>In metres a second.</summary>
        public float Speed;

        /// <summary>The share of the way on which he tries to stay ahead of the player.</summary>
        public float GivesIn;

        /// <summary>The share by which he drives faster now.</summary>
        public float Zeal;
        public bool IsBoat;
        public readonly Arrow RedArrow = new();

        /// <summary>Where he drives next.</summary>
        public int CurrentPointIndex;
        public bool IsFinished;
    }
}
