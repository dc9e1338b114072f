using System.Security.Cryptography;
using System.Text;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// Encrypts saved texts. If no key and vector are set, it draws a pair at the first start and stores it beside the saves, so that they stay
/// together. This only hides the values from curious eyes.
/// </summary>
public sealed class CryptographyManager : Behaviour, ICryptographyManager, IPostResolved
{
    private const int KeySize = 256, BlockSize = 128;

    // The second file is a copy in case the first is damaged. Without the key, every save would be lost.
    private static readonly string[] places = ["cipher", "cipher.copy"];

    private readonly Lock using_ = new();
    private readonly Aes aes = Aes.Create();

    /// <summary>Pairs of hexadecimal digits with spaces between them.</summary>
    internal string
        AesKeyHex = "", // 32 pairs
        IVKeyHex = ""; // 16 pairs

    public void PostResolved() => Init();

    public void Init()
    {
        var store = World.Part<KeyValueStore>();
        var pair = AesKeyHex.Length > 0 ? AesKeyHex + IVKeyHex
            : places.Select(store.GetText).FirstOrDefault(IsPair) ?? Convert.ToHexString(RandomNumberGenerator.GetBytes((KeySize + BlockSize) / 8));
        if (AesKeyHex.Length == 0)
            foreach (var place in places) store.Set(place, pair);

        var bytes = Convert.FromHexString(pair.Replace(" ", ""));
        (aes.KeySize, aes.Key) = (KeySize, bytes[..(KeySize / 8)]);
        aes.IV = bytes[(KeySize / 8)..];
    }

    public string Encrypt(string? data)
    {
        if (string.IsNullOrEmpty(data)) return "";
        var bytes = Encoding.UTF8.GetBytes(data);
        lock (using_) return Convert.ToBase64String(aes.EncryptCbc(bytes, aes.IV));
    }

    public string Decrypt(string? encodedData)
    {
        if (string.IsNullOrEmpty(encodedData)) return "";
        var bytes = Convert.FromBase64String(encodedData);
        lock (using_) return Encoding.UTF8.GetString(aes.DecryptCbc(bytes, aes.IV));
    }

    protected override void OnCheck() => Require(AesKeyHex.Length == 0 == (IVKeyHex.Length == 0));

    private static bool IsPair(string text) => text.Length == (KeySize + BlockSize) / 4 && text.All(char.IsAsciiHexDigit);
}
