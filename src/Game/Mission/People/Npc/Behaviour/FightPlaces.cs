namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The places around somebody whom several characters fight. Each place has room for one character and a free line to the target, and does not hide the
/// target from the camera. The places move with the target.
/// </summary>
internal sealed class FightPlaces(LayerMask walls)
{
    private const float
        LookTime = 0.7f, // seconds after which a character looks for a better place
        KeepTime = 1; // seconds after which a place that nobody asks for is free

    /// <summary>Metres between two who wait.</summary>
    private const float
        Elbows = 1.5f, // beside each other
        Row = 1.3f; // behind each other, where there is no room at the side

    /// <summary>The most who wait behind each other, as in a lane.</summary>
    private const int Rows = 5;

    /// <summary>Metres from wall to wall, up to which a place counts as a lane.</summary>
    private const float Lane = 3;

    /// <summary>Metres from the target. Characters who keep farther away shoot or throw.</summary>
    private const float Thrown = 5;

    /// <summary>Degrees to each side of the line from the target to the camera, within which a place hides the target.</summary>
    private const float InThePicture = 40;

    /// <summary>Degrees to each side of the player, within which a shot at the target would hit him.</summary>
    private const float InTheWay = 35;

    /// <summary>Degrees from the line to the camera, within which a shooter gets in the way of the view.</summary>
    private const float OutOfThePicture = 125;

    /// <summary>Degrees from the line to the camera, beyond which the target hides a place.</summary>
    private const float BehindHisBack = 160;

    private static readonly float[] turns = [0, 20, -20, 40, -40, 65, -65, 90, -90, 130, -130, 180];

    private readonly List<Place> places = new(64);

    private readonly record struct Place(int Id, int Target, Vector3 Offset, float Since, float Asked);

    /// <param name="here">The place of the character who asks.</param>
    /// <param name="there">The place of the target.</param>
    /// <param name="radius">The least distance from the target.</param>
    /// <param name="lens">The place of the camera, if it looks at the target.</param>
    /// <param name="spared">The player, if he is not the target. Nobody is to shoot him in the back.</param>
    public Vector3 Find(int id, int target, Vector3 here, Vector3 there, float radius, Vector3? lens, Vector3? spared)
    {
        var index = -1;
        for (var i = places.Count - 1; i >= 0; i--)
            if (Time.Now - places[i].Asked > KeepTime)
            {
                places.RemoveAt(i);
                index--;
            }
            else if (places[i].Id == id) index = i;
        index = Math.Max(index, -1);
        var own = index >= 0 ? places[index] : default;
        var isGood = index >= 0 && own.Target == target && Time.Now - own.Since < (radius > Thrown ? 2 : LookTime)
            && MathF.Abs(own.Offset.Length() - radius) < (Rows - 1) * Row + 0.1f;
        own = isGood ? own with { Asked = Time.Now }
            : new(id, target, Choose(id, target, here - there, there, radius, lens - there, spared - there), Time.Now, Time.Now);
        if (index >= 0) places[index] = own;
        else places.Add(own);
        return there + own.Offset;
    }

    /// <summary>Whether the target stands between two walls, where two characters cannot strike at once.</summary>
    public bool IsLane(Vector3 there)
    {
        for (var turn = 0; turn < 180; turn += 45)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, turn, 0));
            if (Feel(way) + Feel(-way) < Lane) return true;
        }
        return false;

        float Feel(Vector3 way) => Physics.Ray(there + Vector3.UnitY, way, Lane, out var hit, walls) ? hit.Distance : Lane;
    }

    private Vector3 Choose(int id, int target, Vector3 from, Vector3 there, float radius, Vector3? lens, Vector3? spared)
    {
        from.Y = 0;
        var ahead = from.LengthSquared() > 0.01f ? Maths.Normalise(from) : Vector3.UnitZ;
        var (best, least) = (ahead * radius, float.MaxValue);
        // A shooter changes his place a little each time, to one side or the other.
        var (isFar, side) = (radius > Thrown, World.Current.Random.Chance(0.5f) ? 1 : -1);
        for (var row = 0; row < Rows; row++)
            foreach (var turn in turns)
            {
                var way = Vector3.Transform(ahead, Maths.Euler(0, turn, 0));
                var offset = way * (radius + row * Row);
                // The cost of going there: round the target, not through it.
                var cost = row * 1.5f + MathF.Abs(turn) * Maths.ToRadians * radius * 0.6f;
                if (isFar && turn == 20 * side) cost -= 5;
                var elbows = isFar ? 2 * Elbows : Elbows;
                foreach (var other in places)
                    if (other.Id != id && other.Target == target && Vector3.Distance(other.Offset, offset) is var gap && gap < elbows)
                        cost += (elbows - gap) * 8;
                if (isFar && spared is { } back && back.Length() < offset.Length() && Maths.Angle(back with { Y = 0 }, way) < InTheWay) cost += 9;
                if (lens is { } eye)
                {
                    var aside = Maths.Angle(eye with { Y = 0 }, way);
                    if (aside < InThePicture) cost += 6 + (InThePicture - aside) * 0.1f;
                    if (aside > BehindHisBack) cost += 4;
                    if (isFar && aside < OutOfThePicture) cost += (OutOfThePicture - aside) * 0.15f;
                }
                if (cost < least && IsFree(there, way, offset.Length())) (best, least) = (offset, cost);
            }
        return best;
    }

    private bool IsFree(Vector3 there, Vector3 way, float far) => !Physics.Ray(there + Vector3.UnitY, way, far + 0.4f, out _, walls);
}
