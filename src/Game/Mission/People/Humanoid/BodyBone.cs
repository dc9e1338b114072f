namespace Ostrel.Zelkor.Mission;

/// <summary>A bone of a body model, with its pose at rest.</summary>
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

    /// <summary>Moves the bone back to the joint that connects it with another bone.</summary>
    internal void ReturnTo(BodyBone other) => Bone.Position = other.Bone.Position
        + Vector3.Transform(startPosition - other.startPosition, other.Bone.Rotation * Quaternion.Conjugate(other.startRotation));
}

/// <summary>The pose of a bone at some moment, in its parent's space.</summary>
public readonly record struct CacheBoneInfo(HumanBone BoneType, Vector3 LocalPosition, Quaternion LocalRotation, Vector3 LocalScale);

/// <summary>Marks the place where a model holds its weapon.</summary>
public sealed class WeaponPlaceholderPseudoTag : Component;
