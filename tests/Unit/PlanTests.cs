/*
 * Spoils a good town plan in one place and expects Plan.Read to refuse it with the line and the
 * reason. The second test moves a building to a spot that can still be read but makes no sense,
 * and expects Checks.Run to name it. Both edit the text of Town.PortMarisol, so the snippets here
 * must match that text to the letter, spaces included.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class PlanTests
{
    [Theory]
    [InlineData("kind street  lanes 1", "kind street  lanes one", "\"one\" is no number")]
    [InlineData("at 770,-800 radius 300", "at 770 radius 300", "\"770\" is no pair of numbers")]
    [InlineData("river \"Sill\" width 86", "river \"Sill\"", "needs \"width\"")]
    [InlineData("road \"Northway\"      kind avenue", "road \"Northway\"      kind boulevard", "names the kind \"boulevard\", which is not in the plan")]
    [InlineData("road \"Causeway\"", "raod \"Causeway\"", "is nothing that a plan can have")]
    [InlineData("style cables", "style ropes", "has the style \"ropes\"; there is cables, arches, beams")]
    [InlineData("style tower", "style towers", "has the style \"towers\"")]
    [InlineData("type casino", "type gambling", "has the type \"gambling\"")]
    [InlineData("room 64", "rooms 64", "has no \"rooms\"")]
    [InlineData("beside \"Odeon\"", "beside \"Odion\"", "names the landmark \"Odion\", which is not in the plan")]
    [InlineData("landmark \"Odeon\" ", "landmark \"Home\" ", "is there twice")]
    [InlineData("turn 174", "turn", "\"turn\" has no value")]
    public void A_broken_plan_is_refused_with_the_line_and_the_reason(string right, string wrong, string reason)
    {
        var plan = Town.PortMarisol;
        // Only the first occurrence is replaced, and its position also gives the expected line.
        var at = plan.IndexOf(right, StringComparison.Ordinal);
        Assert.True(at >= 0, "The plan has changed.");
        var problem = Assert.Throws<FormatException>(() => Plan.Read(plan.Remove(at, right.Length).Insert(at, wrong)));
        Assert.StartsWith($"Plan, line {plan.AsSpan(0, at).Count('\n') + 1}: ", problem.Message);
        Assert.Contains(reason, problem.Message);
    }

    [Fact]
    public void Checks_name_what_is_wrong_with_a_town()
    {
        // Replace changes nothing when the text is not found, so this position must follow the
        // plan if the clinic moves there.
        var clinicInTheSea = Town.PortMarisol.Replace("at 560,-330", "at 1800,1800");
        Assert.Contains(Checks.Run(new Town(Plan.Read(clinicInTheSea))), problem => problem.Contains("Mill Side Clinic"));
    }
}
