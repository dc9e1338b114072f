namespace Ostrel.Zelkor.Global;

/// <summary>The reward for coming back each day. It opens only when one is due.</summary>
public interface IDailyRewardView : IView;
