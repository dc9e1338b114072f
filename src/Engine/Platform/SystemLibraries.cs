using System.Runtime.InteropServices;

namespace Ostrel.Engine;

/// <summary>The libraries without which a program dies on a bare Linux system before it can say why.</summary>
public static partial class SystemLibraries
{
    /// <summary>What the player has to do if some are missing; null if all are there.</summary>
    public static string? Complaint
    {
        get
        {
            if (!OperatingSystem.IsLinux()) return null;
            List<string> missing = [];
            if (!HasSsl()) missing.Add("openssl");
            if (!NativeLibrary.TryLoad("libfontconfig.so.1", out _)) missing.Add("libfontconfig1");
            return missing.Count == 0 ? null
                : $"This system lacks libraries that the game needs. On Debian and Ubuntu they come with: apt install {string.Join(' ', missing)}";
        }
    }

    /// <summary>Asks .NET itself, which knows several versions.</summary>
    private static bool HasSsl()
    {
        try { return IsSslThere() != 0; }
        catch (Exception problem) when (problem is DllNotFoundException or EntryPointNotFoundException) { return true; }
    }

    [LibraryImport("libSystem.Security.Cryptography.Native.OpenSsl", EntryPoint = "CryptoNative_OpenSslAvailable")]
    private static partial int IsSslThere();
}
