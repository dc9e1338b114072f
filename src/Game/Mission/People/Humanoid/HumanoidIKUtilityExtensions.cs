namespace Ostrel.Zelkor.Mission;

/// <summary>Curves that fade an animation layer in, let it stay and fade it out again.</summary>
public static class HumanoidIKUtilityExtensions
{
    public const string WeaponReloadSpeedParamName = "WeaponReloadSpeed";
    public const string WeaponReloadAnimationName = "WeaponReload";
    public const string ItemUseAnimationName = "ItemUse";

    public const float CurveUpTime = 0.15f;
    public const float CurveDownTime = 0.2f;

    /// <summary>A curve that rises, stays at full weight for a second, and falls.</summary>
    public static Curve CreateCurve() => Curve.Ease((0, 0), (CurveUpTime, 1), (CurveUpTime + 1, 1), (CurveUpTime + 1 + CurveDownTime, 0));

    /// <summary>Gives the curve other times, and returns how long it lasts. It always takes <see cref="CurveUpTime"/> to rise.</summary>
    public static Curve UpdateCurve(this Curve curve, out float curveTime, float stayTime, float curveUpTime, float curveDownTime)
    {
        var (stayEnd, end) = (stayTime + curveUpTime, stayTime + curveUpTime + curveDownTime);
        curveTime = end;
        return new Curve(curve.Keys[0], curve.Keys[1], curve.Keys[2] with { Time = stayEnd }, curve.Keys[3] with { Time = end });
    }

    public static Curve UpdateCurve(this Curve curve, out float curveTime, float stayTime) =>
        curve.UpdateCurve(out curveTime, stayTime, CurveUpTime, CurveDownTime);

    public static Curve UpdateCurve(this Curve curve, float stayTime, float upDownTime) => curve.UpdateCurve(out _, stayTime, upDownTime, upDownTime);
}
