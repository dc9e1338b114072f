namespace Ostrel.Zelkor.Mission;

/// <summary>Lays soft spots of shadow under people and vehicles.</summary>
public interface IFakeShadowManager : IBean
{
    /// <summary>Call it every frame: a shadow that nobody draws disappears by itself. Each id has one shadow.</summary>
    void DrawShadow(int id, FakeShadowRuntimeData runtimeData, FakeShadowSettings settings);
}

/// <summary>The pose of the thing that throws the shadow.</summary>
public readonly record struct FakeShadowRuntimeData(Vector3 TargetPos, Quaternion TargetRot, Vector3 TargetForward)
{
    public FakeShadowRuntimeData(Transform target) : this(target.Position, target.Rotation, target.Forward) { }
}

/// <summary>The kind of shadow that a thing throws. The offset is in the thing's space.</summary>
public readonly record struct FakeShadowSettings(Vector3 Offset, Vector3 Scale, float MaxAlpha, ShadowPrototype Prototype, bool FadeByCameraDistance = false);

public enum ShadowPrototype
{
    Debug = 0,
    Air = 1,
    Bike0 = 2,
    Bike1 = 3,
    Car0 = 4,
    Car1 = 5,
    Npc = 6,
    Player = 7,
    Tank = 8,
}
