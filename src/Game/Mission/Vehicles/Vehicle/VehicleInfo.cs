namespace Ostrel.Zelkor.Mission;

/// <summary>The kind of a vehicle. The numbers are part of saves.</summary>
public enum VehiclePrototype
{
    Car = 0,
    Moto = 1,
    Tank = 2,
    Heli = 3,
    Aircraft = 4,
    Bicycle = 5,
    Mech = 6,
    Ship = 7,
    Transformer = 20,
}

/// <summary>One vehicle model of the game. Shared by all vehicles made from it, and never changed.</summary>
public abstract class VehicleInfo : ShopItemInfo
{
    internal VehiclePrototype prototype = VehiclePrototype.Ship;
    [SelectiveString("Vehicle")] internal string vehicleName = "DefaultVehicle";
    internal Kindred kindred = Kindred.None;
    internal bool isCanParking = true;

    /// <summary>The player's speed limit in km/h.</summary>
    public float
        MinSpeedLimit, // without any skills
        MaxSpeedLimit; // with a skill of 100 %

    public bool DamagePlayerByProbability;
    internal float explosionForceMultiplier = 1;
    public bool HidePlayerHat = true;
    public bool HidePlayerBackpack = true;
    internal bool hidePlayerModelInVehicle;
    internal bool hidePlayerSkateboard = true;
    internal bool hidePlayerCloak = true;
    public bool IsAbleToJump;
    public float JumpForce;
    internal RangedFloat interactDotRange = new(-1, 1);
    internal float ragdollDelayAfterDeathInVehicle = 1.3f;
    internal bool invulnerable;
    internal RadioType typeOfRadioDevice = RadioType.Radio;
    internal int defaultHealth;
    internal float mass;
    internal Template? model, destroyedModel;
    internal VehicleDamageEffectParametrs? damageEffectParametrs;
    internal Vector3 vehicleDimensions = Vector3.One;
    internal Lazy<(float Rear, float Front)>? ends;
    internal float dropRagdollImpulseThreshold, dropRagdollWithTagImpulseThreshold;
    internal bool dropRagdollNPCIfDie;
    [SelectiveString("VehicleColorsName")] internal List<string> vehicleColors = [];
    internal AnimatorController? gotoVehiclePlayerAnimator, inVehiclePlayerAnimator, defaultInVehicleNPCAnimator;
    internal List<CustomInVehicleNPCAnimator>? customInVehicleNPCAnimators;
    internal bool mainGunAvailable, secondGunAvailable, mainGunAimed, secondGunAimed;
    [SelectiveString("Weapon")] internal string mainGunWeaponName = "Weapon/Vehicle/VortanMiniGun";
    [SelectiveString("Weapon")] internal string secondGunWeaponName = "Weapon/Vehicle/VortanMiniGun";
    internal bool invulnerableNPC, playerCantUseVehicle, ignoreAerostat;
    [SelectiveString("StatusEffect")] internal List<string> ignoreStatusEffectTypes = [];
    internal bool canTeleportInCar;

    public VehiclePrototype Prototype => prototype;

    /// <summary>The side that it belongs to.</summary>
    public Kindred Kindred => kindred;

    /// <summary>The traffic may leave it at the kerb.</summary>
    public bool IsCanParking => isCanParking;

    /// <summary>A factor on the force of blasts on the player's car.</summary>
    public float ExplosionForceMultiplier => explosionForceMultiplier;

    /// <summary>People inside cannot be seen.</summary>
    public bool HidePlayerModelInVehicle => hidePlayerModelInVehicle;

    public bool HidePlayerSkateboard => hidePlayerSkateboard;
    public bool HidePlayerCloak => hidePlayerCloak;

    /// <summary>How upright the vehicle must stand for the player to get in. 1 is on its wheels, −1 on its roof.</summary>
    public RangedFloat InteractDotRange => interactDotRange;

    /// <summary>Seconds from the player's death inside until he falls out.</summary>
    public float RagdollDelayAfterDeathInVehicle => ragdollDelayAfterDeathInVehicle;

    /// <summary>Whether hits, blasts and crashes do nothing to the vehicle.</summary>
    public bool Invulnerable => invulnerable;

    public RadioType TypeOfRadioDevice => typeOfRadioDevice;
    public int DefaultHealth => defaultHealth;

