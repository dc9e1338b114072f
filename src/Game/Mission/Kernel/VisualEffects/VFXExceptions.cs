/*
 * Gives effects one check, Need, that either returns the record as the type they read or throws.
 */
namespace Ostrel.Zelkor.Mission;

public class VFXException : Exception
{
    public VFXException() { }
    public VFXException(string message) : base(message) { }
    public VFXException(string message, Exception inner) : base(message, inner) { }
}

/// <summary>An effect was asked for with a record of the wrong kind.</summary>
public sealed class WrongVFXParametersException : VFXException
{
    public WrongVFXParametersException() { }
    public WrongVFXParametersException(string message) : base(message) { }
    public WrongVFXParametersException(string message, Exception inner) : base(message, inner) { }

    /// <summary>
    /// A null record fails the cast like one of another type. The message names the effect that
    /// refused, not the record.
    /// </summary>
    internal static T Need<T>(VFXParameters? parameters, object rejecting) where T : VFXParameters =>
        parameters as T ?? throw new WrongVFXParametersException($"Wrong parameters for VFX: {rejecting.GetType().Name}");
}
