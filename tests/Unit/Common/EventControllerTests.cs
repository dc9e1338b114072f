/*
 * Pins down whom an event reaches, and in what order, when listeners come, go, die or fail. The
 * listeners write a letter and the event's value into one shared list; Raise sends a Rain event
 * and returns what was written, and Take empties the list for the next check. Scene and global
 * listeners are kept apart: unloading the scene drops the first and leaves the second.
 */
using System.Runtime.CompilerServices;

namespace Ostrel.Zelkor.Tests;

public sealed class EventControllerTests
{
    private readonly EventController<Weather, Degrees> events = new();
    private readonly List<string> heard = [];
    private readonly TestWorld test = new();

    [Fact]
    public void The_newest_hears_first_scene_before_global_and_only_the_exact_event()
    {
        events.AddListener<Rain>(P, EventContextType.Scene);
        events.AddListener<Rain>(Q, EventContextType.Scene);
        events.AddListener<Rain>(P, EventContextType.Scene); // known already
        events.AddListener<Rain>(S, EventContextType.Global);
        events.AddListener<Weather>(Never, EventContextType.Global);
        // P was added again after Q but keeps its old place. Had it moved to the end, it would be
        // heard before Q.
        Assert.Equal("Q1 P1 S1", Raise(1));
        events.RemoveListener<Rain>(Q, EventContextType.Global); // stands in the other list
        events.RemoveListener<Rain>(P, EventContextType.Scene);
        Assert.Equal("Q5 S5", Raise(5));
        events.RaiseEvent<Weather>(default); // the base class is an event of its own
        Assert.Equal("!", Take());
    }

    [Fact]
    public void Listeners_may_change_the_lists_while_they_are_called()
    {
        events.AddListener<Rain>(P, EventContextType.Scene);
        events.AddListener<Rain>(RemovesItselfAndAdds, EventContextType.Scene);
        events.AddListener<Rain>(Q, EventContextType.Scene);
        // Q is the newest, so it comes first. P still gets its turn although the listener before
        // it has just left the list. R joined the scene list too late for this event, but the
        // global list had not begun yet, so S is heard.
        Assert.Equal("Q1 once1 P1 S1", Raise(1));
        Assert.Equal("R2 Q2 P2 S2", Raise(2));

        events.AddListener<Rain>(EmptiesTheList, EventContextType.Scene);
        // Emptying the scene list ends its round at once: R, Q and P are not called any more,
        // while the global S still is.
        Assert.Equal("empty3 S3", Raise(3));
        Assert.Equal("S4", Raise(4));
    }

    [Fact]
    public void A_listener_that_died_is_forgotten_without_a_second_call_to_others()
    {
        var dead = new Dead();
        var o = test.Add("Dead", o => o.Add(dead));
        events.AddListener<Rain>(dead.Hear, EventContextType.Scene);
        events.AddListener<Rain>(null!, EventContextType.Scene);
        events.AddListener<Rain>(AddsAnother, EventContextType.Scene);
        o.Destroy();
        // The null and the dead listener are passed over. Q, added during this call, has to wait
        // for the next event.
        Assert.Equal("adds1", Raise(1));
        events.AddListener<Rain>(P, EventContextType.Scene);
        // Five listeners have been handed in by now, counting the dead one and the null, and four
        // entries stand in the list.
        Assert.Equal(4, events.GetEventList(typeof(Rain), EventContextType.Scene).Count);
        // The attempt to add Q once more changes nothing, as it is known already.
        Assert.Equal("P2 Q2 adds2", Raise(2));
    }

    [Fact]
    public void An_unloaded_scene_takes_its_listeners_along_and_a_failing_listener_changes_nothing()
    {
        events.AddListener<Rain>(P, EventContextType.Scene);
        events.AddListener<Rain>(S, EventContextType.Global);
        events.AddListener<Rain>(Fails, EventContextType.Global);
        Assert.Throws<InvalidOperationException>(() => Raise(1));
        events.RemoveListener<Rain>(Fails, EventContextType.Global);
        // P1 is left from the failed event: the exception skipped Take, so the list was not
        // emptied. S1 is missing because Fails is newer than S and threw first.
        Assert.Equal("P1 P2 S2", Raise(2));
        events.OnSceneUnload();
        Assert.Equal("S3", Raise(3));
    }

