namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A probe the size of the camera's nearest plane. Modes place it where they want to stand and ask whether the view is free.
/// What belongs to the followed transform is never in the way.
/// </summary>
public interface ICameraDummy : IBean
{
    /// <summary>Whether awnings do not matter for the next questions.</summary>
    bool LooksPastCloth { get; set; }

    /// <summary>Whether the nearest plane can go straight from a free place to where it is now, with some room for corners.</summary>
    /// <param name="maxOffset">How much nearer to that place the camera must come.</param>
    bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset);

    /// <summary>
    /// How far the nearest plane comes on the way from one place to another before it would touch something, turned as it is
    /// now. A start that is a little too tight is put right first.
    /// </summary>
    Vector3 GetReachable(Transform? followTransform, Vector3 from, Vector3 to);

    /// <summary>
    /// How far aside to go for each metre back from a free place, so that a wall which slants across the way leads the camera
    /// instead of stopping it. Positive is to the view's right.
    /// </summary>
    /// <param name="wanted">The answer where nothing is in the way.</param>
    float FindWayAside(Vector3 from, float distance, float wanted);

    void SetPosture(CameraPosture posture);
    CameraPosture GetPosture();
    void ChangeSize(float halfWidth, float halfHeight);
    void ChangeNearPlaneOffset(float offset);
}
