/*
 * Launches whatever touches a jump pad, and switches the pads on and off along with the city
 * sectors they stand in. Loading a location sorts its pads by sector; after that, sector events
 * toggle whole groups. A pad reports each touch to JumperTriggerEnter, which passes the pad's
 * force to the manager that owns the id, or straight to the physics body if there is no id.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ISectorManager))]
public sealed class JumperManager : Behaviour, IJumperManager, IPostResolved
{
    /// <summary>
    /// Seconds of game time, counted from the launch, as refused touches do not renew the entry. An
    /// id launched at 10.0 can be launched again after the first step at 10.5 or later.
    /// </summary>
    private const float ForceCooldownForID = 0.5f;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly Dictionary<int, List<SimpleJumper>> sectorToContainers = [];
    /// <summary>
    /// Shared by all pads, so a second pad cannot launch the same id during its cooldown either.
    /// </summary>
    private readonly List<(int ID, float EnteredTime)> lastEnteredIDs = new(5);
    private readonly List<int> tempSectorList = [];

    public bool AllObjectsEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // Sector events are ignored while the value is false, so the active sectors are asked
            // for afresh here.
            sectorManager.GetActiveSectors(tempSectorList);
            Toggle(tempSectorList, value);
        }
    } = true;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        sectorManager.AddListener<SectorActivateEvent>(OnSectorsActivated, EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(OnSectorsDeactivated, EventContextType.Scene);
    }

    public void JumperTriggerEnter(SimpleJumper jumper, Collider collider)
    {
        var id = collider.IdOf();
        if (id >= 0)
        {
            if (lastEnteredIDs.Exists(entered => entered.ID == id)) return;
            universalDialer.Dial<IJumperReactableManager>(id).ApplyJumperForce(id, jumper.Force);
            lastEnteredIDs.Add((id, Time.Now));
            if (playerManager.IsContainsParentId(id) || playerManager.IsCarIDPlayer(id)) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseJumper, 1);
        }
        else if (collider.Body is { } body)
        {
            // Bodies without an id have no cooldown: each new entry adds the full velocity,
            // whatever their mass.
            body.AddForce(jumper.Force, ForceMode.VelocityChange);
        }
        else
        {
            return;
        }
        soundManager.Play(jumper.JumpSound, jumper.Transform.Position, 0);
    }

    protected override void OnStep() => lastEnteredIDs.RemoveAll(static entered => Time.Now - entered.EnteredTime >= ForceCooldownForID);

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location || World.Scenes.Find<JumperHelper>() is not { } helper) return;
        sectorToContainers.Clear();
        sectorManager.GetActiveSectors(tempSectorList);
        foreach (var jumper in helper.GetJumpers())
        {
            var sector = sectorManager.GetSector(jumper.Transform.Position);
            if (!sectorToContainers.TryGetValue(sector, out var jumpers)) sectorToContainers[sector] = jumpers = [];
            jumpers.Add(jumper);
            // Must come before ToggleJumper, which plays the pad's effect through the manager
            // handed over here.
            jumper.Init(vfxManager, this);
            jumper.ToggleJumper(tempSectorList.Contains(sector));
        }
    }

    private void OnSectorsActivated(SectorEventParametrs change)
    {
        if (AllObjectsEnable) Toggle(change.ReadOnlySectors, true);
    }

    private void OnSectorsDeactivated(SectorEventParametrs change)
    {
        if (AllObjectsEnable) Toggle(change.ReadOnlySectors, false);
    }

    private void Toggle(IReadOnlyList<int> sectors, bool status)
    {
        // Sectors without pads have no entry and are skipped.
        for (var i = 0; i < sectors.Count; i++)
            if (sectorToContainers.TryGetValue(sectors[i], out var jumpers))
                foreach (var jumper in jumpers) jumper.ToggleJumper(status);
    }
}
