namespace Ostrel.Zelkor.Play;

/// <summary>The people in the streets, and those of them to whom something has happened.</summary>
public sealed class PassersbyTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void The_streets_fill_and_whoever_is_touched_acts_on_his_own()
    {
        using var game = new Game(data, SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        var (streets, characters, player, camera) = (game.Ask<IPedestrianManager>(), game.Ask<INPCManager>(), game.Ask<IPlayerManager>(), game.Ask<ICameraManager>());

        // The first are there when the player comes. Later on nobody appears before his eyes.
        game.Run(1.5f);
        streets.GetPresenters(people);
        Assert.InRange(people.Count, 20, 120);
        HashSet<int> known = [.. people.Keys];
        for (var i = 0; i < 250; i++)
        {
            game.Run(0.1f);
            streets.GetPresenters(people);
            foreach (var (id, one) in people)
            {
                var place = one.GetTransform().Position;
                if (!known.Add(id) || Vector3.Distance(place, player.GetPlayerPosition()) > 62 || !camera.IsInCameraFrustrum(place + Vector3.UnitY * 1.7f)) continue;
                Assert.True(Physics.Line(camera.GetGameCameraPosition(), place + Vector3.UnitY * 1.7f, out _, GameLayers.City), $"Somebody appeared at {place}.");
            }
        }
        Assert.InRange(people.Count, 20, 120);

        // Many get about, the others have time: they sit, sell and talk.
        var before = people.ToDictionary(one => one.Key, one => one.Value.GetTransform().Position);
        game.Run(12);
        streets.GetPresenters(people);
        var still = people.Where(one => before.ContainsKey(one.Key)).ToList();
        var moved = still.Count(one => Vector3.Distance(one.Value.GetTransform().Position, before[one.Key]) > 2);
        Assert.True(moved > still.Count * 0.25f, $"{moved} of {still.Count} have moved.");

        // After a blow he acts on his own, with the same id and face and at the same place.
        var (struck, body) = people.First();
        var (model, at) = (body.GetModel(), body.GetTransform().Position);
        game.Ask<IUniversalDialer>().Dial<IMeleeHitReceiverManager>(struck).HitMelee(new() { OwnerId = struck, OtherId = player.GetPlayerID(), Damage = 5, DamageType = DamageType.Blunt, HitPos = at, HitDir = Vector3.UnitZ });
        Assert.False(streets.IsContainsParentId(struck));
        Assert.True(characters.IsNPCAlive(struck));
        characters.GetPresenters(people);
        Assert.Same(model, people[struck].GetModel());
        Assert.Equal(at, people[struck].GetTransform().Position);
        game.Run(5);
        Assert.Empty(game.Problems);
    }
}
