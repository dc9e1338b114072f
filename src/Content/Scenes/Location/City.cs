namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
file sealed class City : IShare
{
    public void AddTo(Scene scene)
    {
        var city = scene.AddCity(TownGrowth.Town);
        city.Add(new DayCycle { Sky = city.Need<SkyView>() });
        city.Add(new Ways());
    }

    /// <summary>Loads the navigation meshes for people and cars in the background.</summary>
    private sealed class Ways : Behaviour
    {
        protected override void OnStart()
        {
            World.Background.Run(static () => TownGrowth.Ways, mesh => World.Part<NavigationPart>().Use(mesh));
            World.Background.Run(static () => TownGrowth.CarWays, mesh => World.Part<NavigationPart>().Use(mesh));
        }
    }

    /// <summary>Moves the time of day on. The nights are shorter than the days.</summary>
    private sealed class DayCycle : Behaviour
    {
        private const float FirstHour = 9.5f, MinutesOfDay = 20, MinutesOfNight = 10;

        internal required SkyView Sky;

        /// <summary>When the player comes back from another scene, the time of day goes on from where it was.</summary>
        protected override void OnCreate() => Sky.Hour = World.Single<Clock>().Hour;

        protected override void OnFrame()
        {
            // Day and night have twelve hours each, but the hours of the night are shorter.
            var minutes = Sky.Hour is > 6 and < 18 ? MinutesOfDay : MinutesOfNight;
            Sky.Hour = World.Single<Clock>().Hour = Maths.Repeat(Sky.Hour + Time.Delta * 12 / (minutes * 60), 24);
        }

        private sealed class Clock
        {
            public float Hour { get; set; } = FirstHour;
        }
    }
}
