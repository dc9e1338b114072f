/*
 * Checks how people bear shots, a moving car, a jump pad, crowding and removal, and holds a small
 * show for watching the same. A test places people by id on the floor that CrowdYard builds, lets
 * the world run, acts on them and then asks People or Ward about the same ids. Play is the show:
 * it places five people and shoots at four of them once.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>People who stand, are hit, fall and get up again.</summary>
[Yard("Bodies")]
public sealed class BodiesYard : CrowdYard
{
    /// <summary>
    /// Those placed by Play, kept between its calls. Some tests have a local of the same name,
    /// which hides this list.
    /// </summary>
    private readonly List<int> ids = [];

    protected override bool IsStepByStep => false;

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        scene.Add("Camera", o => o.At(0, 1.6f, -12).Turned(6, 0, 0).Add(new CameraView()));
    }

    [Fact]
    public void Whoever_loses_his_balance_falls_and_gets_up_again()
    {
        var id = Place("NPC/DefaultNPC", 0, 4);
        Run(0.5f);
        Assert.True(People.IsNPCAllRight(id));
        Shoot(id, 10, knock: 200);
        // The fall has to show first. Without this wait the next one could end at once, while he
        // still stands from before the shot.
        RunUntil(() => !People.IsNPCAllRight(id), within: 0.2f);
        Assert.True(People.IsNPCAlive(id));
        RunUntil(() => People.IsNPCAllRight(id), within: 14);
        Assert.InRange(People.GetTargetTransform(id)!.Position.Y, -0.1f, 0.1f);
    }

    /// <summary>Most people are run over where drivers look for red lights.</summary>
    [Fact]
    public void Whoever_lies_at_a_red_light_gets_up_all_the_same()
    {
        var id = Place("NPC/DefaultNPC", 0, 4);
        Scene.Add("Red light", o =>
        {
            o.Layer = GameLayers.CarBarriers;
            // The box reaches from 0.2 to 1.8 in height and from 1 to 7 in depth, so he stands,
            // falls and gets up inside it.
            o.At(0, 1, 4).Add(new BoxCollider { Size = new(6, 1.6f, 6) });
        });
        Run(0.5f);
        Shoot(id, 10, knock: 200);
        RunUntil(() => !People.IsNPCAllRight(id), within: 0.2f);
        RunUntil(() => People.IsNPCAllRight(id), within: 14);
    }

    [Fact]
    public void Whoever_comes_where_others_stand_stands_beside_them()
    {
        int[] ids = [.. Enumerable.Range(0, 4).Select(_ => Place("NPC/DefaultNPC", 5, 5))];
        Run(0.5f);
        // All four are put on the same spot. Height tells whether one was pushed onto another or
        // through the floor.
        Assert.All(ids, id => Assert.InRange(People.GetTargetTransform(id)!.Position.Y, -0.1f, 0.1f));
    }

    /// <summary>On slow machines, too, he leaps first and runs then.</summary>
    [Fact]
    public void Who_leaps_out_of_a_cars_way_runs_off_unless_a_quest_needs_him_there()
    {
        var (passer, foe) = (Place("NPC/UrbanMan1", -3, 4), Place("NPC/UrbanMan1", 3, 4));
        People.SetNPCBehaviour(foe, NPCBehaviourType.Frozen);
        People.SetNPCRemovableInactiveSector(foe, false);
        Run(0.5f);
        foreach (var id in (int[])[passer, foe]) People.JumpAside(id);
        // Five long frames make a quarter of a second, at twenty frames a second. The leap must
        // still be going on after them.
        for (var i = 0; i < 5; i++) World.Frame(0.05f);
        Assert.True(Ward.Of(passer).Controller.IsAsideJumpProgress);
        Run(9);
        // Both leapt, but only the passer is gone after the nine seconds. The foe, frozen and not
        // removable, is still known.
        Assert.Equal((false, true), (People.IsContainsParentId(passer), People.IsContainsParentId(foe)));
    }

    /// <summary>People fall off a car that drives, and stay on one that stands.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(8, false)]
    public void On_a_car_that_drives_nobody_stays_on_his_feet(float speed, bool stands)
    {
        Body car = null!;
        Scene.Add("Car", o =>
        {
            o.Layer = GameLayers.Vehicles;
            // The roof is at height 1, just under the 1.05 he is lifted by. At speed 8 the car
            // moves 2.4 in 0.3 seconds, and its length of 30 keeps roof beneath him, so it is the
            // motion and not the edge that fells him.
            o.At(0, 0.5f, 4).Add(new BoxCollider { Size = new(2, 1, 30), Surface = new() { Friction = 0, FrictionMix = Mix.Minimum } });
            car = o.Add(new Body { Mass = 2000, Frozen = Axes.Turn });
        });
        var id = Place("NPC/DefaultNPC", 0, 4);
        People.GetTargetTransform(id)!.Position += new Vector3(0, 1.05f, 0);
        Run(0.5f);
        car.Velocity = new(0, 0, speed);
        Run(0.3f);
        Assert.Equal(stands, People.IsNPCAllRight(id));
    }

    [Fact]
    public void Whoever_steps_on_a_jump_pad_comes_down_unharmed()
    {
        var id = Place("NPC/DefaultNPC", 0, 4);
        Dialer.Dial<IJumperReactableManager>(id).ApplyJumperForce(id, new(0, 17, 3));
        // He must be seen high up first, since the wait for the ground would otherwise be over
        // before he had left it.
        RunUntil(() => People.GetTargetTransform(id)!.Position.Y > 8, within: 2);
        RunUntil(() => People.GetTargetTransform(id)!.Position.Y < 0.1f, within: 4);
        Run(0.2f);
        Assert.Equal((true, Ward.StatusOf(id).NPCInfo.MaxHealth), (People.IsNPCAllRight(id), Ward.StatusOf(id).CurrentHP));
    }

    [Fact]
    public void When_the_player_wakes_up_everybody_goes_once()
    {
        int[] ids = [.. Enumerable.Range(0, 3).Select(i => Place("NPC/DefaultNPC", i, 4)), Place("NPC/QuestActors/Ola", 4, 4)];
        Run(0.1f);
        // One is removed by hand just before the rest, so the general removal meets somebody who
        // is already on his way out.
        Assert.True(People.ForcedRemoveObjectByID(ids[1]));
        People.RemoveAllNotQuestActorNPC();
        World.Frame();
        Assert.Equal([ids[3]], ids.Where(People.IsContainsParentId));
    }

    protected override void Play()
    {
        // The list is filled once and keeps its length, so later calls place nobody. The five
        // stand from -2.6 to 2.6, 1.3 apart, 3.5 in front of the camera.
        if (ids.Count == 0)
            foreach (var (i, type) in ((string[])["NPC/DefaultNPC", "NPC/Police1Weak", "NPC/BlackGangster1", "NPC/SimpleWoman2", "NPC/Soldier2"]).Index())
                ids.Add(Place(type, i * 1.3f - 2.6f, -8.5f));
        if (Time.Now > 1 && ids[0] >= 0)
        {
            Shoot(ids[0], 10, 200);
            Shoot(ids[1], 500);
            Shoot(ids[2], 5);
            Shoot(ids[3], 10, 200, DamageType.Blunt);
            // The first id serves as the mark that the shots have been fired. It fails the test
            // above from now on.
            ids[0] = -1;
        }
    }
}
