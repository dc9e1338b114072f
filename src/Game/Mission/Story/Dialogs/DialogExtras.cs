namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Makes passers-by and things invisible that are in the way of the camera during a conversation. The game stands still then, so a
/// passer-by would stay in the picture until the end.
/// </summary>
/// <param name="people">The layer of passers-by.</param>
/// <param name="things">The layer of what stands about in the street.</param>
internal sealed class DialogExtras(LayerMask people, LayerMask things, DialogStage stage)
{
    /// <summary>Metres around a seat in which there is only the driver himself.</summary>
    private const float SeatSize = 0.8f;

    /// <summary>Metres from the line between camera and speaker within which a passer-by would fill half of the picture.</summary>
    private const float Foreground = 1.1f;

    /// <summary>Metres within which no passer-by may stand.</summary>
    private const float
        RoomForLens = 0.9f, // around the camera
        RoomForLook = 0.3f, // around the line from the camera to the speaker's eyes
        RoomForBody = 0.45f; // around each person who takes part

    /// <summary>Metres around the camera in which it looks for things that are so large that it may be inside them.</summary>
    private const float LargestThing = 4.5f;

    private readonly List<ObjectView> hidden = [], found = [];
    private readonly Collider[] touched = new Collider[16];

    /// <summary>Whether this is a person who has no part in the talk. People in a vehicle count as a part of the vehicle.</summary>
    public bool IsPasser(SceneObject root) => root.Get<Animator>() is { } body && !stage.Has(body);

    /// <summary>Makes everybody and everything invisible that is in the way of a picture.</summary>
    /// <param name="seat">Where the speaker is. It matters if he sits in a vehicle.</param>
    public void StepAside(Vector3 lens, Vector3 seat, Animator? speaker, Animator? listener, Animator? player)
    {
        Clear(Form.Sphere(lens, RoomForLens));
        // A vehicle is seen from far off, so everybody between the camera and the driver is in the way.
        if (speaker is null) Clear(Form.Capsule(lens, Maths.MoveTowards(seat with { Y = lens.Y }, lens, SeatSize + Foreground), Foreground));
        foreach (var body in (ReadOnlySpan<Animator?>)[speaker, listener, player])
        {
            if (body is null) continue;
            var (feet, eyes) = (body.Transform.Position, body.Transform.Position with { Y = DialogShot.EyesOf(body) });
            Clear(Form.Capsule(feet + new Vector3(0, RoomForBody, 0), eyes, RoomForBody));
            if (body != speaker) continue;
            Clear(Form.Capsule(lens, eyes, RoomForLook));
            // A passer-by who stands nearer to the camera than the speaker would fill the edge of the picture.
            Clear(Form.Capsule(lens, Maths.MoveTowards(eyes, lens, 2 * Foreground), Foreground));
        }
        foreach (var thing in touched.AsSpan(0, Physics.Overlap(Form.Sphere(lens, LargestThing), touched, things)))
        {
            Find(thing.Object.Root);
            if (found.Exists(view => view.Bounds.Has(lens))) Hide();
        }
    }

    /// <summary>Keeps them invisible. Call it every frame, because the usual camera may still be fading people in.</summary>
    public void StayAway()
    {
        foreach (var view in hidden)
            if (view.IsAlive) view.Opacity = 0;
    }

    public void ComeBack()
    {
        foreach (var view in hidden)
            if (view.IsAlive) view.Opacity = 1;
        hidden.Clear();
    }

    private void Clear(Form form)
    {
        foreach (var near in touched.AsSpan(0, Physics.Overlap(form, touched, people)))
        {
            if (!IsPasser(near.Object.Root)) continue;
            Find(near.Object.Root);
            Hide();
        }
    }

    private void Find(SceneObject root)
    {
        found.Clear();
        root.FindAll(found);
    }

    private void Hide()
    {
        foreach (var view in found)
            if (view.Opacity > 0) hidden.Add(view);
        StayAway();
    }
}
