namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Smooths a camera that moves in physics steps. In each frame the camera is shown between its last two positions. The bodies that it follows are shown
/// in the same way. Otherwise they would tremble in the view.
/// </summary>
internal sealed class StepGlide
{
    private (Vector3 Position, Quaternion Rotation) from, to;

    /// <param name="isCut">Whether the camera jumps to this place.</param>
    public void Reach(Transform camera, bool isCut)
    {
        from = to;
        to = (camera.Position, camera.Rotation);
        if (isCut) from = to;
    }

    public void Show(Transform camera, float share) =>
        camera.Place(Maths.Lerp(from.Position, to.Position, share), Maths.Slerp(from.Rotation, to.Rotation, share));
}
