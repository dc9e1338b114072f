namespace Ostrel.Zelkor.Mission;

/// <summary>Counts how much of the people who talk is hidden from the camera.</summary>
/// <param name="obstacles">The layers of everything that can hide a face.</param>
/// <param name="isPasser">Whether this is a person without a part in the talk. Such people are made invisible, so they hide nobody.</param>
internal sealed class DialogSight(LayerMask obstacles, Func<SceneObject, bool> isPasser)
{
    /// <summary>The number of points of a face. All of them count as hidden if a person is seen from behind or is left out of the picture.</summary>
    public const int Face = 3;

    /// <summary>The count for a camera that would stand in a wall. It is higher than any other.</summary>
    private const int NoRoom = 99;

    /// <summary>Metres of free space that the camera needs around it.</summary>
    private const float Room = 0.2f;

    /// <summary>Metres from the middle to each side.</summary>
    private const float HalfFace = 0.2f, HalfBody = 0.32f;

    /// <summary>Metres below the eyes.</summary>
    private const float Shoulders = 0.35f, Belt = 0.75f;

    /// <summary>Metres from the driver's feet to the points of his vehicle that should be seen.</summary>
    private const float
        HalfVehicle = 1, // to each side
        Windows = 0.9f; // up

    /// <summary>A tested point of the background is this many times as far from the speaker's face as the middle of the picture.</summary>
    private const float Beside = 4;

    private readonly Hit[] hits = new Hit[16];
    private readonly Collider[] touched = new Collider[16];
    private SceneObject? one, other;

    /// <summary>Sets the people or vehicles that the picture shows. They do not count as obstacles.</summary>
    public void Show(SceneObject? one, SceneObject? other) => (this.one, this.other) = (one, other);

    /// <param name="speaker">Null if he sits in a vehicle.</param>
    /// <param name="listener">Null if he does not belong in the picture.</param>
    public int CountHidden(in DialogShot shot, Animator? speaker, Animator? listener)
    {
        if (!HasRoom(shot.Lens)) return NoRoom;
        if (speaker is null) return shot.Lacks + CountHidden(shot.Lens, shot.Feet + new Vector3(0, Windows, 0), HalfVehicle);
        var eyes = speaker.Transform.Position with { Y = DialogShot.EyesOf(speaker) };
        // A post that leaves the face free may still stand before half of the body.
        var hidden = shot.Lacks + CountHidden(shot.Lens, eyes, HalfFace) + CountHidden(shot.Lens, eyes - new Vector3(0, Shoulders, 0), HalfBody)
            + (IsFree(shot.Lens, eyes - new Vector3(0, Belt, 0)) ? 0 : 1);
        return listener is null || shot.Lacks >= Face ? hidden
            : hidden + CountHidden(shot.Lens, listener.Transform.Position with { Y = DialogShot.EyesOf(listener) }, HalfFace);
    }

    /// <summary>Whether the background beside a person who is shown alone can be seen. A tree may stand right before the camera.</summary>
    public bool HasView(in DialogShot shot)
    {
        var face = shot.Feet + new Vector3(0, shot.Middle.Y, 0);
        return IsFree(shot.Lens, face + Vector3.Cross(Vector3.UnitY, Maths.Normalise((face - shot.Lens) with { Y = 0 })) * (Beside * shot.Middle.X));
    }

    public bool HasRoom(Vector3 place)
    {
        foreach (var near in touched.AsSpan(0, Physics.Overlap(Form.Sphere(place, Room), touched, obstacles)))
            if (IsInTheWay(near.Object.Root)) return false;
        return true;
    }

    /// <summary>Whether nothing stands between two points.</summary>
    public bool IsFree(Vector3 from, Vector3 to)
    {
        foreach (var hit in hits.AsSpan(0, Physics.RayAll(from, Maths.Normalise(to - from), Vector3.Distance(from, to), hits, obstacles)))
            if (IsInTheWay(hit.Root)) return false;
        return true;
    }

    /// <summary>Counts the hidden ones of three points: the middle, and one on each side of it.</summary>
    private int CountHidden(Vector3 lens, Vector3 middle, float half)
    {
        var aside = Vector3.Cross(Vector3.UnitY, Maths.Normalise((middle - lens) with { Y = 0 })) * half;
        return (IsFree(lens, middle) ? 0 : 1) + (IsFree(lens, middle - aside) ? 0 : 1) + (IsFree(lens, middle + aside) ? 0 : 1);
    }

    private bool IsInTheWay(SceneObject root) => root != one && root != other && !isPasser(root);
}
