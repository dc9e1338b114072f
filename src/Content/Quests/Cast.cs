namespace Ostrel.Zelkor.Content;

/// <summary>Somebody who speaks in the story. A speaker who stands in the city phones if the player is far away.</summary>
internal sealed record Speaker(string Name, string Body = "", Func<Spot>? Home = null)
{
    /// <summary>If somebody is nearer than this many metres, the player walks over to him instead of phoning.</summary>
    private const float Walk = 25;

    /// <summary>Says a line directly if the player is near, otherwise by phone.</summary>
    public DialogReplica Says(string line)
    {
        if (Cast.IndexOf(this) is not (>= 0 and var index)) return Line(line, this == Cast.You ? SpeakerType.Player : SpeakerType.OnlyPhone);
        var said = Line(line, SpeakerType.QuestActor, index);
        said.PhoneActivationDistance = Walk;
        return said;
    }

    /// <summary>Says a line by phone, for people who are not in the city.</summary>
    public DialogReplica Phones(string line) => Line(line, SpeakerType.OnlyPhone);

    /// <summary>Says a line as a person whom the quest has put at this place.</summary>
    public DialogReplica SaysAt(Spot spot, string line)
    {
        var said = Line(line, SpeakerType.StaticPoint);
        (said.SpeakerPosition, said.SpeakerDirection) = (spot.Place, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, spot.Facing, 0)));
        return said;
    }

    private DialogReplica Line(string line, SpeakerType type, int index = -1) =>
        new() { SpeakerNameKey = Name, ReplicaKey = line, SpeakerType = type, QuestActorIndex = index };
}

/// <summary>The people who speak in the quests.</summary>
internal static class Cast
{
    public static readonly Speaker You = new("You");
    public static readonly Speaker Ola = new("Ola", "NPC/QuestActors/Ola", static () => Spot.Before("Port Authority", -2.4f, -5));
    public static readonly Speaker Jo = new("Jo", "NPC/QuestActors/Jo", static () => Spot.At(676, 752));
    public static readonly Speaker Simon = new("Simon", "NPC/QuestActors/Simon", static () => Spot.Before("Cape Light", 3));
    public static readonly Speaker Soma = new("Soma", "NPC/QuestActors/Soma", static () => Spot.At(845, 700));
    public static readonly Speaker Jackson = new("Jackson", "NPC/QuestActors/Jackson", static () => Spot.Before("Casino Tramonto", 3, 2));
    public static readonly Speaker Huyuchi = new("Mayor Huyuchi", "NPC/QuestActors/Huyuchi", static () => Spot.At(-344, 1109));
    public static readonly Speaker Bream = new("Colonel Bream"), Ditlev = new("Ditlev"), Shy = new("Somebody shy");

    /// <summary>The place before Ola's desk.</summary>
    public static Spot CounterFour => Spot.Before("Port Authority", 0.8f, -5, turned: 180);

    /// <summary>The people who stand in the city. Quests refer to them by their index.</summary>
    private static readonly Speaker[] present = [Ola, Jo, Simon, Soma, Jackson, Huyuchi];

    public static int IndexOf(Speaker speaker) => Array.IndexOf(present, speaker);

    public static QuestActorSpawn[] PutInto(SceneObject o) =>
        [.. present.Select(person => person.Home!().Put(o.Add(person.Name)).Add(new QuestActorSpawn { NPCName = person.Body }))];
}
