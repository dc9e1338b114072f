/*
 * Sends people through a gap from both ends and measures how long any of them is stuck. Build sets
 * up two houses twice, as colliders for the bodies and as blocks in the navigation plan, and both
 * must agree. The test gives the walkers a behaviour of its own, sets their goals each frame, and
 * keeps the longest standstill.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A gap between two houses that is just wide enough for one.</summary>
[Yard("Narrow")]
public sealed class NarrowYard : CrowdYard
{
    /// <summary>
    /// Has no settings until the test adds them to the manager's behaviours, which must happen
    /// before anybody is given it.
    /// </summary>
    private const NPCBehaviourType Obeys = (NPCBehaviourType)99;

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        var plan = new NavPlan { Surfaces = { new([new(-90, 0, -90), new(90, 0, -90), new(90, 0, 90), new(-90, 0, 90)], NavArea.Default) } };
        // Houses 6 m wide around these centres end at 19.5 and begin at 20.5, which leaves a gap
        // of 1 m.
        foreach (var x in (float[])[16.5f, 23.5f])
        {
            scene.Add("House", o =>
            {
                o.At(x, 1.5f, 20).Layer = GameLayers.City;
                o.Add(new BoxCollider { Size = new(6, 3, 5) });
            });
            plan.Blocks.Add(new([new(x - 3, 17.5f), new(x + 3, 17.5f), new(x + 3, 22.5f), new(x - 3, 22.5f)], 0, 3));
        }
        World.Part<NavigationPart>().Use(NavMesh.Build(plan, CityScene.Walker));
    }

    [Theory]
    [InlineData(2, 2), InlineData(3, 6)]
    public void Everybody_gets_through(int count, float longest)
    {
        var manager = (NPCManager)People;
        manager.behaviours = [.. manager.behaviours, new(Obeys, new("Obeys") { { "Listen", [] } })];
        var walkers = new List<INpcContainer>();
        for (var i = 0; i < count; i++)
        {
            // Two side by side, and one who comes from the other end.
            var id = i < 2 ? Place("NPC/DefaultNPC", 19.7f + 0.6f * i, 14, 0) : Place("NPC/DefaultNPC", 20, 27);
            People.SetNPCBehaviour(id, Obeys);
            walkers.Add(Ward.Of(id));
        }
        // Each goal lies beyond the far end: from z = 14 to 30, from 27 to 10.
        var goals = walkers.ConvertAll(walker => new Vector3(20, 0, walker.GetInstancePosition().Z < 20 ? 30 : 10));
        var (last, still, most) = (walkers.ConvertAll(static walker => walker.GetInstancePosition()), new float[count], 0f);
        RunUntil(() =>
        {
            var there = 0;
            for (var i = 0; i < count; i++)
            {
                walkers[i].Controller.SetMovementPoint(goals[i]);
                var here = walkers[i].GetInstancePosition();
                if (Vector3.Distance(here, goals[i]) < 3)
                {
                    there++;
                    continue;
                }
                // `last` moves on when he has got 0.35 m away from it. Slow steps add up and reset
                // the time, while trembling on the spot counts as standing still.
                still[i] = Vector3.Distance(here, last[i]) < 0.35f ? still[i] + Clock.Step : 0;
                if (still[i] == 0) last[i] = here;
                most = MathF.Max(most, still[i]);
            }
            return there == count;
        }, within: 60);
        Assert.InRange(most, 0, longest);
    }
}
