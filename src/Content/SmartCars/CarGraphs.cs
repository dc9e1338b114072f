using static Ostrel.Zelkor.Common.StateWords<Ostrel.Zelkor.Mission.CarBehaviourController>;
using CarAction = Ostrel.Zelkor.Common.StateAction<Ostrel.Zelkor.Mission.CarBehaviourController>;
using CarDecision = Ostrel.Zelkor.Common.StateDecision<Ostrel.Zelkor.Mission.CarBehaviourController>;
using Graph = Ostrel.Zelkor.Common.StateGraph<Ostrel.Zelkor.Mission.CarBehaviourController>;

namespace Ostrel.Zelkor.Content;

/// <summary>The behaviour of each kind of car that drives by itself.</summary>
internal static class CarGraphs
{
    /// <summary>Speeds in metres a second.</summary>
    private const float
        Hurry = 20, // a driver in a hurry, who still gets round the corners of the town
        Race = 25; // a driver who flees or chases at any risk

    /// <summary>The greatest speed of police cars, in metres a second.</summary>
    private const float Chasing = 52;

    private static readonly CarAction
        stop = new StopCar(), hurry = new FastDrive(true, Hurry), race = new FastDrive(true, Race),
        push = new FastDrive(true, 11), shove = new Overtaking(0, 9000), calm = new FastDrive(false),
        // hardly faster than he is, so that a good driver can leave them behind
        keepUp = new KeepUpWithPlayer(2.5f, least: 16, most: Chasing),
        draw = new KeepUpWithPlayer(-4, least: 6, most: Chasing), ram = new DriveIntoPlayer(),
        leave = new EjectNPCFromCar(GameLayers.City | GameLayers.Props | GameLayers.Vehicles | GameLayers.People),
        siren = new PlaySpecificCarProcessSound("Car/CopSiren"), silence = new StopSpecificCarProcessSound(),
        lampsOff = new EnableLightBeacons(false), icon = new CarDrawMapIcon(MapIconType.PoliceCar),
        shoot = new ShootingFromGuns(), face = new RotateToPlayer(12), joinTraffic = new ReturnCarToTraffic(), unfold = new TransformationToRobot();

    private static readonly CarDecision
        haveWay = new GetPathFromRequest(), forget = new RemovePathRequest(), arrived = new TargetWayPointReached(),
        toPlayer = new CreatePathRequestToPlayer(usePlayerVelocityChecking: true), toSearch = new CreatePathRequestToCriminalPosition(),
        toRoad = new CreatePathRequestToNearestRoadPoint(), farAway = new CreatePathRequestToRandomInactiveSector(),
        outOfHere = new CreatePathRequestToExitPoint(),
        alongLane = new GetPathAlongLane(300), blocked = new CheckTotalTimeStackDecision(OperationsFunc.GreaterThan, 3),
        jammed = new CheckTotalTimeStackDecision(OperationsFunc.GreaterThan, 12), overturned = new CheckUpDotVehicleDecision(OperationsFunc.LessThan, 0.3f),
        drowning = new IsInWater(WaterInteractionType.Swiming, WaterInteractionType.Underwater), driverless = new DriverIsDead(),
        wanted = new PoliceStarsGraterThan(0), isSerious = new PoliceStarsGraterThan(2),
        inSight = new PlayerInPoliceSearchRadius(), onFoot = new CheckPlayerVelocityDecision(OperationsFunc.LessThan, 4),
        tame = new CheckVelocityDecision(2), held = new MultiDecision(new CheckVelocityDecision(1.5f), new CarWaitTimeDecision(0.6f)),
        roomToStand = new CarCanTransformation();

    /// <summary>The officers see the player on foot, but cannot drive nearer to him.</summary>
    private static readonly CarDecision comesNoNearer = new MultiDecision(new DistanceToPlayer(40), onFoot,
        inSight, new CheckVelocityDecision(1.5f), new CarWaitTimeDecision(1.6f));

    /// <summary>The driver has got out. The car is now a parked car like any other.</summary>
    private static readonly CarDecision empty = new MultiDecision(driverless, new CarWaitTimeDecision(3));

