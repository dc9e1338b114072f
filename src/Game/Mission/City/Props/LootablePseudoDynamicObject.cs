/*
 * TogglePDO decides, when the chest is shown, whether it is full, and starts its sound and effect
 * if so. Breaking it calls OnPDODestroy, which drops the loot at once or starts an opening that
 * OnFrame finishes. DropLoot records the time, from which the next showing reckons the cooldown.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A chest: broken open, it throws out what it holds. Then it stays empty for a while.</summary>
public sealed class LootablePseudoDynamicObject : HittablePseudoDynamicObject
{
    /// <summary>
    /// The part of openDelay in which the chest gets upright: half, so it stands before the loot
    /// comes out.
    /// </summary>
    private const float TimePartForResetRotation = 0.5f;

    internal string lootableSound = SoundType.None, lootableEffect = VisualEffectType.None;
    internal string dropLootSound = SoundType.None, dropLootEffect = VisualEffectType.None;

    /// <summary>The lid, which shows whether the chest is open.</summary>
    internal PropLid? animator;

    /// <summary>Whether a chest that was knocked over stands up again before it opens.</summary>
    internal bool resetRotationOnOpen;

    internal float lootableCooldown, openDelay;

    /// <summary>Where the loot comes out, in the chest's own space.</summary>
    internal Vector3 dropLootPointOffset;

    internal RangedFloat pickupForceMultipler;
    internal LootInfo lootInfo = new();
    internal bool followThePlayer;
    internal float followSpeed = 2;

    private readonly ParentedVFXParameters lifeEffectParameters = new();
    private readonly SimpleDirectedVFXParameters dropLootEffectParameters = new();
    /// <summary>
    /// Negative means not yet opened, and not opening now. ResetPDO clears only the second, so
    /// hiding a chest does not refill it.
    /// </summary>
    private float lastOpenedTime = -1, openStartTime = -1;
    private int lifeSoundID = -1;
    private Quaternion startRotation;

    internal bool IsLootable { get; private set; }

    public override PDOType GetPDOType() => PDOType.Lootable;

    internal override void TogglePDO(bool status)
    {
        base.TogglePDO(status);
        if (!status) return;
        startRotation = Transform.Rotation;
        // With a cooldown of 60, a chest opened at 100 is still empty when shown at 150, and full
        // when shown at 160. One that stays in view is not refilled.
        IsLootable = lastOpenedTime < 0 || Time.Now - lastOpenedTime >= lootableCooldown;
        animator?.Show(isOpened: !IsLootable);
        if (!IsLootable) return;
        lifeSoundID = Services.SoundManager.Play(lootableSound, Transform, 0);
        lifeEffectParameters.Set(lootableEffect, Transform);
        Services.VFXManager.PlayEffect(lifeEffectParameters);
    }

    protected internal override void ResetPDO()
    {
        StopLife();
        animator?.StopOpening();
        openStartTime = -1;
        base.ResetPDO();
    }

    protected override void OnPDODestroy()
    {
        // An empty chest that is broken again gives nothing and stays where it is.
        if (!IsLootable) return;
        if (openDelay > 0)
        {
            animator?.Open(openDelay);
            openStartTime = Time.Now;
            return;
        }
        if (resetRotationOnOpen) Transform.Rotation = startRotation;
        animator?.Show(isOpened: true);
        DropLoot();
    }

    protected override void OnFrame()
    {
        if (openStartTime < 0) return;
        var time = Time.Now - openStartTime;
        // No division by zero: openStartTime is set only when openDelay is above zero. With a
        // delay of 2, the share is 0.5 after half a second and 1 after one second.
        if (resetRotationOnOpen) Transform.Rotation = Maths.Slerp(Transform.Rotation, startRotation, time / (openDelay * TimePartForResetRotation));
        if (time >= openDelay) DropLoot();
    }

    private void DropLoot()
    {
        Services.SoundManager.Play(dropLootSound, Transform.Position, 0);
        dropLootEffectParameters.Set(dropLootEffect);
        dropLootEffectParameters.Set(Transform.Position, Vector3.UnitY);
        Services.VFXManager.EmitEffect(dropLootEffectParameters);
        (lastOpenedTime, IsLootable) = (Time.Now, false);

        var from = Transform.ToWorld(dropLootPointOffset);
        foreach (var (type, amount) in lootInfo.GetDropLoot())
        {
            var way = World.Random.OnSphere();
            // Turning a downward Y upward keeps the loot from being thrown into the ground.
            var velocity = way with { Y = MathF.Abs(way.Y) } * pickupForceMultipler.Random();
            if (followThePlayer) Services.PickupManager.CreateFollowingPickup(type, amount, from, true, velocity, followSpeed);
            else Services.PickupManager.CreatePickupFlyOut(type, amount, from, true, velocity, Get<Collider>());
        }
        StopLife();
        // Ends the opening, or OnFrame would drop loot again in the next frame.
        openStartTime = -1;
        Services.PdoReceiver.OnPDOLooted();
    }

    private void StopLife()
    {
        if (lifeSoundID != -1) Services.SoundManager.Stop(lifeSoundID);
        lifeSoundID = -1;
        Services.VFXManager.StopEffect(lifeEffectParameters);
    }
}
