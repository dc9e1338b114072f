namespace Ostrel.Zelkor.Mission;

/// <summary>The player's drone as it is seen.</summary>
public sealed class DronePresenter : Behaviour
{
    public const string ShootAnimationStateName = "shoot";
    public const string FlipAnimationStateName = "flip";
    public const string ShootRateAnimationParametrName = "shootRate";

    private static readonly int shootHash = Animator.Hash(ShootAnimationStateName), flipHash = Animator.Hash(FlipAnimationStateName),
        shootRateHash = Animator.Hash(ShootRateAnimationParametrName);

    internal Transform muzzle = null!;
    internal Animator animator = null!;

    private (Vector3 At, Quaternion Turned) last, now;

    public void Init(float fireRate, float shootAnimationLength) => SetShootAnimationSpeed(fireRate, shootAnimationLength);

    /// <summary>Plays the shot faster for guns that fire quickly.</summary>
    public void SetShootAnimationSpeed(float fireRate, float shootAnimationLength)
    {
        if (fireRate > 1 / shootAnimationLength) animator.Set(shootRateHash, fireRate * shootAnimationLength);
    }

    public void ShootAnim() => animator.Fire(shootHash);
    public void Flip() => animator.Fire(flipHash);
    public Transform GetMuzzle() => muzzle;

    /// <summary>Puts the drone there at once.</summary>
    internal void Place(Vector3 position, Quaternion rotation)
    {
        Transform.Place(position, rotation);
        last = now = (position, rotation);
    }

    /// <summary>Moves the drone there within one physics step.</summary>
    internal void Move(Vector3 position, Quaternion rotation)
    {
        (last, now) = (now, (position, rotation));
        Transform.Place(position, rotation);
    }

    protected override void OnCheck() => Require(muzzle is not null && animator is not null);

    /// <summary>There are frames between two physics steps, so the picture glides from one step to the next.</summary>
    protected override void OnLateFrame()
    {
        var share = World.Clock.BetweenSteps;
        animator.Transform.Place(Maths.Lerp(last.At, now.At, share), Maths.Slerp(last.Turned, now.Turned, share));
    }
}
