namespace Ostrel.Zelkor.Play;

/// <summary>What it means to be wanted.</summary>
public sealed class HuntTests : StickPlay
{
    private readonly IPoliceManager police;
    private readonly List<Policeman> officers = [];

    public HuntTests() => police = game.Ask<IPoliceManager>();

    [Fact]
    public void Helicopters_hunt_from_three_stars_on_and_leave_with_the_stars()
    {
        var sky = game.Ask<ISmartHelicopterManager>();
        player.FreezeHp(true);
        game.Run(8);
        police.PlayerCreateCriminal(Criminal.RangeHitCar, -1, At);
        police.ChangeCriminalPoints(420);
        game.Until(() => Count() > 0, within: 20, "A helicopter");
        var closest = float.MaxValue;
        game.Until(() =>
        {
            Count();
            foreach (var officer in officers)
            {
                Assert.True(officer.IdPosition.pos.Y > At.Y + 1, $"It has come down at {officer.IdPosition.pos}");
                closest = MathF.Min(closest, Vector3.Distance(officer.IdPosition.pos, At));
            }
            return closest < 58;
        }, within: 40, "Coming near");
        Show("helicopter");
        var helicopter = game.World.Scenes.FindAll<ComplexHelicopterPresenter>().First(one => ((ICheckID)sky).IsContainsParentId(one.ID)).ID;
        game.Ask<IUniversalDialer>().Dial<IAerostatAttacherManager>(helicopter).AttachAerostat(helicopter, officers[0].IdPosition.pos);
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
        game.Until(() =>
        {
            Strike(officer); // he has something that saves his life
            return !player.IsAlive();
        }, within: 5, "The arrest");
        Strike(by: -1);
        game.Until(player.IsAlive, within: 15, "Waking up");
        var place = game.World.Scenes.FindAll<MapPlacesHelper>().SelectMany(static one => one.places)
            .MinBy(one => Vector3.Distance(one.PlacePoint.Position, At))!;
        Assert.Equal(PlaceType.Police, place.PlaceType);

        void Strike(int by) => ((IHitReceiverManager)player).Hit(new() { OwnerId = player.GetPlayerID(), OtherId = by, Damage = 99999, HitDir = Vector3.UnitZ });
    }

    [Fact]
    public void Who_is_shot_at_the_wheel_weighs_as_much_as_on_the_pavement()
    {
        var (cars, people, dialer) = (game.Ask<ISmartCarManager>(), game.Ask<INPCManager>(), game.Ask<IUniversalDialer>());
        game.SendEverybodyHome();
        police.ResetCriminalPoints(false);
        var car = cars.SpawnSmartCar("Vehicle/Car/Kelvo2", ["NPC/SimpleMan1"], At + player.GetPlayerTransform().Forward * 6, Quaternion.Identity, -1);
        game.Run(0.2f);
        var seen = ((SmartCarManager)cars).GetCarById(car)!;
        var from = seen.Transform.ToWorld(new(-0.5f, 1.5f, 1));
        Shoot(car, from, Maths.Normalise(seen.Presenter.GetSeats()[0].GetSitPosition().Position + Vector3.UnitY * 0.5f - from));
        Assert.True(seen.Status.NpcStatus![0]!.IsDead);
        var atTheWheel = police.CurrentCriminalPoints();

        police.ResetCriminalPoints(false);
        var walker = people.SpawnSmartNPC("NPC/SimpleMan1", At + player.GetPlayerTransform().Forward * 3, Quaternion.Identity);
        game.Run(0.2f);
        Shoot(walker, At, Vector3.UnitX);
        game.Run(0.2f);
        Assert.False(people.IsNPCAlive(walker));
        Assert.Equal(police.CurrentCriminalPoints(), atTheWheel);

        void Shoot(int whom, Vector3 place, Vector3 way) =>
            dialer.Dial<IHitReceiverManager>(whom).Hit(new() { OwnerId = whom, OtherId = player.GetPlayerID(), Damage = 1000, DamageType = DamageType.Bullet, HitPos = place, HitDir = way });
    }

