namespace Ostrel.Zelkor.Mission;

/// <summary>A box beside a car that notices what is solid in it. The driver reads it, clears it and reads it again.</summary>
public sealed class VehicleSensor : Behaviour, ITriggerListener
{
    internal BoxCollider trigger = null!;

    private Vector3 startSize, startCenter;

    /// <summary>Something was inside since it was last cleared.</summary>
    public bool IsBlocked { get; set; }

    /// <summary>What the driver means to run into is not in his way.</summary>
    public SceneObject? Prey { get; set; }

    public void ResetState() => IsBlocked = false;

    public void SetStartCenterAndSize(Vector3 center, Vector3 size)
    {
        (startCenter, startSize) = (center, size);
        ResetExpand();
    }

    /// <summary>Makes it so much longer towards the front. The rear stays.</summary>
    public void SetZExpand(float expand)
    {
        trigger.Size = startSize + new Vector3(0, 0, expand);
        trigger.Center = startCenter + new Vector3(0, 0, expand / 2);
    }

    public void ResetExpand() => (trigger.Size, trigger.Center) = (startSize, startCenter);
    public void SetActiveSensor(bool value) => Object.IsActive = value;

    void ITriggerListener.OnTriggerStay(Contact contact)
    {
        // The road itself rises into the box before a hill.
        if (!contact.Other.IsTrigger && contact.Other is not MeshCollider && contact.OtherRoot != Prey) IsBlocked = true;
    }

    protected override void OnCheck() => Require(trigger is { IsTrigger: true });
}
