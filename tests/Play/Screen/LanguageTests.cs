/*
 * Puts the game into a state, changes its language and window size, and compares the pixel boxes
 * of texts, key caps and panels with the boxes around them and with each other. Each test has
 * EachWindow call a measuring function once per size and gather what it finds in the shared
 * faults. Faults, Covered and Overlaps do the measuring. The language has to be set before a text
 * is made or measured. The set is asserted only at the end, so one run lists all that lacks room.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>No text leaves its box, on any screen, in any language, in windows of any size.</summary>
public sealed class LanguageTests : IDisposable
{
    /// <summary>The smallest window that there is, the usual one, and a whole screen.</summary>
    private static readonly (int Width, int Height)[] windows = [(960, 540), (1280, 720), (1920, 1080)];

    /// <summary>
    /// xUnit makes a new instance for each test, so each gets a folder and a game of its own.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly Game game;
    private readonly SortedSet<string> faults = [];

    public LanguageTests() => game = new(data, SceneNames.Menu);

    public void Dispose()
    {
        // The game ends first, so that its folder is not deleted while it still runs.
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Every_screen_has_room_for_every_language()
    {
        game.Run(1);
        Look("Menu");
        GlobalContext.Instance.GetBean<IGameModeManager>().ContinueGame();
        game.Run(12);
        game.Desert();
        Look("City");
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>What is seen only once it is chosen: each thing in the shop and each skill. Nearly all that ever lacked room did so in the smallest window.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whatever_one_can_choose_has_room_for_every_language(bool isOwned) => ChooseAll(windows[..1], isOwned);

    /// <summary>
    /// Takes the two sizes that the theory above leaves out, 1280x720 and 1920x1080, and only with
    /// everything owned.
    /// </summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Whatever_one_can_choose_has_room_in_larger_windows() => ChooseAll(windows[1..], isOwned: true);

    /// <param name="isOwned">More can be done with a thing that one has.</param>
    private void ChooseAll((int Width, int Height)[] windows, bool isOwned)
    {
        // The parameter hides the field of the same name, so only the sizes handed in are
        // measured.
        game.Run(1);
        GlobalContext.Instance.GetBean<IGameModeManager>().ContinueGame();
        game.Run(8);
        game.Desert();
        var languages = GlobalContext.Instance.GetBean<LocalizationManager>();
        var shop = game.World.Scenes.FindAll<ShopView>(inactive: true).First(view => view.IsAlive);
        var skills = game.World.Scenes.FindAll<SkillView>(inactive: true).First(view => view.IsAlive);
        if (isOwned)
            foreach (var item in GlobalContext.Instance.GetBean<IDatabaseManager>().GetAllInfoByType<ShopItemInfo>()) game.Ask<IStorageManager>().SetItemCount(item.GetName(), 1, false);
        foreach (var language in languages.GetAvaibleLanguages())
        {
            languages.ChangeLanguage(language);
            shop.Open();
            foreach (var shelf in shop.itemTypeButtons)
            {
                shop.OnItemTypeButtonClick(shelf.category);
                game.Run(0.05f);
                // ToArray fixes the items before the first is chosen, so the loop does not depend
                // on the tiles staying as they are.
                foreach (var item in Shown<ItemViewButton>(shop).Select(tile => tile.GetItemInfo()).ToArray()) Choose(shop, () => shop.Look(item), $"{language}, {item}");
            }
            shop.Close();
            game.Run(0.05f);
            skills.Open();
            foreach (var tab in skills.skillTypeButtons)
            {
                tab.button.Click();
                game.Run(0.05f);
                foreach (var tile in Shown<SkillViewButton>(skills).ToArray()) Choose(skills, tile.button.Click, $"{language}, {tile.Info!.Name}");
            }
            skills.Close();
            game.Run(0.05f);
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        // Tiles that are hidden, by themselves or by a parent, are left out, as nobody could
        // choose them.
        static IEnumerable<T> Shown<T>(BaseView view) where T : Component => view.Object.FindAll<T>().Where(tile => tile.Object.IsActiveInHierarchy);

        // The choice is made once and then measured at each size; EachWindow resizes without
        // choosing again.
        void Choose(BaseView view, Action choose, string name)
        {
            choose();
            EachWindow(windows, name, () => Faults(view));
        }
    }

    [Fact]
    public void The_cards_of_the_map_have_room_for_every_quest_and_house()
    {
        game.Run(1);
        var (languages, map) = (GlobalContext.Instance.GetBean<LocalizationManager>(), game.World.Scenes.Find<MapView>(inactive: true)!);
        foreach (var language in languages.GetAvaibleLanguages())
        {
            languages.ChangeLanguage(language);
            map.Open();
            foreach (var story in Lines.Stories) Show(new QuestRewardMapInfo { Name = languages.Translate(story.Write().TitleKey) });
            foreach (var house in (string[])["Farm", "College", "Lighthouse", "Stadium"]) Show(new PropertyMapInfo { Name = languages.Translate($"Property/{house}") });
            map.Close();

            // The language is label enough, as Faults quotes the text that lacks room.
            void Show(IBaseMapInfo card)
            {
                map.ShowInfoPanel(card);
                EachWindow(windows, $"{language}", () => Faults(map.cards));
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>An offer and long remarks, while every corner is full, and the reason of an arrest.</summary>
    [Fact]
    public void What_comes_over_the_game_finds_room()
    {
        // Past the menu, where a parcel would wait.
        game.World.Scenes.Load(SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
        game.Desert();
        var (languages, wallet, offers, hud) = (GlobalContext.Instance.GetBean<LocalizationManager>(), game.Ask<IStorageManager>(), (ActivityOfferPanel)game.Ask<IActivityOfferPanel>(), game.World.Scenes.Find<CommonGameView>()!);
        var (dare, dark) = (game.World.Scenes.Find<ChallengeInfoPanel>()!, game.World.Scenes.Find<BlackoutPanelView>(inactive: true)!);
        foreach (var item in (string[])["Item/Parachute/Infantry", "Item/SmallMedkit", "Item/Armor", "Item/StaminaKit"]) wallet.SetItemCount(item, 499, false);
        game.Ask<ISlotsManager>().EquipItem("Item/Parachute/Infantry");
        dare.panel.Show();
        foreach (var language in languages.GetAvaibleLanguages())
        {
            languages.ChangeLanguage(language);
            var texts = GameTexts.In(language);
            // Fills {0} to {3} with 12, 12, 1 and 30. A translation that asks for {4} would throw
            // here.
            dare.infoText.Value = string.Format(null, texts["KnockDownChallengeMessage"], 12, 12, 1, 30);
            game.Ask<ICommonGameUIController>().CreateInGameLocalisationMessage("~Taxi radio~: ~Car 12, the driver is here with me. Who is this?~", MessageType.Undefined, null, 0);
            game.Run(0.5f);
            // He stands where a quest begins.
            Assert.True(offers.panel.Object.IsActiveInHierarchy);
            // The function runs anew for each size, so messages that have come or gone since are
            // found again. Faults checks texts against the boxes they stand in, Covered checks the
            // display's texts against the panel and messages laid over them.
            EachWindow(windows, $"{language}, the game", () => Faults(hud, offers)
                .Concat(Covered(hud, [offers.panel, .. hud.Object.FindAll<InGameMessage>().Select(static message => message.messageBody)])));
            game.Show($"crowded {language}");
            // MaxBy takes the crime with the most characters: of 20, 35 and 28 it is the one with
            // 35. It stands for the shorter ones, which are not tried.
            dark.MakeScreenDark(10, $"{languages.Translate("Player/Busted")}\n{texts.Where(static line => line.Key.StartsWith("Crime/", StringComparison.Ordinal)).MaxBy(static line => line.Value.Length).Value}", 0.01f);
            EachWindow(windows, $"{language}, an arrest", () => Faults(dark));
            dark.Close();
            game.Run(4);
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>At the lower edge of the screen lie the map, the hints for keys, and what he holds, whatever he sits in.</summary>
    [Fact]
    public void No_hint_for_a_key_lies_under_a_panel_in_any_vehicle()
    {
        game.World.Scenes.Load(SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
        game.Desert();
        var (player, actors, traffic) = (game.Ask<IPlayerManager>(), game.Ask<ICurrentActorProcessor>(), game.Ask<ITrafficManager>());
        var (languages, hud) = (GlobalContext.Instance.GetBean<LocalizationManager>(), game.World.Scenes.Find<CommonGameView>()!);
        traffic.AreStreetsClosed = true;
        ((Behaviour)traffic).IsEnabled = true;
        player.FreezeHp(true);
        foreach (var item in (string[])["Item/Parachute/Infantry", "Item/SmallMedkit", "Item/Armor", "Item/StaminaKit", "Item/RepairKit"])
            game.Ask<IStorageManager>().SetItemCount(item, 200, false);
        game.Ask<ISlotsManager>().EquipItem("Item/Parachute/Infantry");
        // Hidden rows are taken as well, since the list is made once, and LookAt and Overlaps ask
        // each time which are active.
        var rows = game.World.Scenes.FindAll<BetweenCorners>(inactive: true).ConvertAll(static row => row.Need<Element>());
        HashSet<string> known = [];
        foreach (var info in game.Ask<IDatabaseManager>().GetAllInfoByType<VehicleInfo>())
        {
            var (isBoat, ahead) = (info is ShipInfo, Maths.Euler(0, info is ShipInfo ? 0 : 90, 0));
            var place = isBoat ? new Vector3(290, -2, 1000) : new(-560, 0.2f, -1214);
            // The step to the side is turned along with the vehicle, so he stands at the same side
            // of it whether it is turned by 0 degrees, as a ship is, or by 90.
            player.TeleportPlayer(place + Vector3.Transform(new(-info.VehicleDimensions.X / 2 - 1.1f, isBoat ? 2 : 0.1f, 0.4f), ahead), ahead * Maths.Euler(0, 90, 0), isForceTeleport: true);
            game.Run(1);
            game.ClearGround(place, 400, all: true);
            game.AddVehicle(info.GetName(), place + Vector3.UnitY * 0.1f, ahead);
            game.Run(0.8f);
            LookAt("before");
            game.Tap(Keys.F);
            LookAt("at the door of");
            game.Until(player.IsPlayerCarDrive, within: 9, info.GetName());
            game.Hold(Keys.W);
            game.Run(2.5f);
            LookAt("at the wheel of");
            game.LetGo(Keys.W);
            // The condition itself taps F. It looks first whether he is out, because one more tap
            // would take him back in.
            game.Until(() =>
            {
                if (!player.IsPlayerCarDrive()) return true;
                game.Tap(Keys.F, 0.5f);
                return false;
            }, within: 9, "The way out");

            void LookAt(string where)
            {
                // Most vehicles have the same hints.
                var hints = string.Join(", ", rows.Where(static row => row.Object.IsActiveInHierarchy).SelectMany(static row => Seen(row)).Select(static text => text.Value));
                // Add gives false for a row of hints already met, and the long round through
                // languages and sizes is left out.
                if (!known.Add(hints)) return;
                foreach (var language in languages.GetAvaibleLanguages())
                {
                    languages.ChangeLanguage(language);
                    game.Run(0.1f);
                    // Two more sizes are tried; 1024x768 is 4:3, while the other four are 16:9.
                    EachWindow([.. windows, (1024, 576), (1024, 768)], $"{where} {info.GetName()}, {language}", Overlaps);
                }
                // The wording of the hints is the key in known, so it has to be read in the same
                // language each time; otherwise the same row would seem new.
                languages.ChangeLanguage(LanguageType.En);
                game.Show($"{where} {info.GetName()}".Replace('/', '-'));
            }
        }
        // Without hints on the screen no overlap could be found, so at least 13 different rows
        // must have been seen for the test to mean anything.
        Assert.True(faults.Count == 0 && known.Count > 12, $"{known.Count} rows of hints. {string.Join("\n", faults)}");

        IEnumerable<string> Overlaps()
        {
            var hands = hud.Need<HudScreen.HandsFull>();
            Element[] panels = [hud.Object.Find("Vitals")!.Need<Element>(), hands.Lowest!, hands.Supplies,
                .. game.World.Scenes.FindAll<DrivingView>().Select(static view => view.radioPanel)];
            // Two boxes overlap only if they do so both across and up and down. Touching is
            // allowed: hints from 100 to 300 and a panel from 300 on do not count, as 300 > 300 is
            // false. Rows no wider than 60 are passed over.
            return from row in rows
                where row.Object.IsActiveInHierarchy && row.Size.X > 60
                let hints = row.Pixels
                from panel in panels
                let other = panel.Pixels
                where panel.Object.IsActiveInHierarchy && hints.Min.X < other.Max.X && hints.Max.X > other.Min.X && hints.Min.Y < other.Max.Y && hints.Max.Y > other.Min.Y
                select $"{string.Join(", ", Seen(row).Select(static text => text.Value))} at {hints} and {panel.Object.Name} at {other}";
        }
    }

    /// <summary>
    /// The short run after the resize lets the layout follow before look measures. The last size
    /// stays, so what the caller does next, screenshots included, happens in that window.
    /// </summary>
    private void EachWindow((int Width, int Height)[] windows, string name, Func<IEnumerable<string>> look)
    {
        foreach (var (width, height) in windows)
        {
            game.World.Part<Canvases>().Resize(width, height);
            game.Run(0.04f);
            foreach (var fault in look()) faults.Add($"{name}, {width}x{height}: {fault}");
        }
    }

    private void Look(string scene)
    {
        var languages = GlobalContext.Instance.GetBean<LocalizationManager>();
        // A text is reported as left in English only if it is a whole entry in the first set and
        // not in the second. One put together from several entries, or with a number filled in, is
        // as a rule in neither and passes.
        var (english, russian) = (TextsIn(LanguageType.En), TextsIn(LanguageType.Ru));
        foreach (var language in languages.GetAvaibleLanguages())
        {
            languages.ChangeLanguage(language);
            foreach (var view in game.World.Scenes.FindAll<BaseView>(inactive: true).ToArray())
            {
                // The array is taken before its first view opens, so one may be gone by the time
                // its turn comes.
                if (!view.IsAlive) continue;
                // Only NotSupportedException and KeyNotFoundException skip the view; any other
                // ends the test.
                try { view.Open(); }
                catch (Exception problem) when (problem is NotSupportedException or KeyNotFoundException)
                {
                    // It opens only with something to say, and must not lie over the others half open.
                    if (view.IsActive()) view.Close();
                    continue;
                }
                var name = $"{scene}, {view.GetType().Name}";
                game.Run(0.1f);
                EachWindow(windows, $"{name}, {language}", () => Faults(view));
                // Names stay as they are; in Russian, everything else looks different.
                if (language == LanguageType.Ru)
                    foreach (var text in Seen(view).Where(text => english.Contains(text.Value) && !russian.Contains(text.Value))) faults.Add($"{name}: \"{text.Value}\" is left in English");
                game.Show($"{name} {language}");
                view.Close();
                game.Run(0.05f);
            }
        }
        languages.ChangeLanguage(LanguageType.En);
    }

    private static HashSet<string> TextsIn(LanguageType language)
    {
        var texts = new Dictionary<string, string>();
        var files = new LocalizationFileManager(GameTexts.Find);
        files.InitLocalizationFiles();
        files.FillLanguageDictionary(language, texts);
        return [.. texts.Values];
    }

    private static List<Text> Seen(Component screen) => [.. screen.Object.FindAll<Text>().Where(text => text.Value.Length > 0 && text.Object.IsActiveInHierarchy)];

    private static IEnumerable<string> Faults(params Component[] screens)
    {
        // What is still on its way has its box where it will be.
        foreach (var arrival in screens.SelectMany(static screen => screen.Object.FindAll<Arrival>())) arrival.Need<Element>().Nudge(0, 0);
        var seen = screens.SelectMany(Seen).ToList();
        foreach (var key in screens.SelectMany(static screen => screen.Object.FindAll<KeyCap>()).Where(static key => key.Object.IsActiveInHierarchy))
            if (FindBroken(key.Element, key.Element.Pixels) is { } panel) yield return $"The key {key.Object.Name} stands out of {PathOf(panel)}";
        foreach (var text in seen)
        {
            var (words, room) = (text.Words, text.Element.Pixels);
            // Only sizes are compared here, with 3 pixels to spare: in a box 100 wide, words of
            // 103 pass and 104 do not. Words that fit but stand in the wrong place are left to
            // FindBroken.
            if (words.Max.Y - words.Min.Y > room.Max.Y - room.Min.Y + 3 || words.Max.X - words.Min.X > room.Max.X - room.Min.X + 3)
                yield return $"\"{text.Value}\" has {room.Max - room.Min} and needs {words.Max - words.Min}";
            if (FindBroken(text.Element, words) is { } box) yield return $"\"{text.Value}\" stands out of {PathOf(box)}";
            // Only texts before this one are taken, so a pair is reported once and no text is
            // compared with itself.
            foreach (var other in seen.TakeWhile(one => one != text && one.Object.FindUp<ScrollArea>() is null))
            {
                var (min, max) = other.Words;
                // Boxes may overlap by 3 pixels across or 5 up and down. Words that begin at 98
                // beside others that end at 100 pass, since 101 < 100 is false; beginning at 96
                // they are a fault, if they also overlap in height.
                if (words.Min.X + 3 < max.X && min.X + 3 < words.Max.X && words.Min.Y + 5 < max.Y && min.Y + 5 < words.Max.Y)
                    yield return $"\"{text.Value}\" is written over \"{other.Value}\"";
            }
        }
    }

    /// <summary>Whatever a plate lies on that comes over a screen.</summary>
    private static IEnumerable<string> Covered(Component screen, IEnumerable<Element> plates) =>
        from plate in plates
        let own = plate.Object.FindAll<Text>()
        from text in Seen(screen)
        let words = text.Words
        where !own.Contains(text) && words.Min.X < plate.Pixels.Max.X && words.Max.X > plate.Pixels.Min.X && words.Min.Y < plate.Pixels.Max.Y && words.Max.Y > plate.Pixels.Min.Y
        select $"\"{text.Value}\" lies under {PathOf(plate)}";

    /// <summary>The innermost box that something reaches out of. Marks hang free.</summary>
    private static Element? FindBroken(Element inside, (Vector2 Min, Vector2 Max) place)
    {
        // Starts at the element itself and climbs parent by parent, so the first box found broken
        // is the innermost. The climb ends without a find where there is no further Element or
        // canvas, and at a scroll area, whose content may be longer than what it shows.
        for (var above = inside; above?.Canvas is not null && !IsScrolled(above); above = above.Object.Parent?.Find<Element>())
        {
            // A free box ends the climb, and what lies above it is not asked; the boxes below it
            // have been checked by then.
            if (above.IsFree) return null;
            var (min, max) = above.Pixels;
            if (place.Min.X < min.X - 3 || place.Min.Y < min.Y - 3 || place.Max.X > max.X + 3 || place.Max.Y > max.Y + 3) return above;
        }
        return null;
    }

    private static bool IsScrolled(Element element) => element.Object.Find<ScrollArea>() is not null;

    private static string PathOf(Component part)
    {
        var path = "";
        // Each parent is put in front, so the path reads from the root down and ends in a slash:
        // "Label/", then "Panel/Label/".
        for (var at = part.Object; at is not null; at = at.Parent) path = $"{at.Name}/{path}";
        return path;
    }
}
