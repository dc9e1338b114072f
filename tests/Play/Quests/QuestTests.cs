namespace Ostrel.Zelkor.Play;

/// <summary>Every quest of the city can be won by somebody who plays it with keys and mouse.</summary>
public sealed class QuestTests : CityPlay
{
    [Theory]
    [InlineData("RepeatableMelee/1", 5)]
    [InlineData("Main/2", 6)]
    [InlineData("Shoot/1", 5)]
    [InlineData("Additional/Parashute", 6)]
    [Trait("Length", "Long")]
    public void A_neighbour_wins(string quest, float minutes)
    {
        var neighbour = new Neighbour(game);
        var won = neighbour.Play(quest, minutes);
        Assert.True(won, $"{string.Join(' ', neighbour.Done)}\n{string.Join("\n", game.Problems.Take(3))}");
        Assert.Empty(game.Problems);
    }
}
