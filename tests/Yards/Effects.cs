/*
 * Shows each visual effect at a post of its own and tests that it becomes visible and ends. Keys
 * lists the effects, and posts holds one place for each in the same order, so an index into one
 * fits the other. Record builds the parameters that a key needs, ShowAll hands them to the
 * manager, and Shown counts what is visible near the post. Play repeats this for the eye while the
 * camera moves along, and the tests step the world themselves.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>All effects of the game in rows, played again and again.</summary>
[Yard("Effects")]
public sealed class EffectsYard : Yard
{
    private const int Columns = 10;
    /// <summary>
    /// The keys are read from the constants of VisualEffectType by reflection, so a new constant
    /// gets a post and is tested without a change here. Its prefix must still suit the switch in
    /// Record.
    /// </summary>
    private static readonly string[] Keys = [.. typeof(VisualEffectType).GetFields().Select(field => (string)field.GetRawConstantValue()!).Where(key => key != VisualEffectType.None)];

    private readonly List<SceneObject> posts = [];
    private VFXManager manager = null!;
    private float next = 0.2f;

    protected override void Build(Scene scene)
    {
        AddFloor(scene, 0x8E9A7A);
        manager = new VFXManager { effects = Effects.All() };
        scene.AddBeans("Managers", new PoolManager(), manager);
        // Ten posts to a row, centred on x = 0, 5 m apart and 7 m between rows. Key 13 is in
        // column 3 of row 1, at x = -7.5 and z = 7.
        for (var i = 0; i < Keys.Length; i++)
            posts.Add(scene.Add($"Post {Keys[i]}", o => o.At((i % Columns - (Columns - 1) / 2f) * 5, 0.6f, i / Columns * 7).Turned(0, 180, 0)));
        scene.Add("Camera", o => o.Add(new CameraView { FieldOfView = 40 }));
    }

    /// <summary>Goes along the rows, five effects at a time.</summary>
    protected override void Play()
    {
        // A group lasts three seconds, and the camera looks at its third post. The last group may
        // be short or empty, so the index is capped: with 20 keys, group 4 asks for post 22 and
        // gets 19.
        var group = (int)(Time.Now / 3) % (Keys.Length / 5 + 1);
        var middle = posts[Math.Min(group * 5 + 2, Keys.Length - 1)].Transform.Position;
        Scene.Find<CameraView>()!.Transform.Place(middle + new Vector3(0, 5.5f, -19), Maths.Euler(12, 0, 0));
        // The camera has been placed by now, so it follows in each frame, while the effects start
        // again only every 1.5 seconds.
        if (Time.Now < next) return;
        next = Time.Now + 1.5f;
        ShowAll();
    }

    [Fact]
    public void Every_key_has_an_effect_that_shows_something_and_ends()
    {
        ShowAll();
        var silent = Keys.ToHashSet();
        silent.ExceptWith([VisualEffectType.BoatTrailEffect, VisualEffectType.BoatWaterSprayEffect]); // Only a boat that moves stirs up water.
        // Visibility is checked after each frame and a key is struck off at its first sign,
        // because a short effect may be gone before the 40 frames are over.
        for (var frame = 0; frame < 40; frame++)
        {
            World.Frame();
            silent.RemoveWhere(key => Shown(key) > 0);
        }
        Assert.Empty(silent);
        // Each stop gets a newly built record for the key, not the object with which the effect
        // was started.
        foreach (var stop in Keys) manager.StopEffect(Record(stop));
        Run(15);
        Assert.Equal(0, Keys.Sum(Shown));
    }

    [Fact]
    public void A_beam_is_as_wide_as_it_was_drawn_whoever_shot_it_before()
    {
        // The order matters: the plain width is measured before and after a shot of triple width,
        // so a width left over from that shot would show in the last comparison.
        var drawn = Width(-1);
        Assert.Equal(drawn * 3, Width(3), 0.001f);
        Assert.Equal(drawn, Width(-1));

        float Width(float multiplier)
        {
            var shot = new ShotTracerVFXParameters(VisualEffectType.LaserLightTracer);
            shot.Set(posts[0].Transform.Position, Vector3.UnitX, 4, posts[0].Transform, multiplier);
            manager.EmitEffect(shot);
            // Single throws if two lines are drawn at once. That is why each shot gets half a
            // second to vanish before the next one is measured.
            var width = World.Scenes.FindAll<LineView>().Single(line => line.Points.Count > 1).StartWidth;
            Run(0.5f);
            return width;
        }
    }

    private void ShowAll()
    {
        foreach (var key in Keys)
        {
            var record = Record(key);
            // The type of the record decides between emitting and playing, apart from the bullet
            // shell, which is picked by its key.
            if (record is ShotTracerVFXParameters or SizedExplosionParametrs or TireParentedVFXParameters || key == VisualEffectType.BulletShell) manager.EmitEffect(record);
            else manager.PlayEffect(record);
        }
    }

    /// <summary>How many particles and lines are to be seen around the post of an effect.</summary>
    private int Shown(string key)
    {
        var post = posts[Array.IndexOf(Keys, key)].Transform.Position;
        // Posts are at least 5 m apart, so a radius of 2 m keeps the neighbours' effects out of
        // the count. A line needs two points to be seen.
        return World.Scenes.FindAll<ParticleView>().Where(IsNear).Sum(view => view.Particles.Length) + World.Scenes.FindAll<LineView>().Where(IsNear).Count(view => view.Points.Count > 1);

        bool IsNear(Component view) => Vector3.Distance(view.Transform.Position, post) < 2;
    }

    private VFXParameters Record(string key)
    {
        var post = posts[Array.IndexOf(Keys, key)].Transform;
        // The part of the key before the slash chooses the kind of record. Keys under Other or
        // Vehicle that match no condition go to the default, as do unknown prefixes, and are
        // attached to their post.
        switch (key.Split('/')[0])
        {
            case "Shot tracer":
                var shot = new ShotTracerVFXParameters(key);
                shot.Set(post.Position, Vector3.UnitX, 4, post, -1);
                return shot;
            case "Explosion":
                var blast = new SizedExplosionParametrs();
                blast.Set(key);
                blast.Set(post.Position, 4);
                return blast;
            case "VoidZone":
                var zone = new VoidZoneEffectParametrs();
                zone.Set(key, post.Object.Id);
                zone.Set(post.Position, 1.5f);
                return zone;
            case "Hit" or "Environment":
                return Directed();
            case "Death":
                var point = new SimplePointVFXParameters(key);
                point.Set(post.Position);
                return point;
            case "Other" when key is VisualEffectType.SwimWaterEffect or VisualEffectType.RopeBreakEffect or VisualEffectType.LootableDropEfffect:
                return Directed();
            case "Other" when key is VisualEffectType.BoxShield:
                var box = new SizedBoxEffectParametrs();
                box.Set(key, post, Vector3.Zero, new(2, 1.5f, 3));
                return box;
            case "Vehicle" when key is VisualEffectType.VehicleTireSmoke or VisualEffectType.VehicleTireSmokeNpc:
                var tire = new TireParentedVFXParameters();
                tire.Set(key, post);
                tire.Set(Vector3.UnitX, post.Position);
                return tire;
            default:
                return new ParentedVFXParameters(key, post, Vector3.Zero);
        }

        SimpleDirectedVFXParameters Directed()
        {
            var directed = new SimpleDirectedVFXParameters(key);
            directed.Set(post.Position, new(0, 0.5f, -1));
            return directed;
        }
    }
}
