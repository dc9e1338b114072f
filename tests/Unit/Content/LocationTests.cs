/*
 * Loads the whole city and checks where things stand: locations and map places on free ground,
 * quests well apart from each other and from activities, and no quest waking the police in a crime
 * area. LoadCity gives each test its own scene, while town and stories are static data. The quest
 * tests join their faults into one string, so a failure names them all.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class LocationTests
{
    [Fact]
    public void Nothing_in_the_city_stands_in_a_wall_or_leads_nowhere()
    {
        var scene = LoadCity();
        var baker = new LocationBaker(CityGrid.Sectors);
        baker.Bake(scene);
        Assert.Empty(baker.FindProblems(TownGrowth.Town.Networks));
        foreach (var type in Enum.GetValues<PlaceType>().Where(type => type != PlaceType.None))
            Assert.True(TownGrowth.Ground.IsFree(scene.Find<MapPlacesHelper>()!.GetMapPlacePoint(type).Position, 0.4f), $"{type} is no place to stand.");
    }

    /// <summary>A quest is offered to whoever comes near its sign, and what lies within that reach would be hidden by it.</summary>
    [Fact]
    public void Whatever_is_offered_stands_clear_of_every_quest()
    {
        const float Apart = 9;
        var scene = LoadCity();
        // The first begins as one comes into the city, the other by a call.
        var quests = Lines.Stories.Where(static story => story != OneTicketOut.Story && story != FreeSample.Story).Select(static story => (story.Title, story.Start().Place)).ToArray();
        var others = scene.FindAll<ActivityObject>(inactive: true).Select(static one => (one.OfferDescription.DescriptionKey, one.ActivityPosition));
        (string Name, Vector3 Place)[] all = [.. quests, .. others];
        // Quests come first in the joined list, so i means the same in both, and Skip(i + 1) drops
        // the quest itself and those before it. Quests A and B with activity X give A-B, A-X and
        // B-X; two activities are not compared.
        var tooNear = quests.SelectMany((quest, i) => all.Skip(i + 1).Select(other => (quest.Title, other.Name, Metres: Vector3.Distance(quest.Place, other.Place))))
            .Where(static pair => pair.Metres < Apart).Select(static pair => $"{pair.Title} and {pair.Name}: {pair.Metres:0.0} m");
        Assert.Equal("", string.Join("; ", tooNear));
    }

    /// <summary>On guarded ground his being there is a crime. Whoever has won there would be hunted before the last words.</summary>
    [Fact]
    public void No_quest_wakes_the_police_on_guarded_ground()
    {
        var scene = LoadCity();
        var grounds = scene.Find<DangerAreaHelper>()!.Areas.Where(static area => area.IsCrime).ToArray();
        // Without such areas IsGuarded would be false everywhere and the test would prove nothing.
        Assert.NotEmpty(grounds);
        var faults = Lines.Stories.Concat(Outing.All.Select(static outing => outing.Story)).Where(story =>
        {
            // The place follows the tasks in order, so an unfreezing is judged at the last goal
            // before it, or at the start if there was none. The last place of all is judged even
            // without one.
            var (place, wakes) = (story.Start().Place, false);
            foreach (var task in story.Tasks.Sample.FindAll<AbstractTask>(inactive: true))
                if (task is GoalTask) place = task.Transform.Position;
                else if (task is ChangeFreezeCriminalPoints { isFreeze: false }) wakes |= IsGuarded(place);
            return wakes || IsGuarded(place);
        });
        Assert.Equal("", string.Join(", ", faults.Select(static story => story.Title)));

        bool IsGuarded(Vector3 place) => Array.Exists(grounds, ground => ground.IsPointInBox(place));
    }

    private static Scene LoadCity()
    {
        var test = new TestWorld();
        test.World.Equip(GameLayers.Rules).DefineScenes();
        var scene = test.World.Scenes.Load(SceneNames.PortMarisol);
        test.World.Scenes.Finish();
        Assert.Empty(test.Problems);
        return scene;
    }
}
