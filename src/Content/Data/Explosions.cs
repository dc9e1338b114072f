namespace Ostrel.Zelkor.Content;

/// <summary>The effects, sounds and damage of each kind of explosion.</summary>
internal static class Explosions
{
    internal static readonly ExplosionParametrs[] All =
    [
        .. Sheet.Read("Explosions").Select(row => new ExplosionParametrs(
            row.Choice<ExplosionType>("kind"), row.Number("range"), row.Number("damage"), row.Number("force"), ForceMode.VelocityChange,
            row.Choice<DamageType>("harm"), row["effect"], row["sound"])),
    ];
}
