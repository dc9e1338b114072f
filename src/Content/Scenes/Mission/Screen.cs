/*
 * Builds the canvas with all panels of the mission, and then the controllers that work with them.
 * The panels for walking and for vehicles come first, then the main display, then the screens that
 * ScreenAttribute collects for this scene. All views start hidden.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The displays and controls on the screen during play.</summary>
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
            // Must come before HudScreen.Make, which needs the Reload of the panel that is handed
            // out here.
            canvas.Add(FootPanel.Make(out var onFoot));
            foreach (var panel in VehiclePanels.All) canvas.Add(panel);
            canvas.Add(HudScreen.Make(onFoot.Reload));
            foreach (var screen in ScreenAttribute.Make(SceneNames.Mission)) canvas.Add(screen);
            // Hides the views only after all panels are on the canvas, because a view added later
            // would not be found and would stay visible. Views that are already inactive are
            // included in the search.
            foreach (var view in o.FindAll<BaseView>(inactive: true)) view.Object.IsActive = false;
            // Translates last, when the whole tree is complete.
            o.Translate(outlivesScenes: false);
        });
        // Several controllers share the same VehiclePanels.InteractSigns, so a change to these
        // sprites shows on foot, in vehicles and on the skateboard.
        scene.AddBeans("Screen controllers",
            new PauseCamera { walls = GameLayers.City, others = GameLayers.Vehicles | GameLayers.People | GameLayers.Props, people = GameLayers.People },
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
}
