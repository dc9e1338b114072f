namespace Ostrel.Zelkor.Mission;

/// <summary>Things that frightened people have dropped. They lie in the street until nobody sees them.</summary>
public sealed partial class PedestrianManager
{
    private const float LiesFor = 20;
    private const int MostOnTheGround = 24;

    private readonly Queue<(CarriedThing Thing, float Until)> dropped = new();

    private void Drop(PedestrianContainer pedestrian)
    {
        if (pedestrian.Controller.LetGo() is { } thing) dropped.Enqueue((thing, Time.Now + LiesFor));
    }

    private void ClearAway()
    {
        if (dropped.TryPeek(out var oldest)
            && (dropped.Count > MostOnTheGround || Time.Now > oldest.Until && !cameraManager.IsInCameraFrustrum(oldest.Thing.Transform.Position)))
            poolManager.ReturnToPool(dropped.Dequeue().Thing.Object);
    }
}
