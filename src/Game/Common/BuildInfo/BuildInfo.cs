using System.Reflection;

namespace Ostrel.Zelkor.Common;

/// <summary>How <see cref="BuildInfo"/> was filled in.</summary>
public enum BuildingType { Manual = 0, Auto = 1 }

/// <summary>Where a program comes from. An automatic build names its package: <c>dotnet build -p:BuildPackage=nightly</c>.</summary>
public sealed record BuildInfo(string Commit, string BuildPackage, string BuildDate, BuildingType BuildingType)
{
    public static BuildInfo OfProgram { get; } = Read();

    private static BuildInfo Read()
    {
        var package = Find("BuildPackage");
        return new(BuildVersion.Revision, package, Find("BuildDate"), package == "" ? BuildingType.Manual : BuildingType.Auto);
    }

    private static string Find(string key) =>
        typeof(BuildInfo).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(known => known.Key == key)?.Value ?? "";
}

public static class BuildVersion
{
    private static readonly string[] parts =
        (typeof(BuildVersion).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "").Split('+');

    /// <summary>The version as players know it, such as 1.0.0.</summary>
    public static string Version => parts[0];

    /// <summary>The revision of the source.</summary>
    public static string Revision => parts.Length > 1 ? parts[1] : "";
}
