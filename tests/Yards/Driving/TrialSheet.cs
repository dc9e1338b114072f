namespace Ostrel.Zelkor.Yards;

/// <summary>Measures vehicles and writes down what they can do.</summary>
internal static class TrialSheet
{
    public static int Print(string[] vehicles)
    {
        var ids = Garage.All.Where(id => vehicles.Length == 0 || vehicles.Any(id.Contains)).ToArray();
        var trials = new Trial[ids.Length];
        Parallel.For(0, ids.Length, new ParallelOptions { MaxDegreeOfParallelism = 4 }, i => trials[i] = Trial.Of(ids[i]));
        Console.WriteLine($"{"",-28} 0-50 0-100   top brake  Rmin   R50   g50 lean slide back  tap answ  rev shifts smoke cry");
        foreach (var trial in trials) Console.WriteLine(Line(trial));
        return 0;
    }

    public static string Line(Trial t) => FormattableString.Invariant(
        $"{t.Id.Replace("Vehicle/", ""),-28}{t.To50,5:0.0}{t.To100,6:0.0}{t.TopSpeed,6:0}{t.Brake,6:0}{t.Smallest,6:0.0}{t.RadiusAt50,6:0}{t.Hold,6:0.00}{t.Lean,5:0.0}{t.Slide,6:0}{t.BackAfter,5:0.0}{t.Dodge,5:0.0}{t.Answer,5:0.00}{t.Reverse,5:0}{t.Shifts,4}{t.Smokes,5:0.0}{t.Cries,4:0.0} {t.Slides}");
}
