namespace Ostrel.Zelkor.Common;

/// <summary>
/// Shows for the rest of the run which build this is, once somebody has scrolled the map far to the side without scrolling up in between.
/// The text is hidden until then.
/// </summary>
public sealed class BuildData : Behaviour, IBean, IPostResolved
{
    private const int limit = 5;
    private const float Steady = 0.003f;

    /// <summary>Seconds without a movement after which the way begins anew. Nobody who only looks around the city sees the line.</summary>
    private const float Rest = 2;

    internal BuildInfo buildInfo = null!;

    /// <summary>The line on the screen.</summary>
    internal Text label = null!;

    [Inject] private IInputManager inputManager = null!;

    private string text = "";
    private float fullfill, movedAt;

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.HorizontalScrollMap, OnSideways, false);
        inputManager.SubscribeToInputEvent(InputType.VerticalScrollMap, OnUpwards, false);
    }

    protected override void OnCheck() => Require(buildInfo is not null && label is not null);

    private void OnUpwards(float value)
    {
        if (value > Steady) fullfill = 0;
    }

    private void OnSideways(float value)
    {
        if (Time.UnscaledNow > movedAt + Rest) fullfill = 0;
        movedAt = Time.UnscaledNow;
        fullfill += value;
        if (fullfill <= limit) return;
        text = buildInfo.BuildingType is BuildingType.Auto
            ? $"rev. {buildInfo.Commit}, date: {buildInfo.BuildDate}, pkg: {buildInfo.BuildPackage} "
            : "Manual build ";
        label.Value = text;
        label.Element.Show();
    }
}
