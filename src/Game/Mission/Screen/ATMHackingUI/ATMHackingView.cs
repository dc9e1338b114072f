namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows the line that the player has to follow to hack a cash machine. He carries the handle from the start to the end in one go. If he
/// lets go of it, he has to begin again.
/// </summary>
[PostResolveDependency]
public sealed class ATMHackingView : BaseView, IATMHackingView, IBackButtonListener, IPointerDown, IPointerUp, IDrag
{
    /// <summary>Distance to the start at which a press takes up the handle.</summary>
    private const float MovableDistance = 50;

    internal Text timeText = null!;
    internal Element movableHandle = null!, schemeContainer = null!;

    [Inject] private IATMHackingUIController atmHackingUIController = null!;
    [Inject] private IInputManager inputManager = null!;

    private Vector2 startPosition;
    private int dragId;

    public float Width => schemeContainer.Size.X;
    public float Height => schemeContainer.Size.Y;

    /// <summary>The points of the line that the player has to follow.</summary>
    internal Vector2[] Track { get; private set; } = [];
    internal float TrackWidth { get; private set; }

    public bool IsDrag { get; private set; }

    public override IUIController GetCurrentController() => atmHackingUIController;
    public override ViewType GetViewType() => ViewType.Content;

    public override void Open()
    {
        base.Open();
        IsDrag = false;
    }

    public void SetTime(int seconds) => timeText.Write($"{seconds / 60:D2}:{seconds % 60:D2}");

    public void CreateGraphicScheme(ReadOnlySpan<Vector2> points, float width)
    {
        (Track, TrackWidth) = (points.ToArray(), width);
        schemeContainer.Redraw();
    }

    public void ClearGraphicScheme() => CreateGraphicScheme([], 0);

    public Vector3 GetHandlePosition() => new(movableHandle.AnchoredPosition, 0);
    public void SetStartHandlePosition(Vector3 position) => startPosition = new(position.X, position.Y);

    public void ResetPosition()
    {
        movableHandle.AnchoredPosition = startPosition;
        IsDrag = false;
    }

    public void OnPointerDown(Pointer pointer)
    {
        if (IsDrag) return;
        pointer.HasDragThreshold = false;
        IsDrag = Vector2.Distance(ToTrack(pointer), startPosition) < MovableDistance;
        dragId = pointer.Id;
    }

    public void OnDrag(Pointer pointer)
    {
        if (IsDrag && pointer.Id == dragId) movableHandle.AnchoredPosition = ToTrack(pointer);
    }

    public void OnPointerUp(Pointer pointer)
    {
        if (IsDrag && pointer.Id == dragId) ResetPosition();
    }

    /// <summary>Called when the player gives up.</summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        inputManager.RaiseLogicalInputEvent(InputType.MiniGameEnd, true);
        inputManager.RaiseLogicalInputEvent(InputType.MiniGameEnd, false);
    }

    protected override void OnCheck() => Require(timeText is not null && movableHandle is not null && schemeContainer is not null);

    private Vector2 ToTrack(Pointer pointer) => schemeContainer.ToLocal(pointer.Position) + schemeContainer.Size * schemeContainer.Pivot;
}
