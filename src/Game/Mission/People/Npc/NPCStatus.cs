namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The record of a person, with everything about him that lasts. It has exactly one owner at a time, whether he walks or sits. It is handed on and never
/// copied.
/// </summary>
public sealed class NPCStatus
{
    private float freezeAmount;

    /// <summary>His clothes with the face, and his size, as they were in the last seat.</summary>
    private (SkinView Worn, Vector3 Size)? look;
    private bool hasLook;

    private NPCStatus() { }

    public int NPCID { get; set; }
    public NPCInfo NPCInfo { get; private set; } = null!;

    /// <summary>At 0 or below the character is dead or dying.</summary>
    public float CurrentHP { get; set; }

    /// <summary>The health at the beginning.</summary>
    public float MaxHP { get; set; }

    /// <summary>At 0 or below the character falls.</summary>
    public float CurrentEqulibriumPoints { get; set; }

    public bool IsDead { get; set; }

    /// <summary>To forget the hit, replace the whole object.</summary>
    public LastHit LastHit { get; set; } = new();

    /// <summary>In seconds of game time.</summary>
    public float NPCDieTime { get; set; }

    /// <summary>The ids of everybody who ever attacked this person.</summary>
    public List<int> Attackers { get; } = new(5);

    /// <summary>Seconds since he began to leave his seat; −1 while he does not.</summary>
    public float EjectProgress { get; set; } = -1;

    public NpcEjectFromCarType EjectType { get; set; }

    /// <summary>0 to 1.</summary>
    public float FreezeAmount { get => freezeAmount; set => freezeAmount = Maths.Clamp01(value); }

    /// <summary>Whether he breaks when he would fall.</summary>
    public bool IsFrozenThrough => freezeAmount > 0.2f;

    /// <summary>The record of a new person of this type, with full health. He has to find his balance first.</summary>
    /// <param name="spare">Records of people who are gone for good. One of them is used again.</param>
    public static NPCStatus Of(NPCInfo type, int id, Stack<NPCStatus>? spare = null)
    {
        if (spare is null || !spare.TryPop(out var status)) status = new();
        else status.Forget();
        (status.NPCInfo, status.NPCID, status.CurrentHP, status.MaxHP) = (type, id, type.MaxHealth, type.MaxHealth);
        return status;
    }

    /// <summary>Stores an attacker. −1 stands for nobody and is left out.</summary>
    public void AttackedByID(int id)
    {
        if (id != -1 && !Attackers.Contains(id)) Attackers.Add(id);
    }

    public bool IsWasAttackedByID(int id) => Attackers.Contains(id);

    /// <summary>Stores the look of a model that goes back to its pool, so that he has the same clothes next time.</summary>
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
        (IsDead, NPCDieTime, EjectProgress, EjectType, FreezeAmount, CurrentEqulibriumPoints) = (false, 0, -1, NpcEjectFromCarType.None, 0, 0);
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
