/*
 * Puts a television into a scene, with a list of spots and a film that starts out with the shots
 * of the first one. Port Marisol gets the eight spots of the city, while the casino hall gets a
 * single spot that House derives from that list. Two nested shares pick the spots for their own
 * scene and pass them to Open, which builds a film stage with its own camera and hands both film
 * and spots to a Studio.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The programme of Marisol TV: places in the city that every player can visit.</summary>
internal static class Television
{
    /// <summary>
    /// The order matters: House copies entry 6, counted from 0, which is the Casino Tramonto. A
    /// spot inserted before it would give the casino hall the texts of another place. The shots
    /// here use fixed places in the city, but those in House are offsets from the middle of the
    /// hall.
    /// </summary>
    private static readonly TvSpot[] city =
    [
        new("Cape Light", "Forty years without an accident.", "Built forty-one years ago.", 18.8f, "TV/Sea", "TV/Slow",
            new(3.4f, new(-1010, 5, -812), new(-990, 7, -806), new(-935, 13, -772), new(-935, 14, -772)),
            new(3, new(-921, 22, -800), new(-930, 26, -802), new(-935, 17, -772), new(-935, 21, -772)),
            new(3.6f, new(-905, 34, -735), new(-893, 36, -742), new(-937, 22, -775), new(-937, 20, -775))),
        new("Orchard Lookout", "The whole city at your feet.", "From up here it is called LOSIRAM.", 18.6f, "TV/Hill", "TV/Bright",
            new(5.4f, new(640, 66, 690), new(652, 70, 694), new(690, 58, 748), new(692, 59, 748)),
            new(4.6f, new(712, 76, 788), new(706, 78, 794), new(672, 44, 720), new(670, 42, 716))),
        new("Sunset Pier", "Eleven minutes on the big wheel.", "And you are exactly where you were.", 19.2f, "TV/Sea", "TV/Surf",
            new(3.2f, new(-984, 2.6f, 42), new(-998, 2.8f, 42), new(-1080, 14, 38), new(-1080, 16, 38)),
            new(3, new(-1062, 30, 66), new(-1058, 36, 62), new(-1082, 30, 38), new(-1082, 32, 38)),
            new(3.8f, new(-1125, 20, 4), new(-1132, 24, -6), new(-1070, 18, 38), new(-1060, 14, 38))),
        new("Gull Airfield", "Not one late departure.", "Not one departure.", 8, "TV/Wind", "TV/Slow",
            new(3.2f, new(-284, 2, -1172), new(-290, 2.4f, -1166), new(-300, 5, -1136), new(-304, 6, -1136)),
            new(2.8f, new(-318, 24, -1140), new(-322, 30, -1136), new(-333, 26, -1106), new(-333, 30, -1106)),
            new(4, new(-390, 10, -1200), new(-410, 16, -1206), new(-300, 4, -1136), new(-300, 4, -1136))),
        new("Rust Kings", "Bring your car.", "Take it home in a bag.", 19, "TV/Works", "TV/Funk",
            new(3.2f, new(902, 2.4f, -744), new(896, 2.6f, -748), new(868, 6, -770), new(868, 7, -770)),
            new(2.8f, new(904.5f, 1.8f, -746.4f), new(908, 1.9f, -745), new(916, 2.4f, -741.4f), new(916, 2.4f, -741.4f)),
            new(4, new(905, 20, -735), new(912, 26, -728), new(868, 3, -780), new(868, 2, -780))),
        new("Old Harbour", "Free mooring. Quiet, cool, never full.", "Bring your own air.", 11, "TV/Deep", "TV/Slow",
            new(5.4f, new(-448, -6.2f, -932), new(-456, -6.6f, -940), new(-470, -6.4f, -955), new(-472, -6.6f, -957)),
            new(4.6f, new(-482, -5, -938), new(-474, -5.6f, -936), new(-470, -7, -955), new(-466, -7, -955))),
        new("Casino Tramonto", "The safest ship in Port Marisol.", "It stands on a street corner.", 21.5f, "TV/Night", "TV/Funk",
            new(3.4f, new(-876, 7, 258), new(-875.2f, 7.6f, 258), new(-850, 9, 259), new(-850, 10, 259)),
            new(2.8f, new(-806, 20, 239), new(-800, 22, 235), new(-850, 14, 259), new(-850, 14, 259)),
            new(3.8f, new(-800, 46, 190), new(-790, 52, 180), new(-860, 12, 260), new(-860, 12, 260))),
        new("St. Alma Hospital", "You were in good hands.", "You will be again.", 9, "TV/Street", "TV/Slow",
            new(3.4f, new(-275.5f, 5, 887.5f), new(-279, 4.8f, 889.5f), new(-296, 8, 872), new(-296, 8, 871)),
            new(2.8f, new(-305, 30, 895), new(-300, 34, 890), new(-300, 14, 862), new(-298, 14, 860)),
            new(3.8f, new(-300, 60, 935), new(-296, 72, 945), new(-300, 6, 860), new(-300, 6, 860))),
    ];

    /// <summary>The programme of the television in the casino, which shows only the casino.</summary>
    private static TvSpot[] House(Vector3 hall) =>
    [
        city[6] with
        {
            Hour = null, Bed = "TV/Hall",
            Shots =
            [
                new(3.4f, hall + new Vector3(0, 1.7f, 7), hall + new Vector3(0, 1.8f, 5), hall + new Vector3(-2, 1.6f, -4), hall + new Vector3(-3, 1.8f, -5)),
                new(2.8f, hall + new Vector3(2, 1.5f, -1), hall + new Vector3(2.6f, 1.6f, -1.6f),
                    hall + new Vector3(4.6f, 1, -4), hall + new Vector3(4.8f, 1.1f, -4.4f)),
                new(3.8f, hall + new Vector3(-2, 1.4f, 4), hall + new Vector3(-2.4f, 1.7f, 1),
                    hall + new Vector3(-9, 1.4f, 0), hall + new Vector3(-9, 1.3f, -3)),
            ],
        },
    ];

    /// <summary>
    /// The list must hold at least one spot, because the film takes its shots from spots[0] and an
    /// empty array would throw there.
    /// </summary>
    private static void Open(Scene scene, TvSpot[] spots) => scene.Add("Television", o =>
    {
        var film = new CutScene { shots = spots[0].Shots };
        o.Add("Film", stage =>
        {
            // The stage is switched off before its camera and film are added, so that neither runs
            // as soon as the scene is built.
            stage.IsActive = false;
            // The inverted mask leaves out only the map and preview layers. Order 4 is higher than
            // the 1 of the mission's GameCamera.
            film.view = stage.Add("Camera").Add(new CameraView { Order = 4, Near = 0.3f, Layers = ~(GameLayers.Map | GameLayers.Preview) });
            stage.Add(film);
        });
        // The Studio sits on the parent and not on the stage, so it stays active while the stage
        // is off.
        o.Add(new Studio { film = film, spots = spots });
    });

    [Share(SceneNames.PortMarisol)]
    private sealed class InTheCity : IShare
    {
        public void AddTo(Scene scene) => Open(scene, city);
    }

    [Share(SceneNames.CasinoHall)]
    private sealed class InTheHall : IShare
    {
        public void AddTo(Scene scene)
        {
            // The town must have a place of the kind "casino", since nothing here handles a search
            // without a result.
            var lot = TownGrowth.Town.Places.Find(static place => place.Kind == "casino")!.Lot;
            // The lot's centre is flat, so its Y becomes Z and the floor is at height 0. With a
            // centre of (10, 20), the offset (0, 1.7, 7) in House becomes (10, 1.7, 27).
            Open(scene, House(new(lot.Centre.X, 0, lot.Centre.Y)));
        }
    }
}
