namespace Ostrel.Zelkor.Content;

/// <summary>The background of the menu before the first game: the hero waits on the promenade in the evening.</summary>
[Share(SceneNames.Menu)]
file sealed class Promenade : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Promenade", o =>
    {
        var canvas = o.Add(new Canvas { Order = -1, HidesScene = true });
        o.Add(new Opening { Canvas = canvas, Painted = canvas.Add(Dusk.Ground()) });
    });

    /// <summary>Shows a painted city while the real one is still being built.</summary>
    private sealed class Opening : Behaviour, IBean
    {
        private const float Fade = 0.6f, SecondsBetweenPoses = 10;

        private static readonly AnimationClip[] poses = [Clips.HandsOnHips, Clips.Greet, Clips.ArmsCrossed];

        /// <summary>The hero's place on the promenade, and a place among the hotels behind him.</summary>
        private static readonly Vector3 place = new(-926, 0, 150), behind = new(-880, 0, 260);

        internal required Canvas Canvas;
        internal required Element Painted;

        [Inject] private IUICameraManager uiCameraManager = null!;
        [Inject] private IPoolManager poolManager = null!;
        [Inject] private IDatabaseManager databaseManager = null!;
        [Inject] private IPreferenceManager preferenceManager = null!;
        [Inject] private ISlotsManager slotsManager = null!;

        private readonly List<ClothesInfo> worn = [];
        private ShopMannequin? hero;
        private bool wasAway;

        protected override void OnStart() => Run(Begin());

        /// <summary>Hides the painted city while the player is in the shop, which can be used before the city is ready.</summary>
        protected override void OnFrame()
        {
            var isAway = ShopStage.IsAt(uiCameraManager.GetCameraPosition());
            Canvas.IsEnabled = !isAway;
            if (wasAway && !isAway) Dress();
            wasAway = isAway;
        }

        /// <summary>Gives the hero the body and the clothes that the player has chosen.</summary>
        private void Dress()
        {
            if (hero is null) return;
            worn.Clear();
            slotsManager.GetAllEquippedClothes(worn);
            hero.RedressToDefault(PersType.None);
            hero.SetClothes(worn);
        }

        private IEnumerator<Wait> Begin()
        {
            yield return Wait.Until(static () => TownGrowth.Done.IsCompleted);
            var town = TownGrowth.Town;
            yield return Wait.For(Run(World.Part<DrawingPart>().Send(town.Data.Scenery)));
            var ground = town.Networks.Foot[town.Networks.NearestFoot(place)].Place - new Vector3(1.5f, 0, 0);
            var away = Maths.Normalise((behind - ground) with { Y = 0 });
            Object.Scene.Add("City", o => o.Add(new SceneryView { Scenery = town.Data.Scenery }));
            Object.Scene.Add("Hero", o =>
            {
                hero = Mannequin.AddDouble(o, Layer.Default);
                o.Transform.Place(ground, Maths.LookRotation(-away));
            });
            hero!.Init(poolManager, databaseManager, preferenceManager);
            // Whoever is still in the room below the city keeps the camera. The city is drawn only when he comes.
            yield return Wait.Until(() => !ShopStage.IsAt(uiCameraManager.GetCameraPosition()));
            Dress();
            var eye = ground - away * 3.8f + new Vector3(0, 1.4f, 0);
            uiCameraManager.SetCameraPosition(eye);
            uiCameraManager.SetCameraRotation(Maths.ToEuler(Maths.LookRotation(away - new Vector3(0, 0.12f, 0))) - new Vector3(0, 15, 0));
            Canvas.HidesScene = false;
            yield return Wait.For(Run(World.Part<DrawingPart>().WarmUp()));
            for (var left = Fade; left > 0; left -= Time.UnscaledDelta)
            {
                Painted.Opacity(left / Fade);
                yield return Wait.Frame;
            }
            Painted.Show(false);
            while (true)
            {
                yield return Wait.RealSeconds(SecondsBetweenPoses);
                hero.Animate(World.Random.Pick(poses), ShopPreviewAnimationType.IdleAfterFinish);
            }
        }
    }
}
