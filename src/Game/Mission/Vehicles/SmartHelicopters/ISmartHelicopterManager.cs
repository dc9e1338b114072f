namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the helicopters of the police. The player cannot get into them.</summary>
public interface ISmartHelicopterManager : IVehicleManager, IPolicemanHolder;
