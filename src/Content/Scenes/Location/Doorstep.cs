/*
 * Puts an invisible goal beside the door of the home and lets the player's figure walk there when
 * the game begins. FirstSteps waits until the loading screen is gone, starts the walk at most
 * once, and listens to the keys until one of them gives control back.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Whoever begins at home takes his first steps by himself, past what lies beside the door. The first key takes over.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Doorstep : IShare
{
    private const float Along = 3.6f, Aside = 0.8f;

    public void AddTo(Scene scene)
    {
        // A result without a name counts as no home, and then there is no walk.
        if (TownGrowth.Town.Places.Find(static place => place.Kind == "home") is not { Name: not null } home) return;
        var (sin, cos) = MathF.SinCos(home.Lot.Yaw);
        // For a yaw of 0 the goal is 3.6 along X and 0.8 back from the door. Finds puts things
        // "beside" a door at 3 along the same line, so the way leads past them.
        var place = home.Door + new Vector3(cos, 0, -sin) * Along - new Vector3(sin, 0, cos) * Aside;
        if (TownGrowth.Ground.FreeNear(place.X, place.Z, 0.5f) is { } free) scene.Add("First steps", o => o.At(free).Add(new FirstSteps()));
    }

    private sealed class FirstSteps : Behaviour
    {
        private const float Near = 6;

        private static readonly InputType[] keys = [InputType.HorizontalMove, InputType.VerticalMove, InputType.Jump, InputType.Sprint, InputType.Shoot, InputType.Aim];

        private ICurrentActorProcessor? processor;
        private IInputManager? inputs;
        private ILoadingView? curtain;

        protected override void OnStart()
        {
            (processor, inputs, curtain) = (World.Scenes.Find<ICurrentActorProcessor>(), World.Scenes.Find<IInputManager>(), World.Scenes.Find<ILoadingView>());
            // Nobody plays here.
            if (processor is null || inputs is null) IsEnabled = false;
        }

        protected override void OnStep()
        {
            if (curtain?.IsActive() == true) return;
            // Switched off before the checks, so there is one attempt only. A player who is
            // further than Near from the goal, because he began elsewhere, is left alone.
            IsEnabled = false;
            if (processor!.GetCurrentActor() is not IAvailableGoToPointActor walker || !processor.GetPlayerPosition(out var at) || Vector3.Distance(at, Transform.Position) > Near) return;
            walker.GoToPoint(Transform);
            foreach (var key in keys) inputs!.SubscribeToInputEvent(key, TakeOver, true);
        }

        private void TakeOver(float value)
        {
            // A value of 0 is a key at rest and must not end the walk.
            if (value == 0) return;
            foreach (var key in keys) inputs!.UnsubscribeFromInputEvent(key, TakeOver);
            // If another actor is in control by now, it is left as it is.
            if (processor!.GetCurrentActor() is GoToPointPlayerActor walk) walk.SetupDefaultActor();
        }
    }
}
