namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class DangerAreaManager : Behaviour, IDangerAreaManager, IPostResolved
{
    private const float SlowUpdatePeriod = 0.25f, BattlefieldRadius = 60;
    private const int StarsThatSuffice = 3;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private readonly List<DangerArea> currentAreas = [];
    private SlowUpdateProc slowUpdateProc = null!;
    private int currentCheckAreaIndex, activeAreaIndex = -1;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        slowUpdateProc = new SlowUpdateProc(ProcessCheckPlacementInArea, SlowUpdatePeriod);
    }

    public FractionType GetActiveDangerAreaFraction() =>
        activeAreaIndex >= 0 && activeAreaIndex < currentAreas.Count ? currentAreas[activeAreaIndex].FractionOwner : FractionType.Player;

    public bool IsGuarded(Vector3 place)
    {
        foreach (var area in currentAreas)
            if (area.IsCrime && area.IsPointInBox(place)) return true;
        return false;
    }

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location) return;
        currentAreas.Clear();
        if (World.Scenes.Find<DangerAreaHelper>() is { } helper) currentAreas.AddRange(helper.Areas);
    }

    /// <summary>Looks at one area at a time.</summary>
    private void ProcessCheckPlacementInArea()
    {
        if (currentAreas.Count == 0) return;
        currentCheckAreaIndex %= currentAreas.Count;
        var area = currentAreas[currentCheckAreaIndex];
        var position = playerManager.GetPlayerPosition();
        if (area.IsPointInBox(position))
        {
            battlefieldManager.RegisterSource(playerManager.GetPlayerID(), BfSourceType.PlayerInDangerArea, position, BattlefieldRadius);
            if (area.IsCrime && policeManager.CurrentCriminalStars() < StarsThatSuffice)
                policeManager.PlayerCreateCriminal(Criminal.TreesspassStrategicValueArea, -1, position);
            activeAreaIndex = currentCheckAreaIndex;
        }
        else
        {
            activeAreaIndex = -1;
        }
        currentCheckAreaIndex++;
    }
}
