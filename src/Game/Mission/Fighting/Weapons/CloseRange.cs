namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Whom a gun means although the crosshair is beside him: over the shoulder the player looks past people who stand right before him.
/// The crosshair moves to them before a shot does.
/// </summary>
internal sealed class CloseRange
{
    /// <summary>In metres.</summary>
    private const float
        ArmsLength = 1.7f, // somebody fills the view
        AtHand = 2.7f, // a gun held at the hip points at people
        RightBefore = 0.5f, // somebody so little beside the way of the shot stands in it
        Beside = 1.1f, // and so far beside it he may stand when nobody takes aim
        Battle = 25; // nobody is meant from the hip but those who fight him

    /// <summary>Metres above somebody's feet between which the view passes him. Higher is the sky, and lower the road before him.</summary>
    private const float Lowest = -0.5f, Highest = 2.3f;

    /// <summary>Metres by which the view rises on each metre of its way. Steeper than this he looks into the sky.</summary>
    private const float Sky = 0.3f;

    /// <summary>Metres above somebody's feet between which every shot meets his body.</summary>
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

    /// <summary>−1 for nobody: then the shot goes to what the crosshair is on.</summary>
    /// <param name="findsBystanders">The weapon may also be meant for people who do nothing to the player.</param>
    public int Find(Vector3 player, bool findsBystanders, bool isFromHip)
    {
        people.GetTargetsInRange(player, AtHand, near);
        if (near.Count == 0 || camera.GetShootRay().Direction.Y > Sky) return -1;
        (this.player, this.findsBystanders, seen) = (player, findsBystanders, camera.GetCameraFocus(0).HittedId);
        this.isFromHip = isFromHip && !people.HasOpponentNear(player, Battle, others);
        return people.FindMeant(player, camera.GetGameCameraForward(), near, rows);
    }

    /// <summary>Whether the view passes at the height of somebody who stands there.</summary>
    public bool Passes(Vector3 feet) => HeightOver(feet) is > Lowest and < Highest;

    /// <summary>The place on somebody's body where the crosshair has the shortest way to him.</summary>
    public Vector3 GetBody(int id)
    {
        var feet = people.GetTargetPosition(id);
        return feet + Vector3.UnitY * Maths.Clamp(HeightOver(feet), Hip, Shoulder);
    }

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
