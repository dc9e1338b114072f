/*
 * Creates the gulls and fish of the mission scene. Flock builds one object with a particle view
 * and the Flock3D that controls it, and the finished array goes to a single FlockManager, which is
 * therefore added last.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Four flocks of gulls and two shoals. They are always near the player.</summary>
[Share(SceneNames.Mission)]
file sealed class Wildlife : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Wildlife", o =>
    {
        BaseFlock[] flocks =
        [
            .. Enumerable.Range(0, 4).Select(_ => Flock(o, FlockPrototype.Bird)),
            .. Enumerable.Range(0, 2).Select(_ => Flock(o, FlockPrototype.Fish)),
        ];
        o.Add(new FlockManager { flocks = flocks });
    });

    private static Flock3D Flock(SceneObject o, FlockPrototype kind)
    {
        var isBird = kind == FlockPrototype.Bird;
        var members = o.Add($"{kind}s");
        if (isBird) members.Add(new FlockVoice());
        // A resting fish uses the single entry at index 1 and a moving one the whole array, so
        // Animals.Fish needs at least two entries.
        return members.Add(new Flock3D
        {
            flockPrototype = kind, controlledParticleSystem = members.Add(new ParticleView { PlaysAtOnce = false }),
            idleMesh = isBird ? Animals.RestingGull : Animals.Fish[1], runMesh = isBird ? Animals.FlyingGull : Animals.Fish,
            startSize = isBird ? new(0.95f, 1.25f) : new(0.7f, 1.3f), minSpeed = isBird ? 7 : 2, maxSpeed = isBird ? 14 : 5, turnSpeed = isBird ? 3 : 4,
        });
    }
}
