/*
 * Builds the animator of people who act on foot, in three layers, and two plain ones for people
 * who wait. The base layer moves the whole body: walking, aiming, falling, striking, jumping aside
 * and being hit. The weapon layer covers the upper body with a gun or raised fists, and the pain
 * layer comes last and shows wounds and blows there once more. One trigger with one number starts
 * a reaction in both the base and the pain layer, so legs and upper body act together.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The movements of characters on foot. Weapons and fights replace some clips, as for the player.</summary>
internal static class NpcOnFoot
{
    private static readonly TriggerParameter staggered = new("MeleeHitted"), flinches = new("Flinch");
    private static readonly BoolParameter firm = new("StandsFirm");
    /// <summary>
    /// MeleeHittedType is an index into the reactions below: 3 plays Winded. Pain holds the number
    /// of a Pain value.
    /// </summary>
    private static readonly IntParameter blow = new("MeleeHittedType"), pain = new("Pain");

    /// <summary>The reactions to a blow, in the order of their numbers.</summary>
    private static readonly AnimationClip[] reactions =
        [Reactions.Front, Reactions.FromLeft, Reactions.FromRight, Reactions.Winded, Reactions.HeadBack, Reactions.Reeling, Reactions.Behind];

    /// <summary>
    /// Static fields are set in the order of the text, so the parameters and reactions that this
    /// one reads have to stay above it.
    /// </summary>
    public static readonly AnimatorController Controller = new("Npc on foot", c =>
    {
        var body = c.Layer("Base Layer");
        var move = body.State("Move", OnFoot.Go(Clips.Idle), "IdleTag").To("Aim", OnFoot.Aim).To("Guard", OnFoot.Fight);
        var aim = body.State("Aim", OnFoot.Go(Clips.AimPistol), "IdleTag").To("Move", !OnFoot.Aim);
        // The limit of -8 splits the time in the air: above it Any leads to Jump, below it Jump
        // leads to Fall. If the two limits overlapped, Fall would be pulled back into Jump.
        body.State("Jump", OnFoot.Thrown).To("Fall", OnFoot.Rising < -8, fade: 0.4f).To("Land", OnFoot.OnGround, fade: 0.06f);
        body.State("Fall", Clips.Fall).To("Land", OnFoot.OnGround, fade: 0.06f);
        body.State("Land", Clips.LandSoft).To("Move", fade: 0.25f);
        body.Any.To("Jump", !OnFoot.OnGround & OnFoot.Rising > -8, fade: 0.13f);

        // Two transitions to Move stand for "or": a step ahead or back ends the guard, without
        // waiting for the fight to end.
        var guard = body.State("Guard", FootClips.FightGuard.As("IdleFist")).To("Move", OnFoot.Forward > 0.1f).To("Move", OnFoot.Forward < -0.1f)
            .To("Move", !OnFoot.Fight, fade: 0.4f, after: 1.5f);
        // The numbers are crossed: HitID 1 plays Strike 1, and HitID 0 plays Strike 2.
        body.State("Strike 1", Clips.Cross.As("PunchStraight"), speedBy: OnFoot.StrikeSpeed).To("Guard");
        body.State("Strike 2", Clips.Jab.As("PunchStep"), speedBy: OnFoot.StrikeSpeed).To("Guard");
        body.Any.To("Strike 1", OnFoot.Strike & OnFoot.HitID.Is(1), fade: 0.08f);
        body.Any.To("Strike 2", OnFoot.Strike & OnFoot.HitID.Is(0), fade: 0.08f);

        body.State("JumpAside", FootClips.JumpAside).To("Move");
        body.State("JumpAsideCivilian", FootClips.JumpAsideCivilian).To("Move");
        body.Any.To("JumpAside", OnFoot.JumpAside, fade: 0.08f);
        body.Any.To("JumpAsideCivilian", OnFoot.JumpAsideCivilian, fade: 0.08f);

        for (var i = 0; i < reactions.Length; i++)
        {
            body.State($"Staggered {i}", reactions[i], "Hitted").To("Move", fade: 0.2f);
            body.Any.To($"Staggered {i}", staggered & blow.Is(i), fade: 0.05f);
        }

        // The legs of a standing person also react to a shot. Somebody who runs just runs on.
        foreach (var (kind, clip) in Reactions.Footwork)
        {
            var name = $"Shot {kind}";
            // Who starts to walk leaves the reaction early instead of sliding along in it.
            body.State(name, clip).To("Move", OnFoot.Forward > 0.1f, after: 0.4f).To("Move");
            foreach (var standing in (AnimatorState[])[move, aim, guard])
                standing.To(name,
                    flinches & pain.Is((int)kind) & !firm & OnFoot.Forward < 0.1f & OnFoot.Forward > -0.1f & OnFoot.Side < 0.2f & OnFoot.Side > -0.2f,
                    fade: 0.05f);
        }

        var weapon = c.Layer("Weapon Layer", Human.UpperBody);
        // With a weapon and Aim set, all three conditions hold. The narrowest one stands first.
        weapon.State("Free").To("Aim", OnFoot.Aim & OnFoot.HasWeapon, fade: 0.15f).To("Ready", OnFoot.HasWeapon, fade: 0.25f)
            .To("Fists up", OnFoot.Aim, fade: 0.2f);
        // Attackers keep their fists raised while they move, so that the player can recognise them.
        weapon.State("Fists up", FootClips.FightGuard).To("Free", !OnFoot.Aim, fade: 0.3f).To("Free", OnFoot.HasWeapon);
        // Both ends of the blend show the same clip, but under two names.
        weapon.State("Ready", Blend.By(OnFoot.Forward, (0.2f, FootClips.GunReady.As("WeaponReady")), (1, FootClips.GunReady.As("WeaponRun"))))
            .To("Aim", OnFoot.Aim, fade: 0.2f).To("Free", !OnFoot.HasWeapon);
        weapon.State("Aim", Clips.AimPistol.As("WeaponAim")).To("Ready", !OnFoot.Aim, fade: 0.3f).To("Free", !OnFoot.HasWeapon);
        weapon.State("Shoot", Clips.FirePistol.As("WeaponShoot")).To("Aim", fade: 0.1f);
        weapon.State("Reload", Clips.Reload.As("WeaponReload"), speedBy: OnFoot.ReloadSpeed).To("Aim");
        weapon.Any.To("Shoot", OnFoot.Shoot, fade: 0.02f);
        weapon.Any.To("Reload", OnFoot.Reload);

        // This layer comes after that of the weapon, so that people with a weapon react visibly, too.
        var hurt = c.Layer("Pain Layer", Human.UpperBody);
        // A state without a clip, where the layer rests between two reactions.
        hurt.State("None");
        foreach (var (kind, clip) in Reactions.Wounds)
        {
            hurt.State($"{kind}", clip).To("None", fade: 0.3f);
            hurt.Any.To($"{kind}", flinches & pain.Is((int)kind), fade: 0.04f);
        }
        for (var i = 0; i < reactions.Length; i++)
        {
            // The same blows as in the base layer, because the weapon layer would otherwise cover
            // the arms and back of an armed person.
            hurt.State($"Staggered {i}", reactions[i]).To("None", fade: 0.2f);
            hurt.Any.To($"Staggered {i}", staggered & blow.Is(i), fade: 0.05f);
        }
    });

    private static AnimatorController Standing(string name, AnimationClip clip) => new(name, c => c.Layer("Base Layer").State("Stand", clip));

    public static readonly NPCWaitingAnimators[] Waiting =
    [
        new(NPCWaitingType.FightIdle, Standing("Waiting for a fight", FootClips.FightGuard)),
        new(NPCWaitingType.LookAround, Standing("Looking around", Clips.Idle)),
    ];
}
