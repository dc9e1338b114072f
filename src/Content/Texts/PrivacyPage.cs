using System.Text.RegularExpressions;

namespace Ostrel.Zelkor.Content;

/// <summary>What the game keeps and sends, as a page that the player's browser can show.</summary>
internal static class PrivacyPage
{
    private static readonly Lazy<string> blank = new(static () =>
    {
        using var page = new StreamReader(typeof(PrivacyPage).Assembly.GetManifestResourceStream("privacy.html")!);
        return page.ReadToEnd();
    });

    /// <summary>The headings and texts of the page, as keys of the texts.</summary>
    public static IEnumerable<(string Heading, string Text)> Parts
    {
        get
        {
            return Regex.Matches(blank.Value, "<(h[12])>(.*?)</\\1>(.*?)(?=<h[12]>|$)", RegexOptions.Singleline)
                .Select(static part => (WithoutMarks(part.Groups[2].Value), WithoutMarks(part.Groups[3].Value)));

            static string WithoutMarks(string text) => Regex.Replace(Regex.Replace(text.Replace("  <li>", "• "), "<[^>]+>", ""), "\\n+", "\n").Trim();
        }
    }

    /// <summary>Writes the page into the player's folder and returns its address. If that fails, the address is empty, and the game goes on.</summary>
    public static string Write(UserFolders? folders, Func<string, string> translate)
    {
        if (folders is null) return "";
        var file = Path.Combine(folders.Data, "privacy.html");
        try
        {
            File.WriteAllText(file, translate(blank.Value));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            World.Current.Report(problem, file);
            return "";
        }
        return new Uri(file).AbsoluteUri;
    }
}
