namespace Ostrel.Engine;

/// <summary>
/// A piece of clothing on an object of its own, so that it can be changed and hidden alone. The nearest
/// <see cref="SkinView"/> above shows it, and it moves with that body's bones.
/// </summary>
public sealed class SkinPart : Behaviour
{
    private SkinView? view;

    public SkinPiece? Piece
    {
        get;
        set
        {
            if (view is not null && field is not null) view.Pieces.Remove(field);
            field = value;
            if (view is not null && value is not null) view.Pieces.Add(value);
        }
    }

    protected internal override void OnEnable()
    {
        view = Object.FindUp<SkinView>();
        if (Piece is not null) view?.Pieces.Add(Piece);
    }

    protected internal override void OnDisable()
    {
        if (Piece is not null) view?.Pieces.Remove(Piece);
        view = null;
    }
}
