namespace Ostrel.Zelkor.Global;

/// <summary>
/// What the character can do, from what it wears and has learnt; the keys are those of <see cref="StatTypes"/>. The values change only with
/// the equipment, and <see cref="StatsRecalculateEvent"/> reports it.
/// </summary>
public interface IStatsManager : IBean, IEventController<StatsRecalculateEvent, StatsRecalculateEventParametrs>
{
    /// <exception cref="ArgumentException">No such stat.</exception>
    float GetStatValue(string statType);

    /// <summary>The sum of all increases of the stat. The stat's curve turns it into the value.</summary>
    /// <exception cref="ArgumentException">No such stat.</exception>
    float GetStatModifiers(string statType);

    /// <summary>The value at the end of the stat's curve; 0 for an unknown stat.</summary>
    float GetStatMaxValue(string statType);
}

public class StatsRecalculateEvent : BaseEvent;

public readonly record struct StatsRecalculateEventParametrs;
