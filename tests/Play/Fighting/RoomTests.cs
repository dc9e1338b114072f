namespace Ostrel.Zelkor.Play;

/// <summary>How much room a fight has.</summary>
public sealed class RoomTests(Xunit.Abstractions.ITestOutputHelper output) : StickPlay
{
    private readonly List<int> foes = [];
    private INPCManager people = null!;

    [Theory]
    [InlineData("field", "NPC/DefaultNPC", false)]
    [InlineData("field", "NPC/DefaultNPC", true)]
    [InlineData("field", "NPC/Mafia1,NPC/Mafia2", false)]
    [InlineData("field", "NPC/Mafia1,NPC/Mafia2", true)]
    [InlineData("police", "NPC/Mafia1,NPC/Mafia2", false)]
    [InlineData("police", "NPC/DefaultNPC", true)]
    [InlineData("alley", "NPC/DefaultNPC", true)]
    [InlineData("alley", "NPC/Mafia1,NPC/Mafia2", false)]
    public void Has_room(string place, string types, bool fights)
    {
        if (!place.EndsWith("crowd")) game.SendEverybodyHome();
        people = game.Ask<INPCManager>();
        var (at, ahead) = Find(place);
        if (place == "lane")
            foreach (var x in (float[])[-4.1f, 4.1f])
                game.World.Scenes.Find(SceneNames.Mission)!.Add("House", o =>
                {
                    o.At(at.X + x, 3, at.Z).Layer = GameLayers.City;
                    o.Add(new BoxCollider { Size = new(6, 6, 40) });
                    var mesh = new Mesh();
                    mesh.Box(new(-3, -3, -20), new(3, 3, 20), Mesh.Rgb(0xC9A88C, 255));
                    o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
                });
        player.TeleportPlayer(at, Maths.LookRotation(ahead), true);
        game.Run(place.EndsWith("crowd") ? 14 : 2);
        player.FreezeHp(true);
        game.ClearGround(At, 14);
        var keeper = game.World.Scenes.Find(SceneNames.Mission)!.Find<NpcMaintainer>()!;
        var cap = keeper.MaxActiveNpc;
        (keeper.MaxActiveNpc, keeper.ExcessPercent) = (12, 0);
        var kinds = types.Split(',');
        for (var i = 0; i < (place.EndsWith("crowd") ? 3 : 8); i++)
        {
            var way = Vector3.Transform(ahead, Maths.Euler(0, (i - 3.5f) * 18, 0));
            if (!Navigation.Nearest(CityScene.Walker, At + way * (10 + i % 3 * 2), 8, out var spot)) continue;
            if (place == "lane") spot = at + ahead * (i < 5 ? 5 + i * 1.2f : -5 - (i - 5) * 1.2f);
            var id = people.SpawnSmartNPC(kinds[i % kinds.Length], spot + Vector3.UnitY * 0.1f, Maths.LookRotation((At - spot) with { Y = 0 }));
            foes.Add(id);
            people.SetNPCCurrentHP(id, 1000000);
            game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 1, DamageType = DamageType.Bullet, HitPos = spot + Vector3.UnitY, HitDir = way });
        }
        game.Run(6);
        game.Film($"{place}-{kinds[0][4..]}-{(fights ? "fights" : "idle")}", 3);
        var sums = new Dictionary<string, float>();
        var states = new Dictionary<string, int>();
        var all = new List<float>();
        var moments = 0;
        for (var i = 0; i < 240; i++)
        {
            if (fights) Steer();
            game.Run(0.1f);
            moments++;
            Measure();
        }
        all.Sort();
        output.WriteLine($"ROOM {place} {kinds[0][4..]} {(fights ? "fights" : "idle")} (cap {cap}, {foes.Count} foes) quartiles {all[all.Count / 4]:0.0} {all[all.Count / 2]:0.0} {all[all.Count * 3 / 4]:0.0} m; "
            + string.Join(", ", sums.Select(one => $"{one.Key} {one.Value / moments:0.00}")));
        output.WriteLine("   states " + string.Join(", ", states.OrderByDescending(one => one.Value).Take(12).Select(one => $"{one.Key} {(float)one.Value / moments:0.0}")));

        // Two may be upon him, nobody stands in anybody, and he is seen. Where two can just pass it is tighter.
        Assert.InRange(sums["within 1.6 m"] / moments, 0, 2.3f);
        Assert.InRange(sums["more than 2 act"] / moments, 0, 0.15f);
        Assert.InRange(sums["pairs under 0.8 m"] / moments, 0, place == "lane" ? 2.5f : 1);
        Assert.InRange(sums["hero hidden"] / moments, 0, place == "lane" ? 0.25f : 0.12f);

        void Add(string what, float value) => sums[what] = sums.GetValueOrDefault(what) + value;

        void Measure()
        {
            var spots = new List<Vector3>();
            var (near, mid, acts) = (0, 0, 0);
            foreach (var id in foes)
            {
                if (!people.IsNPCAllRight(id) || people.GetTargetTransform(id) is not { } body) continue;
                spots.Add(body.Position);
                var away = ((body.Position - At) with { Y = 0 }).Length();
                all.Add(away);
                if (away < 1.6f) near++;
                if (away < 2.5f) mid++;
                var state = ((NPCManager)people).Find(id)?.BehaviourController.CurrentState?.Name ?? "?";
                states[state] = states.GetValueOrDefault(state) + 1;
                if (state is "Strike" or "Fire")
                {
                    if (people.GetBestTargetForNPC(id).ID == player.GetPlayerID()) acts++;
                    else Add("acts on others", 1);
                }
            }
            if (place.EndsWith("crowd"))
            {
                Dictionary<int, IBaseNPCPresenter> others = [], walkers = [];
                people.GetPresenters(others);
                ((PedestrianManager)game.Ask<IPedestrianManager>()).GetPresenters(walkers);
                float Near(IBaseNPCPresenter one) => Vector3.Distance(one.GetTransform().Position, At);
                var strangers = others.Where(one => !foes.Contains(one.Key)).Select(one => Near(one.Value)).Concat(walkers.Select(one => Near(one.Value))).ToList();
                Add("strangers within 3 m", strangers.Count(away => away < 3));
                foreach (var one in others.Where(one => !foes.Contains(one.Key) && Near(one.Value) < 3))
                {
                    var it = ((NPCManager)people).Find(one.Key);
                    Add($"[{it?.BehaviourController.CurrentBehaviourType}/{it?.BehaviourController.CurrentState?.Name}/{it?.CurrentState} hit {it?.Status.IsWasAttackedByID(player.GetPlayerID())}]", 1);
                }
                Add("walkers within 3 m", walkers.Count(one => Near(one.Value) < 3));
                Add("within 6 m", strangers.Count(away => away < 6));
                Add("within 12 m", strangers.Count(away => away < 12));
                Add("strangers striking", others.Count(one => !foes.Contains(one.Key) && ((NPCManager)people).Find(one.Key)?.BehaviourController.CurrentState?.Name == "Strike"));
            }
            Add("within 1.6 m", near);
            Add("within 2.5 m", mid);
            Add("act at once", acts);
            Add("more than 2 act", acts > 2 ? 1 : 0);
            var close = 0;
            for (var a = 0; a < spots.Count; a++)
                for (var b = 0; b < a; b++)
                    if (Vector3.Distance(spots[a], spots[b]) < 0.8f) close++;
            Add("pairs under 0.8 m", close);
            var eye = camera.GetGameCameraPosition();
            Add("hero hidden", Hidden(eye, At + new Vector3(0, 1.2f, 0), spots) ? 1 : 0);
            if (spots.Count > 0)
            {
                var nearest = spots.MinBy(spot => Vector3.DistanceSquared(spot, At));
                var aside = camera.GetGameCameraTransform().Right * 0.22f;
                List<Vector3> others = [.. spots.Where(spot => spot != nearest), At];
                Vector3[] parts = [nearest + new Vector3(0, 1.65f, 0), nearest + new Vector3(0, 1.3f, 0), nearest + new Vector3(0, 1.35f, 0) + aside, nearest + new Vector3(0, 1.35f, 0) - aside, nearest + new Vector3(0, 0.9f, 0)];
                Add("opponent seen", parts.Count(part => camera.IsInCameraFrustrum(part) && !Hidden(eye, part, others)) >= 2 ? 1 : 0);
            }
            Add("lens to head", Vector3.Distance(eye, At + new Vector3(0, 1.6f, 0)));
            Add("lens height", eye.Y - At.Y);
            Add("lens under 2 m", Vector3.Distance(eye, At + new Vector3(0, 1.6f, 0)) < 2 ? 1 : 0);
        }
    }

    [Theory]
    [InlineData("sunset crowd")]
    [InlineData("centre crowd")]
    [InlineData("old-town crowd")]
    public void Crowded(string place) => Has_room(place, "NPC/DefaultNPC", true);

    [Fact]
    public void Lane_fists() => Has_room("lane", "NPC/DefaultNPC", true);

    [Fact]
    public void Lane_guns() => Has_room("lane", "NPC/Mafia2", false);

    [Fact]
    public void Picture_1() => Has_room("field", "NPC/DefaultNPC", true);

    [Fact]
    public void Picture_2() => Has_room("police", "NPC/Mafia1,NPC/Mafia2", false);

    [Fact]
    public void Picture_3() => Has_room("alley", "NPC/DefaultNPC", true);

    private static bool Hidden(Vector3 eye, Vector3 what, List<Vector3> bodies)
    {
        for (var i = 0; i < 40; i++)
        {
            var point = Maths.Lerp(eye, what, i / 40f);
            if (Vector3.Distance(point, what) < 0.35f) break;
            foreach (var body in bodies)
                if (((body - point) with { Y = 0 }).Length() < 0.3f && point.Y > body.Y && point.Y < body.Y + 1.8f) return true;
        }
        return false;
    }

    private (Vector3 At, Vector3 Ahead) Find(string place)
    {
        if (place is "field" or "lane") return (new(-525, 0.2f, -1222), Vector3.UnitZ);
        if (place == "police")
        {
            var spot = Spot.Before("City Police", 3);
            var out2 = Spot.Before("City Police", 12);
            return (spot.Place + Vector3.UnitY * 0.3f, Maths.Normalise((out2.Place - spot.Place) with { Y = 0 }));
        }
        var ways = TownGrowth.Town.Networks;
        var view = CityView.All.First(one => one.Name.StartsWith(place == "centre crowd" ? "centre" : place == "sunset crowd" ? "sunset" : "old-town")).InStreet(ways);
        return (ways.Foot[ways.NearestFoot(view.Eye)].Place + Vector3.UnitY * 0.3f, Maths.Normalise((view.Target - view.Eye) with { Y = 0 }));
    }

    private void Steer()
    {
        var target = foes.Where(id => people.GetTargetTransform(id) is not null).MinBy(id => Vector3.DistanceSquared(people.GetTargetTransform(id)!.Position, At));
        if (target == 0) return;
        var place = people.GetTargetTransform(target)!.Position;
        var way = WayTo(place);
        Press(InputType.Horizontal, -MathF.Atan2(way.X, way.Y) * Maths.ToDegrees * 5 / Controls.FastestTurn);
        Press(InputType.Shoot, Vector3.Distance(place, At) < 3f ? 1 : 0);
    }
}
