namespace Ostrel.Zelkor.Mission;

/// <summary>A picture of people who talk.</summary>
/// <param name="Feet">Of the speaker.</param>
/// <param name="Lens">Where the camera stands.</param>
/// <param name="Height">Metres of the speaker between the edges of the picture.</param>
/// <param name="Middle">Metres from his feet to the middle of the picture, to the right and up.</param>
/// <param name="Drop">Metres that the view sinks for each metre ahead.</param>
/// <param name="Lacks">How much of those who belong in the picture is not in it, however free the view is.</param>
internal readonly record struct DialogShot(Vector3 Feet, Vector3 Lens, float Height, Vector2 Middle, float Drop, int Lacks)
{
    /// <summary>Metres between two who talk without shouting.</summary>
    public const float GoodTalk = 1.8f;

    /// <summary>How far the view usually sinks.</summary>
    private const float Level = 0.08f;

    /// <summary>Metres from the eyes to above the hair, and how far a taller listener may push the speaker's face down.</summary>
    private const float Crown = 0.15f, MostRise = 0.4f;

    /// <summary>He looks a little past the camera, and has room there.</summary>
    /// <param name="middle">Metres from his feet up to the middle of the picture.</param>
    /// <param name="angle">From the way he looks to the camera.</param>
    public static DialogShot Alone(Vector3 feet, Vector3 ahead, float distance, float height, float middle, float angle, int lacks = 0, float drop = Level) =>
        From(feet + Vector3.Transform(ahead, Maths.Euler(0, angle, 0)) * distance, feet, height, new(MathF.Sign(angle) * height * 0.2f, middle), drop) with { Lacks = lacks };

    /// <param name="hand">1 if the camera stands to the right of whoever speaks, otherwise -1.</param>
    /// <param name="back">Metres behind the listener. From farther away he takes less of the picture.</param>
    public static DialogShot OverShoulder(Animator speaker, Animator listener, float hand, float back = 1.5f)
    {
        var (from, to) = (speaker.Transform.Position, listener.Transform.Position);
        var way = (to - from) with { Y = 0 };
        // Who stands close would hide half of the other's face with his back.
        var aside = 0.35f + 0.33f * back + MathF.Max(0, GoodTalk - way.Length());
        // Farther off he is seen smaller, or whoever listens would be out of the picture.
        var height = 1.45f * MathF.Max(1, (way.Length() + back) / (GoodTalk + back));
        var (middle, upperEdge) = (EyesOf(speaker) - 0.15f * height, height / 2 * back / (way.Length() + back));
        // Nobody listens without a head.
        middle += Maths.Clamp(EyesOf(listener) + Crown - upperEdge - middle, 0, MostRise);
        way = Maths.Normalise(way);
        return From(to + way * back + Vector3.Cross(Vector3.UnitY, way) * (hand * aside), from, height, new(hand * 0.22f, middle - from.Y));
    }

    /// <summary>Both from the side, as one sees two who talk in the street.</summary>
    public static DialogShot Beside(Animator speaker, Animator listener, float hand)
    {
        var (from, way) = (speaker.Transform.Position, (listener.Transform.Position - speaker.Transform.Position) with { Y = 0 });
        var height = MathF.Max(1.5f, 0.75f * way.Length());
        var lens = from + way / 2 + Vector3.Cross(Vector3.UnitY, Maths.Normalise(way)) * (hand * 1.7f * height);
        return From(lens, from, height, new(hand * way.Length() / 2, MathF.Max(EyesOf(speaker), EyesOf(listener)) - from.Y - 0.2f * height));
    }

    /// <summary>Whoever has just got out of a car, or fallen, stands in a moment.</summary>
    public static float EyesOf(Animator body)
    {
        var height = 0.1f;
        for (var bone = (int)HumanBone.Head; bone >= 0; bone = body.Skeleton.ParentOf(bone)) height += body.Skeleton.Joints[bone].Y;
        return body.Figure.Transform.ToWorld(new(0, height, 0)).Y;
    }

    /// <summary>Turns what the dialog camera follows, so that it takes this picture.</summary>
    public void Aim(Transform target)
    {
        var way = (Lens - target.Position) with { Y = 0 };
        var distance = MathF.Sqrt(way.LengthSquared() - Middle.X * Middle.X);
        target.Forward = Vector3.Transform(way, Maths.Euler(0, MathF.Atan2(Middle.X, distance) * Maths.ToDegrees, 0));
        var framing = target.Object.Get<DialogFraming>()!;
        (framing.Distance, framing.Height, framing.Middle, framing.Drop) = (distance * MathF.Sqrt(1 + Drop * Drop), Height, Middle, Drop);
    }

    /// <param name="place">Where the camera stands; its height follows from the rest.</param>
    private static DialogShot From(Vector3 place, Vector3 feet, float height, Vector2 middle, float drop = Level) =>
        new(feet, place with { Y = feet.Y + middle.Y + drop * ((place - feet) with { Y = 0 }).Length() }, height, middle, drop, 0);
}
