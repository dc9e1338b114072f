namespace Ostrel.Zelkor.Mission;

/// <summary>What a vehicle moves in.</summary>
public enum VehicleEnvironment { None = 0, Water = 1 }

/// <summary>
/// Turns a vehicle's body into something that drives, flies, floats or walks. The code that holds the vehicle sets its body and its inputs, and calls
/// it in each step. This class does not decide where to go.
/// </summary>
public abstract class VehicleParent : Behaviour
{
    /// <summary>The body it drives; null while nobody holds the vehicle.</summary>
    public Body? VehicleBody { get; protected set; }

    /// <summary>The holder writes it before each step.</summary>
    public VehicleEnvironment VehicleEnv { get; set; }

    /// <summary>In m/s, at the beginning of the last step.</summary>
    public float VelocityMagnitude { get; protected set; }

    public float SqrVelocityMagnitude { get; protected set; }

    /// <summary>Takes over a body, with all inputs at rest. Without one it lets go of the last.</summary>
    public virtual void SetupVehicle(Body? r)
    {
        VehicleBody = r;
        r?.Velocity = r.AngularVelocity = default;
        VehicleEnv = VehicleEnvironment.None;
    }

    /// <summary>The value that is further from zero.</summary>
    public static float MaxAbs(float a, float b) => MathF.Abs(a) > MathF.Abs(b) ? a : b;

    public static float MaxAbs(params ReadOnlySpan<float> values)
    {
        var most = 0f;
        foreach (var value in values)
            if (MathF.Abs(value) > MathF.Abs(most)) most = value;
        return most;
    }

    /// <summary>The square of the length of (a, b).</summary>
    public static float Magnitude(float a, float b) => a * a + b * b;
}

/// <summary>Something that a vehicle moves in each of its steps, such as pedals.</summary>
public interface IFixedUpdateProcess
{
    void FixedUpdateProcess();
}
