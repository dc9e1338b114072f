namespace Ostrel.Zelkor.Mission;

/// <summary>Knows where there is violence, and tells those who are in the middle of it.</summary>
public interface IBattlefieldManager : IBean
{
    /// <summary>A source counts for a second. Somebody who goes on being violent registers again.</summary>
    void RegisterSource(int creatorID, BfSourceType sourceType, Vector3 point, float radius);

    /// <summary>Adds to the list without clearing it.</summary>
    /// <exception cref="ArgumentException">There is no such battlefield now.</exception>
    void GetBattlefieldMembers(int battlefieldID, List<BattlefieldMemberInfo> members);

    void ResetAllBattlefields();
    int GetBattlefieldsCount();
}

/// <summary>Owns those who react to violence around them.</summary>
public interface IBattlefieldReact : IDialableManager
{
    /// <summary>Called again and again for everyone who is inside.</summary>
    /// <param name="idIsMemberBf">Whether he has caused some of the violence himself.</param>
    void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius);
}

public enum BfSourceType
{
    PlayerPoliceAttention = 0,
    PlayerShoot = 1,
    PlayerShootHit = 2,
    NPCShoot = 3,
    Explosion = 4,
    PlayerInDangerArea = 5,
}

/// <summary>The one who caused violence, how, and where.</summary>
public readonly record struct BattlefieldMemberInfo(int MemberID, BfSourceType SourceType, Vector3 InitCenter, float InitRadius);
