namespace Ostrel.Zelkor.Content;

/// <summary>
/// Signs that tell the player what the Assessor is about to do. Before a blow there are a horn and two red rings.
/// The blow comes when the inner ring has grown to the outer one, which shows how far the blow reaches. While the
/// Assessor thinks, there is a green light, and every hit counts like one on the head.
/// </summary>
internal sealed class AssessorSigns : Behaviour
{
    /// <summary>The area of the blow, in metres.</summary>
    private const float
        Reach = 6, // the radius of the blow
        Ahead = 0.3f; // from the Assessor's feet forward to the middle of the blow

    private static readonly Colour danger = new(0xFF3B2A), turn = new(0x4CFF8A);
    private static readonly int strikes = Animator.Hash("SpecialMoveState"), reckons = Animator.Hash(Assessing.Reckoning);
    private static readonly SoundStyle loud = SoundSources.OfHits with { Near = 25, Far = 260, Importance = 4 }, rattling = loud with { Loops = true };
    private static readonly SoundClip horn = Audio.Effect("horn.truck"), reels = Audio.Effect("casino.reels"), bell = Audio.Effect("casino.reel.stop");

    private SceneObject warning = null!, thought = null!;
    private Transform growing = null!;
    private Hittable[] body = [];
    private BodyPartType[] parts = [];
    private int shown, sound = Sounds.None;

    /// <param name="size">The size of the Assessor's body.</param>
    public static void AddTo(SceneObject o, float size)
    {
        var signs = o.Add(new AssessorSigns());
        signs.warning = o.Add("Warning", warning =>
        {
            warning.Layer = GameLayers.Effects;
            warning.At(0, 0.05f, Ahead / size).Scaled(1 / size);
            Marks.Ring(warning, danger, Reach, 0.4f);
            signs.growing = warning.Add("Growing", static growing => Marks.Ring(growing, danger, Reach, 0.25f)).Transform;
            warning.Add("Lamp", static lamp => lamp.At(0, 3, 0).Add(new LightView { Colour = new(1, 0.15f, 0.1f), Range = 14, Brightness = 3 }));
        });
        signs.thought = o.Add("Thought", thought =>
        {
            thought.Layer = GameLayers.Effects;
            Marks.Light(thought, turn, 14 / size, 1.6f);
            thought.Add("Lamp", static lamp => lamp.At(0, 1.2f, 0.8f).Add(new LightView { Colour = new(0.2f, 1, 0.45f), Range = 14, Brightness = 3 }));
        });
        (signs.warning.IsActive, signs.thought.IsActive) = (false, false);
    }

    protected override void OnCreate()
    {
        body = [.. Object.FindAll<Hittable>()];
        parts = [.. body.Select(static part => part.GetBodyPartType())];
    }

    protected override void OnDisable() => Show(0);

    protected override void OnFrame()
    {
        if (Object.Parent?.Get<Animator>() is not { } animator) return;
        var (now, next) = (animator.State(), animator.NextState());
        Show(next.Is(strikes) || now.Is(strikes) && now.Time < Assessing.Struck ? strikes : next.Is(reckons) || now.Is(reckons) ? reckons : 0);
        if (shown == strikes) growing.LocalScale = new(MathF.Max(0.05f, (now.Is(strikes) ? now.Time : next.Time) / Assessing.Struck));
    }

    private void Show(int what)
    {
        if (shown == what) return;
        var sounds = World.Part<Sounds>();
        sounds.Stop(sound);
        if (shown == reckons && what == 0) sounds.Play(bell, Transform.Position, loud);
        sound = what == strikes ? sounds.Play(horn, Object, loud) : what == reckons ? sounds.Play(reels, Object, rattling) : Sounds.None;
        shown = what;
        (warning.IsActive, thought.IsActive) = (what == strikes, what == reckons);
        for (var i = 0; i < body.Length; i++) body[i].SetBodyPartType(what == reckons ? BodyPartType.Head : parts[i]);
    }
}
