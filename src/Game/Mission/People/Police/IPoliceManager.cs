using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps the player's wanted level. All crimes are reported here.</summary>
public interface IPoliceManager : IPostResolved, IEventController<PoliceEvent, PoliceEventParametrs>, IFactReceiver
{
    /// <summary>What the player is told when he wants to do something that must wait until nobody hunts him.</summary>
    const string HuntedKey = "Not while you are hunted. Shake them off first.";

    int CurrentCriminalStars();
    int MaxCriminalStars();
    int CurrentCriminalPoints();
    int MaxCriminalPoints();

    /// <summary>Forgets all crimes of the player.</summary>
    void ResetCriminalPoints(bool sendStatistics);

    void ToggleFreezeCriminalPoints(bool status);

    /// <summary>The police ignore everything that happens.</summary>
    bool LooksAway { get; }

    void ChangeCriminalPoints(int amount);

    /// <summary>The reason for the newest star, as a key of the texts. None while the player is not wanted.</summary>
    string? Charge { get; }

    /// <summary>The same, but only until the player has had time to read it. Less important messages wait for that.</summary>
    string? NewestCharge { get; }

    /// <summary>Where the police look for the player.</summary>
    Vector3 SearchCriminalPosition();

    /// <summary>Where somebody last saw the player. The police know no more than that.</summary>
    Vector3 PlaceLastSeen { get; }

    void PlayerCreateCriminal(Criminal criminalType, int injuredID, Vector3 positionCriminal);
    bool PlayerInSearchRadius();

    /// <summary>
    /// The player swims outside the area that the police search. Nothing hides him there, so helicopters only search the place where he was last seen.
    /// </summary>
    bool HasSwumAway { get; }

    /// <summary>An officer sees the player, or did a moment ago. All officers know where he is then.</summary>
    bool IsPlayerSeen();

    /// <summary>Call it when an officer hits the player. That officer sees him, however far away he is.</summary>
    void PlayerIsHit(int byID);

    /// <summary>Officers in a car see the player.</summary>
    bool IsPlayerSeenFromCar();

    /// <summary>Officers on foot see the player, even outside the area that the police search.</summary>
    bool IsPlayerChasedOnFoot();

    /// <summary>A helicopter sees the player, even outside that area.</summary>
    bool IsPlayerChasedFromAir();

    /// <summary>The player flies high above the roofs, where people point at him or a pilot sees him from afar.</summary>
    bool IsPlayerSeenHighUp();

    /// <summary>
    /// Whether the police know the player's car and look for it. After a new star they know it for some time. Later they forget it when nobody sees
    /// it, but after serious crimes only when the player has turned enough corners.
    /// </summary>
    bool IsCarDescribed { get; }

    /// <summary>
    /// Corners that the player still has to turn until the police do not know his car any more. 0 if they do not know it, or will not forget it.
    /// </summary>
    int CornersLeft { get; }

    /// <summary>Seconds for which the player must still stay out of sight.</summary>
    float TimeToHide { get; }

    bool NeedSpawnPoliceCar([NotNullWhen(true)] out CarForSpawn? car);

    /// <summary>Whether a police car should appear right behind the player: they know his car and where it is, and too few are close to him.</summary>
    bool NeedSpawnPursuer([NotNullWhen(true)] out CarForSpawn? car);

    bool NeedSpawnPolicePedestrian(out string pedestrianId);
    bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? helicopter);
    void OnPoliceHelicopterSpawn();
    bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? tank);
    bool NeedSpawnPoliceTransformer(out string transformerName);
    bool IsIDCop(int ID);
}

/// <summary>A manager that owns police officers.</summary>
public interface IPolicemanHolder : IBean
{
    /// <summary>Replaces the list's content by the living officers of this manager and their vehicles.</summary>
    void GetAlivePolicemansPositions(List<Policeman> positions);

    /// <summary>Sends an officer after the player; false if he cannot go.</summary>
    bool MakePolicemanActive(int ID);

    bool IsIDPoliceman(int ID);

    /// <summary>Whether its officers come in vehicles. When such a vehicle is near the player, the police search around him.</summary>
    bool IsMotorised => false;
}

public enum PolicemanType
{
    Car = 0,
    Npc = 1,
    NpcInVehicle = 2,
    Helicopter = 3,
    Tank = 4,
    Aircraft = 5,
    Transformer = 20,
}

/// <summary>An officer or his vehicle, and its place.</summary>
public readonly record struct Policeman(IDPosition IdPosition, PolicemanType Entity);
