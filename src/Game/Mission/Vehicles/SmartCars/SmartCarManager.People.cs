namespace Ostrel.Zelkor.Mission;

/// <summary>How drivers and people on foot avoid each other.</summary>
public sealed partial class SmartCarManager
{
    /// <summary>The number of steps between two looks of a driver.</summary>
    private const int LookingEvery = 4;

    /// <summary>Where a driver looks for people, in metres.</summary>
    private const float
        NearestLook = 2.5f, // ahead, when he stands
        FarthestLook = 24, // ahead, at most
        Sides = 3, // to each side of his car
        Beside = 0.3f; // the room that he leaves there

    /// <summary>The road before the car.</summary>
    private const float
        Piece = 6, // metres that count as straight
        TightestBend = 0.15f, // radians a metre
        Elbowroom = 0.8f; // metres to each side with which he need not slow down

    /// <summary>In m/s: how fast a driver passes others to whom he has less than <see cref="Elbowroom"/>.</summary>
    private const float
        FeelingPast = 3,
        RushingPast = 7; // the police in a hurry

    /// <summary>How a driver slows down in time for a narrow place.</summary>
    private const float
        Narrowly = 0.5f, // metres to each side that look too narrow from afar
        Slowing = 4; // in m/s²

    /// <summary>A very narrow place, where the next bend might take him into the others.</summary>
    private const float
        Barely = 0.25f, // metres to each side
        Feeling = 1.2f; // m/s at which he passes

    /// <summary>Others who drive across his way.</summary>
    private const float
        FarAside = 16, // metres to each side from where they come
        UsualLength = 4.4f, // metres
        Crossing = 2; // m/s: slower ones do not cross it

    /// <summary>Seconds for which a driver lets others cross before he pushes in between them.</summary>
    private const float LongestManners = 6;

    /// <summary>Seconds for which a driver expects running people to keep their direction.</summary>
    private const float Foresight = 1.2f;

    /// <summary>When people leap aside.</summary>
    private const float
        LeapingSpeed = 3, // m/s: not from a slower car
        LeapingTime = 0.8f; // seconds before the car is there

    /// <summary>Seconds of standing after which a driver makes people before him leap aside.</summary>
    private const float WaitingTime = 1.5f;

    /// <summary>The layers of people, standing or fallen.</summary>
    internal LayerMask people;

    internal LayerMask
        solid, // things that a driver does not hit to spare somebody
        vehicles; // the vehicles among them

    private readonly Collider[] seen = new Collider[64];

    /// <summary>The ids of people who were warned in the last few seconds.</summary>
    private readonly HashSet<int> warned = [];

    /// <summary>The most people who leap in one step, because more would cost too much time. The others leap after the next look.</summary>
    private const int LeapingAtOnce = 3;

    private int looks, leaps;

    private void LookOutForPeople()
    {
        looks++;
        leaps = 0;
        for (var i = Held.Count - 1; i >= 0; i--)
            if ((i + looks) % LookingEvery == 0 && i < Held.Count && Held[i].BehaviourController.MindsPeople) LookOut(Held[i]);
        if (warned.Count > 0 && looks % 250 == 0) warned.Clear();
    }

