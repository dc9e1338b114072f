namespace Ostrel.Zelkor.Mission;

/// <summary>To which side the player should turn to see a thing outside the picture. If it is straight behind him, he may turn to either side.</summary>
[Flags]
public enum TurnSide { None = 0, Left = 1, Right = 2, Either = Left | Right }

/// <summary>The arrows beside a mark.</summary>
public sealed class MarkArrows : Behaviour
{
    internal Element left = null!, right = null!;

    /// <summary>The part of the mark's picture that means "here". It is hidden while the mark is held at the edge.</summary>
    internal Element? here;

    public TurnSide Side { get; private set; }

    public void PointTo(TurnSide side)
    {
        Side = side;
        left.Show((side & TurnSide.Left) != 0);
        right.Show((side & TurnSide.Right) != 0);
        here?.Show(side == TurnSide.None);
    }

    protected override void OnCheck() => Require(left is not null && right is not null);
}
