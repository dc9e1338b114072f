namespace Ostrel.Zelkor.Mission;

/// <summary>A prop that breaks when it has taken enough.</summary>
public class HittablePseudoDynamicObject : PseudoDynamicObject
{
    internal float maxHP = 10;

    /// <summary>Whether any hit sets the prop free to move.</summary>
    internal bool dynamicOnHit;

    internal PDOHitEffect[] hitEffects = [];

    private float currentHP;

    /// <summary>The last one who hit it.</summary>
    private protected int LastHitID { get; private set; } = -1;

    /// <summary>Whether the prop has broken. It stays so until it is hidden.</summary>
    public bool IsDestroyed { get; private set; }

    public override PDOType GetPDOType() => PDOType.Hittable;

    internal override void SetUpPDO(PDOServices services)
    {
        base.SetUpPDO(services);
        ResetHP();
    }

    public void Hit(HitParams hitParams)
    {
        if (dynamicOnHit) SetUpRigidBody();
        ShowHit(hitParams);
        currentHP -= hitParams.Damage;
        LastHitID = hitParams.OtherId;
        if (currentHP > 0 || IsDestroyed) return;
        IsDestroyed = true;
        OnPDODestroy();
    }

    public void ResetHP() => (currentHP, IsDestroyed) = (maxHP, false);

    protected internal override void ResetPDO()
    {
        ResetHP();
        base.ResetPDO();
    }

    protected virtual void OnPDODestroy() => Vanish();

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(maxHP > 0);
    }

    private void ShowHit(in HitParams hit)
    {
        foreach (var effect in hitEffects)
        {
            if (effect.DamageType != hit.DamageType) continue;
            SimpleEffectParameters.Set(effect.HitEffect);
            SimpleEffectParameters.Set(hit.HitPos, hit.HitDir);
            Services.VFXManager.PlayEffect(SimpleEffectParameters);
            Services.SoundManager.Play(effect.SoundEffect, hit.HitPos, 0);
            return;
        }
    }
}
