namespace Ostrel.Zelkor.Content;

/// <summary>The things on the player's back: parachutes, the jetpack and the board.</summary>
internal static class WornGear
{
    private static readonly FloatParameter lean = new("Side");
    private static readonly BoolParameter isOpen = new(PlayerAnimationsContainer.OpenAnimationParameter);
    private static readonly TriggerParameter equip = new("Equip"), fastEquip = new("FastEquip"), unEquip = new("UnEquip");
    private static readonly Skeleton sail = new([new("Sail", "", default, Moves: true, Grows: true)]), deck = new([new("Deck", "", default, Moves: true)]);

    /// <summary>The place of the board on the back. It is upright, with its wheels outwards.</summary>
    private static readonly Vector3 back = new(0, -0.12f, -0.28f);

    /// <summary>The movement of a canopy: it shoots up folded, fills with air from the middle and springs back once.</summary>
    public static readonly AnimatorController Canopy = new("Canopy", c =>
    {
        var layer = c.Layer("Base Layer");
        layer.State("Folded", Sail("folded", 1, static _ => new(0.01f))).To("Opening", isOpen, fade: 0);
        layer.State("Opening", Sail("opening", 0.9f, Unfolded, loops: false)).To("Open", fade: 0.1f);
        layer.State("Open", Sail("open", 2, Breathing)).To("Folded", !isOpen, fade: 0.2f);

        static Vector3 Unfolded(float time) => new(Open(time - 0.18f, 0.5f), Open(time, 0.2f), Open(time - 0.12f, 0.42f));
        static Vector3 Breathing(float time) => new(1 + 0.012f * MathF.Sin(time * MathF.PI), 1, 1 + 0.015f * MathF.Cos(time * MathF.PI));
    });

    public static readonly AnimatorController Board = new("Board", c =>
    {
        var layer = c.Layer("Base Layer");
        layer.State("Worn", Deck("worn", 1, static _ => (back, new(90, 0, 0)))).To("Down", equip, fade: 0).To("Ridden", fastEquip, fade: 0);
        layer.State("Down", Deck("down", 0.3f, Dropped)).To("Ridden", fade: 0);
        layer.State("Ridden", Blend.By(lean, (-1, Ridden("ridden: left", 9)), (0, Ridden("ridden", 0)), (1, Ridden("ridden: right", -9))))
            .To("Up", unEquip, fade: 0);
        layer.State("Up", Deck("up", 0.5f, Caught)).To("Worn", fade: 0.1f);
        layer.Any.To("Up", unEquip, fade: 0);

        static (Vector3, Vector3) Dropped(float time) => Toss(time / 0.3f, new(0.28f, 0.95f, 0.05f), new(75, 20, 10), default, default);
        static (Vector3, Vector3) Caught(float time) => Toss(time / 0.5f, new(0.26f, -1.10f, 0.30f), new(0, 0, 60), back, new(90, 0, 0));
    });

    public static Template Parachute(string name, SkinPiece pack, Vector3 size, params uint[] colours) => new(name, o =>
    {
        o.Add("Pack").Add(new SkinPart { Piece = pack });
        o.Add("Canopy", canopy =>
        {
            canopy.IsActive = false;
            canopy.Add(new Animator { Skeleton = sail });
            canopy.Add(new Lines
            {
                Loose = new($"{name}: let go", loose =>
                {
                    loose.Add(new LooseSail());
                    loose.Add(new MeshView { Shape = Gear.Canopy.Shape }).Paint(colours);
                }),
            });
            canopy.Add("Sail").Scaled(0.01f).Add("Cloth", cloth =>
            {
                cloth.Transform.LocalScale = size;
                cloth.Add(new MeshView { Shape = Gear.Canopy.Shape }).Paint(colours);
            });
        });
    });

    public static Template Jetpack(string name) => new(name, o => o.Add("Model", model =>
    {
        var gear = Gear.Jetpack;
        model.At(0, -0.15f, -0.14f).Add(new MeshView { Shape = gear.Shape });
        List<ParticleView> jets = [];
        foreach (var exhaust in gear.Marked("exhaust"))
        {
            var jet = model.Add(exhaust.Name).At(exhaust.At).Turned(90, 0, 0);
            jets.Add(jet.Add(Flame()));
        }
        model.Add(new VFXHelper { particleSystems = [.. jets] });
        var arms = model.Add("Arms");
        arms.Add(new MeshView { Shape = Gear.JetpackArms.Shape });
        arms.IsActive = false;
        model.Add(new IKHolder { followTargets = new() { LeftHand = Grip("grip left", -1), RightHand = Grip("grip right", 1) }, arms = arms });

        // The hands close around the grips, so the wrists are a little lower.
        Transform Grip(string marker, float side) =>
            model.Add(marker).At(gear.Markers.Find(place => place.Name == marker).At + new Vector3(side * 0.03f, 0, -0.085f)).Transform;
    }));

    public static Template Skateboard(string name) => new(name, o =>
    {
        o.Add(new Animator { Skeleton = deck, IsEnabled = false });
        o.Add("Deck").At(back).Turned(90, 0, 0).Add(new MeshView { Shape = Gear.Skateboard.Shape });
    });

