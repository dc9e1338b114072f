namespace Ostrel.Zelkor.Mission;

/// <summary>Notices what is in a space beside the player's body. It needs a trigger, on a child object of the presenter.</summary>
public sealed class PlayerCollisionSensor : Behaviour, ITriggerListener
{
    internal ComplexPlayerPresenter playerPresenter = null!;
    internal CollisionSensorType sensorType;
    internal bool alwaysOn;

    public bool IsAlwaysOn => alwaysOn;

    void ITriggerListener.OnTriggerEnter(Contact contact) => playerPresenter.OnTriggerEnterChildren(contact.Other, sensorType);

    void ITriggerListener.OnTriggerStay(Contact contact)
    {
        if (!contact.Other.IsTrigger && !contact.Other.Object.IsInside(playerPresenter.Object))
            playerPresenter.CollisionSensorBlocked(sensorType, contact.Other);
    }

    void ITriggerListener.OnTriggerExit(Contact contact) => playerPresenter.OnTriggerExitChildren(contact.Other, sensorType);

    protected override void OnCheck() => Require(playerPresenter is not null && Get<Collider>() is { IsTrigger: true });
}
