namespace Ostrel.Zelkor.Mission;

/// <summary>A conversation.</summary>
public sealed class CompleteDialog
{
    /// <summary>Names and lines are keys of the texts.</summary>
    public bool UseLocalizasion;
    public List<DialogReplica> Replics = [];
}

/// <summary>One line of a conversation.</summary>
public sealed class DialogReplica
{
    public string SpeakerNameKey = "", SpeakerName = "";
    public string ReplicaKey = "", Replica = "";
    public SpeakerType SpeakerType;

    /// <summary>For a speaker at a fixed place.</summary>
    public Vector3
        SpeakerPosition, // the place
        SpeakerDirection = Vector3.UnitZ; // the direction in which he looks

    /// <summary>In metres. A speaker who is farther away phones.</summary>
    public float PhoneActivationDistance = 10;
    public int QuestActorIndex = -1;
}

/// <summary>Where a speaker is.</summary>
public enum SpeakerType
{
    Player = 0,
    StaticPoint = 1,
    QuestActor = 2,
    OnlyPhone = 3,
}
