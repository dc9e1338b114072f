namespace Ostrel.Zelkor.Content;

/// <summary>Games that are played at one place of the city.</summary>
[Share(SceneNames.Mission)]
file sealed class Activities : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Activities", new PlayerInAreaTracker(), new PlayerActivityManager(), new ActivityContainerController(), new AdditionalActivityActorManager());
        scene.AddBeans("Cash machines", new AtmProcessor(), new ATMHackingUIController(), new AtmHackingActor { animatorController = OnFoot.Controller });
        scene.AddBeans("Treadmills", new TreadmillProcessor(), new TreadmillUIController(),
            new TreadmillActor { animatorController = OnFoot.Controller, runValueCurve = Treadmills.Legs });
    }
}
