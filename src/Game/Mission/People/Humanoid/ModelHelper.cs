namespace Ostrel.Zelkor.Mission;

/// <summary>Lists the parts of a body model: bones, rigid bodies, colliders, hit zones and the place for a weapon.</summary>
public class ModelHelper : Component, IInitable
{
    private const float CacheLifeTime = 0.1f;

    /// <summary>The model looks the same whoever it shows, like a heap of ice or a charred body.</summary>
    internal bool hasOwnLook;

    private readonly List<CacheBoneInfo> bonesCache = new(50);
    private ObjectView[] renderers = [];
    private float cacheSaveTime = float.NegativeInfinity;
    private int saveFrameCount = int.MaxValue;
    private bool tPoseSaved;
    private Pose? fallen;

    public List<BodyBone> BodyBones { get; } = [];
    public Body[] Rigidbodies { get; private set; } = [];
    public Collider[] Colliders { get; private set; } = [];
    public Hittable[] Hittables { get; private set; } = [];
    public CollisionEnterRouter[] CollisionEnterRouters { get; private set; } = [];
    public Transform? WeaponPlaceholder { get; private set; }
    public FakeShadowSettings ShadowSettings { get; internal set; }

    /// <summary>Finds the parts of the model. Recipes for body models call it at the end.</summary>
    public void InitLinks()
    {
        renderers = [.. Object.FindAll<ObjectView>(inactive: true)];
        Rigidbodies = [.. Object.FindAll<Body>(inactive: true)];
        Colliders = [.. Object.FindAll<Collider>(inactive: true)];
        Hittables = [.. Object.FindAll<Hittable>(inactive: true)];
        CollisionEnterRouters = [.. Object.FindAll<CollisionEnterRouter>(inactive: true)];
        WeaponPlaceholder = Object.Find<WeaponPlaceholderPseudoTag>(inactive: true)?.Transform;
        BodyBones.Clear();
        foreach (var type in Enum.GetValues<HumanBone>())
            if (Object.Find(type.ToString()) is { } bone) BodyBones.Add(new BodyBone(type, bone.Transform));
    }

    /// <summary>Null when the model lacks the bone.</summary>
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

    /// <summary>Puts limbs that were pulled out of their joints back in place. Their rotation stays.</summary>
    public void ReestablishRagdoll()
    {
        if (!tPoseSaved) return;
        // Parents come first, so that each bone is moved to a joint that is in place already.
        foreach (var bone in BodyBones)
            if (Above(bone.BoneType) is { } joint) bone.ReturnTo(joint);
    }

    /// <summary>Stores the pose, so that it can be copied in the next moments. It does so once a frame at most.</summary>
    public void SaveBonesCache()
    {
        if (saveFrameCount == World.Clock.Frame) return;
        (saveFrameCount, cacheSaveTime) = (World.Clock.Frame, Time.Now);
        bonesCache.Clear();
        foreach (var (type, bone) in BodyBones) bonesCache.Add(new(type, bone.LocalPosition, bone.LocalRotation, bone.LocalScale));
    }

    public bool IsHaveActualCache() => Time.Now - cacheSaveTime <= CacheLifeTime;

    /// <summary>The object that stores how the body lies when it begins to get up. It is used again for each fall.</summary>
    public Pose FallenPose(Skeleton bones) => fallen?.Skeleton == bones ? fallen : fallen = new(bones);

    /// <summary>All zero if the bone's pose was not stored.</summary>
    public CacheBoneInfo GetCacheBoneInfo(HumanBone boneType)
    {
        foreach (var info in bonesCache)
            if (info.BoneType == boneType) return info;
        return default;
    }

    /// <summary>Covers the model with ice, 0 to 1.</summary>
    public void SetFreezeAmount(float value)
    {
        foreach (var view in renderers)
            switch (view)
            {
                case SkinView skin: skin.Frost = value; break;
                case MeshView mesh: mesh["Frost"] = value; break;
            }
    }

    /// <summary>Takes the place of another model, with its face and clothes. A model with a look of its own keeps that.</summary>
    public void Replace(ModelHelper other)
    {
        if (Object.Get<SkinView>() is not { } view || other.Object.Get<SkinView>() is not { } worn) return;
        view.Replace(worn);
        if (!hasOwnLook) view.DressLike(worn);
    }

    /// <summary>The next bone of the model in the direction of the hips.</summary>
    private BodyBone? Above(HumanBone type)
    {
        for (var parent = Human.Skeleton.ParentOf((int)type); parent >= 0; parent = Human.Skeleton.ParentOf(parent))
            foreach (var bone in BodyBones)
                if (bone.BoneType == (HumanBone)parent) return bone;
        return null;
    }
}
