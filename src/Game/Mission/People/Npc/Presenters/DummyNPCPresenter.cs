namespace Ostrel.Zelkor.Mission;

/// <summary>The body of somebody who strolls or waits: it has no weight of its own until something happens to it.</summary>
public sealed class DummyNPCPresenter : NPCPresenter
{
    internal Transform sensorForward = null!;

    /// <summary>The point ahead of it at which it looks out for traffic.</summary>
    public Transform GetForwardTrafficSensor() => sensorForward;

    protected override void OnCheck() => Require(sensorForward is not null);
}
