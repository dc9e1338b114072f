/*
 * Puts a hero in the city whom the keyboard moves. Opening waits for the event of a loaded scene,
 * then sets the light, closes the loading screen, builds the hero and points the camera at him.
 * From then on Stroll reads the keys in each frame, turns the hero and passes his speed to Walker.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Somebody to walk the city with until the player exists.</summary>
[Share(SceneNames.Mission)]
file sealed class FirstWalk : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("First walk", new Opening());

    private sealed class Opening : Behaviour, IPostResolved
    {
        [Inject] private ILoadSceneManager loadSceneManager = null!;
        [Inject] private ILoadingUIController loadingUiController = null!;
        [Inject] private ILightManager lightManager = null!;

        /// <summary>
        /// Subscribes only here, after injection, because loadSceneManager is null before that.
        /// </summary>
        public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(Begin, EventContextType.Scene);

        private void Begin(SceneEventParametrs parametrs)
        {
            // A missing scene container also ends here, since null is not a Location.
            if (parametrs.SceneContainer?.SceneType is not SceneType.Location) return;
            lightManager.SwitchLight(LightType.Location);
            loadingUiController.CloseLoading();
            var networks = TownGrowth.Town.Networks;
            // The start is snapped to the nearest node of the footpaths, so he begins on a path
            // even if the given point is not on one.
            var place = networks.Foot[networks.NearestFoot(new(-505, 0, 120))].Place;
            var hero = Object.Scene.Add("Hero", o =>
            {
                o.Layer = GameLayers.Player;
                // He starts 0.1 above the path, so that the capsule does not begin inside the
                // ground. Its centre at half its height, 0.9 of 1.8, puts its lower end at the
                // object's origin.
                o.At(place + new Vector3(0, 0.1f, 0));
                o.Add(new Body { Mass = 65 });
                o.Add(new CapsuleCollider { Radius = 0.3f, Height = 1.8f, Center = new(0, 0.9f, 0) });
                o.Add(new Walker());
                Casting.Hero().Add(o, OnFoot.Controller);
                // Added after Walker and the cast hero, because Stroll needs a Walker and an
                // Animator when it starts.
                o.Add(new Stroll());
            });
            SceneContext.Instance.GetBean<ICameraManager>().SetFollowTarget(hero.Transform, false);
        }
    }

    private sealed class Stroll : Behaviour
    {
        private Animator animator = null!;
        private Walker walker = null!;

        protected override void OnStart() => (animator, walker) = (Need<Animator>(), Need<Walker>());

        protected override void OnFrame()
        {
            var input = World.Part<Input>();
            var wish = new Vector3(Axis(input, Keys.D, Keys.A), 0, Axis(input, Keys.W, Keys.S));
            // Directions are relative to the main camera. Without one, W leads along the world's Z
            // axis.
            var ahead = World.Part<DrawingPart>().Main is { } camera ? camera.Transform.Forward : Vector3.UnitZ;
            // The camera's height component is dropped, so that looking down does not tilt the
            // walk into the ground.
            var way = Vector3.Transform(wish, Maths.LookRotation(ahead with { Y = 0 }));
            var goes = wish != Vector3.Zero;
            animator.Set(OnFoot.Forward, goes ? 1 : 0, damping: 0.1f);
            animator.Set(OnFoot.Stamina, input.IsHeld(Keys.LeftShift) ? 1 : 0, damping: 0.2f);
            // The turn per frame is limited in proportion to the frame's time, so he turns equally
            // fast at any frame rate.
            if (goes) Transform.Rotation = Maths.RotateTowards(Transform.Rotation, Maths.LookRotation(way), 600 * Time.Delta);
            // He walks where he faces, not where the keys point, so he moves in a curve while he
            // turns. The speed comes from the animation, which keeps the feet in step and makes
            // diagonals no faster.
            walker.Walk(goes ? Transform.Forward * animator.Velocity.Length() : default);
            if (input.IsPressed(Keys.Space)) walker.Jump(5);
        }

        /// <summary>
        /// Opposite keys cancel out: D alone gives 1, A alone gives -1, and both or neither give 0.
        /// </summary>
        private static float Axis(Input input, Keys more, Keys less) => (input.IsHeld(more) ? 1 : 0) - (input.IsHeld(less) ? 1 : 0);
    }
}
