/*
 * Plays the first two fights of a fresh game with simulated keys and mouse and checks that a
 * simple way of fighting wins them. A Neighbour plays up to each fight; then a loop looks at the
 * people around, picks the nearest living enemy and either aims and shoots or walks up and
 * strikes, until the quest moves on to another task. A turn runs the game only for a moment, so
 * decisions follow what the enemies do. Each test works in its own temporary folder, which holds
 * the data of its game.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The first quest's two fights with keys and mouse, as somebody plays them who has never played before.</summary>
public sealed class FirstFightsTests(ITestOutputHelper output) : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    /// <summary>
    /// xUnit calls this after the test method, whose using declaration has by then closed the game,
    /// so the folder goes last.
    /// </summary>
    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void A_newcomer_wins_them()
    {
        using var game = new Game(data, isFirstStart: true);
        game.Arrive();
        var (player, quests, people, hands) = (game.Ask<IPlayerManager>(), (QuestManager)game.Ask<IQuestManager>(), game.Ask<INPCManager>(), new Hands(game));
        game.Until(quests.HasQuest, 30, "The first quest");
        for (var fight = 1; fight <= 2; fight++)
        {
            new Neighbour(game).PlayUntil(() => quests.CurrentQuest?.CurrentTask is KillQuestNPCTask or KillNPCFactionTask, 4);
            var (task, began, strangers) = (quests.CurrentQuest!.CurrentTask, Time.Now, 0);
            var bystanders = new Dictionary<int, IBaseNPCPresenter>();
            game.Show($"first {fight} 000");
            game.Film($"first {fight}", 1.5f);
            // The fight lasts as long as the very same task object is current. Ninety seconds or
            // his death end it as a failure.
            while (quests.CurrentQuest?.CurrentTask == task)
            {
                Assert.True(Time.Now - began < 90 && player.IsAlive(), $"Fight {fight}: after {Time.Now - began:0} s he has {player.GetPlayerHP():0} health.");
                // Time stands still while something waits to be confirmed, and running on would
                // get him nowhere.
                if (Time.Scale == 0)
                {
                    hands.Tap(Keys.Enter);
                    continue;
                }
                people.GetPresenters(bystanders);
                var foes = bystanders.Where(one => people.GetMapIconTypeForNPC(one.Key) == MapIconType.QuestSpawnedEnemyNPC && people.IsNPCAlive(one.Key)).ToList();
                // The highest number seen at one time is kept, because people who are knocked down
                // may be up again when the fight ends.
                strangers = Math.Max(strangers, bystanders.Count(one => !foes.Exists(foe => foe.Key == one.Key) && one.Value.IsRagdoll));
                // The task can be running while no enemy is there, so he waits instead of looking
                // for the nearest of none.
                if (foes.Count == 0)
                {
                    game.Run(0.1f);
                    continue;
                }
                var place = foes.MinBy(one => Vector3.DistanceSquared(one.Value.GetTransform().Position, player.GetPlayerPosition())).Value.GetTransform().Position;
                var far = Vector3.Distance(place, player.GetPlayerPosition());
                var withGun = game.Ask<IInventoryManager>().GetCurrentWeaponInfo() is RangeWeaponInfo;
                // The right button is held with a gun and let go without one, also when the weapon
                // changes during the fight.
                hands.Press(Keys.MouseRight, withGun);
                if (withGun)
                {
                    var off = hands.Aim(place + Vector3.UnitY * 1.2f);
                    game.Run(0.05f);
                    if (off < 4) game.Tap(Keys.MouseLeft, 0.05f);
                    continue;
                }
                // Both directions are laid flat first, so a slope or a lowered view does not count
                // as looking aside.
                var aside = MathF.Abs(Maths.SignedAngle(game.Ask<ICameraManager>().GetGameCameraForward() with { Y = 0 }, (place - player.GetPlayerPosition()) with { Y = 0 }, Vector3.UnitY));
                if (far > 2.5f || aside > 80) hands.Turn(place);
                // He walks only towards what he roughly faces. With the enemy 3 away and 50
                // degrees aside he turns on the spot; at 10 degrees he walks, and from under 3 he
                // strikes as well.
                hands.Press(Keys.W, far > 2.2f && aside < 40);
                if (far < 3) game.Tap(Keys.MouseLeft, 0.1f);
                game.Run(0.2f);
            }
            // W or the right button may still be down from the last turn.
            hands.LetGo();
            game.StopFilm();
            output.WriteLine($"FIGHT {fight}: {Time.Now - began:0} s, health {player.GetPlayerHP():0}, strangers on the ground {strangers}");
            // A bullet may miss, a fist may not.
            Assert.True(fight > 1 || strangers == 0, $"{strangers} strangers lie on the ground.");
        }
        Assert.Empty(game.Problems);
    }
}
