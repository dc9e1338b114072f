/*
 * Takes the player through the barracks with stick input, in two long runs that share the stages
 * on foot and in the tank. The stages rest on Wait, which asks a condition, runs a frame and asks
 * again until it holds or the time is up. The conditions for driving and flying also press the
 * sticks, so asking them is what steers. A stage has to end where the next one can begin:
 * InTheTank leaves him on foot outside the gate, where OverTheRoofs sets out.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// From the water, on his own feet through the gate of the barracks, into what waits there, and from vehicle to vehicle
/// without a cut.
/// </summary>
public sealed class BarracksTests : StickPlay
{
    private static readonly Vector3 ladder = new(-943.7f, -1.9f, 1159.2f), besideTank = new(-1127.5f, 0, 850), inside = new(-968, 0, 900), outside = new(-922, 0, 900), helipad = new(-1119.7f, 0.5f, 895.2f),
        roof = new(-917.7f, 27.6f, 360.2f), runway = new(-540, 0, -1196);

    private readonly Walker walker;

    public BarracksTests() => walker = new(game, new(game));

    /// <summary>What he drives.</summary>
    private Transform Craft => player.GetPlayerTransform().Object.Root.Transform;

    [Fact, Trait("Length", "Long")]
    public void Out_of_the_water_and_away_in_a_tank()
    {
        player.FreezeHp(true);
        player.TeleportPlayer(new(-949, -1, 1180), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        Ashore();
        InTheTank();
    }

    [Fact, Trait("Length", "Long")]
    public void In_a_tank_through_the_gate_and_by_helicopter_over_the_roofs()
    {
        player.FreezeHp(true);
        player.TeleportPlayer(outside + new Vector3(4, 1, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        InTheTank();
        OverTheRoofs();
    }

    private void Ashore()
    {
        // The swimming actor has to be in charge first, because the next step steers him through
        // the water to the ladder.
        Wait(() => actors.GetCurrentActor() is ISwimmingPlayerActor, within: 12, "The water");
        Go(ladder, until: () => Flat(ladder, At) < 1.6f, within: 40, "Swimming ashore");
        Show("the ladder");
        // Jump stays pressed for the whole climb and is let go once the actor on foot has taken
        // over.
        Press(InputType.Jump);
        Wait(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 4, "The climb");
        Press(InputType.Jump, 0);
    }

    private void InTheTank()
    {
        ThroughTheGate();
        Walk(besideTank, 0.8f);
        GetInto<ITankPlayerActor>("the tank");
        // The way in follows a path from wherever the tank stands. The way out can be driven
        // straight, since inside and outside both lie at z = 900.
        DriveAlong(inside, near: 8);
        Drive(outside, within: 40, near: 8);
        Show("the tank outside the gate");
        GetOut<ITankPlayerActor>();
    }

    private void OverTheRoofs()
    {
        ThroughTheGate();
        Walk(helipad, 4.5f);
        GetInto<IHelicopterPlayerActor>("the helicopter");
        Fly(roof, 46, within: 60);
        Show("over the roofs");
        Land("the roof");
        GetOut<IHelicopterPlayerActor>();
        // The roof lies at 27.6, so a height above 20 rules out that he got out down in the
        // street.
        Assert.True(At.Y > 20, $"He stands at {At} instead of on the roof.");
        game.Run(1);
        Show("on the roof");
        GetInto<IHelicopterPlayerActor>("the helicopter again");
        Fly(runway, 60, within: 150);
        Land("the runway");
        GetOut<IHelicopterPlayerActor>();
    }

    private void Wait(Func<bool> holds, float within, string what)
    {
        // The condition is asked before the first frame, so one that already holds costs no time.
        // The limit counts game time in steps of the clock, not real time.
        for (var left = within; !holds(); left -= Clock.Step)
        {
            Assert.True(left > 0, $"{what} did not happen within {within} s. He is at {At} ({actors.GetCurrentActor()?.GetType().Name}), looks {Craft.Forward} and moves by {player.GetPlayerVelocity()}.");
            game.Frame();
        }
    }

    private void GetInto<T>(string what) where T : IPlayerActor
    {
        game.Tap(Keys.F);
        // Success is told by the kind of actor in charge, so T has to be the actor of the vehicle
        // he stands next to.
        Wait(() => actors.GetCurrentActor() is T, within: 12, $"Getting into {what}");
        game.Run(1.5f);
        Show(what);
    }

    private void GetOut<T>() where T : IPlayerActor
    {
        // Inputs keep their last value, and Land ends with the sticks wherever Lean put them. They
        // go back to zero before he gets out, or they would go on steering him on foot.
        foreach (var input in (InputType[])[InputType.HorizontalMove, InputType.VerticalMove, InputType.VerticalHelicopter, InputType.Horizontal]) Press(input, 0);
        game.Tap(Keys.F);
        Wait(() => actors.GetCurrentActor() is not T, within: 6, "Getting out");
        game.Run(2.5f);
    }

    /// <summary>A fence runs all round the barracks.</summary>
    private void ThroughTheGate()
    {
        // Reaching the outer point first makes the second leg a straight line of 46 m along z =
        // 900, which leads through the opening in the fence.
        Walk(outside, 2);
        Walk(inside, 2);
    }

    private void Walk(Vector3 place, float within) => Wait(() => walker.GoTo(place, within), within: 240, $"Walking to {place}");

    /// <summary>Whatever rolls, swims or strides.</summary>
    private void Drive(Vector3 place, float within, float near) => Wait(() =>
    {
        var off = OffTo(place);
        var arrives = Flat(place, At) < near;
        // Steering grows with the angle to the goal: 6 off gives 0.5, and from 12 on it is full
        // lock. On arrival both sticks are zeroed in the same check that returns true.
        Press(InputType.HorizontalMove, arrives ? 0 : Maths.Clamp(off / 12, -1, 1));
        // With the goal 60 or more to the side he drives at 0.3, which keeps the turn tight.
        Press(InputType.VerticalMove, arrives ? 0 : MathF.Abs(off) < 60 ? 1 : 0.3f);
        return arrives;
    }, within, $"Driving to {place}");

    /// <summary>Where there is room for a car.</summary>
    private void DriveAlong(Vector3 goal, float near)
    {
        var path = new NavPath();
        // The single & evaluates both calls, so that from and to are both assigned; && could skip
        // the second.
        Assert.True(Navigation.Nearest(CityScene.Car, At, 12, out var from) & Navigation.Nearest(CityScene.Car, goal, 12, out var to));
        Navigation.Find(path, CityScene.Car, from, to);
        // The search may take some frames, so the corners are read once it is no longer pending.
        Wait(() => !path.IsPending, within: 2, "A way");
        // Corners on the way count as reached within 5 m, the last one within near. With four
        // corners and near = 8, corners 1 and 2 use 5 and corner 3 uses 8.
        for (var i = 1; i < path.Corners.Count; i++) Drive(path.Corners[i], within: 90, i < path.Corners.Count - 1 ? 5 : near);
    }

    /// <summary>Up first, then there, and to a stop above it.</summary>
    private void Fly(Vector3 place, float height, float within)
    {
        // Rising ends 8 m short of the height, so at 46 he sets off above 38, and Hover makes up
        // the rest on the way.
        Wait(() =>
        {
            Hover(height);
            return At.Y > height - 8;
        }, within: 30, "Rising");
        Wait(() =>
        {
            Hover(height);
            Lean(place);
            // Being near is not enough: he must also be slow, or he would shoot past the place
            // before Land begins.
            return Flat(place, At) < 3 && player.GetPlayerVelocity().Length() < 2.5f;
        }, within, $"Flying to {place}");

        // The vertical speed is taken off the missing height, which damps the climb. At 10 m below
        // and rising by 7 the input is 0.6; at the right height and still rising by 5 it is -1.
        void Hover(float to) => Press(InputType.VerticalHelicopter, Maths.Clamp((to - At.Y - player.GetPlayerVelocity().Y) / 5, -1, 1));
    }

    private void Land(string what)
    {
        // The place is kept from the start of the descent, so that Lean corrects drift against a
        // fixed point.
        var place = At;
        var still = 0f;
        Wait(() =>
        {
            // This aims at sinking by 4 m/s. At rest the input is -1, at -4 it is 0, and a fall of
            // 8 asks for 1 but gets 0.6.
            Press(InputType.VerticalHelicopter, Maths.Clamp((-4 - player.GetPlayerVelocity().Y) / 4, -1, 0.6f));
            Lean(place);
            // The quiet time starts again at zero whenever he moves faster, so a slow moment in
            // the air does not pass for a landing.
            still = player.GetPlayerVelocity().Length() < 0.5f ? still + Clock.Step : 0;
            return still > 0.6f;
        }, within: 40, $"Landing on {what}");
        Show(what);
    }

    /// <summary>A helicopter turns to where he looks, and leans the way it is steered.</summary>
    private void Lean(Vector3 place)
    {
        var way = (place - At) with { Y = 0 };
        // Within 15 m he no longer turns, because the direction to a near point swings with the
        // smallest drift.
        if (way.Length() > 15) Press(InputType.Horizontal, -Maths.SignedAngle(camera.GetGameCameraForward() with { Y = 0 }, way, Vector3.UnitY) * 3 / Controls.FastestTurn);
        else Press(InputType.Horizontal, 0);
        // This is the velocity still missing: 0.3 m/s for each metre left, at most 38, less what
        // he already has. At 100 m he should fly at 30; nearer, the wish shrinks and brakes him.
        var wanted = Maths.Normalise(way) * MathF.Min(38, way.Length() * 0.3f) - player.GetPlayerVelocity() with { Y = 0 };
        // The missing velocity is split along the craft's own axes. Lacking 3 m/s to the right
        // gives 0.5, and 6 or more gives the full stick.
        Press(InputType.HorizontalMove, Maths.Clamp(Vector3.Dot(wanted, Craft.Right) / 6, -1, 1));
        Press(InputType.VerticalMove, Maths.Clamp(Vector3.Dot(wanted, Craft.Forward) / 6, -1, 1));
    }

    private float OffTo(Vector3 place) => Maths.SignedAngle(Craft.Forward with { Y = 0 }, (place - At) with { Y = 0 }, Vector3.UnitY);

    /// <summary>
    /// Height is left out, so hovering above a place counts as being there.
    /// </summary>
    private static float Flat(Vector3 a, Vector3 b) => ((a - b) with { Y = 0 }).Length();
}
