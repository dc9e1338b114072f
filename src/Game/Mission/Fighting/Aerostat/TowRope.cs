/*
 * Holds one tow at a time between the player and a floating thing, and draws its line. Tie stores
 * the thing's mover and attach point, Pull moves the thing one physics step at a time, and Untie
 * lets go and resets the state. Pull only reports that the tow is over, and its caller must then
 * call Untie.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Ties something that floats to the player, who pulls it along above his head.</summary>
internal sealed class TowRope
{
    /// <summary>
    /// The timeout is in seconds. Both distances are measured on the ground plane, without height.
    /// </summary>
    private const float BindBreakTimeout = 5, BindDistance = 1, BindBreakDistance = 10;

    private readonly SimpleDirectedVFXParameters breakEffect = new(VisualEffectType.RopeBreakEffect);
    private readonly LineView line;
    private readonly IPlayerManager playerManager;
    private readonly ISoundManager soundManager;
    private readonly IVFXManager vfxManager;

    private IAerostatMover? bindedMover;
    private Transform? bindedObject;
    private Vector3 bindedLocalPoint;
    private float bindBreakTimer;

    public TowRope(LineView line, IPlayerManager playerManager, ISoundManager soundManager, IVFXManager vfxManager)
    {
        (this.line, this.playerManager, this.soundManager, this.vfxManager) = (line, playerManager, soundManager, vfxManager);
        Show(false);
    }

    public int BindedId { get; private set; } = -1;
    public bool IsBound => BindedId != -1;

    /// <summary>The hand that holds it, or the muzzle of what is in the hand.</summary>
    private Vector3 Hand
    {
        get
        {
            var body = playerManager.GetCurrentPlayerPresenter();
            // Falls back from the muzzle to the right palm, and then to the body itself.
            return (body.GetMuzzleTransform() ?? body.GetModelHelper()?.GetPlaceholder(ClothesSlot.RightPalm) ?? body.GetTransform()).Position;
        }
    }

    /// <summary>Where in the world a rope to this entity ends.</summary>
    public static bool FindEnd(IAerostatMover mover, int id, out Vector3 end)
    {
        mover.GetAttachPoint(id, out var transform, out var localPoint);
        end = transform.IsAlive ? transform!.ToWorld(localPoint) : default;
        return transform.IsAlive;
    }

    public bool Tie(int id, IAerostatMover mover, bool hasSound)
    {
        mover.GetAttachPoint(id, out var transform, out var localPoint);
        // A dead attach point leaves the present tow as it was. A successful tie overwrites it
        // without calling StopFollow, so the caller unties first when it changes to another thing.
        if (!transform.IsAlive) return false;
        (BindedId, bindedMover, bindedObject, bindedLocalPoint) = (id, mover, transform, localPoint);
        Show(true);
        if (hasSound) soundManager.Play(SoundType.ShootRope, Hand, 0);
        return true;
    }

    /// <summary>One physics step. False when the rope has been stretched too far for too long, or nothing hangs on it any more.</summary>
    public bool Pull()
    {
        if (!bindedObject.IsAlive) return false;
        var (end, player) = (bindedObject!.ToWorld(bindedLocalPoint), playerManager.GetPlayerPosition());
        var distance = ((end - player) with { Y = 0 }).Length();
        // Within one metre the mover gets no new target.
        if (distance > BindDistance) bindedMover!.MoveAerostatToPoint(BindedId, player + Vector3.UnitY * bindedMover.GetBallonHeight());
        line.Stretch(end, Hand);
        // The time counts only while the rope stays overstretched. Four seconds at 12 metres
        // followed by one step at 9 start the count again from 0.
        bindBreakTimer = distance > BindBreakDistance ? bindBreakTimer + Time.Delta : 0;
        return bindBreakTimer < BindBreakTimeout;
    }

    public void Untie()
    {
        var hand = Hand;
        if (bindedObject.IsAlive)
        {
            breakEffect.Set(hand, Maths.Normalise(bindedObject!.ToWorld(bindedLocalPoint) - hand));
            vfxManager.EmitEffect(breakEffect);
        }
        soundManager.Play(SoundType.ShootRope, hand, 0);
        // The mover needs the id, so it is told before the fields are reset.
        bindedMover?.StopFollow(BindedId);
        (BindedId, bindedMover, bindedObject, bindBreakTimer) = (-1, null, null, 0);
        Show(false);
    }

    private void Show(bool isVisible)
    {
        line.IsEnabled = isVisible;
        // Collapses the line to a point, so that an old stretch of rope is not seen before the
        // next Pull draws it.
        line.Stretch(Vector3.Zero, Vector3.Zero);
    }
}
