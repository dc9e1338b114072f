namespace Ostrel.Zelkor.Common;

/// <summary>Writes the program's version into a text.</summary>
public sealed class VersionDisplay : Behaviour, IBean, IPostResolved
{
    internal Text? versionLabel;

    public void PostResolved()
    {
        if (versionLabel is not null) versionLabel.Value = BuildVersion.Version;
    }
}
