/*
 * Tests the marks of the map and the view that places them. The constructor loads a scene with a
 * MapManager and a MapCanvas and puts the player's mark in the centre; each test then adds marks
 * and asks the manager which one is pressed, or the view where a place is seen. Places in the view
 * run from 0 to 1, with 0.5 in the middle. Every test ends in Dispose, which fails it if the world
 * met a problem.
 */
using static Ostrel.Zelkor.Mission.MapIconType;

namespace Ostrel.Zelkor.Tests;

public sealed class MapTests : IDisposable
{
    private readonly TestWorld test = new();
    private readonly MapManager map;
    private readonly MapCanvas view = new() { mapRange = 300, canScroll = true, canZoom = true };

    public MapTests()
    {
        test.World.Equip();
        test.World.Scenes.Define("Map", scene => scene.AddContext(new SceneContext { IsTestContext = true }),
            scene => scene.AddBeans("Map", new MapManager { mapSpritesPack = [.. new[] { PlayerIcon, UserMark, QuestLine1, PoliceCar, HospitalPlace }.Select(static type => new MapSpritePack(type, "", default, ArrowWhenOffscreen: type == QuestLine1))] }, view));
        test.World.Scenes.Load("Map");
        test.World.Scenes.Finish();
        map = test.World.Scenes.Active.Find<MapManager>()!;
        map.SetMapIcon(1, PlayerIcon, new(100, 0, 50), Quaternion.Identity);
        // The view follows mark 1, so (100, 0, 50) is the middle of the map in the tests that do
        // not call Show.
        map.SetCenterTarget(1);
        view.OnFocus();
    }

    [Fact]
    public void Marks_that_nobody_refreshes_go_and_those_without_a_number_stay()
    {
        map.SetMapIcon(7, PoliceCar, default, Quaternion.Identity);
        map.SetMapIcon(-1, HospitalPlace, default, Quaternion.Identity);
        // With -1 there is no number to find the earlier mark by, so the same call twice leaves
        // two marks.
        map.SetMapIcon(-1, HospitalPlace, default, Quaternion.Identity);
        test.World.Run(0.4f);
        Assert.Contains(map.Marks, static mark => mark.ID == 7);
        test.World.Run(0.2f);
        // Marks last between 0.4 and 0.6 s without a refresh. The player's mark, set once in the
        // constructor, has gone too.
        Assert.Equal([HospitalPlace, HospitalPlace], map.Marks.Select(static mark => mark.Type));
    }

    [Fact]
    public void Only_marks_that_are_seen_can_be_chosen_and_a_kind_hidden_twice_must_be_shown_twice()
    {
        map.SetMapIcon(5, QuestLine1, new(250, 0, 50), Quaternion.Identity);
        Vector3 there = new(view.ToView(new(250, 0, 50)), 0);
        // The mark is 150 from the centre and the range of 300 reaches to either side: 0.5 + 150 /
        // 600 = 0.75, and the 0.25 added here makes it 1.
        Assert.Equal(new Vector3(1, 0.5f, 0), there with { X = MathF.Round(there.X, 3) + 0.25f });
        Assert.True(map.GetPressedMark(there, out var type, out var id) && type == QuestLine1 && id == 5);
        map.HideIcons([QuestLine1, QuestLine1]);
        map.ShowIcons([QuestLine1]);
        // Two hides less one show leaves it hidden, and a miss must give None and -1 rather than
        // old values.
        Assert.False(map.GetPressedMark(there, out type, out id) || type != None || id != -1);
        map.ResetHidedIcons();
        Assert.True(map.GetPressedMark(there, out _, out _));
    }

    [Fact]
    public void Marks_give_way_to_the_player_and_are_chosen_where_they_are_seen()
    {
        map.SetMapIcon(5, QuestLine1, new(101, 0, 50), Quaternion.Identity);
        var seen = Seen(5);
        // The places are 1 apart, about 0.002 of the view, so the marks would cover each other.
        // The quest moves away by more than a mark's size while the player stays exactly at his
        // place.
        Assert.True(Vector2.Distance(seen, Seen(1)) > view.MarkSize && Seen(1) == view.ToView(new(100, 0, 50)));
        Assert.True(map.GetPressedMark(new(seen, 0), out _, out var id) && id == 5);
        // The middle of the view is the player's own place, so the search must pass over him and
        // give the quest where it is drawn, not where it is.
        Assert.Equal(seen, map.FindMarkBeside(new(0.5f)));

        Vector2 Seen(int id)
        {
            foreach (var one in view.Arrange(map.Marks, -1, -1))
                if (one.Mark.ID == id) return one.At;
            return default;
        }
    }

