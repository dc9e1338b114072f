/*
 * Describes a cash machine that can be knocked over, and hands its object to CashMachines once the
 * body is complete.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A cash machine, which can be hacked or broken.</summary>
file sealed class CashMachine() : StreetThing("Atm", Drawn(static () => Props.Atm, reach: 160, farFrom: 35))
{
    /// <summary>
    /// Style and luck count together: a deco spot with luck 9 gets none.
    /// </summary>
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower", Luck: 9 } or { Style: "deco", Luck: 3 };

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.78f, 1.86f, 0.62f);
        Simple(o, part, 240, 1500);
        Burst(o, new(0, 0.8f, 0.4f), VisualEffectType.Garbage, SoundType.MetalHit);
        CashMachines.PutBefore(o);
    }
}
