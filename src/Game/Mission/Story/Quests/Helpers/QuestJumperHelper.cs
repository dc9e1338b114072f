namespace Ostrel.Zelkor.Mission;

/// <summary>Switches the jump pads for a quest.</summary>
public sealed class QuestJumperHelper : Helper
{
    /// <summary>How the pads stood before any quest touched them.</summary>
    private bool? defaultValue;

    public bool AllObjectsEnable
    {
        get => QuestReferences.JumperManagerInstance.AllObjectsEnable;
        set
        {
            defaultValue ??= AllObjectsEnable;
            QuestReferences.JumperManagerInstance.AllObjectsEnable = value;
        }
    }

    public override void ResetHelper()
    {
        if (defaultValue is { } value) QuestReferences.JumperManagerInstance.AllObjectsEnable = value;
    }
}
