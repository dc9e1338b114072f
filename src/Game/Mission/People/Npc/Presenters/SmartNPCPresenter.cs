namespace Ostrel.Zelkor.Mission;

/// <summary>The body of a character that acts. Physics move it, and sensors notice obstacles.</summary>
public sealed class SmartNPCPresenter : NPCPresenter
{
    internal Body npcRigidbody = null!;
    internal SmartNPCCollisionSensor[] collisionSensors = [];
    internal bool UseSensors = true;

    private INPCManager npcManager = null!;

    public override void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount)
    {
        base.Setup(context, npcModel, modelAvatar, npcId, frozenAmount);
        npcManager = context.GetBean<INPCManager>();
        SwitchSensors(UseSensors);
    }

    public override void DeInit()
    {
        SwitchSensors(false);
        base.DeInit();
    }

    public Body GetRigidbody() => npcRigidbody;

    /// <summary>Off while the character follows a path, which leads round walls by itself.</summary>
    public bool SensesWalls { get; set; } = true;

    /// <summary>Called in every step in which something is in a sensor.</summary>
    public void SensorBlocked(CollisionSensorType sensorType) => npcManager.PresenterSensorBlocked(this, sensorType);

    protected override void OnCheck() => Require(npcRigidbody is not null);

    private void SwitchSensors(bool value)
    {
        foreach (var sensor in collisionSensors) sensor.Object.IsActive = value;
    }
}

/// <summary>Notices what is in a space beside the character's body. It needs a trigger, on a child object of the presenter.</summary>
public sealed class SmartNPCCollisionSensor : Behaviour, ITriggerListener
{
    internal SmartNPCPresenter presenterReciever = null!;
    internal CollisionSensorType sensorType;

    /// <summary>Layers of things that never move.</summary>
    internal LayerMask walls;

    void ITriggerListener.OnTriggerStay(Contact contact)
    {
        if (contact.Other.IsTrigger || contact.Other.Object.IsInside(presenterReciever.Object)) return;
        if (presenterReciever.SensesWalls || !walls.Has(contact.Other.Object.Layer)) presenterReciever.SensorBlocked(sensorType);
    }

    protected override void OnCheck() => Require(presenterReciever is not null && Get<Collider>() is { IsTrigger: true });
}
