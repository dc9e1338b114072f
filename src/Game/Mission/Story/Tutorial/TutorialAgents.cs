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

    /// <summary>Provides what the player is going to need.</summary>
    internal Action? prepare;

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
        prepare?.Invoke();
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

/// <summary>Waits until the player presses it.</summary>
public sealed class ClickTutorialAgent : BaseTutorialAgent, IPointerDown, IPointerUp
{
    /// <summary>Seconds for which a button of the lesson can still be seen after it was used. They are real ones, because the game stands still in menus.</summary>
    private const float HideDelay = 0.1f;

    /// <summary>The button only exists for the lesson, and can be seen as long as that lasts.</summary>
    internal bool onlyTutorialButton;

    /// <summary>Whether it takes a full click, or its key. Otherwise it is enough to let go of the mouse, even beside the button.</summary>
    internal bool agentProcesedOnClick;

    /// <summary>Whether the player has got there in another way, such as with a key.</summary>
    internal Func<bool>? isDone;

    private bool isPointerDown;

    public override void PostResolved()
    {
        base.PostResolved();
        if (agentProcesedOnClick) Need<Button>().Clicked += AgentProcesed;
    }

    public override void ActivateAgent()
    {
        base.ActivateAgent();
        if (onlyTutorialButton) Object.IsActive = true;
    }

    public override void DisableAgent()
    {
        base.DisableAgent();
        if (!onlyTutorialButton) return;
        if (IsAgentActive) AfterReal(HideDelay, Hide);
        else Hide();
    }

    void IPointerDown.OnPointerDown(Pointer pointer) => isPointerDown = true;

    void IPointerUp.OnPointerUp(Pointer pointer)
    {
        if (isPointerDown && !agentProcesedOnClick) AgentProcesed();
        isPointerDown = false;
    }

    protected override void OnFrame()
    {
        if (IsActive && isDone?.Invoke() == true) AgentProcesed();
    }

    protected override void OnDisable()
    {
        isPointerDown = false;
        // The page may close before the button is hidden.
        if (onlyTutorialButton) Hide();
        base.OnDisable();
    }

    private void Hide()
    {
        if (!IsActive) Object.IsActive = false;
    }
}

/// <summary>Waits until something has come about, in whatever way.</summary>
public sealed class OutcomeTutorialAgent : BaseTutorialAgent
{
    internal Func<bool> isDone = null!;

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
