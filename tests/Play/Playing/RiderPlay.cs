namespace Ostrel.Zelkor.Play;

/// <summary>Leads the player into whatever he can drive, steers it to a place and gets him out again.</summary>
public abstract class RiderPlay : StickPlay
{
    private readonly Walker walker;

    private protected RiderPlay() => walker = new(game, new(game));

    /// <summary>What he drives.</summary>
    private protected Transform Craft => player.GetPlayerTransform().Object.Root.Transform;

    private protected void Wait(Func<bool> holds, float within, string what)
    {
        for (var left = within; !holds(); left -= Clock.Step)
        {
            Assert.True(left > 0, $"{what} did not happen within {within} s. He is at {At} ({actors.GetCurrentActor()?.GetType().Name}), looks {Craft.Forward} and moves by {player.GetPlayerVelocity()}.");
            game.Frame();
        }
    }

    private protected void GetInto<T>(string what) where T : IPlayerActor
    {
        // He comes to a stand first.
        game.Run(0.4f);
        // A vehicle that was in reach a moment ago may no longer be.
        for (var steps = 0; steps < 5 && actors.GetCurrentActor() is IDefaultPlayerActor && !game.Ask<IVehicleEntrance>().TryFindVehicle(out _); steps++)
        {
            game.Hold(Keys.W);
            game.Run(0.3f);
            game.LetGo(Keys.W);
            game.Run(0.3f);
        }
        // Police who hunt him may have stopped their car closer to him than what he wants.
        if (typeof(T) != typeof(ICarPlayerActor)) game.ClearGround(At);
        game.Tap(Keys.F);
        Wait(() => actors.GetCurrentActor() is T, within: 12, $"Getting into {what}");
        game.Run(1.5f);
        Show(what);
    }

    private protected void GetOut<T>() where T : IPlayerActor
    {
        foreach (var input in (InputType[])[InputType.HorizontalMove, InputType.VerticalMove, InputType.VerticalHelicopter, InputType.Horizontal]) Press(input, 0);
        game.Tap(Keys.F);
        Wait(() => actors.GetCurrentActor() is not T, within: 6, "Getting out");
        if (typeof(T) != typeof(IAircraftPlayerActor)) game.Run(2.5f);
    }

    private protected void Walk(Vector3 place, float within) => Wait(() => walker.GoTo(place, within), within: 240, $"Walking to {place}");

    /// <summary>Walks up to a vehicle until the player could get into it.</summary>
    private protected void WalkUpTo(Vector3 vehicle) =>
        Wait(() => walker.GoTo(vehicle, game.Ask<IVehicleEntrance>().TryFindVehicle(out _) ? 8 : 0.6f), within: 240, $"Walking up to {vehicle}");

    /// <summary>Steers a vehicle that rolls, floats or walks to a place.</summary>
    private protected void Drive(Vector3 place, float within, float near) => Wait(() =>
    {
        var off = OffTo(place);
        var arrives = Flat(place, At) < near;
        // A mech goes where the camera sees the place, and turns before it hurries, or it would walk round and round it; all others have a wheel.
        var haste = MathF.Abs(off) < 40 ? 1 : 0.25f;
        var keys = arrives ? default : actors.GetCurrentActor() is IMechPlayerActor ? WayTo(place) * haste : new(Maths.Clamp(off / 12, -1, 1), MathF.Abs(off) < 60 ? 1 : 0.3f);
        Press(InputType.HorizontalMove, keys.X);
        Press(InputType.VerticalMove, keys.Y);
        return arrives;
    }, within, $"Driving to {place}");

    /// <summary>Where there is room for a car, round fences and through gates.</summary>
    private protected void DriveAlong(Vector3 goal, float near)
    {
        var path = new NavPath();
        Assert.True(Navigation.Nearest(CityScene.Car, At, 12, out var from) & Navigation.Nearest(CityScene.Car, goal, 12, out var to));
        Navigation.Find(path, CityScene.Car, from, to);
        Wait(() => !path.IsPending, within: 60, "A way");
        for (var i = 1; i < path.Corners.Count; i++) Drive(path.Corners[i], within: 90, i < path.Corners.Count - 1 ? 5 : near);
    }

    /// <summary>Flies up, to a place, and stops above it.</summary>
    private protected void Fly(Vector3 place, float height, float within)
    {
        Wait(() =>
        {
            Hover(height);
            return At.Y > height - 8;
        }, within: 30, "Rising");
        Wait(() =>
        {
            Hover(height);
            Lean(place);
            return Flat(place, At) < 3 && player.GetPlayerVelocity().Length() < 2.5f;
        }, within, $"Flying to {place}");

        void Hover(float to) => Press(InputType.VerticalHelicopter, Maths.Clamp((to - At.Y - player.GetPlayerVelocity().Y) / 5, -1, 1));
    }

    private protected void Land(string what)
    {
        var place = At;
        var still = 0f;
        Wait(() =>
        {
            Press(InputType.VerticalHelicopter, Maths.Clamp((-4 - player.GetPlayerVelocity().Y) / 4, -1, 0.6f));
            Lean(place);
            still = player.GetPlayerVelocity().Length() < 0.5f ? still + Clock.Step : 0;
            return still > 0.6f;
        }, within: 40, $"Landing on {what}");
        Show(what);
    }

    /// <summary>A helicopter turns to where he looks, and leans the way it is steered.</summary>
    private protected void Lean(Vector3 place)
    {
        var way = (place - At) with { Y = 0 };
        if (way.Length() > 15) Press(InputType.Horizontal, -Maths.SignedAngle(camera.GetGameCameraForward() with { Y = 0 }, way, Vector3.UnitY) * 3 / Controls.FastestTurn);
        else Press(InputType.Horizontal, 0);
        var wanted = Maths.Normalise(way) * MathF.Min(38, way.Length() * 0.3f) - player.GetPlayerVelocity() with { Y = 0 };
        Press(InputType.HorizontalMove, Maths.Clamp(Vector3.Dot(wanted, Craft.Right) / 6, -1, 1));
        Press(InputType.VerticalMove, Maths.Clamp(Vector3.Dot(wanted, Craft.Forward) / 6, -1, 1));
    }

    private protected void Soar(Vector3 place, float height, float within, float near = 60, float throttle = 1) => Wait(() =>
    {
        var (nose, bank) = (Maths.DeltaAngle(0, Craft.Euler.X), Maths.DeltaAngle(0, Craft.Euler.Z));
        Press(InputType.VerticalHelicopter, throttle);
        Press(InputType.VerticalMove, Maths.Clamp((Maths.Clamp((Craft.Position.Y - height) * 1.5f, -18, 12) - nose) / 5, -1, 1));
        Press(InputType.HorizontalMove, Craft.Position.Y < 6 && throttle > 0 ? 0 : Maths.Clamp((Maths.Clamp(OffTo(place), -22, 22) + bank) / 6, -1, 1));
        return Flat(place, Craft.Position) < near;
    }, within, $"Flying to {place}");

    private protected float OffTo(Vector3 place) => Maths.SignedAngle(Craft.Forward with { Y = 0 }, (place - At) with { Y = 0 }, Vector3.UnitY);

    private protected static float Flat(Vector3 a, Vector3 b) => ((a - b) with { Y = 0 }).Length();
}
