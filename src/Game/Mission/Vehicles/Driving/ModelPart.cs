namespace Ostrel.Zelkor.Mission;

/// <summary>A moving part of a drawn model: a wheel, a fork, a pedal. Without a view nothing is shown.</summary>
public readonly record struct ModelPart(MeshView? View, int Part)
{
    public ModelPart(MeshView view, string part) : this(view, view.Find(part)) { }

    /// <summary>Turns the part about its own axis. At 0 it is as it was modelled.</summary>
    public void Turn(float degrees) => View?.Move(Part, degrees * Maths.ToRadians);

    /// <summary>Moves a sliding part along its own axis.</summary>
    public void Slide(float metres) => View?.Move(Part, metres);

    /// <summary>Moves the part away from where it was modelled, in the vehicle's axes.</summary>
    public void Shift(Vector3 by) => View?.Shift(Part, by);
}
