namespace Ostrel.Zelkor.Mission;

/// <summary>Lets people act in a conversation: one speaks, the others look at him, and a caller holds a phone.</summary>
public sealed class DialogStage : Component
{
    /// <summary>The names of the actors' animation states.</summary>
    private const string Listens = "Listen", Talks = "Talk", Asks = "Ask", Shouts = "Shout", ListensToPhone = "Listen to the phone", Phones = "Phone";

    internal DialogActor[] actors = [];

    /// <summary>A phone that is placed and turned as a hand holds it.</summary>
    internal Template phone = null!;

    private SceneObject? phoneInHand;

    /// <summary>Lets somebody take part in the conversation. If no actor is free for him, he stands still.</summary>
    public void Enter(Animator body) => (Find(body) ?? Array.Find(actors, static actor => !actor.Body.IsAlive))?.Enter(body);

    public bool Has(Animator body) => Find(body) is { IsLeaving: false };

    /// <summary>Lets the speaker say a line to a listener who stands before him.</summary>
    public void Talk(string line, Animator? speaker, Animator? listener)
    {
        HandPhoneTo(null);
        foreach (var actor in actors)
        {
            if (!actor.Body.IsAlive) continue;
            if (actor.Body == speaker) actor.Speak(line, GetManner(line), Listens);
            else actor.Listen(Listens);
            actor.Gaze = Find(actor.Body == speaker ? listener : speaker)?.Eyes;
        }
    }

    /// <summary>Lets the caller say a line into his phone, or hear it there.</summary>
    public void Call(string line, Animator? caller, bool isSpeaking)
    {
        HandPhoneTo(caller);
        foreach (var actor in actors)
        {
            if (!actor.Body.IsAlive) continue;
            if (actor.Body != caller) actor.Listen(Listens);
            else if (isSpeaking) actor.Speak(line, Phones, ListensToPhone);
            else actor.Listen(ListensToPhone);
            actor.Gaze = null;
        }
    }

    public void Leave()
    {
        foreach (var actor in actors) actor.Leave();
        HandPhoneTo(null);
    }

    protected override void OnCheck() => Require(phone is not null && actors.Length > 0);

    private static string GetManner(string line) =>
        line.Any(char.IsUpper) && !line.Any(char.IsLower) && line.Length > 3 ? Shouts : line.EndsWith('?') ? Asks : Talks;

    private DialogActor? Find(Animator? body) => body is null ? null : Array.Find(actors, actor => actor.Body == body);

    private void HandPhoneTo(Animator? body)
    {
        var hand = body?.Bone(HumanBone.RightHand);
        if (phoneInHand.IsAlive && phoneInHand!.Parent == hand) return;
        if (phoneInHand.IsAlive) phoneInHand!.Destroy();
        phoneInHand = hand is null ? null : phone.Create(parent: hand);
    }
}
