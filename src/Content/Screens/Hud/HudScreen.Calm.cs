using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

internal static partial class HudScreen
{
    /// <summary>An opacity that nobody notices. The keys of an element with opacity 0 do not work.</summary>
    internal const float Unseen = 0.002f;

    /// <summary>Invisible buttons. They keep the keys working while <see cref="HandsFull"/> hides the visible ones.</summary>
    private static Element SpareKeys(CommonGameView view) => Layers(
        Element.New("Shop key").Width(1).Height(1).With(Press(Controls.Shop, view.GoToShop)),
        Element.New("Skills key").Width(1).Height(1).With(Press(Controls.LevelUp, view.OnLevelUp))).Show(false);

    /// <summary>Hides money, the shop and other things that a player does not need while he drives, fights or flees.</summary>
    internal sealed class HandsFull : Behaviour, IBean
    {
        /// <summary>Times in seconds.</summary>
        private const float
            Look = 0.5f, // between two checks for danger
            Rest = 3, // from the last danger until everything is shown again
            News = 4; // for which a new sum of money is shown, even in danger

        private const float
            Fight = 20, // metres within which a fight counts
            Rolls = 4; // metres a second; a slower car does not count as driving

        internal Element Wealth = null!, Keys = null!, Parachutes = null!, Tools = null!, Energy = null!, Supplies = null!, Weapon = null!, Stamina = null!;
        internal Bar Breath = null!;

        /// <summary>The panel in the lower right corner, beside the row of keys.</summary>
        internal Element? Lowest { get; private set; }
        internal required CommonGameView View;

        [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
        [Inject] private IPoliceManager policeManager = null!;
        [Inject] private INPCManager npcManager = null!;
        [Inject] private IPlayerManager playerManager = null!;
        [Inject] private IInventoryManager inventoryManager = null!;
        [Inject] private IStorageManager storageManager = null!;
        [Inject] private ITutorialManager tutorialManager = null!;

        private readonly List<int> near = [];
        private float lastLook = float.NegativeInfinity, busyUntil = float.NegativeInfinity,
            movesUntil = float.NegativeInfinity, newsUntil = float.NegativeInfinity;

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
                if (policeManager.CurrentCriminalStars() > 0 || IsPlayerInFight())
                    busyUntil = Time.Now + Rest;
            }
            if (drives && playerManager.GetPlayerVelocity().Length() > Rolls) movesUntil = Time.Now + Rest;
            View.HasHandsFull = Time.Now < busyUntil;
            View.IsPlayerBusy = drives ? Time.Now < movesUntil : View.HasHandsFull;
            View.MustPlayerWatchRoad = View.IsPlayerBusy && playerManager.IsPlayerCarDrive();
            // A lesson may point at the shop, so it is shown during lessons.
            var showsMoney = !View.HasHandsFull || Time.Now < newsUntil || tutorialManager.IsTutorialActive();
            Wealth.Show(showsMoney);
            Keys.Show(!showsMoney);

            Stamina.Show(!drives || Breath.Share < 1);
            // There is room for four kinds of supplies, so that they do not cover the row of keys.
            var flies = drives && driver!.GetVehiclePrototype() is VehiclePrototype.Heli or VehiclePrototype.Aircraft;
            Parachutes.Show(!drives || flies);
            Tools.Show(drives);
            Energy.Show(!flies);
            // Whoever drives, flies, swims or climbs sees only a weapon that works there. In all vehicles but cars and motorcycles only the guns on board fire.
            var hasHandsFree = !drives && currentActorProcessor.GetCurrentActor() is not (IFlyPlayerActor or ISwimmingPlayerActor or IWallClimbPlayerActor);
            var isArmed = hasHandsFree || driver is null or ICarPlayerActor && currentActorProcessor.CurrentActorCanShoot()
                && inventoryManager.GetCurrentWeapon() is { WeaponType: not WeaponType.Melee };
            Weapon.Opacity(isArmed ? 1 : Unseen);
            Supplies.Nudge(0, isArmed ? 0 : -Weapon.Size.Y - 12);
            Lowest = isArmed ? Weapon : Supplies;
        }

        private bool IsPlayerInFight()
        {
            npcManager.GetIDsInSphereNonAlloc(playerManager.GetPlayerPosition(), Fight, near);
            foreach (var id in near)
                if (npcManager.IsNPCAllRight(id) && npcManager.IsFightingPlayer(id)) return true;
            return false;
        }
    }
}
