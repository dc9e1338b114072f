/*
 * Plays a table whose rows are vehicle designs and ways of moving and whose columns are promises
 * about the keys. For each cell Play brings the player to a fresh start through Begin, runs the
 * manoeuvre for that column and returns a sentence about the fault, or null. The manoeuvres press
 * keys with Hold and measure while game time passes in Pace. Figures about vehicles go to a static
 * list, which the last row searches for odd ones, so the other rows of its column must have been
 * played before it.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>All that moves, and what its keys promise. Meanwhile the picture must show it, and be calm.</summary>
public sealed class DriveTable
{
    private static readonly string[] rows = [.. Design.All.Select(static design => design.Id), .. Drives.Ways.Select(static way => way.Name), Drives.Kinds];

    [Fact, Trait("Length", "Long")]
    public void The_keys_do_what_they_promise() => Table.Play(rows, Drives.Promises, days: 1, (0, 1), static () => new Drives(),
        static (drives, row, column) => drives.Play(rows[row], Drives.Promises[column]));
}

internal sealed class Drives : RiderPlay
{
    /// <summary>The last row compares all others.</summary>
    public const string Kinds = "each beside its kind";

    /// <summary>
    /// Play switches on these exact texts, and one that it does not know passes with null, so a
    /// text changed here must be changed there too.
    /// </summary>
    public static readonly string[] Promises = ["W and then nothing", "S stops and comes back", "D turns", "S and D", "step", "yard"];

    /// <summary>
    /// Move sets these up by name and then asserts that the current actor is of the type given
    /// here, so a way that never began is not measured.
    /// </summary>
    public static readonly (string Name, Type Actor)[] Ways =
    [
        ("on foot", typeof(IDefaultPlayerActor)), ("board", typeof(ISkateBoardPlayerActor)), ("swimming", typeof(ISwimmingPlayerActor)),
        ("diving", typeof(ISwimmingPlayerActor)), ("flight", typeof(IFlyPlayerActor)), ("jetpack", typeof(IFlyPlayerActor)),
        ("parachute", typeof(IParachutePlayerActor)), ("up a wall", typeof(IWallClimbPlayerActor)),
    ];

    private static readonly Vector3 runway = new(-560, 0.2f, -1214), sea = new(290, -2, 1300);
    private static readonly Quaternion east = Maths.Euler(0, 90, 0);

    /// <summary>What was measured, also in games that have ended with a fault.</summary>
    private static readonly List<(string Promise, string Kind, string Name, float Value)> numbers = [];

    private readonly Lens lens;
    private readonly Hands hands;
    private readonly List<SceneObject> blocks = [];
    private string way = "", promise = "";
    /// <summary>
    /// Null for the ways without a vehicle. Sit and Move set it, and the properties below read it,
    /// so they hold only after Begin.
    /// </summary>
    private VehicleInfo? vehicle;

    public Drives()
    {
        (lens, hands) = (new(game), new(game));
        game.Desert();
        game.Ask<ITrafficManager>().AreStreetsClosed = true;
        ((Behaviour)game.Ask<ITrafficManager>()).IsEnabled = true;
        player.FreezeHp(true);
        Equip("WallClimbing", 3);
    }

    private bool IsOnGround => vehicle is null ? way is "on foot" : vehicle is not (ShipInfo or HelicopterInfo or AircraftInfo);
    /// <summary>
    /// Every way without a vehicle counts as having legs, even the board and the parachute; of the
    /// vehicles only a mech does.
    /// </summary>
    private bool HasLegs => vehicle is null or { Prototype: VehiclePrototype.Mech };

    /// <summary>It cannot stay where it is.</summary>
    private bool Glides => vehicle is AircraftInfo || way == "parachute";

    private Keys Ahead => vehicle is AircraftInfo ? Keys.Space : Keys.W;

    /// <summary>Where W leads. Legs go where he looks.</summary>
    private Vector3 Course => way == "up a wall" ? Vector3.UnitY : Maths.Normalise((HasLegs ? camera.GetGameCameraForward() : Craft.Forward) with { Y = 0 });

    /// <summary>What he turns about.</summary>
    private Vector3 Axis => way == "up a wall" ? -Craft.Forward : Vector3.UnitY;

    public string? Play(string row, string column)
    {
        promise = column;
        if (row == Kinds) return Compare();
        if (row != way) Leave();
        way = row;
        Begin();
        // Cleared after Begin, so that what the lens found during the preparations is not held
        // against the manoeuvre.
        lens.Fault = null;
        var fault = promise switch
        {
            "W and then nothing" => Go(),
            "D turns" => Turn(),
            "S stops and comes back" when !Glides => ComeBack(),
            // A boat's screw pulls it back at once, so it takes no bend.
            "S and D" when !Glides && vehicle is not ShipInfo => BrakeIntoBend(),
            "step" when IsOnGround => Climb(),
            "yard" when IsOnGround => TurnInYard(),
            _ => null,
        };
        // Keys and blocks would otherwise last into the next cell. The manoeuvre's own fault is
        // told first, and the lens counts only if there is none.
        hands.LetGo();
        foreach (var block in blocks) block.Destroy();
        blocks.Clear();
        return (fault ?? lens.Fault) is { } wrong ? $"{wrong} He is at {At:0.0} ({actors.GetCurrentActor()?.GetType().Name})." : null;
    }

    // ---- what the keys promise

    private string? Go()
    {
        var (from, ahead) = (At, Course);
        Hold(4, Ahead);
        // The way covered is split into the part along the first course and the level rest. At 50
        // m ahead he may be 0.3 + 0.04 * 50 = 2.3 m aside.
        var far = Vector3.Dot(At - from, ahead);
        var aside = ((At - from - far * ahead) with { Y = 0 }).Length();
        Note("m in 4 s", far);
        if (far < 3 || aside > 0.3f + 0.04f * far) return $"It gets {far:0.0} m ahead and {aside:0.0} m aside.";
        // A board on level ground rolls for minutes.
        if (Glides || way == "board") return null;
        hands.LetGo();
        var time = 0f;
        // The body is empty because Pace itself plays 0.1 s each time it is asked. Vehicles
        // without legs get 12 s to stand, a man on foot 1 s, all else 2 s.
        for (; time < 15 && Pace().Length() > 0.3f; time += 0.1f) { }
        Note("s until it stands", time);
        return time > (!HasLegs ? 12 : IsOnGround && vehicle is null ? 1 : 2) ? $"After {time:0.0} s it does not stand." : null;
    }

    private string? ComeBack()
    {
        Hold(4, Keys.W);
        var (height, speed, time) = (At.Y, Pace(), 0f);
        // Zero seconds only presses the key. The loop then lets time pass until the speed no
        // longer points the old way, 8 s at most.
        Hold(0, Keys.S);
        for (; time < 8 && Vector3.Dot(Pace(), speed) > 0; time += 0.1f) { }
        var stop = At;
        // From 20 m/s to a stop in 2.5 s makes 8 m/s². The floor of 0.1 s avoids a division by
        // zero.
        Note("m/s² of the brakes", speed.Length() / MathF.Max(0.1f, time));
        game.Run(2);
        var back = Vector3.Dot(stop - At, Maths.Normalise(speed));
        // A board only stops.
        return (way == "board" ? Pace().Length() > 1 : back < 1)
            ? $"From {speed.Length():0} m/s it takes {time:0.0} s to stop, and comes back by {back:0.0} m."
            : MathF.Abs(stop.Y - height) > 2 && way != "up a wall" ? $"It is thrown up or down by {stop.Y - height:0.0} m." : null;
    }

    /// <summary>From a stand, and at speed. When the key is let go, it soon goes straight on.</summary>
    private string? Turn()
    {
        var before = Course;
        if (!Glides) Hold(2, Keys.W, Keys.D);
        // Gliders cannot stand, so a passing 90 takes the place of the measurement. Angles run
        // from -180 to 180, so 200 degrees to the right read as -160, which the check below
        // accepts.
        var first = Glides ? 90 : Off(before);
        if (!Glides) Begin();
        Hold(3, Ahead);
        var speed = Pace().Length();
        before = Heading();
        Hold(1, Ahead, Keys.D);
        var (turned, after) = (Off(before), Heading());
        Hold(1.2f, Ahead);
        var on = Off(after);
        Note("degrees in a bend", turned);
        // Water does not hold a boat.
        return first is >= 12 or <= -150 && turned >= 12 && on <= (vehicle is ShipInfo ? 70 : 30) ? null
            : $"It turns by {first:0} from a stand, by {turned:0} from {speed:0} m/s, and then by {on:0} more.";
    }

    private string? BrakeIntoBend()
    {
        Hold(4, Keys.W);
        var (from, speed) = (At, Pace());
        // When he goes east, along X, the cross product with the upward axis gives -Z, which is
        // his right.
        var right = Vector3.Cross(Axis, Maths.Normalise(speed));
        // Legs get 4 s. The others go on until a tenth of the speed is left, say 2 of 20 m/s, or
        // for 8 s.
        Hold(HasLegs ? 4 : 0, Keys.S, Keys.D);
        // Wheels lead to the other side once it goes back.
        for (var time = 0f; !HasLegs && time < 8 && Vector3.Dot(Pace(), speed) > 0.1f * speed.LengthSquared(); time += 0.1f) { }
        var aside = Vector3.Dot(At - from, right);
        return aside < 0.3f ? $"It goes {aside:0.0} m to the right on {Vector3.Distance(from, At):0} m." : null;
    }

    private string? Climb()
    {
        // The block lies from 12 to 18 m ahead and is 0.32 m high, so at 19 m he is past it.
        Put(15, 0, new(6, 0.32f, 12));
        Hold(5, Keys.W);
        return At.X - runway.X < 19 ? $"It gets {At.X - runway.X:0.0} m far." : null;
    }

    /// <summary>Nose to a house that has a wing on the right, back until the tail is at another one, and off again.</summary>
    private string? TurnInYard()
    {
        // For a vehicle 5 m long, room is 6: the houses face him 6 m ahead and behind, and the
        // wings, 5 m deep around -6.5, begin 4 m to his right.
        var room = 3.5f + (vehicle?.VehicleDimensions.Z ?? 0) / 2;
        foreach (var side in (int[])[1, -1])
        {
            Put(side * (room + 4), 0, new(8, 9, 30));
            Put(side * (room - 4), -6.5f, new(8, 9, 5));
        }
        // Whoever rides against a house at full throttle is thrown off.
        var isOnTwoWheels = vehicle is { Prototype: VehiclePrototype.Moto or VehiclePrototype.Bicycle };
        Hold(isOnTwoWheels ? 0.6f : 2.5f, Keys.W);
        Hold(isOnTwoWheels ? 2 : 0);
        var nose = At;
        Hold(isOnTwoWheels ? 1 : 3, Keys.S);
        Hold(isOnTwoWheels ? 1 : 0);
        var tail = At;
        Hold(1.5f, Keys.W);
        return Vector3.Distance(nose, tail) < 2 || Vector3.Distance(tail, At) < 1 ? $"It gets from {nose:0.0} to {tail:0.0} and {At:0.0}." : null;
    }

    private string? Compare()
    {
        // Groups of fewer than three are not compared. The usual value is the middle one, or the
        // upper of the two middle ones; if it is 40, then 16 to 100 passes.
        var odd = (from kind in numbers.Where(one => one.Promise == promise).GroupBy(static one => one.Kind) where kind.Count() > 2
            let usual = kind.Select(static one => one.Value).Order().ElementAt(kind.Count() / 2)
            from one in kind where one.Value > usual * 2.5f || one.Value < usual / 2.5f
            select $"{one.Name} {one.Value:0.0} {one.Kind}, usually {usual:0.0}").ToList();
        return odd.Count == 0 ? null : $"{string.Join("; ", odd)}. To repeat this, play the whole column.";
    }

    // ---- hands and eyes

    /// <summary>Holds these keys and no others, and goes on holding them.</summary>
    private void Hold(float seconds, params ReadOnlySpan<Keys> keys)
    {
        hands.LetGo();
        foreach (var key in keys) hands.Press(key);
        game.Run(seconds);
    }

    /// <summary>Metres a second in the next moment.</summary>
    private Vector3 Pace()
    {
        var from = At;
        game.Run(0.1f);
        return (At - from) / 0.1f;
    }

    /// <summary>Where the nose points, as far as that is where it goes.</summary>
    private Vector3 Heading() => HasLegs || vehicle is HelicopterInfo ? Pace() : Craft.Forward;

    /// <summary>Degrees to the right.</summary>
    private float Off(Vector3 before)
    {
        // Taking out the part along the axis leaves the turn alone, so climbing or sinking is not
        // counted as one.
        var (now, axis) = (Heading(), Axis);
        return Maths.SignedAngle(before - Vector3.Dot(before, axis) * axis, now - Vector3.Dot(now, axis) * axis, axis);
    }

    private void Note(string what, float value)
    {
        // The prototype is part of the kind, so each vehicle is compared with its like, and the
        // ways without one are not compared.
        if (vehicle is not null) numbers.Add((promise, $"{what} ({vehicle.Prototype})", way, value));
    }

    /// <summary>Puts a block so many metres ahead of where he began, and to his left.</summary>
    private void Put(float ahead, float left, Vector3 size) => blocks.Add(game.World.Scenes.Active.Add("Block", o =>
    {
        o.At(runway.X + ahead, size.Y / 2, runway.Z + left).Add(new BoxCollider { Size = size });
        o.Layer = GameLayers.City;
    }));

    // ---- beginnings

    private void Begin()
    {
        hands.LetGo();
        player.AddStamina(500);
        // A slash marks the id of a vehicle; no name in Ways has one.
        if (way.Contains('/')) Sit();
        else Move();
    }

    private void Sit()
    {
        vehicle = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(way);
        var (start, ahead) = vehicle is ShipInfo ? (sea, Quaternion.Identity) : (runway, east);
        // He gets in when he is not driving yet. In later columns of the same row he still sits
        // there and is only put back to the start, where leftover speed is cleared so that it does
        // not enter the next measurement.
        if (!player.IsPlayerCarDrive()) Assert.True(TakeSeat(way, start, ahead), "He does not get in.");
        else player.TeleportPlayer(start + Vector3.UnitY * 0.3f, ahead, isForceTeleport: true);
        if (Craft.Object.Get<Body>() is { } body) (body.Velocity, body.AngularVelocity) = (default, default);
        game.Run(1.5f);
        if (vehicle is HelicopterInfo or AircraftInfo) Hold(4, Keys.Space);
        if (vehicle is AircraftInfo) Hold(4, Keys.Space, Keys.S);
        hands.LetGo();
        game.Run(0.5f);
    }

    private void Move()
    {
        vehicle = null;
        Leave();
        var (thing, key) = way switch
        {
            "board" => ("Clothes/SkateBoard/Default", Keys.F),
            "parachute" => ("Item/Parachute/Controllable", Keys.Space),
            "jetpack" => ("Item/Parachute/Jetpack", Keys.Digit1),
            "flight" => (null, Keys.Digit1),
            "diving" => (null, Keys.C),
            _ => ((string?)null, Keys.None),
        };
        if (thing is not null) Wear(thing);
        if (way is "flight" or "jetpack") Equip(way == "flight" ? AbilityNames.FlyAbility : "Jetpack", 0);
        game.Run(0.5f);
        if (way is "swimming" or "diving") GoTo(sea, 3);
        if (way is "flight" or "jetpack" or "parachute") GoTo(runway + Vector3.UnitY * 150, 1.5f);
        // Looks along Z for the tower and puts him half a metre before it, facing it. If the ray
        // meets nothing he stays on the runway, and the assertion below fails.
        if (way == "up a wall" && Physics.Ray(new(-208, 22, 0), Vector3.UnitZ, 64, out var tower, GameLayers.City))
            GoTo(tower.Point - Vector3.UnitZ * 0.5f, 0.5f, yaw: 0);
        if (key != Keys.None) game.Tap(key, 1.5f);
        Assert.IsAssignableFrom(Ways.Single(one => one.Name == way).Actor, actors.GetCurrentActor());
    }

    /// <summary>He stands on the runway, and nothing else does.</summary>
    private void Leave()
    {
        StandAt(runway, yaw: 90);
        game.ClearGround(At, 400, all: true);
        GoTo(runway, 0.5f);
    }

    private void GoTo(Vector3 place, float seconds, float yaw = 90)
    {
        player.TeleportPlayer(place, Maths.Euler(0, yaw, 0), isForceTeleport: true);
        game.Run(seconds);
    }
}
