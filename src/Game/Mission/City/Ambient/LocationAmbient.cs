namespace Ostrel.Zelkor.Mission;

/// <summary>The background sounds of a location.</summary>
public sealed class LocationAmbient : IInfo
{
    public string LocationName { get; internal init; } = "";

    /// <summary>Heard while the camera is under water; empty for none.</summary>
    public string UnderwaterSound { get; internal init; } = "";

    /// <summary>The sounds of areas. If the player is in several of them, he hears the first one in the list.</summary>
    public List<BoundSound> BoundSoundList { get; internal init; } = [];

    /// <summary>The sounds of single points. Outside all areas, the player hears the nearest one.</summary>
    public List<PointSound> PointSoundList { get; internal init; } = [];

    public string GetName() => LocationName;
}

public sealed class AmbientDatabase : Database<LocationAmbient>;

public readonly record struct BoundSound(string SoundString, Vector3 Min, Vector3 Max)
{
    public Vector3 GetCenter => (Max + Min) / 2;
    public Vector3 GetExtends => (Max - Min) / 2;

    /// <summary>A place exactly on one of the sides counts as outside.</summary>
    public bool Holds(Vector3 place) =>
        place.X > Min.X && place.Y > Min.Y && place.Z > Min.Z && place.X < Max.X && place.Y < Max.Y && place.Z < Max.Z;
}

public readonly record struct PointSound(string SoundString, Vector3 Position);
