namespace Ostrel.Zelkor.Mission;

/// <summary>The body of somebody who strolls or waits. Physics do not move it.</summary>
public sealed class DummyNPCPresenter : NPCPresenter
{
    internal Transform sensorForward = null!;

    /// <summary>The point ahead at which it looks for traffic.</summary>
    public Transform GetForwardTrafficSensor() => sensorForward;

    protected override void OnCheck() => Require(sensorForward is not null);
}
