using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Things that vans in quests carry on their roofs.</summary>
internal static class RoofLoads
{
    /// <summary>The chart breaks when the van has only this percentage of its health left. Getting out and in again restores the health.</summary>
    public const int LeastForChart = 25;

    public const int
        Whole = 100, // points for a chart without any tape
        Strip = 15; // points lost for each strip of tape

    private const float Wide = 2.6f, High = 1.7f;

    /// <summary>The position of the roof rack, relative to the middle of the van.</summary>
    private static readonly Vector3 roof = new(0, 2.47f, -0.4f);

    /// <summary>The coast on the chart. Everything below this line is sea, apart from one island.</summary>
    private static readonly Vector2[] coast = [P(-1.1f, 0.55f), P(-0.8f, 0.8f), P(-0.5f, 0.7f), P(-0.3f, 1),
        P(0.05f, 0.9f), P(0.2f, 1.2f), P(0.6f, 1.1f), P(0.75f, 1.35f), P(1.1f, 1.3f)];

    private static readonly Vector2[] island = [P(0.45f, 0.4f), P(0.7f, 0.36f), P(0.9f, 0.5f), P(0.8f, 0.68f), P(0.55f, 0.66f), P(0.45f, 0.4f)];

    private static readonly (float X, float Y, float Turn)[] tapes = [(0.55f, 1.25f, 35), (-0.6f, 0.45f, -28),
        (0.1f, 0.75f, 12), (-0.75f, 1.2f, 62), (0.85f, 0.55f, -50), (-0.15f, 1.35f, -8)];

    private static readonly Model pane = Model.Make("glass chart", static s =>
    {
        Vector3[] corners = [V(-Wide / 2, 0, 0), V(Wide / 2, 0, 0), V(Wide / 2, High, 0), V(-Wide / 2, High, 0)];
        s.Pane(corners, -Vector3.UnitZ, 0.07f, 0xC98B4E, Finish.Glass);
        foreach (var line in (Vector2[][])[coast, island])
            for (var i = 1; i < line.Length; i++) s.Beam(V(line[i - 1].X, line[i - 1].Y, 0), V(line[i].X, line[i].Y, 0), 0.035f, 0.035f, Finish.Glow(0xFFF6E6));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            s.Beam(V(side * 0.72f, High * 0.85f, 0.5f), V(side * 0.72f, High * 0.94f, 0.03f), 0.07f, 0.07f, 0xC98B4E);
    });

    private static readonly Model tape = Model.Make("tape", static s => s.Box(default, V(0.75f, 0.11f, 0.03f), 0xE2503A));

    private static readonly Model sofa = Model.Make("sofa", static s =>
    {
        const uint cloth = 0xE2503A, seam = 0xB93C2B, wood = 0x6B4A34;
        s.Box(V(0, 0.3f, 0), V(1.5f, 0.3f, 2.1f), seam, 0.05f);
        s.Box(V(0.58f, 0.68f, 0), V(0.34f, 0.72f, 2.1f), cloth, 0.09f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            s.Box(V(0, 0.55f, side * 0.98f), V(1.4f, 0.5f, 0.26f), cloth, 0.09f);
            s.Box(V(-0.12f, 0.54f, side * 0.43f), V(1.1f, 0.22f, 0.82f), cloth, 0.07f);
            s.Beam(V(-0.55f, 0, side * 0.85f), V(-0.55f, 0.16f, side * 0.85f), 0.09f, 0.09f, wood);
            s.Beam(V(0.55f, 0, side * 0.85f), V(0.55f, 0.16f, side * 0.85f), 0.09f, 0.09f, wood);
            s.Beam(V(-0.8f, 0, side * 0.43f), V(0.78f, 1.07f, side * 0.43f), 0.05f, 0.03f, 0xFFC83D);
        }
        s.Lathe(V(-0.1f, 0.64f, 0.98f), Vector3.UnitY, 8, static i => i < 2 ? new Finish(0x6B4A34) : Finish.Glow(0xFFE9B0),
            (0, 0.03f), (0.75f, 0.03f), (0.7f, 0.34f), (1.15f, 0.2f), (1.15f, 0));
    });

