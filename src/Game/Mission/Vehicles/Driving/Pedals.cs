namespace Ostrel.Zelkor.Mission;

/// <summary>The gearbox of a bicycle, which follows the rider's feet. It needs the ratios −2, −1, 0, 1 and 2.</summary>
public sealed class BicycleTransmission : GearboxTransmission
{
    private const float StandingSpeed = 2;

    public override void FixedUpdateProcess()
    {
        PrepareDrive(skipNeutral, skidSteerDrive);
        SetOutputDrives(curGearRatio);
        var ratio = gears[currentGear].ratio;
        currentGear = GetGearIndexByRatio(vp.carPlayerActor_yAxis switch
        {
            > 0 => 2,
            < 0 => -2,
            _ when vp.localVelocity.Length() <= StandingSpeed => 0,
            _ => Maths.Clamp(ratio, -1, 1),
        });
    }

    public int GetGearIndexByRatio(float queryRatio)
    {
        for (var i = 0; i < gears.Length; i++)
            if (gears[i].ratio == queryRatio) return i;
        return firstGear;
    }
}

/// <summary>Turns the crank of a bicycle while its rider pedals. The pedals stay level.</summary>
public sealed class PedalsRotate : Component, IFixedUpdateProcess
{
    internal DriveForce MotorDriveForce = null!;
    internal CarVehicleParent Vp = null!;

    /// <summary>Degrees per unit of the drive's rate and step.</summary>
    internal float RotateFactor = 0.001f;

    internal ModelPart Crank;

    /// <summary>The pedals. They go round with the crank, and are turned back so that they stay level.</summary>
    internal ModelPart[] PedalsForFreeze = [];

    private float steerDegrees;

    public void FixedUpdateProcess() => Rotate();

    public void Rotate()
    {
        if (Vp.carPlayerActor_yAxis == 0) return;
        steerDegrees = Maths.Repeat(steerDegrees + RotateFactor * MotorDriveForce.feedbackRPM, 360);
        Crank.Turn(steerDegrees);
        LockPedalsRotations();
    }

    public void LockPedalsRotations()
    {
        foreach (var pedal in PedalsForFreeze) pedal.Turn(-steerDegrees);
    }

    protected override void OnCheck() => Require(MotorDriveForce is not null && Vp is not null);
}
