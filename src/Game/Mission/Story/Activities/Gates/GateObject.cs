namespace Ostrel.Zelkor.Mission;

/// <summary>The place before a gate that leads into another way of playing.</summary>
public sealed class GateObject : ActivityObject
{
    [SelectiveString("GameModeName")] internal string modeType = "";

    /// <summary>The quest after which the gate opens. If there is none, it is always open.</summary>
    [SelectiveString("QuestName")] internal string opensAfter = "";

    /// <summary>Where the player stands when he comes out behind the gate.</summary>
    internal Transform arrival = null!;

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(modeType.Length > 0 && arrival is not null);
    }
}

/// <summary>The gates of a location.</summary>
public sealed class GateContainer : ActivityContainer<GateObject>;