    public static CarBehaviour[] All { get; } =
    [
        new(CarBehaviourType.None, new("Nobody") { { "Stand", Do(stop) } }),
        new(CarBehaviourType.CowardCar, Coward(), MindsPeople: true),
        new(CarBehaviourType.TrafficVehicle, Shaken(), MindsPeople: true),
        new(CarBehaviourType.ReturnToTraffic, BackToTraffic(), MindsPeople: true),
        new(CarBehaviourType.PoliceCar, Police(), MindsPeople: true),
        new(CarBehaviourType.PoliceTank, PoliceTank()),
        new(CarBehaviourType.QuestCar, new("Quest car") { { "Wait", Do(stop) } }),
        new(CarBehaviourType.QuestChaseCar, Chase()),
        new(CarBehaviourType.QuestWayPointsCar, AlongTheWay()),
        new(CarBehaviourType.Aerostat, Lifted()),
        new(CarBehaviourType.PoliceTransformer, Robot("Police robot", wanted)),
        new(CarBehaviourType.Transformer, Robot("Robot", new IsProvoked(atDoor: 5, healthShare: 0.99f, near: 70)), MindsPeople: true),
    ];

    /// <summary>Flees along the lane, if necessary over the pavement. The driver calms down where nobody knows him.</summary>
    private static Graph Coward() => new("Coward")
    {
        { "Flee", Do(hurry), When(alongLane, go: "Drive off", otherwise: "Leave the road") },
        {
            "Drive off", Do(hurry), When(driverless, go: "Over"), When(drowning, go: "Over"),
            When(blocked, go: "Leave the road"), When(overturned, go: "Turned over"),
            When(arrived, go: "Home"), When(Seconds(40), go: "Home")
        },
        { "Leave the road", Do(hurry), When(outOfHere, go: "Look ahead", otherwise: "Leave the road") },
        { "Look ahead", Do(hurry), When(haveWay, go: "Dash"), When(Seconds(2), go: "Think") },
        { "Dash", Do(hurry), When(driverless, go: "Over"), When(arrived, go: "Think"), When(Seconds(5), go: "Think") },
        { "Think", Do(hurry), When(forget, go: "Think", otherwise: "Look for the lane") },
        { "Look for the lane", Do(hurry), When(alongLane, go: "Drive off", otherwise: "Far") },
        { "Far", Do(hurry), When(farAway, go: "Wait for the way", otherwise: "Home") },
        { "Wait for the way", Do(hurry), When(haveWay, go: "Run"), When(Seconds(6), go: "Home") },
        { "Run", Do(race), When(driverless, go: "Over"), When(drowning, go: "Over"), When(jammed, go: "Over"),
            When(overturned, go: "Turned over"), When(arrived, go: "Home"), When(Seconds(40), go: "Home") },
        { "Turned over", Do(stop), When(new CheckUpDotVehicleDecision(OperationsFunc.GreaterThan, 0.6f), go: "Think"), When(Seconds(4), go: "Over") },
        { "Home", Do(calm), When(forget, go: "Home", otherwise: "To the road") },
        { "To the road", Do(calm), When(toRoad, go: "Wait for the road", otherwise: "To the road") },
        { "Wait for the road", Do(calm), When(haveWay, go: "Roll home"), When(Seconds(6), go: "Home") },
        { "Roll home", Do(calm), When(driverless, go: "Over"), When(jammed, go: "Over"), When(arrived, go: "Join"), When(Seconds(40), go: "Home") },
        { "Join", Do(joinTraffic) },
        { "Over", Do(stop, leave), When(empty, go: "Join"), When(Seconds(12), go: "Turned over") }, // the door may have been blocked, so the driver tries again
    };

