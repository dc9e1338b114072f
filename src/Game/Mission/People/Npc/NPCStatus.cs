namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Everything lasting about one person. It has exactly one owner at a time, on foot or in a seat, and is handed over whole:
/// never copied.
/// </summary>
public sealed class NPCStatus
{
    private float freezeAmount;

    /// <summary>Face, clothes and height in the last seat.</summary>
    private (SkinView Worn, Vector3 Size)? look;
    private bool hasLook;

    private NPCStatus() { }

    public int NPCID { get; set; }
    public NPCInfo NPCInfo { get; private set; } = null!;

    /// <summary>At 0 or below the character is dead or dying.</summary>
    public float CurrentHP { get; set; }

    /// <summary>What it began with.</summary>
    public float MaxHP { get; set; }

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
    /// <param name="spare">Records of people who are gone for good. One of them is his now.</param>
    public static NPCStatus Of(NPCInfo type, int id, Stack<NPCStatus>? spare = null)
    {
        if (spare is null || !spare.TryPop(out var status)) status = new();
        else status.Forget();
        (status.NPCInfo, status.NPCID, status.CurrentHP, status.MaxHP, status.CurrentEqulibriumPoints) = (type, id, type.MaxHealth, type.MaxHealth, type.MaxEquilibrium);
        return status;
    }

    /// <summary>−1, which is nobody, is not remembered.</summary>
    public void AttackedByID(int id)
    {
        if (id != -1 && !Attackers.Contains(id)) Attackers.Add(id);
    }

    public bool IsWasAttackedByID(int id) => Attackers.Contains(id);

    /// <summary>The model goes back to its pool; he is seen again in the same clothes.</summary>
    public void KeepLook(SceneObject model)
    {
        if (model.Get<SkinView>() is not { } view) return;
        var worn = look?.Worn ?? new SkinView { Bind = view.Bind };
        worn.DressLike(view);
        (look, hasLook) = ((worn, model.Transform.LocalScale), true);
    }

    public void ShowLook(SceneObject model)
    {
        if (!hasLook || model.Get<SkinView>() is not { } view) return;
        view.DressLike(look!.Value.Worn);
        model.Transform.LocalScale = look.Value.Size;
    }

    private void Forget()
    {
        hasLook = false;
        (IsDead, NPCDieTime, EjectProgress, EjectType, FreezeAmount) = (false, 0, -1, NpcEjectFromCarType.None, 0);
        if (LastHit.IsHit) LastHit = new();
        Attackers.Clear();
    }
}

/// <summary>How somebody leaves a vehicle.</summary>
public enum NpcEjectFromCarType
{
    /// <summary>Not decided yet.</summary>
    None = 0,
    GoOut = 1,
    JumpOut = 2,
}
