namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Sends the drive to those wheels that touch the ground. A wheel that spins in the air would take its share for nothing and, by its speed, have the
/// gearbox change up until nothing moves any more. If the driven axle hangs in the air the other one helps.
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
