namespace Ostrel.Zelkor.Mission;

/// <summary>The lid of a chest.</summary>
public sealed class PropLid : Behaviour
{
    /// <summary>The part of the view that opens.</summary>
    internal string part = "lid";

    private float share, speed;

    /// <summary>Shows the lid open or shut at once.</summary>
    public void Show(bool isOpened) => Set(isOpened ? 1 : 0, 0);

    /// <summary>Swings open within this time.</summary>
    public void Open(float seconds) => speed = 1 / seconds;

    /// <summary>Stops the lid where it is.</summary>
    public void StopOpening() => speed = 0;

    protected override void OnFrame()
    {
        if (speed > 0) Set(MathF.Min(1, share + speed * Time.Delta), share < 1 ? speed : 0);
    }

    private void Set(float newShare, float newSpeed)
    {
        (share, speed) = (newShare, newSpeed);
        Get<MeshView>()?.Open(part, share);
    }
}
