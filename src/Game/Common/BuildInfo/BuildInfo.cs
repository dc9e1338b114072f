using System.Reflection;

namespace Ostrel.Zelkor.Common;

/// <summary>Who filled in <see cref="BuildInfo"/>.</summary>
public enum BuildingType { Manual = 0, Auto = 1 }

/// <summary>Where the running program comes from.</summary>
public sealed record BuildInfo(string Commit, string BuildPackage, string BuildDate, BuildingType BuildingType);

public static class BuildVersion
{
    public static string Version { get; } = typeof(BuildVersion).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "";
}
