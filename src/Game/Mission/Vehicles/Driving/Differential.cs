namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Sends the drive to those wheels that touch the ground. A wheel that spins in the air would waste its share, and its speed would make the gearbox
/// change up until the car stops. If the whole driven axle hangs in the air, the other one is driven.
/// </summary>
public sealed class Differential : Component, IFixedUpdateProcess
{
    internal Suspension[] driven = [], others = [];

    public void FixedUpdateProcess()
    {
        var (hold, help) = (IsAnyGrounded(driven), false);
        if (!hold) help = IsAnyGrounded(others);
        foreach (var suspension in driven) suspension.driveEnabled = hold ? suspension.wheel.grounded : !help;
        foreach (var suspension in others) suspension.driveEnabled = help && suspension.wheel.grounded;
    }

    private static bool IsAnyGrounded(Suspension[] suspensions)
    {
        foreach (var suspension in suspensions)
            if (suspension.wheel.grounded) return true;
        return false;
    }

    protected override void OnCheck() => Require(driven.Length > 0);
}
