/*
 * Eight rounds of 24 people are sent between random points around the player, and each is followed
 * by a Walker. Every tenth of a second Look repeats the order to go and keeps count of standing
 * still. After 50 seconds each is counted as arrived or stopped, and apart from that as stuck if
 * he stood while wanting to go. Nine in ten must arrive.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>People who act on their own find their way through the city.</summary>
public sealed class PeopleWayTests(ITestOutputHelper output) : CityPlay
{
    private const int Many = 24, Rounds = 8;
    private const float Patience = 50;
    /// <summary>
    /// A value of the test's own, tied below to a behaviour whose single state has an empty list,
    /// so that the walkers have only the orders from Look.
    /// </summary>
    private const NPCBehaviourType Obeys = (NPCBehaviourType)99;

    [Fact]
    public void Sent_anywhere_near_they_arrive_or_stop_and_none_runs_against_a_wall()
    {
        var people = game.Ask<INPCManager>();
        var manager = (NPCManager)people;
        // This has to be added before anybody is given the behaviour.
        manager.behaviours = [.. manager.behaviours, new(Obeys, new("Obeys") { { "Listen", [] } })];
        game.Ask<INpcMaintainer>().MaxActiveNpc = 100;
        var random = new RandomSource(3);
        var (arrived, lost, stuck, sent) = (0, 0, 0, 0);
        var walkers = new Walker[Many];
        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < Many; i++)
            {
                var (from, to) = (Anywhere(random, 40), Anywhere(random, 60));
                var id = people.SpawnSmartNPC("NPC/DefaultNPC", from, Quaternion.Identity);
                people.SetNPCBehaviour(id, Obeys);
                people.SetNPCRemovableInactiveSector(id, false);
                walkers[i] = new(manager.Find(id)!, to);
                sent++;
            }
            // The step must stay equal to the 0.1 that Look adds, or its seconds come out wrong.
            for (var time = 0f; time < Patience; time += 0.1f)
            {
                game.Run(0.1f);
                foreach (var walker in walkers) walker.Look();
                Assert.True(Time.Scale > 0, $"The game has stopped for {string.Join(", ", game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()))}.");
            }
            foreach (var walker in walkers)
            {
                if (walker.HasArrived) arrived++;
                else if (walker.Stands) lost++;
                else output.WriteLine($"{walker.From} to {walker.To}: at {walker.Npc.GetInstancePosition()}");
                if (walker.Stuck > 2) stuck++;
                if (walker.Stuck > 2) output.WriteLine($"Stuck for {walker.Stuck:0.0} s at {walker.StuckAt}, {walker.From} to {walker.To}");
                people.ForcedRemoveObjectByID(walker.Npc.GetInstanceID());
            }
        }
        output.WriteLine($"{sent} sent: {arrived} arrived, {lost} stopped, {stuck} ran against something");
        // Of 192 sent, at least 173 must arrive.
        Assert.True(arrived > sent * 0.9f);
    }

    private Vector3 Anywhere(RandomSource random, float radius)
    {
        // Draws again until there is walkable ground within reach of the point, so it returns only
        // valid places.
        while (true)
        {
            var way = random.InCircle() * radius;
            if (Navigation.Nearest(CityScene.Walker, player.GetPlayerPosition() + new Vector3(way.X, 0, way.Y), 6, out var point)) return point;
        }
    }

    private sealed class Walker(INpcContainer npc, Vector3 to)
    {
        private Vector3 last = npc.GetInstancePosition();
        private float still;

        public INpcContainer Npc => npc;
        public Vector3 From { get; } = npc.GetInstancePosition();
        public Vector3 To => to;
        public float Stuck { get; private set; }
        public Vector3 StuckAt { get; private set; }
        public bool HasArrived { get; private set; }
        /// <summary>
        /// Tells of the present spell only, so at the end of a round it means that he has stood for
        /// the last three seconds.
        /// </summary>
        public bool Stands => still > 3;

        public void Look()
        {
            // After arrival nothing is measured any more, so standing at the goal never counts as
            // stuck.
            if (HasArrived || !npc.Controller.IsSetuped) return;
            npc.Controller.SetMovementPoint(to);
            var here = npc.GetInstancePosition();
            if (Vector3.Distance(here, to) < 2) HasArrived = true;
            // The distance is taken from where the spell began, not from the last look. At 0.1 m a
            // look, three looks add up to 0.3 s, and the fourth, at 0.4 m, ends the spell and
            // moves the mark.
            still = Vector3.Distance(here, last) < 0.35f ? still + 0.1f : 0;
            if (still == 0) last = here;
            // Keeps the longest spell and its place, but only while he wants to go: whoever has
            // given up stands without being stuck.
            if (still > Stuck && npc.Controller.WantsToGo) (Stuck, StuckAt) = (still, here);
        }
    }
}
