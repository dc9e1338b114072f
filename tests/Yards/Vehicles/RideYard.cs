using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>
/// A vehicle and the player beside it. Opened by hand, he gets in, drives off and gets out by himself, seen from the side;
/// 1 to 9 fetch other vehicles, F starts again.
/// </summary>
[Yard("Ride")]
public class RideYard : Yard
{
    protected const string Car = "Vehicle/Car/Brisko";

    protected const string Driver = "NPC/SimpleMan1";

    /// <summary>
    /// The position gives the key: the first entry is fetched with 1, the ninth with 9.
    /// </summary>
    private static readonly string[] ids =
        [Car, "Vehicle/Car/Van", "Vehicle/Moto/Sport", "Vehicle/Moto/Chopper", "Vehicle/Moto/Bicycle", "Vehicle/Car/BeachCar", "Vehicle/Car/SportCar2", "Vehicle/Special/LaunchShip", "Vehicle/Car/MonsterTruck"];

    /// <summary>
    /// The vehicle now in the middle, kept so that the following Start can remove it and F can
    /// fetch the same kind again.
    /// </summary>
    private HeldVehicle? next;
    /// <summary>
    /// Time of the last Start. The negative value means that there was none yet and makes Play
    /// begin by itself.
    /// </summary>
    private float begun = -1;

    protected IInputManager Inputs { get; private set; } = null!;
    protected PlayerManager Player { get; private set; } = null!;
    protected ICurrentActorProcessor Processor { get; private set; } = null!;
    protected Keeper Owner { get; private set; } = null!;
    protected NPCManager People { get; private set; } = null!;

    /// <summary>Crimes, in the order in which the police heard of them.</summary>
    protected List<Criminal> Crimes { get; } = [];

    /// <summary>The health of the player's vehicles, as quests were told.</summary>
    protected Dictionary<int, float> Healths { get; } = [];

    /// <summary>
    /// Assumes that an actor is current; the null check is silenced here, so callers must not ask
    /// before one exists.
    /// </summary>
    protected IPlayerActor Actor => Processor.GetCurrentActor()!;
    protected Transform Body => Player.GetPlayerTransform();
    protected override CollisionRules Rules => GameLayers.Rules;
    protected virtual string First => Car;
    protected virtual string[] Crew => [];

    /// <summary>−1 for the driver's side.</summary>
    protected virtual float Side => -1;

