/*
 * Checks how StreetIntersection passes green from line to line and what it does when broken.
 * Crossing builds an intersection with the wanted number of lines, each with one barrier for cars,
 * one for pedestrians and one set of lights. The tests call ChangeLine themselves in place of a
 * clock and read the barriers and lights.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class SignalTests
{
    private readonly TestWorld test = new();

    [Fact]
    public void Lines_get_green_in_turn_and_a_fallen_post_opens_the_crossing()
    {
        var (crossing, lines) = Crossing(3);
        crossing.ChangeLine();
        Assert.Equal([false, true, false], lines.Select(IsFree));
        crossing.ChangeLine();
        crossing.ChangeLine();
        Assert.Equal([true, false, false], lines.Select(IsFree));

        crossing.SetBroken(true);
        crossing.ChangeLine(); // the clock goes on
        // Broken means that no barrier stands and no light burns, for cars and pedestrians alike.
        Assert.All(lines, line => Assert.True(IsFree(line) && !line.pedestriansColliders[0].IsEnabled));
        Assert.All(lines, line => Assert.False(line.carLights[0].redLight!.IsActive || line.carLights[0].greenLight!.IsActive));
        crossing.SetBroken(false);
        Assert.Equal(1, lines.Count(IsFree));
    }

    [Fact]
    public void A_single_line_lets_cars_and_people_go_in_turn()
    {
        var (crossing, lines) = Crossing(1);
        crossing.intersection = StreetIntersection.IntersectionType.Single;
        foreach (var isFree in (bool[])[false, true, false])
        {
            crossing.ChangeLine();
            Assert.Equal(isFree, IsFree(lines[0]));
            Assert.Equal(isFree, lines[0].pedestriansColliders[0].IsEnabled);
            Assert.Equal(isFree, lines[0].carLights[0].greenLight!.IsActive);
            Assert.Equal(!isFree, lines[0].carLights[0].redLight!.IsActive);
        }
    }

    /// <summary>
    /// A barrier stops cars while it is enabled, so a line is free when it is disabled.
    /// </summary>
    private static bool IsFree(StreetSignalLine line) => !line.carsColliders[0].IsEnabled;

    private (StreetIntersection, StreetSignalLine[]) Crossing(int count)
    {
        var crossing = new StreetIntersection();
        test.Add("Crossing", o =>
        {
            for (var i = 0; i < count; i++)
                crossing.lines.Add(o.Add("Line").Add(new StreetSignalLine
                {
                    carsColliders = [o.Add("Barrier").Add(new BoxCollider())],
                    pedestriansColliders = [o.Add("Barrier").Add(new BoxCollider())],
                    carLights = [o.Add("Head").Add(new StreetSignalLights { redLight = o.Add("Red"), greenLight = o.Add("Green") })],
                }));
            // The intersection is added last, when its lines are complete.
            o.Add(crossing);
        });
        return (crossing, [.. crossing.lines]);
    }
}
