namespace Ostrel.Zelkor.Common;

/// <summary>Starts and stops the particles of a model together.</summary>
public sealed class VFXHelper : Component
{
    internal ParticleView[] particleSystems = [];

    public void PlayEffects()
    {
        foreach (var particles in particleSystems) particles.Play();
    }

    public void StopEffects()
    {
        foreach (var particles in particleSystems) particles.Stop();
    }
}
