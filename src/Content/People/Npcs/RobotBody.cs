using static Ostrel.Engine.HumanBone;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Moves the shells of a robot car like the limbs of a person, so that the robot can do whatever
/// people can. While it turns into a car, the bones gradually lose their effect.
/// </summary>
internal sealed class RobotBody : Behaviour
{
    /// <summary>The robot is smaller than the shells of the car would make it. Otherwise it would not fit through a gate.</summary>
    private const float Size = 0.78f;

    /// <summary>Where the middle between the robot's feet is in the car's space, along Z.</summary>
    private const float Middle = -0.44f;

    /// <summary>Up to this share of the change, only the joints of the car move.</summary>
    private const float Wakes = 0.8f;

    /// <summary>How many times taller than a person the robot is, measured at the hips.</summary>
    public const float Height = Size * 2.16f / 0.92f;

    /// <summary>The joints of the robot that differ from a person's, in the car's space.</summary>
    private static readonly Dictionary<HumanBone, Vector3> joints = new()
    {
        [LeftUpperLeg] = new(-0.44f, 2.16f, 0), [LeftLowerLeg] = new(-0.46f, 1.33f, 0), [LeftFoot] = new(-0.46f, 0.22f, 0),
        [LeftUpperArm] = new(-1.12f, 3.25f, 0), [LeftLowerArm] = new(-1.10f, 2.45f, 0), [LeftHand] = new(-1.08f, 1.60f, 0), [HumanBone.Head] = new(0, 3.68f, 0),
    };

    private static readonly (string Part, HumanBone Bone)[] limbs =
    [
        ("pelvis", Hips), ("chest", UpperChest), ("head", HumanBone.Head),
        ("leg left", LeftUpperLeg), ("shin left", LeftLowerLeg), ("foot left", LeftFoot), ("leg right", RightUpperLeg),
        ("shin right", RightLowerLeg), ("foot right", RightFoot),
        ("arm left", LeftUpperArm), ("forearm left", LeftLowerArm), ("hand left", LeftHand), ("arm right", RightUpperArm),
        ("forearm right", RightLowerArm), ("hand right", RightHand),
    ];

    public static readonly Skeleton Bones = Human.Skeleton.Reshape(Reach());

    private readonly Transform?[] bones = new Transform?[limbs.Length];
    private readonly Matrix4x4[] moved = new Matrix4x4[limbs.Length];
    private readonly Limb[] shells;
    private readonly MeshView view;
    private float shown = -1;

    /// <summary>A shell of the car as a limb of the robot.</summary>
    /// <param name="Above">The limb that carries this one, or −1.</param>
    /// <param name="Joint">The joint of its bone while the robot stands straight, in the car's space.</param>
    private readonly record struct Limb(int Part, int Above, Matrix4x4 Frame, Matrix4x4 Back, Vector3 Joint);

    private RobotBody(SceneObject o, Model model)
    {
        view = o.Add("Shells").Add(new MeshView { Shape = model.Shape, FullReach = 45 });
        for (var i = 0; i < limbs.Length; i++) bones[i] = o.Find(limbs[i].Bone.ToString())?.Transform;
        var standing = RobotCar.Standing(model);
        shells = [.. limbs.Select(limb =>
        {
            var part = model.Find(limb.Part);
            var parent = model.Parts[part].Parent;
            var above = parent;
            while (above > 0 && Array.FindIndex(limbs, other => model.Parts[above].Name == other.Part) < 0) above = model.Parts[above].Parent;
            Matrix4x4.Invert(standing[parent], out var back);
            return new Limb(part, above <= 0 ? -1 : Array.FindIndex(limbs, other => model.Parts[above].Name == other.Part),
                standing[parent], back, InCar(Place(limb.Bone)));
        })];
    }

    /// <summary>How far the change has gone: 0 is the car, 1 the robot.</summary>
    public float Share { get; set; } = 1;

    public static RobotBody Add(SceneObject o, Model model) => o.Add(new RobotBody(o, model));

    protected override void OnEnable() => Show();
    protected override void OnLateFrame() => Show();

    private void Show()
    {
        if (shown != Share)
        {
            shown = Share;
            RobotCar.Change(view, Share);
            var size = Maths.Lerp(1, Size, Maths.SmoothStep(0, 1, Share)) / Height;
            view.Transform.LocalScale = new(size);
            view.Transform.LocalPosition = new(0, 0, -Middle * Maths.SmoothStep(0, 1, Share) * size);
        }
        var lively = Maths.SmoothStep(0, 1, (Share - Wakes) / (1 - Wakes));
        var back = Quaternion.Conjugate(Transform.Rotation);
        for (var i = 0; i < shells.Length; i++)
        {
            var (part, above, frame, unframe, joint) = shells[i];
            if (bones[i] is not { } bone) continue;
            var turn = Quaternion.Slerp(Quaternion.Identity, back * bone.Rotation, lively);
            var place = Vector3.Lerp(joint, InCar(Transform.ToLocal(bone.Position)), lively);
            moved[i] = Matrix4x4.CreateTranslation(-joint) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(place);
            var by = moved[i];
            if (above >= 0 && Matrix4x4.Invert(moved[above], out var other)) by *= other;
            view.Loosen(part, frame * by * unframe);
        }
    }

    private static Vector3 InCar(Vector3 local) => local * (Height / Size) + new Vector3(0, 0, Middle);

    private static Vector3 Place(HumanBone bone)
    {
        var place = Vector3.Zero;
        for (var i = (int)bone; i >= 0; i = Bones.ParentOf(i)) place += Bones.Joints[i];
        return place;
    }

    private static Vector3[] Reach()
    {
        var at = new Vector3[Human.Skeleton.Count];
        for (var i = 0; i < at.Length; i++)
        {
            var parent = Human.Skeleton.ParentOf(i);
            at[i] = Human.Skeleton.Joints[i] + (parent < 0 ? default : at[parent]);
        }
        foreach (var (bone, place) in joints)
        {
            at[(int)bone] = place * (Size / Height);
            if (bone != HumanBone.Head) at[(int)bone + (int)RightUpperArm - (int)LeftUpperArm] = new Vector3(-place.X, place.Y, place.Z) * (Size / Height);
        }
        return [.. at.Select((place, i) => place - (Human.Skeleton.ParentOf(i) is >= 0 and var parent ? at[parent] : default))];
    }
}
