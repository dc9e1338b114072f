/*
 * Builds the table of background sounds for two scenes, the city and the casino hall. The city's
 * points are kept as text in Sheet, where a sound's name is followed by its x,z pairs. Reading All
 * makes Read walk through that text and turn each pair into a PointSound that carries the latest
 * name. The casino needs no table: it has a single sound at the origin.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Content;

/// <summary>The background sounds of Port Marisol. The sound of the nearest of these places is played.</summary>
internal static class AmbientRecords
{
    /// <summary>
    /// These have to stay constants, because Sheet is a constant string and can only be put
    /// together from other constants.
    /// </summary>
    public const string OldTown = "Ambient/OldTown", Industry = "Ambient/Industry";

    /// <summary>The positions are those of the city's plan: x to the east, z to the south.</summary>
    private const string Sheet = $"""
        {SoundType.CityAmbient}       -420,-10 -380,-150 -380,-300 -230,-40 -230,-150 -230,-300 -80,-40 -80,-150 -80,-300 -60,120
        {SoundType.CityStreetAmbient} -800,-330 -800,-150 -800,0 -780,120 -620,-330 -600,-150 -580,20 -850,-560 -790,-750 -640,-600 -640,-900
                                      -400,-570 -230,-570 -70,-590 -420,-900 -250,-920 -90,-990 110,-1020 90,-880 30,-720 -20,-500 20,-400
                                      40,-200 40,20 240,-350 260,-150 240,50 310,-350 330,-150 330,50 520,-350 520,-150 520,50 220,430
        {SoundType.FarCityAmbient}    760,-400 760,-200 760,0 760,140 920,-400 920,-200 920,0 920,140 1060,-400 1060,-150 1060,120
        {OldTown}                     -800,280 -800,420 -790,560 -650,260 -650,400 -650,540 -520,260 -520,400 -520,550
        {Industry}                    350,330 520,330 350,520 520,540 780,350 950,350 780,520 950,520 250,760 420,760 560,760 750,740 950,720
        {SoundType.CityPark1Ambient}  -350,260 -180,280 -350,430 -200,430 -330,570 -150,560 -240,730 -150,780
        {SoundType.CityPark2Ambient}  430,-980 600,-1000 800,-1020 1000,-950 430,-800 600,-800 770,-800 950,-800 1070,-700 430,-630 600,-620
                                      770,-640 950,-650 -1120,-930 -1120,-800 -600,1180 -350,1180 -100,1180
        {SoundType.BeachAmbient}      -1110,-560 -1080,-430 -1070,-300 -1050,-170 -1040,-40 -1030,90 -1030,220 -1030,350 -1040,470
        {SoundType.Ocean1Ambient}     -1250,-600 -1250,-350 -1250,-100 -1250,150 -1250,400 -1200,650 -1350,-900 -1150,-1200 -850,-1280 -550,-1260
                                      -250,-1250 50,-1300 170,-1130 350,-1290 650,-1260 950,-1290 1250,-1200 1350,-900 1340,-600 1340,-300
                                      1300,-30 1370,250
                                      300,-1000 260,-850 215,-720 170,-570 125,-440 140,-290 150,-130 130,10 110,150 65,270 20,400 25,540 30,680
                                      45,860 -500,990 -250,980 0,1030 250,1060 500,1060 750,1070 1000,1120 -900,1050 -700,1320 -350,1340 0,1320
        {SoundType.Ocean2Ambient}     -800,760 -650,760 -545,790 -440,760 -800,900 -650,920 -440,900 1170,600 1170,740 1170,860 1290,600 1290,800
        """;

    /// <summary>
    /// Each access parses the sheet again and returns a new database, so a caller that changes
    /// entries should keep the object it got.
    /// </summary>
    public static AmbientDatabase All => new()
    {
        entities =
        [
            new LocationAmbient { LocationName = SceneNames.PortMarisol, UnderwaterSound = SoundType.UnderwaterAmbient, PointSoundList = [.. Read()] },
            new LocationAmbient { LocationName = SceneNames.CasinoHall, UnderwaterSound = SoundType.UnderwaterAmbient,
                PointSoundList = [new(SoundType.CasinoAmbient, Vector3.Zero)] },
        ],
    };

    /// <summary>A line without a name belongs to the sound of the previous line.</summary>
    private static IEnumerable<PointSound> Read()
    {
        // Holds the name from the last word that was not a position. The sheet must begin with a
        // name, or its first points would get an empty one.
        var sound = "";
        // Splitting at line ends as well as spaces makes the layout free: a list of positions may
        // run over several lines. Names therefore must not contain spaces.
        foreach (var word in Sheet.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            // A word with exactly one comma is a position, and any other word starts a new sound.
            // The sign of z is turned because z grows to the south on the plan: "-420,-10" becomes
            // (-420, 0, 10).
            if (word.Split(',') is [var x, var z]) yield return new(sound, new(Number(x), 0, -Number(z)));
            else sound = word;
        }

        static float Number(string digits) => float.Parse(digits, CultureInfo.InvariantCulture);
    }
}
