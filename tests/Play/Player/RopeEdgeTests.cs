/*
 * Measures how often a rope aimed at or below a roof's edge brings the player onto that roof. Both
 * tests call Climb, which draws random spots in the town, lets FindEdge look for a usable edge
 * from there, aims with LookTo, shoots, and waits until he stands somewhere. Spots where the aim
 * or the shot does not suit are skipped, so the final share covers real attempts. The constructor
 * equips the rope and calls Desert before either test runs.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A player who aims his rope at the edge of a roof, or at the front below it, gets onto that roof.</summary>
public sealed class RopeEdgeTests : StickPlay
{
    private const int Edges = 60;

    private readonly ITestOutputHelper output;
    private readonly RandomSource random = new(7);

    public RopeEdgeTests(ITestOutputHelper output)
    {
        this.output = output;
        Equip("Rope", 0);
        game.Desert();
    }

    /// <summary>
    /// The number is the height in metres above the path at which he shoots: from the ground, or in
    /// mid-fall from 7 m.
    /// </summary>
    [Theory, Trait("Length", "Long"), InlineData(0), InlineData(7)]
    public void He_gets_over_the_edge(float falling) => Climb(falling, 0.2f, 4.2f, Edges);

    /// <summary>Players do not know that a rope needs an edge. A sign shows beforehand where it takes them up.</summary>
    [Fact]
    public void He_gets_up_a_front() => Climb(falling: 0, 5, 10, 16);

    /// <summary>
    /// The rope is aimed between least and most metres below the edge. With 0.2 and 4.2 that is the
    /// edge and just under it, with 5 and 10 the front of the house.
    /// </summary>
    private void Climb(float falling, float least, float most, int edges)
    {
        var (feet, missed, tried) = (TownGrowth.Town.Networks.Foot, new List<string>(), 0);
        // The limit of 4000 turns ends the search even where few spots suit. The check at the end
        // then tells whether enough were found.
        for (var turn = 0; tried < edges && turn < 4000; turn++)
        {
            var place = feet[random.Range(0, feet.Count)].Place + Vector3.UnitY * (0.1f + falling);
            if (FindEdge(place + Vector3.UnitY * 2) is not { } edge) continue;
            var hold = edge - Vector3.UnitY * random.Range(least, most);
            // Stamina is filled up so that what earlier climbs cost does not decide this one.
            player.AddStamina(500);
            // He turns to the hold while standing on the ground, even when he is to shoot while
            // falling.
            player.TeleportPlayer(place with { Y = 0.2f }, Maths.LookRotation((hold - place) with { Y = 0 }), isForceTeleport: true);
            game.Run(1);
            LookTo(hold);
            if (falling > 0)
            {
                // Lifted only now, with 12 frames to correct his aim, because he falls while he
                // looks.
                player.TeleportPlayer(place, Maths.LookRotation((hold - place) with { Y = 0 }), isForceTeleport: true);
                LookTo(hold, 12);
            }
            var shot = game.Ask<IRopeFlyActor>().GetCurrentShootInfo();
            // Drops shots that would take a thing with an ID, miss the hold by more than 1.5 m or
            // pass over the edge. None of these say anything about climbing.
            if (!shot.GotObject || shot.TargetID >= 0 || Vector3.Distance(shot.RopeRayHitPosition, hold) > 1.5f || shot.RopeRayHitPosition.Y > edge.Y + 0.3f) continue;
            // Behind balconies the rope only holds, and another sign is shown.
            if (least > 1 && !game.Ask<IRopeFlyActor>().LeadsUp()) continue;
            tried++;
            Press(InputType.Ability1);
            game.Run(0.3f);
            Press(InputType.Ability1, 0);
            var (stands, end) = (0f, default(Vector3));
            // Ends after 8 s, or sooner once he has stood for 0.3 s without a break, so that a
            // brief touch of the ground is not taken for arrival.
            for (var time = 0f; time < 8 && stands < 0.3f; time += Clock.Step)
            {
                game.Frame();
                // Keeps his last position on the rope, which is where it let go of him; it is used
                // only in the report.
                if (actors.GetCurrentActor() is IRopeFlyActor) end = At;
                stands = actors.GetCurrentActor() is IDefaultPlayerActor one && one.IsOnGround() ? stands + Clock.Step : 0;
            }
            // Standing up to 1 m below the edge still counts as having got there.
            if (At.Y < edge.Y - 1) missed.Add($"from {place} to {shot.RopeRayHitPosition}, {edge.Y - shot.RopeRayHitPosition.Y:0.0} m under the edge at {edge}: lets go at {end}, ends at {At}");
        }
        foreach (var one in missed) output.WriteLine(one);
        output.WriteLine($"{tried - missed.Count} of {tried}");
        // For 60 edges at least 30 must have been tried, or a few lucky climbs would pass. The
        // allowance is rounded down: 6 misses of 60, but 5 of 59.
        Assert.True(tried >= edges / 2 && missed.Count <= tried / 10, "Too many walls keep him.");
    }

    private void LookTo(Vector3 hold, int frames = 60)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            LeadTo(hold, 10);
            game.Frame();
        }
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
        game.Frame();
    }

    /// <summary>Where a wall in sight ends, with a roof behind it on which one can stand.</summary>
    private Vector3? FindEdge(Vector3 eyes)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, random.Range(0f, 360f), 0));
        // The wall must be between 6 and 40 m away, nearly upright, and face him: a dot product of
        // -0.5 is a hit 60 degrees off head-on.
        if (!Physics.Ray(eyes, ahead, 40, out var wall, GameLayers.City) || wall.Distance < 6 || MathF.Abs(wall.Normal.Y) > 0.2f || Vector3.Dot(wall.Normal, ahead) > -0.5f) return null;
        // Half a metre behind the face, so that the ray from above lands on the roof and not
        // beside the wall.
        var inside = wall.Point - wall.Normal * 0.5f;
        if (!Physics.Ray(inside with { Y = 60 }, -Vector3.UnitY, 60, out var roof, GameLayers.City) || roof.Normal.Y < 0.75f || roof.Point.Y < eyes.Y + 3 || roof.Point.Y > 30) return null;
        // The wall's own point, raised to the height of the roof. It counts only if a look at 1 m
        // below it strikes within 2.5 m of it, so nothing may stand in between.
        var edge = wall.Point with { Y = roof.Point.Y };
        // The wall below it is seen.
        return Physics.Ray(eyes, Maths.Normalise(edge - Vector3.UnitY - eyes), 60, out var seen, GameLayers.City) && Vector3.Distance(seen.Point, edge) < 2.5f ? edge : null;
    }
}
