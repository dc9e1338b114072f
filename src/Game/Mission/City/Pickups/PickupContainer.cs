namespace Ostrel.Zelkor.Mission;

/// <summary>The state of one pickup, which may fly through the air, lie on the ground, or have been collected and come back later.</summary>
internal sealed class PickupContainer(int id, PickupInfo info, int amount, float respawnTime, bool destroyIfOutVisible) : IInstancedID
{
    public PickupInfo Info => info;

    /// <summary>Seconds until it comes back; 0 or less for never.</summary>
    public float RespawnTime => respawnTime;

    public bool DestroyIfOutVisible => destroyIfOutVisible;

    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public int Amount { get; set; } = amount;

    /// <summary>The model, which is there only while the player is near.</summary>
    public PickupObject? PickupObjectInstance { get; set; }

    /// <summary>Carries the pickup through the air. Null while it lies on the ground.</summary>
    public DeferredPickupEssence? DeferredPickupInstance { get; set; }

    public float PickupTime { get; set; }
    public bool IsCollected { get; set; }

    public int GetInstanceID() => id;
    public Vector3 GetInstancePosition() => DeferredPickupInstance is { } body ? body.Transform.Position : Position;
}
