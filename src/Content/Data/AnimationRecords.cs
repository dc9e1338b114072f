/*
 * Supplies two lookup tables that pair a name with an animation clip: one for people who are hit
 * and one for the shop's preview figure. The preview entries are made by Pose or Held, which
 * differ only in what happens once the clip has ended. ClothesRecords writes "Hats", "Jacket" or
 * "General" into its clothes, so those names must stay the same in both places.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Movements that the game chooses by name.</summary>
internal static class AnimationRecords
{
    /// <summary>The movements of people who are hit.</summary>
    public static HitAnimationDataBase Flinches => new()
    {
        entities =
        [
            new() { AnimName = "Animation_HitFront", HitAnim = Clips.HitFront }, new() { AnimName = "Animation_HitBack", HitAnim = Clips.HitBack },
            new() { AnimName = "Animation_HitLeft", HitAnim = Clips.HitLeft }, new() { AnimName = "Animation_HitRight", HitAnim = Clips.HitRight },
        ],
    };

    /// <summary>The poses in which the copy of the player shows things that are for sale.</summary>
    public static ShopPreviewAnimationsDatabase Poses => new()
    {
        entities =
        [
            Pose("General", Clips.HandsOnHips), Pose("Hats", Clips.Greet), Pose("Jacket", Clips.ArmsCrossed), Pose("Pants", Clips.HandsOnHips),
            Pose("Melee", Clips.Cross), Pose("Melee_1", Clips.Jab), Held("Pistols", Clips.AimPistol), Held("Rifle", Clips.AimRifle),
            Held("Rifle_1", Clips.AimRifle), Pose("Rifle_2", Clips.FireRifle), Held("RPG", Clips.AimRifle), Pose("Grenade", Clips.Greet),
            Pose("Grenade_1", Clips.Dance), Pose("WeaponBoost", Clips.FirePistol), Held("Defence", Clips.Block), Held("Stamina", Clips.Run),
            Held("DanceGun", Clips.Dance), Held("MiniGun", Clips.FireRifle),
        ],
    };

    /// <summary>
    /// For a clip that plays once and then gives way to idling, such as the jab of "Melee_1".
    /// </summary>
    private static ShopPreviewAnimationInfo Pose(string name, AnimationClip clip) =>
        new() { animationName = name, animation = clip, animationType = ShopPreviewAnimationType.IdleAfterFinish };

    /// <summary>
    /// For a clip whose pose is kept, such as aiming a pistol. The choice belongs to the entry and
    /// not to the clip: FireRifle is a Pose for "Rifle_2" but Held for "MiniGun".
    /// </summary>
    private static ShopPreviewAnimationInfo Held(string name, AnimationClip clip) =>
        new() { animationName = name, animation = clip, animationType = ShopPreviewAnimationType.StayOnAnimation };
}
