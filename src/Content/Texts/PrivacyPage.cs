using System.Text.RegularExpressions;

namespace Ostrel.Zelkor.Content;

/// <summary>What the game keeps and sends, as a page that the player's browser can show.</summary>
internal static class PrivacyPage
{
    /// <summary>The same without its marks: each heading with what stands below it.</summary>
    public static IEnumerable<(string Heading, string Text)> Parts
    {
        get
        {
            using var page = new StreamReader(typeof(PrivacyPage).Assembly.GetManifestResourceStream("privacy.html")!);
            return Regex.Matches(page.ReadToEnd(), "<(h[12])>(.*?)</\\1>(.*?)(?=<h[12]>|$)", RegexOptions.Singleline)
                .Select(static part => (WithoutMarks(part.Groups[2].Value), WithoutMarks(part.Groups[3].Value)));

            static string WithoutMarks(string text) => Regex.Replace(text.Replace("  <li>", "• "), "<[^>]+>", "").Trim();
        }
    }

    /// <summary>Puts the page into the player's folder. Its address, or none where it cannot be written: the game starts all the same.</summary>
    public static string Write(UserFolders? folders)
    {
        if (folders is null) return "";
        var file = Path.Combine(folders.Data, "privacy.html");
        using var page = typeof(PrivacyPage).Assembly.GetManifestResourceStream("privacy.html")!;
        try
        {
            using var copy = File.Create(file);
            page.CopyTo(copy);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            World.Current.Report(problem, file);
            return "";
        }
        return new Uri(file).AbsoluteUri;
    }
}
