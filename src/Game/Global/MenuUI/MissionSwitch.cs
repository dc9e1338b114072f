namespace Ostrel.Zelkor.Global;

/// <summary>Shows one thing while a mission runs behind the menu, and another before the first.</summary>
public sealed class MissionSwitch : Behaviour, IBean
{
    internal Element inMission = null!, outside = null!;

    [Inject] private ILoadSceneManager loadSceneManager = null!;

    protected override void OnCheck() => Require(inMission is not null && outside is not null);

    protected override void OnEnable()
    {
        var isInMission = loadSceneManager.IsAnyMissionSceneLoaded();
        inMission.Show(isInMission);
        outside.Show(!isInMission);
    }
}
