/*
 * Forwards the animator's solving passes to the reactable set last, but only while this component
 * is enabled; with none set, a pass goes by without effect.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Tells others when the body's pose can be corrected.</summary>
public sealed class IKReceiver : Behaviour
{
    private IIKReactable? ikReactable;
    private Animator? animator;

    public void SetIKReactable(IIKReactable reactable) => ikReactable = reactable;

    protected override void OnEnable()
    {
        animator = Need<Animator>();
        animator.Solving += OnSolving;
    }

    protected override void OnDisable() => animator!.Solving -= OnSolving;

    private void OnSolving(int layerIndex) => ikReactable?.ProcessPlayerAnimatorIK(layerIndex);
}
