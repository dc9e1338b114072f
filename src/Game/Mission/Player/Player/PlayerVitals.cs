/*
 * Holds health, armour, stamina and breath, keeps changes within 0 and the maximum, and announces
 * them through eventController. Begin must run after injection and before other use; it calls
 * TakeStats for the maxima and rates, which runs again whenever the stats are recalculated.
 * Regenerate feeds health, stamina and breath after an idle time, through the same Change methods
 * that damage and costs use. Health at 0 is reported through HealthEnded, whose receiver decides
 * about the death. The two warning sounds are tracked by id, so that a repeated change does not
 * start them twice.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The player's health, armour, stamina and breath: what takes from them, what they cost, and how they come back.
/// </summary>
internal sealed class PlayerVitals(EventController<PlayerEvent, PlayerEventParametrs> eventController) : ISubBean
{
    private const float LowHealthTresholdPersent = 0.2f;
    /// <summary>
    /// One point of armour pays for three points of absorbed damage.
    /// </summary>
    private const float DamageToArmorReducer = 3;
    private const float IdleTimeForRestoreStamina = 2, IdleTimeForRestoreBreath = 2, IdleTimeForRestoreHP = 2;
    /// <summary>
    /// These are absolute amounts, not shares: exhaustion begins below 0.2 points of stamina, not
    /// below a fifth.
    /// </summary>
    private const float StaminaForExhausted = 0.2f, BreathForChoked = 0.2f;
    private const float MinStaminaProcentForEndExhausted = 0.2f;
    private const float DefaultMaxHP = 100, DefaultMaxStamina = 150, DefaultMaxBreath = 100;
    private const float DefaultArmorDamageAbsorb = 0.3f;
    private const string SavedArmor = PlayerManagerKeyContainer.CurrentArmor;

    /// <summary>
    /// Damage of these kinds goes past the armour and costs health in full.
    /// </summary>
    private readonly HashSet<DamageType> ignoreArmorDamageTypes = [DamageType.Water, DamageType.Collision];

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private float maxHP, maxStamina, maxBreath;
    private float currentHP, currentArmor, currentStamina, currentBreath;
    private float staminaRegen, breathRegen, hpRegen;
    private float armorProcentDamageAbsorb;
    private float lastStaminaActionTime, lastBreathActionTime;
    /// <summary>
    /// A value below 1 means that the sound is not playing.
    /// </summary>
    private int lowStaminaSoundID = -1, lowHealthSoundID = -1;

    public required float MaxArmor { get; init; }
    public required List<StaminaCost> StaminaConfigs { get; init; }
    public required List<BreathCost> BreathConfigs { get; init; }
    public required List<DamageReducer> DamageReducers { get; init; }

    /// <summary>Called when health has come to 0. True means that nothing can prevent the death.</summary>
    public required Action<bool> HealthEnded { get; init; }

    public float HP => currentHP;
    public float MaxHP => maxHP;
    public float Armor => currentArmor;
    public float Stamina => currentStamina;
    public float MaxStamina => maxStamina;
    public float Breath => currentBreath;

    /// <summary>True from the moment when no stamina is left until a fifth of it is back.</summary>
    public bool IsExhausted { get; private set; }

    public bool IsHPFrozen { get; set; }
    public bool IsStaminaFrozen { get; set; }
    /// <summary>
    /// Regenerate gives no health until two seconds after this time.
    /// </summary>
    public float LastHitTime { get; set; }

    /// <summary>Fills everything up, and restores the armour that was saved.</summary>
    public void Begin()
    {
        // Sets the maxima that the next line copies.
        TakeStats();
        (currentHP, currentStamina, currentBreath) = (maxHP, maxStamina, maxBreath);
        currentArmor = preferenceManager.LoadValue(SavedArmor, 0f);
    }

    /// <summary>The equipment has changed: health and stamina keep their share of the new maximum.</summary>
    public void TakeStats()
    {
        // The maxima are 0 on the first call, and the shares below divide by them. Breath gets its
        // only maximum here and is filled at once.
        if (maxHP == 0) maxHP = DefaultMaxHP;
        if (maxBreath == 0) maxBreath = currentBreath = DefaultMaxBreath;
        if (maxStamina == 0) maxStamina = DefaultMaxStamina;

        // The stat is a bonus on top of 100. With 50 of 100 health and a new bonus of 50, he has
        // 75 of 150. Both right-hand values are worked out before the assignment, so the division
        // uses the old maximum.
        var newMaxHP = statsManager.GetStatValue(StatTypes.MaxHP) + DefaultMaxHP;
        (currentHP, maxHP) = (currentHP / maxHP * newMaxHP, newMaxHP);
        // Announced directly, because ChangeHP would report a death on the first call, when health
        // is still 0.
        TellHP();
        var newMaxStamina = statsManager.GetStatValue(StatTypes.MaxStamina) + DefaultMaxStamina;
        (currentStamina, maxStamina) = (currentStamina / maxStamina * newMaxStamina, newMaxStamina);
        TellStamina();

        staminaRegen = statsManager.GetStatValue(StatTypes.StaminaRegen);
        breathRegen = statsManager.GetStatValue(StatTypes.BreathRegen);
        hpRegen = statsManager.GetStatValue(StatTypes.HPRegen);
        armorProcentDamageAbsorb = statsManager.GetStatValue(StatTypes.ArmorPower) + DefaultArmorDamageAbsorb;
        // A reducer that names no stat keeps the value it was configured with.
        foreach (var reducer in DamageReducers)
            if (IsStat(reducer.Stat)) reducer.StatValue = statsManager.GetStatValue(reducer.Stat);
        foreach (var cost in StaminaConfigs)
            if (IsStat(cost.Stat)) cost.StatValue = statsManager.GetStatValue(cost.Stat);
    }

    /// <summary>Call it once a frame.</summary>
    public void Regenerate()
    {
        // The exact comparison works because clamping ends precisely on the maximum, which stops
        // the events once it is full.
        if (currentStamina != maxStamina && Time.Now - lastStaminaActionTime > IdleTimeForRestoreStamina && currentActorProcessor.CurrentActorCanRegenStamina())
            ChangeStamina(staminaRegen * Time.Delta);
        if (currentBreath != maxBreath && Time.Now - lastBreathActionTime > IdleTimeForRestoreBreath && currentActorProcessor.CurrentActorCanRegenBreath())
            ChangeBreath(breathRegen * Time.Delta);
        if (currentHP != maxHP && Time.Now - LastHitTime > IdleTimeForRestoreHP) ChangeHP(hpRegen * Time.Delta);
    }

    /// <summary>The share of this kind of damage that reaches the player.</summary>
    public float DamageFactor(DamageType damageType)
    {
        // The first reducer that lists the damage type decides, and others are not added to it. A
        // StatValue of 0.25 lets 0.75 of the damage through.
        foreach (var reducer in DamageReducers)
            if (reducer.DamageTypes.Contains(damageType)) return 1 - reducer.StatValue;
        return 1;
    }

    public float DamageFactor(string stat)
    {
        foreach (var reducer in DamageReducers)
            if (reducer.Stat == stat) return 1 - reducer.StatValue;
        return 1;
    }

    /// <summary>Takes the armour's share of the damage and returns the rest, which costs health.</summary>
    public float AbsorbByArmor(float damage, DamageType damageType)
    {
        if (currentArmor == 0 || ignoreArmorDamageTypes.Contains(damageType)) return damage;
        var absorbed = damage * armorProcentDamageAbsorb;
        var armorLoss = absorbed / DamageToArmorReducer;
        // Damage that the armour is too thin to pay for goes back to health. With damage 30, a
        // share of 0.3 and 2 armour: 9 is absorbed, which costs 3 armour; 1 is missing, so 3
        // returns, and the result is 30 - 9 + 3 = 24. It is computed before ChangeArmor lowers
        // currentArmor.
        var uncovered = MathF.Max(armorLoss - currentArmor, 0) * DamageToArmorReducer;
        ChangeArmor(-armorLoss);
        return damage - absorbed + uncovered;
    }

    public void ChangeArmor(float amount)
    {
        // A change of almost nothing is neither saved nor announced.
        if (Maths.AreClose(amount, 0)) return;
        currentArmor = Maths.Clamp(currentArmor + amount, 0, MaxArmor);
        // Saved at each change, so that Begin can restore it.
        preferenceManager.SaveValue(SavedArmor, currentArmor);
        eventController.RaiseEvent<PlayerArmorChangeEvent>(new() { ArmorParametrs = new(currentArmor) });
    }

    /// <param name="isImminentDeath">Whether nothing can prevent the death if it is fatal.</param>
    public void ChangeHP(float amount, bool isImminentDeath = false)
    {
        // Frozen health turns the amount into 0, but the warning, the event and the check for 0
        // still run.
        currentHP = Maths.Clamp(currentHP + (IsHPFrozen ? 0 : amount), 0, maxHP);
        WarnOfLowHP();
        TellHP();
        // Stays last, because the receiver may use a medkit and change health again from inside.
        // It is called on each change that leaves health at 0, so the receiver must bear repeated
        // calls.
        if (currentHP <= 0) HealthEnded(isImminentDeath);
    }

    /// <summary>Restores full health after a death, even if health is frozen.</summary>
    public void Revive()
    {
        currentHP = maxHP;
        WarnOfLowHP();
        TellHP();
        // Unlike health, stamina goes through its normal change, so frozen stamina is not
        // refilled.
        ChangeStamina(maxStamina);
        ChangeBreath(maxBreath);
    }

    /// <summary>Ends the warnings when the player has died.</summary>
    public void SilenceWarnings()
    {
        // The ids are kept. Health changes while he is dead therefore do not start the warning
        // again, and Revive clears the health id once health is full.
        soundManager.Stop(lowHealthSoundID);
        soundManager.Stop(lowStaminaSoundID);
    }

    public float CostOf(StaminaActionType actionType)
    {
        foreach (var cost in StaminaConfigs)
            if (cost.ActionType == actionType) return MathF.Max(0, cost.Cost + cost.StatValue);
        throw new ArgumentException($"Not found stamina config for action '{actionType}'");
    }

    public float CostOf(BreathActionType actionType)
    {
        foreach (var cost in BreathConfigs)
            if (cost.ActionType == actionType) return MathF.Max(0, cost.Cost + cost.StatValue);
        throw new ArgumentException($"Not found breath config for action '{actionType}'");
    }

    public void Spend(StaminaActionType actionType)
    {
        ChangeStamina(-CostOf(actionType));
        // Each use puts off regeneration for another two seconds, even if it cost nothing.
        lastStaminaActionTime = Time.Now;
        if (actionType == StaminaActionType.Jump) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Jumping, 1);
    }

    public void Spend(BreathActionType actionType)
    {
        ChangeBreath(-CostOf(actionType));
        lastBreathActionTime = Time.Now;
        if (actionType == BreathActionType.Underwater) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Underwater, Clock.Step);
    }

    public void ChangeStamina(float amount)
    {
        currentStamina = Maths.Clamp(currentStamina + (IsStaminaFrozen ? 0 : amount), 0, maxStamina);
        // Runs before TellStamina, because the event carries IsExhausted.
        NoticeExhaustion();
        TellStamina();
    }

    private void ChangeBreath(float amount)
    {
        currentBreath = Maths.Clamp(currentBreath + amount, 0, maxBreath);
        eventController.RaiseEvent<PlayerBreathChangeEvent>(new() { BreathParameters = new(currentBreath, maxBreath, currentBreath < BreathForChoked) });
    }

    private void NoticeExhaustion()
    {
        // The two thresholds lie apart so that the state does not flicker. With a maximum of 150
        // it begins below 0.2 and ends above 30; in between nothing changes.
        if (currentStamina < StaminaForExhausted)
        {
            if (lowStaminaSoundID < 1) lowStaminaSoundID = soundManager.Play(SoundType.PlayerStaminaLow, 0);
            IsExhausted = true;
        }
        else if (IsExhausted && currentStamina > maxStamina * MinStaminaProcentForEndExhausted)
        {
            soundManager.Stop(lowStaminaSoundID);
            (lowStaminaSoundID, IsExhausted) = (-1, false);
        }
    }

    private void WarnOfLowHP()
    {
        // Here one limit serves both ways: with a maximum of 100, 20 is low and 21 is not.
        var isLow = currentHP <= maxHP * LowHealthTresholdPersent;
        if (isLow && lowHealthSoundID < 1) lowHealthSoundID = soundManager.Play(SoundType.PlayerHealthLow, 0);
        else if (!isLow && lowHealthSoundID >= 1)
        {
            soundManager.Stop(lowHealthSoundID);
            lowHealthSoundID = -1;
        }
    }

    private void TellHP() => eventController.RaiseEvent<PlayerHPChangeEvent>(new() { HPParametrs = new(currentHP, maxHP) });

    private void TellStamina() =>
        eventController.RaiseEvent<PlayerStaminaChangeEvent>(new() { StaminaParametrs = new(currentStamina, maxStamina, IsExhausted) });

    private static bool IsStat(string stat) => stat is not ("" or StatTypes.None);
}
