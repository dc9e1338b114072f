/*
 * Adds a player with fists, a gun, a camera and inputs to the crowd's floor. The base Build runs
 * first and reads Managers, which creates the inventory; input, camera, player and actors follow
 * in that order. The properties are null until Build is through.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The player among people, with fists and a gun.</summary>
public abstract class DuelYard : CrowdYard
{
    protected PlayerManager Player { get; private set; } = null!;
    protected IInputManager Inputs { get; private set; } = null!;
    protected ICameraManager Cameras { get; private set; } = null!;
    protected InventoryManager Inventory { get; private set; } = null!;

    /// <summary>The weapon in the player's second place.</summary>
    protected virtual string Gun => "Weapon/Pistol/G71";

    /// <summary>
    /// Each read makes new managers and points Inventory at the newest. The order of the default
    /// weapons matters too: fists come first and Gun second, and BossYard picks them by these
    /// places.
    /// </summary>
    protected override IEnumerable<Behaviour> Managers =>
    [
        new SkinnedMeshCombiner(), new ShortMemory(), new SlotsManager(), new StorageManager(), GunRig.Make(),
        Inventory = new InventoryManager
        {
            defaultWeapons = ["Weapon/Melee/Fist", Gun], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new(), usableGlider = new(),
        },
    ];

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        Inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        Cameras = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        Player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        scene.AddBeans("Actors", ActorRig.Add);
    }
}
