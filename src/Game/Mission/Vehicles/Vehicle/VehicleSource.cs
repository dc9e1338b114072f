namespace Ostrel.Zelkor.Mission;

/// <summary>Lets queries find the vehicle by its runtime id.</summary>
public sealed class VehicleSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.Vehicle;
}
