using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// Walks through ten districts and looks at everybody: who appears or vanishes before one's eyes, stands in a wall or on the
/// road, or stands about without a reason that one sees?
/// </summary>
public sealed class StreetLifeTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>People are no more than dots farther away.</summary>
    private const float Near = 62;

    /// <summary>Seconds that somebody may stand about, or be on a road.</summary>
    private const float Patience = 10;

    private static readonly (string District, float X, float Z)[] stops =
    [
        ("Old Town", -655, 405), ("Home", -840, 330), ("Centre", -230, -175), ("Sunset", -740, -130), ("Mill Side", 520, -130),
        ("Linden", 870, -150), ("Tanner Row", 380, 430), ("Harbour", -545, 760), ("Park", -250, 400), ("Beach", -985, 60),
    ];

    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    private readonly Dictionary<int, Known> known = [];

    /// <summary>People who were seen already. Those who act on their own for a while come back as the same.</summary>
    private readonly HashSet<int> met = [];
    private readonly List<string> faults = [];
    private readonly Dictionary<string, int> reasons = [];

    [Fact]
    public void People_go_about_their_business() => Walk(stops[..1], seconds: 15);

    [Fact, Trait("Length", "Long")]
    public void People_go_about_their_business_all_over_the_city() => Walk(stops, seconds: 60);

    private void Walk((string District, float X, float Z)[] through, float seconds)
    {
        var (streets, characters, ground, stroller) = ((PedestrianManager)game.Ask<IPedestrianManager>(), game.Ask<INPCManager>(), TownGrowth.Ground, new Stroller(game));
        player.FreezeHp(true);
        foreach (var (district, x, z) in through)
        {
            stroller.Begin(new(x, 0, -z));
            game.Run(3); // The streets of a new place fill at once.
            known.Clear();
            var (looks, near, inSight) = (0, 0, 0);
            for (var (time, frame) = (0f, 0); time < seconds; time += Clock.Step, frame++)
            {
                stroller.Go();
                game.Frame();
                characters.GetPresenters(people);
                met.UnionWith(people.Keys);
                streets.GetPresenters(people);
                foreach (var (id, one) in people)
                {
                    var place = one.GetTransform().Position;
                    if (!known.TryGetValue(id, out var before))
                    {
                        // People who get out of a car may appear in sight.
                        var hasLeftCar = !Physics.IsFree(Form.Sphere(place + Vector3.UnitY, 1.5f), GameLayers.Vehicles);
                        if (met.Add(id) && frame > 0 && IsSeen(place) && !hasLeftCar) faults.Add($"{district}: somebody appeared at {place:F0}, {Vector3.Distance(place, player.GetPlayerPosition()):F0} m away");
                        // Whoever walks round the corner of a house may brush it with his shoulder.
                        if (!Physics.IsFree(Form.Sphere(place + Vector3.UnitY * 1.1f, streets.IsGuard(id) ? 0.15f : 0.05f), GameLayers.City)) faults.Add($"{district}: in a wall at {place:F1}");
                        known[id] = new(place, time, hasLeftCar ? time + Patience : time);
                        continue;
                    }
                    before.Last = place;
                    if (frame % 10 > 0) continue;
                    if (Vector3.Distance(before.At, place) > 0.4f) (before.At, before.StoodSince, before.Reason) = (place, time, null);
                    else
                    {
                        // The light may turn green just now.
                        before.Reason = ReasonToStand(streets.IsGuard(id), one.GetTransform()) ?? before.Reason;
                        if (time - before.StoodSince > Patience) Excuse(before.Reason, $"{district}: stands about at {place:F1}", before);
                    }
                    // The cobbled lanes of the old town belong to those on foot.
                    if (streets.IsGuard(id) || ground.MaterialAt(place) is var under && (!Ground.IsRoad(under) || under == Ground.CobbledRoad) || IsAtCrossing(place)) before.OnRoadSince = MathF.Max(before.OnRoadSince, time);
                    else if (time - before.OnRoadSince > Patience) Excuse(null, $"{district}: on the road at {place:F1}", before);
                }
                foreach (var (id, before) in known)
                    if (!people.ContainsKey(id))
                    {
                        if (IsSeen(before.Last) && !characters.IsContainsParentId(id)) faults.Add($"{district}: somebody vanished at {before.Last:F0}");
                        known.Remove(id);
                    }
                if (frame % 50 > 0) continue;
                looks++;
                foreach (var one in people.Values)
                    if (one.GetTransform().Position is var place && IsSeen(place)) (inSight, near) = (inSight + 1, near + (Vector3.Distance(place, player.GetPlayerPosition()) < 25 ? 1 : 0));
            }
            stroller.Stop();
            output.WriteLine($"{district}: in sight {(float)inSight / looks:F1}, {(float)near / looks:F1} of them within 25 m");
            Assert.True(inSight > looks * 4, $"{district} is deserted.");
        }
        output.WriteLine($"Stood: {string.Join(", ", reasons.Select(static one => $"{one.Value} {one.Key}"))}");
        foreach (var fault in faults) output.WriteLine(fault);
        Assert.True(faults.Count == 0, string.Join("\n", faults.Take(5)));
        Assert.Empty(game.Problems);
    }

    /// <summary>A reason for standing there that a player can see.</summary>
    private static string? ReasonToStand(bool isAtPost, Transform one)
    {
        if (isAtPost) return "have time: they sit, talk, phone or sell";
        // He may have turned to look for a way round.
        var reach = Form.Sphere(one.Position + Vector3.UnitY, 1.6f);
        if (!Physics.IsFree(reach, GameLayers.PeopleBarriers)) return "wait for a green light";
        if (!Physics.IsFree(reach, GameLayers.Vehicles)) return "have a car in their way";
        return null;
    }

    private void Excuse(string? reason, string fault, Known who)
    {
        if (who.IsNoted) return;
        who.IsNoted = true;
        if (reason is null) faults.Add(fault);
        else reasons[reason] = reasons.GetValueOrDefault(reason) + 1;
    }

    private static bool IsAtCrossing(Vector3 place)
    {
        var foot = TownGrowth.Town.Networks.Foot;
        return foot.Exists(point => Vector3.DistanceSquared(point.Place, place) < 30 * 30 && point.OtherSide >= 0 && Flat.Distance(place, place, point.Place, foot[point.OtherSide].Place) < 3);
    }

    private bool IsSeen(Vector3 place)
    {
        var (camera, head) = (game.Ask<ICameraManager>(), place + Vector3.UnitY * 1.7f);
        return Vector3.Distance(place, player.GetPlayerPosition()) < Near && camera.IsInCameraFrustrum(head) && !Physics.Line(camera.GetGameCameraPosition(), head, out _, GameLayers.City);
    }

    private sealed class Known(Vector3 at, float stoodSince, float onRoadSince)
    {
        public Vector3 At = at, Last = at;
        public float StoodSince = stoodSince, OnRoadSince = onRoadSince;
        public string? Reason;
        public bool IsNoted;
    }
}
