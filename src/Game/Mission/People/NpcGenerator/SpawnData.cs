namespace Ostrel.Zelkor.Mission;

/// <summary>The index of the present wave of a fight; −1 before the first.</summary>
public static class Wave
{
    public static int Value => World.Current.Single<Count>().Value;

    public static void Reset() => World.Current.Single<Count>().Value = -1;
    public static void Next() => World.Current.Single<Count>().Value++;

    private sealed class Count
    {
        public int Value = -1;
    }
}

/// <summary>The strength of characters in a wave.</summary>
public interface INpcModifier
{
    int Hp { get; }
}

public class NpcModifierAsset : INpcModifier
{
    internal int defaultHp = 100;

    public virtual int Hp => defaultHp;
}

/// <summary>Characters get stronger with every wave.</summary>
public sealed class WaveNpcModifier : NpcModifierAsset
{
    /// <summary>A factor on the health, depending on the index of the wave.</summary>
    internal Curve multiplierByWave = Curve.Linear((0, 1));

    public override int Hp => (int)MathF.Ceiling(multiplierByWave[Wave.Value] * defaultHp);
}

/// <summary>The next character to appear, and its behaviour.</summary>
public sealed record NpcSpawnSlot(string NPCName, NPCBehaviourType BehaviourType, INpcModifier? Modifier);

/// <summary>The plan of a wave. It can be used any number of times.</summary>
public interface IGeneratableData
{
    IGenerator GetGenerator();
}

/// <summary>One run through a plan.</summary>
public interface IGenerator
{
    /// <summary>Null when all characters have appeared.</summary>
    NpcSpawnSlot? CurrentSpawnSlot { get; }
    bool HasCurrent { get; }
    void Next();
    void Reset();
}

/// <summary>Several characters of one type.</summary>
public readonly record struct SimpleBlock([field: SelectiveString("NPC")] string NpcName, int Count,
    NPCBehaviourType BehaviourType, NpcModifierAsset? Modifier = null);

/// <summary>Several types, one after the other or mixed.</summary>
public readonly record struct ComplexBlock(bool IsRandom, SimpleBlock[] Blocks);

/// <summary>The plan of a wave, as a list of blocks that follow each other.</summary>
public sealed class SpawnData : IGeneratableData
{
    internal ComplexBlock[] blocks = [];

    public IGenerator GetGenerator() => new Generator(blocks);

    private sealed class Generator : IGenerator
    {
        private readonly ComplexBlock[] blocks;

        /// <summary>The characters that are left of the present block.</summary>
        private readonly List<(NpcSpawnSlot Slot, int Count)> left = [];
        private int block, index;

        public Generator(ComplexBlock[] blocks)
        {
            this.blocks = blocks;
            Reset();
        }

        public bool HasCurrent => left.Count > 0;
        public NpcSpawnSlot? CurrentSpawnSlot => HasCurrent ? left[index].Slot : null;

        public void Next()
        {
            if (!HasCurrent) return;
            var (slot, count) = left[index];
            if (count > 1) left[index] = (slot, count - 1);
            else left.RemoveAt(index);
            if (left.Count == 0) Open(block + 1);
            else Choose();
        }

        public void Reset() => Open(0);

        /// <summary>Begins a block. Empty blocks are skipped.</summary>
        private void Open(int number)
        {
            left.Clear();
            for (block = number; block < blocks.Length && left.Count == 0; block += left.Count == 0 ? 1 : 0)
                foreach (var simple in blocks[block].Blocks)
                    if (simple.Count > 0) left.Add((new(simple.NpcName, simple.BehaviourType, simple.Modifier), simple.Count));
            if (HasCurrent) Choose();
        }

        private void Choose() => index = blocks[block].IsRandom ? World.Current.Random.Range(0, left.Count) : 0;
    }
}
