/*
 * Sculpts the lorry and describes it as a vehicle for the game. CarBody builds the cab, the low
 * bed and the wheels of two axles; the cargo box, signs, lamps, wind deflector and third axle are
 * then placed by hand to fit that body. Remains takes both its wreck and its dimensions from the
 * same sculpture, so a change of shape reaches them too.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A parked lorry, which nobody can drive. If it is destroyed, it leaves a wreck like any other vehicle.</summary>
internal static class Lorry
{
    public static readonly Model Sculpture = Model.Make("lorry", s =>
    {
        s.Paints(0xE2503A, 0xFBF3E4, 0x3B4A63);
        s.FarDetail = 1.0f;
        // The deck jumps from 0.98 to 1.62 between z = 0.90 and 0.94. Behind that step lies the
        // bed for the cargo, in front of it the cab.
        CarBody.Build(s, new CarShape
        {
            Width = 2.42f, Rear = -4.3f, Front = 3.0f, FrontAxle = 2.05f, RearAxle = -2.5f, Wheel = 0.52f, Tyre = 0.34f, Ground = 0.50f,
            Deck = [P(-4.3f, 0.98f), P(0.90f, 0.98f), P(0.94f, 1.62f), P(2.6f, 1.60f), P(2.92f, 1.52f), P(3.0f, 1.40f)],
            Plan = [P(-4.3f, 0.90f), P(0.90f, 0.90f), P(0.94f, 1), P(2.5f, 1), P(2.85f, 0.97f), P(3.0f, 0.88f)],
            Haunch = 0, Flare = 0.03f, Shoulder = 0.95f, Crease = 0.62f,
            Back = P(0.98f, 1.02f), Bays = [new(2.32f, 2.20f, Side.Door), new(2.72f, 2.32f, Side.Panel)],
            Roof = 2.72f, RoofBack = 2.72f, RoofWidth = 0.88f, SeatRows = [1.55f], Rim = Rim.Truck, LiftingTail = false,
        });
        // The box reaches from z = -4.33 to 0.77 and its underside is at 0.97, a little below the
        // deck at 0.98, so no slit shows. Move it together with the deck and the rear doors at
        // -4.34.
        s.Box(new(0, 2.10f, -1.78f), new(2.46f, 2.26f, 5.1f), Second, 0.05f);
        s.Box(new(0, 0.96f, -1.78f), new(2.48f, 0.10f, 5.14f), Steel);
        s.StickBoth(View.Left, Third, 0.3f, P(-4.2f, 1.30f), P(-0.6f, 1.30f), P(0.6f, 2.10f), P(-4.2f, 2.10f));
        s.StickBoth(View.Left, Paint, 0.3f, P(-4.2f, 2.16f), P(0.68f, 2.16f), P(0.74f, 2.28f), P(-4.2f, 2.28f));
        s.Write(View.Left, "CARGO", 2.3f, 1.46f, 0.48f, White);
        s.Write(View.Right, "CARGO", -2.3f, 1.46f, 0.48f, White);
        RearDoors(s, -4.34f, 1.16f, 1.06f, 3.16f, Second);
        s.Stick(View.Front, Black, 0.4f, P(-0.74f, 0.88f), P(0.74f, 0.88f), P(0.64f, 1.36f), P(-0.64f, 1.36f));
        for (var i = 0; i < 3; i++) s.Stick(View.Front, Chrome, 0.3f, Sculptor.Rectangle(-0.66f, 0.96f + i * 0.13f, 1.32f, 0.035f));
        s.StickBoth(View.Front, HeadLamp, 0.5f, Sculptor.Rectangle(0.78f, 0.84f, 0.26f, 0.22f));
        s.StickBoth(View.Rear, TailLamp, 0.4f, Sculptor.Rectangle(0.80f, 0.68f, 0.24f, 0.16f));
        Bumper(s, 3.08f, 0.50f, 1.22f, 0.28f, Steel, 0.16f);
        DoorsAndMirrors(s, 0.98f, 2.32f, 1.68f, 1.22f);
        // Both outlines end at z = 1.05, but the upper one starts at 1.40 instead of 2.2, so the
        // front slopes and the back is upright.
        s.Loft([[new(-0.95f, 2.74f, 2.2f), new(0.95f, 2.74f, 2.2f), new(0.95f, 2.74f, 1.05f), new(-0.95f, 2.74f, 1.05f)],
            [new(-0.85f, 3.20f, 1.40f), new(0.85f, 3.20f, 1.40f), new(0.85f, 3.20f, 1.05f), new(-0.85f, 3.20f, 1.05f)]], Paint);
        s.Both(side =>
        {
            s.Tube(Chrome, 0.075f, 8, new(1.10f, 1.0f, 0.86f), new(1.10f, 3.25f, 0.86f));
            s.Lathe(new(1.12f, 0.70f, -0.6f), Vector3.UnitZ, 10, Steel, (0, 0.22f), (1.1f, 0.22f));
            // The side in the name keeps the two wheels apart as parts. The centre is as high as
            // the radius, 0.52, so the tyre touches the ground at 0, and 1.12 behind the second
            // axle leaves the tyres just clear of each other.
            CarBody.Wheel(s, $"wheel third {(side > 0 ? "left" : "right")}", new(1.04f, 0.52f, -3.62f), 0.52f, 0.34f, Rim.Truck, Steel);
        });
    });

    /// <summary>
    /// Must stay below Sculpture, because its initialiser reads that field and static fields are
    /// filled from top to bottom.
    /// </summary>
    public static readonly CarInfo Remains = new()
    {
        prototype = VehiclePrototype.Car, vehicleName = "Lorry", mass = 6000, destroyedModel = WreckKit.Of("Lorry", Sculpture),
        vehicleDimensions = Sculpture.Body,
    };
}
