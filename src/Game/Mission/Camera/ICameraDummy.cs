namespace Ostrel.Zelkor.Mission;

/// <summary>A probe the size of the camera's nearest plane. Modes place it where they want to stand and ask whether the view is free.</summary>
public interface ICameraDummy : IBean
{
    /// <summary>Whether nothing stands between the target and the probe; what belongs to the followed transform does not count.</summary>
    /// <param name="maxOffset">How far the camera must come forward.</param>
    bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset);

    bool PostureIsClear(Vector3 targetPosition, out float maxOffset);

    /// <summary>
    /// How far the nearest plane comes on the way from one place to another before it would touch something, turned as the
    /// probe is now. A start that is a little too tight is put right first.
    /// </summary>
    Vector3 GetReachable(Transform? followTransform, Vector3 from, Vector3 to);

    /// <summary>
    /// Where the nearest plane may stand behind a place, against the probe's view: at this distance, or nearer where walls
    /// leave less room. It changes without jumps while target and view move.
    /// </summary>
    Vector3 GetPlaceBehind(Transform? followTransform, ref Vector3 from, float distance);

    void SetPosture(CameraPosture posture);
    CameraPosture GetPosture();
    void ChangeSize(float halfWidth, float halfHeight);

    /// <summary>How far it reaches ahead.</summary>
    float GetSize();

    void ChangeNearPlaneOffset(float offset);

    /// <summary>The direction away from what the last test met; zero if there was nothing.</summary>
    Vector3 GetLastCollisionNormal();
}
