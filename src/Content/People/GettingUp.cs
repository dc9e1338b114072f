namespace Ostrel.Zelkor.Content;

/// <summary>How somebody gets up who was limp. After the last state the clips for walking take over.</summary>
public static class GettingUp
{
    private static readonly TriggerParameter StandUp = new(BaseRagdollController.StandUpStateName), Reset = new(BaseRagdollController.ResetStateName);
    private static readonly BoolParameter FromChest = new(BaseRagdollController.StandUpFromChestStateName);

    /// <summary>A short clip, because the player waits until it ends.</summary>
    private static readonly AnimationClip up = Stances.Keys("up again", true, (0, Stance.Stand), (0.3f, Stance.Stand));

    public static readonly AnimatorController Controller = new("Getting up", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Lie", Clips.UpFromBack, speed: 0);
        body.State("From back", Clips.UpFromBack).To("Stand", fade: 0.15f);
        body.State("From chest", Clips.UpFromChest).To("Stand", fade: 0.15f);
        body.State("Stand", up, BaseRagdollController.IdleStateTag);
        body.Any.To("From chest", StandUp & FromChest, fade: 0).To("From back", StandUp & !FromChest, fade: 0).To("Lie", Reset, fade: 0);
    });
}
