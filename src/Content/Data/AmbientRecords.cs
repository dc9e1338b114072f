namespace Ostrel.Zelkor.Content;

/// <summary>What Port Marisol sounds like: the nearest of these places is heard, and the sea wherever there is no land.</summary>
internal static class AmbientRecords
{
    // North is up, as on the map.
    private static readonly (string Sound, float X, float Z)[] places =
    [
        (SoundType.CityAmbient, -230, 150), (SoundType.CityAmbient, -150, 280), (SoundType.CityAmbient, 60, -230), (SoundType.CityAmbient, -420, 10),
        (SoundType.CityStreetAmbient, -660, -400), (SoundType.CityStreetAmbient, -740, 130), (SoundType.CityStreetAmbient, -740, 740), (SoundType.CityStreetAmbient, -230, 570),
        (SoundType.CityStreetAmbient, 520, 130), (SoundType.CityStreetAmbient, 380, -430),
        (SoundType.FarCityAmbient, -260, 920), (SoundType.FarCityAmbient, 860, -430), (SoundType.FarCityAmbient, 400, -760), (SoundType.FarCityAmbient, 770, -710), (SoundType.FarCityAmbient, -1080, 900),
        (SoundType.CityPark1Ambient, -250, -400), (SoundType.CityPark1Ambient, 870, 150), (SoundType.CityPark2Ambient, 770, 900), (SoundType.CityPark2Ambient, 640, 720),
        (SoundType.BeachAmbient, -1010, 450), (SoundType.BeachAmbient, -1010, 130), (SoundType.BeachAmbient, -990, -260),
        (SoundType.Ocean1Ambient, -1350, 0), (SoundType.Ocean1Ambient, -1200, -700), (SoundType.Ocean1Ambient, 0, 1350), (SoundType.Ocean2Ambient, 1350, 300),
        (SoundType.Ocean2Ambient, -560, -900), (SoundType.Ocean2Ambient, 150, -1050), (SoundType.Ocean2Ambient, 1250, -800), (SoundType.Ocean1Ambient, -400, -1300),
    ];

    public static AmbientDatabase All => new()
    {
        entities =
        [
            new LocationAmbient
            {
                LocationName = SceneNames.PortMarisol,
                UnderwaterSound = SoundType.UnderwaterAmbient,
                PointSoundList = [.. places.Select(place => new PointSound(place.Sound, new(place.X, 0, place.Z)))],
            },
        ],
    };
}
