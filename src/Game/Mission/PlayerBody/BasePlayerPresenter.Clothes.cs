/*
 * Dresses the player's model anew from a list of clothes. SetClothes goes back to the default
 * clothes, empties the places for accessories, puts the list on top and then has the skinned
 * meshes combined. Clothes swap the mesh of a renderer that the model already has, while
 * accessories are created as objects of their own under a placeholder. The presenter itself is the
 * container that the combiner works on, and OnMeshCombined passes the news on to the player
 * manager.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Dressing: the default clothes first, then what is equipped over them.</summary>
public abstract partial class BasePlayerPresenter
{
    private List<ClothesInfo>? defaultClothes;

    public void SetClothes(List<ClothesInfo> clothes)
    {
        // Without a model there is nothing to dress. The private methods below rely on this check
        // and use ModelHelper without asking again.
        if (ModelHelper is null) return;
        UndressModel();
        DressModel(clothes);
        skinnedMeshCombiner.CombineSkinMeshes(this);
    }

    public void ToggleHatAccessory(bool status) => ModelHelper?.ToggleHatAccessory(status);
    public void ToggleBackpackAccessory(bool status) => ModelHelper?.ToggleBackpackAcessory(status);
    public void ToggleSkateboardAccessory(bool status) => ModelHelper?.ToggleSkateboardAcessory(status);
    public void ToggleCloak(bool status) => ModelHelper?.ToggleCloak(status);

    public void ShowParachute(bool value, SceneObject? parachuteModel = null)
    {
        // Without a given model the search covers what hangs on the back. Inactive objects are
        // searched too, or a canopy that was hidden once could not be shown again.
        if (ModelHelper?.GetPlaceholder(ClothesSlot.BackPack) is not { } backpack) return;
        // What moves by itself there is the canopy. The pack stays on the back.
        if ((parachuteModel ?? backpack.Object).Find<Animator>(inactive: true) is { } canopy) canopy.Object.IsActive = value;
    }

    SceneObject ICombinableMeshContainer.GetCombinableObject() => currentPlayerObject!;
    void ICombinableMeshContainer.OnMeshCombined() => playerManager.PresenterRedress();

    private void UndressModel()
    {
        ModelHelper!.UndressRenderers();
        // The default clothes need not clear placeholders one by one, because the next loop
        // empties them all.
        foreach (var clothes in defaultClothes!) EquipClothes(clothes, clearPlaceholder: false);
        foreach (var placeholder in ModelHelper.GetAllPlaceHolders()) placeholder.DestroyChildrens();
    }

    private void DressModel(List<ClothesInfo> clothes)
    {
        foreach (var item in clothes)
            if (item.ClothesType == ClothesType.Accessory) EquipAccessory(item);
            else EquipClothes(item, clearPlaceholder: true);
    }

    private void EquipClothes(ClothesInfo clothes, bool clearPlaceholder)
    {
        for (var i = 0; i < clothes.OccupiedSlots.Count; i++)
        {
            var slot = clothes.OccupiedSlots[i];
            if (ModelHelper!.GetRenderer(slot) is not { } renderer) continue;
            // The first slot carries the mesh for the whole garment. With slots A and B, A gets
            // the mesh and the renderer of B is hidden, so that the body does not show there
            // twice.
            if (i > 0)
            {
                renderer.Object.IsActive = false;
                continue;
            }
            if (clearPlaceholder && ModelHelper.GetPlaceholder(slot) is { } placeholder) placeholder.DestroyChildrens();
            var model = clothes is ICustomInfo custom
                ? custom.GetCustomRiggedModel(preferenceManager.LoadValue("PersType", PersType.None))
                : clothes.RiggedModelPrefab;
            renderer.Object.IsActive = true;
            renderer.Piece = model!.Sample.Need<SkinPart>().Piece;
        }
    }

    private void EquipAccessory(ClothesInfo? accessory)
    {
        if (accessory is not { ClothesType: ClothesType.Accessory, OccupiedSlots: [var slot, ..] }
            || ModelHelper!.GetPlaceholder(slot) is not { } placeholder) return;
        // The body part makes way for the accessory, even if there is no model to hang in its
        // place.
        if (ModelHelper.GetRenderer(slot) is { } renderer) renderer.Object.IsActive = false;
        if (accessory.RiggedModelPrefab is not { } model) return;

        var worn = model.Create(parent: placeholder.Object);
        if (accessory.OccupiedSlots.Contains(ClothesSlot.BackPack))
        {
            // The new model is handed over so that the search for the canopy stays within it. The
            // canopy is open at once if the player is dressed in mid-air.
            ShowParachute(currentActorProcessor.GetCurrentActor() is IFreeFallPlayerActor or IParachutePlayerActor, worn);
        }
        (worn.Transform.LocalPosition, worn.Transform.LocalRotation, worn.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }
}
