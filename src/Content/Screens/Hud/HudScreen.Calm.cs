using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

internal static partial class HudScreen
{
    /// <summary>So faint is what cannot be seen while its keys go on working: with no opacity at all they would rest, too.</summary>
    internal const float Unseen = 0.002f;

    /// <summary>The keys of what <see cref="HandsFull"/> hides.</summary>
    private static Element SpareKeys(CommonGameView view) => Layers(
        Element.New("Shop key").Width(1).Height(1).With(Press(Controls.Shop, view.GoToShop)),
        Element.New("Skills key").Width(1).Height(1).With(Press(Controls.LevelUp, view.OnLevelUp))).Show(false);

    /// <summary>At the wheel, hunted or in a fight nobody counts his money or thinks of shops: all that steps aside until he is at rest.</summary>
    internal sealed class HandsFull : Behaviour, IBean
    {
        /// <summary>In seconds.</summary>
        private const float
            Look = 0.5f, // between two looks around
            Rest = 3, // until it is calm again
            News = 4; // for which a new sum is shown all the same

        /// <summary>Metres, and metres a second.</summary>
        private const float Fight = 20, Rolls = 4;

        internal Element Wealth = null!, Keys = null!, Parachutes = null!, Supplies = null!, Weapon = null!, Stamina = null!;
        internal Bar Breath = null!;
        internal required CommonGameView View;

        [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
        [Inject] private IPoliceManager policeManager = null!;
        [Inject] private INPCManager npcManager = null!;
        [Inject] private IPlayerManager playerManager = null!;
        [Inject] private IInventoryManager inventoryManager = null!;
        [Inject] private IStorageManager storageManager = null!;
        [Inject] private ITutorialManager tutorialManager = null!;

        private readonly List<int> near = [];
        private float lastLook = float.NegativeInfinity, busyUntil = float.NegativeInfinity, movesUntil = float.NegativeInfinity, newsUntil = float.NegativeInfinity;

        protected override void OnStart() => storageManager.AddListener<StorageChangeCountEvent>(change =>
        {
            if (change.ItemId is SelectiveStringTagsContainer.DefaultCurrency or SelectiveStringTagsContainer.Gems) newsUntil = Time.Now + News;
        }, EventContextType.Scene);

        protected override void OnFrame()
        {
            var drives = currentActorProcessor.IsCurrentActorHasVehicle(out var driver);
            if (drives) busyUntil = Time.Now + Look;
            else if (Time.Now - lastLook > Look)
            {
                lastLook = Time.Now;
                if (policeManager.CurrentCriminalStars() > 0 || npcManager.IsPlayerInFight(playerManager.GetPlayerPosition(), Fight, near, out _)) busyUntil = Time.Now + Rest;
            }
            if (drives && playerManager.GetPlayerVelocity().Length() > Rolls) movesUntil = Time.Now + Rest;
            View.HasHandsFull = Time.Now < busyUntil;
            View.IsPlayerBusy = drives ? Time.Now < movesUntil : View.HasHandsFull;
            View.MustPlayerWatchRoad = View.IsPlayerBusy && playerManager.IsPlayerCarDrive();
            // Lessons point at the shop.
            var counts = !View.HasHandsFull || Time.Now < newsUntil || tutorialManager.IsTutorialActive();
            Wealth.Show(counts);
            Keys.Show(!counts);

            Stamina.Show(!drives || Breath.Share < 1);
            Parachutes.Show(!drives || driver!.GetVehiclePrototype() is VehiclePrototype.Heli or VehiclePrototype.Aircraft);
            var isArmed = !drives || currentActorProcessor.CurrentActorCanShoot() && inventoryManager.GetCurrentWeapon() is { WeaponType: not WeaponType.Melee };
            Weapon.Opacity(isArmed ? 1 : Unseen);
            Supplies.Nudge(0, isArmed ? 0 : -Weapon.Size.Y - 12);
        }
    }
}
