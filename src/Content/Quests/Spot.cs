namespace Ostrel.Zelkor.Content;

/// <summary>A place in the city, and the direction in which somebody looks there, in degrees (0 north, 90 east).</summary>
public readonly record struct Spot(Vector3 Place, float Facing)
{
    /// <summary>The free ground nearest to a point of the plan, away from roads.</summary>
    public static Spot At(float x, float z, float? facing = null)
    {
        var place = TownGrowth.Ground.FreeNear(x, -z, 0.6f) ?? throw new AuthoringException($"nobody can stand near {x},{z}");
        return new(place, facing ?? TownGrowth.Ground.OpenSide(place));
    }

    /// <summary>The parking place nearest to a point of the plan.</summary>
    public static Spot Kerb(float x, float z) => Near(x, z, static point => point.Parking);

    /// <summary>The lane nearest to a point of the plan.</summary>
    public static Spot Road(float x, float z) => Near(x, z, static point => !point.Parking);

    /// <summary>A point before the door of a place that the plan names, in metres ahead and to the right. It looks away from the door.</summary>
    public static Spot Before(string landmark, float ahead = 2, float right = 0, float turned = 0)
    {
        var place = TownGrowth.Town.Places.Find(place => place.Name == landmark) ?? throw new AuthoringException($"the city has no \"{landmark}\"");
        var (sin, cos) = MathF.SinCos(place.Lot.Yaw);
        var wanted = place.Door + new Vector3(sin, 0, cos) * ahead + new Vector3(cos, 0, -sin) * right;
        return At(wanted.X, -wanted.Z, place.Lot.Yaw * Maths.ToDegrees + turned);
    }

    /// <summary>The doorway itself, looking out.</summary>
    public static Spot DoorOf(string landmark)
    {
        var place = TownGrowth.Town.Places.Find(place => place.Name == landmark) ?? throw new AuthoringException($"the city has no \"{landmark}\"");
        return new(place.Door, place.Lot.Yaw * Maths.ToDegrees);
    }

    /// <summary>A point this many metres ahead, looking back.</summary>
    public Spot Opposite(float metres)
    {
        var (sin, cos) = MathF.SinCos(Facing * Maths.ToRadians);
        return At(Place.X + sin * metres, -(Place.Z + cos * metres), Facing + 180);
    }

    /// <summary>A point this many metres ahead and to the right, looking in the same direction.</summary>
    public Spot Moved(float ahead, float right = 0)
    {
        var (sin, cos) = MathF.SinCos(Facing * Maths.ToRadians);
        return this with { Place = Place + new Vector3(sin, 0, cos) * ahead + new Vector3(cos, 0, -sin) * right };
    }

    private static Spot Near(float x, float z, Func<RoadPoint, bool> fits)
    {
        var (roads, wanted, best) = (TownGrowth.Roads.Cars, new Vector3(x, 0, -z), (RoadPoint?)null);
        for (var i = 0; i < roads.Count; i++)
            if (fits(roads[i]) && (best is null || GetDistance(roads[i]) < GetDistance(best))) best = roads[i];
        return new(best!.Point, Maths.ToEuler(best.Rotation).Y);

        float GetDistance(RoadPoint point) => ((point.Point - wanted) with { Y = 0 }).LengthSquared();
    }

    public SceneObject Put(SceneObject o) => o.At(Place).Turned(0, Facing, 0);
}
