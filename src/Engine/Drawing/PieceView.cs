namespace Ostrel.Engine;

/// <summary>
/// Connects an object with one piece of the scenery, which draws it at any distance. The piece disappears
/// if this component is switched off, but not if only the object becomes inactive.
/// </summary>
public sealed class PieceView : Behaviour
{
    private bool isHidden;

    public required Scenery Scenery { get; init; }

    /// <summary>The number of its kind, and its index among the pieces of that kind.</summary>
    public required (int Kind, int Index) Piece { get; init; }

    /// <summary>The shape for drawing the thing while it moves.</summary>
    public required Shape Moving { get; init; }

    /// <summary>Whether pieces of this kind have a colour of their own. The thing has this colour when it moves, too.</summary>
    public bool IsTinted { get; init; }

    private ref Instance Instance => ref Scenery.Pieces[Piece.Kind][Piece.Index];

    /// <summary>Gives a view the look and the colours of this piece.</summary>
    public void LendLook(MeshView copy)
    {
        copy.Become(Moving);
        var paint = Instance.Paint;
        if (IsTinted) copy.Paint((paint & 0xFF) << 16 | paint & 0xFF00 | paint >> 16 & 0xFF);
    }

    protected internal override void OnEnable() => Show(true);

    protected internal override void OnDisable()
    {
        if (!IsEnabled) Show(false);
    }

    /// <summary>The next scene may use the same scenery, so the piece must be visible again.</summary>
    protected internal override void OnDestroy() => Show(true);

    private void Show(bool isShown)
    {
        if (isShown != isHidden) return;
        isHidden = !isShown;
        Scenery.Show(Piece.Kind, Piece.Index, isShown);
    }
}
