/*
 * Tries out the things that stand about in the city: what gives way to a runner, what a chest pays
 * out, and what a quest can switch on. The tests look up pieces by object name or in the town's
 * plan, put the player on free ground near them, and let him act with his keys. What counts is the
 * state of the piece, the money or the place where he ends up.
 */
namespace Ostrel.Zelkor.Play;

public sealed class PropTests : CityPlay
{
    [Fact]
    public void Somebody_who_runs_knocks_over_what_is_light_and_nothing_else()
    {
        var statistics = GlobalContext.Instance.GetBean<IGameStatisticsManager>();
        foreach (var (piece, gives) in new[] { ("Bin", true), ("Crate", true), ("WoodFence", true), ("Parasol", true), ("MenuBoard", true), ("Hydrant", false), ("Lamp", false) })
        {
            // Takes a piece with free ground 3 m from it towards positive Z, because he starts
            // there and, turned by 180 degrees, runs towards negative Z into it.
            var prop = game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<PseudoDynamicObject>(inactive: true)
                .First(one => one.Object.Name == piece && TownGrowth.Ground.FreeNear(one.Transform.Position.X, one.Transform.Position.Z + 3, 0.3f, 0.1f) is not null);
            player.TeleportPlayer(prop.Transform.Position + new Vector3(0, 0.1f, 3), Maths.Euler(0, 180, 0), isForceTeleport: true);
            game.Run(2);
            game.Hold(Keys.W);
            game.Run(2);
            game.LetGo(Keys.W);
            Assert.True(prop.IsAlreadyDynamic == gives, $"{piece}: {(gives ? "stands" : "gave way")}.");
        }
        // A board with a menu is a sign.
        Assert.Equal(1, statistics.GetRate(GameStatisticsType.KnockDownPillars));
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void Flowers_stop_nobody_who_runs()
    {
        var planter = game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<PseudoDynamicObject>(inactive: true).First(static one => one.Object.Name == "Planter").Transform;
        // Finds the side of the planter on which the free ground lies. If that is at local Z -0.8,
        // street is -1, ahead is the planter's own forward, and he starts 1.5 m behind it and runs
        // across.
        var street = planter.DirectionToLocal(TownGrowth.Ground.FreeNear(planter.Position.X, planter.Position.Z, 0.6f)!.Value - planter.Position).Z < 0 ? -1 : 1;
        var ahead = planter.Forward * -street;
        player.TeleportPlayer(planter.Position - ahead * 1.5f + new Vector3(0, 0.1f, 0), Maths.LookRotation(ahead, Vector3.UnitY, Quaternion.Identity), isForceTeleport: true);
        game.Run(2);
        game.Hold(Keys.W);
        game.Run(1.3f);
        game.LetGo(Keys.W);
        // The distance along his way, counted from the planter's middle: negative before it, and
        // above 0.4 only when he has come through.
        Assert.True(Vector3.Dot(player.GetPlayerPosition() - planter.Position, ahead) > 0.4f, $"He stands at {player.GetPlayerPosition()}, before the planter at {planter.Position}.");
    }

    [Fact]
    public void What_a_chest_on_a_roof_holds_comes_to_whoever_breaks_it_open()
    {
        var place = TownGrowth.Ground.PlaceFor(TownGrowth.Town.Plan.All("chest").First(static one => one.Has("on")), 1)!.Value;
        player.TeleportPlayer(place + new Vector3(0, 0.2f, 1.2f), Maths.Euler(0, 180, 0), isForceTeleport: true);
        game.Run(2);
        var (storage, hands) = (game.Ask<IStorageManager>(), new Hands(game));
        var (money, here) = (storage.Money, player.GetPlayerPosition());
        game.Until(() =>
        {
            // Strikes only while the chest is within 20 of straight ahead, to either side. Turn is
            // asked again at each check, so he keeps facing it.
            hands.Press(Keys.MouseLeft, MathF.Abs(hands.Turn(place)) < 20);
            return storage.Money > money;
        }, 20, "Rich without a step");
        // He must not have walked to the money, so it has to come to him.
        Assert.True(Vector3.Distance(player.GetPlayerPosition(), here) < 2);
    }

    [Fact]
    public void Quests_put_up_things_by_the_names_in_the_plan()
    {
        var (things, works) = (game.Ask<ISpatialObjectManager>(), NamedThings.NumberOf("Harbour road works"));
        player.TeleportPlayer(new(-560, 0.2f, -650), Quaternion.Identity, isForceTeleport: true);
        game.Until(() => things.GetSpatialObject(works) is not null, 5, "Finding the road works");
        var row = things.GetSpatialObject(works)!.Object;
        // The row exists before any quest wants it, but switched off. EnableObjectById has to wake
        // this same object.
        Assert.False(row.IsActive);
        things.EnableObjectById(works, true);
        // Being active is not enough: a line through the row, half a metre up, must also hit
        // something on the props layer.
        Assert.True(row.IsActive && Physics.Line(row.Transform.Position + new Vector3(0.9f, 0.5f, -3), row.Transform.Position + new Vector3(0.9f, 0.5f, 3), out _, GameLayers.Props));
        game.Show("road works");
    }
}
