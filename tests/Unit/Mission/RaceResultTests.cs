/*
 * Checks that showing race results stops time and pauses the sound, and that continuing undoes
 * both and runs the callback.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class RaceResultTests
{
    [Fact]
    public void After_a_race_life_goes_on()
    {
        var (results, silent, hasGoneOn) = (new RaceResultsUIController(), new HashSet<object>(), false);
        // Holds what is paused now; resuming under another key would leave it filled.
        var stage = new MissionStage(_ => StandIn.Of<ISoundManager>(("SetPause", words => (bool)words[1]! ? silent.Add(words[0]!) : silent.Remove(words[0]!))),
            results, new TimeScaleManager());
        results.ShowResults("Second", () => hasGoneOn = true);
        Assert.True(Time.Scale == 0 && silent.Count == 1);
        results.OnContinueClick();
        Assert.True(Time.Scale == 1 && silent.Count == 0 && hasGoneOn);
        Assert.Empty(stage.Problems);
    }
}
