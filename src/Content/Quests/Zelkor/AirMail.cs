using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>Letters for the island are thrown out of a plane. You jump after them, and deliver those that you catch on the way down.</summary>
internal static class AirMail
{
    private const int Letters = 12;
    private const string Parachute = "Item/Parachute/Controllable";

    private static readonly Spot Plane = new(new(-479, 230, -734), 156);
    private static Spot Gate => Spot.Before("Skyport 7", 4);
    private static Spot Door => Spot.At(-348, 1109);

    /// <summary>The landing place beside the door, where the tower is not in the way.</summary>
    private static Spot Landing => Spot.At(-354, 1099);

    /// <summary>The plane does not land.</summary>
    private static readonly Template PostPlane = Marks.Leaving("Post plane", Aircraft.Propeller, speed: 34, climb: 0.12f);

    public static readonly Story Story = new("Additional/Parashute", "Air Mail",
        "Whoever lives on Gull Island opens the door to the post. Twelve letters leave the plane before you do.")
    {
        Start = static () => Gate,
        After = ["Main/2"],
        IsRepeatable = true,
        Steps = static () =>
        [
            Talk(Ola.Says("The post for Gull Island goes by air. It is not landed."), You.Says("What is it?"),
                Ola.Says("Dropped. Take a parachute. It is insured, and so are you.")),
            GoTo(Gate, onFoot: true).Errand("Go to Skyport 7 on foot."), // the plane does not take cars
            Pack(Parachute, unfit: "Item/Parachute/Infantry"), // the post spares the round ones that he may have bought
            Put(PostPlane, Plane.Moved(9, 4)),
            TakeTo(Plane),
            CatchOnTheWayDown(Marks.Letter, 10, Marks.LetterReach, Landing, "That's enough post. Let go: the parachute knows the mayor's door.",
                [.. Enumerable.Range(1, Letters).Select(static i => Falling((float)i / Letters))])
                .Errand("Open the parachute and steer through the letters. They fall with you."),
            GoTo(Door, onFoot: true).Errand("Take what you caught to the mayor's door."),
            Talk(Huyuchi.Says("You're the first letter that knocked."), You.Says("I'm looking for the inhabitants."), Huyuchi.Says("Speaking.")),
        ],
        // The first star takes no letter at all.
        Stars = [new(0, Pay(200, 60), Pay(40, 15)), new(60, Pay(300, 60), Pay(60, 15)), new(120, Pay(500, 100, Parachute, Parachute, Parachute), Pay(90, 25))],
    };

    /// <summary>
    /// The place of a letter. They lie along a gentle curve towards the door, and the first comes late enough for the player to look round.
    /// </summary>
    private static Vector3 Falling(float share) =>
        Plane.Moved(42 + share * 230, MathF.Sin(share * 9) * 28).Place - Vector3.UnitY * (70 + share * 100);
}
