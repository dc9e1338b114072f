namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
file sealed class JumpPads : IShare
{
    public void AddTo(Scene scene)
    {
        foreach (var pad in TownGrowth.Town.Plan.All("pad"))
        {
            var place = TownGrowth.Ground.PlaceFor(pad, 1.6f) ?? throw pad.Wrong("finds no room near its place");
            var (up, ahead) = MathF.SinCos(pad.Number("rise") * Maths.ToRadians);
            scene.Add("Jump pad", o =>
            {
                o.Layer = GameLayers.Zones;
                o.At(place).Turned(0, pad.Number("heading"), 0).Draw(Props.JumpPad);
                // The beam of light is tilted in the direction of the flight. It can be seen over the roofs, so that players find the pad.
                var way = new Vector3(0, up, ahead);
                o.Add("Shaft").Add(new LineView
                {
                    IsLocal = true, Shines = true, StartWidth = 0.9f, EndWidth = 0.9f,
                    Points = { default, way * 3, way * 8, way * 20, way * 45 },
                    StartColour = new Colour(0x5CF2FF, 0.9f), EndColour = new Colour(0x5CF2FF, 0),
                });
                // The trigger is wider than the pad, because the camera looks over the player's shoulder, and he easily misses the pad by half a metre.
                o.Add(new CapsuleCollider { Radius = 1.7f, Height = 3.4f, Center = new(0, 1.7f, 0), IsTrigger = true });
                // People and cars drive and walk round the pad.
                o.Add(new NavObstacle());
                o.Add(new SimpleJumper { forceDirection = new(0, up, ahead), forceMultipler = pad.Number("speed"),
                    jumpSound = SoundType.Jumper, liveEffectType = VisualEffectType.LootableCrateEfffect });
            });
        }
    }
}