    /// <summary>A driver whose car was hit waits for a moment and then drives on.</summary>
    private static Graph Shaken() => new("Shaken")
    {
        { "Breathe", Do(stop), When(driverless, go: "Over"), When(Seconds(2.5f), go: "To the road") },
        { "To the road", Do(calm), When(toRoad, go: "Wait for the road", otherwise: "To the road") },
        { "Wait for the road", Do(calm), When(haveWay, go: "Roll"), When(Seconds(6), go: "Forget") },
        { "Forget", Do(calm), When(forget, go: "To the road", otherwise: "To the road") },
        { "Roll", Do(calm), When(driverless, go: "Over"), When(drowning, go: "Over"), When(jammed, go: "Forget"),
            When(arrived, go: "Join"), When(Seconds(30), go: "Forget") },
        { "Join", Do(joinTraffic) },
        { "Over", Do(stop, leave), When(empty, go: "Join"), When(Seconds(12), go: "Breathe") }, // the door may have been blocked, so the driver tries again
    };

    private static Graph BackToTraffic() => new("Back to the traffic")
    {
        { "To the road", Do(calm), When(toRoad, go: "Wait for the road", otherwise: "To the road") },
        { "Wait for the road", Do(calm), When(haveWay, go: "Roll"), When(Seconds(6), go: "Forget") },
        { "Forget", Do(calm), When(forget, go: "To the road", otherwise: "To the road") },
        { "Roll", Do(calm), When(driverless, go: "Over"), When(jammed, go: "Forget"), When(arrived, go: "Join"), When(Seconds(30), go: "Forget") },
        { "Join", Do(joinTraffic) },
        { "Over", Do(stop, leave), When(empty, go: "Join"), When(Seconds(12), go: "To the road") }, // the door may have been blocked, so the driver tries again
    };

    /// <summary>
    /// Police chase the player with their siren. When he has left the area that they search, they drive to its middle. If he is on foot, they get out, too.
    /// </summary>
    private static Graph Police() => new("Police")
    {
        { "Duty", Do(siren, icon, hurry), When(driverless, go: "Over"), When(wanted, otherwise: "Calm"), When(inSight, go: "After him", otherwise: "Search") },
        { "After him", Do(siren, icon, hurry), When(toPlayer, go: "Wait for the way", otherwise: "After him") },
        { "Search", Do(siren, icon, hurry), When(toSearch, go: "Wait for the way", otherwise: "Search") },
        { "Wait for the way", Do(siren, icon, keepUp),
            WhenAll([inSight, onFoot, new DistanceToPlayer(60), new PlayerIsOffRoad(25), new GetLongPathFromRequest(200)], go: "Besiege"),
            When(haveWay, go: "Drive"), When(Seconds(3), go: "Anew") },
        // Behind a yard with a far entrance they wait for him. They would lose him on the way round.
        { "Besiege", Do(siren, icon, stop), When(driverless, go: "Over"), When(onFoot, otherwise: "Anew"), When(Seconds(6), go: "Anew") },
        { "Anew", Do(siren, icon), When(forget, go: "Anew", otherwise: "Duty") },
        {
            "Drive", Do(siren, icon, keepUp), When(driverless, go: "Over"), When(drowning, go: "Sunk"), When(jammed, go: "Get out"),
            WhenAll([inSight, new IsWithinReach(22, beforeCar: 9)], go: "Get out"), When(comesNoNearer, go: "Get out"),
            // No car gets at a swimmer.
            WhenAll([new PlayerIsAfloat(), new DistanceToPlayer(40)], go: "Get out"),
            WhenAll([inSight, new DistanceToPlayer(16)], go: "Ram"),
            WhenAll([inSight, new PlayerComesFromBehind(90), alongLane], go: "Let him come"), When(arrived, go: "Anew"), When(Seconds(2), go: "Anew")
        },
        { "Let him come", Do(siren, icon, draw), When(driverless, go: "Over"), WhenAll([inSight, new DistanceToPlayer(16)], go: "Ram"),
            When(new PlayerComesFromBehind(100), otherwise: "Anew"), When(arrived, go: "Anew"), When(Seconds(6), go: "Anew") },
        { "Ram", Do(siren, icon, keepUp, ram), When(driverless, go: "Over"), When(onFoot, go: "Anew"),
            When(new DistanceToPlayer(24), otherwise: "Anew"), When(Seconds(3), go: "Enough?") },
        { "Enough?", Do(siren, icon, keepUp, ram), When(isSerious, go: "Ram", otherwise: "Stay behind") },
        { "Stay behind", Do(siren, icon, keepUp), When(toPlayer, go: "Wait for the way", otherwise: "Stay behind") },
        { "Get out", Do(icon, stop), When(drowning, go: "Sunk"), When(tame, go: "On foot"), When(Seconds(2), go: "On foot") },
        { "On foot", Do(icon, stop, leave), When(drowning, go: "Sunk"), When(new SomebodyGetsOut(), go: "On foot"),
            When(new MultiDecision(driverless, new CarWaitTimeDecision(4)), go: "Over"), When(wanted, otherwise: "Calm") },
        { "Calm", Do(silence, lampsOff, calm), When(driverless, go: "Over"), When(forget, go: "Calm", otherwise: "To the road") },
        { "To the road", Do(calm), When(wanted, go: "Duty"), When(toRoad, go: "Wait for the road", otherwise: "To the road") },
        { "Wait for the road", Do(calm), When(haveWay, go: "Roll"), When(Seconds(6), go: "Calm") },
        { "Roll", Do(calm), When(wanted, go: "Anew"), When(arrived, go: "Join"), When(Seconds(30), go: "Calm") },
        { "Join", Do(joinTraffic) },
        { "Over", Do(silence, lampsOff, stop, leave) }, // the others go on without their driver
        { "Sunk", Do(silence, lampsOff, stop) }, // whoever got out there would drown
    };

