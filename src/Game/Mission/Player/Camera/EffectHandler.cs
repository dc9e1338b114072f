namespace Ostrel.Zelkor.Mission;

/// <summary>Shakes the view when the player is hit, and sways it when he runs.</summary>
internal sealed class EffectHandler
{
    private const float maxHitEffectDuration = 0.5f;
    private const float defaultFOV = 60;
    private const float runEffectSpeedParameter = 3.3f;
    private const int hitEffectShakeCount = 3;
    private const float hitEffectShakeAmplitude = 1;
    private const float runEffectShakeAmplitude = 0.5f;
    private const float runEffectBeginShakeParameter = 0.3f;
    private const float hitEffectDeltaFOV = 2;
    private const float hitEffectXYShiftAmplitude = 5;

    /// <summary>The kick of a gun.</summary>
    private const float
        KickTime = 0.02f, // seconds in which most of it is there
        KickBackTime = 0.13f, // seconds in which most of it has gone
        MostKick = 6; // in degrees

    private Vector2 kick, shownKick;
    private float curHitEffectTime;
    private float runEffectTime;
    private Vector2 randomAngles;
    private CameraEffect curEffect;

    public void StartCameraEffect(CameraEffect effect)
    {
        if (effect != curEffect) StopCameraEffect();
        switch (effect)
        {
            case CameraEffect.None: break;
            case CameraEffect.Run: runEffectTime = 0; break;
            case CameraEffect.Hit:
                if (curHitEffectTime <= 0) randomAngles = Maths.Normalise(World.Current.Random.InCircle()) * hitEffectXYShiftAmplitude;
                curHitEffectTime = maxHitEffectDuration;
                break;
            default: throw new ArgumentOutOfRangeException(nameof(effect), effect, "There is no such camera effect.");
        }
        curEffect = effect;
    }

    public void StopCameraEffect() => (curEffect, runEffectTime, curHitEffectTime) = (CameraEffect.None, 0, 0);

    /// <summary>Turns the view for a moment.</summary>
    /// <param name="degrees">X turns it down, y to the right.</param>
    public void Kick(Vector2 degrees)
    {
        kick += degrees;
        if (kick.Length() > MostKick) kick *= MostKick / kick.Length();
    }

    /// <summary>Moves the effects on by one frame and returns them.</summary>
    public void GetCameraParameters(out Quaternion additionalRotation, out float fov)
    {
        GetEffect(out additionalRotation, out fov);
        if (kick == default && shownKick == default) return;
        // Solved exactly for each move, so that the result does not depend on its length.
        var left = MathF.Exp(-Time.Delta / KickBackTime);
        shownKick = Vector2.Lerp(kick, shownKick, MathF.Exp(-Time.Delta / KickTime)) * left;
        kick *= left;
        if (kick.Length() + shownKick.Length() < 0.002f) kick = shownKick = default;
        additionalRotation *= Maths.Euler(shownKick.X, shownKick.Y, 0);
    }

    private void GetEffect(out Quaternion additionalRotation, out float fov)
    {
        (additionalRotation, fov) = (Quaternion.Identity, defaultFOV);
        switch (curEffect)
        {
            case CameraEffect.Run:
                runEffectTime += Time.Delta;
                var sway = runEffectShakeAmplitude * Maths.Clamp01(runEffectTime * runEffectBeginShakeParameter);
                additionalRotation = Maths.Euler(0, 0, Maths.SmoothStep(-sway, sway, Maths.PingPong(runEffectTime * runEffectSpeedParameter, 1)));
                break;
            case CameraEffect.Hit:
                curHitEffectTime -= Time.Delta;
                if (curHitEffectTime <= 0)
                {
                    curEffect = CameraEffect.None;
                    break;
                }
                var left = curHitEffectTime / maxHitEffectDuration;
                fov = Maths.SmoothStep(defaultFOV, defaultFOV - hitEffectDeltaFOV, left);
                additionalRotation = Maths.Euler(
                    Maths.SmoothStep(0, randomAngles.X, left),
                    Maths.SmoothStep(0, randomAngles.Y, left),
                    hitEffectShakeAmplitude * Maths.SmoothStep(-left, left, Maths.PingPong(hitEffectShakeCount * left - 0.5f, 1)));
                break;
        }
    }
}
