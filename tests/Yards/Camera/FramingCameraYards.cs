/*
 * Puts three camera modes on the course of CameraYard, whose constructor sets the mode and the
 * target and whose wall test each class inherits. Two classes add a test of their own; the
 * treadmill camera is covered by the inherited ride.
 */
namespace Ostrel.Zelkor.Yards;

[Yard("Camera on the selfie stick")]
public sealed class SelfieCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.SelfieStickCameraName;
    protected override float Speed => 1;

    [Fact]
    public void It_looks_into_the_face()
    {
        Target.IsStill = true;
        Run(0.6f);
        var face = Target.Transform.Position + Vector3.UnitY * 1.6f;
        // Below -0.95 means that the camera looks against his own direction to within about 18
        // degrees.
        Assert.True(Vector3.Dot(View.Forward, Target.Transform.Forward) < -0.95f);
        Assert.InRange(Vector3.Distance(face, View.Position), 0.7f, 1.5f);
        Assert.True(Cameras.IsInCameraFrustrum(face) && Cameras.IsCurrentModeForPlayer());
    }
}

[Yard("Camera of a dialogue")]
public sealed class DialogCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.DialogCameraName;
    /// <summary>
    /// He stands at the start of the course, so that the view before and after the talk can be
    /// compared.
    /// </summary>
    protected override float Speed => 0;

    [Fact]
    public void Afterwards_the_view_is_where_it_was()
    {
        Cameras.SetMode(CameraBehaviourNames.ThirdPersonCameraName);
        Cameras.SetFollowTarget(Target.Transform, false);
        // Turned aside first, so that a view merely reset behind him on return would not pass.
        Look(70, 0);
        var (position, rotation) = (View.Position, View.Rotation);
        var speaker = Scene.Add("Speaker", o => o.At(5, 0, 5)).Transform;
        Cameras.SetMode(Mode);
        Cameras.SetFollowTarget(speaker, false);
        Run(1);
        Assert.False(Cameras.IsCurrentModeForPlayer());
        Assert.True(Vector3.Distance(View.Position, position) > 2);
        Cameras.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        Cameras.SetFollowTarget(Target.Transform, false);
        Run(0.1f);
        Assert.Equal(position, View.Position, (one, other) => Vector3.Distance(one, other) < 0.02f);
        Assert.True(Maths.Angle(rotation, View.Rotation) < 0.5f);
    }
}

[Yard("Camera of the treadmill")]
public sealed class FixedCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.HardControllThirdPersonCameraBehaviourName;
    protected override float Speed => 2;
}
