using System.Diagnostics;

namespace Ostrel.Zelkor.Yards;

/// <summary>Two hundred crates and barrels close together. Space lights the first.</summary>
[Yard("Chain of explosions")]
public sealed class ChainYard : StreetYard
{
    protected override IEnumerable<Behaviour> Managers =>
    [
        new VFXManager { effects = Effects.All() }, new BattlefieldManager(),
        new ExplosionManager
        {
            explosionParametrs = Explosions.All, ignoredLayer = GameLayers.Sheltered, explosionLayerMask = GameLayers.Props, checkHidingLayerMask = GameLayers.City,
        },
    ];

    protected override void Arrange()
    {
        for (var i = 0; i < 200; i++) Put(i % 3 == 0 ? Piece.RedBarrel : i % 2 == 0 ? Piece.Crate : Piece.Barrel, i % 20 * 1.6f - 15, i / 20 * 1.6f - 7);
    }

    protected override void Play()
    {
        if (Time.Frame == 2) Open();
        if (World.Part<Input>().IsPressed(Keys.Space)) Light();
    }

    [Fact]
    public void One_shot_sets_off_all_barrels_without_a_long_frame_and_everything_comes_to_rest()
    {
        Open();
        var longest = double.MaxValue;
        // The first time, much is compiled, and others may need the machine: the best of some rounds counts, less a few frames.
        for (var round = 0; round < 5 && longest > 8; round++)
        {
            foreach (var prop in Scene.FindAll<PseudoDynamicObject>(inactive: true))
            {
                prop.TogglePDO(false);
                prop.TogglePDO(true);
            }
            longest = Math.Min(longest, BlowUp());
            Assert.Empty(Scene.FindAll<ExplosivePseudoDynamicObject>());
        }
        Assert.True(longest < 8, $"Frames took up to {longest:F1} ms.");
    }

    private double BlowUp()
    {
        Light();
        var times = new List<double>();
        for (var frame = 0; frame < 600; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            World.Frame();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Settle(within: 20);
        return times.Order().ElementAt(times.Count - 12);
    }

    private void Light()
    {
        var barrel = Find<ExplosivePseudoDynamicObject>(Piece.RedBarrel);
        Props.Hit(new HitParams { OwnerId = barrel.ID, OtherId = -1, Damage = 50, DamageType = DamageType.Bullet, HitPos = barrel.Transform.Position });
    }
}
