using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The pieces of a frozen person who has broken: separate blocks of ice.</summary>
internal static class IceBody
{
    private static readonly Template shattered = new("Shattered person", o =>
    {
        o.Layer = GameLayers.Ragdolls;
        LimpLimb.AddBones(o, Human.Skeleton);
        foreach (var limb in LimpLimb.All)
        {
            var bone = o.Find(limb.Bone.ToString())!;
            limb.AddTo(bone, on: null);
            bone.Add(new Hittable());
            bone.Add(new CollisionEnterRouter());
            bone.Add("Ice").At(0, limb.Middle, 0).Add(new MeshView { Shape = Block(limb).Shape });
        }
        var helper = NpcModels.Link(o);
        helper.hasOwnLook = true;
        helper.InitLinks();
    });

    public static readonly NPCSpecialRagdolls Ragdolls = new() { specialRagdolls = [new(DamageType.Ice, null, shattered)] };

    /// <summary>A rough block as long as the limb.</summary>
    private static Model Block(LimpLimb limb) => Model.Make($"ice {limb.Bone}", s =>
    {
        var (half, thick) = (limb.Length * 0.5f, limb.Radius * 1.15f);
        s.Lathe(V(0, -half, 0), Vector3.UnitY, 5, band => band % 2 == 0 ? Glow(0xA9DDF2) : 0xD6EEF8u,
            (0, thick * 0.5f), (half * 0.3f, thick), (half * 1.1f, thick * 0.85f), (half * 1.7f, thick * 1.05f), (half * 2, thick * 0.35f));
    });
}
