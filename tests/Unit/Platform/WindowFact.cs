namespace Ostrel.Zelkor.Tests;

/// <summary>A test that opens a window which nobody sees. Only Linux has such windows.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute()
    {
        if (!OperatingSystem.IsLinux()) Skip = "This system shows every window.";
    }
}
