namespace Ostrel.Zelkor.Content;

/// <summary>A part of a limp body: a capsule along its bone, and how far it can turn at its joint.</summary>
/// <param name="Middle">Metres from the joint up to the middle of the capsule. It is negative for limbs, which hang down.</param>
/// <param name="Limits">The smallest and the greatest turn about <paramref name="Twist"/>, in degrees.</param>
/// <param name="Swing">The greatest tilt to the sides, and to front and back, in degrees.</param>
public sealed record LimpLimb(HumanBone Bone, float Middle, float Radius, float Length, float Mass,
    HumanBone On, Vector3 Twist, (float, float) Limits, (float, float) Swing)
{
    public static readonly LimpLimb[] All =
    [
        new(HumanBone.Hips, 0, 0.14f, 0.32f, 14, default, default, default, default),
        new(HumanBone.Chest, 0.14f, 0.15f, 0.42f, 20, HumanBone.Hips, Vector3.UnitY, (-15, 15), (25, 30)),
        new(HumanBone.Head, 0.1f, 0.11f, 0.26f, 5, HumanBone.Chest, Vector3.UnitY, (-40, 40), (30, 35)),
        new(HumanBone.LeftUpperArm, -0.13f, 0.05f, 0.3f, 2.5f, HumanBone.Chest, -Vector3.UnitY, (-40, 40), (100, 100)),
        new(HumanBone.LeftLowerArm, -0.14f, 0.045f, 0.3f, 2, HumanBone.LeftUpperArm, Vector3.UnitX, (-130, 0), (8, 8)),
        new(HumanBone.RightUpperArm, -0.13f, 0.05f, 0.3f, 2.5f, HumanBone.Chest, -Vector3.UnitY, (-40, 40), (100, 100)),
        new(HumanBone.RightLowerArm, -0.14f, 0.045f, 0.3f, 2, HumanBone.RightUpperArm, Vector3.UnitX, (-130, 0), (8, 8)),
        new(HumanBone.LeftUpperLeg, -0.2f, 0.07f, 0.44f, 8, HumanBone.Hips, -Vector3.UnitY, (-15, 15), (35, 60)),
        new(HumanBone.LeftLowerLeg, -0.22f, 0.055f, 0.44f, 4, HumanBone.LeftUpperLeg, Vector3.UnitX, (0, 130), (8, 8)),
        new(HumanBone.RightUpperLeg, -0.2f, 0.07f, 0.44f, 8, HumanBone.Hips, -Vector3.UnitY, (-15, 15), (35, 60)),
        new(HumanBone.RightLowerLeg, -0.22f, 0.055f, 0.44f, 4, HumanBone.RightUpperLeg, Vector3.UnitX, (0, 130), (8, 8)),
    ];

    /// <summary>Adds an object for each bone, so that weapons, effects and physics can move with it.</summary>
    public static void AddBones(SceneObject o, Skeleton bones)
    {
        var at = new Vector3[bones.Count];
        for (var i = 0; i < bones.Count; i++)
        {
            var parent = bones.ParentOf(i);
            at[i] = bones.Joints[i] + (parent < 0 ? default : at[parent]);
            // Physics moves each limb by itself, so it is no child of another one. Hands and feet stay with their limbs.
            var isFree = Has((HumanBone)i);
            (isFree ? o : o.Find(bones.NameOf(parent))!).Add(bones.NameOf(i)).At(isFree ? at[i] : bones.Joints[i]);
        }
    }

    /// <summary>Makes a body limp. It must be in its straight pose.</summary>
    /// <param name="weight">How many times heavier than usual the body is. The same blow throws a heavier body less far.</param>
    public static void AddAll(SceneObject o, float weight = 1)
    {
        foreach (var limb in All)
        {
            var bone = o.Find(limb.Bone.ToString())!;
            (limb with { Mass = limb.Mass * weight }).AddTo(bone, limb.Bone == HumanBone.Hips ? null : o.Find(limb.On.ToString())!.Need<Body>());
            bone.Add(new Hittable { bodyPartType = limb.Bone == HumanBone.Head ? BodyPartType.Head : BodyPartType.Body });
            bone.Add(new CollisionEnterRouter());
        }
    }

    public static bool Has(HumanBone bone) => Array.Exists(All, limb => limb.Bone == bone);

    /// <summary>Adds mass, collider and joint to a bone. The joint measures its limits from the present pose, so the body must be straight.</summary>
    public void AddTo(SceneObject bone, Body? on)
    {
        var across = Mass * Length * Length / 12;
        bone.Add(new Body { Mass = Mass, Drag = 0.05f, AngularDrag = 0.5f, MaxDepenetrationSpeed = 3,
            Inertia = new(across, MathF.Max(across / 2, 0.02f), across) });
        bone.Add(new CapsuleCollider { Radius = Radius, Height = Length, Center = new(0, Middle, 0) });
        if (on is not null)
            bone.Add(new LimbJoint
            {
                To = on, TwistAxis = Twist, Twist = Limits, Swing = Swing, SwingAxis = Twist == Vector3.UnitX ? Vector3.UnitY : Vector3.UnitZ,
            });
    }
}