    [Fact]
    public void Whoever_takes_a_car_where_nobody_sees_it_is_not_sought_any_wider()
    {
        game.SendEverybodyHome();
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At + new Vector3(80, 0, 0));
        game.Run(17);
        Assert.False(police.PlayerInSearchRadius());
        var turn = player.GetPlayerTransform().Rotation;
        game.ClearGround(At, 8);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo2", [], At + Vector3.Transform(new(1.9f, 0.1f, 0), turn), turn, -1);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 8, "Getting in");
        Assert.True(police.CurrentCriminalStars() > 0 && !police.PlayerInSearchRadius());
    }

    /// <summary>Officers on foot do not renew the search, but while they are at him nobody is told that he lost them, and no star goes.</summary>
    [Fact]
    public void Nobody_has_lost_an_officer_who_stands_before_him()
    {
        player.FreezeHp(true);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At + new Vector3(400, 0, 0));
        police.ChangeCriminalPoints(60);
        game.Run(1);
        Assert.False(police.IsPlayerChasedOnFoot());
        var officer = game.Ask<INPCManager>().SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 6), Quaternion.Identity);
        game.Until(police.IsPlayerChasedOnFoot, within: 4, "Being seen");
        game.Ask<INPCManager>().ForcedRemoveObjectByID(officer);
        game.Until(() => !police.IsPlayerChasedOnFoot(), within: 4, "Being lost");

        game.Ask<INPCManager>().SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 6), Quaternion.Identity);
        game.Run(32);
        Assert.NotEqual(0, police.CurrentCriminalStars());
    }

    /// <summary>The player is in the officer's reach, but nobody has seen him there.</summary>
    [Fact]
    public void An_officer_does_not_walk_up_to_who_is_hidden()
    {
        player.FreezeHp(true);
        game.SendEverybodyHome();
        var at = TownGrowth.Town.Networks.Foot.Select(static point => point.Place).MinBy(place => MathF.Abs(Vector3.Distance(place, At) - 50));
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At + new Vector3(400, 0, 0));
        police.ChangeCriminalPoints(20);
        var people = game.Ask<INPCManager>();
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", at, Maths.LookRotation((At - at) with { Y = 0 }));
        for (var second = 0; second < 20; second++)
        {
            game.Run(1);
            if (people.GetTargetTransform(officer) is { } place) Assert.True(Vector3.Distance(place.Position, At) > 42, $"He has come after {second} s");
        }
    }

    /// <summary>Out at sea there are neither cars nor officers on foot, but nothing to hide behind either, save the water itself.</summary>
    [Fact]
    public void A_helicopter_follows_out_to_sea_and_loses_who_dives()
    {
        player.FreezeHp(true);
        player.TeleportPlayer(new(290, 0, 900), Quaternion.Identity, isForceTeleport: true);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At + new Vector3(400, 0, 0));
        police.ChangeCriminalPoints(260);
        game.Until(police.IsPlayerChasedFromAir, within: 25, "A helicopter");
        game.Run(34);
        Assert.Equal(3, police.CurrentCriminalStars());
        // The helicopter has flown past him. It must turn round, because its gun points ahead.
        game.Ask<ISmartHelicopterManager>().GetAlivePolicemansPositions(officers);
        var (_, place, turn) = officers.Find(static officer => officer.Entity == PolicemanType.Helicopter).IdPosition;
        Assert.InRange(Maths.Angle(Vector3.Transform(Vector3.UnitZ, turn), At - place), 0, 90);
        game.Hold(Keys.C);
        game.Until(() => !police.IsPlayerChasedFromAir(), within: 8, "Diving");
        Assert.Equal(3, police.CurrentCriminalStars());
    }

    [Fact]
    public void With_one_star_officers_use_their_guns_only_when_one_of_them_is_shot()
    {
        var people = game.Ask<INPCManager>();
        player.FreezeHp(true);
        game.SendEverybodyHome();
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 12), Quaternion.Identity);
        game.Run(3);
        Assert.False(HasDrawn());
        game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(officer)
            .Hit(new() { OwnerId = officer, OtherId = player.GetPlayerID(), Damage = 5, DamageType = DamageType.Bullet, HitPos = At, HitDir = Vector3.UnitZ });
        game.Until(HasDrawn, within: 6, "His gun");
        Assert.Equal(1, police.CurrentCriminalStars());

        bool HasDrawn() => !((NPCManager)people).Find(officer)!.Controller.CurrentWeaponIsRanged;
    }

    /// <summary>The player's health comes back so fast that it is above zero again when the police look.</summary>
    [Fact]
    public void Whoever_dies_is_told_of_what_and_wakes_up_with_a_clean_name()
    {
        var people = game.Ask<INPCManager>();
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 30), Quaternion.Identity);
        game.Run(0.1f);
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = officer, Damage = 1, DamageType = DamageType.Bullet });
        police.ChangeCriminalPoints(600);
        var things = game.Ask<IStorageManager>();
        things.ChangeItemCount("Item/SmallMedkit", -things.GetItemCount("Item/SmallMedkit"), false);
        player.Explode(player.GetPlayerID(), -1, At, Vector3.UnitY, 10000, DamageType.Simple, 1, ForceMode.Impulse);
        Assert.False(player.IsAlive());
        player.HealPlayer(1);
        Assert.DoesNotContain(game.World.Scenes.FindAll<Text>(), static text => text.Value.StartsWith("Under arrest", StringComparison.Ordinal));
        game.Until(player.IsAlive, within: 20, "Waking up");
        Assert.Equal(0, police.CurrentCriminalPoints());
    }

    /// <summary>
    /// Officers whom he frightens with his car take it as an attack, but not those who stand around him when the hunt ends, and none while it stands.
    /// </summary>
    [Fact]
    public void Whoever_drives_off_after_a_bribe_is_not_wanted_again()
    {
        var (people, here) = (game.Ask<INPCManager>(), At);
        player.FreezeHp(true);
        game.SendEverybodyHome();
        var car = game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Kelvo2", [], here + player.GetPlayerTransform().Forward * 6, Quaternion.Identity, -1);
        game.Run(0.2f);
        ((IAvailableToDriveActor)actors.GetCurrentActor()!).SitDownIn(car);
        game.Until(player.IsPlayerCarDrive, within: 1, "The wheel");
        police.ResetCriminalPoints(false);
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", here, Quaternion.Identity);
        game.Run(1);
        police.ChangeCriminalPoints(20);
        game.Run(1);
        police.ResetCriminalPoints(true);
        Frighten(speed: 1);
        Assert.Equal(0, police.CurrentCriminalStars());

        game.Run(14);
        Frighten(speed: 0);
        Assert.Equal(0, police.CurrentCriminalStars());
        officer = people.SpawnSmartNPC("NPC/Police1Weak", here, Quaternion.Identity); // the first one may not leap again so soon
        game.Run(1);
        Frighten(speed: 1);
        Assert.Equal(1, police.CurrentCriminalStars());

        void Frighten(float speed)
        {
            game.World.Scenes.FindAll<ComplexCarPresenter>().First(one => one.ID == car).GetRigidBody().Velocity = new(0, 0, speed);
            ((IEvadeCarCollision)people).JumpAside(officer);
            game.Run(3);
        }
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
        Assert.Equal(0, police.CurrentCriminalPoints());
    }

    [Fact]
    public void Every_crime_weighs_what_its_record_says_and_the_dead_have_seen_nothing()
    {
        var (people, nowhere) = (game.Ask<INPCManager>(), new Vector3(0, 20, 5000));
        foreach (var crime in game.Ask<IDatabaseManager>().GetAllInfoByType<CriminalAction>()) Assert.Equal(crime.CriminalPoints, PointsFor(crime.CriminalType));
        var usual = PointsFor(Criminal.MeleeHitNPC);
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", nowhere, Quaternion.Identity);
        people.SetNPCRemovableInactiveSector(officer, false);
        game.Run(0.1f);
        Assert.Equal((8, 1), (PointsFor(Criminal.MeleeHitNPC), police.CurrentCriminalStars()));
        game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(officer).Hit(new() { OwnerId = officer, OtherId = -1, Damage = 1000, HitDir = Vector3.UnitZ, HitPos = nowhere });
        game.Run(0.1f);
        Assert.True(people.IsContainsParentId(officer) && !people.IsNPCAlive(officer));
        Assert.Equal(usual, PointsFor(Criminal.MeleeHitNPC));

        int PointsFor(Criminal crime)
        {
            police.ResetCriminalPoints(false);
            police.PlayerCreateCriminal(crime, -1, nowhere);
            return police.CurrentCriminalPoints();
        }
    }
}
