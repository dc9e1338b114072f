/*
 * Two tables test that harm arrives: in one the player strikes targets of each kind with each of
 * his weapons, in the other each kind of enemy attacks him in each situation. Play chooses a name
 * for the cell, passes over the pairs listed as harmless, and hands the rest to a Yard, which
 * prepares him anew only when the weapon or the situation changes. Strike compares the health lost
 * with the weapon's record; Bear waits until he or his vehicle is hurt. Both do their work inside
 * With, which clears up afterwards.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Whoever strikes, harm arrives: as much as the record of the player's weapon says, and some from everybody who fights him.</summary>
public sealed class HarmTable
{
    /// <summary>
    /// Both theories must list every part from 0 to Parts - 1 in their InlineData, or some cells
    /// are never played.
    /// </summary>
    private const int Parts = 4;

    /// <summary>As long as nobody fights him nothing harms him, so it is the others who do.</summary>
    private const string Nobody = "nobody";

    /// <summary>
    /// Static fields are filled from top to bottom, and arms, targets, enemies and situations read
    /// fields above them, so the order must stay.
    /// </summary>
    private static readonly VehicleInfo[] vehicles = [.. VehicleRecords.All.entities.Where(static one => !one.PlayerCantUseVehicle)];
    private static readonly NPCInfo[] people = [.. NpcRecords.All.entities.Where(static one => !one.GetName().StartsWith("Transformer/"))];

    private static readonly AbilityInfo[] powers = [.. AbilityRecords.All.entities];

    /// <summary>All that he strikes with, the vehicle that carries it, and its key. Whatever is no weapon strikes about as hard as one.</summary>
    private static readonly (string Name, WeaponInfo Weapon, VehicleInfo? On, Keys Key)[] arms =
    [
        .. WeaponRecords.Weapons.entities.Where(static one => one.ShopCategory != ShopCategory.VehicleWeapon && one.WeaponType != WeaponType.LaserVision)
            .Select(static one => (one.GetName(), one, (VehicleInfo?)null, Keys.MouseLeft)),
        .. powers.Select(static one => one.AbilityParametrs switch
        {
            DroneAbilityParametrs drone => (one.GetName(), WeaponOf(drone.WeaponName), null, Keys.MouseLeft),
            EyeLaserAbilityParametrs eyes => (one.GetName(), WeaponOf(eyes.WeaponName), null, Keys.Digit1),
            _ => (one.GetName(), WeaponOf("Weapon/Melee/WorkHummer"), (VehicleInfo?)null, one.IsActiveAbility ? Keys.Digit1 : Keys.None),
        }),
        .. vehicles.Where(static one => one.MainGunAvailable)
            .Select(static one => ($"{one.GetName()} first gun", WeaponOf(one.MainGunWeaponName), one, Keys.MouseLeft)),
        .. vehicles.Where(static one => one.SecondGunAvailable)
            .Select(static one => ($"{one.GetName()} second gun", WeaponOf(one.SecondGunWeaponName), one, Keys.G)),
    ];

    /// <summary>All that can be struck. Each weapon meets another one of each kind.</summary>
    private static readonly (string Kind, string[] Names)[] targets =
    [
        .. people.GroupBy(static one => $"{one.Fraction}").Select(Kind), .. vehicles.GroupBy(static one => $"{one.Prototype}").Select(Kind),
        ("driven car", ["Vehicle/Car/Kelvo"]), ("police car", ["Vehicle/Car/Police/Police"]), ("police helicopter", ["Vehicle/Special/PoliceHelicopter"]),
        ("robot", [.. Transformers.All.entities.Select(static one => one.GetName())]), ("boss",
            [.. BossRecords.All.entities.Select(static one => one.GetName())]),
    ];

    /// <summary>All who fight him. Of those who fight alike, he meets another one in each situation.</summary>
    private static readonly (string Kind, string[] Names)[] enemies =
    [
        .. people.Where(static one => one.PreferedBehaviour is not (NPCBehaviourType.Running or NPCBehaviourType.QuestActor1 or NPCBehaviourType.Teammate))
            .GroupBy(static one => $"{one.PreferedBehaviour} {(one.UsedWeapons.Count == 0 ? "without a weapon" : one.UsedWeapons[0].WeaponName)}").Select(Kind),
        .. Transformers.All.entities.Select(static one => (one.GetName(), (string[])[one.GetName()])),
        .. targets.Where(static one => one.Kind is "police car" or "police helicopter" or "boss"), ("police tank", ["Vehicle/Special/PoliceTank"]),
        (Nobody, [""]),
    ];

    /// <summary>
    /// On foot the kind and its only name are the same word, while a vehicle has its prototype as
    /// kind and its record as name. Bear relies on this: ride == doing tells it that there is no
    /// vehicle.
    /// </summary>
    private static readonly (string Kind, string[] Names)[] situations =
    [
        .. ((string[])["stands", "rides the board", "lies", "falls", "glides", "climbs", "swims", "hovers", "flies"]).Select(static one => (one,
            (string[])[one])),
        .. vehicles.GroupBy(static one => $"{one.Prototype}").Select(Kind),
    ];

    /// <summary>Who is meant to do no harm to whom.</summary>
    private static readonly (string[] Who, string[] Whom, string Why)[] harmless =
    [
        (["AerostatGun", "Gravigun", "Telekinesis", "Rope", "Jetpack", "Fly", "WallClimbing"], [""], "They only move him or things."),
        (["Kick"], ["robot"], "It stands too firmly."),
        (["Melee", "Kick", "ImpactLanding", "Grenade", "G4", "PinkiTank first", "Aircraft first"], ["police helicopter"],
            "It flies above him: grenades fall short, and the plane's guns point ahead."),
        (["Weapon/Fist", "StrongFist", "without a weapon", "TransformerCivilian"],
            ["falls", "glides", "climbs", "swims", "hovers", "flies", "Ship", "Tank", "Heli", "Aircraft", "Mech"], "Who has no gun does not reach him there."),
        (["ChaseAnd", "Transformer", "boss", "police car", "police tank"], ["lies"], "They spare whoever lies on the ground."),
        (["Launcher", "Spit", "police tank", "police car"], ["falls", "glides"],
            "He is gone before it arrives, and a patrol stays in its car as long as he is fast."),
        (["police tank"], ["swims", "Ship"], "It keeps away, and there the quay hides him."),
    ];

    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(3), Trait("Length", "Long")]
    public void He_harms_all_whom_he_strikes(int part) => Play(part, [.. arms.Select(static one => one.Name)], targets,
        static (yard, row, kind, whom) => yard.Strike(arms[row].Name, arms[row].Weapon, arms[row].On, arms[row].Key, kind, whom));

    /// <summary>
    /// The length of the ride's name only spreads the choice, and it gives the same enemy in each
    /// run: with four names, "stands" has six letters and takes index 2.
    /// </summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(3), Trait("Length", "Long")]
    public void All_who_fight_him_harm_him(int part) => Play(part, [.. enemies.Select(static one => one.Kind)], situations,
        static (yard, row, doing, ride) => yard.Bear(enemies[row].Kind, enemies[row].Names[ride.Length % enemies[row].Names.Length], doing, ride));

    private static void Play(int part, string[] rows, (string Kind, string[] Names)[] columns, Func<Yard, int, string, string, string?> play) =>
        Table.Play(rows, [.. columns.Select(static one => one.Kind)], days: 1, (part, Parts), static () => new Yard(), (yard, row, column) =>
        {
            var (kind, names) = columns[column];
            // A row is excused when its name contains one of the Who texts and the kind begins
            // with one of the Whom texts. A renamed record can thus slip into the list or out of
            // it. Otherwise the row picks the name: with three names, row 5 takes index 2 and row
            // 6 index 0.
            return harmless.Any(one => one.Who.Any(rows[row].Contains) && one.Whom.Any(kind.StartsWith)) ? null : play(yard, row, kind,
                names[row % names.Length]);
        });

    /// <summary>
    /// Throws when no record has this name. arms calls it while the class is being initialised, so
    /// one missing record fails all tests here.
    /// </summary>
    private static WeaponInfo WeaponOf(string name) => WeaponRecords.Weapons.entities.First(one => one.GetName() == name);
    private static (string, string[]) Kind<T>(IGrouping<string, T> kind) where T : IInfo => (kind.Key, [.. kind.Select(static one => one.GetName())]);

    private sealed class Yard : PowerPlay
    {
        /// <summary>
        /// Whatever he strikes starts with this much health, so its loss is Full minus what is
        /// left.
        /// </summary>
        private const float Full = 10000;

        private readonly IPoliceManager police;

        /// <summary>What he fights with, or what he does meanwhile.</summary>
        private string at = "";

        /// <summary>
        /// The id of the vehicle that he sits in, or -1. HarmOf counts its guns, SendAway spares it
        /// and ComeDown removes it.
        /// </summary>
        private int mount = -1;
        /// <summary>
        /// He is put at spot; newcomers appear at a distance from others in the direction away,
        /// which has length 1, and look back along it. Begin resets all three, since walls and
        /// water move them.
        /// </summary>
        private Vector3 spot = Field, others = Field, away = Vector3.UnitZ;

        public Yard()
        {
            police = game.Ask<IPoliceManager>();
            game.Desert();
            game.SendEverybodyHome();
            // They drive what hunts him.
            foreach (var one in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
                if (one is SmartCarManager or PathfindManager) one.IsEnabled = true;
            player.FreezeHp(true);
        }

        /// <summary>Lets him attack something until it has taken most of a hit.</summary>
        public string? Strike(string name, WeaponInfo weapon, VehicleInfo? on, Keys key, string kind, string whom)
        {
            // The same weapon in the next column needs no new arming, only a return to the field
            // and a repaired vehicle.
            if (at != name) Arm(name, on);
            GoTo(Field + Vector3.UnitY * (on is null ? 0 : 0.4f));
            (actors.GetCurrentActor() as DriverPlayerActor)?.RepairVehicle(Full);
            var (type, harm) = (weapon.WeaponType, 0f);
            // The vehicle is asked first, so its guns fire from 22 m whatever their type. On foot
            // it is 4 m for melee, 14 m for projectiles and grenades, and 8 m for the rest.
            return With(Place(kind, whom, on is not null ? 22 : type switch { WeaponType.Melee => 4, WeaponType.Projectile or WeaponType.Grenade => 14,
                _ => 8 }), id =>
            {
                game.Run(0.5f);
                // A vehicle is aimed at half its height and a boss at 1 m; for all others the
                // place itself is the aim.
                Vector3 Middle() => PlaceOf(id) + Vector3.UnitY * (Vehicle(id)?.Info.VehicleDimensions.Y / 2 ?? (kind == "boss" ? 1 : 0));
                if (type == WeaponType.Melee) WalkUpTo(id);
                else AimAt(id, Middle);
                // What has no key works in a fall.
                if (key == Keys.None) GoTo(At + Vector3.UnitY * 18);
                // Filled only now, so that harm done while he walked up or took aim does not
                // count.
                Fill(id);
                var hit = HarmOf(weapon);
                // A shell is slower than it, and he does not lead the target.
                if (kind == "police helicopter") game.World.Scenes.FindAll<IPhysicsVehiclePresenter>().First(one => one.ID == id).GetRigidBody().IsKinematic = true;
                // Ends as soon as a quarter of a hit is done, or after 300 frames. With a hit of
                // 40, a loss from 10 to 180 passes in the end.
                for (var step = 0; step < 300 && harm < hit / 4; step++)
                {
                    // Some throw when the key is let go, others strike once with each click.
                    if (step % 40 == 0) game.Hold(key);
                    // These types have the key down for 20 frames and up for 20, which makes eight
                    // strokes in 300 frames. The others keep it down.
                    if (step % 40 == 20 && type is WeaponType.Melee or WeaponType.Grenade or WeaponType.Projectile) game.LetGo(key);
                    if (type != WeaponType.Melee && Where(id) is not null) LeadTo(Middle(), 8);
                    ReadNews();
                    game.Frame();
                    // For a target that is no longer found Health gives 0, so it counts as a loss
                    // of all 10000.
                    harm = Full - Health(id);
                }
                game.LetGo(key);
                Press(InputType.Horizontal, 0);
                Press(InputType.Vertical, 0);
                // A critical hit in the head counts four times.
                return harm >= hit / 4 && harm <= hit * 4.5f ? null : $"{whom} loses {harm:0.0}, not {hit:0.0}";
            });
        }

        /// <summary>Lets somebody attack him until he or his vehicle is hurt.</summary>
        public string? Bear(string kind, string whom, string doing, string ride)
        {
            if (at != ride) Begin(doing, ride);
            // Whoever hovers or flies goes back to 7 m, and whoever climbs, falls or glides is not
            // moved here, since the ground would end it. A vehicle is let down from 0.4 m.
            if (doing is "hovers" or "flies") GoTo(Field + Vector3.UnitY * 7);
            else if (doing is not ("climbs" or "falls" or "glides")) GoTo(spot + Vector3.UnitY * (ride == doing ? 0 : 0.4f));
            // He has just been put on his feet, or still lies from the last blow.
            if (doing == "rides the board") game.Until(() =>
            {
                if (actors.GetCurrentActor() is ISkateBoardPlayerActor) return true;
                game.Tap(Keys.F, 1);
                return false;
            }, within: 12, "The board");
            (actors.GetCurrentActor() as DriverPlayerActor)?.RepairVehicle(Full);
            // From here on he can be hurt. The loop below wants one whole second without harm,
            // starting again after each wound, and gives up after 30 s, so that later harm can be
            // put down to the enemy.
            player.FreezeHp(false);
            // The last one may have left acid on the ground.
            for (var (quiet, left) = (0f, 30f); quiet < 1; quiet = IsHurt(doing) ? 0 : quiet + Clock.Step)
                Assert.True((left -= Clock.Step) > 0, "He is hurt before anybody comes.");
            police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
            // Passes the difference between 600 and the present points, so that what the crime
            // above added does not matter.
            police.ChangeCriminalPoints(600 - police.CurrentCriminalPoints());
            // For Nobody no one is placed, and -1 serves as the id. Police cars and tanks start at
            // 28 m, all others at 11 m.
            return With(kind == Nobody ? -1 : Place(kind, whom, kind is "police tank" or "police car" ? 28 : 11, hunts: true), id =>
            {
                HashSet<string> moods = [];
                game.Frame();
                // One point of harm in the player's name provokes the enemy, if he is somebody
                // whom Man finds.
                if (Man(id) is not null) dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 1,
                    HitPos = At, HitDir = Vector3.UnitZ });
                for (var time = 0f; time < 40; time += Clock.Step)
                {
                    // IsHurt plays the frame, so this line also moves the game on. For Nobody the
                    // result is turned round: harm is the fault, and 40 quiet seconds are the
                    // success.
                    if (IsHurt(doing)) return kind == Nobody ? "Something else harms him." : null;
                    if (Man(id)?.BehaviourController.CurrentState is { } state) moods.Add(state.Name);
                    // True about once a second, in the first frame of it, so the surroundings are
                    // not searched in each frame.
                    if (time % 1 < Clock.Step) SendAway(id);
                }
                if (kind == Nobody) return null;
                var what = $"({ride}, {actors.GetCurrentActor()!.GetType().Name}) and is {Where(id) - At:0} from him";
                return $"{whom} does him no harm {what}: {string.Join(", ", moods)}";
            });
        }

        private string? With(int id, Func<int, string?> play)
        {
            try { return play(id); }
            finally
            {
                // Runs also when play throws, so that even a failed cell leaves him protected and
                // without its enemy or its criminal points.
                player.FreezeHp(true);
                police.ResetCriminalPoints(false);
                Remove(id);
                people.RemoveAllNotQuestActorNPC();
                ReadNews();
            }
        }

        /// <summary>Goes on for a frame. Whether it has hurt him or his vehicle.</summary>
        private bool IsHurt(string doing)
        {
            // Once he is on his feet again this blow lays him down, with a damage of 0 and before
            // the health is read, so it does not pass for the enemy's work.
            if (doing == "lies" && actors.GetCurrentActor() is not RagdollPlayerActor) actors.GetCurrentActor()!.PlayerExplode(Vector3.UnitY,
                DamageType.Simple, 0, ForceMode.VelocityChange);
            // Out means lower than 6 m or more than 25 m from Field. This brings back only those
            // who fall, glide, hover or fly.
            var isOut = At.Y < 6 || Vector3.Distance(At, Field) > 25;
            if (isOut && doing is "falls" or "glides") player.TeleportPlayer(Field + new Vector3(0, 15, -12), Quaternion.Identity, isForceTeleport: true);
            if (isOut && doing is "hovers" or "flies") player.TeleportPlayer(Field + Vector3.UnitY * 7, Quaternion.Identity, isForceTeleport: true);
            // He is healed before the first sum, and just one frame lies between the two, so even
            // a small loss shows and old wounds do not add up.
            player.HealPlayer(Full);
            ReadNews();
            var before = Sum();
            game.Frame();
            return Sum() < before;

            // Harm to either shows: 100 for him and 900 for the vehicle before, 100 and 880 after,
            // is a loss of 20.
            float Sum() => player.GetPlayerHP() + ((actors.GetCurrentActor() as DriverPlayerActor)?.GetVehicleHP() ?? 0);
        }

        private void Arm(string name, VehicleInfo? on)
        {
            ComeDown();
            at = name;
            Equip(AbilityNames.WallClimbAbility, 3);
            // Null for weapons and for the guns of vehicles. While a power is tried he holds a
            // cane instead of a weapon of that name.
            var power = Array.Find(powers, one => one.GetName() == name);
            if (power is not null) Equip(name, power.IsActiveAbility ? 0 : 3);
            if (on is not null) Take(on);
            else game.Ask<IInventoryManager>().EquipQuestWeapon(power is null ? name : "Weapon/Melee/Cane");
            game.Run(1);
        }

        private void Begin(string doing, string ride)
        {
            ComeDown();
            (at, spot, others, away) = (ride, Field, Field, Vector3.UnitZ);
            switch (doing)
            {
                // Nothing to prepare: IsHurt lays him down, or drops him from 15 m above the
                // field.
                case "stands" or "lies" or "falls": break;
                case "rides the board":
                    Wear("Clothes/SkateBoard/Default");
                    break;
                case "glides":
                    Wear("Item/Parachute/Controllable");
                    // The parachute opens in the air, so he is lifted by 60 m and falls for a
                    // second before the key is tapped.
                    GoTo(Field + new Vector3(0, 60, 0));
                    game.Run(0.5f);
                    game.Tap(Keys.Space, 0.5f);
                    break;
                case "climbs":
                    Equip(AbilityNames.WallClimbAbility, 0);
                    // The wall is sought along Z from a height of 6 m. He hangs half a metre
                    // before it; the others are counted from its foot back along -Z, into the yard
                    // and not into the house.
                    Assert.True(Physics.Ray(Field + Vector3.UnitY * 6, Vector3.UnitZ, 100, out var wall, GameLayers.City));
                    (spot, others, away) = (wall.Point - Vector3.UnitZ * 0.5f, wall.Point with { Y = Field.Y }, -Vector3.UnitZ);
                    GoTo(spot);
                    Until<IWallClimbPlayerActor>(within: 2, "The wall");
                    break;
                case "swims":
                    GoBySea(8);
                    break;
                case "hovers" or "flies":
                    if (doing == "hovers") Wear("Item/Parachute/Jetpack");
                    Equip(doing == "hovers" ? AbilityNames.JetpackAbility : AbilityNames.FlyAbility, 0);
                    game.Run(0.5f);
                    game.Tap(Keys.Digit1);
                    game.Tap(Keys.Space, 0.5f);
                    Until<IFlyPlayerActor>(within: 2, "The flight");
                    break;
                default:
                    var info = vehicles.First(one => one.GetName() == ride);
                    if (info is ShipInfo) GoBySea(9);
                    else away = -Vector3.UnitX; // from the driver's side
                    Take(info);
                    break;
            }
        }

        private void Take(VehicleInfo info)
        {
            // He is seated at spot, so that must be set before. The id of the vehicle is asked
            // only once the driver is the current actor, since the cast below needs him.
            Assert.True(TakeSeat(info.GetName(), spot, Quaternion.Identity), info.GetName());
            Until<DriverPlayerActor>(within: 1, info.GetName());
            ((DriverPlayerActor)actors.GetCurrentActor()!).TryGetVehicleId(out mount);
            game.Run(1);
        }

        /// <summary>Into the water before a quay that has room for a tank. The others stand there.</summary>
        private void GoBySea(float metres)
        {
            // away leads inland from the ladder, and he is put in the water on the other side. The
            // first quay with free ground at 4, 11 and 28 m is taken. Bear places enemies at 11
            // and 28 m, so those numbers must change together. If no quay fits, the last one tried
            // stays.
            foreach (var ladder in TownGrowth.Town.Spawns.Where(static one => one.Kind == "ladder"))
            {
                away = Vector3.Transform(-Vector3.UnitZ, Maths.AngleAxis(ladder.Yaw * Maths.ToDegrees, Vector3.UnitY));
                (spot, others) = ((ladder.Place - away * metres) with { Y = -2 }, ladder.Place with { Y = Field.Y });
                if (((float[])[4, 11, 28]).All(far => TownGrowth.Ground.FreeNear((others + away * far).X, (others + away * far).Z, 2, 1) is not null)) break;
            }
            GoTo(spot);
        }

        private void ComeDown()
        {
            // He is set on his feet before the vehicle under him is removed.
            StandAt(Field);
            if (mount != -1) Remove(mount);
            mount = -1;
        }

        private void GoTo(Vector3 place)
        {
            player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.5f);
        }

        /// <summary>Walks on until he stands before it.</summary>
        private void WalkUpTo(int id)
        {
            Face(PlaceOf(id));
            game.Hold(Keys.W);
            // The distance is measured level and to the target's place, so he may touch a broad
            // one before he is within 1.3 m; the short ray then stops him. After 3 s he stops in
            // any case.
            for (var left = 3f; left > 0 && ((PlaceOf(id) - At) with { Y = 0 }).Length() > 1.3f
                && !Physics.Ray(At + Vector3.UnitY * 0.9f, player.GetPlayerTransform().Forward, 0.45f, out _); left -= Clock.Step) game.Frame();
            game.LetGo(Keys.W);
            game.Run(0.2f);
        }

        private int Place(string kind, string name, float distance, bool hunts = false)
        {
            var (place, turn, cars) = (others + away * distance + Vector3.UnitY * 0.1f, Maths.LookRotation(-away), game.Ask<ISmartCarManager>());
            if (name.StartsWith("Boss/")) return game.Ask<IBossManager>().SpawnBoss(name, place, turn);
            if (kind == "police helicopter")
                return ((SmartHelicopterManager)game.Ask<ISmartHelicopterManager>()).SpawnSmartHelicopter(name, ["NPC/Police1Normal"],
                    place with { Y = -8 }, Maths.Euler(0, 90, 0));
            // Asked before the list of vehicles, since a driven car bears a vehicle's name and
            // would otherwise go to AddVehicle, without the driver named here.
            if (kind is "driven car" or "police car" or "police tank")
            {
                // A hunter faces him, while a target stands broadside.
                var car = cars.SpawnSmartCar(name, [kind == "driven car" ? "NPC/SimpleMan1" : "NPC/Police1Normal"], place + away,
                    hunts ? turn : Maths.Euler(0, 90, 0), -1);
                cars.SetCarBehaviour(car, !hunts ? CarBehaviourType.QuestCar : kind == "police car" ? CarBehaviourType.PoliceCar : CarBehaviourType.PoliceTank);
                return car;
            }
            if (vehicles.Any(one => one.GetName() == name)) return AddVehicle(name, place + away, Maths.Euler(0, 90, 0));
            var id = Transformers.All.entities.Exists(one => one.GetName() == name) ? game.Ask<ITransformerManager>().SpawnTransformRobot(name, place, turn)
                : people.SpawnSmartNPC(name, place, turn);
            // A target is to hold still; whoever hunts keeps his own behaviour.
            if (!hunts) people.SetNPCBehaviour(id, NPCBehaviourType.Frozen);
            return id;
        }

        /// <summary>Nobody else of the police comes.</summary>
        private void SendAway(int butNot)
        {
            List<int> here = [];
            foreach (var owner in Owners)
            {
                ((ICheckID)owner).GetIDsInSphereNonAlloc(At, 400, here);
                // ToArray collects the ids before the first removal, so the loop does not depend
                // on what removing does to the list.
                foreach (var id in here.Where(id => id != butNot && id != mount).ToArray()) owner.ForcedRemoveObjectByID(id);
            }
        }

        private NPCContainer? Man(int id) => ((NPCManager)people).Find(id);
        /// <summary>
        /// Null means that no owner knows the id. Man and Boss answer likewise, so Fill and Health
        /// can try all three without knowing what the id belongs to.
        /// </summary>
        private VehicleStatus? Vehicle(int id) => Owners.Select(one => one.GetVehicleStatus(id)).FirstOrDefault(static one => one is not null);
        private BossStatus? Boss(int id) => ((BossManager)game.Ask<IBossManager>()).Find(id)?.BossStatus;

        private void Fill(int id)
        {
            Man(id)?.Status.CurrentHP = Full;
            Boss(id)?.CurrentHP = Full;
            Vehicle(id)?.CurrentHealth = Full;
            // Those inside are filled too, because Health adds their losses to the vehicle's: 9900
            // left in the car and 9950 in its driver make 9850, a harm of 150.
            foreach (var one in Vehicle(id)?.NpcStatus ?? []) one?.CurrentHP = Full;
        }

        /// <summary>Whoever sits in a vehicle may be hurt in its place.</summary>
        private float Health(int id) => Man(id)?.Status.CurrentHP ?? Boss(id)?.CurrentHP
            ?? (Vehicle(id) is { } car ? car.CurrentHealth + (car.NpcStatus ?? []).Sum(static one => one is null ? 0 : one.CurrentHP - Full) : 0);

        /// <summary>What a hit of all that the weapon fires at once does.</summary>
        private float HarmOf(WeaponInfo weapon)
        {
            // Without a projectile the damage in the record is the whole hit, and neither blast
            // nor guns are counted.
            if (weapon is not RangeWeaponInfo { ProjectilePrefab.Sample: { } missile }) return weapon.Damage;
            var blast = game.World.Scenes.Find<ExplosionManager>()!.explosionParametrs
                .First(one => one.Type == missile.Need<Projectile>().ExplosionType).MaxDamage;
            // On foot there is one muzzle; in a vehicle each main gun counts. A shell of 50 with a
            // blast of 150 from two guns makes 400.
            var muzzles = mount == -1 ? 1 : game.World.Scenes.FindAll<IVehiclePresenter>().First(one => one.ID == mount).GetMainGunsFireTransforms().Count;
            return (weapon.Damage + blast) * muzzles;
        }
    }
}
