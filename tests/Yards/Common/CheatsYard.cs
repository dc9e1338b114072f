/*
 * Sets up the cheat panel with an empty scene around it and checks what one key press does to the
 * purse. Build makes the beans and leaves the panel inactive; the constructor's body then installs
 * the cheats, opens the panel and runs a frame. That body reads the panel and the purse, so Build
 * must have run before it.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The developers' panel, with the shortcuts at work.</summary>
[Yard("Cheats")]
public sealed class CheatsYard : Yard
{
    private CheatView panel = null!;
    private StorageManager purse = null!;

    protected override void Build(Scene scene)
    {
        purse = new StorageManager();
        scene.AddBeans("Screen", o =>
        {
            o.Add(new PanelManager());
            o.Add(new Canvas()).Add(CheatPanel.Make());
            panel = o.Find<CheatView>(inactive: true)!;
            panel.Object.IsActive = false;
        });
        scene.AddBeans("Managers", new CheatManager(), new BackButtonManager(), new ShortMemory(), purse);
    }

    public CheatsYard()
    {
        var context = SceneContext.Instance;
        context.GetBean<CheatManager>().Install(new DefaultCheatImplementation(
            context.GetBean<IPlayerManager>(), purse, context.GetBean<IQuestManager>(), context.GetBean<ILoadSceneManager>(),
            context.GetBean<IPoliceManager>(), context.GetBean<IInventoryManager>(), context.GetBean<IDailyTaskManager>()));
        panel.Open();
        World.Frame();
    }

    [Fact]
    public void Money_comes_by_a_press_and_what_needs_a_mission_waits_for_one()
    {
        var devices = World.Part<Input>();
        // Even passes press Enter and odd ones release it, with a frame after each, so four passes
        // make two whole presses, and these leave 200,000 in the purse.
        for (var i = 0; i < 4; i++)
        {
            if (i % 2 == 0) devices.Press(Keys.Enter);
            else devices.Release(Keys.Enter);
            World.Frame();
        }
        Assert.Equal(200_000, purse.Money);
        Assert.False(panel.resetCopsButton.IsInteractable);
    }
}
