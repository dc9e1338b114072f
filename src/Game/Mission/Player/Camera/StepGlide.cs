namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows a camera that moves in physics steps between its last two places, as the bodies it follows are shown. Otherwise
/// they would tremble in the view.
/// </summary>
internal sealed class StepGlide
{
    private (Vector3 Position, Quaternion Rotation) from, to;

    public void Reach(Transform camera) => (from, to) = (to, (camera.Position, camera.Rotation));

    public void Show(Transform camera, float share) =>
        camera.Place(Maths.Lerp(from.Position, to.Position, share), Maths.Slerp(from.Rotation, to.Rotation, share));
}
