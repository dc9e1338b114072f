namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Finds the person at close range for whom a shot is meant although the crosshair is beside him: the camera looks over the player's shoulder,
/// and past people who stand right before him. The crosshair moves to that person before a shot hits him.
/// </summary>
internal sealed class CloseRange
{
    /// <summary>In metres.</summary>
    private const float
        ArmsLength = 1.7f, // from the player to people who are so near that they fill the view
        AtHand = 2.7f; // from the player to the farthest people for whom a shot can be meant

    /// <summary>Metres above somebody's feet. Between these heights the crosshair may mean him; above is the sky, and below the road.</summary>
    private const float Lowest = -0.5f, Highest = 2.3f;

    /// <summary>Metres by which the line of sight rises on each metre. If it is steeper, the player aims at the sky, and at nobody near him.</summary>
    private const float Sky = 0.3f;

    /// <summary>Metres above somebody's feet. A shot between these heights always meets his body.</summary>
    private const float Hip = 0.9f, Shoulder = 1.4f;

    private readonly IMeleeTargetManager people;
    private readonly ICameraManager camera;
    private readonly List<int> near = [];
    private readonly Meant[] rows;
    private int seen;

    public CloseRange(IMeleeTargetManager people, ICameraManager camera)
    {
        (this.people, this.camera) = (people, camera);
        rows =
        [
            new(id => people.IsOpponent(id) && !people.IsOpponent(seen) && Passes(people.GetTargetPosition(id)), ArmsLength, 110),
            new(id => id == seen, AtHand, 70),
        ];
    }

    /// <summary>The id of the person; −1 for nobody: then the shot goes to what the crosshair is on.</summary>
    public int Find(Vector3 player)
    {
        people.GetTargetsInRange(player, AtHand, near);
        if (near.Count == 0 || camera.GetShootRay().Direction.Y > Sky) return -1;
        seen = camera.GetCameraFocus(0).HittedId;
        return people.FindMeant(player, camera.GetGameCameraForward(), near, rows);
    }

    /// <summary>Whether the crosshair is at the height of a person who stands at this point.</summary>
    public bool Passes(Vector3 feet) => HeightOver(feet) is > Lowest and < Highest;

    /// <summary>The point of somebody's body that is nearest to the crosshair.</summary>
    public Vector3 GetBody(int id)
    {
        var feet = people.GetTargetPosition(id);
        return feet + Vector3.UnitY * Maths.Clamp(HeightOver(feet), Hip, Shoulder);
    }

    /// <summary>Metres from a point up to the line of sight.</summary>
    private float HeightOver(Vector3 feet)
    {
        var (eye, sight) = camera.GetShootRay();
        var level = sight with { Y = 0 };
        return eye.Y + sight.Y * Vector3.Dot(feet - eye, level) / level.LengthSquared() - feet.Y;
    }
}
