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
    /// <summary>Degrees towards the middle of the view that make up for <see cref="DistanceRatio"/>.</summary>
    private const float DeltaAngle = 10;

    /// <summary>Metres towards the player that make up for <see cref="DeltaAngle"/>.</summary>
    private const float DistanceRatio = 0.75f;

    /// <summary>
    /// Finds the person for whom the attack is meant; −1 for nobody. The first rule that applies to somebody decides. If it applies to several
    /// people, the nearest one is chosen, but a person in the middle of the view may be somewhat farther away.
    /// </summary>
    /// <param name="near">The ids of the people among whom it chooses.</param>
    public static int FindMeant(this IMeleeTargetManager people, Vector3 place, Vector3 look, List<int> near, ReadOnlySpan<Meant> rows)
    {
        var (found, angle, distance, ahead) = (-1, 0f, 0f, look with { Y = 0 });
        foreach (var row in rows)
        {
            foreach (var id in near)
            {
                var way = people.GetTargetPosition(id) - place;
                var (far, aside) = (way.Length(), Maths.Angle(ahead, way with { Y = 0 }));
                if (far >= row.Metres || aside >= row.Degrees || !row.Who(id)) continue;
                if (found == -1) angle = aside;
                else if (!IsBetter(angle - aside, distance - far)) continue;
                (found, distance) = (id, far);
            }
            if (found != -1) return found;
        }
        return -1;
    }

    /// <param name="moreCentral">Degrees by which somebody is nearer to the middle of the view than the first person.</param>
    /// <param name="nearer">Metres by which he is nearer to the player than the best person so far.</param>
    private static bool IsBetter(float moreCentral, float nearer) =>
        moreCentral > 0 && nearer > 0 || moreCentral >= DeltaAngle && nearer >= -DistanceRatio || moreCentral >= -DeltaAngle && nearer >= DistanceRatio;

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
