namespace Ostrel.Zelkor.Play;

/// <summary>Looks at the other cars on the road, as a driver does.</summary>
internal sealed class Lookout(Game game)
{
    private const float LaneWidth = 3.2f;

    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly IVehicleManager[] others = [game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>()];
    private readonly List<int> near = [];
    private readonly List<(float Ahead, float Aside)> cars = [];

    /// <summary>How far to the right or left of his way he gets past the others, and how much room he has there.</summary>
    /// <param name="stays">Whether he must stay in his lane.</param>
    public (float Aside, float Room) Pass(Vector3 place, Vector3 forward, float speed, bool stays = false)
    {
        const float enough = 100;
        cars.Clear();
        foreach (var manager in others)
        {
            near.Clear();
            manager.GetIDsInSphereNonAlloc(place + forward * 12, 12 + speed, near);
            foreach (var id in near)
            {
                if (player.IsCarIDPlayer(id) || !manager.GetVehiclePositionAndRotation(id, out var car, out var rotation) || MathF.Abs(car.Y - place.Y) > 3) continue;
                var along = Vector3.Transform(Vector3.UnitZ, rotation) * 1.5f;
                Add(car - along);
                Add(car + along);
            }
        }
        var (best, most) = (0f, 0f);
        foreach (var aside in stays ? (ReadOnlySpan<float>)[0] : [0, -LaneWidth, LaneWidth])
        {
            var room = enough;
            foreach (var car in cars)
                if (MathF.Abs(car.Aside - aside * MathF.Min(1, car.Ahead / 10)) < 2.1f) room = MathF.Min(room, car.Ahead);
            if (room > most + 6) (best, most) = (aside, room);
        }
        return (best, most);

        void Add(Vector3 car)
        {
            var way = car - place;
            var ahead = Vector3.Dot(way, forward);
            if (ahead > 1.5f && ahead < 10 + speed * 1.5f) cars.Add((ahead, Vector3.Dot(way, new(forward.Z, 0, -forward.X))));
        }
    }
}
