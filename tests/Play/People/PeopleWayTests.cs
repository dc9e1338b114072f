/*
 * Sends groups of people through the emptied city and counts how their walks end. Send spawns each
 * group on the pavement, gives its members a behaviour that makes them go where they are told, and
 * steps the game until all are done or Patience runs out. A Walker watches one of them: Look must
 * be called once per step of 0.1 s, because it renews the target and keeps time by counting its
 * calls. The tallies decide at the end, and single failures are written to the output with their
 * places.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>People who act on their own find their way through the city.</summary>
public sealed class PeopleWayTests(ITestOutputHelper output) : CityPlay
{
    private const int Many = 24;

    /// <summary>The farthest are a hundred metres from where they go, and nobody runs straight there.</summary>
    private const float Patience = 60;

    /// <summary>
    /// A key for a behaviour that Send adds to the manager. It has to be there before
    /// SetNPCBehaviour asks for it.
    /// </summary>
    private const NPCBehaviourType Obeys = (NPCBehaviourType)99;

    /// <summary>
    /// Four rounds of 24 make 96 people. At most one may be late, at most one stuck, and at least
    /// 87 must arrive.
    /// </summary>
    [Fact, Trait("Begins", "First")]
    public void Sent_anywhere_near_they_arrive_or_say_that_they_cannot() => Send(rounds: 4, seed: 3);

    /// <summary>
    /// Nine rounds of 24 make 216 for each seed, 1080 over the five. Each seed allows four late and
    /// four stuck, and needs 195 arrivals.
    /// </summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8)]
    public void A_thousand_are_sent(int seed) => Send(rounds: 9, seed);

    private void Send(int rounds, int seed)
    {
        var people = game.Ask<INPCManager>();
        var manager = (NPCManager)people;
        manager.behaviours = [.. manager.behaviours, new(Obeys, new("Obeys") { { "Listen", [] } })];
        game.Ask<INpcMaintainer>().MaxActiveNpc = 100;
        // The streets are empty, so that only a bad way can hold them up. There are other tests for cars and crowds.
        game.SendEverybodyHome();
        game.Desert();
        // People may hurt the player, who stands in their way. If he died, the game would stop to ask him something.
        player.FreezeHp(true);
        var random = new RandomSource(seed);
        var (arrived, refused, fallen, late, stuck) = (0, 0, 0, 0, 0);
        for (var round = 0; round < rounds; round++)
        {
            var walkers = new Walker[Many];
            for (var i = 0; i < Many; i++)
            {
                var (from, to) = (Anywhere(random, 40, CityScene.Pavement), Anywhere(random, 60));
                var id = people.SpawnSmartNPC("NPC/DefaultNPC", from, Quaternion.Identity);
                people.SetNPCBehaviour(id, Obeys);
                // Without this, somebody who strays into an inactive sector could vanish before
                // his walk is counted.
                people.SetNPCRemovableInactiveSector(id, false);
                walkers[i] = new(manager.Find(id)!, to);
            }
            for (var time = 0f; time < Patience && !Array.TrueForAll(walkers, static walker => walker.IsDone); time += 0.1f)
            {
                game.Run(0.1f);
                foreach (var walker in walkers) walker.Look();
                // At a scale of zero nobody would move, and all would look late. The views that
                // are open tell what has stopped the game.
                Assert.True(Time.Scale > 0, $"The game has stopped for {string.Join(", ", game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()))}.");
            }
            foreach (var walker in walkers)
            {
                // The order counts. One who has arrived may stand still or be knocked down
                // afterwards, and must still pass for arrived.
                if (walker.HasArrived) arrived++;
                else if (walker.HasFallen) fallen++;
                else if (walker.Refuses) refused++;
                else
                {
                    late++;
                    output.WriteLine($"Late: {walker.From} to {walker.To}, at {walker.Npc.GetInstancePosition()}");
                }
                // Counted on top of the outcome above: somebody may have been stuck for three
                // seconds and arrived all the same.
                if (walker.Stuck > 2)
                {
                    stuck++;
                    output.WriteLine($"Stuck for {walker.Stuck:0.0} s at {walker.StuckAt}, {walker.From} to {walker.To}, beside {walker.Beside}");
                }
                people.ForcedRemoveObjectByID(walker.Npc.GetInstanceID());
            }
        }
        var result = $"{arrived} arrived, {refused} said that they cannot, {fallen} were knocked down on the way, {late} were late; {stuck} ran against a wall";
        output.WriteLine(result);
        // Whole numbers are divided here, so 96 / 50 gives 1 and 216 / 50 gives 4.
        var sent = rounds * Many;
        // One or two may need a moment to get past each other in a narrow place.
        Assert.True(late <= sent / 50 && stuck <= sent / 50 && arrived >= sent * 0.9f, result);
    }

    private Vector3 Anywhere(RandomSource random, float radius, NavAreas areas = default)
    {
        while (true)
        {
            // A random offset may lie in a building or in water, so it is drawn again until there
            // is walkable ground within 6 of it. The loop has no other end.
            var way = random.InCircle() * radius;
            if (Navigation.Nearest(CityScene.Walker, player.GetPlayerPosition() + new Vector3(way.X, 0, way.Y), 6, out var point, areas)) return point;
        }
    }

    private sealed class Walker(INpcContainer npc, Vector3 to)
    {
        /// <summary>
        /// The place from which standing still is measured. It moves along only when he has got
        /// 0.35 away from it.
        /// </summary>
        private Vector3 last = npc.GetInstancePosition();
        private float still;

        public INpcContainer Npc => npc;
        public Vector3 From { get; } = npc.GetInstancePosition();
        public Vector3 To => to;
        public float Stuck { get; private set; }
        public Vector3 StuckAt { get; private set; }
        public string Beside { get; private set; } = "";
        public bool HasArrived { get; private set; }

        /// <summary>A car has met him.</summary>
        public bool HasFallen { get; private set; }

        /// <summary>
        /// Standing for more than three seconds is not enough: he must also have given up wanting
        /// to go. One who still wants to is stuck or held up.
        /// </summary>
        public bool Refuses => still > 3 && !npc.Controller.WantsToGo;
        public bool IsDone => HasArrived || HasFallen || Refuses;

        public void Look()
        {
            // Once set it stays set, even if he gets up again. It comes before the early return,
            // so a fall after arriving is noted too.
            HasFallen |= npc.CurrentState == NPCState.Ragdoll;
            if (IsDone || !npc.Controller.IsSetuped) return;
            npc.Controller.SetMovementPoint(to);
            var here = npc.GetInstancePosition();
            if (Vector3.Distance(here, to) < 2) HasArrived = true;
            // Small steps add up. At 0.1 m per look, three looks raise the time to 0.3 s, and the
            // fourth, 0.4 m away, sets it back to zero.
            still = Vector3.Distance(here, last) < 0.35f ? still + 0.1f : 0;
            if (still == 0) last = here;
            // Keeps the longest halt and its place, and takes no notice of any up to a second.
            // Waiting beside a vehicle does not count, since the way itself is not to blame.
            if (still > MathF.Max(Stuck, 1) && npc.Controller.WantsToGo && !IsHeldUp(here)) (Stuck, StuckAt, Beside) = (still, here, WhatStandsAt(here));
        }

        private string WhatStandsAt(Vector3 here)
        {
            var found = new Collider[16];
            // Overlap returns how many places of the array it has filled, at most 16, and the rest
            // is left out. His own body is within reach as well and must not be named.
            return string.Join(", ", found.Take(Physics.Overlap(Form.Sphere(here + Vector3.UnitY, 1), found)).Select(static one => one.Object.Root).Where(one => one != npc.Presenter.GetTransform().Object.Root)
                .Select(static one => one.Name).Distinct());
        }

        /// <summary>Cars and people move on again.</summary>
        private static bool IsHeldUp(Vector3 here) => !Physics.IsFree(Form.Sphere(here + Vector3.UnitY, 2), new QueryFilter(GameLayers.Vehicles));
    }
}
