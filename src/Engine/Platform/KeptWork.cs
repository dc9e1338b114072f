using System.Runtime.InteropServices;
using System.Text;

namespace Ostrel.Engine;

/// <summary>
/// Saves results that take long to compute and never change, for the next start. If anything is wrong with the file, the disk or the folder, they are
/// computed again without a message.
/// </summary>
/// <param name="folder">Returns the folder. It is asked only when it is needed, because the folder may be out of reach.</param>
/// <param name="key">Names all that the work depends on. Two programs side by side each have a file of their own.</param>
public sealed class KeptWork(Func<string> folder, string name, string key)
{
    /// <summary>The most files that are kept. With two, one can try out an old version for a day and come back.</summary>
    private const int MostFiles = 2;

    private const string Ending = ".kept";
    private static readonly int headSize = sizeof(uint) + sizeof(long);

    private string FileName => $"{name} {Check(0, Encoding.UTF8.GetBytes(key)):x8}{Ending}";

    /// <summary>What <see cref="Keep"/> has left behind; see <see cref="ObjectGraph"/> for what is known already.</summary>
    public T? Find<T>(params object[] known) where T : class
    {
        try
        {
            var path = Path.Combine(folder(), FileName);
            if (!File.Exists(path)) return null;
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, 1 << 16);
            var (check, length) = ReadHead(file);
            if (length != file.Length || check != Check(file)) return null;
            file.Position = headSize;
            using (var reader = new BinaryReader(file, Encoding.UTF8, leaveOpen: true))
                if (reader.ReadString() != key) return null;
            return ObjectGraph.Read<T>(file, known);
        }
        catch (Exception problem) when (IsExpected(problem)) { return null; }
    }

    /// <summary>The file appears under its name when it is complete, however the program ends.</summary>
    public void Keep(object work, params object[] known)
    {
        string? started = null;
        try
        {
            var path = Path.Combine(folder(), FileName);
            using (var file = new FileStream(path + ".new", FileMode.Create, FileAccess.ReadWrite, FileShare.None, 1 << 16))
            {
                started = file.Name;
                file.Write(new byte[headSize]);
                using (var writer = new BinaryWriter(file, Encoding.UTF8, leaveOpen: true)) writer.Write(key);
                ObjectGraph.Write(file, work, known);
                file.Position = headSize;
                var check = Check(file);
                file.Position = 0;
                file.Write(MemoryMarshal.AsBytes([check]));
                file.Write(MemoryMarshal.AsBytes([file.Length]));
            }
            File.Move(started, path, overwrite: true);
            TidyUp(path);
        }
        catch (Exception problem) when (IsExpected(problem))
        {
            if (started is not null) Remove(started);
        }
    }

    private static (uint Check, long Length) ReadHead(Stream file)
    {
        Span<byte> head = stackalloc byte[headSize];
        file.ReadExactly(head);
        return (MemoryMarshal.Read<uint>(head), MemoryMarshal.Read<long>(head[sizeof(uint)..]));
    }

    private static uint Check(Stream rest)
    {
        var (check, buffer) = (0u, new byte[1 << 16]);
        while (rest.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false) is var count and > 0) check = Check(check, buffer.AsSpan(0, count));
        return check;
    }

    private static uint Check(uint check, ReadOnlySpan<byte> bytes)
    {
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (var word in words) check = BitOperations.Crc32C(check, word);
        foreach (var one in bytes[(words.Length * sizeof(ulong))..]) check = BitOperations.Crc32C(check, one);
        return check;
    }

    private void TidyUp(string path)
    {
        foreach (var old in new DirectoryInfo(Path.GetDirectoryName(path)!).GetFiles($"{name} *{Ending}*").OrderByDescending(static file => file.LastWriteTimeUtc).Skip(MostFiles))
            Remove(old.FullName);
    }

    private static void Remove(string path)
    {
        try { File.Delete(path); }
        catch (Exception problem) when (IsExpected(problem)) { }
    }

    /// <summary>A file whose checksum is right but that cannot be read was written by mistake, which may cause any exception.</summary>
    private static bool IsExpected(Exception problem) => problem is not OutOfMemoryException;
}
