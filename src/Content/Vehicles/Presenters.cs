/*
 * Holds the templates from which the scene objects of vehicles are made, one for each way a
 * vehicle can move or lie about. A template's callback gives the object a body, fills a presenter
 * with it and passes both to Show, which adds the source for getting at the vehicle and then the
 * presenter. Cars and tanks share this path through Car, where an extra step adds sensors or an
 * obstacle. Body, Flying and Upright differ only in how the body resists movement and turning.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The physical bodies of vehicles, which come from a pool. Each can carry the model of any vehicle of its kind.</summary>
internal static class Presenters
{
    /// <summary>
    /// AddSensors and Bar take a base type of the presenter, so they can be passed as the extra
    /// step for cars and tanks alike.
    /// </summary>
    public static readonly Template
        DrivenCar = Car<ComplexCarPresenter>("Driven car", static (o, presenter) =>
        {
            AddSensors(o, presenter);
            HeadLights.AddTo(o);
        }),
        LooseCar = Car<DummyPhysicsCarPresenter>("Loose car", Bar),
        DrivenTank = Car<ComplexTankPresenter>("Driven tank", AddSensors),
        LooseTank = Car<DummyPhysicsTankPresenter>("Loose tank", Bar),
        LedCar = new("Led car", o =>
        {
            // A kinematic body is not pushed by forces or crashes; whatever leads the car has to
            // move it. Unlike the other presenters here, this one is not handed its body.
            Body(o).IsKinematic = true;
            Show(o, new SimpleCarPresenter
            {
                fullStopForwardSensor = o.Add("Stop ahead").Transform, fullStopLeftSensor = o.Add("Stop on the left").Transform,
                fullStopRightSensor = o.Add("Stop on the right").Transform, decelerationForwardSensor = o.Add("Slow down ahead").Transform,
            });
            HeadLights.AddTo(o);
        }),
        OnParachutes = new("Vehicle on parachutes", o => Show(o, new DeliveryVehiclePresenter { PresenterBody = Upright(o, drag: 1.5f) })),
        FlownHelicopter = new("Flown helicopter", o => Show(o, new ComplexHelicopterPresenter { PresenterBody = Flying(o) })),
        LooseHelicopter = new("Loose helicopter", o => Show(o, new DummyPhysicsHelicopterPresenter { PresenterBody = Body(o) })),
        FlownAircraft = new("Flown aircraft", o => Show(o, new ComplexAircraftPresenter { PresenterBody = Body(o) })),
        LooseAircraft = new("Loose aircraft", o => Show(o, new DummyPhysicsAircraftPresenter { PresenterBody = Body(o) })),
        SteeredShip = new("Steered ship", o => Show(o, new ComplexShipPresenter { PresenterBody = Body(o) })),
        LooseShip = new("Loose ship", o => Show(o, new DummyPhysicsShipPresenter { PresenterBody = Body(o) })),
        LooseMech = new("Loose mech", o => Show(o, new DummyPhysicsMechPresenter { presenterBody = Upright(o) })),
        WalkedMech = new("Walked mech", o => Show(o, new ComplexMechPresenter { presenterBody = Upright(o), legsAnimator = MechLegs.Add(o.Add("Legs")) })),
        Wreck = new("Wreck", o =>
        {
            var presenter = new DestroyedVehiclePresenter { PresenterBody = Body(o) };
            // Bar ignores the presenter. It has the parameter so that it fits the extra step of
            // Car.
            Bar(o, presenter);
            Show(o, presenter);
        });

    /// <summary>
    /// The order matters: the body is set first, the extra step may then add to the presenter, and
    /// Show puts the finished presenter on the object. Without an extra step, only the body is set.
    /// </summary>
    private static Template Car<T>(string name, Action<SceneObject, T>? more = null) where T : PhysicsCarPresenter, new() => new(name, o =>
    {
        var presenter = new T { PresenterBody = Body(o) };
        more?.Invoke(o, presenter);
        Show(o, presenter);
    });

    /// <summary>
    /// The presenter joins the object last, when its body, sensors and Source are already filled
    /// in. The source sits on a child, because it needs a layer of its own and a trigger that does
    /// not block anything.
    /// </summary>
    private static void Show(SceneObject o, VehiclePresenter presenter)
    {
        o.Layer = GameLayers.Vehicles;
        o.Add("Source", source =>
        {
            source.Layer = GameLayers.Sources;
            source.Add(new BoxCollider { IsTrigger = true });
            presenter.Source = source.Add(new VehicleSource());
        });
        o.Add(presenter);
    }

    /// <summary>Makes pedestrians walk round a vehicle that was left in the street.</summary>
    private static void Bar(SceneObject o, VehiclePresenter? presenter = null) =>
        o.Add(new StandingVehicle { obstacle = o.Add(new NavObstacle { IsEnabled = false }), walkers = CityScene.Walker });

    /// <summary>
    /// The start for the bodies of all templates. Upright replaces the mass afterwards, so a change
    /// of 1000 does not reach mechs or parachutes.
    /// </summary>
    private static Body Body(SceneObject o, float drag = 0, float angularDrag = 0.05f) =>
        o.Add(new Body { Mass = 1000, Drag = drag, AngularDrag = angularDrag });

    private static Body Flying(SceneObject o)
    {
        // The angular drag is a hundred times the usual 0.05, so a turn dies away soon after the
        // controls are let go.
        var body = Body(o, drag: 0.55f, angularDrag: 5);
        body.MaxAngularSpeed = 1.9f;
        return body;
    }

    /// <summary>A body that never turns by itself, for mechs and for what hangs on parachutes. Neither a crash nor a wall can turn it over.</summary>
    private static Body Upright(SceneObject o, float drag = 0)
    {
        var body = Body(o, drag);
        (body.Mass, body.Frozen) = (12000, Axes.Turn);
        return body;
    }

    private static void AddSensors(SceneObject o, ComplexCarPresenter presenter)
    {
        presenter.frontSensor = Sensor("Front");
        presenter.leftSensor = Sensor("Left");
        presenter.leftSideSensor = Sensor("Left side");
        presenter.rightSensor = Sensor("Right");
        presenter.rightSideSensor = Sensor("Right side");

        VehicleSensor Sensor(string name)
        {
            // Add has to run its callback before it returns. Otherwise this null would go to the
            // presenter.
            VehicleSensor made = null!;
            o.Add(name, sensor =>
            {
                sensor.Layer = GameLayers.Vehicles;
                // The sensor starts switched off and reports nothing until it is made active.
                sensor.IsActive = false;
                made = sensor.Add(new VehicleSensor { trigger = sensor.Add(new BoxCollider { IsTrigger = true, SkipsTriggers = true }) });
            });
            return made;
        }
    }
}
