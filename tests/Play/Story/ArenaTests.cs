/*
 * Plays two arena quests with a Neighbour doing the player's part, then checks what is left
 * behind. The boss fight must leave no living presenter with IBossManager and, six seconds later,
 * no active boss object in the scenes. The wave fight runs twice, so that the second round starts
 * from whatever the first fall left.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The fights that quests bring: a boss, and waves without end.</summary>
public sealed class ArenaTests : CityPlay
{
    [Fact]
    public void The_Assessor_can_be_beaten_and_is_taken_away()
    {
        var (neighbour, bosses) = (new Neighbour(game), game.Ask<IBossManager>());
        Assert.True(neighbour.Play("Arena/Boss", minutes: 2), string.Join(' ', neighbour.Done));
        Dictionary<int, IBaseNPCPresenter> living = [];
        bosses.GetPresenters(living);
        Assert.Empty(living);
        game.Run(6);
        Assert.DoesNotContain(game.World.Scenes.FindAll<BossPresenter>(), static boss => boss.Object.IsActiveInHierarchy);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Waves_come_one_after_the_other_until_the_player_falls()
    {
        var (neighbour, quests, generator) = (new Neighbour(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<INpcGeneratorManager>());
        // Read before the first quest starts, because after each fall the generator's limit must
        // equal this value again.
        var room = generator.MaxNpcCount;
        for (var round = 0; round < 2; round++)
        {
            quests.PlayNow("Arena/ZombieWave");
            neighbour.PlayUntil(() => quests.CurrentQuest?.CurrentTask is NpcWaveGeneratorTask, minutes: 1);
            Assert.Equal(0, Wave.Value);
            for (var wave = 1; wave < 4; wave++)
            {
                var left = 0;
                neighbour.PlayUntil(() =>
                {
                    if (Wave.Value == wave) return true;
                    // Taken at each check until the wave number changes, so in the end it holds
                    // the last count before the new wave. One straggler is allowed.
                    left = neighbour.CountLate();
                    return false;
                }, minutes: 1);
                Assert.InRange(left, 0, 1);
                game.Run(3);
                Assert.True(neighbour.CountLate() > 5);
                game.Show($"Wave {round} {wave}");
            }
            neighbour.Fall();
            Assert.Equal((false, 0, room), (quests.HasQuest(), neighbour.CountLate(), generator.MaxNpcCount));
        }
        Assert.Empty(game.Problems);
    }
}