    /// <summary>Where he is seen from.</summary>
    protected virtual (Vector3 Position, float Turned) View => (new(-3.9f, 1.6f, -1.6f), 62);

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        (VehicleGlobalControlManager.WheelCastMaskStatic, VehicleGlobalControlManager.GroundMaskStatic) = (GameLayers.City | GameLayers.Vehicles, GameLayers.City);
        // A vehicle handed to traffic goes straight back to Owner, so it stays in the yard and can
        // be found there by its id.
        StandIn.Of<ITrafficManager>(("AddVehicleControl", given => GiveBack(given[0]!)));
        // The special vehicles are those among Owner's that Special accepts; there is no second
        // list that could disagree. Owner is read when a call comes, so it may be assigned further
        // down.
        StandIn.Of<ISpecialVehicleManager>(("AddVehicleControl", given => GiveBack(given[0]!)), ("RemoveVehicleControl", id => Owner.RemoveVehicleControl((int)id[0]!)),
            ("IsContainsParentId", id => Special((int)id[0]!) is not null), ("IsPlayerCanGetInVehicle", _ => true), ("GetSpecialVehicleStatus", id => Special((int)id[0]!)));
        StandIn.Of<IPoliceManager>(("PlayerCreateCriminal", crime => Note((Criminal)crime[0]!)));
        // The first argument is the vehicle's id and the third its health; a later report for the
        // same id replaces the earlier one.
        var quests = StandIn.Of<IQuestAction>(("VehicleChangeHPAction", told => Healths[(int)told[0]!] = (float)told[2]!));
        StandIn.Of<IQuestManager>(("IsCarAccelerationAllowed", _ => true), ("GetActionReceiver", _ => quests));
        StandIn.Of<ISectorManager>(("IsInActiveSector", _ => true));
        StandIn.Of<IStatsManager>(("GetStatValue", _ => 0f));
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new RuntimeGeneratorID(), new SkinnedMeshCombiner());
        scene.AddBeans("Records", Databases.Filled);
        Inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        Player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        Processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
        scene.AddBeans("Getting around", VehicleActorRig.Add);
        scene.AddBeans("Ways of moving", MoveRig.Add);
        Owner = scene.AddBeans("Owner", new Keeper()).Need<Keeper>();
        People = scene.AddBeans("People", NpcRig.Manager).Need<NPCManager>();
        scene.AddBeans("Wrecks", new DestroyedVehiclesManager { destroyedVehiclePresenter = Presenters.Wreck });
        scene.Add("Camera", o => o.At(View.Position).Turned(12, View.Turned, 0).Add(new CameraView()));
    }

    protected override void Play()
    {
        var input = World.Part<Input>();
        for (var i = 0; i < ids.Length; i++)
            if (input.IsPressed(Keys.Digit1 + i)) Start(ids[i]);
        // F repeats the kind of vehicle last fetched, with this yard's crew. The number keys above
        // pass no crew, so their vehicles start empty.
        if (begun < 0 || input.IsPressed(Keys.F)) Start(next?.Info.GetName() ?? First, Crew);
        var time = Time.Now - begun;
        // Two short presses, at about 0.5 and 5 seconds after the start: the first to get in, the
        // second to get out. In between 0 is sent, which releases the key, so that the second
        // counts as a new press.
        Press(InputType.Interact, time is > 0.5f and < 0.6f or > 5 and < 5.1f ? 1 : 0);
    }

    protected void Press(InputType key, float value = 1) => Inputs.RaiseInputEvent(key, value);

    /// <summary>Puts a vehicle into the middle, and the player beside it.</summary>
    /// <param name="crew">Who sits in it, the driver first.</param>
    protected HeldVehicle Start(string id, params string[] crew)
    {
        // The old vehicle must go first, since the new one is put on the same spot.
        if (next is not null) Owner.ForcedRemoveObjectByID(next.Id);
        next = Owner.Put(id, new(0, 0.05f, 0));
        next.Status.NpcStatus = new VehicleCrew(SceneContext.Instance, NpcRig.Seated).Hire(crew);
        // Half the width plus 1.2 keeps him clear of the body: beside a vehicle 2 wide with Side
        // at -1 he stands at x = -2.2.
        Player.TeleportPlayer(new(Side * (next.Info.VehicleDimensions.X / 2 + 1.2f), 0.05f, 1.2f), Quaternion.Identity);
        // Restarts the schedule of key presses in Play.
        begun = Time.Now;
        return next;
    }

    /// <summary>
    /// Tanks and mechs count as special even if their status is also a CarStatus; otherwise
    /// whatever is no CarStatus does, motorbikes included if theirs is not one. Null means that
    /// Owner has no such vehicle, or only an ordinary car.
    /// </summary>
    private VehicleStatus? Special(int id)
    {
        foreach (var vehicle in Owner.All)
            if (vehicle.Id == id && (vehicle.Status is TankStatus or MechStatus or not CarStatus)) return vehicle.Status;
        return null;
    }

    private object? GiveBack(object status)
    {
        Owner.AddVehicleControl((VehicleStatus)status);
        return null;
    }

    private object? Note(Criminal crime)
    {
        Crimes.Add(crime);
        return null;
    }
}

[Yard("Ride van")]
public sealed class VanRideYard : RideYard
{
    protected override string First => "Vehicle/Car/Van";
}

[Yard("Ride motorbike")]
public sealed class MotorbikeRideYard : RideYard
{
    protected override string First => "Vehicle/Moto/Sport";
}

[Yard("Ride chopper")]
public sealed class ChopperRideYard : RideYard
{
    protected override string First => "Vehicle/Moto/Chopper";
}

[Yard("Ride bicycle")]
public sealed class BicycleRideYard : RideYard
{
    protected override string First => "Vehicle/Moto/Bicycle";
}

[Yard("Ride boat")]
public sealed class BoatRideYard : RideYard
{
    protected override string First => "Vehicle/Special/LaunchShip";
}

[Yard("Ride taxi")]
public sealed class TaxiRideYard : RideYard
{
    protected override string First => "Vehicle/Car/Taxi";
    protected override string[] Crew => [Driver];
    /// <summary>
    /// Looks back from ahead on the driver's side, instead of forward from behind as in the other
    /// yards.
    /// </summary>
    protected override (Vector3 Position, float Turned) View => (new(-3.6f, 1.7f, 3.2f), 130);
}

/// <summary>He comes from the other side, and the driver gets out by himself.</summary>
[Yard("Ride taxi from the right")]
public sealed class RightTaxiRideYard : RideYard
{
    protected override string First => "Vehicle/Car/Taxi";
    protected override string[] Crew => [Driver];
    /// <summary>
    /// Puts him at positive x. The camera stays on the driver's side, where the driver gets out.
    /// </summary>
    protected override float Side => 1;
}
