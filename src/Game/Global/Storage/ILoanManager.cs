namespace Ostrel.Zelkor.Global;

/// <summary>
/// Things that the player has only for a while, as if they were his. However the game ends, they are gone when it starts
/// again, and he wears what he wore before.
/// </summary>
public interface ILoanManager : IBean
{
    bool HasLent { get; }

    /// <summary>Gives him one if he has none, and puts it on.</summary>
    void Lend(string itemID);

    void TakeBack();
}
