namespace Ostrel.Zelkor.Content;

/// <summary>Leads from the street into the casino and back.</summary>
internal sealed class CasinoDoor : Behaviour, ITriggerListener
{
    /// <summary>The mode of the game that the door leads to.</summary>
    internal required string Mode;

    void ITriggerListener.OnTriggerEnter(Contact contact)
    {
        if (contact.OtherRoot.Get<IPlayerPresenter>() is null || World.Scenes.Find<IGameModeManager>() is not { } modes) return;
        if (Mode != GameModeType.Casino)
        {
            var street = Spot.Before("Casino Tramonto", 4);
            modes.PushOverrideSpawnPosition(street.Place, Maths.Euler(0, street.Facing, 0));
        }
        modes.RunGameMode(Mode);
    }

    /// <summary>The door in the street, at the end of the carpet.</summary>
    [Share(SceneNames.PortMarisol)]
    private sealed class Entrance : IShare
    {
        public void AddTo(Scene scene)
        {
            var place = TownGrowth.Town.Places.Find(static place => place.Kind == "casino")!;
            scene.Add("Door of the casino", o =>
            {
                o.Layer = GameLayers.Zones;
                o.At(place.Door).Turned(0, place.Lot.Yaw * Maths.ToDegrees, 0)
                    .Add(new BoxCollider { Size = new(2.4f, 2.2f, 0.7f), Center = new(0, 1.1f, -1.9f), IsTrigger = true });
                o.Add(new CasinoDoor { Mode = GameModeType.Casino });
            });
        }
    }
}
