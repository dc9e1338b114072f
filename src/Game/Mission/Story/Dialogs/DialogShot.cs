namespace Ostrel.Zelkor.Mission;

/// <summary>A picture of people who talk.</summary>
/// <param name="Feet">Where the speaker stands.</param>
/// <param name="Lens">Where the camera stands.</param>
/// <param name="Height">Metres between the upper and lower edge of the picture, measured where the speaker stands.</param>
/// <param name="Middle">Metres from the speaker's feet to the middle of the picture, to the right and up.</param>
/// <param name="Drop">Metres by which the line of sight falls on each metre.</param>
/// <param name="Lacks">Points of faces that this picture leaves out even if nothing is in the way. They count as hidden.</param>
internal readonly record struct DialogShot(Vector3 Feet, Vector3 Lens, float Height, Vector2 Middle, float Drop, int Lacks)
{
    /// <summary>Metres between two people who talk without shouting.</summary>
    public const float GoodTalk = 1.8f;

    /// <summary>The usual value of <see cref="Drop"/>.</summary>
    private const float Level = 0.08f;

    /// <summary>In metres.</summary>
    private const float
        Crown = 0.15f, // from the eyes to above the hair
        MostRise = 0.4f; // the picture may be raised by this much to show the head of a tall listener

    /// <summary>Shows one person. He looks a little past the camera, and the picture has free space on that side.</summary>
    /// <param name="middle">Metres from his feet up to the middle of the picture.</param>
    /// <param name="angle">Degrees between the direction in which he looks and the direction to the camera.</param>
    public static DialogShot Alone(Vector3 feet, Vector3 ahead, float distance, float height, float middle, float angle, int lacks = 0, float drop = Level) =>
        From(feet + Vector3.Transform(ahead, Maths.Euler(0, angle, 0)) * distance, feet, height,
            new(MathF.Sign(angle) * height * 0.2f, middle), drop) with { Lacks = lacks };

    /// <summary>Shows the speaker's face, and the listener from behind.</summary>
    /// <param name="hand">1 if the camera stands to the right of the speaker, otherwise -1.</param>
    /// <param name="back">Metres from the listener back to the camera. If they are more, he fills less of the picture.</param>
    public static DialogShot OverShoulder(Animator speaker, Animator listener, float hand, float back = 1.5f)
    {
        var (from, to) = (speaker.Transform.Position, listener.Transform.Position);
        var way = (to - from) with { Y = 0 };
        // A listener who stands close would hide half of the speaker's face, so the camera moves aside.
        var aside = 0.35f + 0.33f * back + MathF.Max(0, GoodTalk - way.Length());
        // A speaker who stands farther away is shown smaller. Otherwise the listener would be outside the picture.
        var height = 1.45f * MathF.Max(1, (way.Length() + back) / (GoodTalk + back));
        var (middle, upperEdge) = (EyesOf(speaker) - 0.15f * height, height / 2 * back / (way.Length() + back));
        // The listener's head must not be cut off.
        middle += Maths.Clamp(EyesOf(listener) + Crown - upperEdge - middle, 0, MostRise);
        way = Maths.Normalise(way);
        return From(to + way * back + Vector3.Cross(Vector3.UnitY, way) * (hand * aside), from, height, new(hand * 0.22f, middle - from.Y));
    }

    /// <summary>Shows both people from the side.</summary>
    public static DialogShot Beside(Animator speaker, Animator listener, float hand)
    {
        var (from, way) = (speaker.Transform.Position, (listener.Transform.Position - speaker.Transform.Position) with { Y = 0 });
        var height = MathF.Max(1.5f, 0.75f * way.Length());
        var lens = from + way / 2 + Vector3.Cross(Vector3.UnitY, Maths.Normalise(way)) * (hand * 1.7f * height);
        return From(lens, from, height, new(hand * way.Length() / 2, MathF.Max(EyesOf(speaker), EyesOf(listener)) - from.Y - 0.2f * height));
    }

    /// <summary>The height of somebody's eyes when he stands upright, in the world. He may still be getting up, or out of a car.</summary>
    public static float EyesOf(Animator body)
    {
        var height = 0.1f;
        for (var bone = (int)HumanBone.Head; bone >= 0; bone = body.Skeleton.ParentOf(bone)) height += body.Skeleton.Joints[bone].Y;
        return body.Figure.Transform.ToWorld(new(0, height, 0)).Y;
    }

    /// <summary>Makes the dialog camera take this picture.</summary>
    /// <param name="target">What the camera follows.</param>
    public void Aim(Transform target)
    {
        var way = (Lens - target.Position) with { Y = 0 };
        var distance = MathF.Sqrt(way.LengthSquared() - Middle.X * Middle.X);
        target.Forward = Vector3.Transform(way, Maths.Euler(0, MathF.Atan2(Middle.X, distance) * Maths.ToDegrees, 0));
        var framing = target.Object.Get<DialogFraming>()!;
        (framing.Distance, framing.Height, framing.Middle, framing.Drop) = (distance * MathF.Sqrt(1 + Drop * Drop), Height, Middle, Drop);
    }

    /// <param name="place">Where the camera stands. Its height is calculated from the other values.</param>
    private static DialogShot From(Vector3 place, Vector3 feet, float height, Vector2 middle, float drop = Level) =>
        new(feet, place with { Y = feet.Y + middle.Y + drop * ((place - feet) with { Y = 0 }).Length() }, height, middle, drop, 0);
}
