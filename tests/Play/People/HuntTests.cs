/*
 * Plays out crimes in a running game and checks how the police answer: which points and stars they
 * bring, when helicopters come and go, and how an arrest or a death ends. A test usually sets the
 * scene, reports a crime through the shared police manager, shifts the score with
 * ChangeCriminalPoints, lets game time pass and then reads the outcome. The order matters, because
 * the score is kept in the game and later steps build on it. xUnit builds a new instance for each
 * test case, so the fields carry nothing over from one to the next.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What it means to be wanted.</summary>
public sealed class HuntTests : StickPlay
{
    private readonly IPoliceManager police;
    /// <summary>
    /// GetAlivePolicemansPositions fills this list. The helicopter test waits for it to become
    /// empty, so it relies on each call replacing the old contents instead of adding to them.
    /// </summary>
    private readonly List<Policeman> officers = [];

    /// <summary>
    /// A field initializer cannot reach the inherited game, so the manager is fetched in the
    /// constructor body, which runs after the base class is built.
    /// </summary>
    public HuntTests() => police = game.Ask<IPoliceManager>();

    [Fact]
    public void Helicopters_hunt_from_three_stars_on_and_leave_with_the_stars()
    {
        var sky = game.Ask<ISmartHelicopterManager>();
        player.FreezeHp(true);
        game.Run(8);
        police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, At);
        // This is a difference, not a total: the 420 come on top of whatever the crime has just
        // brought.
        police.ChangeCriminalPoints(420);
        game.Until(() => Count() > 0, within: 20, "A helicopter");
        var closest = float.MaxValue;
        game.Until(() =>
        {
            // The result is ignored. The call refills the list, without which the loop would look
            // at old positions on every poll.
            Count();
            foreach (var officer in officers)
            {
                Assert.True(officer.IdPosition.pos.Y > At.Y + 1, $"It has come down at {officer.IdPosition.pos}");
                closest = MathF.Min(closest, Vector3.Distance(officer.IdPosition.pos, At));
            }
            return closest < 58;
        }, within: 40, "Coming near");
        Show("helicopter");
        // The scene may hold other helicopters, so the manager itself is asked which presenter
        // belongs to it.
        var helicopter = game.World.Scenes.FindAll<ComplexHelicopterPresenter>().First(one => ((ICheckID)sky).IsContainsParentId(one.ID)).ID;
        game.Ask<IUniversalDialer>().Dial<IAerostatAttacherManager>(helicopter).AttachAerostat(helicopter, officers[0].IdPosition.pos);
        // Only active balloons count, so one that lies switched off in the scene does no harm.
        Assert.DoesNotContain(game.World.Scenes.FindAll<Ballon>(), static balloon => balloon.Object.IsActiveInHierarchy);

        police.ResetCriminalPoints(true);
        game.Until(() => Count() == 0, within: 90, "Leaving");
        Assert.Empty(game.Problems);

        int Count()
        {
            sky.GetAlivePolicemansPositions(officers);
            return officers.Count;
        }
    }

    /// <summary>A wreck may burn beside him.</summary>
    [Fact]
    public void Whoever_was_arrested_wakes_at_the_police_whatever_strikes_him_afterwards()
    {
        var officer = game.Ask<INPCManager>().SpawnSmartNPC("NPC/Police1Normal", At + player.GetPlayerTransform().Forward * 6, Quaternion.Identity);
        // One blow need not be enough, so it is repeated on each poll until he is down.
        game.Until(() =>
        {
            Strike(officer); // he has something that saves his life
            return !player.IsAlive();
        }, within: 5, "The arrest");
        // This blow has no officer behind it. It falls between the arrest and the waking, and must
        // not change where he wakes up.
        Strike(by: -1);
        game.Until(player.IsAlive, within: 15, "Waking up");
        // At follows the player, so this finds the place nearest to where he woke, not to where he
        // fell.
        var place = game.World.Scenes.FindAll<MapPlacesHelper>().SelectMany(static one => one.places)
            .MinBy(one => Vector3.Distance(one.PlacePoint.Position, At))!;
        Assert.Equal(PlaceType.Police, place.PlaceType);

        // OwnerId is the one who is hit and OtherId the one who strikes; -1 stands for nobody.
        void Strike(int by) => ((IHitReceiverManager)player).Hit(new() { OwnerId = player.GetPlayerID(), OtherId = by, Damage = 99999, HitDir = Vector3.UnitZ });
    }

    [Fact]
    public void A_helicopter_turns_to_whoever_swims_at_sea()
    {
        player.FreezeHp(true);
        // The teleport has to come first, because the crime below is reported at the place where
        // the player is then.
        player.TeleportPlayer(new(290, 0, 900), Quaternion.Identity, isForceTeleport: true);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        police.ChangeCriminalPoints(260);
        game.Run(60);
        game.Ask<ISmartHelicopterManager>().GetAlivePolicemansPositions(officers);
        // It has flown past him. It must turn round, because its gun points ahead.
        var (_, place, turn) = officers.Find(static officer => officer.Entity == PolicemanType.Helicopter).IdPosition;
        // The helicopter's forward axis is compared with the direction to the player: 0 is
        // straight ahead, 90 is level with its side, and anything above means that he is behind
        // it.
        Assert.InRange(Maths.Angle(Vector3.Transform(Vector3.UnitZ, turn), At - place), 0, 90);
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(150, true)]
    public void Officers_draw_their_guns_from_two_stars_on(int points, bool isDrawn)
    {
        var people = game.Ask<INPCManager>();
        player.FreezeHp(true);
        game.SendEverybodyHome();
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
        // Subtracting the present score makes the total exact, whatever the crime weighs. If it
        // brought 30, a wanted total of 10 would need a change of -20.
        police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 12), Quaternion.Identity);
        game.Run(3);
        Assert.Equal(isDrawn, !((NPCManager)people).Find(officer)!.Controller.CurrentWeaponIsRanged);
    }

    /// <summary>The player's health comes back so fast that it is above zero again when the police look.</summary>
    [Fact]
    public void Whoever_dies_is_told_of_what_and_wakes_up_with_a_clean_name()
    {
        var people = game.Ask<INPCManager>();
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 30), Quaternion.Identity);
        game.Run(0.1f);
        // A scratch from an officer comes first, so that the police have had a hand in it when the
        // blast from nobody kills him.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = officer, Damage = 1, DamageType = DamageType.Bullet });
        police.ChangeCriminalPoints(600);
        var things = game.Ask<IStorageManager>();
        // The negated count empties the stock: three medkits give a change of -3.
        things.ChangeItemCount("Item/SmallMedkit", -things.GetItemCount("Item/SmallMedkit"), false);
        player.Explode(player.GetPlayerID(), -1, At, Vector3.UnitY, 10000, DamageType.Simple, 1, ForceMode.Impulse);
        Assert.False(player.IsAlive());
        // No game time passes between the blast and this, so the police get no step in which his
        // health is still at zero.
        player.HealPlayer(1);
        Assert.DoesNotContain(game.World.Scenes.FindAll<Text>(), static text => text.Value.StartsWith("Under arrest", StringComparison.Ordinal));
        game.Until(player.IsAlive, within: 20, "Waking up");
        Assert.Equal(0, police.CurrentCriminalPoints());
    }

    /// <summary>Officers take it as an attack, but not if the car stands.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(0, 0)]
    public void Whoever_frightens_officers_with_his_car_is_wanted(float speed, int stars)
    {
        // The place is kept now, because At moves once he sits in the car.
        var (people, here) = (game.Ask<INPCManager>(), At);
        player.FreezeHp(true);
        game.SendEverybodyHome();
        var car = game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo2", [], here + player.GetPlayerTransform().Forward * 6, Quaternion.Identity, -1);
        game.Run(0.2f);
        ((IAvailableToDriveActor)actors.GetCurrentActor()!).SitDownIn(car);
        game.Until(player.IsPlayerCarDrive, within: 1, "The wheel");
        // Whatever getting into the car may have cost him is wiped out, so that the stars at the
        // end come from the fright alone.
        police.ResetCriminalPoints(false);
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", here, Quaternion.Identity);
        game.Run(1);
        // The speed is set right before the leap with no step between, so neither friction nor the
        // engine can change it first.
        game.World.Scenes.FindAll<ComplexCarPresenter>().First(one => one.ID == car).GetRigidBody().Velocity = new(0, 0, speed);
        ((IEvadeCarCollision)people).JumpAside(officer);
        game.Run(3);
        Assert.Equal(stars, police.CurrentCriminalStars());
    }

    /// <summary>He waits for his car, and they stand where it comes down.</summary>
    [Fact]
    public void Officers_who_make_way_for_a_delivery_do_not_blame_him()
    {
        var people = game.Ask<INPCManager>();
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 4), Quaternion.Identity);
        game.Run(1);
        ((IEvadeCarCollision)people).JumpAside(officer);
        game.Run(3);
        // Points are stricter than stars: any score above zero fails, even one too low for a star.
        Assert.Equal(0, police.CurrentCriminalPoints());
    }

    [Fact]
    public void Every_crime_weighs_what_its_record_says_and_the_dead_have_seen_nothing()
    {
        var (people, nowhere) = (game.Ask<INPCManager>(), new Vector3(0, 20, 5000));
        // No officer has been put at this remote spot yet, so the bare weight from the record must
        // come out.
        foreach (var crime in game.Ask<IDatabaseManager>().GetAllInfoByType<CriminalAction>()) Assert.Equal(crime.CriminalPoints, PointsFor(crime.CriminalType));
        var usual = PointsFor(Criminal.MeleeHitNPC);
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", nowhere, Quaternion.Identity);
        // He stands far from the player and would otherwise be open to removal with his sector.
        people.SetNPCRemovableInactiveSector(officer, false);
        game.Run(0.1f);
        // The tuple is evaluated from left to right, so the stars belong to the score that
        // PointsFor has just left behind.
        Assert.Equal((8, 1), (PointsFor(Criminal.MeleeHitNPC), police.CurrentCriminalStars()));
        game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(officer).Hit(new() { OwnerId = officer, OtherId = -1, Damage = 1000, HitDir = Vector3.UnitZ, HitPos = nowhere });
        game.Run(0.1f);
        // The body must still be there. Otherwise the last check would speak of a missing officer,
        // not of a dead one.
        Assert.True(people.IsContainsParentId(officer) && !people.IsNPCAlive(officer));
        Assert.Equal(usual, PointsFor(Criminal.MeleeHitNPC));

        // Resets first, so that each crime is weighed alone, and leaves the new score standing for
        // the caller.
        int PointsFor(Criminal crime)
        {
            police.ResetCriminalPoints(false);
            police.PlayerCreateCriminal(crime, -1, nowhere);
            return police.CurrentCriminalPoints();
        }
    }
}
