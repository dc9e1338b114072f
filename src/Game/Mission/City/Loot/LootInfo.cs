namespace Ostrel.Zelkor.Mission;

/// <summary>What a killed character or an opened chest leaves behind.</summary>
public sealed class LootInfo
{
    internal List<LootContainer> loots = [];

    /// <summary>Draws once for the whole table; every row whose area holds the draw drops.</summary>
    public List<Drop> GetDropLoot()
    {
        var random = World.Current.Random;
        var draw = random.Range(0f, 1f);
        var drops = new List<Drop>();
        foreach (var (type, amount, area) in loots)
            if (area.InRange(draw))
                drops.Add(new(type, amount.MinValue == amount.MaxValue ? amount.MinValue : random.Range(amount.MinValue, amount.MaxValue + 1)));
        return drops;
    }
}

/// <summary>A possible drop: an amount of a pickup when the draw from 0 to 1 lies in this area.</summary>
public readonly record struct LootContainer(string LootType, RangedInt Amount, RangedFloat ChanceArea);

public readonly record struct Drop(string LootType, int Amount);
