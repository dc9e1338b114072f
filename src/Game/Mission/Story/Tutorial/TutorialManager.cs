/*
 * Leads the player through one scenario at a time, step by step. Agents register under a key, and
 * InitNextScenarioStep looks up the agent of the next step, activates it and waits. Its focus
 * shows or hides the explanation, and its report in TutorialAgentProcessed moves on, or leaves
 * that to SideRelease. A scenario begins from OnLoad or RunCustomScenario and ends in
 * FinishCurrentScenario or SkipTutorial. These methods share the current scenario, its index and
 * the expected agent, so whatever ends a step must also let go of its agent.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IGameModeManager))]
public sealed class TutorialManager : Announcer<TutorialScenarioEndEvent, TutorialEventParametrs>, ITutorialManager, IPostResolved, ITimeScaleChanger
{
    private const float MinIdleTimeInGameTutorial = 15;

    /// <summary>Seconds that a new scene gets before its lesson begins.</summary>
    private const float Delay = 0.1f;

    internal TutorialScenario[] scenarios = [];
    internal CustomScenario[] customScenarios = [];

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ITutorialView tutorialView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    private readonly Dictionary<string, BaseTutorialAgent> agents = [];
    private Scenario? currentScenario;
    /// <summary>
    /// Stands at -1 before the first step, because InitNextScenarioStep counts up before it reads.
    /// </summary>
    private int currentIndexInScenario = -1;
    private BaseTutorialAgent? currentExpectedAgent;
    private TutorialScenarioElement? currentScenarioElement;
    /// <summary>
    /// The second flag can be true without a running scenario: on a first start, and after a lesson
    /// that was cut short.
    /// </summary>
    private bool agentShow, isTutorialActive;
    private float lastStepTime;
    private Routine? beginning;

    public void PostResolved()
    {
        // Needed even when no tutorial is due, because agents of an unloaded scene must leave the
        // dictionary, or their keys would clash when the scene returns.
        loadSceneManager.AddListener<UnloadSceneEvent>(OnUnload, EventContextType.Global);
        isTutorialActive = gameModeManager.IsTutorialDue();
        if (isTutorialActive) loadSceneManager.AddListener<LoadSceneEvent>(OnLoad, EventContextType.Global);
    }

    public void TutorialAgentResolved(BaseTutorialAgent agent)
    {
        if (!agents.TryAdd(agent.AgentKey, agent))
            throw new InvalidOperationException($"Find dublicate tutorial keys on objects: {agents[agent.AgentKey].Object.Name} and {agent.Object.Name}.");
    }

    public void TutorialAgentProcessed(BaseTutorialAgent agent)
    {
        // A late report from an agent of another step must not move the lesson on.
        if (agent != currentExpectedAgent) return;
        // Cleared before the next step begins, so LetGo does not disable this agent. It does that
        // itself after this call.
        currentExpectedAgent = null;
        if (currentScenarioElement!.WaitSidedRelease)
        {
            tutorialView.ToggleDescription(false);
            return;
        }
        tutorialView.Close();
        InitNextScenarioStep();
    }

    public void SideRelease()
    {
        // Does not ask whether the agent has reported. If it is still expected, the next step lets
        // go of it.
        if (currentScenario is null || currentScenarioElement is not { WaitSidedRelease: true }) return;
        tutorialView.Close();
        InitNextScenarioStep();
    }

    /// <summary>
    /// The scenario and its current element are kept, because SideRelease tests both. From the step
    /// with index 3 the index goes to -1, and the next SideRelease shows index 0.
    /// </summary>
    public void BackToStart()
    {
        if (currentScenario is null) return;
        tutorialView.Close();
        LetGo();
        (currentIndexInScenario, agentShow) = (-1, false);
    }

    public void TutorialAgentFocus(BaseTutorialAgent agent)
    {
        if (isTutorialActive && agent == currentExpectedAgent && !agentShow) HandleAgent();
    }

    public void TutorialAgentFocusLost(BaseTutorialAgent agent)
    {
        if (!isTutorialActive || agent != currentExpectedAgent || !agentShow) return;
        tutorialView.Close();
        // The step itself goes on, so the explanation returns when the agent regains focus.
        agentShow = false;
    }

    public event Action? GameTutorialSkipped;

    public void SkipTutorial()
    {
        tutorialView.Close();
        (currentScenario, currentIndexInScenario, agentShow, isTutorialActive) = (null, -1, false, false);
        LetGo();
        // Later scenes begin no lesson any more, but RunCustomScenario still can. No end event is
        // raised here; that is left to FinishCurrentScenario.
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnLoad, EventContextType.Global);
        timeScaleManager.Resume(this);
    }

    public void SkipGameTutorial()
    {
        if (currentScenario is not { IsGameTutorial: true }) return;
        // Finishing comes first, for its end event and because SkipTutorial would clear the
        // scenario. A lesson cut short leaves isTutorialActive true, which SkipTutorial then turns
        // off.
        FinishCurrentScenario();
        SkipTutorial();
        GameTutorialSkipped?.Invoke();
        analyticsManager.SendEvent(AnalyticsEventType.TutorialSkipped);
        gameModeManager.RunGameMode(GameModeType.GlobalGame);
    }

    public bool IsTutorialShowing() => agentShow;
    public bool IsTutorialActive() => isTutorialActive;

    public void RunCustomScenario(string scenarioName)
    {
        var found = Array.Find(customScenarios, scenario => scenario.CustomScenarioType == scenarioName);
        if (found is null) World.Report(new KeyNotFoundException($"Nobody teaches \"{scenarioName}\"."), this);
        // If the lesson does not exist, the menu must not be locked: nothing would unlock it.
        if (found is null or { IsPassed: true }) return;
        if (currentScenario is not null) FinishCurrentScenario();
        // A delayed beginning that is still waiting would otherwise push the new lesson one step
        // too far.
        beginning?.Stop();
        Begin(found);
        InitNextScenarioStep();
    }

    public bool IsFinalScenarioElement() => currentScenario is null || currentScenarioElement == currentScenario.ScenarioElements[^1];

    protected override void OnFrame()
    {
        if (!isTutorialActive || currentScenario is not { IsGameTutorial: true }) return;
        var isIdle = Time.Now - lastStepTime > MinIdleTimeInGameTutorial;
        tutorialView.ToggleGameTutorialSkipButton(isIdle);
        if (!isIdle) return;
        // The view is opened even if the agent is out of sight, so that the skip button can be
        // reached. Text and pointer appear when the agent can be seen.
        tutorialView.Open();
        var isSeen = currentExpectedAgent is { IsAgentInFocus: true, IsAgentActive: true };
        tutorialView.ToggleDescription(isSeen);
        tutorialView.TogglePointer(isSeen);
    }

    private void OnLoad(SceneEventParametrs loaded)
    {
        if (loaded.LoadMode != SceneLoadMode.Alone) return;
        if (Array.Find(scenarios, scenario => scenario.ScenarioScene == loaded.Scene?.Name && !scenario.IsPassed) is { } found) Begin(found);
        // Without a matching scenario, a lesson that is already running goes on with its next step
        // after the delay.
        if (currentScenario is null) return;
        isTutorialActive = true;
        beginning?.Stop();
        beginning = Run(BeginSoon());
    }

    private void OnUnload(SceneEventParametrs unloaded)
    {
        // A custom lesson that waits for an agent of the old scene cannot be finished any more.
        // Scenarios that belong to scenes are not ended here.
        var isOver = currentScenario is CustomScenario && currentExpectedAgent is { isInGlobalContext: false };
        foreach (var (key, agent) in agents)
            if (!agent.isInGlobalContext) agents.Remove(key);
        // The lesson belongs to a scene that is gone.
        if (isOver) SkipTutorial();
        if (isTutorialActive) tutorialView.Close();
    }

    private IEnumerator<Wait> BeginSoon()
    {
        yield return Wait.Seconds(Delay);
        InitNextScenarioStep();
    }

    private void Begin(Scenario scenario) => (currentScenario, currentIndexInScenario, lastStepTime, isTutorialActive) = (scenario, -1, Time.Now, true);

    private void InitNextScenarioStep()
    {
        LetGo();
        if (currentScenario is not { } scenario) return;
        // With three steps the index runs through 0, 1 and 2, and reaching 3 ends the lesson.
        if (++currentIndexInScenario == scenario.ScenarioElements.Length)
        {
            FinishCurrentScenario();
            return;
        }
        var step = currentScenarioElement = scenario.ScenarioElements[currentIndexInScenario];
        if (!agents.TryGetValue(step.UIElementKey, out var agent))
        {
            // Without its agent the step could never be finished, so the lesson ends.
            World.Report(new KeyNotFoundException($"Not found tutorial agent for key: {step.UIElementKey}."), this);
            // Posing as the last step makes FinishCurrentScenario mark the lesson as passed, so it
            // is not begun again and fails anew.
            currentScenarioElement = scenario.ScenarioElements[^1];
            FinishCurrentScenario();
            return;
        }
        (agentShow, currentExpectedAgent, lastStepTime) = (false, agent, Time.Now);
        // Activation can switch the agent's element on and so bring a focus call at once. The
        // fields above must therefore be set already, and the last line checks agentShow to avoid
        // showing the step twice.
        agent.ActivateAgent();
        if (step.PauseGame) timeScaleManager.Pause(this);
        else timeScaleManager.Resume(this);
        if (agent is { IsAgentInFocus: true, IsAgentActive: true } && !agentShow) HandleAgent();
    }

    private void HandleAgent()
    {
        if (currentScenario is null || currentExpectedAgent is not { } agent) return;
        tutorialView.Open();
        tutorialView.ToggleDescription(true);
        tutorialView.SetPointerArea(agent.ParentCanvas!, agent.Area, currentScenarioElement!.PointerType);
        tutorialView.ToggleSkipTutorialButton(currentScenario.CanSkipped);
        tutorialView.SetAreaDescription(localizationManager.Translate(currentScenarioElement.DescriptionKey));
        agentShow = true;
    }

    private void FinishCurrentScenario()
    {
        // Must be read before the scenario is cleared, since without one the answer is true. A
        // lesson that ends before its last step is not marked as passed and can begin again.
        var isFinal = IsFinalScenarioElement();
        isTutorialActive = !isFinal;
        if (isFinal && currentScenario is not null) currentScenario.IsPassed = true;
        (agentShow, currentScenario, currentIndexInScenario) = (false, null, -1);
        LetGo();
        // Raised after the fields are cleared, so listeners find no lesson running.
        Events.RaiseEvent<TutorialScenarioEndEvent>(default);
        timeScaleManager.Resume(this);
    }

    private void LetGo()
    {
        // The agent may have been destroyed along with its scene, and is then merely forgotten.
        if (currentExpectedAgent is { IsAlive: true } agent) agent.DisableAgent();
        currentExpectedAgent = null;
    }
}