    /// <summary>A tank drives to a distance from which it can hit him, turns to the player and fires.</summary>
    private static Graph PoliceTank()
    {
        var graph = new Graph("Tank")
        {
            { "Duty", Do(icon, calm), When(driverless, go: "Over"), When(wanted, otherwise: "Leave"),
                When(new DistanceToPlayer(45), go: "Halt"), When(toPlayer, go: "Wait for the way", otherwise: "Duty") },
            { "Wait for the way", Do(icon, shoot, push), When(haveWay, go: "Roll"), When(Seconds(3), go: "Anew") },
            { "Anew", Do(icon, shoot), When(forget, go: "Anew", otherwise: "Duty") },
            { "Roll", Do(icon, shoot, push), When(driverless, go: "Over"), When(wanted, otherwise: "Leave"), When(held, go: "Shove"),
                When(new DistanceToPlayer(40), go: "Halt"), When(arrived, go: "Anew"), When(Seconds(3), go: "Anew") },
            { "Shove", Do(icon, shoot, shove), When(Seconds(0.7f), go: "Roll") },
            { "Halt", Do(icon, stop, shoot), When(driverless, go: "Over"), When(wanted, otherwise: "Leave"),
                When(tame, go: "Fire"), When(Seconds(2), go: "Fire") },
            { "Fire", Do(icon, face, shoot), When(driverless, go: "Over"), When(wanted, otherwise: "Leave"),
                When(new DistanceToPlayer(60), otherwise: "Anew") },
            { "Over", Do(stop) },
        };
        AddLeaving(graph, back: "Duty");
        return graph;
    }

    /// <summary>Heavy vehicles do not join the traffic. They drive out of sight and are removed there.</summary>
    private static void AddLeaving(Graph graph, string back)
    {
        graph.Add("Leave", Do(calm), When(forget, go: "Leave", otherwise: "Ahead"));
        graph.Add("Ahead", Do(calm), When(wanted, go: back), When(alongLane, go: "Go home", otherwise: "Far"));
        // a new goal somewhere in the city each time would make it turn to and fro
        graph.Add("Far", Do(calm), When(wanted, go: back), When(outOfHere, go: "Look for the way", otherwise: "Far"));
        graph.Add("Look for the way", Do(calm), When(haveWay, go: "Go home"), When(Seconds(6), go: "Leave"));
        // otherwise it would turn back for points that it has missed
        graph.Add("Go home", Do(calm), When(wanted, go: back), When(arrived, go: "Leave"), When(Seconds(8), go: "Leave"));
    }

