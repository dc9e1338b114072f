namespace Ostrel.Zelkor.Mission;

/// <summary>A box beside a car that notices solid things in it. The driver reads the sensor in each step and then resets it.</summary>
public sealed class VehicleSensor : Behaviour, ITriggerListener
{
    internal BoxCollider trigger = null!;

    private Vector3 startSize, startCenter;

    /// <summary>Something was in the box since the last reset.</summary>
    public bool IsBlocked { get; set; }

    public void ResetState() => IsBlocked = false;

    public void SetStartCenterAndSize(Vector3 center, Vector3 size)
    {
        (startCenter, startSize) = (center, size);
        ResetExpand();
    }

    /// <summary>Makes the box longer at the front, by this number of metres.</summary>
    public void SetZExpand(float expand)
    {
        trigger.Size = startSize + new Vector3(0, 0, expand);
        trigger.Center = startCenter + new Vector3(0, 0, expand / 2);
    }

    public void ResetExpand() => (trigger.Size, trigger.Center) = (startSize, startCenter);
    public void SetActiveSensor(bool value) => Object.IsActive = value;

    void ITriggerListener.OnTriggerStay(Contact contact)
    {
        // Before a hill the road itself rises into the box, so meshes do not count.
        if (!contact.Other.IsTrigger && contact.Other is not MeshCollider) IsBlocked = true;
    }

    protected override void OnCheck() => Require(trigger is { IsTrigger: true });
}