    /// <summary>In kilograms.</summary>
    public float Mass => mass;

    /// <summary>The model that a presenter shows. Its topmost object has a <see cref="VehicleModelHelper"/>.</summary>
    public Template Model => model ?? throw new InvalidOperationException($"{vehicleName} has no model.");

    public Template DestroyedModel => destroyedModel ?? throw new InvalidOperationException($"{vehicleName} has no wreck.");
    public VehicleDamageEffectParametrs? DamageEffectParametrs => damageEffectParametrs;

    /// <summary>Width, height and length.</summary>
    public Vector3 VehicleDimensions => vehicleDimensions;

    /// <summary>Where it ends behind and before its place, in metres. A ramp sticks out behind the body.</summary>
    public (float Rear, float Front) Ends
    {
        get
        {
            var (half, (rear, front)) = (vehicleDimensions.Z / 2, ends?.Value ?? default);
            return (MathF.Min(rear, -half), MathF.Max(front, half));
        }
    }

    /// <summary>The impulse from which on a knock throws out the people inside. With 0 none does.</summary>
    public float DropRagdollImpulseThreshold => dropRagdollImpulseThreshold;

    /// <summary>The same for knocks on the parts of the model right before the people.</summary>
    public float DropRagdollWithTagImpulseThreshold => dropRagdollWithTagImpulseThreshold;

    public bool DropRagdollNPCIfDie => dropRagdollNPCIfDie;

    /// <summary>The names of its palettes. In the shop it has the first one.</summary>
    public List<string> VehicleColors => vehicleColors;

    public AnimatorController? GotoVehiclePlayerAnimator => gotoVehiclePlayerAnimator;
    public AnimatorController? InVehiclePlayerAnimator => inVehiclePlayerAnimator;
    public bool MainGunAvailable => mainGunAvailable;
    public bool SecondGunAvailable => secondGunAvailable;
    public bool MainGunAimed => mainGunAimed;
    public bool SecondGunAimed => secondGunAimed;
    public string MainGunWeaponName => mainGunWeaponName;
    public string SecondGunWeaponName => secondGunWeaponName;
    public bool InvulnerableNPC => invulnerableNPC;
    public bool PlayerCantUseVehicle => playerCantUseVehicle;

    /// <summary>No balloon can be tied to it.</summary>
    public bool IgnoreAerostat => ignoreAerostat;

    /// <summary>The player gets in at once, without walking to a door.</summary>
    public bool TeleportInVehicle => prototype is VehiclePrototype.Tank or VehiclePrototype.Mech or VehiclePrototype.Ship || canTeleportInCar;

    public bool DriveUnderWater => prototype == VehiclePrototype.Bicycle;

    public override string GetName() => vehicleName;
    public override ShopItemType GetShopItemType() => ShopItemType.Vehicle;

    /// <summary>The animations of a person who sits inside.</summary>
    public AnimatorController? GetInCarNPCAnimator(string npcName)
    {
        foreach (var custom in customInVehicleNPCAnimators ?? [])
            if (custom.NPCName == npcName) return custom.CustomAnimatorController;
        return defaultInVehicleNPCAnimator;
    }

    public bool IgnoreStatusEffect(string effectType) => ignoreStatusEffectTypes.Contains(effectType);
}

public sealed class VehicleDatabase : Database<VehicleInfo>;

/// <summary>Somebody who has animations of his own in this vehicle.</summary>
public sealed record CustomInVehicleNPCAnimator(string NPCName, AnimatorController CustomAnimatorController);

/// <summary>The smoke or fire of a vehicle, depending on the share of health that it has lost.</summary>
public sealed class VehicleDamageEffectParametrs
{
    /// <summary>The index in <see cref="EffectType"/>, depending on the share of health lost.</summary>
    public Curve DamageProcentToEffectCurve = Curve.Constant(0);

    [SelectiveString("VisualEffect")] public List<string> EffectType = [VisualEffectType.None];

    /// <param name="currentHP">The share of health left.</param>
    public string GetEffectForHP(float currentHP)
    {
        var index = (int)DamageProcentToEffectCurve[1 - Maths.Clamp01(currentHP)];
        return EffectType[Math.Clamp(index, 0, EffectType.Count - 1)];
    }
}