    private void LookOut(CarContainer vehicle)
    {
        var (root, body, size, autopilot) = (vehicle.Transform, vehicle.Body!, vehicle.Info.VehicleDimensions, vehicle.Autopilot);
        var (heading, speed) = (autopilot.IsBackingOff ? -1 : 1, body.Velocity.Length());
        var reach = MathF.Min(FarthestLook, NearestLook + autopilot.BrakingDistance);
        // The driver looks round the bend that he drives.
        var bend = Maths.Clamp(body.AngularVelocity.Y * reach / MathF.Max(speed, LeapingSpeed) / 2 * Maths.ToDegrees, -30, 30);
        var turn = root.Rotation * Maths.Euler(0, bend, 0);
        var (bumper, way, right) = (root.ToWorld(new(0, size.Y / 2, heading * size.Z / 2)),
            Vector3.Transform(Vector3.UnitZ, turn) * heading, Vector3.Transform(Vector3.UnitX, turn));
        var count = Physics.Overlap(Form.Box(bumper + way * (reach / 2), new(size.X + 2 * Sides, size.Y, reach), turn), seen, people);
        var (nearest, room, passing) = (float.PositiveInfinity, size.X / 2 + Beside, 0f);
        for (var i = 0; i < count; i++)
        {
            var found = seen[i];
            seen[i] = null!;
            // People in cars do not count here, and a driver does not wait for the dead. Only the police drive at the player.
            var person = found.Object.Root.Get<NPCPresenter>();
            if (person is null ? IsPoliceCar(vehicle) || found.Object.Root.Get<IPlayerPresenter>() is null
                : person is RagdollNPCPresenter && !npcManager.IsNPCAlive(person.ID)) continue;
            var from = found.Bounds.Center - bumper;
            var (away, aside) = (MathF.Max(0, Vector3.Dot(from, way)), Vector3.Dot(from, right));
            // Where the person will be when the car gets there.
            var pace = person is SmartNPCPresenter runner ? Vector3.Dot(runner.GetRigidbody().Velocity, right) : 0;
            var then = aside + pace * MathF.Min(away / MathF.Max(speed, 1), Foresight);
            if (MathF.Abs(then) > room && (MathF.Abs(aside) > room || MathF.Abs(then) > room + 1)) continue;
            if (away < nearest) (nearest, passing) = (away, MathF.Abs(pace) > 1 ? -pace : -then);
            if (person is not null && (speed > LeapingSpeed ? away < speed * LeapingTime : away < NearestLook && autopilot.TotalStackedTime > WaitingTime))
                Warn(person.ID);
        }
        if (FindVehicle(vehicle, heading, reach) is var gap && gap < nearest) (nearest, passing) = (gap, -1);
        if (!IsPoliceCar(vehicle) && autopilot.TotalStackedTime < LongestManners)
            nearest = MathF.Min(nearest, FindCrossing(vehicle, MathF.Max(speed, LeapingSpeed), bumper, way, right));
        var past = IsPoliceCar(vehicle) && autopilot.IsInHurry ? RushingPast : FeelingPast;
        // Looks further than the braking distance, so that he slows down gently.
        var foreseen = MathF.Min(FarthestLook, reach + speed * speed / (2 * Slowing));
        autopilot.Most = IsBesideOthers(vehicle) ? past : MathF.Sqrt(past * past + 2 * Slowing * FindVehicle(vehicle, heading, foreseen, Narrowly));
        if (past < RushingPast)
            autopilot.Most = MathF.Min(autopilot.Most, MathF.Sqrt(Feeling * Feeling + 2 * Slowing * FindVehicle(vehicle, heading, foreseen, Barely)));
        autopilot.IsInRow = gap <= nearest && gap < reach;
        (autopilot.FreeWay, autopilot.Passing) = (nearest, 0);
        if (heading < 0 || speed < LeapingSpeed || float.IsPositiveInfinity(nearest)) return;
        // He passes behind somebody who walks, and otherwise on the side with more room.
        var side = Maths.Sign(passing);
        if (IsFree(side)) autopilot.Passing = side;
        else if (IsFree(-side)) autopilot.Passing = -side;

        bool IsFree(float side) =>
            Physics.IsFree(Form.Box(bumper + way * (nearest / 2 + 1) + right * (side * size.X), new(size.X, size.Y * 0.7f, nearest + 2), turn), solid);
    }

