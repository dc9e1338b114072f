/*
 * Registers the managers, processors, screen controllers and actors of cash machines, treadmills
 * and other small activities on one object of the mission scene.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Activities : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Activities", ActivityRig.Add);
}

/// <summary>The managers of small games, such as running on a treadmill.</summary>
public static class ActivityRig
{
    public static void Add(SceneObject o)
    {
        o.Add(new PlayerInAreaTracker());
        o.Add(new PlayerActivityManager());
        o.Add(new ActivityContainerController());
        o.Add(new AdditionalActivityActorManager());
        o.Add(new GateProcessor());
        o.Add(new AtmProcessor());
        o.Add(new ATMHackingUIController());
        // This actor and the treadmill's take OnFoot.Controller, as DefaultPlayerActor does in
        // ActorRig, so a change to that controller reaches them too.
        o.Add(new AtmHackingActor { animatorController = OnFoot.Controller });
        o.Add(new TreadmillProcessor());
        o.Add(new TreadmillUIController());
        o.Add(new TreadmillActor { animatorController = OnFoot.Controller, runValueCurve = Treadmills.Legs });
    }
}
