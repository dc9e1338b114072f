namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Hides whoever passes by just when others begin to talk. Time stands still then, so he would stay in the picture, or in one of the
/// two, for as long as they do.
/// </summary>
/// <param name="people">Who may stand at the door of a vehicle, before the one who talks in it.</param>
/// <param name="things">What stands about in the street.</param>
internal sealed class DialogExtras(LayerMask people, LayerMask things, DialogStage stage)
{
    /// <summary>Metres from a seat within which only the driver himself is.</summary>
    private const float SeatSize = 0.8f;

    /// <summary>Metres around the middle between lens and speaker in which a passer-by would fill half of the picture.</summary>
    private const float Foreground = 1.1f;

    /// <summary>Metres around the lens in which nothing may stand, around its way to a face, and around a body, which nobody else may be in.</summary>
    private const float RoomForLens = 0.9f, RoomForLook = 0.3f, RoomForBody = 0.45f;

    /// <summary>Metres from the lens to the middle of the largest thing that it may be in.</summary>
    private const float LargestThing = 4.5f;

    private readonly List<ObjectView> hidden = [], found = [];
    private readonly Collider[] touched = new Collider[16];

    /// <summary>Whoever has no part in the talk. Who sits in a vehicle belongs to it.</summary>
    public bool IsPasser(SceneObject root) => root.Get<Animator>() is { } body && !stage.Has(body);

    /// <param name="seat">Where somebody sits who talks in a vehicle.</param>
    public void StepAside(Vector3 lens, Vector3 seat, Animator? speaker, Animator? listener, Animator? player)
    {
        Clear(Form.Sphere(lens, RoomForLens));
        // A vehicle is seen from far off, so whoever stands before it hides more of it than one who leans on its door.
        if (speaker is null) Clear(Form.Capsule(lens, Maths.MoveTowards(seat with { Y = lens.Y }, lens, SeatSize + Foreground), Foreground));
        foreach (var body in (ReadOnlySpan<Animator?>)[speaker, listener, player])
        {
            if (body is null) continue;
            var (feet, eyes) = (body.Transform.Position, body.Transform.Position with { Y = DialogShot.EyesOf(body) });
            Clear(Form.Capsule(feet + new Vector3(0, RoomForBody, 0), eyes, RoomForBody));
            if (body != speaker) continue;
            Clear(Form.Capsule(lens, eyes, RoomForLook));
            // Nearer than he is, half of a stranger would fill the edge of the picture.
            Clear(Form.Capsule(lens, Maths.MoveTowards(eyes, lens, 2 * Foreground), Foreground));
        }
        foreach (var thing in touched.AsSpan(0, Physics.Overlap(Form.Sphere(lens, LargestThing), touched, things)))
        {
            Find(thing.Object.Root);
            if (found.Exists(view => view.Bounds.Has(lens))) Hide();
        }
    }

    /// <summary>The camera on foot has views of its own about who is to be seen, until the last of them has faded in. Tell them so every frame.</summary>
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
