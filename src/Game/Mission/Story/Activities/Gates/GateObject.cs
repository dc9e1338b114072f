namespace Ostrel.Zelkor.Mission;

/// <summary>Before a gate that leads into another way of playing.</summary>
public sealed class GateObject : ActivityObject
{
    [SelectiveString("GameModeName")] internal string modeType = "";

    /// <summary>Opens with the end of this quest; from the beginning if there is none.</summary>
    [SelectiveString("QuestName")] internal string opensAfter = "";

    /// <summary>Where the player stands behind it.</summary>
    internal Transform arrival = null!;

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(modeType.Length > 0 && arrival is not null);
    }
}

/// <summary>The gates of a location.</summary>
public sealed class GateContainer : ActivityContainer<GateObject>;
