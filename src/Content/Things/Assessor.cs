/*
 * Sculpts the robot as one model for each bone and puts them together in the Body template. Pieces
 * pairs each bone with its model, and Body hangs the model on the object of that bone, so a piece
 * is measured from its own joint and moves with it. Limbs are sculpted once, for the left side,
 * and Piece mirrors them for the right. Measures are those of a body about as tall as a person,
 * which Body then enlarges by Size.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The Assessor: a robot made of a tow lorry. The cab is its chest, the crane hangs over its back, and it wears an accountant's eyeshade.
/// </summary>
internal static class Assessor
{
    /// <summary>
    /// It scales the whole object, so measures in the template are multiplied by it: the head zone
    /// at 1.62 ends up 4.05 above the feet.
    /// </summary>
    private const float Size = 2.5f;

    private static readonly Build build = new(girth: 1.6f, shoulders: 0.12f);
    private static readonly Finish stripe = Gloss(0x2F3540), pane = Gloss(0x2B3E4C), amber = Glow(0xFF9A1C);

    public static Skeleton Bones => build.Bones;

    public static readonly Template Body = new("Assessor", o =>
    {
        o.Layer = GameLayers.People;
        o.Transform.LocalScale = new(Size);
        // The bones must be added before the next line, which finds each one by the name of its
        // HumanBone value and fails if there is none.
        LimpLimb.AddBones(o, Bones);
        foreach (var (bone, piece) in Pieces()) o.Find(bone.ToString())!.Add(new MeshView { Shape = piece.Shape, FadeTime = 0.6f });
        o.Add(new CapsuleCollider { Radius = 0.32f, Height = 1.5f, Center = new(0, 0.75f, 0) });
        o.Add(new Hittable());
        o.Add(new CollisionEnterRouter());
        // The head has a Hittable of its own, so that a hit there can be told from one on the
        // body.
        o.Add("Head zone", head =>
        {
            head.At(0, 1.62f, 0.04f).Add(new SphereCollider { Radius = 0.14f });
            head.Add(new Hittable { bodyPartType = BodyPartType.Head });
        });
        // The signs need the size to undo the scale and keep their measures in metres: 0.3 ahead
        // becomes 0.12 here, and 2.5 times that is 0.3 again.
        AssessorSigns.AddTo(o, Size);
        o.Add(new ModelHelper()).InitLinks();
    });

    private static IEnumerable<(HumanBone, Model)> Pieces()
    {
        yield return (HumanBone.Hips, Piece("hips", s =>
        {
            s.Box(V(0, 0, 0), V(0.36f, 0.17f, 0.26f), Gun, 0.03f);
            s.Lathe(V(-0.21f, -0.04f, 0), Vector3.UnitX, 8, Black, (0, 0.075f), (0.42f, 0.075f));
            s.Box(V(0, 0.005f, 0.14f), V(0.24f, 0.095f, 0.02f), White, 0.01f);
            s.Write(View.Front, "NIL", 0, -0.03f, 0.065f, Black, 0.1f);
        }));
        yield return (HumanBone.Spine, Piece("belly", s =>
        {
            // Each ring is 0.05 high and they are 0.055 apart, which leaves narrow gaps, so the
            // belly looks like a bellows.
            for (var i = 0; i < 4; i++) s.Lathe(V(0, -0.03f + i * 0.055f, -0.01f), Vector3.UnitY, 10, i % 2 == 0 ? Steel : Black, (0, 0.125f), (0.05f, 0.125f));
            s.Both(_ => s.Tube(Chrome, 0.022f, 6, V(0.15f, -0.05f, 0.05f), V(0.17f, 0.20f, 0.07f)));
        }));
        yield return (HumanBone.UpperChest, Piece("chest", Cab));
        yield return (HumanBone.Head, Piece("head", s =>
        {
            s.Lathe(V(0, -0.09f, 0), Vector3.UnitY, 8, Gun, (0, 0.06f), (0.11f, 0.06f));
            s.Box(V(0, 0.085f, 0.01f), V(0.23f, 0.17f, 0.21f), Paint, 0.03f);
            s.Box(V(0, 0.08f, 0.12f), V(0.19f, 0.05f, 0.02f), Glow(0xFFE08A));
            s.Box(V(0, 0.025f, 0.12f), V(0.11f, 0.025f, 0.015f), Black);
            // The eyeshade reaches forward to 0.25, well past the eyes, whose front is at 0.13.
            s.Plate(0.135f, 0.018f, Gloss(0x43B36B), 0.004f, P(-0.15f, 0.08f), P(-0.14f, 0.20f), P(-0.07f, 0.25f),
                P(0.07f, 0.25f), P(0.14f, 0.20f), P(0.15f, 0.08f));
            s.Both(_ => s.Box(V(0.122f, 0.135f, 0.01f), V(0.015f, 0.03f, 0.19f), Gloss(0x43B36B)));
            s.Tube(Black, 0.006f, 4, V(0.09f, 0.17f, -0.07f), V(0.11f, 0.36f, -0.10f));
        }));
        foreach (var side in (int[])[1, -1])
        {
            // Side 1 is left and -1 is right. The sum works only while every right bone follows
            // its left one in the enum at the same distance as the shoulders do.
            HumanBone On(HumanBone left) => side > 0 ? left : left + (HumanBone.RightShoulder - HumanBone.LeftShoulder);
            yield return (On(HumanBone.LeftUpperArm), Piece("upper arm", side, s =>
            {
                // The wheel's outer face looks along +X, which is away from the body on the left;
                // the mirroring keeps it outside on the right.
                Wheel(s, V(-0.02f, 0.03f, 0), 0.165f, 0.17f);
                s.Beam(V(0, 0, 0), V(0, -0.27f, 0), 0.10f, 0.11f, Steel);
            }));
            yield return (On(HumanBone.LeftLowerArm), Piece("forearm", side, s =>
            {
                s.Lathe(V(-0.08f, 0, 0), Vector3.UnitX, 8, Black, (0, 0.075f), (0.16f, 0.075f));
                s.Box(V(0.01f, -0.135f, 0), V(0.19f, 0.22f, 0.20f), Paint, 0.035f);
                s.Box(V(0.01f, -0.19f, 0), V(0.20f, 0.035f, 0.21f), stripe, 0.03f);
                s.Box(V(0.01f, -0.12f, 0), V(0.20f, 0.035f, 0.21f), stripe, 0.03f);
            }));
            yield return (On(HumanBone.LeftHand), Piece("hand", side, s =>
            {
                s.Box(V(0, -0.055f, 0), V(0.13f, 0.12f, 0.15f), Steel, 0.02f);
                for (var i = 0; i < 3; i++) s.Beam(V(0.045f, -0.10f, -0.05f + i * 0.05f), V(0, -0.175f, -0.05f + i * 0.05f), 0.04f, 0.04f, Gun);
                // Only the right hand goes on to the revolver. The mirroring moves it from x =
                // 0.09 to -0.09.
                if (side > 0) return;
                // A huge revolver.
                s.Lathe(V(0.09f, -0.03f, 0), -Vector3.UnitY, 6, Gun, (0, 0.065f), (0.12f, 0.065f));
                // The barrel starts at -0.15, where the drum ends, and runs down along the hanging
                // hand, so it points ahead once the arm is raised.
                s.Lathe(V(0.09f, -0.15f, 0.03f), -Vector3.UnitY, 8, Brass, (0, 0.032f), (0.13f, 0.028f));
            }));
            yield return (On(HumanBone.LeftUpperLeg), Piece("thigh", side, s =>
            {
                s.Beam(V(0, 0, 0), V(0, -0.41f, 0), 0.11f, 0.12f, Steel);
                s.Box(V(0.035f, -0.20f, 0.02f), V(0.13f, 0.26f, 0.18f), stripe, 0.03f);
            }));
            yield return (On(HumanBone.LeftLowerLeg), Piece("shin", side, s =>
            {
                s.Box(V(0.01f, 0.0f, 0.05f), V(0.15f, 0.11f, 0.13f), stripe, 0.03f);
                s.Box(V(0.015f, -0.22f, -0.01f), V(0.20f, 0.31f, 0.23f), Paint, 0.04f);
                s.Box(V(0.015f, -0.33f, -0.01f), V(0.21f, 0.04f, 0.24f), stripe, 0.04f);
                Wheel(s, V(0.10f, -0.21f, -0.02f), 0.115f, 0.09f);
            }));
            yield return (On(HumanBone.LeftFoot), Piece("foot", side, s =>
            {
                s.Box(V(0.01f, -0.05f, 0.05f), V(0.21f, 0.09f, 0.36f), Gun, 0.02f);
                s.Box(V(0.01f, -0.03f, 0.20f), V(0.19f, 0.08f, 0.09f), Paint, 0.02f);
            }));
        }
    }

    private static void Cab(Sculptor s)
    {
        s.Box(V(0, 0.05f, 0.03f), V(0.60f, 0.36f, 0.42f), Paint, 0.05f, 0.92f);
        s.Box(V(0, 0.235f, 0.02f), V(0.50f, 0.04f, 0.34f), Second, 0.03f);
        s.Both(_ => s.Box(V(0.115f, 0.135f, 0.235f), V(0.20f, 0.12f, 0.02f), pane, 0.01f));
        s.Both(_ => s.Box(V(0.285f, 0.135f, 0.06f), V(0.03f, 0.12f, 0.20f), pane, 0.01f));
        s.Box(V(0, 0.0f, 0.245f), V(0.30f, 0.10f, 0.02f), Black);
        // The bars stand out 0.007 from the black panel behind them; level with it, they could not
        // be seen.
        for (var i = 0; i < 4; i++) s.Box(V(0, -0.035f + i * 0.024f, 0.257f), V(0.28f, 0.009f, 0.01f), Chrome);
        s.Both(_ => s.Lathe(V(0.215f, 0.0f, 0.235f), Vector3.UnitZ, 10, band => band == 0 ? Chrome : HeadLamp, (0, 0.052f), (0.025f, 0.048f), (0.03f, 0.02f)));
        // The nine blocks are as wide as their distance, so they form one bumper without gaps,
        // 0.648 wide. The test is for 0 because -3 % 2 is -1 in C#: a test for 1 would miss the
        // odd blocks on the negative side.
        for (var i = -4; i <= 4; i++) s.Box(V(i * 0.072f, -0.105f, 0.25f), V(0.072f, 0.065f, 0.07f), i % 2 == 0 ? Paint : stripe);
        s.Both(_ =>
        {
            s.Lathe(V(0.19f, 0.25f, 0.05f), Vector3.UnitY, 8, amber, (0, 0.042f), (0.05f, 0.038f), (0.065f, 0.02f));
            s.Tube(Chrome, 0.026f, 7, V(0.27f, -0.08f, -0.21f), V(0.27f, 0.42f, -0.23f));
        });
        // The crane with its hook.
        s.Box(V(0, 0.02f, -0.24f), V(0.34f, 0.24f, 0.12f), Gun, 0.02f);
        s.Beam(V(0, 0.05f, -0.26f), V(0, 0.66f, -0.50f), 0.10f, 0.09f, Paint, 0.6f);
        // The stripe lies on the line of the crane, which is at z = -0.36 at a height of 0.30, and
        // is a little thicker so that it shows. Move both together.
        s.Beam(V(0, 0.30f, -0.36f), V(0, 0.38f, -0.39f), 0.11f, 0.10f, stripe);
        s.Tube(Black, 0.008f, 4, V(0, 0.66f, -0.51f), V(0, 0.28f, -0.53f));
        // The hook starts at the lower end of the rope and bends backwards and up.
        s.Tube(Steel, 0.016f, 5, V(0, 0.28f, -0.53f), V(0, 0.22f, -0.53f), V(0, 0.19f, -0.57f), V(0, 0.21f, -0.61f), V(0, 0.25f, -0.61f));
    }

    /// <summary>
    /// Bands 0 to 3 are the tyre. Band 4 runs back from 0.95 to 0.8 of the width, which sinks the
    /// rim, and band 5 is the hub, which comes out again to the full width.
    /// </summary>
    private static void Wheel(Sculptor s, Vector3 at, float radius, float wide) =>
        s.Lathe(at, Vector3.UnitX, 14, band => band < 4 ? Rubber : band == 4 ? Steel : Brass,
        (0, radius * 0.6f), (wide * 0.08f, radius * 0.92f), (wide * 0.2f, radius), (wide * 0.8f, radius),
        (wide * 0.95f, radius * 0.68f), (wide * 0.8f, radius * 0.5f), (wide, radius * 0.12f));

    /// <summary>
    /// A side of -1 turns x round and so makes the right limb. The side is part of the name, which
    /// keeps the two models apart, as in "hand 1" and "hand -1".
    /// </summary>
    private static Model Piece(string name, int side, Action<Sculptor> sculpt) =>
        Piece($"{name} {side}", s => s.At(Matrix4x4.CreateScale(side, 1, 1), () => sculpt(s)));

    /// <summary>
    /// All pieces get their paints and far detail here, so that they match.
    /// </summary>
    private static Model Piece(string name, Action<Sculptor> sculpt) => Model.Make($"Assessor's {name}", s =>
    {
        s.Paints(0xF2B134, 0xFBF3E4, 0x2F3540);
        s.FarDetail = 0.05f;
        sculpt(s);
    });
}
