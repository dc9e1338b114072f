/*
 * Works out how two factions stand to each other. If one of them is the player, the answer comes
 * from a fixed starting value plus a saved change; otherwise it comes from a fixed table of pairs.
 * PostResolved loads the changes, and ChangePlayerRelation updates them in memory and in the
 * preferences together.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class FractionManager : Behaviour, IFractionManager, IPostResolved
{
    /// <summary>The player's standing at the start. His standing with a faction that is missing here can never change.</summary>
    internal PlayerRelation[] startPlayerRelations = [];

    /// <summary>If a pair has two entries, the first one counts.</summary>
    internal NPCRelation[] npcRelations = [];

    [Inject] private IPreferenceManager preferenceManager = null!;

    private readonly Dictionary<FractionType, float> changedPlayerRelations = [];

    public void PostResolved()
    {
        // A faction without a saved value starts with a change of 0.
        foreach (var fraction in Enum.GetValues<FractionType>())
            changedPlayerRelations[fraction] = preferenceManager.LoadValue(KeyOf(fraction), 0f);
    }

    public Relation GetRelation(FractionType firstFraction, FractionType secondFraction) =>
        firstFraction == FractionType.Player ? GetPlayerRelation(secondFraction)
        : secondFraction == FractionType.Player ? GetPlayerRelation(firstFraction)
        : GetNPCRelation(firstFraction, secondFraction);

    /// <summary>
    /// The value is added to earlier changes and does not replace them: 0.5 and then 0.75 make
    /// 1.25. The sum has no limits.
    /// </summary>
    public void ChangePlayerRelation(FractionType fraction, float value)
    {
        var changed = changedPlayerRelations.GetValueOrDefault(fraction) + value;
        changedPlayerRelations[fraction] = changed;
        preferenceManager.SaveValue(KeyOf(fraction), changed);
    }

    /// <summary>
    /// The key contains the name of the enum member, so renaming a member loses the player's saved
    /// change for it.
    /// </summary>
    private static string KeyOf(FractionType fraction) => fraction + FractionsKeysContainer.ChangedPlayerRelationSuffix;

    /// <summary>
    /// A start of −0.5 with a change of 0.25 gives −0.25, which is neutral; with a change of −0.5
    /// it gives −1, which is already hostile.
    /// </summary>
    private Relation GetPlayerRelation(FractionType fraction)
    {
        foreach (var start in startPlayerRelations)
            if (start.FractionType == fraction)
                return (start.RelationValue + changedPlayerRelations.GetValueOrDefault(fraction)) switch
                {
                    <= -1 => Relation.Hostile,
                    >= 1 => Relation.Friendly,
                    _ => Relation.Neutral,
                };
        return Relation.Neutral;
    }

    /// <summary>
    /// Pairs are compared in both orders, so one entry serves both directions.
    /// </summary>
    private Relation GetNPCRelation(FractionType one, FractionType other)
    {
        foreach (var pair in npcRelations)
            if ((pair.FirstFraction, pair.SecondFraction) == (one, other) || (pair.FirstFraction, pair.SecondFraction) == (other, one))
                return pair.Relation;
        return Relation.Neutral;
    }

    /// <summary>The player's standing with a faction: −1 and less is hostile, 1 and more friendly.</summary>
    internal readonly record struct PlayerRelation(FractionType FractionType, float RelationValue);

    internal readonly record struct NPCRelation(FractionType FirstFraction, FractionType SecondFraction, Relation Relation);
}
