namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Everything lasting about one person. It has exactly one owner at a time, on foot or in a seat, and is handed over whole:
/// never copied.
/// </summary>
public sealed class NPCStatus
{
    private float freezeAmount;

    public int NPCID { get; set; }
    public required NPCInfo NPCInfo { get; init; }

    /// <summary>At 0 or below the character is dead or dying.</summary>
    public float CurrentHP { get; set; }

    /// <summary>Without balance a character falls.</summary>
    public float CurrentEqulibriumPoints { get; set; }

    public bool IsDead { get; set; }

    /// <summary>Replace it as a whole to forget the hit.</summary>
    public LastHit LastHit { get; set; } = new();

    /// <summary>Game time.</summary>
    public float NPCDieTime { get; set; }

    /// <summary>Everyone who ever attacked it.</summary>
    public List<int> Attackers { get; } = new(5);

    /// <summary>How far it has left its seat; −1 while it does not.</summary>
    public float EjectProgress { get; set; } = -1;

    public NpcEjectFromCarType EjectType { get; set; }

    /// <summary>0 to 1.</summary>
    public float FreezeAmount { get => freezeAmount; set => freezeAmount = Maths.Clamp01(value); }

    /// <summary>Somebody new of this type, sound and steady on his feet.</summary>
    public static NPCStatus Of(NPCInfo type, int id) =>
        new() { NPCInfo = type, NPCID = id, CurrentHP = type.MaxHealth, CurrentEqulibriumPoints = type.MaxEquilibrium };

    /// <summary>−1, which is nobody, is not remembered.</summary>
    public void AttackedByID(int id)
    {
        if (id != -1 && !Attackers.Contains(id)) Attackers.Add(id);
    }

    public bool IsWasAttackedByID(int id) => Attackers.Contains(id);
}

/// <summary>How somebody leaves a vehicle.</summary>
public enum NpcEjectFromCarType
{
    /// <summary>Not decided yet.</summary>
    None = 0,
    GoOut = 1,
    JumpOut = 2,
}
