namespace Ostrel.Zelkor.Play;

/// <summary>What the player does counts once, under its own name. What others do does not count, except for things that fall over in the street.</summary>
public sealed class CountTests : PowerPlay
{
    private const string Officer = "NPC/Police1Weak";

    private static readonly GameStatisticsType[] ways =
    [
        GameStatisticsType.KillPeopleWithGun, GameStatisticsType.KillPeopleWithExplosion, GameStatisticsType.KillPeopleWithMeleeWeapon,
        GameStatisticsType.KillPeopleHandToHand, GameStatisticsType.KillPeopleWithEyeLaser, GameStatisticsType.KillPeopleOnVehicle,
    ];

    private readonly IDatabaseManager records;
    private readonly List<string> wrong = [];

    public CountTests()
    {
        records = game.Ask<IDatabaseManager>();
        player.FreezeHp(true);
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true);
    }

    [Fact]
    public void Each_vehicle_that_he_wrecks_counts_once_and_so_does_everybody_alive_in_it()
    {
        game.SendEverybodyHome();
        var turn = 0;
        foreach (var info in records.GetAllInfoByType<VehicleInfo>().Where(static info => info is { Invulnerable: false, Prototype: not VehiclePrototype.Transformer }))
            for (var alive = 0; alive < 3; alive++)
            {
                // The last wrecks still lie there.
                var id = Put(info, alive, Field + new Vector3(turn % 7 * 18 - 54, 0, ((int[])[34, 64, -34])[turn++ / 7 % 3]));
                if (id == -1) continue;
                var before = Look();
                dialer.Dial<IExplodableManager>(id).Explode(id, player.GetPlayerID(), default, Vector3.UnitY, 100_000, DamageType.Simple, 0, ForceMode.Impulse);
                game.Run(0.4f);
                var beaten = info.Prototype == VehiclePrototype.Bicycle ? 0 : alive; // Its riders get up again.
                var isPolice = info is CarInfo { PreferedBehaviourType: CarBehaviourType.PoliceCar } || info is HelicopterInfo && alive > 0 ? 1 : 0; // only the police fly
                var now = Look();
                foreach (var (type, count) in new[]
                {
                    (GameStatisticsType.DestroyVehicles, 1), (GameStatisticsType.DestroyPoliceVehicles, isPolice),
                    (GameStatisticsType.KillPeople, beaten), (GameStatisticsType.KillCops, beaten * isPolice),
                })
                    if (now[type] - before[type] is var found && found != count) wrong.Add($"{info.GetName()} with {alive}: {type} {found} instead of {count}");
            }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_fight_is_won_with_the_weapon_that_won_it()
    {
        game.SendEverybodyHome();
        foreach (var weapon in records.GetAllInfoByType<WeaponInfo>())
        {
            // Some carry people away, and nobody knows how they land.
            if (weapon.ShopCategory == ShopCategory.VehicleWeapon || weapon.WeaponType is WeaponType.Kinetic or WeaponType.LaserVision || weapon is ProjectileWeaponInfo { Damage: <= 1 }) continue;
            var (far, way) = weapon.WeaponType switch
            {
                WeaponType.Melee => (1.1f, weapon is FistWeaponInfo ? GameStatisticsType.KillPeopleHandToHand : GameStatisticsType.KillPeopleWithMeleeWeapon),
                WeaponType.Grenade or WeaponType.Projectile => (13, GameStatisticsType.KillPeopleWithExplosion),
                _ => (5, GameStatisticsType.KillPeopleWithGun),
            };
            var before = Look();
            var foe = Fight(weapon, far);
            for (var tries = 0; tries < 3 && people.IsNPCAlive(foe); tries++)
            {
                // He may miss, and then there is no second grenade, or the other runs away.
                SendAway(foe);
                foe = Fight(weapon, far);
            }
            var now = Look();
            var won = ways.Where(one => now[one] > before[one]).ToArray();
            if (now[GameStatisticsType.KillPeople] - before[GameStatisticsType.KillPeople] is var count && count != 1 || won is not [var only] || only != way)
                wrong.Add($"{weapon.GetName()}: {count} won, {string.Join(", ", won)}");
            SendAway(foe);
            ReadNews();
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    private int Fight(WeaponInfo weapon, float far)
    {
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        Take(weapon); // first, because he may see it and run away
        // The brave strike back, and the others would keep out of reach.
        var foe = Person(0, far, weapon.WeaponType == WeaponType.Melee ? "NPC/DefaultNPC" : "NPC/SimpleMan1");
        people.SetNPCBehaviour(foe, NPCBehaviourType.QwestNPC1); // He stays where he is.
        people.SetNPCCurrentHP(foe, weapon is ProjectileWeaponInfo shell ? (int)MathF.Min(30, shell.Damage / 2) : 1);
        for (var tries = 0; tries < 30 && people.IsNPCAlive(foe); tries++)
        {
            // He may have heard the first shot and run away.
            if (tries == 0 || tries % 5 == 0 && weapon is not GrenadeWeaponInfo) Aim(PlaceOf(foe) + Vector3.UnitY * 0.3f);
            game.Tap(Keys.MouseLeft, 0.3f);
        }
        game.Run(0.2f);
        return foe;
    }

    private void SendAway(int foe)
    {
        if (people.TryRemoveNPCControl(foe, out _, out var body)) body.IsActive = false;
    }

    [Fact, Trait("Length", "Long")]
    public void Who_does_nothing_gets_nothing()
    {
        player.TeleportPlayer(Spot.At(-655, 405).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        var (before, dares) = (Look(), game.Ask<IChallengeManager>());
        for (var second = 0; second < 600; second++)
        {
            game.Run(1);
            Assert.False(dares.HasActiveChallenge(out var dare), $"{dare} after {second} s");
        }
        // Things in the street count whoever knocks them over.
        Assert.DoesNotContain(Look().Except(before), static one => one.Key is not
            (GameStatisticsType.KnockDownPillars or GameStatisticsType.KnockDownTrashCans or GameStatisticsType.KnockDownFences));
    }

    private void Take(WeaponInfo weapon)
    {
        var (storage, slots, inventory) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>(), game.Ask<IInventoryManager>());
        storage.SetItemCount(weapon.GetName(), 1, false);
        if (weapon is RangeWeaponInfo gun)
        {
            // A single grenade has left his hand when it explodes.
            var isThrown = weapon is GrenadeWeaponInfo;
            storage.SetItemCount(gun.AmmoType, isThrown ? 1 : 60, false);
            if (!isThrown) storage.SetItemCount(storage.GetAmmoTypeCartridge(gun.GetName()), gun.CartridgeClipSize, false);
        }
        if (!slots.IsItemEquipped(weapon.GetName())) slots.EquipItem(weapon.GetName());
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().IndexOf(weapon));
        game.Run(0.8f);
        ReadNews();
    }

    /// <summary>Parks a vehicle, or sends it with a crew of two.</summary>
    /// <param name="alive">How many of the crew are alive; 0 for a parked one.</param>
    /// <returns>−1 if such a vehicle never has a crew.</returns>
    private int Put(VehicleInfo info, int alive, Vector3 place)
    {
        var (name, turn, id) = (info.GetName(), Maths.Euler(0, 90, 0), -1);
        var isSpecial = game.Ask<ISpecialVehicleManager>().IsSpecialVehicle(name);
        if (alive > 0 && isSpecial && info is not (TankInfo or HelicopterInfo)) return -1;
        game.Until(() =>
        {
            ReadNews();
            if (alive > 0) id = info is HelicopterInfo ? ((SmartHelicopterManager)game.Ask<ISmartHelicopterManager>()).SpawnSmartHelicopter(name, [Officer, Officer], place, turn)
                : game.Ask<ISmartCarManager>().SpawnSmartCar(name, [Officer, Officer], place + Vector3.UnitY * 0.2f, turn, -1);
            else if (!isSpecial) id = AddVehicle(name, place + Vector3.UnitY * 0.2f, turn);
            else if (!game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle(name, place + Vector3.UnitY * 0.3f, turn, out id)) return false;
            // Parts of another wreck may fall on it, or throw its crew off.
            game.Run(0.2f);
            if (dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id) is not null && (alive == 0 || Crew() is not null)) return true;
            game.ClearGround(place);
            people.RemoveAllNotQuestActorNPC();
            return false;
        }, within: 25, $"Room for {name}");
        if (alive == 1) Crew()![1]!.IsDead = true;
        return id;

        IReadOnlyList<NPCStatus?>? Crew() => ((IVehicleManager[])[game.Ask<ISmartCarManager>(), game.Ask<ISmartHelicopterManager>()])
            .Select(owner => owner.GetVehicleStatus(id)?.NpcStatus).FirstOrDefault(static crew => crew is not null);
    }

    private Dictionary<GameStatisticsType, float> Look() => Enum.GetValues<GameStatisticsType>().ToDictionary(static type => type, game.Ask<IGameStatisticsManager>().GetRate);
}
