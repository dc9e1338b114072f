namespace Ostrel.Zelkor.Mission;

/// <summary>Sits on what a lesson is about, and knows when the player has used it. Its view tells it when it can be seen.</summary>
public abstract class BaseTutorialAgent : Behaviour, IBean, IPostResolved, IFocusHandler
{
    /// <summary>It belongs to the menu, which outlives every scene.</summary>
    internal bool isInGlobalContext;
    [SelectiveString("TutorialUIElements")] internal string agentKey = "";

    /// <summary>What the player looks at, if it is more than this.</summary>
    internal Element? area;

    /// <summary>Draws the eye to it while it is the matter.</summary>
    internal IAttentionAnimator? additionalAnimator;

    [Inject] private ITutorialManager tutorialManager = null!;

    public string AgentKey => agentKey;
    public bool IsAgentInFocus { get; private set; }
    public bool IsAgentActive => Object.IsActiveInHierarchy;
    public virtual Element Area => area ?? Need<Element>();
    public Canvas? ParentCanvas => Area.Canvas;

    /// <summary>Whether the lesson is about it.</summary>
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

/// <summary>Press it, by whatever means.</summary>
public sealed class ClickTutorialAgent : BaseTutorialAgent
{
    public override void PostResolved()
    {
        base.PostResolved();
        Need<Button>().Clicked += AgentProcesed;
    }
}

/// <summary>Something must come about, and nobody minds how the player does it.</summary>
public sealed class OutcomeTutorialAgent : BaseTutorialAgent
{
    internal Func<bool> isDone = null!;

    /// <summary>Lays out what he is going to need, so that he does not have to look for it.</summary>
    internal Action? prepare;

    public override void ActivateAgent()
    {
        prepare?.Invoke();
        base.ActivateAgent();
    }

    protected override void OnFrame() => Look();

    /// <summary>What has been used often goes away.</summary>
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

/// <summary>Kick something.</summary>
public sealed class KickTutorialAgent : BaseTutorialAgent, IFactReceiver
{
    /// <summary>The button that the player has given to it.</summary>
    internal Func<Element?> button = null!;

    public override Element Area => button() ?? base.Area;

    public void ReceiveEvent(KickObjectContainer fact) => AgentProcesed();
}

/// <summary>Use each of these controls for a while. Several short times count like a long one.</summary>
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

/// <summary>Only says something. Others know when it has been understood.</summary>
public sealed class SimpleHintTutorialAgent : BaseTutorialAgent;
