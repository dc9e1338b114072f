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
        AtHand = 2.7f, // from the player to the farthest people for whom a shot can be meant
        RightBefore = 0.5f, // from the line of the shot to a bystander who stands in its way
        Beside = 1.1f, // from the line of a shot from the hip to a bystander for whom it is meant
        Battle = 25; // from the player to an opponent; a shot from the hip is then not meant for bystanders beside its line

    /// <summary>Metres above somebody's feet. Between these heights the crosshair may mean him; above is the sky, and below the road.</summary>
    private const float Lowest = -0.5f, Highest = 2.3f;

    /// <summary>Metres by which the line of sight rises on each metre. If it is steeper, the player aims at the sky, and at nobody near him.</summary>
    private const float Sky = 0.3f;

    /// <summary>Metres above somebody's feet. A shot between these heights always meets his body.</summary>
    private const float Hip = 0.9f, Shoulder = 1.4f;

    private readonly IMeleeTargetManager people;
    private readonly ICameraManager camera;
    private readonly List<int> near = [], others = [];
    private readonly Meant[] rows;
    private Vector3 player;
    private int seen;
    private bool findsBystanders, isFromHip;

    public CloseRange(IMeleeTargetManager people, ICameraManager camera)
    {
        (this.people, this.camera) = (people, camera);
        rows =
        [
            new(id => people.IsOpponent(id) && !people.IsOpponent(seen) && Passes(people.GetTargetPosition(id)), ArmsLength, 110),
            new(id => id == seen, AtHand, 70),
            new(id => IsBystander(id, RightBefore), ArmsLength, 70),
            new(id => isFromHip && IsBystander(id, Beside), AtHand, 70),
        ];
    }

    /// <summary>The id of the person; −1 for nobody: then the shot goes to what the crosshair is on.</summary>
    /// <param name="findsBystanders">Whether a shot may also be meant for people who do nothing to the player.</param>
    public int Find(Vector3 player, bool findsBystanders, bool isFromHip)
    {
        people.GetTargetsInRange(player, AtHand, near);
        if (near.Count == 0 || camera.GetShootRay().Direction.Y > Sky) return -1;
        (this.player, this.findsBystanders, seen) = (player, findsBystanders, camera.GetCameraFocus(0).HittedId);
        this.isFromHip = isFromHip && !people.HasOpponentNear(player, Battle, others);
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

    private bool IsBystander(int id, float aside)
    {
        var feet = people.GetTargetPosition(id);
        return findsBystanders && seen == -1 && !people.IsFriend(id) && Passes(feet)
            && Vector3.Cross(Maths.Normalise(camera.GetGameCameraForward() with { Y = 0 }), (feet - player) with { Y = 0 }).Length() < aside;
    }
}
