namespace Ostrel.Zelkor.Content;

/// <summary>
/// Finds places in the finished city where a plane can stand and take off: open ground, a straight runway ahead and nothing high beyond it.
/// </summary>
internal static class Airstrips
{
    /// <summary>Metres between two places that are tried.</summary>
    private const float Grid = 20;

    /// <summary>Degrees between two headings that are tried.</summary>
    private const float Turn = 15;

    /// <summary>The least number of metres between two strips.</summary>
    private const float Apart = 300;

    /// <summary>Metres to each side that a plane needs for its wings. This includes some room, because planes do not roll quite straight.</summary>
    private const float Wings = 6;

    /// <summary>Metres that must be free of all things. After them a plane is in the air, even if the pilot raises its nose late.</summary>
    private const float Roll = 120;

    /// <summary>After the free metres, the plane climbs for this many more.</summary>
    private const float Climb = 100;

    /// <summary>The greatest height of things below the climbing plane, in metres.</summary>
    private const float Roof = 12;

    /// <summary>Metres between two checks along the runway.</summary>
    private const float Step = 5;

    /// <summary>The highest kerb on the runway, in metres.</summary>
    private const float Kerb = 0.25f;

    public static void Find(Town city)
    {
        var (ground, people) = (new GroundMap(city), new Occupied());
        foreach (var way in city.Networks.Foot) people.Add(new Lot(new(way.Place.X, way.Place.Z), new(0.5f), 0));
        foreach (var spot in city.Spawns) people.Add(new Lot(new(spot.Place.X, spot.Place.Z), new(1), 0));
        List<(Vector3 Place, float Yaw)> found = [];
        for (var x = -city.Size / 2; x < city.Size / 2; x += Grid)
            for (var z = -city.Size / 2; z < city.Size / 2; z += Grid)
            {
                if (HeightAt(x, z) is not { } height || city.DistrictAt(Compass.OnPlan(new(x, 0, z)))?.Style == "army") continue;
                var place = new Vector3(x, height, z);
                for (var heading = 0f; heading < 360; heading += Turn)
                    if (CanTakeOff(place, heading * Maths.ToRadians)) found.Add((place, heading * Maths.ToRadians));
            }
        // Quays are preferred to lawns.
        List<Vector3> strips = [];
        foreach (var (place, yaw) in found.OrderBy(one => ground.MaterialAt(one.Place) is not (Ground.Asphalt or Ground.Concrete)))
        {
            if (strips.Exists(other => Vector3.Distance(other, place) < Apart)) continue;
            strips.Add(place);
            city.Spawns.Add(new Spawn("airstrip", place, yaw));
        }

        float? HeightAt(float x, float z) => ground.HeightAt(x, z) is { } height && ground.IsFree(new(x, height, z), Wings)
            && people.IsFree(new(x, z), Wings) ? height : null;

        bool CanTakeOff(Vector3 place, float yaw)
        {
            var (ahead, height) = (new Vector3(MathF.Sin(yaw), 0, MathF.Cos(yaw)), place.Y);
            for (var way = Step; way < Roll + Climb; way += Step)
            {
                var next = place + ahead * way;
                if (way >= Roll)
                {
                    if (!ground.IsFree(next with { Y = Roof }, Wings)) return false;
                    continue;
                }
                if (HeightAt(next.X, next.Z) is not { } level || MathF.Abs(level - height) > Kerb) return false;
                height = level;
                // Fields have furrows and plants, so no plane can roll there.
                if (ground.MaterialAt(next with { Y = height }) == Ground.Earth) return false;
            }
            return true;
        }
    }
}
