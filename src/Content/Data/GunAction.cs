namespace Ostrel.Zelkor.Content;

/// <summary>
/// Moves the parts of a gun: the slide jumps back with each shot, a drum turns by one chamber, rotary barrels start to turn before the first shot.
/// </summary>
internal sealed class GunAction : Behaviour
{
    private const float Back = 0.03f, Forth = 0.09f, FullSpin = 28, SpinUp = 40, Heard = 0.15f;

    private static readonly BoolParameter preparing = new(WeaponAnimationsContainer.PrepareName), shooting = new(WeaponAnimationsContainer.ShootingName);
    private static readonly Skeleton spindle = new([new("Spindle", "", default)]);

    /// <summary>A controller that moves nothing. The game sets its parameters, from which the speed of the barrels follows.</summary>
    private static readonly AnimatorController spinning = new("Barrels", c =>
    {
        var still = new AnimationClip("still", spindle, 1, true, static (_, _) => { });
        var layer = c.Layer("Base Layer");
        layer.State("Still", still).To("Spinning up", preparing).To("Spinning", shooting);
        layer.State("Spinning up", still).To("Spinning", shooting).To("Still", !preparing);
        layer.State("Spinning", still).To("Still", !shooting);
    });

    private MeshView view = null!;
    private WeaponModelHelper helper = null!;
    private Animator? motor;
    private SoundSource? whirr;
    private int slide, drum, barrels;
    private bool isSlowing;
    private float way, chamber, turned, speed, firedAt = float.NegativeInfinity;

    public static void AddTo(SceneObject o, Model model)
    {
        if (model.Markers.Exists(place => place.Name == "muzzle")) o.Add(new GunAction());
        if (model.Find("barrels") < 0 || model.Find("hammer") >= 0) return;
        o.Parent!.Add(new Animator { Skeleton = spindle, Controller = spinning });
        o.Add(new SoundSource { Clip = Audio.Effect("gun.rotary.spin"), Style = SoundSources.StyleOf(SoundSources.Find("thing")) });
    }

    protected override void OnCreate()
    {
        (view, helper, motor, whirr) = (Need<MeshView>(), Object.Parent!.Need<WeaponModelHelper>(), Object.Parent.Get<Animator>(), Get<SoundSource>());
        slide = First("slide", "bolt", "pump");
        (drum, barrels) = (view.Find("drum"), motor is null ? -1 : view.Find("barrels"));
        if (slide >= 0) way = view.Shape.Parts[slide].Open;
        if (drum >= 0) chamber = view.Shape.Parts[drum].Open;
        helper.Fired += OnFired;
    }

    /// <summary>The gun comes from a pool, and its barrels may still have been turning when it was put there.</summary>
    protected override void OnEnable()
    {
        speed = 0;
        motor?.Set(WeaponAnimationsContainer.PrepareHash, false);
        motor?.Set(WeaponAnimationsContainer.ShootingHash, false);
    }

    protected override void OnFrame()
    {
        if (barrels >= 0) Spin();
        var time = Time.Now - firedAt;
        if (time > Back + Forth + 0.1f) return;
        var share = time < Back ? time / Back : 1 - Maths.Clamp01((time - Back) / Forth);
        view.Move(slide, way * share);
        if (drum >= 0) view.Move(drum, turned - chamber * (1 - Maths.Clamp01(time / Forth)));
    }

    private void OnFired()
    {
        firedAt = Time.Now;
        turned = (turned + chamber) % MathF.Tau;
    }

    private void Spin()
    {
        // "Preparing" is set before the first shot and after the last one. In between, "shooting" is set.
        var (isPreparing, isShooting) = (motor!.Is(WeaponAnimationsContainer.PrepareHash), motor.Is(WeaponAnimationsContainer.ShootingHash));
        isSlowing = isShooting || isSlowing && isPreparing;
        speed = Maths.MoveTowards(speed, isShooting || isPreparing && !isSlowing ? FullSpin : 0, SpinUp * Time.Delta);
        if (speed > 0) view.Spin("barrels", speed * Time.Delta);
        var share = speed / FullSpin;
        if (share > Heard != whirr!.IsPlaying)
        {
            if (share > Heard) whirr.Play();
            else whirr.Stop();
        }
        whirr.SetPitch(share);
        whirr.SetVolume(share);
    }

    private int First(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (view.Find(name) is >= 0 and var part) return part;
        return -1;
    }
}
