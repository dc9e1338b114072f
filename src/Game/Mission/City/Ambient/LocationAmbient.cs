namespace Ostrel.Zelkor.Mission;

/// <summary>What a location sounds like, place by place.</summary>
public sealed class LocationAmbient : IInfo
{
    public string LocationName { get; internal init; } = "";

    /// <summary>Heard while the camera is under water; empty for none.</summary>
    public string UnderwaterSound { get; internal init; } = "";

    /// <summary>The first that holds the player counts.</summary>
    public List<BoundSound> BoundSoundList { get; internal init; } = [];

    /// <summary>The nearest counts where no box does.</summary>
    public List<PointSound> PointSoundList { get; internal init; } = [];

    public string GetName() => LocationName;
}

public sealed class AmbientDatabase : Database<LocationAmbient>;

public readonly record struct BoundSound(string SoundString, Vector3 Min, Vector3 Max)
{
    public Vector3 GetCenter => (Max + Min) / 2;
    public Vector3 GetExtends => (Max - Min) / 2;

    /// <summary>A place on one of the sides is outside.</summary>
    public bool Holds(Vector3 place) =>
        place.X > Min.X && place.Y > Min.Y && place.Z > Min.Z && place.X < Max.X && place.Y < Max.Y && place.Z < Max.Z;
}

public readonly record struct PointSound(string SoundString, Vector3 Position);
