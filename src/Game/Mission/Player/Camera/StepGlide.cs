namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows a camera that moves in physics steps between its last two places, as the bodies it follows are shown. Otherwise
/// they would tremble in the view.
/// </summary>
internal sealed class StepGlide
{
    private (Vector3 Position, Quaternion Rotation) from, to;

    /// <param name="isCut">Nothing lies between this place and the last one.</param>
    public void Reach(Transform camera, bool isCut)
    {
        from = to;
        to = (camera.Position, camera.Rotation);
        if (isCut) from = to;
    }

    public void Show(Transform camera, float share) =>
        camera.Place(Maths.Lerp(from.Position, to.Position, share), Maths.Slerp(from.Rotation, to.Rotation, share));
}
