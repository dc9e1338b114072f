/*
 * Adds up points from score events and from mini-games that were won; a lost one adds nothing.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Counts the points of a scored quest.</summary>
public sealed class QuestScoreHelper : Helper
{
    public int Score { get; set; }

    public override void AddScore(int score) => Score += score;

    public override void FinishMiniGame(bool result, int score)
    {
        if (result) Score += score;
    }

    public override void ResetHelper() => Score = 0;
}
