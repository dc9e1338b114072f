namespace Ostrel.Zelkor.Mission;

/// <summary>Lets some time go by.</summary>
public sealed class EmptyWaitTask : AbstractTask
{
    /// <summary>Seconds of game time.</summary>
    internal float waitTime = 2;

    private float finishTime;

    public override void UpdateProcess()
    {
        if (Time.Now > finishTime) FinishTask();
    }

    protected override void SetUpTask() => finishTime = Time.Now + waitTime;
}

/// <summary>The police hunt the player for what he has just done, and he has to escape. Something that may help him stands at the task's place.</summary>
public sealed class ShakeOffPoliceTask : AbstractTask
{
    internal Criminal crime;

    /// <summary>The wanted stars that he gets.</summary>
    internal int stars = 1;

    /// <summary>Metres within which that thing is marked, until the player drives.</summary>
    private const float Near = 30;

    private bool isMarked;

    public override void UpdateProcess()
    {
        var player = QuestReferences.PlayerManagerInstance;
        isMarked = isMarked && !player.IsPlayerCarDrive() && Vector3.Distance(player.GetPlayerPosition(), Transform.Position) < Near;
        if (isMarked) QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(Transform.Position + Vector3.UnitY);
        // The stars also go when the police have caught the player, but that is no escape.
        if (QuestReferences.PoliceManagerInstance.CurrentCriminalStars() == 0 && QuestReferences.PlayerManagerInstance.IsAlive()) FinishTask();
    }

    protected override void SetUpTask()
    {
        var (police, place) = (QuestReferences.PoliceManagerInstance, QuestReferences.PlayerManagerInstance.GetPlayerPosition());
        for (var witness = 0; witness < stars && police.CurrentCriminalStars() < stars; witness++) police.PlayerCreateCriminal(crime, -1, place);
        isMarked = true;
    }
}

/// <summary>Waits until the player loads his weapon.</summary>
public sealed class ReloadTask : AbstractTask
{
    public override void QuestFail() => StopListening();

    /// <summary>With a full clip the player cannot load, and the quest goes on. A clip can also be filled while he is asked.</summary>
    public override void UpdateProcess()
    {
        if (FindOneToLoad() is null) Finish();
    }

    /// <summary>Gives the player a gun that he can load, if he holds none.</summary>
    protected override void SetUpTask()
    {
        var inventory = QuestReferences.InventoryManagerInstance;
        if (FindOneToLoad() is { } gun && !inventory.CanReload()) inventory.ReplaceWeapon(gun);
        inventory.AddListener<StartReloadEvent>(OnReload, EventContextType.Scene);
    }

    /// <summary>The gun in the player's hand, or any other if he holds none.</summary>
    private int? FindOneToLoad()
    {
        var inventory = QuestReferences.InventoryManagerInstance;
        var held = inventory.GetEquippedWeapon() as RangeWeaponInfo;
        for (var i = 0; i < inventory.GetEquippedWeapons().Count; i++)
            if (inventory.GetEquippedWeapons()[i] is RangeWeaponInfo gun && (held is null || held == gun) && inventory.GetWeaponAmmo(i, out var ammo)
                && ammo.TotalAmmo > 0 && ammo.CartridgeAmmo < gun.CartridgeClipSize) return i;
        return null;
    }

    private void OnReload(InventoryEventParametrs parametrs) => Finish();

    private void Finish()
    {
        StopListening();
        FinishTask();
    }

    private void StopListening() => QuestReferences.InventoryManagerInstance.RemoveListener<StartReloadEvent>(OnReload, EventContextType.Scene);
}

/// <summary>Shows a dialog.</summary>
public sealed class ShowDialogTask : AbstractTask
{
    internal CompleteDialog? dialog;

    /// <summary>If set, the dialog is only for players who have flown with a borrowed parachute, or only for all others.</summary>
    internal bool? toBorrower;

    public override void QuestFail() => QuestReferences.DialogViewInstance.BreakOff();

    protected override void SetUpTask()
    {
        if (dialog is null || toBorrower is { } borrower && borrower != QuestReferences.PlayerHelper.HasBorrowedParachute) FinishTask();
        else QuestReferences.DialogViewInstance.OpenWithDialog(dialog, FinishTask);
    }
}

/// <summary>Checks that the player has an ability; without it the quest fails.</summary>
public sealed class CustomScenarioCheckAbilityTask : AbstractTask
{
    [SelectiveString("AbilityName")] internal string AbilityName = "";

    /// <summary>Said if the ability is missing.</summary>
    internal string missingKey = "";

    protected override void SetUpTask()
    {
        if (QuestReferences.SlotsManagerInstance.IsItemEquipped(AbilityName))
        {
            FinishTask();
            return;
        }
        Tell(missingKey);
        QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    protected override void OnCheck() => Require(AbilityName != "" && missingKey != "");
}

/// <summary>
/// Gives a lesson. If the quest has put people there, all of them have to be kicked, and the task ends with the last one. Otherwise it goes on until the
/// quest ends.
/// </summary>
public sealed class CustomScenarioTask : AbstractTask
{
    /// <summary>Seconds for which the last message is shown.</summary>
    private const float LastWord = 3;

    [SelectiveString("CustomTutorialScenario")] internal string CustomScenarioType = "";

