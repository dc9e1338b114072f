/*
 * Runs the abilities in the player's slots, with one controller for each equipped ability. An
 * equipment change rebuilds the list of containers, then sends the current presenter, actor and
 * stats through the same handlers that serve later events. From these a container becomes
 * available when its record lists the current actor and its controller finds the stats sufficient.
 * Frames, steps, teleports and keys then reach the controllers according to that availability. The
 * key buttons are refreshed separately, on a timer.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ISlotsManager), typeof(IPlayerManager), typeof(ICurrentActorProcessor), typeof(ICommonGameUIController))]
public sealed class AbilityManager : Behaviour, IAbilityManager, IPostResolved, IPlayerTeleportEventReceiver
{
    /// <summary>
    /// Seconds. A button hidden by an actor change can therefore stay hidden for about this long,
    /// although its ability is ready.
    /// </summary>
    private const float ButtonUpdatePeriod = 0.2f;

    /// <summary>The keys of the active slots, in slot order.</summary>
    internal static readonly InputType[] UsedInputs = [InputType.Ability1, InputType.Ability2, InputType.Ability3];

    [Inject] private WireboxContext context = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly Dictionary<AbilityInfo, int> equippedAbilitiesInfo = [];
    /// <summary>
    /// The second list is empty between equipment changes. During one it collects the new set, and
    /// then the two lists swap roles.
    /// </summary>
    private List<AbilityContainer> abilityContainers = [], relevantAbilityContainers = [];
    private SlowUpdateProc buttonUpdateProc = null!;

    public void PostResolved()
    {
        buttonUpdateProc = new(ButtonControlProcess, ButtonUpdatePeriod);
        slotsManager.AddListener<SlotsEquipmentEvent>(OnEquipChange, EventContextType.Scene);
        playerManager.AddListener<PlayerPresenterChangeEvent>(OnPresenterChange, EventContextType.Scene);
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(OnActorChange, EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        // Each key has a method of its own. The list of listeners forgets methods whose object is gone, but it could not do that with lambdas.
        inputManager.SubscribeToInputEvent(UsedInputs[0], FirstInput, false);
        inputManager.SubscribeToInputEvent(UsedInputs[1], SecondInput, false);
        inputManager.SubscribeToInputEvent(UsedInputs[2], ThirdInput, false);
        // Abilities equipped before the listeners were added raise no event here, so they are
        // picked up by hand. The handlers ignore their arguments, which is why default will do.
        OnEquipChange(default);
    }

    public InputType[] GetAbilityInputs() => UsedInputs;

    public void OnPlayerTeleport(Vector3 position)
    {
        foreach (var container in abilityContainers)
            if (container.IsAvailable) container.Controller.OnTeleport(position);
    }

    protected override void OnFrame()
    {
        buttonUpdateProc.ProceedOnFixedUpdate(Time.Delta);
        // The index loop reads the field afresh in each round. If a controller changes the
        // equipment during its update, the lists are swapped and one is cleared, which would make
        // a foreach throw.
        for (var i = 0; i < abilityContainers.Count; i++)
        {
            if (abilityContainers[i].IsAvailable) abilityContainers[i].Controller.ProcessUpdate();
            else abilityContainers[i].Controller.InactiveUpdate();
        }
    }

    protected override void OnStep()
    {
        for (var i = 0; i < abilityContainers.Count; i++)
        {
            if (abilityContainers[i].IsAvailable) abilityContainers[i].Controller.ProcessFixedUpdate();
            else abilityContainers[i].Controller.InactiveFixedUpdate();
        }
    }

    /// <summary>Abilities that stay equipped keep their controllers, even if they move to another slot.</summary>
    private void OnEquipChange(SlotsEquipmentEventParametrs parametrs)
    {
        equippedAbilitiesInfo.Clear();
        slotsManager.GetAllEqippedAbilities(equippedAbilitiesInfo);
        relevantAbilityContainers.Clear();
        foreach (var (info, slot) in equippedAbilitiesInfo)
        {
            // A container that is reused keeps its first record and parameters; from the new
            // record it takes the slot and the button sprite.
            var container = Find(abilityContainers, info) ?? Create(info);
            // Must come before HasButton is read, which depends on the slot. Slot 2 gives the
            // third key; slot 3 has no key, so UsedInputs is not indexed with it.
            container.SlotIndex = slot;
            relevantAbilityContainers.Add(container);
            if (container.HasButton) commonGameUIController.ChangeAbilityButtonSprite(UsedInputs[slot], info.AbilityButtonSprite);
        }
        // Must run before the swap, while the old list still holds the abilities that were taken
        // off.
        foreach (var container in abilityContainers)
            if (Find(relevantAbilityContainers, container.Info) is null) container.Controller.Deactivate();
        (abilityContainers, relevantAbilityContainers) = (relevantAbilityContainers, abilityContainers);
        relevantAbilityContainers.Clear();

        // Hides the buttons of slots that are now empty too, since the periodic refresh touches
        // none but those of equipped abilities.
        foreach (var input in UsedInputs) commonGameUIController.ToggleAbilityButtons(input, false);
        // The presenter goes first, so that a new controller has it before the actor change can
        // activate it.
        OnPresenterChange(default);
        OnActorChange(default);
        OnStatsRecalculate(default);
    }

    /// <summary>
    /// Records with the same name count as the same ability, even if they are different objects.
    /// </summary>
    private static AbilityContainer? Find(List<AbilityContainer> containers, AbilityInfo info)
    {
        foreach (var container in containers)
            if (container.Info.GetName() == info.GetName()) return container;
        return null;
    }

    /// <summary>
    /// The record must have a controller type, or this throws. The parameters are set before the
    /// container exists, and so before any activation.
    /// </summary>
    private AbilityContainer Create(AbilityInfo info)
    {
        var controller = context.InjectDependenciesTo<IAbility>(info.ControllerType!.Value);
        controller.SetParameters(info.AbilityParametrs);
        return new AbilityContainer(info, controller);
    }

    private void OnPresenterChange(PlayerEventParametrs parametrs)
    {
        foreach (var container in abilityContainers) container.Controller.OnPresenterChange(playerManager.GetCurrentPlayerPresenter());
    }

    private void OnActorChange(PlayerActorEventParametrs parametrs)
    {
        foreach (var container in abilityContainers)
        {
            // An ability that ends here may have started another actor.
            if (currentActorProcessor.GetCurrentActor() is not { } actor) return;
            container.Controller.OnActorChange(actor);
            container.SetAvailable(container.Suits(actor) && container.Controller.EnoughStatValue());
            // Hides the button for now. It comes back when the ability is known to work with this actor.
            if (container.HasButton) commonGameUIController.ToggleAbilityButtons(UsedInputs[container.SlotIndex], false);
        }
    }

    private void OnStatsRecalculate(StatsRecalculateEventParametrs parametrs)
    {
        foreach (var container in abilityContainers)
        {
            container.Controller.OnStatsRecalculate();
            // Without a current actor the ability becomes unavailable, however good the stats are.
            container.SetAvailable(container.Controller.EnoughStatValue() && currentActorProcessor.GetCurrentActor() is { } actor && container.Suits(actor));
        }
    }

    private void FirstInput(float value) => ProcessAbilityInput(0, value);
    private void SecondInput(float value) => ProcessAbilityInput(1, value);
    private void ThirdInput(float value) => ProcessAbilityInput(2, value);

    private void ProcessAbilityInput(int slot, float value)
    {
        foreach (var container in abilityContainers)
        {
            if (container.SlotIndex != slot) continue;
            // An unavailable ability gets 0 in place of the real value, so a press does not reach
            // it.
            container.Controller.SetInput(container.IsAvailable ? value : 0);
            return;
        }
    }

    /// <summary>
    /// The one place that shows buttons again. It polls, because the answer of IsCanUseAbility may
    /// change without any of the events handled here.
    /// </summary>
    private void ButtonControlProcess()
    {
        foreach (var container in abilityContainers)
            if (container.HasButton)
                commonGameUIController.ToggleAbilityButtons(UsedInputs[container.SlotIndex], container.IsAvailable && container.Controller.IsCanUseAbility());
    }

    private sealed class AbilityContainer(AbilityInfo info, IAbility controller)
    {
        public AbilityInfo Info => info;
        public IAbility Controller => controller;
        public int SlotIndex { get; set; }
        public bool IsAvailable { get; private set; }
        public bool HasButton => info.IsActiveAbility && SlotIndex < UsedInputs.Length;

        /// <summary>Whether the record lists exactly this actor. Derived actors do not count.</summary>
        public bool Suits(IPlayerActor actor) => Array.Exists(info.AffectedActors, type => type.Type == actor.GetType());

        /// <summary>
        /// Acts on changes alone: an equipment change may pass true twice, from the actor and then
        /// the stats, but the second call returns at once. The flag is set before the controller is
        /// called, so a nested call with the same value, such as from an actor change that the
        /// controller causes, also ends there. A controller that is already activated is not
        /// activated again.
        /// </summary>
        public void SetAvailable(bool value)
        {
            if (IsAvailable == value) return;
            IsAvailable = value;
            if (!value) controller.Deactivate();
            else if (!controller.IsActivated()) controller.Activate();
        }
    }
}
