/*
 * Piles up ten crates and checks that they rest, and that they come down once the lowest is
 * struck.
 */
namespace Ostrel.Zelkor.Yards;

[Yard("Crates")]
public sealed class CratesYard : Yard
{
    private readonly List<Body> crates = [];

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        for (var i = 0; i < 10; i++) crates.Add(scene.Add("Crate", o =>
        {
            o.At(0, 0.35f + i * 0.75f, 0).Draw(Props.Crate);
            o.Add(new BoxCollider { Size = new(0.7f) });
            o.Add(new Body { Mass = 12 });
        }).Need<Body>());
    }

    [Fact]
    public void A_pile_of_crates_stands_until_the_lowest_is_pushed_out()
    {
        Run(2);
        Assert.True(crates[^1].Transform.Position.Y > 6);
        crates[0].AddForce(new(2000, 0, 0), ForceMode.Impulse);
        // At rest the top crate is at 0.35 + 9 * 0.7 = 6.65; sinking by one crate leaves 5.95, so
        // below 5 the pile has collapsed.
        RunUntil(() => crates[^1].Transform.Position.Y < 5, within: 5);
    }
}
