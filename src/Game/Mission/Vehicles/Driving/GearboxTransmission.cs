/*
 * Converts an incoming drive by the ratio of the current gear and returns the outputs' feedback to
 * it. In each step PrepareDrive must come first: it counts down the shift, finds the neighbouring
 * gears and fills newDrive, on which ChooseGear and SetOutputDrives rely. A gear chosen in one
 * step takes effect in the next PrepareDrive, and the drive stays cut while shiftTime is above 0.
 * ResetParameters needs the gears in place, since it looks up the first forward one.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A gear: backwards below 0, neutral at 0. A large ratio makes it slow and strong.</summary>
public sealed class Gear(float ratio)
{
    internal float ratio = ratio;

    /// <summary>The range of engine rates that suits the gear.</summary>
    internal float minRPM, maxRPM;
}

/// <summary>Chooses a gear and passes the drive on through it.</summary>
public class GearboxTransmission : Component
{
    internal CarVehicleParent vp = null!;
    internal DriveForce targetDrive = new();
    internal DriveForce newDrive = new();
    internal DriveForce[] outputDrives = [];
    internal float driveDividePower = 3;

    /// <summary>Backwards first, then neutral, then forwards.</summary>
    internal Gear[] gears = [];

    internal int startGear;
    internal bool automatic, skidSteerDrive, skipNeutral, autoCalculateRpmRanges = true;

    /// <summary>The number of steps for which a change of gear cuts the drive.</summary>
    internal float shiftDelay;

    /// <summary>The share of a gear's range that is used before the next gear follows.</summary>
    internal float shiftThreshold;

    internal int currentGear;
    internal float shiftTime;
    private protected int firstGear;
    private protected float curGearRatio;
    private Gear upperGear = null!, lowerGear = null!;
    /// <summary>
    /// In thousands, as in the torque curve; below 0 it is still to be read from there.
    /// </summary>
    private float maxRPM = -1, upshiftDifference, downshiftDifference;

    public void ResetParameters()
    {
        currentGear = Maths.Clamp(startGear, 0, gears.Length - 1);
        shiftTime = 0;
        GetFirstGear();
        // The ratio 0 clears the feedback of the incoming drive if any output is active.
        SetOutputDrives(0);
    }

    public void ResetMaxRPM() => maxRPM = -1;

    /// <summary>
    /// Takes the gear after the first neutral. Without a neutral, firstGear keeps its value.
    /// </summary>
    public void GetFirstGear()
    {
        for (var i = 0; i < gears.Length; i++)
        {
            if (gears[i].ratio != 0) continue;
            firstGear = i + 1;
            return;
        }
    }

    public virtual void FixedUpdateProcess()
    {
        PrepareDrive(skipNeutral || automatic, skidSteerDrive && automatic);
        if (automatic && shiftTime == 0 && vp.groundedWheels > 0) ChooseGear();
        // ChooseGear may have moved currentGear, but curGearRatio is still the ratio that newDrive
        // was made with, so the feedback is converted to match.
        SetOutputDrives(curGearRatio);
    }

    /// <summary>Finds the next gears up and down, and puts the drive through the present one.</summary>
    private protected void PrepareDrive(bool passesNeutral, bool drivesByInput)
    {
        // Counted down before it is tested: a delay of 3 cuts the drive in the next two steps, and
        // the third passes it on.
        shiftTime = MathF.Max(0, shiftTime - 1);
        curGearRatio = gears[currentGear].ratio;

        // With the ratios −4, 0, 4, 2, gear 0 finds gear 2 above it if neutral is passed over,
        // otherwise gear 1. At either end the neighbour is the gear itself.
        int last = gears.Length - 1, up = 1, down = 1;
        if (passesNeutral)
        {
            while (gears[Maths.Clamp(currentGear + up, 0, last)].ratio == 0 && currentGear + up != 0 && currentGear + up < last) up++;
            while (gears[Maths.Clamp(currentGear - down, 0, last)].ratio == 0 && down < currentGear) down++;
        }
        upperGear = gears[Math.Min(last, currentGear + up)];
        lowerGear = gears[Math.Max(0, currentGear - down)];

        // Has to precede the differences below, which read the ranges.
        if (maxRPM < 0 && targetDrive.curve is { } curve)
        {
            maxRPM = curve.Last.Time;
            if (autoCalculateRpmRanges) CalculateRpmRanges();
        }
        newDrive.curve = targetDrive.curve;
        if (curGearRatio == 0 || shiftTime > 0) newDrive.rpm = newDrive.torque = 0;
        else
        {
            // At ratio 4, a rate of 4000 and a torque of 1 become 1000 and 4. With drivesByInput
            // the pedals alone give the incoming rate its sign.
            newDrive.rpm = (drivesByInput ? MathF.Abs(targetDrive.rpm) * Maths.Sign(vp.accelInput - vp.brakeInput) : targetDrive.rpm) / curGearRatio;
            newDrive.torque = MathF.Abs(curGearRatio) * targetDrive.torque;
        }
        // The overlap with each neighbour. If gear 4 ends at 1100 and gear 2 begins at 550, a
        // threshold of 0.8 shifts up at 990 and down at 660; the gap keeps the box from hunting.
        upshiftDifference = gears[currentGear].maxRPM - upperGear.minRPM;
        downshiftDifference = lowerGear.maxRPM - gears[currentGear].minRPM;
    }

    private void ChooseGear()
    {
        if (skidSteerDrive)
        {
            if (currentGear != firstGear) ShiftToGear(firstGear);
            return;
        }
        var (speed, throttle, brake) = (vp.localVelocity.Z, vp.accelInput, vp.brakeInput);
        if (MathF.Abs(speed) <= 1 && throttle <= 0 && brake <= 0) return;
        // In neutral this is infinite or not a number, and no comparison below holds.
        var feedback = targetDrive.feedbackRPM / MathF.Abs(curGearRatio);

        if (currentGear < gears.Length - 1)
        {
            var threshold = curGearRatio < 0 ? MathF.Min(shiftThreshold, 1) : shiftThreshold;
            // The second condition leads out of reverse or neutral whatever the rate, once the
            // vehicle no longer reverses or the throttle is pressed at a low enough backward
            // speed.
            var isDue = upperGear.minRPM + upshiftDifference * threshold - feedback <= 0
                || curGearRatio <= 0 && upperGear.ratio > 0 && (!vp.reversing || throttle > 0 && speed > curGearRatio * 10);
            if (isDue && !(brake > 0 && upperGear.ratio >= 0) && !(speed < 0 && throttle == 0))
            {
                Shift(1);
                return;
            }
        }
        if (currentGear == 0) return;
        // A rate above the threshold keeps the gear, unless reverse is next below and the vehicle
        // already reverses or the driver brakes at low speed.
        if (feedback > lowerGear.maxRPM - downshiftDifference * shiftThreshold
            && !(curGearRatio >= 0 && lowerGear.ratio < 0 && (vp.reversing || (throttle < 0 || brake > 0) && speed < curGearRatio * 10))) return;
        if (throttle > 0 && lowerGear.ratio <= 0) return;
        // Neutral and reverse wait until the vehicle has almost stopped.
        if (lowerGear.ratio > 0 || speed < 1) Shift(-1);
    }

    /// <summary>Divides the geared drive among those outputs that take part.</summary>
    public void SetOutputDrives(float ratio)
    {
        var active = 0;
        var feedback = 0f;
        foreach (var output in outputDrives)
        {
            if (!output.active) continue;
            active++;
            // Skid steering may turn the sides against each other: 500 and −500 must count as 500,
            // not cancel out.
            feedback += skidSteerDrive ? MathF.Abs(output.feedbackRPM) : output.feedbackRPM;
        }
        if (active == 0) return;
        var share = MathF.Pow(1f / active, driveDividePower);
        foreach (var output in outputDrives)
            if (output.active) output.SetDrive(newDrive, share);
        // Back to the engine's side: a mean of 1000 at ratio 4 reports 4000.
        targetDrive.feedbackRPM = feedback / active * ratio;
    }

    public void Shift(int dir)
    {
        shiftTime = shiftDelay;
        currentGear += dir;
        while ((skipNeutral || automatic) && currentGear > 0 && currentGear < gears.Length - 1 && gears[currentGear].ratio == 0) currentGear += dir;
        // At either end the gear stays, yet the delay has started.
        currentGear = Maths.Clamp(currentGear, 0, gears.Length - 1);
    }

    public void ShiftToGear(int gear)
    {
        shiftTime = shiftDelay;
        currentGear = Maths.Clamp(gear, 0, gears.Length - 1);
    }

    /// <summary>Works out the range of each gear from the engine's highest rate, with some overlap.</summary>
    public void CalculateRpmRanges()
    {
        var most = maxRPM * 1000;
        for (var i = 0; i < gears.Length; i++)
        {
            var gear = gears[i];
            // An end gear is its own neighbour.
            float below = gears[Math.Max(i - 1, 0)].ratio, above = gears[Math.Min(i + 1, gears.Length - 1)].ratio;
            gear.minRPM = gear.maxRPM = 0;
            if (gear.ratio < 0)
            {
                gear.minRPM = most / gear.ratio;
                if (above != 0) gear.maxRPM = most / above + (most / above - gear.minRPM) * 0.5f;
            }
            else if (gear.ratio > 0)
            {
                // For a highest rate of 8000 and the ratios 4 and 2, the upper gear gets 4000 and
                // 2000 − 1000 = 1000, which the scaling below turns into 2200 and 550. Next to
                // neutral the inner limit stays 0.
                gear.maxRPM = most / gear.ratio;
                if (below != 0) gear.minRPM = most / below - (gear.maxRPM - most / below) * 0.5f;
            }
            gear.minRPM *= 0.55f;
            gear.maxRPM *= 0.55f;
        }
    }

    protected override void OnCheck()
    {
        Require(vp is not null);
        Require(gears.Length > 0);
        Require(shiftDelay >= 0);
    }
}
