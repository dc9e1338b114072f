/*
 * Turns the store's values into a row of separately checked entries and back. ToBytes writes a
 * head entry with generation and count, then one entry per value, each opened by Begin and
 * completed by End. Read searches for marks, lets TryOpen compare length and checksum, and
 * collects what is intact. A lost value therefore shows only as a difference between Count and the
 * values found.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Ostrel.Engine;

/// <summary>
/// One state of a <see cref="KeyValueStore"/> as bytes. Every value is an entry with its own length
/// and checksum, so that the entries after a damaged one can still be read.
/// </summary>
internal sealed record StoreFile(long Generation, IReadOnlyCollection<KeyValuePair<string, object>> Values)
{
    /// <summary>
    /// An entry starts with 16 bytes: mark at 0, length at 4, checksum at 8. The content follows at
    /// 16.
    /// </summary>
    private const int CheckSize = 8, HeadSize = 4 + 4 + CheckSize;

    private static readonly byte[] Mark = "\u0003KEY"u8.ToArray();

    /// <summary>
    /// These numbers are stored in the files, so a new kind belongs at the end.
    /// </summary>
    private enum Kind : byte { Head, Text, Number }

    /// <summary>The number of values that were written; null if it cannot be read.</summary>
    public int? Count { get; private init; } = Values.Count;

    /// <summary>Whether no value is missing.</summary>
    public bool IsWhole => Values.Count == Count;

    /// <summary>Each entry consists of mark, length, checksum and content. The first one contains the generation and the number of values.</summary>
    public byte[] ToBytes()
    {
        using var bytes = new MemoryStream(Values.Count * 128);
        using var writer = new BinaryWriter(bytes, Encoding.UTF8);
        Begin();
        writer.Write((byte)Kind.Head);
        writer.Write(Generation);
        writer.Write(Values.Count);
        // The head entry starts at position 0, so the result of its Begin is not needed.
        End(0);
        foreach (var (key, value) in Values)
        {
            var start = Begin();
            writer.Write((byte)(value is string ? Kind.Text : Kind.Number));
            writer.Write(key);
            // A value that is neither string nor int fails at this cast.
            if (value is string text) writer.Write(text);
            else writer.Write((int)value);
            End(start);
        }
        return bytes.ToArray();

        int Begin()
        {
            var start = (int)bytes.Position;
            writer.Write(Mark);
            // Length and checksum are unknown until the content is written. Zeros keep their place
            // for End.
            writer.Write(0);
            writer.Write(0L);
            return start;
        }

        void End(int start)
        {
            // The buffer is fetched anew for each entry, because the stream replaces it when it
            // grows.
            var entry = bytes.GetBuffer().AsSpan(start, (int)bytes.Position - start);
            // For the key "a" with a number, the content has 1 + 2 + 4 = 7 bytes, so 7 is stored
            // for an entry of 23.
            BinaryPrimitives.WriteInt32LittleEndian(entry[4..], entry.Length - HeadSize);
            Check(entry[HeadSize..], entry.Slice(8, CheckSize));
        }
    }

    public static StoreFile Read(ReadOnlySpan<byte> bytes)
    {
        long generation = 0;
        int? count = null;
        var values = new Dictionary<string, object>();
        while (bytes.IndexOf(Mark) is >= 0 and var start)
        {
            bytes = bytes[start..];
            if (!TryOpen(bytes, out var content))
            {
                // Moves on by one byte only, because the length of a damaged entry cannot be
                // relied on and the next mark may be close.
                bytes = bytes[1..];
                continue;
            }
            using var reader = new BinaryReader(new MemoryStream(content.ToArray()), Encoding.UTF8);
            switch ((Kind)reader.ReadByte())
            {
                case Kind.Head: (generation, count) = (reader.ReadInt64(), reader.ReadInt32()); break;
                case Kind.Text: values[reader.ReadString()] = reader.ReadString(); break;
                case Kind.Number: values[reader.ReadString()] = reader.ReadInt32(); break;
            }
            // Jumps over the whole entry, so that a mark inside a text is not taken for a new one.
            bytes = bytes[(HeadSize + content.Length)..];
        }
        // Replaces the count that the constructor took from the values. Without a readable head it
        // stays null and IsWhole is false.
        return new(generation, values) { Count = count };
    }

    private static bool TryOpen(ReadOnlySpan<byte> bytes, out ReadOnlySpan<byte> content)
    {
        content = default;
        if (bytes.Length < HeadSize) return false;
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes[4..]);
        // Subtracting keeps a huge damaged length from overflowing, as adding HeadSize to it
        // could.
        if (length < 0 || length > bytes.Length - HeadSize) return false;
        content = bytes.Slice(HeadSize, length);
        Span<byte> check = stackalloc byte[CheckSize];
        Check(content, check);
        return check.SequenceEqual(bytes.Slice(8, CheckSize));
    }

    private static void Check(ReadOnlySpan<byte> content, Span<byte> check)
    {
        Span<byte> hash = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(content, hash);
        hash[..CheckSize].CopyTo(check);
    }
}
