namespace Ostrel.Zelkor.Mission;

/// <summary>The flashing lights of police cars, ambulances and the like. The vehicle's presenter updates them.</summary>
public sealed class BeaconLights : Behaviour
{
    internal Gradient beaconColors = new((0, Vector4.One));
    internal List<BeaconRenderer> renderers = [];
    internal List<RotationGear> rotors = [];

    /// <summary>Rounds a second.</summary>
    internal float frequency = 0.5f;

    public void ProcessFixedUpdate(float delta)
    {
        foreach (var lamp in renderers) lamp.ProcessUpdate(frequency * delta);
        foreach (var rotor in rotors) rotor.ProcessUpdate(frequency * delta);
    }

    public void ResetToDefault()
    {
        foreach (var lamp in renderers)
        {
            lamp.ResetToDefault();
            lamp.SetColorGradient(beaconColors);
        }
        foreach (var rotor in rotors) rotor.ResetToDefault();
    }

    /// <summary>Something that repeats. Each one has a delay of its own.</summary>
    public abstract class PeriodicEntity
    {
        internal float baseDelay;

        /// <summary>From 0 up to 1.</summary>
        public float LocalTime { get; private set; }

        public virtual void ProcessUpdate(float delta) => LocalTime = (LocalTime + delta) % 1;
        public virtual void ResetToDefault() => LocalTime = baseDelay;
    }

    /// <summary>A mirror that turns about the vertical, however the vehicle stands.</summary>
    public sealed class RotationGear : PeriodicEntity
    {
        internal Transform rotationBone = null!;

        public override void ProcessUpdate(float delta)
        {
            base.ProcessUpdate(delta);
            rotationBone.Rotation = Maths.Euler(0, LocalTime * 360, 0);
        }
    }

    /// <summary>A lamp, with a halo in the second half of each round.</summary>
    public sealed class BeaconRenderer : PeriodicEntity
    {
        internal MeshView? renderer;
        internal SceneObject? haloContainer;
        private Gradient? beaconColors;

        public void SetColorGradient(Gradient colours) => beaconColors = colours;

        public override void ProcessUpdate(float delta)
        {
            base.ProcessUpdate(delta);
            if (haloContainer is not null && haloContainer.IsActive != LocalTime > 0.5f) haloContainer.IsActive = LocalTime > 0.5f;
            if (renderer is null || beaconColors is null) return;
            var colour = beaconColors[LocalTime] * 255;
            renderer.Paint(new Colour((byte)colour.X, (byte)colour.Y, (byte)colour.Z).Rgb);
        }
    }
}
