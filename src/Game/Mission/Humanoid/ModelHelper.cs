namespace Ostrel.Zelkor.Mission;

/// <summary>Knows the parts of a body model: bones, bodies, colliders, hit zones and where it holds a weapon.</summary>
public class ModelHelper : Component, IInitable
{
    private const float CacheLifeTime = 0.1f;

    private readonly List<CacheBoneInfo> bonesCache = new(50);
    private bool tPoseSaved;

    public List<BodyBone> BodyBones { get; } = [];
    public Body[] Rigidbodies { get; private set; } = [];
    public Collider[] Colliders { get; private set; } = [];
    public Hittable[] Hittables { get; private set; } = [];
    public CollisionEnterRouter[] CollisionEnterRouters { get; private set; } = [];
    public Transform? WeaponPlaceholder { get; private set; }
    public FakeShadowSettings ShadowSettings { get; internal set; }

    /// <summary>None when the model lacks the bone.</summary>
    public Transform? GetBoneTransform(HumanBone boneType)
    {
        foreach (var bone in BodyBones)
            if (bone.BoneType == boneType) return bone.Bone;
        return null;
    }

    public virtual void Init()
    {
        if (tPoseSaved) return;
        foreach (var bone in BodyBones) bone.SaveStartLocation();
        tPoseSaved = true;
    }

    public virtual void DeInit()
    {
        if (!tPoseSaved) return;
        foreach (var bone in BodyBones) bone.RestoreStartLocation(true);
    }
}
