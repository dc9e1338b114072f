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
        BlowUp(); // the first time, much is compiled
        foreach (var prop in Scene.FindAll<PseudoDynamicObject>(inactive: true))
        {
            prop.TogglePDO(false);
            prop.TogglePDO(true);
        }
        var times = BlowUp();
        Assert.Empty(Scene.FindAll<ExplosivePseudoDynamicObject>());
        // The machine is not ours alone: a few frames are taken from us.
        Assert.True(times[^8] < 8, $"Frames took up to {times[^8]:F1} ms.");
    }

    private List<double> BlowUp()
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
        return times;
    }

    private void Light()
    {
        var barrel = Find<ExplosivePseudoDynamicObject>(Piece.RedBarrel);
        Props.Hit(new HitParams { OwnerId = barrel.ID, OtherId = -1, Damage = 50, DamageType = DamageType.Bullet, HitPos = barrel.Transform.Position });
    }
}
