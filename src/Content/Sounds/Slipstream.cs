namespace Ostrel.Zelkor.Content;

/// <summary>Lets the player hear the wind in his ears: the faster he falls or flies, the louder and higher.</summary>
internal sealed class Slipstream : Behaviour, IBean
{
    /// <summary>In metres a second: from here on it is heard, and here it is loudest.</summary>
    private const float Slowest = 8, Fastest = 36;

    /// <summary>How fast it swells and falls silent, per second.</summary>
    private const float Swelling = 1.5f, Falling = 4;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private Walker? walker;
    private float strength;
    private int wind = -1;

    protected override void OnFrame()
    {
        var wanted = IsInAir ? Maths.InverseLerp(Slowest, Fastest, Need<Body>().Velocity.Length()) : 0;
        strength = Maths.MoveTowards(strength, wanted, (wanted > strength ? Swelling : Falling) * Time.Delta);
        if (strength > 0 && wind < 0) wind = soundManager.Play("Player/Wind", Transform, 0);
        if (strength == 0) Silence();
        else soundManager.SetParams(wind, strength * 3.2f, 0.75f + 0.7f * strength);
    }

    protected override void OnDisable() => Silence();

    private bool IsInAir => (walker ??= Get<Walker>()) is not { IsRunning: true, IsGrounded: true } && !waterManager.IsInWater(Transform.Position);

    private void Silence()
    {
        if (wind >= 0) soundManager.Stop(wind);
        (wind, strength) = (-1, 0);
    }
}
