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
    public void One_shot_sets_off_all_barrels_and_everything_comes_to_rest()
    {
        Open();
        Light();
        RunUntil(() => Scene.FindAll<ExplosivePseudoDynamicObject>().Count == 0, within: 20);
        Settle(within: 20);
        var crates = Scene.FindAll<PseudoDynamicObject>();
        Assert.All(crates, prop => Assert.InRange(prop.Transform.Position.Y, -0.5f, 3));
    }

    private void Light()
    {
        var barrel = Find<ExplosivePseudoDynamicObject>(Piece.RedBarrel);
        Props.Hit(new HitParams { OwnerId = barrel.ID, OtherId = -1, Damage = 50, DamageType = DamageType.Bullet, HitPos = barrel.Transform.Position });
    }
}
