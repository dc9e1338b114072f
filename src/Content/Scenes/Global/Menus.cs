namespace Ostrel.Zelkor.Content;

/// <summary>The menu and its pages.</summary>
[Share(SceneNames.Global)]
file sealed class Menus : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Menus", o =>
        {
            var canvas = o.Add(new Canvas { Order = 10 });
            o.Add(new PanelManager());
            var banner = canvas.Add(Element.New("Banner").On(Colours.Ink, 0));
            (banner.AnchorMax, banner.Pivot) = (Vector2.UnitX, Vector2.Zero);
            Element[] screens = [.. ScreenAttribute.Make(SceneNames.Global).Select(canvas.Add)];
            o.Add(new GlobalCanvas
            {
                canvasComponent = canvas,
                bannerPanel = banner,
                panelsForScale = [.. screens.Where(static screen =>
                    screen.Object.Find<BaseView>(inactive: true)?.GetViewType() is ViewType.Content or ViewType.Toolbar)],
            });
            foreach (var view in o.FindAll<BaseView>(inactive: true)) view.Object.IsActive = false;
            o.Translate(outlivesScenes: true);
            o.AddClicks();
        });
        scene.AddBeans("Menu controllers",
            new CanvasManager(),
            new MainUIController(),
            new MenuToolbarController(),
            new PageSigns(),
            new Overture());
        scene.AddBeans("Menu camera", o =>
        {
            var camera = o.Add("Camera");
            var view = camera.Add(new CameraView { FieldOfView = 40, Layers = ShopStage.Above });
            o.Add(new UICameraManager { uiCamera = view });
            ShopStage.Light(view);
            // A second camera takes the blurred picture behind the menu's pages.
            camera.Add("Evening", static o => Evening.AddCamera(o, 40, ShopStage.Above));
        });
    }
}
