using System.Runtime.InteropServices;
using System.Text;

namespace Ostrel.Engine;

/// <summary>
/// Saves results that take long to calculate, for the next start of the program. If they cannot be read or written, they are calculated again.
/// </summary>
/// <param name="folder">Returns the folder. It is only called when the folder is needed, because there may be none.</param>
/// <param name="key">Contains everything that the result depends on. Each key has a file of its own.</param>
public sealed class KeptWork(Func<string> folder, string name, string key)
{
    /// <summary>The number of files that are kept, so that an older version of the program can be used in between.</summary>
    private const int MostFiles = 2;

    private const string Ending = ".kept";
    private static readonly int headSize = sizeof(uint) + sizeof(long);

    private string FileName => $"{name} {Check(0, Encoding.UTF8.GetBytes(key)):x8}{Ending}";

    /// <summary>The result that <see cref="Keep"/> has saved, or null. <see cref="ObjectGraph"/> explains the known objects.</summary>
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

    /// <summary>Saves a result. The file gets its name when it is complete, so that there are no incomplete ones.</summary>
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
        foreach (var old in new DirectoryInfo(Path.GetDirectoryName(path)!).GetFiles($"{name} *{Ending}*")
            .OrderByDescending(static file => file.LastWriteTimeUtc).Skip(MostFiles))
            Remove(old.FullName);
    }

    private static void Remove(string path)
    {
        try { File.Delete(path); }
        catch (Exception problem) when (IsExpected(problem)) { }
    }

    /// <summary>Reading an unsuitable file may cause nearly any exception, so all of them are expected apart from this one.</summary>
    private static bool IsExpected(Exception problem) => problem is not OutOfMemoryException;
}
