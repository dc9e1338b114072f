/*
 * Opens in turn every page that has an amount display, changes gems and money while it is open,
 * and compares the visible amounts with the storage a second later. Faults are collected over all
 * pages, so one run names every page that lags.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What he owns, on every page that tells it, on a computer that draws four pictures a second.</summary>
public sealed class PurseTests() : CityPlay(rate: 4)
{
    [Fact]
    public void Every_page_shows_a_second_later_what_he_has_got_or_paid()
    {
        var storage = game.Ask<IStorageManager>();
        List<string> faults = [];
        foreach (var page in game.World.Scenes.FindAll<BaseView>(inactive: true).Where(static view => view.Object.Find<AmountDisplay>(inactive: true) is not null).ToArray())
        {
            if (page is WeaponModsView workshop) workshop.Open("Weapon/Pistol/G71");
            else page.Open();
            game.Run(0.5f);
            // Five changes without a frame between them, adding up to 5 gems and 35 of the
            // currency. A display that misses one, or stops at an earlier sum, shows a wrong
            // number.
            foreach (var change in (int[])[2, 2, 2, 2, -3])
            {
                storage.ChangeItemCount(SelectiveStringTagsContainer.Gems, change, false);
                storage.ChangeItemCount(SelectiveStringTagsContainer.DefaultCurrency, change * 7, false);
            }
            game.Run(1);
            faults.AddRange(page.Object.FindAll<AmountDisplay>()
                .Where(one => one.Object.IsActiveInHierarchy && one.amountText.Value != OstrelUtils.FormatNumber(storage.GetItemCount(one.type)))
                .Select(one => $"{page.GetType().Name} says {one.amountText.Value} {one.type} instead of {storage.GetItemCount(one.type)}"));
            page.Close();
            // One frame at four a second, so the page can go before the next one opens.
            game.Run(0.25f);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
