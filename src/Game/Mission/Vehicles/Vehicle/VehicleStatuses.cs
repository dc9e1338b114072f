namespace Ostrel.Zelkor.Mission;

public class CarStatus : VehicleStatus
{
    private bool beaconLightEnable, beaconLightInWater;

    /// <summary>The siren goes, of a car with a mind of its own.</summary>
    public bool EmergencyLightsOn { get; set; }

    /// <summary>Where it was going when it left the traffic.</summary>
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

    /// <summary>The voice of engine and siren. It goes with the car from owner to owner.</summary>
    public CarSoundController? CarSoundController { get; set; }

    /// <summary>What a crew has switched on goes off with it, or it would wail on in an empty car.</summary>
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

    /// <summary>The car's own siren goes with its lights, unless a crew on duty has another one on.</summary>
    public void SoundSiren() => CarSoundController?.SetBeaconLight(beaconLightEnable && !beaconLightInWater && SpecificProcessSoundID == NoSound);

    public override void SaveData(IVehiclePresenter presenter)
    {
        base.SaveData(presenter);
        // Under water it is dark although it is switched on.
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
    /// <summary>How the blades of the rotors stand.</summary>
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
