/*
 * Checks which sectors SectorManager holds active around a moving target, the events it sends
 * about them, and the arithmetic of the grid. The constructor puts the manager on a stage and
 * collects the sectors of both events in lists. Tests move stage.Target, run the stage so that the
 * manager can react, and then read the Active property. The last test builds its own stage, to
 * follow objects of a location through their sectors.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class SectorTests
{
    /// <summary>
    /// The grid has 90 lines of 30 m and so spans the 2700 m from -1350 to 1350 exactly.
    /// </summary>
    private static readonly SectorManagerConfig grid =
        SectorManagerConfig.Over(new(new(-1350, -30, -1350), new(1350, 470, 1350)), 90, 30, 1000, 1100);

    private readonly SectorManager sectors = new() { config = grid };
    private readonly List<int> active = [], activated = [], deactivated = [];
    private readonly MissionStage stage;

    public SectorTests()
    {
        stage = new(sectors);
        sectors.AddListener<SectorActivateEvent>(change => activated.AddRange(change.ReadOnlySectors), EventContextType.Scene);
        sectors.AddListener<SectorDeactivateEvent>(change => deactivated.AddRange(change.ReadOnlySectors), EventContextType.Scene);
    }

    /// <summary>
    /// The same list is passed each time, so the call has to replace what is in it, or the check
    /// for duplicates would fail. The result is a new set, which a test may keep or change while
    /// the active sectors move on.
    /// </summary>
    private HashSet<int> Active
    {
        get
        {
            sectors.GetActiveSectors(active);
            Assert.Equal(active.Count, active.Distinct().Count());
            return [.. active];
        }
    }

    [Fact]
    public void Around_someone_at_rest_the_near_sectors_are_active_and_no_others()
    {
        stage.Run(0.1f);
        // The expected set comes from trying all sector centres. One that is 75 m away on both
        // axes is 106 m off and stays out.
        var near = Enumerable.Range(0, sectors.GetSectorCount()).Where(sector => sectors.GetSectorCenter(sector).Length() < 97.72f).ToHashSet();
        Assert.Equal(near, Active);
    }

    [Fact]
    public void The_events_tell_every_change_once_at_any_speed()
    {
        stage.Run(0.1f);
        HashSet<int> told = Active;
        var heading = 0f;
        for (var step = 0; step < 3000; step++)
        {
            activated.Clear();
            deactivated.Clear();
            heading += 0.02f * MathF.Sin(step * 0.01f);
            // The target starts at 1.2 m a step and slows evenly to a halt, while its heading
            // swings to and fro, so that fast, slow and resting travel are all covered.
            stage.Target.Position += new Vector3(MathF.Cos(heading), 0, MathF.Sin(heading)) * 1.2f * (1 - step / 2999f);
            stage.Run(Clock.Step);
            // These checks have to come before told is updated: afterwards a sector announced
            // twice could no longer be noticed.
            Assert.DoesNotContain(activated, told.Contains);
            Assert.All(deactivated, sector => Assert.Contains(sector, told));
            told.UnionWith(activated);
            told.ExceptWith(deactivated);
            Assert.Equal(told, Active);
        }
    }

    [Fact]
    public void Fast_travellers_see_farther_ahead_than_behind()
    {
        for (var i = 0; i < 300; i++)
        {
            stage.Target.Position += new Vector3(0, 0, 0.5f);
            stage.Run(Clock.Step);
        }
        // Gives the distance to the farthest active centre along Z, ahead for 1 and behind for -1,
        // within a strip of 30 m to either side of the target. It reads Active anew on each call.
        float Reach(float way) => Active.Select(sectors.GetSectorCenter).Where(centre => MathF.Abs(centre.X - stage.Target.Position.X) < 30).Max(centre => (centre.Z - stage.Target.Position.Z) * way);
        Assert.InRange(Reach(1), 200, 243);
        Assert.InRange(Reach(-1), 40, 75);

        // A target that was put elsewhere counts as standing.
        stage.Target.Position = new(600, 0, -600);
        stage.Run(Clock.Step);
        // The tolerance of 31 is just over one sector, since the target need not stand in the
        // middle of its own.
        Assert.Equal(Reach(1), Reach(-1), 31f);
    }

    [Fact]
    public void Someone_who_leaves_the_grid_keeps_the_last_sectors_and_finds_new_ones_when_back()
    {
        stage.Target.Position = new(1300, 0, 0);
        stage.Run(2.1f);
        var last = Active;
        stage.Target.Position = new(1500, 0, 0);
        stage.Run(5);
        Assert.Equal(last, Active);
        // Five seconds outside the grid must leave a single message, not one for each frame.
        Assert.Contains("Out of sector net", Assert.Single(stage.Problems).Message);
        stage.Target.Position = new(-1000, 0, 0);
        stage.Run(3);
        Assert.True(sectors.IsInActiveSector(new(-1000, 50, 0)));
        Assert.False(sectors.IsInActiveSector(new(1300, 0, 0)));
    }

    [Fact]
    public void Tracked_objects_keep_their_own_surroundings()
    {
        var eye = stage.World.Scenes.Kept.Add("Eye").At(600, 0, 600).Transform;
        sectors.AddAdditionalTrackTransform(eye, 100);
        stage.Run(2.1f);
        Assert.True(sectors.IsInActiveSector(eye.Position));
        Assert.True(sectors.IsInActiveSector(Vector3.Zero));
        eye.Object.Destroy();
        // The transform is already destroyed when it is removed, and removal still has to work. It
        // is given the same 100 as when it was added.
        sectors.RemoveAdditionalTrackTransform(eye, 100);
        stage.Run(2.1f);
        Assert.False(sectors.IsInActiveSector(new(600, 0, 600)));
    }

    /// <summary>
    /// The origin lies 1350 m from the grid's start on both axes, and 1350 / 30 = 45 gives sector
    /// 45 + 45 * 90 = 4095. A point beyond the border gets the nearest sector and the flag, while
    /// one exactly on the upper border gets -1 without it.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 45 + 45 * 90, false)]
    [InlineData(-1349, -1349, 0, false)]
    [InlineData(-5000, -1349, 0, true)]
    [InlineData(1350, 0, -1, false)]
    public void Points_find_their_sector_or_the_nearest(float x, float z, int sector, bool isOutside)
    {
        Assert.Equal(sector, sectors.GetSector(new(x, 99, z), out var outOfSector));
        Assert.Equal(isOutside, outOfSector);
    }

    [Fact]
    public void Whoever_leaves_the_world_is_put_back_inside_looking_at_its_middle()
    {
        var centre = grid.GameZoneCenter;
        sectors.ClampPosByWorldLimit(centre + new Vector3(1200, 0, 0), default, out var position, out var rotation);
        Assert.Equal(centre + new Vector3(920, 0, 0), position);
        Assert.Equal(-1, Vector3.Transform(Vector3.UnitZ, rotation).X, 4);
        // One metre below the floor of the zone at -30, the second argument is the place to return
        // to, with no rotation.
        sectors.ClampPosByWorldLimit(new(0, -31, 0), new(1, 2, 3), out position, out rotation);
        Assert.Equal((new Vector3(1, 2, 3), Quaternion.Identity), (position, rotation));
    }

    /// <summary>
    /// Only the value that the type names is used, and the other follows from the 2700 m: 2700 / 45
    /// = 60, and 2700 / 70 = 38.57 becomes 39 lines. Those 39 lines span 2730 m, so that grid
    /// starts at -1365.
    /// </summary>
    [Theory]
    [InlineData(OverrideType.LineCount, 45, 10, 45, 60)]
    [InlineData(OverrideType.SectorSize, 5, 70, 39, 70)]
    public void A_grid_can_be_derived_from_another(OverrideType type, int line, float size, int expectedLine, float expectedSize)
    {
        var derived = new OverrideSectorConfig { config = grid, overrideType = type, sectorLineCount = line, sectorSize = size, gameLocationSize = grid.GameLocationSize };
        Assert.Equal((expectedLine, expectedSize, expectedLine * expectedLine), (derived.SectorLineCount, derived.SectorSize, derived.SectorCount));
        Assert.Equal(-expectedLine * expectedSize / 2, derived.StartPointOfSectorGrid.X);
    }

    [Fact]
    public void Objects_of_a_location_are_known_as_long_as_their_sector_is_active()
    {
        var gulls = new FlockPlaces();
        var stage = new MissionStage(new SectorManager { config = grid }, gulls);
        // The sectors around the origin are active before the location is loaded, so its objects
        // have to be sorted by the present state and not only by later events.
        stage.Run(0.1f);
        SphereComponent near = null!, far = null!;
        stage.LoadLocation(scene =>
        {
            near = scene.Add("Near", o => o.At(5, 0, 5).Add(new SphereComponent { radius = 1 })).Need<SphereComponent>();
            far = scene.Add("Far", o => o.At(500, 0, 5).Add(new SphereComponent { radius = 1 })).Need<SphereComponent>();
            SectorContainer In(Component one) => new(grid.GetSector(one.Transform.Position, out _, out _, out _), [one]);
            scene.Add("Helper", o => o.Add(new FlockPlacesHelper { sectorContainers = [In(near), In(far)] }));
        });
        Assert.Equal([near], gulls.ActiveObjects);
        Assert.Equal([near, far], gulls.AllObjects);
        stage.Target.Position = new(500, 0, 0);
        stage.Run(2.1f);
        Assert.Equal([far], gulls.ActiveObjects);
        Assert.True(gulls.ObjectIsActivated(far));
        Assert.False(gulls.ObjectIsActivated(near));
    }

    /// <summary>
    /// Both classes only fix the type argument; the behaviour under test is in their generic bases.
    /// </summary>
    private sealed class FlockPlacesHelper : SectorHelper<SphereComponent>;

    private sealed class FlockPlaces : HelperManager<SphereComponent>;
}
