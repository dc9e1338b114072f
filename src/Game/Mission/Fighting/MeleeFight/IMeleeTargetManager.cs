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

public static class MeleeTargets
{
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
