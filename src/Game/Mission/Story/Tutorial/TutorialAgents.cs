namespace Ostrel.Zelkor.Mission;

/// <summary>Belongs to the element of the screen that a lesson explains, and notices when the player has used the element.</summary>
public abstract class BaseTutorialAgent : Behaviour, IBean, IPostResolved, IFocusHandler
{
    /// <summary>Whether the agent belongs to the menu, which outlives every scene.</summary>
    internal bool isInGlobalContext;
    [SelectiveString("TutorialUIElements")] internal string agentKey = "";

    /// <summary>The area that is highlighted, if it is larger than this element.</summary>
    internal Element? area;

    /// <summary>Draws the player's eye to the thing during the lesson.</summary>
    internal IAttentionAnimator? additionalAnimator;

    [Inject] private ITutorialManager tutorialManager = null!;

    public string AgentKey => agentKey;
    public bool IsAgentInFocus { get; private set; }
    public bool IsAgentActive => Object.IsActiveInHierarchy;
    public virtual Element Area => area ?? Need<Element>();
    public Canvas? ParentCanvas => Area.Canvas;

    /// <summary>Whether the lesson is about this thing now.</summary>
    public bool IsActive { get; private set; }

    public virtual void PostResolved() => tutorialManager.TutorialAgentResolved(this);

    public void OnFocus()
    {
        IsAgentInFocus = true;
        if (IsActive && IsAgentActive) tutorialManager.TutorialAgentFocus(this);
    }

    public void OnFocusLost()
    {
        IsAgentInFocus = false;
        if (IsActive) tutorialManager.TutorialAgentFocusLost(this);
    }

    public virtual void ActivateAgent()
    {
        IsActive = true;
        additionalAnimator?.NeedAtention = true;
    }

    public virtual void DisableAgent()
    {
        IsActive = false;
        additionalAnimator?.NeedAtention = false;
    }

    protected virtual void AgentProcesed()
    {
        if (!IsActive) return;
        tutorialManager.TutorialAgentProcessed(this);
        DisableAgent();
    }

    protected override void OnCheck() => Require(agentKey.Length > 0);

    protected override void OnEnable()
    {
        if (IsActive && IsAgentInFocus) tutorialManager.TutorialAgentFocus(this);
    }

    protected override void OnDisable()
    {
        if (IsActive) tutorialManager.TutorialAgentFocusLost(this);
    }
}

/// <summary>Waits until the player presses it, with the mouse or a key.</summary>
public sealed class ClickTutorialAgent : BaseTutorialAgent
{
    public override void PostResolved()
    {
        base.PostResolved();
        Need<Button>().Clicked += AgentProcesed;
    }
}

/// <summary>Waits until something has come about, in whatever way.</summary>
public sealed class OutcomeTutorialAgent : BaseTutorialAgent
{
    internal Func<bool> isDone = null!;

    /// <summary>Provides what the player is going to need.</summary>
    internal Action? prepare;

    public override void ActivateAgent()
    {
        prepare?.Invoke();
        base.ActivateAgent();
    }

    protected override void OnFrame() => Look();

    /// <summary>Some things disappear when they are used, so this counts as done.</summary>
    protected override void OnDisable()
    {
        Look();
        base.OnDisable();
    }

    private void Look()
    {
        if (IsActive && isDone()) AgentProcesed();
    }
}

/// <summary>Waits until the player kicks something.</summary>
public sealed class KickTutorialAgent : BaseTutorialAgent, IFactReceiver
{
    /// <summary>The button of the kick, which depends on the player's choice.</summary>
    internal Func<Element?> button = null!;

    public override Element Area => button() ?? base.Area;

    public void ReceiveEvent(KickObjectContainer fact) => AgentProcesed();
}

/// <summary>Waits until the player has used each of these controls for a while. Several short times count like a long one.</summary>
public sealed class InputTutorialAgent : BaseTutorialAgent
{
    internal InputType[] trackedInputs = [];

    /// <summary>In seconds.</summary>
    internal float trackTime = 1;

    [Inject] private IInputManager inputManager = null!;

    private readonly List<InputTracker> trackers = [];

    public override void ActivateAgent()
    {
        LetGo();
        base.ActivateAgent();
        foreach (var type in trackedInputs)
        {
            var tracker = new InputTracker(type);
            inputManager.SubscribeToInputEvent(type, tracker.Hear, true);
            trackers.Add(tracker);
        }
    }

    public override void DisableAgent()
    {
        LetGo();
        base.DisableAgent();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(trackedInputs.Length > 0 && trackTime >= 0);
    }

    protected override void OnFrame()
    {
        if (trackers.Count == 0) return;
        for (var i = trackers.Count - 1; i >= 0; i--)
            if (trackers[i].IsThrough(trackTime)) LetGo(i);
        if (trackers.Count == 0) AgentProcesed();
    }

    private void LetGo()
    {
        for (var i = trackers.Count - 1; i >= 0; i--) LetGo(i);
    }

    private void LetGo(int index)
    {
        inputManager.UnsubscribeFromInputEvent(trackers[index].InputType, trackers[index].Hear);
        trackers.RemoveAt(index);
    }

    /// <summary>A channel tells only changes, so the time that it is held is counted here.</summary>
    private sealed class InputTracker(InputType inputType)
    {
        private float value, currentHoldTime;
        private bool wasUsed;

        public InputType InputType => inputType;

        public void Hear(float newValue)
        {
            value = newValue;
            wasUsed |= newValue != 0;
        }

        public bool IsThrough(float trackTime)
        {
            if (value != 0) currentHoldTime += Time.Delta;
            return wasUsed && currentHoldTime >= trackTime;
        }
    }
}

/// <summary>Only shows a text. Other code decides when the lesson goes on.</summary>
public sealed class SimpleHintTutorialAgent : BaseTutorialAgent;
