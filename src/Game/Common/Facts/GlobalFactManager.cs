namespace Ostrel.Zelkor.Common;

[Singleton]
public sealed class GlobalFactManager : Behaviour, IGlobalFactManager
{
    private readonly List<IFactManager> factManagersList = [];
    private readonly List<IFactReceiver> receiversList = [];

    public void AddReceivers(IFactManager? manager, IFactReceiver[]? newReceivers)
    {
        factManagersList.RemoveAll(static manager => !manager.IsAlive);
        if (manager is not null && !factManagersList.Contains(manager)) factManagersList.Add(manager);
        receiversList.RemoveAll(static receiver => !receiver.IsAlive);
        if (newReceivers is null) return;
        foreach (var receiver in newReceivers)
            if (!receiversList.Contains(receiver)) receiversList.Add(receiver);
    }

    public void SendEvent(HitNPCContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(DeadNPCContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(TrafficManagerContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(VehicleDestroyedContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(KillPassengerContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(KickObjectContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(RopeShootTargetContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(DestroyedVehiclesManagerContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));
    public void SendEvent(KnockDownContainer fact) => Deliver(fact, static (receiver, fact) => receiver.ReceiveEvent(fact));

    public int GetManagersCount()
    {
        factManagersList.RemoveAll(static manager => !manager.IsAlive);
        return factManagersList.Count;
    }

    private void Deliver<T>(in T fact, Action<IFactReceiver, T> receive)
    {
        // A receiver that is registered meanwhile hears the next fact.
        var count = receiversList.Count;
        for (var i = 0; i < count && i < receiversList.Count; i++)
            if (receiversList[i].IsAlive) receive(receiversList[i], fact);
    }
}
