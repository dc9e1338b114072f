namespace Ostrel.Zelkor.Common;

/// <summary>The camera that shows models and effects in the menus.</summary>
public interface IUICameraManager : IBean
{
    Vector3 GetCameraPosition();

    /// <summary>In degrees.</summary>
    Vector3 GetCameraRotation();
    Vector3 GetCameraRightDirection();
    float GetFarClipPlane();

    /// <summary>x and y from 0 to 1 across the view, z metres away from the camera.</summary>
    Vector3 ViewportToWorldPoint(Vector3 viewportPoint);
    void SetMenuCameraState(bool state);
    void SetCameraPosition(Vector3 position);
    void SetCameraRotation(Vector3 rotation);
}