    [Fact]
    public void A_quest_below_a_panel_is_seen_and_chosen_beside_it()
    {
        map.SetMapIcon(5, QuestLine1, new(300, 0, 50), Quaternion.Identity);
        map.SetMapIcon(6, HospitalPlace, new(300, 0, 50), Quaternion.Identity);
        var at = view.ToView(new(300, 0, 50));
        // The panel reaches 0.2 to the left of the mark and 0.1 to the right. The quest is then
        // expected one mark's size beyond the left edge.
        view.Covered.Add((at - new Vector2(0.2f), at + new Vector2(0.1f)));
        Assert.False(map.GetPressedMark(new(at, 0), out _, out _));
        // The hospital has the same place, but only the quest may be found beside the panel.
        Assert.True(map.GetPressedMark(new(at.X - 0.2f - view.MarkSize, at.Y, 0), out _, out var id) && id == 5);
    }

    [Fact]
    public void Every_kind_of_mark_is_known_by_its_shape_and_sign_whoever_sees_no_colours()
    {
        // Comparing ordered lists finds a kind that is missing as well as one that is listed
        // twice.
        Assert.Equal(Enum.GetValues<MapIconType>().Where(static type => type != None), MapLooks.All.Select(static look => look.Type).Order());
        Assert.Equal(MapLooks.All.Length, MapLooks.All.Select(static look => (look.Shape, look.Sprite)).Distinct().Count());
    }

    [Fact]
    public void A_view_leads_from_the_map_to_the_world_and_back_however_it_is_turned()
    {
        view.Aspect = 1.6f;
        foreach (var turn in (float[])[0, 90, 217])
        {
            view.Show(new(10, 0, 20), 200, turn);
            Vector3 place = new(130, 0, -55);
            Assert.True(Vector3.Distance(place, view.ToWorld(view.ToView(place))) < 0.01f);
        }
        view.Show(default, 200, 90); // he looks east
        Assert.True(view.ToView(new(100, 0, 0)).Y > 0.7f);
    }

    /// <summary>Marks are painted over the picture of the camera, so both must agree.</summary>
    [Fact]
    public void A_view_from_aslant_puts_marks_where_its_camera_shows_their_places()
    {
        // 320 by 200 is the same 1.6 as the Aspect below; if they differ, the camera and the marks
        // cannot agree.
        var camera = test.World.Scenes.Active.Add("Camera").Add(new CameraView { FieldOfView = 60, Target = new(320, 200) });
        var small = new MapCanvas { preferedCameraState = MapCameraState.Perspective, Camera = camera, Aspect = 1.6f };
        foreach (var turn in (float[])[0, 90, 217])
        {
            small.Show(new(10, 33, 20), 200, turn);
            var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, turn, 0));
            foreach (var place in (Vector3[])[new(10, 33, 20), new(60, 0, 90), new Vector3(10, 0, 20) + ahead * 300])
            {
                // The camera is asked about the place at height -100, the view about the place as
                // it is. They agree only if the view ignores how high a mark stands.
                var (marked, shown) = (small.ToView(place), camera.ToView(place with { Y = -100 }));
                Assert.InRange(Vector2.Distance(marked, new(shown.X, shown.Y)), 0, 0.001f);
                Assert.InRange(Vector3.Distance(place with { Y = 0 }, small.ToWorld(marked) with { Y = 0 }), 0, 0.1f);
            }
            // The centre lies below the middle of the view, which leaves more room for what is
            // ahead.
            Assert.InRange(small.ToView(new(10, 0, 20)).Y, 0.15f, 0.35f);
            // What is far behind him lies below the view, and on the correct side.
            var behind = small.ToView(new Vector3(10, 0, 20) - ahead * 900 + Vector3.Cross(Vector3.UnitY, ahead) * 200);
            // The place is 900 behind and 200 to the right. Dividing by the negative depth of a
            // point behind a camera would mirror it to the upper left.
            Assert.True(behind is { X: > 1, Y: < 0 });
        }
    }

    public void Dispose() => Assert.Empty(test.Problems);
}
