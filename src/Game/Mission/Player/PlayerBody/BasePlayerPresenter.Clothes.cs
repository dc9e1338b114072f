/*
 * Rebuilds the whole outfit on the current body model instead of changing single items. SetClothes
 * goes back to the default clothes with empty accessory places, puts on the given items in list
 * order, and hands the body to the mesh combiner last, when the outfit is complete. Setup must
 * have run before, since it provides both the model and the default clothes; without a model the
 * call does nothing.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Dresses the body: first in the default clothes, then in what is equipped.</summary>
public abstract partial class BasePlayerPresenter
{
    private List<ClothesInfo>? defaultClothes;

    public void SetClothes(List<ClothesInfo> clothes)
    {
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
        if (ModelHelper?.GetPlaceholder(ClothesSlot.BackPack) is not { } backpack) return;
        // Only the canopy has an animator, so this hides or shows the canopy. The pack stays on the back.
        if ((parachuteModel ?? backpack.Object).Find<Animator>(inactive: true) is { } canopy) canopy.Object.IsActive = value;
    }

    SceneObject ICombinableMeshContainer.GetCombinableObject() => currentPlayerObject!;
    void ICombinableMeshContainer.OnMeshCombined() => playerManager.PresenterRedress();

    private PersType Variant => preferenceManager.LoadValue(PersTypeKeyContainer.PersTypeKey, PersType.None);

    /// <summary>
    /// The renderers are hidden first, because PutOn then shows those that the default clothes
    /// need. It need not clear any place, as the last loop empties them all.
    /// </summary>
    private void UndressModel()
    {
        ModelHelper!.UndressRenderers();
        foreach (var clothes in defaultClothes!) ModelHelper.PutOn(clothes, Variant, clearPlaceholder: false);
        foreach (var placeholder in ModelHelper.GetAllPlaceHolders()) placeholder.DestroyChildrens();
    }

    private void DressModel(List<ClothesInfo> clothes)
    {
        foreach (var item in clothes)
        {
            // An accessory hides the clothes on its slot, and clothes remove the accessory on
            // their first slot, so of two such items the later in the list wins.
            if (item.ClothesType == ClothesType.Clothes) ModelHelper!.PutOn(item, Variant, clearPlaceholder: true);
            else if (ModelHelper!.HangOn(item) is { } worn && item.OccupiedSlots.Contains(ClothesSlot.BackPack))
                ShowParachute(currentActorProcessor.GetCurrentActor() is IFreeFallPlayerActor or IParachutePlayerActor, worn);
        }
    }
}