    /// <summary>Chases the player until the quest ends.</summary>
    private static Graph Chase() => new("Chase")
    {
        { "After him", Do(race), When(driverless, go: "Over"), When(toPlayer, go: "Wait for the way", otherwise: "After him") },
        { "Wait for the way", Do(race), When(haveWay, go: "Drive"), When(Seconds(3), go: "Anew") },
        { "Anew", Do(race), When(forget, go: "Anew", otherwise: "After him") },
        { "Drive", Do(race), When(driverless, go: "Over"), When(new DistanceToPlayer(16), go: "Ram"),
            When(arrived, go: "Anew"), When(Seconds(1.5f), go: "Anew") },
        { "Ram", Do(race), When(forget, go: "Ram", otherwise: "Aim") },
        { "Aim", Do(race), When(toPlayer, go: "Hit", otherwise: "Aim") },
        { "Hit", Do(race), When(haveWay, go: "Push"), When(Seconds(1), go: "Anew") },
        { "Push", Do(race), When(driverless, go: "Over"), When(arrived, go: "Anew"), When(Seconds(0.7f), go: "Anew") },
        { "Over", Do(stop) },
    };

    /// <summary>Drives along the quest's points, from the first to the last. The driver does not wait behind others for long.</summary>
    private static Graph AlongTheWay() => new("Along the way")
    {
        { "Ask", Do(calm), When(new GetPathFromQuestManager(), go: "Drive") },
        { "Drive", Do(calm), When(driverless, go: "Over"),
            When(new MultiDecision(arrived, new CarWaitTimeDecision(1)), go: "Ask"), When(held, go: "Pass") },
        { "Pass", Do(hurry), When(driverless, go: "Over"), When(Seconds(4), go: "Ask") },
        { "Over", Do(stop) },
    };

    /// <summary>The driver of a car that hangs in the air jumps out as soon as the car is low enough.</summary>
    private static Graph Lifted() => new("Lifted")
    {
        { "Hang", Do(stop), When(Seconds(1.2f), go: "Jump") },
        { "Jump", Do(stop, leave) },
    };

    /// <summary>A robot car drives to its target and becomes a robot where there is room. If no road leads there, it walks.</summary>
    private static Graph Robot(string name, CarDecision angry)
    {
        var graph = new Graph(name)
        {
            { "Roll", Do(hurry), When(angry, otherwise: "Leave"), When(toPlayer, go: "Wait for the way", otherwise: "Roll") },
            { "Wait for the way", Do(hurry), When(new DistanceToPlayer(24), go: "Halt"), When(haveWay, go: "Drive"), When(Seconds(3), go: "Anew") },
            { "Anew", Do(hurry), When(forget, go: "Anew", otherwise: "Roll") },
            { "Drive", Do(hurry), When(angry, otherwise: "Leave"), When(new DistanceToPlayer(24), go: "Halt"),
                When(new MultiDecision(new DistanceToPlayer(44), new IsHeldUp(3)), go: "Halt"), When(arrived, go: "Anew"), When(Seconds(2), go: "Anew") },
            { "Halt", Do(stop), When(new MultiDecision(tame, roomToStand), go: "Unfold"), When(Seconds(1.5f), go: "Look for room") },
            { "Look for room", Do(hurry), When(forget, go: "Look for room", otherwise: "Look ahead") },
            { "Look ahead", Do(hurry), When(outOfHere, go: "Wait for room", otherwise: "Look ahead") },
            { "Wait for room", Do(hurry), When(haveWay, go: "Make room"), When(Seconds(3), go: "Anew") },
            { "Make room", Do(hurry), When(roomToStand, go: "Halt"), When(arrived, go: "Anew"), When(Seconds(4), go: "Anew") },
            { "Unfold", Do(unfold), When(Seconds(3), go: "Anew") },
        };
        AddLeaving(graph, back: "Roll");
        return graph;
    }

    private static CarWaitTimeDecision Seconds(float seconds) => new(seconds);
}
