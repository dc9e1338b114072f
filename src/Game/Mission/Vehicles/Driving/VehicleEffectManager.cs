namespace Ostrel.Zelkor.Mission;

public sealed class VehicleEffectManager : Behaviour, IVehicleEffectManager, IPostResolved
{
    internal TireEffectsController tireEffectsControllerPlayer = null!;
    internal List<TireEffectsController> tireEffectsControllers = [];

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    public void PostResolved()
    {
        tireEffectsControllerPlayer.Init(vfxManager, waterManager);
        foreach (var controller in tireEffectsControllers) controller.Init(vfxManager, waterManager);
    }

    public void AddEffectCreator(ICarPresenter? presenter, EffectPriority priority)
    {
        if (presenter is null) return;
        if (priority == EffectPriority.Player)
        {
            tireEffectsControllerPlayer.SetCarPresenter(presenter, true);
            return;
        }
        TireEffectsController? free = null;
        foreach (var controller in tireEffectsControllers)
        {
            if (controller.Target == presenter) return;
            if (controller.Target is null) free ??= controller;
        }
        free?.SetCarPresenter(presenter, false);
    }

    public void RemoveEffectCreator(ICarPresenter? presenter)
    {
        if (presenter is null) return;
        if (tireEffectsControllerPlayer.Target == presenter)
        {
            tireEffectsControllerPlayer.SetCarPresenter(null, true);
            return;
        }
        foreach (var controller in tireEffectsControllers)
            if (controller.Target == presenter) controller.SetCarPresenter(null, false);
    }

    protected override void OnFrame()
    {
        tireEffectsControllerPlayer.UpdateProcess();
        foreach (var controller in tireEffectsControllers) controller.UpdateProcess();
    }

    protected override void OnCheck() => Require(tireEffectsControllerPlayer is not null);
}
