namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the people whom the player can hit by hand. Those are all who stand on their feet.</summary>
public interface IMeleeTargetManager : IBean
{
    /// <summary>Replaces the list's content by the runtime ids of the people within a distance.</summary>
    void GetTargetsInRange(Vector3 position, float distance, List<int> result);

    /// <summary>Infinite when nobody has the id.</summary>
    float GetDistanceToTarget(int targetId, Vector3 position);

    /// <summary>Whether this person fights the player.</summary>
    bool IsOpponent(int id);

    /// <summary>Whether an opponent of the player lies within a distance, and will get up again.</summary>
    bool IsOpponentDown(Vector3 position, float distance);

    /// <summary>Whether this person fights at the player's side, or has come to talk to him.</summary>
    bool IsFriend(int id);

    /// <summary>Zero when nobody has the id.</summary>
    Vector3 GetTargetPosition(int id);
}

/// <summary>A rule for whom an attack of the player is meant.</summary>
/// <param name="Who">The people to whom it applies, by their ids.</param>
/// <param name="Metres">The greatest distance from the player.</param>
/// <param name="Degrees">The greatest angle to each side of where the player looks.</param>
public readonly record struct Meant(Predicate<int> Who, float Metres, float Degrees);

public static class MeleeTargets
{
    /// <summary>Finds the nearest person to whom a rule applies. The first rule that finds somebody decides; −1 for nobody.</summary>
    /// <param name="near">The ids of the people among whom it chooses.</param>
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

    /// <summary>Whether somebody near a place fights the player, with any weapon.</summary>
    /// <param name="near">A list that is used for the search. Its content is replaced.</param>
    public static bool HasOpponentNear(this IMeleeTargetManager people, Vector3 place, float metres, List<int> near)
    {
        people.GetTargetsInRange(place, metres, near);
        foreach (var id in near)
            if (people.IsOpponent(id)) return true;
        return false;
    }
}
