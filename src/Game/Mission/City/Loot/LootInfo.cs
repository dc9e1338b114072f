namespace Ostrel.Zelkor.Mission;

/// <summary>What a killed character or an opened chest leaves behind.</summary>
public sealed class LootInfo
{
    internal List<LootContainer> loots = [];

    /// <summary>Makes one random draw for the whole table. Every row whose area contains the drawn number drops.</summary>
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

/// <summary>A possible drop: this amount of a pickup, if the drawn number from 0 to 1 lies in this area.</summary>
public readonly record struct LootContainer(string LootType, RangedInt Amount, RangedFloat ChanceArea);

public readonly record struct Drop(string LootType, int Amount);
