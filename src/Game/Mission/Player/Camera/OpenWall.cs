namespace Ostrel.Zelkor.Mission;

/// <summary>
/// When the player has his back to a house, there is no room behind him. The camera then goes into the house and looks out through the wall: walls are
/// only drawn from outside, so they do not hide the street. This is done while he aims, fights or stands. Shots ignore a house in which their ray
/// begins, so the crosshair stays right.
/// </summary>
internal sealed class OpenWall(QueryFilter walls)
{
    /// <summary>Metres behind the lens that must be inside the house as well. Otherwise a corner of its wall would show.</summary>
    private const float Deep = 0.3f;

    /// <summary>Shares of the room that the view wants.</summary>
    private const float
        Scarce = 0.85f, // with less, the camera goes into the wall
        Ample = 0.92f; // with more, it comes out

    /// <summary>Seconds.</summary>
    private const float
        LookTime = 0.05f, // between two looks
        GlideTime = 0.06f; // for most of the movement into the wall

    /// <summary>The sine of the angle between wall and view. At smaller angles the camera does not look out of the wall.</summary>
    private const float Steep = 0.45f;

    /// <summary>The upward share of a surface's normal from which on it is a roof or a floor.</summary>
    private const float Level = 0.7f;

    /// <summary>Degrees to each side of the middle of the picture that the open wall must fill. Farther out, a little of what is behind may show.</summary>
    private const float HalfPicture = 22;

    /// <summary>The sine of the least angle between the open wall and a look through it.</summary>
    private const float Flat = 0.1f;

    /// <summary>Metres between the lens and the wall before it, at least.</summary>
    private const float Depth = 0.45f;

    /// <summary>Metres above the player's head. A roof that is no higher counts as low.</summary>
    private const float Low = 1.2f;

    /// <summary>The most walls that may stand behind each other, as containers do.</summary>
    private const int MostWalls = 4;

    private readonly Collider[] house = new Collider[1];
    private ShareGlide way;
    private float sinceLook;
    private bool isIn;

    /// <summary>Whether the house must open even if the picture of the street is wrong then.</summary>
    public bool MustOpen { get; set; }

    public void Reset() => (isIn, way) = (false, default);

    /// <param name="place">Where the camera would be outside all walls.</param>
    /// <param name="wanted">Where the camera would be without any walls.</param>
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

    /// <summary>Whether the player has the house right behind him. If the view went along the wall, it would show what stands in the shop window.</summary>
    public bool LooksOut(Vector3 lens, Vector3 head) => IsOpen(lens, head) && Physics.Line(head, lens, out var wall, walls)
        && Vector3.Dot(wall.Normal, Maths.Normalise(head - lens)) > Steep;

    /// <summary>Whether the lens is in a house, or would be if it came nearer, and no other wall hides the player from it.</summary>
    public bool IsOpen(Vector3 lens, Vector3 head) => IsIn(GetWindow(lens, head), head);

    /// <summary>
    /// Brings the lens nearer until no wall hides the player from it. Behind a high wall the lens stays, because it can look down at him
    /// along the wall. Behind a low roof it would see only the roof.
    /// </summary>
    private Vector3 GetWindow(Vector3 lens, Vector3 head)
    {
        if (!IsInside(lens, head) && Physics.Line(head + Vector3.UnitY * Low, lens + Vector3.UnitY * Low, out _, walls)) return lens;
        var nearer = Maths.Normalise(head - lens);
        var from = lens - nearer * Depth;
        for (var i = 0; i < MostWalls && Physics.Line(from, head, out var wall, walls); i++)
            (from, lens) = (wall.Point + nearer * 0.01f, wall.Point + nearer * Depth);
        return lens;
    }

    /// <summary>
    /// Whether the lens is in a house and sees the player through the wall right behind him. If it saw him past the end of that wall, all other walls of
    /// the house would be missing in the picture: he would see streets that are not there, and run into dead ends. It must not look through the roof
    /// on which he stands either, because the edge of the roof would hide him.
    /// </summary>
    private bool IsIn(Vector3 lens, Vector3 head)
    {
        if (!IsInside(lens, head) || Physics.Line(lens, head, out _, walls)) return false;
        if (!Physics.Line(head, lens, out var wall, walls)) return true;
        return wall.Normal.Y <= Level && (MustOpen || Fills(wall, lens, head, HalfPicture) && Fills(wall, lens, head, -HalfPicture));
    }

    /// <summary>Whether the wall behind the player reaches so many degrees to the right of him in the picture, and nothing stands before it there.</summary>
    private bool Fills(in Hit wall, Vector3 lens, Vector3 head, float degrees)
    {
        var way = Vector3.Transform(Maths.Normalise(head - lens), Maths.Euler(0, degrees, 0));
        var steep = Vector3.Dot(way, wall.Normal);
        if (steep < Flat) return false;
        var place = lens + way * (Vector3.Dot(wall.Point - lens, wall.Normal) / steep);
        return Physics.Overlap(Form.Sphere(place - wall.Normal * 0.2f, 0.05f), house, walls) > 0
            && !Physics.Line(head, place + wall.Normal * 0.1f, out _, walls);
    }

    private bool IsInside(Vector3 lens, Vector3 head) =>
        Physics.Overlap(Form.Sphere(lens, 0.05f), house, walls) > 0
        && Physics.Overlap(Form.Sphere(lens + Maths.Normalise(lens - head) * Deep, 0.05f), house, walls) > 0;
}
