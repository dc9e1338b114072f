/*
 * Runs one sound from Begin to Release on a source from the pool. The end is worked out from the
 * start time, not reported by the source, and SoundManager asks for it at each turn. Begin sets
 * all fields again, so that a released playback can serve for another sound.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>One sound that plays, on a source lent from the pool.</summary>
internal sealed class Playback
{
    private SoundSource? sourceInstance;
    private IPoolManager pool = null!;
    private Transform? targetTransform;
    private float startTime, additionalClipLength, spatialBlend, lag;

    public int Id { get; private set; }

    /// <summary>A playback without a source is over.</summary>
    public bool IsExpired => !sourceInstance.IsAlive || !sourceInstance.Style.Loops && Time.UnscaledNow >= ExpireTime;

    /// <summary>A clip's exact length is known once it has been made, which may be after it began to play.</summary>
    private float ExpireTime => startTime + sourceInstance!.World.Part<Sounds>().SecondsOf(sourceInstance.Clip!) + additionalClipLength + lag;

    public void Begin(int id, IPoolManager pool, RuntimeSoundInfo info, Vector3 position, Transform? target, float additionalClipLength)
    {
        (Id, this.pool, targetTransform, this.additionalClipLength) = (id, pool, target, additionalClipLength);
        startTime = Time.UnscaledNow;
        sourceInstance = pool.GetFromPool<SoundSource>(info.Source, position, Quaternion.Identity);
        spatialBlend = sourceInstance.Style.SpatialBlend;
        sourceInstance.Play(info.Clip);
        lag = sourceInstance.Lag;
    }

    /// <summary>Gives the source back as it was lent.</summary>
    public void Release()
    {
        if (sourceInstance.IsAlive)
        {
            sourceInstance.Stop();
            sourceInstance.Clip = null;
            pool.ReturnToPool(sourceInstance);
        }
        (sourceInstance, targetTransform) = (null, null);
    }

    /// <summary>
    /// Needs a live source, so SoundManager asks IsExpired first. Once the target is gone, the
    /// sound stays at its last place.
    /// </summary>
    public void FollowTarget()
    {
        if (targetTransform is null) return;
        if (targetTransform.Object.IsAlive) sourceInstance!.Transform.Position = targetTransform.Position;
        else targetTransform = null;
    }

    /// <summary>
    /// The blend scales the distance: 10 metres at a blend of 0.5 count as 5.
    /// </summary>
    public float GetDistanceTo(Vector3 point) =>
        sourceInstance.IsAlive ? Vector3.Distance(sourceInstance.Transform.Position, point) * spatialBlend : float.PositiveInfinity;

    public float GetTimeToEnd()
    {
        if (!sourceInstance.IsAlive) return 0;
        // Begun at 10 s with a clip of 3 s, 1 s added and no lag, a sound has 10 + 3 + 1 - 12 = 2
        // s left at 12 s.
        return sourceInstance.Style.Loops ? float.PositiveInfinity : MathF.Max(0, ExpireTime - Time.UnscaledNow);
    }

    public void SetTarget(Transform target) => targetTransform = target;
    public void SetPitch(float pitch) => sourceInstance?.SetPitch(pitch);
    public void SetVolume(float volume) => sourceInstance?.SetVolume(volume);

    public void SetSpatialBlend(float blend)
    {
        spatialBlend = blend;
        sourceInstance?.SetSpatialBlend(blend);
    }
}
