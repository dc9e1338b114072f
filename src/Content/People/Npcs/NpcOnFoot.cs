namespace Ostrel.Zelkor.Content;

/// <summary>How those move who act on their own. Weapons and fights exchange clips as they do for the player.</summary>
internal static class NpcOnFoot
{
    private static readonly TriggerParameter staggered = new("MeleeHitted"), flinches = new("Flinch");
    private static readonly BoolParameter afraid = new("Afraid");
    private static readonly IntParameter blow = new("MeleeHittedType");

    /// <summary>By the numbers that the game draws.</summary>
    private static readonly AnimationClip[] reactions =
        [Clips.HitFront, Clips.HitLeft, Clips.HitRight, Reactions.Winded, Reactions.HeadBack, Reactions.Reeling, Clips.HitBack];

    public static readonly AnimatorController Controller = new("Npc on foot", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Move", OnFoot.Go(Clips.Idle), "IdleTag").To("Aim", OnFoot.Aim).To("Guard", OnFoot.Fight);
        body.State("Aim", OnFoot.Go(Clips.AimPistol), "IdleTag").To("Move", !OnFoot.Aim);
        body.State("Jump", OnFoot.Thrown).To("Fall", OnFoot.Rising < -8, fade: 0.4f).To("Land", OnFoot.OnGround, fade: 0.06f);
        body.State("Fall", Clips.Fall).To("Land", OnFoot.OnGround, fade: 0.06f);
        body.State("Land", Clips.LandSoft).To("Move", fade: 0.25f);
        body.Any.To("Jump", !OnFoot.OnGround & OnFoot.Rising > -8, fade: 0.13f);

        body.State("Guard", FootClips.FightGuard.As("IdleFist")).To("Move", OnFoot.Forward > 0.1f).To("Move", OnFoot.Forward < -0.1f)
            .To("Move", !OnFoot.Fight, fade: 0.4f, after: 1.5f);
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

        var weapon = c.Layer("Weapon Layer", Human.UpperBody);
        weapon.State("Free").To("Aim", OnFoot.Aim & OnFoot.HasWeapon, fade: 0.15f).To("Ready", OnFoot.HasWeapon, fade: 0.25f);
        weapon.State("Ready", Blend.By(OnFoot.Forward, (0.2f, FootClips.GunReady.As("WeaponReady")), (1, FootClips.GunReady.As("WeaponRun"))))
            .To("Aim", OnFoot.Aim, fade: 0.2f).To("Free", !OnFoot.HasWeapon);
        weapon.State("Aim", Clips.AimPistol.As("WeaponAim")).To("Ready", !OnFoot.Aim, fade: 0.3f).To("Free", !OnFoot.HasWeapon);
        weapon.State("Shoot", Clips.FirePistol.As("WeaponShoot")).To("Aim", fade: 0.1f);
        weapon.State("Reload", Clips.Reload.As("WeaponReload"), speedBy: OnFoot.ReloadSpeed).To("Aim");
        weapon.Any.To("Shoot", OnFoot.Shoot, fade: 0.02f);
        weapon.Any.To("Reload", OnFoot.Reload);

        var fear = c.Layer("Fear Layer", Human.UpperBody);
        fear.State("None").To("Afraid", afraid, fade: 0.2f);
        fear.State("Afraid", Reactions.Afraid).To("None", !afraid, fade: 0.3f);

        var pain = c.Layer("Pain Layer", Human.UpperBody);
        pain.State("None");
        pain.State("Flinch", Reactions.Shot).To("None", fade: 0.25f);
        pain.Any.To("Flinch", flinches, fade: 0.04f);
    });

    private static AnimatorController Standing(string name, AnimationClip clip) => new(name, c => c.Layer("Base Layer").State("Stand", clip));

    public static readonly NPCWaitingAnimators[] Waiting =
    [
        new(NPCWaitingType.FightIdle, Standing("Waiting for a fight", FootClips.FightGuard)),
        new(NPCWaitingType.LookAround, Standing("Looking around", Clips.Idle)),
    ];
}
