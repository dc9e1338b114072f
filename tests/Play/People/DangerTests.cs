/*
 * Measures how much health the police cost the player at different numbers of stars, and holds the
 * result between limits. After each frame the missing health is added up and he is healed to full,
 * so a total can go beyond one whole life. Lost does this for eight flights from six officers and
 * gives the average, and the other tests do it while he stands still.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Six officers of a patrol see him in the open, and he only runs: neither cover nor a car, nor anybody else who shoots.</summary>
public sealed class DangerTests(ITestOutputHelper output) : PowerPlay
{
    private const int Officers = 6, Flights = 8;

    [Fact]
    public void Each_star_is_more_dangerous_than_the_one_before()
    {
        game.SendEverybodyHome();
        // With these two managers disabled, their own updates bring no vehicles into the
        // measurement.
        foreach (var one in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
            if (one is TrafficManager or SmartHelicopterManager) one.IsEnabled = false;
        var (two, three, four, five) = (Lost(stars: 2, points: 120), Lost(stars: 3, points: 300), Lost(stars: 4, points: 600), Lost(stars: 5, points: 1200));
        // The limits depend on each other: with 30% at three stars, four stars must cost more than
        // 45% and less than 80%. If they cost 50%, five stars must cost more than 55%.
        Assert.True(two < 0.35f && three is > 0.2f and < 0.5f && four > three + 0.15f && four < 0.8f && five > four + 0.05f, $"In fifteen seconds he loses {two:0%}, {three:0%}, {four:0%} and {five:0%} of his health.");
    }

    /// <summary>A special unit has him in its midst, and he only stands there: that is a mistake, but he must have time to see it.</summary>
    [Fact]
    public void Four_stars_leave_a_moment_to_get_away()
    {
        game.SendEverybodyHome();
        foreach (var one in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
            if (one is TrafficManager or SmartHelicopterManager) one.IsEnabled = false;
        var (police, full, lost) = (game.Ask<IPoliceManager>(), player.GetPlayerMaxHP(), 0f);
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
        police.ChangeCriminalPoints(600 - police.CurrentCriminalPoints());
        // The counter serves as an angle in radians, so the six stand about 57 degrees apart on a
        // circle of 14 m.
        for (var i = 0; i < Officers; i++) Person(14 * MathF.Sin(i), 14 * MathF.Cos(i), i % 2 == 0 ? "NPC/PoliceSwat1" : "NPC/PoliceStrongDistanceAttack");
        Bear(3);
        var soon = lost / full;
        // Bear adds to the same total, so the first three seconds are part of the fifteen.
        Bear(12);
        output.WriteLine($"After three seconds he has lost {soon:0%} of his health, after fifteen {lost / full:0%}.");
        // More than 1 means that without the healing he would have died within fifteen seconds.
        Assert.True(soon < 0.9f && lost / full is > 1 and < 3.5f);

        void Bear(float seconds)
        {
            for (var time = 0f; time < seconds; time += Clock.Step)
            {
                game.Frame();
                lost += full - player.GetPlayerHP();
                player.HealPlayer(full);
            }
        }
    }

    /// <summary>Three have him in their midst, and he does nothing about it.</summary>
    [Fact]
    public void Officers_beat_nobody_down_at_once_for_one_star()
    {
        game.SendEverybodyHome();
        var (police, full) = (game.Ask<IPoliceManager>(), player.GetPlayerMaxHP());
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
        for (var i = 0; i < 3; i++) Person(3 * i - 3, 6, i % 2 == 0 ? "NPC/Police1Weak" : "NPC/Police2Weak");
        var lost = 0f;
        for (var time = 0f; time < 45; time += Clock.Step)
        {
            game.Frame();
            lost += full - player.GetPlayerHP();
            player.HealPlayer(full);
        }
        // The 45 s are three times fifteen: if he loses 1.2 lives in all, that is 40% for each
        // fifteen seconds.
        output.WriteLine($"In fifteen seconds he loses {lost / full / 3:0%}.");
        Assert.InRange(lost / full / 3, 0.1f, 0.9f);
    }

    /// <summary>The share of his health that it costs him on average; all of it is death.</summary>
    private float Lost(int stars, int points)
    {
        var crew = game.Ask<IDatabaseManager>().GetAllInfoByType<CopSpawnSetInfo>().First(set => set.Stars == stars).SpawnCars[0].NPCName;
        var (police, hands, full, sum) = (game.Ask<IPoliceManager>(), new Hands(game), player.GetPlayerMaxHP(), 0f);
        for (var flight = 0; flight < Flights; flight++)
        {
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
            police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
            // They stand in two rows behind him, 2 m apart from side to side, and a short crew
            // list is used again from its start. ToList matters here: without it, Person would run
            // only when the officers are removed, after the flight.
            var officers = Enumerable.Range(0, Officers).Select(i => Person(2 * i - 5, -12 - i % 2 * 3, crew[i % crew.Length])).ToList();
            var lost = 0f;
            for (var time = 0f; time < 15 && lost < full; time += Clock.Step)
            {
                // He faces the far side from the officers, who start at negative Z.
                hands.Turn(At + Vector3.UnitZ * 30);
                hands.Press(Keys.W);
                hands.Press(Keys.LeftShift, player.GetPlayerStamina() > 5);
                game.Frame();
                lost += full - player.GetPlayerHP();
                player.HealPlayer(full);
            }
            // The last blow can take more than he had left. A deadly flight counts as 1 and not as
            // 1.3, or it would outweigh the others.
            sum += MathF.Min(lost / full, 1);
            hands.LetGo();
            foreach (var officer in officers) people.ForcedRemoveObjectByID(officer);
            police.ResetCriminalPoints(false);
            // A blow can kill him within one frame, before he is healed, so the next flight has to
            // wait until he is alive.
            game.Until(player.IsAlive, within: 20, "Waking up");
            game.Run(2);
        }
        output.WriteLine($"{stars} stars: {sum / Flights:0%}");
        return sum / Flights;
    }
}
