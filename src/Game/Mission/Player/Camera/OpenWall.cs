namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Houses are only drawn from outside: from within one sees the street, and the man who has his back to the wall. So that is where the camera goes
/// for a man who aims, fights or stands there; from above he would lose sight of the street. Rays that begin in a house leave it freely, too, so the
/// crosshair means the same as ever.
/// </summary>
/// <param name="deep">Metres behind the lens that are in the house as well: a corner of its wall would show.</param>
internal sealed class OpenWall(QueryFilter walls, float deep = 0.3f)
{
    /// <summary>Of the room that the view wants: with less it goes into the wall, with more it comes out.</summary>
    private const float Scarce = 0.85f, Ample = 0.92f;

    /// <summary>Seconds between two looks, and for most of the way.</summary>
    private const float LookTime = 0.05f, GlideTime = 0.06f;

    /// <summary>The sine of the angle between wall and view from which on it looks out.</summary>
    private const float Steep = 0.45f;

    /// <summary>The share of "up" in what one stands on.</summary>
    private const float Level = 0.7f;

    /// <summary>Metres that it stands at least from the far side of what it is in.</summary>
    private const float Depth = 0.45f;

    /// <summary>Metres above his head up to which a roof is low.</summary>
    private const float Low = 1.2f;

    /// <summary>Walls that may stand behind each other, as containers do.</summary>
    private const int MostWalls = 4;

    private readonly Collider[] house = new Collider[1];
    private ShareGlide way;
    private float sinceLook;
    private bool isIn;

    public void Reset() => (isIn, way) = (false, default);

    /// <param name="place">Where there is room for the camera on this side of all walls.</param>
    /// <param name="wanted">Where it would stand without any.</param>
    public Vector3 Follow(Vector3 head, Vector3 place, Vector3 wanted, bool mayEnter, float deltaTime)
    {
        if (!mayEnter) isIn = false;
        else if ((sinceLook += deltaTime) >= LookTime)
        {
            sinceLook = 0;
            var window = GetWindow(wanted, head);
            isIn = Vector3.Distance(place, head) < Vector3.Distance(window, head) * (isIn ? Ample : Scarce) && IsIn(window, head);
        }
        way.Follow(isIn ? 1 : 0, GlideTime, deltaTime);
        return way.Share == 0 ? place : Vector3.Lerp(place, GetWindow(wanted, head), way.Share);
    }

    /// <summary>He has the house at his back. Along its wall one would see what stands in the shop window.</summary>
    public bool LooksOut(Vector3 lens, Vector3 head) => IsOpen(lens, head) && Physics.Line(head, lens, out var wall, walls) && Vector3.Dot(wall.Normal, Maths.Normalise(head - lens)) > Steep;

    /// <summary>The lens is in a house, or would be if it came nearer, and no other wall stands between it and him.</summary>
    public bool IsOpen(Vector3 lens, Vector3 head) => IsIn(GetWindow(lens, head), head);

    /// <summary>
    /// Where something else hides him from a lens in a house, or from one behind a container, it comes nearer until it is in there.
    /// Behind a high wall it stays: along that one one looks down at him, but on a low roof one would see nothing else.
    /// </summary>
    private Vector3 GetWindow(Vector3 lens, Vector3 head)
    {
        if (!IsInside(lens, head) && Physics.Line(head + Vector3.UnitY * Low, lens + Vector3.UnitY * Low, out _, walls)) return lens;
        var nearer = Maths.Normalise(head - lens);
        var from = lens - nearer * Depth;
        for (var i = 0; i < MostWalls && Physics.Line(from, head, out var wall, walls); i++) (from, lens) = (wall.Point + nearer * 0.01f, wall.Point + nearer * Depth);
        return lens;
    }

    /// <summary>Not through the roof he stands on: from below its edge and all that is built on it would hide him.</summary>
    private bool IsIn(Vector3 lens, Vector3 head) => IsInside(lens, head) && !Physics.Line(lens, head, out _, walls)
        && !(Physics.Line(head, lens, out var way, walls) && way.Normal.Y > Level);

    private bool IsInside(Vector3 lens, Vector3 head) =>
        Physics.Overlap(Form.Sphere(lens, 0.05f), house, walls) > 0 && Physics.Overlap(Form.Sphere(lens + Maths.Normalise(lens - head) * deep, 0.05f), house, walls) > 0;
}
