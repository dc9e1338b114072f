namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the player use treadmills. After a whole run a treadmill is closed for a while.</summary>
public sealed class TreadmillProcessor : ChangeActorActivityProcessor<ITreadmillObject>
{
    /// <summary>In seconds.</summary>
    private const float TreadmillTimeOut = 15;

    private readonly Dictionary<ITreadmillObject, float> timeoutObjects = [];

    protected override string ActivitySaveKey => "TreadmillProcessorSaveKey";

    protected override void AddObjectHandler(ITreadmillObject activityObject) => timeoutObjects.Add(activityObject, 0);

    protected override bool ObjectIsValidated(ITreadmillObject activityObject) => timeoutObjects[activityObject] < Time.Now;

    protected override void FinishActivity(ITreadmillObject activityObject, bool successResult, int score)
    {
        if (successResult) timeoutObjects[activityObject] = Time.Now + TreadmillTimeOut;
    }
}
