namespace Ostrel.Zelkor.Mission;

/// <summary>Shows every visual effect. Callers keep one record for each use and fill it anew before each call. Keys without an effect are ignored.</summary>
public interface IVFXManager : IBean
{
    /// <summary>A single burst.</summary>
    void EmitEffect(VFXParameters incParameters);

    /// <summary>Starts an effect, or starts it anew.</summary>
    void PlayEffect(VFXParameters incParameters);

    /// <summary>Ends what was played with the same key and identificator.</summary>
    void StopEffect(VFXParameters incParameters);
}
