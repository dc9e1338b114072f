/*
 * Plays the city's activities with key presses and judges them by the actor in charge, the money,
 * the criminal points and the offer panel. GoTo puts the player on a spot, facing the way it
 * gives, and lets time pass so that the offer can appear. IsOffered then reads whether that panel
 * is showing. The tests for offers compare a case where the panel must show with one where it must
 * not.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The games that are played at one place of the city, begun and left as a player does it.</summary>
public sealed class ActivityTests : CityPlay
{
    private readonly ICurrentActorProcessor actors;

    public ActivityTests() => actors = game.Ask<ICurrentActorProcessor>();

    [Fact]
    public void Gives_up_at_a_cash_machine_and_runs_by_the_sea()
    {
        GoTo(CashMachines.Near(-200, -100), "cash machine");
        game.Tap(Keys.E);
        game.Until(() => actors.GetCurrentActor() is IAtmHackingActor, 1, "Hacking");
        game.Show("hacking");
        game.Tap(Keys.Escape);
        // Giving up brings back the actor on foot, but the attempt has already cost him criminal
        // points.
        Assert.True(actors.GetCurrentActor() is IDefaultPlayerActor && game.Ask<IPoliceManager>().CurrentCriminalPoints() > 0);

        GoTo(Treadmills.Near(-950, 0), "treadmill");
        game.Tap(Keys.E);
        game.Until(() => actors.GetCurrentActor() is ITreadmillActor, 1, "Running");
        // The money is read before the run, as the reward is checked against it at the end.
        var money = game.Ask<IStorageManager>().GetItemCount("Currency/Money");
        // He taps W until the treadmill lets him go. The counter has no say in that; it picks the
        // moments for two pictures.
        for (var i = 0; actors.GetCurrentActor() is ITreadmillActor; i++)
        {
            game.Tap(Keys.W, 0.08f);
            if (i is 40 or 61) game.Show($"running {i}");
        }
        game.Run(2);
        game.Show("points");
        // The first Enter leaves the points, the second the reward. The money is compared after
        // both.
        game.Tap(Keys.Enter);
        game.Run(1);
        game.Show("reward");
        game.Tap(Keys.Enter);
        game.Run(1);
        game.Show("afterwards");
        Assert.True(game.Ask<IStorageManager>().GetItemCount("Currency/Money") > money);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void A_dare_and_a_call_are_seen_and_can_be_answered()
    {
        var (dares, facts, phone) = (game.Ask<IChallengeManager>(), game.Ask<IFactManager>(), game.Ask<IPlayerPhoneManager>());
        // Wrecked vehicles are reported every 0.2 s until a dare begins, which makes about 100
        // reports in the 20 s allowed.
        game.Until(() =>
        {
            facts.SendEvent(new VehicleDestroyedContainer(false));
            game.Run(0.2f);
            return dares.HasActiveChallenge(out _);
        }, 20, "A dare");
        var hasAnswered = false;
        phone.AddIncomingCall(new(() => hasAnswered = true, null, null, "", 0.5f));
        game.Run(1);
        game.Show("dare and call");
        game.Tap(Keys.Y);
        Assert.True(hasAnswered);
        // The same event that brought the dare about also counts towards it, so it is sent until
        // no dare is active.
        while (dares.HasActiveChallenge(out _))
        {
            facts.SendEvent(new VehicleDestroyedContainer(false));
            game.Run(0.1f);
        }
        game.Run(1);
        game.Show("dare met");
        Assert.Equal(1, Time.Scale); // a line in passing
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Nothing_is_offered_to_whoever_drives()
    {
        var spot = Treadmills.Near(-950, 0);
        GoTo(spot, "treadmill");
        // The offer must show on foot first, or its absence in the car would prove nothing.
        Assert.True(IsOffered());
        // He steps back 3 m to make room for the car, which is put 0.8 m behind the spot and
        // across it.
        player.TeleportPlayer(spot.Moved(-3).Place, Maths.Euler(0, spot.Facing, 0), true);
        var car = spot.Moved(-0.8f);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], car.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, spot.Facing + 90, 0), -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, 10, "Getting in");
        game.Run(1);
        // This guards the next check: from farther away the panel would be hidden by distance and
        // not by his driving.
        Assert.True(Vector3.Distance(player.GetPlayerPosition(), spot.Moved(0.3f).Place) < 1.6f, "He sits too far off to be offered anything.");
        Assert.False(IsOffered());
    }

    [Fact]
    public void A_quest_is_offered_only_at_its_sign()
    {
        // The quest has to be one that pays and that does not suppress its offer, or no panel
        // could be expected at the sign.
        var sign = game.World.Scenes.Find<QuestManager>()!.OpenQuests.First(static quest => quest.PaysAnything && !quest.DontShowStartOffer).GetStartPointTransform().Position;
        // At the sign, 11 m off and back again: the third case shows that the offer returns after
        // it has gone.
        foreach (var (away, isOffered) in new[] { (0, true), (-11, false), (0, true) })
        {
            // The nearest free ground is used, so he may stand a little beside the sign. The
            // message of the check below therefore gives the real distance.
            player.TeleportPlayer(TownGrowth.Ground.FreeNear(sign.X + away, sign.Z, 0.6f)!.Value + Vector3.UnitY * 0.1f, Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
            Assert.True(IsOffered() == isOffered, $"{Vector3.Distance(player.GetPlayerPosition(), sign)} m from the sign");
        }
    }

    private bool IsOffered() => game.World.Scenes.Find<ActivityOfferPanel>()!.panel.Object.IsActive;

    private void GoTo(Spot spot, string name)
    {
        player.TeleportPlayer(spot.Place, Maths.Euler(0, spot.Facing, 0), true);
        game.Run(1.5f);
        game.Show(name);
    }
}
