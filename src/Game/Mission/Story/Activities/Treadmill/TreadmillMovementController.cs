using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>Moves the legs of somebody who runs without getting anywhere.</summary>
public sealed class TreadmillMovementController
{
    private const float AnimationDampTime = 0.5f;

    /// <summary>The animator's layer for weapons. It is off, because the player holds nothing while he runs.</summary>
    private const int WeaponLayoutIndex = 1;

    private Animator controlledAnimator = null!;

    public void Init(Animator animator)
    {
        controlledAnimator = animator;
        animator.Set(Anim.OnGroundAnimationParamHash, true);
        animator.Set(Anim.JumpParamHash, 0f);
        animator.Set(Anim.AimAnimationParameterHash, false);
        animator.SetWeight(WeaponLayoutIndex, 0);
    }

    /// <summary>Call it every frame.</summary>
    public void MoveProcess(float runValue)
    {
        controlledAnimator.Set(Anim.ForwardHash, runValue, AnimationDampTime);
        controlledAnimator.Set(Anim.SideHash, 0, AnimationDampTime);
    }
}