    [Fact]
    public void The_scene_manager_clears_the_living_and_forgets_the_dead()
    {
        var clearing = new List<Action<SceneEventParametrs>>();
        // Keeps the controllers' callbacks in a plain list. That list holds them strongly, so a
        // callback that held on to its controller would keep it alive.
        var scenes = StandIn.Of<ILoadSceneManager>(
            ("AddListener", arguments => { clearing.Add((Action<SceneEventParametrs>)arguments[0]!); return null; }),
            ("RemoveListener", arguments => { clearing.Remove((Action<SceneEventParametrs>)arguments[0]!); return null; }));
        var kept = new EventController<Weather, Degrees>(scenes, autoUnloadSceneEvents: true);
        kept.AddListener<Rain>(P, EventContextType.Scene);
        LeaveOneBehind(scenes);
        GC.Collect();
        // Goes through a copy, because a callback whose controller is gone takes itself off the
        // list meanwhile.
        foreach (var listener in clearing.ToArray()) listener(default);
        kept.RaiseEvent<Rain>(new(1));
        Assert.Empty(heard);
        // Two callbacks were registered; only that of the living controller remains.
        Assert.Single(clearing);
    }

    /// <summary>
    /// Must not be inlined: the caller's frame could then still hold the new controller, and the
    /// collection would not take it.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void LeaveOneBehind(ILoadSceneManager scenes) => _ = new EventController<Weather, Degrees>(scenes, autoUnloadSceneEvents: true);

    [Fact]
    public void Raising_an_event_to_twenty_listeners_allocates_nothing()
    {
        var sum = 0;
        for (var i = 0; i < 20; i++)
        {
            // Each listener needs a copy of its own. Sharing i, all twenty would add 20, and 400 %
            // 190 leaves 20.
            var weight = i;
            events.AddListener<Rain>(degrees => sum += weight * degrees.Value, EventContextType.Scene);
        }
        TestWorld.AssertNoGarbage(() => events.RaiseEvent<Rain>(new(1)));
        // The weights 0 to 19 add up to 190, so the rest is 0 however often the event was raised
        // during the measurement.
        Assert.Equal(0, sum % 190);
    }

    private void P(Degrees value) => heard.Add($"P{value.Value}");
    private void Q(Degrees value) => heard.Add($"Q{value.Value}");
    private void R(Degrees value) => heard.Add($"R{value.Value}");
    private void S(Degrees value) => heard.Add($"S{value.Value}");
    private void Never(Degrees value) => heard.Add("!");
    private static void Fails(Degrees value) => throw new InvalidOperationException();

    private void RemovesItselfAndAdds(Degrees value)
    {
        heard.Add($"once{value.Value}");
        events.RemoveListener<Rain>(RemovesItselfAndAdds, EventContextType.Scene);
        events.AddListener<Rain>(R, EventContextType.Scene); // hears from the next event on
        events.AddListener<Rain>(S, EventContextType.Global); // hears this one
    }

    private void AddsAnother(Degrees value)
    {
        heard.Add($"adds{value.Value}");
        events.AddListener<Rain>(Q, EventContextType.Scene);
    }

    private void EmptiesTheList(Degrees value)
    {
        heard.Add($"empty{value.Value}");
        events.OnSceneUnload();
    }

    private string Raise(int value)
    {
        events.RaiseEvent<Rain>(new(value));
        return Take();
    }

    private string Take()
    {
        var all = string.Join(' ', heard);
        heard.Clear();
        return all;
    }

    private sealed class Dead : Behaviour
    {
        /// <summary>
        /// Throws, so that a call to the destroyed object cannot pass unnoticed.
        /// </summary>
        public void Hear(Degrees value) => throw new ObjectDisposedException(nameof(Dead));
    }

    private class Weather : BaseEvent;
    private sealed class Rain : Weather;
    private readonly record struct Degrees(int Value);
}
