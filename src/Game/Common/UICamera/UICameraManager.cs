/*
 * Lets menus read and move one camera, passing each call on to the camera view or to its
 * transform. PostResolved takes the transform once, so position, rotation and direction calls work
 * only after it has run.
 */
namespace Ostrel.Zelkor.Common;

public sealed class UICameraManager : Behaviour, IUICameraManager, IPostResolved
{
    internal CameraView uiCamera = null!;

    private Transform cameraTransform = null!;

    public void PostResolved() => cameraTransform = uiCamera.Transform;

    public Vector3 GetCameraPosition() => cameraTransform.Position;
    public Vector3 GetCameraRotation() => cameraTransform.Euler;
    public Vector3 GetCameraRightDirection() => cameraTransform.Right;
    public float GetFarClipPlane() => uiCamera.Far;
    public Vector3 ViewportToWorldPoint(Vector3 viewportPoint) => uiCamera.FromView(viewportPoint);
    /// <summary>
    /// Switches the scene object that carries the camera, not the camera view alone.
    /// </summary>
    public void SetMenuCameraState(bool state) => uiCamera.Object.IsActive = state;
    public void SetCameraPosition(Vector3 position) => cameraTransform.Position = position;
    public void SetCameraRotation(Vector3 rotation) => cameraTransform.Euler = rotation;

    protected override void OnCheck() => Require(uiCamera is not null);
}
