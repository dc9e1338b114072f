namespace Ostrel.Zelkor.Mission;

/// <summary>Somebody who is to come.</summary>
public sealed record NpcSpawnSlot(string NPCName, NPCBehaviourType BehaviourType, INpcModifier? Modifier);

/// <summary>Says who comes next.</summary>
public interface IGenerator
{
    /// <summary>None when everybody has come.</summary>
    NpcSpawnSlot? CurrentSpawnSlot { get; }

    void Next();
}

/// <summary>A plan that can be played any number of times.</summary>
public interface IGeneratableData
{
    /// <summary>From the beginning. Where chance decides, it decides anew.</summary>
    IGenerator GetGenerator();
}

/// <summary>Who comes, one block after the other.</summary>
public sealed class SpawnData : IGeneratableData
{
    internal ComplexBlock[] blocks = [];

    public IGenerator GetGenerator()
    {
        var slots = new List<NpcSpawnSlot>();
        foreach (var block in blocks) block.AddTo(slots);
        return new DataGenerator(slots);
    }

    private sealed class DataGenerator(List<NpcSpawnSlot> slots) : IGenerator
    {
        private int currentIndex;

        public NpcSpawnSlot? CurrentSpawnSlot => currentIndex < slots.Count ? slots[currentIndex] : null;
        public void Next() => currentIndex++;
    }
}

/// <summary>Groups that come one by one, or mixed.</summary>
public sealed record ComplexBlock(bool isRandom, params SimpleBlock[] blocks)
{
    internal void AddTo(List<NpcSpawnSlot> slots)
    {
        var left = blocks.Where(block => block.count > 0).Select(block => (block.Slot, block.count)).ToList();
        while (left.Count > 0)
        {
            var next = isRandom ? World.Current.Random.Range(0, left.Count) : 0;
            var (slot, count) = left[next];
            slots.Add(slot);
            if (count > 1) left[next] = (slot, count - 1);
            else left.RemoveAt(next);
        }
    }
}

/// <summary>Several of a kind.</summary>
public sealed record SimpleBlock(string npcName, int count, NPCBehaviourType behaviourType, INpcModifier? modifier = null)
{
    public NpcSpawnSlot Slot => field ??= new(npcName, behaviourType, modifier);
}

/// <summary>What sets somebody apart from his type.</summary>
public interface INpcModifier
{
    int Hp { get; }
}

/// <summary>Health that grows with the waves.</summary>
public sealed class WaveNpcModifier : INpcModifier
{
    internal int defaultHp;

    /// <summary>By the number of the wave.</summary>
    internal Curve multiplierByWave = null!;

    public int Hp => (int)MathF.Ceiling(multiplierByWave[Wave.Value] * defaultHp);
}

/// <summary>The number of the present wave, from 0.</summary>
public static class Wave
{
    public static int Value => World.Current.Single<Count>().Value;

    public static void Reset() => World.Current.Single<Count>().Value = -1;
    public static void Next() => World.Current.Single<Count>().Value++;

    private sealed class Count
    {
        public int Value { get; set; } = -1;
    }
}
