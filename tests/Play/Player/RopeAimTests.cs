/*
 * Compares what the rope would take with what the camera ray hits, over a hundred views from
 * random places in the town. In each view the player turns towards a nearby object or a random
 * direction, the test casts its own ray from the camera, and then it asks the rope for its current
 * shot. Agreement is counted in right, disagreements are written to the output, and a tally by
 * kind of target shows how varied the views were.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The rope goes to what one sees behind the crosshair, and to nothing else.</summary>
public sealed class RopeAimTests(ITestOutputHelper output) : StickPlay
{
    private const int Views = 100;

    private static readonly LayerMask visible = GameLayers.City | GameLayers.Props | GameLayers.People | GameLayers.Ragdolls | GameLayers.Vehicles | GameLayers.WithoutWheels;

    [Fact, Trait("Length", "Long")]
    public void Of_a_hundred_views_it_takes_what_is_meant_in_ninety()
    {
        Equip("Rope", 0);
        var (rope, random, feet) = (game.Ask<IRopeFlyActor>(), new RandomSource(5), TownGrowth.Town.Networks.Foot);
        var (right, kinds) = (0, new Dictionary<string, int>());
        for (var view = 0; view < Views; view++)
        {
            // Ten views share one place, so a hundred views cover ten places.
            if (view % 10 == 0)
            {
                player.TeleportPlayer(feet[random.Range(0, feet.Count)].Place + Vector3.UnitY * 0.1f, Maths.Euler(0, random.Range(0f, 360f), 0), isForceTeleport: true);
                game.Run(3);
            }
            // Half the time he looks at somebody or something near him, else anywhere.
            var (eyes, found) = (At + Vector3.UnitY * 1.6f, new Collider[60]);
            // The array holds 60 colliders, and near says how many of its entries are filled; the
            // pick below must stay under that number.
            var near = Physics.Overlap(Form.Sphere(eyes, 40), found, GameLayers.People | GameLayers.Vehicles | GameLayers.Props);
            if (random.Chance(0.5f) && near > 0) LookTo(found[random.Range(0, near)].Bounds.Center);
            else LookTo(eyes + Maths.Normalise(new Vector3(random.Range(-1f, 1f), random.Range(0f, 0.8f), random.Range(-1f, 1f))) * 50);
            var (from, sight) = camera.GetShootRay();
            var sees = Physics.Ray(from, sight, 110, out var hit, visible);
            // -1 stands for a hit on something without an ID, and also for no hit.
            var id = sees ? hit.Root.Get<IWithID>()?.ID ?? -1 : -1;
            var shot = rope.GetCurrentShootInfo();
            // With a hit, the rope must name the same ID and land within 1 m of the point. With
            // open sky, it must have no object at all.
            if (sees ? shot.GotObject && shot.TargetID == id && Vector3.Distance(shot.RopeRayHitPosition, hit.Point) < 1 : !shot.GotObject) right++;
            else output.WriteLine($"At {At} he means {(sees ? hit.Collider.ToString() : "the sky")}, the rope {shot}");
            // Hits without an ID are sorted by slope: a normal above 0.5 upwards, less than 60
            // degrees of tilt, is ground or roof.
            var kind = !sees ? "sky" : id == -1 ? hit.Normal.Y > 0.5f ? "ground or roof" : "wall or edge" : $"{hit.Collider.Object.Layer}";
            kinds[kind] = kinds.GetValueOrDefault(kind) + 1;
        }
        output.WriteLine($"{right} of {Views}: {string.Join(", ", kinds.Select(static kind => $"{kind.Value} {kind.Key}"))}");
        Assert.True(right >= 0.9f * Views);
    }

    /// <summary>As well as he can within a second.</summary>
    private void LookTo(Vector3 place)
    {
        // Turning is spread over 50 frames. The look axes are then set to 0 and one more frame is
        // played, so that the view has stopped turning before it is measured.
        for (var frame = 0; frame < 50; frame++)
        {
            LeadTo(place, 10);
            game.Frame();
        }
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
        game.Frame();
    }
}
