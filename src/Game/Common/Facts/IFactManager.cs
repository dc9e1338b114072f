namespace Ostrel.Zelkor.Common;

/// <summary>Takes reports of what happened. Every receiver has handled a fact when the call returns.</summary>
public interface IFactSender
{
    void SendEvent(HitNPCContainer fact);
    void SendEvent(DeadNPCContainer fact);
    void SendEvent(TrafficManagerContainer fact);
    void SendEvent(VehicleDestroyedContainer fact);
    void SendEvent(KillPassengerContainer fact);
    void SendEvent(KickObjectContainer fact);
    void SendEvent(RopeShootTargetContainer fact);
    void SendEvent(DestroyedVehiclesManagerContainer fact);
    void SendEvent(KnockDownContainer fact);
}

/// <summary>Where the managers of a scene report.</summary>
public interface IFactManager : IBean, IFactSender;

/// <summary>Hears every fact and ignores what it does not need. Being a bean is enough to be found.</summary>
public interface IFactReceiver : IBean
{
    void ReceiveEvent(HitNPCContainer fact) { }
    void ReceiveEvent(DeadNPCContainer fact) { }
    void ReceiveEvent(TrafficManagerContainer fact) { }
    void ReceiveEvent(VehicleDestroyedContainer fact) { }
    void ReceiveEvent(KillPassengerContainer fact) { }
    void ReceiveEvent(KickObjectContainer fact) { }
    void ReceiveEvent(RopeShootTargetContainer fact) { }
    void ReceiveEvent(DestroyedVehiclesManagerContainer fact) { }
    void ReceiveEvent(KnockDownContainer fact) { }
}

/// <summary>Hands the facts of all fact managers to all receivers, in the order in which these were first registered.</summary>
public interface IGlobalFactManager : IBean, IFactSender
{
    void AddReceivers(IFactManager? manager, IFactReceiver[]? newReceivers);

    /// <summary>How many fact managers there are.</summary>
    int GetManagersCount();
}
