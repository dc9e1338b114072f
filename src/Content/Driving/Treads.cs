/*
 * In each late frame, turns the change of wheel angle on each side into a distance and moves that
 * side's two rows of links by it.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The links of tracks run with the wheels of their side. After one link they look as before, and start anew.</summary>
internal sealed class Treads : Behaviour
{
    /// <summary>
    /// The left rows must come first, because OnLateFrame gives wayLeft to the first two and
    /// wayRight to the others.
    /// </summary>
    private static readonly string[] rows = ["tread top left", "tread bottom left", "tread top right", "tread bottom right"];

    private float left, right, wayLeft, wayRight;
    private int[] parts = [];
    private float pitch;

    public required MeshView View { get; init; }
    public required TracksVisualisator Tracks { get; init; }
    public required float Radius { get; init; }

    /// <summary>
    /// Starts from the present angles, so that turns made while this was disabled do not shift the
    /// links at once.
    /// </summary>
    protected override void OnEnable()
    {
        parts = [.. rows.Select(View.Find)];
        // The first row sets the link length for all four.
        pitch = View.Shape.Parts[parts[0]].Open;
        (left, right) = (Tracks.leftTurn, Tracks.rightTurn);
    }

    protected override void OnLateFrame()
    {
        if (left == Tracks.leftTurn && right == Tracks.rightTurn) return;
        wayLeft = Run(wayLeft, left, Tracks.leftTurn);
        wayRight = Run(wayRight, right, Tracks.rightTurn);
        (left, right) = (Tracks.leftTurn, Tracks.rightTurn);
        for (var i = 0; i < parts.Length; i++) View.Move(parts[i], i < 2 ? wayLeft : wayRight);
    }

    /// <summary>
    /// Keeps the way from 0 up to one pitch. With a radius of 0.4, 30 degrees are 0.21 of way; at a
    /// pitch of 0.15, 0.06 is left. The remainder keeps its sign, so rolling back needs a pitch
    /// added: -0.04 becomes 0.11.
    /// </summary>
    private float Run(float way, float before, float now)
    {
        way = (way + Maths.DeltaAngle(before, now) * Maths.ToRadians * Radius) % pitch;
        return way < 0 ? way + pitch : way;
    }
}
