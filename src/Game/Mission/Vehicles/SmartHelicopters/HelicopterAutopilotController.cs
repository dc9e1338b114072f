namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Pilot and gunner of a police helicopter. He hovers within sight of the player and shoots in bursts. He flies round houses.
/// </summary>
internal sealed class HelicopterAutopilotController(IComplexHelicopterPresenter presenter, IPoliceManager policeManager, IPlayerManager playerManager,
    HelicopterVehicleParent helicopterVehicleParent, INPCShootManager npcShootManager, NPCWeaponConfig config,
    int vehicleId, float heightAbovePlayer, LayerMask houses)
{
    private const float EngineForce = 10, DistanceToShoot = 60, DistanceToStop = 50, FireRate = 0.2f, FireViewAngle = 90;
    private const int CriminalStarsCount = 3;
    private const float AsideToTurn = 3;

    /// <summary>How the helicopter keeps clear of walls.</summary>
    private const float
        LookAhead = 35, // metres
        Room = 7, // metres that the rotor needs
        LookDelay = 0.25f; // seconds between two looks

    private List<Transform> gunsMuzzles = [];
    private float lastShot = float.MinValue, nextLook;
    private bool init, isWallAhead, isRoofBelow;

    public void Init()
    {
        (helicopterVehicleParent.engineOn, helicopterVehicleParent.EngineForce) = (true, EngineForce);
        helicopterVehicleParent.UpdateMoveParameters(new(0));
        gunsMuzzles = presenter.GetMainGunsFireTransforms();
        init = true;
    }

    public void FixedUpdateProcess()
    {
        if (!init) return;
        var place = presenter.GetPosition();
        var player = playerManager.GetPlayerPosition();
        var (climb, forward) = (0f, 1f);
        // A pilot who has nothing more to do here turns his tail to the player, and leaves.
        var tail = player;
        LookOut(place);
        if (policeManager.CurrentCriminalStars() >= CriminalStarsCount && !playerManager.IsUnderWater())
        {
            var way = place - player - Vector3.UnitY * heightAbovePlayer;
            if (MathF.Abs(way.Y) > 2 && MathF.Abs(presenter.GetRigidBody().Velocity.Y) < 1) climb = way.Y / -100;
            tail = place + way;
            // The rudder cannot tell a goal straight behind from one straight ahead. A point beside the goal makes the turn begin.
            var craft = presenter.GetRootGameObject().Transform;
            if (Vector3.Dot(craft.Forward, way) > 0) tail += craft.Right * AsideToTurn;
            var distance = way.Length();
            if (distance < DistanceToStop) forward = 0;
            if (distance < DistanceToShoot && Time.Now > lastShot + FireRate) Fire(playerManager.GetAimPoint());
        }
        if (isWallAhead) (climb, forward) = (1, 0);
        else if (isRoofBelow) climb = MathF.Max(climb, 0.4f);
        helicopterVehicleParent.SetInput(new(0, climb, forward, tail));
    }

    private void LookOut(Vector3 place)
    {
        if (Time.Now < nextLook) return;
        nextLook = Time.Now + LookDelay;
        var velocity = presenter.GetRigidBody().Velocity with { Y = 0 };
        var ahead = velocity.Length() > 3 ? Maths.Normalise(velocity) : Maths.Normalise(presenter.GetRootGameObject().Transform.Forward with { Y = 0 });
        isWallAhead = Physics.Sweep(Form.Sphere(place, Room * 0.6f), ahead, LookAhead, out _, new(houses));
        isRoofBelow = Physics.Ray(place, -Vector3.UnitY, Room, out _, new(houses));
    }

    private void Fire(Vector3 target)
    {
        foreach (var muzzle in gunsMuzzles)
            if (Maths.Angle(muzzle.Forward, target - muzzle.Position) > FireViewAngle) return;
        foreach (var muzzle in gunsMuzzles) npcShootManager.NPCShoot(vehicleId, config, muzzle, muzzle.Position, Maths.Normalise(target - muzzle.Position));
        lastShot = Time.Now;
    }
}
