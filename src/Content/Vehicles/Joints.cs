namespace Ostrel.Zelkor.Content;

/// <summary>
/// Moves the parts of a drawn model, such as doors and rotors, together with objects that
/// the game turns. These objects have the same hierarchy as the parts.
/// </summary>
internal sealed class Joints : Behaviour
{
    private readonly List<(Transform Object, int Part, Vector3 Pivot, Vector3 Start, Quaternion Frame)> joints = [];
    private (Vector3 At, Quaternion Turned)[] shown = [];

    public required MeshView View { get; init; }

    /// <summary>The object that moves this part of the model. Its axes are those of the vehicle.</summary>
    public Transform Of(string name)
    {
        var part = View.Find(name);
        if (part < 0) throw new AuthoringException($"{View.Object.Name} has no part {name}");
        foreach (var joint in joints)
            if (joint.Part == part) return joint.Object;
        var (pivot, parent) = (View.Shape.Parts[part].Pivot, View.Shape.Parts[part].Parent);
        var above = parent > 0 ? Of(View.Shape.Parts[parent].Name) : View.Transform;
        var start = parent > 0 ? pivot - View.Shape.Parts[parent].Pivot : pivot;
        var made = above.Object.Add(name).At(start).Transform;
        joints.Add((made, part, pivot, start, Quaternion.Identity));
        return made;
    }

    /// <summary>The object that turns this part of the model, such as a rotor. When code turns the object about its own y axis, the part spins.</summary>
    public Transform Spinning(string name)
    {
        var part = View.Find(name);
        if (part < 0) throw new AuthoringException($"{View.Object.Name} has no part {name}");
        var (pivot, axis) = (View.Shape.Parts[part].Pivot, View.Shape.Parts[part].Axis);
        var holder = View.Object.Add($"{name} axis").At(pivot);
        var frame = holder.Transform.LocalRotation = Maths.LookRotation(Vector3.Cross(axis, MathF.Abs(axis.X) > 0.9f ? Vector3.UnitZ : Vector3.UnitX),
            axis, Quaternion.Identity);
        var made = holder.Add(name).Transform;
        joints.Add((made, part, pivot, Vector3.Zero, frame));
        return made;
    }

    protected override void OnEnable()
    {
        if (shown.Length == joints.Count) Array.Clear(shown);
        else shown = new (Vector3, Quaternion)[joints.Count];
    }

    protected override void OnLateFrame()
    {
        for (var i = 0; i < shown.Length; i++)
        {
            var (moved, part, pivot, start, frame) = joints[i];
            var pose = (moved.LocalPosition, moved.LocalRotation);
            if (shown[i] == pose) continue;
            shown[i] = pose;
            View.Loosen(part, Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateFromQuaternion(frame * pose.LocalRotation * Quaternion.Conjugate(frame))
                * Matrix4x4.CreateTranslation(pivot + pose.LocalPosition - start));
        }
    }
}

/// <summary>Lights some of a model's lamps while this object is active.</summary>
internal sealed class LampSwitch : Behaviour
{
    public required MeshView View { get; init; }
    public required Lamps Lamps { get; init; }

    protected override void OnEnable() => View.Light((Lamps)View["Lamps"] | Lamps);
    protected override void OnDisable() => View.Light((Lamps)View["Lamps"] & ~Lamps);
}
