/*
 * Collects the numbers of a run through setters that raise needUpdateInfo on a change, so that
 * OnFrame passes all four to the view at most once a frame, while ShowAddition goes to the view at
 * once.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class TreadmillUIController : BaseUIController, ITreadmillUIController
{
    [Inject] private ITreadmillView treadmillView = null!;

    private int timeInt, totalCoins, currentCoins, multiplyCoef;
    private bool needUpdateInfo = true;

    /// <summary>
    /// 12.9 is kept as 12, and -0.3, which rounds down to -1, as 0.
    /// </summary>
    public float CurrentTime { get => timeInt; set => Write(ref timeInt, Math.Max(0, (int)MathF.Floor(value))); }
    public int TotalCoins { get => totalCoins; set => Write(ref totalCoins, value); }
    public int CurrentCoins { get => currentCoins; set => Write(ref currentCoins, value); }
    public int MultiplyCoef { get => multiplyCoef; set => Write(ref multiplyCoef, value); }

    public void ShowAddition(int effectIndex) => treadmillView.ShowAddition((EffectAddition)Math.Clamp(effectIndex, 0, (int)EffectAddition.SuperPuper));

    public override void OnOpen()
    {
        base.OnOpen();
        needUpdateInfo = true;
    }

    protected override void OnFrame()
    {
        if (!needUpdateInfo) return;
        needUpdateInfo = false;
        treadmillView.ShowInfo(timeInt, totalCoins, currentCoins, multiplyCoef);
    }

    private void Write(ref int field, int value)
    {
        // Or-ing keeps an earlier change of the same frame when a later write brings nothing new.
        needUpdateInfo |= field != value;
        field = value;
    }
}
