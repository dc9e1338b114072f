namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A challenge that tells the player in his language what to do. The text has gaps for the number, the people whom it is about, how many are
/// left, minutes and seconds.
/// </summary>
public abstract class ToldChallenge : CountablePeriodicChallenge
{
    private string translatedMessage = "", translatedTarget = "";
    private (int Target, int Remaining, int Seconds) told;
    private ChallengeInfo info;

    protected abstract string Message { get; }

    /// <summary>The people whom the challenge is about, if the text names them.</summary>
    protected virtual string? Target => null;

    protected IChallengeContext Context { get; private set; } = null!;

    public override void Init(IChallengeContext context)
    {
        base.Init(context);
        Context = context;
        Translate(default);
        LocalizationManager.AddListener<LanguageChangedEvent>(Translate, EventContextType.Scene);
    }

    public override ChallengeInfo GetInfo()
    {
        if (told == (TargetCount, Remaining, SecondsLeft)) return info;
        told = (TargetCount, Remaining, SecondsLeft);
        var (minutes, seconds) = Math.DivRem(SecondsLeft, 60);
        return info = new(Target is null
            ? string.Format(null, translatedMessage, TargetCount, Remaining, minutes, seconds)
            : string.Format(null, translatedMessage, TargetCount, translatedTarget, Remaining, minutes, seconds));
    }

    private void Translate(LanguageChangedEventParametrs parametrs)
    {
        (translatedMessage, translatedTarget) = (LocalizationManager.Translate(Message), Target is { } target ? LocalizationManager.Translate(target) : "");
        told = default;
    }
}

/// <summary>Destroy vehicles. Those that others destroy count, too.</summary>
public sealed class DestroyVehicleChallenge : ToldChallenge
{
    protected override string Message => "DestroyVehicleMessage";

    protected override int CheckNewTargetCount() => Context.VehicleDestroyedContainers.Count + Context.TrafficManagerContainers.Count;
}

/// <summary>Run people over.</summary>
public sealed class KnockDownNpcChallenge : ToldChallenge
{
    protected override string Message => "KnockDownChallengeMessage";

    protected override int CheckNewTargetCount() => Context.KnockDownContainers.Count;
}

/// <summary>Kill people of one kind, on foot or in cars. Only the player's own kills count.</summary>
public abstract class KillNpcChallenge : ToldChallenge
{
    protected override int CheckNewTargetCount()
    {
        var count = 0;
        for (var i = 0; i < Context.DeadNpcContainers.Count; i++)
            if (Context.DeadNpcContainers[i] is var dead && Context.PlayerManager.IsPlayer(dead.OtherID) && Counts(dead.NpcType, dead.Fraction)) count++;
        for (var i = 0; i < Context.KillPassengerContainers.Count; i++)
            if (Context.KillPassengerContainers[i] is var dead && Context.PlayerManager.IsPlayer(dead.OtherID) && Counts(dead.NpcType, dead.Fraction)) count++;
        return count;
    }

    protected abstract bool Counts(string npcType, FractionType fraction);
}

public sealed class KillCertainNpcChallenge : KillNpcChallenge
{
    [SelectiveString("NPC")] internal string targetNpcType = "";

    /// <summary>Others whom nobody can tell from these people.</summary>
    [SelectiveString("NPC")] internal string[] lookalikes = [];

    protected override string Message => "KillCertainNpcMessage";
    protected override string Target => targetNpcType;
    protected override bool Counts(string npcType, FractionType fraction) => npcType == targetNpcType || lookalikes.Contains(npcType);
}

public sealed class KillNpcFactionChallenge : KillNpcChallenge
{
    internal FractionType targetNpcFactionType;

    protected override string Message => "KillNpcFactionMessage";
    protected override string Target => targetNpcFactionType.ToString();
    protected override bool Counts(string npcType, FractionType fraction) => fraction == targetNpcFactionType;
}

/// <summary>Kick different things: the same one counts only once.</summary>
public sealed class KickObjectChallenge : ToldChallenge
{
    private const int Nothing = -1;

    /// <summary>The things that were kicked since the last start.</summary>
    private readonly HashSet<int> kicked = [];
    private int last = Nothing;

    protected override string Message => "KickedObjectMessage";

    public override void Init(IChallengeContext context)
    {
        base.Init(context);
        kicked.Clear();
    }

    public override void Start()
    {
        base.Start();
        kicked.Clear();
        kicked.Add(last);
    }

    protected override int CheckNewTargetCount()
    {
        var kicks = Context.KickObjectContainers;
        for (var i = 0; i < kicks.Count; i++)
        {
            last = kicks[i].ObjectID;
            if (last == Nothing && kicked.Count > 0)
            {
                kicked.Add(last);
                return 0;
            }
            if (kicked.Add(last)) return kicks.Count;
        }
        return 0;
    }

    /// <summary>The first kick may also hit nothing.</summary>
    protected override bool CheckStart(out int validateCount)
    {
        if (Context.KickObjectContainers.Count == 0)
        {
            validateCount = 0;
            return false;
        }
        validateCount = CheckNewTargetCount();
        if (last != Nothing || kicked.Count != 1) return validateCount > 0;
        validateCount = 0;
        return true;
    }
}

/// <summary>Swing from one thing to the next by rope. The same thing counts again from another place.</summary>
public sealed class RopeShootChallenge : ToldChallenge
{
    /// <summary>The most hits that are remembered. The player can hardly do more in the time between two challenges.</summary>
    private const int MostTargets = 100;

    /// <summary>In metres.</summary>
    internal float distanceThreshold = 10;

    private readonly List<RopeShootTargetContainer> targets = [];

    protected override string Message => "RopeShootMessage";

    public override void Init(IChallengeContext context)
    {
        base.Init(context);
        targets.Clear();
    }

    public override void Start()
    {
        base.Start();
        targets.Clear();
        targets.Add(Context.RopeShootTargetContainers[^1]);
    }

    protected override int CheckNewTargetCount()
    {
        var count = 0;
        for (var i = 0; i < Context.RopeShootTargetContainers.Count; i++)
        {
            var shot = Context.RopeShootTargetContainers[i];
            if (!IsNew(shot)) continue;
            if (targets.Count == MostTargets) targets.RemoveAt(0);
            targets.Add(shot);
            count++;
        }
        return count;
    }

    protected override bool CheckStart(out int validateCount)
    {
        validateCount = CheckNewTargetCount();
        return Context.RopeShootTargetContainers.Count > 0;
    }

    private bool IsNew(in RopeShootTargetContainer shot)
    {
        var isKnown = false;
        foreach (var target in targets)
        {
            isKnown |= target.TargetId == shot.TargetId;
            if (isKnown && Vector3.Distance(target.TargetPosition, shot.TargetPosition) <= distanceThreshold) return false;
        }
        return true;
    }
}
