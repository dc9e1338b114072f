namespace Ostrel.Zelkor.Mission;

/// <summary>A bone of a body model and how it rests.</summary>
public sealed class BodyBone(HumanBone boneType, Transform bone)
{
    private Vector3 startLocalPosition, startPosition;
    private Quaternion startLocalRotation = Quaternion.Identity, startRotation = Quaternion.Identity;

    public HumanBone BoneType { get; } = boneType;
    public Transform Bone { get; } = bone;

    public void SaveStartLocation()
    {
        (startLocalPosition, startLocalRotation) = (Bone.LocalPosition, Bone.LocalRotation);
        (startPosition, startRotation) = (Bone.Position, Bone.Rotation);
    }

    public void RestoreStartLocation(bool restoreRotation)
    {
        Bone.LocalPosition = startLocalPosition;
        if (restoreRotation) Bone.LocalRotation = startLocalRotation;
    }

    public void Deconstruct(out HumanBone boneType, out Transform bone) => (boneType, bone) = (BoneType, Bone);

    /// <summary>Moves to where it rests on another bone, however that one lies now.</summary>
    internal void ReturnTo(BodyBone other) => Bone.Position = other.Bone.Position
        + Vector3.Transform(startPosition - other.startPosition, other.Bone.Rotation * Quaternion.Conjugate(other.startRotation));
}

/// <summary>How a bone lay at a moment, seen from its parent.</summary>
public readonly record struct CacheBoneInfo(HumanBone BoneType, Vector3 LocalPosition, Quaternion LocalRotation, Vector3 LocalScale);

/// <summary>Marks where a model holds its weapon.</summary>
public sealed class WeaponPlaceholderPseudoTag : Component;
