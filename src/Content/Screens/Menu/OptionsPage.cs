using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>All settings, one on each line, and an explanation of the chosen one. Changes act at once.</summary>
[Screen(SceneNames.Global)]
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
                About(Switch("Automatic first aid", out view.autoUseConsumables),
                    "Uses medkits, armour, energy drinks and repair kits for you when you need them."),
                About(Choose("Language", out view.languageDropdown), "All texts change at once.")),
            Choices(4,
                About(Choose("Quality", out view.graphicQualityDropdown), "How much of the city you see, and how sharply. Lower it if the game stutters."),
                About(Switch("Full screen", out view.fullScreen), "Nothing but Port Marisol."),
                About(Switch("Menu animations", out view.movingScreens), "Menus glide in and numbers count up.")),
            Choices(4,
                About(Switch("Sound", out view.soundSwitch), "Everything you hear."),
                About(Volume("Surroundings", out view.soundVolume), "The city around you, and what menus say."),
                About(Volume("Music", out view.musicVolume), "In the menu and at big moments."),
                About(Volume("Radio", out view.radioVolume), "In your car."),
                About(Volume("Voices", out view.voicesVolume), "What people shout after you."),
                About(Volume("Effects", out view.effectsVolume), "Shots, engines and footsteps.")),
            Column(20, Choices(4,
                About(Measured("Mouse speed", out view.cameraSensitivity, 0.5f, 2), "How fast the view turns with the mouse."),
                About(Switch("Tanks follow the view", out view.tanksFollowView), "A tank then drives where you look. Otherwise you steer it like a car."),
                About(Switch("Aim assist", out view.aimAssistSlider), "The crosshair sticks a little to whoever you aim at.").Show(false).Out(out var assist))
                .With(new FingerWatch { Line = assist }), AllKeys()),
        ];
        foreach (var panel in view.panels) panel.Object.Find<Control>(inactive: true)!.IsFirst = true;
        view.selectables = [view.soundVolume, view.musicVolume, view.radioVolume, view.voicesVolume, view.effectsVolume];
        return Layers(
            Evening.Ground(),
            Page("Options", Tabs(view.tabs, "Game", "Picture", "Sound", "Controls"),
                Row(64, Fit.Start,
                    Layers(view.panels).Grow(1.55f),
                    Panel(Column(16, meanings,
                        Row(12, Icon("clock", 28, Colours.Sun), Note("One moment…")).Out(out view.applySettingsWaitBanner).Show(false))).Grow()),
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

    /// <summary>All keys and what they do, in two columns.</summary>
    private static Element AllKeys()
    {
        (string Does, string Caps)[] keys =
        [
            ("Move", Caps(Controls.ToMove)), ("Jump, parachute", Controls.CapOf(InputType.Jump)), ("Sprint", Controls.CapOf(InputType.Sprint)),
            ("Dive", Caps(Keys.C)),
            ("Get in, ride, fold the parachute", Controls.CapOf(InputType.Interact)), ("What is offered", Controls.Begin),
            ("Attack, shoot", Controls.CapOf(InputType.Shoot)),
            ("Aim", Controls.CapOf(InputType.Aim)), ("Next weapon", Controls.CapOf(InputType.ChangeWeapon)),
            ("Weapons", Controls.AllWeapons), ("Reload", Controls.Reload),
            ("Second gun in vehicles", Controls.CapOf(InputType.Fire2)), ("Abilities", Caps(Array.ConvertAll(AbilityManager.UsedInputs, Controls.KeyOf))),
            ("Item/RepairKit", Controls.CapOf(InputType.UseRepaitKit)), ("Item/SmallMedkit", Controls.CapOf(InputType.UseMedKit)),
            ("Armour", Controls.CapOf(InputType.UseArmor)), ("Stamina", Controls.CapOf(InputType.UseStaminaKit)),
            ("Selfie stick", Controls.CapOf(InputType.SelfieStick)),
            ("Next station", Controls.NextStation), ("Map", Controls.Map), ("Shop", Controls.Shop), ("Skills", Controls.LevelUp), ("Pause", "Esc"),
            ("On one wheel", Caps(Keys.LeftControl, Keys.LeftShift)), ("Beacons", Controls.CapOf(InputType.VehicleBeaconLights)),
            ("Take off", Caps(Keys.Space, Keys.S)), ("Rise and sink", Caps(Keys.Space, Keys.LeftControl)),
            ("Faster and slower", Caps(Keys.Space, Keys.LeftControl)),
        ];
        var half = (keys.Length + 1) / 2;
        return Row(48, Fit.Start, Part(keys[..half]).Grow(), Part(keys[half..]).Grow()).Pad(20, 0);

        static string Caps(params Keys[] keys) => string.Join('\n', keys.Select(Controls.CapOf));

        static Element Part((string Does, string Caps)[] keys) =>
            Column(7, [.. keys.Select(static key => Row(12, Text(key.Does, Letters.Small, Colours.Quiet).Grow(),
                Row(4, [.. key.Caps.Split('\n').Select(static cap => Key(cap))])))]);
    }

    /// <summary>Hides the help for aiming until a finger has touched the screen, because players with a mouse do not need it.</summary>
    private sealed class FingerWatch : Behaviour
    {
        internal required Element Line;

        protected override void OnFrame()
        {
            if (World.Part<Input>().Fingers.Count > 0) Line.Show();
        }
    }

    private static Element Switch(string name, out Slider slider) => Ui.Switch(name, slider = new Slider { Step = 1 });
    private static Element Choose(string name, out DropDown dropDown) => Ui.Choose(name, dropDown = new DropDown());
    private static Element Volume(string name, out Slider slider) => Measured(name, out slider, 0, 1);

    private static Element Measured(string name, out Slider slider, float min, float max) =>
        Setting(name, slider = new Slider { Max = max, Min = min, Stride = OptionsUIView.SliderChangeValue * max },
            static value => $"{MathF.Round(value * 100)}");
}
