/*
 * Opens the map with keys, sets destinations and checks what the player is shown: marks, lines,
 * the picture and the arrows on the road. The tests share the map manager, whose Gps keeps one
 * line for each kind of destination. A line's path runs from the goal to the player, so its last
 * point is the one nearest to him. Path and signs follow some time after a change, which is why
 * the game runs on before most checks.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The map helps the player to find a way, a quest and a train.</summary>
public sealed class MapPlayTests : CityPlay
{
    private readonly IMapManager map;

    public MapPlayTests() => map = game.Ask<IMapManager>();

    [Fact]
    public void Keys_alone_set_a_mark_take_it_away_and_begin_a_quest()
    {
        game.Tap(Keys.M);
        game.Run(0.5f);
        Assert.Equal(0, Time.Scale);
        game.Tap(Keys.Q, 0.5f);
        // Holding D moves the view to the right, so that the mark lies well away from the player
        // and cannot be mistaken for his own place.
        game.Tap(Keys.D, 1);
        game.Tap(Keys.X);
        var mark = Assert.Single(map.Marks, static mark => mark.Type == MapIconType.UserMark);
        Assert.True(mark.Position.X > player.GetPlayerPosition().X + 50);
        Assert.Contains(map.Gps!.Lines, LeadsToMark);
        game.Show("map-mark");
        // The view has not moved, so the same key now meets the mark it set and takes it away,
        // along with its line.
        game.Tap(Keys.X);
        Assert.DoesNotContain(map.Marks, static mark => mark.Type == MapIconType.UserMark);
        Assert.DoesNotContain(map.Gps.Lines, LeadsToMark);

        // The first quest is at the player's own door, and a metro station at neither.
        game.Tap(Keys.A, 1);
        game.Tap(Keys.X);
        Assert.Equal(MapIconType.QuestLine1, Assert.Single(map.Marks, mark => mark.ID == map.GetHighlitedMarkID()).Type);
        game.Show("map-quest");

        // Also while the police hunt him.
        game.Ask<IPoliceManager>().ChangeCriminalPoints(20);
        game.Tap(Keys.Enter);
        game.Until(game.Ask<IQuestManager>().HasQuest, within: 3, "The quest");
        Assert.Empty(game.Problems);

        // Another line leads to the quest that waits.
        static bool LeadsToMark(GpsLine line) => line is { IsGpsActive: true, Type: GpsLineType.PlayerMark };
    }

    [Fact]
    public void The_small_map_looks_aslant_the_large_one_from_above_and_the_lowest_quality_paints_both()
    {
        var quality = GlobalContext.Instance.GetBean<IQualityManager>();
        var small = View(static view => !view.IsCanScroll);
        // Kept in a variable, because the small map gives the camera away when the large one
        // opens. Both views use this one camera.
        var camera = small.Camera!;
        // FlatSize is zero for the slanting view; seen from above it equals the range of the large
        // map.
        Assert.True(small.IsAslant && camera.IsEnabled && camera.FlatSize == 0);
        Assert.Equal((camera.Target!.Width, camera.Target.Height), (map.ModelPicture!.Width, map.ModelPicture.Height));
        game.Tap(Keys.M, 0.5f);
        var large = View(static view => view.IsCanScroll);
        Assert.True(small.Camera is null && large.Camera == camera && !large.IsAslant && camera.FlatSize == large.MapRange);
        // The picture changes size with the view: over 1000 wide for the large map, under 500
        // again for the small one.
        Assert.True(camera.Target.Width > 1000);
        // To the edge of the city, and not beyond.
        game.Tap(Keys.D, 12);
        Assert.Equal(TownGrowth.Town.Size / 2, large.Middle.X, 1f);
        game.Tap(Keys.M, 0.5f);
        Assert.True(small.IsAslant && camera.Target.Width < 500);
        quality.SetConfig(0);
        // A change of quality takes effect in a later frame. At the lowest one the camera rests,
        // yet there is still a map.
        game.Run(0.1f);
        Assert.True(small.Camera is null && !camera.IsEnabled && map.IsHaveMap());
        quality.SetConfig(1);
        game.Run(0.1f);
        Assert.True(small.IsAslant && camera.IsEnabled);
        Assert.Empty(game.Problems);

        // Single also checks that there is exactly one map of each kind. Only the large one can be
        // scrolled.
        MapCanvas View(Func<MapCanvas, bool> isIt) => game.World.Scenes.FindAll<MapCanvas>().Single(isIt);
    }

    [Fact]
    public void Two_ways_along_the_same_street_are_both_seen()
    {
        var street = Spot.Road(-170, 150).Place;
        player.TeleportPlayer(street, Quaternion.Identity, isForceTeleport: true);
        // Different kinds of line, because a second destination of the same kind would replace the
        // first.
        map.Gps!.SetNewDestination(new(-830, 0, -333), GpsLineType.QuestMark);
        map.Gps.SetNewDestination(new(-890, 0, -490), GpsLineType.PlayerMark);
        game.Tap(Keys.M, 1);
        // The last point is at the player and the same for both, so the one before it is compared.
        // There the lines must run 6 to 12 m apart.
        var ways = map.Gps.Lines.Where(static line => line.IsGpsActive).Select(static line => line.Path[^2]).ToArray();
        Assert.InRange(Vector3.Distance(ways[0], ways[1]), 6, 12);
    }

    [Fact]
    public void Who_opens_it_while_he_walks_sees_where_he_is()
    {
        // W stays down while the map opens. A key held from walking must not scroll the view away
        // from him.
        game.Hold(Keys.W);
        game.Run(0.5f);
        game.Tap(Keys.M);
        game.Run(1);
        var view = game.World.Scenes.FindAll<MapCanvas>().Single(static view => view.IsCanScroll);
        // Height is taken from the view, so that only the distance on the ground counts.
        Assert.InRange(Vector3.Distance(view.Middle, player.GetPlayerPosition() with { Y = view.Middle.Y }), 0, 1);
        game.LetGo(Keys.W);
        // The release needs a moment to be noticed; only a fresh press scrolls.
        game.Run(0.1f);
        game.Tap(Keys.W, 1);
        Assert.True(view.Middle.Z > player.GetPlayerPosition().Z + 50);
    }

    [Fact]
    public void Whoever_takes_a_wrong_turn_is_led_on_from_there_within_half_a_second()
    {
        map.Gps!.SetActiveGps(true);
        map.Gps.SetNewDestination(new(420, 0, -225), GpsLineType.QuestMark);
        // Taken once: the line stays the same object, and its path is renewed after each jump.
        var line = map.Gps.Lines.Single(static line => line.IsGpsActive);
        // The fixed seed picks the same lanes in every run.
        var random = new Random(4);
        for (var i = 0; i < 10; i++)
        {
            var lane = TownGrowth.Town.Networks.Lanes[random.Next(TownGrowth.Town.Networks.Lanes.Count)].Place;
            player.TeleportPlayer(lane + Vector3.UnitY * 0.5f, Quaternion.Identity, isForceTeleport: true);
            // Half a second and a little more, which is all the time the path has to begin at the
            // new place.
            game.Run(0.54f);
            Assert.InRange(Vector3.Distance(line.Path[^1] with { Y = lane.Y }, lane), 0, 12);
        }
        // A player on foot sees the way only on the large map, and from the place where he is now.
        map.Gps.SetActiveGps(false);
        var corner = TownGrowth.Town.Networks.Lanes[random.Next(TownGrowth.Town.Networks.Lanes.Count)].Place;
        player.TeleportPlayer(corner + Vector3.UnitY * 0.5f, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.M, 0.3f);
        Assert.InRange(Vector3.Distance(line.Path[^1] with { Y = corner.Y }, corner), 0, 12);
    }

    /// <summary>The way to the harbour: its first corner turns left before the containers, and the next one is far away.</summary>
    /// <param name="away">Metres from the corner.</param>
    [Theory]
    [InlineData(130), InlineData(60), InlineData(20)]
    public void A_sign_shows_the_next_turn_long_before_it(float away)
    {
        // He stands north or south of the corner by the given metres and looks along the street
        // towards it.
        player.TeleportPlayer(new(-895, 0.5f, -640 + away), Maths.Euler(0, 180, 0), isForceTeleport: true);
        map.Gps!.SetActiveGps(true);
        map.Gps.SetNewDestination(Spot.Road(-495, 657).Place, GpsLineType.QuestMark);
        game.Run(0.8f);
        var sign = Assert.Single(game.World.Scenes.Find<RoadArrows>()!.Signs).Transform;
        // The sign must stand at the corner itself, from 130 m away as well as from 20, and point
        // along X within 20 degrees.
        Assert.InRange(Vector3.Distance(sign.Position, new(-884, 0, -640)), 0, 15);
        Assert.InRange(Maths.Angle(sign.Forward, Vector3.UnitX), 0, 20);
        map.Gps.SetActiveGps(false);
        game.Run(0.3f);
        Assert.Empty(game.World.Scenes.Find<RoadArrows>()!.Signs);
    }

    /// <summary>The same corner by car. Only a driver who is too fast is told to brake, and early enough.</summary>
    [Theory]
    [InlineData(150, 30, false), InlineData(60, 30, true), InlineData(60, 14, false), InlineData(25, 22, true)]
    public void Whoever_comes_too_fast_for_the_next_turn_is_told_to_brake(float away, float speed, bool isTold)
    {
        var start = new Vector3(-895, 0.3f, -640 + away);
        var own = TakeWheel("Vehicle/Car/Taxi", start, Maths.Euler(0, 180, 0));
        map.Gps!.SetNewDestination(Spot.Road(-495, 657).Place, GpsLineType.PlayerMark);
        // The way needs time to be found, and the car may roll meanwhile. So it is put back before
        // the measured part begins.
        game.Run(0.8f);
        own.Transform.Place(start, Maths.Euler(0, 180, 0));
        var told = false;
        for (var time = 0f; time < 0.3f; time += Clock.Step)
        {
            // Set anew in every frame, or friction would slow the car. At 30 m/s it covers 9 m in
            // these 0.3 seconds, so from 60 m it comes to about 51.
            own.Velocity = new(0, 0, -speed);
            game.Frame();
            // One warning in any of the frames is enough; for a driver who is slow or far enough
            // away there must be none at all.
            told |= game.World.Scenes.Find<RoadArrows>()!.Warns;
        }
        Assert.Equal(isTold, told);
        // The turn itself is shown in each case, whether he is told to brake or not.
        Assert.Single(game.World.Scenes.Find<RoadArrows>()!.Signs);
    }
}
