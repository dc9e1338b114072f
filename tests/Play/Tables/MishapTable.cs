/*
 * Plays a running game through a grid: whatever he can be busy with, crossed with whatever can go
 * wrong. Table.Play hands the test a row and a column; the cell then runs Enter, Begin, the
 * mishap, a short wait and GoOn, and null means that there is nothing to complain of. The game,
 * its managers and the quest in hand are kept in Trial, so Enter has to come first: it opens a
 * game or clears away what was going on in it. Opening another game replaces all these references
 * but keeps the data directory, which is how progress can outlive a game.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Every quest, and all else that he can be at, meets every mishap: afterwards it goes on, or it ends with a reason and can begin again.</summary>
public sealed class MishapTable
{
    private const int Days = 22;

    /// <param name="Begin">Brings him so far. False if that comes to nothing.</param>
    /// <param name="GoOn">Whether it goes on; if not, what is wrong.</param>
    private sealed record Row(string Name, string Scene, Func<Trial, bool> Begin, Func<Trial, string?> GoOn);

    /// <summary>Whatever he is told to do in a quest, and what he does besides.</summary>
    private static readonly Row[] rows =
    [
        .. from quest in Lines.Stories.Select(static story => (Scene: SceneNames.Mission, Story: story))
                .Concat(Outing.All.Select(static outing => (Scene: outing.Mission, outing.Story)))
            where quest.Story.Id != "Casino/Enter" // This quest ends in the casino.
            from step in quest.Story.Tasks.Sample.FindAll<AbstractTask>(inactive: true).Select(static (task, number) => (Task: task, Number: number))
            where step.Task.errandKey is { Length: > 0 }
            select new Row($"{quest.Story.Title} {step.Number} {step.Task.GetType().Name}", quest.Scene,
                trial => trial.Reach(quest.Story.Id, step.Number), static trial => trial.PlayOn()),
        Other("cash machine", static trial => trial.Use<IAtmHackingActor>(trial.FindCashMachine())),
        Other("treadmill", static trial => trial.Use<ITreadmillActor>(Treadmills.Near(-950, 0))),
        Other("dare", static trial => trial.IsDared()),
        Other("delivery", static trial => trial.GetDelivery()),
    ];

    /// <summary>They do nothing where there is nobody to whom it could happen.</summary>
    private static readonly (string Name, Func<Trial, bool> Happen)[] mishaps =
    [
        ("his vehicle is wrecked", static trial => trial.Mischief.Harm(trial.His, 0.72f)),
        ("his vehicle blows up", static trial => trial.Mischief.Harm(trial.His, 20)),
        ("his vehicle sinks", static trial => trial.Mischief.Put(trial.His, static _ => Mischief.Sea)),
        ("his vehicle overturns", static trial => trial.Mischief.Put(trial.His, static here => here + Vector3.UnitY * 1.6f, isOnItsRoof: true)),
        ("his vehicle is far away", static trial => trial.Mischief.Put(trial.His, Mischief.FarFrom)),
        ("their vehicle blows up", static trial => trial.Mischief.Harm(trial.Theirs, 20)),
        ("their vehicle sinks", static trial => trial.Mischief.Put(trial.Theirs, static _ => Mischief.Sea)),
        ("their vehicle overturns", static trial => trial.Mischief.Put(trial.Theirs, static here => here + Vector3.UnitY * 1.6f, isOnItsRoof: true)),
        ("their drivers are shot", static trial => trial.Mischief.ShootDrivers(trial.Theirs)),
        ("the people die", static trial => trial.Mischief.Harm(trial.People, 1)),
        ("the people drown", static trial => trial.Mischief.Put(trial.People, static _ => Mischief.Sea)),
        ("the people are far away", static trial => trial.Mischief.Put(trial.People, Mischief.FarFrom)),
        ("the talkers die", static trial => trial.Mischief.Harm(trial.Talkers, 1)),
        ("he is far away", static trial => trial.Move(Mischief.FarFrom)),
        ("he swims", static trial => trial.Swim()),
        ("he is on a roof", static trial => trial.Move(Mischief.RoofNear)),
        ("he sits in another car", static trial => trial.TakeTaxi()),
        ("he is hunted", static trial => trial.IsHunted()),
        ("he dies", static trial => trial.Die()),
        ("he gives up", static trial => trial.GiveUp()),
        ("he begins again", static trial => trial.BeginAgain()),
        ("he leaves the game", static trial => trial.Sleep()),
        ("nothing happens", static trial => trial.DoNothing()),
    ];

    /// <summary>
    /// Rows and mishaps are looked up by index, so both lists of names must keep the order of their
    /// arrays. The part numbers 0 to 3 belong with the 4 that goes to Table.Play; change them
    /// together.
    /// </summary>
    [Theory, Trait("Length", "Long"), InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void Everything_goes_on_after_every_mishap(int part) => Table.Play(
        [.. rows.Select(static row => row.Name)], [.. mishaps.Select(static one => one.Name)], Days, (part, 4), static () => new Trial(),
        static (trial, row, column) =>
        {
            trial.Enter(rows[row].Scene);
            if (!rows[row].Begin(trial)) return $"He does not come so far. {trial.Why}";
            // False means that the mishap found nobody to happen to, or that nothing is left to
            // judge after it, as when GiveUp has led him back to the city. The cell then passes
            // without GoOn.
            if (!mishaps[column].Happen(trial)) return null;
            // The game needs a moment to react to the mishap before GoOn looks at what has become
            // of the quest.
            trial.Game.Run(1);
            return rows[row].GoOn(trial);
        });

    /// <summary>Something that can always be done again.</summary>
    private static Row Other(string name, Func<Trial, bool> begin) => new(name, SceneNames.Mission, begin, trial =>
    {
        // Beginning is the same function as in the row's first step, tried up to six times. The
        // wait of 20 after each failure gives passing obstacles time to clear, so only a lasting
        // one is reported.
        for (var left = 6; left > 0; left--)
        {
            trial.WakeUp();
            if (begin(trial)) return null;
            trial.Game.Run(20);
        }
        return "It does not begin again.";
    });

    /// <summary>The running game, in which one thing after the other goes wrong.</summary>
    private sealed class Trial : IDisposable
    {
        /// <summary>
        /// Each game that this trial opens gets the same directory, so what one has saved is there
        /// for the next. It is deleted only in Dispose.
        /// </summary>
        private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
        /// <summary>
        /// Filled by the booking event in GetDelivery and emptied in Open, because the ids mean
        /// nothing in another game. While it is empty, GetDelivery adds its listener.
        /// </summary>
        private readonly List<int> ordered = [];
        private string scene = "";
        /// <summary>
        /// These belong to one running game. Open sets them anew, so none may be used before it or
        /// kept across it.
        /// </summary>
        private IPlayerManager player = null!;
        private ICurrentActorProcessor actors = null!;
        private QuestManager quests = null!;
        private IPoliceManager police = null!;
        private Neighbour neighbour = null!;
        private Quest? quest;
        /// <summary>
        /// wasOn holds whether a quest was on at the previous Passed, which makes the moment of its
        /// end visible. hasResults changes only while there is a current task, so it still tells
        /// PlayOn about the race after the quest is gone.
        /// </summary>
        private bool wasOn, hasResults;
        private int machine;

        public Game Game { get; private set; } = null!;
        public Mischief Mischief { get; private set; } = null!;

        /// <summary>What he was told when the quest ended.</summary>
        public string Why { get; private set; } = "";

        /// <summary>The vehicles that the quest or the shop has brought him.</summary>
        public IEnumerable<int> His => Group(VehicleGroup.Player).Concat(ordered.Where(id => Mischief.FindOwner(id) is not null));
        public IEnumerable<int> Theirs => Group(VehicleGroup.Enemy);
        public IEnumerable<int> People => quests.People().GetIdCache().Concat(quests.Bosses().Ids);
        public IEnumerable<int> Talkers
        {
            get
            {
                // The talkers are picked from the people present at this moment, by asking the
                // quests about each key.
                Dictionary<int, IBaseNPCPresenter> around = [];
                Game.Ask<IPedestrianManager>().GetPresenters(around);
                return around.Keys.Where(quests.IsQuestActor);
            }
        }

        /// <summary>A quest beyond a gate leads back into the city, so the next one needs another game.</summary>
        public void Enter(string wanted)
        {
            // The && binds first: another scene always needs a new game, while the same scene
            // needs one only beyond a gate, when no quest is on and none may begin again. In the
            // city the game is kept from row to row.
            if (scene != wanted || wanted != SceneNames.Mission && !quests.HasQuest() && !quests.MayBeginAgain()) Open(wanted);
            quests.FailCurrentQuest();
            // Rows without a quest leave this null, and DoNothing, Sleep and PlayAgain rely on
            // that to know that there is no quest to wait for or resume.
            quest = null;
            WakeUp();
        }

        public bool Reach(string id, int task)
        {
            quest = Find(id);
            // PlayOn takes a finished quest for success, so a finish from an earlier cell must be
            // struck out first.
            quests.Finished().Remove(id);
            if (!new Skipper(Game).Reach(quest, task, neighbour)) return false;
            Game.Run(0.5f);
            // Getting to the task is not enough: the quest must still be the current one after
            // half a second, or the mishap would strike at nothing.
            return quests.CurrentQuest == quest;
        }

        /// <summary>Plays the quest to its end. If it is lost, he has been told why, and one key begins it again.</summary>
        public string? PlayOn()
        {
            var local = new Local(Game);
            neighbour.PlayUntil(() =>
            {
                while (local.Read()) { }
                // The "or" belongs to the type pattern, so the check for the current quest covers
                // both kinds of task. These two are handed to Local, after he has been moved to
                // the task's place.
                if (quests.CurrentQuest == quest && quest!.CurrentTask is MiniGameTask or GuidedShopTask)
                {
                    if (player.IsPlayerCarDrive()) actors.GetCurrentActor()!.OnQuestRestart();
                    player.TeleportPlayer(((AbstractTask)quest.CurrentTask).Transform.Position, Quaternion.Identity, isForceTeleport: true);
                    local.PlayOn(quest.GetQuestId(), minutes: 5); // also whatever comes after it
                }
                else if (quest!.CurrentTask is NpcWaveGeneratorTask) player.CallDie(); // the waves never end
                return quests.CurrentQuest != quest;
            }, minutes: 2);
            if (quests.IsQuestFinished(quest!.GetQuestId())) return null;
            // The reason is taken before he wakes up and presses the key, because the Passed
            // handler may overwrite both sources once a quest runs again.
            var reason = hasResults ? "He has not won the race." : Why;
            WakeUp();
            Game.Tap(Keys.E);
            Game.Run(5);
            // A missing reason is reported first, even if the quest has begun again. With a
            // reason, only a quest that did not come back is a complaint.
            return reason == "" ? "It is lost without a reason." : quests.CurrentQuest != quest ? $"It does not begin again after: {reason}" : null;
        }

        public bool Use<T>(Spot spot)
        {
            // He is put on the spot, given time to be noticed there, and presses the key. Success
            // is judged by the kind of actor he has become, not by the key press.
            player.TeleportPlayer(spot.Place, Maths.Euler(0, spot.Facing, 0), isForceTeleport: true);
            Game.Run(1.5f);
            Game.Tap(Keys.E);
            Game.Run(0.3f);
            return actors.GetCurrentActor() is T;
        }

        /// <summary>Another one each time, because whoever was hacked rests for a while.</summary>
        public Spot FindCashMachine()
        {
            var machines = TownGrowth.Town.Data.Scenery.Pieces[(int)Piece.Atm];
            // The counter only grows and the remainder wraps it: with 5 machines, the sixth call
            // gives the first again. The sign of Z is turned for the search, so a piece at Z 40 is
            // looked for at -40.
            var place = machines[machine++ % machines.Length].Position;
            return CashMachines.Near(place.X, -place.Z);
        }

        public bool IsDared()
        {
            // Each round reports one more destroyed vehicle and waits 0.2, which makes about 100
            // tries within 20. It stops as soon as a challenge is active.
            for (var left = 20f; left > 0 && !Game.Ask<IChallengeManager>().HasActiveChallenge(out _); left -= 0.2f)
            {
                Game.Ask<IFactManager>().SendEvent(new VehicleDestroyedContainer(false));
                Game.Run(0.2f);
            }
            return Game.Ask<IChallengeManager>().HasActiveChallenge(out _);
        }

        /// <summary>Whether the car that he has ordered stands there, and he may get in.</summary>
        public bool GetDelivery()
        {
            const string car = "Vehicle/Car/SportCar1";
            var delivery = Game.Ask<IVehicleDeliveryManager>();
            if (ordered.Count == 0) delivery.AddListener<VehicleBookedEvent>(order => ordered.Add(order.VehicleId), EventContextType.Scene);
            // If ordering is not allowed at present, a car ordered earlier in this game may still
            // do, since the check below goes through all the ids.
            if (delivery.IsCanOrderVehicle(car)) delivery.OrderVehicle(car);
            Game.Run(12);
            // A car without an owner gives null here, which is not true, so a vanished car does
            // not count as delivered.
            return ordered.Exists(id => Mischief.FindOwner(id)?.IsPlayerCanGetInVehicle(id) == true);
        }

        public bool Move(Func<Vector3, Vector3> where) => player.TeleportPlayer(where(player.GetPlayerPosition()), Quaternion.Identity, isForceTeleport: true);

        public bool Swim()
        {
            // Whatever he is doing, driving included, is ended first, so that he himself lands in
            // the sea.
            actors.GetCurrentActor()?.OnQuestRestart();
            Game.Run(0.2f);
            return Move(static _ => Mischief.Sea);
        }

        public bool TakeTaxi()
        {
            // Only an actor that is able to drive can be told to sit down in the taxi, so any
            // other is reset first. If he still does not get in, the result is false and the cell
            // is passed over.
            if (actors.GetCurrentActor() is not IAvailableToDriveActor) actors.GetCurrentActor()?.OnQuestRestart();
            var beside = player.GetPlayerPosition() + new Vector3(3, 0.3f, 0);
            var taxi = Game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Taxi", [], beside, Quaternion.Identity, -1);
            Game.Run(0.3f);
            (actors.GetCurrentActor() as IAvailableToDriveActor)?.SitDownIn(taxi);
            Game.Run(1);
            return player.IsCarIDPlayer(taxi);
        }

        public bool IsHunted()
        {
            // Crimes are added until there are three stars, at most 12 times. After the wait one
            // star is enough, since some may have worn off.
            for (var i = 0; i < 12 && police.CurrentCriminalStars() < 3; i++) police.PlayerCreateCriminal(Criminal.KillCar, -1, player.GetPlayerPosition());
            Game.Run(5);
            return police.CurrentCriminalStars() > 0;
        }

        public bool Die()
        {
            player.CallDie();
            return true;
        }

        /// <summary>He goes on with what he does, and the quest waits for him. From beyond a gate he comes back to the city.</summary>
        public bool GiveUp()
        {
            // Both are noted before the quest is aborted, because the check below compares them
            // with what he is afterwards.
            var (before, sits) = (actors.GetCurrentActor(), player.IsPlayerCarDrive());
            quests.AbortCurrentQuest(needRestart: false);
            if (scene != SceneNames.Mission)
            {
                Game.Until(static () => GlobalContext.Instance.GetBean<IGameModeManager>().CurrentGameMode() == GameModeType.GlobalGame, 10, "The city");
                return false;
            }
            Game.Run(3);
            var after = actors.GetCurrentActor();
            // Someone who sat in a vehicle must still be the same actor, so giving up may not
            // throw him out. On foot he may become another.
            Assert.True(player.IsAlive() && (after == before || !sits), $"{before?.GetType().Name} becomes {after?.GetType().Name}.");
            return PlayAgain();
        }

        public bool BeginAgain()
        {
            // Unlike in GiveUp, the quest is asked to restart by itself, so PlayAgain is not
            // needed.
            quests.AbortCurrentQuest(needRestart: true);
            Game.Run(4);
            // Some quests first let him prepare in the shop.
            if (Game.World.Scenes.Find<MenuToolbarView>() is { } shop && shop.IsActive()) shop.Ready();
            return true;
        }

        public bool Sleep()
        {
            Open(scene);
            // The old Quest object went with the closed game, so the same quest is looked up by
            // its id in the new one.
            if (quest is not null) quest = Find(quest.GetQuestId());
            return PlayAgain();
        }

        public bool DoNothing()
        {
            player.FreezeHp(true);
            // Up to 150 steps of 1, cut short when the quest ends by itself. Without a quest in
            // hand the whole time passes.
            for (var left = 150; left > 0 && (quest is null || quests.HasQuest()); left--) Game.Run(1);
            player.FreezeHp(false);
            return true;
        }

        /// <summary>Alive, on foot, with a gun, and hunted by nobody.</summary>
        public void WakeUp()
        {
            police.ResetCriminalPoints(sendStatistics: false);
            var local = new Local(Game);
            // Each step reads what is waiting, and goes on while there was something to read or he
            // is still dead, for 60 at most.
            for (var left = 60f; left > 0 && (local.Read() || !player.IsAlive()); left -= 0.5f) Game.Run(0.5f);
            // During a quest his actor is left alone, since the quest may need him as he is.
            if (quests.CurrentQuest is null && actors.GetCurrentActor() is not IDefaultPlayerActor) actors.GetCurrentActor()?.OnQuestRestart();
            Game.Run(0.5f);
        }

        public void Dispose()
        {
            // The game goes first, because it works in the directory that is deleted next. It is
            // null if no game was ever opened.
            Game?.Dispose();
            Directory.Delete(data, recursive: true);
        }

        private void Open(string wanted)
        {
            // Two games must not share the data directory at once, so the old one is closed before
            // the new one starts.
            Game?.Dispose();
            ordered.Clear();
            Game = new(data, scene = wanted);
            Game.Until(() => Game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
            Game.Run(3);
            Game.OfferLife(false);
            (player, actors) = (Game.Ask<IPlayerManager>(), Game.Ask<ICurrentActorProcessor>());
            (quests, police) = ((QuestManager)Game.Ask<IQuestManager>(), Game.Ask<IPoliceManager>());
            (Mischief, neighbour) = (new(Game), new(Game));
            foreach (var (thing, count) in new[] { ("Weapon/Pistol/G71", 1), ("Ammo/9mm", 250), (AbilityNames.KickAbility, 1) })
                Game.Ask<IStorageManager>().SetItemCount(thing, count, false);
            // The directory may come from an earlier game in which these were already equipped,
            // hence the question first.
            foreach (var thing in new[] { "Weapon/Pistol/G71", AbilityNames.KickAbility })
                if (!Game.Ask<ISlotsManager>().IsItemEquipped(thing)) Game.Ask<ISlotsManager>().EquipItem(thing);
            var news = Game.World.Scenes.Find<CommonGameView>(inactive: true)!.inGameMessageParent.Object;
            Game.Passed += () =>
            {
                // True only at the one Passed where the quest has just gone. If no fresh message
                // is found, the joined text is empty, and PlayOn reports a loss without a reason.
                if (wasOn && !quests.HasQuest())
                    Why = !player.IsAlive() ? "He is dead." : string.Join(" / ", from one in news.FindAll<InGameMessage>(inactive: true)
                        // What he was told before has other reasons.
                        where one.Type is MessageType.Chase or MessageType.Undefined && one.CurrentLifeTime < 2 select one.messageText.Value);
                // After a race, the table of its results is the reason. Time stands still while he reads it.
                else if (quests.CurrentQuest?.CurrentTask is { } task) hasResults = task is RaceTask && Time.Scale == 0;
                // This must stay last: set any earlier, it would hide the change from the test
                // above.
                wasOn = quests.HasQuest();
            };
        }

        private bool PlayAgain()
        {
            // PlayNow is called only if there is a quest and it is not already the current one. A
            // refusal fails the assertion, so the caller gets true or an exception.
            Assert.True(quest is null || quests.CurrentQuest == quest || quests.PlayNow(quest.GetQuestId()), "It does not begin again.");
            return true;
        }

        /// <summary>
        /// The weapon quest is kept apart from the quest lines and is therefore appended. Empty
        /// entries are skipped, and an unknown id throws.
        /// </summary>
        private Quest Find(string id) =>
            quests.questLinesList.QuestLines.SelectMany(static line => line.questList).Append(quests.defaultWeaponQuest).First(one => one?.GetQuestId() == id)!;

        private List<int> Group(VehicleGroup group)
        {
            // The list is filled anew at each call, so a mishap meets the vehicles that exist at
            // that moment.
            List<int> ids = [];
            quests.Vehicles().GetIdsByGroup(group, ids);
            return ids;
        }
    }
}
