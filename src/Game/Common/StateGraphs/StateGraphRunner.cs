namespace Ostrel.Zelkor.Common;

/// <summary>
/// Runs a graph for one owner: cars, people and bosses derive their controllers from it. In each frame the current state's actions run,
/// then its transitions are tried until one leads somewhere; the new state acts from the next frame on.
/// </summary>
public abstract class StateGraphRunner<TController> where TController : StateGraphRunner<TController>
{
    private GraphState<TController>? currentState;
    private int starts;

    public GraphState<TController>? CurrentState => currentState;

    /// <summary>Whether the owner can still be asked and ordered about. An action may have ended it.</summary>
    protected virtual bool CanGoOn => true;

    /// <summary>Begins a graph. The rest of this frame's round belongs to the old graph and is dropped.</summary>
    protected void Begin(StateGraph<TController>? graph)
    {
        starts++;
        currentState = graph?.StartState;
    }

    /// <summary>Called whenever a state begins, even if it is the same one again. Forget here what belonged to the state before.</summary>
    protected abstract void OnStateEntered();

    /// <summary>One round. Nothing happens without a graph.</summary>
    protected void RunGraph()
    {
        if (currentState is not { } state) return;
        var start = starts;
        foreach (var action in state.Actions)
        {
            if (!CanGoOn || start != starts) return;
            action.DoAction((TController)this);
        }
        foreach (var transition in state.Transitions)
        {
            if (!CanGoOn || start != starts) return;
            var target = AllAgree(transition.Decisions) ? transition.TrueState : transition.FalseState;
            // A decision may have begun another graph.
            if (start != starts || TransitionToState(target)) return;
        }
    }

    /// <summary>Begins the next state. Returns false if there is none.</summary>
    public bool TransitionToState(GraphState<TController>? nextState)
    {
        if (nextState is null) return false;
        currentState = nextState;
        OnStateEntered();
        return true;
    }

    private bool AllAgree(StateDecision<TController>[] decisions)
    {
        foreach (var decision in decisions)
            if (!decision.GetDecision((TController)this)) return false;
        return true;
    }
}
