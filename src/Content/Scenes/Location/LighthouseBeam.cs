namespace Ostrel.Zelkor.Content;

/// <summary>At night the light of the lighthouse goes round over city and sea.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class LighthouseBeam : IShare
{
    private const float Height = 27, Length = 260;

    public void AddTo(Scene scene)
    {
        foreach (var tower in TownGrowth.Town.Places.Where(static place => place.Kind == "lighthouse"))
            scene.Add("Lighthouse beam", o =>
            {
                o.Layer = GameLayers.Effects;
                o.At(tower.Lot.Centre.X, Height, tower.Lot.Centre.Y);
                o.Add(new SpatialObject { gameObjectId = NamedThings.NumberOf(tower.Name) });
                o.Add(new Turning { Beams = [Beam(o, 0), Beam(o, 180)] });
            });
    }

    private static LineView Beam(SceneObject o, float turn) => o.Add("Beam").Turned(0, turn, 0).Add(new LineView
    {
        IsLocal = true, Shines = true, StartWidth = 1.6f, EndWidth = 16, StartColour = new Colour(0xFFE9B0, 0.5f), EndColour = new Colour(0xFFE9B0, 0),
        Points = { new(0, 0, 2), new(0, 0, 30), new(0, -1, Length / 3), new(0, -4, Length) },
    });

    private sealed class Turning : Behaviour
    {
        /// <summary>Degrees a second.</summary>
        private const float Speed = 24;

        internal required LineView[] Beams;

        private SkyView? sky;

        protected override void OnFrame()
        {
            sky ??= World.Scenes.Find<SkyView>();
            var isNight = sky?.Hour is < 6 or > 18.6f;
            foreach (var beam in Beams) beam.IsEnabled = isNight;
            if (isNight) Transform.LocalRotation = Maths.Euler(0, Maths.Repeat(Time.Now * Speed, 360), 0);
        }
    }
}
