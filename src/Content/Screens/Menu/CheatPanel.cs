/*
 * Builds a panel of shortcuts for testing: switches on the left, gifts and police stars in the
 * middle, quests and daily tasks on the right. Each entry calls a method of CheatView, which also
 * gets the entries it has to change through its fields. Above the page lies a second layer, hidden
 * at first, in which Destination offers a map for choosing where to go.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Shortcuts for people who build the game. Players cannot open this panel.</summary>
[Screen(SceneNames.Global, Order = 70)]
internal static class CheatPanel
{
    public static Element Make()
    {
        var view = new CheatView();
        // Later layers lie above earlier ones, so the map panel must stay last to cover the page.
        return Layers(
            Element.New("Ground").Block().On(static (pen, place) => pen.Gradient(place, Colours.Ink.Share(0.86f), Colours.Ink.Share(0.95f))),
            Page("Cheats", Room(),
                Row(48, Fit.Start,
                    Choices(4,
                        Check("Endless health", false, view.FreezeHPValueChanged).Out(out view.hpToggle),
                        Check("Endless stamina", false, view.FreezeStaminaValueChanged).Out(out view.staminaToggle),
                        Check("Endless ammunition", false, view.InfinityAmmoValueChanged).Out(out view.infinityAmmoToggle),
                        Check("Keep the stars", false, view.FreezeCopStars).Out(out view.freezeCopStarsToggle)).Grow(),
                    Choices(4,
                        First(Choice("cash", "Money", view.GiveMoneyClicked)),
                        Choice("pearl", "Gems", view.GiveGemsClicked),
                        Choice("rank", "Skill points", view.GiveSPClicked),
                        Choice("star", "One more star", view.AddCopStarClicked).Out(out view.addCopStarButton),
                        Choice("police", "No stars", view.ResetCopsClicked).Out(out view.resetCopsButton),
                        Choice("warning", "Die", view.KillPlayer)).Grow(),
                    Choices(4,
                        Choice("check", "Complete the quest", view.QuestCompleteClicked).Out(out view.questCompleteButton),
                        Choice("close", "Fail the quest", view.QuestFailClicked).Out(out view.questFailButton),
                        Choice("map", "Go somewhere else", view.OpenTeleportPanelClicked).Out(out view.teleportButton),
                        Task(0), Task(1), Task(2), Task(3), Task(4)).Grow()),
                Hint("Up+Down", "Choose"), Hint("Enter", "Do it"), Hint("Esc", "Back")),
            Destination(view)).Named("Cheats").With(view);

        // The view counts tasks from 0 and the label from 1: Task(0) reads "Complete task 1 of the
        // day".
        Element Task(int task) => Choice("list", $"Complete task {task + 1} of the day", () => view.CompleteDailyTask(task));
    }

    /// <summary>Lets the user choose a destination: the place in the middle of the map.</summary>
    private static Element Destination(CheatView view)
    {
        // A range of 450 shows 900 units of the world from top to bottom at the start, on a pad
        // that is 560 high.
        var map = new MapCanvas { mapRange = 450, canScroll = true, canZoom = true };
        view.mapCanvas = map;
        // MapSheet looks for its MapCanvas on its own element, so both are attached to the same
        // pad. The icon at (0.5, 0.5) marks the middle, which is the place that is chosen. The
        // layer starts hidden and is handed to the view as mapPanel.
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(24,
                Layers(MapPad().With(new MapSheet { Corner = Space.SmallCorner }).With(map).Height(560), Icon("aim", 64, Colours.Sun).At(0.5f, 0.5f)),
                Row(16, Button("Go there", "Enter", view.DoTeleportClicked).Grow(), Button("Stay", "Esc", view.CacnelTeleportClicked).Grow())))
                    .Width(900).At(0.5f, 0.5f)).Out(out view.mapPanel).Show(false);
    }

    /// <summary>
    /// Marks the line whose button is to have the focus first, and hands the line back so that the
    /// call fits into the list. The line must carry a Button.
    /// </summary>
    private static Element First(Element line)
    {
        line.Object.Need<Button>().IsFirst = true;
        return line;
    }
}
