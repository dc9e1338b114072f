/*
 * Runs the choice of a body. OnOpen has the view make a button for each entry of typeInfos and
 * then selects the saved body. A press on a button goes through Choose to SetPersType, which
 * remembers the type and refreshes the view. The choice is saved only in OnSelectButtonClick,
 * which then leaves for the scene view.
 */
namespace Ostrel.Zelkor.Global;

public sealed class CustomizationUIController : BaseUIController, ICustomizationUIController
{
    /// <summary>In the order in which they are shown.</summary>
    internal List<TypeInfo> typeInfos = [];
    internal bool isNeedCustomization = true;

    [Inject] private ICustomizationUIView view = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private PersType persType = PersType.None;

    public override void OnOpen()
    {
        base.OnOpen();
        foreach (var type in typeInfos) view.CreateButton(type, () => Choose(type));
        var chosen = preferenceManager.LoadValue(PersTypeKeyContainer.PersTypeKey, PersType.None);
        // FindIndex gives -1 when the saved type is not in the list, and Max turns that into 0,
        // the first entry. OnCheck demands that there is one.
        SetPersType(typeInfos[Math.Max(0, typeInfos.FindIndex(type => type.Type == chosen))]);
    }

    public void OnSelectButtonClick()
    {
        preferenceManager.SaveValue(PersTypeKeyContainer.PersTypeKey, persType);
        preferenceManager.EmergencySave();
        canvasManager.OpenSceneView();
    }

    public bool CustomizationNeeded() => isNeedCustomization;
    public void OpeningInterruption() => canvasManager.OpenSceneView();

    protected override void OnCheck() => Require(typeInfos.Count > 0);

    private void Choose(TypeInfo type)
    {
        soundManager.PlayOneShotUI(SoundType.MenuTabSelect);
        SetPersType(type);
    }

    private void SetPersType(TypeInfo type)
    {
        persType = type.Type;
        // The view gets a translated copy. The entries of typeInfos keep their keys, so each
        // selection translates from them afresh.
        view.UpdateView(type with { Title = localizationManager.Translate(type.Title), Description = localizationManager.Translate(type.Description) });
    }
}
