/*
 * Puts two opposite beams of light on each lighthouse of the town. AddTo builds them as children
 * of one object, and Turning, which sits on that object, switches them by the hour of the sky and
 * turns both at once.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The beam of the lighthouse, which turns over city and sea at night.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class LighthouseBeam : IShare
{
    private const float Height = 27, Length = 260;

    /// <summary>The beam consists of this many pieces, each a little darker than the one before.</summary>
    private const int Pieces = 20;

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

    private static LineView Beam(SceneObject o, float turn)
    {
        var beam = new LineView
        {
            IsLocal = true, Shines = true, StartWidth = 1.8f, EndWidth = 22, StartColour = new Colour(0xFFE9B0, 0.42f), EndColour = new Colour(0xFFE9B0, 0),
        };
        // The loop includes Pieces, because 20 pieces need 21 points. Point 10 lies halfway, at a
        // height of -2 and a distance of 131.
        for (var i = 0; i <= Pieces; i++) beam.Points.Add(Vector3.Lerp(new(0, 0, 2), new(0, -4, Length), (float)i / Pieces));
        return o.Add("Beam").Turned(0, turn, 0).Add(beam);
    }

    private sealed class Turning : Behaviour
    {
        /// <summary>Degrees a second.</summary>
        private const float Speed = 24;

        internal required LineView[] Beams;

        private SkyView? sky;

        protected override void OnFrame()
        {
            sky ??= World.Scenes.Find<SkyView>();
            // Without a sky the hour is null, which matches neither range, so the beams stay dark.
            var isNight = sky?.Hour is < 6 or > 18.6f;
            foreach (var beam in Beams) beam.IsEnabled = isNight;
            // The angle comes from the clock and is not added up, so the beam resumes at the right
            // angle after a day. At 24 degrees a second a turn takes 15 seconds.
            if (isNight) Transform.LocalRotation = Maths.Euler(0, Maths.Repeat(Time.Now * Speed, 360), 0);
        }
    }
}
