namespace Ostrel.Zelkor.Mission;

/// <summary>Somebody who is shown in a seat of a vehicle.</summary>
public sealed record SitNPC(SitPosition SitPosition, TransportNPCPresenter TransportNpcPresenter);
