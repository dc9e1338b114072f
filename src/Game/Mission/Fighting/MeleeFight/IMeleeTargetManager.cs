namespace Ostrel.Zelkor.Mission;

/// <summary>Those whom the player can hit by hand: everybody who stands, from all managers.</summary>
public interface IMeleeTargetManager : IBean
{
    /// <summary>Replaces the list's content by the runtime ids of those near enough.</summary>
    void GetTargetsInRange(Vector3 position, float distance, List<int> result);

    /// <summary>Infinite when nobody has the id.</summary>
    float GetDistanceToTarget(int targetId, Vector3 position);

    /// <summary>Fights the player. Others merely stand about.</summary>
    bool IsOpponent(int id);

    /// <summary>Somebody who fights the player lies there, and will get up again.</summary>
    bool IsOpponentDown(Vector3 position, float distance);

    /// <summary>Fights at the player's side, or has come to talk to him.</summary>
    bool IsFriend(int id);

    /// <summary>Zero when nobody has the id.</summary>
    Vector3 GetTargetPosition(int id);
}

/// <summary>Some of those whom the player may mean.</summary>
/// <param name="Metres">Up to him.</param>
/// <param name="Degrees">To each side of where the player looks.</param>
public readonly record struct Meant(Predicate<int> Who, float Metres, float Degrees);

public static class MeleeTargets
{
    /// <summary>The nearest of the first row that has somebody in it; −1 for nobody.</summary>
    /// <param name="near">Those who come into question.</param>
    public static int FindMeant(this IMeleeTargetManager people, Vector3 place, Vector3 look, List<int> near, ReadOnlySpan<Meant> rows)
    {
        var (found, ahead) = (-1, look with { Y = 0 });
        foreach (var row in rows)
        {
            var least = row.Metres;
            foreach (var id in near)
            {
                var way = people.GetTargetPosition(id) - place;
                if (way.Length() < least && Maths.Angle(ahead, way with { Y = 0 }) < row.Degrees && row.Who(id)) (found, least) = (id, way.Length());
            }
            if (found != -1) return found;
        }
        return -1;
    }

    /// <summary>Whether somebody within so many metres of a place fights the player, with whatever weapon.</summary>
    /// <param name="near">Room to look in.</param>
    public static bool HasOpponentNear(this IMeleeTargetManager people, Vector3 place, float metres, List<int> near)
    {
        people.GetTargetsInRange(place, metres, near);
        foreach (var id in near)
            if (people.IsOpponent(id)) return true;
        return false;
    }
}
