using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Every setting on one line, and beside them what the one in hand means. Changes act at once.</summary>
internal static class OptionsPage
{
    public static Element Make()
    {
        var view = new OptionsUIView { moveScreens = static moves => Motion.IsOff = !moves };
        var meanings = Layers();
        view.tabs = new Selection();
        view.panels =
        [
            Choices(4,
                About(Switch("Automatic first aid", out view.autoUseConsumables), "Medical kits and armour are used in time, without a key."),
                About(Choose("Language", out view.languageDropdown), "Everything you read changes at once.")),
            Choices(4,
                About(Choose("Quality", out view.graphicQualityDropdown), "How much of the city is drawn, and how finely. Choose less if the game stutters."),
                About(Switch("Full screen", out view.fullScreen), "Nothing but Port Marisol."),
                About(Switch("Moving screens", out view.movingScreens), "Menus and signs glide and count. Without it they are simply there.")),
            Choices(4,
                About(Switch("Sound", out view.soundSwitch), "Everything you hear."),
                About(Volume("Volume", out view.soundVolume), "Of the whole game."),
                About(Volume("Music", out view.musicVolume), "In the menu and at great moments."),
                About(Volume("Radio", out view.radioVolume), "In your car."),
                About(Volume("Voices", out view.voicesVolume), "What people call after you."),
                About(Volume("Effects", out view.effectsVolume), "Shots, engines and steps.")),
            Choices(4,
                About(Measured("Mouse speed", out view.cameraSensitivity, 0.5f, 2), "How far the view turns when you move the mouse."),
                About(Switch("Aim assist", out view.aimAssistSlider), "The crosshair stays a little with whoever you aim at.")),
        ];
        foreach (var panel in view.panels) panel.Object.Find<Control>(inactive: true)!.IsFirst = true;
        view.selectables = [view.soundVolume, view.musicVolume, view.radioVolume, view.voicesVolume, view.effectsVolume];
        return Layers(
            Evening.Ground(),
            Page("Options", Tabs(view.tabs, "Game", "Picture", "Sound", "Controls"),
                Row(64, Fit.Start,
                    Layers(view.panels).Grow(1.55f),
                    Panel(Column(16, meanings,
                        Row(12, Icon("clock", 28, Colours.Sun), Note("One moment …")).Out(out view.applySettingsWaitBanner).Show(false))).Grow()),
                Hint("Left+Right", "Change"), Hint("Enter", "Choose"))).Named("Options").With(view);

        Element About(Element line, string text)
        {
            var control = line.Object.Need<Control>();
            var meaning = Column(16, Heading(line.Object.Name), Text(text, Letters.Plain, Colours.Quiet)).Show(false);
            meanings.Add(meaning);
            control.Look(() =>
            {
                if (!control.IsFocused) return;
                foreach (var other in meanings.Object.Children) other.Need<Element>().Show(other == meaning.Object);
            });
            return line;
        }
    }

    private static Element Switch(string name, out Slider slider) => Ui.Switch(name, slider = new Slider { Step = 1 });
    private static Element Choose(string name, out DropDown dropDown) => Ui.Choose(name, dropDown = new DropDown());
    private static Element Volume(string name, out Slider slider) => Measured(name, out slider, 0, 1);

    private static Element Measured(string name, out Slider slider, float min, float max) =>
        Setting(name, slider = new Slider { Max = max, Min = min, Stride = OptionsUIView.SliderChangeValue * max }, static value => $"{MathF.Round(value * 100)} %");
}
