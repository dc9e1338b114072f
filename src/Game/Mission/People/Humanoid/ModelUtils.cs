namespace Ostrel.Zelkor.Mission;

/// <summary>How much harder heavy things hit if they move.</summary>
public readonly record struct ForceCheckParametrs(float BigMassForceMultipler, float MinVelocityMagForBigMassMultipler);

public static class ModelUtils
{
    public const float DotResultForCollisionFromBack = 0.2f;
    public const float CollisionFromBackMultipler = 2;
    public const float MinCollisionForceForRagdoll = 10;
    public const float MinMassForMultipler = 1000;
    public const float MassForceMultipler = 3;
    public const float MinBigMassObjectMagnitude = 2;

    /// <summary>Copies the place and pose of one body model to another. If the pose was stored just now, that one is used.</summary>
    public static void CopyModelTransforms(ModelHelper source, ModelHelper target)
    {
        target.Transform.Place(source.Transform.Position, source.Transform.Rotation);
        target.Transform.LocalScale = source.Transform.LocalScale;
        var isRemembered = source.IsHaveActualCache();
        foreach (var (type, bone) in target.BodyBones)
            if (isRemembered)
            {
                var info = source.GetCacheBoneInfo(type);
                if (info != default) Lay(bone, info.LocalPosition, info.LocalRotation, info.LocalScale);
            }
            else if (source.GetBoneTransform(type) is { } like) Lay(bone, like.LocalPosition, like.LocalRotation, like.LocalScale);

        static void Lay(Transform bone, Vector3 position, Quaternion rotation, Vector3 scale) =>
            (bone.LocalPosition, bone.LocalRotation, bone.LocalScale) = (position, rotation, scale);
    }

    /// <summary>Whether a collision knocks somebody down.</summary>
    public static bool IsEnoughForceForRagdoll(Contact collision, Vector3 sourceForward, ForceCheckParametrs parametrs) =>
        IsEnoughForceForRagdoll(collision, sourceForward, parametrs, out _);

    /// <param name="relativeSpeed">How hard the blow felt, in metres a second.</param>
    public static bool IsEnoughForceForRagdoll(Contact collision, Vector3 sourceForward, ForceCheckParametrs parametrs, out float relativeSpeed)
    {
        relativeSpeed = collision.ClosingSpeed;
        if (Vector3.Dot(sourceForward, Maths.Normalise(collision.Velocity)) > DotResultForCollisionFromBack) relativeSpeed *= CollisionFromBackMultipler;
        if (collision.OtherBody is { Mass: >= MinMassForMultipler } body && body.Velocity.Length() > parametrs.MinVelocityMagForBigMassMultipler)
            relativeSpeed *= parametrs.BigMassForceMultipler;
        return relativeSpeed > MinCollisionForceForRagdoll;
    }

    /// <summary>The volume of a body that hits the ground or a car.</summary>
    public static float LoudnessOf(float relativeSpeed)
    {
        // A car feels four times as hard as a fall at the same speed. This is the value for a car at 40 km/h.
        const float FullVoice = 45;
        return Maths.Clamp(MathF.Sqrt(relativeSpeed / FullVoice), 0.25f, 1.2f);
    }
}
