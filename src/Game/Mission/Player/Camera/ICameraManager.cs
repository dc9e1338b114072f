namespace Ostrel.Zelkor.Mission;

/// <summary>The game camera: what it follows, how, and what it sees. Exactly one mode moves it at a time.</summary>
public interface ICameraManager : IBean
{
    /// <summary>Follows another transform and returns the previous one; interpolated over a second, or with a jump.</summary>
    Transform? SetFollowTarget(Transform targetTransform, bool IsInterpolateCameraPosition);

    /// <summary>Centre and size of the followed thing, in its own axes. Some modes need them to keep the camera out of the thing.</summary>
    void SetFollowTargetBounds(Vector3 center, Vector3 bounds);

    /// <summary>Starts a mode, one of <see cref="CameraBehaviourNames"/>, in its default configuration.</summary>
    void SetMode(string modeName);

    /// <summary>Starts a mode with a configuration. The running mode, or an empty name, only changes the configuration.</summary>
    void SetMode(string modeName, string configName);

    /// <summary>Changes the configuration of the running mode; an unknown one means its default.</summary>
    void SetConfig(string configName);

    /// <summary>Switches the camera on or off. While it is off it does not move.</summary>
    void SetCameraState(bool state);

    Transform? GetFollowTarget();
    ICameraBehaviour GetCurrentMode();

    /// <summary>Where in the view the crosshair stands, 0 to 1 from the left and from below.</summary>
    void SetCrosshairPosition(Vector2 normalizedPosition);

    /// <summary>The line of sight through the crosshair, along which weapons aim.</summary>
    (Vector3 From, Vector3 Direction) GetShootRay();

    Vector3 GetGameCameraPosition();
    Vector3 GetGameCameraForward();
    Quaternion GetGameCameraRotation();
    Transform GetGameCameraTransform();

    /// <summary>Half the width and height in metres of the nearest plane that is drawn.</summary>
    void GetNearClipPlaneSize(out float halfWidth, out float halfHeight);

    CameraView CurrentNearCamera();
    CameraView CurrentFarCamera();
    void StartCameraEffect(CameraEffect effectType);
    void StopCameraEffect();

    /// <summary>The runtime id of the opponent whom the player strikes, so that the view shows him; −1 for none.</summary>
    void SetOpponent(int id);

    /// <summary>Turns the view for a moment.</summary>
    /// <param name="degrees">Positive x turns the view down, positive y to the right.</param>
    void Kick(Vector2 degrees);

    /// <summary>The materials that fade when the camera comes close to the followed thing, until the target changes.</summary>
    void SetTransparencyAffectedMaterials(IReadOnlyList<ObjectView> materials);

    /// <summary>0 to 1 from the left and from below; z is the metres ahead, negative behind the camera.</summary>
    Vector3 WorldToViewportPoint(Vector3 worldPosition);

    Vector3 ViewportToScreenPoint(Vector3 worldPosition);
    Vector3 WorldToScreenPoint(Vector3 worldPosition);

    /// <summary>Keeps and saves the sensitivity of looking around, within 0.5 to 2.</summary>
    void SetCameraSensitivity(float value);

    float GetCameraSensitivity();

    /// <summary>The thing under the crosshair. Without a distance this costs nothing: it is the answer of the last physics step.</summary>
    CameraRayResult GetCameraFocus(float rayDistance);

    CameraRayResult CastCameraRayByScreenPoint(Vector3 screenPoint);

    /// <summary>The factor that the running mode applies to look input.</summary>
    float GetSpeedMultiplier();

    /// <summary>Whether the view is the player's own, so that actors steer relative to it.</summary>
    bool IsCurrentModeForPlayer();

    /// <summary>Whether a point is inside the view, walls not considered.</summary>
    bool IsInCameraFrustrum(Vector3 point);
}

/// <summary>Turns the camera to characters that are tapped on the screen.</summary>
public interface IAimAssistManager : IBean
{
    void ClickedOnScreen(Vector3 screenPoint);
}

public enum CameraEffect
{
    None = 0,
    Hit = 100,
    Run = 200,
}

/// <summary>What a ray of the camera met.</summary>
/// <param name="GotObject">Whether it hit something that counts. If not, all other values are empty.</param>
/// <param name="Time">When the ray was cast, in seconds since the scene was loaded.</param>
/// <param name="HittedId">The runtime id of the thing, or −1.</param>
public readonly record struct CameraRayResult(bool GotObject, float Time, Collider? ObjectCollider, Hit RayHit, int HittedId);
