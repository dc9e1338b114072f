/*
 * Gives the mission a boss manager and the template from which a boss's carrier object is built.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Bosses : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Bosses", BossRig.Manager);
}

/// <summary>The manager of bosses, and the object that controls a boss's body.</summary>
internal static class BossRig
{
    /// <summary>
    /// Every read makes a new manager, but they share one Carrier template.
    /// </summary>
    public static BossManager Manager => new() { bossPresenterPrefab = Carrier };

    private static readonly Template Carrier = new("Boss", o =>
    {
        o.Layer = GameLayers.People;
        // Kinematic, so that the NavAgent moves the boss and physics does not.
        o.Add(new Body { IsKinematic = true });
        o.Add(new BossPresenter
        {
            animator = o.Add(new Animator()),
            navMeshAgent = o.Add(new NavAgent { Kind = CityScene.Walker, Speed = 3.2f, StopDistance = 3, TurnSpeed = 150 }),
            Source = o.Add("Source").Add(new BossSource()),
        });
    });
}
