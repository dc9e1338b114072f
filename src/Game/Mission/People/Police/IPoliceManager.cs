using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps the player's wanted level. All crimes are reported here.</summary>
public interface IPoliceManager : IPostResolved, IEventController<PoliceEvent, PoliceEventParametrs>, IFactReceiver
{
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

    void PlayerCreateCriminal(Criminal criminalType, int injuredID, Vector3 positionCriminal);
    bool PlayerInSearchRadius();

    /// <summary>Seconds for which the player must still stay outside that area.</summary>
    float TimeToHide { get; }

    bool NeedSpawnPoliceCar([NotNullWhen(true)] out CarForSpawn? car);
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

    /// <summary>Whether the search follows the player while one of these officers, or his car, is near him.</summary>
    bool MovesSearch => false;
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
