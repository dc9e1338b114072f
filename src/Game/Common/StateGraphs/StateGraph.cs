namespace Ostrel.Zelkor.Common;

/// <summary>
/// Something done in every frame while its state is current. All runners of a graph share its actions, so an action stores nothing about a
/// single runner.
/// </summary>
public abstract class StateAction<TController>
{
    public abstract void DoAction(TController controller);
}

/// <summary>A question that a transition asks. Decisions are shared like actions. If one has side effects, they happen each time it is asked.</summary>
public abstract class StateDecision<TController>
{
    public abstract bool GetDecision(TController controller);
}

/// <summary>
/// Leads to <see cref="TrueState"/> when all decisions say yes (also when there are none), else to <see cref="FalseState"/>. If that state is
/// missing, the next transition is tried.
/// </summary>
public sealed class StateTransition<TController>(StateDecision<TController>[] decisions)
{
    public StateDecision<TController>[] Decisions => decisions;
    public GraphState<TController>? TrueState { get; internal set; }
    public GraphState<TController>? FalseState { get; internal set; }
}

/// <summary>A state: what is done while it lasts, and its transitions in the order in which they are tried.</summary>
public sealed class GraphState<TController>(string name, StateAction<TController>[] actions, StateTransition<TController>[] transitions)
{
    public string Name => name;
    public StateAction<TController>[] Actions => actions;
    public StateTransition<TController>[] Transitions => transitions;
    public override string ToString() => name;
}

/// <summary>
/// What somebody does by itself, for any kind of owner. It is written down state by state, and the first one is where everybody begins:
/// <code>
/// new StateGraph&lt;NPCBehaviourController&gt;("Coward")
/// {
///     { "Run", Do(run), When(far, go: "Breathe") },
///     { "Breathe", Do(stand), When(near, go: "Run"), When(calm, go: "Run", otherwise: "Breathe") },
/// }
/// </code>
/// The short words come from <c>using static StateWords&lt;NPCBehaviourController&gt;</c>.
/// </summary>
public sealed class StateGraph<TController>(string name) : System.Collections.IEnumerable
{
    private readonly List<(string Name, StateAction<TController>[] Actions, StateWay<TController>[] Ways)> written = [];
    private GraphState<TController>? start;

    public string Name => name;

    /// <summary>The first state. When it is first read, the states are joined by their names; that fails for a graph with mistakes.</summary>
    public GraphState<TController> StartState => start ??= Join();

    public void Add(string state, StateAction<TController>[] actions, params StateWay<TController>[] ways) => written.Add((state, actions, ways));

    private GraphState<TController> Join()
    {
        var states = new Dictionary<string, GraphState<TController>>();
        foreach (var (state, actions, ways) in written)
            if (!states.TryAdd(state, new(state, actions, [.. ways.Select(way => new StateTransition<TController>(way.Decisions))])))
                throw new ArgumentException($"The graph '{name}' has two states '{state}'.");
        if (states.Count == 0) throw new ArgumentException($"The graph '{name}' has no state.");

        var reached = new HashSet<string> { written[0].Name };
        foreach (var (state, _, ways) in written)
            for (var i = 0; i < ways.Length; i++)
            {
                states[state].Transitions[i].TrueState = Find(state, ways[i].Go);
                states[state].Transitions[i].FalseState = Find(state, ways[i].Otherwise);
            }
        if (states.Keys.FirstOrDefault(state => !reached.Contains(state)) is { } lost)
            throw new ArgumentException($"No way leads to '{lost}' in the graph '{name}'.");
        return states[written[0].Name];

        GraphState<TController>? Find(string from, string? to)
        {
            if (to is null) return null;
            if (!states.TryGetValue(to, out var target)) throw new ArgumentException($"'{from}' leads to '{to}', which the graph '{name}' does not have.");
            if (from != to) reached.Add(to);
            return target;
        }
    }

    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => written.GetEnumerator();
}

/// <summary>A transition as it is written down, with the names of the states that it leads to.</summary>
public readonly record struct StateWay<TController>(StateDecision<TController>[] Decisions, string? Go, string? Otherwise);

/// <summary>The words in which graphs are written.</summary>
public static class StateWords<TController>
{
    public static StateAction<TController>[] Do(params StateAction<TController>[] actions) => actions;

    public static StateWay<TController> When(StateDecision<TController> decision, string? go = null, string? otherwise = null) =>
        new([decision], go, otherwise);

    /// <summary>All decisions must say yes. After the first no, the others are not asked.</summary>
    public static StateWay<TController> WhenAll(StateDecision<TController>[] decisions, string? go = null, string? otherwise = null) =>
        new(decisions, go, otherwise);

    /// <summary>Leads on without a condition. Use it as the last transition of a state that lasts a single frame.</summary>
    public static StateWay<TController> Then(string go) => new([], go, null);
}
