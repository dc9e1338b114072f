/*
 * Adds finishing details to a car that a Sculptor is shaping. The methods keep no state: the
 * caller passes the measures of its body, with x to the side, y up and z forward. Details that
 * come in pairs are described once, for the left side, and doubled by Both or StickBoth. Some
 * small ones are left out when the sculptor makes the far version.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Details that are added to the bodies of cars: lamps, bumpers, mirrors, plates and light bars.</summary>
internal static class CarTrim
{
    public static void Grille(Sculptor s, float half, float low, float high, Finish finish) =>
        s.Stick(View.Front, finish, 0.3f, P(-half, low), P(half, low), P(half * 0.92f, high), P(-half * 0.92f, high));

    /// <summary>
    /// The lamp reaches from 0.16 behind z to 0.04 in front of it, so most of it is sunk into the
    /// body. Only the last band is glass.
    /// </summary>
    public static void RoundLamps(Sculptor s, float z, float x, float y, float radius) => s.Both(_ =>
        s.Lathe(new(x, y, z - 0.16f), Vector3.UnitZ, 10, band => band >= 2 ? HeadLamp : Chrome, (0, radius), (0.16f, radius * 1.08f),
            (0.18f, radius * 0.86f), (0.20f, radius * 0.3f)));

    /// <summary>
    /// Inner and outer are distances from the middle of the car, and outer must be the larger one,
    /// because their difference is the width.
    /// </summary>
    public static void TailLamps(Sculptor s, float low, float high, float inner, float outer) =>
        s.StickBoth(View.Rear, TailLamp, 0.26f, Sculptor.Rectangle(inner, low, outer - inner, high - low));

    /// <summary>
    /// Front and rear are the heights of the lower edges, not positions along the car.
    /// </summary>
    public static void Plates(Sculptor s, float front, float rear)
    {
        s.Stick(View.Front, White, 0.4f, Sculptor.Rectangle(-0.22f, front, 0.44f, 0.11f));
        s.Stick(View.Rear, White, 0.4f, Sculptor.Rectangle(-0.22f, rear, 0.44f, 0.11f));
    }

    /// <summary>A bumper with slanted corners. Round is the length of the slant.</summary>
    public static void Bumper(Sculptor s, float z, float y, float half, float high, Finish finish, float round = 0.20f)
    {
        // The sign of z tells the front from the rear, so z must not be 0. With z = 2 and the
        // usual round, the ends start at 1.64, the slant begins at 1.82 and the face is at 2.
        // Round must stay below 0.4, or the slant would begin behind the ends.
        float way = MathF.Sign(z), back = z - way * 0.36f, tip = z - way * round * 0.9f;
        s.Plate(y + high / 2, high, finish, 0.02f, P(-half, back), P(-half, tip), P(-half + round * 0.9f, z), P(half - round * 0.9f, z),
            P(half, tip), P(half, back));
    }

    /// <summary>Two doors at the back of a van, with a dark inside.</summary>
    public static void RearDoors(Sculptor s, float z, float half, float low, float high, Finish finish)
    {
        // From afar the doors themselves are left out, so this panel takes their colour. Near by
        // it is the dark inside that shows when they open.
        s.Stick(View.Rear, s.IsFar ? finish : Black, 0.3f, Sculptor.Rectangle(-half, low, half * 2, high - low));
        s.Both(side => s.Part(side > 0 ? "tail left" : "tail right", V(half, low, z), Vector3.UnitY, () =>
        {
            if (s.IsFar) return;
            // The door reaches from 0.01 to half, which leaves a slit of 0.02 between the two.
            s.Box(V(half / 2 + 0.005f, (low + high) / 2, z - 0.03f), V(half - 0.01f, high - low, 0.05f), finish);
            s.Beam(V(half * 0.12f, low + 0.1f, z - 0.07f), V(half * 0.12f, high - 0.1f, z - 0.07f), 0.03f, 0.03f, Steel);
        }, 1.9f));
    }

    /// <summary>The edges of doors, mirrors and wipers. Rear and front are the ends of the doors, and belt is the height of their windows.</summary>
    public static void DoorsAndMirrors(Sculptor s, float rear, float front, float belt, float half, float middle = float.NaN)
    {
        Lines(s, rear, front, belt, middle);
        s.Both(_ =>
        {
            s.Beam(new(half * 0.88f, belt + 0.04f, front - 0.04f), new(half + 0.06f, belt + 0.10f, front - 0.06f), 0.05f, 0.04f, Black);
            // The housing narrows towards the front, from 0.15 to 0.09, and begins 0.02 outside
            // the body, where the arm above holds it.
            s.Loft([[new(half + 0.02f, belt + 0.06f, front - 0.09f), new(half + 0.17f, belt + 0.07f, front - 0.11f),
                new(half + 0.17f, belt + 0.17f, front - 0.11f), new(half + 0.02f, belt + 0.17f, front - 0.09f)],
                [new(half + 0.04f, belt + 0.08f, front - 0.01f), new(half + 0.13f, belt + 0.09f, front - 0.03f),
                    new(half + 0.13f, belt + 0.15f, front - 0.03f), new(half + 0.04f, belt + 0.15f, front - 0.01f)]],
                    (_, side) => side < 0 ? Chrome : Paint, capEnd: true);
        });
    }

    /// <summary>
    /// A middle of NaN means that there is no third line. It needs IsNaN, since NaN is not equal
    /// even to itself.
    /// </summary>
    public static void Lines(Sculptor s, float rear, float front, float belt, float middle = float.NaN)
    {
        if (s.IsFar) return;
        foreach (var z in (float[])[rear, front, middle])
            if (!float.IsNaN(z)) s.StickBoth(View.Left, PaintDark, 0.35f, Sculptor.Rectangle(z - 0.008f, 0.30f, 0.016f, belt - 0.29f));
    }

    /// <summary>
    /// Z is the open rear end; the pipe runs 0.3 forward from there, under the car.
    /// </summary>
    public static void Exhaust(Sculptor s, float z, float x) => s.Tube(Chrome, 0.04f, 7, new(x, 0.27f, z + 0.3f), new(x, 0.27f, z));

    public static void LightBar(Sculptor s, Vector3 at, float wide)
    {
        s.Keep(() => // the light bar must be visible from afar, because it marks the police
        {
            if (!s.IsFar) s.Box(at + new Vector3(0, 0.02f, 0), new(wide, 0.05f, 0.28f), Black);
            if (!s.IsFar) s.Box(at + new Vector3(0, 0.09f, 0), new(wide * 0.16f, 0.11f, 0.24f), White);
            // Each beacon covers 0.09 to 0.49 of the width from the middle, just clear of the
            // white part, which ends at 0.08. Red is on the left.
            s.Both(side => s.Box(at + new Vector3(wide * 0.29f, 0.10f, 0), new(wide * 0.40f, 0.13f, 0.26f), side > 0 ? RedBeacon : BlueBeacon, 0.025f));
        });
    }
}
