namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A probe of the size of the camera's nearest plane. Modes put it where they want to stand and ask whether the view is free. The followed
/// thing itself is never in the way.
/// </summary>
public interface ICameraDummy : IBean
{
    /// <summary>Whether the next questions ignore awnings.</summary>
    bool LooksPastCloth { get; set; }

    /// <summary>Whether the nearest plane can go straight from a free place to where it is now, with some room for corners.</summary>
    /// <param name="maxOffset">Metres by which the camera must come nearer to the free place.</param>
    bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset);

    /// <summary>
    /// How far the nearest plane can go from one place to another, turned as it is now, before it touches something. If the start is a little
    /// too narrow, it is moved first.
    /// </summary>
    Vector3 GetReachable(Transform? followTransform, Vector3 from, Vector3 to);

    /// <summary>
    /// How far aside the camera should go for each metre back from a free place. So a slanting wall leads the camera aside and does not stop it.
    /// Positive is to the view's right.
    /// </summary>
    /// <param name="wanted">The answer if nothing is in the way.</param>
    float FindWayAside(Vector3 from, float distance, float wanted);

    void SetPosture(CameraPosture posture);
    CameraPosture GetPosture();
    void ChangeSize(float halfWidth, float halfHeight);
    void ChangeNearPlaneOffset(float offset);
}
