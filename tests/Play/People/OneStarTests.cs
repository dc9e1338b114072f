/*
 * Checks how officers behave at siesta time and while the criminal score is frozen, as it is in a
 * quest. ToggleFreezeCriminalPoints is the switch between the two moods: frozen, officers doze and
 * a blow to one brings an excuse on the screen in place of stars. Tests that need the siesta also
 * set the clock of the sky to 14.2.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>With one star the police are slow, but not asleep.</summary>
public sealed class OneStarTests : PowerPlay
{
    private readonly IPoliceManager police;

    public OneStarTests()
    {
        police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
    }

    [Fact]
    public void Officers_shut_their_eyes_for_their_siesta()
    {
        var streets = game.Ask<IPedestrianManager>();
        Dictionary<int, IBaseNPCPresenter> all = [];
        game.World.Scenes.Find<SkyView>()!.Hour = 14.2f;
        var officer = streets.SpawnGuardNPCOnPoint("NPC/Police1Weak", At + new Vector3(0, 0, 6), Maths.Euler(0, 180, 0));
        police.ToggleFreezeCriminalPoints(true);
        game.Run(1.5f);
        Assert.InRange(Eyes(), 0.9f, 1);
        police.ToggleFreezeCriminalPoints(false);
        game.Run(1.5f);
        // Same hour and same officer: only the freeze has been lifted, and that alone must open
        // his eyes. Near 1 they are shut, near 0 open.
        Assert.InRange(Eyes(), 0, 0.1f);

        float Eyes()
        {
            streets.GetPresenters(all);
            return all[officer].GetAnimator()!.Value(Human.Face).X;
        }
    }

    /// <summary>Others who hear it take to their heels.</summary>
    [Fact]
    public void No_shot_wakes_officers_from_their_siesta()
    {
        var streets = game.Ask<IPedestrianManager>();
        game.World.Scenes.Find<SkyView>()!.Hour = 14.2f;
        police.ToggleFreezeCriminalPoints(true);
        var (officer, walker) = (PassBy(1.5f, "NPC/Police1Weak"), PassBy(-1.5f, "NPC/DefaultNPC"));
        game.Ask<IInventoryManager>().EquipQuestWeapon("Weapon/Pistol/P20");
        game.Run(0.5f);
        game.Tap(Keys.MouseLeft);
        // A missing transform means that the street no longer has him, since he now runs on his
        // own. The officer must still be there a second later.
        game.Until(() => streets.GetTargetTransform(walker) is null, within: 5, "Running away");
        game.Run(1);
        Assert.NotNull(streets.GetTargetTransform(officer));

        int PassBy(float x, string who)
        {
            var id = Person(x, 0, who);
            // Person hands him to INPCManager. Moving his status and model over makes him a mere
            // passer-by with the same id.
            Assert.True(people.TryRemoveNPCControl(id, out var status, out var model));
            streets.AddPedestrianControl(status, model);
            return id;
        }
    }

    [Fact]
    public void Whoever_hits_an_officer_in_a_quest_hears_once_why_nothing_happens()
    {
        police.ToggleFreezeCriminalPoints(true);
        var officer = Person(0, 5, "NPC/Police1Weak");
        game.Run(1);
        police.PlayerCreateCriminal(Criminal.KnockNPCOnCar, -1, At);
        // This crime names no officer as its victim, so it must bring no excuse.
        Assert.Equal(0, CountExcuses());
        police.PlayerCreateCriminal(Criminal.MeleeHitNPC, officer, At);
        game.Run(0.5f);
        game.Show("an excuse");
        Assert.Equal((1, 0), (CountExcuses(), police.CurrentCriminalStars()));
        // Time for the first message to go. The count of zero below then shows that the second
        // blow brought no new one.
        game.Run(10);
        police.PlayerCreateCriminal(Criminal.MeleeHitNPC, officer, At);
        game.Run(0.5f);
        Assert.Equal(0, CountExcuses());

        int CountExcuses() => game.World.Scenes.FindAll<InGameMessage>().Count(static news => news.messageText.Value.StartsWith("Police:", StringComparison.Ordinal));
    }
}
