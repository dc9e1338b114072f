namespace Ostrel.Zelkor.Content;

/// <summary>A copy of the player, who wears and holds the chosen things in the shop, and bodies for the pictures of clothes.</summary>
internal static class Mannequin
{
    private static readonly AnimatorController showingOff = new("Showing off", c =>
    {
        var body = c.Layer("Base Layer");
        body.State(ShopMannequin.IdleStateName, Clips.Idle);
        Slot(ShopMannequin.PreviewAnimationStateName1);
        Slot(ShopMannequin.PreviewAnimationStateName2);
        body.Any.To(ShopMannequin.PreviewAnimationStateName1, ShopMannequin.Preview1, fade: 0.35f);
        body.Any.To(ShopMannequin.PreviewAnimationStateName2, ShopMannequin.Preview2, fade: 0.35f);

        void Slot(string name) => body.State(name, Clips.Idle.As(name))
            .To(ShopMannequin.IdleStateName, ShopMannequin.AnimationType.Is((int)ShopPreviewAnimationType.IdleAfterFinish), fade: 0.4f, after: 1);
    });

    /// <summary>Poses for pictures of clothes, with the arms a little away from the body.</summary>
    private static readonly AnimatorController hanging = new("Hanging", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Hang", Clips.Idle);
        // The wrists are side by side, so that both stay in the picture when it turns.
        body.State("Wrists", Clips.WristsTogether);
    });

    public static readonly Template Double = new("Mannequin", static o => AddDouble(o, GameLayers.Preview));

    public static ShopMannequin AddDouble(SceneObject o, Layer layer)
    {
        PlayerBody.Hero.AddFigure(o, layer);
        // The animation runs in real time, because the game stands still while the player shops.
        o.Add(new Animator { Skeleton = PlayerBody.Hero.Bones, Controller = showingOff, Pace = AnimatorPace.Real });
        return o.Add(new ShopMannequin { WeaponPlaceholder = o.Need<PlayerModelHelper>().WeaponPlaceholder! });
    }

    /// <summary>A body that the player can buy.</summary>
    public static Template Other(PlayerBody body) => new("Somebody else", o =>
    {
        body.AddFigure(o, GameLayers.Preview);
        o.Add(new Animator { Skeleton = body.Bones, Controller = hanging });
        o.Add(new ShownSize { Low = new(-0.5f, 0, -0.4f), High = new(0.5f, 1.95f, 0.4f) });
    });

    public static readonly Template Hanger = new("Hanger", o =>
    {
        PlayerBody.Hero.AddFigure(o, GameLayers.Preview);
        o.Add(new Animator { Skeleton = PlayerBody.Hero.Bones, Controller = hanging });
    });

    /// <summary>The part of the body that is seen in the picture of each kind of clothes.</summary>
    public static readonly WornView[] Views =
    [
        new(ClothesSlot.Body, new(0, 0.80f, 0), 1.72f, -18),
        new(ClothesSlot.Hat, new(0, 1.765f, 0), 0.68f, -28, ClothesSlot.Face),
        new(ClothesSlot.Glass, new(0, 1.66f, 0), 0.52f, -28, ClothesSlot.Face, ClothesSlot.Head),
        new(ClothesSlot.Mask, new(0, 1.66f, 0), 0.52f, -28, ClothesSlot.Face, ClothesSlot.Head),
        new(ClothesSlot.LeftBracelet, new(0, 1.25f, 0.22f), 0.52f, -25, ClothesSlot.Hands) { Pose = "Wrists" },
        new(ClothesSlot.BackPack, new(0, 1.25f, -0.1f), 0.85f, 150),
        new(ClothesSlot.SkateBoardChest, new(0, 1.25f, -0.28f), 1.0f, 150),
    ];
}
