/*
 * Runs the trials for the chosen vehicles and prints them as a table, with an optional SVG
 * drawing. Print reads the words, fills an array of trials in parallel and writes only when all
 * are done. Line makes a row of text from a trial, and Draw sets the same figures beside the goals
 * from Goal.All. In the drawing, ColumnAt gives the place across and the index of the trial the
 * place down, and the local functions Write, Text and Bar append to one shared builder, so later
 * shapes cover earlier ones.
 */
using System.Globalization;
using System.Text;

namespace Ostrel.Zelkor.Yards;

/// <summary>Measures vehicles, writes down what they can do, and draws it as a sheet if it is told where.</summary>
internal static class TrialSheet
{
    /// <summary>
    /// Sizes of the drawing: the height of a vehicle's row, the space above the first row for the
    /// titles, and the full width.
    /// </summary>
    private const int Row = 54, Head = 70, Wide = 1762;

    public static int Print(string[] words)
    {
        // The first word that ends in .svg names the picture; the rest are parts of vehicle ids.
        var picture = words.FirstOrDefault(static word => word.EndsWith(".svg", StringComparison.OrdinalIgnoreCase));
        var vehicles = words.Where(word => word != picture).ToArray();
        // One matching part is enough, with upper and lower case told apart, so Taxi finds
        // Vehicle/Car/Taxi. Without parts, all vehicles are measured.
        var ids = Garage.All.Where(id => vehicles.Length == 0 || vehicles.Any(id.Contains)).ToArray();
        var trials = new Trial[ids.Length];
        // Each run writes only its own place in the array, so no lock is needed and the rows keep
        // the order of the ids, whichever run ends first.
        Parallel.For(0, ids.Length, new ParallelOptions { MaxDegreeOfParallelism = 4 }, i => trials[i] = Trial.Of(ids[i]) with { Lap = Lap.TimeOf(ids[i], Track.Yard), OldTown = Lap.BestOf(ids[i], Track.OldTown) });
        Console.WriteLine($"{"",-28} 0-50 0-100   top brake  Rmin   R50   g50 lean squat dive slide back  tap answ  rev shifts smoke cry   lap  old town");
        foreach (var trial in trials) Console.WriteLine(Line(trial));
        if (picture is not null) File.WriteAllText(picture, Draw(trials));
        return 0;
    }

    /// <summary>
    /// The widths here belong to the heading that Print writes, so a column must change in both.
    /// The slides come last because their text varies in length.
    /// </summary>
    private static string Line(Trial t) => FormattableString.Invariant(
        $"{t.Id.Replace("Vehicle/", ""),-28}{t.To50,5:0.0}{t.To100,6:0.0}{t.TopSpeed,6:0}{t.Brake,6:0}{t.Smallest,6:0.0}{t.RadiusAt50,6:0}{t.Hold,6:0.00}{t.Lean,5:0.0}{t.Squat,6:0.0}{t.Dive,5:0.0}{t.Slide,6:0}{t.BackAfter,5:0.0}{t.Dodge,5:0.0}{t.Answer,5:0.00}{t.Reverse,5:0}{t.Shifts,4}{t.Smokes,5:0.0}{t.Cries,4:0.0}{t.Lap,7:0.0}{t.OldTown,7:0.0} {t.Slides}");

