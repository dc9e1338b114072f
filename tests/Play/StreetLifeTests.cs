using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Ten minutes in ten districts, looking at everybody: who appears or vanishes before one's eyes, stands in a wall or gets stuck?</summary>
public sealed class StreetLifeTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>People are no more than dots farther away.</summary>
    private const float Near = 62;

    /// <summary>Seconds that somebody may wait for a light and for the cars after it.</summary>
    private const float Patience = 40;

    private static readonly (string District, float X, float Z)[] stops =
    [
        ("Home", -840, 330), ("Old Town", -655, 405), ("Centre", -230, -175), ("Sunset", -740, -130), ("Mill Side", 520, -130),
        ("Linden", 870, -150), ("Tanner Row", 380, 430), ("Harbour", -545, 760), ("Park", -250, 400), ("Beach", -985, 60),
    ];

    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    private readonly Dictionary<int, (Vector3 At, float Since)> known = [];

    /// <summary>Whoever acts on his own for a while comes back as the same.</summary>
    private readonly HashSet<int> met = [];

    [Fact, Trait("Length", "Long")]
    public void People_go_about_their_business_all_over_the_city()
    {
        var (streets, characters) = ((PedestrianManager)game.Ask<IPedestrianManager>(), game.Ask<INPCManager>());
        var ways = TownGrowth.Town.Networks;
        List<string> sudden = [], stuck = [], walled = [];
        foreach (var (district, x, z) in stops)
        {
            player.TeleportPlayer(ways.Foot[ways.NearestFoot(new(x, 0, -z))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, true);
            game.Run(5); // The streets of a new place fill at once.
            known.Clear();
            for (var time = 0f; time < 60; time += 0.2f)
            {
                game.Run(0.2f);
                streets.GetPresenters(people);
                foreach (var (id, one) in people)
                {
                    var place = one.GetTransform().Position;
                    if (!known.TryGetValue(id, out var before))
                    {
                        if (met.Add(id) && time > 0 && IsSeen(place)) sudden.Add($"{district}: somebody appeared at {place:F0}");
                        if (!Physics.IsFree(Form.Sphere(place + Vector3.UnitY * 1.1f, 0.15f), GameLayers.City)) walled.Add($"{district}: in a wall at {place:F1}");
                        known[id] = (place, time);
                    }
                    else if (Vector3.Distance(before.At, place) > 0.4f || streets.IsGuard(id)) known[id] = (place, time);
                    else if (time - before.Since > Patience) stuck.Add($"{district}: stuck at {place:F1}");
                }
                foreach (var (id, before) in known)
                    if (!people.ContainsKey(id))
                    {
                        if (IsSeen(before.At) && !characters.IsContainsParentId(id)) sudden.Add($"{district}: somebody vanished at {before.At:F0}");
                        known.Remove(id);
                    }
            }
            streets.GetNpcCount(out var walking, out var standing);
            output.WriteLine($"{district}: {walking} walk, {standing} stand or sit, {people.Values.Count(one => Vector3.Distance(one.GetTransform().Position, player.GetPlayerPosition()) < 40)} within 40 m");
            Assert.True(walking + standing > 40, $"{district} is deserted.");
        }
        foreach (var one in sudden.Concat(stuck).Concat(walled)) output.WriteLine(one);
        // Somebody may get into his car before one's eyes.
        Assert.True(sudden.Count < 3 && stuck.Count == 0 && walled.Count == 0, $"{sudden.Count} appeared or vanished, {stuck.Count} are stuck, {walled.Count} stand in walls.");
        Assert.Empty(game.Problems);
    }

    private bool IsSeen(Vector3 place)
    {
        var (camera, head) = (game.Ask<ICameraManager>(), place + Vector3.UnitY * 1.7f);
        return Vector3.Distance(place, player.GetPlayerPosition()) < Near && camera.IsInCameraFrustrum(head) && !Physics.Line(camera.GetGameCameraPosition(), head, out _, GameLayers.City);
    }
}
