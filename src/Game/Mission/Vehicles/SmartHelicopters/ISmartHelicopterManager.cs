namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the helicopters of the police. Nobody else gets into them.</summary>
public interface ISmartHelicopterManager : IVehicleManager, IPolicemanHolder;
