namespace Ostrel.Zelkor.Mission;

public interface IGeneratorID
{
    /// <summary>A number that no entity of the running mission has had. Safe from any thread.</summary>
    int GetUniqueID();
}

/// <summary>Gives every entity of a mission its runtime id.</summary>
public interface IRuntimeGeneratorID : IGeneratorID, IBean;
