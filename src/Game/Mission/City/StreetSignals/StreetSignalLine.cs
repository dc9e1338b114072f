namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The lanes of a crossing that get green together, and the crossings for people that lie across them. Drivers and people do not look at the colour of
/// the lamps. At red, invisible barriers stop them.
/// </summary>
public sealed class StreetSignalLine : Component
{
    internal List<Collider> carsColliders = [];
    internal List<Collider> pedestriansColliders = [];
    internal List<StreetSignalLights> carLights = [];
    internal List<StreetSignalLights> pedestriansLights = [];

    public void SetState(bool freeForCar)
    {
        Switch(carsColliders, !freeForCar);
        Switch(pedestriansColliders, freeForCar);
        Light(carLights, freeForCar ? StreetSignalLights.Status.GREEN : StreetSignalLights.Status.RED);
        Light(pedestriansLights, freeForCar ? StreetSignalLights.Status.RED : StreetSignalLights.Status.GREEN);
    }

    /// <summary>Switches all lamps off, so that everybody may go.</summary>
    public void SetBroken()
    {
        Switch(carsColliders, false);
        Switch(pedestriansColliders, false);
        Light(carLights, StreetSignalLights.Status.OFF);
        Light(pedestriansLights, StreetSignalLights.Status.OFF);
    }

    private static void Switch(List<Collider> barriers, bool isClosed)
    {
        foreach (var barrier in barriers) barrier.IsEnabled = isClosed;
    }

    private static void Light(List<StreetSignalLights> heads, StreetSignalLights.Status status)
    {
        foreach (var head in heads) head.SetStatus(status);
    }
}