    private readonly HashSet<int> kicked = [];
    private int all;
    private float over;

    public override (int Done, int All)? Count => all > 0 ? (kicked.Count, all) : null;

    public override void KickAction(int id)
    {
        if (!QuestReferences.NpcHelper.IsIDQuestNPC(id) || !kicked.Add(id)) return;
        QuestReferences.NpcManagerInstance.SetMapIconForNPC(id, MapIconType.None);
        Remark(kicked.Count);
        if (kicked.Count < all) return;
        QuestReferences.TimerHelper.StopTimer();
        over = Time.Now + LastWord;
    }

    public override void UpdateProcess()
    {
        foreach (var id in QuestReferences.NpcHelper.GetIdCache())
        {
            if (kicked.Contains(id)) continue;
            // Nobody can kick a person whom a car has hit before.
            if (!QuestReferences.NpcManagerInstance.IsNPCAlive(id)) KickAction(id);
            else if (QuestReferences.NpcHelper.GetTargetNpcTransform(id) is { } person)
                QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.EnemyTarget, id, person.Position, TargetMarkType.OverHead);
        }
        if (over == 0 || Time.Now <= over) return;
        EndLesson();
        FinishTask();
    }

    public override void QuestFail() => EndLesson();

    protected override void SetUpTask()
    {
        kicked.Clear();
        (all, over) = (QuestReferences.NpcHelper.GetSpawnedQuestNPCCount(QuestNpcRelation.Friend), 0);
        QuestReferences.TutorialManagerInstance.RunCustomScenario(CustomScenarioType);
    }

    protected override void OnCheck() => Require(CustomScenarioType != "");

    /// <summary>The lesson must end with the task, or it would lock the menu for good.</summary>
    private void EndLesson()
    {
        if (QuestReferences.TutorialManagerInstance.IsTutorialActive()) QuestReferences.TutorialManagerInstance.SkipTutorial();
    }
}

/// <summary>Takes the player to another part of the game. The quest is finished before he is there.</summary>
public sealed class RunGameModeTask : AbstractTask
{
    [SelectiveString("GameModeName")] internal string modeType = "";

    /// <summary>Whether the player arrives at this place, and not at the usual one.</summary>
    internal bool hardOverridePlayerSpawn;
    internal Vector3 playerSpawnWorldPosition;
    internal float playerSpawnWorldYRotation;

    protected override void SetUpTask()
    {
        var modes = QuestReferences.GameModeManagerInstance;
        World.Scenes.Active.Add($"On the way to {modeType}").Add(new Departure { leave = Leave });
        FinishTask();

        void Leave()
        {
            if (hardOverridePlayerSpawn) modes.PushOverrideSpawnPosition(playerSpawnWorldPosition, Maths.Euler(new(0, playerSpawnWorldYRotation, 0)));
            modes.RunGameMode(modeType);
        }
    }

    protected override void OnCheck() => Require(modeType != "");

    /// <summary>Waits until the player has seen the quest's reward, and then leaves. The task itself is gone by then.</summary>
    private sealed class Departure : Behaviour
    {
        internal required Action leave;

        protected override void OnFrame()
        {
            if (Time.Scale == 0) return;
            Object.Destroy();
            leave();
        }
    }
}

/// <summary>Leads the player into the shop, lets him take one thing for nothing, and shows him how to put it on.</summary>
public sealed class GuidedShopTask : AbstractTask
{
    /// <summary>Real seconds that may pass between two pages, without those for which the player is in another window.</summary>
    private const float Patience = 0.5f;

    [SelectiveString("AbilityName", "Weapon", "Clothes", "Vehicle")] internal string itemName = "";
    [SelectiveString("CustomTutorialScenario")] internal string buyCustomScenarioType = "", equipCustomScenarioType = "";

    private float lastSeen;

    public override void UpdateProcess()
    {
        var tutorial = QuestReferences.TutorialManagerInstance;
        if (tutorial.IsFinalScenarioElement()) FinishTask();
        // While the player looks at the map or for the way to the shop, he has not given up.
        else if (tutorial.IsTutorialShowing() || Time.Scale == 0) lastSeen = Time.WatchedNow;
        else if (Time.WatchedNow - lastSeen > Patience) QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    public override void QuestFail()
    {
        QuestReferences.ShopUiController.SetFreePrice("");
        if (QuestReferences.TutorialManagerInstance.IsTutorialActive()) QuestReferences.TutorialManagerInstance.SkipTutorial();
    }

    protected override void SetUpTask()
    {
        lastSeen = Time.WatchedNow;
        if (QuestReferences.SlotsManagerInstance.IsItemEquipped(itemName))
        {
            FinishTask();
            return;
        }
        if (QuestReferences.StorageManagerInstance.IsItemBought(itemName))
        {
            QuestReferences.TutorialManagerInstance.RunCustomScenario(equipCustomScenarioType);
            return;
        }
        if (itemName == "")
        {
            FailTask();
            throw new ArgumentException("item name is not set");
        }
        QuestReferences.ShopUiController.SetFreePrice(itemName);
        QuestReferences.TutorialManagerInstance.RunCustomScenario(buyCustomScenarioType);
    }

    protected override void FailTask()
    {
        QuestReferences.ShopUiController.SetFreePrice("");
        base.FailTask();
    }
}
