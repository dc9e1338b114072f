using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps the player's wanted level. Everybody who sees a crime reports it here.</summary>
public interface IPoliceManager : IPostResolved, IEventController<PoliceEvent, PoliceEventParametrs>, IFactReceiver
{
    int CurrentCriminalStars();
    int MaxCriminalStars();
    int CurrentCriminalPoints();
    int MaxCriminalPoints();

    /// <summary>Forgets everything the player has done.</summary>
    void ResetCriminalPoints(bool sendStatistics);

    void ToggleFreezeCriminalPoints(bool status);

    /// <summary>The police see nothing of what happens.</summary>
    bool LooksAway { get; }

    void ChangeCriminalPoints(int amount);

    /// <summary>What brought the newest star, as a key of the texts. None when nobody wants him.</summary>
    string? Charge { get; }

    /// <summary>The same, but only until the player has had time to read it: so long, whatever can wait waits.</summary>
    string? NewestCharge { get; }

    /// <summary>Where the police look for the player.</summary>
    Vector3 SearchCriminalPosition();

    /// <summary>Where somebody saw him last. The police know no more about where he is.</summary>
    Vector3 PlaceLastSeen { get; }

    void PlayerCreateCriminal(Criminal criminalType, int injuredID, Vector3 positionCriminal);
    bool PlayerInSearchRadius();

    /// <summary>He swims where they have lost him. Out there is no roof, so pilots look for him only where he was seen last.</summary>
    bool HasSwumAway { get; }

    /// <summary>One of them has him in view, or had a moment ago: all of them know where he is.</summary>
    bool IsPlayerSeen();

    /// <summary>An officer who hits him knows where he is, from however far off he shoots.</summary>
    void PlayerIsHit(int byID);

    /// <summary>Those in a police car see him.</summary>
    bool IsPlayerSeenFromCar();

    /// <summary>Officers on foot are at his heels and see him, wherever the others search.</summary>
    bool IsPlayerChasedOnFoot();

    /// <summary>A helicopter can still shoot at him, wherever the others search.</summary>
    bool IsPlayerChasedFromAir();

    /// <summary>He flies so high above the roofs that people point at him, or a pilot sees him from afar.</summary>
    bool IsPlayerSeenHighUp();

    /// <summary>He has only just come to a star and flees at the wheel: they do all they can to stop his car. Later only those do who still see it, until he has shaken them off.</summary>
    bool IsCarDescribed { get; }

    /// <summary>Corners after which they no longer know him by his car. 0 when they don't, or when it is too serious for that.</summary>
    int CornersLeft { get; }

    /// <summary>Seconds for which he must still stay out of their sight.</summary>
    float TimeToHide { get; }

    bool NeedSpawnPoliceCar([NotNullWhen(true)] out CarForSpawn? car);

    /// <summary>Since his last star they have looked out for his car, know where it is, and nobody is close behind him.</summary>
    bool NeedSpawnPursuer([NotNullWhen(true)] out CarForSpawn? car);

    bool NeedSpawnPolicePedestrian(out string pedestrianId);
    bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? helicopter);
    void OnPoliceHelicopterSpawn();
    bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? tank);
    bool NeedSpawnPoliceTransformer(out string transformerName);
    bool IsIDCop(int ID);
}

/// <summary>Answers for the policemen it holds.</summary>
public interface IPolicemanHolder : IBean
{
    /// <summary>Replaces the list's content by the living policemen here, and by their vehicles.</summary>
    void GetAlivePolicemansPositions(List<Policeman> positions);

    /// <summary>Sends the policeman after the player; false if he cannot go.</summary>
    bool MakePolicemanActive(int ID);

    bool IsIDPoliceman(int ID);

    /// <summary>His policemen come in cars. One of these near the player draws the search to him.</summary>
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

/// <summary>A policeman or his vehicle, and where it is.</summary>
public readonly record struct Policeman(IDPosition IdPosition, PolicemanType Entity);
