/*
 * Prepares the characters' models and adds the managers that run them. NpcBeans lists these
 * managers: a few for the characters' upkeep, weapons, shots and status effects, and then one for
 * each way in which a character can be hit, kicked, dragged, held or otherwise affected.
 */
using static Ostrel.Zelkor.Mission.StatusEffectType;

namespace Ostrel.Zelkor.Content;

/// <summary>The characters that act on their own in the city, and everything that can happen to them.</summary>
[Share(SceneNames.Mission)]
file sealed class Npcs : IPreparedShare
{
    /// <summary>
    /// Goes through all the looks, so a model added to NpcLooks.All is prepared without a change
    /// here.
    /// </summary>
    public void Prepare()
    {
        foreach (var models in NpcLooks.All) models.Prepare();
    }

    public void AddTo(Scene scene) => scene.AddBeans("Npcs", NpcBeans.All);
}

/// <summary>Adds the managers of characters.</summary>
internal static class NpcBeans
{
    /// <summary>
    /// A property, not a field: each read builds a new array with new managers, so two scenes do
    /// not share their state. Read it once per scene.
    /// </summary>
    public static Behaviour[] All =>
    [
        NpcRig.Manager,
        new NpcMaintainer(),
        new NpcWeaponManager(),
        new NPCShootManager { shootLayerMask = GunRig.InTheWay | GameLayers.Player | GameLayers.Swimmers },
        new StatusEffectManager
        {
            statusEffectInteractionTable = new()
            {
                interactions = [new() { StatusEffectName = Flame, RemovableEffectNames = [Freeze] },
                    new() { StatusEffectName = Freeze, RemovableEffectNames = [Flame] }],
            },
        },
        new SmartNpcHitReceiverManager(),
        new SmartNpcMeleeHitReceiverManager(),
        new SmartNpcExplodableManager(),
        new SmartNpcVoidZoneReactable(),
        new SmartNpcJumperReactableManager(),
        new SmartNpcKickableManager(),
        new SmartNpcCollisionEnterManager(),
        new SmartNpcRopeDraggableManager(),
        new SmartNpcTelekinesisReactable(),
        new SmartNpcAerostatAttacherManager(),
        new SmartNpcAerostatMover(),
        new SmartNpcPolicemanHolder(),
        new SmartNpcStatusEffectReceiverManager(),
        new SmartNpcFractionContainer(),
    ];
}
