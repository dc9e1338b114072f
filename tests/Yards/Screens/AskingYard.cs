/*
 * Plays the prompts for stars, free currency and a weapon on trial, and the info page, against a
 * small game kept in the fields of the class. Build answers the game's services from those fields
 * and puts the inactive pages on one canvas. Each test then sets fields, opens a page, taps keys,
 * and compares balances, opened addresses and visible pages. The service answers read the fields
 * at the moment of the call, so a test can change money or the quest state halfway through.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>The prompts that want something from the player, or give him something for nothing.</summary>
[Yard("Asking")]
public sealed class AskingYard : Yard
{
    private const string Gun = "Weapon/Rifle/MA";

    private readonly List<string> shown = [];
    private readonly Dictionary<string, int> things = [];
    private readonly ShortMemory memory = new();
    private readonly RateUsUIController rating = new() { storeAddress = "https://store.example.org/game", OstrelMail = "hello@ostrel.example.org", productName = "Zelkor" };
    private readonly GameRewardUiController reward = new() { acquaintance = 1 };
    private Canvas canvas = null!;
    /// <summary>
    /// The callback of the clip that was started. Nothing sets it back to null, so IsRewardReady
    /// answers false from the first clip to the end of the test; the test calls it by hand to end
    /// the clip.
    /// </summary>
    private Action<AdsResult>? video;
    private int gems, money, questions;
    private string currency = SelectiveStringTagsContainer.DefaultCurrency;
    private bool isInQuest;

    protected override void Build(Scene scene)
    {
        StandIn.Of<IAdsManager>(("IsRewardReady", _ => video is null), ("RunRewardAds", given => video = (Action<AdsResult>?)given[0]));
        StandIn.Of<IQuestManager>(("HasQuest", _ => isInQuest));
        StandIn.Of<IStation>();
        // ChangeItemCount takes a difference and SetItemCount a total: a change of -2500 on 3000
        // leaves 500. Both go through SetCount, so a balance has one place where it is kept.
        StandIn.Of<IStorageManager>(("ChangeItemCount", given => SetCount((string)given[0]!, CountOf((string)given[0]!) + (int)given[1]!)),
            ("GetItemCount", given => CountOf((string)given[0]!)), ("SetItemCount", given => SetCount((string)given[0]!, (int)given[1]!)),
            ("GetAmmoTypeCartridge", static given => "Clip:" + given[0]));
        StandIn.Of<IDatabaseManager>(("GetAllInfoByType", _ => new List<RadioStationInfo>()),
            ("GetInfo", given => (string)given[0]! == Gun ? new RangeWeaponInfo { weaponName = Gun, currencyName = currency, currencyPrice = 5000, ammoType = "Ammo/5.56", cartridgeClipSize = 30 } : SmallRecords.Currencies.entities.First(one => one.GetName() == (string)given[0]!)));
        StandIn.Of<IYesNoView>(("OpenWithSpecificConfig", _ => questions++));
        canvas = new Canvas();
        scene.AddBeans("Asking", o =>
        {
            o.Add(canvas);
            o.Add(new PanelManager());
            o.Add(memory);
            o.Add(rating);
            o.Add(reward);
            o.Add(new WeaponTestOfferPanelUIController());
            foreach (var page in (Element[])[RatePanel.Make(), FreeCurrencyPage.Make(), InfoPage.Make(), WeaponOffer.Make()])
            {
                canvas.Add(page);
                // The pages start inactive, which is why the searches below pass inactive: true.
                page.Object.IsActive = false;
            }
        });
        // Addresses are noted instead of opened, and true tells the caller that it worked.
        scene.World.Part<App>().Opener = address =>
        {
            shown.Add(address);
            return true;
        };
    }

    [Fact]
    public void After_the_third_reward_he_is_asked_for_stars_but_not_in_the_middle_of_a_quest_or_when_he_has_just_arrived()
    {
        // No frame runs between these three rewards, so even the third comes too soon after
        // arrival. After the 1.5 seconds below, the quest alone holds the question back: the same
        // call gives false inside it and true once the flag is cleared.
        for (var i = 0; i < 3; i++) Assert.False(IsAskedAfterReward());
        Run(1.5f);
        isInQuest = true;
        Assert.False(IsAskedAfterReward());
        isInQuest = false;
        Assert.True(IsAskedAfterReward());
    }

    private bool IsAskedAfterReward()
    {
        reward.OnOpen();
        reward.OnClose();
        // No frame runs between closing the reward and this look, so the question has to be open
        // by the time OnClose returns.
        return canvas.Object.Find<RateUsView>(inactive: true)!.IsActive();
    }

    [Theory]
    [InlineData(Keys.R, false, 1)] // five stars: the store
    [InlineData(Keys.Enter, true, 0)] // once too often
    [InlineData(Keys.N, false, 0)] // for good
    public void Whoever_is_asked_for_stars_answers_with_one_key(Keys key, bool isAskedAgain, int pages)
    {
        Open<RateUsView>();
        Tap(key);
        // LoadValue gets true as its fallback, so the Enter case also holds if nothing was
        // written, while R and N must have stored false.
        Assert.Equal((isAskedAgain, pages), (memory.LoadValue(RateKeyContainer.NeedShowRateUs, true), shown.Count));
        Assert.False(canvas.Object.Find<RateUsView>(inactive: true)!.IsActive());
    }

    [Fact]
    public void Few_stars_become_a_letter()
    {
        var view = Open<RateUsView>();
        view.SetStars(2);
        view.Rate();
        view.SendComment(); // Nothing is written yet.
        Assert.Empty(shown);
        view.commentField.Value = " More cats & dogs, 100% + ";
        view.SendComment();
        // The text is trimmed and then escaped as a whole. A bare & would end the body after
        // "cats", and a bare % would be read as the start of an escape, hence %26 and %25.
        Assert.Equal(["mailto:hello@ostrel.example.org?subject=Zelkor&body=More%20cats%20%26%20dogs%2C%20100%25%20%2B"], shown);
        Assert.False(memory.LoadValue(RateKeyContainer.NeedShowRateUs, true));
    }

    [Fact]
    public void A_clip_is_paid_once_and_in_the_currency_for_which_it_was_watched()
    {
        var panel = Open<FreeCurrencyPanel>();
        panel.Open(FreeCurrencyTab.Gems);
        Tap(Keys.Enter);
        Tap(Keys.Enter);
        // The tab changes while the clip still runs, so a payment that looked at the open tab
        // would give money. The ten must arrive as gems, the tab on which Enter was pressed, and a
        // skipped clip pays nothing.
        panel.Open(FreeCurrencyTab.Credits);
        video!(AdsResult.Skipped);
        Assert.Equal((0, 0), (money, gems));
        video(AdsResult.Finished);
        Assert.Equal((0, 10), (money, gems));
    }

    [Theory]
    [InlineData(555, Keys.Enter, 555, 0)] // nothing to decide
    [InlineData(3000, Keys.Enter, 500, 0)]
    [InlineData(3000, Keys.Escape, 3000, 1)]
    public void A_gun_on_trial_is_kept_by_whoever_can_pay_and_given_back_with_one_key_by_whoever_cannot(int owned, Keys key, int left, int asked)
    {
        var offer = canvas.Object.Find<WeaponTestOfferPanelView>(inactive: true)!;
        offer.Open(new() { itemName = Gun, discount = 0.5f });
        // The balance changes after Open, so the panel has to compare it again in the next frame.
        // Half of 5000 is 2500: with 555 the missing panel shows and Enter just closes the offer;
        // with 3000 Enter leaves 500.
        money = owned; // by the quest, a moment later
        World.Frame();
        Assert.Equal(owned < 2500, offer.missingPanel.Object.IsActive);
        Tap(key);
        // Escape with enough money raises a question that nobody answers here, so the offer must
        // still be open behind it.
        Assert.Equal((left, asked, asked > 0), (money, questions, offer.IsActive()));
        // A purchase fills the clip and adds as many spare rounds, 30 of each; without one both
        // counts stay at 0.
        var rounds = left < owned ? 30 : 0;
        Assert.Equal((rounds, rounds), (CountOf("Clip:" + Gun), CountOf("Ammo/5.56")));
    }

    [Theory]
    [InlineData(SelectiveStringTagsContainer.Gems, true)]
    [InlineData(SelectiveStringTagsContainer.DefaultCurrency, false)]
    public void Whoever_lacks_gems_reads_that_one_earns_them(string price, bool reads)
    {
        // GetInfo reads this field when asked, so it is set before the offer opens. Both balances
        // are 0, so the gun is too dear in either currency and just the hint differs.
        currency = price;
        var offer = canvas.Object.Find<WeaponTestOfferPanelView>(inactive: true)!;
        offer.Open(new() { itemName = Gun, discount = 0.5f });
        World.Frame();
        Assert.Equal(reads, offer.missingPanel.Object.FindAll<Text>().Any(static text => text.Value.Contains("pay gems")));
    }

    [Fact]
    public void Who_made_the_game_is_told_again_at_each_visit_and_never_twice()
    {
        var page = Open<InfoView>();
        var lines = page.contentTransform.Object.Children.Count;
        Assert.Equal(4, lines);
        page.Close();
        World.Frame();
        page.Open();
        World.Frame();
        // Opening again must not append to the lines of the first visit: a second set would make 8
        // instead of 4.
        Assert.Equal(lines, page.contentTransform.Object.Children.Count);
    }

    private int CountOf(string id) => id switch
    {
        SelectiveStringTagsContainer.Gems => gems,
        SelectiveStringTagsContainer.DefaultCurrency => money,
        _ => things.GetValueOrDefault(id),
    };

    /// <summary>
    /// Returns the new count as an object because the service answers are untyped. An id that was
    /// never set counts as 0 in CountOf, so items need no preparation.
    /// </summary>
    private object SetCount(string id, int count) => id switch
    {
        SelectiveStringTagsContainer.Gems => gems = count,
        SelectiveStringTagsContainer.DefaultCurrency => money = count,
        _ => things[id] = count,
    };

    private T Open<T>() where T : BaseView
    {
        // Runs one frame after opening, so that the page has been updated once before a test taps
        // a key.
        var view = canvas.Object.Find<T>(inactive: true)!;
        view.Open();
        World.Frame();
        return view;
    }
}
