using static Ostrel.Zelkor.Mission.TrafficCar;

namespace Ostrel.Zelkor.Mission;

/// <summary>What each car does in a physics step.</summary>
public sealed partial class TrafficManager
{
    /// <summary>In metres or radians a second. A slower body has come to rest.</summary>
    private const float Rest = 0.1f;

    /// <summary>Seconds for which brake lights stay on at least, because drivers correct their speed all the time.</summary>
    private const float AfterGlow = 0.4f;

    /// <summary>Seconds for which somebody may block a driver's way out of a jam before he looks for another one.</summary>
    private const float LongestBlock = 2;

    /// <summary>Seconds between two looks for a way into the lane. They are short, because the car stands in the way of others.</summary>
    private const float LookingRound = 1;

    /// <summary>Seconds for which a driver who has backed off for others lets them pass.</summary>
    private const float Courtesy = 2;

    /// <summary>Metres from the player's vehicle within which a driver does not push past it.</summary>
    private const float PlayersBumper = 10;

    /// <summary>How a driver makes people before his bumper leap aside.</summary>
    private const float
        Insistence = 2, // seconds between two attempts
        BeforeBumper = 0.8f; // metres that he wants free

    /// <summary>Metres to the point at which a driver has got past the obstacle that he pushes past.</summary>
    private const float BehindJam = 8;

    private int lastWayOut = -1;

    private readonly Collider[] before = new Collider[16];

    /// <summary>Replaces the object that shows the car. Its pose, doors and people stay as they are.</summary>
    internal void ConvertCarTo(State state, TrafficCar car)
    {
        var old = car.Presenter;
        car.CurrentState = state;
        car.Status.SaveData(old);
        var shown = (ICarPresenter)Show(car.Status, state == State.Simple ? simpleCarPresenterPrefab : physicsCarPresenterPrefab);
        car.Status.RestoreData(shown);
        car.ChangePresenter(shown);
        if (!car.Parking && car.Body is { } body) car.VehicleParent.WeighDown(body, car.Info.Mass);
        car.SetupSensors();
        Reseat(car);
        poolManager.ReturnToPool(old.GetRootGameObject());
        car.Status.CarSoundController?.SetTarget(car.Transform);
        StopSounds(car.Status);
        GoOnWithSiren(car, !car.Parking);
        statusEffectManager.ShowAgain(car.Id);
        if (car.DamageVFXParameters.Type == VisualEffectType.None) return;
        vfxManager.StopEffect(car.DamageVFXParameters);
        car.DamageVFXParameters.Set(car.DamageVFXParameters.Type, shown.GetDamageParticlePoint());
        vfxManager.PlayEffect(car.DamageVFXParameters);
    }

    private static void Reseat(TrafficCar car)
    {
        var seats = car.Presenter.GetSeats();
        for (var i = 0; i < car.NPCSits?.Length; i++)
            if (car.NPCSits[i] is { TransportNpcPresenter: var figure })
            {
                seats[i].ToggleDamageCollider(true);
                figure.GetRootGameObject().SetParent(car.Transform.Object, keepWorldPose: false);
                figure.GetTransform().Place(seats[i].GetSitPosition().Position, seats[i].GetSitPosition().Rotation);
            }
    }

    private void Update(TrafficCar car, float deltaTime)
    {
        var before = car.Velocity;
        var distance = (car.Transform.Position - playerManager.GetPlayerPosition()) with { Y = 0 };
        var isNear = distance.LengthSquared() < distanceUpdateCarFakePhysics * distanceUpdateCarFakePhysics;
        if (car.CurrentState == State.Physics) UpdateBody(car, isNear, deltaTime);
        else if (car.NextNode is null || car.Parking)
        {
            Halt(car);
            if (isNear) car.VehicleParent.UpdateProcessFake(0, 0, car.Info.Compression, deltaTime);
        }
        else if (car.StopWaitingTime < car.MaxStopWaitingTime)
        {
            Halt(car);
            car.StopWaitingTime += deltaTime;
            if (car.HeldUp == 0) car.HeldAt = car.Transform.Position;
            car.HeldUp += deltaTime;
            LoseTemper(car, deltaTime);
        }
        else Drive(car, isNear, deltaTime);
        if (car.Transform.Object.IsActive is false || Find(car.Id) != car) return;
        ShowBrakes(car, before, deltaTime);
        car.Status.CarSoundController?.Update(deltaTime);
        if (distance.LengthSquared() < FarthestShadow * FarthestShadow) DrawShadow(car);
    }

