namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class LightManager : Behaviour, ILightManager, IPostResolved
{
    /// <summary>Lights the menu in the same way whatever the time of day in the city.</summary>
    internal SkyView menuLight = null!;

    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private LightType currentLightType = LightType.None;
    private SkyView? citySky;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnLoad, EventContextType.Global);
        SwitchLight(loadSceneManager.IsAnyMissionSceneLoaded() ? LightType.Location : LightType.Menu);
    }

    public void SwitchLight(LightType lightType)
    {
        if (lightType == currentLightType) return;
        currentLightType = lightType;
        Apply();
    }

    protected override void OnCheck() => Require(menuLight is not null);

    private void OnLoad(SceneEventParametrs parametrs)
    {
        if (parametrs.SceneContainer?.SceneType is not SceneType.Location) return;
        citySky = null;
        Apply();
    }

    private void Apply()
    {
        // The sky is kept, because searching the whole city for it at each pause would cause a stutter.
        if (!citySky.IsAlive) citySky = World.Scenes.FindAll<SkyView>().Find(sky => sky != menuLight);
        citySky?.IsEnabled = currentLightType is LightType.Location;
        menuLight.IsEnabled = citySky is null || currentLightType is LightType.Menu;
    }
}
