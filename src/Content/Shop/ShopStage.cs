/*
 * Builds the shop's room with the points where the shown things and the camera stand, and changes
 * what the menu's camera draws when it is down there. Room joins the wall model to a PreviewPoints
 * that assigns shop categories to those points, and puts it all on the Preview layer. Light
 * attaches a behaviour that tests the camera's height through IsAt and, below the limit, draws
 * only that layer. So the room works only if it is placed deep enough and stays on that layer.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The room in which the shop shows its things, and the places of its camera.</summary>
internal static class ShopStage
{
    /// <summary>The height of the room, in metres. It is far below the city.</summary>
    private const float Below = -500;

    /// <summary>What the menu's camera sees outside the room.</summary>
    public static readonly LayerMask Above = ~(LayerMask)GameLayers.Map;

    /// <summary>Metres from the copy of the player to the vehicles on its right.</summary>
    private const float Garage = 11;

    private static readonly Model Walls = Model.Make("shop room", s =>
    {
        Finish wall = 0x2C3350, panel = 0x353D5E, floor = 0x4A3B3A, board = 0x54443F, lamp = Glow(0xFFD79A);
        s.Box(V(0, -0.05f, -2), V(80, 0.1f, 28), floor);
        // The boards end 1 cm above the floor, whose top is at y = 0, so the two surfaces do not
        // coincide and flicker.
        for (var i = -40; i < 40; i += 4) s.Box(V(i, 0.005f, -2), V(1.94f, 0.01f, 28), board);
        s.Box(V(0, 4, 9), V(80, 8.2f, 0.3f), wall);
        for (var i = -18; i <= 18; i++)
        {
            // The panel's front is at z = 8.73 and the wall's at 8.85. Moved back by more than 12
            // cm, the panels would vanish in the wall.
            s.Box(V(i * 2.1f, 2.2f, 8.8f), V(1.86f, 3.6f, 0.14f), panel, 0.03f);
            s.Box(V(i * 2.1f, 4.25f, 8.75f), V(1.5f, 0.07f, 0.10f), lamp);
        }
        s.Box(V(0, 0.18f, 8.7f), V(80, 0.36f, 0.2f), 0x1F2540);
        // A round platform with a bright edge.
        s.Lathe(default, Vector3.UnitY, 36, band => band == 1 ? lamp : band >= 2 ? new Finish(0xE9DCC6) : new Finish(0x23294A),
            (0, 1.02f), (0.05f, 1.02f), (0.075f, 1.02f), (0.10f, 0.98f), (0.12f, 0.94f));
        // The profile ends at a height of 0.05, which is also the height of the "Vehicle" point.
        // Change both together, or vehicles float or sink in.
        s.Lathe(V(-Garage, 0, 1.5f), Vector3.UnitY, 48, band => band == 1 ? lamp : band >= 2 ? new Finish(0x3A4166) : new Finish(0x23294A),
            (0, 3.6f), (0.02f, 3.6f), (0.035f, 3.6f), (0.045f, 3.56f), (0.05f, 3.5f));
    });

    public static readonly Template Room = new("Shop room", o =>
    {
        o.Add("Walls").Add(new MeshView { Shape = Walls.Shape, FullReach = 100 });
        var person = Point("Person", new(0, 0.12f, 0), 180);
        var vehicle = Point("Vehicle", new(Garage, 0.05f, 1.5f), 135);
        var thing = Point("Thing", new(0, 0.12f, 0), -25);
        o.Add(new PreviewPoints
        {
            ModelsPositions =
            [
                new(person, PreviewCategory: PreviewCategory.Default), new(vehicle, ShopCategory.SaleableVehicle),
                new(thing, ShopCategory.Abilities),
                new(person, PreviewCategory: PreviewCategory.Skills),
                new(person, PreviewCategory: PreviewCategory.Customization),
            ],
            CameraPositions =
            [
                .. Look(4.1f, 1.15f, 0.95f, PreviewCategory.Default, ShopCategory.Recommend, ShopCategory.Discount, ShopCategory.Body, ShopCategory.Items,
                    ShopCategory.Parachute, ShopCategory.Abilities, ShopCategory.Melee, ShopCategory.Grenade, ShopCategory.Archetypes),
                .. Look(2.3f, 1.68f, 1.58f, null, ShopCategory.Head),
                .. Look(3.1f, 1.25f, 1.15f, null, ShopCategory.Accessory),
                .. Look(3.2f, 1.35f, 1.25f, null, ShopCategory.Pistols, ShopCategory.SubMachineGun,
                    ShopCategory.ShotGun, ShopCategory.Rifle, ShopCategory.MachineGun,
                    ShopCategory.Launcher, ShopCategory.UniqueStuff),
                .. Look(13, 2.7f, 0.8f, null, ShopCategory.SaleableVehicle),
                .. Look(4.1f, 1.15f, 0.95f, PreviewCategory.Skills),
                .. Look(4.1f, 1.15f, 0.95f, PreviewCategory.Customization),
            ],
        });

        // This has to come after the walls, points and eyes are added, because the camera draws
        // nothing but this layer while it is in the room.
        o.SetLayerOfAll(GameLayers.Preview);

        Transform Point(string name, Vector3 at, float turned) => o.Add(name).At(at).Turned(0, turned, 0).Transform;

        // Makes one eye and returns an entry for the screen, unless that is null, and one for each
        // shelf, which share the eye's transform. Both heights are in metres above the room's
        // origin.
        PreviewPosition[] Look(float distance, float eye, float middle, PreviewCategory? screen, params ShopCategory[] shelves)
        {
            var place = o.Add("Eye").At(shelves.Contains(ShopCategory.SaleableVehicle) ? Garage : 0, eye, -distance);
            // For the head shelf the eye is at (0, 1.68, -2.3) and the direction is (0, -0.1,
            // 2.3), so the view meets z = 0 at a height of 1.58.
            place.Transform.LocalRotation = Maths.LookRotation(new(0, middle - eye, distance));
            return [.. screen is { } one ? [new PreviewPosition(place.Transform, PreviewCategory: one)] : Array.Empty<PreviewPosition>(),
                .. shelves.Select(shelf => new PreviewPosition(place.Transform, shelf))];
        }
    });

    /// <summary>Turns a thing about the vertical. The object inside it can also be tilted.</summary>
    public static readonly Template Turntable = new("Turntable", o => o.Add("Turned").Add("Tilted"));

    /// <summary>
    /// Each read makes a new object, so changing one result does not affect another.
    /// </summary>
    public static ModelPreviewInfo Turning => new()
    {
        HorizontalInputFilter = 0.0005f, VerticalInputFilter = 0.2f,
        HorizontalSpeedCurve = Curve.Linear((0, 480), (0.25f, 90), (0.7f, 0)),
        VerticalSpeedCurve = Curve.Constant(0),
        ResetSpeedCurve = Curve.Linear((0, 0), (2, 0), (2.9f, 1)),
        IdleSpeedCurve = Curve.Linear((0, 0), (2.5f, 1), (5, 0)),
        IdleAngle = 9,
    };

    /// <summary>
    /// The limit itself does not count as inside. The highest eye is 2.7 m above the room's origin,
    /// so the origin must be lower than -502.7 for that camera to count too.
    /// </summary>
    public static bool IsAt(Vector3 place) => place.Y < Below;

    /// <summary>In the room below the city, the menu's camera uses the shop's own light, and does not see the city.</summary>
    public static void Light(CameraView camera) => camera.Object.Add(new LightOfStage { Camera = camera });

    private sealed class LightOfStage : Behaviour
    {
        internal required CameraView Camera;

        /// <summary>
        /// Starts as false, so a camera that begins above keeps its own settings until it first
        /// goes below.
        /// </summary>
        private bool isBelow;

        protected override void OnLateFrame()
        {
            // Goes on only in the frame in which the camera crosses the limit. On the way back it
            // gets fixed values, not those it had before.
            if (isBelow == IsAt(Transform.Position)) return;
            isBelow = !isBelow;
            Camera.Layers = isBelow ? GameLayers.Preview : Above;
            Camera.Light = isBelow ? Daylight.Studio : null;
            Camera.Background = isBelow ? new Vector4(0.08f, 0.09f, 0.16f, 1) : null;
        }
    }
}
