/*
 * Checks which deeds can start a challenge in the city. Each test hands a deed to BringsOneAbout,
 * which loads a city scene with the challenges, repeats the deed for a while and tells whether one
 * began. The identities decide the outcome: the faked player manager knows 1 as the player and 2
 * as his car.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>The city's own challenges, and what brings them about.</summary>
public sealed class ChallengeTests
{
    private const int Player = 1, HisCar = 2, Stranger = 3;

    [Theory]
    [InlineData("NPC/SimpleMan1", FractionType.Civilian, Player, true)]
    [InlineData("NPC/SimpleMan1", FractionType.Civilian, HisCar, true)]
    [InlineData("NPC/SimpleMan1", FractionType.Civilian, Stranger, false)]
    [InlineData("NPC/SimpleMan2", FractionType.Civilian, Player, true)] // He looks the same, and carries a briefcase.
    [InlineData("NPC/OldMan1", FractionType.Civilian, Player, false)]
    [InlineData("NPC/Police1Weak", FractionType.Police, HisCar, true)]
    [InlineData("NPC/Police1Weak", FractionType.Police, Stranger, false)]
    public void Beaten_people_count_if_he_did_it(string who, FractionType side, int by, bool counts)
    {
        // The same death is reported in two ways, as a person on foot and as a passenger, and both
        // must be judged alike.
        Assert.Equal(counts, BringsOneAbout(challenges => challenges.ReceiveEvent(new DeadNPCContainer(9, by, who, side))));
        Assert.Equal(counts, BringsOneAbout(challenges => challenges.ReceiveEvent(new KillPassengerContainer(9, who, false, by, side))));
    }

    [Fact]
    public void Wrecks_count_whoever_made_them() =>
        Assert.True(BringsOneAbout(static challenges => challenges.ReceiveEvent(new TrafficManagerContainer(9) { IsPlayerKill = false })));

    /// <summary>
    /// Builds a new world for each call, so no challenge from an earlier deed can answer for this
    /// one.
    /// </summary>
    private static bool BringsOneAbout(Action<IFactReceiver> deed)
    {
        var world = new TestWorld().World;
        StandIn.Of<IPlayerManager>(("GetPlayerID", static _ => Player), ("IsCarIDPlayer", static given => given[0] is HisCar));
        StandIn.Of<ILocalizationManager>(("Translate", static given => given[0]));
        world.Scenes.Define("City", static scene => scene.AddContext(new SceneContext { IsTestContext = true }), static scene => new Challenges().AddTo(scene));
        var city = world.Scenes.Load("City");
        world.Scenes.Finish();
        var challenges = city.Find<ChallengeManager>()!;
        // They come by chance.
        for (var turn = 0; turn < 30 && !challenges.HasActiveChallenge(out _); turn++)
        {
            deed(challenges);
            world.Run(0.2f);
        }
        return challenges.HasActiveChallenge(out _);
    }
}
