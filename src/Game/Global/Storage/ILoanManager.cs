namespace Ostrel.Zelkor.Global;

/// <summary>
/// Things that the player has only for a while, and uses like his own. However the game ends, they are gone at the next start, and he wears what he
/// wore before.
/// </summary>
public interface ILoanManager : IBean
{
    bool HasLent { get; }

    /// <summary>Gives the player the thing if he does not own it, and puts it on.</summary>
    void Lend(string itemID);

    void TakeBack();
}
