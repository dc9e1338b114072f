/*
 * Checks that target marks on the HUD keep clear of the player, of each other and of a
 * helicopter's gun keys. Build puts the HUD and an air vehicle's panel on one canvas and replaces
 * the camera's projection, so the player's place on the screen is known without a real camera.
 * Each test asks for a mark at a series of screen points, runs a short while so that the layout
 * can answer, and then compares pixel rectangles.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>Marks on the screen of somebody who stands to the left of its middle, his feet above the keys.</summary>
[Yard("Marks")]
public sealed class MarksYard : Yard
{
    private Canvas canvas = null!;
    private CommonGameView hud = null!;
    private AirView flight = null!;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        // Any world point lands at 0.4 of the screen's width, and only its height counts: 0 gives
        // 0.11 of the screen's height, 1.8 gives 0.11 + 0.414 = 0.524. The canvas is read when the
        // projection is called, so this may stand before the canvas is made.
        StandIn.Of<ICameraManager>(("WorldToScreenPoint", place => new Vector3(canvas.Screen * new Vector2(0.4f, 0.11f + 0.23f * ((Vector3)place[0]!).Y), 5)));
        scene.AddBeans("Inputs", new InputManager(), Controls.Hands, new PoolManager());
        canvas = new Canvas();
        scene.AddBeans("Screen", o =>
        {
            o.Add(canvas);
            o.Add(new PanelManager());
            canvas.Add(HudScreen.Make(static () => { }));
            hud = o.Find<CommonGameView>(inactive: true)!;
            flight = canvas.Add(VehiclePanels.All.First(static panel => panel.Object.Get<AirView>() is not null)).Object.Get<AirView>()!;
        });
        scene.AddBeans("Controllers", new CommonGameUIController { type = "Currency/Money" });
    }

    [Fact]
    public void What_is_marked_behind_the_player_lies_neither_on_him_nor_on_another_mark()
    {
        hud.SetDefaultMarkDistanceText("1240 M");
        TargetMarkObject[] others = [.. TargetMarks.All.entities.Take(3).Select(static kind => kind.TargetMarkObjectPrefab!.Create().Need<TargetMarkObject>())];
        foreach (var other in others) hud.SetTargetMark(other);
        for (var x = 0.04f; x < 1; x += 0.04f)
        {
            // All marks are sent to the same point, so they would coincide if the HUD did not move
            // them apart.
            var place = new Vector3(canvas.Screen.X * x, 45, 0);
            hud.SetDefaultMarkPosition(place);
            hud.SetDefaultMarkTurn(TurnSide.Left);
            foreach (var other in others)
            {
                other.Transform.Position = place;
                other.SetDistanceText(230, "m");
                other.PointTo(TurnSide.Left);
            }
            Run(0.05f);
            // The player's box is 0.2 of the screen's height wide and 0.4 high, from the feet
            // upwards. At 1280 x 720 that is 440 to 584 across and 79.2 to 367.2 up.
            var (feet, half) = (canvas.Screen * new Vector2(0.4f, 0.11f), canvas.Screen.Y * 0.1f);
            List<(Vector2 Min, Vector2 Max)> taken = [(feet - new Vector2(half, 0), feet + new Vector2(half, 4 * half))];
            foreach (var (min, max) in others.Select(static other => other.Object).Prepend(hud.markObject.Object).Select(static mark => mark.Children[0].Need<Element>().Pixels))
            {
                // Two rectangles are apart if one ends before the other begins on either axis;
                // touching edges pass. The player is the first entry, so the number in the message
                // is 1 for the default mark and 2 and up for the others.
                Assert.True(taken.TrueForAll(one => one.Max.X <= min.X || one.Min.X >= max.X || one.Max.Y <= min.Y || one.Min.Y >= max.Y), $"At {x:0.00}, mark {taken.Count} lies on another: {min}-{max}");
                Assert.True(min.X >= 0 && max.X <= canvas.Screen.X, $"At {x:0.00}, mark {taken.Count} leaves the screen: {min}-{max}");
                taken.Add((min, max));
            }
        }
    }

    [Fact]
    public void No_mark_hides_the_keys_of_a_helicopters_guns()
    {
        flight.MainShootButtonToggle(true);
        flight.SecondShootButtonToggle(true);
        Run(0.05f);
        var guns = flight.mainShootButton.Parent!.Need<Element>();
        // Without this check the test would also pass if the keys were hidden or had no size.
        Assert.True(guns.Size.X > 60 && guns.Object.IsActiveInHierarchy);
        for (var y = 0.05f; y < 1; y += 0.05f)
        {
            hud.SetDefaultMarkPosition(new(canvas.Screen.X - 45, canvas.Screen.Y * y, 0));
            hud.SetDefaultMarkTurn(TurnSide.Right);
            Run(0.05f);
            var ((min, max), (from, to)) = (hud.markObject.Object.Children[0].Need<Element>().Pixels, guns.Pixels);
            Assert.True(to.X <= min.X || from.X >= max.X || to.Y <= min.Y || from.Y >= max.Y, $"At {y:0.00} it lies on them: {min}-{max}, {from}-{to}");
        }
    }
}
