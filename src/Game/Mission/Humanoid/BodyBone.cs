namespace Ostrel.Zelkor.Mission;

/// <summary>A bone of a body model and how it rests.</summary>
public sealed class BodyBone(HumanBone boneType, Transform bone)
{
    private Vector3 startLocalPosition;
    private Quaternion startLocalRotation = Quaternion.Identity;

    public HumanBone BoneType { get; } = boneType;
    public Transform Bone { get; } = bone;

    public void SaveStartLocation() => (startLocalPosition, startLocalRotation) = (Bone.LocalPosition, Bone.LocalRotation);

    public void RestoreStartLocation(bool restoreRotation)
    {
        Bone.LocalPosition = startLocalPosition;
        if (restoreRotation) Bone.LocalRotation = startLocalRotation;
    }
}

/// <summary>How a bone lay at a moment, seen from its parent.</summary>
public readonly record struct CacheBoneInfo(HumanBone BoneType, Vector3 LocalPosition, Quaternion LocalRotation, Vector3 LocalScale);

/// <summary>Marks where a model holds its weapon.</summary>
public sealed class WeaponPlaceholderPseudoTag : Component;
