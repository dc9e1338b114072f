namespace Ostrel.Zelkor.Content;

/// <summary>A phone box. It gives off sparks when it is knocked over, and loses panes.</summary>
file sealed class PhoneBox() : StreetThing("PhoneBox", Drawn(static () => Props.PhoneBox, reach: 180, farFrom: 40))
{
    private static readonly Shape[] broken = [.. Props.BrokenPhoneBoxes.Select(static model => model.Shape)];

    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower" or "midrise" or "deco", Luck: 0 };

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1, 2.45f, 1);
        part.MeshVariables = broken;
        Simple(o, part, 190, 1100);
        Burst(o, new(0, 2.2f, 0), VisualEffectType.ElectricSparks, SoundType.ElectricSpark);
    }
}
