/*
 * Tests a plan that has already been split into items, and throws at the first mistake. Check
 * first looks for the lines that no plan can do without, then goes through the items in order:
 * needed keys, unknown keys, the form of each value, fixed choices, references to other lines, and
 * double names. The tables above it hold most of the rules, so a new kind of line or key usually
 * needs an entry there and no new code.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Checks the lines of the plan. The message for a mistake names the line and the reason.</summary>
internal static class PlanRules
{
    /// <summary>The keys of each kind of line. A question mark means that the key may be missing; "points" means at least two points.</summary>
    private static readonly Dictionary<string, string> keys = new()
    {
        ["city"] = "size water seed",
        ["kind"] = "lanes lane parking pavement speed",
        ["land"] = "points",
        ["river"] = "width points",
        ["sea"] = "at",
        ["hill"] = "at radius height",
        ["road"] = "kind level? height? ramp? points",
        ["bridge"] = "style rise? at",
        ["district"] = "at style street? angle? blocks? bend? merge? floors? runway? apron?",
        ["beach"] = "from to width",
        ["landmark"] = "type at room? turn?",
        ["pad"] = "at on? heading rise speed",
        ["pit"] = "at radius",
        ["chest"] = "at on?",
        ["find"] = "amount every at? on? beside? height? turn?",
        ["birds"] = "at points",
        ["fish"] = "at points",
        ["guarded"] = "by crime at size",
        ["thing"] = "look at turn? count? shown?",
        ["nocamera"] = "at size height turn?",
        ["sunken"] = "at",
        ["ship"] = "points",
    };

    /// <summary>
    /// These decide how a value is read: texts as words, pairs as two numbers, and a key in neither
    /// as one number. A new key that takes a word must therefore be added to texts, even if it has
    /// an entry in choices.
    /// </summary>
    private static readonly string[] texts = ["kind", "level", "style", "street", "type", "by", "crime", "beside", "on", "look", "shown"],
        pairs = ["at", "from", "to", "blocks", "floors", "runway", "apron"];

    /// <summary>Keys with a fixed choice of words.</summary>
    private static readonly Dictionary<(string What, string Key), string[]> choices = new()
    {
        [("road", "level")] = ["over", "under", "slope"],
        [("bridge", "style")] = ["cables", "arches", "beams"],
        [("district", "style")] = [.. Buildings.Styles.Keys, .. Areas.Styles],
        [("landmark", "type")] = [.. Landmarks.Types],
        [("guarded", "crime")] = ["yes", "no"],
        [("thing", "look")] = [.. NamedThings.Looks],
        [("thing", "shown")] = ["yes", "no"],
        [("pad", "on")] = ["top"],
        [("chest", "on")] = ["top"],
        [("find", "on")] = ["top"],
    };

    /// <exception cref="FormatException">At the first mistake.</exception>
    public static void Check(List<PlanItem> items)
    {
        // These two mistakes belong to no item, so they are thrown directly and not through Wrong.
        if (!items.Exists(item => item.What == "city")) throw new FormatException("Plan: the line that begins with \"city\" is missing.");
        if (!items.Exists(item => item.What == "land")) throw new FormatException("Plan: there is no land.");
        // Gathered before the loop, so that a line may refer to one further down. A kind of line
        // that doesn't occur gives an empty group, not an error.
        var names = items.ToLookup(item => item.What, item => item.Name);
        var seen = new HashSet<(string, string)>();
        foreach (var item in items)
        {
            if (!keys.TryGetValue(item.What, out var known)) throw item.Wrong($"is nothing that a plan can have; it has {string.Join(", ", keys.Keys)}");
            var allowed = known.Split(' ');
            // For a road, "kind" must be there and there must be two points, while "level?",
            // "height?" and "ramp?" are passed over.
            foreach (var key in allowed)
                if (key == "points" ? item.Points.Count < 2 : !key.EndsWith('?') && !item.Has(key))
                    throw item.Wrong(key == "points" ? "needs at least two points" : $"needs \"{key}\"");
            foreach (var key in item.Keys)
            {
                // The table writes optional keys with their question mark, so "level" is found as
                // "level?". This comes before the value is read, so that a misspelt key is
                // reported as unknown.
                if (!allowed.Contains(key) && !allowed.Contains(key + "?"))
                    throw item.Wrong($"has no \"{key}\"; it has {known.Replace("?", "").Replace(" ", ", ")}");
                // The results are dropped; the calls are made for the check alone. "size" is
                // tested apart from the pairs because it is a pair for "guarded" and "nocamera",
                // but a single number for "city".
                if (pairs.Contains(key) || key == "size" && item.What is "guarded" or "nocamera") item.Pair(key);
                else if (!texts.Contains(key)) item.Number(key);
                if (choices.TryGetValue((item.What, key), out var choice) && !choice.Contains(item.Text(key)))
                    throw item.Wrong($"has the {key} \"{item.Text(key)}\"; there is {string.Join(", ", choice)}");
            }
            Refers(item, "road", "kind", "kind");
            Refers(item, "district", "street", "kind");
            Refers(item, "find", "beside", "landmark");
            // Add is reached only for these five kinds; others may repeat a name. The kind is part
            // of the entry, so a road and a district may share one.
            if (item.What is "road" or "district" or "landmark" or "kind" or "thing" && !seen.Add((item.What, item.Name))) throw item.Wrong("is there twice");
        }

        // Does nothing for other kinds of line, or when the key is missing, so optional references
        // may be left out.
        void Refers(PlanItem item, string what, string key, string to)
        {
            if (item.What == what && item.Has(key) && !names[to].Contains(item.Text(key)))
                throw item.Wrong($"names the {to} \"{item.Text(key)}\", which is not in the plan");
        }
    }
}
