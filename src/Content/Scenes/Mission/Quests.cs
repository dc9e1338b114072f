namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Quests : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Quests", o => o.Add(new QuestManager
        {
            questLinesList = Lines.Write(),
            questActorSpawns = Cast.PutInto(o),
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
        scene.AddBeans("Dialogue", o => o.Add(new DialogUIController { dummyCameraFollowTarget = o.Add("Looked at").Transform, aside = 24 }));
        scene.AddBeans("Around quests", new QuestUIController(), new CutsceneUIController(), new ArchetypeRulesManager(), new DontDieManager(), new RaceResultsUIController(), new TargetMarkManager(), new NpcGeneratorManager());
    }
}
