namespace Ostrel.Engine;

/// <summary>Saves sound as a WAV file. Values above the maximum are not cut off, so that they can be found.</summary>
public static class WaveFile
{
    private const short Floats = 3;

    /// <param name="stereo">Pairs for left and right, as from <see cref="Sounds.TakeRecording"/>.</param>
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
