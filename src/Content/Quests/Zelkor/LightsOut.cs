using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// You switch the lighthouse off to see who complains. But an unlit lighthouse belongs to anybody who finds it, and some people come to take it.
/// </summary>
internal static class LightsOut
{
    private static Spot Tower => Spot.Before("Cape Light", 9);

    /// <summary>The top of the airfield's tower, looking at the lighthouse.</summary>
    private static Spot Island => new(new(-333.4f, 31.8f, -1106), -61);

    private static Spot Lamp
    {
        get
        {
            var lot = TownGrowth.Town.Places.Find(static place => place.Kind == "lighthouse")!.Lot;
            return new(new(lot.Centre.X, 25.2f, lot.Centre.Y), lot.Yaw * Maths.ToDegrees);
        }
    }

    public static readonly Story Story = new("Main/2", "Lights Out",
        "A fight. On paper one person lives here, on Gull Island. A dark lighthouse should annoy them.")
    {
        Start = static () => Spot.Before("Cape Light", 7, -1, turned: 180),
        After = ["Main/1"],
        Steps = static () =>
        [
            Put(Marks.Hour("Evening at the light", 17.9f, latest: 4), default),
            Talk(Simon.Says("FORTY YEARS, AND THE SHIPS NEVER HIT A THING."), You.Says("Simon, those are buses. May I switch it off?"),
                Simon.Says("WHAT?"), You.Says("Thank you.")),
            // Officially this is the open sea, where the police do nothing.
            NothingIsACrime(true),
            Hide(NamedThings.NumberOf("Cape Light")),
            Put(Marks.Blanket, Lamp),
            StayNear(Tower, 45),
            Lend("Weapon/Heavy/Gravigun"), // he needs it to change the lamp
            Foes(("NPC/Tutorial/QuestNPC2", Tower.Opposite(16)), ("NPC/SimpleMan3WithGun", Tower.Opposite(18)), ("NPC/UrbanMan3", Tower.Opposite(20))),
            BeatThem().Errand("Jo's people want the lighthouse. Into the sea with them: hold the mouse button, let go.")
                .Remarks(Simon, "IS THAT A SHIP?", "TELL IT TO SIGNAL!", "IT SIGNALLED!"),
            // They appear behind the two kiosks, where the player does not see it.
            Foes(("NPC/Tutorial/QuestNPC2", Spot.At(-923.3f, 718.4f, 200)), ("NPC/SimpleMan3WithGun", Spot.At(-922, 719.9f, 200)),
                ("NPC/UrbanMan3", Spot.At(-922, 716.6f, 200)),
                ("NPC/SimpleMan3WithGun", Spot.At(-957.2f, 720.2f, 150)), ("NPC/SimpleMan3WithGun", Spot.At(-956, 722, 150))),
            BeatThem().Errand("An unlit lighthouse is wreckage, and wreckage is Jo's. Keep her people off it.").Remarks(Simon, "MORE SHIPS!",
                "MIND THE ROCKS!", "THAT ONE FOUND THEM.", "FORTY YEARS, AND NOW ALL AT ONCE!", "I SHOULD SWITCH IT OFF MORE OFTEN."),
            TakeWeaponBack(),
            Wait(4).Errand("Wait until somebody complains."),
            ShowByNight([(2.6f, Marks.Answer, Island)],
                new(4.6f, new(-992, 27, -726), new(-984, 29, -732), new(-930, 25, -774), new(-926, 24, -776)),
                new(4.5f, new(-480, 30, -1030), new(-440, 24, -1050), new(-333, 12, -1106), new(-333, 10, -1106))),
            Put(Marks.Answer, Island),
            GoWhereYouLike(),
            NothingIsACrime(false),
            Talk(You.Says("One light answered."), Simon.Says("A SHIP?"), You.Says("Somebody who wants it quiet.")),
            ClearAway(),
        ],
        Pays = [Pay(400, 140, "Clothes/Head/Hat/Hat2")],
    };
}
