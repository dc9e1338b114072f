/*
 * Adds the quests with their actors, the rewards, the dialogues and the screens around quests,
 * each group on an object of its own. The dialogue group is the most interlinked: a stage holds
 * the actors, and a director and a controller both work with that one stage.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Quests : IShare
{
    /// <summary>
    /// The number of dialogue actors that are built in advance. A conversation with more speakers
    /// would have no actor for the rest.
    /// </summary>
    private const int MostSpeakers = 4;

    public void AddTo(Scene scene)
    {
        // Uses the lambda form because Cast.PutInto needs the object itself, to place the quest
        // actors in it while the manager is being set up.
        scene.AddBeans("Quests", o => o.Add(new QuestManager
        {
            questLinesList = Lines.Write(),
            questActorSpawns = Cast.PutInto(o),
            activateQwestDistance = 6.5f, // with a smaller radius, a sprinting player would be past before he has read the offer
            greenArrow = Marks.GreenArrow,
            redArrow = Marks.RedArrow,
            iconForOffer = Icons.Find("quest"),
            defaultQuestIcon = Icons.Find("quest"),
            questZoneMapColor = Colours.Sun,
            clearAreaMask = GameLayers.Vehicles | GameLayers.People | GameLayers.Ragdolls | GameLayers.Props,
            offer = new(0.3f, 0.5f),
            defaultWeaponQuest = Lines.OnThePhone,
        }));
        scene.AddBeans("Rewards", new RewardManager(), new GameRewardUiController(), new GameStarsUIController());
        scene.AddBeans("Dialogue", static o =>
        {
            // The stage comes first, because both the controller and the director below take this
            // instance. The actors are numbered from 1 to 4 and become children of the same
            // object.
            var stage = o.Add(new DialogStage { phone = Passersby.PhoneInHand, actors = [.. Enumerable.Range(1, MostSpeakers).Select(i => Actor(o, i))] });
            // The arguments are evaluated before the outer Add, so the camera's target and the
            // director already exist when the controller is added.
            o.Add(new DialogUIController
            {
                dummyCameraFollowTarget = o.Add("Looked at", static target => target.Add(new DialogFraming())).Transform,
                director = o.Add(new DialogDirector
                {
                    obstacles = GameLayers.City | GameLayers.Props | GameLayers.Vehicles | GameLayers.WithoutWheels
                        | GameLayers.People | GameLayers.Ragdolls | GameLayers.Player,
                    people = GameLayers.People,
                    things = GameLayers.Props,
                    stage = stage,
                }),
                stage = stage,
            });
        });
        scene.AddBeans("Around quests", new QuestUIController(), new CutsceneUIController(), new ArchetypeRulesManager(), new DontDieManager(),
            new RaceResultsUIController(), new TargetMarkManager(), new NpcGeneratorManager());
    }

    /// <summary>
    /// Makes one inactive actor object, so that nobody is seen before a dialogue needs him. The
    /// inner Add runs first, which puts the animator on the object before the DialogActor that
    /// refers to it.
    /// </summary>
    private static DialogActor Actor(SceneObject o, int number)
    {
        var actor = o.Add($"Actor {number}", static actor => actor.IsActive = false);
        return actor.Add(new DialogActor { understudy = actor.Add(new Animator { Controller = Conversing.Controller, Pace = AnimatorPace.Real }) });
    }
}