    /// <summary>The player's own sofa, with its lamp.</summary>
    public static readonly Template Sofa = new("Sofa", static o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add("Sofa").Add(new MeshView { Shape = sofa.Shape });
        o.Add(new Load());
    });

    /// <summary>The only official chart of the city, made of glass. It lies flat on the roof, so that the player sees the cars ahead.</summary>
    public static readonly Template Chart = new("Glass chart", static o =>
    {
        o.Layer = GameLayers.Effects;
        var desk = o.Add("Pane").At(0, 0.02f, -1.5f).Turned(86, 0, 0);
        desk.Add(new MeshView { Shape = pane.Shape });
        o.Add(new Load
        {
            strips = [.. tapes.Select((place, i) => desk.Add($"Tape {i}", strip =>
            {
                strip.IsActive = false;
                strip.At(place.X, place.Y, -0.03f).Transform.LocalEuler = new(0, 0, place.Turn);
                strip.Add(new MeshView { Shape = tape.Shape });
            }))],
        });
    });

    /// <summary>
    /// Keeps a thing on the roof of the quest's van until the quest removes it. Each crash costs the glass chart a strip
    /// of tape and points. If the driver gets out and in again, the van has its full health back.
    /// </summary>
    private sealed class Load : Behaviour, IInitable
    {
        /// <summary>The chart gets one strip of tape for this share of the van's health, but at least one for each crash that can be heard.</summary>
        private const float Knock = 0.06f;

        /// <summary>Seconds for which a crash counts as recent.</summary>
        private const float JustNow = 0.3f;

        /// <summary>Seconds after a crash in which the van loses no more health, so that the driver can reverse.</summary>
        private const float OneKnock = 2.5f;

        /// <summary>Metres in which the van is looked for. The van may be far away if the player starts again in the middle of the quest.</summary>
        private const float Anywhere = 5000;

        private const float MessageIconSize = 65, TimeBetweenMessages = 3;

        internal SceneObject[] strips = [];

        private IQuestManager quests = null!;
        private IPlayerManager player = null!;
        private ICurrentActorProcessor actors = null!;
        private ICommonGameUIController news = null!;
        private ILocalizationManager texts = null!;
        private ISmartCarManager cars = null!;
        private IUniversalDialer dialer = null!;
        private readonly List<MeshView> views = [];
        private int van = -1;
        private bool isDriven;
        private float told, taped = float.NegativeInfinity, kept;

        protected override void OnStart()
        {
            var scene = SceneContext.Instance;
            (quests, player, actors) = (scene.GetBean<IQuestManager>(), scene.GetBean<IPlayerManager>(), scene.GetBean<ICurrentActorProcessor>());
            (news, texts) = (scene.GetBean<ICommonGameUIController>(), scene.GetBean<ILocalizationManager>());
            (cars, dialer) = (scene.GetBean<ISmartCarManager>(), scene.GetBean<IUniversalDialer>());
        }

        /// <summary>Each time the quest is played, there is a new van, and the glass is whole again.</summary>
        public void Init()
        {
            (van, isDriven, taped) = (-1, false, float.NegativeInfinity);
            foreach (var strip in strips) strip.IsActive = false;
        }

        public void DeInit() { }

        protected override void OnLateFrame()
        {
            if (van < 0) Find();
            if (player.IsCarIDPlayer(van))
            {
                // The load lies above the middle of the van, not above the driver, who sits on the left.
                Follow(player.GetPlayerTransform().Object.Root.Transform);
                if (strips.Length > 0 && actors.GetCurrentActor() is IPlayerActorWithVehicle driver && driver.GetVehicleMaxHP() > 0) Tape(driver);
            }
            else
            {
                isDriven = false;
                if (dialer.Dial<ITelekinesisReactable>(van).GetTransformForGrab(van) is { } parked) Follow(parked);
            }
        }

        /// <summary>Keeps the load on the roof. If the van fades because it stands in the camera's way, the load fades with it.</summary>
        private void Follow(Transform vehicle)
        {
            Transform.Place(vehicle.ToWorld(roof), vehicle.Rotation);
            var opacity = vehicle.Object.Find<MeshView>()?.Opacity ?? 1;
            views.Clear();
            Object.FindAll(views);
            foreach (var view in views) view.Opacity = opacity;
        }

        private void Tape(IPlayerActorWithVehicle driver)
        {
            if (!isDriven) driver.RepairVehicle(driver.GetVehicleMaxHP());
            isDriven = true;
            var left = driver.GetVehicleHP() / driver.GetVehicleMaxHP();
            if (Time.Now - taped < OneKnock && left < kept)
            {
                driver.RepairVehicle((kept - left) * driver.GetVehicleMaxHP());
                left = kept;
            }
            var isKnocked = driver is ICarPlayerActor car && Time.Now - car.LastCrash < JustNow && Time.Now - taped >= OneKnock;
            for (var i = 0; i < strips.Length; i++)
            {
                if (strips[i].IsActive || !isKnocked && left >= 1 - Knock * (i + 0.5f)) continue;
                isKnocked = false;
                strips[i].IsActive = true;
                (taped, kept) = (Time.Now, left);
                quests.GetActionReceiver().AddScore(-Strip);
                var count = texts.Label(texts.Translate("Strips of tape"), $"{i + 1}/{strips.Length}");
                news.CreateInGameMessage(i + 1 < strips.Length ? count : $"{count}. {texts.Translate("It holds, for the lowest pay.")}",
                    MessageType.Chase, Icons.Find("car"), MessageIconSize);
            }
            if (MathF.Round(left * 100) > LeastForChart || Time.Now - told < TimeBetweenMessages) return;
            told = Time.Now;
            news.CreateInGameLocalisationMessage("It needs more tape: get out and in again", MessageType.SitInCar, Icons.Find("person"), MessageIconSize);
        }

        private void Find()
        {
            List<int> near = [];
            cars.GetIDsInSphereNonAlloc(Transform.Position, Anywhere, near);
            van = near.Find(id => quests.IsIDQuestVehicle(id) && !player.IsCarIDPlayer(id)) is var found and not 0 ? found : -1;
            if (van >= 0 && strips.Length > 0) quests.GetActionReceiver().AddScore(Whole);
        }
    }
}
