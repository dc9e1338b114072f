/*
 * Provides what pedestrians need to move: an animator controller, the things they carry, and named
 * sets that pair an idle clip with a walk clip. Sets combines poses from Stances with clips made
 * by Keys and Gait, and the helpers at the end keep idle and walk of one set alike. Held builds a
 * carried thing with its colliders and body switched off. A set names the bone that the thing
 * hangs from, and since arms and things are placed by separate numbers, changing one usually means
 * changing the other.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements of pedestrians. Each set has a clip for standing and one for walking.</summary>
internal static class Passersby
{
    /// <summary>
    /// The two ends of the arm swing. Ahead goes from 0.235 to -0.185, and Gait gets both for the
    /// ordinary walks.
    /// </summary>
    private static readonly Arm swingAhead = new(0.225f, -0.415f, 0.235f, 14, 8, 20), swingBack = new(0.285f, -0.440f, -0.185f, 16, 4, 16);
    private static readonly Arm atEar = new(0.178f, 0.075f, 0.105f, -22, -8, 0), beforeEyes = new(0.055f, -0.130f, 0.285f, 12, 14, 10);
    /// <summary>
    /// Smoke moves the right hand from one of the two resting places, smoking or tucked, to atMouth
    /// and back.
    /// </summary>
    private static readonly Arm smoking = new(0.215f, -0.235f, 0.200f, 24, 6, 16), atMouth = new(0.075f, 0.050f, 0.205f, 20, 10, 0),
        tucked = new(0.235f, -0.070f, 0.165f, 40, 6, -10);
    /// <summary>
    /// The hand hangs almost straight down and stays there, so a bag or case does not swing with
    /// the steps.
    /// </summary>
    private static readonly Arm carrying = new(0.262f, -0.480f, 0.03f, 10, 2, 10);
    /// <summary>
    /// The basis for Stroll and, with changes, for fast walks and heavy loads. With Planted above
    /// 0.5 the times of both feet on the ground overlap, as in walking; the jogger's 0.40 leaves
    /// moments with neither down.
    /// </summary>
    private static readonly Style ease = new(Planted: 0.60f, Lift: 0.075f, Bounce: 0.022f, Sink: 0.030f, Lean: 4, HeelOff: 50, Twist: 7, Sway: 0.022f);

    /// <summary>The two states take turns, each time with a new set of clips.</summary>
    public static readonly AnimatorController Controller = new("Passer-by", c =>
    {
        // Velocity blends within a state, from standing at 0 to walking at 1. Switch changes
        // between the states and leaves the pace alone.
        var (pace, other) = (new FloatParameter("Velocity"), new TriggerParameter("Switch"));
        var body = c.Layer("Base Layer");
        // The clips get names of their own in each state, so that those of the resting state can
        // be told apart and replaced while the other one plays.
        body.State("One", Blend.By(pace, (0, Idle.As("Idle1")), (1, Walk.As("Walk1")))).To("Two", other, fade: 0.5f);
        body.State("Two", Blend.By(pace, (0, Idle.As("Idle2")), (1, Walk.As("Walk2")))).To("One", other, fade: 0.5f);
    });

    /// <summary>
    /// Just the drawn phone, with no collider, body or CarriedThing, unlike the one made by Held.
    /// Both have the same place in the hand, so change them together.
    /// </summary>
    public static readonly Template PhoneInHand = new("Phone in hand", o => o.Add("Phone").At(0, -0.085f, 0.03f).Turned(0, 90, 0).Draw(Gear.Phone));
    private static readonly Template phone = Held("Phone", Gear.Phone, piece => piece.At(0, -0.085f, 0.03f).Turned(0, 90, 0)),
        cigarette = Held("Cigarette", Gear.Cigarette, piece => piece.At(0, -0.15f, 0.035f).Turned(0, 0, 20));
    private static readonly Template bag = Held("Shopping bag", Gear.ShoppingBag, piece => piece.At(0, -0.09f, 0)),
        briefcase = Held("Briefcase", Gear.Briefcase, piece => piece.At(0, -0.09f, 0));
    /// <summary>
    /// These two hang from the hips, not from the hand, so their places are measured from there.
    /// That is why the trolley is put 0.96 down and 0.98 ahead.
    /// </summary>
    private static readonly Template surfboard = Held("Surfboard", Gear.Surfboard, piece => piece.At(0.33f, 0.02f, 0.06f)),
        trolley = Held("Shopping trolley", Gear.Trolley, piece => piece.At(0, -0.96f, 0.98f));
    private static readonly Template stick = Held("Walking stick", Gear.WalkingStick, Upright),
        umbrella = Umbrella("Umbrella", 0xFBF3E4, 0xE8897A), parasol = Umbrella("Parasol", 0x4F8FC0, 0xFBF3E4);

    /// <summary>
    /// Nothing ties the hands to the trolley or the board, which hang from the hips: onBar and
    /// aroundBoard have to match the places given to those two above.
    /// </summary>
    private static readonly Arm onStick = new(0.265f, -0.470f, 0.10f, 12, 0, 0, 1), onHandle = new(0.155f, -0.215f, 0.255f, 16, 0, 0, 1),
        onBar = new(0.175f, -0.385f, 0.330f, 12, 0, 60), aroundBoard = new(0.330f, -0.440f, 0.05f, 30, 10, 10), onBack = new(0.06f, -0.42f, -0.17f, 30, 0, 60);

    /// <summary>Places a thing upright in the hand.</summary>
    private static void Upright(SceneObject piece) => piece.At(0, -0.085f, 0).Turned(90, 0, 0);

    /// <summary>An umbrella. If it is dropped, it rolls on its rim.</summary>
    private static Template Umbrella(string name, uint one, uint other) =>
        Held(name, Gear.Umbrella, Upright, [(new(0, 0.84f, 0), new(0.85f, 0.28f, 0.85f)), (new(0, 0.30f, 0), new(0.03f, 0.8f, 0.03f))], one, other);

    /// <param name="hold">Places the thing in the hand.</param>
    /// <param name="boxes">The colliders for when the thing is dropped. By default there is one box around all of it.</param>
    private static Template Held(string name, Model model, Action<SceneObject> hold, (Vector3 Middle, Vector3 Size)[]? boxes = null, params uint[] paints) =>
        new(name, o =>
    {
        var piece = o.Add(name);
        // Both objects need the layer: the root has the body, the piece has the colliders.
        o.Layer = piece.Layer = GameLayers.Pickups;
        hold(piece);
        piece.Draw(model, paints);
        if (boxes is null)
        {
            // Starts with the bounds inside out, so that the first vertex sets both corners. The
            // vertices are in the space of the model, and the colliders sit on the piece that
            // draws it, so the way it is held need not be included.
            Vector3 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (var vertex in model.Solid.Vertices) (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
            // No side gets thinner than 2 cm: a thing 8 mm thick has a box of 20 mm. The lambda
            // keeps the result in the captured parameter, so the vertices are searched only the
            // first time the template is built.
            boxes = [((low + high) / 2, Vector3.Max(high - low, new(0.02f)))];
        }
        // Colliders and body start disabled, so physics does not pull at the thing while a hand or
        // the hips carry it.
        o.Add(new CarriedThing
        {
            Colliders = [.. boxes.Select(box => piece.Add(new BoxCollider { Center = box.Middle, Size = box.Size, IsEnabled = false }))],
            Body = o.Add(new Body { Mass = 2, AngularDrag = 0.6f, IsContinuous = true, IsEnabled = false }),
        });
    });

    /// <summary>
    /// Every read builds a new database with new clips, so keep the result instead of reading this
    /// repeatedly. Looping clips made by Keys here end in the pose they began with, otherwise they
    /// would jump. In the walks, the last function changes the finished pose of each step:
    /// replacing Right stops that arm's swing, while adding to pose.Head keeps the nod of the walk.
    /// The stick still moves a little, as 0.12 + 0.4 × Ahead turns 0.235 into 0.214 and -0.185 into
    /// 0.046. Loads on the hips get Twist = 0 and little Sway, so that they hold still.
    /// </summary>
    public static PedestrianAnimationSetDatabase Sets => new()
    {
        entities =
        [
            new PedestrianAnimationSetInfo { animSetName = "Standard", idleClip = Idle, walkClip = Walk },
            Set("PhoneMen", phone, Phone,
                Stroll("walk, on the phone", 1.25f, 1.12f, pose => pose with { Right = atEar, Head = pose.Head + new Vector3(4, 0, -10) })),
            Set("PhoneWomen", phone, Keys("read a phone", true, (0, Ease with { Right = beforeEyes, Head = new(24, -4, 0) }),
                (2.4f, Ease with { Right = beforeEyes with { Up = -0.115f }, Head = new(20, -2, 3) }),
                (3.2f, Ease with { Right = beforeEyes, Head = new(2, 26, 0) }), (4.4f, Ease with { Right = beforeEyes, Head = new(2, 26, 0) }),
                (5.2f, Ease with { Right = beforeEyes, Head = new(24, -4, 0) })).With("Fists", Closed),
                Stroll("walk, reading a phone", 1.1f, 1.14f, pose => pose with { Right = beforeEyes, Head = pose.Head + new Vector3(22, -4, 0) })),
            Set("SmokeMen", cigarette, Smoke("smoke", smoking), Stroll("walk, smoking", 1.3f, 1.08f, pose => pose with { Right = smoking })),
            Set("SmokeWomen", cigarette, Smoke("smoke, elbow in", tucked),
                Stroll("walk, smoking, elbow in", 1.25f, 1.06f, pose => pose with { Right = tucked })),
            new PedestrianAnimationSetInfo { animSetName = "Boxer", idleClip = FootClips.FightGuard,
                walkClip = Gait("walk, on the toes", new(0, 0, 1.9f), 0.78f,
                new(Planted: 0.52f, Lift: 0.11f, Bounce: 0.040f, Sink: 0.045f, Lean: 6, HeelOff: 58, Twist: 12, Sway: 0.018f),
                new(0.21f, -0.17f, 0.30f, 22, 0, 10), new(0.25f, -0.26f, 0.10f, 22, 0, 10), Closed) },
            new PedestrianAnimationSetInfo { animSetName = "Gangster", idleClip = ArmsCrossed, walkClip = Strut },
            Set("Shopper", bag, Idle, Stroll("walk, with a bag", 1.3f, 1.06f, pose => pose with { Right = carrying })),
            new PedestrianAnimationSetInfo { animSetName = "Hurried", idleClip = HandsOnHips, walkClip = Gait("walk fast", new(0, 0, 2.05f), 0.84f,
                ease with { Lean = 7, Bounce = 0.03f, Twist = 10 }, swingAhead with { Up = -0.36f, Ahead = 0.29f }, swingBack, Closed) },
            new PedestrianAnimationSetInfo { animSetName = "Jogger", idleClip = HandsOnHips, walkClip = Gait("jog", new(0, 0, 2.9f), 0.72f,
                new(Planted: 0.40f, Lift: 0.20f, Bounce: 0.045f, Sink: 0.050f, Lean: 6, HeelOff: 55, Twist: 12, Sway: 0.014f),
                new(0.19f, -0.20f, 0.27f, 20, 0, 12), new(0.25f, -0.27f, 0.02f, 22, 0, 12), Closed) },
            new PedestrianAnimationSetInfo { animSetName = "Sleeper", idleClip = Keys("sleep on one's feet", true, (0, Dozing(30)),
                (2.3f, Dozing(40)), (5, Dozing(30)), (7, Dozing(44)), (7.3f, Dozing(22)), (10, Dozing(30))),
                walkClip = Stroll("walk in one's sleep", 0.6f, 1.5f,
                    pose => pose with { Head = pose.Head + new Vector3(30, 0, -8), Mood = new(1, 0.3f, 0.2f, 0) }) },
            Set("Briefcase", briefcase, Idle, Stroll("walk, with a case", 1.5f, 1.0f, pose => pose with { Right = carrying })),
            Set("Stick", stick, Keys("rest on a stick", true, (0, Ease with { Right = onStick }),
                (3, Ease with { Right = onStick, Head = new(0, 18, 0) }), (6, Ease with { Right = onStick })).With("Fists", Closed),
                Stroll("walk with a stick", 0.95f, 1.22f, pose => pose with { Right = onStick with { Ahead = 0.12f + 0.4f * pose.Right.Ahead } })),
            Set("Umbrella", umbrella, Under("stand under an umbrella"), Stroll("walk under an umbrella", 1.1f, 1.12f, pose => pose with { Right = onHandle })),
            Set("Parasol", parasol, Under("stand under a parasol"), Stroll("walk under a parasol", 1.0f, 1.16f, pose => pose with { Right = onHandle })),
            Set("Surfer", surfboard, HumanBone.Hips, Keys("hold a board", true, (0, Stand with { Right = aroundBoard }),
                (3, Stand with { Right = aroundBoard, Head = new(0, 20, 0) }), (6, Stand with { Right = aroundBoard })),
                Gait("walk with a board", new(0, 0, 1.35f), 1.05f, ease with { Twist = 0, Sway = 0.008f }, swingAhead,
                    swingBack, Closed, pose => pose with { Right = aroundBoard })),
            Set("Trolley", trolley, HumanBone.Hips, Keys("hold a trolley", true, (0, Pushing(Stand)),
                (2, Pushing(Stand) with { Head = new(22, 0, 0), Mood = new(0, 1, 0.3f, 0.6f) }), (5, Pushing(Stand))).With("Fists", Closed),
                Gait("push a trolley", new(0, 0, 1.15f), 1.1f, ease with { Twist = 0, Sway = 0.004f, Bounce = 0.006f, Lean = 0 },
                    swingAhead, swingBack, Closed, Pushing)),
            new PedestrianAnimationSetInfo { animSetName = "Stroller",
                idleClip = Keys("hands behind the back", true, (0, Behind(Ease)), (4, Behind(Ease) with { Head = new(-8, 20, 0) }), (8, Behind(Ease))),
                walkClip = Stroll("stroll, hands behind the back", 0.9f, 1.26f, Behind) },
            .. Pastimes.Sets,
        ],
    };

    /// <summary>
    /// Serves both for the single poses of the idle clip and as the function that Gait applies, so
    /// the hands stay on the bar when one blends into the other.
    /// </summary>
    private static Stance Pushing(Stance pose) => pose with { Left = onBar, Right = onBar };
    private static Stance Behind(Stance pose) => pose with { Left = onBack, Right = onBack };
    /// <summary>
    /// Only the head moves, since the hand has to keep the handle still. The pose at 6 seconds
    /// repeats the first, which closes the loop.
    /// </summary>
    private static AnimationClip Under(string name) => Keys(name, true, (0, Ease with { Right = onHandle }),
        (3, Ease with { Right = onHandle, Head = new(-6, -16, 0) }), (6, Ease with { Right = onHandle })).With("Fists", Closed);

    /// <summary>
    /// For things held in the right hand. Those that hang elsewhere name their bone in the overload
    /// below.
    /// </summary>
    private static PedestrianAnimationSetInfo Set(string name, Template thing, AnimationClip idle, AnimationClip walk) =>
        Set(name, thing, HumanBone.RightHand, idle, walk);

    private static PedestrianAnimationSetInfo Set(string name, Template thing, HumanBone bone, AnimationClip idle, AnimationClip walk) =>
        new() { animSetName = name, stuffModel = thing, placeHolder = bone, idleClip = idle, walkClip = walk };

    /// <summary>
    /// The back bends by a fifth of the head's angle: at 44 it leans 8.8 further than in Ease. The
    /// sleeper's clip goes from 44 to 22 within 0.3 seconds, which gives the sudden start.
    /// </summary>
    private static Stance Dozing(float head) =>
        Ease with { Back = Ease.Back + new Vector3(head * 0.2f, 0, 0), Head = new(head, 6, -10), Mood = new(1, 0.2f, head * 0.01f, 0.2f) };

    /// <summary>
    /// Speed and seconds belong together: 1.25 at 1.12 seconds covers 1.4 in one cycle. Changing
    /// only one of them changes the length of the stride.
    /// </summary>
    private static AnimationClip Stroll(string name, float speed, float seconds, Func<Stance, Stance> carry) =>
        Gait(name, new(0, 0, speed), seconds, ease, swingAhead, swingBack, Closed, carry);

    /// <summary>
    /// The hand is at the mouth from 3.0 to 4.0 seconds and back at rest by 4.9, when the head
    /// tilts back. Pass the same resting arm as in the walk of the set, or the arm shifts when the
    /// person sets off.
    /// </summary>
    private static AnimationClip Smoke(string name, Arm rest) =>
        Keys(name, true, (0, Ease with { Right = rest }), (2.2f, Ease with { Right = rest, Head = new(0, 14, 0) }),
        (3.0f, Ease with { Right = atMouth, Head = new(4, 0, 0) }), (4.0f, Ease with { Right = atMouth, Head = new(2, 0, 0) }),
        (4.9f, Ease with { Right = rest, Head = new(-10, -10, 0) }),
        (6.4f, Ease with { Right = rest })).With("Fists", Closed);
}
