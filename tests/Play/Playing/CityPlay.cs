namespace Ostrel.Zelkor.Play;

/// <summary>Plays in the real city, each time in a new game.</summary>
public abstract class CityPlay : IDisposable
{
    private protected readonly Game game;
    private protected readonly IPlayerManager player;

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    /// <param name="rate">Frames a second; 0 makes every frame one step.</param>
    private protected CityPlay(int rate = 0)
    {
        game = new Game(data, SceneNames.Mission, rate: rate);
        game.Until(() =>
        {
            // The city is built beside the game then, in its own time.
            if (rate > 0) Thread.Sleep(1000 / rate);
            return game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true };
        }, within: 60, "The city");
        game.Run(3);
        game.TakePresent();
        player = game.Ask<IPlayerManager>();
        game.OfferLife(false);
        Print.Begin(game, GetType().Name);
    }

    /// <summary>Puts him at the wheel of a new vehicle that stands there.</summary>
    private protected Body TakeWheel(string vehicle, Vector3 start, Quaternion ahead)
    {
        player.TeleportPlayer(start + Vector3.Transform(new(-1.9f, 0.1f, 0), ahead), ahead, isForceTeleport: true);
        game.Run(1);
        game.ClearGround(start, 15);
        AddVehicle(vehicle, start, ahead);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
        return game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, player.GetPlayerPosition()))!.GetRigidBody();
    }

    /// <summary>Puts him into a new vehicle of any kind that stands or floats there. Whether he got in.</summary>
    /// <param name="room">Metres within which there is no other car.</param>
    private protected bool TakeSeat(string vehicle, Vector3 place, Quaternion ahead, float room = 400)
    {
        var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(vehicle);
        var beside = place + Vector3.Transform(new(-info.VehicleDimensions.X / 2 - 1.1f, info is ShipInfo ? 2 : 0.1f, 0.4f), ahead);
        player.TeleportPlayer(beside, ahead * Maths.Euler(0, 90, 0), isForceTeleport: true);
        // What stands where nobody is yet is cleared away.
        game.Ask<ISectorManager>().UpdateActiveSectorsNow();
        game.Run(1.5f);
        game.ClearGround(place, room);
        AddVehicle(vehicle, place + Vector3.UnitY * 0.1f, ahead);
        game.Run(0.8f);
        for (var tries = 0; tries < 3 && !player.IsPlayerCarDrive(); tries++)
        {
            game.Tap(Keys.F);
            for (var left = 5f; left > 0 && !player.IsPlayerCarDrive(); left -= 0.1f) game.Run(0.1f);
        }
        return player.IsPlayerCarDrive();
    }

    private protected int AddVehicle(string vehicle, Vector3 place, Quaternion turn) => game.AddVehicle(vehicle, place, turn);

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }
}
