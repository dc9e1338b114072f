namespace Ostrel.Engine;

/// <summary>Writes sound into a file that any player opens. What is louder than full scale stays as it was, so that it can be found.</summary>
public static class WaveFile
{
    private const short Floats = 3;

    /// <param name="stereo">Pairs for left and right, as <see cref="Sounds.TakeRecording"/> gives them.</param>
    public static void Save(string path, ReadOnlySpan<float> stereo)
    {
        using var file = new BinaryWriter(File.Create(path));
        var bytes = stereo.Length * sizeof(float);
        file.Write("RIFF"u8);
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write(Floats);
        file.Write((short)2);
        file.Write(Sounds.Rate);
        file.Write(Sounds.Rate * 2 * sizeof(float));
        file.Write((short)(2 * sizeof(float)));
        file.Write((short)(8 * sizeof(float)));
        file.Write("data"u8);
        file.Write(bytes);
        file.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(stereo));
    }
}
