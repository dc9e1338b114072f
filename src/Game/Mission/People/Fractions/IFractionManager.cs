namespace Ostrel.Zelkor.Mission;

/// <summary>How the factions of the city stand to each other and to the player.</summary>
public interface IFractionManager : IBean
{
    /// <summary>The order does not matter. Factions without a relation are neutral.</summary>
    Relation GetRelation(FractionType firstFraction, FractionType secondFraction);

    /// <summary>Shifts the player's standing for good; it is saved.</summary>
    void ChangePlayerRelation(FractionType fraction, float value);
}

/// <summary>Knows the faction of some entities.</summary>
public interface IFractionEntityContainer
{
    bool TryGetEntityFraction(int id, out FractionType fractionType);
}

public enum FractionType
{
    Player = 0,
    Civilian = 1,
    Police = 10,
    Gangster = 20,
    Army = 30,
    Undead = 40,
    Transformer = 50,
}

public enum Relation
{
    Hostile = 0,
    Neutral = 1,
    Friendly = 2,
}

/// <summary>The owner of a kind of vehicle.</summary>
public enum Kindred
{
    None = 1,
    Police = 10,
    Gangster = 20,
    Army = 30,
}
