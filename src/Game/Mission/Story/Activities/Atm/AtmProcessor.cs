namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the player hack cash machines. After every attempt a machine is closed for a while, and a failure is reported to the police.</summary>
public sealed class AtmProcessor : ChangeActorActivityProcessor<IAtmObject>
{
    /// <summary>In seconds.</summary>
    private const float AtmTimeOut = 15;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly Dictionary<IAtmObject, float> timeoutObjects = [];

    protected override string ActivitySaveKey => "AtmProcessorSaveKey";

    protected override void AddObjectHandler(IAtmObject activityObject) => timeoutObjects.Add(activityObject, 0);

    protected override bool ObjectIsValidated(IAtmObject activityObject) =>
        activityObject.TryGetPdo(out var pdo) && (activityObject.IsAwaited || timeoutObjects[activityObject] < Time.Now)
        && pdo.Object.IsActiveInHierarchy && !pdo.IsAlreadyDynamic;

    protected override void FinishActivity(IAtmObject activityObject, bool successResult, int score)
    {
        timeoutObjects[activityObject] = Time.Now + AtmTimeOut;
        if (!successResult) policeManager.PlayerCreateCriminal(Criminal.ATMHacking, -1, playerManager.GetPlayerPosition());
    }
}