    /// <summary>A row for each vehicle: bars with a mark where they are meant to end, red where they miss it, and its way round a corner.</summary>
    private static string Draw(Trial[] trials)
    {
        var svg = new StringBuilder();
        Write($"<svg xmlns='http://www.w3.org/2000/svg' width='{Wide}' height='{Head + trials.Length * Row + 10}' font-family='sans-serif' font-size='13'>");
        Write($"<rect width='100%' height='100%' fill='#FFF9EC'/>");
        string[] titles = ["0-50 s", "0-100 s", "from there, m", "radius at 50, m", "smallest, m", "slide, degrees", "km/h", "lap, s", "old town, s"];
        for (var i = 0; i < titles.Length; i++) Text(ColumnAt(i), 50, titles[i], "#3A3440", bold: true);
        Text(16, 50, "Vehicle", "#3A3440", bold: true);
        Text(ColumnAt(titles.Length), 50, "full steering from 60 km/h for 1.8 s, then let go", "#3A3440", bold: true);
        for (var i = 0; i < trials.Length; i++)
        {
            // Rows follow one another by their index: the third vehicle begins at 70 + 2 * 54 =
            // 178.
            var (trial, top) = (trials[i], Head + i * Row);
            // A vehicle without a line in the table gets null here, and its bars are then drawn
            // grey and without marks.
            var goal = Array.Find(Goal.All, one => one.Id == trial.Id);
            if (i % 2 == 0) Write($"<rect x='0' y='{top}' width='{Wide}' height='{Row}' fill='#F3E8D2'/>");
            Text(16, top + 32, trial.Id[(trial.Id.LastIndexOf('/') + 1)..], "#3A3440", bold: true);
            var isSlow = goal is { IsSlow: true };
            // To belongs to one of the first two bars: to 50 for a slow vehicle, to 100 for the
            // others. The other bar is drawn without a goal.
            Bar(0, top, trial.To50, 10, isSlow ? goal!.To : null);
            Bar(1, top, trial.To100, 20, isSlow ? null : goal?.To);
            Bar(2, top, trial.Brake, 70, goal?.Brake);
            Bar(3, top, trial.RadiusAt50, 60, null);
            Bar(4, top, trial.Smallest, 15, goal?.Smallest);
            Bar(5, top, trial.Slide, 30, goal?.Slide, isLimit: true);
            Bar(6, top, trial.TopSpeed, 260, goal?.Top);
            Bar(7, top, trial.Lap, 120, null);
            Bar(8, top, trial.OldTown, 150, null);
            // The way is recorded only in the slide run at 60 km/h, so a vehicle that skipped it
            // has none to draw.
            if (trial.Path.Count == 0) continue;
            var (x, y) = (ColumnAt(titles.Length) + 8, top + 12);
            // It sets off to the right, so a bend to the right leads down. Every tenth of a second shows where the nose points.
            Write($"<polyline fill='none' stroke='#B8A88A' points='{string.Join(' ', trial.Path.Select(at => FormattableString.Invariant($"{x + at.Place.Y * 5:0.0},{y + at.Place.X * 1.7f:0.0}")))}'/>");
            // The line goes through all the points, but only every second one gets a small car,
            // turned by its heading.
            foreach (var (place, heading) in trial.Path.Where(static (_, index) => index % 2 == 0))
                Write($"<rect x='-7' y='-2.4' width='14' height='4.8' rx='1.5' fill='#2F8F8A' transform='translate({x + place.Y * 5:0.0} {y + place.X * 1.7f:0.0}) rotate({heading:0})'/>");
        }
        return svg.Append("</svg>").ToString();

        // Takes the text unformatted, so that numbers get a decimal point in any culture, as SVG
        // needs. The points of the way are joined into a plain string first and therefore format
        // themselves.
        void Write(FormattableString line) => svg.AppendLine(line.ToString(CultureInfo.InvariantCulture));
        void Text(int x, int y, string text, string colour, bool bold = false) => Write($"<text x='{x}' y='{y}' fill='{colour}' font-weight='{(bold ? "bold" : "normal")}'>{text}</text>");

        // Draws a value as a bar with its number above; most is the value that fills the whole
        // length of 104.
        void Bar(int column, int top, float value, float most, float? goal, bool isLimit = false)
        {
            var x = ColumnAt(column);
            // A figure that was not reached is NaN or still 0, and gets a dash in place of a bar.
            if (float.IsNaN(value) || value == 0)
            {
                Text(x, top + 24, "-", "#9A9080");
                return;
            }
            // Without a goal nothing can be missed. A limit is met by anything up to it, other
            // goals only within the margin of IsMet.
            var isMet = goal is not { } meant || (isLimit ? value <= meant : Goal.IsMet(value, meant));
            // A 0-50 time of 9 s against a scale of 10 gives a bar of 94; anything past the scale
            // stops at 104.
            Write($"<rect x='{x}' y='{top + 32}' width='{MathF.Min(1, value / most) * 104:0}' height='9' rx='2' fill='{(goal is null ? "#A9B7BC" : isMet ? "#2F8F8A" : "#D0472E")}'/>");
            // The mark is 2 wide and moved back by 1, so its middle lies where a bar of exactly
            // that value would end.
            if (goal is { } mark) Write($"<rect x='{x + MathF.Min(1, mark / most) * 104 - 1:0}' y='{top + 28}' width='2' height='17' fill='#3A3440'/>");
            Text(x, top + 24, value.ToString(value < 20 ? "0.0" : "0", CultureInfo.InvariantCulture), isMet ? "#3A3440" : "#D0472E");
        }
    }

    /// <summary>
    /// Columns are 122 apart, which leaves 18 between full bars. The space before 210 holds the
    /// vehicle's name.
    /// </summary>
    private static int ColumnAt(int column) => 210 + column * 122;
}
