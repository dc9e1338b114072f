/*
 * Turns each "find" of the town's plan into a spawner for a pickup and hands all spawners to one
 * PickupSpawnerHelper. A find with a height hangs exactly there, one that is "on" something is
 * placed by the ground, and the others search for a free spot near the wanted one. Those last ones
 * are also tilted to the slope.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Puts ammunition, medicine, money and weapons into the city.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Finds : IShare
{
    private const float Room = 0.6f, Apart = 1.6f;

    public void AddTo(Scene scene)
    {
        var (taken, spawners) = (new List<Vector3>(), new List<PickupSpawner>());
        scene.Add("Finds", o =>
        {
            foreach (var find in TownGrowth.Town.Plan.All("find"))
            {
                // The plan's Y runs against the world's Z: the point (10, 20) with height 30
                // becomes (10, 30, -20). If no place is found, the setup stops with an error.
                var place = (find.Has("height") ? new(find.At.X, find.Number("height"), -find.At.Y) : find.Has("on") ? TownGrowth.Ground.PlaceFor(find, Room)
                    : FreeNear(WantedPlace(find), taken)) ?? throw find.Wrong("finds no room near its place");
                // Only later finds keep away from this one, so the order in the plan decides who
                // gets the better spot.
                taken.Add(place);
                var spot = o.Add(find.Name).At(place);
                if (!find.Has("on") && !find.Has("height")) spot.Transform.LocalRotation = Slope(place);
                // Without a turn the hoop lies flat. With one it is stood upright by 90 and turned
                // to that direction.
                if (find.Number("height", 0) > 5)
                    spot.Add("Hoop").At(0, 0.3f, 0).Turned(find.Has("turn") ? 90 : 0, find.Number("turn", 0), 0).Add(Hoop());
                spawners.Add(spot.Add(new PickupSpawner { PickupName = find.Name, Amount = (int)find.Number("amount"), RespawnTime = find.Number("every") }));
            }
            o.Add(new PickupSpawnerHelper { PickupSpawners = [.. spawners] });
        });
    }

    /// <summary>A hoop around a find in the air. It shows flying players where to go next.</summary>
    private static LineView Hoop()
    {
        var (gold, circle) = (new Colour(0xFFC83D, 0.9f), Mesh.Ring(default, 2.4f, 2.4f, 20));
        var hoop = new LineView { IsLocal = true, Shines = true, StartWidth = 0.5f, EndWidth = 0.5f, StartColour = gold, EndColour = gold };
        // The first point is repeated at the end to close the circle.
        hoop.Points.AddRange([.. circle, circle[0]]);
        return hoop;
    }

    /// <summary>The place of a find. If it belongs to a building, it is a little to the side of the door.</summary>
    private static Vector3 WantedPlace(PlanItem find)
    {
        if (!find.Has("beside")) return new(find.At.X, 0, -find.At.Y);
        var place = TownGrowth.Town.Places.Find(place => place.Name == find.Text("beside"))
            ?? throw find.Wrong($"lies beside \"{find.Text("beside")}\", which found no room itself");
        var (sin, cos) = MathF.SinCos(place.Lot.Yaw);
        // For a yaw of 0 this is 3 along X from the door.
        return place.Door + new Vector3(cos, 0, -sin) * 3;
    }

    /// <summary>Tilts a find so that it lies flat on a hill. Kerbs have no effect.</summary>
    private static Quaternion Slope(Vector3 at)
    {
        // Rise gives the climb for each metre along one axis. On flat ground both are 0, the
        // normal points straight up and the find is not turned.
        var normal = Maths.Normalise(new Vector3(-Rise(0.6f, 0), 1, -Rise(0, 0.6f)));
        return Maths.LookRotation(Vector3.Cross(Vector3.UnitX, normal), normal, Quaternion.Identity);

        float Rise(float x, float z)
        {
            // Compares the climb on both sides. With 0.06 on each, the slope is 0.12 / 1.2 = 0.1.
            // A kerb has perhaps 0.15 on one side and 0 on the other, which differs by more than
            // 0.04 and counts as flat. Unknown ground counts as level.
            var (up, down) = ((TownGrowth.Ground.HeightAt(at.X + x, at.Z + z) ?? at.Y) - at.Y, at.Y - (TownGrowth.Ground.HeightAt(at.X - x, at.Z - z) ?? at.Y));
            return MathF.Abs(up - down) < 0.04f ? (up + down) / (2 * (x + z)) : 0;
        }
    }

    private static Vector3? FreeNear(Vector3 wanted, List<Vector3> taken)
    {
        // The tries follow a spiral from the wanted place itself out to 11.5. Steps of 2.4
        // radians, about the golden angle, spread them to all sides. If all 24 fail, the caller
        // reports the find.
        for (var i = 0; i < 24; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var place = TownGrowth.Ground.FreeNear(wanted.X + sin * i * 0.5f, wanted.Z + cos * i * 0.5f, Room);
            if (place is { } found && !taken.Exists(other => Vector3.Distance(other, found) < Apart)) return found;
        }
        return null;
    }
}
