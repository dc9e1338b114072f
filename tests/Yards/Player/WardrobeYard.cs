/*
 * Dresses the player through his current presenter and checks what his body then shows: skinned
 * clothes, joined meshes, accessories and the weapon in his hand. Four made-up garments serve as
 * the wardrobe. Wear replaces the whole outfit and runs the scene briefly, since meshes are joined
 * only a frame after a change; tests that care about the moment in between call SetClothes
 * themselves. Body and Hanging read the model afresh whenever they are asked.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The player in front of the mirror.</summary>
[Yard("Wardrobe")]
public sealed class WardrobeYard : Yard
{
    /// <summary>
    /// The shirt takes two slots, so it replaces the jacket and also hides the scarf in the cloak
    /// slot. Cap and beanie share the hat slot.
    /// </summary>
    private static readonly ClothesInfo
        Shirt = Item("Shirt", ClothesType.Clothes, Clothes.StripedShirt, ClothesSlot.Body, ClothesSlot.Cloak),
        Cap = Item("Cap", ClothesType.Accessory, Clothes.Cap, ClothesSlot.Hat),
        Beanie = Item("Beanie", ClothesType.Accessory, Clothes.Beanie, ClothesSlot.Hat),
        Pack = Item("Pack", ClothesType.Accessory, Clothes.Backpack, ClothesSlot.BackPack);

    private PlayerManager player = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new SkinnedMeshCombiner(), new WardrobeCatalogue());
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
    }

    private PlayerModelHelper Body => player.GetCurrentPlayerPresenter().GetModelHelper()!;

    [Fact]
    public void Clothes_replace_what_they_cover_and_give_it_back()
    {
        // The jacket is remembered by its piece, because the renderer stays and only what it draws
        // is exchanged; the scarf is remembered by its renderer, whose object is switched off and
        // on.
        var (jacket, scarf) = (Body.GetRenderer(ClothesSlot.Body)!.Piece, Body.GetRenderer(ClothesSlot.Cloak)!);
        Wear(Shirt);
        Assert.Same(Shirt.RiggedModelPrefab!.Sample.Need<SkinPart>().Piece, Body.GetRenderer(ClothesSlot.Body)!.Piece);
        Assert.False(scarf.Object.IsActive);
        Wear();
        Assert.Same(jacket, Body.GetRenderer(ClothesSlot.Body)!.Piece);
        Assert.True(scarf.Object.IsActive);
    }

    [Fact]
    public void What_he_wears_is_joined_for_each_material_a_frame_after_he_is_dressed()
    {
        var body = Body.Object.Need<SkinView>();
        Wear();
        Assert.Equal(["Cloth", "Face", "Hands"], Joined().Select(o => o.Name).Order());
        Assert.Equal(4, body.Pieces.Count); // the scarf stays alone, because a load on the back hides it
        // The sum of triangles must be the same joined and apart; a part that is lost or drawn
        // twice would change it.
        var triangles = body.Pieces.Sum(piece => piece.Shape.Mesh.Triangles);

        var before = Joined();
        // Two changes without a frame between them: the joined meshes must go at once and the
        // single pieces return, more than 4 of them. A frame later they are joined again, with
        // nothing left over from the first change.
        player.GetCurrentPlayerPresenter().SetClothes([Shirt]);
        player.GetCurrentPlayerPresenter().SetClothes([]);
        Assert.DoesNotContain(before, o => o.IsAlive);
        Assert.Equal(triangles, body.Pieces.Sum(piece => piece.Shape.Mesh.Triangles));
        Assert.True(body.Pieces.Count > 4);
        Run(0.04f);
        Assert.Equal((3, 4, triangles), (Joined().Length, body.Pieces.Count, body.Pieces.Sum(piece => piece.Shape.Mesh.Triangles)));

        // Finds the joined meshes among the body's direct children: those with a SkinPart whose
        // name does not begin with "Worn".
        SceneObject[] Joined() => [.. Body.Object.Children.ToArray().Where(o => o.Get<SkinPart>() is not null && !o.Name.StartsWith("Worn"))];
    }

    [Fact]
    public void Accessories_hang_where_they_belong_until_the_next_change()
    {
        Wear(Cap, Pack);
        Assert.Equal(["Cap(Clone)", "Pack(Clone)"], Hanging());
        // An outfit is complete in itself, so the pack goes too, although the beanie takes only
        // the place of the cap.
        Wear(Beanie);
        Assert.Equal(["Beanie(Clone)"], Hanging());
        player.GetCurrentPlayerPresenter().ToggleHatAccessory(false);
        Assert.Equal([], Hanging());
    }

    [Fact]
    public void A_weapon_in_the_hand_comes_and_goes_with_the_wish_to_see_it()
    {
        var body = player.GetCurrentPlayerPresenter();
        SceneObject pistol = Weapon("Pistol"), rifle = Weapon("Rifle");
        body.SetWeaponModel(pistol);
        Assert.True(pistol.IsInside(Body.Object) && pistol.Transform.LocalPosition == default);
        body.ShowWeapon(false);
        // The wish to hide weapons outlasts the weapon: a rifle taken up later is hidden as well.
        // Further down the wish is made with empty hands and still holds for the pistol.
        body.SetWeaponModel(rifle);
        Assert.False(rifle.IsActive);
        body.ShowWeapon(true);
        Assert.True(rifle.IsActive);
        body.SetWeaponModel(null);
        body.ShowWeapon(false);
        body.SetWeaponModel(pistol);
        Assert.False(pistol.IsActive);
        // An object without a WeaponModelHelper is refused.
        Assert.Throws<InvalidOperationException>(() => body.SetWeaponModel(Scene.Add("Banana")));

        SceneObject Weapon(string name) => Scene.Add(name, o => o.Add(new WeaponModelHelper()));
    }

    private void Wear(params List<ClothesInfo> clothes)
    {
        player.GetCurrentPlayerPresenter().SetClothes(clothes);
        Run(0.1f);
    }

    /// <summary>
    /// What hangs in a place that is switched off is left out, so a hidden hat counts as gone.
    /// </summary>
    private string[] Hanging() => [.. Body.GetAllPlaceHolders().Where(place => place.Object.IsActive).SelectMany(place => place.Object.Children.ToArray()).Select(o => o.Name)];

    private static ClothesInfo Item(string name, ClothesType type, Garment garment, params List<ClothesSlot> slots) => new()
    {
        clothesName = name,
        clothesType = type,
        occupiedSlots = slots,
        riggedModelPrefab = new Template(name, o => o.Add(new SkinPart { Piece = Casting.Hero().Cut(garment, 0x3B9C96, 0xFAF3E7) })),
    };
}
