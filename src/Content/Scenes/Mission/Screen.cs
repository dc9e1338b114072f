using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>What the player sees of the game's state, and the controls he plays with.</summary>
[Share(SceneNames.Mission)]
file sealed class Screen : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Screen", o =>
        {
            var canvas = o.Add(new Canvas());
            o.Add(new PanelManager());
            o.Add(new SceneCanvas());
            canvas.Add(FootPanel.Make(out var onFoot));
            foreach (var panel in VehiclePanels.All) canvas.Add(panel);
            canvas.Add(HudScreen.Make(onFoot.Reload));
            canvas.Add(Blackout());
            canvas.Add(Element.New("Black screen", new BlackScreenView()).Block().On(static (pen, place) => pen.Plate(place, new(0x0B0E1A), 0)));
            canvas.Add(QuestionDialog.Make());
            foreach (var view in o.FindAll<BaseView>(inactive: true)) view.Object.IsActive = false;
            o.Translate(outlivesScenes: false);
        });
        scene.AddBeans("Screen controllers",
            new PauseCamera { walls = GameLayers.City },
            new CommonGameUIController { type = "Currency/Money" },
            new BlackScreenUIController(),
            new DefaultUIController { interactButtonSprites = VehiclePanels.InteractSigns },
            new CarUIController { interactButtonSprites = VehiclePanels.InteractSigns },
            new TankUIController { interactButtonSprites = VehiclePanels.InteractSigns },
            new AirUIController(),
            new AircraftUIController { interactButtonSprites = VehiclePanels.InteractSigns },
            new SkateboardUIController { interactButtonSprites = VehiclePanels.InteractSigns },
            new SelfieStickUIController(),
            new Unsaved.News());
    }

    private static Element Blackout()
    {
        var view = new BlackoutPanelView();
        return Layers(
            Element.New("Dark").On(static (pen, place) => pen.Plate(place, new(0x0B0E1A), 0)).Out(out view.blinkPanelImg),
            Text("", Letters.Large(80), Colours.Cream, Fit.Middle).Out(out view.mainText).At(0.5f, 0.3f)) // above whoever lies in the middle
            .Named("Blackout").With(view)
            // The text comes from twice its size.
            .Sized(size => view.mainText.Letters = size.X < 1500 ? Letters.Title : Letters.Large(80));
    }
}
