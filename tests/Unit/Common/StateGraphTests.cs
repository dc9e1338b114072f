/*
 * Checks how a runner walks through a graph of states: a round performs the actions of the current
 * state, then asks its decisions in order until one leads somewhere. The actions and decisions
 * here write into the Heard list of the walker, so a round can be compared as one line of text,
 * with a question mark after each decision. Some also carry a hook that disturbs the walker in the
 * middle of a round. The last test looks through the game's own actions and decisions by
 * reflection.
 */
using System.Collections;
using System.Reflection;
using static Ostrel.Zelkor.Common.StateWords<Ostrel.Zelkor.Unit.StateGraphTests.Walker>;

namespace Ostrel.Zelkor.Unit;

public class StateGraphTests
{
    internal sealed class Walker : StateGraphRunner<Walker>
    {
        public readonly List<string> Heard = [];
        public int Entered;
        public bool Gone;

        /// <summary>
        /// Tests set Gone from inside an action to make the owner end halfway through a round.
        /// </summary>
        protected override bool CanGoOn => !Gone;
        protected override void OnStateEntered() => Entered++;
        /// <summary>
        /// Opens the inherited Begin to the tests, which need it from outside and from hooks.
        /// </summary>
        public new void Begin(StateGraph<Walker>? graph) => base.Begin(graph);

        /// <summary>What was done and asked in one round.</summary>
        public string Round()
        {
            // Cleared first, so the answer covers this round alone.
            Heard.Clear();
            RunGraph();
            return string.Join(' ', Heard);
        }
    }

    /// <summary>
    /// The word is written before the hook runs, so it is heard even if the hook ends the round.
    /// </summary>
    private sealed class Say(string word, Action<Walker>? also = null) : StateAction<Walker>
    {
        public override void DoAction(Walker walker)
        {
            walker.Heard.Add(word);
            also?.Invoke(walker);
        }
    }

    private sealed class Ask(string word, bool answer, Action<Walker>? also = null) : StateDecision<Walker>
    {
        public override bool GetDecision(Walker walker)
        {
            walker.Heard.Add(word + "?");
            also?.Invoke(walker);
            return answer;
        }
    }

    private static Walker Begun(StateGraph<Walker> graph)
    {
        var walker = new Walker();
        walker.Begin(graph);
        return walker;
    }

    [Fact]
    public void A_new_state_acts_from_the_next_round_on()
    {
        // The first round already moves on to B but does not perform B's action; that waits for
        // the second. B has no way out, so it repeats.
        var walker = Begun(new("Test") { { "A", Do(new Say("a"), new Say("b")), Then("B") }, { "B", Do(new Say("c")) } });
        Assert.Equal("a b", walker.Round());
        Assert.Equal("c", walker.Round());
        Assert.Equal("c", walker.Round());
    }

    [Fact]
    public void The_first_no_ends_the_asking_and_ways_to_nowhere_are_passed_over()
    {
        var walker = Begun(new("Test")
        {
            { "A", Do(), WhenAll([new Ask("yes", true), new Ask("no", false), new Ask("never", true)], go: "A"), When(new Ask("open", true), otherwise: "A"), When(new Ask("last", false), otherwise: "B"), When(new Ask("late", true), go: "A") },
            { "B", Do() },
        });
        // The first way fails at "no", so "never" is not asked. "open" says yes but names no
        // target for yes, so asking goes on. "last" says no and leads to B, which leaves "late"
        // unasked.
        Assert.Equal("yes? no? open? last?", walker.Round());
        Assert.Equal("B", walker.CurrentState!.Name);
    }

    [Fact]
    public void The_way_back_into_the_same_state_is_a_way()
    {
        var walker = Begun(new("Test") { { "A", Do(), Then("A"), When(new Ask("never", true), go: "A") } });
        // Going from A to A counts as a way taken: the decision behind it is not reached.
        Assert.Equal("", walker.Round());
        // One entry in total for the start and the way back together.
        Assert.Equal(1, walker.Entered);
    }

    [Fact]
    public void Another_graph_begun_on_the_way_ends_the_round()
    {
        StateGraph<Walker> other = new("Other") { { "O", Do(new Say("o")), When(new Ask("o", true), go: "O") } };
        var byAction = Begun(new("Test") { { "A", Do(new Say("a", w => w.Begin(other)), new Say("b")), Then("A") } });
        // Beginning the other graph drops both the second action and the way to A; the new graph
        // speaks only in the next round.
        Assert.Equal("a", byAction.Round());
        Assert.Equal("o o?", byAction.Round());
        var byDecision = Begun(new("Test") { { "A", Do(), When(new Ask("a", true, w => w.Begin(other)), go: "A") } });
        Assert.Equal("a?", byDecision.Round());
        // The decision said yes to A, but the graph begun while it was asked wins over that
        // answer.
        Assert.Equal("O", byDecision.CurrentState!.Name);
    }

    [Fact]
    public void An_owner_that_ended_is_not_ordered_about()
    {
        var walker = Begun(new("Test") { { "A", Do(new Say("a", w => w.Gone = true), new Say("b")), When(new Ask("c", true), go: "A") } });
        // Neither the second action nor the decision is reached once CanGoOn turns false.
        Assert.Equal("a", walker.Round());
    }

    [Fact]
    public void A_graph_that_makes_no_sense_says_why()
    {
        Assert.Contains("'Nowhere'", Assert.Throws<ArgumentException>(() => Begun(new("Test") { { "A", Do(), Then("Nowhere") } })).Message);
        // The only way into B is from B itself, so it can never be reached from the first state.
        Assert.Contains("'B'", Assert.Throws<ArgumentException>(() => Begun(new("Test") { { "A", Do() }, { "B", Do(), Then("B") } })).Message);
        Assert.Contains("two states", Assert.Throws<ArgumentException>(() => Begun(new("Test") { { "A", Do() }, { "A", Do() } })).Message);
    }

    /// <summary>The graphs belong to all minds of all games in this process.</summary>
    [Fact]
    public void What_minds_share_collects_nothing()
    {
        // Ancestors are compared by their open generic type, because each action or decision
        // closes it over its own kind of owner.
        var shared = typeof(CarBehaviourController).Assembly.GetTypes().Where(static type => Ancestors(type).Any(static one =>
            one.IsGenericType && (one.GetGenericTypeDefinition() == typeof(StateAction<>) || one.GetGenericTypeDefinition() == typeof(StateDecision<>))));
        // Such objects serve many owners at once, so a list filled in one of them would mix their
        // data. Arrays are collections too and are let through on purpose.
        Assert.DoesNotContain(shared.SelectMany(static type => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)),
            static field => !field.FieldType.IsArray && field.FieldType.IsAssignableTo(typeof(ICollection)));
    }

    /// <summary>
    /// Starts at the base type, so a type is not counted among its own ancestors.
    /// </summary>
    private static IEnumerable<Type> Ancestors(Type type)
    {
        for (var one = type.BaseType; one is not null; one = one.BaseType) yield return one;
    }
}
