namespace Ostrel.Zelkor.Mission;

/// <summary>What a vehicle moves in.</summary>
public enum VehicleEnvironment { None = 0, Water = 1 }

/// <summary>
/// Turns a vehicle's body into something that drives, flies, floats or walks. The holder of the vehicle hands over its body, gives it its inputs and
/// steps it; nothing here decides where to go.
/// </summary>
public abstract class VehicleParent : Behaviour
{
    /// <summary>The body it drives; none while nobody holds the vehicle.</summary>
    public Body? VehicleBody { get; protected set; }

    /// <summary>Written by the holder before each step.</summary>
    public VehicleEnvironment VehicleEnv { get; set; }

    /// <summary>In metres a second, as the last step began.</summary>
    public float VelocityMagnitude { get; protected set; }

    public float SqrVelocityMagnitude { get; protected set; }

    /// <summary>Takes the body over, at rest; with none it lets go.</summary>
    public virtual void SetupVehicle(Body? r)
    {
        VehicleBody = r;
        r?.Velocity = r.AngularVelocity = default;
        VehicleEnv = VehicleEnvironment.None;
    }

    /// <summary>The one further from zero.</summary>
    public static float MaxAbs(float a, float b) => MathF.Abs(a) > MathF.Abs(b) ? a : b;

    public static float MaxAbs(params ReadOnlySpan<float> values)
    {
        var most = 0f;
        foreach (var value in values)
            if (MathF.Abs(value) > MathF.Abs(most)) most = value;
        return most;
    }

    /// <summary>The square of the length.</summary>
    public static float Magnitude(float a, float b) => a * a + b * b;
}

/// <summary>Something that a vehicle moves in each of its steps, such as pedals.</summary>
public interface IFixedUpdateProcess
{
    void FixedUpdateProcess();
}
