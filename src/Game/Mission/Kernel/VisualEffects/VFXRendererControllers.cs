/*
 * Turns an effect's parameters into settings of the particles or lines on its object. The
 * controllers share the calls of BaseVFXRendererController, whose own versions do nothing, so a
 * subclass overrides just those that it reacts to. Where size or length varies, the values are
 * written before the particles are emitted or played, and Need supplies the parameters in the type
 * that the controller reads. An object can serve one use after another, so fitting also overwrites
 * what an earlier use may have left.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Drives the particles or lines of an effect's object.</summary>
public abstract class BaseVFXRendererController : Behaviour
{
    public virtual void Emit(VFXParameters parameters) { }
    public virtual void Play(VFXParameters parameters) { }
    public virtual void UpdateProcess() { }
    public virtual void Stop() { }

    /// <summary>
    /// The parent has to be set before the pose: position and rotation here are local, so they
    /// count from the new parent.
    /// </summary>
    internal void AttachTo(Transform? parent, Vector3 offset)
    {
        Object.SetParent(parent?.Object, keepWorldPose: false);
        Transform.LocalPosition = offset;
        Transform.LocalRotation = Quaternion.Identity;
    }
}

/// <summary>Needs no code, because its object is visible as long as it is active.</summary>
public sealed class HaloRendererController : BaseVFXRendererController;

public class SimplePSController : BaseVFXRendererController
{
    internal ParticleView particles = null!;

    public override void Emit(VFXParameters parameters) => particles.Emit(1);
    public override void Play(VFXParameters parameters) => particles.Play();
    public override void Stop() => particles.Stop();

    protected override void OnCheck() => Require(particles is not null);
}

public sealed class CountPSController : BaseVFXRendererController
{
    internal ParticleView particles = null!;
    internal int emitCount = 1;

    public override void Emit(VFXParameters parameters) => particles.Emit(emitCount);
    public override void Play(VFXParameters parameters) => particles.Play();
    public override void Stop() => particles.Stop();

    protected override void OnCheck() => Require(particles is not null && emitCount > 0);
}

/// <summary>A particle that flies as far as the shot went.</summary>
public sealed class ShotTracerRendererController : BaseVFXRendererController
{
    internal ParticleView particles = null!;

    public override void Emit(VFXParameters parameters)
    {
        var shot = WrongVFXParametersException.Need<ShotTracerVFXParameters>(parameters, this);
        // Time is way over speed: a shot of 50 at a speed of 200 lives 0.25, so the particle ends
        // where the shot did. OnCheck demands a speed above 0, which keeps the divisor from being
        // zero.
        particles.Lifetime = new(shot.Length / particles.Speed.Y);
        particles.Emit(1);
    }

    protected override void OnCheck() => Require(particles is { Speed.Y: > 0 });
}

/// <summary>A line from the muzzle to where the shot went. Its start moves along with the muzzle.</summary>
public sealed class ShotTracerLineRendererController : BaseVFXRendererController
{
    /// <summary>
    /// Read once in OnCreate. Emit multiplies these rather than the line's present widths, so two
    /// shots at 0.5 on a line of width 2 both get 1, and not 1 and then 0.5.
    /// </summary>
    private float startWidth, endWidth;
    private Transform? muzzle;

    internal LineView lineRenderer = null!;
    internal bool startPositionByMuzzle;

    public override void Emit(VFXParameters parameters)
    {
        var shot = WrongVFXParametersException.Need<ShotTracerVFXParameters>(parameters, this);
        muzzle = shot.Muzzle;
        lineRenderer.Points.Clear();
        lineRenderer.Points.Add(shot.Position);
        lineRenderer.Points.Add(shot.Position + shot.Direction * shot.Length);
        // The last user of this line may have changed its width.
        var share = shot.WidthMultiplier > -1 ? shot.WidthMultiplier : 1;
        (lineRenderer.StartWidth, lineRenderer.EndWidth) = (startWidth * share, endWidth * share);
        lineRenderer.Redraw();
    }

    public override void UpdateProcess()
    {
        // Stop leaves no points, so an empty line is passed over instead of being indexed. If the
        // muzzle is gone, the start stays where it was last put.
        if (!startPositionByMuzzle || !muzzle.IsAlive || lineRenderer.Points.Count == 0) return;
        lineRenderer.Points[0] = muzzle!.Position;
        lineRenderer.Redraw();
    }

    public override void Stop()
    {
        muzzle = null;
        lineRenderer.Points.Clear();
        lineRenderer.Redraw();
    }

    protected override void OnCheck() => Require(lineRenderer is not null);
    protected override void OnCreate() => (startWidth, endWidth) = (lineRenderer.StartWidth, lineRenderer.EndWidth);
}

/// <summary>A blast drawn for one radius and scaled to any other.</summary>
public sealed class SizedExplosionRendererController : BaseVFXRendererController
{
    internal ParticleView WaveParticleSystem = null!;
    internal ParticleView FireParticleSystem = null!;

    /// <summary>The radius that the effect was drawn for.</summary>
    internal float radiusForDefaultParams = 1;
    internal float defaultWaveStartSize = 1;
    internal float defaultFireStartSpeed = 1;
    internal float defaultFireConeRadius = 1;
    internal bool isConstantStartSize;

    public override void Emit(VFXParameters parameters)
    {
        Fit(parameters);
        WaveParticleSystem.Emit(1);
    }

    public override void Play(VFXParameters parameters)
    {
        Fit(parameters);
        WaveParticleSystem.Play();
    }

    /// <summary>
    /// The drawn radius divides the wanted one in Fit, so it has to be above 0.
    /// </summary>
    protected override void OnCheck() => Require(WaveParticleSystem is not null && FireParticleSystem is not null && radiusForDefaultParams > 0);

    private void Fit(VFXParameters parameters)
    {
        var radius = WrongVFXParametersException.Need<SizedExplosionParametrs>(parameters, this).Radius;
        var share = radius / radiusForDefaultParams;
        // With a drawn radius of 3, a blast of 6 gives a share of 2: a wave size of 1 becomes 2,
        // unless isConstantStartSize holds it at 1, and a fire speed of 5 becomes the pair 4 and
        // 10.
        WaveParticleSystem.Size = new(isConstantStartSize ? defaultWaveStartSize : defaultWaveStartSize * share);
        FireParticleSystem.Speed = new(defaultFireStartSpeed * share * 0.4f, defaultFireStartSpeed * share);
        // The form shrinks for small blasts but does not outgrow its default: with a default of 1,
        // a radius of 0.5 gives 0.5 and a radius of 6 gives 1.
        FireParticleSystem.FormSize = FireParticleSystem.FormSize with { X = MathF.Min(radius, defaultFireConeRadius) };
    }
}

/// <summary>A box drawn for one size and scaled to any other.</summary>
public sealed class SizedBoxEffectRendererController : BaseVFXRendererController
{
    internal ParticleView boxParticleSystem = null!;
    internal Vector3 normalizedBoxScale = Vector3.One;

    public override void Emit(VFXParameters parameters)
    {
        Fit(parameters);
        boxParticleSystem.Emit(1);
    }

    public override void Play(VFXParameters parameters)
    {
        Fit(parameters);
        boxParticleSystem.Play();
    }

    protected override void OnCheck() => Require(boxParticleSystem is not null);

    /// <summary>
    /// Multiplied axis by axis: a normalised scale of 0.5 on each axis and dimensions of 2, 1 and 4
    /// give 1, 0.5 and 2.
    /// </summary>
    private void Fit(VFXParameters parameters) =>
        boxParticleSystem.Transform.LocalScale = normalizedBoxScale * WrongVFXParametersException.Need<SizedBoxEffectParametrs>(parameters, this).Dimensions;
}

/// <summary>Covers a round or square area.</summary>
public sealed class VoidZoneRendererController : BaseVFXRendererController
{
    internal ParticleView[] particles = [];

    public override void Emit(VFXParameters parameters)
    {
        Fit(parameters);
        foreach (var one in particles) one.Emit(1);
    }

    public override void Play(VFXParameters parameters)
    {
        Fit(parameters);
        foreach (var one in particles) one.Play();
    }

    private void Fit(VFXParameters parameters)
    {
        var zone = WrongVFXParametersException.Need<VoidZoneEffectParametrs>(parameters, this);
        var isBox = zone.PlacementType == VoidZonePlacementType.Box;
        // A round zone resets the rotation, because an earlier box may have left this object
        // turned.
        Transform.Rotation = isBox ? zone.Rotation : Quaternion.Identity;
        foreach (var one in particles) (one.Form, one.FormSize) = isBox ? (EmitterForm.Box, zone.Size) : (EmitterForm.Ball, new(zone.Radius));
    }
}
