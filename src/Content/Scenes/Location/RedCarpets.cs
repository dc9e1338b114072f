namespace Ostrel.Zelkor.Content;

/// <summary>On the red carpets before cinema and casino, the player walks to the door by himself, like a star, until he presses a key.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class RedCarpets : IShare
{
    private const float Length = 3.8f, Width = 1.9f;

    /// <summary>Metres from the wall to the place before the door.</summary>
    private const float ToWall = 2.5f;

    private static readonly Shape carpet = new(Roll(), Material.Plain);

    public void AddTo(Scene scene)
    {
        foreach (var place in TownGrowth.Town.Places.Where(static place => place.Kind is "cinema" or "casino"))
            scene.Add($"Carpet of {place.Name}", o =>
            {
                o.Layer = GameLayers.Zones;
                o.At(place.Door - Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, place.Lot.Yaw * Maths.ToDegrees, 0)) * ToWall)
                    .Turned(0, place.Lot.Yaw * Maths.ToDegrees, 0).Add(new MeshView { Shape = carpet, ThrowsShadow = false });
                o.Add(new BoxCollider { Size = new(Width, 2, 1), Center = new(0, 1, Length - 0.5f), IsTrigger = true });
                o.Add(new Carpet { Door = o.Add("Door").At(0, 0, 0.7f).Transform });
            });
    }

    /// <summary>The carpet, from the door towards the street, with a golden edge.</summary>
    private static Mesh Roll()
    {
        var mesh = new Mesh();
        mesh.Box(new(-Width / 2, 0, 0), new(Width / 2, 0.012f, Length), Mesh.Rgb(0xF2C14E, 255));
        mesh.Box(new(-Width / 2 + 0.09f, 0, 0.09f), new(Width / 2 - 0.09f, 0.018f, Length - 0.09f), Mesh.Rgb(0xB3202A, 255));
        return mesh;
    }

    private sealed class Carpet : Behaviour, ITriggerListener
    {
        private static readonly InputType[] keys = [InputType.HorizontalMove, InputType.VerticalMove, InputType.Jump, InputType.Shoot];

        internal required Transform Door;

        private ICurrentActorProcessor? processor;
        private IInputManager? inputs;

        void ITriggerListener.OnTriggerEnter(Contact contact)
        {
            processor ??= World.Scenes.Find<ICurrentActorProcessor>();
            inputs ??= World.Scenes.Find<IInputManager>();
            if (inputs is null || contact.OtherRoot.Get<IPlayerPresenter>() is null || processor?.GetCurrentActor() is not IAvailableGoToPointActor star)
                return;
            // This only happens on the way in.
            if (Vector3.Dot(contact.OtherRoot.Transform.Forward, Transform.Forward) > -0.5f) return;
            star.GoToPoint(Door);
            // Keys that he is still holding do not stop him. He has to press one anew.
            foreach (var key in keys) inputs.SubscribeToInputEvent(key, TakeOver, false);
        }

        private void TakeOver(float value)
        {
            if (value == 0) return;
            foreach (var key in keys) inputs!.UnsubscribeFromInputEvent(key, TakeOver);
            if (processor!.GetCurrentActor() is GoToPointPlayerActor walk) walk.SetupDefaultActor();
        }
    }
}
