namespace Ostrel.Zelkor.Play;

/// <summary>
/// What does not touch the player leaves him at what he does, wherever that is. For what does touch him see <see cref="InterruptedTests"/>.
/// </summary>
public sealed class MomentTests : PowerPlay
{
    private const string Parachute = "Item/Parachute/Controllable", Board = "Clothes/SkateBoard/Default", Gun = "Weapon/Pistol/G71", Hat = "Clothes/Head/Hat/Hat1";

    private static readonly Vector3 sea = new(290, -2, 1000);

    private readonly IStorageManager storage;
    private readonly ISlotsManager slots;
    private readonly IQuestManager quests;
    private readonly Local local;

    public MomentTests() => (storage, slots, quests, local) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>(), game.Ask<IQuestManager>(), new(game));

    [Fact]
    public void He_goes_on_as_if_nothing_had_happened()
    {
        (string Name, Action Begin)[] doings =
        [
            ("falls", () => GoTo(Field + new Vector3(0, 130, 0), 1)),
            ("hangs from a parachute", Glide),
            ("flies", Fly),
            ("swims", () => GoTo(sea, 2)),
            ("rides on the board", () => game.Tap(Keys.F, 0.7f)),
            ("drives", () => { Car(0, 4); GoTo(Field + new Vector3(0, 0.1f, 2), 1); game.Tap(Keys.F); Until<ICarPlayerActor>(6, "The wheel"); }),
            ("sits in a helicopter", () => { Board<IHelicopterPlayerActor>("Vehicle/Special/HelicopterShark"); game.Tap(Keys.Space, 3); }),
        ];
        (string Name, Action Act)[] happenings =
        [
            ("gives up his quest", () => quests.AbortCurrentQuest(needRestart: false)),
            ("gets a gun", () => Equip(Gun)),
            ("puts on a hat", () => Equip(Hat)),
            ("looks at the map", () => { game.Tap(Keys.M, 0.3f); game.Tap(Keys.M); }),
        ];
        List<string> faults = [];
        foreach (var (doing, begin) in doings)
        {
            var expected = Play(begin, static () => { });
            faults.AddRange(happenings.Select(one => (one.Name, Now: Play(begin, one.Act))).Where(one => one.Now != expected).Select(one => $"He {doing} and {one.Name}: {one.Now} instead of {expected}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Empty(game.Problems);
    }

    /// <summary>How he finds himself three seconds later.</summary>
    private string Play(Action begin, Action act)
    {
        foreach (var item in (string[])[Gun, Hat]) slots.UnequipItem(item);
        foreach (var item in (string[])[Board, Parachute]) Equip(item);
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        GoTo(Field, 1);
        player.HealPlayer(1000);
        begin();
        var health = player.GetPlayerHP();
        act();
        game.Run(3);
        var now = $"{actors.GetCurrentActor()!.GetType().Name} with {game.Ask<IPanelManager>().GetCurrentOpenedContentView()}, unhurt {player.GetPlayerHP() >= health - 1}";
        quests.FailCurrentQuest();
        ComeDown();
        return now;
    }

    private void ComeDown()
    {
        GoTo(Field, 0.5f);
        game.Until(() =>
        {
            if (actors.GetCurrentActor() is IDefaultPlayerActor) return true;
            game.Tap(actors.GetCurrentActor() is IFlyPlayerActor ? Keys.Digit1 : Keys.F, 1);
            return false;
        }, within: 15, "His feet");
        List<int> here = [];
        ((ICheckID)game.Ask<ISpecialVehicleManager>()).GetIDsInSphereNonAlloc(Field, 50, here);
        foreach (var id in here.ToArray()) ((IForcedRemove)game.Ask<ISpecialVehicleManager>()).ForcedRemoveObjectByID(id);
        game.ClearGround(Field, 50);
    }

    private void Equip(string item)
    {
        storage.SetItemCount(item, 1, false);
        if (!slots.IsItemEquipped(item)) slots.EquipItem(item);
    }

    private void Glide()
    {
        GoTo(Field + new Vector3(0, 150, 0), 1.5f);
        game.Tap(Keys.Space, 0.5f);
    }

    private void Fly()
    {
        Equip(AbilityNames.FlyAbility, 0);
        game.Run(0.3f);
        game.Tap(Keys.Digit1);
        game.Tap(Keys.Space, 1);
    }

    private void GoTo(Vector3 place, float seconds)
    {
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Run(seconds);
    }
}
