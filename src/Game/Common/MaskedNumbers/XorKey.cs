namespace Ostrel.Zelkor.Common;

/// <summary>Hides the bits of a number in memory. A key never changes, so any number of values may share it.</summary>
public sealed class XorKey(int size, uint key)
{
    /// <summary>Makes a key with a random mask.</summary>
    public XorKey(int size) : this(size, (uint)Random.Shared.NextInt64(1L << 32)) { }

    public int Size => size;

    public uint Encrypt(uint bits) => bits ^ key;
    public uint Decrypt(uint bits) => bits ^ key;
}
