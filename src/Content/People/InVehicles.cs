/*
 * Builds the clips and animator controllers for sitting in or on a vehicle, and for the ways in
 * and out. The constructor of Manner takes one seat stance, derives the poses between standing and
 * sitting from it, and puts the resulting clips into three controllers: GoTo and Inside for the
 * player, Crew for everybody else. The controllers are driven from outside through named
 * parameters. Movements to one side are made once, and a mirrored copy serves the other side.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// How people get into vehicles, sit there, and get out again. Other code moves the body between
/// door and seat, and keeps the hands on the wheel and the feet on the pedals.
/// </summary>
public static class InVehicles
{
    /// <summary>
    /// The parameters down to Die belong to the player: GoTo and Inside read them, Crew does not.
    /// </summary>
    private static readonly FloatParameter Forward = new("Forward");
    private static readonly BoolParameter Sit = new("Sit"), SitMirror = new("SitMirror"), Eject = new("Eject"), Mirror = new("Mirror"),
        GetOutMirror = new("GetOutMirror"), JumpOutMirror = new("JumpOutMirror"), BackOff = new("BackOff");
    private static readonly TriggerParameter ItemUse = new("ItemUse"), GetOut = new("GetOut"), JumpOut = new("JumpOut"), Die = new("Die");

    /// <summary>
    /// From here on the parameters belong to Crew. Names differ from those of the player partly by
    /// case alone, as "mirror" and "Mirror", so the spelling must be kept exactly.
    /// </summary>
    private static readonly FloatParameter IsDriver = new("isDriver");
    private static readonly BoolParameter NpcMirror = new("mirror");
    private static readonly TriggerParameter Dead = new("dead"), DeadExit = new("deadExit"), DeadInCar = new("deadInCar"),
        DeadInCarInstant = new("deadInCarInstant"), Exit = new("exit"),
        ComesToDoor = new("prepareToSit"), OpensDoor = new("openDoor"), Enters = new("enter");

    /// <summary>Sitting at a steering wheel, bent a little because of the roof.</summary>
    private static readonly Stance AtTheWheel = Seated with
    {
        Hips = Seated.Hips - new Vector3(0, 0.09f, 0), HipsTurn = new(-20, 0, 0), Back = new(8, 0, 0), Head = new(12, 0, 0),
        Left = new(0.165f, -0.140f, 0.400f, 12, 10, 20), Right = new(0.165f, -0.140f, 0.400f, 12, 10, 20),
    };

    /// <summary>Sitting on a motorbike, bent over the tank.</summary>
    private static readonly Stance Astride = new()
    {
        Hips = new(0, -0.50f, -0.20f), HipsTurn = new(26, 0, 0), Back = new(18, 0, 0), Head = new(-36, 0, 0), Mood = new(0, 0.3f, 0, 0),
        Left = new(0.300f, -0.220f, 0.420f, 30, 0, 60), Right = new(0.300f, -0.220f, 0.420f, 30, 0, 60),
        LeftLeg = new(0.10f, 0.02f, -0.04f, 10, 8, 10, 1), RightLeg = new(0.10f, 0.02f, -0.04f, 10, 8, 10, 1),
    };

    /// <summary>Sitting on a saddle, nearly upright.</summary>
    private static readonly Stance Upright = Astride with { HipsTurn = new(14, 0, 0), Back = new(14, 0, 0), Head = new(-22, 0, 0) };

    /// <summary>Sitting on a motorbike with a high handlebar, leaning back.</summary>
    private static readonly Stance LaidBack = Astride with
    {
        Hips = new(0, -0.50f, -0.08f), HipsTurn = new(-8, 0, 0), Back = new(4, 0, 0), Head = new(0, 0, 0),
        Left = new(0.320f, -0.020f, 0.460f, 20, 0, 60), Right = new(0.320f, -0.020f, 0.460f, 20, 0, 60),
        LeftLeg = new(0.12f, 0.02f, 0.40f, 0, 10, 8, 1), RightLeg = new(0.12f, 0.02f, 0.40f, 0, 10, 8, 1),
    };

    /// <summary>
    /// The hand reaches forward until 0.12 s and has drawn the door back at 0.34 s. The last key
    /// keeps the hand raised, because the fade to the next state brings the arm down. GoTo shows
    /// only the upper body of this clip, Crew all of it.
    /// </summary>
    private static readonly AnimationClip OpenDoor = Keys("open a door", false, (0, Stand),
        (0.12f, Stand with { Back = new(10, 8, 0), Head = new(12, 0, 0), Right = new(0.130f, -0.330f, 0.420f, 18, 0, 30) }),
        (0.34f, Stand with { Back = new(2, -14, 0), Head = new(8, 0, 0), Right = new(0.300f, -0.300f, 0.240f, 24, 0, 40) }),
        (0.55f, Stand with { Right = new(0.280f, -0.300f, 0.200f, 18, 0, 30) })).With("Fists", Closed);

    /// <summary>Grabs somebody by the collar with both hands, and pulls.</summary>
    private static readonly AnimationClip ThrowOut = Keys("throw out", false, (0, Stand),
        (0.22f, Stand with { Hips = new(0, -0.12f, 0.10f), HipsTurn = new(18, 0, 0), Back = new(24, 0, 0), Head = new(-10, 0, 0),
            Left = new(0.100f, -0.180f, 0.480f, 18, 0, 40), Right = new(0.100f, -0.160f, 0.490f, 18, 0, 40), LeftLeg = new(0.05f, 0, 0.20f, 0, 10),
            RightLeg = new(0.06f, 0, -0.14f, 20, 16), Mood = new(0, -0.6f, 0.2f, -0.8f) }),
        (0.55f, Stand with { Hips = new(0, -0.10f, -0.14f), HipsTurn = new(-8, 30, 0), Back = new(2, 34, 0), Head = new(4, -20, 0),
            Left = new(0.300f, -0.240f, 0.260f, 24, 0, 40), Right = new(0.000f, -0.200f, 0.300f, 24, 0, 40), LeftLeg = new(0.05f, 0, 0.14f, 0, 10),
            RightLeg = new(0.08f, 0, -0.24f, 8, 20), Mood = new(0, -0.6f, 0.5f, -0.8f) }),
        (0.78f, Stand with { HipsTurn = new(4, 44, 0), Back = new(10, 40, 0), Head = new(0, -30, 0), Left = new(0.460f, -0.220f, 0.200f, 20, 0, 30),
            Right = new(0.120f, -0.180f, 0.400f, 20, 0, 30), LeftLeg = new(0.05f, 0, 0.06f, 0, 10), RightLeg = new(0.08f, 0, -0.16f, 12, 20) }),
        (1.0f, Stand)).With("Fists", Closed);

    /// <summary>
    /// Static fields are initialised from top to bottom, and these build their clips and
    /// controllers from the stances, parameters and clips above, so they must stay below them. Only
    /// Bike passes a value for bent; for the others it is 0.
    /// </summary>
    public static readonly Manner Car = new("car", AtTheWheel, isHigh: false), Bike = new("bike", Astride, isHigh: true, bent: 9),
        Chopper = new("chopper", LaidBack, isHigh: true),
        Bicycle = new("bicycle", Upright, isHigh: true);

    /// <summary>A way of sitting, with the movements of getting in and out.</summary>
    public sealed class Manner
    {
        /// <param name="bent">Degrees by which everybody but the player leans farther forward. Many
        /// people have shorter arms, and must reach the handlebar, too.</param>
        internal Manner(string name, Stance seat, bool isHigh, float bent = 0)
        {
            // Only the driver's pose in Crew uses this, so the player's seat and the riders keep
            // the plain stance.
            var leaning = new Vector3(bent, 0, 0);
            // On a bike one leg swings over the saddle. In a car the head ducks below the roof.
            var (leg, duck) = isHigh ? (0.62f, 0) : (0.34f, 26);
            // The pose midway through the door or over the saddle, 55 % of the way from standing
            // to the seat, from which all the clips below are made. With the duck of 26 the back
            // bends by 38 degrees and the head by 10.4; on a bike it is 12 and 0. The right leg is
            // lifted to the full height of leg.
            var half = Stance.Mix(Stand, seat, 0.55f) with
            {
                Back = new(12 + duck, -6, 0), Head = new(duck * 0.4f, 10, 0),
                Left = new(0.300f, -0.180f, 0.280f, 18, 0, 30), Right = new(0.220f, -0.160f, 0.340f, 18, 0, 30),
                RightLeg = new(0.16f, leg, 0.22f, 10, 12, 10, 1),
            };
            // The right leg goes in first, and the left one follows at 0.6 of its height: 0.372 on
            // a bike, 0.204 in a car. The last key is the seat itself, so that the sitting clips
            // can take over without a jump.
            var into = Keys($"{name}: get in", false, (0, Stand with { Right = new(0.180f, -0.060f, 0.360f, 18, 0, 20), Back = new(8, 0, 0) }),
                (0.20f, half with { Hips = new(0.02f, -0.10f, 0) }),
                (0.42f, Stance.Mix(half, seat, 0.7f) with { LeftLeg = new(0.14f, leg * 0.6f, 0.16f, 16, 10, 10, 1) }), (0.60f, seat)).With("Fists", Closed);
            // The legs leave in the opposite order: the left foot is lifted at 0.22 s and on the
            // ground at 0.46 s, while the right leg is still raised.
            var outOf = Keys($"{name}: get out", false, (0, seat),
                (0.22f, Stance.Mix(seat, half, 0.6f) with { LeftLeg = new(0.16f, leg * 0.5f, 0.20f, 10, 12, 10, 1) }),
                (0.46f, half with { Hips = new(0, -0.16f, 0.02f), LeftLeg = new(0.05f, 0, 0.06f) }),
                (0.72f, Ease with { Hips = new(0.02f, -0.05f, 0), Back = new(10, 0, 0) }), (0.95f, Ease));
            // Ends in the air, tilted forward by 52 degrees, with no key for a landing. Inside has
            // no transition that follows this clip by itself.
            var leap = Keys($"{name}: leap out", false, (0, seat),
                (0.16f, half with { HipsTurn = new(30, 20, 14), Left = new(0.420f, 0.060f, 0.220f, 20, 0, 40) }),
                (0.45f, half with { Hips = new(0, -0.10f, 0), HipsTurn = new(52, 24, 20), Left = new(0.440f, 0.140f, 0.300f, 20, 0, 40),
                    Right = new(0.360f, 0.100f, 0.320f, 20, 0, 40), LeftLeg = new(0.10f, 0.30f, -0.30f, 40, 10, 10, 1), Mood = new(0, -0.4f, 0.7f, 1) }));

            GoTo = new($"Into a {name}", c =>
            {
                var body = c.Layer("Base Layer");
                // Forward = 0.7 is half Walk and half Run, as it lies midway between 0.4 and 1.
                // The mirrored transitions must come before the plain ones: Sit alone is also true
                // when SitMirror is set, and would be taken first. The same order returns in all
                // the pairs below.
                body.State("Go", Blend.By(Forward, (0, Idle), (0.4f, Walk), (1, Run)))
                    .To("Get in, mirrored", Sit & SitMirror, fade: 0.12f).To("Get in", Sit, fade: 0.12f)
                    .To("Throw out, mirrored", Eject & Mirror, fade: 0.12f).To("Throw out", Eject, fade: 0.12f);
                body.State("Get in", into);
                body.State("Get in, mirrored", into.Mirrored($"{name}: get in, mirrored"));
                // Sit is asked before !Eject, so somebody who may already sit down does not go
                // back to walking first.
                body.State("Throw out", ThrowOut).To("Get in", Sit, fade: 0.15f).To("Go", !Eject);
                // The side was chosen by Mirror on the way into this state, so Sit is enough here
                // and SitMirror is not asked again.
                body.State("Throw out, mirrored", ThrowOut.Mirrored("throw out, mirrored")).To("Get in, mirrored", Sit, fade: 0.15f).To("Go", !Eject);
                // The layer starts with weight 0, so the movements of opening a door are visible
                // only while its weight is raised.
                var arms = c.Layer("Weapon Layer", Human.UpperBody, weight: 0);
                arms.State("Free", Idle);
                arms.State("Open", OpenDoor).To("Free", fade: 0.15f);
                arms.State("Open, left-handed", OpenDoor.Mirrored("open a door, left-handed")).To("Free", fade: 0.15f);
                // SitMirror works the other way round than in the base layer: here it picks the
                // clip as it was made, with the right hand, and its absence the mirrored one. The
                // hand that opens the door thus changes with the side.
                arms.Any.To("Open", ItemUse & SitMirror, fade: 0.08f);
                arms.Any.To("Open, left-handed", ItemUse, fade: 0.08f);
            });

            Inside = new($"In a {name}", c =>
            {
                var body = c.Layer("Base Layer");
                // BackOff moves between these two states for as long as it is set or cleared. The
                // turns are added to those of the seat, so each manner keeps its own lean; back
                // and head together turn by 78 degrees.
                body.State("Sit", Steady($"{name}: sit", seat)).To("Look back", BackOff, fade: 0.3f);
                body.State("Look back", Steady($"{name}: look back",
                    seat with { Back = seat.Back + new Vector3(-4, -26, 0), Head = seat.Head + new Vector3(0, -52, 0) })).To("Sit", !BackOff, fade: 0.3f);
                body.State("Get out", outOf);
                body.State("Get out, mirrored", outOf.Mirrored($"{name}: get out, mirrored"));
                body.State("Leap out", leap);
                body.State("Leap out, mirrored", leap.Mirrored($"{name}: leap out, mirrored"));
                body.State("Dead", Slump($"{name}: dead", seat));
                // These start from any state, so getting out, leaping or dying also interrupts a
                // look back.
                body.Any.To("Get out, mirrored", GetOut & GetOutMirror, fade: 0.1f);
                body.Any.To("Get out", GetOut, fade: 0.1f);
                body.Any.To("Leap out, mirrored", JumpOut & JumpOutMirror, fade: 0.08f);
                body.Any.To("Leap out", JumpOut, fade: 0.08f);
                body.Any.To("Dead", Die, fade: 0.12f);
                OnFoot.AddWeapon(c);
            });

            Crew = new($"Crew of a {name}", c =>
            {
                var body = c.Layer("Base Layer");
                // IsDriver is a number because it feeds a blend: 0 rides along with the hands low,
                // 1 drives. The head turns back by twice the lean, since hips and back both add
                // it. On the bike hips, back and head go from 26, 18 and -36 to 35, 27 and -54,
                // and both sums are 8, so the eyes still look ahead.
                body.State("Sit", Blend.By(IsDriver, (0, Steady($"{name}: ride along",
                    seat with { Left = Seated.Left with { Ahead = 0.26f, Up = -0.34f }, Right = Seated.Right with { Ahead = 0.26f, Up = -0.34f } })), (1,
                    Steady($"{name}: drive", seat with { HipsTurn = seat.HipsTurn + leaning, Back = seat.Back + leaning, Head = seat.Head - 2 * leaning }))));
                body.State("DeadInCar", Slump($"{name}: lifeless", seat));
                body.State("Thrown out", PulledOut(seat));
                body.State("Thrown out, mirrored", PulledOut(seat).Mirrored("pulled out, mirrored"));
                // Unlike the player's clip for getting out, this one carries the way to the side
                // in its poses: 0.30, 0.75 and then 1 metre. Whatever moves the body afterwards
                // must reckon with that metre.
                var leaves = Keys($"{name}: leaves", false, (0, seat), (0.26f, Aside(Stance.Mix(seat, half, 0.6f), 0.30f)),
                    (0.52f, Aside(half with { Hips = new(0, -0.16f, 0.02f), LeftLeg = new(0.05f, 0, 0.06f) }, 0.75f)), (0.85f, Aside(Ease, 1)));
                body.State("Leaves", leaves);
                body.State("Leaves, mirrored", leaves.Mirrored($"{name}: leaves, mirrored"));
                body.State("At the door", Idle);
                body.State("Opens the door", OpenDoor).To("At the door", fade: 0.15f);
                body.State("Gets in", into).To("Sit", fade: 0.1f);
                // The way in takes three triggers: ComesToDoor, OpensDoor, Enters. The states do
                // not enforce this order, as each trigger works from any state, so the caller has
                // to keep it. After the door is open the person waits in "At the door" until
                // Enters comes.
                body.Any.To("At the door", ComesToDoor, fade: 0.15f);
                body.Any.To("Opens the door", OpensDoor, fade: 0.12f);
                body.Any.To("Gets in", Enters, fade: 0.12f);
                body.Any.To("DeadInCar", DeadInCar, fade: 0.15f);
                // Leads to the same state as DeadInCar, but cuts to it without mixing in the pose
                // before.
                body.Any.To("DeadInCar", DeadInCarInstant, fade: 0);
                // Dead and DeadExit share their two target states, so both show the body being
                // pulled out.
                body.Any.To("Thrown out, mirrored", Dead & NpcMirror, fade: 0.1f);
                body.Any.To("Thrown out", Dead, fade: 0.1f);
                body.Any.To("Thrown out, mirrored", DeadExit & NpcMirror, fade: 0.1f);
                body.Any.To("Thrown out", DeadExit, fade: 0.1f);
                body.Any.To("Leaves, mirrored", Exit & NpcMirror, fade: 0.1f);
                body.Any.To("Leaves", Exit, fade: 0.1f);
            });
        }

        /// <summary>The controller of everybody but the player.</summary>
        public AnimatorController Crew { get; }

        /// <summary>The way from beside the door to the seat.</summary>
        public AnimatorController GoTo { get; }

        /// <summary>Sitting, and the way from the seat to beside the vehicle.</summary>
        public AnimatorController Inside { get; }
    }

    /// <summary>
    /// Hips and legs stay those of the seat, so the body remains in place while back, head and arms
    /// sink. The angles replace those of the seat, so every manner ends equally bent.
    /// </summary>
    private static AnimationClip Slump(string name, Stance seat) => Keys(name, false, (0, seat),
        (0.35f, seat with { Back = new(34, 6, 8), Head = new(34, 10, 10), Mood = new(1, 0, 0.4f, 0),
            Left = new(0.200f, -0.440f, 0.180f, 14, 0, 30), Right = new(0.180f, -0.460f, 0.160f, 14, 0, 30) }));

    /// <summary>A pose, moved to the left by this many metres, and down to the ground.</summary>
    private static Stance Aside(Stance pose, float way)
    {
        // Hips count to the left, but each leg counts outward from its own side, so the same shift
        // is added to the left leg and taken from the right. For way = 0.75 the hips move by 0.75,
        // the legs by 0.75 and -0.75, and all sink by 0.15.
        var drop = -0.2f * way;
        return pose with
        {
            Hips = pose.Hips + new Vector3(way, drop, 0),
            LeftLeg = pose.LeftLeg with { Out = pose.LeftLeg.Out + way, Up = pose.LeftLeg.Up + drop },
            RightLeg = pose.RightLeg with { Out = pose.RightLeg.Out - way, Up = pose.RightLeg.Up + drop },
        };
    }

    /// <summary>Somebody is pulled out of his seat by the collar, to the left.</summary>
    private static AnimationClip PulledOut(Stance seat) => Keys("pulled out", false, (0, seat),
        (0.25f, seat with { Hips = seat.Hips + new Vector3(0.10f, 0.04f, 0.02f), HipsTurn = new(0, 20, 24), Back = new(16, 14, 22), Head = new(-10, 0, 0),
            Mood = new(0, -0.5f, 0.8f, 1), Left = new(0.420f, 0.040f, 0.240f, 20, 0, 40), Right = new(0.200f, 0.000f, 0.420f, 20, 0, 40) }),
        (0.60f, seat with { Hips = seat.Hips + new Vector3(0.62f, 0.02f, 0.10f), HipsTurn = new(20, 40, 44), Back = new(20, 10, 20),
            Mood = new(0, -0.5f, 0.9f, 1), Left = new(0.460f, -0.100f, 0.260f, 20, 0, 40), Right = new(0.360f, 0.040f, 0.300f, 20, 0, 40),
            LeftLeg = new(0.30f, 0.10f, 0.20f, 10, 10, 6, 1), RightLeg = new(0.20f, 0.16f, 0.24f, 10, 10, 6, 1) }),
        (1.00f, seat with { Hips = seat.Hips + new Vector3(1.00f, -0.28f, 0.14f), HipsTurn = new(60, 50, 30), Back = new(10, 0, 10),
            Mood = new(0.4f, -0.5f, 0.9f, 1), Left = new(0.400f, -0.060f, 0.340f, 20, 0, 40), Right = new(0.400f, -0.060f, 0.340f, 20, 0, 40),
            LeftLeg = new(0.60f, 0.04f, -0.20f, 30, 10, 6, 1), RightLeg = new(0.50f, 0.06f, -0.30f, 30, 10, 6, 1) }));

    /// <summary>
    /// The waves of 2 and 4 seconds fit into the 4 seconds of the loop, so it closes without a
    /// jump. The offsets are small and are added to the pose, which therefore keeps its own angles.
    /// </summary>
    private static AnimationClip Steady(string name, Stance pose) => Of(name, 4, true, time => pose with
    {
        Back = pose.Back + new Vector3(0.8f * Wave(time, 2), 0, 0.6f * Wave(time, 4)), Head = pose.Head + new Vector3(0, 3 * Wave(time, 4), 0),
    }).With("Fists", Closed);
}
