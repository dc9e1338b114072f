namespace Ostrel.Zelkor.Mission;

/// <summary>What others ask about the view.</summary>
public sealed partial class CameraManager
{
    private const float PastSurface = 0.01f;

    internal LayerMask focusLayerMask;

    /// <summary>The layers of things that stop the focus ray, but cannot be its result.</summary>
    internal LayerMask ignoreLayerMask;

    /// <summary>The greatest distance of the focus in metres; −1 for as far as the camera sees.</summary>
    internal float maxFocusDistance = -1;

    private Vector3 crosshairPosition;
    private CameraRayResult lastFocus;

    public Vector3 GetGameCameraPosition() => GameCamera.Transform.Position;
    public Vector3 GetGameCameraForward() => GameCamera.Transform.Forward;
    public Quaternion GetGameCameraRotation() => GameCamera.Transform.Rotation;
    public Transform GetGameCameraTransform() => GameCamera.Transform;
    public CameraView CurrentNearCamera() => GameCamera;
    public CameraView CurrentFarCamera() => LowCityCamera;

    public void SetCrosshairPosition(Vector2 normalizedPosition) =>
        crosshairPosition = new(Maths.Clamp01(normalizedPosition.X), Maths.Clamp01(normalizedPosition.Y), GameCamera.Near);

    public (Vector3 From, Vector3 Direction) GetShootRay()
    {
        var screenPoint = ViewportToScreenPoint(crosshairPosition);
        return GameCamera.Ray(new(screenPoint.X, screenPoint.Y));
    }

    public void GetNearClipPlaneSize(out float halfWidth, out float halfHeight)
    {
        var middle = GameCamera.FromView(new(0.5f, 0.5f, GameCamera.Near));
        halfWidth = Vector3.Distance(GameCamera.FromView(new(1, 0.5f, GameCamera.Near)), middle);
        halfHeight = Vector3.Distance(GameCamera.FromView(new(0.5f, 1, GameCamera.Near)), middle);
    }

    public Vector3 WorldToViewportPoint(Vector3 worldPosition) => GameCamera.ToView(worldPosition);
    public Vector3 ViewportToScreenPoint(Vector3 worldPosition) => worldPosition * new Vector3(GameCamera.Size, 1);
    public Vector3 WorldToScreenPoint(Vector3 worldPosition) => GameCamera.ToScreen(worldPosition);

    public bool IsInCameraFrustrum(Vector3 point) => WorldToViewportPoint(point) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };

    public CameraRayResult GetCameraFocus(float rayDistance) => rayDistance > 0 ? GetRayFocus(GetShootRay(), rayDistance) : lastFocus;

    public CameraRayResult CastCameraRayByScreenPoint(Vector3 screenPoint) => GetRayFocus(GameCamera.Ray(new(screenPoint.X, screenPoint.Y)), -1);

    public void ClickedOnScreen(Vector3 screenPoint)
    {
        if (AssistsAim) aimAssistController.ClickedOnScreen(screenPoint);
    }

    private CameraRayResult GetRayFocus((Vector3 From, Vector3 Direction) ray, float distance)
    {
        if (distance <= 0) distance = maxFocusDistance > 0 ? maxFocusDistance : GameCamera.Far;
        // The crosshair cannot mean a thing that has faded for the view. A ray does not meet the thing in which it begins.
        var (from, passed) = (ray.From, 0f);
        Hit hit;
        while (true)
        {
            if (!Physics.Ray(from, ray.Direction, distance - passed, out hit, focusLayerMask) || ignoreLayerMask.Has(hit.Collider.Object.Layer))
                return new(false, Time.SinceSceneLoad, null, default, -1);
            passed += hit.Distance;
            if (roomForTheEye?.IsAway(hit.Root) != true && !IsFenceBehindHim(hit)) break;
            passed += PastSurface;
            from = ray.From + Maths.Normalise(ray.Direction) * passed;
        }
        return new(true, Time.SinceSceneLoad, hit.Collider, hit with { Distance = passed }, hit.Root.Get<IWithID>()?.ID ?? -1);

        // The camera looks through it.
        bool IsFenceBehindHim(in Hit met) =>
            met.Collider.IsFence && FollowTarget.IsAlive && Vector3.Dot((met.Point - FollowTarget!.Position) with { Y = 0 }, ray.Direction) < 0;
    }
}