    /// <summary>Metres to the next vehicle on the car's path, round the bend that it drives.</summary>
    /// <param name="beside">Metres to each side that belong to the car's path.</param>
    private float FindVehicle(CarContainer vehicle, int heading, float reach, float beside = 0.05f)
    {
        const float within = 0.5f;
        var (root, body, size, filter) = (vehicle.Transform, vehicle.Body!, vehicle.Info.VehicleDimensions, new QueryFilter(vehicles, except: vehicle.Body));
        var bend = Maths.Clamp(body.AngularVelocity.Y / MathF.Max(body.Velocity.Length(), LeapingSpeed), -TightestBend, TightestBend);
        var pieces = (int)MathF.Ceiling(reach / Piece);
        var (start, length, turn) = (root.ToWorld(new(0, size.Y / 2 + 0.1f, heading * (size.Z / 2 - within))), (reach + within) / pieces, root.Rotation);
        for (var i = 0; i < pieces; i++)
        {
            turn *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, bend * length * (i == 0 ? 0.5f : 1));
            var way = Vector3.Transform(Vector3.UnitZ, turn) * heading;
            if (Physics.Sweep(Form.Box(start, new(size.X + 2 * beside, size.Y * 0.6f, 0.2f), turn), way, length, out var hit, filter))
            {
                // When two cars meet, each gets a share of the room between them.
                var (speed, coming) = (body.Velocity.Length(), MathF.Max(0, -Vector3.Dot(hit.Body?.Velocity ?? default, way)));
                return MathF.Max(0, (i * length + hit.Distance - within) * (coming > 1 ? speed / (speed + coming) : 1));
            }
            start += way * length;
        }
        return float.PositiveInfinity;
    }

    /// <summary>Metres to somebody who drives across the car's path and will be there at the same time.</summary>
    private float FindCrossing(CarContainer vehicle, float speed, Vector3 bumper, Vector3 way, Vector3 right)
    {
        var (size, nearest, reach) = (vehicle.Info.VehicleDimensions, float.PositiveInfinity, NearestLook + vehicle.Autopilot.BrakingDistance);
        var count = Physics.Overlap(Form.Box(bumper + way * (reach / 2), new(2 * FarAside, size.Y, reach), Maths.LookRotation(way)),
            seen, new QueryFilter(vehicles, except: vehicle.Body));
        foreach (var other in seen.AsSpan(0, count))
        {
            var (pace, from) = (other.Body?.Velocity ?? default, other.Object.Root.Transform.Position - bumper);
            var (across, aside) = (MathF.Abs(Vector3.Dot(pace, right)), -Vector3.Dot(from, right) * Maths.Sign(Vector3.Dot(pace, right)));
            if (across < Crossing) continue;
            // Compares the times at which the two get there, and are past.
            var room = (size.X + UsualLength) / 2 + Beside;
            var near = MathF.Max(0, Vector3.Dot(from, way) - UsualLength / 2);
            if ((aside - room) / across < (near + UsualLength + size.Z) / speed && (aside + room) / across > near / speed) nearest = MathF.Min(nearest, near);
        }
        Array.Clear(seen, 0, count);
        return nearest;
    }

    /// <summary>Whether others are close beside the car. Its tail swings out in every bend.</summary>
    private bool IsBesideOthers(CarContainer vehicle)
    {
        var (root, size) = (vehicle.Transform, vehicle.Info.VehicleDimensions);
        return !Physics.IsFree(Form.Box(root.ToWorld(new(0, size.Y / 2 + 0.1f, 0)), new(size.X + 2 * Elbowroom, size.Y * 0.6f, size.Z), root.Rotation),
            new QueryFilter(vehicles, except: vehicle.Body));
    }

    /// <summary>Makes somebody leap aside. Only civilians do: the others would think that the player attacks them.</summary>
    private void Warn(int id)
    {
        if (leaps == LeapingAtOnce || !warned.Add(id)) return;
        leaps++;
        if (pedestrianManager.TryGetEntityFraction(id, out var side))
        {
            if (side == FractionType.Civilian) pedestrianManager.JumpAside(id);
        }
        else if (npcManager.GetModule<IFractionEntityContainer>() is { } sides && sides.TryGetEntityFraction(id, out side) && side == FractionType.Civilian)
            npcManager.JumpAside(id);
    }
}
