using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Displays of the player's money, gems and level, which are always up to date.</summary>
internal static class Owned
{
    /// <param name="outlivesScenes">Whether the display also lives on while scenes change, as in the menus.</param>
    public static Element Purse(bool outlivesScenes)
    {
        var gems = Gems("0").Pad(32, 0, 0, 0);
        return Row(0, Counted(Cash("0"), "Currency/Money", outlivesScenes), Counted(gems, "Currency/Gems", outlivesScenes, gems));
    }

    public static Element Level(bool outlivesScenes) => Counted(
        Row(16, Icon("rank", 34, Colours.Cream), Text("Level", Letters.Label, Colours.Cream),
            Text("1", Letters.Number, Colours.Cream).Named("Amount")), "Currency/Level", outlivesScenes);

    /// <summary>A number that counts up to a new amount.</summary>
    private static Element Counted(Element shown, string currency, bool outlivesScenes, Element? hiddenWithoutAny = null) =>
        Column(0, shown).With(new AmountDisplay
        {
            amountText = shown.Object.Find("Amount")!.Need<Text>(),
            type = currency,
            line = hiddenWithoutAny,
            isGlobalContext = outlivesScenes,
            numberOfValueChangeIterations = 18,
            valueChangeDuration = Motion.Count,
        });
}
