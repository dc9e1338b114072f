namespace Ostrel.Zelkor.Mission;

/// <summary>Knows how much of those who talk is hidden from a place.</summary>
/// <param name="obstacles">What hides a face.</param>
/// <param name="isPasser">Whoever has no part in the talk steps out of the picture, and hides nobody.</param>
internal sealed class DialogSight(LayerMask obstacles, Func<SceneObject, bool> isPasser)
{
    /// <summary>Points of a face. Who turns his back to the camera, or is left out of the picture, hides as much.</summary>
    public const int Face = 3;

    /// <summary>More than can be hidden: the camera would stand in a wall.</summary>
    private const int NoRoom = 99;

    /// <summary>Metres that the camera needs around it.</summary>
    private const float Room = 0.2f;

    /// <summary>Metres from the middle of a face to its side, and between the shoulders, by half.</summary>
    private const float HalfFace = 0.2f, HalfBody = 0.32f;

    /// <summary>Metres from the eyes down to the shoulders, and to the belt.</summary>
    private const float Shoulders = 0.35f, Belt = 0.75f;

    /// <summary>Metres from a seat to each side on which its vehicle is seen, and up to its windows.</summary>
    private const float HalfVehicle = 1, Windows = 0.9f;

    /// <summary>How many times as far from his face as the middle of the picture the other half of it is.</summary>
    private const float Beside = 4;

    private readonly Hit[] hits = new Hit[16];
    private readonly Collider[] touched = new Collider[16];
    private SceneObject? one, other;

    /// <summary>Nobody hides himself, nor does what he sits in.</summary>
    public void Show(SceneObject? one, SceneObject? other) => (this.one, this.other) = (one, other);

    /// <param name="speaker">Nobody if he sits in a vehicle.</param>
    /// <param name="listener">Nobody if he does not belong in the picture.</param>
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

    /// <summary>Whether one sees the street beside whoever is alone, and not a tree right before the lens.</summary>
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

    /// <summary>Of a point and one on each side of it.</summary>
    private int CountHidden(Vector3 lens, Vector3 middle, float half)
    {
        var aside = Vector3.Cross(Vector3.UnitY, Maths.Normalise((middle - lens) with { Y = 0 })) * half;
        return (IsFree(lens, middle) ? 0 : 1) + (IsFree(lens, middle - aside) ? 0 : 1) + (IsFree(lens, middle + aside) ? 0 : 1);
    }

    private bool IsInTheWay(SceneObject root) => root != one && root != other && !isPasser(root);
}
