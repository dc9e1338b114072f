namespace Ostrel.Zelkor.Mission;

/// <summary>Somebody who is seen sitting in a vehicle.</summary>
public sealed record SitNPC(SitPosition SitPosition, TransportNPCPresenter TransportNpcPresenter);
