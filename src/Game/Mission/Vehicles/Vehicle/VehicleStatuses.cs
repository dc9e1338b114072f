namespace Ostrel.Zelkor.Mission;

public class CarStatus : VehicleStatus
{
    private bool beaconLightEnable, beaconLightInWater;

    /// <summary>The siren of a car with a mind of its own is on.</summary>
    public bool EmergencyLightsOn { get; set; }

    /// <summary>The road point that the car was driving to when it left the traffic.</summary>
    public Vector3 LastTrafficNodePosition { get; set; }

    public string LastSirenSoundName { get; set; } = "None";

    public bool BeaconLightEnable
    {
        get => beaconLightEnable;
        set
        {
            beaconLightEnable = value;
            SoundSiren();
        }
    }

    /// <summary>The sounds of engine and siren. They stay with the car when its owner changes.</summary>
    public CarSoundController? CarSoundController { get; set; }

    /// <summary>Switches lights and siren off when the crew has gone. Otherwise the siren would sound in an empty car.</summary>
    public void EndEmergency()
    {
        EmergencyLightsOn = false;
        BeaconLightEnable = false;
    }

    public void SetBeaconLightInWater(bool value)
    {
        beaconLightInWater = value;
        SoundSiren();
    }

    /// <summary>Switches the car's own siren on or off with its lights. It stays off while the crew uses another one.</summary>
    public void SoundSiren() => CarSoundController?.SetBeaconLight(beaconLightEnable && !beaconLightInWater && SpecificProcessSoundID == NoSound);

    public override void SaveData(IVehiclePresenter presenter)
    {
        base.SaveData(presenter);
        // Under water the beacon is dark, although it is switched on.
        beaconLightInWater = presenter.IsBeaconLightInWater();
        beaconLightEnable = presenter.IsBeaconLightEnable() || beaconLightEnable && beaconLightInWater;
    }

    public override void ResetSoundController()
    {
        CarSoundController?.Dispose();
        CarSoundController = null;
    }
}

public sealed class TankStatus : CarStatus;
public sealed class MechStatus : CarStatus;

public sealed class HelicopterStatus : VehicleStatus
{
    /// <summary>The angles of the rotor blades.</summary>
    public List<Quaternion> BigBladeAngle { get; } = [];

    public List<Quaternion> SmallBladeAngle { get; } = [];
    public float EngineForce { get; set; }

    public override void SaveData(IVehiclePresenter presenter)
    {
        base.SaveData(presenter);
        if (presenter is not IHelicopterPresenter helicopter) return;
        Save(helicopter.GetSmallBlades(), SmallBladeAngle);
        Save(helicopter.GetBigBlades(), BigBladeAngle);
        EngineForce = helicopter.GetHelicopterVehicle().EngineForce;
    }

    public override void RestoreData(IVehiclePresenter presenter)
    {
        base.RestoreData(presenter);
        if (presenter is not IHelicopterPresenter helicopter) return;
        Restore(helicopter.GetSmallBlades(), SmallBladeAngle);
        Restore(helicopter.GetBigBlades(), BigBladeAngle);
        helicopter.GetHelicopterVehicle().EngineForce = EngineForce;
    }

    private static void Save(Transform[] blades, List<Quaternion> angles)
    {
        angles.Clear();
        foreach (var blade in blades) angles.Add(blade.LocalRotation);
    }

    private static void Restore(Transform[] blades, List<Quaternion> angles)
    {
        for (var i = 0; i < blades.Length; i++) blades[i].LocalRotation = i < angles.Count ? angles[i] : Quaternion.Identity;
    }
}

public sealed class AircraftStatus : VehicleStatus
{
    public float EngineForce { get; set; }

    public override void SaveData(IVehiclePresenter presenter)
    {
        base.SaveData(presenter);
        if (presenter is IAircraftPresenter aircraft) EngineForce = aircraft.GetAircraftVehicle().EngineForce;
    }

    public override void RestoreData(IVehiclePresenter presenter)
    {
        base.RestoreData(presenter);
        if (presenter is IAircraftPresenter aircraft) aircraft.GetAircraftVehicle().EngineForce = EngineForce;
    }
}

public sealed class ShipStatus : VehicleStatus
{
    public float EngineForce { get; set; }

    public override void SaveData(IVehiclePresenter presenter)
    {
        base.SaveData(presenter);
        if (presenter is IShipPresenter ship) EngineForce = ship.GetShipVehicle().EngineForce;
    }

    public override void RestoreData(IVehiclePresenter presenter)
    {
        base.RestoreData(presenter);
        if (presenter is IShipPresenter ship) ship.GetShipVehicle().EngineForce = EngineForce;
    }
}
