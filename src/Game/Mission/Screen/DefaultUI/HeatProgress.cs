namespace Ostrel.Zelkor.Mission;

/// <summary>How hot the weapon is: an arc above the crosshair, whose last part is the overclocked one.</summary>
public sealed class HeatProgress : Behaviour, IBean
{
    private const float HeatHideTime = 1;
    private const float HeatProgressAngle = 120;
    private const string OverHeatMsg = "Overheat";

    internal HeatPart normal = null!, overclock = null!;
    internal Text overclockText = null!;

    [Inject] private ILocalizationManager localizationManager = null!;

    private float normalAngle, overclockAngle, weaponHeatValue = -1, weaponCoolOfTime = -1;
    private bool overHeated, weaponCooled = true;
    private string shown = "";

    public void Init()
    {
        (weaponCoolOfTime, overHeated, weaponCooled, shown) = (-1, false, true, "");
        SetAngles(0, 0);
        SetWeaponHeatVisible(0);
        overclockText.Element.Show(false);
    }

    public void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string text)
    {
        SetAngles(overclockBorder * HeatProgressAngle, (1 - overclockBorder) * HeatProgressAngle);
        this.overHeated = overHeated;
        if (normalAngle <= 0 || normalAngle + overclockAngle <= 0)
        {
            overclockText.Element.Show(false);
            SetWeaponHeatVisible(0);
            return;
        }
        overclockText.Element.Show(value > overclockBorder);
        if (shown != (overHeated ? OverHeatMsg : text)) overclockText.Value = localizationManager.Translate(shown = overHeated ? OverHeatMsg : text);
        weaponHeatValue = Maths.Clamp01(value);
        if (weaponHeatValue > 0)
        {
            weaponCooled = false;
            SetWeaponHeatVisible(1);
        }
        else if (!weaponCooled)
        {
            weaponCooled = true;
            weaponCoolOfTime = Time.Now;
        }
        var border = normalAngle / (normalAngle + overclockAngle);
        normal.SetWeaponHeat(Maths.Clamp01(weaponHeatValue / border));
        overclock.SetWeaponHeat(border < 1 ? Maths.Clamp01((weaponHeatValue - border) / (1 - border)) : 0);
    }

    public void SetWeaponHeatVisible(float value)
    {
        normal.SetWeaponHeatVisible(value, false);
        overclock.SetWeaponHeatVisible(value, overHeated);
    }

    protected override void OnCheck() => Require(normal is not null && overclock is not null && overclockText is not null);

    protected override void OnFrame() =>
        SetWeaponHeatVisible(weaponHeatValue > 0 ? 1 : 1 - Maths.Clamp01((Time.Now - weaponCoolOfTime) / HeatHideTime));

    /// <summary>Turns both parts of the arc so that its middle stays above the crosshair, however long each part is.</summary>
    private void SetAngles(float normalAngle, float overclockAngle)
    {
        if (Maths.AreClose(normalAngle, this.normalAngle) && Maths.AreClose(overclockAngle, this.overclockAngle)) return;
        (this.normalAngle, this.overclockAngle) = (normalAngle, overclockAngle);
        if (normalAngle <= 0)
        {
            weaponHeatValue = -1;
            SetWeaponHeatVisible(0);
            return;
        }
        var start = -(normalAngle + overclockAngle) / 2;
        normal.Init(start / 360, normalAngle / 360);
        overclock.Init((start + normalAngle) / 360, overclockAngle / 360);
    }
}

/// <summary>One part of the arc.</summary>
public sealed class HeatPart : Behaviour
{
    /// <summary>How much brighter an overheated part is.</summary>
    private const float Brightness = 0.5f;

    internal IArc heatProgress = null!, heatProgressBack = null!;
    internal float heatProgressAlpha = 0.75f, heatProgressBackAlpha = 0.3f;

    private float from, fill;

    /// <summary>The beginning and the length of this part, as shares of a full circle. The beginning is measured clockwise from the top.</summary>
    public void Init(float from, float fill)
    {
        (this.from, this.fill) = (from, fill);
        heatProgressBack.Show(from, fill);
    }

    public void SetWeaponHeat(float value) => heatProgress.Show(from, fill * value);

    public void SetWeaponHeatVisible(float value, bool bright)
    {
        Need<Element>().Show(!Maths.AreClose(value, 0));
        heatProgress.Opacity = (heatProgressAlpha + (bright ? Brightness : 0) * (1 - heatProgressAlpha)) * value;
        heatProgressBack.Opacity = heatProgressBackAlpha * value;
    }

    protected override void OnCheck() => Require(heatProgress is not null && heatProgressBack is not null);
}

/// <summary>A part of a ring.</summary>
public interface IArc
{
    float Opacity { set; }

    /// <summary>Both values are shares of a full circle. The beginning is measured clockwise from the top.</summary>
    void Show(float from, float length);
}