    private static ParticleView Flame() => new()
    {
        PlaysAtOnce = false, IsLocal = true, Rate = 70, Lifetime = new(0.06f, 0.12f), Speed = new(2.5f, 4), Size = new(0.16f, 0.24f),
        Form = EmitterForm.Cone, FormSize = new(0.01f, 3, 0), Mesh = Bits.Flame, IsAhead = true, Growth = Recipes.Shrink,
        Fading = Recipes.Fade((0, 0xE8F4FF, 1), (0.3f, 0xFFD060, 1), (1, 0xFF6A1E, 1)),
    };

    /// <summary>How far the canopy is open. The value rises from 0 to a little more than 1 and goes back to 1.</summary>
    private static float Open(float time, float seconds)
    {
        var t = Maths.Clamp(time / seconds, 0, 3);
        return MathF.Max(0.04f, 1 - MathF.Exp(-4 * t) * MathF.Cos(4.5f * t));
    }

    private static AnimationClip Sail(string name, float seconds, Func<float, Vector3> size, bool loops = true) =>
        new(name, sail, seconds, loops, (time, pose) =>
        {
            var grown = size(time);
            pose.Grow("Sail", grown.X, grown.Y, grown.Z);
        });

    private static AnimationClip Ridden(string name, float bank) => Deck(name, 1, _ => (default, new(0, 0, bank)));

    private static AnimationClip Deck(string name, float seconds, Func<float, (Vector3 At, Vector3 Turned)> place) =>
        new(name, deck, seconds, loops: name is "worn" or "ridden", (time, pose) =>
        {
            var (at, turned) = place(time);
            pose.Move("Deck", at.X, at.Y, at.Z);
            pose.Turn("Deck", turned.X, turned.Y, turned.Z);
        });

    private static (Vector3 At, Vector3 Turned) Toss(float share, Vector3 from, Vector3 turnedFrom, Vector3 to, Vector3 turnedTo) =>
        (Maths.Lerp(from, to, share) + new Vector3(0, 0.35f * share * (1 - share), 0), Maths.Lerp(turnedFrom, turnedTo, Maths.SmoothStep(0, 1, share)));

    /// <summary>
    /// Keeps the canopy upright above the player and tilts it away from walls. It follows his movements a little late. When he lets go, it flies away.
    /// </summary>
    private sealed class Lines : Behaviour
    {
        private const float Lag = 0.06f;

        /// <summary>Seconds in which the canopy tilts away from a wall.</summary>
        private const float Yielding = 0.12f;

        /// <summary>The canopy is a part of a tube. In metres:</summary>
        private const float
            Radius = 4.7f, // from the shoulders to the cloth
            ToTip = 3.9f, // from the middle to each tip
            ToFront = 1.2f; // from the middle to the front

        /// <summary>Walls are looked for at this height above the shoulders, in metres.</summary>
        private const float Height = 3;

        internal required Template Loose;

        private Quaternion turn;
        private float pitch, bank;

        protected override void OnEnable() => (turn, pitch, bank) = (Object.Root.Transform.Rotation, 0, 0);

        protected override void OnLateFrame()
        {
            turn = Maths.Slerp(turn, Object.Root.Transform.Rotation, Maths.PerFrame(Lag, Time.Delta));
            var (ahead, right) = (Level(Vector3.UnitZ), Level(Vector3.UnitX));
            var share = Maths.PerFrame(Yielding, Time.Delta);
            pitch = Maths.Lerp(pitch, Away(-ahead, ToFront) - Away(ahead, ToFront), share);
            bank = Maths.Lerp(bank, Away(right, ToTip) - Away(-right, ToTip), share);
            Transform.Rotation = turn * Maths.Euler(pitch, 0, bank);
        }

        private Vector3 Level(Vector3 way) => Maths.Normalise(Vector3.Transform(way, turn) with { Y = 0 });

        /// <summary>By how many degrees the canopy has to tilt, so that an edge at this distance from its middle does not touch the wall.</summary>
        private float Away(Vector3 way, float reach) => !Physics.Ray(Transform.Position + Vector3.UnitY * Height, way, reach, out var wall, GameLayers.City) ? 0
            : (MathF.Asin(reach / Radius) - MathF.Asin(wall.Distance / Radius)) * Maths.ToDegrees;

        protected override void OnDisable()
        {
            var animator = Need<Animator>();
            // If the canopy was not folded before, the player has let go of it, and it flies away.
            if (this.IsAlive && animator.IsReady && !animator.State().Is("Folded") && !animator.Is(isOpen))
                Loose.Create(Transform.Position, Transform.Rotation).Need<LooseSail>().Speed = Object.Root.Get<Body>()?.Velocity ?? default;
            animator.Restart();
        }
    }

    /// <summary>A canopy that was let go. It shrinks in the air and disappears, so that it does not hide opponents after the landing.</summary>
    private sealed class LooseSail : Behaviour
    {
        private const float Seconds = 0.9f;

        private float time;

        internal Vector3 Speed { get; set; }

        protected override void OnFrame()
        {
            time += Time.Delta;
            var share = time / Seconds;
            if (share >= 1)
            {
                Object.Destroy();
                return;
            }
            Speed = Maths.Lerp(Speed, Vector3.UnitY, Maths.PerFrame(0.15f, Time.Delta));
            Transform.Position += Speed * Time.Delta;
            Transform.Rotation *= Maths.Euler(0, 40 * Time.Delta, 0);
            var left = 1 - Maths.SmoothStep(0, 1, share);
            Transform.LocalScale = new(left, 1, left);
        }
    }
}
