namespace Ostrel.Engine;

/// <summary>
/// Lets an object stand for one piece of the scenery, which draws it at any distance. If the component is switched off, the piece disappears; if only
/// the object is inactive, it can still be seen.
/// </summary>
public sealed class PieceView : Behaviour
{
    private bool isHidden;

    public required Scenery Scenery { get; init; }

    /// <summary>The number of its kind, and its own among those.</summary>
    public required (int Kind, int Index) Piece { get; init; }

    /// <summary>The shape of the thing when it moves.</summary>
    public required Shape Moving { get; init; }

    /// <summary>Whether pieces of this kind have a colour of their own. It becomes the first colour of the moving thing.</summary>
    public bool IsTinted { get; init; }

    private ref Instance Instance => ref Scenery.Pieces[Piece.Kind][Piece.Index];

    /// <summary>Gives the copy the look and the colours of this piece.</summary>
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

    /// <summary>The scenery may outlive the scene, so the piece must be there again.</summary>
    protected internal override void OnDestroy() => Show(true);

    private void Show(bool isShown)
    {
        if (isShown != isHidden) return;
        isHidden = !isShown;
        Scenery.Show(Piece.Kind, Piece.Index, isShown);
    }
}
