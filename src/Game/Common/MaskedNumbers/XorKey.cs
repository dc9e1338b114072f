namespace Ostrel.Zelkor.Common;

/// <summary>Hides the bits of a number in memory. A key never changes, so any number of values may share it.</summary>
public abstract class Key(int size)
{
    private protected static readonly Random Rand = new();

    public int Size { get; } = size;

    public abstract uint Encrypt(uint bits);
    public abstract uint Decrypt(uint bits);
}

public sealed class XorKey(int size, uint key) : Key(size)
{
    /// <summary>With a mask drawn by chance.</summary>
    public XorKey(int size) : this(size, (uint)Rand.Next(1 << 30) << 2 | (uint)Rand.Next(4)) { }

    public override uint Encrypt(uint bits) => bits ^ key;
    public override uint Decrypt(uint bits) => bits ^ key;
}
