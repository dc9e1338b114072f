/*
 * Freezes a target by degrees: each hit raises a stored cold level, and the ice shown fades as the
 * time since the last hit runs out. Strike restarts the clock and sets the full amount, while
 * FixedUpdateStatusEffect lowers it in every step and sends it to the receiver. The level passes
 * through freezeCurve before it is shown.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class FreezeStatusEffectInfo : StatusEffectInfo
{
    internal float durationTime;

    /// <summary>The amount of ice for each level of cold; both run from 0 to 1.</summary>
    internal Curve freezeCurve = null!;

    public float FreezeValue(float level) => freezeCurve[level];

    public override IStatusEffectController GetController(int targetId, int ownerId, IUniversalDialer universalDialer, Vector3 effectPos) =>
        new FreezeStatusEffectController(this, new(targetId, ownerId), universalDialer);

    /// <summary>Makes the target colder with each hit, and lets it thaw after that.</summary>
    private sealed class FreezeStatusEffectController : StatusEffectController<FreezeStatusEffectInfo, FreezeStatusEffectStuff>
    {
        private const float FreezeEffectStep = 0.1f;

        /// <summary>
        /// The peak level reached by hits. Thawing does not lower it, so a hit on a half-thawed
        /// target goes on from the full former level.
        /// </summary>
        private float freezeEffect = FreezeEffectStep, endTime;

        public FreezeStatusEffectController(FreezeStatusEffectInfo info, FreezeStatusEffectStuff stuff, IUniversalDialer universalDialer)
            : base(info, stuff, universalDialer)
        {
            Strike();
            Receiver.UpdateStatusEffect(stuff);
        }

        public override void ResetStatusEffect()
        {
            // The first hit gives 0.1, the third 0.3, and from about the tenth on the level stays
            // at 1.
            freezeEffect = Maths.Clamp01(freezeEffect + FreezeEffectStep);
            Strike();
        }

        public override void FixedUpdateStatusEffect()
        {
            IsComplete = Time.Now >= endTime;
            // Leaving here also keeps a durationTime of 0 away from the division below.
            if (IsComplete) return;
            // With a duration of 4, 1 second left and a level of 0.3, the curve is read at 0.25 *
            // 0.3 = 0.075.
            Stuff.FreezeAmount = Info.FreezeValue(Maths.Clamp01((endTime - Time.Now) / Info.durationTime) * freezeEffect);
            Receiver.UpdateStatusEffect(Stuff);
        }

        private void Strike()
        {
            (endTime, IsComplete) = (Time.Now + Info.durationTime, false);
            Stuff.FreezeAmount = Info.FreezeValue(freezeEffect);
        }
    }
}

public sealed class FreezeStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    /// <summary>0 to 1.</summary>
    public float FreezeAmount { get; set; }

    public override string StatusEffectType => Mission.StatusEffectType.Freeze;
}