    private void Drive(TrafficCar car, bool isNear, float deltaTime)
    {
        if (car.Joins && !Join(car)) return;
        if (car.Detour is { } detour)
        {
            var isThere = driver.Follow(car, isNear, deltaTime);
            if (!isThere && (detour.Blocked > LongestBlock && LookAgain(car, detour) || car.HeldUp - detour.WaitedBefore < Patience.HasEnough)) return;
            car.Detour = null;
            // Before a crossing the driver has to wait for his right of way again, even if he had been on it.
            var (end, next) = (detour.GoesOn, driver.GetNextPoint(detour.GoesOn));
            var left = Vector3.Dot(end.Point - car.Transform.Position, Vector3.Transform(Vector3.UnitZ, end.Rotation));
            // If he could not back off, he keeps to his old lane, because the end of the detour lies behind him.
            if (!isThere && detour.Left is { To: { } ahead } lane
                && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, ahead.Rotation), car.Transform.Forward) > 0.7f) driver.SetWay(car, ahead, lane.From);
            else if (!isThere || left > (next is { IsCrossing: true } ? -1 : 1)) driver.SetWay(car, end);
            else driver.SetWay(car, next, from: end);
            // After a detour that failed he looks again from where he is. After backing off he lets the others go first.
            if (!isThere) car.Joins = TrafficDriver.IsBesideLane(car);
            else if (detour.Ahead(0).IsBackwards) car.StopWaitingTime = -Courtesy;
            return;
        }
        driver.Move(car, isNear, deltaTime);
        if (car.StopWaitingTime >= car.MaxStopWaitingTime) return;
        // He only wanted to go. With that speed he would hit the one before him if he pushes past now.
        Halt(car);
        // Turns round only if the driver cannot go on in this step either. Otherwise he would block those behind him at a crossing that has just become free.
        if (car.HeldUp > (car is { HasRightOfWay: true, IsBehindOther: true } ? Patience.Honks : Patience.LooksForWayOut(car))) FindWayOut(car);
    }

    /// <summary>Looks for a better way out of the jam from where the car stands, because others have moved since.</summary>
    private bool LookAgain(TrafficCar car, Detour old)
    {
        if (lastWayOut == World.Clock.Frame) return false;
        lastWayOut = World.Clock.Frame;
        old.Blocked = 0;
        if ((waysOut.Join(car) ?? LeaveJam(car)) is not { } way) return false;
        way.Left = old.Left;
        Take(way, car);
        return true;
    }

    /// <summary>Looks for a way out of a jam. One driver does in each frame, because he has to check many places.</summary>
    private void FindWayOut(TrafficCar car)
    {
        if (lastWayOut == World.Clock.Frame || !TrafficDriver.IsJammed(car) && (car.HeldUp < Patience.LosesHope || driver.IsAtRed(car))) return;
        lastWayOut = World.Clock.Frame;
        // A car that stands askew may only have to get back into its own lane.
        if ((LeaveJam(car) ?? (TrafficDriver.IsBesideLane(car) ? waysOut.Join(car) : null)) is { } way) Take(way, car);
        // When two cars stand wheel to wheel there is no way out. One of them pushes past the other, or past an empty car, but never past the player.
        else if (car.HeldUpInAll > Patience.RubsPast
            && (car.Before is { } other ? TrafficDriver.WaitsFor(other, car) : car.IsBehindOther && !IsBesidePlayersCar(car.Transform.Position)))
        {
            car.Status.RoadPointBehindJam = FindBehindJam(car.NextNode) ?? FindBehindJam(car.AfterNext);
            ComeToHimself(car);
            if (car.Info.Kindred == Kindred.None && !transformerManager.IsTransformer(car.Id)) smartCarManager.SetCarBehaviour(car.Id, CarBehaviourType.TrafficVehicle);
        }

        // The point must not be right here, and not on a crossing, where the car would be in everybody's way.
        RoadPoint? FindBehindJam(RoadPoint? point) =>
            point is { IsCrossing: false } && Vector3.Distance(point.Point, car.Transform.Position) > BehindJam ? point : null;
    }

    private Detour? LeaveJam(TrafficCar car) =>
        waysOut.Find(car, mayPass: !driver.IsAtRed(car) && (car.Before is null || TrafficDriver.WaitsFor(car.Before, car)),
            mayBackOff: car.Before is null || TrafficDriver.IsJammed(car));

    /// <summary>Looks for a way into the lane. False while the driver waits for a gap in the traffic.</summary>
    private bool Join(TrafficCar car)
    {
        if (lastWayOut == World.Clock.Frame) return false;
        lastWayOut = World.Clock.Frame;
        // If no path leads into his lane, another one may lead out of here.
        if ((waysOut.Join(car) ?? (car.HeldUpInAll > Patience.HasEnough ? LeaveJam(car) : null)) is { } way) Take(way, car);
        else if (car.HeldUp < Patience.PushesIn)
        {
            car.StopWaitingTime = car.MaxStopWaitingTime - LookingRound;
            return false;
        }
        car.Joins = false;
        return true;
    }

    private static void Take(Detour way, TrafficCar car)
    {
        car.HeldUpBefore += car.HeldUp;
        (car.Detour, car.StopWaitingTime, car.NextNode, car.AfterNext, car.HasRightOfWay, car.Before, car.IsBehindOther, car.BarredBy) = (way,
            car.MaxStopWaitingTime, way.GoesOn, null, false, null, false, -1);
    }

    private void LookForLane(TrafficCar car)
    {
        driver.SetWay(car, WayBack(car));
        car.Joins = TrafficDriver.IsBesideLane(car);
    }

    private static void ShowBrakes(TrafficCar car, float speedBefore, float deltaTime)
    {
        var wasLit = car.Braking > 0;
        car.Braking = !car.Parking && car.CurrentState == State.Simple && (car.Velocity == 0 || car.Velocity < speedBefore)
            ? AfterGlow : car.Braking - deltaTime;
        if (car.Braking > 0 != wasLit) car.Presenter.GetBackLights().SetActivePart(!wasLit);
    }

    private static void Halt(TrafficCar car) => (car.Velocity, car.LinearVelocity, car.AngularVelocity) = (0, default, default);

    private void UpdateBody(TrafficCar car, bool isNear, float deltaTime)
    {
        var body = car.Body!;
        if (car.Status.AerostatController is { } balloon)
        {
            balloon.ProceedFixedUpdate();
            return;
        }
        if (car.PreparedForBoarding)
        {
            // Somebody is about to drive off in the car, so its own springs and wheels carry it already.
            if (car.VehicleParent.VehicleBody is null) car.VehicleParent.SetupVehicle(body);
            car.VehicleParent.FixedUpdateProcess(false);
            return;
        }
        if (car.Presenter.GetVehicleBeaconLights() is { } beacon)
        {
            var isInWater = waterManager.IsInWater(beacon.Transform.Position);
            car.Presenter.SetBeaconLightInWater(isInWater);
            car.Status.SetBeaconLightInWater(isInWater);
        }
        if (isNear) car.VehicleParent.UpdateProcessFake(0, 0, car.Info.Compression, deltaTime);

        var isDriven = car.HasLivingDriver || transformerManager.IsTransformer(car.Id);
        if (car.BumpWaitingTime < car.MaxBumpWaitingTime)
        {
            car.BumpWaitingTime += deltaTime;
            (car.Velocity, car.LinearVelocity, car.AngularVelocity) = (body.Velocity.Length(), body.Velocity, body.AngularVelocity);
            if ((car.Info.DropRagdollImpulseThreshold > 0 || car.Info.DropRagdollNPCIfDie) && isDriven && !CanCarMoveContinue(car))
                VehicleUtils.DropAllNPCToRagdollInVehicle(ref car.NPCSits, car.Status, car.Presenter, npcManager, poolManager);
        }
        else if (!isDriven || body.Velocity.Length() > Rest || body.AngularVelocity.Length() > Rest)
        {
            car.BumpWaitingTime = 0;
            if (!isDriven && !car.Parking) Leave(car);
        }
        else if (CanCarMoveContinue(car) && IsOnRoad(car.Transform, out _) && driver.IsFree(car))
        {
            (car.LastPosition, car.LastRotation, car.Velocity) = (car.Transform.Position, car.Transform.Rotation, 0);
            // A knock does not reset the time for which the driver has waited.
            if (car.GotAway) (car.HeldUpBefore, car.HeldUp) = (car.HeldUpInAll, 0);
            ConvertCarTo(State.Simple, car);
            car.Joins = car.Detour is not null || TrafficDriver.IsBesideLane(car);
            // The detour began at a place where the car does not stand any more.
            if (car.Detour is { } detour) driver.SetWay(car, detour.GoesOn);
            car.Detour = null;
        }
        else ComeToHimself(car);
    }

    /// <summary>Puts a car that comes back to the traffic on all its wheels.</summary>
    private void SetDown(Transform car)
    {
        if (IsOnRoad(car, out var ground) || ground.Collider is null) return;
        car.Place(ground.Point, Maths.LookRotation(car.Forward - ground.Normal * Vector3.Dot(car.Forward, ground.Normal), ground.Normal, car.Rotation));
    }

    /// <summary>Whether the car stands on all its wheels. If it lies on something, it would not slide off it while it is led along the road.</summary>
    private bool IsOnRoad(Transform car, out Hit ground) => Physics.Ray(car.Position + Vector3.UnitY, -Vector3.UnitY, 2, out ground, sightLayer)
        && MathF.Abs(car.Position.Y - ground.Point.Y) < 0.12f && Vector3.Dot(car.Up, ground.Normal) > 0.995f;

    /// <summary>Leaves a car whose driver was thrown out in the road, where somebody may take it.</summary>
    private static void Leave(TrafficCar car)
    {
        car.Parking = true;
        car.Status.CarSoundController?.EngineStop();
    }

    /// <summary>The driver leaves the traffic and acts on his own.</summary>
    private void ComeToHimself(TrafficCar car)
    {
        if (RemoveVehicleControl(car.Id) is not { } status) return;
        status.HeldUp = (car.HeldUpInAll, car.HeldAt);
        smartCarManager.AddVehicleControl(status);
    }

    private bool IsBesidePlayersCar(Vector3 place) =>
        playerManager.IsPlayerCarDrive() && Vector3.Distance(place, playerManager.GetPlayerPosition()) < PlayersBumper;

    /// <summary>Whether the car still stands where it was knocked.</summary>
    private bool CanCarMoveContinue(TrafficCar car) =>
        Vector3.Distance(car.Transform.Position, car.LastPosition) <= thresholdDistanceRestoreMove
        && Maths.Angle(car.Transform.Rotation, car.LastRotation) <= thresholdAngleRestoreMove;

    /// <summary>Lets a driver who is held up for long sound his horn, but not at a red light.</summary>
    private void LoseTemper(TrafficCar car, float deltaTime)
    {
        if (car.HeldUp > Patience.HasEnough && (int)(car.HeldUp / Insistence) != (int)((car.HeldUp - deltaTime) / Insistence)) SendAside(car);
        if (car.HeldUp < Patience.Honks) car.NextHonk = Chance.Range(Patience.Honks, 3 * Patience.Honks);
        if (car.HeldUp < car.NextHonk) return;
        // He sounds it less and less often, and only the first drivers of a row do at all.
        car.NextHonk = car.HeldUp + Chance.Range(4, 9) * (1 + car.HeldUp / 20);
        if (driver.IsAtRed(car) || car.Before?.Before is not null) return;
        if (horn(car.Info) is { } sound) soundManager.Play(sound, car.Transform, 0);
    }

    /// <summary>Makes people before the car leap aside. Otherwise they would wait for the car to move, and the car for them.</summary>
    private void SendAside(TrafficCar car)
    {
        if (driver.IsAtRed(car)) return;
        var (simple, info, size) = ((ISimpleCarPresenter)car.Presenter, car.Info, car.Info.VehicleDimensions);
        SendAside(car, simple.GetFullStopForwardSensor(), default, info.FullStopForwardSensorHalfExtends);
        SendAside(car, simple.GetFullStopRightSensor(), default, info.FullStopRightSensorHalfExtends);
        SendAside(car, simple.GetFullStopLeftSensor(), default, info.FullStopLeftSensorHalfExtends);
        SendAside(car, car.Transform, new(0, 0.85f, size.Z / 2), new(size.X / 2 + BeforeBumper / 2, 0.65f, BeforeBumper));
    }

    private void SendAside(TrafficCar car, Transform from, Vector3 at, Vector3 half)
    {
        var count = Physics.Overlap(Form.Box(from.ToWorld(at), half * 2, from.Rotation), before, peopleLayer);
        foreach (var found in before.AsSpan(0, count))
        {
            if (found.Object.Root.Get<NPCPresenter>() is not { } person) continue;
            var isPasserBy = pedestrianManager.TryGetEntityFraction(person.ID, out var side);
            if (!isPasserBy && npcManager.GetModule<IFractionEntityContainer>()?.TryGetEntityFraction(person.ID, out side) is not true
                || side != FractionType.Civilian) continue;
            // People leap to their right, so they are turned for that to lead out of the car's way.
            var away = car.Transform.Right * Maths.Sign(car.Transform.ToLocal(person.Transform.Position).X);
            person.Transform.Rotation = Maths.LookRotation(Vector3.Cross(away, Vector3.UnitY));
            if (isPasserBy) pedestrianManager.JumpAside(person.ID);
            else npcManager.JumpAside(person.ID);
        }
        Array.Clear(before);
    }
}
