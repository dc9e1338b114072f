namespace Ostrel.Zelkor.Mission;

/// <summary>How much the counting of steps is celebrated.</summary>
public enum EffectAddition
{
    Simple = 0,
    Super = 1,
    SuperPuper = 2,
}

/// <summary>What a runner on the treadmill sees of his run.</summary>
public interface ITreadmillView : IView
{
    /// <param name="time">Seconds that are left.</param>
    void ShowInfo(int time, int totalCoins, int currentCoins, int multiply);
    void ShowAddition(EffectAddition effectAddition);
}

/// <summary>Takes the numbers of a run at any pace and shows them once a frame, if they changed.</summary>
public interface ITreadmillUIController : IUIController
{
    /// <summary>Seconds that are left. Only whole ones are kept.</summary>
    float CurrentTime { get; set; }
    int TotalCoins { get; set; }
    int CurrentCoins { get; set; }
    int MultiplyCoef { get; set; }

    /// <param name="effectIndex">0 for the plain effect, 2 for the greatest one.</param>
    void ShowAddition(int effectIndex);
}
